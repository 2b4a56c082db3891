namespace Tarnwick.Game;

/// <summary>
/// Who holds the key stands still, sees where he would arrive, and is there when he lets go. Walking, a pause or a blow ends it.
/// </summary>
public sealed class powerTeleport : ComponentPart<otherPowers>
{
    private const claims Taken = claims.legs | claims.jumping | claims.climbing | claims.weapons;

    /// <summary>Metres from the target at which the flight is over.</summary>
    private const float Near = 0.2f;

    /// <summary>Metres at which the mark has its own size.</summary>
    private const float FullSizeUpTo = 10f;

    public bool teleportingEnabled;

    /// <summary>What one can arrive at.</summary>
    public LayerMask teleportLayerMask;
    public bool useBulletTimeOnTeleport;
    public float bulletTimeScaleOnTeleport = 0.5f;
    public float maxDistanceToTeleport = 100f;

    /// <summary>Where nothing is in reach, one arrives in the air.</summary>
    public bool useTeleporIfSurfaceNotFound;
    public float maxDistanceToTeleportAir = 10f;

    /// <summary>Metres a second.</summary>
    public float teleportSpeed = 10f;

    /// <summary>Shows the target while the key is held.</summary>
    public bool useTeleportMark;
    public SceneObject? teleportMark;
    public float holdButtonTimeToActivateTeleport = 0.4f;
    public bool stopTeleportIfMoving;

    /// <summary>Who stops on the way flies on a little.</summary>
    public bool addForceIfTeleportStops;
    public float forceIfTeleportStops;
    public bool changeCameraFovOnTeleport;
    public float cameraFovOnTeleport;
    public float cameraFovOnTeleportSpeed;
    public bool canTeleportOnZeroGravity;

    /// <summary>Flashes where the character leaves and where it arrives.</summary>
    public SceneObject? teleportFlash;

    /// <summary>Shown instead of the body on the way.</summary>
    public SceneObject? teleportStreak;
    public AudioClip? teleportAimSound;
    public AudioClip? teleportSound;

    /// <summary>The button for fingers, shown to those who may teleport.</summary>
    public string teleportTouchButtonName = "Teleport";

    private readonly standingRoom room = new();
    private bool isOffered;
    private double lastTimeTeleportButtonPressed;
    private Vector3 currentTeleportPosition;
    private Vector3 currentTeleportPositionNormal;
    private Vector3 lastFreePlace;
    private float progress;
    private float duration;
    private bool changesView;
    private bool holdsCharacter;

    /// <summary>The key is held.</summary>
    [NotLevelData]
    public bool searchingForTeleport { get; private set; }

    /// <summary>Held long enough: the character leaves when the key is let go.</summary>
    [NotLevelData]
    public bool teleportCanBeExecuted { get; private set; }

    [NotLevelData]
    public bool teleportSurfaceFound { get; private set; }

    [NotLevelData]
    public bool teleportInProcess { get; private set; }

    private playerController? character => Owner.playerControllerManager;

    private bool isAllowed => teleportingEnabled && character.OrNull() is { usedByAI: false } walker && !(Owner.gravityManager.OrNull()?.isSearchingSurface() ?? false)
        && (canTeleportOnZeroGravity || !walker.zeroGravityModeOn);

    /// <summary>Asked of the device: the character itself stands still meanwhile.</summary>
    private bool isPlayerWalking => character.OrNull()?.playerInput.OrNull()?.getPlayerRawMovementAxis() is { } stick && stick != Vector2.Zero;

    public bool getteleportCanBeExecutedState() => teleportCanBeExecuted;

    public bool isTeleportInProcess() => teleportInProcess;

    public bool isSearchingForTeleport() => searchingForTeleport;

    public void setTeleportingEnabledState(bool state) => teleportingEnabled = state;

    public void inputHoldTeleport()
    {
        if (isAllowed && character!.isFree(claims.powers | claims.legs | claims.body) && !isPlayerWalking)
        {
            searchingForTeleport = true;
            lastTimeTeleportButtonPressed = Time.Now;
        }
    }

    public void inputReleaseTeleport()
    {
        bool isArmed = teleportCanBeExecuted;
        bool hasTarget = teleportSurfaceFound || useTeleporIfSurfaceNotFound;
        endSearch();
        if (isArmed && hasTarget)
        {
            teleportPlayer(Object, currentTeleportPosition, checkPositionAngle: true, changeFov: true, teleportSpeed);
        }
        else if (isArmed)
        {
            stopTeleporting();
        }
    }

    /// <param name="checkPositionAngle">Below a ceiling the character keeps clear of it.</param>
    /// <param name="changeFov">The view widens on the way.</param>
    public void teleportPlayer(SceneObject objectToMove, Vector3 teleportPosition, bool checkPositionAngle, bool changeFov, float teleportSpeed)
    {
        stopTeleporting();
        if (objectToMove != Object)
        {
            objectToMove.Transform.Position = teleportPosition;
            return;
        }

        Vector3 up = Physics.UpOf(Object);
        if (checkPositionAngle && !room.fits(Object, teleportPosition, up)
            && room.find(Object, teleportPosition, currentTeleportPositionNormal, up, out Vector3 free))
        {
            teleportPosition = free;
        }

        currentTeleportPosition = teleportPosition;
        lastFreePlace = Transform.Position;
        duration = Vector3.Distance(Transform.Position, teleportPosition) / MathF.Max(teleportSpeed, 0.1f);
        (progress, changesView, teleportInProcess) = (0f, changeFov && changeCameraFovOnTeleport, true);
        setPlayerControlState(false);
        character.OrNull()?.activity.occupy(this, Owner, Taken | claims.body | claims.appearance, stopTeleporting);
        flash();
        teleportStreak.OrNull()?.SetActive();
        Owner.Get<AudioSource>()?.PlayOnce(teleportSound);
        if (changesView)
        {
            Owner.playerCameraManager.OrNull()?.setMainCameraFov(cameraFovOnTeleport, cameraFovOnTeleportSpeed);
        }
    }

    /// <summary>Gives the character back to its player, wherever it is by now.</summary>
    public void stopTeleporting()
    {
        if (teleportInProcess)
        {
            teleportInProcess = false;
            Transform.Position = lastFreePlace;
            teleportStreak.OrNull()?.SetActive(false);
            flash();
            if (changesView)
            {
                Owner.playerCameraManager.OrNull()?.setOriginalCameraFov();
            }
        }

        setPlayerControlState(true);
    }

    public void setPlayerControlState(bool state)
    {
        if (character.OrNull() is not { } walker || state != holdsCharacter)
        {
            return;
        }

        holdsCharacter = !state;
        if (state)
        {
            walker.activity.release(this);
        }
        else
        {
            walker.activity.occupy(this, Owner, Taken, cancel);
            walker.setZeroFrictionMaterial();
        }

        walker.setGravityForcePuase(!state);
        walker.setPhysicMaterialAssigmentPausedState(!state);
        walker.setPlayerVelocityToZero();
    }

    internal void begin()
    {
        if (character.OrNull()?.capsule.OrNull() is { } shape)
        {
            room.measure(shape);
        }

        // Whoever stands there is in the way, too.
        room.layers = teleportLayerMask | LayerMask.Of(Object.Layer);
        teleportMark.OrNull()?.SetActive(false);
        teleportStreak.OrNull()?.SetActive(false);
    }

    internal void advance()
    {
        if (isOffered != teleportingEnabled)
        {
            isOffered = teleportingEnabled;
            Owner.playerInput.OrNull()?.getInputManager()?.enableOrDisableTouchButtonByName(isOffered, teleportTouchButtonName);
        }

        if (teleportInProcess)
        {
            fly();
        }
        else if (searchingForTeleport)
        {
            search();
        }
    }

    /// <summary>Everything ends: the character died, or the component did.</summary>
    internal void cancel()
    {
        endSearch();
        stopTeleporting();
    }

    private void search()
    {
        if (!isAllowed || character!.gamePaused || (stopTeleportIfMoving && isPlayerWalking))
        {
            cancel();
            return;
        }

        if (!teleportCanBeExecuted)
        {
            if (Time.Now <= lastTimeTeleportButtonPressed + holdButtonTimeToActivateTeleport)
            {
                return;
            }

            teleportCanBeExecuted = true;
            setPlayerControlState(false);
            Owner.Get<AudioSource>()?.PlayOnce(teleportAimSound);
            if (useBulletTimeOnTeleport)
            {
                Owner.timeBulletManager.OrNull()?.setBulletTimeState(true, bulletTimeScaleOnTeleport);
            }
        }

        findTarget();
    }

    private void findTarget()
    {
        Vector3 up = Physics.UpOf(Object);
        Transform view = Owner.sight.eye;
        teleportSurfaceFound = Owner.sight.find(out RayHit hit, maxDistanceToTeleport, teleportLayerMask)
            && room.find(Object, hit.Point, hit.Normal, up, out currentTeleportPosition);
        Vector3 mark = hit.Point + (hit.Normal * 0.1f);
        currentTeleportPositionNormal = hit.Normal;
        if (!teleportSurfaceFound)
        {
            // In the air, or before what is too narrow.
            currentTeleportPosition = mark = view.Position + (view.Forward * maxDistanceToTeleportAir);
            currentTeleportPositionNormal = up;
        }

        if (useTeleportMark && teleportMark.IsAlive())
        {
            teleportMark.SetActive(teleportSurfaceFound || useTeleporIfSurfaceNotFound);
            teleportMark.Transform.SetPose(mark, Rotation.FromTo(Vector3.Up, currentTeleportPositionNormal));

            // From afar it would be a dot.
            teleportMark.Transform.LocalScale = Vector3.One * Math.Clamp(Vector3.Distance(mark, view.Position) / FullSizeUpTo, 1f, 3f);
        }
    }

    /// <summary>Fast at first and softly at the end. What it passes through can't hold it: whoever is stopped stands where there was room.</summary>
    private void fly()
    {
        if (stopTeleportIfMoving && isPlayerWalking)
        {
            Vector3 way = (currentTeleportPosition - Transform.Position).Normalized();
            stopTeleporting();
            if (addForceIfTeleportStops)
            {
                character.OrNull()?.addExternalForce(way * forceIfTeleportStops);
            }

            return;
        }

        progress += duration > 0f ? Time.Delta / duration : 1f;
        Transform.Position = Vector3.Lerp(Transform.Position, currentTeleportPosition, MathF.Min(progress, 1f));
        bool isThere = progress >= 1f || Vector3.Distance(Transform.Position, currentTeleportPosition) < Near;
        if (isThere || room.fits(Object, Transform.Position, Physics.UpOf(Object)))
        {
            lastFreePlace = isThere ? currentTeleportPosition : Transform.Position;
        }

        if (isThere)
        {
            stopTeleporting();
        }
    }

    private void endSearch()
    {
        if (teleportCanBeExecuted && useBulletTimeOnTeleport)
        {
            Owner.timeBulletManager.OrNull()?.setBulletTimeState(false, 1f);
        }

        teleportCanBeExecuted = searchingForTeleport = false;
        teleportMark.OrNull()?.SetActive(false);
    }

    private void flash()
    {
        if (teleportFlash.IsAlive())
        {
            Vector3 middle = Transform.Position + (Physics.UpOf(Object) * (room.height * 0.5f));
            Scene.Destroy(Scene.Copy(teleportFlash, middle, Transform.Rotation), 2f);
        }
    }
}
