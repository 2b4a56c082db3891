using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Where pixels lie on something flat that stands in the world.</summary>
/// <param name="Origin">The first pixel.</param>
/// <param name="Right">From one pixel to the next.</param>
/// <param name="Up">From one row to the next higher one.</param>
internal readonly record struct Board(Vector3 Origin, Vector3 Right, Vector3 Up)
{
    public static Board Of(Canvas canvas, in View view)
    {
        Vector3 origin = canvas.Transform.Position;
        Vector3 right = (canvas.Transform.ToWorldPoint(Vector3.UnitX) - origin) / canvas.Scale;
        Vector3 up = (canvas.Transform.ToWorldPoint(Vector3.UnitY) - origin) / canvas.Scale;
        if (canvas.Turntable.OrNull() is not { } sign)
        {
            return new Board(origin, right, up);
        }

        Quaternion turn = view.TurnOf(sign);
        return new Board(sign.Position + turn.Rotate(origin - sign.Position), turn.Rotate(right), turn.Rotate(up));
    }

    public Vector3 ToWorld(Vector2 pixel) => Origin + (Right * pixel.X) + (Up * pixel.Y);
}
