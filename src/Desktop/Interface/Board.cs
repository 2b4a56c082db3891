using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Where pixels lie on something flat that stands in the world.</summary>
/// <param name="Origin">The first pixel.</param>
/// <param name="Right">From one pixel to the next.</param>
/// <param name="Up">From one row to the next higher one.</param>
internal readonly record struct Board(Vector3 Origin, Vector3 Right, Vector3 Up)
{
    public static Board Of(Canvas canvas)
    {
        Vector3 origin = canvas.Transform.Position;
        return new Board(
            origin, (canvas.Transform.ToWorldPoint(Vector3.UnitX) - origin) / canvas.Scale,
            (canvas.Transform.ToWorldPoint(Vector3.UnitY) - origin) / canvas.Scale);
    }

    public Vector3 ToWorld(Vector2 pixel) => Origin + (Right * pixel.X) + (Up * pixel.Y);
}
