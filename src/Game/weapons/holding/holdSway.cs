/*
 * Moves the weapon's mesh a little against its holder, out of look, steps and idling.
 * setCurrentSwayInfo chooses the settings for view and gait, and currentWeaponSway uses them on
 * each call: offset and turn work out a target position and rotation, and the mesh is drawn part
 * of the way there. resetSwayValue instead starts a routine that brings the mesh home, and
 * currentWeaponSway leaves the mesh alone until that has ended.
 */
namespace Tarnwick.Game;

/// <summary>The weapon lags behind the look and bobs with the steps. Only its mesh moves, so this comes on top of every pose.</summary>
public sealed class holdSway : ComponentPart<IKWeaponSystem>
{
    public IKWeaponSystem.weaponSwayInfo thirdPersonSwayInfo = new();
    public IKWeaponSystem.weaponSwayInfo runThirdPersonSwayInfo = new();
    public IKWeaponSystem.weaponSwayInfo firstPersonSwayInfo = new();
    public IKWeaponSystem.weaponSwayInfo runFirstPersonSwayInfo = new();

    private Routine? swayValueCoroutine;

    /// <summary>The last one that sways.</summary>
    [BeginsAnew("weapons sway as he goes")] public IKWeaponSystem.weaponSwayInfo? currentSwayInfo { get; private set; }

    public bool currentlyUsingSway { get; private set; }

    public bool resetingWeaponSwayValue => swayValueCoroutine is { IsRunning: true };

    /// <summary>
    /// Settings without sway lower currentlyUsingSway but do not replace currentSwayInfo, because
    /// currentWeaponSway still needs the smoothing of the former ones to bring the mesh to rest.
    /// </summary>
    public void setCurrentSwayInfo(bool walking)
    {
        IKWeaponSystem.weaponSwayInfo wanted = Owner.poses.isFirstPerson
            ? walking ? firstPersonSwayInfo : runFirstPersonSwayInfo
            : walking ? thirdPersonSwayInfo : runThirdPersonSwayInfo;
        currentlyUsingSway = wanted.useSway;
        if (wanted.useSway)
        {
            currentSwayInfo = wanted;
        }
    }

    public void currentWeaponSway(
        float mouseX, float mouseY, float vertical, float horizontal,
        bool running, bool shooting, bool onGround, bool externalShakingActive,
        bool usingDevice, bool isThirdPersonView)
    {
        if (currentSwayInfo is not { useSway: true } info || resetingWeaponSwayValue || !Owner.carry.carrying
            || (isThirdPersonView && Owner.thirdPersonWeaponInfo.deactivateIKIfNotAiming) || Owner.mesh is not { } mesh)
        {
            return;
        }

        // What swayed until now comes to rest, instead of staying askew.
        if (!currentlyUsingSway || (isThirdPersonView && Owner.pair.isUsingDualWeapon()))
        {
            mesh.LocalPosition = Maths.Lerp(mesh.LocalPosition, Vector3.Zero, Time.Delta * info.resetSwayRotationSmooth);
            mesh.LocalRotation = Rotation.Slerp(mesh.LocalRotation, Quaternion.Identity, Time.Delta * info.resetSwayRotationSmooth);
            return;
        }

        bool isStill = mouseX == 0f && mouseY == 0f && vertical == 0f && horizontal == 0f && onGround;
        // The idle part is told first, since its playerMoving and idleActive are read further
        // down, in offset and turn as well.
        Owner.idle.watch(isStill, externalShakingActive, usingDevice);
        // In third person neither the mouse nor steps to the side sway the weapon; only walking
        // forwards or backwards does.
        Vector2 look = isThirdPersonView ? Vector2.Zero : felt(info, mouseX, mouseY);
        var walk = new Vector2(isThirdPersonView ? 0f : horizontal, vertical);
        bool isRunning = running && !Owner.carry.aiming;
        bool moves = info.usePositionSway || info.useBobPosition, turns = info.useRotationSway || info.useBobRotation;
        // Each call covers a share of the remaining gap, not a fixed distance: with a smoothing of
        // 6 and a frame of 0.02 seconds it is 12 percent. If neither sway nor bob is on, the
        // target is the resting place, and idling does not show either.
        mesh.LocalPosition = Maths.Lerp(
            mesh.LocalPosition, moves ? offset(info, look, walk, onGround, isRunning) : Vector3.Zero,
            Time.Delta * (moves && Owner.idle.playerMoving ? info.swayPositionSmooth : info.resetSwayPositionSmooth));
        mesh.LocalRotation = Rotation.Slerp(
            mesh.LocalRotation, turns ? Rotation.Euler(turn(info, look, walk, shooting, isRunning)) : Quaternion.Identity,
            Time.Delta * (turns && Owner.idle.playerMoving ? info.swayRotationSmooth : info.resetSwayRotationSmooth));
    }

    /// <summary>
    /// Each axis waves at its own speed. A wave value of 0.5, an amount of 0.02 and a multiplier of
    /// 2 give 0.02 on that axis.
    /// </summary>
    public Vector3 getSwayPosition(Vector3 speed, Vector3 amount, float multiplier) =>
        new Vector3(Time.Wave(speed.X), Time.Wave(speed.Y), Time.Wave(speed.Z)) * amount * multiplier;

    /// <summary>The mesh goes back into its place, and sways again from there.</summary>
    public void resetSwayValue()
    {
        // An earlier return must end first, or two routines would move the same mesh.
        stopResetSwayValue();
        if (Owner.mesh is { } mesh)
        {
            swayValueCoroutine = StartRoutine(goBack(mesh, Owner.poses.view.aimMovementSpeed));
        }
    }

    public void stopResetSwayValue()
    {
        // The mesh stays where the routine left it, and the next sway goes on from there.
        StopRoutine(swayValueCoroutine);
        swayValueCoroutine = null;
    }

    /// <summary>
    /// Each axis has its own dead zone, and what exceeds it counts in full: with a minimum of 0.1,
    /// 0.1 gives 0 but 0.11 gives 0.11.
    /// </summary>
    private static Vector2 felt(IKWeaponSystem.weaponSwayInfo info, float mouseX, float mouseY) => new(
        MathF.Abs(mouseX) > info.minMouseAmountForSway ? mouseX : 0f, MathF.Abs(mouseY) > info.minMouseAmountForSway ? mouseY : 0f);

    private Vector3 offset(IKWeaponSystem.weaponSwayInfo info, Vector2 look, Vector2 walk, bool onGround, bool isRunning)
    {
        Vector3 sway = default;
        if (info.usePositionSway)
        {
            float scale = isRunning ? info.swayPositionRunningMultiplier : 1f, most = info.swayPositionMaxAmount;
            // The minus makes the mesh lag behind the look. A look of 3 with a factor of 0.02
            // gives -0.06, which a limit of 0.05 cuts to -0.05.
            sway.X = Maths.Clamp(-look.X * info.swayPositionVertical * scale, -most, most);
            sway.Y = Maths.Clamp(-look.Y * info.swayPositionHorizontal * scale, -most, most);
        }

        if (info.useBobPosition && onGround && walk != Vector2.Zero)
        {
            float scale = Owner.carry.aiming ? info.bobPositionPercentageAiming : isRunning ? info.bobPositionRunningMultiplier : 1f;
            sway += getSwayPosition(info.bobPositionSpeed, info.bobPositionAmount, scale);
        }

        // While aiming, the bob is scaled a second time here: 0.5 above and 0.5 here leave a
        // quarter. The extra shift applies only without aiming, and depends on the direction of
        // walking, not on its speed.
        sway = Owner.carry.aiming
            ? sway * info.swayPositionPercentageAiming
            : sway + new Vector3(info.movingExtraPosition.X * sign(walk.X), 0f, info.movingExtraPosition.Z * sign(walk.Y));
        // Idling replaces the sway worked out so far instead of adding to it.
        if (Owner.idle.idleActive && !Owner.carry.moving)
        {
            sway = getSwayPosition(Owner.idle.idleSpeed, Owner.idle.idlePositionAmount, 1f);
        }

        // Comes last, so that the limits hold for idling, too. X of each pair is the lower limit
        // and Y the upper one; depth is not limited.
        if (info.useSwayPositionClamp)
        {
            sway.X = Maths.Clamp(sway.X, info.swayPositionHorizontalClamp.X, info.swayPositionHorizontalClamp.Y);
            sway.Y = Maths.Clamp(sway.Y, info.swayPositionVerticalClamp.X, info.swayPositionVerticalClamp.Y);
        }

        return sway;
    }

    /// <summary>
    /// Gives Euler angles in degrees: up and down go to X, sideways to Z, and Y stays 0 unless he
    /// idles.
    /// </summary>
    private Vector3 turn(IKWeaponSystem.weaponSwayInfo info, Vector2 look, Vector2 walk, bool shooting, bool isRunning)
    {
        Vector3 sway = default;
        if (info.useRotationSway)
        {
            sway = new Vector3(look.Y * info.swayRotationVertical, 0f, look.X * info.swayRotationHorizontal)
                * (isRunning ? info.swayRotationRunningMultiplier : 1f);
        }

        // Shooting stops the bob of the rotation, while that of the position in offset goes on.
        if (info.useBobRotation && !shooting)
        {
            sway += new Vector3(walk.Y * info.bobRotationVertical, 0f, walk.X * info.bobRotationHorizontal)
                * (Owner.carry.aiming ? info.bobRotationPercentageAiming : isRunning ? info.bobRotationRunningMultiplier : 1f);
        }

        if (Owner.carry.aiming)
        {
            sway *= info.swayRotationPercentageAiming;
        }

        if (Owner.idle.idleActive && !Owner.carry.moving)
        {
            sway = getSwayPosition(Owner.idle.idleSpeed, Owner.idle.idleRotationAmount, 1f);
        }

        if (info.useSwayRotationClamp)
        {
            sway.X = Maths.Clamp(sway.X, info.swayRotationClampX.X, info.swayRotationClampX.Y);
            sway.Z = Maths.Clamp(sway.Z, info.swayRotationClampZ.X, info.swayRotationClampZ.Y);
        }

        return sway;
    }

    /// <summary>
    /// Standing still gives 0, so that no extra shift remains.
    /// </summary>
    private static float sign(float value) => value > 0f ? 1f : value < 0f ? -1f : 0f;

    private IEnumerator<Wait> goBack(Transform mesh, float speed)
    {
        (Vector3 position, Quaternion rotation) = (mesh.LocalPosition, mesh.LocalRotation);
        // With a speed of 0 the first step already reaches the resting place, as the loop body
        // runs at least once. A speed of 4 takes a quarter of a second.
        float part = speed > 0f ? 0f : 1f;
        do
        {
            part += Time.Delta * speed;
            mesh.LocalPosition = Maths.Lerp(position, Vector3.Zero, part);
            mesh.LocalRotation = Rotation.Slerp(rotation, Quaternion.Identity, part);
            yield return Wait.NextFrame;
        }
        while (part < 1f && mesh.IsAlive());
    }
}
