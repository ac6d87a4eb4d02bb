using System.Net;
using CfgGen;
using Google.Protobuf;
using Orlith;
using Pack;
using Servers;
using Vexa;
using Xunit;

namespace Tests;

/// <summary>The packer and the stand-in servers, as a developer uses them.</summary>
public class SampleToolsTests
{
    [Fact]
    public void An_update_adds_and_replaces_rows_and_keeps_the_others()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        // The path is static and shared by the whole test process, so it is saved here and put
        // back in the finally block, whatever the packing does to it.
        var streaming = Application.StreamingAssetsPath;
        Directory.CreateDirectory($"{folder}/tables");
        Directory.CreateDirectory($"{folder}/update/tables");
        File.WriteAllText($"{folder}/appConst.txt", """{"appCode":1,"hotfixCode":1}""");
        File.WriteAllText($"{folder}/{CryptoUtil.KeyFile}", "abcdefgh");
        File.WriteAllText($"{folder}/tables/item.csv", "ID,icon\n1,kept\n2,old\n");
        // ID 2 is in both tables and takes the update's row in its old place, ID 3 is appended,
        // and ID 1 stays. The shipped tree must still show the table without the update.
        File.WriteAllText($"{folder}/update/tables/item.csv", "ID,icon\n2,new\n3,added\n");
        try
        {
            Packing.Run(folder, $"{folder}/shipped", $"{folder}/server");
            Assert.Equal(["kept", "old"], Icons("shipped"));
            Assert.Equal(["kept", "new", "added"], Icons("server"));
        }
        finally
        {
            Application.StreamingAssetsPath = streaming;
            Directory.Delete(folder, true);
        }

        IEnumerable<string> Icons(string tree) =>
            item_list.Parser.ParseFrom(File.ReadAllBytes($"{folder}/{tree}/android/Doc/excel/item.data")).Datas.Select(row => row.Icon);
    }

    [Fact]
    public void A_request_that_is_told_to_fail_is_not_carried_out_and_a_malformed_order_is_refused() => MainThread.Run(() =>
    {
        using var servers = new StandInServers();
        using var http = new HttpClient { BaseAddress = new($"http://{servers.WebAddress}/") };
        foreach (var malformed in (string[])["tell", "tell/nonsense", "tell/99", "tell/late/x", "tell/late/70000", "push/G2C_ChangeDataNotify"])
            Assert.Equal(HttpStatusCode.BadRequest, Put(malformed).StatusCode);

        // The login is told to fail. The brief for the same account then answers notFoundPlayer,
        // which shows that the failed login left no player behind.
        Put($"tell/error/{Opcode.C2A_Login}");
        Assert.Equal(ErrorSign.error, A2C_Login.Parser.ParseFrom(Ask(Opcode.C2A_Login, new C2A_Login { Account = "elf" })).Error.Code);
        Assert.Equal(ErrorSign.notFoundPlayer, A2C_UserBrief.Parser.ParseFrom(Ask(Opcode.C2A_UserBrief, new C2A_UserBrief { Account = "elf" })).Error.Code);

        // A reply carries two bytes before the protobuf message; they are cut off, or parsing
        // would start in the wrong place.
        byte[] Ask(ushort opcode, IMessage request) => Await(() => Put($"{opcode}", request.ToByteArray()).Content.ReadAsByteArrayAsync())[2..];
        HttpResponseMessage Put(string path, byte[]? body = null) => Await(() => http.PutAsync(path, new ByteArrayContent(body ?? [])));

        static T Await<T>(Func<Task<T>> start)
        {
            // The result is read only after Until has seen the task complete, so reading it can
            // not block this thread.
            var task = start();
            MainThread.Until(() => task.IsCompleted);
            return task.Result;
        }
    });
}
