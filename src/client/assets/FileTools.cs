using Brenn.Basic;
using Brenn.Logger;
using Vexa;

namespace Brenn.Vexa5.Config;

/// <summary>The folders of the program and its project, each with a final "/", and <see cref="Files"/> under a second name.</summary>
public static class FileTools
{
    public static readonly Log.er Logger = Log.GetLogger("FileTools");

    public static string ERepoPath => Application.DataPath + "/../../";
    public static string ERootPath => Application.DataPath + "/../";
    public static string EVersionPath => Application.DataPath.Replace("Assets", "Versions/");
    public static string ELocalLogPath => Application.DataPath.Replace("Assets", "LocalLog/");
    public static string EAssetPath => Application.DataPath + "/";
    public static string EResourcesPath => Application.DataPath + "/Resources/";
    public static string CachePath => Application.PersistentDataPath + "/";
    public static string StreamingPath => Application.StreamingAssetsPath + "/";

    public static string GetExtention(string path) => Files.GetExtention(path);
    public static string GetFileNameWithoutExtension(string path) => Files.GetFileNameWithoutExtension(path);
    public static bool Exist(string filePath) => Files.Exist(filePath);
    public static DirectoryInfo EnsureFolder(string path) => Files.EnsureFolder(path);
    public static Seq<string> GetFilenamesAtDir(string path) => Files.GetFilenamesAtDir(path);
    public static void ForEachFile(string dirPath, _D_InnerT<FileInfo>? func) => Files.ForEachFile(dirPath, func);
    public static Seq<string> GetFilenamesAtDirOfExtention(string path, string extention) => Files.GetFilenamesAtDirOfExtention(path, extention);
    public static Seq<string> GetFilePathesAtDir(string path) => Files.GetFilePathesAtDir(path);
    public static string? ReadStringIfFileExist(string path) => Files.Exist(path) ? Files.ReadStringIfFileExist(path) : null;
    public static byte[]? ReadAllBytesIfFileExist(string path) => Files.ReadAllBytesIfFileExist(path);
}
