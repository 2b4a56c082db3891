namespace Tarnwick.Engine;

/// <summary>Calls once after so many real seconds, also while the game is paused, and removes its object.</summary>
internal sealed class Countdown : Component
{
    private double left;

    private Action? passed;

    public static void Start(Scene scene, double seconds, Action passed)
    {
        SceneObject item = scene.Create("Countdown");
        item.KeepBetweenLevels = true;
        item.Add<Countdown>(countdown => (countdown.left, countdown.passed) = (seconds, passed));
    }

    protected internal override void OnFrame()
    {
        left -= Scene.Interface.FrameSeconds;
        if (left <= 0.0)
        {
            Enabled = false;
            Object.Destroy();
            passed?.Invoke();
        }
    }
}
