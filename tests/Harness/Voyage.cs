using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Moves its object as a ferry, a lift or a turntable does, from the first step on that it is told to go.</summary>
[Order(-30)]
public sealed class Voyage : Component
{
    private Mover? mover;
    private Vector3 start;
    private Quaternion turned;
    private float time;

    /// <summary>Where it is after so many seconds, and how far it has turned, both seen from its start.</summary>
    public Func<float, (Vector3 Way, Quaternion Turn)>? Course { get; set; }

    protected internal override void OnStart()
    {
        mover = Mover.Of(Object);
        (start, turned) = (Transform.LocalPosition, Transform.LocalRotation);
    }

    protected internal override void OnStep()
    {
        if (Course != null)
        {
            (Vector3 way, Quaternion turn) = Course(time + Time.StepLength);
            if (mover!.MoveTo(start + way, turn * turned))
            {
                time += Time.StepLength;
            }
        }
    }
}
