using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Each body has its own down.</summary>
public sealed partial class Rigidbody
{
    /// <summary>A pull that changes less than this lets sleepers sleep: a planet's differs a little at each place.</summary>
    private const float Noticeable = 0.05f;

    /// <summary>What it lay under when it was last woken by its weight.</summary>
    private Vector3? feltGravity;

    /// <summary>
    /// Pulls this body instead of the gravity of the world; metres a second squared, zero for what floats. It also says where down is for
    /// those that <see cref="UseGravity"/> doesn't pull.
    /// </summary>
    public Vector3? OwnGravity
    {
        get;
        set
        {
            if (field == value || !Accept(value is null || Maths.IsFinite(value.Value), "gravity", value))
            {
                return;
            }

            field = value;
            if (value is not { } now || feltGravity is not { } felt || (now - felt).LengthSquared() > Noticeable * Noticeable)
            {
                feltGravity = value;
                Sim?.WeightChanged();
            }
        }
    }

    /// <summary>Its own gravity, or else that of the world.</summary>
    public Vector3 Gravity => OwnGravity ?? Physics.Gravity;

    /// <summary>Against its gravity, 1 long. What has no weight goes by itself.</summary>
    public Vector3 Up => OwnGravity is { } own ? own == Vector3.Zero ? Transform.Up : -own.Normalized() : Physics.Up;

    /// <summary>Falls as that one does, or the body that carries it: for what comes loose, is thrown or dropped.</summary>
    public void FallLike(SceneObject? other)
    {
        Vector3? gravity = other.IsAlive() ? PhysicsWorld.CarrierOf(other)?.OwnGravity : null;
        OwnGravity = gravity is { } own && (own - Physics.Gravity).LengthSquared() < Noticeable * Noticeable ? null : gravity;
    }
}
