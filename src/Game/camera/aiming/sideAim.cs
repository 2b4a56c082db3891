/*
 * Moves a mark in the plane of a level seen from the side and returns the point aimed at. take has
 * to load the view's limits before point runs. point then places the mark by the hand or by a
 * target, limits it, turns the look direction to its side and puts the cursor on it. With
 * clampAimDirections and no target, chooseDirection sets a second mark in an allowed direction,
 * and that one counts instead.
 */
namespace Tarnwick.Game;

/// <summary>Aiming in a flat world that is seen from the side.</summary>
public sealed class sideAim : ComponentPart<playerCamera>
{
    /// <summary>Nearer to the character than this, one aims straight ahead.</summary>
    public float minDistanceToCenterClampAim = 1.2f;

    /// <summary>
    /// Minimum in X and maximum in Y, in local units along the level; heights is laid out the same
    /// way.
    /// </summary>
    private Vector2 sides;
    private Vector2 heights;

    public bool clampAimDirections { get; private set; }

    /// <summary>2, 4 or 8.</summary>
    public int numberOfAimDirections { get; private set; } = 8;

    /// <summary>
    /// Holds until take loads a view, which brings its own setting.
    /// </summary>
    public void setClampAimDirectionsState(bool state) => clampAimDirections = state;

    public Transform? getCurrentLookDirection2_5d() => Owner.stage.lookCameraDirection;

    /// <summary>The turn that faces along the flat world, to the side of this direction.</summary>
    public Vector3 getLookDirectionTransformRotationValue(Vector3 forwardDirection)
    {
        Transform direction = Owner.stage.lookCameraDirection!;
        bool isForward = Vector3.Dot(forwardDirection, Owner.flatWorld.moveInXAxisOn2_5d ? direction.Right : direction.Forward) >= 0f;
        return new Vector3(0f, Owner.flatWorld.moveInXAxisOn2_5d ? (isForward ? 90f : -90f) : (isForward ? 0f : -180f), 0f);
    }

    internal void take(lockedCameraSystem.cameraAxis view)
    {
        clampAimDirections = view.clampAimDirections;
        numberOfAimDirections = (int)view.numberOfAimDirections;
        (sides, heights) = (view.moveCameraLimitsX2_5d, view.moveCameraLimitsY2_5d);
    }

    internal Vector3 point(lockedCameraSystem.cameraAxis view, Vector2 hand, bool begins, float deltaTime)
    {
        Transform aim = Owner.stage.lookCameraDirection!, turn = Owner.stage.lookDirectionTransform!,
            clamped = Owner.stage.clampAimDirectionTransform!;
        Transform? target = Owner.targets.targetToLook.OrNull();
        // The aim starts at the limit on the side he faces, at height 0, and the turn is set at
        // once instead of gradually as below.
        if (begins)
        {
            Transform pivot = Owner.stage.lookCameraPivot!;
            Vector3 facing = Owner.playerControllerManager!.Transform.Forward;
            float edge = Vector3.Dot(facing, Owner.flatWorld.moveInXAxisOn2_5d ? pivot.Right : pivot.Forward) > 0f ? sides.Y : sides.X;
            aim.LocalPosition = at(Vector3.Zero, edge, 0f);
            turn.LocalRotation = Rotation.Euler(getLookDirectionTransformRotationValue(Transform.Forward));
        }

        if (target != null)
        {
            aim.Position = Owner.flatWorld.moveInXAxisOn2_5d
                ? target.Position with { Z = aim.Position.Z } : target.Position with { X = aim.Position.X };
        }
        else
        {
            aim.Position += (rightOnScreen * hand.X) + new Vector3(0f, hand.Y, 0f);
        }

        float side = Owner.flatWorld.moveInXAxisOn2_5d ? aim.LocalPosition.X : aim.LocalPosition.Z;
        if (target != null)
        {
            // Both coordinates shrink by one factor, so the mark stays on the line to the target:
            // with limits of -5 and 5 both ways, a target at 10 and 4 gives 5 and 2. side takes
            // the new value because the clamp below reads it.
            Vector2 near = lockedAim.bringNear(new Vector2(side, aim.LocalPosition.Y), sides, heights);
            aim.LocalPosition = at(aim.LocalPosition, side = near.X, near.Y);
        }

        aim.LocalPosition = at(
            aim.LocalPosition, Maths.Clamp(side, sides.X, sides.Y), Maths.Clamp(aim.LocalPosition.Y, heights.X, heights.Y));
        // Has to come before chooseDirection, which reads this rotation to tell back from front.
        turn.LocalRotation = Rotation.Lerp(
            turn.LocalRotation, Rotation.Euler(getLookDirectionTransformRotationValue(aim.Position - turn.Position)), 5f * deltaTime);
        Transform shown = aim;
        if (clampAimDirections && target == null)
        {
            shown = clamped;
            Vector2 choice = chooseDirection(aim.LocalPosition);
            clamped.LocalPosition = at(aim.LocalPosition, choice.X, choice.Y);
        }

        Owner.cursor.place(shown.Position);
        // A target's true place is returned even where the limits hold the mark short of it.
        return target?.Position ?? shown.Position;
    }

    /// <summary>A flat world can be seen from either side.</summary>
    private Vector3 rightOnScreen =>
        Owner.flatWorld.along * (Vector3.Dot(Owner.flatWorld.along, Owner.mainCamera!.Transform.Right) < 0f ? -1f : 1f);

    /// <summary>The nearest of the allowed directions, on the edge of what can be aimed at: to the side, and up.</summary>
    private Vector2 chooseDirection(Vector3 aim)
    {
        float side = Owner.flatWorld.moveInXAxisOn2_5d ? aim.X : aim.Z;
        bool isBack = Vector3.Dot(Owner.stage.lookDirectionTransform!.LocalRotation.Rotate(Vector3.UnitZ), Owner.flatWorld.along) <= 0f;
        float edge = isBack ? sides.X : sides.Y;
        float height = aim.Y > 0f ? heights.Y : heights.X;
        // Measured from the side that the turn faces. While the turn lags behind a mark that has
        // crossed over, the slope exceeds 90, and 4 or 8 directions give straight up or down if
        // the mark is far enough out. Side 3 and height 3 in front give 45: straight up with 4
        // directions, side and height together with 8.
        float slope = MathF.Atan2(MathF.Abs(aim.Y), isBack ? -side : side) * (180f / MathF.PI);
        bool isFar = new Vector2(side, aim.Y).Length() >= minDistanceToCenterClampAim;
        return numberOfAimDirections switch
        {
            2 => new Vector2(edge, 0f),
            4 => isFar && slope >= 45f ? new Vector2(0f, height) : new Vector2(edge, 0f),
            8 => !isFar || slope < 30f ? new Vector2(edge, 0f) : new Vector2(slope < 60f ? edge : 0f, height),
            _ => Vector2.Zero,
        };
    }

    /// <summary>
    /// Replaces side and height but keeps the depth of place, so the mark never leaves its plane.
    /// </summary>
    private Vector3 at(Vector3 place, float side, float height) =>
        Owner.flatWorld.moveInXAxisOn2_5d ? new Vector3(side, height, place.Z) : new Vector3(place.X, height, side);
}
