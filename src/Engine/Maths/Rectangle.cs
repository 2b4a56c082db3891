using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A rectangle by its lower left corner and size.</summary>
public readonly record struct Rectangle(float X, float Y, float Width, float Height)
{
    public Vector2 Centre => new(X + (Width * 0.5f), Y + (Height * 0.5f));

    public bool Contains(Vector2 point) => point.X >= X && point.Y >= Y && point.X < X + Width && point.Y < Y + Height;

    public Rectangle Times(float factor) => new(X * factor, Y * factor, Width * factor, Height * factor);

    /// <summary>Smaller by a distance on every side.</summary>
    public Rectangle Inset(Vector2 by) => new(X + by.X, Y + by.Y, Width - (by.X * 2f), Height - (by.Y * 2f));

    /// <summary>What both cover; with a size of 0 when they don't touch.</summary>
    public Rectangle Intersect(Rectangle other)
    {
        float left = MathF.Max(X, other.X), bottom = MathF.Max(Y, other.Y);
        float right = MathF.Min(X + Width, other.X + other.Width), top = MathF.Min(Y + Height, other.Y + other.Height);
        return new Rectangle(left, bottom, MathF.Max(0f, right - left), MathF.Max(0f, top - bottom));
    }
}
