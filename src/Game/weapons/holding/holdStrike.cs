/*
 * Runs a melee blow as one motion of the weapon. walkOrMeleeAttackWeaponPosition checks whether a
 * blow may begin, clears the stance and hands the routine go to Owner.motion. go repeats strike
 * for as long as another blow was asked for, and strike glides forward, deals the damage, waits
 * and brings the weapon back. meleeAtacking is true throughout, and holdRun, holdStance and
 * holdPointing hold back while it is.
 */
namespace Tarnwick.Game;

/// <summary>Uses the weapon as a club: a thrust, a moment's pause, and back.</summary>
public sealed class holdStrike : ComponentPart<IKWeaponSystem>
{
    /// <summary>All of him goes into a blow: metres and degrees, and the seconds until he is deepest.</summary>
    private const float Bend = 0.11f;
    private const float Lean = 16f;
    private const float SecondsDown = 0.16f;

    private bool wantsAnother;

    public bool meleeAtacking { get; private set; }

    public bool isMeleeAtacking() => meleeAtacking;

    public void walkOrMeleeAttackWeaponPosition()
    {
        // Who clicks twice wants two blows.
        wantsAnother = meleeAtacking && Owner.weaponsManager is { usedByAI: false };
        // The wish above is noted before this exit, so a click during a blow still counts. It is a
        // flag and no counter: three clicks in one blow bring just one more.
        if (meleeAtacking || Owner.carry.moving || !Owner.currentWeapon || !Owner.carry.carryingWeapon || !Owner.weaponsManager.IsAlive())
        {
            return;
        }

        bool isFirstPerson = Owner.poses.isFirstPerson;
        IKWeaponSystem.IKWeaponInfo info = Owner.poses.view;
        // In first person aiming forbids the blow; in third person the wall part decides, and
        // aiming is allowed.
        if (!info.useMeleeAttack || (isFirstPerson ? Owner.weaponsManager.isAimingWeapons() : !Owner.wall.weaponCanFire()))
        {
            return;
        }

        // Such a weapon hangs loosely in one hand until it is aimed, so the hands must grip it
        // before it can be swung. strike lets it hang again at the end.
        if (!isFirstPerson && info.deactivateIKIfNotAiming && !Owner.carry.aiming)
        {
            Owner.hands.takeHold();
            Owner.poses.hangOn(Transform);
        }

        // The button that fires a blade strikes, too.
        Owner.player.OrNull()?.Get<closeCombatSystem>()?.turnToView();
        Owner.run.leave();
        Owner.cursor.checkCursorState();
        Owner.wall.forget();
        Owner.firing.OrNull()?.checkMeleeAttackShakeInfo();
        Owner.motion.start(go(info, isFirstPerson));
    }

    public void checkMeleeAttackShakeInfo() => Owner.firing.OrNull()?.checkMeleeAttackShakeInfo();

    public void checkWeaponCameraShake() => Owner.firing.OrNull()?.checkWeaponCameraShake();

    /// <summary>Whatever breaks it off, such as a locker that hides the striker, it is over.</summary>
    private IEnumerator<Wait> go(IKWeaponSystem.IKWeaponInfo info, bool isFirstPerson)
    {
        try
        {
            meleeAtacking = true;
            do
            {
                // Cleared before each blow, so that only a click made during this one leads to the
                // next.
                wantsAnother = false;
                yield return Wait.For(strike(info, isFirstPerson));
            }
            while (wantsAnother);
        }
        finally
        {
            // A flag left true would block every later blow and keep the running pose from
            // changing.
            meleeAtacking = false;
        }
    }

    private IEnumerator<Wait> strike(IKWeaponSystem.IKWeaponInfo info, bool isFirstPerson)
    {
        Owner.blow.cutAir();
        Owner.player.OrNull()?.Get<IKFootSystem>()?.knees.give(Bend, Lean, SecondsDown);
        yield return Wait.For(Owner.motion.glide(Owner.poses.current.meleeAttackPosition, info.meleeAttackStartMovementSpeed));

        // The damage is checked only once the thrust has ended, not when the button is pressed.
        Owner.blow.checkMeleeAttackDamage();
        yield return Wait.Seconds(info.meleeAttackEndDelay);
        // Read after the pause, so that the weapon returns to the pose that fits now, even if he
        // began or stopped aiming during the blow.
        bool aims = !isFirstPerson && Owner.carry.aiming;
        if (!isFirstPerson && info.deactivateIKIfNotAiming && !aims)
        {
            Owner.hands.hangInHand();
            yield return Wait.For(Owner.atOnce.settleInHand());
        }
        else
        {
            Transform? rest = aims ? Owner.poses.third.aimPosition : Owner.poses.carried;
            yield return Wait.For(Owner.motion.glide(rest, info.meleeAttackEndMovementSpeed));
        }
    }
}
