namespace Tarnwick.Game;

/// <summary>Hands on a weapon: they reach for it, hold it and let it go.</summary>
public sealed class armedHands : ComponentPart<IKSystem>
{
    /// <summary>Who puts a weapon away because he wants another doesn't take his time.</summary>
    private const float Haste = 2.5f;

    private IKWeaponSystem.IKWeaponInfo? settings;

    /// <summary>The hands are letting go; the rest follows once they are free.</summary>
    private bool disableWeapons;

    /// <summary>The hands are on a weapon, or on their way to or from one.</summary>
    public bool usingWeapons { get; private set; }

    internal float haste => Owner.weaponsManager.OrNull()?.hands.changingWeapon == true ? Haste : 1f;

    public void setUsingWeaponsState(bool state)
    {
        usingWeapons = state;
        if (!state)
        {
            Owner.paired.disableUsingDualWeaponState();
        }
    }

    public void setDisableWeaponsState(bool state)
    {
        disableWeapons = state;
        Owner.paired.setParting(state);
    }

    public void quickKeepWeaponState() => setDisableWeaponsState(true);

    /// <summary>To the weapon: the hand that draws it first, and the other one when the weapon has come. Or back.</summary>
    public void setIKWeaponState(bool state, IKWeaponSystem.IKWeaponInfo IKPositions, bool useHandToDrawWeapon)
    {
        if (state)
        {
            if (!useHandToDrawWeapon)
            {
                // The second hand only ever joins the first on the same weapon.
                Owner.paired.disableUsingDualWeaponState();
            }

            begin(IKPositions);
            take(IKPositions, useHandToDrawWeapon);
            return;
        }

        settings = IKPositions;
        if (Owner.paired.usingDualWeapon)
        {
            pairedHands.handOf(IKPositions)?.turnBack();
        }
        else
        {
            letGo(IKPositions);
            IKPositions.handsInPosition = false;
        }
    }

    public void quickDrawWeaponState(IKWeaponSystem.IKWeaponInfo IKPositions)
    {
        begin(IKPositions);
        float weight = IKPositions.deactivateIKIfNotAiming ? 0f : 1f;
        if (Owner.paired.usingDualWeapon)
        {
            // The other hand may still be on its way to its own weapon.
            pairedHands.handOf(IKPositions)?.place(weight);
        }
        else
        {
            stopPaths();
            foreach (IKWeaponSystem.IKWeaponsPosition hand in IKPositions.handsInfo)
            {
                hand.place(IKPositions.usingWeaponAsOneHandWield && !hand.usedToDrawWeapon ? 0f : weight);
            }
        }

        checkHandsInPosition(true);
    }

    public void stopIKWeaponsActions()
    {
        stopPaths();
        setUsingWeaponsState(false);
        setDisableWeaponsState(false);
    }

    /// <summary>All hands have reached the weapon, or have let go of it.</summary>
    public void checkHandsInPosition(bool drawingWeapon)
    {
        if (Owner.paired.usingDualWeapon)
        {
            Owner.paired.check(drawingWeapon);
        }
        else if (settings != null && settings.handsInfo.TrueForAll(hand => hand.handInPositionToAim == drawingWeapon))
        {
            settings.handsInPosition = drawingWeapon;
        }
    }

    public void setElbowsIKTargetValue(float leftValue, float rightValue) =>
        settings?.handsInfo.ForEach(hand => hand.elbowInfo.targetValue = hand.limb == IkGoal.RightHand ? rightValue : leftValue);

    internal void disable() => disableWeapons = true;

    internal void advance()
    {
        if (!usingWeapons)
        {
            return;
        }

        bool areFree = true;
        float most = Time.Delta * Owner.IKSpeed * haste;
        if (Owner.paired.usingDualWeapon)
        {
            areFree = Owner.paired.advance(most);
        }
        else if (settings != null)
        {
            foreach (IKWeaponSystem.IKWeaponsPosition hand in settings.handsInfo)
            {
                areFree &= hand.advance(most, hand.ignoreIKWeight);
            }
        }

        if (areFree && (disableWeapons || Owner.paired.isParting))
        {
            setDisableWeaponsState(false);
            checkHandsInPosition(false);
            setUsingWeaponsState(false);
        }
    }

    internal void lead()
    {
        if (Owner.paired.usingDualWeapon)
        {
            Owner.paired.lead();
        }
        else if (settings != null)
        {
            foreach (IKWeaponSystem.IKWeaponsPosition hand in settings.handsInfo)
            {
                if (hand.handUsedInWeapon)
                {
                    Owner.limbs.lead(hand);
                }
            }
        }
    }

    /// <summary>Whatever the hands were still doing with other weapons, they take this one now.</summary>
    private void begin(IKWeaponSystem.IKWeaponInfo info)
    {
        if (Owner.paired.isParting)
        {
            Owner.paired.disableUsingDualWeaponState();
        }

        setDisableWeaponsState(false);
        if (settings != info && !Owner.paired.holds(settings))
        {
            settings?.dropHands();
        }

        Owner.paired.dropOthers(info);
        settings = info;
        usingWeapons = true;
    }

    private void take(IKWeaponSystem.IKWeaponInfo info, bool useHandToDrawWeapon)
    {
        if (Owner.paired.usingDualWeapon)
        {
            Owner.paths.start(pairedHands.handOf(info), info, keeping: false);
            return;
        }

        foreach (IKWeaponSystem.IKWeaponsPosition hand in info.handsInfo)
        {
            if (hand.usedToDrawWeapon == useHandToDrawWeapon)
            {
                Owner.paths.start(hand, info, keeping: false);
            }
        }
    }

    private void letGo(IKWeaponSystem.IKWeaponInfo info)
    {
        foreach (IKWeaponSystem.IKWeaponsPosition hand in info.handsInfo)
        {
            if (!hand.usedToDrawWeapon)
            {
                Owner.paths.start(hand, info, keeping: true);
            }
            else
            {
                disableWeapons |= hand.turnBack();
            }
        }
    }

    private void stopPaths()
    {
        Owner.paired.stopPaths();
        settings?.handsInfo.ForEach(static hand => StopRoutine(hand.handMovementCoroutine));
    }
}
