/*
 * Keeps destroyed nodes on a static stack linked through next, one stack for each T; Create takes
 * the top one before it allocates. Destroy overwrites next, so read a node's successor before
 * destroying it.
 */
namespace Brenn.Basic;

/// <summary>A node of a <see cref="Chain{T}"/>. Removed ones are used again.</summary>
public class ChainNode<T>
{
    private static ChainNode<T>? cache;

    public T? val;
    public ChainNode<T>? next;
    public ChainNode<T>? pre;

    internal Chain<T>? chain;

    public static ChainNode<T> Create()
    {
        if (cache is not { } node)
            return new ChainNode<T>();
        cache = node.next;
        node.next = null;
        return node;
    }

    public static void Destroy(ChainNode<T> cn)
    {
        (cn.chain, cn.val, cn.pre) = (null, default, null);
        cn.next = cache;
        cache = cn;
    }
}
