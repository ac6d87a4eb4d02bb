namespace Brenn.Basic;

/// <summary>A set of integers from 0 on: a <see cref="Hash{TValue}"/> in which every key is its own value.</summary>
public class Set : Hash<int>
{
    public void Add(int key) => SetVal(key, key);
}
