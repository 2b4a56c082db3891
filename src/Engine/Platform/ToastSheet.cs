namespace Tarnwick.Engine;

/// <summary>Takes its toast away after so many real seconds, or when its view ended with a level and the next one has views.</summary>
internal sealed class ToastSheet : Component
{
    private readonly List<Camera> views = [];
    private double left;
    private Action? showAnew;

    public void Begin(double seconds, Action anew) => (left, showAnew) = (seconds, anew);

    public void End()
    {
        Enabled = false;
        Object.Destroy();
    }

    protected internal override void OnFrame()
    {
        left -= Scene.Interface.FrameSeconds;
        bool isLost = !Get<Canvas>()!.Camera.IsAlive() && HasViews();
        if (left <= 0.0 || isLost)
        {
            End();
        }

        // Without a view it would lie over the whole screen, where only one of two players finds it.
        if (left > 0.0 && isLost)
        {
            showAnew?.Invoke();
        }
    }

    private bool HasViews()
    {
        views.Clear();
        Scene.Rendering.FindViews(views);
        bool any = views.Count > 0;
        views.Clear();
        return any;
    }
}
