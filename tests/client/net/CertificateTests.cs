/*
 * Checks that HTTPS requests go out only to servers whose certificate the platform accepts. The
 * first test asks the certificate handler directly, with the platform's verdict as input. The
 * second runs a real TLS server with a self-signed certificate on the loopback address and sends
 * it a request through HttpService, looking at both ends.
 */
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using XNetwork;
using Xunit;

namespace Tests;

public class CertificateTests(RunningClient client)
{
    [Theory]
    [InlineData(SslPolicyErrors.None, true)]
    [InlineData(SslPolicyErrors.RemoteCertificateNameMismatch, false)]
    [InlineData(SslPolicyErrors.RemoteCertificateChainErrors, false)]
    public void Only_what_the_platform_accepts_is_accepted(SslPolicyErrors errors, bool accepted)
    {
        // Without a verdict from the platform the handler refuses. Bytes accepted once with no
        // errors must not pass on that account when errors are reported for them later, and other
        // bytes gain nothing from it.
        var handler = new BypassCertificate();
        Assert.False(handler.ValidateCertificate([1]));
        handler.Accepts([1], SslPolicyErrors.None);
        Assert.Equal(accepted, handler.Accepts([1], errors));
        Assert.False(handler.ValidateCertificate([2]));
    }

    [Fact]
    public void A_server_that_vouches_for_itself_gets_no_request()
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        // The certificate is within its dates and names the host, which leaves the missing trust
        // as the ground for refusal.
        using var certificate = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256)
            .CreateSelfSigned(DateTimeOffset.Now.AddDays(-1), DateTimeOffset.Now.AddDays(1));
        // Port 0 lets the system choose a free port, which is read from LocalEndpoint below.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        // True means that at least one byte of a request arrived. A client that breaks off makes
        // the handshake throw or the read return 0, and both count as no request.
        var asked = Task.Run(async () =>
        {
            await using var stream = new SslStream((await listener.AcceptTcpClientAsync()).GetStream());
            await stream.AuthenticateAsServerAsync(certificate);
            return await stream.ReadAsync(new byte[1]) > 0;
        });

        string? error = null;
        var port = ((IPEndPoint)listener.LocalEndpoint).Port;
        GameInitObject.Ins.StartRoutine(HttpService.SendTo("https://localhost", port, 9001, [1], request => error = request.Error));
        // Both ends must be finished: the client's error may come before the server's task has
        // ended.
        client.StepUntil(() => error is not null && asked.IsCompleted);
        Assert.Contains("SSL", error);
        // Success is part of the pattern because Result would throw for a failed task.
        Assert.False(asked is { IsCompletedSuccessfully: true, Result: true });
    }
}
