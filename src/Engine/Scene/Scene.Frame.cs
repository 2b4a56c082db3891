namespace Tarnwick.Engine;

/// <summary>The one order in which a frame happens.</summary>
public sealed partial class Scene
{
    /// <summary>A frame is under way.</summary>
    private bool isBusy;

    /// <summary>Draws the frame. Null without a window.</summary>
    public Action? Draw { get; set; }

    /// <summary>Lives through one frame of the given real length.</summary>
    public void Frame(double realSeconds)
    {
        MakeCurrent();
        isBusy = true;
        realSeconds = Time.BeginFrame(realSeconds);
        Input.Sample(realSeconds);
        Callbacks.StartWaiting();

        while (Time.BeginStep())
        {
            Physics.BeginStep();
            Callbacks.StartWaiting();
            Callbacks.RunStep();
            Animation.Step();
            Physics.Simulate();
            Physics.DeliverNotices();
            Time.EndStep();
        }

        Time.EndSteps();
        Physics.SmoothPoses();
        Interface.DispatchPointers(realSeconds);
        Callbacks.StartWaiting();
        Callbacks.RunFrame();
        Routines.RunDue();

        // What woke in this frame is ready before anybody sees it.
        Callbacks.StartWaiting();
        Animation.WritePoses();
        Callbacks.RunAfterFrame();
        Audio.Advance(realSeconds);
        Draw?.Invoke();
        Routines.RunEndOfFrame();
        Deaths.HappenWhereDue();
        Callbacks.Sweep();
        Settings.Save();
        isBusy = false;
        LoadWaitingLevel();
    }
}
