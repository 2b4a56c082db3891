namespace Tarnwick.Game;

/// <summary>The directions of the world, as somebody finds them on the ground on which he stands.</summary>
internal static class compassRose
{
    /// <summary>Degrees to the right of where he looks.</summary>
    /// <param name="direction">Degrees from north: 90 is east.</param>
    internal static float FindAngle(float direction, Vector3 look, Vector3 up)
    {
        Vector3 north = Vector3.UnitZ.OnPlane(up);
        if (north.LengthSquared() < 0.01f)
        {
            // Up the wall in the north, as if he had walked there.
            north = Rotation.FromTo(Vector3.UnitY, up).Rotate(Vector3.UnitZ);
        }

        // With the head down, east is at the left of whoever looks north.
        return Maths.AngleDifference(Maths.SignedAngleOnPlane(north, look, up), up.Y < -0.5f ? -direction : direction);
    }
}
