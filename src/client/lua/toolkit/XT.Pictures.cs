using Brenn.Basic;
using Brenn.Vexa5;
using Vexa;
using Vexa.UI;
using XCommon;

namespace XKit;

// What texts, pictures, materials, sounds and lines show; pictures as files.
public partial class XT
{
    public static void SetText(Text t, string text) => Existing(t).Content = text;
    public static void SetSkaldText(SkaldUIText t, string text) => Existing(t).Content = text;

    /// <summary>For the scripts that still call it.</summary>
    public static void SetIDText(uint id, string text)
    {
    }

    // ---- Pictures. Without a path or bytes they are cleared.

    public static void SetImage(Image image, string? path) =>
        Existing(image).Sprite = string.IsNullOrEmpty(path) ? null : ImageUtil.GetInstance().GetSpriteByPath(path);

    public static void SetImageFromBytes(Image image, byte[]? bData) =>
        Existing(image).Sprite = bData is not { Length: > 0 } ? null : ImageUtil.GetInstance().CreateSprite(bData);

    public static void SetImageFromBase64(Image image, string? base64) =>
        SetImageFromBytes(image, string.IsNullOrEmpty(base64) ? null : base64.FromBase64());

    /// <summary>Shows a picture from the web, at once or when it has arrived.</summary>
    public static void SetWebImage(Image? image, string? uri)
    {
        if (!image)
            return;
        if (!string.IsNullOrEmpty(uri))
        {
            WebAssetsModule.Instance.SetWebImage(image, uri);
            return;
        }
        WebAssetsModule.Instance.StopWaiting(image);
        image.Sprite = null;
    }

    /// <summary>Fetches a picture from the web ahead of use.</summary>
    public static void CacheWebImage(string? uri)
    {
        if (!string.IsNullOrEmpty(uri))
            WebAssetsModule.Instance.CacheWebImage(uri);
    }

    public static void SetRawImage(RawImage image, string? path) =>
        Existing(image).Texture = string.IsNullOrEmpty(path) ? null : ImageUtil.GetInstance().GetTexutreByPath(path);

    public static void SetSpriteRendererImage(SpriteRenderer? renderer, string? path)
    {
        if (renderer)
            renderer.Sprite = string.IsNullOrEmpty(path) ? null : ImageUtil.GetInstance().GetSpriteByPath(path);
        else
            EngineLog.Error("spRender == null; path: " + path);
    }

    /// <summary>Without a path the material stays.</summary>
    public static void SetImageMaterial(Image image, string? materialPath)
    {
        Existing(image);
        if (!string.IsNullOrEmpty(materialPath))
            image.Material = ImageUtil.GetInstance().GetMaterialByPath(materialPath);
    }

    public static void SetObjMaterialHexColor(SceneObject obj, string hex)
    {
        if (Existing(obj).GetComponent<MeshRenderer>() is not { } renderer)
            LogMgr.LogError("no meshrenderer component");
        else if (renderer.Material is not { } material)
            LogMgr.LogError("no contain matetial");
        else
            material.SetColor("_SkyTint", ExternColor.hexToColor(hex));
    }

    public static void SetOutLineColor(Outline line, Color color) => Existing(line).Color = color;

    /// <summary>Plays the clip at a path.</summary>
    public static void SetAudioSource(AudioSource audio, string? path)
    {
        Existing(audio).Clip = string.IsNullOrEmpty(path) ? null : PrefabCacheUtil.GetAssetsFromMapWithT<AudioClip>(path);
        if (!string.IsNullOrEmpty(path))
            audio.Play();
    }

    // ---- Pictures of what cameras see, and pictures as files

    /// <summary>Hands over what a camera sees at the end of this frame; the receiver destroys the texture.</summary>
    /// <param name="cam">It draws into the picture, not onto the screen, until then.</param>
    /// <param name="w">Width of the whole picture in pixels.</param>
    /// <param name="h">Its height.</param>
    /// <param name="action">Gets the texture.</param>
    /// <param name="rect">The part that is wanted; all zeros for everything.</param>
    public static void Screenshot(Camera cam, int w, int h, Action<Texture>? action, Rect rect)
    {
        Existing(cam);
        var target = new RenderTexture(w, h);
        cam.TargetTexture = target;
        if (rect == default)
            rect = new(0, 0, w, h);
        GameInitObject.Ins.StartRoutine(GameInitObject.InvokeRoutine(new WaitForEndOfFrame(), null, Capture));

        void Capture()
        {
            Texture picture;
            try
            {
                // Another shot of this frame may have taken the camera since.
                cam.TargetTexture = target;
                cam.Render();
                RenderTexture.Active = target;
                picture = new Texture((int)rect.width, (int)rect.height);
                picture.ReadPixels(rect, 0, 0);
            }
            finally
            {
                cam.TargetTexture = RenderTexture.Active = null;
                EngineObject.Destroy(target);
            }
            MakeOpaque(picture);
            if (action is null)
                EngineObject.Destroy(picture);
            else
                action(picture);
        }
    }

    private static void MakeOpaque(Texture picture)
    {
        for (var alpha = 3; alpha < picture.Pixels.Length; alpha += 4)
            picture.Pixels[alpha] = byte.MaxValue;
        picture.Changed();
    }

    /// <summary>Writes a PNG file into the game's own folder and gives its path.</summary>
    public static string CacheTexture(Texture texture, string name)
    {
        Directory.CreateDirectory(Application.PersistentDataPath);
        var path = CombinPath(Application.PersistentDataPath, name + ".png");
        File.WriteAllBytes(path, GetTextureToBytes(texture));
        XCommon.Log.Debug("[CacheTexture] : " + path);
        return path;
    }

    /// <summary>The same, and the phone's gallery is told of it.</summary>
    public static void SaveTexture(Texture texture, string name) => AndroidHelper.Call("scanFile", CacheTexture(texture, name));

    public static byte[] GetTextureToBytes(Texture texture) => Existing(texture).EncodeToPng();
    public static string GetTextureToBase64(Texture texture) => GetTextureToBytes(texture).ToBase64();

    // ---- Lines

    /// <param name="line">The line.</param>
    /// <param name="worldSpace">Whether the points are places in the world or count from the object.</param>
    /// <param name="pos">Its points.</param>
    /// <param name="alpha">Opacity at places along the line, from 0 to 1.</param>
    /// <param name="color">Colours, likewise.</param>
    public static void SetLineRender(LineRenderer line, bool worldSpace, Vector3[] pos, Map<float, float>? alpha, Map<float, Color>? color)
    {
        Existing(line).UseWorldSpace = worldSpace;
        line.PositionCount = pos.Length;
        for (var i = 0; i < pos.Length; i++)
            line.SetPosition(i, pos[i]);
        var gradient = new Gradient();
        gradient.SetKeys(
            [.. (color ?? []).Select(static key => new GradientColorKey(key.Value, key.Key))],
            [.. (alpha ?? []).Select(static key => new GradientAlphaKey(key.Value, key.Key))]);
        line.ColorGradient = gradient;
    }
}
