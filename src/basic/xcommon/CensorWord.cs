/*
 * Keeps a tree node's character and creates children of the same class.
 */
namespace XCommon;

public class CensorWord(char key) : ACensorWord
{
    public char Key { get; } = key;

    protected override ACensorWord Create(char key) => new CensorWord(key);
}
