namespace App;

/// <summary>What the command line asks for.</summary>
internal sealed class Options
{
    public const string Help = """
        --size 540x960    what the window, always 9 : 16, has to fit into; the display without it
        --port N          the account server's port, instead of the one in "appConst.txt"
        --data FOLDER     where the game keeps its files; below the user's data folder without it
        --build KIND      "development" logs more and lets scripts start programs; "release" without it
        --do FILE         does what a user would do, see Rehearsal.cs
        --seconds N       ends after so many seconds
        --shot FILE       leaves a picture (PNG) of the last frame
        """;

    public int Width { get; private set; }
    public int Height { get; private set; }
    public int? Port { get; private set; }
    public string Data { get; private set; } = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "elf-homeland");
    public bool IsDevelopmentBuild { get; private set; }
    public string? Rehearsal { get; private set; }
    public double? Seconds { get; private set; }
    public string? Shot { get; private set; }

    /// <summary>Null when the arguments make no sense.</summary>
    public static Options? Read(string[] arguments)
    {
        var options = new Options();
        for (var i = 0; i + 1 < arguments.Length; i += 2)
        {
            var value = arguments[i + 1];
            switch (arguments[i])
            {
                case "--size" when value.Split('x') is [var w, var h] && int.TryParse(w, out var width) && int.TryParse(h, out var height):
                    (options.Width, options.Height) = (width, height);
                    break;
                case "--port" when int.TryParse(value, out var port):
                    options.Port = port;
                    break;
                case "--data":
                    options.Data = Path.GetFullPath(value);
                    break;
                case "--build" when value is "development" or "release":
                    options.IsDevelopmentBuild = value == "development";
                    break;
                case "--do":
                    options.Rehearsal = value;
                    break;
                case "--seconds" when double.TryParse(value, out var seconds):
                    options.Seconds = seconds;
                    break;
                case "--shot":
                    options.Shot = value;
                    break;
                default:
                    return null;
            }
        }
        if (arguments.Length % 2 != 0)
            return null;
        if (options.Shot is not null)
            options.Seconds ??= 3;
        return options;
    }
}
