namespace Tarnwick.Game;

/// <summary>Whose bar the player sees: those it has noticed, on the screen and not behind a wall.</summary>
public sealed class barSight : ComponentPart<playerHealthBarManagementSystem>
{
    /// <summary>Metres and seconds: farther off, one sees only the bar of whom he aims at or has just hurt.</summary>
    private const float CloseBy = 18f;
    private const float Heeded = 4f;

    private Vector2 canvasSize;
    private Vector3 eye;
    private LayerMask currentLayer;
    private SceneObject? lookedAt;

    /// <summary>The prompt over it already says who it is.</summary>
    private SceneObject? prompted;

    [BeginsAnew("found when the first bar shows"), NotLevelData] public Camera? mainCamera;

    /// <summary>What hides an owner in third person.</summary>
    public LayerMask layer;

    /// <summary>What hides an owner in first person.</summary>
    public LayerMask layerForFirstPerson;
    public float distanceToShowSlider = 200f;
    public checkBarTypes checkBarType;
    public showSliderModeFirstTime showSliderFirstTimeMode;

    /// <summary>What keeps the bar of somebody noticed visible.</summary>
    public enum checkBarTypes
    {
        raycast = 0,
        distance = 1,
        always_visible = 2,
    }

    /// <summary>How the player first notices somebody: by aiming at it, by coming near, or by having it on the screen.</summary>
    public enum showSliderModeFirstTime
    {
        raycast = 0,
        distance = 1,
        inScreen = 2,
    }

    internal bool isLockedCameraActive { get; private set; }

    /// <summary>Looks once for all bars of this frame. False without a camera.</summary>
    internal bool begin()
    {
        playerCamera? rig = Owner.playerCameraManager;
        mainCamera = mainCamera.OrNull() ?? rig?.mainCamera;
        if (!mainCamera.IsAlive() || !Owner.pauseManager.IsAlive())
        {
            return false;
        }

        isLockedCameraActive = rig is not null && !rig.isCameraTypeFree();
        currentLayer = rig?.firstPersonActive == true ? layerForFirstPerson : layer;
        canvasSize = Owner.pauseManager.getMainCanvasSizeDelta();
        prompted = Owner.usingDevicesManager is { } devices && devices.promptPlace.getCurrentIconButtonState()
            ? devices.choice.objectToUse : null;
        Transform view = mainCamera.Transform;
        eye = (isLockedCameraActive ? rig!.lockedCameraPosition.OrNull() : null)?.Position ?? view.Position;
        lookedAt = showSliderFirstTimeMode == showSliderModeFirstTime.raycast
            && rig is not null && rig.aiming.find(out RayHit hit, distanceToShowSlider, currentLayer) ? hit.Object : null;
        return true;
    }

    /// <summary>Puts the bar over its owner. Returns whether it may be seen.</summary>
    internal bool place(floatingBar bar)
    {
        Transform owner = bar.info.sliderOwner.Transform;

        // What stands fixed to a wall or a ceiling, such as a turret, falls nowhere: its head is where it was built.
        Vector3 up = owner.Object.Get<Rigidbody>() is { IsKinematic: true } ? owner.Up : Physics.UpOf(owner.Object);
        Vector3 overHead = Rotation.FromTo(Vector3.UnitY, up).Rotate(bar.info.sliderOffset * owner.Scale);
        var point = overlayPoint.Of(owner.Position + overHead, mainCamera!, canvasSize);
        if (!bar.sliderOwnerLocated)
        {
            bar.sliderOwnerLocated = isNoticed(owner, point.IsOnScreen);
            return false;
        }

        if (isLookedAt(owner))
        {
            bar.heededAt = Time.Now;
        }

        if (!point.IsOnScreen || (prompted.IsAlive() && prompted.Transform.IsAtOrBelow(owner)))
        {
            return false;
        }

        bool isSeen = checkBarType switch
        {
            checkBarTypes.always_visible => true,
            checkBarTypes.distance => isNear(owner),
            _ => isNear(owner) && isInSight(owner)
                && (Time.Since(bar.heededAt) < Heeded || Vector3.Distance(owner.Position, eye) < CloseBy),
        };
        return isSeen && bar.moveTo(point.Offset);
    }

    private bool isNoticed(Transform owner, bool isOnScreen) => isLockedCameraActive ? isOnScreen : showSliderFirstTimeMode switch
    {
        showSliderModeFirstTime.raycast => isLookedAt(owner),
        showSliderModeFirstTime.distance => isNear(owner),
        _ => isOnScreen,
    };

    private bool isLookedAt(Transform owner) => lookedAt.IsAlive() && lookedAt.Transform.IsAtOrBelow(owner);

    private bool isNear(Transform owner) => Vector3.Distance(owner.Position, eye) < distanceToShowSlider;

    private bool isInSight(Transform owner) =>
        plainSight.reaches(Owner.playerControllerManager, eye, owner, owner.Position + (owner.Up * 0.6f), currentLayer);
}
