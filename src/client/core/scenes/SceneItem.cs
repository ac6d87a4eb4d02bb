namespace XKit;

/// <summary>One entry of the scene stack.</summary>
public class SceneItem(string name)
{
    public string name = name;
}
