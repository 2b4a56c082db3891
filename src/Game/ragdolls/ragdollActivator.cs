namespace Tarnwick.Game;

/// <summary>
/// Whether a character lives, lies or is dead. Switches its body between animation and physics, lets it get up, and brings the player back
/// after death. It comes after what builds ragdolls, and before the camera.
/// </summary>
[Order(50)]
public sealed partial class ragdollActivator : Component, IUsedUp
{
    [Part] internal readonly ragdollBody body = new();
    [Part] internal readonly ragdollLimbs limbs = new();
    [Part] internal readonly bodyWeight weight = new();
    [Part] internal readonly ragdollSwitch model = new();
    [Part] internal readonly dyingBody death = new();
    [Part] internal readonly fallingBody fall = new();
    [Part] internal readonly gettingUp rise = new();
    [Part] internal readonly poseBlend blend = new();
    [Part] internal readonly comingBack back = new();
    [Part] internal readonly droppedView view = new();
    [Part] internal readonly impactDamage impacts = new();
    [Part] internal readonly lyingShape shape = new();
    [Part] internal readonly remains lying = new();

    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    [Partner] public playerStatesManager? statesManager { get => field.OrNull(); set; }
    [Partner] public health? healthManager { get => field.OrNull(); set; }
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? cameraManager { get => field.OrNull(); set; }
    [Partner] public otherPowers? powersManager { get => field.OrNull(); set; }
    [Partner] public gravitySystem? gravityManager { get => field.OrNull(); set; }
    [Partner] public IKSystem? IKSystemManager { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }
    [Partner] public footStepManager? stepsManager { get => field.OrNull(); set; }
    [Partner] public closeCombatSystem? combatManager { get => field.OrNull(); set; }
    [Partner] public Animator? mainAnimator { get => field.OrNull(); set; }
    public Rigidbody? mainRigidbody;
    public Collider? mainCollider;
    public AudioSource? mainAudioSource;

    public deathType typeOfDeath;

    /// <summary>What the body can lie on.</summary>
    public LayerMask layer = LayerMask.Of(0);
    public SceneEvent eventOnEnterRagdoll = new();

    /// <summary>In control again, whichever way that came about.</summary>
    [Ends(nameof(eventOnEnterRagdoll))] public SceneEvent eventOnExitRagdoll = new();
    private bool isDown;

    public ragdollState currentState { get; private set; }

    public healthState playerState { get; private set; }

    /// <summary>The body lies on ground, or rests.</summary>
    [BeginsAnew("he is up again")] public bool onGround { get; private set; }

    /// <summary>Whose body lies there by itself. He is where its hips are.</summary>
    internal static ragdollActivator? whoLies(SceneObject? who) =>
        who?.Get<ragdollActivator>() is { currentState: ragdollState.ragdolled } fallen ? fallen : null;

    /// <summary>False from death or fall until the character is in control again.</summary>
    public bool canMove => playerControllerManager?.isDown != true;

    /// <summary>Until the death menu, or until the body gets up.</summary>
    [BeginsAnew("he is up again")] public float deadMenuTimer { get; private set; }

    public enum healthState
    {
        alive = 0,
        dead = 1,
        fallen = 2,
    }

    public enum ragdollState
    {
        /// <summary>The animator moves the bones.</summary>
        animated = 0,

        /// <summary>Physics moves them.</summary>
        ragdolled = 1,

        /// <summary>The animator moves them again, and where the body lay fades out.</summary>
        blendToAnim = 2,
    }

    public enum deathType
    {
        ragdoll = 0,
        animation = 1,
    }

    /// <summary>An enemy or friend, not a player, whoever steers it at the moment.</summary>
    public bool usedByAI => playerControllerManager is { usedByAI: true } or { characterControlOverrideActive: true };

    /// <summary>The dead lie where they fell, also in a loaded game: their health tells it. Only who was dissolved is gone.</summary>
    bool IUsedUp.isUsedUp => false;

    private Transform? chest => mainAnimator?.Bone(HumanBone.Chest);

    internal bool isInFirstPerson => cameraManager?.firstPersonActive == true;

    /// <summary>The camera goes with the body, not with the place where the character died.</summary>
    internal bool cameraFollowsBody => typeOfDeath == deathType.ragdoll;

    /// <param name="how">Dead, or only fallen.</param>
    internal void goDown(healthState how)
    {
        isDown = true;
        healthManager?.aim.fall(chest);
        eventOnEnterRagdoll.Raise();
        playerState = how;
    }

    /// <summary>It is on its way up, or stands already.</summary>
    internal void live()
    {
        playerState = healthState.alive;
        onGround = false;
    }

    /// <summary>It gets up after so many seconds, like somebody who only fell.</summary>
    internal void riseAfter(float seconds)
    {
        playerState = healthState.fallen;
        deadMenuTimer = seconds;
    }

    internal void waitAnew(float seconds) => deadMenuTimer = seconds;

    /// <returns>True once, when there is nothing more to wait for.</returns>
    internal bool waitFor(float seconds)
    {
        if (deadMenuTimer <= 0f)
        {
            return false;
        }

        deadMenuTimer -= seconds;
        return deadMenuTimer <= 0f;
    }

    internal void noticeGround(bool isThere) => onGround = isThere;

    internal void leaveToPhysics() => currentState = ragdollState.ragdolled;

    internal void fadeToAnimation() => currentState = ragdollState.blendToAnim;

    internal void leaveToAnimation() => currentState = ragdollState.animated;

    /// <summary>It has no limbs that could fall.</summary>
    internal void dieByAnimation() => typeOfDeath = deathType.animation;

    /// <summary>Whoever heard that it went down hears that it is up: a guard's mind sleeps until then.</summary>
    internal void tellUp()
    {
        if (playerControllerManager?.characterControlOverrideActive != true)
        {
            healthManager?.setSliderVisibleState(true);
        }

        cameraManager?.lockedView.returnToFirstPerson();
        if (isDown)
        {
            isDown = false;
            healthManager?.aim.rise();
            eventOnExitRagdoll.Raise();
        }
    }

    /// <summary>Takes control from the character, or gives it back.</summary>
    internal void setDeadState(bool state, bool followHips)
    {
        playerControllerManager?.setPlayerDeadState(state);
        gravityManager?.death(state);
        cameraManager?.death(state, followHips);
        powersManager?.death(state);
    }

    /// <summary>Fists and feet that could hit something.</summary>
    internal void setLimbsState(bool state)
    {
        combatManager?.enableOrDisableTriggers(state);
        stepsManager?.enableOrDisableFootSteps(state);
    }

    /// <summary>So that what touches it now notices it again.</summary>
    internal void renewMainCollider()
    {
        if (mainCollider.IsAlive())
        {
            mainCollider.Enabled = false;
            mainCollider.Enabled = true;
        }
    }

    protected override void OnCreate()
    {
        mainRigidbody = mainRigidbody.OrNull() ?? Get<Rigidbody>();
        mainCollider = mainCollider.OrNull() ?? Get<Collider>();
        body.prepare();
    }

    protected override void OnEnable() => model.showLoose(true);

    protected override void OnDisable() => model.showLoose(Object.IsActive);

    protected override void OnStart()
    {
        body.collect();
        death.catchUp();
    }

    protected override void OnStep()
    {
        shape.follow();
        if (currentState == ragdollState.ragdolled)
        {
            impacts.watch();
            weight.follow();
            limbs.holdDown();
        }
    }

    protected override void OnFrame()
    {
        if (playerState == healthState.dead && !usedByAI)
        {
            death.wait();
        }
        else if (playerState == healthState.fallen)
        {
            fall.wait();
        }

        if (currentState == ragdollState.ragdolled)
        {
            model.follow();
        }
        else if (currentState == ragdollState.animated)
        {
            rise.finish();
        }

        if (isDown)
        {
            healthManager?.aim.follow(chest);
        }
    }

    protected override void OnAfterFrame()
    {
        if (currentState == ragdollState.blendToAnim)
        {
            blend.blendPose();
        }
    }

    /// <summary>While it lies, the model hangs on nothing that would take it along.</summary>
    protected override void OnDestroy() => model.leave();
}
