namespace XService;

/// <summary>The owner of a socket service.</summary>
public interface IServiceCallback
{
    void OnFail(int errorCode);
    void OnClose(AChannel channel, int errorCode);
}

public interface IConnectorCallback : IServiceCallback
{
    void OnConnect(AChannel channel);
}

public interface IAcceptorCallback : IServiceCallback
{
    void OnAccept(AChannel channel);
}
