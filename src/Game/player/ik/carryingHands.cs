namespace Tarnwick.Game;

/// <summary>Hands on a thing that is carried around.</summary>
public sealed class carryingHands : ComponentPart<IKSystem>
{
    private List<grabObjects.handInfo> hands = [];
    private bool areOnThing;

    public bool objectGrabbed { get; private set; }

    /// <param name="IKSystemEnabledToGrabState">The thing wants hands on it, instead of floating before the body.</param>
    public void setGrabedObjectState(bool state, bool IKSystemEnabledToGrabState, List<grabObjects.handInfo>? newHands)
    {
        objectGrabbed = state;
        areOnThing = IKSystemEnabledToGrabState;
        if (state)
        {
            hands = newHands ?? [];
        }
    }

    internal void lead()
    {
        if (!objectGrabbed || !areOnThing)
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
