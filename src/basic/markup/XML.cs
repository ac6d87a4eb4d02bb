namespace Brenn.Basic;

/// <summary>
/// A document of elements and attributes, and no more than that: entities aren't decoded, and an element
/// holds either a text or further elements.
/// </summary>
public partial class XML : XMLBase
{
    public Node Root { get; }

    /// <summary>What stands in the document's &lt;?...?&gt; heads.</summary>
    public Map<string, string> Declarations { get; } = [];

    public XML(string xmlString)
    {
        var i = 0;
        while (true)
        {
            SkipSpaces(xmlString, ref i);
            Expect(xmlString[i] == '<', "Unexpected token");
            i++;
            if (xmlString[i] == '?')
            {
                i++;
                ParseAttributes(xmlString, ref i, Declarations, '?', '>');
                i += 2;
            }
            else if (xmlString[i] == '!')
            {
                GetValue(xmlString, ref i, '>', '>', false);
                i++;
            }
            else
            {
                break;
            }
        }
        Root = new Node(xmlString, ref i);
    }
}
