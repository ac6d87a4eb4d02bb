using System.Net.Sockets;
using XCommon;

namespace XService;

/// <summary>A socket service: it owns its channels and hears of every finished operation on the main thread.</summary>
public abstract class AService : ADisposable
{
    public static readonly MemoryStreamPool MemoryStreamManager = new();

    public abstract void Start();
    public abstract void OnComplete(SocketAsyncEventArgs operation);
    public abstract void OnFail(int errorCode);
    public abstract void OnClose(AChannel? channel, int errorCode);
    public abstract void Update();
}
