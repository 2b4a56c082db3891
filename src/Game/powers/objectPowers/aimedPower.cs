namespace Tarnwick.Game;

/// <summary>Something that the character does to what its player looks at. An event of a power calls <see cref="activatePower"/>.</summary>
public abstract class aimedPower : Component
{
    /// <summary>While it is off, nothing happens.</summary>
    public bool powerEnabled = true;

    /// <summary>What can be aimed at. Left out, it is what powers hurt.</summary>
    public LayerMask layer;

    [Partner] public otherPowers? powersManager { get => field.OrNull(); set; }

    /// <summary>Where the player looks from; left out, it is the player's camera.</summary>
    public Transform? mainCameraTransform;

    public void setPowerEnabledState(bool state) => powerEnabled = state;

    [ActsOnce]
    public void activatePower()
    {
        if (powerEnabled && powersManager.IsAlive() && !cast())
        {
            powersManager.castInVain();
        }
    }

    private protected Transform eye => mainCameraTransform.OrNull() ?? powersManager?.sight.eye ?? Transform;

    /// <returns>Whether there was something to act on.</returns>
    private protected abstract bool cast();

    /// <summary>What the player points at, past the own body.</summary>
    private protected bool aim(out RayHit hit)
    {
        hit = default;
        return powersManager!.playerCameraManager?.topDownAim.findLying(out hit) == true
            || powersManager.sight.find(out hit, layers: layer == default ? null : layer);
    }

    /// <summary>Light at the hand.</summary>
    private protected void flash() => powersManager?.createShootParticles();

    /// <summary>Lets somebody feel a power that doesn't wound: the voice answers, and a guard knows who did it.</summary>
    private protected void annoy(SceneObject? who) =>
        (who.OrNull()?.Get<health>()).OrNull()?.feelPush(Transform.Position - who!.Transform.Position, Object);
}
