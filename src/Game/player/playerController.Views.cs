/*
 * Keeps the view modes that are switched on the character from outside: aiming, first person,
 * locked camera, kind of world and moving parent. Most setters only store a flag; a change of
 * first person or locked camera also calls showSprint. The flags are stored apart and joined in
 * the queries, so tank controls and the flat world count only under a locked camera.
 * keepOn2_5dPlane acts on them, holding the body to a plane through the locked camera's pivot.
 */
namespace Tarnwick.Game;

/// <summary>What the camera asks of the character: first person, aiming, locked cameras, the flat world, moving parents.</summary>
public sealed partial class playerController
{
    public enum lockedPlayerMovementMode
    {
        world3d = 0,
        world2_5d = 1,
    }

    public bool aimingInFirstPerson { get; private set; }

    public bool aimingInThirdPerson { get; private set; }

    public bool firstPersonActive { get; private set; }

    public bool lockedCameraActive { get; private set; }

    /// <summary>Under a locked camera, up walks on and the sides turn the character.</summary>
    public bool useTankControls { get; private set; }

    public bool useRelativeMovementToLockedCamera { get; private set; }

    public lockedPlayerMovementMode lockedPlayerMovement { get; private set; }

    public bool playerSetAsChildOfParent { get; private set; }

    /// <summary>
    /// The view is asked once, at the call: aiming in first person sets the first flag and clears
    /// the third. Without a camera it counts as third person. Ending clears both.
    /// </summary>
    public void enableOrDisableAiminig(bool state)
    {
        bool first = playerCameraManager.OrNull()?.isFirstPersonActive() ?? false;
        aimingInFirstPerson = state && first;
        aimingInThirdPerson = state && !first;
        if (!state)
        {
            lastTimePlayerUserInput = 0f;
        }
    }

    /// <summary>
    /// Leaves the third person flag alone, so a caller who wants only one must clear the other.
    /// </summary>
    public void enableOrDisableAimingInFirstPerson(bool state) => aimingInFirstPerson = state;

    public void enableOrDisableAimingInThirdPerson(bool state) => aimingInThirdPerson = state;

    public bool isPlayerAimingInFirstPerson() => aimingInFirstPerson;

    public bool isPlayerAimingInThirdPerson() => aimingInThirdPerson;

    public void setFirstPersonViewActiveState(bool state)
    {
        firstPersonActive = state;
        showSprint();
    }

    public bool isPlayerOnFirstPerson() => firstPersonActive;

    public void setLockedCameraState(bool state, bool useTankControlsValue, bool useRelativeMovementToLockedCameraValue)
    {
        lockedCameraActive = state;
        useTankControls = useTankControlsValue;
        useRelativeMovementToLockedCamera = useRelativeMovementToLockedCameraValue;
        // Only letting go raises this flag; locking leaves it as it was.
        if (!state)
        {
            checkCameraDirectionFromLockedToFree = true;
        }

        showSprint();
    }

    public bool isLockedCameraStateActive() => lockedCameraActive;

    public bool isTankModeActive() => useTankControls && lockedCameraActive;

    public void set3dOr2_5dWorldType(bool movingOn3dWorld) =>
        lockedPlayerMovement = movingOn3dWorld ? lockedPlayerMovementMode.world3d : lockedPlayerMovementMode.world2_5d;

    public bool isPlayerMovingOn3dWorld() => lockedPlayerMovement == lockedPlayerMovementMode.world3d;

    /// <summary>Lets a lift or platform carry the character and its camera; none lets go.</summary>
    public void setPlayerAndCameraParent(Transform? newParent)
    {
        playerCameraManager.OrNull()?.setPlayerAndCameraParent(newParent);
        playerSetAsChildOfParent = newParent != null;
    }

    /// <summary>
    /// Changes the flag alone and attaches nothing.
    /// </summary>
    public void setPlayerSetAsChildOfParentState(bool state) => playerSetAsChildOfParent = state;

    public bool isPlayerSetAsChildOfParent() => playerSetAsChildOfParent;

    private bool isOnPlane => lockedCameraActive && lockedPlayerMovement == lockedPlayerMovementMode.world2_5d;

    private void keepOn2_5dPlane()
    {
        if (!isOnPlane || !playerCameraManager.IsAlive())
        {
            return;
        }

        // The plane fixes one axis and leaves height free, so jumps and falls go on. Moving along
        // X with the pivot at Z = 4, position (7, 1, 4.2) becomes (7, 1, 4).
        Vector3 plane = playerCameraManager.getOriginalLockedCameraPivotPosition();
        Vector3 position = Transform.Position, velocity = body.Velocity;
        bool alongX = playerCameraManager.isMoveInXAxisOn2_5d();
        Vector3 kept = alongX ? position with { Z = plane.Z } : position with { X = plane.X };
        if (kept != position)
        {
            Transform.Position = kept;
        }

        // Cleared even when the position was right, or the next step would carry the body off the
        // plane: (3, -2, 0.5) becomes (3, -2, 0).
        body.Velocity = alongX ? velocity with { Z = 0f } : velocity with { X = 0f };
    }
}
