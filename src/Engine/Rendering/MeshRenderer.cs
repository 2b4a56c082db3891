using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Draws a simple shape or a mesh where the object is.</summary>
public sealed class MeshRenderer : Renderer
{
    /// <summary>A simple form, by name; then <see cref="Size"/>, <see cref="Bevel"/> and <see cref="Steps"/> say more.</summary>
    public Shape Shape { get; set; }

    /// <summary>In metres. Better than the object's scale, which would stretch bevels.</summary>
    public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>Width of the softened edges in metres, which catch the light.</summary>
    public float Bevel { get; set; } = 0.03f;

    /// <summary>Number of stairs; 0 gives each about 0.2 m.</summary>
    public int Steps { get; set; }

    /// <summary>The triangles: those of the shape, or those that were set, which then replace it.</summary>
    public Mesh? Mesh { get; set; }

    public override Bounds Bounds =>
        (Mesh?.Bounds ?? default).At(Transform.Position, Transform.Rotation, Transform.Scale);
}
