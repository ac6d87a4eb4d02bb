using System.Net.Security;

namespace Vexa;

/// <summary>Decides whether a server is trusted. It is asked on any thread, whenever a connection is made.</summary>
public abstract class CertificateHandler
{
    private readonly Lock gate = new();
    private byte[]? verified;

    /// <param name="certificateData">The server's certificate.</param>
    public abstract bool ValidateCertificate(byte[] certificateData);

    /// <summary>Takes what the platform has found in a handshake, and gives the handler's answer.</summary>
    public bool Accepts(byte[] certificateData, SslPolicyErrors errors)
    {
        lock (gate)
        {
            verified = errors == SslPolicyErrors.None ? certificateData : null;
            return ValidateCertificate(certificateData);
        }
    }

    /// <summary>Whether the platform has found this one valid now, issued for the host, and leading to a trusted root.</summary>
    protected bool PassedStandardCheck(byte[] certificateData) => verified is not null && verified.AsSpan().SequenceEqual(certificateData);
}
