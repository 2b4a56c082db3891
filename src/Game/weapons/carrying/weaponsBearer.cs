namespace Tarnwick.Game;

/// <summary>What the character that bears the weapons does right now, and whether its hands are free for them.</summary>
public sealed class weaponsBearer : ComponentPart<playerWeaponsManager>
{
    private bool wasUsingDevice;

    public bool canMove => Owner.playerManager?.isFree(claims.weapons) == true;

    public bool playerOnGround { get; private set; }

    public bool playerCurrentlyBusy => playerIsBusy();

    /// <summary>He lies on the ground, dead or knocked down.</summary>
    public bool playerIsDead => Owner.playerManager is { isDown: true };

    public bool running => Owner.playerManager?.running ?? false;

    /// <summary>Devices with a view of their own ask for the weapon to be held low.</summary>
    public bool carryWeaponInLowerPositionActive { get; private set; }

    /// <summary>Something else has the hands.</summary>
    public bool playerIsBusy() => Owner.playerManager?.isFree(claims.hands) == false;

    /// <summary>For a thing that the character carries in both hands.</summary>
    [ActsOnce]
    public void setCarryingPhysicalObjectState(bool state) =>
        Owner.playerManager?.activity.occupations.request(nameof(setCarryingPhysicalObjectState), state ? claims.hands : claims.none);

    /// <summary>Before a pause and after it.</summary>
    public void setGamePausedState(bool state) => Owner.clock.beginAnew();

    public bool isPlayerOnGround() => playerOnGround;

    public bool isPlayerMoving() => Owner.playerManager?.isPlayerMoving(0f) ?? false;

    public bool isPlayerCrouching() => Owner.playerManager?.crouching ?? false;

    public bool isPlayerRunning() => running;

    public void setCarryWeaponInLowerPositionActiveState(bool state) => carryWeaponInLowerPositionActive = state;

    public bool isCarryWeaponInLowerPositionActive() => carryWeaponInLowerPositionActive;

    internal void look()
    {
        bool usesDevice = Owner.playerManager?.usingDevice ?? false;
        if (usesDevice != wasUsingDevice)
        {
            wasUsingDevice = usesDevice;
            Owner.clock.beginAnew();
        }

        playerOnGround = Owner.playerManager?.playerOnGround ?? true;
    }

    /// <summary>The character can take up a weapon, and handle the one that it holds.</summary>
    internal bool isReady => hasFreeHands && Owner.mode.weaponsModeActive;

    /// <summary>Nothing speaks against a weapon in the hands.</summary>
    internal bool hasFreeHands => canMove && !playerIsBusy();

    /// <summary>He could have a weapon there.</summary>
    internal bool holdsPhone => Owner.phone is { isActivated: true } && canMove && Owner.mode.weaponsModeActive
        && Owner.rack.anyWeaponAvailable && Owner.hands.isAnythingSelected;

    /// <summary>Whoever asks for a weapon needs no photo any more. False if he holds none.</summary>
    internal bool putPhoneAway()
    {
        bool hasHeld = holdsPhone;
        if (hasHeld)
        {
            Owner.phone!.turnOff();
        }

        return hasHeld;
    }

    /// <summary>Most handle weapons standing. False without room to get up.</summary>
    internal bool standsUp() => Owner.playerManager?.posture.risesToFight() != false;
}
