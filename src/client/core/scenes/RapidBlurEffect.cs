using Vexa;

/// <summary>Blurs all that its camera shows while it is enabled.</summary>
public class RapidBlurEffect : CameraEffect
{
    private static readonly Shader blur = new("""
        #pragma blend none
        uniform vec2 _Step;
        void main()
        {
            result = texture(_MainTex, uv) * 0.29;
            result += (texture(_MainTex, uv + _Step) + texture(_MainTex, uv - _Step)) * 0.235;
            result += (texture(_MainTex, uv + _Step * 2) + texture(_MainTex, uv - _Step * 2)) * 0.12;
        }
        """);

    /// <summary>How many times the picture is halved first.</summary>
    public int DownSampleNum;

    /// <summary>Distance of the pixels that are mixed.</summary>
    public float BlurSpreadSize;

    public int BlurIterations;

    private readonly Material along = new(blur);
    private readonly Material across = new(blur);
    private RenderTexture? front;
    private RenderTexture? back;

    public override Texture Change(RenderTexture source)
    {
        var (width, height) = (source.Width >> DownSampleNum, source.Height >> DownSampleNum);
        Texture result = source;
        for (var i = 0; i < BlurIterations; i++)
        {
            // Each time the pixels stand further apart; what lies between them was mixed before.
            var distance = (i + 0.5f) * BlurSpreadSize / 2;
            along.SetVector("_Step", new Vector2(distance / width, 0));
            across.SetVector("_Step", new Vector2(0, distance / height));
            RenderTexture.OfSize(ref back, width, height).Cover(result, along);
            RenderTexture.OfSize(ref front, width, height).Cover(back!, across);
            result = front!;
        }
        return result;
    }

    public override void OnDisable()
    {
        base.OnDisable();
        DestroyImmediate(front);
        DestroyImmediate(back);
    }
}
