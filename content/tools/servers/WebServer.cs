/*
 * Serves HTTP at one address for three kinds of path: a number is an opcode for
 * StandInServers.Answer, "tell" and "push" steer the servers, and the rest are files of the
 * content folder. The constructor starts Serve, which takes requests until the listener is closed
 * and gives each to Handle. Handle finds the answer and turns exceptions into status codes.
 */
using System.Net;
using System.Text;
using Google.Protobuf;
using Orlith;
using XCommon;

namespace Servers;

/// <summary>
/// The account server, whose requests have their opcode for a path, the content server and the web host. "/tell" and "/push"
/// are for people who want to see how the client takes it.
/// </summary>
internal sealed class WebServer : IDisposable
{
    private readonly StandInServers servers;
    private readonly HttpListener listener = new();
    private readonly Intermission intermission = new();

    public WebServer(StandInServers servers, string address)
    {
        this.servers = servers;
        listener.Prefixes.Add($"http://{address}/");
        listener.Start();
        // Comes last: Serve runs at once up to its first wait, and GetContextAsync needs a
        // listener that has been started.
        Serve();
    }

    /// <summary>
    /// Closing makes the waiting GetContextAsync throw, which ends the loop in Serve.
    /// </summary>
    public void Dispose() => listener.Close();

    private async void Serve()
    {
        while (true)
        {
            try
            {
                // Handle returns at its first wait and isn't awaited, so a late or silent answer
                // doesn't keep other requests waiting.
                Handle(await listener.GetContextAsync());
            }
            catch (Exception) when (!listener.IsListening)
            {
                return;
            }
        }
    }

    private async void Handle(HttpListenerContext context)
    {
        try
        {
            using var body = new MemoryStream();
            await context.Request.InputStream.CopyToAsync(body);
            var path = context.Request.Url!.AbsolutePath[1..];
            // The order decides: "9007" is an opcode, "tell/late" a command, "70000" doesn't fit a
            // ushort and is looked for as a file. A command answers with an empty body.
            var answer = ushort.TryParse(path, out var opcode) ? await servers.Answer(opcode, body.ToArray())
                : Told(path.Split('/'), body.ToArray()) ? []
                : FileOf(path, context.Request.QueryString["language"]) is { } file ? await Read(file)
                : throw new FileNotFoundException(path);
            if (answer is null)
            {
                // Cut off within an answer, so that nobody takes it for an empty one.
                context.Response.ContentLength64 = 1;
                context.Response.Abort();
                return;
            }
            context.Response.ContentLength64 = answer.Length;
            await context.Response.OutputStream.WriteAsync(answer);
            context.Response.Close();
        }
        catch (FileNotFoundException)
        {
            context.Response.StatusCode = (int)HttpStatusCode.NotFound;
            context.Response.Close();
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidJsonException or InvalidProtocolBufferException)
        {
            // Bad commands and bad JSON end here, for example "/tell/late/70000", whose opcode
            // overflows. The message goes back as the body for whoever typed it.
            context.Response.StatusCode = (int)HttpStatusCode.BadRequest;
            context.Response.Close(Encoding.UTF8.GetBytes(e.Message + "\n"), willBlock: false);
        }
        catch (Exception e)
        {
            // The client may be gone, or the server itself.
            Log.Warning(e.Message);
        }
    }

    /// <summary>"page.html?language=ja" is "page.ja.html" where there is one.</summary>
    private string? FileOf(string path, string? language) =>
        servers.Content?.FileOf(Path.ChangeExtension(path, language + Path.GetExtension(path))) ?? servers.Content?.FileOf(path);

    private async Task<byte[]> Read(string file)
    {
        // May wait, so that files come one by one while a video is meant to be running.
        await intermission.TurnOf(file);
        return await File.ReadAllBytesAsync(file);
    }

    /// <summary>"/tell/late", "/tell/late/9007", "/tell/game/stop", "/tell/game/start", "/push/G2C_ChangeDataNotify" with JSON.</summary>
    private bool Told(string[] path, byte[] body)
    {
        switch (path)
        {
            case ["tell", "game", "stop"]:
                servers.StopGame();
                return true;
            case ["tell", "game", "start"]:
                servers.StartGame();
                return true;
            // The word's case doesn't matter. TryParse also takes numbers, hence IsDefined, which
            // turns away those that name no Behaviour. Without an opcode the rule goes to 0, which
            // stands for requests that have no rule of their own.
            case ["tell", var word, .. var rest] when rest.Length <= 1 && Enum.TryParse<Behaviour>(word, true, out var behaviour) && Enum.IsDefined(behaviour):
                servers.Behave(behaviour, rest is [var opcode] ? ushort.Parse(opcode) : (ushort)0);
                return true;
            // An unknown name falls through to default, is then looked for as a file and normally
            // ends as 404.
            case ["push", var name] when ClientStaticReflection.Descriptor.FindTypeByName<Google.Protobuf.Reflection.MessageDescriptor>(name) is { } type:
                servers.Push(JsonParser.Default.Parse(body.Utf8ToStr(), type));
                return true;
            // Has to follow the other "tell" cases, as it matches whatever they leave.
            case ["tell", ..]:
                throw new FormatException($"Tell \"game/stop\", \"game/start\", or one of these with or without \"/OPCODE\": {string.Join(", ", Enum.GetNames<Behaviour>())}.");
            default:
                return false;
        }
    }
}
