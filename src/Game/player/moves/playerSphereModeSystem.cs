namespace Tarnwick.Game;

/// <summary>Rolls a character up into a ball that can be driven, and back.</summary>
public sealed class playerSphereModeSystem : Component, IAnswersKeys
{
    public bool sphereModeEnabled;

    /// <summary>The ball: a vehicle.</summary>
    public SceneObject? newVehiclePrefab;
    [Partner] public playerController? playerManager { get => field.OrNull(); set; }
    [Partner] public gravitySystem? gravityManager { get => field.OrNull(); set; }
    [Partner] public usingDevicesSystem? usingDevicesManager { get => field.OrNull(); set; }

    private Routine? changing;

    /// <summary>The character has rolled up, and hasn't stood up again.</summary>
    internal bool isRolledUp { get; private set; }

    /// <summary>Made once, and hidden while the character is on foot.</summary>
    public vehicleHUDManager? vehicleManager { get; private set; }

    public SceneObject? sphereVehicle => vehicleManager.OrNull()?.Object;

    /// <summary>The dead don't roll, nor does who is busy.</summary>
    private bool isFree => playerManager?.isFree(claims.control) == true;

    private bool isShown => sphereVehicle is { IsActive: true };

    [ActsOnce]
    public void setSphereModeActiveState(bool state)
    {
        bool hasBall = sphereModeEnabled && newVehiclePrefab.IsAlive();
        bool isAllowed = playerManager.IsAlive() && playerManager.canUseSphereMode && (!state || isFree);
        if (hasBall && isAllowed)
        {
            StopRoutine(changing);
            changing = StartRoutine(setVehicleState(state));
        }
    }

    /// <summary>For a key: into the ball, or out of it, unless the player reads a menu there.</summary>
    [ActsOnce]
    public void changeSphereMode()
    {
        if (playerManager?.isFree(claims.playerMenu) == true)
        {
            setSphereModeActiveState(!isShown);
        }
    }

    bool IAnswersKeys.isOn(string operation) => operation == nameof(changeSphereMode) && isRolledUp;

    /// <summary>The action that lets him stand up again; null where only events do.</summary>
    internal string? findWayOut() => playerManager?.playerInput?.multiAxesList
        .SelectMany(static group => group.axes).FirstOrDefault(static action => IAnswersKeys.doesAny(
            action.buttonEvent, static (one, operation) => one is playerSphereModeSystem && operation == nameof(changeSphereMode),
            whoDoesntTell: false))?.Name;

    protected override void OnFrame()
    {
        // Thrown out, dead or taken elsewhere, or the ball itself is gone: nobody is left in it.
        if (changing is not { IsRunning: true } && isRolledUp && !(isShown && vehicleManager!.isVehicleBeingDriven()))
        {
            putAway();
        }
    }

    protected override void OnDestroy() => sphereVehicle.OrNull()?.Destroy();

    private IEnumerator<Wait> setVehicleState(bool state)
    {
        if (!state)
        {
            if (isShown)
            {
                vehicleManager!.manualStartOrStopVehicle(false, playerManager!.Object);
                putAway();
            }

            yield break;
        }

        if (isShown && vehicleManager!.isVehicleBeingDriven())
        {
            yield break;
        }

        Vector3 up = gravityManager?.currentNormal ?? playerManager!.currentNormal;
        Vector3 place = playerManager!.Transform.Position + up;
        Quaternion heading = findHeading(up);
        if (!vehicleManager.IsAlive())
        {
            vehicleManager = Scene.Copy(newVehiclePrefab!, place, heading).GetInChildren<vehicleHUDManager>();
            if (!vehicleManager.IsAlive())
            {
                Scene.Log.Error($"{Object.Path}: the ball of playerSphereModeSystem is no vehicle");
                sphereModeEnabled = false;
                yield break;
            }
        }

        vehicleManager.Transform.SetPose(place, heading);
        vehicleManager.Object.SetActive(true);
        if (vehicleManager.Get<Rigidbody>() is { } body)
        {
            body.Velocity = body.AngularVelocity = Vector3.Zero;
            body.ComeOff(playerManager.Object);
        }

        isRolledUp = true;
        playerManager.enableOrDisableSphereMode(true);
        slipInto(vehicleManager.Object);

        // The ball's parts begin with the next frame.
        yield return Wait.NextFrame;
        yield return Wait.NextFrame;
        if (!isFree)
        {
            putAway();
            yield break;
        }

        vehicleManager.manualStartOrStopVehicle(true, playerManager.Object);
        usingDevicesManager?.use.takeKey(this, true);
    }

    /// <summary>A ball has no front, but its camera stands behind it: where the player has looked from until now.</summary>
    private Quaternion findHeading(Vector3 up)
    {
        Vector3 ahead = playerManager!.playerCameraManager?.aiming.eye.Forward.OnPlane(up) ?? Vector3.Zero;
        return ahead.LengthSquared() > 0.01f ? Rotation.Look(ahead, up) : playerManager.Transform.Rotation;
    }

    /// <summary>The ball appears where he stands, and would be flung out of him until he sits in it.</summary>
    private void slipInto(SceneObject ball)
    {
        List<Collider> parts = [];
        ball.GetInChildren(parts, includeInactive: true);
        parts.ForEach(part => playerManager!.mainCollider.OrNull()?.Ignore(part));
    }

    private void putAway()
    {
        isRolledUp = false;
        if (!vehicleManager.IsAlive() || vehicleManager.hull.destroyed)
        {
            // The pieces of the ball lie and fade by themselves; the next ball is a new one.
            vehicleManager = null;
        }
        else
        {
            sphereVehicle!.SetActive(false);
        }

        playerManager?.enableOrDisableSphereMode(false);
        if (playerManager?.posture.playerCanGetUpFromCrouch() == false)
        {
            // A ball gets where nobody can stand.
            playerManager.posture.crouchAtOnce();
        }

        usingDevicesManager?.use.takeKey(this, false);
    }
}
