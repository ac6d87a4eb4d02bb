using Vexa;

/// <summary>Blurs all that its camera shows while it is enabled.</summary>
public class RapidBlurEffect : ScriptComponent
{
    public int DownSampleNum;
    public float BlurSpreadSize;
    public int BlurIterations;
}
