/*
 * Checks HttpService against a small web server in the test process, seen from the scripts' side.
 * The first test lets a script create the request and runs the returned routine on the host,
 * noting the wait block and the page. The second sends a binary message and shows that the
 * registration in LuaMessageDispatcher decides whether an unfamiliar answer is delivered or counts
 * as a failure.
 */
using XNetwork;
using Xunit;

namespace Tests;

public class HttpServiceTests(RunningClient client)
{
    /// <summary>
    /// A missing page and an address that cannot be used both give the script an empty text, not an
    /// error. The lower-case 'no address' is untouched by the replacement of ADDRESS.
    /// </summary>
    [Theory]
    [InlineData("GetTo('ADDRESS/page', back)", "[你好]")]
    [InlineData("PostTo('ADDRESS/page', { name = 'Ann' }, back)", "[你好]")]
    [InlineData("GetTo('ADDRESS/broken', back)", "[]")]
    [InlineData("GetTo('no address', back)", "[]")]
    public void Scripts_get_a_page_or_an_empty_text_behind_the_wait_block(string call, string page)
    {
        using var web = new WebStub { Answer = static path => path == "/page" ? WebStub.Text("你好") : null };
        using var game = new ScriptedGame(client, """
            function wait_block(show) note(tostring(show)) end
            function back(text) note('[' .. text .. ']') end
            """);
        var routine = (System.Collections.IEnumerator)ScriptedGame.Run("return XNetwork.HttpService." + call.Replace("ADDRESS", web.Address))!;
        GameInitObject.Ins.StartRoutine(routine);
        // Three calls make a whole request: the block shown, the page, the block hidden.
        client.StepUntil(() => ScriptedGame.Run("return #calls == 3") is true);
        Assert.Equal($"true, {page}, false", ScriptedGame.TakeCalls());
    }

    [Fact]
    public void An_answer_newer_than_the_client_counts_only_while_the_scripts_want_it()
    {
        // The first two bytes are the opcode, low byte first: 0xA028 is 41000. The remaining 0x61
        // is the content, the letter a.
        using var web = new WebStub { Answer = static _ => [0x28, 0xA0, 0x61] };
        using var game = new ScriptedGame(client, "function receive_message(opcode, bytes) note(opcode, bytes) end");
        LuaMessageDispatcher.LuaRegister(41000);
        Assert.Equal("41000 a", Ask());
        LuaMessageDispatcher.LuaUnregister(41000);
        Assert.Equal("failed", Ask());

        // Either outcome leaves a note, receive_message or the failure callback, so waiting for
        // the first one ends in both cases.
        string Ask()
        {
            GameInitObject.Ins.StartRoutine(HttpService.SendTo(web.Address, 9003, null, static _ => ScriptedGame.Run("note('failed')")));
            client.StepUntil(() => ScriptedGame.Run("return #calls > 0") is true);
            return ScriptedGame.TakeCalls();
        }
    }
}
