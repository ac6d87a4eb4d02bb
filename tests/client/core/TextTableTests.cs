/*
 * Covers OtherModule, which loads the text tables and the lists of forbidden words, and XT, which
 * picks a text by id and language. The tables are files that the tests overwrite, so the original
 * text table is written back afterwards.
 */
using CfgGen;
using XKit;
using Xunit;

namespace Tests;

public class TextTableTests(RunningClient client)
{
    [Fact]
    public void Words_are_forbidden_only_in_the_game_and_texts_are_read_again()
    {
        var module = OtherModule.Ins;
        Assert.Equal("你好", module.I18N!.Datas[5].Zh);
        // True means allowed: outside the game even a forbidden word passes.
        Assert.True(module.CensorWords.Censor("bad"));

        var text = module.Text!;
        client.WriteTable("text", new text_list { Datas = { [7] = new() { I18NID = 6 } } });
        var steps = module.OnEnterGame();
        // Texts are read again and words forbidden by the first step, so the rest need not run.
        steps.MoveNext();
        Assert.Equal(6, module.Text!.Datas[7].I18NID);
        // Blanks do not hide a word, and words and names have separate lists: "bad" is still
        // allowed as a name.
        Assert.Equal((false, true, false), (module.CensorWords.Censor("b ad"), module.CensorName.Censor("bad"), module.CensorName.Censor("King")));

        var pool = PoolUtil.Default;
        module.OnExitGame();
        Assert.True(module.CensorWords.Censor("bad") && module.CensorName.Censor("King"));
        Assert.NotSame(pool, PoolUtil.Default);
        Assert.NotNull(module.Text);
        client.WriteTable("text", text);
    }

    /// <summary>
    /// A known language without a translation gives an empty text; an unknown language or id gives
    /// a message naming the language.
    /// </summary>
    [Theory]
    [InlineData(9000072, "ja", "こんにちは")]
    [InlineData(9000072, "zh_tw", "")]
    [InlineData(9000072, "i18n_ID", "没有对应语言[i18n_ID]的翻译!")]
    [InlineData(9000072, "fr", "没有对应语言[fr]的翻译!")]
    [InlineData(1, "zh", "没有对应语言[zh]的翻译!")]
    public void Texts_come_in_the_language_of_the_build(uint id, string language, string expected)
    {
        OtherModule.Ins.LoadText();
        ConstMgr.Language = language;
        Assert.Equal(expected, XT.GetStrExtracter(id));
        ConstMgr.Language = "";
    }

    [Fact]
    public void A_broken_table_leaves_the_others_as_they_were()
    {
        OtherModule.Ins.LoadText();
        var text = OtherModule.Ins.Text;
        client.Write("android/Doc/excel/text.data", [0x0a, 0xff]);
        Assert.ThrowsAny<Google.Protobuf.InvalidProtocolBufferException>(OtherModule.Ins.LoadText);
        Assert.Same(text, OtherModule.Ins.Text);
        client.WriteTable("text", text!);
    }
}
