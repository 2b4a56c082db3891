namespace Tarnwick.Game;

/// <summary>Hands on weapons: both on one, or one on each of a pair.</summary>
public sealed class armedHands : ComponentPart<IKSystem>
{
    private IKWeaponSystem.IKWeaponInfo? settings;
    private IKWeaponSystem.IKWeaponInfo? rightSettings;
    private IKWeaponSystem.IKWeaponInfo? leftSettings;

    /// <summary>The hands are letting go; the rest follows once they are free.</summary>
    private bool disableWeapons;
    private bool disablingDualWeapons;

    /// <summary>The hands are on a weapon, or on their way to or from one.</summary>
    public bool usingWeapons { get; private set; }

    public bool usingDualWeapon { get; private set; }

    private IKWeaponSystem.IKWeaponsPosition? right => rightSettings?.rightHandDualWeaopnInfo.handsInfo is [{ } hand, ..] ? hand : null;

    private IKWeaponSystem.IKWeaponsPosition? left => leftSettings?.leftHandDualWeaponInfo.handsInfo is [{ } hand, ..] ? hand : null;

    public void setUsingWeaponsState(bool state)
    {
        usingWeapons = state;
        usingDualWeapon &= state;
    }

    public void setDisableWeaponsState(bool state) => disableWeapons = disablingDualWeapons = state;

    public void quickKeepWeaponState() => setDisableWeaponsState(true);

    /// <summary>The use as a pair ends when both hands have let go.</summary>
    public void setUsingDualWeaponState(bool state)
    {
        usingDualWeapon |= state;
        disablingDualWeapons = !state;
    }

    public void disableUsingDualWeaponState() => usingDualWeapon = disablingDualWeapons = false;

    public void setIKWeaponsRightHandSettings(IKWeaponSystem.IKWeaponInfo IKPositions)
    {
        abandon(rightSettings, IKPositions, leftSettings);
        rightSettings = IKPositions;
    }

    public void setIKWeaponsLeftHandSettings(IKWeaponSystem.IKWeaponInfo IKPositions)
    {
        abandon(leftSettings, IKPositions, rightSettings);
        leftSettings = IKPositions;
    }

    /// <summary>To the weapon: the hand that draws it first, and the other one when the weapon has come. Or back.</summary>
    public void setIKWeaponState(bool state, IKWeaponSystem.IKWeaponInfo IKPositions, bool useHandToDrawWeapon)
    {
        if (state)
        {
            // The second hand only ever joins the first on the same weapon.
            usingDualWeapon &= useHandToDrawWeapon;
            begin(IKPositions);
            take(IKPositions, useHandToDrawWeapon);
            return;
        }

        settings = IKPositions;
        if (usingDualWeapon)
        {
            turnBack(sideHand(IKPositions));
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
        stopPaths();
        float weight = IKPositions.deactivateIKIfNotAiming ? 0f : 1f;
        if (usingDualWeapon)
        {
            place(sideHand(IKPositions), weight);
        }
        else
        {
            foreach (IKWeaponSystem.IKWeaponsPosition hand in IKPositions.handsInfo)
            {
                place(hand, IKPositions.usingWeaponAsOneHandWield && !hand.usedToDrawWeapon ? 0f : weight);
            }
        }

        checkHandsInPosition(true);
    }

    public void stopIKWeaponsActions()
    {
        stopPaths();
        usingWeapons = usingDualWeapon = false;
        setDisableWeaponsState(false);
    }

    /// <summary>All hands have reached the weapon, or have let go of it.</summary>
    public void checkHandsInPosition(bool drawingWeapon)
    {
        if (usingDualWeapon)
        {
            check(rightSettings?.rightHandDualWeaopnInfo, drawingWeapon);
            check(leftSettings?.leftHandDualWeaponInfo, drawingWeapon);
        }
        else if (settings != null && settings.handsInfo.TrueForAll(hand => hand.handInPositionToAim == drawingWeapon))
        {
            settings.handsInPosition = drawingWeapon;
        }
    }

    public void setElbowsIKTargetValue(float leftValue, float rightValue) =>
        settings?.handsInfo.ForEach(hand => hand.elbowInfo.targetValue = hand.limb == IkGoal.RightHand ? rightValue : leftValue);

    internal void disable() => disableWeapons = true;

    internal bool isOnPair => usingDualWeapon;

    internal void advance()
    {
        if (!usingWeapons)
        {
            return;
        }

        bool areFree = true;
        if (usingDualWeapon)
        {
            areFree = advance(right, false) & advance(left, false);
        }
        else if (settings != null)
        {
            foreach (IKWeaponSystem.IKWeaponsPosition hand in settings.handsInfo)
            {
                areFree &= advance(hand, hand.ignoreIKWeight);
            }
        }

        if (areFree && (disableWeapons || disablingDualWeapons))
        {
            setDisableWeaponsState(false);
            checkHandsInPosition(false);
            usingWeapons = usingDualWeapon = false;
        }
    }

    internal void lead()
    {
        if (usingDualWeapon)
        {
            lead(right);
            lead(left);
        }
        else if (settings != null)
        {
            foreach (IKWeaponSystem.IKWeaponsPosition hand in settings.handsInfo)
            {
                lead(hand.handUsedInWeapon ? hand : null);
            }
        }
    }

    private static void check(IKWeaponSystem.dualWeaponInfo? side, bool drawingWeapon)
    {
        if (side is { handsInfo: [{ } hand, ..] } && hand.handInPositionToAim == drawingWeapon)
        {
            side.handsInPosition = drawingWeapon;
        }
    }

    private static IKWeaponSystem.IKWeaponsPosition? sideHand(IKWeaponSystem.IKWeaponInfo info) =>
        (info.usedOnRightHand ? info.rightHandDualWeaopnInfo : info.leftHandDualWeaponInfo).handsInfo is [{ } hand, ..] ? hand : null;

    private static void place(IKWeaponSystem.IKWeaponsPosition? hand, float weight)
    {
        if (hand != null)
        {
            hand.setWeight(weight);
            hand.elbowInfo.setWeight(weight);
            hand.handInPositionToAim = true;
            hand.transformFollowByHand = hand.position;
        }
    }

    /// <summary>Whatever the hands were still doing with other weapons, they take this one now.</summary>
    private void begin(IKWeaponSystem.IKWeaponInfo info)
    {
        usingDualWeapon &= !disablingDualWeapons;
        setDisableWeaponsState(false);
        abandon(settings, info, usingDualWeapon ? rightSettings : null, usingDualWeapon ? leftSettings : null);
        if (!usingDualWeapon)
        {
            abandon(rightSettings, info);
            abandon(leftSettings, info);
        }

        settings = info;
        usingWeapons = true;
    }

    private static void abandon(IKWeaponSystem.IKWeaponInfo? old, params ReadOnlySpan<IKWeaponSystem.IKWeaponInfo?> used)
    {
        if (old != null && !used.Contains(old))
        {
            old.handsInfo.ForEach(drop);
            old.rightHandDualWeaopnInfo.handsInfo.ForEach(drop);
            old.leftHandDualWeaponInfo.handsInfo.ForEach(drop);
            old.handsInPosition = false;
        }
    }

    private static void drop(IKWeaponSystem.IKWeaponsPosition hand)
    {
        StopRoutine(hand.handMovementCoroutine);
        hand.setWeight(0f);
        hand.elbowInfo.setWeight(0f);
        hand.handInPositionToAim = false;
    }

    private void take(IKWeaponSystem.IKWeaponInfo info, bool useHandToDrawWeapon)
    {
        if (usingDualWeapon)
        {
            Owner.paths.start(sideHand(info), info, keeping: false);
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
                disableWeapons |= turnBack(hand);
            }
        }
    }

    /// <summary>False if the hand has the weapon already, and has to put it away first.</summary>
    private static bool turnBack(IKWeaponSystem.IKWeaponsPosition? hand)
    {
        if (hand is not { handInPositionToAim: false })
        {
            return false;
        }

        StopRoutine(hand.handMovementCoroutine);
        hand.targetValue = 0f;
        return true;
    }

    private void stopPaths()
    {
        StopRoutine(right?.handMovementCoroutine);
        StopRoutine(left?.handMovementCoroutine);
        settings?.handsInfo.ForEach(static hand => StopRoutine(hand.handMovementCoroutine));
    }

    /// <summary>True if the hand is free.</summary>
    private bool advance(IKWeaponSystem.IKWeaponsPosition? hand, bool onlyLetsGo)
    {
        if (hand == null)
        {
            return true;
        }

        float most = Time.Delta * Owner.IKSpeed;
        if (!onlyLetsGo || hand.targetValue == 0f)
        {
            hand.HandIKWeight = Maths.MoveTowards(hand.HandIKWeight, hand.targetValue, most);
        }

        if (!onlyLetsGo || hand.elbowInfo.targetValue == 0f)
        {
            hand.elbowInfo.elbowIKWeight = Maths.MoveTowards(hand.elbowInfo.elbowIKWeight, hand.elbowInfo.targetValue, most);
        }

        return hand.HandIKWeight == 0f;
    }

    private void lead(IKWeaponSystem.IKWeaponsPosition? hand)
    {
        if (hand != null && hand.transformFollowByHand.IsAlive())
        {
            Owner.limbs.lead(hand.limb, hand.transformFollowByHand, hand.HandIKWeight);
            Owner.limbs.bend(hand.elbowInfo.elbow, hand.elbowInfo.position, hand.elbowInfo.elbowIKWeight);
        }
    }
}
