using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Draws a simple shape or a mesh where the object is.</summary>
public sealed class MeshRenderer : Renderer
{
    private ShapeForm form = new(Shape.None, Vector3.One, 0.03f);
    private Mesh? mesh;

    /// <summary>A simple form, by name; then <see cref="Size"/>, <see cref="Bevel"/> and <see cref="Steps"/> say more.</summary>
    public Shape Shape
    {
        get => form.Shape;
        set => ChangeForm(form with { Shape = value });
    }

    /// <summary>In metres. Better than the object's scale, which would stretch bevels.</summary>
    public Vector3 Size
    {
        get => form.Size;
        set => ChangeForm(form with { Size = value });
    }

    /// <summary>Width of the softened edges in metres, which catch the light.</summary>
    public float Bevel
    {
        get => form.Bevel;
        set => ChangeForm(form with { Bevel = value });
    }

    /// <summary>Number of stairs, or of corners around a round shape; 0 chooses by its size.</summary>
    public int Steps
    {
        get => form.Steps;
        set => ChangeForm(form with { Steps = value });
    }

    /// <summary>The triangles: those of the shape, made when somebody wants to see them, unless others were set.</summary>
    [CopiedInCode]
    public Mesh? Mesh
    {
        get => mesh ??= Object == null ? null : Scene.Single<ShapeMeshes>().Get(form);
        set => mesh = value;
    }

    /// <summary>The simple form that is seen; none while another mesh is.</summary>
    internal ShapeForm ShownForm => Mesh != null && mesh == Scene.Single<ShapeMeshes>().Get(form) ? form : default;

    /// <summary>A shape's simpler form, which looks the same from far away; null for other meshes.</summary>
    internal Mesh? MeshFromAfar => ShownForm.Shape != Shape.None
        ? Scene.Single<ShapeMeshes>().Get(form with { Bevel = 0f, IsCoarse = true })
        : null;

    public override Bounds Bounds => (Mesh?.Bounds ?? default).At(Transform.Position, Transform.Rotation, Transform.Scale);

    /// <summary>Only a `solid` is a box by itself.</summary>
    protected internal override (string Field, string Text)? FindOversight() =>
        form.Shape == Shape.None && form.Size != Vector3.One && mesh == null
        ? ("size", "has no effect without a `shape`, such as \"box\"")
        : null;

    internal override void OnCopied(Component original)
    {
        base.OnCopied(original);
        mesh = ((MeshRenderer)original).mesh;
    }

    private void ChangeForm(ShapeForm changed)
    {
        if (form != changed)
        {
            form = changed;
            mesh = null;
        }
    }
}
