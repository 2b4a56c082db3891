using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>
/// The same room many times over, each with a player of its own who is at it without end. Tells what one frame of all of them costs.
/// </summary>
internal abstract class ManyRooms : Allowance
{
    private readonly List<Scene> rooms = [];
    private int idle;

    protected ManyRooms(string room, int count)
    {
        for (int i = 0; i < count; i++)
        {
            var scene = new Scene(new SceneOptions { IsDeterministic = true });
            scene.LoadLevel(room);
            rooms.Add(scene);
            scene.Frame(FrameWithStep);
            Begin(scene);
            Wait(scene, 2);
        }
    }

    public override void RunEngine()
    {
        foreach (Scene scene in rooms)
        {
            scene.MakeCurrent();
            Act(scene);
            scene.Frame(FrameWithStep);
        }
    }

    public override void CleanUp()
    {
        // Nothing flies while they reload.
        idle = rooms.Exists(IsBusy) ? 0 : idle + 1;
        if (idle > 200)
        {
            throw new InvalidOperationException("Nobody does anything.");
        }
    }

    /// <summary>Has the player begin.</summary>
    protected abstract void Begin(Scene scene);

    /// <summary>Before each frame.</summary>
    protected virtual void Act(Scene scene) { }

    protected abstract bool IsBusy(Scene scene);

    protected static void Wait(Scene scene, double seconds)
    {
        for (double passed = 0; passed < seconds; passed += FrameWithStep)
        {
            scene.Frame(FrameWithStep);
        }
    }
}
