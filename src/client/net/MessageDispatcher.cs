using Brenn.Basic;
using Google.Protobuf;
using Orlith;
using XKit;

namespace XNetwork;

public delegate void MessageCallback(IMessage message);

/// <summary>
/// Hands every received message to those who registered its opcode: decoded to the compiled code, then as raw bytes to the
/// scripts. Both the game connection and the account server's replies come through here.
/// </summary>
public sealed class MessageDispatcher
{
    private readonly Map<ushort, Seq<MessageCallback>> csRegisteredOpcodes = [];

    private MessageDispatcher() { }

    public static MessageDispatcher Ins { get; } = new();

    /// <summary>How many times the scripts have registered each opcode.</summary>
    public Map<ushort, short> LuaRegisteredOpcodes { get; } = [];

    public bool Register(ushort opcode, MessageCallback callback)
    {
        if (!csRegisteredOpcodes.TryGetValue(opcode, out var callbacks))
            csRegisteredOpcodes[opcode] = callbacks = [];
        callbacks.Add(callback);
        return true;
    }

    public void Unregister(ushort opcode, MessageCallback callback)
    {
        if (!csRegisteredOpcodes.TryGetValue(opcode, out var callbacks))
            LogMgr.LgWarning($"Unregister not exists opcode:{opcode}");
        else if (callbacks.Count == 0)
            LogMgr.LgWarning($"Unregister opcode:{opcode} empty");
        else
            callbacks.RemoveItem(callback);
    }

    /// <summary>A failure to decode, or of a callback, ends the way of this message and reaches the caller.</summary>
    public void ReceiveMessage(ushort opcode, byte[] msg, int offset, int length)
    {
        // Taken first: what a callback sends is written into the very buffer that the message came in.
        var bytes = msg.AsSpan(offset, length).ToArray();
        var handled = false;
        if (csRegisteredOpcodes.TryGetValue(opcode, out var callbacks) && callbacks.Count > 0)
        {
            var message = OpcodesHelper.Decode(opcode, bytes, 0, length);
            // Callbacks may register and unregister, their own opcode's too.
            foreach (var callback in callbacks.ToArray())
                callback(message);
            handled = true;
        }
        if (IsWantedByScripts(opcode))
            LuaMgr.Inst.ReceiveMessage(opcode, bytes);
        else if (!handled)
            LogMgr.LgError($"Message not register opcode:{opcode}");
    }

    internal bool IsWantedByScripts(ushort opcode) => LuaRegisteredOpcodes.TryGetValue(opcode, out var count) && count > 0;
}
