using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Tarnwick.Engine;

/// <summary>A box in the object's own space.</summary>
public sealed class BoxCollider : Collider
{
    public Vector3 Centre
    {
        get;
        set => Change(ref field, value, Maths.IsFinite(value), "centre");
    }

    public Vector3 Size
    {
        get;
        set => Change(ref field, value, Maths.IsFinite(value) && value is { X: > 0f, Y: > 0f, Z: > 0f }, "size");
    }

    = Vector3.One;

    internal override Vector3 LocalCentre => Centre;

    private protected override RigidBodyShape? Fit(RigidBodyShape? present, Vector3 scale)
    {
        Vector3 size = Vector3.Abs(Size * scale);
        if (MathF.Min(size.X, MathF.Min(size.Y, size.Z)) < SmallestSize)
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
