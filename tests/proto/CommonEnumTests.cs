/*
 * Exercises name, value, position and note lookups on constant-holder types, including their
 * fallbacks for a miss.
 */
using Orlith;
using Xunit;

namespace Tests;

public class CommonEnumTests
{
    [Fact]
    public void Finds_constants_by_name_value_and_position()
    {
        // The int 2 finds its constant, but the long 2L does not, because the boxed type takes
        // part in the comparison; the second argument is then returned.
        Assert.Equal("TsOngoing", TaskState.EnumName(2, "none"));
        Assert.Equal("none", TaskState.EnumName(2L, "none"));
        Assert.Equal(0, TaskState.IndexOfName("TsNull"));
        // A miss gives -1 here, since the search respects case.
        Assert.Equal(-1, TaskState.IndexOfName("tsongoing"));
        Assert.Equal(TaskState.TsCompleted, TaskState.EnumValue("TsCompleted", -1));
        Assert.Equal(-1, TaskState.EnumValue("Completed", -1));
        Assert.Equal(["null", "zh", "zh_tw", "ja"], LanguageType.EnumValues<string>());
        Assert.Equal(KeyValuePair.Create<string, object>("Auto", 1), Potting_PlantMode.Enums()[1]);
    }

    [Fact]
    public void The_first_of_two_equal_constants_is_found()
    {
        Assert.Equal("FtActivitySpecialShop", FunctionType.EnumName(4020, ""));
        // Going from value to position must land on the same constant as going from value to name,
        // though 4020 occurs twice.
        Assert.Equal(FunctionType.IndexOfName("FtActivitySpecialShop"), FunctionType.IndexOfValue(4020));
    }

    [Fact]
    public void Reads_notes()
    {
        Assert.Equal("页", ElfHomelandChange.EnumNote(ElfHomelandChange.EhcPages)[1..2]);
        Assert.Equal("", ElfHomelandChange.EnumNote(ElfHomelandChange.EhcHomeHappinessPresent));
        Assert.Equal([null, "打折卡池", "概率提高卡池", "奖励卡池"], StepDrawType.EnumNotes());
    }

    /// <summary>
    /// TaskState holds int constants, so asking for them as strings throws instead of converting or
    /// skipping them.
    /// </summary>
    [Fact]
    public void A_constant_of_another_type_is_an_error() =>
        Assert.Throws<InvalidCastException>(() => TaskState.EnumValues<string>());
}
