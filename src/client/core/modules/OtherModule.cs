using System.Collections;
using CfgGen;
using XCommon;

namespace XKit;

/// <summary>The text tables, from the program's start on, and the forbidden words while the player is in the game.</summary>
public class OtherModule : IAppModule
{
    public static OtherModule Ins { get; } = new();

    /// <summary>Words forbidden in free text.</summary>
    public CensorWords CensorWords { get; } = new();

    /// <summary>Words forbidden in names.</summary>
    public CensorWords CensorName { get; } = new();

    public text_i18n_list? I18N { get; set; }
    public text_list? Text { get; set; }
    public str_extracter_list? StrExtracter { get; set; }

    public void OnAppStart() => LoadText();

    public void LoadText()
    {
        I18N = text_i18n_list.Parser.ParseFrom(Table("text_i18n"));
        Text = text_list.Parser.ParseFrom(Table("text"));
        StrExtracter = str_extracter_list.Parser.ParseFrom(Table("str_extracter"));
    }

    public IEnumerator OnEnterGame()
    {
        PoolUtil.GetDefault();
        foreach (var row in censor_words_list.Parser.ParseFrom(Table("censor_words")).Datas)
        {
            CensorWords.AddWord(row.Detail, 0);
            CensorName.AddWord(row.Sign, 0);
        }
        // A resource patch may have brought new texts since the program started.
        LoadText();
        yield return null;
        PreGameLoader.ModuleEntered();
    }

    public void OnExitGame()
    {
        CensorWords.Clear();
        CensorName.Clear();
        PoolUtil.Default.ClearContainer();
    }

    private static byte[]? Table(string name) => FileLoader.LoadFileByRelativePath($"Doc/excel/{name}.data");
}
