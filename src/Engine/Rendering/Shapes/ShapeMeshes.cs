namespace Tarnwick.Engine;

/// <summary>The meshes of simple shapes, each made once a scene: <c>Scene.Single&lt;ShapeMeshes&gt;()</c>.</summary>
public sealed class ShapeMeshes
{
    private readonly Dictionary<ShapeForm, Mesh?> made = [];

    /// <summary>Null for no shape.</summary>
    public Mesh? Get(ShapeForm form)
    {
        if (!made.TryGetValue(form, out Mesh? mesh))
        {
            made[form] = mesh = form.Build();
        }

        return mesh;
    }
}
