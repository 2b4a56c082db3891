namespace Tarnwick.Game;

/// <summary>
/// What the character has in its hands holds it back: nobody outruns a heavy thing, or walks on where its load is stopped.
/// </summary>
public sealed class characterLoad : characterPart
{
    /// <summary>Metres that arms give way.</summary>
    private const float Slack = 0.1f;

    /// <summary>Metres a second for each metre more.</summary>
    private const float Firmness = 6f;

    /// <summary>Metres a second, for somebody who turns round with his load beside a wall.</summary>
    private const float FastestRetreat = 1.5f;

    private readonly List<grabObjects.handInfo> hands =
        [new() { IKGoal = IkGoal.RightHand, IKHint = IkHint.RightElbow }, new() { IKGoal = IkGoal.LeftHand, IKHint = IkHint.LeftElbow }];

    private heldThing? thing;

    /// <summary>What hangs before him by his power: he turns to it as he stands, and holds out a hand that is free.</summary>
    internal heldThing? hovering { get => field.OrNull(); set; }

    /// <summary>Things hang all about him by his power.</summary>
    internal bool liftsAround { get; set; }

    /// <summary>Both hands are on it, or at least busy with it.</summary>
    /// <param name="right">Where the hand lies and the elbow points; without a place it stays free.</param>
    internal void bear(
        heldThing newThing, float walkSpeed, bool handsLieOnIt,
        (Transform? Hand, Transform? Elbow) right, (Transform? Hand, Transform? Elbow) left)
    {
        thing = newThing;
        lay(hands[0], right);
        lay(hands[1], left);
        Owner.gait.carry(walkSpeed);
        Owner.IKSystemManager?.setGrabedObjectState(true, handsLieOnIt, hands);
    }

    internal void putDown()
    {
        thing = null;
        Owner.gait.carry(1f);
        Owner.IKSystemManager?.setGrabedObjectState(false, false, null);
    }

    /// <summary>Takes from a velocity what would lead away from the load.</summary>
    internal Vector3 holdBack(Vector3 velocity)
    {
        if (!thing.IsAlive() || thing.owner is null)
        {
            return velocity;
        }

        Vector3 lag = (thing.place - thing.middle).OnPlane(Transform.Up);
        float distance = lag.Length();
        if (distance <= Slack)
        {
            return velocity;
        }

        Vector3 ahead = lag / distance;
        float pace = MathF.Max(0f, Vector3.Dot(thing.progress - Owner.ride.rideVelocity, ahead));
        float most = pace - MathF.Min(FastestRetreat, (distance - Slack) * Firmness);
        return velocity - (ahead * MathF.Max(0f, Vector3.Dot(velocity, ahead) - most));
    }

    private static void lay(grabObjects.handInfo hand, (Transform? Hand, Transform? Elbow) grip)
    {
        (hand.useHand, hand.handTransform) = (grip.Hand.IsAlive(), grip.Hand);
        (hand.useElbow, hand.elbowTransform) = (grip.Elbow.IsAlive(), grip.Elbow);
    }
}
