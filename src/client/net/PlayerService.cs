using Orlith;
using XCommon;
using XService;

namespace XNetwork;

/// <summary>The connection to the login and game servers.</summary>
public sealed class PlayerService : ClientService<PlayerService>
{
    public override void OnClose(AChannel channel, int errorCode)
    {
        var closed = Service;
        Log.Info("PlayerService OnClose");
        LoginHelper.ResetState(false);
        CloseIfStill(closed);
    }

    protected override void OnUnreadable(ushort opcode)
    {
        if (opcode == Opcode.L2C_Enter)
            LoginHelper.GiveUpEntering();
    }
}
