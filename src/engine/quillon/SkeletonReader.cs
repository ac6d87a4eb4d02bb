/*
 * Turns the indented text of a skeleton into its data: bones, slots, a rest pose and animation
 * clips. The text becomes a tree of nodes, which is first laid over another skeleton's lines if it
 * starts from one, and then read in one pass from top to bottom. Names are looked up among what
 * has been read so far, so a bone must stand above the slots that use it, and both above the
 * animations that move them. One reader gathers the lists for one skeleton, and a line that it
 * can't read ends the whole reading with an exception.
 */
using System.Numerics;
using Channel = Vexa.Quillon.SkeletonClip.Channel;
using Node = Vexa.TreeFile.Node;

namespace Vexa.Quillon;

/// <summary>Reads the text that <see cref="SkeletonData"/> describes. What it can't make sense of fails with file and line.</summary>
internal sealed class SkeletonReader(string file, AssetFinder findAsset)
{
    private readonly SkeletonData data = new();
    private readonly List<Bone> bones = [];
    private readonly List<Slot> slots = [];
    /// <summary>
    /// Grows by five numbers with each bone or slot, whose First is the count before they are
    /// added. With one bone and then one slot, the bone has 0 to 4 and the slot 5 to 9.
    /// </summary>
    private readonly List<float> rest = [];

    public static SkeletonData Read(string path, byte[] bytes, Type wanted, AssetFinder findAsset) =>
        new SkeletonReader(path, findAsset).Read(TreeFile.ReadLines(new TextAsset(bytes).Text));

    private SkeletonData Read(List<Node> nodes)
    {
        // Counts only as the very first line; further down it ends in the error for unknown words.
        if (nodes is [{ Key: "from" } from, .. var changes])
        {
            var original = findAsset(from.Value, typeof(SkeletonData)) as SkeletonData ?? throw Error(from, $"there is no skeleton \"{from.Value}\"");
            nodes = Changed(original.Lines, changes);
        }
        // Kept after merging, so a skeleton that starts from this one also gets what this one took
        // over.
        data.Lines = nodes;
        foreach (var node in nodes)
        {
            if (node.Key == "mix")
                data.Mix = Value<float>(node);
            else if (node.Key == "pixelsPerUnit")
                data.PixelsPerUnit = Value<float>(node) is > 0 and var pixels ? pixels : throw Error(node, "a unit needs some pixels");
            else if (After("bone", node.Text) is { } bone)
                ReadBone(node, bone, parent: -1);
            else if (After("slot", node.Text) is { } slot)
                ReadSlot(node, slot);
            else if (After("animation", node.Text) is { } animation)
                ReadAnimation(node, animation);
            else
                throw Error(node, $"a skeleton has no \"{node.Key ?? node.Text}\"");
        }
        (data.Bones, data.Slots, data.Rest) = ([.. bones], [.. slots], [.. rest]);
        return data;
    }

    /// <summary>A change takes the place of the line that says the same thing, and keeps what stands below that; the others are added.</summary>
    private static List<Node> Changed(List<Node> lines, List<Node> changes)
    {
        List<Node> result = [.. lines];
        foreach (var change in changes)
        {
            // A line is known by its key, or by its whole text when it has none: "mix: 0.3"
            // replaces "mix: 0.15", and "bone arm" merges with "bone arm". An index in the old
            // lines also fits the result, which changes only in place or at its end.
            var index = lines.FindIndex(line => (line.Key ?? line.Text) == (change.Key ?? change.Text));
            if (index < 0)
            {
                result.Add(change);
                continue;
            }
            // A new node, because the old one still belongs to the skeleton that this one starts
            // from.
            var merged = new Node(change.Line, change.Text);
            merged.Below.AddRange(Changed(result[index].Below, change.Below));
            result[index] = merged;
        }
        return result;
    }

    private void ReadBone(Node node, string name, int parent)
    {
        if (bones.Exists(other => other.Name == name))
            throw Error(node, $"there is a bone \"{name}\" already");
        var (at, turn, scale) = Placement(node);
        var index = bones.Count;
        // Added before its children are read, so a parent has the lower index and Skeleton.Pose
        // can place all bones in one pass. The numbers that follow must keep the order of Bone.X
        // to Bone.ScaleY.
        bones.Add(new(name, parent, rest.Count));
        rest.AddRange(at.x, at.y, turn, scale.x, scale.y);
        foreach (var below in node.Below.Where(static below => below.Key is not ("at" or "turn" or "scale")))
            ReadBone(below, After("bone", below.Text) ?? throw Error(below, $"a bone has no \"{below.Key ?? below.Text}\""), index);
    }

    private void ReadSlot(Node node, string name)
    {
        if (slots.Exists(other => other.Name == name))
            throw Error(node, $"there is a slot \"{name}\" already");
        var bone = BoneNamed(Line(node, "bone")?.Value ?? name, node);
        var (at, turn, scale) = Placement(node);
        var pictures = new List<SlotPicture>();
        foreach (var below in node.Below.Where(static below => below.Key is not ("at" or "turn" or "scale" or "bone" or "pivot" or "color" or "shows")))
        {
            // "picture: ..." gives the picture the slot's own name, and "picture open: ..." names
            // it "open".
            var picture = (below.Key == "picture" ? name : After("picture", below.Key ?? "")) ?? throw Error(below, $"a slot has no \"{below.Key ?? below.Text}\"");
            var sprite = findAsset(below.Value, typeof(Sprite)) as Sprite ?? throw Error(below, $"there is no picture \"{below.Value}\"");
            var pivot = Setting(node, "pivot", sprite.Pivot);
            // Moves the pivot of the unit square to the origin, then stretches the square to the
            // sprite's size in pixels. For 40 by 80 and a pivot of 0.5, 1 the corner (0, 0) goes
            // to (-20, -80) and (1, 1) to (20, 0).
            var frame = Matrix3x2.CreateTranslation(-pivot.x, -pivot.y) * Matrix3x2.CreateScale(sprite.Rect.width, sprite.Rect.height);
            pictures.Add(new(picture, sprite.Texture, frame * Bone.Place(at, turn, scale)));
        }
        if (pictures.Count == 0)
            throw Error(node, "a slot needs a picture");
        // Made before its numbers are added, so that First is where they begin and PictureNamed
        // can search its pictures.
        var slot = new Slot(name, bone, rest.Count, [.. pictures]);
        var color = Setting(node, "color", Color.White);
        // The fifth number is an index into the pictures: 0 for the first, Slot.NoPicture for
        // "none".
        rest.AddRange(color.r, color.g, color.b, color.a, Line(node, "shows") is { } shows ? PictureNamed(slot, shows.Value, shows) : 0);
        slots.Add(slot);
    }

    private void ReadAnimation(Node node, string name)
    {
        var channels = node.Below.Where(static below => below.Key != "length").SelectMany(ReadChannels).ToArray();
        // It is 0 without channels. A given length wins over it, even one that ends before the
        // last key.
        var lastKey = channels.Select(static channel => channel.Curve[channel.Curve.Length - 1].Time).DefaultIfEmpty().Max();
        if (!data.Clips.TryAdd(name, new(name, MathF.Max(Setting(node, "length", lastKey), 0), channels)))
            throw Error(node, $"there is an animation \"{name}\" already");
    }

    private Channel[] ReadChannels(Node node)
    {
        // Splits at the last space, so names may hold spaces: "left arm turn" is the value "turn"
        // of "left arm". A line without a key or an owner fails.
        if (node.Key?.LastIndexOf(' ') is not (> 0 and var split))
            throw Error(node, "keys are written \"name value: time:number, ...\"");
        var (owner, property) = (node.Key[..split].TrimEnd(), node.Key[(split + 1)..]);
        return property switch
        {
            "at.x" => [Added(Bone.X)],
            "at.y" => [Added(Bone.Y)],
            "turn" => [Added(Bone.Turn)],
            "scale" => [Multiplied(Bone.ScaleX), Multiplied(Bone.ScaleY)],
            "scale.x" => [Multiplied(Bone.ScaleX)],
            "scale.y" => [Multiplied(Bone.ScaleY)],
            "color.r" => [Tinted(Slot.Red)],
            "color.g" => [Tinted(Slot.Green)],
            "color.b" => [Tinted(Slot.Blue)],
            "color.a" or "alpha" => [Tinted(Slot.Alpha)],
            "picture" => [PictureKeys(SlotNamed(owner, node), node)],
            _ => throw Error(node, $"there is no value \"{property}\""),
        };

        int OfBone(int value) => bones[BoneNamed(owner, node)].First + value;
        // The rest value goes into the channel, so a key tells the distance from it: at a rest of
        // -20, a key of 15 gives -20 + 1 * 15 = -5.
        Channel Added(int value) => new(OfBone(value), Curve(node), Offset: rest[OfBone(value)]);
        // With a rest scale of 2, a key of 1.5 gives 0 + 2 * 1.5 = 3.
        Channel Multiplied(int value) => new(OfBone(value), Curve(node), Factor: rest[OfBone(value)]);
        Channel Tinted(int value) => new(SlotNamed(owner, node).First + value, Curve(node));
    }

    private AnimationCurve Curve(Node node) => Value<AnimationCurve>(node) is { Length: > 0 } curve ? curve : throw Error(node, "there are no keys");

    private Channel PictureKeys(Slot slot, Node node)
    {
        var index = slot.First + Slot.Picture;
        var curve = new AnimationCurve();
        foreach (var key in node.Value.Split(','))
        {
            if (key.Split(':', StringSplitOptions.TrimEntries) is not [var time, var picture])
                throw Error(node, "keys of pictures are written \"time:name, ...\"");
            AddStep(Value<float>(node, time), PictureNamed(slot, picture, node));
        }
        // Before its first key it shows what it does at rest.
        AddStep(0, rest[index]);
        return new(index, curve);

        // Infinite tangents hold a value until the next key. On a slope from picture 0 to picture
        // 2, Slot.PictureIn would cut the values between to whole numbers and show picture 1 on
        // the way.
        void AddStep(float time, float picture) => curve.AddKey(new Keyframe(time, picture, float.PositiveInfinity, float.PositiveInfinity));
    }

    private int BoneNamed(string name, Node node) =>
        bones.FindIndex(bone => bone.Name == name) is >= 0 and var index ? index : throw Error(node, $"there is no bone \"{name}\" above");

    private Slot SlotNamed(string name, Node node) => slots.Find(slot => slot.Name == name) ?? throw Error(node, $"there is no slot \"{name}\" above");

    /// <summary>
    /// A picture that is itself named "none" is found before the empty choice.
    /// </summary>
    private int PictureNamed(Slot slot, string name, Node node) =>
        Array.FindIndex(slot.Pictures, picture => picture.Name == name) is >= 0 and var index ? index
        : name == "none" ? Slot.NoPicture
        : throw Error(node, $"the slot \"{slot.Name}\" has no picture \"{name}\"");

    /// <summary>
    /// A single number scales both ways: "scale: 2" gives (2, 2), while "scale: 2, 1" is read as a
    /// vector.
    /// </summary>
    private (Vector2 At, float Turn, Vector2 Scale) Placement(Node node) => (
        Setting(node, "at", Vector2.Zero),
        Setting(node, "turn", 0f),
        Line(node, "scale") is { } scale && !scale.Value.Contains(',') ? Vector2.One * Value<float>(scale) : Setting(node, "scale", Vector2.One));

    /// <summary>The name in "word name"; null for a text that begins otherwise.</summary>
    private static string? After(string word, string text) => text.StartsWith(word + ' ', StringComparison.Ordinal) ? text[word.Length..].Trim() : null;

    private static Node? Line(Node node, string key) => node.Below.Find(below => below.Key == key);

    /// <summary>
    /// The fallback is for an absent line; one with nothing behind its key fails in Value.
    /// </summary>
    private T Setting<T>(Node node, string key, T otherwise) => Line(node, key) is { } line ? Value<T>(line) : otherwise;

    /// <summary>
    /// Reads the given text, or the node's whole value without one. Format errors are thrown again
    /// with file and line.
    /// </summary>
    private T Value<T>(Node node, string? text = null)
    {
        try
        {
            return (text ?? node.Value) is { Length: > 0 } given ? ValueText.Read<T>(given) : throw Error(node, "a value is missing");
        }
        catch (FormatException e)
        {
            throw Error(node, e.Message);
        }
    }

    private TreeFileException Error(Node node, string message) => new(file, node.Line, message);
}
