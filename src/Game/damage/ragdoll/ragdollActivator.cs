namespace Tarnwick.Game;

/// <summary>Falls, death and getting up of a character.</summary>
[Outline("bodies that fall and get up")]
public sealed class ragdollActivator : Component
{
    public void pushCharacter(Vector3 direction) { }

    public void sedateCharacter(float sedateDelay, bool sedateUntilReceiveDamage, float sedateDuration) { }

    public void stopSedateStateCoroutine() { }

    public void setImpactReceivedInfo(Vector3 impactVelocity, Collider impactCollider) { }
}
