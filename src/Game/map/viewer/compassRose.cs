namespace Tarnwick.Game;

/// <summary>The directions of the world, as somebody finds them on the ground on which he stands.</summary>
internal static class compassRose
{
    /// <summary>With the head down, east is at the left of whoever looks north.</summary>
    private const float HeadDown = -0.5f;

    /// <summary>Degrees to the right of where he looks.</summary>
    /// <param name="direction">Degrees from north: 90 is east.</param>
    internal static float FindAngle(float direction, Vector3 look, Vector3 up) =>
        Maths.AngleDifference(Maths.SignedAngleOnPlane(FindNorth(up), look, up), up.Y < HeadDown ? -direction : direction);

    /// <summary>How the world lies for him: z is north, and x is east.</summary>
    internal static Quaternion FindTurn(Vector3 up) => Rotation.Look(FindNorth(up), up.Y < HeadDown ? -up : up);

    private static Vector3 FindNorth(Vector3 up)
    {
        Vector3 north = Vector3.UnitZ.OnPlane(up);

        // Up the wall in the north, as if he had walked there.
        return north.LengthSquared() < 0.01f ? Rotation.FromTo(Vector3.UnitY, up).Rotate(Vector3.UnitZ) : north;
    }
}
