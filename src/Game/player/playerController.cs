namespace Tarnwick.Game;

/// <summary>
/// Moves a character, of a player or of an AI: it walks where its camera looks, keeps to the ground, jumps, falls and crouches, and
/// takes the modes that other components switch on. Each duty has its own file beside this one. It belongs on the object that carries
/// the body, the capsule and the animator.
/// </summary>
public sealed partial class playerController : Component
{
    public playerInputManager? playerInput;
    public otherPowers? powersManager;
    public playerWeaponsManager? weaponsManager;
    public health? healthManager;
    public IKSystem? IKSystemManager;
    public headBob? headBobManager;
    public footStepManager? stepManager;
    public gravitySystem? gravityManager;
    public characterStateIconSystem? characterStateIconManager;
    public SceneObject? playerCameraGameObject;
    public playerCamera? playerCameraManager;
    public Transform? mainCameraTransform;
    public Animator? animator;
    public Rigidbody? mainRigidbody;
    public CapsuleCollider? capsule;
    public Collider? mainCollider;
    public SceneObject? characterMeshGameObject;
    public List<SceneObject> extraCharacterMeshGameObject = [];

    /// <summary>Which gamepad the player holds, counted from 1; 0 plays with the keyboard only.</summary>
    public int playerID;

    /// <summary>In slow motion the character keeps its normal pace.</summary>
    public bool regularMovementOnBulletTime;

    private Rigidbody body = null!;
    private CapsuleCollider shape = null!;
    private Transform view = null!;
    private Routine? inputReset;
    private float currentFixedUpdateDeltaTime;
    private float originalHeight;
    private float originalRadius;

    /// <summary>
    /// The number under which the player's things are saved: its place among the players, counted from 1. Unlike
    /// <see cref="playerID"/> it never changes and no two players share it.
    /// </summary>
    public int playerSaveID { get; internal set; }

    /// <summary>The main switch: without it the character ignores its player.</summary>
    public bool canMove { get; private set; } = true;

    /// <summary>Computed every frame; each input operation asks for it.</summary>
    public bool inputCanBeUsed { get; private set; }

    public bool isDead { get; private set; }

    public bool gamePaused { get; private set; }

    public bool headBobPaused { get; private set; }

    /// <summary>When the character last did something that keeps idle animations away.</summary>
    public float lastTimeMoved { get; private set; }

    /// <summary>The object that holds the character, its camera rig and its HUD.</summary>
    public SceneObject? playerManagersParentGameObject { get; private set; }

    public Transform? playerCameraTransform { get; private set; }

    public Transform? head { get; private set; }

    /// <summary>
    /// Gives the player control, or takes it away so that the character stands still at once. Jumps that were asked for are forgotten.
    /// </summary>
    public void changeScriptState(bool state)
    {
        if (usingAnimator)
        {
            animator.OrNull()?.SetFloat("Forward", 0f);
            animator.OrNull()?.SetFloat("Turn", 0f);
        }

        canMove = state;
        isMoving = false;
        jump = false;
        jumpInput = false;
        launched = false;
        doubleJump = false;
        slowingFall = false;
        slowingFallInput = false;
        setHeadbodStatesPaused = false;
        resetPlayerControllerInput();
        gravityMultiplier = currentGravityMultiplier;
    }

    /// <summary>Like <see cref="changeScriptState"/>, but the character comes to a halt within half a second.</summary>
    public void smoothChangeScriptState(bool state)
    {
        canMove = state;
        if (state)
        {
            StopRoutine(inputReset);
        }
        else
        {
            smoothResetPlayerControllerInput();
        }
    }

    public void smoothResetPlayerControllerInput()
    {
        StopRoutine(inputReset);
        inputReset = StartRoutine(glideToRest());
    }

    public void resetPlayerControllerInput()
    {
        horizontalInput = 0f;
        verticalInput = 0f;
    }

    public void enableOrDisablePlayerControllerScript(bool state)
    {
        Enabled = state;
        if (!state && animator.IsAlive())
        {
            animator.SetFloat("Forward", 0f);
            animator.SetFloat("Turn", 0f);
            animator.SetFloat("Jump", 0f);
            animator.SetFloat("JumpLeg", 0f);
            animator.SetFloat("Horizontal", 0f);
            animator.SetFloat("Vertical", 0f);
            animator.SetBool("Moving", false);
        }
    }

    public void setGamePausedState(bool state)
    {
        gamePaused = state;
        setLastTimeMoved();
    }

    public void setHeadBobPausedState(bool state) => headBobPaused = state;

    public void setLastTimeMoved() => lastTimeMoved = Time.Now;

    public void setPlayerID(int newID) => playerID = newID;

    public void setPlayerDeadState(bool state) => isDead = state;

    protected override void OnCreate() => playerSaveID = playerSaveID > 0 ? playerSaveID : Math.Max(playerID, 1);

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
        originalHeight = shape.Height;
        originalRadius = shape.Radius;
        shape.Centre = new Vector3(0f, originalHeight * 0.5f, 0f);
        playerCameraTransform = playerCameraGameObject.OrNull()?.Transform;
        view = mainCameraTransform.OrNull() ?? playerCameraTransform ?? Transform;
        head = animator.OrNull()?.Bone(HumanBone.Head);
        playerManagersParentGameObject = Transform.Parent?.Object;
        landMark.OrNull()?.SetActive(false);
        rememberStartValues();
    }

    protected override void OnFrame()
    {
        lastFrame = Time.Now;
        float deltaTime = getCurrentDeltaTime();
        characterRotatingToSurface = gravityManager.OrNull()?.isCharacterRotatingToSurface() ?? false;
        inputCanBeUsed = canUseInput();
        playerIsAiming = isPlayerAiming();
        lookInCameraDirectionOnFreeFireActive = hasToLookInCameraDirectionOnFreeFire();
        playerUsingInput = isPlayerUsingInput();
        if (useLandMark)
        {
            updateLandMark(deltaTime);
        }

        checkGravityForcePause();
        lookInCameraDirectionActive = hasToLookInCameraDirection() && !crouching;
        strafeModeActive = (lookInCameraDirectionActive || (playerIsAiming && lookInCameraDirectionOnFreeFireActive)) && playerOnGround;
    }

    /// <summary>Forces come first, the velocity is written last; on the ground the animation then replaces it.</summary>
    protected override void OnStep()
    {
        currentFixedUpdateDeltaTime = getCurrentDeltaTime();
        readAxes();
        setMoveInput();
        currentVelocity = body.Velocity;
        checkWayAhead();
        setTurnAndForwardAmount();
        lookCameraDirection();
        addExtraRotation();
        if (usingAnimator)
        {
            checkOnGround();
            updateAnimator();
        }
        else
        {
            addNoAnimatorForce();
            checkOnGround();
        }

        if (playerOnGround)
        {
            onGroundVelocity();
            updateOnGround();
        }
        else
        {
            onAirVelocity();
            updateOnAir();
        }

        setFooting();
        addJetpackForce();
        addFlyModeForce();
        if (!gravityPowerActive)
        {
            if (usingAnimator || !playerOnGround)
            {
                body.Velocity = currentVelocity;
            }

            applyExternalForce();
        }

        keepOn2_5dPlane();
    }

    /// <summary>An ordinary body from now on, which falls and lies on things.</summary>
    protected override void OnDisable()
    {
        if (capsule.IsAlive())
        {
            capsule.StepHeight = 0f;
        }
    }

    private IEnumerator<Wait> glideToRest()
    {
        while (horizontalInput != 0f || verticalInput != 0f)
        {
            float change = 2f * getCurrentDeltaTime();
            horizontalInput = Maths.MoveTowards(horizontalInput, 0f, change);
            verticalInput = Maths.MoveTowards(verticalInput, 0f, change);
            yield return Wait.NextFrame;
        }
    }

    private void rememberStartValues()
    {
        originalWalkSpeedValue = walkSpeed;
        originalGravityMultiplier = gravityMultiplier;
        currentGravityMultiplier = gravityMultiplier;
        originalGravityForce = gravityForce;
        originalAnimationSpeed = animSpeedMultiplier;
        originalMoveSpeedMultiplier = moveSpeedMultiplier;
        originalJumpPower = jumpPower;
        originalAirSpeed = airSpeed;
        originalAirControl = airControl;
        originalNoAnimatorAirSpeed = noAnimatorAirSpeed;
        originalSetUseRootMotionActiveState = useRootMotionActive;
        originalLookAlwaysInCameraDirection = lookAlwaysInCameraDirection;
        rememberNoAnimatorSpeeds();
    }
}
