using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Pushes are kept and added up; the next simulation applies them, whatever happens to the velocity until then.</summary>
public sealed partial class Rigidbody
{
    private Vector3 impulse;
    private Vector3 velocityChange;
    private Vector3 angularImpulse;
    private Vector3 spinChange;
    private bool isPushed;

    /// <summary>What all pushes until now will add to the velocity in the next simulation.</summary>
    public Vector3 PushedVelocity => velocityChange + (impulse / Mass);

    /// <summary><see cref="OwnVelocity"/> as it will be then: whoever was struck in this very moment is under way.</summary>
    [BeginsAnew("what moves comes to rest")]
    public Vector3 ComingVelocity => OwnVelocity + PushedVelocity;

    /// <summary>Pushes the centre of mass in the next simulation; all forces until then add up.</summary>
    public void AddForce(Vector3 force, ForceMode mode = ForceMode.Force)
    {
        if (!CanPush(force))
        {
            return;
        }

        if (IsOverTime(mode))
        {
            force *= Time.StepLength;
        }

        if (IsDividedByMass(mode))
        {
            impulse += force;
        }
        else
        {
            velocityChange += force;
        }

        PushLater();
    }

    /// <summary>
    /// A single push, as strong as this force is in one step of the usual length. The steps of slow motion are shorter, and the push would
    /// be too weak there.
    /// </summary>
    public void AddPush(Vector3 force, ForceMode mode = ForceMode.Force) =>
        AddForce(IsOverTime(mode) ? force * (SceneTime.UsualStep / Time.StepLength) : force, mode);

    /// <summary>A force along the body's own axes.</summary>
    public void AddOwnForce(Vector3 force, ForceMode mode = ForceMode.Force) => AddForce(Transform.ToWorldDirection(force), mode);

    /// <summary>Pushes at a point of the world, which also turns the body.</summary>
    public void AddForceAt(Vector3 force, Vector3 point, ForceMode mode = ForceMode.Force)
    {
        if (CanPush(force) && CanPush(point))
        {
            AddForce(force, mode);
            float mass = IsDividedByMass(mode) ? 1f : Mass;
            AddTorque(Vector3.Cross(point - WorldCentreOfMass, force) * mass, IsOverTime(mode) ? ForceMode.Force : ForceMode.Impulse);
        }
    }

    /// <summary>Turns the body about an axis of the world; newton metres.</summary>
    public void AddTorque(Vector3 torque, ForceMode mode = ForceMode.Force)
    {
        if (!CanPush(torque))
        {
            return;
        }

        if (IsOverTime(mode))
        {
            torque *= Time.StepLength;
        }

        if (IsDividedByMass(mode))
        {
            angularImpulse += torque;
        }
        else
        {
            spinChange += torque;
        }

        PushLater();
    }

    /// <summary>Turns the body about one of its own axes.</summary>
    public void AddOwnTorque(Vector3 torque, ForceMode mode = ForceMode.Force) => AddTorque(Transform.ToWorldDirection(torque), mode);

    /// <summary>
    /// Pushes once away from a centre, less with the distance and not at all beyond the radius.
    /// The push comes from <paramref name="lift"/> metres below the centre, so that things fly up.
    /// </summary>
    public void AddExplosionForce(float force, Vector3 centre, float radius, float lift = 0f, ForceMode mode = ForceMode.Force)
    {
        Vector3 mass = WorldCentreOfMass;
        float distance = Vector3.Distance(mass, centre);
        if (distance < radius)
        {
            Vector3 away = (mass - (centre - (Up * lift))).Normalized();
            AddPush(away * (force * (1f - (distance / radius))), mode);
        }
    }

    /// <summary>Arrives there in the next simulation and pushes what is in the way.</summary>
    public void MoveTo(Vector3 position)
    {
        if (Accept(Maths.IsFinite(position), "position", position))
        {
            Physics.MoveLater(this, position);
        }
    }

    internal void ApplyPushes()
    {
        if (isPushed && Sim is { IsFree: true } sim)
        {
            sim.Push(impulse, velocityChange, angularImpulse, spinChange);
        }

        ForgetPushes();
    }

    private static bool IsOverTime(ForceMode mode) => mode is ForceMode.Force or ForceMode.Acceleration;

    private static bool IsDividedByMass(ForceMode mode) => mode is ForceMode.Force or ForceMode.Impulse;

    private bool CanPush(Vector3 force) => Accept(Maths.IsFinite(force), "force", force) && !IsKinematic;

    private void PushLater()
    {
        if (!isPushed)
        {
            isPushed = true;
            Physics.PushLater(this);
        }
    }

    private void ForgetPushes()
    {
        impulse = velocityChange = angularImpulse = spinChange = Vector3.Zero;
        isPushed = false;
    }
}
