namespace Tarnwick.Game;

/// <summary>The camera's way from one view to another.</summary>
public sealed class lockedSlide : ComponentPart<playerCamera>
{
    private Vector3 startPosition;
    private Quaternion startRotation = Quaternion.Identity;
    private float passed;
    private bool leadsToLocked;

    public bool lockedCameraMoving { get; private set; }

    /// <summary>On the way back to the player's own view, which is kept up to date meanwhile.</summary>
    internal bool leadsToFree => lockedCameraMoving && !leadsToLocked;

    /// <summary>Lets the camera glide to the place it hangs at now.</summary>
    public void lockedCameraMovement(bool isBeingSetToLocked)
    {
        leadsToLocked = isBeingSetToLocked;
        lockedCameraMoving = true;
        passed = 0f;
        startPosition = Owner.mainCamera!.Transform.LocalPosition;
        startRotation = Owner.mainCamera.Transform.LocalRotation;
        Owner.headBobManager?.stopAllHeadbobMovements();
    }

    /// <summary>Brings the camera nearer to a flat world, or takes it farther away.</summary>
    public void setNewCameraForwardPosition(float newCameraForwardPosition)
    {
        if (Owner.lockedView.previousLockedCameraAxisInfo is not { } view)
        {
            return;
        }

        Transform camera = Owner.mainCamera!.Transform, axis = Owner.stage.lockedCameraAxis!;
        camera.Parent = null;
        axis.LocalPosition = withDepth(axis.LocalPosition, newCameraForwardPosition);
        view.originalCameraAxisLocalPosition = withDepth(view.originalCameraAxisLocalPosition, newCameraForwardPosition);
        camera.Parent = Owner.stage.lockedCameraPosition;
        lockedCameraMovement(true);
    }

    /// <summary>Hangs the camera somewhere else, to glide there or to be there at once.</summary>
    internal void go(Transform place, bool isLocked, lockedCameraSystem.cameraAxis view)
    {
        Owner.mainCamera!.Transform.Parent = place;
        lockedCameraMovement(isLocked);
        if (!view.smoothCameraTransition || view.cameraTransitionSpeed <= 0f)
        {
            arrive();
        }
    }

    /// <summary>Puts the camera back to the player, for whoever takes it from there.</summary>
    internal void cut(Transform place)
    {
        Owner.mainCamera!.Transform.Parent = place;
        leadsToLocked = false;
        arrive();
    }

    internal void advance(float deltaTime)
    {
        if (!lockedCameraMoving)
        {
            return;
        }

        float speed = Owner.lockedView.currentLockedCameraAxisInfo!.cameraTransitionSpeed;
        passed += deltaTime * speed;
        if (passed >= 1f || speed <= 0f)
        {
            arrive();
            return;
        }

        Owner.mainCamera!.Transform.LocalPosition = Maths.Lerp(startPosition, Vector3.Zero, passed);
        Owner.mainCamera.Transform.LocalRotation = Rotation.Lerp(startRotation, Quaternion.Identity, passed);
    }

    private Vector3 withDepth(Vector3 place, float depth) =>
        Owner.flatWorld.moveInXAxisOn2_5d ? place with { Z = depth } : place with { X = depth };

    private void arrive()
    {
        lockedCameraMoving = false;
        Owner.mainCamera!.Transform.LocalPosition = Vector3.Zero;
        Owner.mainCamera.Transform.LocalRotation = Quaternion.Identity;
        if (leadsToLocked)
        {
            Owner.directions.offerNewView();
        }
        else
        {
            Owner.lockedView.endLock();
        }
    }
}
