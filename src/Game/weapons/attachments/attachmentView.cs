/*
 * Blends the main camera between its own local pose and a pose at the weapon while attachments are
 * edited. adjustThirdPersonCamera takes hold of the camera and notes its own pose; each call of
 * move then shifts way by one frame's step towards 1, or towards 0 once the goal is gone. At 1 the
 * camera stays held and keeps following the goal, though movingCamera is false; only at 0 without
 * a goal is it let go.
 */
namespace Tarnwick.Game;

/// <summary>In third person the camera flies to the weapon, and back.</summary>
public sealed class attachmentView : ComponentPart<weaponAttachmentSystem>
{
    /// <summary>Flights a second.</summary>
    public float thirdPersonCameraMovementSpeed = 10f;
    public bool useSmoothTransitionFreeCamera = true;
    public bool useSmoothTransitionLockedCamera = true;

    /// <summary>Off, the camera stays where it is.</summary>
    public bool adjustThirdPersonCameraActive = true;

    /// <summary>The second weapon of a pair waits for the first one's camera.</summary>
    internal bool waitsForOther { get; set; }

    private weaponAttachmentSystem? secondaryWeaponAttachmentSystem;
    private Transform? camera;
    private Vector3 ownPosition;
    private Quaternion ownRotation;
    /// <summary>
    /// 0 is the camera's own place, 1 the place at the weapon.
    /// </summary>
    private float way;

    public bool movingCamera { get; private set; }

    private Transform? goal =>
        Owner.editor.editingAttachments ? Owner.IKWeaponManager?.getThirdPersonAttachmentCameraPosition().OrNull() : null;

    public void setSecondaryWeaponAttachmentSystem(weaponAttachmentSystem? other) => secondaryWeaponAttachmentSystem = other;

    public void setAdjustThirdPersonCameraActiveState(bool state) => adjustThirdPersonCameraActive = state;

    /// <summary>
    /// Without a camera manager the setting for the free camera counts.
    /// </summary>
    public bool canUseSmoothTransition() =>
        Owner.playerCameraManager?.isCameraTypeFree() ?? true ? useSmoothTransitionFreeCamera : useSmoothTransitionLockedCamera;

    /// <summary>Starts the flight to the weapon or back, as the menu is open or closed.</summary>
    public void adjustThirdPersonCamera()
    {
        // A camera already held gets past this without a goal, since the way back starts just when
        // the goal has become null.
        if (!adjustThirdPersonCameraActive || waitsForOther || (camera == null && (Owner.editor.isFirstPerson || goal == null)))
        {
            return;
        }

        if (camera == null && Owner.playerCameraManager?.mainCamera.OrNull() is { } main)
        {
            camera = main.Transform;
            (ownPosition, ownRotation) = (camera.LocalPosition, camera.LocalRotation);
        }

        setMoving(true);
    }

    /// <summary>Holds the camera between its own place and the one at the weapon, wherever both go.</summary>
    internal void move()
    {
        if (!camera.IsAlive())
        {
            return;
        }

        Transform? target = goal;
        // At speed 10 and a frame of 0.02 s the step is 0.2, about five frames for a flight; a
        // step of 1 arrives at once.
        float step = canUseSmoothTransition() ? Scene.Interface.FrameSeconds * thirdPersonCameraMovementSpeed : 1f;
        way = Maths.MoveTowards(way, target == null ? 0f : 1f, step);
        // Must come before the blend, which starts from the camera's world pose: otherwise it
        // would start from last frame's result.
        camera.LocalPosition = ownPosition;
        camera.LocalRotation = ownRotation;
        if (target != null)
        {
            camera.SetPose(Vector3.Lerp(camera.Position, target.Position, way), Rotation.Slerp(camera.Rotation, target.Rotation, way));
            // Kept for the way back, when there is no goal left to blend from.
            last = (camera.LocalPosition, camera.LocalRotation);
        }
        else if (way > 0f)
        {
            camera.LocalPosition = Vector3.Lerp(ownPosition, last.Position, way);
            camera.LocalRotation = Rotation.Slerp(ownRotation, last.Rotation, way);
        }
        else
        {
            camera = null;
        }

        if (way is 0f or 1f)
        {
            setMoving(false);
        }
    }

    private (Vector3 Position, Quaternion Rotation) last;

    internal void jumpBack()
    {
        if (camera.IsAlive())
        {
            camera.LocalPosition = ownPosition;
            camera.LocalRotation = ownRotation;
        }

        camera = null;
        way = 0f;
        setMoving(false);
    }

    private void setMoving(bool state)
    {
        movingCamera = state;
        if (Owner.editor.usingDualWeapon && secondaryWeaponAttachmentSystem.IsAlive())
        {
            secondaryWeaponAttachmentSystem.view.movingCamera = state;
        }
    }
}
