using Vexa;

namespace XNetwork;

/// <summary>Which servers the client trusts: despite the name, exactly those that the platform does.</summary>
public sealed class BypassCertificate : CertificateHandler
{
    public override bool ValidateCertificate(byte[] certificateData) => PassedStandardCheck(certificateData);
}
