using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A rectangle by its lower left corner and size.</summary>
public readonly record struct Rectangle(float X, float Y, float Width, float Height)
{
    public Vector2 Centre => new(X + (Width * 0.5f), Y + (Height * 0.5f));

    public bool Contains(Vector2 point) => point.X >= X && point.Y >= Y && point.X < X + Width && point.Y < Y + Height;
}
