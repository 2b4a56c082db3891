namespace Tarnwick.Game;

/// <summary>How far things are from the middle of a player's picture.</summary>
internal static class pictureCentre
{
    /// <summary>
    /// Levels tell such distances in pixels of a picture of this height. On a larger screen the same things are near the middle.
    /// </summary>
    internal const float UsualHeight = 720f;

    /// <summary>To the right and up, and the metres in front of the camera.</summary>
    public static Vector3 wayTo(Vector3 place, Camera camera)
    {
        Vector3 seen = camera.ToViewport(place);
        return new Vector3((seen.X - 0.5f) * UsualHeight * camera.Aspect, (seen.Y - 0.5f) * UsualHeight, seen.Z);
    }
}
