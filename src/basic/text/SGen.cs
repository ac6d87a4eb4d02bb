/*
 * Lends pooled text buffers through handles. GetBuilder takes a buffer from the pool or makes one,
 * files it under the lowest free id and returns a handle that holds just this id; reading and
 * writing look the buffer up by it. End, Dispose and the finaliser lead to CollectBuilder, which
 * empties the buffer and puts it back. The pool, the map of loans and the id mark are static and
 * change together under one lock. Finish with a handle before giving it back, because the text is
 * gone afterwards.
 */
using System.Text;

namespace Brenn.Basic.Helper;

/// <summary>
/// Lends string builders from a pool, so that putting a text together needs no new buffer:
/// <c>SGen.New["Room "][7].End</c> makes the text and gives the builder back.
/// </summary>
public static class SGen
{
    // Guards the fields below: a handle that was dropped gives its builder back on the finaliser's thread.
    private static readonly Lock poolLock = new();
    private static readonly Seq<StringBuilder> builderPool = [];
    /// <summary>
    /// This map, not the handle, refers to the lent builder. A dropped handle can therefore be
    /// finalised while its builder lives on and returns to the pool.
    /// </summary>
    private static readonly Map<int, StringBuilder> builderInUse = [];

    // Every id below this one is in use.
    private static int firstAvaliableInd;

    public static int CountInPool
    {
        get { lock (poolLock) { return builderPool.Count; } }
    }

    public static int CountInUse
    {
        get { lock (poolLock) { return builderInUse.Count; } }
    }

    /// <summary>
    /// Reading this has an effect: each read lends another builder.
    /// </summary>
    public static Builder New => GetBuilder();

    public static Builder GetBuilder()
    {
        lock (poolLock)
        {
            var builder = builderPool.QueuePop() ?? new StringBuilder();
            var id = firstAvaliableInd;
            // Finds the lowest free id. With 0, 1 and 2 lent and 1 given back, the search starts
            // at 1 and takes it; the next one starts at 2, finds it in use and takes 3.
            while (builderInUse.ContainsKey(id))
                id++;
            builderInUse.Add(id, builder);
            firstAvaliableInd = id + 1;
            return new Builder(id);
        }
    }

    /// <summary>A builder that begins with the text, or with the format filled in when there are arguments.</summary>
    public static Builder Start(string? value, params object?[]? args)
    {
        var builder = GetBuilder();
        // Without arguments the value is appended as it is, so braces in it aren't read as
        // placeholders.
        if (args is not { Length: > 0 })
            return builder.Append(value);
        return value.Exist() ? builder.AppendFormat(value, args) : builder;
    }

    /// <summary>Takes back what is lent under the id. Handles do this themselves.</summary>
    public static bool CollectBuilder(int id)
    {
        lock (poolLock)
        {
            // Giving back twice is harmless: the second call finds no loan and answers false. The
            // same goes for -1, as ids start at 0.
            if (!builderInUse.TryGetValue(id, out var builder))
                return false;
            // Must come before the builder is pooled, or the next borrower would start with this
            // text.
            builder.Clear();
            builderInUse.Remove(id);
            builderPool.QueuePush(builder);
            // Only ever lowers the mark, since a higher one would break the rule that every id
            // below it is in use.
            firstAvaliableInd = System.Math.Min(firstAvaliableInd, id);
            return true;
        }
    }

    private static StringBuilder? Lent(int id)
    {
        // The lock covers the lookup alone, not the work then done on the builder.
        lock (poolLock)
            return builderInUse.GetValueOrDefault(id);
    }

    /// <summary>
    /// A loan. Once it was given back every operation does nothing, and reading answers null.
    /// </summary>
    public sealed class Builder(int _id) : IDisposable
    {
        /// <summary>Takes a value and gives what takes the next.</summary>
        public delegate Setter Setter(object? value);

        /// <summary>-1 once the builder was given back.</summary>
        public int id { get; set; } = _id;

        private StringBuilder? sb => Lent(id);

        ~Builder() => RecycleSelf();

        public void Dispose() => RecycleSelf();

        public void RecycleSelf()
        {
            CollectBuilder(id);
            // Ids are lent again, so a handle that kept its old one could reach the builder of a
            // later borrower.
            id = -1;
            GC.SuppressFinalize(this);
        }

        // ---- Reading

        public int Length => sb?.Length ?? 0;

        public override string? ToString()
        {
            var text = sb?.ToString();
            // The lookup needs only the id, so the collector could finalise the handle while the
            // text is still being copied, and the builder would be emptied meanwhile. This keeps
            // the handle alive until the copy is done.
            GC.KeepAlive(this);
            return text;
        }

        public string? Get(int startIndex, int length)
        {
            var text = sb?.ToString(startIndex, length);
            GC.KeepAlive(this);
            return text;
        }

        /// <summary>The text; the builder goes back.</summary>
        public string End => GetStringAndRelease();

        /// <inheritdoc cref="End"/>
        public string GetStringAndRelease()
        {
            // The text has to be copied first, because giving the builder back clears it. On a
            // handle already given back the result is null in spite of the return type.
            var text = ToString();
            RecycleSelf();
            return text!;
        }

        /// <summary>
        /// Compares the characters, not the references; false once the builder was given back.
        /// </summary>
        public bool Equals(StringBuilder? other) => other != null && sb is { } text && text.Equals(other);

        public int EnsureCapacity(int capacity) => sb?.EnsureCapacity(capacity) ?? -1;

        // ---- Writing

        /// <summary>The text; the builder is empty then and stays lent.</summary>
        public string? Clear()
        {
            var text = ToString();
            sb?.Clear();
            return text;
        }

        /// <summary>
        /// These indexers append although they look like reads, and return the same handle so that
        /// calls chain. The typed ones spare numbers the boxing that the object one needs; an int,
        /// as in [7], goes to the long one.
        /// </summary>
        public Builder this[object? value] => Append(value);
        public Builder this[string? value] => Append(value);
        public Builder this[char[]? value] => Append(value);
        public Builder this[char value] => Append(value);
        public Builder this[bool value] => Append(value);
        public Builder this[long value] => Append(value);
        public Builder this[ulong value] => Append(value);
        public Builder this[float value] => Append(value);
        public Builder this[double value] => Append(value);
        public Builder this[decimal value] => Append(value);

        /// <summary>Appends the plain text of any value, without boxing it; nothing for null.</summary>
        public Builder Append<T>(T value)
        {
            if (sb is { } text)
            {
                // Tests the run-time type, so a float that arrives boxed as an object still gets
                // its seven digits.
                switch (value)
                {
                    case string part: text.Append(part); break;
                    // Without its own case an array would come out as its type name.
                    case char[] characters: text.Append(characters); break;
                    case float number: text.Append($"{number:G7}"); break;
                    // Rounds off binary noise: 0.1 + 0.2 gives 0.3, not 0.30000000000000004.
                    case double number: text.Append($"{number:G15}"); break;
                    default: text.Append($"{value}"); break;
                }
            }
            return this;
        }

        public Builder Append(char value, int repeatCount)
        {
            sb?.Append(value, repeatCount);
            return this;
        }

        public Builder Append(string? value, int startIndex, int count)
        {
            sb?.Append(value, startIndex, count);
            return this;
        }

        public Builder Append(char[]? value, int startIndex, int charCount)
        {
            sb?.Append(value, startIndex, charCount);
            return this;
        }

        /// <summary>
        /// Arguments don't pass through Append, so a float takes .NET's default form unless the
        /// placeholder names another, as {0:G7}.
        /// </summary>
        public Builder AppendFormat(string format, params object?[] args)
        {
            sb?.AppendFormat(format, args);
            return this;
        }

        public Builder AppendFormat(IFormatProvider? provider, string format, params object?[] args)
        {
            sb?.AppendFormat(provider, format, args);
            return this;
        }

        /// <summary>
        /// Ends the line with the platform's own line break, which differs between Windows and
        /// Unix.
        /// </summary>
        public Builder AppendLine()
        {
            sb?.AppendLine();
            return this;
        }

        public Builder AppendLine(string? value)
        {
            sb?.AppendLine(value);
            return this;
        }

        public Builder Insert<T>(int index, T value)
        {
            // TextForm would turn a character array into its type name, so it is inserted
            // directly. Anything else gets the same digits as in Append, and null inserts nothing.
            if (value is char[] characters)
                sb?.Insert(index, characters);
            else
                sb?.Insert(index, TextForm.Of(value));
            return this;
        }

        public Builder Insert(int index, string? value, int count)
        {
            sb?.Insert(index, value, count);
            return this;
        }

        public Builder Insert(int index, char[]? value, int startIndex, int charCount)
        {
            sb?.Insert(index, value, startIndex, charCount);
            return this;
        }

        public Builder Replace(string oldValue, string? newValue)
        {
            sb?.Replace(oldValue, newValue);
            return this;
        }

        public Builder Replace(string oldValue, string? newValue, int startIndex, int count)
        {
            sb?.Replace(oldValue, newValue, startIndex, count);
            return this;
        }

        public Builder Replace(char oldChar, char newChar)
        {
            sb?.Replace(oldChar, newChar);
            return this;
        }

        public Builder Replace(char oldChar, char newChar, int startIndex, int count)
        {
            sb?.Replace(oldChar, newChar, startIndex, count);
            return this;
        }

        /// <summary>
        /// A range outside the text throws while the builder is lent, but goes unnoticed once it
        /// was given back.
        /// </summary>
        public Builder Remove(int startIndex, int length)
        {
            sb?.Remove(startIndex, length);
            return this;
        }

        /// <summary>
        /// Leaves the destination untouched when the builder was given back.
        /// </summary>
        public Builder CopyTo(int sourceIndex, char[] destination, int destinationIndex, int count)
        {
            sb?.CopyTo(sourceIndex, destination, destinationIndex, count);
            return this;
        }
    }
}
