/*
 * Switches camera, movement and upper body as an aim starts or ends, and turns body and weapon
 * against each other by an angle that is blended over frames. getCurrentWeaponRotation has to run
 * first, since it picks the angle and the weapon that later blends work with.
 * activateOrDeactivateAimMode then sets the camera and ends in turnUpperBody, which starts the
 * blend; free fire also calls turnUpperBody directly when it ends. The blend writes extraRotation
 * and hands it to weapon and body alike. turnPivot does one frame's share of its turn per call.
 */
namespace Tarnwick.Game;

/// <summary>What aiming does to the body and the camera of the character.</summary>
public sealed class weaponsAimedBody : ComponentPart<playerWeaponsManager>
{
    /// <summary>The weapon's pivot turns with the body while it is drawn.</summary>
    public bool pivotPointRotationActive;
    public float pivotPointRotationSpeed = 6f;

    private Routine? changeExtraRotation;

    /// <summary>Degrees that body and weapon are turned against each other while aiming.</summary>
    public float extraRotation { get; private set; }

    public float targetRotation { get; private set; }

    public SceneObject? currentWeaponGameObject { get; private set; }

    /// <summary>
    /// A weapon that is null or gone leaves the previous object and angle in place.
    /// </summary>
    public void getCurrentWeaponRotation(IKWeaponSystem? weapon)
    {
        if (weapon.IsAlive())
        {
            currentWeaponGameObject = weapon.Object;
            // A pair or a one-handed weapon gets 0, which also keeps
            // checkSetExtraRotationCoroutine from starting a blend.
            targetRotation = Owner.hands.held.isPair || weapon.usingWeaponAsOneHandWield ? 0f : weapon.extraRotation;
        }
    }

    public void resetCurrentWeaponRotation(IKWeaponSystem weapon) => weapon.pointing.turnAgainstBody(0f);

    /// <summary>The camera looks over the shoulder, and the upper body follows the aim.</summary>
    public void activateOrDeactivateAimMode(bool state)
    {
        if (!state)
        {
            if (Owner.playerCameraManager is { aimingInThirdPerson: true } camera)
            {
                camera.deactivateAiming();
            }
        }
        else if (!Owner.freeFire.canFireWeaponsWithoutAiming
            || !Owner.freeFire.aimingWeaponFromShooting || Owner.freeFire.useAimCameraOnFreeFireMode)
        {
            // Skipped only when the fire button started the aim and useAimCameraOnFreeFireMode is
            // off. weaponsFreeFire.begin therefore sets aimingWeaponFromShooting before it asks
            // for the aim.
            Owner.playerCameraManager?.activateAiming();
        }

        Owner.playerManager?.enableOrDisableAiminig(state);
        if (Owner.upperBodyRotationManager is { } body && Owner.view.isThirdPersonView)
        {
            setRotationPoints(body);
        }

        turnUpperBody(state);
    }

    public void checkSetExtraRotationCoroutine(bool state)
    {
        // Two blends at once would both write extraRotation and pull it towards different targets.
        StopRoutine(changeExtraRotation);
        // With a targetRotation of 30 the blend goes to 30 for true and back to 0 for false; with
        // 0 none starts and extraRotation stays as it is.
        changeExtraRotation = targetRotation == 0f ? null : StartRoutine(blendExtraRotation(state ? targetRotation : 0f));
    }

    /// <summary>Tells the camera whom to help aiming at.</summary>
    public void setAimAssistInThirdPersonState() =>
        Owner.assist.help(
            Owner.playerCameraManager, Owner.cursor.cursorRectTransform, Owner.aim.aimingInThirdPerson, !Owner.hands.holdTool);

    internal void helpAgain() => Owner.assist.helpAgain(Owner.playerCameraManager, !Owner.hands.holdTool);

    internal void slowDownLook(bool state, float vertical, float horizontal)
    {
        if (state)
        {
            Owner.playerCameraManager?.changeRotationSpeedValue(vertical, horizontal);
        }
        else
        {
            Owner.playerCameraManager?.setOriginalRotationSpeed();
        }
    }

    internal void turnUpperBody(bool state)
    {
        checkSetExtraRotationCoroutine(state);
        Owner.upperBodyRotationManager?.enableOrDisableIKUpperBody(state);
        // Hands over the angle as it stands now; a running blend sends the later ones.
        Owner.upperBodyRotationManager?.setCurrentBodyRotation(extraRotation);
    }

    /// <summary>
    /// Changes the number alone: neither body nor weapon is told, and a blend still running goes on
    /// from 0.
    /// </summary>
    internal void straighten() => extraRotation = 0f;

    /// <summary>The body has turned to the aim as far as it can; the weapons do the rest.</summary>
    internal void pointWeapons()
    {
        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            if (weapon.IsAlive())
            {
                weapon.pointing.follow();
            }
        }
    }

    internal void turnPivot()
    {
        // Letting go of fire clears usingFreeFireMode while the aim still waits to end. Without
        // the check for that wait, the pivot would swing back to -180 degrees under a raised
        // weapon.
        if (!pivotPointRotationActive || Owner.pairing.usingDualWeapon || !Owner.drawing.carryingWeaponInThirdPerson
            || Owner.freeFire.checkToKeepWeaponAfterAimingWeaponFromShooting || !(Owner.playerCameraManager?.isCameraTypeFree() ?? false)
            || Owner.hands.held.leading.OrNull()?.thirdPersonWeaponInfo.weaponPivotPoint is not { } pivot || !pivot.IsAlive())
        {
            return;
        }

        // Outside free fire the pivot heads for a yaw of -180; in free fire an angle of 30 makes
        // that -150.
        float angle = Owner.freeFire.usingFreeFireMode ? Maths.SignedAngle(-pivot.Forward, Transform.Forward, Transform.Up) : 0f;
        // At speed 6 and a frame of 0.02 seconds this covers 0.12 of what is left, so the turn
        // slows as it nears its end.
        pivot.LocalRotation = Rotation.Lerp(
            pivot.LocalRotation, Rotation.Euler(new Vector3(0f, angle - 180f, 0f)), Time.Delta * pivotPointRotationSpeed);
    }

    private void setRotationPoints(upperBodyRotationSystem body)
    {
        body.setUsingDualWeaponState(Owner.pairing.usingDualWeapon);
        if (!Owner.pairing.usingDualWeapon)
        {
            if (Owner.hands.held.leading.OrNull()?.thirdPersonWeaponInfo is { useWeaponRotationPoint: true } single)
            {
                body.setCurrentWeaponRotationPoint(single.weaponRotationPoint, single.rotationPointInfo, true);
            }
        }
        else
        {
            if (Owner.hands.held.right.OrNull()?.thirdPersonWeaponInfo is { useWeaponRotationPoint: true } right)
            {
                body.setCurrentRightWeaponRotationPoint(right.weaponRotationPoint, right.rotationPointInfo, true);
            }

            if (Owner.hands.held.left.OrNull()?.thirdPersonWeaponInfo is { useWeaponRotationPoint: true } left)
            {
                body.setCurrentLeftWeaponRotationPoint(left.weaponRotationPoint, left.rotationPointInfo, true);
            }
        }

        body.setUsingWeaponRotationPointState(true);
    }

    private IEnumerator<Wait> blendExtraRotation(float target)
    {
        float part = 0f;
        do
        {
            part += Time.Delta;
            // Starts from the value just reached, not from the first one, so the blend speeds
            // ahead of a straight line. From 0 to 30 in frames of 0.1 seconds it gives 3, then
            // 8.4, then 14.88.
            extraRotation = Maths.Lerp(extraRotation, target, part);
            // A weapon that is gone is passed over, while the body still gets its angle.
            currentWeaponGameObject.OrNull()?.Get<IKWeaponSystem>()?.pointing.turnAgainstBody(extraRotation);
            Owner.upperBodyRotationManager?.setCurrentBodyRotation(extraRotation);
            yield return Wait.NextFrame;
        }
        while (part < 1f);
    }
}
