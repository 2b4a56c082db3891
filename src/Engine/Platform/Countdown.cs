namespace Tarnwick.Engine;

/// <summary>Calls once after so many frames, also while the game is paused, and removes its object.</summary>
internal sealed class Countdown : Component
{
    public int Frames { get; set; }

    public Action? Passed { get; set; }

    public static void Start(Scene scene, int frames, Action passed)
    {
        SceneObject item = scene.Create("Countdown");
        item.KeepBetweenLevels = true;
        item.Add<Countdown>(countdown =>
        {
            countdown.Frames = frames;
            countdown.Passed = passed;
        });
    }

    protected internal override void OnFrame()
    {
        if (--Frames <= 0)
        {
            Enabled = false;
            Object.Destroy();
            Passed?.Invoke();
        }
    }
}
