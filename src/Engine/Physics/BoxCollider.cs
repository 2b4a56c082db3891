using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Tarnwick.Engine;

/// <summary>A box in the object's own space. Without a size it takes that of the mesh on the object when it begins to run.</summary>
public sealed class BoxCollider : Collider
{
    private bool isSized;

    public Vector3 Centre
    {
        get;
        set => Change(ref field, value, Maths.IsFinite(value), "centre");
    }

    public Vector3 Size
    {
        get;
        set
        {
            isSized = true;
            Change(ref field, value, Maths.IsFinite(value) && value is { X: > 0f, Y: > 0f, Z: > 0f }, "size");
        }
    } = Vector3.One;

    internal override Vector3 LocalCentre => Centre;

    /// <summary>A template has not looked at its mesh yet; its copies still will.</summary>
    internal override void OnCopied(Component original) => isSized = ((BoxCollider)original).isSized;

    protected internal override void OnEnable()
    {
        if (!isSized && Object.Get<MeshRenderer>()?.Mesh is { Triangles.Length: > 0 } mesh)
        {
            Centre = mesh.Bounds.Centre;
            Size = Vector3.Max(mesh.Bounds.Size, new Vector3(0.01f));
        }

        base.OnEnable();
    }

    private protected override RigidBodyShape? Fit(RigidBodyShape? present, Vector3 scale)
    {
        Vector3 size = Vector3.Abs(Size * scale);
        if (!HasVolume(size))
        {
            return null;
        }

        if (present is BoxShape box)
        {
            box.Size = size;
            return box;
        }

        return new BoxShape(size);
    }
}
