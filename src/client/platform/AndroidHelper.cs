/// <summary>Calls for the phone's storage and media library. Here files may always be written, and no library lists them.</summary>
public static class AndroidHelper
{
    public static readonly string JAVA_CLASS = "helpers.AndroidHelper";

    public static void Call(string api, params object[] args)
    {
    }

    public static ReturnType? Call<ReturnType>(string api, params object[] args) =>
        api == "CheckExternalStoragePermission" && true is ReturnType allowed ? allowed : default;
}
