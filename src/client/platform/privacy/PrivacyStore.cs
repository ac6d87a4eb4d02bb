using Orlith;
using XKit;

/// <summary>Keeps the player's consent from one run to the next.</summary>
public class PrivacyStore : Single<PrivacyStore>
{
    private const string Consent = "PrivacyAgreement";

    public LocalStore localStore => field ??= LocalStore.Create("PrivacyAgreement");

    public void SetPrivacy() => localStore.SetBool(Consent, true);
    public bool IsReadPrivacy() => localStore.GetBool(Consent, false);
}
