namespace Tarnwick.Engine;

/// <summary>The one order in which a frame happens.</summary>
public sealed partial class Scene
{
    private bool isInFrame;

    /// <summary>Draws the frame. Null without a window.</summary>
    public Action? Draw { get; set; }

    /// <summary>Lives through one frame of the given real length.</summary>
    public void Frame(double realSeconds)
    {
        MakeCurrent();
        isInFrame = true;
        Time.BeginFrame(realSeconds);
        Input.Sample(realSeconds);
        Callbacks.StartWaiting();

        while (Time.BeginStep())
        {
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
        Animation.Pose();
        Callbacks.RunAfterFrame();
        Audio.Advance(realSeconds);
        Draw?.Invoke();
        Routines.RunEndOfFrame();
        DestroyDue();
        Callbacks.Sweep();
        Settings.Save();
        isInFrame = false;
        LoadWaitingLevel();
    }
}
