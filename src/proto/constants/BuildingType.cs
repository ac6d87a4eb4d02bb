/*
 * Numbers the buildings from 80 to 90 without gaps, with 0 for none. BtHome is 80 but sits at
 * index 1, so position and value differ.
 */
namespace Orlith;

public sealed class BuildingType : CommonEnum<BuildingType>
{
    public const int BtNull = 0;
    public const int BtHome = 80;
    public const int BtSchool = 81;
    public const int BtChurch = 82;
    public const int BtAdventurer = 83;
    public const int BtShop = 84;
    public const int BtTailor = 85;
    public const int BtVillage = 86;
    public const int BtPub = 87;
    public const int BtCamp = 88;
    public const int BtShip = 89;
    public const int BtTree = 90;
}
