/*
 * Numbers three sort keys from 1: id, proficiency and unit price; 0 picks none.
 */
namespace Orlith;

public sealed class SortType : CommonEnum<SortType>
{
    [CommonEnumNote("编号")]
    public const int StId = 1;
    [CommonEnumNote("熟练度")]
    public const int StProficiency = 2;
    [CommonEnumNote("单价")]
    public const int StPrice = 3;
}
