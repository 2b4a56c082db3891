namespace Tarnwick.Game;

/// <summary>
/// What the hands hold, or take when they draw: one weapon or a pair. It stays the same until all of it is back on the body; what is chosen
/// meanwhile comes next. So nobody ever holds one weapon and means another, whenever he is interrupted.
/// </summary>
public sealed class weaponsHands : ComponentPart<playerWeaponsManager>
{
    private heldWeapons next;
    private bool drawsNext;

    internal heldWeapons held { get; private set; }

    /// <summary>What the hands held goes back to make room for what was chosen.</summary>
    public bool changingWeapon { get; private set; }

    /// <summary>The change ends with a pair in the hands.</summary>
    public bool changingDualWeapon => changingWeapon && next.isPair;

    /// <summary>Of a pair, the right one.</summary>
    public IKWeaponSystem? currentIKWeapon => held.leading;

    public playerWeaponSystem? currentWeaponSystem => held.leading.OrNull()?.getWeaponSystemManager();

    public string currentWeaponName => held.leading.OrNull()?.getWeaponSystemName() ?? "";

    /// <summary>What the player wants to have. It may still wait for free hands.</summary>
    internal heldWeapons chosen => changingWeapon ? next : held;

    /// <summary>A weapon is in the hands, or will be as soon as they are free.</summary>
    internal bool areArmed => Owner.drawing.isUsingWeapons() || (changingWeapon && drawsNext);

    /// <summary>Also whoever lies on the ground or hangs from an edge, and takes it up again.</summary>
    internal bool stayArmed => areArmed || Owner.playerManager is { hands.willBeArmed: true };

    internal bool isAnythingSelected => chosen.leading != null;

    /// <summary>Nothing is on its way between hands and body.</summary>
    internal bool areStill => !changingWeapon && !currentWeaponIsMoving();

    /// <summary>What was drawn has arrived, with a hand at each of its grips.</summary>
    internal bool areReady => areStill && isPlayerCarringWeapon() && (held.isPair || currentWeaponWithHandsInPosition());

    /// <summary>Weapons are in use, and one has arrived in the hands.</summary>
    internal bool holdWeapon => Owner.mode.weaponsModeActive && isPlayerCarringWeapon();

    internal bool holdTool => currentWeaponSystem is { weaponSettings.isTool: true };

    private bool areFree => !held.any(static weapon => weapon.carry.isOut)
        && !(Owner.view.isThirdPersonView && (Owner.IKManager?.usingWeapons ?? false));

    public playerWeaponSystem? getCurrentWeaponSystem() => currentWeaponSystem;

    /// <summary>The weapon has arrived in the hands.</summary>
    public bool isPlayerCarringWeapon() => held.all(static weapon => weapon.isPlayerCarringWeapon());

    /// <summary>Both hands are on a single weapon.</summary>
    public bool currentWeaponWithHandsInPosition() => held.leading is { thirdPersonWeaponInfo.handsInPosition: true };

    public bool currentWeaponIsMoving() => held.any(static weapon => weapon.isWeaponMoving());

    public bool weaponsAreMoving() => changingWeapon;

    /// <summary>Free hands take these when they draw. Others put away what they hold, and take these instead.</summary>
    /// <param name="draws">Also hands that held nothing.</param>
    internal void choose(heldWeapons weapons, bool draws = false)
    {
        draws |= areArmed;
        if (!changingWeapon && weapons.isSame(held))
        {
            if (draws)
            {
                draw();
            }

            return;
        }

        Owner.cursor.lockCursorAgain();
        if (Owner.drawing.isUsingWeapons())
        {
            Owner.drawing.putAway(held);
        }

        if (!Owner.drawing.isUsingWeapons())
        {
            (next, drawsNext, changingWeapon) = (weapons, draws, true);
            advance();
        }
    }

    internal void draw()
    {
        if (changingWeapon)
        {
            drawsNext = true;
        }
        else if (!Owner.drawing.isUsingWeapons())
        {
            (next, drawsNext, changingWeapon) = (held, true, true);
            advance();
        }
    }

    /// <summary>In third person the weapon is there within a moment, unless others have to make room first.</summary>
    internal void drawAtOnce()
    {
        if (changingWeapon || held.isPair)
        {
            draw();
        }
        else
        {
            Owner.drawing.take(held, atOnce: true);
        }
    }

    /// <summary>Whoever carries a crate or sneaks goes on with that, and has the weapon in his hands afterwards.</summary>
    internal void drawLater()
    {
        if (!areArmed)
        {
            Owner.playerManager?.hands.takeUpLater();
        }
    }

    /// <summary>By the motion of hands.</summary>
    internal void putAway()
    {
        drawsNext = false;
        if (Owner.drawing.isUsingWeapons())
        {
            Owner.drawing.putAway(held);
        }
    }

    /// <summary>Whatever they were doing, they are free within this moment.</summary>
    internal void empty()
    {
        if (!areFree)
        {
            Owner.holstering.putAway(held);
        }

        if (changingWeapon)
        {
            take(next);
        }
    }

    /// <summary>The weapon was thrown away, taken or destroyed.</summary>
    internal void lose(IKWeaponSystem weapon)
    {
        if (changingWeapon)
        {
            next = next.without(weapon);
        }

        if (held.has(weapon))
        {
            bool draws = changingWeapon && drawsNext;
            empty();
            take(held.without(weapon));
            if (draws)
            {
                draw();
            }
        }
    }

    /// <summary>Each frame.</summary>
    internal void advance()
    {
        if (changingWeapon && areFree)
        {
            bool draws = drawsNext;
            take(next);
            if (draws)
            {
                Owner.drawing.take(held);
                Owner.aim.aimCurrentWeaponWhenItIsReady(Owner.aim.aimModeInputPressed);
            }
        }
    }

    private void take(heldWeapons weapons)
    {
        heldWeapons before = held;
        (held, changingWeapon, drawsNext) = (weapons, false, false);
        foreach (IKWeaponSystem weapon in before)
        {
            if (before.isPair && !(held.isPair && held.has(weapon)))
            {
                weapon.getWeaponSystemManager()?.place.tellSingle();
            }
        }

        Owner.aimedBody.getCurrentWeaponRotation(held.leading);
        Owner.display.showHeld();
    }
}
