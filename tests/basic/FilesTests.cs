/*
 * Checks reading, writing, walking and searching of files by Files against a real temporary
 * folder. Each test builds its own small tree below "root" and compares the results with what is
 * on disk.
 */
using System.Text;
using Brenn.Basic;
using Xunit;

namespace Tests;

public sealed class FilesTests : IDisposable
{
    /// <summary>
    /// Ends in a slash because the tests append names to it as plain text.
    /// </summary>
    private readonly string root = Directory.CreateTempSubdirectory("files").FullName + "/";

    public void Dispose() => Directory.Delete(root, true);

    [Fact]
    public void Writing_creates_folders_and_replaces_the_file_alone()
    {
        var path = root + "a/b/text.txt";
        Files.WriteStringIntoFile("its neighbour", path + ".new");
        Files.WriteStringIntoFile("a longer text", path);
        Files.WriteStringIntoFile("é", path);

        // Two bytes are the whole of "é" in UTF-8, so neither a byte order mark nor the tail of
        // the longer text is left.
        Assert.Equal([0xC3, 0xA9], Files.ReadAllBytesIfFileExist(path)!);
        Assert.Equal(["text.txt", "text.txt.new"], Files.GetFilenamesAtDir(root + "a/b/").Order());
    }

    [Fact]
    public void A_failed_write_leaves_the_file_and_nothing_beside_it()
    {
        var path = root + "text.txt";
        Files.WriteStringIntoFile("old", path);
        // A lone surrogate has no UTF-8 form, so encoding fails. The old text must survive, with
        // no half-written file beside it.
        Assert.ThrowsAny<Exception>(() => Files.WriteStringIntoFile("new\uD800", path));

        Assert.Equal("old", Files.ReadStringIfFileExist(path));
        Assert.Equal(["text.txt"], Files.GetFilenamesAtDir(root));
    }

    [Fact]
    public void A_byte_order_mark_wins_over_the_encoding()
    {
        // Encoding.Unicode puts a mark before the text, and that outweighs the UTF8 asked for
        // below.
        File.WriteAllText(root + "marked", "中", Encoding.Unicode);
        Assert.Equal("中", Files.ReadStringIfFileExist(root + "marked", Encoding.UTF8));
        Assert.Equal("", Files.ReadStringIfFileExist(root + "missing"));
        Assert.Null(Files.ReadAllBytesIfFileExist(root + "missing"));
    }

    [Fact]
    public void Walks_visit_a_folder_before_what_is_below_it()
    {
        foreach (var file in new[] { "a/1.txt", "a/b/2.txt", "a/b/c/3.TXT" })
            Files.WriteStringIntoFile("", root + file);

        var folders = new List<string>();
        Files.ForEachDir(root + "a/", folder =>
        {
            folders.Add(folder.Name);
            // Each visit adds a subfolder, yet the walk gives only a, b and c: folders made during
            // it are not visited.
            Directory.CreateDirectory(folder.FullName + "/late");
        });
        Assert.Equal(["a", "b", "c"], folders);

        var files = new List<string>();
        Files.ForEachFile(root + "a/", file => files.Add(file.Name));
        Assert.Equal(["1.txt", "2.txt", "3.TXT"], files);
        // The extension is compared with its case, so 3.TXT is no match.
        Assert.Empty(Files.GetFilenamesAtDirOfExtention(root + "a/b/c/", ".txt"));
    }

    [Fact]
    public void Only_the_search_for_folders_takes_a_path_without_its_last_slash()
    {
        Files.WriteStringIntoFile("", root + "a/ab.txt");
        Files.WriteStringIntoFile("", root + "za.txt");
        Assert.Equal([root + "a"], Files.FindDirByName($" {root}a ", "a"));
        // Without the slash the file search starts one folder higher, in "root", and so finds
        // za.txt too.
        Assert.Equal([root + "za.txt", root + "a/ab.txt"], Files.FindFileByName(root + "a", "a"));
    }
}
