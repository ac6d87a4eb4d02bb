namespace Vexa;

/// <summary>A scene on its way. <see cref="Progress"/> is 1 exactly when <see cref="IsDone"/> is true.</summary>
public sealed class SceneLoad : IWait
{
    private readonly string file;
    private TreeFile? tree;

    internal SceneLoad(string name, string file)
    {
        Name = name;
        this.file = file;
    }

    public string Name { get; }
    public float Progress { get; private set; }
    public bool IsDone { get; private set; }
    internal IReadOnlyList<SceneObject> Roots { get; private set; } = [];

    /// <summary>One step a frame: read, build. True when the objects are ready to enter the world.</summary>
    internal bool Prepare()
    {
        if (tree is null)
        {
            tree = TreeFile.Read(File.ReadAllText(file), file);
            Progress = 0.3f;
            return false;
        }
        Roots = tree.Build(Resources.Load);
        return true;
    }

    internal void Finish()
    {
        Progress = 1;
        IsDone = true;
    }
}
