/*
 * Leads the real client through platform login, account login and entering the game, against
 * servers in the same process, and breaks the way at each stage. Play resets the static
 * LoginHelper and supplies the servers. The helpers build on one another: Verify fetches the
 * addresses, LogIntoPlatform needs them, LogIn gets the account in, and Enter the player. Tests
 * then tell the servers how to behave, step the client until a state is reached, and compare the
 * requests that arrived, the log or what the scripts noted.
 */
using Google.Protobuf;
using Orlith;
using Servers;
using XKit;
using XNetwork;
using Xunit;
using static XNetwork.LoginState;

namespace Tests;

/// <summary>The real client on its way into the game, against servers in the same process.</summary>
public class LoginTests(RunningClient client)
{
    /// <summary>
    /// A distinctive text, so that a search of the log finds it wherever it is written out.
    /// </summary>
    private const string PlatformToken = "platform-secret";
    private static readonly byte[] empty = [];

    /// <summary>
    /// LoginHelper is static and keeps its state between tests, so closing and clearing come first,
    /// whatever an earlier test left. The last Close ends the connection before the servers are
    /// disposed.
    /// </summary>
    private void Play(Action<StandInServers> test) => MainThread.Run(() =>
    {
        using var servers = new StandInServers();
        LoginHelper.Close(true);
        LoginHelper.Clear(LsPlatformNull);
        test(servers);
        LoginHelper.Close(true);
    });

    private void UntilState(int state) => client.StepUntil(() => LoginHelper.State == state);

    /// <summary>
    /// The addresses are emptied first because their return is the sign that the answer has
    /// arrived.
    /// </summary>
    private void Verify(StandInServers servers)
    {
        LoginHelper.Addresses.Clear();
        var address = servers.WebAddress.Split(':');
        GameInitObject.Ins.StartRoutine(HttpService.SendTo(address[0], int.Parse(address[1]), Opcode.C2A_Verification, new C2A_Verification { Platform = 11 }.ToByteArray()));
        client.StepUntil(() => LoginHelper.Addresses.Count > 0);
    }

    /// <summary>
    /// PlatformLoginBack plays the platform's answer. It takes effect at once, so the state is
    /// asserted without stepping.
    /// </summary>
    private void LogIntoPlatform(StandInServers servers)
    {
        Verify(servers);
        LoginHelper.PlatformLoginCall("");
        LoginHelper.PlatformLoginBack("alice", PlatformToken, PlatformToken);
        Assert.Equal(LsLoginNull, LoginHelper.State);
    }

    /// <summary>
    /// Ends with the account logged in and the player not yet in the game, the state to which most
    /// failures of entering return.
    /// </summary>
    private void LogIn(StandInServers servers)
    {
        LogIntoPlatform(servers);
        LoginHelper.LoginCall("alice");
        UntilState(LsEnterNull);
    }

    private void Enter(StandInServers servers)
    {
        LogIn(servers);
        LoginHelper.EnterCall();
        UntilState(LsEnter);
    }

    [Fact]
    public void The_whole_road_leads_into_the_game_and_no_secret_into_the_log() => Play(servers =>
    {
        client.Log.Clear();
        LogIn(servers);
        // The first one starts to enter; all wait until the player is in. While one awaits its answer, the queue turns.
        LoginHelper.SendMessage(Opcode.C2G_CreateOrder, empty);
        LoginHelper.SendMessage(Opcode.C2G_CheckOrder, empty);
        LoginHelper.SendMessage(Opcode.C2G_GMCommand, empty);
        // Waiting for the block to go as well makes sure that the last request has been answered,
        // not merely received.
        client.StepUntil(() => servers.Requests.Count == 6 && !PlayerService.Instance.IsWaitBlock);
        Assert.Equal(LsEnter, LoginHelper.State);
        // No EnterCall was made: C2L_Enter comes from the first message. While CreateOrder is
        // awaited, CheckOrder moves behind GMCommand, so these two arrive in reverse.
        Assert.Equal(
            [Opcode.C2A_Verification, Opcode.C2A_Login, Opcode.C2L_Enter, Opcode.C2G_CreateOrder, Opcode.C2G_GMCommand, Opcode.C2G_CheckOrder],
            servers.Requests);
        Assert.DoesNotContain(client.Log, line => line.Contains(PlatformToken) || line.Contains(LoginHelper.Token));
    });

    [Theory]
    [InlineData(Behaviour.Error)]
    [InlineData(Behaviour.Drop)]
    [InlineData(Behaviour.Rubbish)]
    public void A_failed_account_login_can_be_tried_again(Behaviour behaviour) => Play(servers =>
    {
        LogIntoPlatform(servers);
        servers.Behave(behaviour, Opcode.C2A_Login);
        LoginHelper.LoginCall("alice");
        // The call returns with the login under way; the failure arrives in a later frame and
        // leads back to where LoginCall is allowed. The second try needs no new Verify.
        Assert.Equal(LsLoginDoing, LoginHelper.State);
        UntilState(LsLoginNull);

        servers.Behave(Behaviour.Normal, Opcode.C2A_Login);
        LoginHelper.LoginCall("alice");
        UntilState(LsEnterNull);
    });

    [Theory]
    [InlineData(null)]
    [InlineData("not a web address")]
    public void A_login_without_a_usable_address_fails(string? address) => Play(servers =>
    {
        using var game = new ScriptedGame(client, "function message_error(sign) note('error', sign) end");
        LogIntoPlatform(servers);
        LoginHelper.Addresses.Clear();
        if (address is not null)
            LoginHelper.Addresses.Add(address);
        LoginHelper.LoginCall("alice");
        // Even without an address the failure is not reported inside LoginCall: state and notes
        // are unchanged until the host steps.
        Assert.Equal((LsLoginDoing, ""), (LoginHelper.State, ScriptedGame.TakeCalls()));
        UntilState(LsLoginNull);
        Assert.Equal("error 813", ScriptedGame.TakeCalls());
    });

    /// <summary>
    /// A refusal by the server costs the account login, so the player must log in again. A dropped
    /// connection costs just the entering.
    /// </summary>
    [Theory]
    [InlineData(Behaviour.Error, LsLoginNull)]
    [InlineData(Behaviour.Drop, LsEnterNull)]
    public void A_player_who_is_not_let_in_falls_back(Behaviour behaviour, int state) => Play(servers =>
    {
        LogIn(servers);
        servers.Behave(behaviour, Opcode.C2L_Enter);
        LoginHelper.EnterCall();
        // How far entering has come when the call returns is left open, hence a range.
        Assert.InRange(LoginHelper.State, LsEnterReady, LsEnterDoing);
        UntilState(state);
        Assert.False(PlayerService.Instance.IsWaitBlock);
    });

    [Fact]
    public void An_unreadable_answer_to_entering_is_told_and_can_be_tried_again() => Play(servers =>
    {
        using var game = new ScriptedGame(client, "function message_error(sign) note(sign) end");
        LogIn(servers);
        // Unlike an error answer, rubbish keeps the account login, so EnterCall alone is enough
        // for the second try.
        servers.Behave(Behaviour.Rubbish, Opcode.C2L_Enter);
        LoginHelper.EnterCall();
        UntilState(LsEnterNull);
        Assert.Equal($"{ErrorSign.connectionFailure}", ScriptedGame.TakeCalls());

        servers.Behave(Behaviour.Normal, Opcode.C2L_Enter);
        LoginHelper.EnterCall();
        UntilState(LsEnter);
    });

    /// <summary>
    /// The rows are a port on which nothing should listen, an address without a port, and an IPv6
    /// address.
    /// </summary>
    [Theory]
    [InlineData("127.0.0.1:1")]
    [InlineData("127.0.0.1")]
    [InlineData("[::1]:80")]
    public void An_entry_point_that_leads_nowhere_fails_once(string entryPoint) => Play(servers =>
    {
        servers.EntryPoint = entryPoint;
        LogIn(servers);
        client.Log.Clear();
        LoginHelper.EnterCall();
        UntilState(LsEnterNull);
        // Ten further frames would bring out a second report or a retry. The log was cleared
        // before the call, so the single DoEnter line belongs to this one failure.
        client.Host.Step(10);
        Assert.Equal(LsEnterNull, LoginHelper.State);
        Assert.False(PlayerService.Instance.IsWaitBlock);
        Assert.Single(client.Log, line => line.Contains("DoEnter["));
    });

    [Theory]
    [InlineData("255.255.255.255:80", 813)] // As unreachable as every address is offline.
    [InlineData("127.0.0.1", 25)]
    public void A_connect_that_fails_at_once_is_told_in_the_next_frame(string entryPoint, int sign) => Play(servers =>
    {
        // The script enters again from within the error report. If the failure were reported
        // inside EnterCall, the two would call each other without end; reported in the next frame,
        // it gives one note per frame, three for three steps.
        using var game = new ScriptedGame(client, "function message_error(sign) note(sign) XNetwork.LoginHelper.EnterCall() end");
        servers.EntryPoint = entryPoint;
        LogIn(servers);
        LoginHelper.EnterCall();
        Assert.Empty(ScriptedGame.TakeCalls());
        client.Host.Step(3);
        Assert.Equal($"{sign}, {sign}, {sign}", ScriptedGame.TakeCalls());

        // A try that was given up is no longer reported.
        LoginHelper.PauseDown();
        client.Host.Step(2);
        Assert.Equal((LsEnterNull, ""), (LoginHelper.State, ScriptedGame.TakeCalls()));
    });

    [Fact]
    public void A_lost_connection_is_made_again_by_the_next_message() => Play(servers =>
    {
        Enter(servers);
        // Without an answer the message stays open and the wait block stays up, so the loss of the
        // connection has something to clear away.
        servers.Behave(Behaviour.Silent, Opcode.C2G_CheckOrder);
        LoginHelper.SendMessage(Opcode.C2G_CheckOrder, empty);
        Assert.True(PlayerService.Instance.IsWaitBlock);
        client.StepUntil(() => servers.Requests[^1] == Opcode.C2G_CheckOrder);
        servers.StopGame();
        UntilState(LsEnterNull);
        Assert.False(PlayerService.Instance.IsWaitBlock);

        servers.StartGame();
        LoginHelper.SendMessage(Opcode.C2G_GMCommand, empty);
        client.StepUntil(() => servers.Requests[^1] == Opcode.C2G_GMCommand);
        // The way back in uses the login already made; a second C2A_Login would mean that it had
        // been forgotten.
        Assert.Single(servers.Requests, Opcode.C2A_Login);
    });

    [Fact]
    public void After_a_pause_the_client_enters_again_without_a_new_login() => Play(servers =>
    {
        Enter(servers);
        GameInitObject.Ins.OnPause(true);
        // The pause cuts the connection within the call, and its end starts entering without a
        // message or an EnterCall.
        Assert.Equal(LsEnterNull, LoginHelper.State);
        Assert.False(PlayerService.Instance.IsService());
        GameInitObject.Ins.OnPause(false);
        UntilState(LsEnter);
        Assert.Equal([Opcode.C2A_Verification, Opcode.C2A_Login, Opcode.C2L_Enter, Opcode.C2L_Enter], servers.Requests);
    });

    [Fact]
    public void A_logout_ends_at_the_account_login() => Play(servers =>
    {
        Enter(servers);
        LoginHelper.SendMessage(Opcode.C2L_Logout, empty);
        UntilState(LsLoginNull);
        // The account name outlives the logout, the token does not.
        Assert.Equal(("alice", ""), (LoginHelper.Account, LoginHelper.Token));
    });

    [Fact]
    public void A_platform_logout_forgets_the_player_and_ends_the_scripts() => Play(servers =>
    {
        // The script reports through the log because the logout ends the scripts, after which
        // their recorded calls could no longer be read.
        using var game = new ScriptedGame(client, "function call_trigger(type) if type == 22 then XKit.LogMgr.LgInfo('told of the logout') end end");
        // The logout changes the scene, so the loading begun by entering the game is allowed to
        // finish first.
        client.StepUntil(() => !SceneUtil.IsInLoading());
        Enter(servers);
        LoginHelper.PlatformLogoutCall();
        client.StepUntil(() => LuaMgr.Inst.Step == ModeStep.OutGame);
        Assert.Equal((LsPlatformNull, "", "", ""), (LoginHelper.State, LoginHelper.Account, LoginHelper.PlatformToken, LoginHelper.Token));
        Assert.Equal(E_SceneName.UpdateScene, SceneUtil.GetCurrentSceneName());
        Assert.Single(client.Log, line => line.Contains("told of the logout"));
    });

    [Fact]
    public void Before_the_login_only_the_account_server_is_reached() => Play(servers =>
    {
        Verify(servers);
        LoginHelper.SendMessage(Opcode.C2G_CheckOrder, empty);
        // The refused message leaves a line in the log, and the list of requests at the end shows
        // that it was not sent later either.
        Assert.Contains("SendMessage[9015]", client.Log[^1]);
        LoginHelper.SendMessage(Opcode.C2A_UserBrief, empty);
        // The answer to C2A_UserBrief has no receiver, so the log line about its opcode proves
        // that it came back.
        client.StepUntil(() => client.Log[^1].Contains("Message not register opcode:9025"));
        Assert.Equal([Opcode.C2A_Verification, Opcode.C2A_UserBrief], servers.Requests);
    });

    [Fact]
    public void Scripts_may_close_the_connection_when_a_wait_ends() => Play(servers =>
    {
        // Close runs in the middle of the client's own handling of an answer, which must cope with
        // the connection vanishing. The flag leaving keeps the script quiet until the player has
        // entered.
        using var game = new ScriptedGame(client, "function wait_block(show) if leaving and not show then XNetwork.LoginHelper.Close(false) end end");
        Enter(servers);
        ScriptedGame.Run("leaving = true");
        client.Log.Clear();
        LoginHelper.SendMessage(Opcode.C2G_CheckOrder, empty);
        UntilState(LsEnterNull);
        Assert.DoesNotContain(client.Log, line => line.StartsWith("Error"));
    });

    [Fact]
    public void Four_heartbeats_without_an_answer_end_the_connection() => Play(servers =>
    {
        Enter(servers);
        // Ten answered beats are more than the four allowed, so this shows that answers reset the
        // count.
        for (var i = 0; i < 10; i++)
            Beat();
        client.StepUntil(() => servers.Requests.Count(opcode => opcode == Opcode.C2L_Heartbeat) == 10);
        client.Host.Step(10);
        Assert.Equal(LsEnter, LoginHelper.State);

        servers.Behave(Behaviour.Silent, Opcode.C2L_Heartbeat);
        // Four beats may stay unanswered. The connection ends when the fifth falls due, not with
        // the fourth.
        for (var i = 0; i < 4; i++)
            Beat();
        Assert.Equal(LsEnter, LoginHelper.State);
        Beat();
        Assert.Equal(LsEnterNull, LoginHelper.State);

        // Moves the schedule on by 15 seconds, which makes one heartbeat due. While the client is
        // still in, the beat must reach the server before the next; once the connection has ended
        // there is nothing to wait for. The three frames let an answer come in.
        void Beat()
        {
            var before = servers.Requests.Count;
            ScheduleUtil.Default.Update(15);
            if (LoginHelper.State == LsEnter)
                client.StepUntil(() => servers.Requests.Count > before);
            client.Host.Step(3);
        }
    });

    [Fact]
    public void The_scripts_hear_what_happens_and_can_enter_again_at_once() => Play(servers =>
    {
        // Registering opcode 9008 passes the answer to entering on to the script, which decodes
        // the player's level from it. The flag again is unset at first, so an error would just be
        // noted.
        using var game = new ScriptedGame(client, """
            function call_trigger(...) note('trigger', ...) end
            function message_error(sign) note('error', sign) if again then XNetwork.LoginHelper.EnterCall() end end
            function receive_message(opcode, bytes) note(opcode, pb.decode('Orlith.L2C_Enter', bytes).data.zadadiv.level) end
            pb = require('pb')
            XNetwork.LuaMessageDispatcher.LuaRegister(9008)
            """);
        LogIntoPlatform(servers);
        Assert.Equal("trigger 23, trigger 21 alice", ScriptedGame.TakeCalls());
        LoginHelper.LoginCall("alice");
        UntilState(LsEnterNull);
        LoginHelper.EnterCall();
        UntilState(LsEnter);
        Assert.Equal("9008 7", ScriptedGame.TakeCalls());

        ScriptedGame.Run("again = true");
        servers.Behave(Behaviour.Silent, Opcode.C2G_CheckOrder);
        LoginHelper.SendMessage(Opcode.C2G_CheckOrder, empty);
        // The connection is cut after the request has arrived and while its answer is outstanding.
        // The script's EnterCall inside the error report then brings the player back in, which
        // gives the error followed by a second 9008.
        client.StepUntil(() => servers.Requests[^1] == Opcode.C2G_CheckOrder);
        servers.DropConnections();
        client.StepUntil(() => servers.Requests[^1] == Opcode.C2L_Enter);
        UntilState(LsEnter);
        Assert.Equal("error 813, 9008 7", ScriptedGame.TakeCalls());
        // The registration is taken back while the scripts can still be called.
        ScriptedGame.Run("XNetwork.LuaMessageDispatcher.LuaUnregister(9008)");

        PlatformHelper.Init();
        client.Log.Clear();
        // A Lua table takes the place of the order's answer; the logged count of 2 shows that its
        // nested list arrived whole.
        ScriptedGame.Run("XNetwork.LoginHelper.CreateOrderCallback({ error = { code = 1 }, args = { 'a', 'b' } })");
        Assert.Contains(client.Log, line => line.Contains("Pay args count: 2"));
    });
}
