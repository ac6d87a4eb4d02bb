/*
 * Checks the lookups that constant-holder types such as TaskState offer by name, value, position
 * and note.
 */
using Orlith;
using Xunit;

namespace Tests;

public class CommonEnumTest
{
    [Fact]
    public void FindsConstantsByNameValueAndPosition()
    {
        // Values match by type as well as number: the int 2 is found, while the long 2L falls back
        // to the given default.
        Assert.Equal("TsOngoing", TaskState.EnumName(2, "none"));
        Assert.Equal("none", TaskState.EnumName(2L, "none"));
        Assert.Equal(0, TaskState.IndexOfName("TsNull"));
        // Names are compared with case and in full, so a name without its Ts prefix is not found
        // either.
        Assert.Equal(-1, TaskState.IndexOfName("tsongoing"));
        Assert.Equal(TaskState.TsCompleted, TaskState.EnumValue("TsCompleted", -1));
        Assert.Equal(-1, TaskState.EnumValue("Completed", -1));
        Assert.Equal(["null", "zh", "zh_tw", "ja"], LanguageType.EnumValues<string>());
        Assert.Equal(KeyValuePair.Create<string, object>("Auto", 1), Potting_PlantMode.Enums()[1]);
    }

    [Fact]
    public void TheFirstOfTwoEqualConstantsIsFound()
    {
        Assert.Equal("FtActivitySpecialShop", FunctionType.EnumName(4020, ""));
        // Both lookups must settle on the same one of the constants that share 4020.
        Assert.Equal(FunctionType.IndexOfName("FtActivitySpecialShop"), FunctionType.IndexOfValue(4020));
    }

    [Fact]
    public void ReadsNotes()
    {
        Assert.Equal("页", ElfHomelandChange.EnumNote(ElfHomelandChange.EhcPages)[1..2]);
        Assert.Equal("", ElfHomelandChange.EnumNote(ElfHomelandChange.EhcHomeHappinessPresent));
        // A constant without a note keeps its place as null, so notes line up with positions.
        Assert.Equal([null, "打折卡池", "概率提高卡池", "奖励卡池"], StepDrawType.EnumNotes());
    }

    [Fact]
    public void AConstantOfAnotherTypeIsAnError() =>
        Assert.Throws<InvalidCastException>(() => TaskState.EnumValues<string>());
}
