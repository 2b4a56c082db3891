using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>Rotations in degrees about the figure's own axes.</summary>
internal static class Turn
{
    public static float Radians(float degrees) => degrees * (MathF.PI / 180);

    /// <summary>Positive bows forward.</summary>
    public static Quaternion Pitch(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitX, Radians(degrees));

    /// <summary>Positive turns toward the figure's own left.</summary>
    public static Quaternion Yaw(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, Radians(degrees));

    /// <summary>Positive leans toward the figure's own right, so that its left side rises.</summary>
    public static Quaternion Roll(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Radians(degrees));

    public static Quaternion Body(float pitch, float yaw, float roll) => Yaw(yaw) * Pitch(pitch) * Roll(roll);

    /// <summary>The same rotation seen in a mirror that swaps left and right.</summary>
    public static Quaternion Mirrored(Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);

    /// <summary>The rotation that carries one direction onto another and keeps the second pair in one half plane.</summary>
    public static Quaternion Between(Vector3 from, Vector3 fromSide, Vector3 to, Vector3 toSide)
    {
        Quaternion a = Frame(from, fromSide);
        Quaternion b = Frame(to, toSide);
        return Quaternion.Normalize(b * Quaternion.Conjugate(a));
    }

    private static Quaternion Frame(Vector3 main, Vector3 side)
    {
        var x = Vector3.Normalize(main);
        var y = Vector3.Normalize(side - (x * Vector3.Dot(side, x)));
        var z = Vector3.Cross(x, y);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }
}
