using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Where pixels lie on something flat that stands in the world, counted from the eye.</summary>
/// <param name="Origin">The first pixel.</param>
/// <param name="Right">From one pixel to the next.</param>
/// <param name="Up">From one row to the next higher one.</param>
internal readonly record struct Board(Vector3 Origin, Vector3 Right, Vector3 Up)
{
    public static Board Of(Canvas canvas, in View view)
    {
        Transform place = canvas.Transform;
        Vector3 origin = place.Position - view.Eye, right = place.Right * (place.Scale.X / canvas.Scale),
            up = place.Up * (place.Scale.Y / canvas.Scale);
        if (canvas.Turntable.OrNull() is not { } sign)
        {
            return new Board(origin, right, up);
        }

        Quaternion turn = view.TurnOf(sign);
        Vector3 axis = sign.Position - view.Eye;
        return new Board(axis + turn.Rotate(origin - axis), turn.Rotate(right), turn.Rotate(up));
    }

    /// <summary>How much of its width is left to whoever looks at it from the side.</summary>
    public float SeenWidth(in View view) =>
        Vector3.Cross(Vector3.Normalize(Right), Vector3.Normalize(view.Camera.IsOrthographic ? view.Forward : Origin)).Length();

    public Vector3 FindPlace(Vector2 pixel) => Origin + (Right * pixel.X) + (Up * pixel.Y);
}
