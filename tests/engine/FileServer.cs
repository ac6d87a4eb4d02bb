using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Tests;

/// <summary>Gives every request the same answer, without saying how long it is.</summary>
internal sealed class FileServer : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);

    /// <param name="file">Null is "not found".</param>
    /// <param name="endless">It is sent again and again.</param>
    public FileServer(byte[]? file, bool endless = false)
    {
        listener.Start();
        Url = $"http://{listener.LocalEndpoint}/file";
        Task.Run(async () =>
        {
            try
            {
                while (true)
                {
                    using var peer = await listener.AcceptTcpClientAsync();
                    var stream = peer.GetStream();
                    for (var request = new StreamReader(stream); await request.ReadLineAsync() is { Length: > 0 };)
                        continue;
                    await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.0 {(file is null ? "404 Not Found" : "200 OK")}\r\n\r\n"));
                    do
                        await stream.WriteAsync(file);
                    while (endless);
                }
            }
            catch (Exception e) when (e is IOException or SocketException or InvalidOperationException)
            {
                // The client has hung up, or the test is over.
            }
        });
    }

    public string Url { get; }

    public void Dispose() => listener.Stop();
}
