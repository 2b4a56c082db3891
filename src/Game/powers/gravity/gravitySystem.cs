namespace Tarnwick.Game;

/// <summary>
/// Which way is down for a character, and how that changes: by a soft turn, in flight to a surface that the player points at, along the
/// ground under the feet, or not at all where nothing has weight. Nobody else writes a character's up.
/// </summary>
public sealed partial class gravitySystem : Component, IViewFollower, IAnswersKeys
{
    [Part] internal readonly gravityNormal ownUp = new();
    [Part] internal readonly gravityTurn turn = new();
    [Part] internal readonly gravityBalance balance = new();
    [Part] internal readonly gravityModel model = new();
    [Part] internal readonly gravityTint tint = new();
    [Part] internal readonly gravityPower power = new();
    [Part] internal readonly gravityFlight flight = new();
    [Part] internal readonly gravityFall fall = new();
    [Part] internal readonly gravitySigns signs = new();
    [Part] internal readonly weightlessness floating = new();
    [Part] internal readonly surfaceJump jump = new();
    [Part] internal readonly surfaceWalk walk = new();
    [Part] internal readonly zonesPassed zones = new();
    [Part] internal readonly surfaceProbes probes = new();
    [Part] internal readonly surfaceCarrier carrier = new();

    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }
    [Partner] public otherPowers? powers { get => field.OrNull(); set; }
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    [Partner] public grabObjects? grabObjectsManager { get => field.OrNull(); set; }
    [Partner] public Rigidbody? mainRigidbody { get => field.OrNull(); set; }
    [Partner] public CapsuleCollider? playerCollider { get => field.OrNull(); set; }

    /// <summary>What every ray of this component hits.</summary>
    public LayerMask layer;

    /// <summary>An AI character: without a cursor for the power.</summary>
    public bool usedByAI;

    /// <summary>The root of the camera rig, which turns with the character. Left out, it is the player's.</summary>
    public SceneObject? playerCameraGameObject;

    /// <summary>Where the rig tilts, and along what the player aims; left out, his rig says it.</summary>
    public Transform? pivotCameraTransform;
    public Transform? mainCameraTransform;

    /// <summary>The root of the camera rig.</summary>
    internal Transform? rig => playerCameraGameObject.OrNull()?.Transform;

    /// <summary>Where the player looks from; without a camera, the character itself.</summary>
    internal Transform eye => mainCameraTransform.OrNull() ?? playerCameraManager?.aiming.eye ?? Transform;

    internal playerController character { get; private set; } = null!;

    bool IAnswersKeys.answers(string operation) =>
        operation != nameof(inputAdjustToSurfaceOnZeroGravity) || (jump.canAdjustToForwardSurface && floating.canAnswerInput());

    /// <summary>Nobody grabs an edge while down is about to be elsewhere.</summary>
    internal void leaveLedges(string why, bool state) =>
        playerControllerManager?.activity.occupations.request(why, state ? claims.climbing : claims.none);

    internal Rigidbody body { get; private set; } = null!;

    internal CapsuleCollider shape { get; private set; } = null!;

    /// <summary>The middle of the body, about which it turns.</summary>
    internal Vector3 middle => Transform.ToWorldPoint(shape.Centre);

    /// <summary>Puts somebody or something there at once. A character's up is that of the rotation from then on.</summary>
    internal static void place(SceneObject who, Vector3 position, Quaternion rotation)
    {
        if (who.Get<gravitySystem>() is { Enabled: true } gravity)
        {
            gravity.power.endFlight();
            gravity.jump.stopTeleporting();
            gravity.ownUp.stand(rotation.Rotate(Vector3.UnitY));
        }

        who.Transform.SetPose(position, rotation);
    }

    /// <summary>Somebody who plays goes on elsewhere, out of the vehicle that would take him back to where it is.</summary>
    /// <param name="friend">The player to whom he is brought.</param>
    internal static void bring(SceneObject who, Vector3 position, Quaternion rotation, playerController? friend = null)
    {
        who.Get<playerController>()?.interrupt(claims.body);
        place(who, position, rotation);
        who.Get<playerController>()?.setPlayerVelocityToZero();
        who.Get<playerController>()?.playerCameraGameObject.OrNull()?.Transform.SetPose(position, rotation);
        journey.tell(who, friend);
    }

    /// <summary>Another player took over this character, or gave it back.</summary>
    public void startOverride() => usedByAI = false;

    public void stopOverride() => usedByAI = true;

    public void overrideTurretControlState(bool state) => usedByAI = !state;

    /// <summary>Switches between first and third person, whatever speaks against it.</summary>
    [ActsOnce]
    public void changeCameraView() => playerCameraManager?.changeCameraView();

    void IViewFollower.followView(bool firstPerson) => signs.setGravityArrowState(!firstPerson);

    /// <summary>The power ends with its character; the ground under the feet stays what it was.</summary>
    public void death(bool state)
    {
        if (state)
        {
            power.endFlight();
            model.straightenAtOnce();
        }
    }

    protected override void OnCreate()
    {
        if (!playerControllerManager.IsAlive() || !mainRigidbody.IsAlive() || !playerCollider.IsAlive())
        {
            Scene.Log.Error(
                $"{Object.Path}: gravitySystem needs playerControllerManager, mainRigidbody and playerCollider; it is switched off");
            Enabled = false;
            return;
        }

        character = playerControllerManager;
        body = mainRigidbody;
        shape = playerCollider;
        playerCamera? camera = playerCameraManager;
        playerCameraGameObject = playerCameraGameObject.OrNull() ?? camera?.Object;
        pivotCameraTransform = pivotCameraTransform.OrNull() ?? camera?.pivotCameraTransform;
        layer = layer == default ? character.layer : layer;
        ownUp.rememberRegular();
        body.FindsItsGround = true;
    }

    protected override void OnStart()
    {
        model.begin();
        tint.begin();
        ownUp.begin();
        floating.begin();
    }

    protected override void OnFrame()
    {
        signs.show();
        power.keepInReach();
        fall.check();
        walk.track();
        walk.follow();
        turn.advance();
        balance.keepViewUpright();
        model.advance();
    }

    protected override void OnStep()
    {
        power.lift();
        flight.search();
        power.hover();
        turn.hold();
        jump.advance();
        walk.turnBody();
        balance.keepBodyUpright();
    }

    protected override void OnCollisionEnter(Collision collision) => flight.correct(collision);

    protected override void OnDisable()
    {
        if (character != null)
        {
            power.endFlight();
            turn.finish();
            jump.stopTeleporting();
        }
    }
}
