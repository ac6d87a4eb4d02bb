using Vexa;

/// <summary>Facts about the device. Each is asked of the engine until it has an answer, and then kept.</summary>
public class CustomSystemInfo
{
    private string _deviceName = "";
    private string _deviceModel = "";
    private string _deviceUniqueIdentifier = "";
    private int _graphicsDeviceID;
    private int _graphicsDeviceVendorID;
    private string _graphicsDeviceVersion = "";
    private string _graphicsDeviceName = "";
    private string _graphicsDeviceVendor = "";
    private int _graphicsMemorySize;
    private int _systemMemorySize;

    public static CustomSystemInfo Instance { get; } = new();

    public string DeviceName => _deviceName.Length > 0 ? _deviceName : _deviceName = SystemInfo.DeviceName;
    public string DeviceModel => _deviceModel.Length > 0 ? _deviceModel : _deviceModel = SystemInfo.DeviceModel;

    public string DeviceUniqueIdentifier =>
        _deviceUniqueIdentifier.Length > 0 ? _deviceUniqueIdentifier : _deviceUniqueIdentifier = SystemInfo.DeviceUniqueIdentifier;

    public DeviceType DeviceType => SystemInfo.DeviceType;
    public int GraphicsDeviceID => _graphicsDeviceID != 0 ? _graphicsDeviceID : _graphicsDeviceID = SystemInfo.GraphicsDeviceId;

    public int GraphicsDeviceVendorID =>
        _graphicsDeviceVendorID != 0 ? _graphicsDeviceVendorID : _graphicsDeviceVendorID = SystemInfo.GraphicsDeviceVendorId;

    /// <summary>Of the graphics interface and its driver.</summary>
    public string GraphicsDeviceVersion =>
        _graphicsDeviceVersion.Length > 0 ? _graphicsDeviceVersion : _graphicsDeviceVersion = SystemInfo.GraphicsDeviceVersion;

    public string GraphicsDeviceName => _graphicsDeviceName.Length > 0 ? _graphicsDeviceName : _graphicsDeviceName = SystemInfo.GraphicsDeviceName;

    public string GraphicsDeviceVendor =>
        _graphicsDeviceVendor.Length > 0 ? _graphicsDeviceVendor : _graphicsDeviceVendor = SystemInfo.GraphicsDeviceVendor;

    /// <summary>In megabytes, as the system's.</summary>
    public int GraphicsMemorySize => _graphicsMemorySize != 0 ? _graphicsMemorySize : _graphicsMemorySize = SystemInfo.GraphicsMemorySize;

    public int SystemMemorySize => _systemMemorySize != 0 ? _systemMemorySize : _systemMemorySize = SystemInfo.SystemMemorySize;
    public bool SupportsImageEffects => SystemInfo.SupportsImageEffects;
}
