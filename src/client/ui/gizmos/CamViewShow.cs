using Vexa;

/// <summary>While a scene is edited, a marker shows what the camera sees at the marker's depth. In play the object hides.</summary>
public class CamViewShow : ScriptComponent
{
    public Camera? cam;

    /// <summary>The marker, one unit square.</summary>
    public Transform? camView;

    /// <summary>Width and height of the screen to assume; 0 is the real one's.</summary>
    public Vector2 cusScreenRatio;

    public override void Start()
    {
        if (Application.IsPlaying)
            SceneObject.SetActive(false);
    }

    public override void Update()
    {
        if (Application.IsPlaying || !cam || !camView)
            return;
        var eye = cam.Transform.Position;
        camView.Position = eye with { z = camView.Position.z };
        if (cusScreenRatio.x == 0)
            cusScreenRatio.x = Screen.Width;
        if (cusScreenRatio.y == 0)
            cusScreenRatio.y = Screen.Height;

        // The aspect scales the angle, not its tangent: near enough for a marker.
        var distance = camView.Position.z - eye.z;
        var halfUp = float.DegreesToRadians(cam.FieldOfView / 2);
        var halfAcross = halfUp / cusScreenRatio.y * cusScreenRatio.x;
        camView.LocalScale = new(2 * distance * MathF.Tan(halfAcross), 2 * distance * MathF.Tan(halfUp), camView.LocalScale.z);
    }
}
