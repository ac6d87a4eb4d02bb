using System.Net;
using Google.Protobuf;
using Orlith;
using Servers;
using XCommon;
using XNetwork;
using Xunit;

namespace Tests;

public class SessionTests(RunningClient client)
{
    private static readonly byte[] empty = [];
    private static PlayerService Session => PlayerService.Instance;

    /// <summary>
    /// The first Close drops whatever an earlier test left open, which matters because a failing
    /// test skips the Close at the end. A refused connect leaves stands false, so Until goes on
    /// waiting and the test body never starts without a connection.
    /// </summary>
    private static void Connected(Action<StandInServers> test) => MainThread.Run(() =>
    {
        using var servers = new StandInServers();
        var stands = false;
        Session.Close();
        Session.ConnectTo(servers.EntryPoint.ToIPEndPoint(), ok => stands = ok);
        MainThread.Until(() => stands);
        test(servers);
        Session.Close();
    });

    [Theory]
    [InlineData(Opcode.C2L_Heartbeat, false)]
    [InlineData(Opcode.C2G_ManualCultureOver, false)]
    [InlineData(Opcode.C2G_HomeTaskData_, false)]
    [InlineData(Opcode.C2G_CheckOrder, true)]
    public void Only_a_request_that_will_be_answered_is_awaited(ushort opcode, bool awaited) => Connected(_ =>
    {
        Session.SendTo(opcode, empty);
        // The flags are read straight after SendTo, with no Until between, so they show what the
        // request itself caused.
        Assert.Equal((awaited, awaited), (Session.IsWaitBlock, Session.IsWaitting()));
    });

    [Fact]
    public void A_push_turns_the_queue_by_one_place() => Connected(servers =>
    {
        // The late answer keeps C2G_CreateOrder awaited, so the two requests after it are still
        // queued when the push comes in.
        servers.Behave(Behaviour.Late, Opcode.C2G_CreateOrder);
        servers.Delay = TimeSpan.FromMilliseconds(100);
        var pushed = false;
        MessageCallback heard = _ => pushed = true;
        MessageDispatcher.Ins.Register(Opcode.G2C_ChangeDataNotify, heard);
        Session.SendTo(Opcode.C2G_CreateOrder, empty);
        Session.SendTo(Opcode.C2G_CheckOrder, empty);
        Session.SendTo(Opcode.C2G_GMCommand, empty);
        // Waiting for the first request places the push after it and before its answer. The queue
        // then holds CheckOrder, GMCommand; one turn makes it GMCommand, CheckOrder, the order
        // asserted below.
        MainThread.Until(() => servers.Requests.Count == 1);
        servers.Push(new G2C_ChangeDataNotify());
        MainThread.Until(() => pushed);
        MainThread.Until(() => servers.Requests.Count == 3);
        MessageDispatcher.Ins.Unregister(Opcode.G2C_ChangeDataNotify, heard);
        Assert.Equal([Opcode.C2G_CreateOrder, Opcode.C2G_GMCommand, Opcode.C2G_CheckOrder], servers.Requests);
    });

    [Fact]
    public void An_answer_that_cant_be_decoded_ends_the_wait_all_the_same() => Connected(servers =>
    {
        // Registering a callback gives the session a reason to decode the answer; the callback
        // fails the test if it is reached in spite of the rubbish.
        MessageCallback never = _ => Assert.Fail("There was nothing to decode.");
        MessageDispatcher.Ins.Register(Opcode.G2C_CheckOrder, never);
        servers.Behave(Behaviour.Rubbish, Opcode.C2G_CheckOrder);
        Session.SendTo(Opcode.C2G_CheckOrder, empty);
        Session.SendTo(Opcode.C2G_GMCommand, empty);
        // The second request can leave only when the first is no longer awaited, so two arrivals
        // prove that the bad answer ended the wait. IsWaitBlock then covers the second answer too.
        MainThread.Until(() => servers.Requests.Count == 2 && !Session.IsWaitBlock);
        MessageDispatcher.Ins.Unregister(Opcode.G2C_CheckOrder, never);
        Assert.True(Session.IsValid());
    });

    [Fact]
    public void A_failure_in_a_message_is_logged_as_an_error_and_reaches_the_crash_reports()
    {
        Vexa.CrashAgent.Start("0123456789");
        // The script's only function raises an error, so the answer routed to it by LuaRegister
        // fails inside the script and not in the client's own code.
        using var game = new ScriptedGame(client, "function receive_message() error('no such elf') end");
        LuaMessageDispatcher.LuaRegister(Opcode.G2C_CheckOrder);
        Connected(_ =>
        {
            Session.SendTo(Opcode.C2G_CheckOrder, empty);
            MainThread.Until(() => !Session.IsWaitBlock);
        });
        LuaMessageDispatcher.LuaUnregister(Opcode.G2C_CheckOrder);
        // The text before the first colon is the log level. Distinct allows the failure to be
        // logged in several lines, as long as none of them has another level.
        Assert.Equal(["Error"], client.Log.Where(line => line.Contains("no such elf")).Select(line => line.Split(':')[0]).Distinct());
        Assert.Contains("no such elf", File.ReadAllText(Vexa.Application.PersistentDataPath + "/crash_reports.txt"));
    }

    [Fact]
    public void A_frame_too_short_for_an_opcode_ends_no_wait() => Connected(_ =>
    {
        Session.SendTo(Opcode.C2G_CheckOrder, empty);
        // The buffer behind the frame's one byte still holds the other half of the awaited opcode.
        var frame = new MemoryStream();
        frame.Write(BitConverter.GetBytes(Opcode.G2C_CheckOrder));
        // SetLength cuts the length and pulls the position back to 1 but leaves the second byte in
        // the buffer. A reader that took two bytes without looking at the length would find the
        // awaited opcode and end the wait.
        frame.SetLength(1);
        Session.OnMessage(frame);
        Assert.True(Session.IsWaitting());
    });

    [Fact]
    public void A_request_that_finds_the_connection_broken_is_not_awaited() => Connected(servers =>
    {
        servers.DropConnections();
        // The first bytes after the end still leave; the peer refuses them, and the next ones fail at once.
        Session.SendTo(Opcode.C2L_Heartbeat, empty);
        // The refusal needs a moment to come back; without the pause the next send could still
        // seem to succeed. The heartbeat serves as the first send because it is itself not
        // awaited.
        Thread.Sleep(50);
        Session.SendTo(Opcode.C2G_CheckOrder, empty);
        Assert.Equal((false, false, false), (Session.IsService(), Session.IsWaitBlock, Session.IsWaitting()));
    });

    [Fact]
    public void A_connection_made_while_hearing_of_a_failed_one_stays() => MainThread.Run(() =>
    {
        using var servers = new StandInServers();
        var stands = false;
        Session.Close();
        // Port 1 on loopback is expected to have no listener, so this connect fails and its
        // callback runs.
        Session.ConnectTo(new IPEndPoint(IPAddress.Loopback, 1), ok =>
        {
            // Closing and connecting happen inside the report of the failure. If the session
            // tidied up after the callback without looking, it would tear down the new connection,
            // and the checks below would notice.
            Session.Close();
            Session.ConnectTo(servers.EntryPoint.ToIPEndPoint(), ok => stands = ok);
        });
        MainThread.Until(() => stands);
        Assert.True(Session.IsValid());
        Session.Close();
    });

    [Fact]
    public void Callbacks_run_in_order_over_the_list_as_it_was_and_a_failure_ends_the_way()
    {
        var calls = new List<string>();
        var dispatcher = MessageDispatcher.Ins;
        // The variable last gets a value before its lambda is assigned because the lambda names
        // itself in order to unregister.
        MessageCallback twice = _ => calls.Add("twice"), last = null!;
        last = _ =>
        {
            calls.Add("last");
            dispatcher.Unregister(Opcode.G2C_DropTest, twice);
            dispatcher.Unregister(Opcode.G2C_DropTest, last);
        };
        dispatcher.Register(Opcode.G2C_DropTest, twice);
        dispatcher.Register(Opcode.G2C_DropTest, last);
        dispatcher.Register(Opcode.G2C_DropTest, twice);
        Receive();
        Receive();
        // The first round walks twice, last, twice, although last removes itself and one twice on
        // the way. One twice is left for the second round, which makes four calls.
        Assert.Equal(["twice", "last", "twice", "twice"], calls);

        MessageCallback failing = _ => throw new InvalidOperationException("on purpose");
        dispatcher.Unregister(Opcode.G2C_DropTest, twice);
        dispatcher.Register(Opcode.G2C_DropTest, failing);
        dispatcher.Register(Opcode.G2C_DropTest, twice);
        // The failing callback stands before twice, so its exception reaches the caller and twice
        // is not called; the count of four below confirms it.
        Assert.Throws<InvalidOperationException>(Receive);
        // In protobuf 0x0A opens field 1 with a length and 0x7F gives that length as 127, but no
        // bytes follow. Parsing fails before the callbacks, otherwise failing would have thrown
        // its own exception type.
        Assert.Throws<InvalidProtocolBufferException>(() => dispatcher.ReceiveMessage(Opcode.G2C_DropTest, [0x0A, 0x7F], 0, 2));
        Assert.Equal(4, calls.Count);
        dispatcher.Unregister(Opcode.G2C_DropTest, failing);
        dispatcher.Unregister(Opcode.G2C_DropTest, twice);

        // An empty body is a valid protobuf message with its fields at their defaults, so no bytes
        // are needed to reach the callbacks.
        void Receive() => dispatcher.ReceiveMessage(Opcode.G2C_DropTest, empty, 0, 0);
    }
}
