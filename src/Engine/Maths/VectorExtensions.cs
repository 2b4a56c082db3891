using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What the standard vectors lack: the named directions of this world and safe normalising.</summary>
public static class VectorExtensions
{
    extension(Vector3)
    {
        public static Vector3 Up => new(0f, 1f, 0f);
        public static Vector3 Down => new(0f, -1f, 0f);
        public static Vector3 Right => new(1f, 0f, 0f);
        public static Vector3 Left => new(-1f, 0f, 0f);
        public static Vector3 Forward => new(0f, 0f, 1f);
        public static Vector3 Back => new(0f, 0f, -1f);
    }

    /// <summary>The same direction with length 1; zero stays zero.</summary>
    public static Vector3 Normalized(this Vector3 vector)
    {
        float length = vector.Length();
        return length > 1e-5f ? vector / length : Vector3.Zero;
    }

    /// <inheritdoc cref="Normalized(Vector3)"/>
    public static Vector2 Normalized(this Vector2 vector)
    {
        float length = vector.Length();
        return length > 1e-5f ? vector / length : Vector2.Zero;
    }

    public static Vector3 ClampLength(this Vector3 vector, float maxLength)
    {
        float squared = vector.LengthSquared();
        return squared > maxLength * maxLength ? vector * (maxLength / MathF.Sqrt(squared)) : vector;
    }

    /// <summary>The part of the vector that lies in the plane of <paramref name="normal"/>.</summary>
    public static Vector3 OnPlane(this Vector3 vector, Vector3 normal)
    {
        float squared = normal.LengthSquared();
        return squared < 1e-12f ? vector : vector - (normal * (Vector3.Dot(vector, normal) / squared));
    }

    /// <summary>The part of the vector along <paramref name="direction"/>.</summary>
    public static Vector3 Along(this Vector3 vector, Vector3 direction)
    {
        float squared = direction.LengthSquared();
        return squared < 1e-12f ? Vector3.Zero : direction * (Vector3.Dot(vector, direction) / squared);
    }
}
