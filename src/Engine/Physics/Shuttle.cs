using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Moves its object softly there and back again, for ever. What stands on it rides along; it waits for whoever can't give way.</summary>
[Order(-30)]
public sealed class Shuttle : Component
{
    private Mover? mover;
    private Vector3 start;
    private float time;

    /// <summary>From where the object stands to the far end, as seen from its parent.</summary>
    public Vector3 Way { get; set; } = new(0f, 3f, 0f);

    /// <summary>One way takes so long.</summary>
    public float Seconds { get; set; } = 4f;

    /// <summary>Waits so long at each end.</summary>
    public float Rest { get; set; } = 1f;

    protected internal override void OnStart()
    {
        start = Transform.LocalPosition;
        mover = Mover.Of(Object);
    }

    protected internal override void OnStep()
    {
        float next = Maths.Repeat(time + Time.Delta, 2f * (Seconds + Rest));
        float away = next < Seconds + Rest ? next / Seconds : 1f - ((next - Seconds - Rest) / Seconds);
        if (mover!.MoveTo(start + (Way * Maths.Ease(away)), Transform.LocalRotation))
        {
            time = next;
        }
    }
}
