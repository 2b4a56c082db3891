using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Tells whether a limb that still moves gets anywhere: wedged in, it would quiver for ever between its joint and what presses on it.
/// </summary>
internal struct Quiver
{
    /// <summary>Metres.</summary>
    private const float Room = 0.12f;
    private const float Seconds = 2f;

    private Vector3 place;
    private float passed;

    /// <summary>The body has stayed about where it is for a while.</summary>
    public readonly bool IsIdle => passed >= Seconds;

    public void Watch(Vector3 position, float step)
    {
        if (Vector3.DistanceSquared(position, place) > Room * Room)
        {
            (place, passed) = (position, 0f);
        }
        else
        {
            passed += step;
        }
    }
}
