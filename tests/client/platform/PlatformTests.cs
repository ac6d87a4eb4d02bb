/*
 * Checks the bridge between the client and a platform service in both directions. Calls through
 * PlatformHelper end in a Recorder, which the constructor puts in place of the service, and
 * answers are fed as JSON text to PlatformBack.OnCallback. Login data and build flags are static
 * and outlive a test, so a test that depends on a login makes its own, and Dispose takes the
 * recorder and the development flag away again.
 */
using Brenn.Basic;
using Vexa;
using Xunit;

namespace Tests;

public sealed class PlatformTests : IDisposable
{
    /// <summary>A service that only writes down what it is asked.</summary>
    private sealed class Recorder : PlatformSdk
    {
        public List<string> Calls { get; } = [];

        /// <summary>
        /// The call name and its arguments are joined with spaces, which gives expected texts such
        /// as "SubmitGameData selectServer".
        /// </summary>
        public override void Call(string api, params object[] args) => Calls.Add(string.Join(' ', args.Prepend(api)));
    }

    private readonly RunningClient client;
    private readonly Recorder service = new();
    private readonly PlatformCall call;
    private readonly PlatformBack back;

    public PlatformTests(RunningClient client)
    {
        this.client = client;
        client.Log.Clear();
        call = (PlatformCall)PlatformHelper.PlatformCall!;
        call._jo = service;
        back = DefaultSceneObjectInfo.PlatformManager!.GetComponent<PlatformBack>()!;
    }

    public void Dispose()
    {
        call._jo = null;
        Application.IsDevelopmentBuild = false;
    }

    /// <summary>
    /// The tests use code 10010 for answers that succeed and 200 for a failed payment. The data may
    /// be a nested object or plain text.
    /// </summary>
    private static string Answer(string type, int code, object data) =>
        Json.Create().Add("callbackType", type).Add("code", code).Add("data", data).Serialize();

    private void LogIn(string token = "secret") =>
        back.OnCallback(Answer("Login", 10010, Json.Create().Add("accountID", "77").Add("accessToken", token).Add("accountName", "Ann")));

    [Fact]
    public void A_ready_service_is_ready_at_once()
    {
        var raised = new List<object?>();
        TriggerManager.AddTrigger(E_TriggerType.on_platform_InitCallBack, raised.Add);
        PlatformHelper.Init();
        // raised.Add makes a new delegate here, but delegates with the same target and method
        // compare equal, so it stands for the one added above.
        TriggerManager.RemoveTrigger(E_TriggerType.on_platform_InitCallBack, raised.Add);
        // Init raises the trigger before it returns, so nothing has to be awaited, and the service
        // is not asked at all.
        Assert.Equal([1], raised);
        Assert.Empty(service.Calls);
    }

    [Fact]
    public void Roles_are_told_once_for_each_login_and_by_the_accounts_name_if_they_have_none()
    {
        LogIn();
        PlatformHelper.NotifyInfo(PlatformNotifyType.NtZone, "5", "");
        // A repeat within the same login adds no calls; the next LogIn opens the way for one more
        // report.
        PlatformHelper.NotifyInfo(PlatformNotifyType.NtZone, "5", "");
        LogIn();
        PlatformHelper.NotifyInfo(PlatformNotifyType.NtZone, "5", "Elf");
        // The empty name falls back to the account's "Ann", and the empty last value becomes
        // coinNum 0.
        PlatformHelper.NotifyInfo(PlatformNotifyType.NtEnterGame, "5", "", "12", "");
        PlatformHelper.NotifyInfo(PlatformNotifyType.NtHotUpdateFinish, "2");
        PlatformHelper.NotifyInfo(PlatformNotifyType.NtShare, "x");
        Assert.Equal(
        [
            """SetGameData {"roleID":"5","roleName":"Ann","serverID":"3765","serverName":"Tarv\u533a"}""", "SubmitGameData selectServer",
            """SetGameData {"roleID":"5","roleName":"Elf","serverID":"3765","serverName":"Tarv\u533a"}""", "SubmitGameData selectServer",
            """SetGameData {"roleID":"5","roleName":"Ann","roleLevel":12,"coinNum":0}""", "SubmitGameData startGame",
            "TrackEvent hotUpdateResult False",
        ], service.Calls);
    }

    /// <summary>
    /// The rate is amount divided by price: 60 / 6 = 10. A price of zero or nothing gives 0 instead
    /// of a division, and text that is no plain number, such as "six" or "6e1", stops the payment.
    /// </summary>
    [Theory]
    [InlineData("6", "60", "10")]
    [InlineData("0", "60", "0")]
    [InlineData("", "", "0")]
    [InlineData("six", "60", null)]
    [InlineData("6", "6e1", null)]
    public void A_payment_goes_out_with_its_rate_or_not_at_all(string price, string amount, string? rate)
    {
        object[] order = [.. Enumerable.Range(0, 15).Select(i => "a" + i)];
        (order[4], order[5]) = (price, amount);
        // An order of 14 entries is one too short and must send nothing; the single expected call
        // below belongs to the full order.
        PlatformHelper.Pay(order[..14]);
        PlatformHelper.Pay(order);
        if (rate is null)
        {
            Assert.Empty(service.Calls);
            return;
        }
        var number = price.Length == 0 ? "0" : price;
        Assert.Equal([$$"""Pay {"goods_id":"a12","goods_name":"a13","goods_desc":"a14","exchange_gold_rate":{{rate}},"pay_money":{{number}},"order_id":"a6","cp_ext":"a11"}"""], service.Calls);

        // A failed payment is looked at too.
        back.OnCallback(Answer("Pay", 200, ""));
        // The failure is passed on as code 0 and clears the kept order id, while the goods id
        // "a12" must stay out of the log.
        Assert.Contains(client.Log, line => line.Contains("OnPay Code[0]"));
        Assert.Contains(client.Log, line => line.Contains("SendMessage[9015]"));
        Assert.Empty(PlatformCall.GameOrderId);
        Assert.DoesNotContain(client.Log, line => line.Contains("a12"));
    }

    [Fact]
    public void Scripts_give_an_order_as_a_table()
    {
        using var game = new ScriptedGame(client);
        ScriptedGame.Run("local order = {} for i = 1, 15 do order[i] = tostring(i) end PlatformHelper.Pay(order)");
        // Lua counts from 1, so the script's entries 5 and 7 land at indexes 4 and 6, the price
        // and the order id.
        Assert.Contains("\"pay_money\":5,\"order_id\":\"7\"", service.Calls[^1]);
    }

    [Fact]
    public void Answers_without_sense_are_logged_but_never_what_they_hold()
    {
        Application.IsDevelopmentBuild = true;
        LogIn();
        // A development build shows the login as a toast, from which the access token has been
        // left out.
        Assert.Equal(["ShowToast OnLoginCallbackSuccess  message: +{\"accountID\":\"77\",\"accountName\":\"Ann\"}"], service.Calls);
        // Set by hand so that a change would show: the next login has an account id that is no
        // number and must leave id, name and this flag as they were.
        TarvFusion.IsCreate = true;
        back.OnCallback(Answer("Login", 10010, "{\"accountID\":\"x\",\"accessToken\":\"secret\",\"accountName\":\"Bob\"}"));
        Assert.Equal((77, "Ann", true), (TarvFusion.UID, TarvFusion.UserName, TarvFusion.IsCreate));
        back.OnCallback("{secret");
        back.OnCallback("[\"secret\"]");
        back.OnCallback(Answer("SdkType", 10010, "x"));
        Assert.Single(service.Calls);
        // The four bad answers leave three such lines, and none of them repeats the text received.
        Assert.Equal(3, client.Log.Count(line => line.Contains("can not be read")));
        Assert.DoesNotContain(client.Log, line => line.Contains("secret"));
    }

    [Fact]
    public void Only_the_clients_own_files_are_deleted_after_a_share()
    {
        var own = Application.PersistentDataPath + "/shot.png";
        var foreign = Directory.CreateTempSubdirectory().FullName;
        File.WriteAllText(own, "");
        File.WriteAllText(foreign + "/shot.png", "");
        // The link lies inside the client's directory but leads out of it, so comparing the start
        // of the path would not be enough to protect the foreign file.
        Directory.CreateSymbolicLink(Application.PersistentDataPath + "/link", foreign);
        // The last two paths, one that climbs out to a missing file and an empty one, must pass
        // without an exception.
        foreach (var path in (string[])[own, foreign + "/shot.png", Application.PersistentDataPath + "/link/shot.png", Application.PersistentDataPath + "/../none", ""])
            back.OnCallback(Answer("Share", 10010, path));
        Assert.Equal((false, true), (File.Exists(own), File.Exists(foreign + "/shot.png")));
        // The link goes first and without recursion, which removes only the link; the directory
        // behind it is deleted by its own path.
        Directory.Delete(Application.PersistentDataPath + "/link");
        Directory.Delete(foreign, true);
    }
}
