namespace XNetwork;

/// <summary>How far the player has come. Later steps have greater numbers.</summary>
public static class LoginState
{
    public const int LsPlatformNull = 0;
    public const int LsPlatformReady = 1;
    public const int LsPlatformDoing = 2;

    /// <summary>The platform's account is known.</summary>
    public const int LsLoginNull = 10;
    public const int LsLoginReady = 11;
    public const int LsLoginDoing = 12;

    /// <summary>Entry point, player id and token are known.</summary>
    public const int LsEnterNull = 20;
    public const int LsEnterReady = 21;
    public const int LsEnterDoing = 22;

    public const int LsEnter = 100;
}
