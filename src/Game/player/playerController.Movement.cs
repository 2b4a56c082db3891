/*
 * Works out moveInput, the world direction and strength that turning, stepping and jumping build
 * on. readAxes takes the player's stick, and setMoveInput, which needs those values, weighs a
 * forward and a right direction with them. The two directions come from the locked camera, the
 * free camera or an overriding transform; an AI or point-and-click request skips them and goes
 * through followRequest. currentLockedCameraTransform outlives the locked camera, so that its
 * directions can hold for a while after the change.
 */
namespace Tarnwick.Game;

/// <summary>From the stick to a direction in the world.</summary>
public sealed partial class playerController
{
    /// <summary>How far the stick counts: 1 runs, 0.5 walks.</summary>
    public float walkSpeed = 1f;
    public bool canMoveWhileAimFirstPerson = true;
    public bool canMoveWhileAimThirdPerson = true;
    public bool canMoveWhileAimLockedCamera = true;

    private Transform? currentLockedCameraTransform;
    private Transform? overrideMainCameraTransform;
    private bool overrideMainCameraTransformActive;
    private bool inputNotPressed;

    /// <summary>The stick, or what an AI or point-and-click asks for.</summary>
    public float horizontalInput { get; internal set; }

    public float verticalInput { get; internal set; }

    public Vector2 axisValues { get; private set; }

    public Vector2 rawAxisValues { get; private set; }

    /// <summary>Where the character wants to go in the world; at most 1 long.</summary>
    public Vector3 moveInput { get; private set; }

    public bool isMoving { get; private set; }

    public bool playerUsingInput { get; private set; }

    public Vector3 currentForwardDirection { get; private set; } = Vector3.Forward;

    public Vector3 currentRightDirection { get; private set; } = Vector3.Right;

    /// <summary>After a locked camera, the old directions hold until the player lets go of the stick.</summary>
    public bool checkCameraDirectionFromLockedToFree { get; private set; }

    /// <summary>Lets another transform say where forward is, as while hanging from a ledge.</summary>
    public void overrideMainCameraTransformDirection(Transform? newTransform, bool overrideState)
    {
        overrideMainCameraTransform = newTransform;
        overrideMainCameraTransformActive = overrideState;
    }

    private void readAxes()
    {
        if (canMove && !usedByAI && !playerNavMeshEnabled)
        {
            axisValues = playerInput.OrNull()?.getPlayerMovementAxis("keys") ?? Vector2.Zero;
            horizontalInput = axisValues.X;
            verticalInput = axisValues.Y;
        }
        else
        {
            // Only axisValues is cleared; when an AI or point-and-click leads, followRequest fills
            // horizontalInput and verticalInput.
            axisValues = Vector2.Zero;
        }

        if (!canMove)
        {
            rawAxisValues = Vector2.Zero;
        }
        else if (playerInput.IsAlive())
        {
            rawAxisValues = playerInput.getPlayerRawMovementAxis();
        }
    }

    private void setMoveInput()
    {
        if (usedByAI || playerNavMeshEnabled)
        {
            followRequest();
        }
        else
        {
            if (lockedCameraActive)
            {
                takeLockedCameraDirections();
            }
            else
            {
                takeFreeCameraDirections();
            }

            // Comes after both camera choices and so wins over them; when the transform is gone,
            // the camera's directions stand.
            if (overrideMainCameraTransformActive && overrideMainCameraTransform.IsAlive())
            {
                currentForwardDirection = overrideMainCameraTransform.Forward;
                currentRightDirection = overrideMainCameraTransform.Right;
            }

            // With walkSpeed 0.5, axes of 0 and 1 give half the forward direction. Axes of 1 and 1
            // give a length of 0.71, which stays; at walkSpeed 1 they give 1.41, which is cut to 1
            // below.
            moveInput = ((verticalInput * currentForwardDirection) + (horizontalInput * currentRightDirection)) * walkSpeed;
        }

        isMoving = isPlayerMoving(0.1f);
        if (moveInput.LengthSquared() > 1f)
        {
            moveInput = moveInput.Normalized();
        }
    }

    private void followRequest()
    {
        if (playerNavMeshEnabled)
        {
            // Point-and-click doesn't pass through takeLockedCameraDirections, yet turnOn2_5dPlane
            // needs the transform.
            currentLockedCameraTransform = playerCameraManager.OrNull()?.getLockedCameraTransform();
        }

        Vector3 request = canMove ? navMeshMoveInput : Vector3.Zero;
        axisValues = new Vector2(request.X, request.Z);
        rawAxisValues = axisValues.Normalized();
        moveInput = request * walkSpeed;
        // While aiming, the whole length counts as forward. A request of (0.6, 0, 0.8) at
        // walkSpeed 1 gives axes 0 and 1 when aiming, otherwise 0.6 and 0.8.
        horizontalInput = playerIsAiming ? 0f : moveInput.X;
        verticalInput = playerIsAiming ? moveInput.Length() : moveInput.Z;
    }

    private void takeLockedCameraDirections()
    {
        currentLockedCameraTransform = playerCameraManager.OrNull()?.getLockedCameraTransform();
        Transform locked = currentLockedCameraTransform.OrNull() ?? view;
        if (lockedPlayerMovement == lockedPlayerMovementMode.world2_5d)
        {
            // With no forward direction, verticalInput adds nothing to moveInput and the character
            // keeps to the line of the camera's right.
            currentForwardDirection = Vector3.Zero;
            currentRightDirection = locked.Right;
            return;
        }

        if (!canMoveWhileAimLockedCamera && isPlayerAiming())
        {
            resetPlayerControllerInput();
        }

        if (useTankControls)
        {
            currentForwardDirection = Transform.Forward;
            currentRightDirection = Transform.Right;
        }
        else if (playerCameraManager.OrNull()?.isPlayerLookingAtTarget() ?? false)
        {
            currentForwardDirection = cameraRig.Forward;
            currentRightDirection = view.Right;
        }
        else
        {
            currentForwardDirection = locked.Forward;
            currentRightDirection = locked.Right;
        }
    }

    private void takeFreeCameraDirections()
    {
        // Each view has its own permission to walk while aiming; free fire is exempt from both.
        bool canMoveWhileAiming = firstPersonActive ? canMoveWhileAimFirstPerson : canMoveWhileAimThirdPerson;
        if (isPlayerAiming() && !usingFreeFireMode && !canMoveWhileAiming)
        {
            resetPlayerControllerInput();
        }

        if (checkCameraDirectionFromLockedToFree && currentLockedCameraTransform.IsAlive())
        {
            currentForwardDirection = currentLockedCameraTransform.Forward;
            currentRightDirection = currentLockedCameraTransform.Right;
            // Letting go happens in two stages. A stick held through the camera change keeps
            // inputNotPressed false and the old directions in force; once it has been released,
            // the next press, or a full standstill, hands over to the free camera from the
            // following step on.
            inputNotPressed |= !isPlayerMoving(0.6f) && !isPlayerUsingInput();
            if (inputNotPressed && (isPlayerUsingInput() || !isPlayerMoving(0f)))
            {
                checkCameraDirectionFromLockedToFree = false;
                inputNotPressed = false;
            }
        }
        else
        {
            checkCameraDirectionFromLockedToFree = false;
            currentForwardDirection = cameraRig.Forward;
            currentRightDirection = view.Right;
        }
    }

    /// <summary>
    /// Without a camera the character's own transform serves, so forward then means the way it
    /// already faces.
    /// </summary>
    private Transform cameraRig => playerCameraTransform.OrNull() ?? Transform;
}
