/*
 * Keeps the pivot of a locked view with the player. begin prepares a new view; after that
 * followPlayerPositionOnLockedCamera finds a goal, from waypoints or from findGoal, lets approach
 * smooth the way there if the view wants it, and copies the pivot's place to
 * lockedMainCameraTransform. The focus box, the velocities and the two separate coordinates last
 * from call to call, so begin has to reset them for each view. reaches and catchUp serve a player
 * who has suddenly changed place.
 */
namespace Tarnwick.Game;

/// <summary>A locked view goes along with the player.</summary>
public sealed class lockedFollow : ComponentPart<playerCamera>
{
    /// <summary>Of a flat world: whoever stands farther from it isn't in it any more. In metres.</summary>
    private const float Thickness = 2f;

    /// <summary>A view that stands still shows nobody who is so many times as far away as before.</summary>
    private const float Farther = 2f;

    /// <summary>Metres.</summary>
    private const float Near = 8f;

    private playerCamera.FocusArea focusArea;
    private Vector3 lockedCameraFollowPlayerPositionVelocity;
    private float newVerticalPosition;
    private float newVerticalPositionVelocity;
    /// <summary>
    /// X or Z of the pivot, as moveInXAxisOn2_5d says.
    /// </summary>
    private float newHorizontalPosition;
    private float newHorizontalPositionVelocity;

    public void followPlayerPositionOnLockedCamera(float deltaTimeToUse)
    {
        lockedCameraSystem.cameraAxis? view = Owner.lockedView.currentLockedCameraAxisInfo;
        if (view == null || deltaTimeToUse <= 0f)
        {
            return;
        }

        if (!view.followPlayerPosition)
        {
            // One aims round the player, wherever the view stands.
            Owner.stage.lookCameraParent!.Position = Owner.follow.targetToFollow!.Position;
            return;
        }

        Vector3 goal;
        if (view.useWaypoints)
        {
            goal = Owner.waypoints.follow(view, deltaTimeToUse);
        }
        else
        {
            Transform aim = Owner.stage.lookCameraParent!;
            aim.LocalPosition = Vector3.Zero;
            // A limit can stop the pivot short of the player, so the aim is put on the target
            // itself instead of staying at its parent's origin.
            if (Owner.limits.useCameraLimit)
            {
                aim.Position = Owner.follow.targetToFollow!.Position;
            }

            goal = findGoal(view, deltaTimeToUse);
        }

        Transform pivot = Owner.stage.lockedCameraPivot!;
        pivot.Position = view.followPlayerPositionSmoothly ? approach(view, pivot.Position, goal, deltaTimeToUse) : goal;
        Owner.stage.lockedMainCameraTransform!.Position = pivot.Position;
    }

    /// <summary>Where the view wants to be with the player: now (true), or at the start of a view.</summary>
    public Vector3 getPositionToLimit(bool calculateOnRunTime)
    {
        lockedCameraSystem.cameraAxis view = Owner.lockedView.currentLockedCameraAxisInfo!;
        // The start of a view leaves out the box and the look-ahead and only limits the plain
        // position. Both ways need a current view.
        return calculateOnRunTime ? findGoal(view, Owner.follow.getCurrentDeltaTime()) : Owner.limits.apply(Transform.Position);
    }

    /// <summary>The middle of the box that follows only who pushes against it.</summary>
    public Vector3 calculateBoundPosition(bool calculateOnRunTime)
    {
        lockedCameraSystem.cameraAxis view = Owner.lockedView.currentLockedCameraAxisInfo!;
        // Without a collider the player counts as a box without size.
        Bounds player = Owner.mainCollider.OrNull()?.Bounds ?? new Bounds(Transform.Position, Transform.Position);
        // False builds the box anew with the measures of the current view. It has to come before
        // the first true of a view, or the box of the view before would go on.
        if (!calculateOnRunTime)
        {
            focusArea = new playerCamera.FocusArea(
                player, view.heightBoundTop, view.widthBoundRight, view.widthBoundLeft, view.depthBoundFront, view.depthBoundBackward);
        }

        focusArea.Update(player);
        return focusArea.centre + view.boundOffset;
    }

    internal void begin(lockedCameraSystem.cameraAxis view)
    {
        Transform pivot = Owner.stage.lockedCameraPivot!;
        calculateBoundPosition(false);
        Owner.waypoints.begin(view);
        Owner.lookAhead.begin();
        lockedCameraFollowPlayerPositionVelocity = Vector3.Zero;
        newVerticalPositionVelocity = newHorizontalPositionVelocity = 0f;
        // A replay puts the pivot in place even if the view has no zero transition.
        if (Scene.IsReplay)
        {
            catchUp(view);
        }
        else if (view.useZeroCameraTransition && view.lockedCameraPivot.IsAlive())
        {
            pivot.Position = getPositionToLimit(false);
        }

        // Read only after the pivot may have jumped, or the separate smoothing would start from
        // the old place and pull the pivot back there.
        newVerticalPosition = pivot.Position.Y;
        newHorizontalPosition = view.moveInXAxisOn2_5d ? pivot.Position.X : pivot.Position.Z;
    }

    /// <summary>Whether a view of the level still shows the player, who was somewhere else a moment ago.</summary>
    internal bool reaches(lockedCameraSystem.cameraAxis view)
    {
        Vector3 place = Owner.playerControllerManager?.Transform.Position ?? Transform.Position;
        if (view.followPlayerPosition)
        {
            // Only the distance across the flat world counts. If it runs along x at Z 5, a player
            // at Z 6.5 is still in it, and one at Z 7 is not.
            return !view.use2_5dView
                || MathF.Abs(Vector3.Dot(place - view.originalLockedCameraPivotPosition, Owner.flatWorld.depth)) < Thickness;
        }

        Transform eye = Owner.stage.lockedCameraPosition!;
        Vector3 way = place + Physics.UpOf(Owner.playerControllerGameObject!) - eye.Position;
        float before = Vector3.Distance(eye.Position, Owner.stage.lookCameraParent!.Position);
        // The allowed distance is twice the earlier one but at least 8 metres: 3 before allows 8,
        // and 10 before allows 20. The look ends a metre short of the player, so what is close
        // around him doesn't hide him.
        return way.Length() < MathF.Max(Near, before * Farther)
            && (view.lookAtPlayerPosition || Maths.Angle(eye.Forward, way) < Owner.mainCamera!.FieldOfView)
            && !Physics.Look(eye.Position, way.Normalized(), way.Length() - 1f, Owner.settings.layer);
    }

    /// <summary>A view that goes along with the player is with him at once.</summary>
    internal void catchUp(lockedCameraSystem.cameraAxis view)
    {
        if (view.followPlayerPosition)
        {
            calculateBoundPosition(false);
            // The huge time step stands in for a frame's, as waypoints take a time and no wish to
            // jump.
            Owner.stage.lockedCameraPivot!.Position = view.useWaypoints
                ? Owner.waypoints.follow(view, float.MaxValue) : getPositionToLimit(false);
        }
    }

    private Vector3 findGoal(lockedCameraSystem.cameraAxis view, float deltaTime)
    {
        Vector3 place = view.useBoundToFollowPlayer ? calculateBoundPosition(true) : Transform.Position;
        // The limits come last, so looking ahead can't lead the goal past them.
        return Owner.limits.apply(place + Owner.lookAhead.move(view, deltaTime));
    }

    private Vector3 approach(lockedCameraSystem.cameraAxis view, Vector3 place, Vector3 goal, float deltaTime)
    {
        if (view.useLerpToFollowPlayerPosition)
        {
            // Here followPlayerPositionSpeed is metres a second: 5 moves at most 0.1 metres in
            // 0.02 seconds. SmoothDamp below takes the same field as a smoothing time, so there a
            // larger value follows more slowly.
            return Maths.MoveTowards(place, goal, view.followPlayerPositionSpeed * deltaTime);
        }

        if (!view.useSeparatedVerticalHorizontalSpeed)
        {
            return Maths.SmoothDamp(place, goal, ref lockedCameraFollowPlayerPositionVelocity, view.followPlayerPositionSpeed, deltaTime);
        }

        // Height and the way along the flat world are smoothed apart, each with its own time and
        // velocity. The third axis keeps the pivot's present value, so the goal's depth is
        // ignored.
        newVerticalPosition = Maths.SmoothDamp(
            newVerticalPosition, goal.Y, ref newVerticalPositionVelocity, view.verticalFollowPlayerPositionSpeed, deltaTime);
        newHorizontalPosition = Maths.SmoothDamp(
            newHorizontalPosition, view.moveInXAxisOn2_5d ? goal.X : goal.Z, ref newHorizontalPositionVelocity,
            view.horizontalFollowPlayerPositionSpeed, deltaTime);
        return view.moveInXAxisOn2_5d
            ? new Vector3(newHorizontalPosition, newVerticalPosition, place.Z)
            : new Vector3(place.X, newVerticalPosition, newHorizontalPosition);
    }
}
