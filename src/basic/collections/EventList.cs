/*
 * Wraps a Seq and tells the OnChange handlers what was done to it. Reads go straight to innerList;
 * a changing method alters innerList first and then calls CallOnChange, so handlers meet the new
 * state. They run within the call that made the change, and an exception from one reaches that
 * caller with the change already in place. Some methods are built on others that report too, so
 * one call can raise several events.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace Brenn.Basic;

/// <summary>A list that reports every change, once it is made. -1 as the index stands for no single place.</summary>
public class EventList<T> : IList<T>
{
    /// <summary>
    /// Names the kind of operation, not its exact effect: Clear arrives as Remove, and appending a
    /// sequence as Add with index -1.
    /// </summary>
    public enum SeqEventType
    {
        Add,
        Xor,
        Replace,
        Remove,
        Exclude,
        Alter,
        Sort,
        ReplaceWhole,
        AddRange,
    }

    /// <summary>
    /// What index and obj hold depends on the operation, so a handler has to test both. The index
    /// can be a place, -1 or, for ReplaceWhole and Exclude, a number of items. The obj can be an
    /// item, a sequence, a boxed number, this list or null.
    /// </summary>
    public delegate void EventListChangeDelegate(SeqEventType eventType, int index, object? obj);

    /// <summary>
    /// Calls on it report nothing. A method that uses a public changing method of this class
    /// instead brings in that one's event as well.
    /// </summary>
    private readonly Seq<T> innerList;

    public event EventListChangeDelegate? OnChange;

    public EventList()
    {
        innerList = [];
    }

    public EventList(int length)
    {
        // Only reserves room: the list starts empty, so index 0 can't be read until something is
        // added.
        innerList = new Seq<T> { Capacity = length };
    }

    public EventList(IEnumerable<T> list)
    {
        innerList = new Seq<T>(list);
    }

    public EventList(T defaultValue, int length)
    {
        innerList = new Seq<T>(defaultValue, length);
    }

    public bool HasCallOnChangeMethods => OnChange != null;

    public void ClearOnChangeCallbacks() => OnChange = null;

    /// <summary>
    /// Being public, it also lets outside code send an event without any change to the list.
    /// </summary>
    public void CallOnChange(SeqEventType type, int index, object? obj) => OnChange?.Invoke(type, index, obj);

    // ---- Reading

    public int Count => innerList.Count;
    public bool IsEmpty => Count < 1;
    public bool IsReadOnly => false;
    public T[] AsArray => innerList.AsArray;

    public static T? Default => default;

    public T First => innerList.First;
    public T Last => innerList.Last;
    public T? FirstOrDefault => innerList.FirstOrDefault;
    public T? LastOrDefault => innerList.LastOrDefault;

    public T Rand => innerList.Rand;
    public T? RandOrDefault => innerList.RandOrDefault;

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public T? RandItem(T? defaultValue) => innerList.RandItem(defaultValue);

    public T GetItem(int index) => this[index];

    /// <summary>
    /// For a value type a missing item looks like a stored default, such as 0 for int; TryGet tells
    /// them apart.
    /// </summary>
    public T? GetOrDefault(int index) => GetIfExist(index, Default);

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public T? GetIfExist(int index, T? defaultValue) => index < Count ? this[index]! : defaultValue;

    public bool TryGet(int index, [MaybeNullWhen(false)] out T item)
    {
        item = GetOrDefault(index);
        // Decided by the index alone, so a stored null still answers true.
        return index < Count;
    }

    public int IndexOf(T item) => innerList.IndexOf(item);
    public bool Contains(T item) => innerList.Contains(item);
    public void CopyTo(T[] array, int arrayIndex) => innerList.CopyTo(array, arrayIndex);
    /// <summary>
    /// Returns the platform's struct enumerator, which spares a plain foreach the boxing that the
    /// interface versions below need. Changing the list during such a loop makes its next step
    /// throw.
    /// </summary>
    public List<T>.Enumerator GetEnumerator() => innerList.GetEnumerator();
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public bool Exists(Predicate<T> PredExist) => innerList.Exists(PredExist);
    public bool HasAny(Predicate<T> predFn) => Exists(predFn);
    /// <summary>
    /// Looks for an item that fails, so an empty list answers true here and in HasNone, but false
    /// in HasAny.
    /// </summary>
    public bool HasEvery(Predicate<T> predFn) => !Exists(item => !predFn(item));
    public bool HasNone(Predicate<T> predFn) => !Exists(predFn);

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public T? FirstMatch(Predicate<T> predFn, T? defaultValue) => innerList.FirstMatch(predFn, defaultValue);

    /// <summary>The greatest item, the last one among equals.</summary>
    public T? GetMaxBy(Comparison<T> compFn) => innerList.GetMaxBy(compFn);

    /// <summary>The action may change the list, and meets what it appends.</summary>
    public EventList<T> SeqDo(Action<T, int> actionWithCount)
    {
        innerList.DoSeq(actionWithCount);
        return this;
    }

    public ReturnType SeqReduce<ReturnType>(Func<ReturnType, T, ReturnType> reduceFunc, ReturnType initValue) =>
        innerList.Reduce(reduceFunc, initValue);

    public override string ToString()
    {
        var text = new StringBuilder($"Seq({Count}):");
        foreach (var item in this)
            text.Append('\n').Append(item!.ToString());
        return text.ToString();
    }

    // ---- Changing

    public T this[int index]
    {
        get => innerList[index];
        set
        {
            innerList[index] = value;
            // Sent even if the new value equals the old one, which handlers no longer get to see.
            CallOnChange(SeqEventType.Alter, index, value);
        }
    }

    public void Insert(int index, T item)
    {
        innerList.Insert(index, item);
        CallOnChange(SeqEventType.Add, index, item);
    }

    public void Add(T item)
    {
        innerList.Add(item);
        // Count is read after the addition: a fourth item is reported at 3.
        CallOnChange(SeqEventType.Add, Count - 1, item);
    }

    public EventList<T> Add(IEnumerable<T> items)
    {
        // Taken before the addition, to report where the new items begin: with 3 held and 2 added
        // it is 3, and they lie at 3 and 4.
        var first = Count;
        innerList.AddRange(items);
        CallOnChange(SeqEventType.AddRange, first, items);
        return this;
    }

    /// <summary>Adds the item unless an equal one is there.</summary>
    public EventList<T> Append(T item)
    {
        // Add does the reporting, so an item that has an equal here causes no event.
        if (!Contains(item))
            Add(item);
        return this;
    }

    public EventList<T> Append(IEnumerable<T> items)
    {
        var before = Count;
        innerList.Append(items);
        // The length shows whether anything came in; if not, handlers hear nothing. They get the
        // whole sequence that was passed.
        if (Count > before)
            CallOnChange(SeqEventType.Add, -1, items);
        return this;
    }

    public EventList<T> ReplaceWhole(IEnumerable<T> items)
    {
        // Copied first: the items may come from this very list.
        T[] successors = [.. items];
        // Clears innerList directly, as this class's Clear would send a Remove event before
        // ReplaceWhole.
        innerList.Clear();
        innerList.AddRange(successors);
        // The index carries the new length: putting 2 items in place of 5 reports 2.
        CallOnChange(SeqEventType.ReplaceWhole, Count, items);
        return this;
    }

    /// <summary>Replaces the first equal item and answers true; appends the new one when there is none.</summary>
    public bool Replace(T item, T newItem)
    {
        if (!Contains(item))
        {
            Append(newItem);
            // Append has already reported a newly added item with its place, so handlers get two
            // Add events: for a list of 3, index 3 and then -1.
            CallOnChange(SeqEventType.Add, -1, newItem);
            return false;
        }
        innerList.Replace(item, newItem);
        CallOnChange(SeqEventType.Replace, -1, newItem);
        return true;
    }

    public void Clear()
    {
        innerList.Clear();
        // The null obj tells this from a removal by predicate, which also has -1 but passes a
        // number.
        CallOnChange(SeqEventType.Remove, -1, null);
    }

    public bool Remove(T item)
    {
        // The place is looked up first because the event needs it; without a match nothing is
        // reported.
        var index = IndexOf(item);
        if (index < 0)
            return false;
        innerList.RemoveAt(index);
        CallOnChange(SeqEventType.Remove, index, item);
        return true;
    }

    public EventList<T> Remove(Predicate<T> PredRemove)
    {
        var removed = innerList.RemoveAll(PredRemove);
        // The obj is the result of RemoveAll, boxed, and not the removed items. The event comes
        // even when nothing matched.
        CallOnChange(SeqEventType.Remove, -1, removed);
        return this;
    }

    public void RemoveAt(int index)
    {
        if (index >= Count)
            throw new Exception($"RemoveAt : Index {index}is out of range .");
        // Read before the removal, since afterwards this place holds the next item or none.
        var removed = innerList[index];
        innerList.RemoveAt(index);
        CallOnChange(SeqEventType.Remove, index, removed);
    }

    /// <summary>Removes the items that the list contains, or with false those that it doesn't.</summary>
    public EventList<T> Exclude(IList<T> containsSeq, bool contained)
    {
        if (contained)
        {
            var removed = innerList.RemoveAll(containsSeq.Contains);
            // Passes the given list, which may hold items that were never here. With 1, 2, 3, 4
            // and a given 2, 4, 9, the event has index 2 and all three given items.
            CallOnChange(SeqEventType.Exclude, removed, containsSeq);
            return this;
        }
        var leaving = new Seq<T>();
        innerList.RemoveAll(item =>
        {
            var leaves = !containsSeq.Contains(item);
            // Leaving items are collected only for handlers; without any, the list stays empty and
            // the event below reaches nobody. With 1, 2, 3, 4 and a given 2, 4, 9, handlers get
            // index 2 and the items 1 and 3.
            if (leaves && HasCallOnChangeMethods)
                leaving.Add(item);
            return leaves;
        });
        CallOnChange(SeqEventType.Exclude, leaving.Count, leaving);
        return this;
    }

    /// <summary>Removes the first equal item if there is one, else adds the item.</summary>
    public EventList<T> Xor(T item)
    {
        innerList.Xor(item);
        // The event doesn't say whether the item came or went; a handler has to look in the list.
        CallOnChange(SeqEventType.Xor, -1, item);
        return this;
    }

    public EventList<T> Xor(IEnumerable<T> items)
    {
        innerList.Xor(items);
        CallOnChange(SeqEventType.Xor, -1, items);
        return this;
    }

    public EventList<T> Sort(Comparison<T> comp)
    {
        innerList.Sort(comp);
        CallOnChange(SeqEventType.Sort, -1, null);
        return this;
    }

    /// <summary>Sorts by a key. Reports twice.</summary>
    public EventList<T> Sort(Func<T, IComparable> compFn)
    {
        // The key is computed anew for both sides of each comparison, so compFn should be cheap,
        // give the same key throughout and not return null. This call sends the first of the two
        // events.
        Sort((x, y) => compFn(x).CompareTo(compFn(y)));
        CallOnChange(SeqEventType.Sort, -1, null);
        return this;
    }

    /// <summary>Joins the items of the other list to those at the same places.</summary>
    public EventList<T> MergeWith(Func<T, T, T> f, Seq<T> s)
    {
        // Stops at the shorter list and leaves the rest as it was. Each assignment goes through
        // the indexer and reports its own Alter: adding 10, 20 to 1, 2, 3 gives 11, 22, 3 with
        // events for 0 and 1, then the closing one with -1.
        for (var i = 0; i < Count && i < s.Count; i++)
            this[i] = f(this[i], s[i]);
        CallOnChange(SeqEventType.Alter, -1, this);
        return this;
    }

    /// <summary>Converts as many items as the other list is long.</summary>
    public EventList<T> Convert(Func<T, T> f, Seq<T> s) => MergeWith((item, _) => f(item), s);
}
