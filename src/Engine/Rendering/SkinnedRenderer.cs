namespace Tarnwick.Engine;

/// <summary>Draws a mesh that bends with its bones, which are objects of the scene.</summary>
public sealed class SkinnedRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    /// <summary>In the order that the mesh numbers them.</summary>
    public Transform[] Bones { get; set; } = [];

    public override Bounds Bounds => (Mesh?.Bounds ?? default).At(Transform.Position, Transform.Rotation, Transform.Scale);
}
