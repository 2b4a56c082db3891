namespace Tarnwick.Game;

/// <summary>A falling body that hits something. The ragdoll decides whether it hurts.</summary>
public sealed partial class health
{
    public bool canRagdollReceiveDamageOnImpact() => advancedSettings.ragdollCanReceiveDamageOnImpact;

    public void setImpactReceivedInfo(Vector3 impactVelocity, Collider impactCollider)
    {
        if (advancedSettings.haveRagdoll)
        {
            ragdollManager?.setImpactReceivedInfo(impactVelocity, impactCollider);
        }
    }
}
