/*
 * Swings the weapon to an editing pose and back, and moves the left hand between its grip and a
 * place aside. The weapon goes through holdMotion while the hand has a routine of its own, so both
 * can move at the same time. editingAttachments is set before anything else, because the hand's
 * parent, elbows and goal depend on it. enableOrDisableEditAttachment takes time,
 * quickEnableOrDisableEditAttachment sets the end state at once, and stopEditAttachment uses the
 * quick way to break editing off.
 */
namespace Tarnwick.Game;

/// <summary>Shows the weapon to its bearer while attachments are changed, and takes the left hand out of the way.</summary>
public sealed class holdEditing : ComponentPart<IKWeaponSystem>
{
    private Routine? handAttachmentCoroutine;

    public bool editingAttachments { get; private set; }

    /// <summary>Alone in one hand it is shown as in both, not as one of a pair.</summary>
    private IKWeaponSystem.weaponPoses poses => Owner.wield.usingWeaponAsOneHandWield ? Owner.poses.view : Owner.poses.current;

    public Transform? getThirdPersonAttachmentCameraPosition() =>
        (Owner.wield.usingWeaponAsOneHandWield ? Owner.thirdPersonWeaponInfo : Owner.poses.third).attachmentCameraPosition.OrNull();

    public void enableOrDisableEditAttachment(bool state)
    {
        editingAttachments = state;
        // This does nothing for a weapon that isn't carried, yet the flag above is set all the
        // same and the hand can still move.
        Owner.motion.start(go(state));
        if (Owner.poses.isFirstPerson || !Owner.thirdPersonWeaponInfo.deactivateIKIfNotAiming)
        {
            moveHandForAttachment();
        }

        Owner.idle.setLastTimeMoved();
    }

    public void quickEnableOrDisableEditAttachment(bool state)
    {
        editingAttachments = state;
        if (Owner.carry.carrying)
        {
            // A motion still under way would write its own pose over this one in a later frame.
            Owner.motion.stopWeaponMovement();
            Owner.poses.take(state ? poses.editAttachmentPosition : Owner.poses.carried);
            if (!state && !Owner.poses.isFirstPerson)
            {
                Owner.atOnce.checkDeactivateIKIfNotAiming();
            }
        }

        straightenMesh();
        if (Owner.secondGrip.hand is { } hand)
        {
            StopRoutine(handAttachmentCoroutine);
            // The parent changes first, since goal and turnOf give local values that count below
            // the new parent.
            followGrip(hand);
            (hand.LocalPosition, hand.LocalRotation) = (goal(hand), turnOf(hand));
        }
    }

    /// <summary>Whoever is interrupted has weapon and hand where they were, at once.</summary>
    public void stopEditAttachment()
    {
        if (editingAttachments)
        {
            quickEnableOrDisableEditAttachment(false);
            Owner.idle.setLastTimeMoved();
        }
    }

    /// <summary>To where it edits, or back to its grip.</summary>
    public void moveHandForAttachment()
    {
        if (Owner.secondGrip.hand is { } hand)
        {
            StopRoutine(handAttachmentCoroutine);
            followGrip(hand);
            handAttachmentCoroutine = StartRoutine(moveHand(hand, goal(hand), Owner.poses.view.editAttachmentHandSpeed));
        }
    }

    private IEnumerator<Wait> go(bool opens)
    {
        IKWeaponSystem.IKWeaponInfo info = Owner.poses.view;
        // True for a third-person weapon that hangs on the hand outside aiming. It is taken off
        // the hand when editing opens, and goes back into it instead of swinging when editing
        // closes.
        bool hangs = !Owner.poses.isFirstPerson && info.deactivateIKIfNotAiming;
        if (hangs && opens)
        {
            Owner.hands.takeHold();
            Owner.poses.hangOn(Transform);
        }

        if (!hangs || opens)
        {
            Owner.carry.setMoving(true);
            straightenMesh();
            Transform? place = opens ? poses.editAttachmentPosition : Owner.poses.carried;
            yield return Wait.For(Owner.motion.swing(place, info.editAttachmentMovementSpeed));

            // holdIdle lets the weapon drift only while nothing is moving, so this state has to
            // end with the swing.
            Owner.carry.setMoving(false);
        }
        else
        {
            Owner.hands.hangInHand();
            yield return Wait.For(Owner.atOnce.settleInHand());
        }
    }

    private void straightenMesh() => Owner.sway.resetSwayValue();

    /// <summary>In third person the arm is free while the hand edits.</summary>
    private void followGrip(Transform hand)
    {
        if (Owner.poses.isFirstPerson)
        {
            return;
        }

        if (Owner.carry.carrying)
        {
            float elbows = editingAttachments ? 0f : 1f;
            Owner.hands.setElbowsIKTargetValue(elbows, elbows);
            Owner.weaponsManager.OrNull()?.IKManager?.setElbowsIKTargetValue(elbows, elbows);
        }

        IKWeaponSystem.IKWeaponInfo info = Owner.thirdPersonWeaponInfo;
        // The hand keeps its place in the world, so that it sets out from where it is seen.
        // Without a living new parent it stays below the old one.
        if ((editingAttachments ? info.leftHandEditPosition : info.leftHandParent).OrNull() is { } parent)
        {
            hand.SetParent(parent, keepPose: true);
        }
    }

    /// <summary>In first person the hand stays below its grip, wherever the place beside the weapon hangs.</summary>
    private Vector3 goal(Transform hand) => !editingAttachments ? Owner.secondGrip.rest
        : Owner.poses.isFirstPerson && Owner.firstPersonWeaponInfo.leftHandEditPosition.OrNull() is { } aside
            ? hand.Parent?.ToLocalPoint(aside.Position) ?? aside.Position
        : Vector3.Zero;

    /// <summary>In first person the hand keeps the turn that the level gave it.</summary>
    private Quaternion turnOf(Transform hand) => Owner.poses.isFirstPerson ? hand.LocalRotation : Quaternion.Identity;

    private IEnumerator<Wait> moveHand(Transform hand, Vector3 place, float speed)
    {
        (Vector3 position, Quaternion rotation, Quaternion turn) = (hand.LocalPosition, hand.LocalRotation, turnOf(hand));
        // At 0.5 metres a second, a way of 0.25 takes 0.5 seconds. A speed of 0 or less gives 0
        // seconds, and part is then 1 at the first step.
        float seconds = speed > 0f ? Vector3.Distance(position, place) / speed : 0f, passed = 0f;
        // One step is made even for 0 seconds, so that the hand reaches its goal. The hand may be
        // gone after the wait, hence the check at the end.
        do
        {
            passed += Time.Delta;
            float part = seconds > 0f ? passed / seconds : 1f;
            hand.LocalPosition = Maths.Lerp(position, place, part);
            hand.LocalRotation = Rotation.Slerp(rotation, turn, part);
            yield return Wait.NextFrame;
        }
        while (passed < seconds && hand.IsAlive());
    }
}
