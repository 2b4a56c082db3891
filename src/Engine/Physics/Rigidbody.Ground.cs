using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What bears a body: it knows what it touches, wheels know theirs, and whoever touches nothing has to say so.</summary>
public sealed partial class Rigidbody
{
    /// <summary>Seconds: whoever no longer says on what it stands has let go of it.</summary>
    private const float News = 0.1f;

    private SimBody? footing;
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

    /// <summary>Sits in or hangs from another body.</summary>
    public void StandOn(Rigidbody carrier) => (toldAt, footing) = (Time.Elapsed, carrier.Sim);

    /// <summary>Null if it knows nothing of any ground, since others move it.</summary>
    internal Ground? FindGround() =>
        toldAt > Time.Elapsed - News ? new Ground(footing, speedLeft + (Sim?.RideVelocity ?? Vector3.Zero))
        : Sim is { IsFree: true } sim ? new Ground(Physics.Wheels.FindFloor(this) ?? Physics.Bearers.Find(sim))
        : null;
}
