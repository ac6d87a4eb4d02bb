using Vexa;

namespace XKit;

/// <summary>On every pooled instance: where it belongs.</summary>
public class PoolItemObject : ScriptComponent
{
    /// <summary>The template path of its pool.</summary>
    public string poolItemName = "";

    /// <summary>It lies idle in its pool.</summary>
    public bool isPooled;
}
