namespace Vexa;

/// <summary>Fades everything on its object and below, lends it a material, and says whether it can be used.</summary>
public class CanvasGroup : ScriptComponent
{
    [Setting] private float alpha = 1;
    [Setting] private Material? material;

    /// <summary>Whether buttons and other controls in the group answer.</summary>
    public bool Interactable = true;

    /// <summary>Whether the pointer can hit anything in the group.</summary>
    public bool BlocksRaycasts = true;

    public float Alpha { get => alpha; set => Set(ref alpha, value); }

    /// <summary>For all in the group that have none of their own.</summary>
    public Material? Material { get => material; set => Set(ref material, value); }

    /// <summary>Whether all groups around an object let its controls answer.</summary>
    internal static bool AllowsUse(Component component)
    {
        for (var t = component.Transform; t is not null; t = t.Parent)
        {
            if (t.GetComponent<CanvasGroup>() is { IsActiveAndEnabled: true, Interactable: false })
                return false;
        }
        return true;
    }
}
