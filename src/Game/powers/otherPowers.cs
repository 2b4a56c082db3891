/*
 * Ties together the parts that make up a character's powers and drives them through the life of
 * the component. OnCreate begins the energy and restores saved progress, OnStart begins the other
 * parts that need it, OnFrame advances them in a fixed order, and OnDisable breaks off what is
 * under way. In between, the key queries read the state of those parts to tell whether an
 * operation applies, has acted or is switched on. Calls for running and for the view are only
 * handed on to the character and the camera.
 */
namespace Tarnwick.Game;

/// <summary>
/// The powers of a character and the energy they share: which it has, which is chosen, how it aims and casts them. A power is a shot like
/// that of a weapon, or an event of the level. Each duty is a part of its own.
/// </summary>
public sealed partial class otherPowers : Component, IEnergyPickupTarget, IViewFollower, IHudPart, ISavedProgress, IAnswersKeys
{
    /// <summary>
    /// The partners are read through OrNull, so one that is gone comes out as null: the ?. calls
    /// and patterns below then skip it, and no caller here needs a check of its own for that.
    /// </summary>
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }
    [Partner] public gravitySystem? gravityManager { get => field.OrNull(); set; }
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    [Partner] public grabObjects? grabObjectsManager { get => field.OrNull(); set; }
    [Partner] public IKSystem? IKSystemManager { get => field.OrNull(); set; }
    [Partner] public upperBodyRotationSystem? upperBodyRotationManager { get => field.OrNull(); set; }
    [Partner] public headBob? headBobManager { get => field.OrNull(); set; }
    [Partner] public playerScreenObjectivesSystem? playerScreenObjectivesManager { get => field.OrNull(); set; }
    [Partner] public timeBullet? timeBulletManager { get => field.OrNull(); set; }
    [Partner] public scannerSystem? visor { get => field.OrNull(); set; }

    public powersSettings settings = new();
    public aimSettings aimsettings = new();
    public shootSettings shootsettings = new();

    /// <summary>
    /// The parts are made with the component and never replaced, so a reference to one of them
    /// holds as long as the component does. What they keep changes inside them.
    /// </summary>
    [Part] internal readonly supply pool = new(0f);
    [Part] internal readonly powersEnergy energy = new();
    [Part] internal readonly powersMode mode = new();
    [Part] internal readonly stateChangeEvents modeChanges = new();
    [Part] internal readonly powersChoice choice = new();
    [Part] internal readonly powersDisplay display = new();
    [Part] internal readonly powersSight sight = new();
    [Part] internal readonly powersHand hand = new();
    [Part] internal readonly powersAim aim = new();
    [Part] internal readonly powersAimedBody aimedBody = new();
    [Part] internal readonly aimAssist assist = new();
    [Part] internal readonly powersGun gun = new();
    [Part] internal readonly powersShot shot = new();
    [Part] internal readonly powersTrigger trigger = new();
    [Part] internal readonly powersShield shield = new();
    [Part] internal readonly wallRun walls = new();
    [Part] internal readonly wallRunLook runLook = new();
    [Part] internal readonly laserForceField forceField = new();
    [Part] internal readonly powersRecord record = new();
    [Part] internal readonly powerTeleport teleport = new();
    [Part] internal readonly teleportFlight flight = new();
    [Part] internal readonly powerCarrying carrying = new();

    /// <summary>No player steers it: nothing is chosen by keys, and energy doesn't come back.</summary>
    public bool usedByAI => playerControllerManager is { usedByAI: true };

    bool IHudPart.isOverlay => false;

    /// <summary>The rest shows its touch buttons by itself.</summary>
    bool IAnswersKeys.answers(string operation) => operation switch
    {
        nameof(inputChangeCameraView) => playerCameraManager?.views.answersKey != false,
        nameof(inputHoldToLaunchObjects) or nameof(inputReleaseToLaunchObjects) => carrying.carryingObjects,
        nameof(inputHoldOrReleaseShootPower) or nameof(inputHoldShootPower) or nameof(inputStartOrStopAimPower)
            or nameof(inputNextOrPreviousPowerByButton) or nameof(inputNextOrPreviousPowerByMouse) => mode.powersModeActive,
        nameof(inputReturnProjectiles) => shield.activatedShield,
        nameof(inputActivateSecondaryAction) => grabObjectsManager is { throwing.canUsePower: true }
            || (!shield.activatedShield && choice.currentPower is { useSecondaryAction: true }),
        nameof(inputChangePowersMode) or nameof(inputHoldTeleport) or nameof(inputReleaseTeleport) =>
            playerControllerManager?.isFree(claims.driving) != false,
        _ => true,
    };

    /// <summary>Who only taps the key to leap is still where he was.</summary>
    bool IAnswersKeys.hasActed(string operation) => operation switch
    {
        nameof(inputHoldTeleport) => false,
        nameof(inputReleaseTeleport) => flight.teleportInProcess,
        nameof(inputHoldOrReleaseShootPower) or nameof(inputHoldShootPower) => mode.powersModeActive,
        _ => true,
    };

    /// <summary>
    /// Only operations that switch something lasting have a state to show. Whatever isn't listed,
    /// such as holding the teleport key, counts as off.
    /// </summary>
    bool IAnswersKeys.isOn(string operation) => operation switch
    {
        nameof(inputChangePowersMode) => mode.powersModeActive,
        nameof(inputActivateShield) => shield.activatedShield,
        nameof(inputStartOrStopAimPower) => aim.isAsked,
        _ => false,
    };

    /// <summary>
    /// The display is told whether to hide, the caller says whether to show: hence the reversal.
    /// </summary>
    void IHudPart.showHudPart(bool state) => display.hide(!state);

    /// <summary>
    /// The aim isn't told which view it is now; the parameter ends here.
    /// </summary>
    void IViewFollower.followView(bool firstPerson) => aim.followView();

    void ISavedProgress.write(savedValues kept) => record.write(kept);

    void ISavedProgress.read(savedValues kept) => record.read(kept);

    void ISavedProgress.tellAgain(savedValues kept) => record.takeInHand(kept);

    /// <summary>Running belongs to the character: levels and events may ask here, too.</summary>
    public bool running => playerControllerManager?.running ?? false;

    /// <summary>
    /// Without a character the calls for running do nothing, and running above reads false.
    /// </summary>
    public void inputStartToRun() => playerControllerManager?.inputStartToRun();

    public void inputStopToRun() => playerControllerManager?.inputStopToRun();

    public void checkIfCanRun() => playerControllerManager?.checkIfCanRun();

    public void checkIfStopRun() => playerControllerManager?.checkIfStopRun();

    public void setRunEnabledState(bool state) => playerControllerManager?.setSprintEnabledState(state);

    [ActsOnce]
    public void run() => playerControllerManager?.run();

    [ActsOnce]
    public void stopRun() => playerControllerManager?.stopRun();

    /// <summary>The view belongs to the camera.</summary>
    [ActsOnce]
    public void changeCameraToThirdOrFirstView() => playerCameraManager?.changeCameraToThirdOrFirstView();

    /// <summary>Whoever falls down lets go of all powers.</summary>
    public void death(bool state)
    {
        // Only falling does something. With false nothing is brought back here: aim, shield and
        // force field stay down until they are started anew.
        if (state)
        {
            trigger.cancel();
            aim.end();
            shield.lower();
            forceField.deactivateLaserForceField();
            stopRun();

            // Whoever lies there waits for the world.
            timeBulletManager?.disableTimeBulletTotally();
        }
    }

    protected override void OnCreate()
    {
        // The energy begins before the restoring, so that its beginning can't overwrite what a
        // saved game brings back.
        energy.begin();
        savedProgress.restore(this);
    }

    /// <summary>
    /// The choice begins before the mode is entered, and the display is shown after both, so that
    /// it starts from a power already chosen and a mode already tried. Keep that order when adding
    /// a part.
    /// </summary>
    protected override void OnStart()
    {
        sight.begin();
        hand.begin();
        gun.begin();
        shield.begin();
        choice.begin();
        mode.enter();
        display.show();
        teleport.begin();
        runLook.begin();
    }

    protected override void OnFrame()
    {
        // Crowds have no powers, and cost nothing.
        if (usedByAI && shootsettings.powersList.Count == 0)
        {
            // Both must hold: a character steered by the computer with even one power in its list
            // goes through the whole frame, and so does a player with an empty list.
            return;
        }

        energy.recover();
        // OnStart has called this already and it comes again in every frame, so enter has to bear
        // being repeated while the mode is on.
        mode.enter();
        if (mode.isReady && Time.Scale > 0f)
        {
            // Choosing needs a mode that is ready and time that runs. At a time scale of 0 number
            // keys and swipes are passed over, while the parts below are still advanced.
            choice.readNumberKeys();
            choice.watchSwipe();
        }

        // The order settles what each part finds. The aim goes first, so hand, arc and trigger
        // work with its state of this frame; the trigger goes before the shot, so a pull can take
        // effect at once. Swapped, the later part would lag one frame behind.
        aim.advance();
        hand.point();
        gun.showArc();
        trigger.advance();
        shot.advance();
        shield.advance();
        walls.advance();
        runLook.fade();
        display.advance();
        teleport.advance();
        carrying.advance();
    }

    protected override void OnDisable()
    {
        // A teleport under way and carried things would outlast the component, which gets no more
        // frames to finish them. They are ended first, while the powers mode has not yet been
        // left.
        teleport.cancel();
        carrying.dropObjects();
        mode.leave();
    }
}
