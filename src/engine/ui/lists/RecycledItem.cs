namespace Vexa.UI;

/// <summary>An object of a long list, which shows now this entry and now that one.</summary>
[Requires(typeof(RectTransform))]
public abstract class RecycledItem : ScriptComponent
{
    /// <summary>The entry that it shows at present; -1 while it is spare.</summary>
    public int Index { get; internal set; } = -1;

    /// <summary>The name of what it is a copy of.</summary>
    [field: Setting]
    public string Template { get; internal set; } = "";

    /// <summary>True until it is used a second time: the moment to add listeners.</summary>
    public bool IsNew { get; internal set; } = true;

    public RectTransform RectTransform => (RectTransform)Transform;

    internal Action? Resized { get; set; }

    public override void OnRectangleChanged() => Resized?.Invoke();
}
