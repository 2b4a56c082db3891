namespace Tarnwick.Game;

/// <summary>
/// What moves. A projectile with a <see cref="Rigidbody"/> is part of the simulation and can fall, roll and be pushed; one without flies by
/// itself, which costs so little that a thousand can be in the air.
/// </summary>
public sealed class projectileBody : ComponentPart<projectileSystem>
{
    private Vector3 ownVelocity;
    private bool ownHold;
    private bool ownGravity;

    /// <summary>What pulls whatever the shooter lets fall.</summary>
    private Vector3 gravity;

    public Rigidbody? mainRigidbody { get; private set; }

    internal bool isSimulated => mainRigidbody.IsAlive();

    internal Vector3 velocity => mainRigidbody.IsAlive() ? mainRigidbody.Velocity : ownHold ? Vector3.Zero : ownVelocity;

    /// <summary>It stays where it is.</summary>
    internal bool isHeld => mainRigidbody.IsAlive() ? mainRigidbody.IsKinematic : ownHold;

    /// <summary>So many metres a second, this way.</summary>
    internal void fly(Vector3 way)
    {
        ownVelocity = way;
        mainRigidbody.OrNull()?.Velocity = way;
    }

    internal void stop() => hold(true);

    internal void letGo() => hold(false);

    /// <summary>Whether it is drawn to the ground.</summary>
    internal void feelGravity(bool state)
    {
        ownGravity = state;
        mainRigidbody.OrNull()?.UseGravity = state;
    }

    internal void renew()
    {
        mainRigidbody = Owner.Get<Rigidbody>();
        ownVelocity = Vector3.Zero;
        ownHold = ownGravity = false;
    }

    internal void fallLike(SceneObject? shooter)
    {
        gravity = shooter.IsAlive() ? Physics.GravityOf(shooter) : Physics.Gravity;
        mainRigidbody.OrNull()?.FallLike(shooter);
    }

    /// <summary>The way to go in this time, and the speed after it.</summary>
    internal Vector3 fall(float seconds)
    {
        Vector3 pull = ownGravity ? gravity : Vector3.Zero;
        Vector3 way = (ownVelocity * seconds) + (pull * (0.5f * seconds * seconds));
        ownVelocity += pull * seconds;
        return way;
    }

    private void hold(bool state)
    {
        ownHold = state;
        mainRigidbody.OrNull()?.IsKinematic = state;
    }
}
