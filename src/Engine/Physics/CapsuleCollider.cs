using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Tarnwick.Engine;

/// <summary>A capsule along one of the object's own axes.</summary>
public sealed class CapsuleCollider : Collider
{
    /// <summary>Metres by which a step counts as higher.</summary>
    private const float LeastRise = 0.01f;

    private double passedLimbAt = double.NegativeInfinity;

    public Vector3 Centre
    {
        get;
        set => Change(ref field, value, Maths.IsFinite(value), "centre");
    }

    public float Radius
    {
        get;
        set => Change(ref field, value, value is > 0f and < float.PositiveInfinity, "radius");
    } = 0.5f;

    public CapsuleDirection Direction
    {
        get;
        set => Change(ref field, value, Enum.IsDefined(value), "direction");
    } = CapsuleDirection.Y;

    /// <summary>From end to end, with both caps. Less than two radii gives a ball.</summary>
    public float Height
    {
        get;
        set => Change(ref field, value, value is > 0f and < float.PositiveInfinity, "height");
    } = 2f;

    /// <summary>
    /// For bodies that keep themselves on the ground: solids that stand out less over the capsule's lower end don't stop it, and floors
    /// don't push it. 0 is an ordinary capsule.
    /// </summary>
    [BeginsAnew("legs go as high as the next step")]
    public float StepHeight
    {
        get;
        set
        {
            if (value > field + LeastRise)
            {
                // What held the capsule a moment ago may be a step now.
                Sim?.ForgetContacts();
            }

            field = value;
        }
    }

    /// <summary>In degrees: what is steeper is no floor but a wall. Counts with a <see cref="StepHeight"/>.</summary>
    public float StepSlope { get; set; } = 45f;

    /// <summary>In this step or the last one, it passed limbs of somebody who lies there.</summary>
    internal bool IsAmongLimbs => passedLimbAt > Time.Elapsed - (Time.StepLength * 1.5);

    internal void PassLimb() => passedLimbAt = Time.Elapsed;

    internal override Vector3 LocalCentre => Centre;

    internal override Quaternion LocalRotation => Direction switch
    {
        CapsuleDirection.X => Rotation.FromTo(Vector3.UnitY, Vector3.UnitX),
        CapsuleDirection.Z => Rotation.FromTo(Vector3.UnitY, Vector3.UnitZ),
        _ => Quaternion.Identity,
    };

    private protected override RigidBodyShape? Fit(RigidBodyShape? present, Vector3 scale)
    {
        scale = Vector3.Abs(scale);
        (float along, float across, float otherAcross) = Direction switch
        {
            CapsuleDirection.X => (scale.X, scale.Y, scale.Z),
            CapsuleDirection.Z => (scale.Z, scale.X, scale.Y),
            _ => (scale.Y, scale.X, scale.Z),
        };
        float radius = Radius * MathF.Max(across, otherAcross);
        float length = MathF.Max(0f, (Height * along) - (2f * radius));
        if (!HasVolume(new Vector3(radius, radius + length, radius)))
        {
            return null;
        }

        if (present is CapsuleShape capsule)
        {
            capsule.Radius = radius;
            capsule.Length = length;
            return capsule;
        }

        return new CapsuleShape(radius, length);
    }
}
