namespace Tarnwick.Game;

/// <summary>A falling body hurts itself on what it hits.</summary>
public sealed class impactDamage : ComponentPart<ragdollActivator>
{
    private float fallSpeed;

    public bool ragdollCanReceiveDamageOnImpact;

    /// <summary>Seconds after the fall began in which nothing hurts.</summary>
    public float minTimeToReceiveDamageOnImpact = 0.3f;

    /// <summary>Metres a second.</summary>
    public float minVelocityToReceiveDamageOnImpact = 6f;

    /// <summary>Points for each metre a second.</summary>
    public float receiveDamageOnImpactMultiplier = 1f;
    public float minTimToReceiveImpactDamageAgain = 0.3f;

    [NotLevelData] public double lastTimeDamageOnImpact;

    /// <summary>Each step, while the body falls.</summary>
    internal void watch() => fallSpeed = Owner.body.hipsRigidbody.OrNull()?.Velocity.Length() ?? 0f;

    /// <summary>A part of the body hit something.</summary>
    public void setImpactReceivedInfo(Vector3 impactVelocity, Collider impactCollider)
    {
        // A limb that flings about is faster than the fall.
        float speed = MathF.Min(impactVelocity.Length(), fallSpeed);
        if (ragdollCanReceiveDamageOnImpact && Owner.currentState == ragdollActivator.ragdollState.ragdolled
            && Time.Now > Owner.model.lastTimeRagdolled + minTimeToReceiveDamageOnImpact
            && speed > minVelocityToReceiveDamageOnImpact
            && Time.Now > lastTimeDamageOnImpact + minTimToReceiveImpactDamageAgain
            && !Owner.body.colliderBodyParts.Contains(impactCollider))
        {
            Owner.healthManager.OrNull()?.takeConstantDamage(speed * receiveDamageOnImpactMultiplier);
            lastTimeDamageOnImpact = Time.Now;
        }
    }
}
