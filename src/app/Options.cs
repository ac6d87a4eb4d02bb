/*
 * Reads the command line as pairs of name and value. The constructor walks the pairs, Take stores
 * a value and judges it, and whatever doesn't fit ends in a PlainException. Nullable properties
 * stay null when their option isn't given, by which the program knows to leave its own settings
 * alone.
 */
namespace App;

/// <summary>What the command line asks for; help.txt explains it.</summary>
internal sealed class Options
{
    public int Width { get; private set; }
    public int Height { get; private set; }
    public int? Port { get; private set; }
    public int? Channel { get; private set; }
    public string? Language { get; private set; }
    public string? WebHost { get; private set; }
    /// <summary>
    /// DoNotVerify gives the path even if the folder doesn't exist yet; otherwise it would come
    /// back empty and Data would be a relative path.
    /// </summary>
    public string Data { get; private set; } = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "elf-homeland");
    public bool IsDevelopmentBuild { get; private set; }
    public string? Rehearsal { get; private set; }
    public double? Seconds { get; private set; }
    public string? Shot { get; private set; }

    public Options(string[] arguments)
    {
        for (var i = 0; i < arguments.Length; i += 2)
        {
            // A name at the very end gets "" for its value and is reported as needing one.
            var (name, value) = (arguments[i], arguments.ElementAtOrDefault(i + 1) ?? "");
            if (!Take(name, value) || value.Length == 0)
                throw new PlainException(value.Length == 0 ? $"{name} needs a value; see --help." : $"{name} can't be \"{value}\"; see --help.");
        }
        // Done after the loop, so that "--seconds" counts wherever it stands.
        if (Shot is not null)
            Seconds ??= 3;
    }

    /// <summary>False when the value makes no sense for the option.</summary>
    private bool Take(string name, string value)
    {
        switch (name)
        {
            // "1280x720" gives 1280 and 720. Anything malformed gives 0 and 0, which the check
            // below refuses.
            case "--size":
                (Width, Height) = value.Split('x') is [var w, var h] && ushort.TryParse(w, out var width) && ushort.TryParse(h, out var height) ? (width, height) : default;
                return Width >= 9 && Height >= 16;
            case "--port":
                // What can't be read becomes 0 and is refused together with a real 0.
                Port = ushort.TryParse(value, out var port) ? port : 0;
                return Port > 0;
            case "--channel":
                // Here 0 is a valid value, so null marks the failure.
                Channel = ushort.TryParse(value, out var channel) ? channel : null;
                return Channel is not null;
            case "--language":
                Language = value;
                return true;
            case "--web":
                WebHost = value.TrimEnd('/');
                return Uri.TryCreate(value, UriKind.Absolute, out var address) && address.Scheme is "http" or "https";
            case "--data":
                Data = value;
                return true;
            case "--build":
                IsDevelopmentBuild = value == "development";
                return value is "development" or "release";
            case "--do":
                Rehearsal = value;
                return true;
            case "--seconds":
                // Text that is no number becomes -1 and is refused like other negatives; 0 is
                // allowed.
                Seconds = double.TryParse(value, out var seconds) ? seconds : -1;
                return Seconds >= 0;
            case "--shot":
                Shot = value;
                return true;
            default:
                throw new PlainException($"There is no option \"{name}\"; see --help.");
        }
    }
}
