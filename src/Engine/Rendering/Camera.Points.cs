using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// From the world to the picture and back. The picture's origin is at its bottom left; z is metres in front of the camera.
/// </summary>
public sealed partial class Camera
{
    /// <summary>
    /// Where a point of the world stands in this camera's picture: 0..1 from left to right and from bottom to top, beyond that outside.
    /// Behind the camera z is negative, and x and y are mirrored through the centre.
    /// </summary>
    public Vector3 ToViewport(Vector3 world)
    {
        Vector3 own = Vector3.Transform(world - Transform.Position, Transform.Rotation.Inverse());
        Vector4 clip = Vector4.Transform(own, Projection);
        float w = MathF.Abs(clip.W) < 1e-6f ? MathF.CopySign(1e-6f, clip.W) : clip.W;
        return new Vector3(((clip.X / w) + 1f) * 0.5f, ((clip.Y / w) + 1f) * 0.5f, own.Z);
    }

    /// <summary>The same in pixels of the whole screen.</summary>
    public Vector3 ToScreen(Vector3 world)
    {
        Vector3 position = ToViewport(world);
        Vector2 size = PictureSize;
        return new Vector3(
            (Viewport.X + (position.X * Viewport.Width)) * size.X, (Viewport.Y + (position.Y * Viewport.Height)) * size.Y, position.Z);
    }

    /// <summary>True for what lies in front of the camera and strictly inside its picture.</summary>
    public bool Sees(Vector3 world) => ToViewport(world) is { X: > 0f and < 1f, Y: > 0f and < 1f, Z: > 0f };

    /// <summary>What it sees, for many questions in one frame.</summary>
    public Frustum Frustum => new(WorldToPicture);

    /// <summary>From the world into the space of <see cref="Projection"/>.</summary>
    public Matrix4x4 WorldToPicture =>
        Matrix4x4.CreateTranslation(-Transform.Position) * Matrix4x4.CreateFromQuaternion(Transform.Rotation.Inverse()) * Projection;

    /// <summary>The point of the world at a place in this camera's picture, z metres in front of it.</summary>
    public Vector3 FromViewport(Vector3 position) =>
        Transform.Position + Vector3.Transform(Unproject((position.X * 2f) - 1f, (position.Y * 2f) - 1f, position.Z), Transform.Rotation);

    /// <inheritdoc cref="FromViewport"/>
    public Vector3 FromScreen(Vector3 pixel) => FromViewport(ScreenToViewport(pixel));

    /// <summary>From the near plane through a pixel into the scene.</summary>
    public Ray RayThrough(Vector2 pixel)
    {
        Vector3 position = ScreenToViewport(new Vector3(pixel, 0f));
        Vector3 start = FromViewport(position with { Z = Near });
        return new Ray(start, (FromViewport(position with { Z = Near + 1f }) - start).Normalized());
    }

    private Vector3 ScreenToViewport(Vector3 pixel)
    {
        Vector2 size = PictureSize;
        return new Vector3(
            ((pixel.X / size.X) - Viewport.X) / Viewport.Width, ((pixel.Y / size.Y) - Viewport.Y) / Viewport.Height, pixel.Z);
    }

    /// <summary>Turns the projection back at a known depth; more exact than an inverted matrix.</summary>
    private Vector3 Unproject(float x, float y, float depth)
    {
        Matrix4x4 m = Projection;
        float w = (depth * m.M34) + m.M44;
        return new Vector3(
            ((x * w) - (depth * m.M31) - m.M41) / m.M11, ((y * w) - (depth * m.M32) - m.M42) / m.M22, depth);
    }
}
