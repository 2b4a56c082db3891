/*
 * Shifts the stage's axis sideways and up or down by an offset gathered from the hand. begin
 * clears that offset for a new view, and move updates it, springs it back after a rest and places
 * the axis.
 */
namespace Tarnwick.Game;

/// <summary>A locked view moves a little aside with the player's hand.</summary>
public sealed class lockedShift : ComponentPart<playerCamera>
{
    private double lastTimeLockedSpringMovement;

    public Vector2 currentLockedMoveCameraPosition { get; private set; }

    internal void begin()
    {
        currentLockedMoveCameraPosition = Vector2.Zero;
        lastTimeLockedSpringMovement = Time.Now;
    }

    internal void move(lockedCameraSystem.cameraAxis view, float deltaTime)
    {
        if (!view.canMoveCamera || !Owner.look.isHandFree)
        {
            return;
        }

        Vector2 hand = Owner.look.lookAxes;
        // Measured against the usual frame, so a frame twice as long moves twice as far.
        Vector2 moved = currentLockedMoveCameraPosition + (hand * view.moveCameraSpeed * (deltaTime / pace.UsualFrame));
        currentLockedMoveCameraPosition = new Vector2(
            Maths.Clamp(moved.X, view.moveCameraLimitsX.X, view.moveCameraLimitsX.Y),
            Maths.Clamp(moved.Y, view.moveCameraLimitsY.X, view.moveCameraLimitsY.Y));
        if (hand != Vector2.Zero)
        {
            lastTimeLockedSpringMovement = Time.Now;
        }
        else if (view.smoothCameraMovement && view.useSpringMovement && Time.Now > lastTimeLockedSpringMovement + view.springMovementDelay)
        {
            // Only the offset jumps to zero; MoveTowards below brings the axis back at a steady
            // speed.
            currentLockedMoveCameraPosition = Vector2.Zero;
        }

        // To the side of the picture, wherever the level has the view.
        Transform axis = Owner.stage.lockedCameraAxis!;
        // Counted from axisPlace and not from where the axis is now, or the offset would be added
        // again on each call.
        Vector3 goal = Owner.stage.axisPlace + axis.LocalRotation.Rotate(new Vector3(currentLockedMoveCameraPosition, 0f));
        axis.LocalPosition = view.smoothCameraMovement
            ? Maths.MoveTowards(axis.LocalPosition, goal, deltaTime * view.smoothCameraSpeed) : goal;
    }
}
