namespace Tarnwick.Game;

/// <summary>
/// Whether the hands cast powers now. They do nothing else then: weapons go back to the body, fists rest. Whatever else takes the hands,
/// such as a thing to carry, keeps powers waiting.
/// </summary>
[ActsOnce]
public sealed class powersMode : ComponentPart<otherPowers>
{
    private bool hasHands;

    /// <summary>What is switched on now changes neither hands nor choice.</summary>
    internal bool isHeld { get; private set; }

    /// <summary>In a level: the character begins with its powers in hand.</summary>
    public bool powersModeActive { get; set; }

    /// <summary>Nothing keeps the character from using powers.</summary>
    public bool canMove => Owner.playerControllerManager?.isFree(claims.powers) ?? true;

    /// <summary>A menu, a device or a thing has the hands.</summary>
    internal bool isBusy => Owner.playerControllerManager?.isFree(claims.hands) == false;

    /// <summary>Nobody but the powers keeps weapons from the hands.</summary>
    internal bool hasHandsAlone => hasHands && Owner.playerControllerManager!.activity.occupations.isFree(claims.weapons, butFor: this);

    /// <summary>The hands are free for a power now, or as soon as a weapon has left them.</summary>
    internal bool isComing => hasHands && isPossible;

    /// <summary>Nothing else has the hands, and powers may be used.</summary>
    internal bool isPossible => canMove && !isBusy;

    internal bool isReady => isComing && Owner.playerControllerManager?.isFree(claims.armed) != false;

    /// <summary>There is something to take in hand.</summary>
    internal bool hasPowers => Owner.choice.amountPowersEnabled > 0 || Owner.settings.shieldEnabled || Owner.choice.hasPutAside;

    public bool playerIsBusy() => isBusy;

    public bool isPowersModeActive() => powersModeActive;

    /// <summary>The player takes up his powers, or what the hands had before. Nothing happens to those who have none.</summary>
    public void inputChangePowersMode()
    {
        // On a gamepad the button is also the weapon's second trigger.
        if (isPossible && (powersModeActive || hasPowers) && Owner.weaponsManager?.secondary.tookPress != true)
        {
            setPowersModeState(!powersModeActive);
            Owner.display.soundChosen();
        }
    }

    public void setPowersModeState(bool state)
    {
        if (isHeld)
        {
            return;
        }

        powersModeActive = state;
        if (state)
        {
            enter();
        }
        else
        {
            leave();
        }

        Owner.modeChanges.checkEventsOnStateChange(state);
    }

    /// <summary>
    /// Whoever learns what a friend found goes on with the power that he chose, or with his weapon. The first power of empty hands comes
    /// into them: he reads that he can cast it.
    /// </summary>
    internal void holdHands(bool state) =>
        isHeld = state && (hasPowers || Owner.playerControllerManager?.isFree(claims.armed) == false);

    /// <summary>Takes the hands as soon as powers are switched on, also when the component comes back to life.</summary>
    internal void enter()
    {
        if (!powersModeActive || hasHands || Owner.playerControllerManager is not { } character || !character.IsAlive())
        {
            return;
        }

        hasHands = true;
        character.activity.occupy(this, Owner, claims.weapons | claims.emptyHands);
        Owner.display.show();
    }

    /// <summary>The hands are free for others again.</summary>
    internal void leave()
    {
        if (!hasHands)
        {
            return;
        }

        hasHands = false;
        Owner.trigger.cancel();
        Owner.shield.lower();
        Owner.aim.end();
        Owner.display.show();
        Owner.playerControllerManager?.activity.release(this);
    }
}
