/*
 * Runs a character's camera rig by calling its parts in a fixed order; the parts do the work and
 * share the public fields and partners kept here. OnCreate checks what is needed, restores saved
 * progress and puts the rig in its first position, and OnStart then announces a first person view.
 * OnFrame gathers the look, turns and moves the rig and follows the character, or hands over to
 * the locked view. OnAfterFrame deals with walls and with what hides the character, once the
 * camera has its place. The order of calls matters, since later steps use what earlier ones have
 * set.
 */
namespace Tarnwick.Game;

/// <summary>
/// A character's camera rig: a root that turns with the player's look, a pivot that tilts, and the camera behind it. Every view is a
/// named state; choosing one blends the rig over to it.
/// </summary>
[Order(100)]
public sealed partial class playerCamera : Component, ISavedProgress, IAnswersKeys, IGoesAlong
{
    public Camera? mainCamera;
    public Transform? mainCameraTransform;
    public Transform? pivotCameraTransform;
    public float movementLerpSpeed = 5f;

    /// <summary>How thick the camera is to walls.</summary>
    public float maxCheckDist = 0.1f;
    public float extraCameraCollisionDistance;
    public cameraSettings settings = new();
    /// <summary>
    /// OnCreate puts this back to free if it was set to locked beforehand.
    /// </summary>
    public typeOfCamera cameraType;
    public bool changeCameraViewEnabled = true;

    /// <summary>The rig follows an AI character and turns where it is told.</summary>
    public bool usedByAI;

    /// <summary>Left out, it is the character's.</summary>
    public SceneObject? playerControllerGameObject;
    public List<Camera> cameraList = [];
    public bool firstPersonActive;

    /// <summary>The rig moves at real speed in slow motion.</summary>
    public bool regularMovementOnBulletTime = true;
    /// <summary>
    /// The partner getters pass through OrNull, so other code can use plain null checks and
    /// patterns such as "is { crouching: true }".
    /// </summary>
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public otherPowers? powersManager { get => field.OrNull(); set; }
    [Partner] public headBob? headBobManager { get => field.OrNull(); set; }
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    public gameManager? mainGameManager;
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }
    [Partner] public gameOptions? options { get => field.OrNull(); set; }
    public Collider? mainCollider;
    public Animator? mainAnimator;

    /// <summary>Whether his own figure is in his picture.</summary>
    internal bool seesFigure => !firstPersonActive && !figure.isHidden;

    /// <summary>He would see himself, but a wall has pushed the camera to his head.</summary>
    internal bool hasLostFigure => figure.isHidden && sight.isFromBehindHim && !modes.dead;

    /// <summary>
    /// Not marked as a part like the helpers below; its saved values pass through write and read of
    /// this class.
    /// </summary>
    internal readonly ridingView riding = new();

    /// <summary>
    /// Worked out in OnCreate and kept for OnStart, which tells the others about the view.
    /// </summary>
    private bool beginsInFirstPerson;

    /// <summary>
    /// The parts are readonly, so a reference to one stays good for as long as the rig exists.
    /// </summary>
    [Part] internal readonly cameraModes modes = new();
    [Part] internal readonly cameraStates states = new();
    [Part] internal readonly cameraViews views = new();
    [Part] internal readonly cameraLook look = new();
    [Part] internal readonly cameraTilt tilt = new();
    [Part] internal readonly cameraTurning turning = new();
    [Part] internal readonly cameraFloating floating = new();
    [Part] internal readonly cameraReset reset = new();
    [Part] internal readonly cameraFollow follow = new();
    [Part] internal readonly cameraWalls walls = new();
    [Part] internal readonly cameraRoom room = new();
    [Part] internal readonly cameraOrbit orbit = new();
    [Part] internal readonly cameraShoulder shoulder = new();
    [Part] internal readonly aimedShoulder aimedShoulder = new();
    [Part] internal readonly ownFigure figure = new();
    [Part] internal readonly cameraSight sight = new();
    [Part] internal readonly hiddenFoes hiddenFoes = new();
    [Part] internal readonly wholeThing whole = new();
    [Part] internal readonly cameraLoan loan = new();
    [Part] internal readonly cameraZoom zoom = new();
    [Part] internal readonly cameraWheel wheel = new();
    [Part] internal readonly savedView comeback = new();
    [Part] internal readonly cameraShake shakes = new();
    [Part] internal readonly cameraTargets targets = new();
    [Part] internal readonly targetSearch search = new();
    [Part] internal readonly targetRanking ranking = new();
    [Part] internal readonly targetSwitching switching = new();
    [Part] internal readonly targetOutline outline = new();
    [Part] internal readonly cameraMoveEvents moveEvents = new();
    [Part] internal readonly lockedView lockedView = new();
    [Part] internal readonly lockedControls controls = new();
    [Part] internal readonly lockedStage stage = new();
    [Part] internal readonly lockedSlide slide = new();
    [Part] internal readonly lockedDirections directions = new();
    [Part] internal readonly lockedFlatWorld flatWorld = new();
    [Part] internal readonly lockedFollow lockedFollow = new();
    [Part] internal readonly lockedLimits limits = new();
    [Part] internal readonly lockedLookAhead lookAhead = new();
    [Part] internal readonly lockedWaypoints waypoints = new();
    [Part] internal readonly lockedLook lockedLook = new();
    [Part] internal readonly lockedShift lockedShift = new();
    [Part] internal readonly lockedZoom lockedZoom = new();
    [Part] internal readonly lockedRoll lockedRoll = new();
    [Part] internal readonly lockedCursor cursor = new();
    [Part] internal readonly lockedAim aim = new();
    [Part] internal readonly sideAim sideAim = new();
    [Part] internal readonly topDownAim topDownAim = new();
    [Part] internal readonly cursorAim cursorAim = new();
    [Part] internal readonly viewAim aiming = new();
    [Part] internal readonly steadyCross cross = new();

    public enum typeOfCamera
    {
        /// <summary>
        /// Being 0, this is also what a cameraType that nobody has set comes to.
        /// </summary>
        free = 0,
        locked = 1,
    }

    /// <summary>The view is the player's own, or on its way back there.</summary>
    internal bool showsCharacter => modes.isCameraTypeFree() || slide.leadsToFree;

    public Camera? getMainCamera() => mainCamera;

    public Transform? getCameraTransform() => mainCameraTransform;

    public Transform? getPivotCameraTransform() => pivotCameraTransform;

    public List<Camera> getCameraList() => cameraList;

    /// <summary>
    /// Goes by where the camera really is, not by firstPersonActive: while a blend is still under
    /// way the two can differ. Missing transforms give false.
    /// </summary>
    public bool isCameraPlacedInFirstPerson() =>
        mainCameraTransform.IsAlive() && pivotCameraTransform.IsAlive()
        && Vector3.Distance(mainCameraTransform.Position, pivotCameraTransform.Position) < 0.01f;

    /// <summary>
    /// Only the look-at-target key can be refused, and only while targets.isUseful is false; every
    /// other operation gets true.
    /// </summary>
    bool IAnswersKeys.answers(string operation) => operation != nameof(inputLookAtTarget) || targets.isUseful;

    /// <summary>
    /// A target held merely as help does not count as switched on.
    /// </summary>
    bool IAnswersKeys.isOn(string operation) =>
        operation == nameof(inputLookAtTarget) && targets is { lookingAtTarget: true, isHelping: false };

    void IGoesAlong.goAlong(playerController? friend) => lockedView.goAlong(friend);

    /// <summary>Whoever plays through his own eyes does so in a loaded game, too.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        // An AI character's rig stores nothing.
        if (!usedByAI)
        {
            kept.put("first person", lockedView.seesInFirstPerson);
            riding.write(kept);
            comeback.write(kept);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        riding.read(kept);
        comeback.read(kept);
        // The key has to match the one in write exactly.
        views.beginWith(kept.isTrue("first person"));
    }

    void ISavedProgress.tellAgain(savedValues kept) => views.tellAgain();

    protected override void OnCreate()
    {
        // Has to come before hasEverything, which rejects a rig without this object.
        playerControllerGameObject = playerControllerGameObject.OrNull() ?? playerControllerManager?.Object;
        if (!hasEverything())
        {
            // Nothing below may run on an incomplete rig, as it uses the camera and the current
            // state without further checks.
            Enabled = false;
            return;
        }

        if (cameraType == typeOfCamera.locked)
        {
            Scene.Log.Error(
                $"{Object.Path}: playerCamera begins free, whatever cameraType says: a lockedCameraSystem leads to its locked views");
            // Corrected after the message, so the rig goes on working as a free camera instead of
            // being switched off.
            cameraType = typeOfCamera.free;
        }

        mainCamera!.LooksPastThings = true;
        // Only a player's camera that is already enabled is introduced to the manager.
        if (!usedByAI && mainCamera is { Enabled: true } eye)
        {
            Scene.Find<gameManager>()?.meetCamera(eye);
        }

        // The states are set up before saved progress is restored, because restoring may choose
        // the view to begin with.
        states.begin();
        savedProgress.restore(this);
        // Asked after the restore, so that views answers with the loaded choice already read.
        beginsInFirstPerson = !usedByAI && views.beginsInFirstPerson;
        if (beginsInFirstPerson)
        {
            views.beginWith(firstPerson: true);
        }

        playerControllerManager?.checkAnimatorIsEnabled(firstPersonActive);
        turning.rememberSpeeds();
        turning.checkCurrentRotationSpeed();
        // Set at once rather than blended, and only now that the first view is settled, so the
        // picture opens with the right angle.
        zoom.quickChangeFovValue(states.currentState.initialFovValue);
        // Takes over the pitch the rig has in the scene, with the other angle at 0, so that the
        // first look input continues from there.
        look.setLookAngleValue(new Vector2(0f, reset.signedPitch()));
        follow.setOriginalTargetToFollow();
        // Puts the rig at its target before the first frame, with no time passed.
        follow.followTarget(0f);
        if (mainCamera.Enabled && mainGameManager.IsAlive())
        {
            mainGameManager.setMainCamera(mainCamera);
        }

        wheel.begin();
        targets.begin();
        search.begin();
        ranking.begin();
    }

    protected override void OnStart()
    {
        // Also holds for a view that came from saved progress, while the second check below covers
        // only a beginning in first person.
        if (firstPersonActive)
        {
            views.showView();
        }

        if (beginsInFirstPerson)
        {
            views.tellAgain();
        }
    }

    /// <summary>Everything that follows the character happens here, once its body is where this picture shows it.</summary>
    protected override void OnFrame()
    {
        float deltaTime = follow.getCurrentDeltaTime();
        comeback.goOn();
        lockedLook.offerButtons();
        // Speeds are settled before look input is gathered and the rig turned.
        turning.checkCurrentRotationSpeed();
        zoom.change(follow.glideTime);
        look.gather(deltaTime);
        // Limits the gathered angles before turnRig uses them; the other way round, the rig could
        // show an angle beyond the limits for a frame.
        look.clampLookAngle(deltaTime);
        // When the camera may not be used, the rig stops turning, blending and shaking, but
        // followTarget below still keeps it with the character.
        if (modes.cameraCanBeUsed)
        {
            turning.turnRig(deltaTime);
            states.approach(follow.glideTime);
            follow.movePivot(follow.glideTime);
            shakes.ask();
        }

        follow.followTarget(deltaTime);
        moveEvents.check();
        // Advanced before showsCharacter is read, so that a slide which changes the view in this
        // frame already counts below.
        slide.advance(deltaTime);
        if (showsCharacter)
        {
            directions.noticeRelease();
        }
        else
        {
            // Relies on a locked view being set whenever showsCharacter is false.
            showLockedView(lockedView.currentLockedCameraAxisInfo!, deltaTime);
        }
    }

    protected override void OnAfterFrame()
    {
        // A lent camera is put back to its place on the rig and the wall check rests, so the rig
        // does not push about a camera shown elsewhere.
        if (loan.isAway)
        {
            states.resetMainCameraTransformLocalPosition();
            // An AI rig in its free view gets neither this nor the next branch. For a player,
            // walls still count after death, even when cameraCanBeUsed is false.
            walls.rest();
        }
        else if (!usedByAI && showsCharacter && (modes.dead || modes.cameraCanBeUsed))
        {
            walls.checkCameraPosition();
        }
        else if (!showsCharacter)
        {
            // In a locked view the figure must be visible, even if a wall had pushed the camera to
            // his head just before.
            figure.reveal();
        }

        loan.show(follow.glideTime);
        // Comes last, so it judges the view from where the camera has ended up in this frame.
        sight.keepFree();
    }

    protected override void OnDisable()
    {
        // Enabled still being true means that the component itself was not switched off; after the
        // early exit in OnCreate, nothing is done here.
        if (Enabled)
        {
            follow.leaveLostCarrier();
        }
    }

    private void showLockedView(lockedCameraSystem.cameraAxis view, float deltaTime)
    {
        // Called before the locked parts move anything; aiming comes last, after look, shift, roll
        // and follow have had their turn in this frame.
        directions.handOver();
        lockedLook.look(view, deltaTime);
        lockedShift.move(view, deltaTime);
        lockedRoll.advance(view, deltaTime);
        lockedFollow.followPlayerPositionOnLockedCamera(deltaTime);
        aim.aim(view, deltaTime);
    }

    private bool hasEverything()
    {
        // Stops at the first gap, so the message names one thing at a time: with both camera and
        // pivot missing, only mainCamera is reported. An empty string means that all is there.
        string missing = !mainCamera.IsAlive() ? "mainCamera"
            : !mainCameraTransform.IsAlive() ? "mainCameraTransform"
            : !pivotCameraTransform.IsAlive() ? "pivotCameraTransform"
            : !playerControllerGameObject.IsAlive() ? "playerControllerGameObject"
            : states.find(states.currentStateName) == null ? $"a state called \"{states.currentStateName}\""
            : "";
        if (missing.Length > 0)
        {
            Scene.Log.Error($"{Object.Path}: playerCamera needs {missing}; it is switched off");
        }

        return missing.Length == 0;
    }
}
