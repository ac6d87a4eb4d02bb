namespace Vexa;

/// <summary>
/// The text form of scenes and templates. Indentation (two spaces) is the tree:
/// <code>
/// # a comment
/// - Window                     an object
///   anchor: fill               where it stands (see ObjectProperties), or active, layer
///   Image                      a component
///     sprite: art/panel.png    one of its settings; an asset by path
///   - Close
///     at: -40, -40
///     Button
///       target: ./Icon         a reference: from this object, or "/Window/Close/Icon" from the root
///     Outlets
///       items:                 a list of records
///         * name: icon
///           object: ./Icon as Image
///     - Icon
///       from: ui/icon          starts as a copy of another template; what follows changes it
/// </code>
/// </summary>
internal sealed class TreeFile
{
    /// <summary>One line and what is indented below it.</summary>
    internal sealed class Node(int line, string text)
    {
        public int Line { get; } = line;

        /// <summary>The line without its mark ("- " or "* ").</summary>
        public string Text { get; } = text;

        public bool IsObject { get; init; }
        public bool IsItem { get; init; }
        public List<Node> Below { get; } = [];

        /// <summary>What stands before the first ": " or a final ":"; null for a line without one.</summary>
        public string? Key => Colon < 0 ? null : Text[..Colon];

        public string Value => Colon < 0 ? Text : Text[(Colon + 1)..].Trim();

        private int Colon { get; } = FindColon(text);

        private static int FindColon(string text)
        {
            if (text.StartsWith('"'))
                return -1;
            var colon = text.IndexOf(": ", StringComparison.Ordinal);
            return colon >= 0 ? colon : text.EndsWith(':') ? text.Length - 1 : -1;
        }
    }

    private readonly List<Node> roots;

    private TreeFile(string file, List<Node> roots) => (File, this.roots) = (file, roots);

    public string File { get; }

    public static TreeFile Read(string text, string file)
    {
        var roots = ReadLines(text);
        return roots.Find(static node => !node.IsObject) is { } stray
            ? throw new TreeFileException(file, stray.Line, "only objects (\"- Name\") stand at the left edge")
            : new(file, roots);
    }

    /// <summary>The lines at the left edge, each with those below it.</summary>
    public static List<Node> ReadLines(string text)
    {
        var roots = new List<Node>();
        var open = new List<(int Indent, Node Node)>();
        var number = 0;
        foreach (var rawLine in text.AsSpan().EnumerateLines())
        {
            number++;
            var line = rawLine.TrimEnd();
            var content = line.TrimStart();
            if (content.IsEmpty || content[0] == '#')
                continue;
            var indent = line.Length - content.Length;
            while (open.Count > 0 && open[^1].Indent >= indent)
                open.RemoveAt(open.Count - 1);

            var isObject = content.StartsWith("- ");
            var isItem = content.StartsWith("* ");
            var node = new Node(number, (isObject || isItem ? content[2..].Trim() : content).ToString()) { IsObject = isObject, IsItem = isItem };
            (open.Count > 0 ? open[^1].Node.Below : roots).Add(node);
            open.Add((indent, node));

            // "* name: icon" begins a record whose first field stands on the same line.
            if (isItem && node.Key is not null)
                node.Below.Add(new Node(number, node.Text));
        }
        return roots;
    }

    /// <summary>Makes the objects, outside any scene, so that nothing in them runs yet.</summary>
    public IReadOnlyList<SceneObject> Build(AssetFinder findAsset) => new TreeBuilder(File, findAsset).Build(roots);
}
