namespace Tarnwick.Game;

/// <summary>How far a head turns.</summary>
public sealed class headRange : ComponentPart<headTrack>
{
    /// <summary>Degrees up and down, and to the sides, for things to look at.</summary>
    public Vector2 rangeAngleX = new(-90f, 90f);
    public Vector2 rangeAngleY = new(-90f, 90f);

    internal bool holds(Vector3 direction, Vector2 upAndDown, Vector2 toTheSides) =>
        isIn(Maths.SignedAngleOnPlane(Transform.Forward, direction, Transform.Right), upAndDown)
        && isIn(Maths.SignedAngleOnPlane(Transform.Forward, direction, Transform.Up), toTheSides);

    private static bool isIn(float angle, Vector2 bounds) => MathF.Abs(angle) <= bounds.Y && angle >= bounds.X;
}
