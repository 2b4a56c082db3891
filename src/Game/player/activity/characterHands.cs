namespace Tarnwick.Game;

/// <summary>
/// What the hands held when an activity needed them: things are put down, a weapon goes back to the body and is there again as soon as the
/// hands are free and the character stands.
/// </summary>
public sealed class characterHands : characterPart
{
    private const claims AtOnce = claims.body | claims.load | claims.dead;

    /// <summary>A body that is thrown up still stands on the ground for a moment.</summary>
    private const float Rest = 0.3f;

    /// <summary>Metres of water over the feet in which one has his arms, and out of which he is again.</summary>
    private const float Deep = 1.2f;
    private const float Shallow = 1f;

    /// <summary>Metres from whom he has talked with.</summary>
    private const float Polite = 3f;

    private Transform? spared;
    private double emptiedAt;
    private bool isWading;

    /// <summary>A weapon was put away for something else, and comes back.</summary>
    internal bool willBeArmed { get; private set; }

    /// <summary>A weapon stays on his back.</summary>
    internal bool areUnderWater => Owner.wading.depthNow > Deep;

    private bool isSettled => Time.Now > emptiedAt + Rest
        && (Owner.footing.playerOnGround || Owner.floating.isPlayerOnFFOrZeroGravityModeOn() || !Owner.activity.isFree(claims.flight));

    private bool isBeforePartner => spared.IsAlive() && spared.Object.IsActive
        && Vector3.Distance(spared.Position, Owner.Transform.Position) < Polite;

    internal void giveWay(occupation newOne)
    {
        if ((newOne.what & (claims.hands | claims.weapons)) != 0)
        {
            Owner.weaponsManager?.trigger.letGo();
        }

        if ((newOne.what & claims.emptyHands) != 0)
        {
            putWeaponAway(atOnce: (newOne.what & AtOnce) != 0);
        }
    }

    /// <summary>Nobody needs them, but for the moment they can hold nothing.</summary>
    internal void letGo()
    {
        Owner.activity.interrupt(claims.load);
        putWeaponAway(atOnce: true);
    }

    /// <summary>The world stops behind a window before they have put away what they held.</summary>
    internal void finishPuttingAway()
    {
        if (!Owner.activity.isFree(claims.emptyHands))
        {
            Owner.weaponsManager.OrNull()?.checkIfDisableCurrentWeapon();
        }
    }

    /// <summary>Nobody needs them, but what the character does looks better without a weapon.</summary>
    internal void rest() => putWeaponAway(atOnce: false);

    /// <summary>A weapon was found or chosen that the hands can't take yet.</summary>
    internal void takeUpLater() => willBeArmed = true;

    /// <summary>Nobody wants a weapon before his belly after a talk: it waits until the character has moved off, or fires.</summary>
    internal void spare(Transform? partner) => spared = partner;

    /// <summary>For an activity after which the weapon isn't wanted.</summary>
    internal void stayEmpty() => willBeArmed = false;

    /// <summary>Each frame.</summary>
    internal void takeUpWeapon()
    {
        if (!willBeArmed || Owner.weaponsManager is not { } weapons || !weapons.IsAlive())
        {
            return;
        }

        willBeArmed = !weapons.isUsingWeapons();
        if (!willBeArmed)
        {
            spared = null;
            return;
        }

        // A hand that is still putting the weapon away would never reach it again.
        bool areFree = isSettled && !isBeforePartner && !Owner.posture.needsEmptyHands
            && Owner.activity.isFree(claims.emptyHands) && weapons.hands.areStill;
        if (areFree && weapons.bearer.isReady && weapons.canUseWeapons())
        {
            willBeArmed = false;
            spared = null;
            weapons.checkIfDrawSingleOrDualWeapon();
        }
    }

    /// <summary>
    /// Whoever is up to his chest in water has his weapon on his back. His fists he keeps, for whoever follows him there.
    /// </summary>
    internal void keepDry()
    {
        bool wasWading = isWading;
        isWading = !Owner.requests.usedByAI && Owner.activity.isFree(claims.body)
            && Owner.wading.depth > (wasWading ? Shallow : Deep);
        if (isWading && !wasWading)
        {
            Owner.activity.occupy(this, Owner, claims.emptyHands);
        }
        else if (wasWading && !isWading)
        {
            Owner.activity.release(this);
        }
    }

    private void putWeaponAway(bool atOnce)
    {
        emptiedAt = Time.Now;
        if (Owner.weaponsManager is not { } weapons || !weapons.IsAlive() || !weapons.hands.areArmed)
        {
            return;
        }

        willBeArmed = true;
        if (!atOnce)
        {
            weapons.checkIfKeepSingleOrDualWeapon();
        }

        // There may be no room to stand up for it; and of two that are being changed, neither may be in the hands yet.
        if (atOnce || weapons.isUsingWeapons())
        {
            weapons.checkIfDisableCurrentWeapon();
        }
    }
}
