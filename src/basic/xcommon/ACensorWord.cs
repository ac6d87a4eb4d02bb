namespace XCommon;

/// <summary>A node in the tree of forbidden words: the path to it spells the beginning of a word.</summary>
public abstract class ACensorWord
{
    /// <summary>A forbidden word ends here.</summary>
    public bool Ending { get; private set; }

    public Dictionary<char, ACensorWord> Words { get; } = [];

    protected abstract ACensorWord Create(char key);

    public void AddWord(string? addWord, int depth)
    {
        if (string.IsNullOrEmpty(addWord) || depth > addWord.Length)
            return;

        var node = this;
        for (var i = depth; i < addWord.Length; i++)
        {
            if (!node.Words.TryGetValue(addWord[i], out var child))
                node.Words.Add(addWord[i], child = node.Create(addWord[i]));
            node = child;
        }
        node.Ending = true;
    }

    /// <summary>False when a forbidden word is met on the one path that the text takes from here.</summary>
    public bool Censor(string? text, int begin, int depth)
    {
        if (string.IsNullOrEmpty(text))
            return false;

        var node = this;
        for (var i = begin + depth; !node.Ending; i++)
        {
            if (i >= text.Length || !node.Words.TryGetValue(text[i], out node))
                return true;
        }
        return false;
    }

    public void Clear() => Words.Clear();
}
