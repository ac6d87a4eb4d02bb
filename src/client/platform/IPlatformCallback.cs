/// <summary>What the platform answers: a code of its own and a text.</summary>
public interface IPlatformCallback
{
    void OnInit(int code, string data);
    void OnLogin(int code, string data);
    void OnLogout(int code, string data);
    void OnExit(int code, string data);
    void OnPay(int code, string data);
    void OnRealNameAuth(int code, string data);
    void OnUserInfo(int code, string data);

    /// <summary>Takes an answer as it comes and calls one of the others.</summary>
    void OnCallback(string json);
}
