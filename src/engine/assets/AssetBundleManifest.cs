namespace Vexa;

/// <summary>Says which other bundles each bundle needs: a text with lines "bundle: first, second".</summary>
public sealed class AssetBundleManifest : EngineObject
{
    private readonly Dictionary<string, string[]> dependencies = new(StringComparer.OrdinalIgnoreCase);

    internal AssetBundleManifest(TextAsset text)
    {
        foreach (var (bundle, needed) in text.Settings)
            dependencies[bundle] = needed.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
    }

    public IEnumerable<string> AllBundles => dependencies.Keys;

    /// <summary>All bundles that a bundle needs, those needed by others among them included; empty for an unknown one.</summary>
    public string[] GetAllDependencies(string bundle)
    {
        var found = new List<string>();
        Collect(bundle, found);
        found.RemoveAll(name => name.Equals(bundle, StringComparison.OrdinalIgnoreCase));
        return [.. found];
    }

    private void Collect(string bundle, List<string> found)
    {
        foreach (var needed in dependencies.GetValueOrDefault(bundle, []))
        {
            if (found.Contains(needed))
                continue;
            found.Add(needed);
            Collect(needed, found);
        }
    }
}
