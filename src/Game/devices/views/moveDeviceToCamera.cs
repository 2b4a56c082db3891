/*
 * Moves the object below the player's view and back, gliding or at once. moveCamera sets
 * deviceEnabled first, since heldDevice reads it to tell whether the player's collider is ignored.
 * Then begin or end changes the parent and the target pose, and only after that may adjustCamera
 * start, because poseGlide takes its start pose from below the new parent. Zooming and resetting
 * set another target and glide again. Layers, colliders and the rigidbody come back when the way
 * home is done, not when the use ends.
 */
namespace Tarnwick.Game;

/// <summary>Brings an object before the player's eyes as long as it is used, and then back to its place.</summary>
public sealed partial class moveDeviceToCamera : deviceMover
{
    /// <summary>What moves; left out, it is this object.</summary>
    public SceneObject? deviceGameObject;

    /// <summary>Metres before the eyes.</summary>
    [BeginsAnew("each use begins as near as the first")] public float distanceFromCamera;
    /// <summary>
    /// These limits bind only zooming; the distance at which a use begins isn't clamped to them.
    /// </summary>
    public float maxZoomDistance;
    public float minZoomDistance;
    public float zoomSpeed;

    /// <summary>Starts the <see cref="examineObjectSystem"/> on this object.</summary>
    public bool activateExaminateObjectSystem;

    /// <summary>The device lies about loose, and hangs still only before the eyes.</summary>
    public bool objectHasActiveRigidbody;

    [Part] internal readonly heldDevice held = new();

    private Transform moved = null!;
    private Transform? originalDeviceParentTransform;
    private Vector3 originalPosition;
    private Quaternion originalRotation;
    /// <summary>
    /// Serves only when the old parent has been destroyed meanwhile, as a local pose below it would
    /// then mean nothing.
    /// </summary>
    private (Vector3 Place, Quaternion Turn) placeInWorld;
    private float originalDistanceFromCamera;
    /// <summary>
    /// Both targets are local to the present parent: the eyes during use, the old parent
    /// afterwards. The glide reads them anew in each frame.
    /// </summary>
    private Vector3 devicePositionTarget;
    private Quaternion deviceRotationTarget = Quaternion.Identity;
    private bool previouslyActivated;

    /// <summary>Nearer or farther, by as much as fits into this frame.</summary>
    public void changeDeviceZoom(bool zoomIn) => zoom(zoomIn, Time.Delta);

    /// <summary>For each notch of the mouse wheel.</summary>
    public void changeDeviceZoomByWheel(bool zoomIn) => zoom(zoomIn, pace.SecondsOfANotch);

    public void resetRotation() => glideTo(moved.LocalPosition, Quaternion.Identity);

    public void resetRotationAndPosition() => glideTo(new Vector3(0f, 0f, originalDistanceFromCamera), Quaternion.Identity);

    public override void moveCamera(bool state)
    {
        // Only beginning needs a view. Ending goes on without one, so that the player is released.
        if (state == deviceEnabled || (state && view == null))
        {
            return;
        }

        deviceEnabled = state;
        devices.OrNull()?.use.tellLook(state);
        if (state)
        {
            begin(view!.Transform);
        }
        else
        {
            end();
        }

        if (glides)
        {
            startGlide(adjustCamera());
        }
        else
        {
            finishAtOnce();
        }

        if (activateExaminateObjectSystem)
        {
            Get<examineObjectSystem>()?.examineDevice();
        }
    }

    protected override void OnCreate()
    {
        deviceGameObject = deviceGameObject.OrNull() ?? Object;
        moved = deviceGameObject.Transform;
        originalDistanceFromCamera = distanceFromCamera;
        // Must come before the first use moves it. What isn't loose keeps this place for good.
        rememberPlace();
        held.remember(deviceGameObject);
    }

    /// <summary>Some things have an end of their own for this.</summary>
    private protected override void cancel()
    {
        Get<examineObjectSystem>()?.endByCancelling();
        base.cancel();
    }

    private protected override void finishAtOnce()
    {
        stopGlide();
        if (moved.IsAlive())
        {
            moved.LocalPosition = devicePositionTarget;
            moved.LocalRotation = deviceRotationTarget;
        }

        // During use only the pose is set. On the way home the object stays frozen and on its own
        // layer until it arrives here.
        if (!deviceEnabled)
        {
            held.putBack();
            devices.OrNull()?.setExamineteDevicesCameraState(false);
        }
    }

    private void begin(Transform eyes)
    {
        holdPlayer(claims.device | claims.overlays | claims.cursor | claims.gamepadCursor);
        hidePrompt();
        showKeys(!activateExaminateObjectSystem);
        // A loose thing may have rolled elsewhere since the last use. If it is still frozen, it is
        // on its way home, and its place in mid-air must not replace the remembered one.
        if (objectHasActiveRigidbody && !held.isFrozen)
        {
            rememberPlace();
        }

        distanceFromCamera = originalDistanceFromCamera;
        moved.Parent = eyes;
        devicePositionTarget = new Vector3(0f, 0f, distanceFromCamera);
        deviceRotationTarget = Quaternion.Identity;
        held.take(character.OrNull()?.mainCollider);
        devices.OrNull()?.setExamineteDevicesCameraState(true);
        previouslyActivated = true;
    }

    private void end()
    {
        releasePlayer(secondsToFootSteps: 0.5f);
        showKeys(false);
        // A reference that is set but no longer alive means a destroyed parent, unlike null for an
        // object that never had one. Without a parent the local pose is the world pose, so
        // placeInWorld fits.
        bool hasLostParent = originalDeviceParentTransform is not null && !originalDeviceParentTransform.IsAlive();
        moved.Parent = originalDeviceParentTransform.OrNull();
        (devicePositionTarget, deviceRotationTarget) = hasLostParent ? placeInWorld : (originalPosition, originalRotation);
        if (previouslyActivated)
        {
            showPrompt();
        }
    }

    /// <summary>
    /// True adds to the distance: from 0.5 at a zoomSpeed of 2, a tenth of a second leads to 0.7,
    /// if the limits allow it.
    /// </summary>
    private void zoom(bool isAway, float seconds)
    {
        distanceFromCamera = Maths.Clamp(
            distanceFromCamera + (seconds * (isAway ? zoomSpeed : -zoomSpeed)), minZoomDistance, maxZoomDistance);
        glideTo(new Vector3(0f, 0f, distanceFromCamera), moved.LocalRotation);
    }

    private void rememberPlace()
    {
        originalDeviceParentTransform = moved.Parent;
        originalPosition = moved.LocalPosition;
        originalRotation = moved.LocalRotation;
        placeInWorld = (moved.Position, moved.Rotation);
    }

    /// <summary>
    /// Does nothing outside of use, else a late zoom would replace the target of the way home.
    /// </summary>
    private void glideTo(Vector3 position, Quaternion rotation)
    {
        if (deviceEnabled)
        {
            devicePositionTarget = position;
            deviceRotationTarget = rotation;
            startGlide(adjustCamera());
        }
    }

    /// <summary>
    /// Each frame adds its share of the way, so the time doesn't depend on the distance: a
    /// cameraMovementSpeed of 2 takes about half a second.
    /// </summary>
    private IEnumerator<Wait> adjustCamera()
    {
        var way = new poseGlide(moved);
        do
        {
            yield return Wait.NextFrame;
        }
        while (way.advance(Time.Delta * cameraMovementSpeed, devicePositionTarget, deviceRotationTarget));

        if (!deviceEnabled)
        {
            finishAtOnce();
        }
        else
        {
            stopGlide();
        }
    }
}
