using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Rotations in degrees. A product a * b applies b first. Euler angles turn about z, then x, then y of the parent;
/// positive yaw goes right, positive pitch looks down.
/// </summary>
public static class Rotation
{
    public static Quaternion Euler(float x, float y, float z)
    {
        const float half = Maths.DegreesToRadians * 0.5f;
        (float sinX, float cosX) = MathF.SinCos(x * half);
        (float sinY, float cosY) = MathF.SinCos(y * half);
        (float sinZ, float cosZ) = MathF.SinCos(z * half);
        return new Quaternion(
            (cosY * sinX * cosZ) + (sinY * cosX * sinZ),
            (sinY * cosX * cosZ) - (cosY * sinX * sinZ),
            (cosY * cosX * sinZ) - (sinY * sinX * cosZ),
            (cosY * cosX * cosZ) + (sinY * sinX * sinZ));
    }

    public static Quaternion Euler(Vector3 angles) => Euler(angles.X, angles.Y, angles.Z);

    /// <summary>The Euler angles of a rotation, each in [0, 360).</summary>
    public static Vector3 ToEuler(this Quaternion rotation)
    {
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, rotation);
        Vector3 right = Vector3.Transform(Vector3.UnitX, rotation);
        float flat = MathF.Sqrt((forward.X * forward.X) + (forward.Z * forward.Z));
        float pitch = MathF.Atan2(-forward.Y, flat);
        float yaw, roll;
        if (flat > 1e-4f)
        {
            yaw = MathF.Atan2(forward.X, forward.Z);
            roll = MathF.Atan2(right.Y, Vector3.Transform(Vector3.UnitY, rotation).Y);
        }
        else
        {
            yaw = MathF.Atan2(-right.Z, right.X);
            roll = 0f;
        }

        return new Vector3(ToTurn(pitch), ToTurn(yaw), ToTurn(roll));
    }

    public static Quaternion AngleAxis(float degrees, Vector3 axis) =>
        Quaternion.CreateFromAxisAngle(SafeAxis(axis), degrees * Maths.DegreesToRadians);

    /// <summary>
    /// Faces <paramref name="forward"/> with <paramref name="up"/> as near to up as it can be; zero forward gives no rotation.
    /// </summary>
    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        Vector3 z = forward.Normalized();
        if (z == Vector3.Zero)
        {
            return Quaternion.Identity;
        }

        Vector3 x = Vector3.Cross(up, z).Normalized();
        if (x == Vector3.Zero)
        {
            return FromTo(Vector3.UnitZ, z);
        }

        Vector3 y = Vector3.Cross(z, x);
        return Normalize(Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0f, y.X, y.Y, y.Z, 0f, z.X, z.Y, z.Z, 0f, 0f, 0f, 0f, 1f)));
    }

    public static Quaternion Look(Vector3 forward) => Look(forward, Vector3.UnitY);

    /// <summary>The shortest turn that takes one direction to the other.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        from = from.Normalized();
        to = to.Normalized();
        if (from == Vector3.Zero || to == Vector3.Zero)
        {
            return Quaternion.Identity;
        }

        float dot = Vector3.Dot(from, to);
        if (dot < -0.99999f)
        {
            Vector3 axis = Vector3.Cross(MathF.Abs(from.X) < 0.9f ? Vector3.UnitX : Vector3.UnitY, from);
            return AngleAxis(180f, axis);
        }

        return Normalize(new Quaternion(Vector3.Cross(from, to), 1f + dot));
    }

    /// <summary>Spherical blend the short way, factor clamped to 0..1.</summary>
    public static Quaternion Slerp(Quaternion from, Quaternion to, float factor)
    {
        factor = Maths.Clamp01(factor);
        return factor == 0f ? from : factor == 1f ? to : Quaternion.Slerp(from, to, factor);
    }

    /// <summary>
    /// As <see cref="Slerp(Quaternion, Quaternion, float)"/>, for pictures: a horizon that is level at both ends stays so on the way.
    /// </summary>
    public static Quaternion Slerp(Quaternion from, Quaternion to, float factor, Vector3 up)
    {
        Quaternion blend = Slerp(from, to, factor);
        (float lean, float strength) = LeanOf(blend, up);
        float start = LeanOf(from, up).Degrees, change = Maths.AngleDifference(start, LeanOf(to, up).Degrees);
        return blend * Euler(0f, 0f, Maths.AngleDifference(lean, start + (change * Maths.Clamp01(factor))) * strength);
    }

    /// <summary>Normalised component-wise blend the short way, factor clamped to 0..1.</summary>
    public static Quaternion Lerp(Quaternion from, Quaternion to, float factor) => Quaternion.Lerp(from, to, Maths.Clamp01(factor));

    /// <summary>Turns by at most <paramref name="maxDegrees"/> and lands exactly on the target.</summary>
    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float maxDegrees)
    {
        float angle = Angle(from, to);
        return angle <= maxDegrees || angle == 0f ? to : Slerp(from, to, maxDegrees / angle);
    }

    /// <summary>Turns a direction by at most <paramref name="maxDegrees"/>, keeping its length.</summary>
    public static Vector3 RotateTowards(Vector3 from, Vector3 to, float maxDegrees)
    {
        float angle = Maths.Angle(from, to);
        if (angle <= maxDegrees || angle == 0f)
        {
            return to.Normalized() * from.Length();
        }

        return Vector3.Transform(from, Slerp(Quaternion.Identity, FromTo(from, to), maxDegrees / angle));
    }

    /// <summary>The angle between two rotations in degrees, exact for small angles too.</summary>
    public static float Angle(Quaternion a, Quaternion b)
    {
        Quaternion turn = Quaternion.Conjugate(a) * b;
        float sine = new Vector3(turn.X, turn.Y, turn.Z).Length();
        return 2f * MathF.Atan2(sine, MathF.Abs(turn.W)) * Maths.RadiansToDegrees;
    }

    /// <summary>The turn that takes one rotation to the other the short way: its axis, as long as its angle in radians.</summary>
    public static Vector3 Between(Quaternion from, Quaternion to)
    {
        Quaternion turn = to * Quaternion.Conjugate(from);
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        float sine = axis.Length();
        if (sine < 1e-7f)
        {
            return Vector3.Zero;
        }

        float angle = 2f * MathF.Atan2(sine, MathF.Abs(turn.W));
        return axis * ((turn.W < 0f ? -angle : angle) / sine);
    }

    /// <summary>Length 1; a zero quaternion becomes no rotation.</summary>
    public static Quaternion Normalize(Quaternion rotation)
    {
        float length = rotation.Length();
        return length > 1e-6f ? Quaternion.Multiply(rotation, 1f / length) : Quaternion.Identity;
    }

    public static Quaternion Inverse(this Quaternion rotation) => Quaternion.Conjugate(rotation);

    /// <summary>Turns a vector by this rotation.</summary>
    public static Vector3 Rotate(this Quaternion rotation, Vector3 vector) => Vector3.Transform(vector, rotation);

    /// <summary>How far it leans to its side. Whoever looks straight up or down has no horizon to tell by.</summary>
    private static (float Degrees, float Strength) LeanOf(Quaternion rotation, Vector3 up)
    {
        const float steep = 0.3f;
        float right = Vector3.Dot(rotation.Rotate(Vector3.UnitX), up), upright = Vector3.Dot(rotation.Rotate(Vector3.UnitY), up);
        float strength = Maths.Clamp01(MathF.Sqrt((right * right) + (upright * upright)) / steep);
        return (MathF.Atan2(right, upright) * Maths.RadiansToDegrees * strength, strength);
    }

    private static float ToTurn(float radians)
    {
        float degrees = radians * Maths.RadiansToDegrees;
        degrees = degrees < 0f ? degrees + 360f : degrees;
        return degrees >= 360f ? 0f : degrees;
    }

    private static Vector3 SafeAxis(Vector3 axis)
    {
        axis = axis.Normalized();
        return axis == Vector3.Zero ? Vector3.UnitY : axis;
    }
}
