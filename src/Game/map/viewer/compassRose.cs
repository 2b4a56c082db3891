namespace Tarnwick.Game;

/// <summary>
/// The directions of the world, as somebody finds them on the ground on which he stands: as if its plan were bent round him, down a wall or
/// over the side of a small planet. Whatever shows directions in one player's picture asks here, so that all say the same.
/// </summary>
internal sealed class compassRose
{
    /// <summary>On a wall the world has no sides. Whoever stands about there shall not see it flip.</summary>
    private const float HangsOver = -0.2f;
    private const float StandsAgain = -0.1f;

    /// <summary>
    /// Whoever stands on his head sees the land from below: east is at the left of whoever looks north.
    /// </summary>
    internal bool isHeadDown { get; private set; }

    /// <summary>How the plan lies for him: z is north, and x is east.</summary>
    internal Quaternion turn { get; private set; } = Quaternion.Identity;

    /// <param name="up">Away from his ground.</param>
    internal void stand(Vector3 up)
    {
        isHeadDown = up.Y < (isHeadDown ? StandsAgain : HangsOver);
        turn = Rotation.FromTo(isHeadDown ? -Vector3.UnitY : Vector3.UnitY, up);
    }

    /// <summary>A way along his ground, on the plan: east and north.</summary>
    internal Vector2 flatten(Vector3 way)
    {
        Vector3 flat = Quaternion.Conjugate(turn).Rotate(way);
        return new Vector2(flat.X, flat.Z);
    }

    /// <summary>Where a way leads on the plan, clockwise from north.</summary>
    internal float directionOf(Vector3 way)
    {
        Vector2 flat = flatten(way);
        return MathF.Atan2(flat.X, flat.Y) * Maths.RadiansToDegrees;
    }

    /// <summary>Degrees to the right of where he looks.</summary>
    /// <param name="direction">Degrees from north: 90 is east.</param>
    internal float findAngle(float direction, Vector3 look)
    {
        float angle = Maths.AngleDifference(directionOf(look), direction);
        return isHeadDown ? -angle : angle;
    }
}
