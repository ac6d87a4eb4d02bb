/*
 * Gathers facts about the machine from the runtime, from Linux system files and from graphics
 * properties that the engine fills in. The identifier is computed once, when the class is
 * initialized; the name, model and memory size are asked for at each read.
 */
using System.Security.Cryptography;
using System.Text;

namespace Vexa;

public enum DeviceType
{
    Unknown = 0,
    Handheld = 1,
    Console = 2,
    Desktop = 3,
}

/// <summary>Facts about the machine. A fact that can't be had is empty or 0.</summary>
public static class SystemInfo
{
    public static string DeviceName => Environment.MachineName;
    public static string DeviceModel => ReadLine("/sys/devices/virtual/dmi/id/product_name");
    public static DeviceType DeviceType => DeviceType.Desktop;

    /// <summary>The same on every run on this machine; the machine's own id can't be told from it.</summary>
    public static string DeviceUniqueIdentifier { get; } = HashedMachineId();

    public static string OperatingSystem => System.Runtime.InteropServices.RuntimeInformation.OSDescription;
    /// <summary>
    /// Bytes shifted right by 20 bits are mebibytes: 8589934592 becomes 8192. A memory limit set
    /// for the process can make this less than what the machine has.
    /// </summary>
    public static int SystemMemorySize => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public static int GraphicsDeviceId { get; internal set; }
    public static int GraphicsDeviceVendorId { get; internal set; }
    public static string GraphicsDeviceName { get; internal set; } = "";
    public static string GraphicsDeviceVendor { get; internal set; } = "";
    public static string GraphicsDeviceVersion { get; internal set; } = "";
    public static int GraphicsMemorySize { get; internal set; }
    public static bool SupportsImageEffects => GraphicsDeviceName.Length > 0;

    private static string HashedMachineId()
    {
        var id = ReadLine("/etc/machine-id");
        // In this case renaming the machine changes its identifier.
        if (id.Length == 0)
            id = Environment.MachineName;
        // Keeps 32 hex digits, the first 16 of the hash's 32 bytes. Another prefix would give each
        // machine a new identifier.
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes("vexa device " + id)))[..32];
    }

    internal static string ReadLine(string path)
    {
        try
        {
            return File.ReadLines(path).FirstOrDefault()?.Trim() ?? "";
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return "";
        }
    }
}
