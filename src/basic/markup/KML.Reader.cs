using System.Text;

namespace Brenn.Basic;

public partial class KML
{
    /// <summary>How text that is read into a node meets what the node already holds. Attributes are never removed.</summary>
    public enum AssignMode
    {
        /// <summary>Every label of the text becomes a new node.</summary>
        Add = 0,

        /// <summary>Labels merge into nodes of the same type and name.</summary>
        Or = 1,

        /// <summary>As <see cref="Or"/>, and nodes that the text doesn't name are removed.</summary>
        Xor = 2,
    }

    public class KMLParsingException(string message) : Exception(message);

    // One buffer for all values that are read; no value is read while another is.
    [ThreadStatic] private static StringBuilder? buffer;

    // What a read in mode Xor has met so far.
    protected readonly Seq<KML> toDontRemoveSub = [];
    protected readonly Seq<KML> toDontRemoveAssist = [];

    // How deep this node lies in the text that is being read.
    private int parseDepth;

    /// <summary>The sub nodes that stay after a read in mode <see cref="AssignMode.Xor"/>.</summary>
    public Seq<KML> DontRemoveSubForGenerate => toDontRemoveSub;

    /// <summary>A node read from text.</summary>
    public KML(string text, AssignMode assignMode = AssignMode.Add, char _startQuote = '<', char _endQuote = '>') : this() =>
        Parse(text, assignMode, _startQuote, _endQuote);

    /// <summary>A node read from a place in the text, which moves behind the node.</summary>
    public KML(string text, ref int i, AssignMode assignMode = AssignMode.Add, char _startQuote = '<', char _endQuote = '>') : this() =>
        Parse(text, ref i, assignMode, _startQuote, _endQuote);

    /// <summary>All nodes that the text holds side by side.</summary>
    public static Seq<KML> ParseFile(string text)
    {
        var nodes = new Seq<KML>();
        var i = 0;
        for (ToNext(text, ref i); i < text.Length; ToNext(text, ref i))
            nodes.Add(new KML(text, ref i));
        return nodes;
    }

    public KML Parse(string text, AssignMode assignMode = AssignMode.Add, char _startQuote = '<', char _endQuote = '>')
    {
        var i = 0;
        return Parse(text, ref i, assignMode, _startQuote, _endQuote);
    }

    /// <summary>Reads a label into this node. A text that ends too early raises an out-of-range error.</summary>
    public KML Parse(string text, ref int i, AssignMode assignMode = AssignMode.Add, char _startQuote = '<', char _endQuote = '>') =>
        Parse(text, ref i, assignMode, _startQuote, _endQuote, 1);

    private KML Parse(string text, ref int i, AssignMode assignMode, char _startQuote, char _endQuote, int depth)
    {
        if (depth > Nesting.Limit)
            throw new KMLParsingException($"Nested deeper than {Nesting.Limit} levels");

        startQuote = _startQuote;
        endQuote = _endQuote;
        parseDepth = depth;
        inParse = true;
        try
        {
            ParseLabel(text, ref i, assignMode);
            if (assignMode == AssignMode.Xor)
            {
                OnToRemoveSubAfterParse?.Invoke(this);
                subNodes.Exclude(toDontRemoveSub, false);
                assistNodes.Exclude(toDontRemoveAssist, false);
            }
        }
        finally
        {
            toDontRemoveSub.Clear();
            toDontRemoveAssist.Clear();
            inParse = false;
        }
        OnParseDone?.Invoke(this);
        return this;
    }

    /// <summary>Reads a label with its attributes, assist nodes, content and closing label.</summary>
    protected void ParseLabel(string text, ref int i, AssignMode assignMode)
    {
        SkipStartQuote(text, ref i, startQuote);
        type = GetLabelType(text, ref i, endQuote);
        name = GetLabelName(text, ref i, endQuote);
        ToNext(text, ref i);
        while (text[i] != '/' && text[i] != endQuote)
            ParseAttributes(text, ref i, assignMode);

        if (text[i] == '/')
        {
            i += 2;
            return;
        }

        i++;
        var content = i;
        ToNext(text, ref content);
        if (text[content] == startQuote)
        {
            i = content;
            if (!ParseSubNodes(text, ref i, assignMode))
                return;
        }
        else
        {
            value = GetWordUntilCharEscapes(text, ref i, startQuote);
            i++;
            if (text[i] != '/')
                throw new KMLParsingException($"Ending Error {type} length:{text.Length} i:{i} code:{text}");
            i++;
        }
        ParseClosingType(text, ref i);
    }

    /// <summary>Reads one attribute or one assist node.</summary>
    protected void ParseAttributes(string text, ref int i, AssignMode assignMode)
    {
        ToNext(text, ref i);
        if (text[i] == '[')
            ParseBlock(text, ref i, assignMode);
        else
            ParseAttr(text, ref i);
        ToNext(text, ref i);
    }

    /// <summary>Reads up to behind the "/" of the closing label; false when the text ends without one, which is allowed.</summary>
    private bool ParseSubNodes(string text, ref int i, AssignMode assignMode)
    {
        while (text[i + 1] != '/')
        {
            i++;
            var node = ChooseNode(text, i, assignMode, subNodes, toDontRemoveSub, '<', out var isNew);
            node.Parse(text, ref i, assignMode, '<', '>', parseDepth + 1);
            if (isNew)
                OnCreateSubNodeEnd?.Invoke(this, node);

            ToNext(text, ref i);
            if (i >= text.Length)
                return false;
            if (text[i] != startQuote)
                throw new KMLParsingException($"Unexpected token({i}): {text}");
        }
        i += 2;
        return true;
    }

    private void ParseClosingType(string text, ref int i)
    {
        ToNext(text, ref i);
        var closing = GetWordUntilCharOrSpace(text, ref i, endQuote, '\0');
        if (closing != type)
            throw new KMLParsingException($"label type mismatch : {type} | {closing}");
        ToNext(text, ref i);
        if (text[i] != endQuote)
            throw new KMLParsingException($"Ending Error {type} {i}");
        i++;
    }

    /// <summary>Reads one assist node, from its "[".</summary>
    private void ParseBlock(string text, ref int i, AssignMode assignMode) =>
        ChooseNode(text, i, assignMode, assistNodes, toDontRemoveAssist, '[', out _)
            .Parse(text, ref i, assignMode, '[', ']', parseDepth + 1);

    /// <summary>The node that will read the label at i: one that the mode merges it with, or a new one.</summary>
    private KML ChooseNode(string text, int i, AssignMode assignMode, EventList<KML> nodes, Seq<KML> kept, char start, out bool isNew)
    {
        KML? node = null;
        if (assignMode != AssignMode.Add)
        {
            GetTypeAndNameBeforeParse(text, i, start, out var labelType, out var labelName);
            node = nodes.FirstMatch(other => other.type == labelType && other.name == labelName && !kept.Contains(other), null);
        }

        isNew = node == null;
        if (node == null)
        {
            node = new KML();
            if (nodes == subNodes)
                OnCreateSubNodeBegin?.Invoke(this, node);
            if (nodes == subNodes && assignMode == AssignMode.Xor)
                nodes.Insert(kept.Count, node);
            else
                nodes.Add(node);
        }
        if (assignMode == AssignMode.Xor)
            kept.Append(node);
        return node;
    }

    private void ParseAttr(string text, ref int i)
    {
        var key = GetWordUntilCharOrSpace(text, ref i, '=', endQuote);
        ToNext(text, ref i);
        if (text[i] != '=')
        {
            if (key.Length > 0)
                attributes[key] = null;
            return;
        }

        i++;
        ToNext(text, ref i);
        if (IsQuote(text[i]))
        {
            var quote = text[i++];
            attributes[key] = GetWordUntilCharEscapes(text, ref i, quote);
            i++;
        }
        else
        {
            attributes[key] = GetAttrValue(text, ref i, endQuote);
        }
    }

    // ---- Characters and words. Every reader stops on the character that ends its word.

    protected static bool IsSpace(char c) => XMLBase.IsSpace(c);
    protected static bool IsQuote(char c) => c is '"' or '\'';
    protected static bool IsColon(char c) => c == ':';
    protected static bool IsSharp(char c) => c == '#';
    protected static bool IsAt(char c) => c == '@';

    /// <summary>Skips white space and comments, which run from "//" to the end of the line.</summary>
    protected static void ToNext(string text, ref int i)
    {
        while (i < text.Length)
        {
            if (IsSpace(text[i]))
                i++;
            else if (text[i] == '/' && text[i + 1] == '/')
                ToNextLine(text, ref i);
            else
                return;
        }
    }

    protected static void ToNextLine(string text, ref int i)
    {
        while (i < text.Length && text[i] is not ('\n' or '\r'))
            i++;
    }

    protected static void SkipStartQuote(string text, ref int i, char start)
    {
        ToNext(text, ref i);
        if (text[i] == start)
            i++;
        ToNext(text, ref i);
    }

    protected void GetTypeAndNameBeforeParse(string text, int i, char start, out string labelType, out string labelName)
    {
        var end = start == '[' ? ']' : '>';
        SkipStartQuote(text, ref i, start);
        labelType = GetLabelType(text, ref i, end);
        labelName = GetLabelName(text, ref i, end);
    }

    protected static string GetLabelType(string text, ref int i, char end)
    {
        ToNext(text, ref i);
        var begin = i;
        while (!IsSpace(text[i]) && !IsColon(text[i]) && text[i] != '/' && text[i] != end)
            i++;
        return text[begin..i];
    }

    protected static string GetLabelName(string text, ref int i, char end)
    {
        ToNext(text, ref i);
        if (!IsColon(text[i]))
            return "";
        i++;
        return GetWordUntilCharOrSpace(text, ref i, '/', end);
    }

    protected static string GetWordUntilCharOrSpace(string text, ref int i, char stop1, char stop2)
    {
        var begin = i;
        while (!IsSpace(text[i]) && text[i] != stop1 && text[i] != stop2)
            i++;
        return text[begin..i];
    }

    protected static string GetWordUntilChar(string text, ref int i, char stop1, char stop2)
    {
        var begin = i;
        while (text[i] != stop1 && text[i] != stop2)
            i++;
        return text[begin..i];
    }

    protected static string GetWordUntilCharEscapes(string text, ref int i, char stop1, char stop2 = '\0')
    {
        var word = EmptyBuffer();
        for (; text[i] != stop1 && text[i] != stop2; i++)
            CatchCharWithEscapes(word, text, ref i);
        return word.ToString();
    }

    protected static string GetAttrValue(string text, ref int i, char end)
    {
        var word = EmptyBuffer();
        for (; !IsSpace(text[i]) && text[i] != end && text[i] != '[' && !(text[i] == '/' && text[i + 1] == end); i++)
            CatchCharWithEscapes(word, text, ref i);
        return word.ToString();
    }

    /// <summary>Appends the character at i, or the one that the escape there stands for, whose end i then is on.</summary>
    public static void CatchCharWithEscapes(StringBuilder word, string text, ref int i)
    {
        if (text[i] != '\\')
        {
            word.Append(text[i]);
            return;
        }
        i++;
        word.Append(text[i] switch
        {
            'b' => '\b',
            'n' => '\n',
            'r' => '\r',
            't' => '\t',
            var other => other,
        });
    }

    private static StringBuilder EmptyBuffer() => (buffer ??= new StringBuilder(100)).Clear();
}
