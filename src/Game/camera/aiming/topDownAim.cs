namespace Tarnwick.Game;

/// <summary>Aiming at the ground around the character, seen from above.</summary>
public sealed class topDownAim : ComponentPart<playerCamera>
{
    /// <summary>Metres ahead of the character where the aim begins.</summary>
    private const float Ahead = 4f;

    private SceneObject? currentTargetDetected;
    private Transform? currentTargetToAim;

    public Transform? getCurrentLookDirectionTopDown() => Owner.stage.lookCameraDirection;

    internal Vector3 point(lockedCameraSystem.cameraAxis view, Vector2 hand, bool begins)
    {
        Transform aim = Owner.stage.lookCameraDirection!, character = Owner.playerControllerManager!.Transform;

        // The mark moves over level ground, whichever part of the view the level has tilted.
        float yaw = Owner.stage.yawOf(Owner.stage.lockedCameraAxis!);
        Owner.stage.lookCameraParent!.Rotation = Owner.stage.level * Rotation.Euler(0f, yaw, 0f);
        (Vector2 across, Vector2 along) = (view.moveCameraLimitsXTopDown, view.moveCameraLimitsYTopDown);
        if (begins && view.use8DiagonalAim)
        {
            Vector2 direction = startDirection(character.EulerAngles.Y + view.extraTopDownYRotation, across, along) * 0.5f;
            aim.LocalPosition = new Vector3(direction.X, aim.LocalPosition.Y, direction.Y);
        }
        else if (begins)
        {
            aim.Position = (character.Position + (character.Forward * Ahead)) with { Y = aim.Position.Y };
        }

        Transform? helped = Owner.targets.targetToLook.OrNull();
        if (helped != null)
        {
            aim.Position = findBehind(helped.Position, aim.Position.Y);
            Vector2 near = lockedAim.bringNear(new Vector2(aim.LocalPosition.X, aim.LocalPosition.Z), across, along);
            aim.LocalPosition = new Vector3(near.X, aim.LocalPosition.Y, near.Y);
        }
        else
        {
            aim.Position += (aim.Right * hand.X) + (aim.Forward * hand.Y);
        }

        aim.LocalPosition = new Vector3(
            Maths.Clamp(aim.LocalPosition.X, across.X, across.Y), aim.LocalPosition.Y, Maths.Clamp(aim.LocalPosition.Z, along.X, along.Y));
        Owner.cursor.place(aim.Position);
        helped ??= view.checkPossibleTargetsBelowCursor ? findTarget() : null;
        return helped?.Position ?? aim.Position;
    }

    /// <summary>The loose thing that the mark covers. Weapons fire over what lies on the ground, and powers mean it.</summary>
    internal bool findLying(out RayHit hit)
    {
        hit = default;
        return Owner.flatWorld.useTopDownView && Owner.aim.setLookDirection && Owner.cursor.currentLockedCameraCursor.IsAlive()
            && Owner.cursor.findBelow(out hit) && !hit.Collider.IsFirm;
    }

    /// <summary>What the camera sees behind a point at the height of the aim, so that the mark covers the point.</summary>
    private Vector3 findBehind(Vector3 point, float height)
    {
        Vector3 way = point - Owner.mainCamera!.Transform.Position;
        return way.Y < -0.1f ? point + (way * ((height - point.Y) / way.Y)) : point with { Y = height };
    }

    /// <summary>One of eight, by where the character faces.</summary>
    private static Vector2 startDirection(float yaw, Vector2 across, Vector2 along)
    {
        float turn = Maths.AngleDifference(0f, yaw), size = MathF.Abs(turn);
        float side = turn > 0f ? across.Y : across.X;
        return new Vector2(size is <= 22.5f or >= 157.5f ? 0f : side, size <= 45f ? along.Y : size < 135f ? 0f : along.X);
    }

    /// <summary>
    /// Somebody, a vehicle, or a thing that lies about. Whoever shoots past that means what is behind it.
    /// </summary>
    private Transform? findTarget()
    {
        bool shoots = Owner.weaponsManager is { aimingInThirdPerson: true };
        SceneObject? below = Owner.cursor.findBelow(out RayHit hit) ? hit.Object : null;
        if (below != currentTargetDetected)
        {
            currentTargetDetected = below;
            currentTargetToAim = applyDamage.getPlaceToShoot(below)
                ?? (!shoots && hit.Body.OrNull() is { IsKinematic: false } thing ? thing.Transform : null);
        }

        return currentTargetToAim.OrNull();
    }
}
