namespace Tarnwick.Game;

/// <summary>
/// Carries a thing in both hands: they lie on it, the weapon is put away, and the character walks more slowly. The thing stays a solid
/// body: it bumps into door frames, and its carrier stops with it.
/// </summary>
public sealed class grabCarry : ComponentPart<grabObjects>
{
    /// <summary>Seconds until the hands have it.</summary>
    private const float ArrivalSeconds = 0.2f;

    /// <summary>Metres from the hands at which they lose it, if it stays there for a moment.</summary>
    private const float FarthestFromHands = 0.8f;
    private const float SecondsOfGrip = 0.4f;

    /// <summary>What is heavy takes longer to come up, but not for ever.</summary>
    private const float LongestLift = 2.5f;

    /// <summary>Metres a second within one step: he leaps or lands.</summary>
    private const float Jolt = 1f;

    /// <summary>Degrees: it swings round its carrier instead of passing through him.</summary>
    private const float WidestSwing = 50f;

    /// <summary>Metres. He stoops for what lies lower.</summary>
    private const float HipHeight = 0.95f;

    /// <summary>What he lets go of needs them to fall, and he goes down with it.</summary>
    private const float SecondsToGround = 0.25f;

    /// <summary>The part of his speed that a thing keeps which he puts down while he walks: he needs a step to stop, too.</summary>
    private const float SpeedKept = 0.45f;

    /// <summary>Metres a second. In the arms it touches him.</summary>
    private const float SpeedFromBody = 0.35f;

    private heldThing? held;
    private grabPhysicalObjectSystem? carried;
    private bool isInFirstPerson;
    private float timer;
    private float strain;
    private bool wasInHands;
    private Vector3 lastVelocity;

    /// <summary>Things can be carried in the hands; else all float before the view.</summary>
    public bool grabObjectsPhysicallyEnabled = true;

    /// <summary>Where the near side of a thing is, for each view.</summary>
    public Transform? placeToCarryPhysicalObjectsThirdPerson;
    public Transform? placeToCarryPhysicalObjectsFirstPerson;

    internal holdWay way { get; } = new() { holdSpeed = 18f, holdStrength = 1200f, partingSeconds = 0.5f };

    /// <summary>The hands have it.</summary>
    internal bool hasArrived => timer > ArrivalSeconds;

    public bool isCarryingPhysicalObject() => carried is not null;

    /// <summary>First and third person hold things in different places.</summary>
    public void checkPhysicalObjectGrabbedPosition(bool firstPerson) => isInFirstPerson = firstPerson;

    /// <summary>Whether hands carry this.</summary>
    internal grabPhysicalObjectSystem? asCarried(SceneObject thing) =>
        grabObjectsPhysicallyEnabled && thing.GetInChildren<grabPhysicalObjectSystem>() is { canBeCarried: true } found ? found : null;

    internal void begin(heldThing thing, grabPhysicalObjectSystem how)
    {
        (held, carried, timer, strain, wasInHands) = (thing, how, 0f, 0f, false);
        isInFirstPerson = Owner.isFirstPerson;
        lastVelocity = Owner.Get<Rigidbody>()?.Velocity ?? Vector3.Zero;
        how.setCarried(true);
        float low = Maths.Clamp01(1f - (Vector3.Dot(thing.middle - Transform.Position, Transform.Up) / HipHeight));
        bend(0.32f * low, 38f * low);
        Owner.playerControllerManager?.load.bear(
            thing, how.animationSpeed, how.IKSystemEnabled,
            (how.useRightHand ? how.rightHandPosition : null, how.useRightElbow ? how.rightElbowPosition : null),
            (how.useLeftHand ? how.lefHandPosition : null, how.useLeftElbow ? how.lefElbowPosition : null));
    }

    /// <summary>Right before he throws it.</summary>
    internal void swing()
    {
        if (isCarryingPhysicalObject())
        {
            bend(0.06f, 18f);
        }
    }

    internal void end()
    {
        if (carried is null)
        {
            return;
        }

        carried.OrNull()?.setCarried(false);
        (held, carried) = (null, null);
        Owner.playerControllerManager?.load.putDown();
    }

    /// <summary>It comes to lie right before his feet: neither in him nor, when he walks, a step further than he gets.</summary>
    internal void setDown()
    {
        if (held is { } thing && thing.IsAlive() && Vector3.Distance(thing.place, thing.middle) < FarthestFromHands
            && Owner.playerControllerManager is { playerOnGround: true } carrier)
        {
            Vector3 own = carrier.ride.ownVelocity, ground = (Owner.Get<Rigidbody>()?.Velocity ?? own) - own;
            Vector3 wanted = ground + (own * SpeedKept) + (Transform.Forward * SpeedFromBody);
            thing.jolt((wanted - thing.velocity).OnPlane(Transform.Up));
            bend(0.34f, 34f, SecondsToGround);
        }
    }

    /// <summary>In each step, since the thing moves in steps too.</summary>
    internal void follow()
    {
        if (held is not { } thing || !thing.IsAlive() || !carried.IsAlive())
        {
            return;
        }

        Transform hold = (isInFirstPerson ? placeToCarryPhysicalObjectsFirstPerson : placeToCarryPhysicalObjectsThirdPerson).OrNull()
            ?? Transform;
        Transform? pose = carried.poseFor(isInFirstPerson);
        thing.turn = hold.Rotation * (pose?.LocalRotation ?? Quaternion.Identity);
        thing.place = swingRound(thing, hold.ToWorldPoint(pose?.LocalPosition ?? new Vector3(0f, 0f, thing.width * 0.5f)));
        thing.placeVelocity = Owner.Get<Rigidbody>()?.Velocity ?? Vector3.Zero;

        // The hands were last seen a step ago, and in a fall they are quick.
        thing.place += thing.placeVelocity.Along(Transform.Up) * Time.Delta;
        bool isFar = Vector3.Distance(thing.place, thing.middle) > FarthestFromHands;
        if (!isFar)
        {
            leap(thing, thing.placeVelocity - lastVelocity);
        }

        lastVelocity = thing.placeVelocity;
        timer += Time.Delta;
        wasInHands |= !isFar || timer > LongestLift;
        strain = isFar && wasInHands ? strain + Time.Delta : 0f;
        if (strain > SecondsOfGrip)
        {
            Owner.hold.dropObject();
        }
    }

    /// <summary>
    /// Arms that are closed about it take it up and down with the body: it would lag behind his leap, and rise before his eyes when he
    /// lands.
    /// </summary>
    private void leap(heldThing thing, Vector3 change)
    {
        if (wasInHands && (Owner.playerControllerManager?.playerOnGround == false || change.Length() > Jolt))
        {
            thing.jolt(change.Along(Transform.Up));
        }
    }

    /// <summary>Metres down and degrees forward.</summary>
    private void bend(float metres, float degrees, float seconds = 0.07f) =>
        Owner.Get<IKFootSystem>()?.knees.give(metres, degrees, seconds);

    private Vector3 swingRound(heldThing thing, Vector3 target)
    {
        Vector3 up = Transform.Up, wanted = target - Transform.Position, flat = wanted.OnPlane(up);
        float angle = Maths.SignedAngle((thing.middle - Transform.Position).OnPlane(up), flat, up);
        float rest = MathF.Abs(angle) - WidestSwing;
        return rest <= 0f ? target : Transform.Position + Rotation.AngleAxis(-MathF.Sign(angle) * rest, up).Rotate(wanted);
    }
}
