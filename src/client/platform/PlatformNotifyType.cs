/// <summary>What the platform is told of the player's way into the game.</summary>
public enum PlatformNotifyType
{
    NtHotUpdateFinish = 13,
    NtOpenServerLogin = 14,
    NtGetServerList = 16,
}
