namespace Tarnwick.Game;

/// <summary>
/// Moves a character, of a player or of an AI: it walks where its camera looks, keeps to the ground, jumps, falls and crouches, and
/// takes the modes that other components switch on. Each duty is a part of its own. It belongs on the object that carries the body,
/// the capsule and the animator.
/// </summary>
public sealed partial class playerController : Component, ISavedProgress, IAnswersKeys
{
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }
    [Partner] public otherPowers? powersManager { get => field.OrNull(); set; }
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    [Partner] public health? healthManager { get => field.OrNull(); set; }
    [Partner] public IKSystem? IKSystemManager { get => field.OrNull(); set; }
    [Partner] public headBob? headBobManager { get => field.OrNull(); set; }
    [Partner] public footStepManager? stepManager { get => field.OrNull(); set; }
    [Partner] public gravitySystem? gravityManager { get => field.OrNull(); set; }
    [Partner] public characterStateIconSystem? characterStateIconManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public Animator? animator { get => field.OrNull(); set; }
    [Partner] public Rigidbody? mainRigidbody { get => field.OrNull(); set; }
    [Partner] public CapsuleCollider? capsule { get => field.OrNull(); set; }
    [Partner] public Collider? mainCollider { get => field.OrNull(); set; }
    public SceneObject? playerCameraGameObject;
    public Transform? mainCameraTransform;

    /// <summary>Which gamepad the player holds, counted from 1; 0 plays with the keyboard only.</summary>
    public int playerID;

    /// <summary>In slow motion the character keeps its normal pace.</summary>
    public bool regularMovementOnBulletTime;

    [Part] internal readonly characterActivity activity = new();
    [Part] internal readonly characterHands hands = new();
    [Part] internal readonly characterControl control = new();
    [Part] internal readonly characterStick stick = new();
    [Part] internal readonly characterHeading heading = new();
    [Part] internal readonly characterRequests requests = new();
    [Part] internal readonly characterPerspective perspective = new();
    [Part] internal readonly characterAim aim = new();
    [Part] internal readonly characterPlane plane = new();
    [Part] internal readonly characterFacing facing = new();
    [Part] internal readonly characterGait gait = new();
    [Part] internal readonly characterRunKey runKey = new();
    [Part] internal readonly characterSprint sprint = new();
    [Part] internal readonly characterBoost boost = new();
    [Part] internal readonly characterWayAhead wayAhead = new();
    [Part] internal readonly characterDetour detour = new();
    [Part] internal readonly characterFooting footing = new();
    [Part] internal readonly characterHold hold = new();
    [Part] internal readonly characterSteps steps = new();
    [Part] internal readonly characterWading wading = new();
    [Part] internal readonly characterRide ride = new();
    [Part] internal readonly characterHeadroom headroom = new();
    [Part] internal readonly characterGrip grip = new();
    [Part] internal readonly characterLoad load = new();
    [Part] internal readonly characterLeaps leaps = new();
    [Part] internal readonly characterFall fall = new();
    [Part] internal readonly characterLanding landing = new();
    [Part] internal readonly characterFallDamage fallDamage = new();
    [Part] internal readonly characterDash dash = new();
    [Part] internal readonly characterPosture posture = new();
    [Part] internal readonly characterFloating floating = new();
    [Part] internal readonly characterFlight flight = new();
    [Part] internal readonly characterPushes pushes = new();
    [Part] internal readonly characterBalance balance = new();
    [Part] internal readonly characterLegs legs = new();
    [Part] internal readonly characterFirstPersonPace firstPersonPace = new();
    [Part] internal readonly characterPose pose = new();
    [Part] internal readonly characterHeadMotion headMotion = new();
    [Part] internal readonly characterLandMark mark = new();
    [Part] internal readonly characterOccupation occupation = new();
    [Part] internal readonly characterPresence presence = new();
    [Part] internal readonly characterHabits habits = new();
    [Part] internal readonly characterReturn comeback = new();

    private Vector3 currentVelocity;

    /// <summary>
    /// The number under which the player's things are saved: its place among the players, counted from 1. Unlike
    /// <see cref="playerID"/> it never changes and no two players share it.
    /// </summary>
    public int playerSaveID { get; internal set; }

    /// <summary>Computed every frame; each input operation asks for it.</summary>
    public bool inputCanBeUsed { get; private set; }

    [BeginsAnew("as the legs go now")] public bool playerUsingInput { get; private set; }

    /// <summary>The body turns to another ground, and does nothing else.</summary>
    public bool characterRotatingToSurface => gravityManager?.rotating ?? false;

    /// <summary>Lies there, dead or only knocked over.</summary>
    public bool isDown => !activity.isFree(claims.dead);

    /// <summary>Whoever only fell, as from a motorbike, gets up where he lies.</summary>
    public bool isDead => isDown && healthManager is { dead: true };

    /// <summary>
    /// The object that holds the character, its camera rig and its HUD. A guard has none, though he may stand in a group of the level's.
    /// </summary>
    public SceneObject? playerManagersParentGameObject { get; private set; }

    public Transform? playerCameraTransform { get; private set; }

    public Transform? head { get; private set; }

    internal Rigidbody body { get; private set; } = null!;

    internal CapsuleCollider shape { get; private set; } = null!;

    internal Transform view { get; private set; } = null!;

    internal float stepTime { get; private set; }

    /// <summary>
    /// Whoever floats has nothing to jump off from, nor to crouch on, and in deep water nobody crouches. Who points where to go walks
    /// there.
    /// </summary>
    bool IAnswersKeys.answers(string operation) => operation switch
    {
        nameof(inputJump) or nameof(inputStartSlowDownFall) or nameof(inputStopSlowDownFall) =>
            !floating.isAdrift && !requests.playerNavMeshEnabled,
        nameof(inputCrouch) => !floating.isAdrift && !posture.isInDeepWater,
        _ => true,
    };

    /// <summary>A tap on either lasts until the next.</summary>
    bool IAnswersKeys.isOn(string operation) => operation switch
    {
        nameof(inputStartToRun) => gait.running,
        nameof(inputCrouch) => posture.crouching,
        _ => false,
    };

    public void setPlayerID(int newID) => playerID = newID;

    [ActsOnce]
    public void setPlayerDeadState(bool state) => activity.fallOrRise(state);

    public void setPlayerVelocityToZero()
    {
        stopAtOnce();
        fallDamage.forgetFall();
        ride.endRide();
    }

    internal void stopAtOnce()
    {
        body.Velocity = Vector3.Zero;
        currentVelocity = Vector3.Zero;
    }

    internal bool canAnswerInput() => inputCanBeUsed && Enabled;

    void ISavedProgress.write(savedValues kept)
    {
        comeback.write(kept);
        habits.write(kept);
    }

    void ISavedProgress.read(savedValues kept)
    {
        comeback.read(kept);
        habits.read(kept);
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        comeback.tellAgain(kept);
        habits.tellAgain();
    }

    protected override string? FindGap(NameScope level) => base.FindGap(level)
        ?? (!requests.usedByAI && writtenLevel.findSolidAt(level, Transform.Position + Transform.Up) is { } solid
            ? $"stands inside `{solid.Object.Name}` when the level begins" : null);

    protected override void OnCreate()
    {
        playerSaveID = getPlayerSaveID();
        savedProgress.restore(this);
    }

    protected override void OnStart()
    {
        if (!mainRigidbody.IsAlive() || !capsule.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: playerController needs mainRigidbody and capsule; it is switched off");
            Enabled = false;
            return;
        }

        body = mainRigidbody;
        shape = capsule;
        playerCameraTransform = playerCameraGameObject.OrNull()?.Transform;
        view = mainCameraTransform.OrNull() ?? playerCameraTransform ?? Transform;
        head = animator?.Bone(HumanBone.Head);
        playerManagersParentGameObject = Transform.Parent?.Object is { } above && above.Get<Family>() != null ? above : null;
        mark.landMark.OrNull()?.SetActive(false);

        // On ledges and ziplines it passes through walls, and can be seen and hit all the same.
        shape.IsAlwaysSeen = true;
        rememberStart();
        habits.begin();
        comeback.begin();
    }

    protected override void OnFrame()
    {
        comeback.makeSmall();
        ride.turnView();
        inputCanBeUsed = canUseInput();
        playerUsingInput = stick.isPlayerUsingInput();
        runKey.endWithStick();
        aim.update();
        mark.updateLandMark(getCurrentDeltaTime());
        dash.checkGravityForcePause();
        facing.update();
        wading.feelWater();
        hands.keepDry();
        hands.takeUpWeapon();
    }

    /// <summary>Forces come first, the velocity is written last; on the ground the animation then replaces it.</summary>
    protected override void OnStep()
    {
        stepTime = getCurrentDeltaTime();
        stick.read();
        heading.choose();
        currentVelocity = body.Velocity;
        pushes.slowDown();
        wayAhead.checkWayAhead();
        facing.turn();
        if (!firstPersonPace.usingAnimator && !floating.gravityPowerActive)
        {
            firstPersonPace.addNoAnimatorForce();
        }

        currentVelocity = footing.checkOnGround(currentVelocity);
        ride.tellOfNoGround();
        pose.updateAnimator();
        if (footing.playerOnGround)
        {
            standOrJump();
        }
        else
        {
            flyOrFall();
        }

        comeback.rememberStand();
        steps.setFooting();
        currentVelocity = flight.addJetpackForce(currentVelocity);
        flight.addFlyModeForce();
        if (!floating.gravityPowerActive)
        {
            if (firstPersonPace.usingAnimator || !footing.playerOnGround)
            {
                body.Velocity = currentVelocity;
            }

            pushes.applyExternalForce();
            if (footing.playerOnGround && !firstPersonPace.usingAnimator)
            {
                body.Velocity = headroom.stopUnderCeiling(body.Velocity - ride.rideVelocity) + ride.rideVelocity;
                pushes.takePushes();
            }
        }

        plane.keepOn2_5dPlane();
    }

    protected override void OnRootMotion(RootMotion motion)
    {
        if (!floating.gravityPowerActive && firstPersonPace.usingAnimator)
        {
            legs.walk(motion);
        }
    }

    protected override void OnEnable() => activity.keepWatch();

    /// <summary>An ordinary body from now on, which falls and lies on things.</summary>
    protected override void OnDisable()
    {
        if (capsule.IsAlive())
        {
            capsule.StepHeight = 0f;
        }

        if (mainRigidbody.IsAlive())
        {
            mainRigidbody.StandsFirm = false;
        }
    }

    private void standOrJump()
    {
        currentVelocity = leaps.leaveGround(heading.moveInput == Vector3.Zero ? ride.rideVelocity : currentVelocity);
        landing.updateOnGround();
        headroom.yieldToPressure();
    }

    private void flyOrFall()
    {
        fallDamage.rememberFall(currentVelocity);
        if (!floating.gravityPowerActive && !flight.isFlying)
        {
            if (gravityManager is { turn.holdsBody: true })
            {
                stopAtOnce();
            }
            else if (!characterRotatingToSurface)
            {
                currentVelocity = fall.steerInAir(currentVelocity);
                fall.pullDown();
                currentVelocity = leaps.jumpInAir(currentVelocity);
            }
        }

        landing.updateOnAir();
    }

    private void rememberStart()
    {
        posture.rememberStart();
        gait.rememberStart();
        boost.rememberStart();
        fall.rememberStart();
        facing.rememberStart();
        legs.rememberStart();
        firstPersonPace.rememberStart();
    }
}
