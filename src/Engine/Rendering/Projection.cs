using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Matrices that take a point in front of a camera (x right, y up, z forward) to the picture: after the division by w,
/// x and y run from -1 to 1, and so does the depth from near to far. Their entries can be read and blended.
/// </summary>
public static class Projection
{
    /// <param name="fieldOfView">From the bottom to the top of the picture, in degrees.</param>
    /// <param name="aspect">Width divided by height.</param>
    public static Matrix4x4 Perspective(float fieldOfView, float aspect, float near, float far)
    {
        float height = 1f / MathF.Tan(fieldOfView * 0.5f * Maths.DegreesToRadians);
        return new Matrix4x4(
            height / aspect, 0f, 0f, 0f,
            0f, height, 0f, 0f,
            0f, 0f, (far + near) / (far - near), 1f,
            0f, 0f, -2f * far * near / (far - near), 0f);
    }

    public static Matrix4x4 Orthographic(float left, float right, float bottom, float top, float near, float far) => new(
        2f / (right - left), 0f, 0f, 0f,
        0f, 2f / (top - bottom), 0f, 0f,
        0f, 0f, 2f / (far - near), 0f,
        (left + right) / (left - right), (bottom + top) / (bottom - top), (near + far) / (near - far), 1f);
}
