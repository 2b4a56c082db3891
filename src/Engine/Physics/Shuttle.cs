using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Moves its object softly there and back again, for ever. What stands on it rides along; before somebody who stays in the way it turns
/// back.
/// </summary>
[Order(-30)]
public sealed class Shuttle : Component
{
    private Mover? mover;
    private Vector3? start;
    private float pace = 1f;

    /// <summary>From where the object stands to the far end, as seen from its parent.</summary>
    public Vector3 Way { get; set; } = new(0f, 3f, 0f);

    /// <summary>One way takes so long.</summary>
    public float Seconds { get; set; } = 4f;

    /// <summary>Waits so long at each end.</summary>
    public float Rest { get; set; } = 1f;

    /// <summary>Seconds since it last set out from the start.</summary>
    [NotLevelData]
    public float Progress { get; private set; }

    /// <summary>Goes on from there instead of from the start. Only before it begins.</summary>
    public void BeginAt(float progress)
    {
        start ??= Transform.LocalPosition;
        Progress = progress;
        Transform.LocalPosition = PlaceAt(progress);
    }

    protected internal override string? FindGap(NameScope level) => LeftBehind.Find(Transform, level) ?? base.FindGap(level);

    protected internal override void OnStart()
    {
        start ??= Transform.LocalPosition;
        mover = Mover.Of(Object);
        if (Progress != 0f)
        {
            mover.FindLoad();
        }
    }

    protected internal override void OnStep()
    {
        float next = Maths.Repeat(Progress + (Time.Delta * pace), 2f * (Seconds + Rest));
        if (mover!.MoveTo(PlaceAt(next)))
        {
            Progress = next;
        }
        else if (mover.IsStuck)
        {
            pace = -pace;
        }
    }

    private Vector3 PlaceAt(float progress)
    {
        float away = progress < Seconds + Rest ? progress / Seconds : 1f - ((progress - Seconds - Rest) / Seconds);
        return start.GetValueOrDefault() + (Way * Maths.Ease(away));
    }
}
