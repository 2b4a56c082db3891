namespace Tarnwick.Game;

/// <summary>A flat world keeps its picture when the player's ground turns up a wall: the view rolls, and its camera goes round.</summary>
public sealed class lockedRoll : ComponentPart<playerCamera>
{
    private Vector3 goal;
    private float passed = 1f;

    /// <summary>Told with the new upright direction when the character has turned to another surface.</summary>
    public void setLockedMainCameraTransformRotation(Vector3 normal)
    {
        if (!Owner.lockedView.cameraCurrentlyLocked || !Owner.flatWorld.using2_5ViewActive)
        {
            return;
        }

        bool isAlongX = Owner.flatWorld.moveInXAxisOn2_5d;
        Transform pivot = Owner.stage.lockedCameraPivot!;
        leadAlong(normal);
        Owner.stage.lookCameraParent!.LocalRotation = Rotation.Euler(0f, 0f, findRolls(normal, isAlongX).Aim);

        // The camera's place as it would be in a world that turned with the player.
        Vector3 usual = Owner.stage.axisPlace;
        Vector3 around = isAlongX ? Vector3.UnitZ : Vector3.UnitX;
        Quaternion turned = Rotation.AngleAxis(Maths.SignedAngle(Vector3.UnitY, normal, around), around);
        Vector3 place = pivot.ToLocalDirection(turned.Rotate(usual));
        setLockedCameraAxisPositionOnGravityChange(isAlongX ? place with { Z = usual.Z } : place with { X = usual.X });
    }

    /// <summary>On a wall of a flat world the stick leads up and down.</summary>
    internal void leadAlong(Vector3 normal)
    {
        if (Owner.flatWorld.using2_5ViewActive)
        {
            Transform directions = Owner.stage.lockedMainCameraTransform!;
            directions.EulerAngles = directions.EulerAngles with { Z = findRolls(normal, Owner.flatWorld.moveInXAxisOn2_5d).Stick };
        }
    }

    public void setLockedCameraAxisPositionOnGravityChange(Vector3 newPosition)
    {
        goal = newPosition;
        passed = 0f;
    }

    internal void end() => passed = 1f;

    internal void advance(lockedCameraSystem.cameraAxis view, float deltaTime)
    {
        if (passed < 1f)
        {
            passed = view.cameraTransitionSpeed > 0f ? passed + (deltaTime * view.cameraTransitionSpeed) : 1f;
            Owner.stage.lockedCameraAxis!.LocalPosition = Maths.Lerp(Owner.stage.lockedCameraAxis.LocalPosition, goal, passed);
        }
    }

    /// <summary>The rolls of the aim and of the stick's directions, so that both lead where the picture shows.</summary>
    private static (float Aim, float Stick) findRolls(Vector3 normal, bool isAlongX)
    {
        if (normal == Vector3.UnitY)
        {
            return (0f, 0f);
        }

        Vector3 axis = isAlongX ? Vector3.UnitZ : Vector3.UnitX;

        // Rounded, so that a wall is a wall: just beyond the upright the stick turns over.
        float tilt = MathF.Round(Maths.SignedAngle(normal, Vector3.UnitY, axis), 1), side = Maths.SignedAngle(normal, Vector3.UnitX, axis);
        return tilt switch
        {
            < -90f => (-tilt, tilt + 90f),
            < 85f => (-tilt, -tilt),
            85f => (85f, 85f),
            <= 90f => (-tilt, tilt),
            < 95f => (-tilt, 90f - side),
            < 175f => (360f - tilt, 90f - side),
            175f => (175f, 175f),
            _ => (tilt, 0f),
        };
    }
}
