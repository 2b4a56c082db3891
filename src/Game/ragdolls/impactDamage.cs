namespace Tarnwick.Game;

/// <summary>A falling body hurts itself on what it hits.</summary>
public sealed class impactDamage : ComponentPart<ragdollActivator>
{
    /// <summary>Of the hips in the last steps: what hits the ground first slows them before it is noticed.</summary>
    private readonly float[] lastSpeeds = new float[6];
    private readonly Vector3[] lastPlaces = new Vector3[3];
    private int next;

    /// <summary>What a long fall would add to the speed of a body that is kept from falling so fast.</summary>
    private float heldBack;

    public bool ragdollCanReceiveDamageOnImpact;

    /// <summary>Seconds after the fall began in which nothing hurts.</summary>
    public float minTimeToReceiveDamageOnImpact = 0.3f;

    /// <summary>Metres a second.</summary>
    public float minVelocityToReceiveDamageOnImpact = 6f;

    /// <summary>Points for each metre a second.</summary>
    public float receiveDamageOnImpactMultiplier = 1f;
    public float minTimToReceiveImpactDamageAgain = 0.3f;

    [NotLevelData] public double lastTimeDamageOnImpact = double.NegativeInfinity;

    /// <summary>Each step, while the body falls.</summary>
    internal void watch()
    {
        if (Owner.body.hipsRigidbody is not { } hips || !hips.IsAlive())
        {
            return;
        }

        bool isSlowed = -Vector3.Dot(hips.Velocity, Physics.UpOf(Object)) >= Owner.model.maxRagdollVelocity - 0.1f;
        heldBack = isSlowed ? heldBack + (Physics.GravityOf(Object).Length() * Time.StepLength) : 0f;

        // Bones that lie wedged in tremble fast, but get nowhere.
        float way = Vector3.Distance(hips.Transform.Position, lastPlaces[next % lastPlaces.Length]) / (lastPlaces.Length * Time.StepLength);
        lastPlaces[next % lastPlaces.Length] = hips.Transform.Position;
        lastSpeeds[next] = MathF.Min(way, hips.Velocity.Length()) + heldBack;
        next = (next + 1) % lastSpeeds.Length;
    }

    /// <summary>A part of the body hit something.</summary>
    public void setImpactReceivedInfo(Vector3 impactVelocity, Collider impactCollider)
    {
        // A limb that flings about is faster than the fall.
        float speed = MathF.Min(impactVelocity.Length(), findFallSpeed());
        if (Owner.currentState == ragdollActivator.ragdollState.ragdolled
            && Time.Now > Owner.model.lastTimeRagdolled + minTimeToReceiveDamageOnImpact
            && Time.Now > lastTimeDamageOnImpact + minTimToReceiveImpactDamageAgain
            && !Owner.body.colliderBodyParts.Contains(impactCollider)
            && Owner.playerControllerManager?.pushes.isSaved != true)
        {
            hurt(speed);
        }
    }

    /// <summary>Something stops the character, or sends it off, at so many metres a second.</summary>
    internal void hurt(float speed)
    {
        if (ragdollCanReceiveDamageOnImpact && speed > minVelocityToReceiveDamageOnImpact)
        {
            Owner.healthManager?.takeConstantDamage(speed * receiveDamageOnImpactMultiplier);
            lastTimeDamageOnImpact = Time.Now;
        }
    }

    private float findFallSpeed()
    {
        float fastest = 0f;
        foreach (float speed in lastSpeeds)
        {
            fastest = MathF.Max(fastest, speed);
        }

        return fastest;
    }
}
