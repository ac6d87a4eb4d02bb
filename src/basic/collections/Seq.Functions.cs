using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Brenn.Basic;

// Everything that takes a function: walks, transforms, folds, searches, sorting, and the deferred remover.
public partial class Seq<T>
{
    private List<T>? _doSeqRemover;

    // ---- Walking

    /// <summary>
    /// Calls the action on each element, also on those it appends meanwhile, then removes the elements
    /// that it marked with <see cref="DoSeqRemover_Reg"/>.
    /// </summary>
    public Seq<T> DoSeq(Action<T> action)
    {
        for (var i = 0; i < Count; i++)
            action(this[i]);
        DoSeqRemover_Excute();
        return this;
    }

    /// <summary>With the index too; marked elements stay until <see cref="DoSeqRemover_Excute"/> is called.</summary>
    public Seq<T> DoSeq(Action<T, int> actionWithCount)
    {
        for (var i = 0; i < Count; i++)
            actionWithCount(this[i], i);
        return this;
    }

    public Seq<T> Do(Func<Seq<T>, Seq<T>> SeqFunc) => SeqFunc(Clone);

    public Seq<T> DoX(Func<Seq<T>, Seq<T>> f)
    {
        f(this);
        return this;
    }

    // ---- Transforms that answer a new list

    public Seq<T> Map(Func<T, T> mapFunc) => Map<T>(mapFunc);

    public Seq<ReturnType> Map<ReturnType>(Func<T, ReturnType> mapFn)
    {
        var mapped = new Seq<ReturnType> { Capacity = Count };
        for (var i = 0; i < Count; i++)
            mapped.Add(mapFn(this[i]));
        return mapped;
    }

    public Seq<T> Filter(Predicate<T> predFn)
    {
        var kept = new Seq<T>();
        for (var i = 0; i < Count; i++)
        {
            var item = this[i];
            if (predFn(item))
                kept.Add(item);
        }
        return kept;
    }

    public Seq<T> Remove(Predicate<T> predFn) => Filter(item => !predFn(item));

    public Seq<T> SortBy(Comparison<T> compFn) => Clone.SortByX(compFn);

    public Seq<T> SortBy(Func<T, IComparable> compFn) => Clone.SortByX(compFn);

    /// <summary>The first occurrence of every value.</summary>
    public Seq<T> Unique => new Seq<T>().Append(this);

    public Seq<T> Reversal
    {
        get
        {
            var reversed = Clone;
            reversed.Reverse();
            return reversed;
        }
    }

    public Seq<T> Shuffle
    {
        get
        {
            var mixed = Clone;
            for (var i = 0; i < Count; i++)
                mixed.Swap(i, Random.Range(0, Count));
            return mixed;
        }
    }

    /// <summary>Rotated to the left.</summary>
    public Seq<T> Scroll(int num)
    {
        var rotated = new Seq<T> { Capacity = Count };
        for (var i = 0; i < Count; i++)
            rotated.Add(GetItem((num + i) % Count));
        return rotated;
    }

    public Seq<T> Distinct(Func<T, T> mapFunc) => Map(mapFunc).Unique;

    /// <summary>Groups by the key's text, or by the text of its hash code.</summary>
    public Map<string, Seq<T>> Classify(Func<T, IComparable> classifier, bool hashCodeKey) =>
        Group(classifier, key => hashCodeKey ? key.GetHashCode().ToString() : TextForm.Of(key));

    /// <summary>Folds every group of equal keys into one element, in the order of their first elements.</summary>
    public Seq<T> MergeBy(Func<T, IComparable> classifier, Func<T, T, T> reduceFunc) =>
        Group(classifier, key => key).ValueSeq.Map<T>(group => group.Reduce(reduceFunc));

    private Map<TKey, Seq<T>> Group<TKey>(Func<T, IComparable> classifier, Func<IComparable, TKey> groupOf)
        where TKey : notnull
    {
        var groups = new Map<TKey, Seq<T>>();
        DoSeq(item =>
        {
            var key = classifier(item) ?? throw new NullReferenceException("The classifier answered no key.");
            var name = groupOf(key);
            if (!groups.TryGetValue(name, out var group))
                groups.Add(name, group = []);
            group.Add(item);
        });
        return groups;
    }

    /// <summary>As long as the shorter of the two lists.</summary>
    [OverloadResolutionPriority(1)]
    public Seq<ReturnType> MergeWith<ReturnType>(Func<T, T, ReturnType> f, Seq<T> s) => MergeWith<T, ReturnType>(f, s);

    public Seq<ReturnType> MergeWith<TargetType, ReturnType>(
        Func<T, TargetType, ReturnType> fnAdd2, Seq<TargetType> seqTarget)
    {
        var merged = new Seq<ReturnType>();
        for (var i = 0; i < Count && i < seqTarget.Count; i++)
            merged.Add(fnAdd2(this[i], seqTarget[i]));
        return merged;
    }

    public Seq<ReturnType> MergeWith<TargetType1, TargetType2, ReturnType>(
        Func<T, TargetType1, TargetType2, ReturnType> fnAdd3, Seq<TargetType1> seqTarget1, Seq<TargetType2> seqTarget2)
    {
        var merged = new Seq<ReturnType>();
        for (var i = 0; i < Count && i < seqTarget1.Count && i < seqTarget2.Count; i++)
            merged.Add(fnAdd3(this[i], seqTarget1[i], seqTarget2[i]));
        return merged;
    }

    /// <summary>Full rows only: what is left over at the end is dropped.</summary>
    public Seq<Seq<T>> Partition(int rowLength)
    {
        var rows = new Seq<Seq<T>>();
        var row = new Seq<T>();
        for (var i = 0; i < Count && rowLength != 0;)
        {
            row.Add(this[i]);
            i++;
            if (i % rowLength == 0)
            {
                rows.Add(row);
                row = [];
            }
        }
        return rows;
    }

    // ---- Folds and searches

    public ReturnType Reduce<ReturnType>(Func<ReturnType, T, ReturnType> reduceFunc, ReturnType initValue)
    {
        var result = initValue;
        for (var i = 0; i < Count; i++)
            result = reduceFunc(result, this[i]);
        return result;
    }

    public T Reduce(Func<T, T, T> reduceFunc, T initValue) => Reduce<T>(reduceFunc, initValue);

    public T Reduce(Func<T, T, T> reduceFunc)
    {
        if (IsEmpty)
            throw new Exception("Seq: Cannot apply reduce to a empty array without initValue");
        var result = First;
        for (var i = 1; i < Count; i++)
            result = reduceFunc(result, this[i]);
        return result;
    }

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public ReturnType? FirstMatch<ReturnType>(
        Predicate<T> predFn, Func<T, ReturnType> convertFunc, ReturnType? defaultValue)
    {
        for (var i = 0; i < Count; i++)
        {
            if (predFn(this[i]))
                return convertFunc(this[i])!;
        }
        return defaultValue;
    }

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public T? FirstMatch(Predicate<T> predFn, T? defaultValue) => FirstMatch(predFn, static item => item, defaultValue);

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public ReturnType? LastMatch<ReturnType>(
        Predicate<T> predFn, Func<T, ReturnType> convertFunc, ReturnType? defaultValue)
    {
        for (var i = LastIndex; i >= 0; i--)
        {
            if (predFn(this[i]))
                return convertFunc(this[i])!;
        }
        return defaultValue;
    }

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public T? LastMatch(Predicate<T> predFn, T? defaultValue) => LastMatch(predFn, static item => item, defaultValue);

    /// <summary>The greatest element, the last one among equals.</summary>
    public T? GetMaxBy(Comparison<T> compFn)
    {
        var greatest = FirstOrDefault;
        for (var i = 0; i < Count; i++)
        {
            if (compFn(this[i], greatest!) >= 0)
                greatest = this[i];
        }
        return greatest;
    }

    // ---- Changes in place

    public Seq<T> RemoveX(Predicate<T> predFn)
    {
        RemoveAll(predFn);
        return this;
    }

    public Seq<T> RemoveX(IEnumerable<T> seq) => RemoveX(item => seq.Contains(item));

    public Seq<T> FilterX(Predicate<T> predFn) => RemoveX(item => !predFn(item));

    /// <summary>Elements beyond the length of <paramref name="s"/> stay as they are.</summary>
    public Seq<T> MergeWithX(Func<T, T, T> f, Seq<T> s)
    {
        for (var i = 0; i < Count && i < s.Count; i++)
            this[i] = f(this[i], s[i]);
        return this;
    }

    public Seq<T> SortByX(Comparison<T> compFn)
    {
        QuickSort(compFn, 0, LastIndex);
        return this;
    }

    public Seq<T> SortByX(Func<T, IComparable> compFn) => SortByX((x, y) => compFn(x).CompareTo(compFn(y)));

    /// <summary>Replaces the first equal item; adds the new one when there is none.</summary>
    public Seq<T> Replace(T item, T newItem)
    {
        var index = IndexOf(item);
        return index < 0 ? Append(newItem) : Insert(index, newItem).RemoveItem(item);
    }

    /// <summary>
    /// Sorts from <paramref name="left"/> to <paramref name="right"/>, both included. Written out because the
    /// order that it leaves equal elements in shows, and the platform's sort leaves another.
    /// </summary>
    public void QuickSort(Comparison<T> comparison, int left, int right)
    {
        if (left >= right)
            return;
        var pivot = this[(left + right) >> 1];
        var i = left - 1;
        var j = right + 1;
        while (true)
        {
            do { i++; } while (comparison(this[i], pivot) < 0);
            do { j--; } while (comparison(this[j], pivot) > 0);
            if (i >= j)
                break;
            Swap(i, j);
        }
        QuickSort(comparison, left, i - 1);
        QuickSort(comparison, j + 1, right);
    }

    public void Swap(int indexA, int indexB) => (this[indexA], this[indexB]) = (this[indexB], this[indexA]);

    // ---- Deferred remover: marks elements during a walk, removes them after it

    /// <summary>Marks the value at the index: every element equal to it will go.</summary>
    public void DoSeqRemover_Reg(int i)
    {
        _doSeqRemover ??= new List<T>(Count);
        var item = this[i];
        if (!_doSeqRemover.Contains(item))
            _doSeqRemover.Add(item);
    }

    public void DoSeqRemover_Excute()
    {
        if (_doSeqRemover is { Count: > 0 })
        {
            RemoveX(_doSeqRemover);
            _doSeqRemover.Clear();
        }
    }
}
