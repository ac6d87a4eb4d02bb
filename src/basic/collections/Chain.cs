namespace Brenn.Basic;

/// <summary>A linked list with a cursor. Chains of one item type share their spare nodes, so they live on one thread.</summary>
public class Chain<T>
{
    private ChainNode<T>? iterator;

    public int Count { get; private set; }
    public ChainNode<T>? Head { get; private set; }
    public ChainNode<T>? Tail { get; private set; }

    // ---- The cursor. It is on no node once its node was removed.

    public bool IteratorIsNull() => iterator == null;

    public T? Current => iterator == null ? default : iterator.val;

    public bool MoveHead()
    {
        iterator = Head;
        return iterator != null;
    }

    /// <summary>Answers whether the cursor is on a node afterwards.</summary>
    public bool MoveNext()
    {
        iterator = iterator?.next;
        return iterator != null;
    }

    /// <summary>Removes the cursor's node and moves the cursor on.</summary>
    public void RemoveCurrent()
    {
        var current = iterator;
        MoveNext();
        RemoveX(current);
    }

    /// <summary>Puts the cursor on the item when it is here.</summary>
    public bool Contains(T v)
    {
        for (var node = Head; node != null; node = node.next)
        {
            if (EqualityComparer<T>.Default.Equals(node.val, v))
            {
                iterator = node;
                return true;
            }
        }
        return false;
    }

    /// <summary>Leaves the cursor on the item found, or on the last node.</summary>
    public T? FirstMatch(Predicate<T> predFn) => FirstMatch(predFn, static item => item);

    /// <inheritdoc cref="FirstMatch(Predicate{T})"/>
    public ReturnType? FirstMatch<ReturnType>(Predicate<T> predFn, Func<T, ReturnType> convertFunc)
    {
        for (var node = Head; node != null; node = node.next)
        {
            iterator = node;
            if (predFn(node.val!))
                return convertFunc(node.val!);
        }
        return default;
    }

    /// <summary>The action may remove the item that it is given.</summary>
    public void DoChain(Action<T> action)
    {
        // A removed node leads on to the spare nodes, not to the rest of the chain.
        for (var node = Head; node?.chain == this;)
        {
            var next = node.next;
            action(node.val!);
            node = node.chain == this ? node.next : next;
        }
    }

    // ---- Changing

    public void Add(T val) => Link(val, Tail, null);

    public void AddAtFirst(T val) => Link(val, null, Head);

    public T? PopFirst() => Pop(Head);

    public T? PopBack() => Pop(Tail);

    public void RemoveX(Predicate<T> _Pre)
    {
        for (var node = Head; node != null;)
        {
            var next = node.next;
            if (_Pre(node.val!))
                RemoveX(node);
            node = next;
        }
    }

    /// <summary>Ignores a node that isn't in this chain.</summary>
    public void RemoveX(ChainNode<T>? chainNode)
    {
        if (chainNode?.chain != this)
            return;

        if (chainNode.pre == null)
            Head = chainNode.next;
        else
            chainNode.pre.next = chainNode.next;
        if (chainNode.next == null)
            Tail = chainNode.pre;
        else
            chainNode.next.pre = chainNode.pre;
        Count--;
        if (iterator == chainNode)
            iterator = null;
        ChainNode<T>.Destroy(chainNode);
    }

    /// <summary>Lets the nodes go, so that a chain that was long once doesn't hold on to its memory.</summary>
    public void Clear()
    {
        while (Head is { } node)
        {
            Head = node.next;
            (node.chain, node.next, node.pre) = (null, null, null);
        }
        Tail = iterator = null;
        Count = 0;
    }

    private void Link(T val, ChainNode<T>? pre, ChainNode<T>? next)
    {
        var node = ChainNode<T>.Create();
        (node.chain, node.val, node.pre, node.next) = (this, val, pre, next);
        if (pre == null)
            Head = node;
        else
            pre.next = node;
        if (next == null)
            Tail = node;
        else
            next.pre = node;
        Count++;
    }

    private T? Pop(ChainNode<T>? node)
    {
        if (node == null)
            return default;
        var val = node.val;
        RemoveX(node);
        return val;
    }
}
