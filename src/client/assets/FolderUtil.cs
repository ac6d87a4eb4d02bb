namespace XKit;

/// <summary>Copies and moves folder trees, as far as the given tests let their folders and files pass.</summary>
public static class FolderUtil
{
    public static void CopyFolder(string srcPath, string tarPath, Func<string, bool>? isFileOk = null, Func<string, bool>? isFolderOk = null)
    {
        if (isFolderOk?.Invoke(srcPath) == false)
            return;
        Directory.CreateDirectory(srcPath);
        // Listed before anything is copied: the target may lie inside the source.
        var folders = new List<string> { srcPath };
        for (var i = 0; i < folders.Count; i++)
            folders.AddRange(Directory.GetDirectories(folders[i]).Where(folder => isFolderOk?.Invoke(folder) != false));
        foreach (var folder in folders)
            CopyFile(folder, Path.Combine(tarPath, Path.GetRelativePath(srcPath, folder)), isFileOk);
    }

    public static void CopyFile(string srcPath, string tarPath, Func<string, bool>? isFileOk = null)
    {
        Directory.CreateDirectory(tarPath);
        foreach (var file in Directory.GetFiles(srcPath))
        {
            if (isFileOk?.Invoke(file) != false)
                File.Copy(file, Path.Combine(tarPath, Path.GetFileName(file)), true);
        }
    }

    /// <summary>How many files and folders stayed behind; -1 when the folder itself doesn't pass.</summary>
    public static int MoveFolder(string srcPath, string tarPath, string? tarExtension, Func<string, bool> isFileOk, Func<string, bool> isFolderOk)
    {
        if (!isFolderOk(srcPath))
            return -1;
        if (!Directory.Exists(srcPath))
            return 0;
        if (!Path.GetRelativePath(srcPath, tarPath).StartsWith("..", StringComparison.Ordinal))
            throw new IOException($"\"{srcPath}\" can not be moved into itself.");
        Directory.CreateDirectory(tarPath);
        var left = 0;
        foreach (var folder in Directory.GetDirectories(srcPath))
        {
            if (MoveFolder(folder, Path.Combine(tarPath, Path.GetFileName(folder)), tarExtension, isFileOk, isFolderOk) == 0)
                Directory.Delete(folder);
            else
                left++;
        }
        return left + MoveFile(srcPath, tarPath, tarExtension, isFileOk);
    }

    /// <summary>Moves the files of one folder and adds the extension to their names, except to those of ".meta" files.</summary>
    public static int MoveFile(string srcPath, string tarPath, string? tarExtension, Func<string, bool> isFileOk)
    {
        var left = 0;
        foreach (var file in Directory.GetFiles(srcPath))
        {
            if (isFileOk(file))
                File.Move(file, Path.Combine(tarPath, Path.GetFileName(file)) + (file.EndsWith(".meta", StringComparison.Ordinal) ? "" : tarExtension), true);
            else
                left++;
        }
        return left;
    }
}
