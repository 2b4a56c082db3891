/*
 * Works out in which world direction the character wants to go, and how strongly. Each call of
 * choose either follows a request, for an AI or path-led character, or takes forward and right
 * from the locked or free camera and weighs them with the stick. The result is cut to length 1
 * and, for a character steered by the stick, passed through the detour. The directions stay stored
 * for others to read.
 */
namespace Tarnwick.Game;

/// <summary>From the stick to a direction in the world.</summary>
public sealed class characterHeading : characterPart
{
    public bool canMoveWhileAimFirstPerson = true;
    public bool canMoveWhileAimThirdPerson = true;
    public bool canMoveWhileAimLockedCamera = true;

    /// <summary>As a cosine: from here on somebody stands on the ground of the picture.</summary>
    private const float Upright = 0.7f;

    private Transform? overrideMainCameraTransform;
    private bool overrideMainCameraTransformActive;
    /// <summary>
    /// Remembers that the stick was let go since the locked camera was left;
    /// takeFreeCameraDirections needs this before it may end the old directions.
    /// </summary>
    private bool inputNotPressed;

    /// <summary>Where the character wants to go in the world; at most 1 long.</summary>
    [BeginsAnew("as the legs go now")] public Vector3 moveInput { get; private set; }

    [BeginsAnew("as the legs go now")] public bool isMoving { get; private set; }

    public Vector3 currentForwardDirection { get; private set; } = Vector3.Forward;

    public Vector3 currentRightDirection { get; private set; } = Vector3.Right;

    /// <summary>After a locked camera, the old directions hold until the player lets go of the stick.</summary>
    public bool checkCameraDirectionFromLockedToFree { get; private set; }

    /// <summary>
    /// Kept after the locked camera is left, because the old directions are still read from it.
    /// </summary>
    internal Transform? currentLockedCameraTransform { get; private set; }

    public Vector3 getMoveInputDirection() => moveInput;

    /// <summary>Where "up" on the stick leads.</summary>
    public Vector3 getCurrentForwardDirection() => currentForwardDirection;

    public Vector3 getCurrentRightDirection() => currentRightDirection;

    /// <summary>Lets another transform say where forward is, as while hanging from a ledge.</summary>
    public void overrideMainCameraTransformDirection(Transform? newTransform, bool overrideState)
    {
        overrideMainCameraTransform = newTransform;
        overrideMainCameraTransformActive = overrideState;
    }

    internal void stand() => moveInput = Vector3.Zero;

    internal void halt() => isMoving = false;

    internal void leaveLockedCamera() => checkCameraDirectionFromLockedToFree = true;

    internal void choose()
    {
        if (Owner.requests.usedByAI || Owner.requests.playerNavMeshEnabled)
        {
            followRequest();
        }
        else
        {
            if (Owner.perspective.lockedCameraActive)
            {
                takeLockedCameraDirections();
            }
            else
            {
                takeFreeCameraDirections();
            }

            // Comes after the camera's choice, so it wins. If the transform has been destroyed,
            // the camera's directions simply stand.
            if (overrideMainCameraTransformActive && overrideMainCameraTransform.IsAlive())
            {
                currentForwardDirection = overrideMainCameraTransform.Forward;
                currentRightDirection = overrideMainCameraTransform.Right;
            }

            // Inputs of 1 and 1 at walk speed 1 give a length of 1.41, which is cut to 1 below. At
            // walk speed 0.5 it is 0.71 and stays so.
            moveInput = ((Owner.stick.verticalInput * currentForwardDirection) + (Owner.stick.horizontalInput * currentRightDirection))
                * Owner.gait.walkSpeed;
        }

        bool wasMoving = isMoving;
        isMoving = Owner.stick.isPlayerMoving(0.1f);
        // Only the step in which the stick comes to rest stops the pose; after halt has cleared
        // the flag, there is no such step.
        if (wasMoving && !isMoving)
        {
            Owner.pose.stop();
        }

        if (moveInput.LengthSquared() > 1f)
        {
            moveInput = moveInput.Normalized();
        }

        // A requested way is left as it was asked for; only the player's own steering is led round
        // things.
        if (!Owner.requests.usedByAI && !Owner.requests.playerNavMeshEnabled)
        {
            moveInput = Owner.detour.lead(moveInput);
        }
    }

    private void followRequest()
    {
        if (Owner.requests.playerNavMeshEnabled)
        {
            // The locked camera's directions aren't taken on this path, so its transform has to be
            // refreshed here.
            currentLockedCameraTransform = Owner.playerCameraManager?.lockedMainCameraTransform;
        }

        Vector3 request = Owner.control.canMove ? Owner.requests.navMeshMoveInput : Vector3.Zero;
        moveInput = request * Owner.gait.walkSpeed;
        bool goesByPicture = Owner.perspective is { lockedCameraActive: true, useRelativeMovementToLockedCamera: true };
        // The stick is set to match the request, as seen from the picture if movement goes by it,
        // else from the character himself.
        Owner.stick.follow(request, moveInput, goesByPicture ? currentLockedCameraTransform.OrNull() ?? view : Transform);
    }

    private void takeLockedCameraDirections()
    {
        currentLockedCameraTransform = Owner.playerCameraManager?.lockedMainCameraTransform;
        Transform locked = currentLockedCameraTransform.OrNull() ?? view;
        if (!Owner.plane.isPlayerMovingOn3dWorld())
        {
            // A stick that is held since another view goes on as it did, as far as the flat world leads there. Else "up" is up a wall.
            playerCamera? rig = Owner.playerCameraManager;
            Vector3 up = Owner.fall.currentNormal;
            Vector3 ahead = rig is { lockedCameraCanFollow: false }
                ? locked.Forward : rig?.lockedCameraPosition.OrNull()?.Up ?? Vector3.Zero;
            // Without a camera manager forward is zero, so only the sideways stick moves him. The
            // return below also skips the aiming stop and tank controls.
            currentForwardDirection = rig?.flatWorld.flatten(ahead, up) ?? Vector3.Zero;
            currentRightDirection = rig?.flatWorld.flatten(locked.Right, up) ?? locked.Right;
            return;
        }

        if (!canMoveWhileAimLockedCamera && Owner.aim.isPlayerAiming())
        {
            // Has to happen before choose reads the stick, so that the same step already stands
            // still.
            Owner.stick.resetPlayerControllerInput();
        }

        if (Owner.perspective.useTankControls)
        {
            currentForwardDirection = Transform.Forward;
            currentRightDirection = Transform.Right;
        }
        else if (Owner.playerCameraManager?.lookingAtTarget ?? false)
        {
            currentForwardDirection = cameraRig.Forward;
            currentRightDirection = view.Right;
        }
        else
        {
            followPicture(locked);
        }
    }

    /// <summary>Also on a wall or a ceiling the stick leads where the picture shows.</summary>
    private void followPicture(Transform picture)
    {
        Vector3 up = Owner.fall.currentNormal, right = picture.Right.OnPlane(up);
        // A cosine of 0.7 is about 45 degrees: on ground no steeper than that in the picture, the
        // picture's own axes serve unchanged.
        if (Vector3.Dot(up, picture.Up) > Upright)
        {
            (currentForwardDirection, currentRightDirection) = (picture.Forward, picture.Right);
        }
        else if (right.Length() > 0.5f)
        {
            currentRightDirection = right.Normalized();
            Vector3 forward = Vector3.Cross(currentRightDirection, up);
            // The cross product may point either way along the surface. On a wall facing the
            // viewer this picks up the picture, on a ceiling into its depth.
            currentForwardDirection = Vector3.Dot(forward, picture.Up + picture.Forward) < 0f ? -forward : forward;
        }
        else
        {
            // A wall at the side of the picture: up it, and into the depth or out of it.
            currentForwardDirection = picture.Up.OnPlane(up).Normalized();
            // A wall on the left faces right, so the sign is 1 and right on the stick leads into
            // the depth; on the right side it is -1 and leads out.
            currentRightDirection = picture.Forward.OnPlane(up).Normalized() * MathF.Sign(Vector3.Dot(up, picture.Right));
        }
    }

    private void takeFreeCameraDirections()
    {
        bool canMoveWhileAiming = Owner.perspective.firstPersonActive ? canMoveWhileAimFirstPerson : canMoveWhileAimThirdPerson;
        // Free fire doesn't count as aiming here, so he may walk on while shooting that way.
        if (Owner.aim.isPlayerAiming() && !Owner.aim.usingFreeFireMode && !canMoveWhileAiming)
        {
            Owner.stick.resetPlayerControllerInput();
        }

        if (checkCameraDirectionFromLockedToFree && currentLockedCameraTransform.IsAlive())
        {
            currentForwardDirection = currentLockedCameraTransform.Forward;
            currentRightDirection = currentLockedCameraTransform.Right;
            // Two stages: first the stick must drop with no input in use, then fresh input or a
            // stick fully at rest ends the old directions. Without the first, a stick still held
            // would swing him round at the cut.
            inputNotPressed |= !Owner.stick.isPlayerMoving(0.6f) && !Owner.stick.isPlayerUsingInput();
            if (inputNotPressed && (Owner.stick.isPlayerUsingInput() || !Owner.stick.isPlayerMoving(0f)))
            {
                checkCameraDirectionFromLockedToFree = false;
                inputNotPressed = false;
            }
        }
        else
        {
            // Also reached when the locked camera's transform is gone, so the old directions can't
            // be waited for without end.
            checkCameraDirectionFromLockedToFree = false;
            currentForwardDirection = cameraRig.Forward;
            currentRightDirection = cameraRig.Right;
        }
    }
}
