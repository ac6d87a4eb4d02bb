/*
 * Base for effect tests: ships templates as a bundle, instantiates them through the prefab cache
 * and steps time. The bundle lives until Dispose, so a test should ship once, either directly or
 * through Make.
 */
using Vexa;
using XKit;

namespace Tests;

/// <summary>Makes effects from templates in a bundle "fx", as the game does.</summary>
public abstract class EffectTest(RunningClient client) : ScreenTest(client)
{
    private BundleTree? bundles;

    public override void Dispose()
    {
        base.Dispose();
        bundles?.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Ships the template "fx/effect" and what it needs.</summary>
    protected void Ship(string template, params (string Name, string Text)[] assets)
    {
        bundles = new(Client, "bundleresources/fx.ab:", ("fx.ab", [("fx/effect.tree", template), .. assets.Select(static asset => ("fx/" + asset.Name, asset.Text))]));
        // Messages from shipping are dropped, so Complaints starts with what the effect itself
        // logs.
        Client.Log.Clear();
    }

    protected T Make<T>(string template, params (string Name, string Text)[] assets) where T : Component
    {
        Ship(template, assets);
        // The component has to sit on the template's root object.
        return PrefabCacheUtil.CreateObjectFromPrefabPathWithParent("fx/effect", Root).GetComponent<T>()!;
    }

    /// <summary>
    /// The seconds are per frame: 4 frames of 0.25 make one second.
    /// </summary>
    protected void Step(int frames, double seconds) => Client.Host.Step(frames, seconds);

    protected string[] Complaints => [.. Client.Log.Where(static line => !line.StartsWith("Log:", StringComparison.Ordinal))];
}
