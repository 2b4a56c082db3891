/*
 * Switches the third-person weapon between a grip with both hands and one with just the hand that
 * draws it. Both setters change the hand flags and the one-handed state at once, then start a
 * timed motion on Owner.motion if deactivateIKIfNotAiming is off. forget restores the flags
 * without any motion, so it works alone as well as at the start of the way back.
 */
namespace Tarnwick.Game;

/// <summary>In third person a weapon for two hands can be held in one.</summary>
public sealed class holdWield : ComponentPart<IKWeaponSystem>
{
    private const float LetGoSeconds = 0.2f;

    private IKWeaponSystem.IKWeaponInfo info => Owner.thirdPersonWeaponInfo;

    public bool usingWeaponAsOneHandWield { get; private set; }

    public bool getUsingWeaponAsOneHandWieldState() => usingWeaponAsOneHandWield;

    public void setCurrentWeaponAsOneHandWield()
    {
        // Stays false unless a drawing hand is the right one; letGo then gives the weight to the
        // other side.
        bool isRight = false;
        foreach (IKWeaponSystem.IKWeaponsPosition hand in info.handsInfo)
        {
            if (hand.usedToDrawWeapon)
            {
                hand.transformFollowByHand = hand.position;
                isRight |= hand.limb == IkGoal.RightHand;
            }
            else
            {
                hand.ignoreIKWeight = hand.handInPositionToAim = true;
            }
        }

        setOneHanded(true);
        Owner.pair.setUsingRightHandDualWeaponState(isRight);
        if (!info.deactivateIKIfNotAiming)
        {
            info.usedOnRightHand = isRight;
            Owner.motion.start(letGo(isRight));
        }
    }

    public void setCurrentWeaponAsTwoHandsWield()
    {
        forget();
        Owner.firing.OrNull()?.place.tellSingle();
        info.usedOnRightHand = false;
        if (!info.deactivateIKIfNotAiming)
        {
            Owner.motion.start(takeHold());
        }
    }

    /// <summary>The next time it is held alone, both hands hold it.</summary>
    internal void forget()
    {
        if (!usingWeaponAsOneHandWield)
        {
            return;
        }

        setOneHanded(false);
        foreach (IKWeaponSystem.IKWeaponsPosition hand in info.handsInfo)
        {
            if (!hand.usedToDrawWeapon)
            {
                hand.ignoreIKWeight = false;
                // False where takeHold can follow, which sets it after the glide; true where no
                // motion starts that would set it.
                hand.handInPositionToAim = info.deactivateIKIfNotAiming;
                hand.transformFollowByHand = hand.position;
            }
        }
    }

    /// <summary>
    /// The state here and the one in info change together, so set them only through this.
    /// </summary>
    private void setOneHanded(bool state) => usingWeaponAsOneHandWield = info.usingWeaponAsOneHandWield = state;

    private IEnumerator<Wait> letGo(bool isRight)
    {
        Owner.carry.setMoving(true);
        // For the right hand the targets are 0 and 1, for the left 1 and 0.
        Owner.hands.setTargets(isRight ? 0f : 1f, isRight ? 1f : 0f);
        yield return Wait.Seconds(LetGoSeconds);
        Owner.carry.setMoving(false);
        yield return Wait.For(Owner.motion.glide(Owner.pair.sideOf(info).walkPosition, info.changeOneOrTwoHandWieldSpeed));
    }

    private IEnumerator<Wait> takeHold()
    {
        Owner.carry.setMoving(true);
        // The weapon reaches its two-handed pose first; only then do both hands get full weight.
        yield return Wait.For(Owner.motion.glide(info.walkPosition, info.changeOneOrTwoHandWieldSpeed));

        Owner.hands.setTargets(1f, 1f);
        info.handsInfo.ForEach(static hand => hand.handInPositionToAim = true);
        Owner.carry.setMoving(false);
    }
}
