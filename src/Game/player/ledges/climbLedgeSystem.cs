namespace Tarnwick.Game;

/// <summary>
/// Lets a character catch the edge of a wall in the air, hang there, pull itself up, let go or jump away, hold on to any wall, and step off
/// an edge to hang from it. While it holds on, the character itself has no say.
/// </summary>
public sealed partial class climbLedgeSystem : Component, IAnswersKeys, ISavedProgress
{
    public bool climbLedgeActive;

    /// <summary>Set by zones in which nobody climbs.</summary>
    public bool avoidPlayerGrabLedge;
    public bool onlyGrabLedgeIfMovingForward;
    public bool canJumpWhenHoldLedge;
    public float jumpForceWhenHoldLedge = 10f;
    public ForceMode jumpForceMode;
    public bool useEvents;
    [SwitchedBy(nameof(useEvents))] public SceneEvent eventOnLedgeGrabbed = new();
    [SwitchedBy(nameof(useEvents))] public SceneEvent eventOnLedgeLose = new();

    /// <summary>Raised at each release, also when the character lets go.</summary>
    [Ends(nameof(eventOnLedgeGrabbed)), SwitchedBy(nameof(useEvents))] public SceneEvent eventOnLedgeClimbed = new();

    /// <summary>Hands that take hold.</summary>
    public AudioClip? grabSound;

    /// <summary>Heard in turn when the body pulls itself up.</summary>
    public List<AudioClip> climbSounds = [];
    [Partner] public AudioSource? voice { get => field.OrNull(); set; }
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    [Partner] public otherPowers? powersManager { get => field.OrNull(); set; }
    [Partner] public headBob? headBobManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public usingDevicesSystem? usingDevicesManager { get => field.OrNull(); set; }
    [Partner] public Rigidbody? mainRigidbody { get => field.OrNull(); set; }
    [Partner] public Animator? animator { get => field.OrNull(); set; }
    [Partner] public Collider? MainCollider { get => field.OrNull(); set; }

    [Part] internal readonly ledgeProbe probe = new();
    [Part] internal readonly ledgeZoneRules rules = new();
    [Part] internal readonly ledgeGrip grip = new();
    [Part] internal readonly ledgeClimb climb = new();
    [Part] internal readonly lowWall low = new();
    [Part] internal readonly wallGrab wall = new();
    [Part] internal readonly ledgeDrop drop = new();
    [Part] internal readonly ledgeSign sign = new();
    [Part] internal readonly ledgeSight sight = new();

    private bool wasOnGround;
    private int climbs;

    /// <summary>Nothing else occupies the character, gravity is as usual, and neither thrust nor wings carry it past the edges.</summary>
    [BeginsAnew("only asked while he may climb")] public bool canUseClimbLedge { get; private set; }

    internal playerController character { get; private set; } = null!;

    bool IAnswersKeys.answers(string operation) =>
        grip.isHolding || (operation == nameof(wallGrab.inputGrabSurface) && wall.isOffered);

    bool IAnswersKeys.isOn(string operation) => operation == nameof(wallGrab.inputGrabSurface) && grip.grabbingSurface;

    void ISavedProgress.write(savedValues kept) => grip.write(kept);

    void ISavedProgress.tellAgain(savedValues kept) => grip.holdAgain(kept);

    /// <summary>Where he will stand who hangs from an edge that he can climb, or is on his way up.</summary>
    internal Vector3? standAbove =>
        grip.climbingLedge && (climb.isActive || low.isActive || climb.isPossible) ? probe.climbLedgZone!.Position : null;

    /// <summary>Whoever reads a menu while he hangs moves through that, and holds on.</summary>
    internal bool hearsPlayer => character.isFreeFor(this, claims.legs);

    /// <summary>Whoever holds on lets go when it ends.</summary>
    public void setClimbLedgeActiveState(bool state)
    {
        climbLedgeActive = state;
        if (!state && grip.isHolding)
        {
            grip.resumePlayer();
        }
    }

    public void setAvoidPlayerGrabLedgeValue(bool state) => avoidPlayerGrabLedge = state;

    public void inputJumpOnHoldLedge()
    {
        bool canJumpOff = climbLedgeActive && canJumpWhenHoldLedge && hearsPlayer;
        bool justHangs = grip.isHolding && !climb.isActive && !low.isActive;
        if (canJumpOff && justHangs)
        {
            // A leap must not lead where nobody may climb.
            Vector3 way = rules.canClimbCurrentLedgeZone ? Transform.Up : (Transform.Up * 0.3f) - (Transform.Forward * 0.5f);
            Vector3 ride = grip.ride;
            grip.resumePlayer();
            character.ride.leaveWith(ride);
            character.useJumpPlatform(way * jumpForceWhenHoldLedge, jumpForceMode);
        }
    }

    internal void soundClimb()
    {
        if (climbSounds.Count > 0)
        {
            voice?.PlayOnce(climbSounds[climbs++ % climbSounds.Count], 0.8f);
        }
    }

    internal void raise(SceneEvent what)
    {
        if (useEvents)
        {
            what.Raise();
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        if (!playerControllerManager.IsAlive() || !mainRigidbody.IsAlive() || !probe.isComplete)
        {
            Scene.Log.Error($"{Object.Path}: climbLedgeSystem needs a character, its body and all markers; it is switched off");
            Enabled = false;
            return;
        }

        character = playerControllerManager;
        probe.start();
        drop.start();
    }

    protected override void OnFrame()
    {
        bool isWallGone = probe.hold is not { IsRunning: true };
        grip.tellGround();
        if (grip.isHolding && (isWallGone || grip.meetsObstacle()))
        {
            grip.resumePlayer();
        }

        sign.showKeys(grip.climbingLedge && !climb.isActive && !low.isActive);
        sight.update();
        drop.turnView();
        bool onGround = character.playerOnGround;
        if (onGround != wasOnGround)
        {
            wasOnGround = onGround;
            wall.countAnew();
        }

        if (!climbLedgeActive)
        {
            return;
        }

        if (low.isActive)
        {
            low.update();
        }
        else if (grip.climbingLedge)
        {
            climb.update();
        }

        sign.update();
        canUseClimbLedge = character.isFreeFor(this, claims.climbing) && !character.flight.isFlying;
        if (avoidPlayerGrabLedge || !canUseClimbLedge || grip.isHolding)
        {
            return;
        }

        if (onGround)
        {
            drop.search();
        }
    }

    private bool isMovingForward => Vector3.Dot(character.moveInput, Transform.Forward) > 0f;

    /// <summary>In each step: in a long frame he falls past an edge.</summary>
    private void search()
    {
        if (grip.isHolding || character.playerOnGround || !grip.isReady
            || (onlyGrabLedgeIfMovingForward && !drop.hasWalked && !isMovingForward))
        {
            return;
        }

        if (low.find())
        {
            low.pushUp();
        }
        else if (probe.findLedge() && !low.isTooLow(probe.topHeight) && probe.markEdge() && probe.hasRoomLater())
        {
            grip.activateGrabLedge();
        }
    }

    protected override void OnStep()
    {
        if (climbLedgeActive && !avoidPlayerGrabLedge && canUseClimbLedge)
        {
            drop.walk();
            search();
        }
        else if (drop.surfaceToHangOnGroundFound)
        {
            // Whatever forbids it, also on the way down: the sign goes, and the stick belongs to the player again.
            drop.stopHangFromLedge();
        }
    }

    protected override void OnDisable()
    {
        if (character.IsAlive() && character.mainRigidbody.IsAlive())
        {
            drop.stopHangFromLedge();
            sign.showKeys(false);
            if (grip.isHolding)
            {
                grip.resumePlayer();
            }
        }
    }

    protected override void OnDestroy() => probe.removeMarkers();
}
