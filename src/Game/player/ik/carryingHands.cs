namespace Tarnwick.Game;

/// <summary>Hands on a thing that is carried around.</summary>
public sealed class carryingHands : ComponentPart<IKSystem>
{
    /// <summary>Degrees a second.</summary>
    private const float StraighteningSpeed = 60f;

    /// <summary>Seconds in which they go along with what they have let go of, as far as they reach.</summary>
    private const float FollowingThrough = 0.25f;

    /// <summary>Degrees by which he bends at most towards what his arms don't reach, and those a second.</summary>
    private const float DeepestBend = 50f;
    private const float BendingSpeed = 150f;

    /// <summary>He bends so far that his arms are a little bent, too.</summary>
    private const float PartOfArm = 0.9f;

    /// <summary>Metres to his left at which he holds out the left hand to what hangs there, and at which the right one again.</summary>
    private const float FarLeft = 0.5f, NearLeft = 0.2f;

    /// <summary>Degrees by which the fingers point up of a hand that is held out to it.</summary>
    private const float PalmUp = 50f;

    /// <summary>Where he holds out his right hand to what he lifts all around.</summary>
    private static readonly Vector3 Aside = new(0.52f, 1.64f, 0.28f);

    private float bend;
    private bool isLeftNearer;
    private double letGo = double.NegativeInfinity;

    internal List<grabObjects.handInfo> hands { get; private set; } = [];

    internal bool areOnThing { get; private set; }

    /// <summary>Degrees by which the body leans forward, against something heavy.</summary>
    internal float effort { get; set; }

    public bool objectGrabbed { get; private set; }

    /// <param name="IKSystemEnabledToGrabState">The thing wants hands on it, instead of floating before the body.</param>
    public void setGrabedObjectState(bool state, bool IKSystemEnabledToGrabState, List<grabObjects.handInfo>? newHands)
    {
        letGo = areOnThing && !state ? Time.Now : letGo;
        objectGrabbed = state;
        areOnThing = state && IKSystemEnabledToGrabState;
        if (state)
        {
            hands = newHands ?? [];
        }
    }

    internal void lead()
    {
        if (effort != 0f && Owner.isThirdPersonView)
        {
            effort = areOnThing ? effort : Maths.MoveTowards(effort, 0f, Time.Delta * StraighteningSpeed);
            Owner.floating.lean(Rotation.Euler(effort, 0f, 0f), 1f);
        }

        if ((effort != 0f || bend != 0f) && Owner.isThirdPersonView)
        {
            bendToReach();
        }

        if (Owner.isThirdPersonView && !Owner.armed.usingWeapons && Owner.playerControllerManager?.load is { } load)
        {
            holdOutTo(load);
        }

        if (!areOnThing)
        {
            return;
        }

        foreach (grabObjects.handInfo hand in hands)
        {
            if (hand.useHand && hand.handTransform.IsAlive())
            {
                Owner.limbs.lead(hand.IKGoal, hand.handTransform, 1f);
                Owner.limbs.bend(hand.IKHint, hand.useElbow ? hand.elbowTransform : null, 1f);
            }
        }
    }

    /// <summary>What hangs before him has the hand on its side, but none at his back; what he lifts all around has both.</summary>
    private void holdOutTo(characterLoad load)
    {
        if (load.liftsAround)
        {
            holdOut(IkGoal.LeftHand, Aside with { X = -Aside.X });
            holdOut(IkGoal.RightHand, Aside);
        }
        else if (load.hovering is { } thing)
        {
            Vector3 place = Transform.ToLocalPoint(thing.middle);
            isLeftNearer = place.X < -(isLeftNearer ? NearLeft : FarLeft);
            if (place.Z > -0.5f * MathF.Abs(place.X))
            {
                holdOut(isLeftNearer ? IkGoal.LeftHand : IkGoal.RightHand, place);
            }
        }
    }

    /// <summary>With the palm towards that place.</summary>
    private void holdOut(IkGoal hand, Vector3 place) => Owner.limbs.blend(
        hand, touchingHand.nearestTo(place, hand),
        Rotation.Look(place with { Y = 0f }, Vector3.UnitY) * Rotation.Euler(-PalmUp, 0f, 0f), 1f);

    /// <summary>What is too heavy to lift stays where it is: his back brings his hands there.</summary>
    private void bendToReach()
    {
        if (Owner.animator is not { } body || body.Bone(HumanBone.Spine) is not { } spine
            || body.Bone(HumanBone.RightUpperArm) is not { } shoulder)
        {
            return;
        }

        float wanted = 0f;
        if (areOnThing && hands.Count > 0 && hands[0].handTransform.OrNull() is { } grip)
        {
            Vector3 right = Transform.Right, back = (shoulder.Position - spine.Position).OnPlane(right);
            Vector3 way = (grip.Position - spine.Position).OnPlane(right);
            float first = back.Length(), second = way.Length(), arm = touchingHand.ArmsLength * PartOfArm;
            float angle = ((first * first) + (second * second) - (arm * arm)) / (2f * first * second);
            wanted = Maths.Angle(back, way) - (MathF.Acos(Maths.Clamp(angle, -1f, 1f)) / Maths.DegreesToRadians);
        }

        bend = Maths.MoveTowards(bend, Maths.Clamp(wanted, 0f, DeepestBend), Time.Delta * BendingSpeed);
        spine.TurnInWorld(Transform.Right, bend);
    }

    /// <summary>A thing that is thrown takes the arms along, and one that is put down leads them to the ground.</summary>
    internal void followThrough()
    {
        if (areOnThing || Owner.usingHands || Time.Since(letGo) > FollowingThrough)
        {
            return;
        }

        foreach (grabObjects.handInfo hand in hands)
        {
            if (hand.useHand && hand.handTransform.IsAlive())
            {
                Vector3 place = touchingHand.nearestTo(Transform.ToLocalPoint(hand.handTransform.Position), hand.IKGoal);
                Owner.limbs.blend(hand.IKGoal, place, Transform.Rotation.Inverse() * hand.handTransform.Rotation, 1f);
            }
        }
    }
}
