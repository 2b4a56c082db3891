using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What bears a body: it knows what it touches, wheels know theirs, and whoever touches nothing has to say so.</summary>
public sealed partial class Rigidbody
{
    /// <summary>Seconds: whoever no longer says on what it stands has let go of it.</summary>
    private const float News = 0.2f;

    private SimBody? footing;
    private Collider? glided;
    private (Vector3 Velocity, Vector3 Turn) carried;
    private Vector3 speedLeft;
    private double toldAt = double.NegativeInfinity;

    /// <summary>Metres a second as its <see cref="Ground"/> sees it: what lies still on a ferry has none.</summary>
    [BeginsAnew("what moves comes to rest")]
    public Vector3 OwnVelocity => Sim is { IsFree: true } sim
        ? sim.Velocity + sim.RideVelocity - Ground.Of(Object).VelocityAt(WorldCentreOfMass) : Vector3.Zero;

    /// <summary>
    /// For those that keep themselves over their ground or hang from it, and so touch nothing: feet, hands, air cushions. They tell it in
    /// each step.
    /// </summary>
    /// <param name="ground">Null in the air.</param>
    /// <param name="left">Metres a second that they still have there from their last ground.</param>
    public void StandOn(Collider? ground, Vector3 left = default) => (toldAt, footing, speedLeft) = (Time.Elapsed, ground?.Sim, left);

    /// <summary>
    /// For what floats over its ground, or slides on it without any grip: whatever that does, the body does with it, as long as it is the
    /// same ground. Call it in each step.
    /// </summary>
    /// <param name="ground">Null in the air.</param>
    /// <param name="motion">Metres a second of the ground.</param>
    /// <returns>Radians a second, about its up, at which the ground turns it.</returns>
    public Vector3 GlideOn(Collider? ground, Vector3 motion)
    {
        Vector3 turn = ground == null ? Vector3.Zero
            : (Rotation.Between(Quaternion.Identity, TurnOf(ground)) / Time.StepLength).Along(Up);
        if (ground != null && ground == glided && RidesByItself && (motion, turn) != carried)
        {
            AddForce(motion - carried.Velocity, ForceMode.VelocityChange);
            AddTorque(turn - carried.Turn, ForceMode.VelocityChange);
        }

        if (ground != null && (motion, turn) != default)
        {
            // What brakes it brakes it on its ground.
            AddForce(motion * Damping, ForceMode.Acceleration);
            AddTorque(turn * AngularDamping, ForceMode.Acceleration);
        }

        (glided, carried) = (ground, (motion, turn));
        StandOn(ground);
        return turn;
    }

    /// <summary>Stands there on feet, which the ground feels, though they don't push it.</summary>
    public void StandOn(in RayHit ground, Collider feet)
    {
        StandOn(ground.Collider);
        Physics.Treads.Note(feet, ground.Collider, ground.Point, ground.Normal);
    }

    /// <summary>Sits in or hangs from another body.</summary>
    public void StandOn(Rigidbody carrier) => (toldAt, footing) = (Time.Elapsed, carrier.Sim);

    /// <summary>
    /// For what is dropped, thrown away or breaks off: it falls as that one does, and goes on with whatever takes him along.
    /// </summary>
    public void ComeOff(SceneObject? other)
    {
        OwnGravity = other.IsAlive() ? PhysicsWorld.CarrierOf(other)?.OwnGravity : null;
        if (other.IsAlive())
        {
            if (PhysicsWorld.CarrierOf(other)?.PresentGravity is { } present && present != OwnGravity)
            {
                // A room without weight takes a moment to notice what is new there. Outside, it falls.
                HoldGravity(new Farewell(Time, Time.Elapsed + News), present);
            }

            Velocity += Ground.Of(other).VelocityAt(Transform.Position) - (Sim?.RideVelocity ?? Vector3.Zero);
        }
    }

    /// <summary>It takes care itself that its ground takes it along.</summary>
    internal bool RidesByItself => glided != null && toldAt > Time.Elapsed - News;

    /// <summary>Null if it knows nothing of any ground, since others move it.</summary>
    internal Ground? FindGround() =>
        toldAt > Time.Elapsed - News ? new Ground(footing, speedLeft + (Sim?.RideVelocity ?? Vector3.Zero))
        : Sim is { IsFree: true } sim ? new Ground(Physics.Wheels.FindFloor(this) ?? Physics.Bearers.Find(sim))
        : null;
}
