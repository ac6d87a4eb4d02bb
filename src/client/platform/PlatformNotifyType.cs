/// <summary>What the platform is told of the player and his way into the game.</summary>
public enum PlatformNotifyType
{
    NtNull = 0,
    NtCreate = 1,
    NtZone = 2,
    NtPrivate = 3,
    NtAgreement = 4,
    NtCommunity = 5,
    NtData = 6,
    NtShare = 7,
    NtEnterGame = 8,
    NtLevelUp = 9,
    NtNameChange = 10,
    NtLeaveGame = 11,
    NtHotUpdate = 12,
    NtHotUpdateFinish = 13,
    NtOpenServerLogin = 14,
    NtPressServerButton = 15,
    NtGetServerList = 16,
    NtLoading = 17,
    NtLoadingFinish = 18,
    NtShowAgreement = 19,
}
