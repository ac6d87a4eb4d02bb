namespace XKit;

public enum ModeStep
{
    OutGame = 1,
    EnterStart = 2,
    EnterEnd = 3,
}

/// <summary>The host of the game's scripts.</summary>
public class LuaMgr
{
    public static LuaMgr Inst { get; } = new();

    /// <summary>None of the steps until the game is entered for the first time.</summary>
    public ModeStep Step { get; private set; }

    public void Update(float dt, bool isLastUpdate, long localMilliSecond)
    {
    }

    public void LateUpdate(float dt, bool isLastUpdate, long localMilliSecond)
    {
    }

    public object?[]? ExcuteLuaFunction(string funcName, params object?[] args)
    {
        LogMgr.LogError("[GetFunction] Inst.lua is null");
        return null;
    }

    public void ReceiveMessage(ushort opcode, byte[] msg)
    {
    }

    public void WaitBlock(bool show)
    {
    }

    public void MessageError(int errorSign)
    {
    }

    public void TryGC()
    {
    }
}
