/// <summary>What the client asks of the platform.</summary>
public interface IPlatformCall
{
    void Init();
    void Login();
    void Logout();
    void Exit();
    void Pay(object[] args);
    void RealNameAuth();
    void UserInfo();
    void NotifyInfo(PlatformNotifyType type, object[] args);
    void Message(string text);
}
