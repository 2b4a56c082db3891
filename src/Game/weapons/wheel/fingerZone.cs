namespace Tarnwick.Game;

/// <summary>A part of the screen where fingers mean a weapon.</summary>
internal static class fingerZone
{
    /// <summary>In pixels, about the middle of an element.</summary>
    /// <param name="size">In units of its canvas.</param>
    public static Rectangle around(Element centre, Vector2 size)
    {
        Vector3 middle = centre.Transform.ToWorldPoint(new Vector3(centre.Area.Centre, 0f));
        size *= scaleOf(centre);
        return new Rectangle(middle.X - (size.X / 2f), middle.Y - (size.Y / 2f), size.X, size.Y);
    }

    /// <summary>Pixels in a unit of its canvas.</summary>
    public static float scaleOf(Element centre) => centre.Canvas?.Scale ?? 1f;
}
