/*
 * Carries tagged children round a sun, each about its own up axis. OnCreate gathers their
 * transforms and restores saved poses, OnStart gets a Mover for each, and OnStep moves those still
 * alive. Without a living sun they are not moved.
 */
namespace Tarnwick.Game;

/// <summary>Everything below it with the tag "moving" goes round the sun.</summary>
[Order(-30)]
public sealed class solarSystem : Component, ISavedProgress
{
    public SceneObject? sun;

    /// <summary>Degrees a second.</summary>
    public float speed;

    /// <summary>Near planets go round faster; at 20 metres it is <see cref="speed"/>.</summary>
    public bool useDistance;

    private readonly List<Transform> moving = [];
    private readonly List<Mover> planets = [];

    protected override string? FindGap(NameScope level) => speed == 0f ? "stands still without a `speed`" : null;

    /// <summary>Who stands on one has it below his feet again.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        for (int i = 0; i < moving.Count; i++)
        {
            // A destroyed one is skipped but keeps its index, so the names of the others don't
            // shift.
            if (moving[i].IsAlive())
            {
                kept.put($"place {i}", moving[i].Position);
                kept.put($"turn {i}", moving[i].Rotation);
            }
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        for (int i = 0; i < moving.Count; i++)
        {
            if (kept.hasPlace($"place {i}"))
            {
                moving[i].SetPose(kept.vector($"place {i}"), kept.turn($"turn {i}"));
            }
        }
    }

    protected override void OnCreate()
    {
        Object.GetInChildren(moving);
        // Saved names are indexes into this list, so it must be filtered before the restore.
        moving.RemoveAll(item => item.Object.Tag != "moving" || item == Transform);
        savedProgress.restore(this);
    }

    protected override void OnStart() => planets.AddRange(moving.Select(static item => Mover.Of(item.Object)));

    protected override void OnStep()
    {
        if (!sun.IsAlive())
        {
            return;
        }

        Vector3 centre = sun.Transform.Position;
        foreach (Mover planet in planets)
        {
            if (planet.IsAlive())
            {
                Vector3 arm = planet.Transform.Position - centre;
                // With a speed of 10, a planet at 10 metres gets 20 degrees a second and one at 40
                // metres gets 5. Close to the centre the pace stops growing at 100 times `speed`.
                float pace = useDistance ? speed / MathF.Max(arm.Length() / 20f, 0.01f) : speed;
                Quaternion turn = Rotation.AngleAxis(pace * Time.Delta, planet.Transform.Up);
                // Place and rotation get the same turn, so a planet keeps one side towards the
                // sun.
                planet.MoveInWorld(centre + turn.Rotate(arm), turn * planet.Transform.Rotation);
            }
        }
    }
}
