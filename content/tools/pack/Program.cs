// Packs the game's sources: pack <content folder> <shipped tree> <content server's tree>
// The server's tree is one version newer: what lies in "update" takes the place of the files of the same names.
// Nothing happens while the sources are those of the last time.
using System.Text.Json.Nodes;
using Pack;
using Vexa;
using XKit;

if (args is not [var content, var shipped, var server])
{
    Console.Error.WriteLine("pack <content folder> <shipped tree> <content server's tree>");
    return 2;
}

var sources = new SourceFiles(content);
var mark = Path.Combine(shipped, "packed");
if (File.Exists(mark) && File.ReadAllText(mark) == sources.Mark)
    return 0;

foreach (var tree in (string[])[shipped, server])
{
    if (Directory.Exists(tree))
        Directory.Delete(tree, true);
    Directory.CreateDirectory(tree);
}
foreach (var file in (string[])[ConstMgr.FILE_NAME, CryptoUtil.KeyFile])
    File.Copy(Path.Combine(content, file), Path.Combine(shipped, file));
// The cipher finds its key where the client does.
Application.StreamingAssetsPath = Path.GetFullPath(shipped);

var build = JsonNode.Parse(File.ReadAllText(Path.Combine(content, ConstMgr.FILE_NAME)))!;
var (code, version) = ((int)build["appCode"]!, (int)build["hotfixCode"]!);
GameTree.Write(sources.Shipped, Path.Combine(shipped, FileLoaderUtil.PathNameAndroid), code, version);
GameTree.Write(sources.Updated, Path.Combine(server, FileLoaderUtil.PathNameAndroid), code, version + 1);
File.WriteAllText(mark, sources.Mark);
return 0;
