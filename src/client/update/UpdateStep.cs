/// <summary>The way through the update screen.</summary>
public enum UpdateStep
{
    Init = 0,
    PlatformInit = 1,
    SDKInit = 2,
    ServerVerification = 3,
    UpdatePatch = 4,
    Finish = 5,
    Stop = 6,
}
