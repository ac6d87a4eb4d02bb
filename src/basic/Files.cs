using System.Text;

namespace Brenn.Basic;

/// <summary>
/// Whole files and folder trees, with "/" between the parts of a path. The path of a folder ends with "/":
/// "a/b/" is the folder b, "a/b" a file in the folder a. Folders are created when they are asked for.
/// </summary>
public static class Files
{
    public const char PathSeparator = '/';

    public static string GetExtention(string path) => Path.GetExtension(path);

    public static string GetFileNameWithoutExtension(string path) => Path.GetFileNameWithoutExtension(path);

    public static DirectoryInfo EnsureFolder(string path) => Directory.CreateDirectory(Path.GetDirectoryName(path)!);

    public static Seq<string> GetFilenamesAtDir(string path) =>
        new(EnsureFolder(path).GetFiles().Select(file => file.Name));

    public static Seq<string> GetFilenamesAtDirOfExtention(string path, string extention) =>
        GetFilenamesAtDir(path).Filter(name => GetExtention(name) == extention);

    public static Seq<string> GetFilePathesAtDir(string path) =>
        new(EnsureFolder(path).GetFiles().Select(file => file.FullName));

    /// <summary>The folder first, then depth first all below it.</summary>
    public static void ForEachDir(string dirPath, _D_InnerT<DirectoryInfo>? func)
    {
        if (func == null)
            return;

        var folder = EnsureFolder(dirPath);
        var subfolders = folder.GetDirectories();
        func(folder);
        foreach (var subfolder in subfolders)
            ForEachDir(subfolder.FullName + PathSeparator, func);
    }

    /// <summary>The folder's own files first, then those below it.</summary>
    public static void ForEachFile(string dirPath, _D_InnerT<FileInfo>? func)
    {
        if (func == null)
            return;

        var folder = EnsureFolder(dirPath);
        var files = folder.GetFiles();
        var subfolders = folder.GetDirectories();
        foreach (var file in files)
            func(file);
        foreach (var subfolder in subfolders)
            ForEachFile(subfolder.FullName + PathSeparator, func);
    }

    /// <summary>Full paths of the folders whose name contains the token. Here the path needs no "/" at its end.</summary>
    public static Seq<string> FindDirByName(string dirPath, string token)
    {
        dirPath = dirPath.Trim();
        if (dirPath[^1] != PathSeparator)
            dirPath += PathSeparator;

        var found = new Seq<string>();
        ForEachDir(dirPath, folder =>
        {
            if (folder.Name.Contains(token))
                found.Add(folder.FullName);
        });
        return found;
    }

    /// <summary>Full paths of the files whose name contains the token.</summary>
    public static Seq<string> FindFileByName(string dirPath, string token)
    {
        var found = new Seq<string>();
        ForEachFile(dirPath, file =>
        {
            if (file.Name.Contains(token))
                found.Add(file.FullName);
        });
        return found;
    }

    public static void WriteStringIntoFile(string code, string path) =>
        Write(path, fresh => File.WriteAllText(fresh, code));

    public static void WriteBytesIntoFile(byte[] data, string path) =>
        Write(path, fresh => File.WriteAllBytes(fresh, data));

    /// <summary>The text, or "" without the file. A byte-order mark in the file wins over the encoding.</summary>
    public static string ReadStringIfFileExist(string path, Encoding? encoding = null) =>
        Exist(path) ? File.ReadAllText(path, encoding ?? Encoding.UTF8) : "";

    public static byte[]? ReadAllBytesIfFileExist(string path) => Exist(path) ? File.ReadAllBytes(path) : null;

    public static bool Exist(string? file_path) => File.Exists(file_path);

    public static bool DirExist(string? dir_path) => Directory.Exists(dir_path);

    /// <summary>Writes beside the file and renames, so that a sudden end never leaves half a file.</summary>
    private static void Write(string path, Action<string> write)
    {
        // Any fixed name could be that of another file.
        var fresh = Path.Combine(EnsureFolder(path).FullName, $".{Guid.NewGuid():N}.new");
        try
        {
            write(fresh);
            File.Move(fresh, path, overwrite: true);
        }
        catch
        {
            File.Delete(fresh);
            throw;
        }
    }
}
