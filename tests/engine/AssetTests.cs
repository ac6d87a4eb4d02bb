/*
 * Checks how assets are read from pictures, zipped bundles and the resources folder, and what
 * happens with content that cannot be read. Bundles are built in memory by Bundle, with Picture
 * supplying a small PNG, and then opened through AssetBundle as a program would do. The tests
 * cover lookup by name and type, references from one bundle into another, unloading, damaged
 * archives, circular references and paths that lead out of the folder.
 */
using System.IO.Compression;
using System.Text;
using Vexa;
using Xunit;

namespace Tests;

public class AssetTests : TestWorld
{
    /// <summary>Two pixels: red below, half transparent blue above.</summary>
    private static byte[] Picture()
    {
        // Pixels holds four bytes per pixel, starting with the lowest row, so the first four are
        // the red one below.
        var texture = new Texture(1, 2);
        new byte[] { 255, 0, 0, 255, 0, 0, 255, 128 }.CopyTo(texture.Pixels, 0);
        return texture.EncodeToPng();
    }

    private static byte[] Bundle(params (string Name, byte[] Content)[] files)
    {
        using var stream = new MemoryStream();
        // The archive writes its list of files only when disposed, so this block must end before
        // the bytes are taken. That also closes the stream, but ToArray still works on a closed
        // MemoryStream.
        using (var archive = new ZipArchive(stream, ZipArchiveMode.Create))
        {
            foreach (var (name, content) in files)
            {
                // An archive being created allows one open entry at a time; this one closes at the
                // end of each round.
                using var entry = archive.CreateEntry(name).Open();
                entry.Write(content);
            }
        }
        return stream.ToArray();
    }

    [Fact]
    public void Pictures_keep_their_rows_and_opacity()
    {
        var texture = Texture.FromImage(Picture());
        Assert.Equal((1, 2), (texture.Width, texture.Height));
        Assert.Equal(new Color32(255, 0, 0), (Color32)texture.GetPixel(0, 0));
        Assert.Equal(new Color32(0, 0, 255, 128), (Color32)texture.GetPixel(0, 1));
        Assert.False(texture.LoadImage([1, 2, 3]));
        // After a failed load the texture may look different, but its size and its pixel array
        // must still agree.
        Assert.True(texture.Width > 0 && texture.Pixels.Length == texture.Width * texture.Height * 4);
    }

    [Fact]
    public void A_bundle_gives_its_assets_by_name_and_type()
    {
        // The text beside the picture carries the sprite's pivot and border. This bundle stays
        // loaded because the tree in the other one refers to its picture, in different letter
        // case.
        var art = AssetBundle.LoadFromMemory(Bundle(("ui/Panel.png", Picture()), ("ui/Panel.png.txt", "pivot: 0, 1\nborder: 1, 2, 3, 4"u8.ToArray())))!;
        var windows = AssetBundle.LoadFromMemory(Bundle(
            ("windows/Mail.tree", "- Mail\n  SpriteRenderer\n    sprite: ui/panel.png"u8.ToArray()),
            ("windows/look.material", "shader: windows/look\n_Tint: #ff0000"u8.ToArray()),
            ("windows/look.shader", "uniform vec4 _Tint;\nvoid main() { result = _Tint; }"u8.ToArray())))!;
        var sprite = art.LoadAsset<Sprite>("panel")!;
        Assert.Equal((new Vector2(0, 1), new Vector4(1, 2, 3, 4)), (sprite.Pivot, sprite.Border));
        var template = windows.LoadAsset<SceneObject>("MAIL")!;
        Assert.Same(sprite, template.GetComponent<SpriteRenderer>()!.Sprite);
        Assert.Equal(Color.Red, windows.LoadAsset<Material>("look")!.GetColor("_Tint"));
        Assert.Equal(3, windows.LoadAllAssets().Length);
        // A name that exists under another type is answered with null, just like an unknown name.
        Assert.True(windows.LoadAsset<AudioClip>("mail") is null && windows.LoadAsset<SceneObject>("letter") is null);

        art.Unload(withAssets: true);
        // The variables still hold their references; == counts an unloaded object as null, which a
        // check with "is null" would not.
        Assert.True(sprite == null && template.GetComponent<SpriteRenderer>()!.Sprite == null && art == null);
    }

    [Fact]
    public void What_is_no_bundle_opens_as_nothing()
    {
        Assert.Null(AssetBundle.LoadFromMemory(Encoding.UTF8.GetBytes("no archive")));
        Assert.Null(AssetBundle.LoadFromMemory(null));
        Assert.Null(AssetBundle.LoadFromFile("/nowhere/at.all"));
        // The closing record of a zip takes 22 bytes and the entry's header before it 46 plus 5
        // for the name a.txt. The 73rd byte from the end is thus the first of that header, and
        // flipping it spoils its signature.
        var broken = Bundle(("a.txt", "text"u8.ToArray()));
        // The list of files stands at the end.
        broken[^73] ^= 0xff;
        Assert.Null(AssetBundle.LoadFromMemory(broken));
    }

    [Fact]
    public void A_bundle_reaches_neither_itself_in_circles_nor_other_files_of_the_machine()
    {
        var bundle = AssetBundle.LoadFromMemory(Bundle(
            ("a.tree", "- A\n  - B\n    from: b"u8.ToArray()), ("b.tree", "- B\n  - A\n    from: a"u8.ToArray())))!;
        Assert.Null(bundle.LoadAsset<SceneObject>("a"));
        Application.DataPath = Directory.CreateTempSubdirectory().FullName;
        Directory.CreateDirectory(Resources.PathOf(""));
        File.WriteAllText(Resources.PathOf("in.txt"), "");
        // This file really exists outside the folder, so a null below comes from the path being
        // refused and not from a missing file.
        File.WriteAllText(Resources.PathOf("../out.txt"), "");
        Assert.True(Resources.Load<TextAsset>("in.txt"));
        Assert.Null(Resources.Load<TextAsset>("../out.txt"));
        Assert.Null(Resources.Load<TextAsset>(Application.DataPath + "/out.txt"));
    }

    [Fact]
    public void The_manifest_follows_dependencies_in_circles()
    {
        var bundle = AssetBundle.LoadFromMemory(Bundle(("AssetBundleManifest.manifest", "a.ab: b.ab\nb.ab: c.ab, a.ab"u8.ToArray())))!;
        var manifest = bundle.LoadAsset<AssetBundleManifest>("AssetBundleManifest")!;
        // From a the search goes to b, then c, and back to a, which must neither loop nor be
        // listed as its own dependency. The name is found in any letter case.
        Assert.Equal(["b.ab", "c.ab"], manifest.GetAllDependencies("A.ab"));
        Assert.Empty(manifest.GetAllDependencies("x.ab"));
    }
}
