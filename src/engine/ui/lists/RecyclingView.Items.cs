namespace Vexa.UI;

// How items come, get their size, and go.
public abstract partial class RecyclingView<TItem>
{
    [Setting] private List<SceneObject> templates = [];
    private readonly ItemPool<TItem> pool;

    /// <summary>Null where the provider gave none, so that it isn't asked in every frame.</summary>
    private readonly Dictionary<int, TItem?> shown = [];
    private readonly HashSet<int> outdated = [];
    private Func<int, TItem?>? provide;
    private int? providing;
    private TItem? taken;

    private protected RecyclingView() => pool = new(FollowSize);

    private protected Dictionary<int, TItem?>.KeyCollection ShownIndices => shown.Keys;

    /// <summary>What an item is likely to measure along the list.</summary>
    private protected float TemplateLength => templates is [{ IsDestroyed: false, Transform: RectTransform first }, ..] ? LengthOf(first) : 100;

    public override void Awake()
    {
        templates.ForEach(SwitchOff);
        // The copy of a list has brought that one's items along.
        for (var i = Content && provide is null ? Content.ChildCount - 1 : -1; i >= 0; i--)
        {
            if (Content!.GetChild(i).GetComponent<TItem>() is { Template.Length: > 0 } stray)
                DestroyImmediate(stray.SceneObject);
        }
    }

    /// <summary>Offers an object, by its name, as what items are copies of. One that stands in the scene is switched off.</summary>
    public void AddTemplate(SceneObject template)
    {
        templates.Add(template);
        SwitchOff(template);
    }

    /// <summary>For the provider: a spare or a new item of a template, by default of the first.</summary>
    public TItem Take(string? template = null)
    {
        if (providing is not { } index || taken is not null)
            throw new InvalidOperationException($"\"{Name}\" gives one item to each call of its provider, and none otherwise.");
        foreach (var candidate in templates)
        {
            if (!candidate || template is not null && candidate.Name != template)
                continue;
            taken = pool.Take(candidate, Content!);
            taken.Index = index;
            Prepare(taken);
            return taken;
        }
        throw new ArgumentException($"\"{Name}\" has no template \"{template}\".");
    }

    /// <summary>The item of an entry; null while that is out of view.</summary>
    public TItem? GetItem(int index) => shown.GetValueOrDefault(index) is { IsDestroyed: false } item ? item : null;

    /// <summary>Has an entry provided anew, if it is in view.</summary>
    public void Refresh(int index)
    {
        if (!shown.ContainsKey(index))
            return;
        outdated.Add(index);
        Fill();
    }

    public void RefreshAll()
    {
        foreach (var index in shown.Keys)
            outdated.Add(index);
        Fill();
    }

    /// <summary>Tells an item what its kind knows of its index: before the provider gets it, and when the slots have changed.</summary>
    private protected virtual void Prepare(TItem item)
    {
    }

    /// <summary>An item has found its length.</summary>
    private protected virtual void Measured(TItem item, float length)
    {
    }

    private protected void Show(int index)
    {
        if (shown.ContainsKey(index) && !outdated.Contains(index))
            return;
        // Returned last, so taken first: a refreshed entry keeps its object.
        Hide(index);
        providing = index;
        var given = index < Count ? Guard.Get(this, index, static (view, index) => view.provide!(index), "Provider", fallback: null) : null;
        var item = taken;
        (providing, taken) = (null, null);
        if (!ReferenceEquals(given, item))
        {
            pool.Return(item);
            item = null;
        }
        shown[index] = item;
        if (item)
            Fit(item);
    }

    private protected void Hide(int index)
    {
        outdated.Remove(index);
        if (shown.Remove(index, out var item))
            pool.Return(item);
    }

    /// <summary>To be called before slots are forgotten.</summary>
    private protected void HideAll()
    {
        if (providing is not null)
            throw new InvalidOperationException($"\"{Name}\" can not start anew from inside its provider.");
        HideWhere(static (_, _) => true);
    }

    private void HideWhere(Func<RecyclingView<TItem>, int, bool> goes)
    {
        foreach (var index in shown.Keys)
        {
            if (goes(this, index))
                Hide(index);
        }
    }

    private void FitAll()
    {
        needsFitting = false;
        foreach (var item in shown.Values)
        {
            // The entry of an outdated one may be gone.
            if (!item || outdated.Contains(item.Index))
                continue;
            Prepare(item);
            Fit(item);
        }
    }

    /// <summary>Gives an item its breadth, and learns the length that it has with that.</summary>
    private void Fit(TItem item)
    {
        var (slot, rect) = (SlotOf(item.Index), item.RectTransform);
        LayoutRebuilder.Place(rect, Across, PaddingBefore(Across) + slot.Side, slot.Breadth);
        LayoutRebuilder.ForceRebuildLayoutImmediate(rect);
        Measured(item, LengthOf(rect));
    }

    /// <summary>The others make room at once, since this may be the frame's layout, which comes after the list's own step.</summary>
    private void FollowSize(TItem item)
    {
        if (filling || item.Index < 0 || IsDestroyed)
            return;
        Measured(item, LengthOf(item.RectTransform));
        PlaceAll();
        needsFilling = true;
    }

    /// <summary>Never 0: there would be no end of items in view.</summary>
    private float LengthOf(RectTransform rect) => MathF.Max(1, rect.Rect.Size[(int)direction]);

    private static void SwitchOff(SceneObject template)
    {
        if (template && template.Scene is not null)
            template.SetActive(false);
    }
}
