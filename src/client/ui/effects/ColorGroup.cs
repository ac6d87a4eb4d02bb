using Vexa;
using Vexa.UI;
using XKit;

/// <summary>
/// Tints, fades and blends every picture on its object and below. A switch or value that was changed shows after the frame.
/// </summary>
public class ColorGroup : ScriptComponent
{
    /// <summary>One picture of the group.</summary>
    public class ColorItem
    {
        private readonly SpriteRenderer? sr;
        private readonly Graphic? gp;

        public ColorItem(SceneObject obj, SpriteRenderer? sr, Graphic? gp)
        {
            (Obj, this.sr, this.gp) = (obj, sr, sr is null ? gp : null);
            SelfCol = OriCol = sr is not null ? sr.Color : gp!.Color;
        }

        public SceneObject Obj { get; }

        /// <summary>What the group gave it last, without the blend.</summary>
        public Color SelfCol { get; set; }

        /// <summary>What it had when it was collected.</summary>
        public Color OriCol { get; }

        public void SetAlpha(float a)
        {
            if (!Exists())
                return;
            var color = sr ? sr.Color : gp!.Color;
            color.a = OriCol.a * a;
            Show(SelfCol = color);
        }

        public void SetColor(Color c)
        {
            if (Exists())
                Show(SelfCol = c);
        }

        public void BlendColor(Color b) => Show(Blend(SelfCol, b));

        public void Reset() => Show(OriCol);

        private bool Exists()
        {
            if (sr || gp)
                return true;
            LogMgr.LogError("no sriteRenderer and Graphic!");
            return false;
        }

        private void Show(Color color)
        {
            if (sr)
                sr.Color = color;
            else if (gp)
                gp.Color = color;
        }
    }

    /// <summary>One layer of colour over the group.</summary>
    [Setting]
    public class MaskColor
    {
        public Color color;
        private Color _color;

        /// <summary>Lays this layer over a colour.</summary>
        public Color BlndColor(Color c)
        {
            _color = color;
            return Blend(c, color);
        }

        public bool IsChanged() => _color != color;

        public void ResetChange() => _color = Color.Clear;
    }

    public bool isAlpha;
    public bool isColor;
    public bool isBlend;

    /// <summary>The layers are blended instead of the single colour.</summary>
    public bool multiBlend;

    private bool _isAlpha;
    private bool _isColor;
    private bool _isBlend;

    /// <summary>Objects that are left out.</summary>
    public List<SceneObject> filterObjs = [];

    public float alpha = 1;
    private float _alpha;
    public Color color = Color.White;
    private Color _color;
    public Color blendColor;
    private Color _blendColor;
    public List<MaskColor> mask = [];
    private List<ColorItem> arr = [];

    private static Color Blend(Color under, Color over) => under * (1 - over.a) + over * over.a;

    public override void OnEnable() => CollectChildrens();

    public override void LateUpdate()
    {
        CheckOnOff();
        CheckValue();
    }

    /// <summary>In a developer's tool the pictures get their own colours back.</summary>
    public override void OnDisable()
    {
        if (Application.IsPlaying)
            return;
        (alpha, color, blendColor) = (1, Color.White, Color.Clear);
        mask.ForEach(static layer => layer.ResetChange());
        ResetChildrens();
    }

    /// <summary>Looks for the pictures anew; each counts with the colour that it has now.</summary>
    public void CollectChildrens()
    {
        var renderers = SceneObject.GetComponentsInChildren<SpriteRenderer>(true);
        var graphics = SceneObject.GetComponentsInChildren<Graphic>(true);
        ResetChildrens();
        arr = [];
        foreach (var renderer in renderers)
            Collect(renderer, renderer, null);
        foreach (var graphic in graphics)
            Collect(graphic, null, graphic);
        _alpha = -1;
        _color = _blendColor = Color.Clear;
        mask.Clear();
    }

    private void Collect(Component picture, SpriteRenderer? renderer, Graphic? graphic)
    {
        if (!filterObjs.Contains(picture.SceneObject))
            arr.Add(new ColorItem(picture.SceneObject, renderer, graphic));
    }

    /// <summary>Gives every picture the colour back that it was collected with.</summary>
    public void ResetChildrens() => arr.ForEach(static item => item.Reset());

    /// <summary>Leaves out every picture on an object and below, and nothing else.</summary>
    public void ResetFilterObjs(Transform? root)
    {
        filterObjs.Clear();
        if (root)
        {
            filterObjs.AddRange(root.GetComponentsInChildren<SpriteRenderer>(true).Select(static r => r.SceneObject));
            filterObjs.AddRange(root.GetComponentsInChildren<Graphic>(true).Select(static g => g.SceneObject));
        }
        CollectChildrens();
    }

    /// <summary>Sets one layer and shows it at once; the layers below it are made when missing.</summary>
    public void SetMask(Color maskColor, int pos)
    {
        if (!multiBlend)
            return;
        while (mask.Count <= pos)
            mask.Add(new MaskColor());
        mask[pos].color = maskColor;
        BlendAll(FoldMask());
    }

    /// <summary>Follows the switches.</summary>
    public void CheckOnOff()
    {
        if (isAlpha != _isAlpha)
        {
            _isAlpha = isAlpha;
            if (isAlpha)
                _alpha = -1;
            else
                arr.ForEach(static item => item.SetAlpha(1));
        }
        if (isColor != _isColor)
        {
            _isColor = isColor;
            if (isColor)
            {
                _color = Color.Clear;
            }
            else
            {
                var blend = !isBlend ? Color.Clear : multiBlend ? FoldMask() : blendColor;
                arr.ForEach(static item => item.SetColor(item.OriCol));
                BlendAll(blend);
            }
        }
        if (isBlend != _isBlend)
        {
            _isBlend = isBlend;
            if (isBlend)
            {
                _blendColor = Color.Clear;
                mask.ForEach(static layer => layer.ResetChange());
            }
            else
            {
                BlendAll(Color.Clear);
            }
        }
    }

    /// <summary>Follows the values of what is switched on. A colour that comes with a new alpha wins over it.</summary>
    public void CheckValue()
    {
        if (isAlpha && _alpha != alpha)
        {
            _alpha = alpha;
            foreach (var item in arr)
                item.SetAlpha(alpha);
        }
        var recoloured = isColor && _color != color;
        if (recoloured)
        {
            _color = color;
            foreach (var item in arr)
                item.SetColor(color);
        }
        if (!isBlend)
            return;
        if (multiBlend)
        {
            if (recoloured || mask.Exists(static layer => layer.IsChanged()))
                BlendAll(FoldMask());
        }
        else if (recoloured || _blendColor != blendColor)
        {
            _blendColor = blendColor;
            BlendAll(blendColor);
        }
    }

    private Color FoldMask()
    {
        var folded = Color.Clear;
        foreach (var layer in mask)
            folded = layer.BlndColor(folded);
        return folded;
    }

    private void BlendAll(Color blend)
    {
        foreach (var item in arr)
            item.BlendColor(blend);
    }
}
