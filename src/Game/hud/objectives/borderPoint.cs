namespace Tarnwick.Game;

/// <summary>
/// Where something that is out of view lies at the border of a part of the screen or of a round map. Places count from the middle; those of
/// things behind the camera come from <see cref="overlayPoint.Offset"/>, which leads to their side.
/// </summary>
public readonly record struct borderPoint(Vector2 place, bool isAtBorder)
{
    /// <summary>The point itself, or where the way to it leaves the rectangle.</summary>
    public static borderPoint InRectangle(Vector2 point, Vector2 halfSize) =>
        MathF.Abs(point.X) < halfSize.X && MathF.Abs(point.Y) < halfSize.Y ? new(point, false) : new(OnRectangle(point, halfSize), true);

    /// <summary>The point itself, or where the way to it leaves the circle.</summary>
    public static borderPoint InCircle(Vector2 point, float radius) =>
        point.LengthSquared() < radius * radius ? new(point, false) : new(point * (radius / point.Length()), true);

    /// <summary>
    /// Where the way from the middle to the point, or on beyond it, meets the rectangle. What is exactly behind lies below.
    /// </summary>
    public static Vector2 OnRectangle(Vector2 point, Vector2 halfSize)
    {
        float reach = MathF.Max(MathF.Abs(point.X) / MathF.Max(halfSize.X, 1e-3f), MathF.Abs(point.Y) / MathF.Max(halfSize.Y, 1e-3f));
        return reach > 1e-6f && float.IsFinite(reach) ? point / reach : new Vector2(0f, -halfSize.Y);
    }

    /// <summary>
    /// The way to something that is out of view, for an arrow: up is ahead of a player's eyes and down is behind, however high it is, and
    /// whether the camera looks over the shoulder or from the ceiling.
    /// </summary>
    /// <param name="way">In the world.</param>
    /// <param name="right">The right of the camera.</param>
    /// <param name="up">That of the player.</param>
    public static Vector2 Bearing(Vector3 way, Vector3 right, Vector3 up) =>
        new(Vector3.Dot(way, right), Vector3.Dot(way, Vector3.Cross(right, up)));

    /// <summary>The turn of an arrow at this place that points up when it isn't turned, so that it points away from the middle.</summary>
    public static Vector3 TurnOfArrow(Vector2 place) =>
        new(0f, 0f, (MathF.Atan2(place.Y, place.X) * Maths.RadiansToDegrees) - 90f);
}
