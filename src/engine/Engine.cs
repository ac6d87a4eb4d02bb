using Vexa.UI;

namespace Vexa;

/// <summary>Runs the frames. One engine a process, all of it on the thread that started it.</summary>
public static class Engine
{
    /// <summary>The current host; null before the start and after the end.</summary>
    public static Host? Host { get; private set; }

    public static void Start(Host host)
    {
        if (Host is not null)
            throw new InvalidOperationException("The engine is running already.");
        Host = host;
    }

    public static void Frame(double seconds) => Frame(seconds, seconds);

    /// <param name="seconds">What this frame is to count for.</param>
    /// <param name="passed">What really passed since the last one.</param>
    public static void Frame(double seconds, double passed)
    {
        Time.Advance(seconds, passed);
        SoundMixer.Advance(seconds);
        Input.Advance();
        Canvas.FitAll();
        EventSystem.Update();
        ParticleSystem.AdvanceAll(Time.DeltaTime);
        FrameSteps.RunStartAndUpdate();
        Routines.Run(endOfFrame: false);
        Tweens.Animate.Update();
        AnimationPlayer.AdvanceAll(Time.DeltaTime);
        Scenes.ContinueLoading();
        FrameSteps.RunLateUpdate();
        Tweens.Animate.LateUpdate();
        Destruction.Run();
        Canvas.FitAll();
        LayoutRebuilder.Run();
        FrameRenderer.Draw();
        Routines.Run(endOfFrame: true);
    }

    /// <summary>Tells the components that the window was minimised or restored.</summary>
    public static void Pause(bool paused) => Tell(c => c.OnPause(paused), nameof(ScriptComponent.OnPause));

    /// <summary>Ends everything: quit steps once, then the objects go with their last steps.</summary>
    public static void Stop()
    {
        if (Host is null)
            return;
        Application.IsQuitting = true;
        Tell(static c => c.OnQuit(), nameof(ScriptComponent.OnQuit));
        Scenes.Reset();
        Routines.Reset();
        Tweens.Animate.Reset();
        AnimationPlayer.Reset();
        SoundMixer.Reset();
        FrameSteps.Reset();
        Destruction.Run();
        EventSystem.Reset();
        InputField.Reset();
        LayoutRebuilder.Reset();
        AssetBundle.Reset();
        Resources.Reset();
        CrashAgent.Reset();
        Application.Reset();
        Time.Reset();
        Gizmos.Reset();
        Input.Reset();
        FrameRenderer.Reset();
        Host = null;
    }

    private static void Tell(Action<ScriptComponent> tell, string stepName)
    {
        foreach (var root in Scenes.AllRoots.ToArray())
        {
            foreach (var transform in root.GetComponentsInChildren<Transform>())
                transform.Owner?.Notify(tell, stepName);
        }
    }
}
