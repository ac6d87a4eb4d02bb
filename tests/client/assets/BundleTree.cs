/*
 * Builds zip archives as bundles inside the client's shipped files, with a manifest beside them,
 * and has the client list and initialise them. Disposing ends the assets module, deletes the same
 * files and lists again, so the next test finds the tree as it was.
 */
using System.IO.Compression;
using Vexa;
using XKit;

namespace Tests;

/// <summary>A small tree of bundles in the shipped files, open until it is disposed, when it is gone again.</summary>
public sealed class BundleTree : IDisposable
{
    private readonly RunningClient client;

    public BundleTree(RunningClient client, string manifest, params (string Bundle, (string Name, string Text)[] Files)[] bundles)
    {
        this.client = client;
        Write("android", ("AssetBundleManifest.manifest", manifest));
        foreach (var (bundle, files) in bundles)
            Write("bundleresources/" + bundle, files);
        // The files must be written and listed before the bundle module is initialised over them.
        Refresh();
        AssetBundleUtil.Init();
    }

    private void Write(string path, params (string Name, string Text)[] files)
    {
        using var stream = new MemoryStream();
        // The archive has a scope of its own because a zip's directory is written when it is
        // disposed; reading the stream earlier would give a broken file.
        using (var archive = new ZipArchive(stream, ZipArchiveMode.Create))
        {
            foreach (var (name, text) in files)
            {
                // An archive being created allows one open entry at a time, so the writer is
                // disposed in each round.
                using var writer = new StreamWriter(archive.CreateEntry(name).Open(), System.Text.Encoding.Latin1);
                writer.Write(text);
            }
        }
        client.Write("android/" + path, stream.ToArray());
    }

    private void Refresh()
    {
        client.WriteResourceList();
        VersionMgr.Ins.RemoveDownloadCache(true);
    }

    public void Dispose()
    {
        AssetsModule.Ins.OnExitGame();
        File.Delete(Application.StreamingAssetsPath + "/android/android");
        Directory.Delete(Application.StreamingAssetsPath + "/android/bundleresources", true);
        Refresh();
    }
}
