using XKit;

namespace XNetwork;

/// <summary>Where the scripts say which messages they want.</summary>
public static class LuaMessageDispatcher
{
    public static void LuaRegister(ushort opcode)
    {
        var counts = MessageDispatcher.Ins.LuaRegisteredOpcodes;
        counts.TryGetValue(opcode, out var count);
        counts[opcode] = (short)(count + 1);
    }

    public static void LuaUnregister(ushort opcode)
    {
        var counts = MessageDispatcher.Ins.LuaRegisteredOpcodes;
        if (!counts.TryGetValue(opcode, out var count))
            LogMgr.LgError($"Message not exists opcode:{opcode}");
        else if (count > 0)
            counts[opcode] = (short)(count - 1);
        else
            LogMgr.LgError($"Message opcode:{opcode} count:{count}");
    }
}
