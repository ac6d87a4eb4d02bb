/*
 * Numbers the homeland values that a change can name. The values jump from 11 to 20, so
 * EhcUnlockPostCard is 20 but sits at index 11.
 */
namespace Orlith;

public sealed class ElfHomelandChange : CommonEnum<ElfHomelandChange>
{
    [CommonEnumNote("家园快乐值")]
    public const int EhcHomelandHappinessValue = 1;
    [CommonEnumNote("每页数据")]
    public const int EhcPages = 2;
    [CommonEnumNote("每页可产生金色宝箱数目")]
    public const int EhcGoldBoxes = 3;
    [CommonEnumNote("离开界面所在的页数")]
    public const int EhcLastPage = 4;
    [CommonEnumNote("解锁的页数")]
    public const int EhcUnLockPages = 5;
    [CommonEnumNote("交互次数")]
    public const int EhcInteractionTimes = 6;
    /// <summary>
    /// The note gives the shape of the data: an elf id paired with a task id.
    /// </summary>
    [CommonEnumNote("妖精随机任务<妖精id,任务id>")]
    public const int EhcTasks = 7;
    [CommonEnumNote("快乐值等级")]
    public const int EhcHomelandHappinessLevel = 8;
    /// <summary>
    /// Has no note, so EnumNote(9) returns an empty text and EnumNotes holds null at index 8.
    /// </summary>
    public const int EhcHomeHappinessPresent = 9;
    [CommonEnumNote("解锁的场景列表")]
    public const int EhcUnlockScenes = 10;
    [CommonEnumNote("随机任务")]
    public const int EhcRandomTasks = 11;
    public const int EhcUnlockPostCard = 20;
}
