using System.Net.Http.Headers;
using System.Net.Security;
using System.Security.Cryptography.X509Certificates;

namespace Vexa;

/// <summary>
/// One HTTP exchange. It runs by itself; the owner looks at it from the main thread. An address that can't be used
/// is a failed request like any other.
/// </summary>
public sealed class WebRequest : IWait, IDisposable
{
    /// <summary>A <see cref="SizeLimit"/> for videos and for files whose size nobody has told.</summary>
    public const long LargeFileLimit = 256 << 20;

    private static readonly HttpClient client =
        new(new SocketsHttpHandler { SslOptions = { RemoteCertificateValidationCallback = IsTrusted } }) { Timeout = Timeout.InfiniteTimeSpan };

    private readonly CancellationTokenSource cancel = new();
    private readonly Lock gate = new();
    private readonly string method;
    private readonly byte[]? upload;
    private readonly string? contentType;
    private bool sent;
    private volatile bool done;
    private long bytesReceived;

    private WebRequest(string method, string url, byte[]? upload, string? contentType)
    {
        this.method = method;
        Url = url;
        this.upload = upload;
        this.contentType = contentType;
    }

    /// <summary>One for all requests, since they share their connections. Without one the platform's rules decide.</summary>
    public static CertificateHandler? CertificateHandler { get; set; }

    public static WebRequest Get(string url) => new("GET", url, null, null);
    public static WebRequest Put(string url, byte[] body) => new("PUT", url, body, "application/octet-stream");

    /// <summary>Sends fields as a web form does.</summary>
    public static WebRequest Post(string url, IDictionary<string, string> fields) =>
        new("POST", url, new FormUrlEncodedContent(fields).ReadAsByteArrayAsync().Result, "application/x-www-form-urlencoded");

    public string Url { get; }

    /// <summary>Seconds for the whole exchange; 0 waits for ever.</summary>
    public float TimeoutSeconds { get; set; }

    /// <summary>An answer of more bytes is a failed one. Lists, messages and pictures stay far below the default.</summary>
    public long SizeLimit { get; set; } = 32 << 20;

    public bool IsDone => done;

    /// <summary>The HTTP status, or 0 when no answer came.</summary>
    public int Status { get; private set; }

    public byte[] Body { get; private set; } = [];
    public string Text => System.Text.Encoding.UTF8.GetString(Body);
    public ulong BytesReceived => (ulong)Interlocked.Read(ref bytesReceived);

    /// <summary>What went wrong, or null; an HTTP status from 400 counts.</summary>
    public string? Error { get; private set; }

    /// <summary>No complete answer arrived.</summary>
    public bool IsNetworkError { get; private set; }

    /// <summary>The server answered with an error status.</summary>
    public bool IsHttpError => Status >= 400;

    public WebRequest Send()
    {
        if (sent)
            throw new InvalidOperationException("A web request can be sent once.");
        sent = true;
        if (!Uri.TryCreate(Url, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
            Finish(0, [], $"\"{Url}\" is not a web address", networkError: true);
        else
            Task.Run(() => Run(uri));
        return this;
    }

    /// <summary>Ends a running request at once: it is done and reports an error when this returns.</summary>
    public void Abort()
    {
        Finish(0, [], "Request aborted", networkError: true);
        cancel.Cancel();
    }

    public void Dispose() => Abort();

    private static bool IsTrusted(object sender, X509Certificate? certificate, X509Chain? chain, SslPolicyErrors errors) =>
        certificate is not null && (CertificateHandler?.Accepts(certificate.GetRawCertData(), errors) ?? errors == SslPolicyErrors.None);

    private async Task Run(Uri uri)
    {
        try
        {
            if (TimeoutSeconds > 0)
                cancel.CancelAfter(TimeSpan.FromSeconds(TimeoutSeconds));
            using var request = new HttpRequestMessage(new(method), uri);
            if (upload is not null)
            {
                request.Content = new ByteArrayContent(upload);
                request.Content.Headers.ContentType = new MediaTypeHeaderValue(contentType!);
            }
            using var response = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, cancel.Token);
            await using var stream = await response.Content.ReadAsStreamAsync(cancel.Token);
            var announced = response.Content.Headers.ContentLength ?? 0;
            RequireWithinLimit(announced);
            using var body = new MemoryStream((int)Math.Min(announced, 1 << 26));
            var buffer = new byte[32 * 1024];
            int count;
            while ((count = await stream.ReadAsync(buffer, cancel.Token)) > 0)
            {
                RequireWithinLimit(body.Length + count);
                body.Write(buffer, 0, count);
                Interlocked.Add(ref bytesReceived, count);
            }
            var status = (int)response.StatusCode;
            // Followed as far as they are allowed to lead.
            if (status is 301 or 302 or 303 or 307 or 308)
                Finish(status, [], "The redirects lead to no answer", networkError: true);
            else
                Finish(status, body.ToArray(), status >= 400 ? $"HTTP {status} {response.ReasonPhrase}" : null, networkError: false);
        }
        catch (OperationCanceledException)
        {
            Finish(0, [], "Request timeout", networkError: true);
        }
        catch (Exception e)
        {
            Finish(0, [], e.Message, networkError: true);
        }
    }

    private void RequireWithinLimit(long bytes)
    {
        if (bytes > SizeLimit)
            throw new InvalidDataException($"The answer is larger than {SizeLimit} bytes");
    }

    /// <summary>The first end counts; whatever the exchange reports later is dropped.</summary>
    private void Finish(int status, byte[] body, string? error, bool networkError)
    {
        lock (gate)
        {
            if (done)
                return;
            (Status, Body, Error, IsNetworkError) = (status, body, error, networkError);
            done = true;
        }
    }
}
