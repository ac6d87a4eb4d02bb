namespace XCommon;

/// <summary>Composes 64-bit ids: type, second and counter, or a number and the region or mail type it belongs to.</summary>
public static class IDGenerater
{
    public const uint StartValue = 1023;
    public const ulong MinPlayerUID = (ulong)StartValue * 256 + 1;
    public const ulong MaxPlayerUID = (1UL << 40) - 1;

    private const int MaxTries = 11;

    private static uint value;

    /// <summary>Bits 56 to 63 hold the type, 24 to 55 the Unix second, 0 to 23 the counter.</summary>
    public static ulong GenerateID(byte type)
    {
        var seconds = (uint)TimeHelper.NowSeconds();
        value++;
        return (ulong)type << 56 | (ulong)seconds << 24 | value & 0xFFFFFF;
    }

    public static ulong GeneratePlayerUID(uint incValue, int regionID) => (ulong)incValue << 8 | (byte)regionID;
    public static ulong GenerateMailUID(uint incValue, byte type) => (ulong)incValue << 8 | type;

    public static uint GetValue(ulong playerUID) => (uint)(playerUID >> 8);
    public static byte GetRegionID(ulong playerUID) => (byte)playerUID;

    /// <summary>Generates until one passes the check; the last try is returned even when it doesn't.</summary>
    public static ulong CheckUID(Func<ulong> generate, Func<ulong, bool> check)
    {
        var uid = generate();
        for (var tries = 1; !check(uid) && tries < MaxTries; tries++)
            uid = generate();
        return uid;
    }
}
