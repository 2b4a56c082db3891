namespace Tarnwick.Game;

/// <summary>Hands on a thing that is carried around.</summary>
public sealed class carryingHands : ComponentPart<IKSystem>
{
    /// <summary>Degrees a second.</summary>
    private const float StraighteningSpeed = 60f;

    internal List<grabObjects.handInfo> hands { get; private set; } = [];

    internal bool areOnThing { get; private set; }

    /// <summary>Degrees by which the body leans forward, against something heavy.</summary>
    internal float effort { get; set; }

    public bool objectGrabbed { get; private set; }

    /// <param name="IKSystemEnabledToGrabState">The thing wants hands on it, instead of floating before the body.</param>
    public void setGrabedObjectState(bool state, bool IKSystemEnabledToGrabState, List<grabObjects.handInfo>? newHands)
    {
        objectGrabbed = state;
        areOnThing = state && IKSystemEnabledToGrabState;
        if (state)
        {
            hands = newHands ?? [];
        }
    }

    internal void lead()
    {
        if (effort != 0f)
        {
            effort = areOnThing ? effort : Maths.MoveTowards(effort, 0f, Time.Delta * StraighteningSpeed);
            Owner.floating.lean(Rotation.Euler(effort, 0f, 0f), 1f);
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
}
