/*
 * Keeps a ball's centre and radius and turns them into a simulation shape whose radius follows the
 * object's scale.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Tarnwick.Engine;

/// <summary>A ball; under a stretched object it takes the largest of the scales.</summary>
public sealed class SphereCollider : Collider
{
    public Vector3 Centre
    {
        get;
        set => Change(ref field, value, Maths.IsFinite(value), "centre");
    }

    public float Radius
    {
        get;
        // Zero, negative, infinite and NaN values all fail this test.
        set => Change(ref field, value, value is > 0f and < float.PositiveInfinity, "radius");
    } = 0.5f;

    internal override Vector3 LocalCentre => Centre;

    private protected override RigidBodyShape? Fit(RigidBodyShape? present, Vector3 scale)
    {
        // Mirrored axes count by their size: radius 0.5 under scale (1, -3, 2) gives 1.5.
        scale = Vector3.Abs(scale);
        float radius = Radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
        if (!HasVolume(new Vector3(radius)))
        {
            return null;
        }

        // An existing sphere is resized in place and stays the same instance.
        if (present is SphereShape sphere)
        {
            sphere.Radius = radius;
            return sphere;
        }

        return new SphereShape(radius);
    }
}
