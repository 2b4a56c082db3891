namespace Tarnwick.Game;

/// <summary>The camera's way from one view to another.</summary>
public sealed class lockedSlide : ComponentPart<playerCamera>
{
    private Vector3 startPosition;
    private Quaternion startRotation = Quaternion.Identity;
    private float passed;
    private bool leadsToLocked;
    private Transform? place;

    /// <summary>
    /// Where the camera belongs now, with the player or in the level. Films and devices take it from here, and bring it back here: it may
    /// be elsewhere by then.
    /// </summary>
    internal Transform home => place.OrNull() ?? Owner.mainCameraTransform!;

    /// <summary>Nobody has borrowed the camera.</summary>
    internal bool isHome => Owner.mainCamera!.Transform.Parent == home;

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
        Owner.limits.nearness = newCameraForwardPosition;
        if (Owner.lockedView.previousLockedCameraAxisInfo == null)
        {
            return;
        }

        Transform camera = Owner.mainCamera!.Transform;
        bool glides = isHome;
        if (glides)
        {
            camera.Parent = null;
        }

        comeNear(newCameraForwardPosition);
        if (glides)
        {
            camera.Parent = home;
            lockedCameraMovement(true);
        }

        if (Scene.IsReplay)
        {
            arrive();
        }
    }

    /// <summary>Whoever comes back to a flat world finds it as near as he left it.</summary>
    internal void keepNearness(lockedCameraSystem.cameraAxis view)
    {
        if (view.use2_5dView && Owner.limits.nearness is { } depth && Owner.limits.concern(view))
        {
            comeNear(depth);
        }
    }

    /// <summary>Hangs the camera somewhere else, to glide there or to be there at once.</summary>
    internal void go(Transform newHome, bool isLocked, lockedCameraSystem.cameraAxis? view)
    {
        move(newHome);
        lockedCameraMovement(isLocked);
        if (view is not { smoothCameraTransition: true, cameraTransitionSpeed: > 0f })
        {
            arrive();
        }
    }

    /// <summary>Puts the camera back to the player, for whoever takes it from there.</summary>
    internal void cut(Transform newHome)
    {
        move(newHome);
        leadsToLocked = false;
        arrive();
    }

    /// <summary>Whoever is elsewhere at once is in his picture at once.</summary>
    internal void finish()
    {
        if (lockedCameraMoving)
        {
            arrive();
        }
    }

    /// <summary>
    /// Where somebody has taken the camera is destroyed or switched off: without it the player would see nothing any more.
    /// </summary>
    internal void saveCamera()
    {
        if (!isHome)
        {
            Transform camera = Owner.mainCamera!.Transform;
            camera.Parent = home;
            (camera.LocalPosition, camera.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        }
    }

    internal void advance(float deltaTime)
    {
        if (!lockedCameraMoving)
        {
            return;
        }

        // An event may let it glide where no place in the level has ever had it.
        float speed = Owner.lockedView.currentLockedCameraAxisInfo?.cameraTransitionSpeed ?? 0f;
        passed += deltaTime * speed;
        if (passed >= 1f || speed <= 0f || !isHome)
        {
            arrive();
            return;
        }

        Owner.mainCamera!.Transform.LocalPosition = Maths.Lerp(startPosition, Vector3.Zero, passed);
        Owner.mainCamera.Transform.LocalRotation = Rotation.Lerp(startRotation, Quaternion.Identity, passed);
    }

    /// <summary>Whoever has borrowed the camera keeps it until he is done.</summary>
    private void move(Transform newHome)
    {
        bool isLent = !isHome;
        place = newHome;
        if (!isLent)
        {
            Owner.mainCamera!.Transform.Parent = newHome;
        }
    }

    private void comeNear(float depth)
    {
        Transform axis = Owner.stage.lockedCameraAxis!;
        axis.LocalPosition = withDepth(axis.LocalPosition, depth);
        Owner.stage.axisPlace = withDepth(Owner.stage.axisPlace, depth);
    }

    /// <summary>The level may have turned the whole view.</summary>
    private Vector3 withDepth(Vector3 place, float depth)
    {
        Vector3 deep = Vector3.Abs(Owner.stage.lockedCameraPivot!.ToLocalDirection(Owner.flatWorld.depth));
        return deep.Z > deep.X ? place with { Z = depth } : place with { X = depth };
    }

    private void arrive()
    {
        lockedCameraMoving = false;
        if (isHome)
        {
            Owner.mainCamera!.Transform.LocalPosition = Vector3.Zero;
            Owner.mainCamera.Transform.LocalRotation = Quaternion.Identity;
        }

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
