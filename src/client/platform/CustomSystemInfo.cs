using Vexa;

/// <summary>Facts about the device, each asked of the engine until it has an answer.</summary>
public class CustomSystemInfo
{
    private string _deviceModel = "";

    public static CustomSystemInfo Instance { get; } = new();

    public string DeviceModel => _deviceModel.Length > 0 ? _deviceModel : _deviceModel = SystemInfo.DeviceModel;
}
