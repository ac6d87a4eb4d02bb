/// <summary>The way through a resource patch.</summary>
public enum HotPatchStep
{
    Unknow = 0,
    CheckVersion = 1,
    DownloadMd5 = 2,
    CheckMd5 = 3,
    DownloadPatch = 4,
    Finish = 5,
    Error = 6,
}
