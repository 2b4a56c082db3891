using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Moves its object by the laws of physics, with all colliders on it and below it down to the next body.
/// Writing the object's transform moves the body at once and keeps its velocity.
/// </summary>
public sealed class Rigidbody : Component
{
    /// <summary>Kilograms.</summary>
    public float Mass { get; set; } = 1f;

    /// <summary>Falls by the gravity of the world.</summary>
    public bool UseGravity { get; set; } = true;

    /// <summary>
    /// Moved only by its transform and its parents. Its velocity reads 0; forces and velocities given to it are ignored.
    /// </summary>
    public bool IsKinematic { get; set; }

    public BodyConstraints Constraints { get; set; }

    /// <summary>Metres a second, in the world. Forces given before the write still count in the next simulation.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>Radians a second about each axis of the world.</summary>
    public Vector3 AngularVelocity { get; set; }

    /// <summary>The part of the velocity that is lost in a second.</summary>
    public float Damping { get; set; }

    /// <summary>The part of the turning speed that is lost in a second.</summary>
    public float AngularDamping { get; set; } = 0.05f;

    /// <summary>Radians a second.</summary>
    public float MaxAngularSpeed { get; set; } = 7f;

    /// <summary>In the body's own space, without its scale. Follows from the colliders until it is written.</summary>
    public Vector3 CentreOfMass { get; set; }

    public Vector3 WorldCentreOfMass => Transform.Position;

    /// <summary>Pushes the centre of mass in the next simulation; all forces until then add up.</summary>
    public void AddForce(Vector3 force, ForceMode mode = ForceMode.Force) { }

    /// <summary>A force along the body's own axes.</summary>
    public void AddOwnForce(Vector3 force, ForceMode mode = ForceMode.Force) { }

    /// <summary>Pushes at a point of the world, which also turns the body.</summary>
    public void AddForceAt(Vector3 force, Vector3 point, ForceMode mode = ForceMode.Force) { }

    /// <summary>Turns the body about an axis of the world; newton metres.</summary>
    public void AddTorque(Vector3 torque, ForceMode mode = ForceMode.Force) { }

    /// <summary>Turns the body about one of its own axes.</summary>
    public void AddOwnTorque(Vector3 torque, ForceMode mode = ForceMode.Force) { }

    /// <summary>
    /// Pushes away from a centre, less with the distance and not at all beyond the radius.
    /// The centre counts as <paramref name="lift"/> metres lower than it is, so that things fly up.
    /// </summary>
    public void AddExplosionForce(float force, Vector3 centre, float radius, float lift = 0f, ForceMode mode = ForceMode.Force) { }

    /// <summary>How fast a point of the world moves that is fixed to the body.</summary>
    public Vector3 VelocityAt(Vector3 point) => Vector3.Zero;

    /// <summary>Arrives there in the next simulation and pushes what is in the way.</summary>
    public void MoveTo(Vector3 position) { }

    /// <summary>Arrives at this rotation in the next simulation and pushes what is in the way.</summary>
    public void TurnTo(Quaternion rotation) { }
}
