using System.Collections;
using Google.Protobuf;
using Orlith;
using Vexa;
using XCommon;
using XKit;

namespace XNetwork;

/// <summary>
/// The calls to the account server, and plain ones to web pages. Each is a routine that its caller starts; the scripts'
/// wait block is up while it runs.
/// </summary>
public static class HttpService
{
    private const int TimeoutSeconds = 15;
    private const int PlainPort = 80;

    /// <param name="msg">The serialized message; none or an empty one makes a GET.</param>
    /// <param name="fail">Gets the request when no proper answer came.</param>
    public static IEnumerator SendTo(string? address, int port, ushort opcode, byte[]? msg, Action<WebRequest>? fail = null) =>
        Exchange(address, port == PlainPort ? "" : $":{port}", opcode, msg, fail);

    public static IEnumerator SendTo(string? address, ushort opcode, byte[]? msg, Action<WebRequest>? fail = null) =>
        Exchange(address, "", opcode, msg, fail);

    /// <param name="back">Gets the page, or an empty text when there is none.</param>
    public static IEnumerator GetTo(string uri, Action<string>? back) => Fetch(WebRequest.Get(uri), back);

    public static IEnumerator PostTo(string uri, Dictionary<string, string> formFields, Action<string>? back) =>
        Fetch(WebRequest.Post(uri, formFields), back);

    private static IEnumerator Exchange(string? address, string port, ushort opcode, byte[]? msg, Action<WebRequest>? fail)
    {
        if (string.IsNullOrEmpty(address))
        {
            Log.Error("string.IsNullOrEmpty(address)");
            yield break;
        }
        var scheme = address.StartsWith("http", StringComparison.Ordinal) ? "" : "http://";
        var url = $"{scheme}{address}{port}/{opcode}";
        Log.Debug(url);
        using var request = msg is { Length: > 0 } ? WebRequest.Put(url, msg) : WebRequest.Get(url);
        LuaMgr.Inst.WaitBlock(true);
        try
        {
            request.TimeoutSeconds = TimeoutSeconds;
            yield return request.Send();
            var body = request.Body;
            if (request.Status == 200 && IsMessage(body))
                MessageDispatcher.Ins.ReceiveMessage(BitConverter.ToUInt16(body), body, sizeof(ushort), body.Length - sizeof(ushort));
            else
                fail?.Invoke(request);
        }
        finally
        {
            LuaMgr.Inst.WaitBlock(false);
        }
    }

    /// <summary>False for half a message, and for the page that some networks put in place of every answer.</summary>
    private static bool IsMessage(byte[] body)
    {
        if (body.Length < sizeof(ushort))
            return false;
        var opcode = BitConverter.ToUInt16(body);
        try
        {
            OpcodesHelper.Decode(opcode, body, sizeof(ushort), body.Length - sizeof(ushort));
            return true;
        }
        catch (InvalidProtocolBufferException e)
        {
            Log.Error($"Answer[{opcode}] {e.Message}");
            return false;
        }
        catch (KeyNotFoundException)
        {
            // Updated scripts may know messages that are newer than the client.
            return MessageDispatcher.Ins.IsWantedByScripts(opcode);
        }
    }

    private static IEnumerator Fetch(WebRequest request, Action<string>? back)
    {
        using var _ = request;
        LuaMgr.Inst.WaitBlock(true);
        try
        {
            request.TimeoutSeconds = TimeoutSeconds;
            yield return request.Send();
            if (request.Error is not null)
                Log.Error(request.Error);
            back?.Invoke(request.Error is null ? request.Text : "");
        }
        finally
        {
            LuaMgr.Inst.WaitBlock(false);
        }
    }
}
