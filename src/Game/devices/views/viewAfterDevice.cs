/*
 * Settles the player's view and position when moveCameraToDevice ends. It calls turnRig first,
 * while the camera still hangs at the device and doesn't turn along, and putBelow later, only if
 * the player is to be aligned.
 */
namespace Tarnwick.Game;

/// <summary>Where the player looks and stands after using a device.</summary>
public sealed class viewAfterDevice : ComponentPart<moveCameraToDevice>
{
    /// <summary>The view turns as the transforms below tell.</summary>
    public bool setPlayerCameraRotationOnExit;
    /// <summary>
    /// Of a pivot only the local rotation counts, of a camera transform only the world rotation.
    /// </summary>
    public Transform? playerPivotTransformThirdPerson;
    public Transform? playerCameraTransformThirdPerson;
    public Transform? playerPivotTransformFirstPerson;
    public Transform? playerCameraTransformFirstPerson;

    /// <summary>Puts the player below a point, as high as it stood.</summary>
    internal static void putBelow(Vector3 point, playerController character, playerCamera? rig)
    {
        Transform body = character.Transform;
        // Dropping Y keeps the height along the body's own up: a point 2 right, 1.6 up and 3
        // forward moves an unscaled body 2 right and 3 forward.
        Vector3 own = body.ToLocalPoint(point);
        body.Position += (body.Right * own.X) + (body.Forward * own.Z);
        rig.OrNull()?.Transform.Position = body.Position;
    }

    internal void turnRig(playerCamera? rig)
    {
        bool isFirstPerson = rig.OrNull()?.firstPersonActive ?? false;
        Transform? wanted = isFirstPerson ? playerCameraTransformFirstPerson : playerCameraTransformThirdPerson;
        Transform? wantedPivot = isFirstPerson ? playerPivotTransformFirstPerson : playerPivotTransformThirdPerson;
        if (!setPlayerCameraRotationOnExit || rig == null || !wanted.IsAlive() || !wantedPivot.IsAlive())
        {
            return;
        }

        rig.Transform.Rotation = wanted.Rotation;
        rig.pivotCameraTransform.OrNull()?.LocalRotation = wantedPivot.LocalRotation;
        // Angles above 180 become negative, so 350 is stored as -10.
        float pitch = wantedPivot.LocalRotation.ToEuler().X;
        rig.setLookAngleValue(new Vector2(0f, pitch > 180f ? pitch - 360f : pitch));
        rig.setCurrentCameraUpRotationValue(0f);
    }
}
