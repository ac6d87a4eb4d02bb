/// <summary>The channel's constants, and who is logged in there.</summary>
public static class TarvFusion
{
    /// <summary>Every other code is a failure.</summary>
    public const int StatusCode_Success = 10010;

    public const int StatusCode_Share = 10011;
    public const int StatusCode_Failed = 200;
    public const int StatusCode_Error = 300;

    public const string CALLBACKTYPE_INIT = "Init";
    public const string CALLBACKTYPE_LOGIN = "Login";
    public const string CALLBACKTYPE_LOGOUT = "Logout";
    public const string CALLBACKTYPE_GETUSERINFO = "GetUserInfo";
    public const string CALLBACKTYPE_PAY = "Pay";
    public const string CALLBACKTYPE_ISREALNAMEAUTH = "IsRealNameAuth";
    public const string CALLBACKTYPE_EXIT = "Exit";
    public const string CALLBACKTYPE_SDKTYPE = "SdkType";
    public const string CALLBACKTYPE_CHANNELID = "ChannelID";
    public const string CALLBACKTYPE_FINGERPRINT = "Fingerprint";
    public const string CALLBACKTYPE_ISLOGIN = "IsLogin";
    public const string CALLBACKTYPE_ACCOUNTPROTECT = "AccountProtect";
    public const string CALLBACKTYPE_AGREEMENTWITHLICENCE = "AgreementWithLicence";
    public const string CALLBACKTYPE_AGREEMENTWITHPRIVACY = "AgreementWithPrivacy";
    public const string CALLBACKTYPE_GEETESTVIEW = "GeetestView";
    public const string CALLBACKTYPE_SHARE = "Share";
    public const string CALLBACKTYPE_ACCOUNTINVALID = "AccountInvalid";
    public const string CALLBACKTYPE_QUIT = "Quit";

    public const string MerchantID = "1";
    public const string AppID = "4625";
    public const string ServerID = "3765";
    public const string ServerName = "Tarv区";
    public const string EVN = "OB";

    public static string SDK_JAVA_CLASS => PlatformSetting.Ins.activity;
    public static string AppKey => PlatformSetting.Ins.appKey;

    public static long UID { get; set; }
    public static string UserName { get; set; } = "";

    // Told once for each login.

    public static bool IsCreate { get; set; }
    public static bool IsNotifyZone { get; set; }
}
