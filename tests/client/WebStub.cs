using System.Collections.Concurrent;
using System.Net;
using System.Text;
using Servers;

namespace Tests;

/// <summary>A web server inside the tests: it answers by path and remembers what it was asked.</summary>
sealed class WebStub : IDisposable
{
    /// <summary>As an answer: none ever comes.</summary>
    public static readonly byte[] Silence = new byte[1];

    private readonly HttpListener listener = new();

    public WebStub()
    {
        Address = $"http://127.0.0.1:{StandInServers.FreePort()}";
        listener.Prefixes.Add(Address + "/");
        listener.Start();
        Task.Run(Serve);
    }

    public string Address { get; }

    /// <summary>Paths without their query, in order.</summary>
    public ConcurrentQueue<string> Asked { get; } = new();

    /// <summary>The body for a path; null is an error of the server.</summary>
    public Func<string, byte[]?> Answer { get; set; } = static _ => null;

    public static byte[] Text(string text) => Encoding.UTF8.GetBytes(text);

    private async Task Serve()
    {
        while (listener.IsListening)
        {
            var exchange = await listener.GetContextAsync();
            var path = exchange.Request.Url!.AbsolutePath;
            Asked.Enqueue(path);
            var body = Answer(path);
            if (ReferenceEquals(body, Silence))
                continue;
            exchange.Response.StatusCode = body is null ? 500 : 200;
            try
            {
                exchange.Response.Close(body ?? [], true);
            }
            catch (Exception e) when (e is HttpListenerException or IOException)
            {
                // The client has had enough.
            }
        }
    }

    public void Dispose() => listener.Close();
}
