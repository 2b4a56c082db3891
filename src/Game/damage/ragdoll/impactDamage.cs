namespace Tarnwick.Game;

/// <summary>A falling body hurts itself on what it hits.</summary>
public sealed class impactDamage : ComponentPart<ragdollActivator>
{
    public bool ragdollCanReceiveDamageOnImpact;

    /// <summary>Seconds after the fall began in which nothing hurts.</summary>
    public float minTimeToReceiveDamageOnImpact = 0.3f;

    /// <summary>Metres a second.</summary>
    public float minVelocityToReceiveDamageOnImpact = 6f;

    /// <summary>Points for each metre a second.</summary>
    public float receiveDamageOnImpactMultiplier = 1f;
    public float minTimToReceiveImpactDamageAgain = 0.3f;

    [NotLevelData] public double lastTimeDamageOnImpact;

    /// <summary>A part of the body hit something.</summary>
    public void setImpactReceivedInfo(Vector3 impactVelocity, Collider impactCollider)
    {
        float speed = impactVelocity.Length();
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
