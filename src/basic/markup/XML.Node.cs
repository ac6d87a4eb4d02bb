/*
 * Turns the text of one markup element into a tree of nodes, answers questions about its children
 * and attributes, and writes the tree back as text. Reading is recursive: the constructor takes
 * the name and attributes through the helpers inherited from XMLBase, then either calls itself for
 * child elements or stores a text, and lastly checks the end tag. One position, passed by
 * reference, runs through all these calls, so a step must leave it exactly where the next one
 * expects it. Writing walks the same tree with one shared StringBuilder. Both directions count the
 * depth from 1 and stop with an XMLParsingException beyond the same limit.
 */
using System.Text;

namespace Brenn.Basic;

public partial class XML
{
    public class Node : XMLBase
    {
        public string Name { get; set; }

        /// <summary>Null for an empty element and for one that holds others.</summary>
        public string? Value { get; set; }

        public Seq<Node> SubNodes { get; } = [];

        public Map<string, string> Attributes { get; } = [];

        // ---- Reading

        /// <summary>Reads the element whose "&lt;" stands just before the position, which moves behind it.</summary>
        public Node(string str, ref int i) : this(str, ref i, 1) { }

        /// <summary>
        /// The depth bounds the recursion: a stack overflow can't be caught in .NET, whereas the
        /// exception thrown here can.
        /// </summary>
        private Node(string str, ref int i, int depth)
        {
            Expect(depth <= Nesting.Limit, $"Nested deeper than {Nesting.Limit} levels");
            // Stops on the '>' or '/' that ends the tag. One inside a quoted attribute value
            // doesn't count, as quoted values are read up to their quote.
            Name = ParseAttributes(str, ref i, Attributes, '>', '/');
            if (str[i] == '/')
            {
                // Steps over both characters of "/>". Value stays null and SubNodes empty.
                i += 2;
                return;
            }
            i++;
            // Looks ahead with a copy, because the spaces belong to the value if a text follows:
            // "<a> hi </a>" gives " hi ".
            var next = i;
            SkipSpaces(str, ref next);
            if (str[next] == '<')
            {
                i = next;
                // The position is on a '<', and the character behind it tells an end tag from a
                // child. For "<a></a>" the loop doesn't run at all, and Value stays null.
                while (str[i + 1] != '/')
                {
                    // The constructor wants the position behind the '<'.
                    i++;
                    SubNodes.Add(new Node(str, ref i, depth + 1));
                    SkipSpaces(str, ref i);
                    if (i >= str.Length)
                        return;
                    // Only another tag may follow a child, so "<a><b/>x</a>" is refused.
                    Expect(str[i] == '<', "Unexpected token");
                }
                i++;
            }
            else
            {
                // The text runs to the next '<', which has to open the end tag: "<a>x<b/></a>"
                // fails below, since 'b' stands where '/' is expected.
                Value = GetValue(str, ref i, '<', '<', false);
                i++;
                Expect(str[i] == '/', "Invalid ending on tag " + Name);
            }
            ReadEndTag(str, ref i);
        }

        /// <summary>
        /// Expects the position on the '/' of the end tag and leaves it behind the '&gt;', where
        /// the parent goes on reading.
        /// </summary>
        private void ReadEndTag(string str, ref int i)
        {
            i++;
            SkipSpaces(str, ref i);
            // Stopping on spaces as well lets "</a >" pass. The names must then match exactly,
            // upper and lower case included.
            var endName = GetValue(str, ref i, '>', '>', true);
            Expect(endName == Name, $"Start/end tag name mismatch: {Name} and {endName}");
            SkipSpaces(str, ref i);
            Expect(str[i] == '>', "Invalid ending on tag " + Name);
            i++;
        }

        // ---- Children

        public Node? GetChild(string nodeName) => GetChild(node => node.Name == nodeName);

        /// <summary>
        /// Without a predicate there is no match, so the answer is null and not an error.
        /// </summary>
        public Node? GetChild(Predicate<Node>? pred) => pred == null ? null : SubNodes.FirstMatch(pred, null);

        public Seq<Node> GetChildren(string nodeName) => GetChildren(node => node.Name == nodeName);

        public Seq<Node> GetChildren(Predicate<Node>? pred) => pred == null ? [] : SubNodes.Filter(pred);

        /// <summary>Calls the action with every parent and child below this node, parents first.</summary>
        public void Traversal(Action<Node, Node>? nodeFunc)
        {
            if (nodeFunc == null)
                return;
            // For a node a that holds b, which holds c, the action gets (a, b) and then (b, c).
            // The node the walk starts from is never passed as a child.
            SubNodes.DoSeq((child, _) =>
            {
                nodeFunc(this, child);
                child.Traversal(nodeFunc);
            });
        }

        // ---- Attributes. A missing or empty one gives the default, one that can't be read gives zero.

        public string this[string attrName] => GetAttr(attrName);

        /// <summary>
        /// A missing attribute reads as an empty string, which is what the typed readers below then
        /// receive. HasAttr tells a missing one from an empty one.
        /// </summary>
        public string GetAttr(string attributeName) => Attributes.GetIfExist(attributeName, "");

        public bool HasAttr(string attributeName) => Attributes.ContainsKey(attributeName);

        public int GetAttrInt(string attributeName, int defaultValue = 0) => GetAttr(attributeName).ReadInt(defaultValue);

        public float GetAttrFloat(string attributeName, float defaultValue = 0) =>
            GetAttr(attributeName).ReadFloat(defaultValue);

        public bool GetAttrBool(string attributeName, bool defaultValue = false) =>
            GetAttr(attributeName).ReadBool(defaultValue);

        public T GetAttrEnum<T>(string attributeName, T defaultValue) =>
            GetAttr(attributeName).TryConvertToEnum(defaultValue);

        public Seq<string> GetAttrSeq(string attributeName, char[] splitor) => GetAttr(attributeName).ReadSeq(splitor);

        /// <summary>Numbers between commas, vertical bars or underscores.</summary>
        public Seq<int> GetAttrIntVector(string attributeName, int defaultValue = 0) =>
            GetAttr(attributeName).ReadIntVector(defaultValue);

        /// <inheritdoc cref="GetAttrIntVector"/>
        public Seq<float> GetAttrVector(string attributeName, float defaultValue = 0) =>
            GetAttr(attributeName).ReadVector(defaultValue);

        // ---- Writing. Nothing is escaped.

        /// <summary>On lines of its own, indented; all on one line when the offset is negative.</summary>
        public string Serialize(int lineOffset = 0)
        {
            var text = new StringBuilder();
            Write(text, lineOffset, 1);
            return text.ToString();
        }

        public override string ToString() => Serialize(-1);

        /// <summary>
        /// A negative offset means one line, and children get -1 again; otherwise they are indented
        /// two spaces further than their parent.
        /// </summary>
        private void Write(StringBuilder text, int lineOffset, int depth)
        {
            Expect(depth <= Nesting.Limit, $"Nested deeper than {Nesting.Limit} levels");
            var onLines = lineOffset >= 0;
            if (onLines)
                text.Append(' ', 2 * lineOffset);
            text.Append('<').Append(Name);
            foreach ((var name, var value) in Attributes)
                text.Append($" {name}=\"{value}\"");
            if (SubNodes.IsEmpty && !Value.Exist())
            {
                text.Append("/>");
                return;
            }
            text.Append('>');
            if (!SubNodes.IsEmpty)
            {
                text.Append(onLines ? "\n" : "");
                foreach (var child in SubNodes)
                {
                    child.Write(text, onLines ? lineOffset + 1 : -1, depth + 1);
                    text.Append(onLines ? "\n" : "");
                }
            }
            // Appending a null Value adds nothing, so an element with children needs no case of
            // its own.
            text.Append(Value).Append($"</{Name}>");
        }
    }
}
