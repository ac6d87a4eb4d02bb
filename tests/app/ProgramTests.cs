/*
 * Runs the built client as a child process and judges it by its exit status, its error output and
 * the files it leaves. The fixture packs the content and starts one virtual screen for the whole
 * class, while each test case gets a folder of its own. A test calls Start, usually with a
 * rehearsal script that it writes to road.txt, may wait for a screenshot as the sign that the game
 * is running, and then checks how the process ends. The field "program" holds the process started
 * last, which the helpers and Dispose work on.
 */
using System.Diagnostics;
using Pack;
using Xunit;

namespace Tests;

/// <summary>The program as a process of its own. Where it needs a window, it gets a virtual screen that no other test uses.</summary>
public sealed class ProgramTests(ProgramTests.Screen screen) : IClassFixture<ProgramTests.Screen>, IDisposable
{
    public sealed class Screen : IDisposable
    {
        /// <summary>
        /// With "-displayfd 1" the server picks a free display itself and writes its number to
        /// standard output. As a field initializer this runs before the constructor's body, so the
        /// server starts up while the content is being packed.
        /// </summary>
        private readonly Process server = Process.Start(new ProcessStartInfo("Xvfb", "-displayfd 1 -noreset -nolisten tcp") { RedirectStandardOutput = true, RedirectStandardError = true })!;

        public Screen()
        {
            // Climbs from the output folder to the one that holds client.slnx. Above the file
            // system's root GetDirectoryName gives null, so a missing solution file ends in an
            // exception and not in an endless loop.
            var root = AppContext.BaseDirectory;
            while (!File.Exists(Path.Combine(root, "client.slnx")))
                root = Path.GetDirectoryName(root)!;
            Packing.Run(Path.Combine(root, "content"), AppContext.BaseDirectory + "streaming", AppContext.BaseDirectory + "update");
            // Blocks until the server has written its number, which it does once it accepts
            // connections; "1" becomes ":1".
            Display = ":" + server.StandardOutput.ReadLine();
        }

        public string Display { get; }

        /// <summary>
        /// The shell's kill sends TERM, which lets the server remove its lock and socket;
        /// Process.Kill would send KILL.
        /// </summary>
        public void Dispose() => Shell($"kill {server.Id}");
    }

    /// <summary>
    /// xUnit makes a new instance for each test case, so no case sees another's data folder or
    /// road.txt.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("program").FullName;
    private Process? program;

    [Theory]
    [InlineData("--colour red", null, "no option \"--colour\"")]
    [InlineData("--size big", null, "--size can't be \"big\"")]
    [InlineData("--seconds", null, "--seconds needs a value")]
    [InlineData("--data /proc/game", null, "\"/proc/game\" can't be written")]
    [InlineData("--shot /proc/game.png --seconds 0", null, "\"/proc/game.png\" can't be written")]
    [InlineData("--do nothing.txt", null, "\"nothing.txt\" can't be read")]
    [InlineData("--do road.txt", "# Fine so far.\n\n1 wheel up", "road.txt, line 3: Nobody knows how to \"wheel up\"")]
    [InlineData("--do road.txt", "soon click 1 1", "road.txt, line 1: \"soon\" is no number")]
    [InlineData("--do road.txt", "0 click 1 1\n0 click Nothing", "road.txt, line 2: There is no \"Nothing\"")]
    [InlineData("--do road.txt", "-30 see Nothing", "road.txt, line 1: \"Nothing\" was not seen")]
    public void What_is_wrong_is_said_in_one_line(string arguments, string? rehearsal, string said)
    {
        Start(arguments, rehearsal, screen.Display);
        AssertFails(said);
    }

    [Fact]
    public void Without_a_display_it_says_so()
    {
        Start("", null, ":7777");
        AssertFails("no display at \":7777\"");
    }

    [Fact]
    public void A_data_folder_has_one_game_at_a_time_and_a_killed_one_frees_it()
    {
        // The second line, due at 500, keeps the game running for as long as the test needs it.
        Start("--do road.txt", "0 shot started.png\n500 release", screen.Display);
        AwaitFile("started.png");
        // The next Start overwrites "program", and Dispose ends only the process found there, so
        // this one must be kept and killed here, even when an assertion fails.
        using var first = program!;
        try
        {
            // As in the middle of a patch.
            var replaced = Directory.CreateDirectory(folder + "/data/android.replaced").FullName;
            Start("--seconds 0", null, screen.Display);
            AssertFails("is in use by another copy");
            // The refused copy must leave the folder alone, since the running game may still need
            // what lies there.
            Assert.True(Directory.Exists(replaced));
        }
        finally
        {
            first.Kill();
            first.WaitForExit();
        }
        // Kill gives the first game no chance to tidy up, so its hold on the folder has to end
        // with the process itself.
        Assert.Equal(0, PlayBriefly());
    }

    [Fact]
    public void A_damaged_profile_costs_one_start_at_most()
    {
        Assert.Equal(0, PlayBriefly());
        var profile = File.ReadAllBytes(folder + "/data/start.profile");
        // Every assembly's name, since only one that is not loaded yet is read.
        var version = ", Version="u8;
        // Each round moves "rest" to just behind the next ", Version=", then flips a bit of the
        // byte there, so '1' (0x31) becomes 'q' (0x71). "rest" is a view of "profile", so the
        // array itself changes.
        for (var rest = profile.AsSpan(); rest.IndexOf(version) is >= 0 and var place; rest[0] ^= 0x40)
            rest = rest[(place + version.Length)..];
        File.WriteAllBytes(folder + "/data/start.profile", profile);
        // The exit status is left unchecked, because this start may fail over the damage; only the
        // one after it must succeed.
        PlayBriefly();
        Assert.Equal(0, PlayBriefly());
    }

    [Theory]
    [InlineData("TERM")]
    [InlineData("HUP")]
    public void A_signal_ends_the_game_in_good_order(string signal)
    {
        Start("--do road.txt", "0 shot started.png\n500 release", screen.Display);
        AwaitFile("started.png");
        Shell($"kill -{signal} {program!.Id}");
        // The unreached second line of the script turns the early end into a failure with status
        // 1, which also shows that the game still got to report after the signal.
        AssertFails("line 2: The game ended before this line");
    }

    [Fact]
    public void A_second_signal_ends_a_game_that_hangs_unless_it_is_a_hang_up()
    {
        // Nobody reads the pipe, so the frame that writes to it never ends.
        Shell($"mkfifo {folder}/pipe");
        Start("--do road.txt", "0 shot started.png\n0 shot pipe", screen.Display);
        AwaitFile("started.png");
        // TERM asks for an orderly end, which the stuck frame can't give. HUP comes second and
        // still doesn't force it; only the second TERM, sent below, does.
        foreach (var signal in (string[])["TERM", "HUP"])
        {
            Shell($"kill -{signal} {program!.Id}");
            Assert.False(program.WaitForExit(500));
        }
        Shell($"kill {program!.Id}");
        Assert.True(program.WaitForExit(30_000));
    }

    private void Start(string arguments, string? rehearsal, string display)
    {
        // Without a rehearsal no road.txt is written, so a case that names the file must supply
        // its text.
        if (rehearsal is not null)
            File.WriteAllText(folder + "/road.txt", rehearsal);
        // Below "nohup" it would inherit deafness to a hang-up.
        program = Process.Start(new ProcessStartInfo("env", $"--default-signal=HUP \"{AppContext.BaseDirectory}client-app\" --data data --size 90x160 {arguments}")
        {
            WorkingDirectory = folder,
            Environment = { ["DISPLAY"] = display, ["WAYLAND_DISPLAY"] = null },
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        });
    }

    /// <summary>Up to the update screen; gives the exit status.</summary>
    private int PlayBriefly()
    {
        Start("--do road.txt", "0 see hotfix_view\n0.5 release", screen.Display);
        Assert.True(program!.WaitForExit(60_000));
        return program.ExitCode;
    }

    /// <summary>
    /// Polls for up to a minute. Only the file's existence is checked, not that it is complete.
    /// </summary>
    private void AwaitFile(string name) => Assert.True(SpinWait.SpinUntil(() => File.Exists(Path.Combine(folder, name)), 60_000));

    private void AssertFails(string said)
    {
        Assert.True(program!.WaitForExit(60_000));
        // The game's own log may complain too, of the servers that nobody started.
        var lines = program.StandardError.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Where(line => !line.StartsWith("[Error]"));
        // Exactly one line may remain once the log's "[Error]" lines are gone, so a stack trace
        // beside the right message fails too.
        Assert.Contains(said, Assert.Single(lines));
        Assert.Equal(1, program.ExitCode);
    }

    private static void Shell(string command)
    {
        using var shell = Process.Start("sh", ["-c", command]);
        shell.WaitForExit();
    }

    public void Dispose()
    {
        // The process must be gone before its folder is deleted, or it could still write there.
        // Kill does nothing to one that has already ended.
        program?.Kill();
        program?.WaitForExit();
        program?.Dispose();
        Directory.Delete(folder, true);
    }
}
