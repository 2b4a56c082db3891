namespace Tarnwick.Game;

/// <summary>What the character that bears the weapons does right now, and whether its hands are free for them.</summary>
public sealed class weaponsBearer : ComponentPart<playerWeaponsManager>
{
    private bool carryingPhysicalObject;

    public bool canMove { get; private set; }

    public bool playerOnGround { get; private set; }

    public bool playerCurrentlyBusy { get; private set; }

    public bool playerIsDead { get; private set; }

    public bool running => Owner.playerManager.OrNull()?.running ?? false;

    public bool usingDevice { get; private set; }

    public bool gamePaused { get; private set; }

    /// <summary>Devices with a view of their own ask for the weapon to be held low.</summary>
    public bool carryWeaponInLowerPositionActive { get; private set; }

    /// <summary>A menu, a device, the editor of attachments or a carried thing has the hands.</summary>
    public bool playerIsBusy() =>
        (Owner.playerManager.OrNull()?.usingDevice ?? false) || carryingPhysicalObject || Owner.editingWeaponAttachments
        || (Owner.pauseManager.IsAlive() && (Owner.pauseManager.usingSubMenu || Owner.pauseManager.playerMenuActive));

    public void updateCanMoveValue() => canMove = !playerIsDead && (Owner.playerManager.OrNull()?.canPlayerMove() ?? false);

    public void setCarryingPhysicalObjectState(bool state) => carryingPhysicalObject = state;

    public void setUsingDeviceState(bool state)
    {
        usingDevice = state;
        Owner.clock.beginAnew();
    }

    public void setGamePausedState(bool state)
    {
        gamePaused = state;
        Owner.clock.beginAnew();
    }

    public bool isPlayerOnGround() => playerOnGround;

    public bool isPlayerMoving() => Owner.playerManager.OrNull()?.isPlayerMoving(0f) ?? false;

    public bool isPlayerCrouching() => Owner.playerManager.OrNull()?.isCrouching() ?? false;

    public bool isPlayerRunning() => running;

    public void setCarryWeaponInLowerPositionActiveState(bool state) => carryWeaponInLowerPositionActive = state;

    public bool isCarryWeaponInLowerPositionActive() => carryWeaponInLowerPositionActive;

    internal void setDead(bool state)
    {
        playerIsDead = state;
        updateCanMoveValue();
    }

    internal void look()
    {
        updateCanMoveValue();
        playerOnGround = Owner.playerManager.OrNull()?.isPlayerOnGround() ?? true;
    }

    internal bool checkBusy() => playerCurrentlyBusy = playerIsBusy();

    /// <summary>Weapons are handled standing. False without room to get up.</summary>
    internal bool standsUp()
    {
        if (isPlayerCrouching())
        {
            Owner.playerManager!.crouch();
        }

        return !isPlayerCrouching();
    }
}
