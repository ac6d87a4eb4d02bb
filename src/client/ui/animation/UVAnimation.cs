using Vexa;

/// <summary>A flip-book: shows the cells of a mesh's texture one after another, row by row from the top left.</summary>
public class UVAnimation : ScriptComponent
{
    public enum EndType
    {
        Once,
        Loop,
        FixedTime,
    }

    /// <summary>Columns and rows.</summary>
    public int xNum = 2;
    public int yNum = 2;

    /// <summary>The first and the last cell that is played; beyond the grid's last cell comes its first.</summary>
    public int startAt;
    public int endAt;

    /// <summary>Frames a second.</summary>
    public float speed = 30;
    public EndType endType;

    /// <summary>Seconds, for <see cref="EndType.FixedTime"/>.</summary>
    public float lifeTime = 1;

    private float nowTime;
    private Material? material;
    [Transient] public bool active;
    private int nowFrame;

    public override void OnEnable() => Reset();

    /// <summary>Plays from the first cell.</summary>
    public void Reset()
    {
        (nowTime, nowFrame, active) = (0, 0, true);
        material = GetComponent<MeshRenderer>()?.Material;
        if (material && HasCells)
            material.MainTextureScale = new(1f / xNum, 1f / yNum);
        SetAnimationFrame(0);
    }

    public void Clear() => Reset();

    public void Play() => active = true;

    public void Stop() => active = false;

    private bool HasCells => xNum * yNum >= 1;

    public void SetAnimationFrame(int frame)
    {
        var count = endAt - startAt + 1;
        if (!HasCells || count < 1 || !material)
            return;
        var (row, column) = Math.DivRem((startAt + frame % count) % (xNum * yNum), xNum);
        material.MainTextureOffset = new((float)column / xNum, (float)(yNum - 1 - row) / yNum);
    }

    public override void Update()
    {
        if (!active)
            return;
        nowTime += Time.DeltaTime;
        // Once goes by the frame that is shown, so a slow update can carry it past its last cell.
        if (endType == EndType.FixedTime ? nowTime > lifeTime : endType == EndType.Once && nowFrame >= endAt - startAt)
            Stop();
        else if ((int)(nowTime * speed) is var frame && frame > nowFrame)
            SetAnimationFrame(nowFrame = frame);
    }
}
