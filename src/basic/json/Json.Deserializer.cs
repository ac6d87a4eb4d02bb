/*
 * Reads JSON text by recursive descent into Json nodes and boxed plain values. The static
 * Deserialize makes a reader and asks ParseValue for one value; NextToken looks at what comes
 * next, and ParseByToken picks the method that reads it. Objects and arrays call back into these
 * for their contents, with ParseNode counting the levels. All methods share one position that only
 * moves forward, so each must leave it just behind what it has read. Broken input either gives
 * null or throws, and Deserialize wraps what is thrown.
 */
using System.Buffers;
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Brenn.Basic;

public partial class Json
{
    /// <summary>
    /// A lenient reader: commas may be missing or repeated, and what follows the first value isn't looked at.
    /// </summary>
    public sealed partial class Deserializer(string jsonString) : IDisposable
    {
        /// <summary>
        /// Together with white space these end a bare word or number, so "12}" yields 12 and leaves
        /// the bracket for NextToken.
        /// </summary>
        private const string WORD_BREAK = "{}[],:\"";

        /// <summary>
        /// The largest finite float, written as a double; ParseNumber compares exclusively, so a
        /// number of exactly this size stays a double.
        /// </summary>
        private const double FloatLimit = 3.4028234663852886e38;

        private static readonly SearchValues<char> endOfTextRun = SearchValues.Create("\"\\");
        /// <summary>
        /// Boxed once and shared, so that reading a boolean allocates nothing.
        /// </summary>
        private static readonly object True = true;
        private static readonly object False = false;

        private enum TOKEN
        {
            NONE,
            CURLY_OPEN,
            CURLY_CLOSE,
            SQUARED_OPEN,
            SQUARED_CLOSE,
            COLON,
            COMMA,
            STRING,
            NUMBER,
            TRUE,
            FALSE,
            NULL,
        }

        private string json = jsonString;
        /// <summary>
        /// Index of the next unread character; it equals the length of the text once everything is
        /// read.
        /// </summary>
        private int position;
        private int depth;
        private bool disposed;

        /// <summary>The first value of the text: a node, a text, a number, a boolean or null.</summary>
        public static object? Deserialize(string jsonString)
        {
            try
            {
                using var reader = new Deserializer(jsonString);
                return reader.ParseValue();
            }
            catch (Exception e)
            {
                // The new message carries the length, the whole text and the cause's message, but
                // the cause itself isn't attached as an inner exception.
                throw new Exception($"Json Deserialize Error : [{jsonString.Length}| {jsonString}] {e.Message}");
            }
        }

        /// <summary>The next value of the text.</summary>
        public object? ParseValue()
        {
            // Dispose empties the text, so without this check a later call would report a
            // misleading end of input.
            ObjectDisposedException.ThrowIf(disposed, this);
            return ParseByToken(NextToken());
        }

        /// <summary>Lets go of the text.</summary>
        public void Dispose() => (json, disposed) = ("", true);

        public static bool IsWordBreak(char c) => char.IsWhiteSpace(c) || WORD_BREAK.Contains(c);

        private bool AtEnd => position >= json.Length;

        private char PeekChar => !AtEnd
            ? json[position]
            : throw new OverflowException("Value was either too large or too small for a character.");

        private char NextChar
        {
            get
            {
                // Peeking first means that at the end of the text this throws before the position
                // moves.
                var next = PeekChar;
                position++;
                return next;
            }
        }

        private ReadOnlySpan<char> NextWord
        {
            get
            {
                var start = position;
                // The first look must find something; later ones may meet the end.
                while (!IsWordBreak(PeekChar))
                {
                    position++;
                    if (AtEnd)
                        break;
                }
                return json.AsSpan(start, position - start);
            }
        }

        private void EatWhitespace()
        {
            // The first look throws at the end of the text, while white space that runs up to the
            // end is accepted. So "{" fails with an exception, but "{ " reaches NONE in NextToken
            // and gives null.
            while (char.IsWhiteSpace(PeekChar))
            {
                position++;
                if (AtEnd)
                    break;
            }
        }

        /// <summary>Consumes closing brackets, commas and bare words; leaves the beginnings of values and colons.</summary>
        private TOKEN NextToken()
        {
            EatWhitespace();
            if (AtEnd)
                return TOKEN.NONE;
            // Openers, quotes and digits stay unread because the parse methods step over or read
            // them themselves. Commas and closing brackets are consumed here, since no caller does
            // it.
            switch (PeekChar)
            {
                case '{':
                    return TOKEN.CURLY_OPEN;
                case '}':
                    position++;
                    return TOKEN.CURLY_CLOSE;
                case '[':
                    return TOKEN.SQUARED_OPEN;
                case ']':
                    position++;
                    return TOKEN.SQUARED_CLOSE;
                case ',':
                    position++;
                    return TOKEN.COMMA;
                case ':':
                    return TOKEN.COLON;
                case '"':
                    return TOKEN.STRING;
                case '-' or (>= '0' and <= '9'):
                    return TOKEN.NUMBER;
                default:
                    // The word is consumed even when it is unknown. The NONE it then gives makes
                    // ParseObject and ParseArray give up their node and return null, so [1,abc]
                    // reads as null.
                    return NextWord switch
                    {
                        "false" => TOKEN.FALSE,
                        "true" => TOKEN.TRUE,
                        "null" => TOKEN.NULL,
                        _ => TOKEN.NONE,
                    };
            }
        }

        private object? ParseByToken(TOKEN token) => token switch
        {
            TOKEN.CURLY_OPEN or TOKEN.SQUARED_OPEN => ParseNode(token),
            TOKEN.STRING => ParseString(),
            TOKEN.NUMBER => ParseNumber(),
            TOKEN.TRUE => True,
            TOKEN.FALSE => False,
            _ => null,
        };

        private Json? ParseNode(TOKEN opening)
        {
            // Counted before the comparison, so the outermost node is level 1 and exactly
            // Nesting.Limit levels are allowed. The limit bounds the recursion, because a stack
            // overflow would end the process and can't be caught in Deserialize.
            if (++depth > Nesting.Limit)
                throw new JsonException($"nested deeper than {Nesting.Limit} levels");
            var node = opening == TOKEN.CURLY_OPEN ? ParseObject() : ParseArray();
            depth--;
            return node;
        }

        private Json? ParseObject()
        {
            var node = new Json();
            position++;
            while (true)
            {
                switch (NextToken())
                {
                    case TOKEN.COMMA:
                        continue;
                    case TOKEN.NONE:
                        return null;
                    case TOKEN.CURLY_CLOSE:
                        return node;
                }
                var name = ParseString();
                if (NextToken() != TOKEN.COLON)
                    return null;
                // NextToken leaves the colon in place, so it is stepped over here; otherwise
                // ParseValue would meet it and answer null.
                position++;
                // A missing value becomes null: in {"a":,"b":1} ParseValue consumes the comma, and
                // the loop goes on with b.
                node[name] = ParseValue();
            }
        }

        private Json? ParseArray()
        {
            // Marked before any item is read, so that [] also gives a node marked as a sequence.
            var node = new Json { isSeq = true };
            position++;
            while (true)
            {
                var token = NextToken();
                switch (token)
                {
                    case TOKEN.COMMA:
                        continue;
                    case TOKEN.NONE:
                        return null;
                    case TOKEN.SQUARED_CLOSE:
                        return node;
                    case TOKEN.COLON:
                        // A stray one counts as an empty item, and must not be met again.
                        position++;
                        break;
                }
                // Uses ParseByToken because the token has already been fetched; ParseValue would
                // fetch another and lose this one. With the stray colon, [1:2] gives 1, null and
                // 2.
                node.Add(ParseByToken(token));
            }
        }

        /// <summary>The first character is taken for the opening quote, whatever it is.</summary>
        private string ParseString()
        {
            _ = NextChar;
            // Created at the first escape only; a text without one is copied from the source in a
            // single piece.
            StringBuilder? unescaped = null;
            while (true)
            {
                var rest = json.AsSpan(position);
                var length = rest.IndexOfAny(endOfTextRun);
                var run = length < 0 ? rest : rest[..length];
                position += run.Length;
                // An unfinished text ends without complaint.
                if (AtEnd || NextChar == '"' || AtEnd)
                    return unescaped == null ? run.ToString() : unescaped.Append(run).ToString();
                // Only a backslash with at least one character behind it leads here. The run
                // before it is saved, and the next round continues after the escape.
                unescaped = (unescaped ?? new StringBuilder()).Append(run);
                // An unknown escape matches no case and vanishes with its backslash: a\qb reads as
                // ab.
                switch (NextChar)
                {
                    case '"': unescaped.Append('"'); break;
                    case '/': unescaped.Append('/'); break;
                    case '\\': unescaped.Append('\\'); break;
                    case 'b': unescaped.Append('\b'); break;
                    case 'f': unescaped.Append('\f'); break;
                    case 'n': unescaped.Append('\n'); break;
                    case 'r': unescaped.Append('\r'); break;
                    case 't': unescaped.Append('\t'); break;
                    case 'u':
                        ReadOnlySpan<char> digits = [NextChar, NextChar, NextChar, NextChar];
                        unescaped.Append((char)ushort.Parse(digits, NumberStyles.AllowHexSpecifier));
                        break;
                }
            }
        }

        /// <summary>The smallest of int, long, float and double that holds the number; 0 for what isn't one.</summary>
        private object ParseNumber()
        {
            var word = NextWord;
            if (word.Contains('.') || ScientificInteger().IsMatch(word))
            {
                const NumberStyles style =
                    NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint | NumberStyles.AllowExponent;
                // A number too large for a double may parse as infinity, which is turned into 0
                // like unreadable text.
                if (!double.TryParse(word, style, null, out var real) || double.IsInfinity(real))
                    real = 0;
                // The cast to object keeps the float a float; without it the conditional would
                // widen both branches to double. Range alone decides, so digits beyond float
                // precision are lost.
                return real is > -FloatLimit and < FloatLimit ? (object)(float)real : real;
            }
            // A failed parse leaves 0, which also covers whole numbers beyond the range of long.
            long.TryParse(word, NumberStyles.AllowLeadingSign, null, out var whole);
            // Both bounds are exclusive, so 2147483646 comes back as an int but 2147483647 as a
            // long. The cast to object prevents widening, as above.
            return whole is > int.MinValue and < int.MaxValue ? (object)(int)whole : whole;
        }

        // As the serializer writes large floats, 1E+20, and nothing else: 1e5 reads as 0.
        [GeneratedRegex("^-?[0-9]+E[+-][0-9]{2,}$")]
        private static partial Regex ScientificInteger();
    }
}
