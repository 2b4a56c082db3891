/*
 * Works out how far a following view is shifted ahead of the player, as the sum of three offsets:
 * one for standing, one for moving and one for the stick held up or down. Each is eased towards
 * its own goal and kept between calls, so begin must clear them when a view starts.
 */
namespace Tarnwick.Game;

/// <summary>A following view looks ahead of the player: to the side it faces, and up or down with its stick.</summary>
public sealed class lockedLookAhead : ComponentPart<playerCamera>
{
    private Vector3 horizontalOffsetOnSide;
    /// <summary>
    /// SmoothDamp reads and writes this speed on each call, so it has to outlive the call and
    /// belong to one offset alone.
    /// </summary>
    private Vector3 horizontalOffsetOnFaceSideSpeed;
    private Vector3 horizontalOffsetOnSideOnMoving;
    private Vector3 horizontalOffsetOnFaceSideOnMovingSpeed;
    private Vector3 verticalOffsetOnMove;
    private Vector3 verticalOffsetOnMoveSpeed;

    internal void begin() => horizontalOffsetOnSide = horizontalOffsetOnSideOnMoving = verticalOffsetOnMove = Vector3.Zero;

    internal Vector3 move(lockedCameraSystem.cameraAxis view, float deltaTime)
    {
        if (!Owner.playerControllerManager.IsAlive())
        {
            // The stored offsets stay as they are and aren't eased meanwhile.
            return Vector3.Zero;
        }

        if (Owner.flatWorld.useTopDownView || Owner.flatWorld.using2_5ViewActive)
        {
            lookToSide(view, Owner.playerControllerManager, deltaTime);
        }

        if (Owner.flatWorld.using2_5ViewActive && view.use2_5dVerticalOffsetOnMove)
        {
            float stick = Owner.playerControllerManager.rawAxisValues.Y;
            // Only the stick's sign counts: with a bottom offset of 2, a stick at -0.1 already
            // aims for the full -2.
            float height = stick > 0f ? view.verticalTopOffsetOnMove : stick < 0f ? -view.verticalBottomOffsetOnMove : 0f;
            verticalOffsetOnMove = Maths.SmoothDamp(
                verticalOffsetOnMove, new Vector3(0f, height, 0f),
                ref verticalOffsetOnMoveSpeed, view.verticalOffsetOnMoveSpeed, deltaTime);
        }

        return horizontalOffsetOnSide + horizontalOffsetOnSideOnMoving + verticalOffsetOnMove;
    }

    private void lookToSide(lockedCameraSystem.cameraAxis view, playerController character, float deltaTime)
    {
        Vector3 side = character.Transform.Forward;
        if (Owner.flatWorld.using2_5ViewActive)
        {
            // Facing is reduced to one of the two ways along the flat world, so a half-turned
            // character still gets the full offset. Facing exactly across it counts as forwards.
            side = Owner.flatWorld.along * (Vector3.Dot(side, Owner.flatWorld.along) < 0f ? -1f : 1f);
        }

        bool isStanding = !isMoving(character, view.inputToleranceOnFaceSide);
        if (view.useHorizontalOffsetOnFaceSide)
        {
            // Once the player moves, the goal is zero rather than the offset being dropped, so it
            // fades out while the moving offset below grows.
            horizontalOffsetOnSide = Maths.SmoothDamp(
                horizontalOffsetOnSide, isStanding ? side * view.horizontalOffsetOnFaceSide : Vector3.Zero,
                ref horizontalOffsetOnFaceSideSpeed, view.horizontalOffsetOnFaceSideSpeed, deltaTime);
        }

        if (view.useHorizontalOffsetOnFaceSideOnMoving)
        {
            horizontalOffsetOnSideOnMoving = Maths.SmoothDamp(
                horizontalOffsetOnSideOnMoving,
                isMoving(character, view.inputToleranceOnFaceSideOnMoving) ? side * view.horizontalOffsetOnFaceSideOnMoving : Vector3.Zero,
                ref horizontalOffsetOnFaceSideOnMovingSpeed, view.horizontalOffsetOnFaceSideOnMovingSpeed, deltaTime);
        }
    }

    private bool isMoving(playerController character, float tolerance) =>
        Owner.flatWorld.using2_5ViewActive ? character.isPlayerMovingHorizontal(tolerance) : character.isPlayerMoving(tolerance);
}
