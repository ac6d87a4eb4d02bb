/*
 * Checks skeleton animation by where the hand of a small two-bone arm is drawn. The constructor
 * gives the figure the data read from Arm; a test plays animations on its State, steps the host by
 * chosen times and compares Hand, which is read from the first vertex of the canvas. Other tests
 * cover slots, completion events, an Animator as the driver, allocation, inheritance between
 * skeletons and the messages for faulty files. The first quad must be the hand's, so anything
 * drawn before it would spoil the readings.
 */
using System.Text;
using Vexa;
using Vexa.Quillon;
using Xunit;

namespace Tests;

public class SkeletonTests : CanvasWorld
{
    /// <summary>An arm that points up from (10, 0), with a hand 100 further; the hand's picture begins at its bone.</summary>
    private const string Arm = """
        mix: 1
        pixelsPerUnit: 1
        bone arm
          at: 10, 0
          turn: 90
          bone hand
            at: 100, 0
        slot hand
          pivot: 0, 0
          picture open: 2
          picture fist: 4
        animation idle
          length: 1
        animation reach
          hand at.x: linear 0:0, 2:200
        animation swing
          arm turn: linear 0:0, 2:-180
        animation grow
          arm scale: linear 0:1, 2:3
        animation grab
          hand picture: 0.5:fist, 1.5:none
          hand alpha: linear 0:1, 2:0
        animation aside
          arm at.x: 0:40
          hand at.x: 0:-50
        animation spun
          arm turn: 0:360
        """;

    /// <summary>
    /// Stays the first thing drawn on the canvas unless a test disables it.
    /// </summary>
    private readonly SkeletonGraphic figure;

    public SkeletonTests() => (figure = Add<SkeletonGraphic>("figure", new(10, 10))).Data = Read(Arm);

    private SkeletonState State => figure.State;

    /// <summary>A picture's path is its width, and "arm" is the skeleton above.</summary>
    private static SkeletonData Read(string text, string file = "arm.skeleton") => (SkeletonData)AssetReader.Read(
        file, Encoding.UTF8.GetBytes(text), typeof(SkeletonData),
        static (path, _) => int.TryParse(path, out var width) ? new Sprite(new(width, 2), new(0, 0, width, 2), default) : path == "arm" ? Read(Arm, "first.skeleton") : null)!;

    /// <summary>Where the hand is drawn, from the middle of the screen.</summary>
    private (int X, int Y) Hand => Canvas.DrawList.Vertices[0].Position is var at ? ((int)MathF.Round(at.x - 540), (int)MathF.Round(at.y - 960)) : default;

    /// <summary>
    /// At rest the hand is at (10, 100), as the arm's turn of 90 points its 100 upwards. Keys add
    /// to that rest: "reach" at 0.5 gives 50 more, so 150; at 2.5 it holds its last key, 300, or
    /// when looped is back at 0.5. "swing" at 1 turns by -90 to 0, so the hand lies at (110, 0).
    /// "grow" at 1 scales by 2, which doubles the distance to 200.
    /// </summary>
    [Theory]
    [InlineData("idle", false, 1, 10, 100)]
    [InlineData("reach", false, 0.5, 10, 150)]
    [InlineData("reach", false, 2.5, 10, 300)]
    [InlineData("reach", true, 2.5, 10, 150)]
    [InlineData("swing", false, 1, 110, 0)]
    [InlineData("grow", false, 1, 10, 200)]
    public void Keys_move_bones_from_their_rest_and_bones_carry_their_children(string animation, bool loop, double seconds, int x, int y)
    {
        State.Play(0, animation, loop);
        // The time is split over two frames, so it has to add up. Nothing played before, so the
        // file's mix of 1 does not weaken the pose.
        Host.Step(2, seconds / 2);
        Assert.Equal((x, y), Hand);
        figure.ScaleX = -1;
        // A step of no time draws the mirrored figure in the same pose.
        Host.Step(1, 0);
        Assert.Equal((-x, y), Hand);
    }

    [Fact]
    public void Keys_change_a_slots_picture_and_colour()
    {
        State.Play(0, "grab");
        // The steps add up, so the looks are at 0.25 and 1 seconds. Alpha falls from 1 to 0 in two
        // seconds: 0.875 of 255 is 223, and 0.5 of it is seen as 127. The fist, 4 wide, came at
        // 0.5.
        Assert.Equal([(2, 223), (4, 127)], [Look(0.25), Look(0.75)]);
        Host.Step(1, 0.5);
        // At 1.5 seconds the picture is "none", and the slot gives no vertices at all.
        Assert.Equal(0, Canvas.DrawList.VertexCount);

        (int Width, int Alpha) Look(double seconds)
        {
            Host.Step(1, seconds);
            var corners = Canvas.DrawList.Vertices;
            // Corners 0 and 3 span the width of the picture, which tells the pictures apart.
            return ((int)MathF.Round(Vector3.Distance(corners[0].Position, corners[3].Position)), corners[0].Color.a);
        }
    }

    [Fact]
    public void One_animation_mixes_into_the_next_without_a_jump_also_when_a_third_cuts_in()
    {
        State.Play(0, "aside");
        Host.Step(1, 0.1);
        // The single keys of "aside" move the arm from 10 to 50 and the hand from 100 to 50.
        Assert.Equal((50, 50), Hand);
        State.Play(0, "idle");
        Host.Step(1, 0.5);
        // Half of the one-second mix is over, so the hand is midway between (50, 50) and (10,
        // 100).
        Assert.Equal((30, 75), Hand);
        State.Play(0, "spun");
        Host.Step(1, 0);
        // The third animation starts from the half-mixed pose; with no time passed, nothing may
        // move.
        Assert.Equal((30, 75), Hand);
        // A whole turn is no way to go.
        Host.Step(1, 0.5);
        // The first mix went on meanwhile and is complete, so "aside" has no part left. Half of a
        // plain mix towards 360 would be a turn of 180 and point the arm down.
        Assert.Equal((10, 100), Hand);
    }

    [Fact]
    public void A_higher_track_decides_its_own_values_until_the_empty_animation_frees_it()
    {
        State.Play(5, "reach")!.Time = 2;
        State.Play(0, "aside");
        Host.Step();
        // Track 5 sets the hand's offset to 200 and overrides the -50 of track 0, though it was
        // started first. It has no keys for the arm, so the 40 of track 0 shows.
        Assert.Equal((50, 300), Hand);
        State.PlayEmpty(5, 1);
        Host.Step(1, 0.5);
        // Half way out, the hand is midway between the 300 of track 5 and the 50 of track 0.
        Assert.Equal((50, 175), Hand);
        Host.Step(1, 0.5);
        // Once the empty animation is mixed in, the track has no current entry.
        Assert.Equal(((50, 50), null), (Hand, State.Current(5)));
    }

    [Fact]
    public void An_entry_completes_once_or_each_round_and_never_after_it_was_replaced()
    {
        Play(0, "idle", loop: true);
        Play(1, "reach").Completed += _ => Play(2, "grow");
        Play(2, "swing");
        Play(3, "aside").Completed += _ => throw new InvalidOperationException();
        // The error thrown by a handler is logged, and the other tracks still run.
        Assert.Single(Logged(() => Host.Step(5, 1)));
        // By seconds: "idle aside", "idle reach", "idle", "idle grow", "idle". "aside" has only
        // keys at 0 and completes at once. "reach" completes in second 2 and replaces "swing" on
        // the later track just before that would complete. "grow" starts then at 0 and needs two
        // more seconds.
        Assert.Equal("idle aside idle reach idle idle grow idle", TakeSteps());

        TrackEntry Play(int track, string name, bool loop = false)
        {
            var entry = State.Play(track, name, loop)!;
            // Added before any handler of the test, so the name is noted even when a later handler
            // throws.
            entry.Completed += static done => Steps.Add(done.Animation!.Name);
            return entry;
        }
    }

    [Fact]
    public void A_missing_animation_is_logged_once_and_other_data_begins_anew()
    {
        var (state, playing) = (State, State.Play(0, "aside"));
        // The first call returns null, so the second one runs too; two failures give one line.
        Assert.Equal(["The skeleton \"arm\" has no animation \"fly\"."], Logged(() => Assert.Null(state.Play(0, "fly") ?? state.Play(0, "fly"))));
        Assert.Same(playing, state.Current(0));
        Host.Step();
        figure.Data = Read("bone b\n  at: 1, 2\nslot b\n  picture: 2");
        Host.Step();
        // New data clears the tracks but keeps the state object, so references to it stay valid.
        Assert.Equal(((1, 2), null, state), (Hand, state.Current(0), State));
        figure.Data = null;
        Host.Step();
        Assert.Equal(0, Canvas.DrawList.VertexCount);
    }

    [Fact]
    public void A_skeleton_follows_the_state_and_time_of_its_animator()
    {
        // Otherwise this figure's hand would be the first quad, and Hand would read it.
        figure.Enabled = false;
        var follower = Add<SkeletonAnimator>("follower", default);
        follower.Data = Read(Arm.Replace("mix: 1", "mix: 0"));
        var animator = follower.GetComponent<Animator>()!;
        animator.Controller = (AnimatorController)AssetReader.Read("a.controller", "reach: wrap: loop\nswing: length: 0.5"u8.ToArray(),
            typeof(AnimatorController), static (clip, _) => new AnimationClip(clip))!;
        animator.Speed = 0.5f;
        Host.Step(5, 1);
        // Five seconds at half speed are 2.5, which loops over the two seconds of "reach" to 0.5.
        Assert.Equal((10, 150), Hand);
        animator.Play("swing");
        Host.Step(4, 0.5);
        // Two seconds at half speed are 1, where "swing" has turned by -90. The state's length of
        // 0.5 does not stop the skeleton there.
        Assert.Equal((110, 0), Hand);
    }

    [Fact]
    public void Skeletons_allocate_nothing_and_cost_no_drawing_at_rest()
    {
        var other = Add<SkeletonAnimation>("other", default);
        other.Data = figure.Data;
        Host.Step();
        other.State.Play(0, "swing")!.Mix = State.Play(0, "grow")!.Mix = 100;
        // These frames come before the measurement, so what is allocated at the start is not
        // counted.
        Host.Step(3);
        var (version, before) = (Canvas.DrawList.Version, GC.GetAllocatedBytesForCurrentThread());
        Host.Step(30);
        // While both move, the list is rebuilt once a frame, without any allocation on this
        // thread.
        Assert.Equal((0, version + 30), (GC.GetAllocatedBytesForCurrentThread() - before, Canvas.DrawList.Version));
        Host.Step(1, 100);
        Host.Step(9);
        // The long step ends all movement and costs one last rebuild; the nine frames after it
        // cost none.
        Assert.Equal(version + 31, Canvas.DrawList.Version);
    }

    [Fact]
    public void One_that_starts_from_another_changes_only_what_it_names()
    {
        // The arm's turn, the hand and the animations come from the first skeleton. Only the arm's
        // place and the width of "open" are replaced, and a second slot is added.
        figure.Data = Read("""
            from: arm
            bone arm
              at: 30, 0
            slot hand
              picture open: 8
            slot arm
              picture: 2
            """);
        State.Play(0, "reach");
        Host.Step(2, 0.25);
        var corners = Canvas.DrawList.Vertices;
        Assert.Equal((30, 150), Hand);
        Assert.Equal(8, Vector3.Distance(corners[0].Position, corners[3].Position), 0.01);
        // Two quads: the inherited hand first, then the new slot "arm".
        Assert.Equal(8, Canvas.DrawList.VertexCount);
    }

    /// <summary>
    /// The number is the line of the mistake, counted from 1. Only the start of a message is
    /// compared, as a parser's own text may follow.
    /// </summary>
    [Theory]
    [InlineData("from: leg", "1: there is no skeleton \"leg\"")]
    [InlineData("from: arm\nslot hand\n  picture open: gone.png", "3: there is no picture \"gone.png\"")]
    [InlineData("bone a\n  size: 1", "2: a bone has no \"size\"")]
    [InlineData("bone a\n  bone a", "2: there is a bone \"a\" already")]
    [InlineData("bone a\n  turn: left", "2: The input string 'left'")]
    [InlineData("slot a\n  picture: 2", "1: there is no bone \"a\" above")]
    [InlineData("bone a\nslot a\n  picture: gone.png", "3: there is no picture \"gone.png\"")]
    [InlineData("bone a\nslot a\n  picture: 2\nanimation b\n  a picture: 0:c", "5: the slot \"a\" has no picture \"c\"")]
    [InlineData("bone a\nanimation b\n  a turn: 90", "3: there are no keys")]
    [InlineData("bone a\nanimation b\n  a alpha: 0:1", "3: there is no slot \"a\" above")]
    public void A_mistake_in_the_file_is_named_with_its_line(string text, string message) =>
        Assert.StartsWith("arm.skeleton:" + message, Assert.Throws<TreeFileException>(() => Read(text)).Message);
}
