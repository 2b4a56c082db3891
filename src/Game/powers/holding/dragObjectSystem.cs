namespace Tarnwick.Game;

/// <summary>
/// A thing too heavy to lift: whoever takes hold of it pushes and pulls it along the ground, slowly, with both hands on it. Events of a
/// device hand over the character, begin and end it.
/// </summary>
[Order(10)]
public sealed class dragObjectSystem : Component
{
    /// <summary>Metres a second at which it can be heard well.</summary>
    private const float LoudSpeed = 0.8f;
    private const claims Needed = claims.bothHands | claims.load | claims.weapons | claims.powers | claims.jumping | claims.climbing;

    /// <summary>Degrees, and degrees a second.</summary>
    private const float Lean = 13f;
    private const float LeaningSpeed = 40f;

    /// <summary>
    /// Whoever looks past the thing by more turns to it first, as fast as this. Else it would shove him aside on its way before him.
    /// </summary>
    private const float Askew = 20f;
    private const float FacingSpeed = 240f;

    private readonly holdWay way =
        new() { holdSpeed = 6f, holdStrength = 3200f, grabbedObjectLayer = "", staysOnGround = true, partingSeconds = 0.5f };

    private playerController? character;
    private heldThing? held;
    private float extraAngle;
    private double adjustingEnds;

    /// <summary>Where the thing stands, while its user turns to it.</summary>
    private Vector3 facing;

    /// <summary>Left out, it is the one on this object.</summary>
    public Rigidbody? mainRigidbody;

    /// <summary>From the character's middle to that of the thing.</summary>
    public float distanceToPlayer;

    /// <summary>
    /// Is put where the character takes hold. Who gets <see cref="minDistanceToDropObject"/> away from it has lost the thing.
    /// </summary>
    public Transform? playerDragPosition;
    public float minDistanceToDropObject = 1f;
    public SceneEvent eventOnFarFromObject = new();

    /// <summary>However it ended, so that a device that begins it knows.</summary>
    public SceneEvent eventOnDropped = new();

    /// <summary>Where the hands lie, on the side at which the character stands.</summary>
    public Transform? rightIKHandPosition;
    public Transform? leftIKHandPosition;

    /// <summary>Carries them, and turns to that side.</summary>
    public Transform? handsPivot;

    /// <summary>Goes ahead of the thing, so that the level learns what is in the way.</summary>
    public Collider? obstacleTrigger;
    public float checkObstacleRaycastDistance;

    /// <summary>How fast it squares up to the character, in metres a second.</summary>
    public float adjustObjectPositionSpeed = 5f;

    /// <summary>How fast one walks with it, from 0 to 1.</summary>
    public float walkSpeed = 0.4f;

    /// <summary>A sound that goes on as long as it moves, the faster the louder.</summary>
    public AudioSource? scraping;

    /// <summary>The hint of `playerInputManager` that tells the keys.</summary>
    public string actionScreenName = "Drag Object";

    /// <summary>Newtons: with how much strength a character drags.</summary>
    public float dragStrength { get => way.holdStrength; set => way.holdStrength = value; }

    /// <summary>How quickly it follows: metres a second for each metre that it is behind.</summary>
    public float dragObjectSpeed { get => way.holdSpeed; set => way.holdSpeed = value; }

    [NotLevelData]
    public bool objectGrabbed => held is not null;

    [NotLevelData]
    public bool adjustingObjectPosition => objectGrabbed && Time.Now < adjustingEnds;

    [NotLevelData]
    public bool obstacleFound { get; private set; }

    /// <summary>Who only comes by takes it out of nobody's hands.</summary>
    public void setCurrentPlayer(SceneObject newPlayer)
    {
        if (!objectGrabbed)
        {
            character = newPlayer.Get<playerController>();
        }
    }

    [ActsOnce]
    public void grabObject()
    {
        if (objectGrabbed || !character.IsAlive() || !mainRigidbody.IsAlive() || !character.isFree(claims.hands))
        {
            return;
        }

        held = heldThing.take(mainRigidbody.Object, character, way, letGo);
        if (held is null)
        {
            return;
        }

        takeSide(character, mainRigidbody.Transform);
        float distance = Vector3.Distance(mainRigidbody.Transform.Position, character.Transform.Position);
        facing = findWay(character, mainRigidbody.Transform);
        adjustingEnds = Time.Now + (adjustObjectPositionSpeed > 0f ? distance / adjustObjectPositionSpeed : 0f) + 0.3f
            + (MathF.Abs(Maths.SignedAngleOnPlane(character.Transform.Forward, facing, character.Transform.Up)) / FacingSpeed);
        character.occupy(this, Needed, interrupt: dropObject);
        character.load.bear(held, walkSpeed, handsLieOnIt: true, (rightIKHandPosition, null), (leftIKHandPosition, null));
        character.setLookAlwaysInCameraDirectionState(true);
        if (character.playerCameraManager is { } rig && !rig.isCameraTypeFree() && facing != Vector3.Zero)
        {
            // The picture comes from elsewhere: the rig only tells where he looks.
            rig.Transform.Rotation = Rotation.Look(facing.Normalized(), character.Transform.Up);
        }

        character.playerInput?.explain(this, actionScreenName, true);
        character.Get<usingDevicesSystem>()?.setIconButtonCanBeShownState(false);
    }

    [ActsOnce]
    public void dropObject()
    {
        if (held is { } thing)
        {
            thing.letGo();
            letGo();
        }
    }

    /// <summary>For the trigger ahead: as long as something is in the way, the thing stands like a rock.</summary>
    public void setObstacleFoundState(bool state)
    {
        obstacleFound = state && objectGrabbed;
        mainRigidbody.OrNull()?.IsKinematic = obstacleFound;
    }

    protected override void OnCreate() => mainRigidbody ??= Get<Rigidbody>();

    protected override void OnStep()
    {
        if (held is not { } thing || !character.IsAlive() || !mainRigidbody.IsAlive())
        {
            scraping.OrNull()?.Volume = 0f;
            return;
        }

        Transform user = character.Transform;
        if (facesIt(character))
        {
            thing.place = user.Position + (user.Forward * distanceToPlayer) + (thing.middle - user.Position).Along(user.Up);
            thing.turn = user.Rotation * Rotation.AngleAxis(extraAngle, Vector3.UnitY);
            thing.placeVelocity = Ground.Of(character.Object).VelocityAt(thing.place);
        }

        scraping.OrNull()?.Volume = (thing.velocity - thing.placeVelocity).OnPlane(user.Up).Length() / LoudSpeed;
        if (character.IKSystemManager is { } body)
        {
            float push = Vector3.Dot(character.moveInput, user.Forward);
            float lean = MathF.Abs(push) < 0.1f ? 4f : MathF.Sign(push) * Lean;
            body.carrying.effort = Maths.MoveTowards(body.carrying.effort, lean, LeaningSpeed * Time.Delta);
        }

        placeObstacleTrigger(character.moveInput);
        if (adjustingObjectPosition)
        {
            playerDragPosition.OrNull()?.Position = user.Position;
        }
        else if (playerDragPosition.IsAlive() && Vector3.Distance(playerDragPosition.Position, user.Position) >= minDistanceToDropObject)
        {
            eventOnFarFromObject.Raise();
        }
    }

    protected override void OnDisable() => dropObject();

    /// <summary>The quarter turn that is nearest to how the thing stands before the character.</summary>
    private void takeSide(playerController who, Transform thing)
    {
        Vector3 up = who.Transform.Up, ahead = (thing.Position - who.Transform.Position).OnPlane(up);
        extraAngle = MathF.Round(Maths.SignedAngleOnPlane(ahead, thing.Forward, up) / 90f) * 90f;
        handsPivot.OrNull()?.LocalRotation = Rotation.Euler(0f, -extraAngle, 0f);
    }

    /// <summary>In a flat world only one of its two ends.</summary>
    private static Vector3 findWay(playerController who, Transform thing)
    {
        Vector3 up = who.Transform.Up, way = (thing.Position - who.Transform.Position).OnPlane(up);
        return who.playerCameraManager is { using2_5ViewActive: true } rig ? rig.flatWorld.flatten(way, up) : way;
    }

    /// <summary>Turns the user's view, which he follows.</summary>
    private bool facesIt(playerController who)
    {
        Vector3 up = who.Transform.Up;
        if (facing == Vector3.Zero || !adjustingObjectPosition || who.playerCameraManager is not { } rig || !rig.isCameraTypeFree()
            || MathF.Abs(Maths.SignedAngleOnPlane(who.Transform.Forward, facing, up)) < Askew)
        {
            facing = Vector3.Zero;
            return true;
        }

        float left = Maths.SignedAngleOnPlane(rig.Transform.Forward, facing, up), most = FacingSpeed * Time.Delta;
        rig.Transform.TurnInWorld(up, Maths.Clamp(left, -most, most));
        return false;
    }

    /// <summary>In the middle of a thing that goes nowhere.</summary>
    private void placeObstacleTrigger(Vector3 way)
    {
        if (obstacleTrigger.IsAlive() && mainRigidbody.IsAlive())
        {
            Vector3 middle = mainRigidbody.Transform.Position;
            obstacleTrigger.Transform.Position = way == Vector3.Zero ? middle : middle + (way.Normalized() * checkObstacleRaycastDistance);
        }
    }

    private void letGo()
    {
        held = null;
        scraping.OrNull()?.Volume = 0f;
        setObstacleFoundState(false);
        placeObstacleTrigger(Vector3.Zero);
        if (character.IsAlive())
        {
            character.release(this);
            character.load.putDown();
            character.setOriginalLookAlwaysInCameraDirectionState();
            character.playerInput?.explain(this, actionScreenName, false);
            character.Get<usingDevicesSystem>()?.setIconButtonCanBeShownState(true);
        }

        eventOnDropped.Raise();
    }
}
