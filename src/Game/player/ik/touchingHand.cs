namespace Tarnwick.Game;

/// <summary>A hand on a thing that somebody works at, or for a moment on one that he uses in passing.</summary>
public sealed class touchingHand : ComponentPart<IKSystem>
{
    private const float SecondsThere = 0.3f;

    /// <summary>On a handle, which moves along.</summary>
    private const float SecondsOfHold = 0.5f;

    /// <summary>Before his own eyes, until it is out of the picture.</summary>
    private const float SecondsBack = 0.25f;

    /// <summary>Metres to the wrist of an arm that isn't quite stretched.</summary>
    internal const float ArmsLength = 0.56f;

    /// <summary>By which he leans towards what he takes hold of.</summary>
    private const float Lean = 0.3f;

    private static readonly Vector3 Shoulder = new(0.2f, 1.4f, 0f);

    /// <summary>As seen from the eyes: out of the picture, and where the arm gets to when it is stretched.</summary>
    private static readonly Vector3 BelowEyes = new(0.3f, -0.6f, 0.25f), BeforeEyes = new(0.1f, -0.05f, 0f);

    private Vector3 thing;
    private Transform? handle;
    private double begun = double.NegativeInfinity;

    /// <summary>Where the wrist is; null while it touches nothing.</summary>
    internal Transform? place { private get; set; }

    /// <summary>What he reaches for, or null. He lets go of a handle that moves out of his reach.</summary>
    internal Vector3? reached => Time.Since(begun) >= secondsThere || (handle.IsAlive() && !canReach(handle.Position)) ? null
        : handle.OrNull()?.Position ?? thing;

    internal bool isBeforeEyes => Time.Since(begun) < secondsThere + SecondsBack;

    private float secondsThere => handle != null ? SecondsOfHold : SecondsThere;

    internal void lead()
    {
        if (place.IsAlive())
        {
            Owner.limbs.lead(IkGoal.RightHand, place, 1f);
        }
    }

    /// <summary>As far as the arm goes.</summary>
    /// <param name="place">As seen from the character.</param>
    /// <param name="hand">The right or the left one.</param>
    internal static Vector3 nearestTo(Vector3 place, IkGoal hand)
    {
        Vector3 shoulder = hand == IkGoal.LeftHand ? Shoulder with { X = -Shoulder.X } : Shoulder;
        return shoulder + (place - shoulder).ClampLength(ArmsLength);
    }

    /// <summary>Once he has turned to it. To what is behind his back he doesn't.</summary>
    internal bool canReach(Vector3 place) =>
        Transform.ToLocalPoint(place) - (Shoulder with { X = 0f }) is { Z: > -Lean } way && way.Length() < ArmsLength + Lean;

    internal void reachFor(Vector3 place, Transform? grip = null) => (thing, handle, begun) = (place, grip, Time.Now);

    /// <summary>As far as the arm goes, and only if nobody else needs the hand.</summary>
    internal void reachOut()
    {
        if (Owner.usingHands || reached is not { } goal)
        {
            return;
        }

        Vector3 way = wayTo(goal);
        if (way.Z > 0f)
        {
            Owner.limbs.blend(IkGoal.RightHand, nearestTo(way + Shoulder, IkGoal.RightHand), Rotation.Look(way, Vector3.UnitY), 1f);
        }
    }

    /// <summary>From below towards the thing, though never out of the picture, and back.</summary>
    internal (Vector3 Place, Quaternion Rotation) reachBefore(Transform eyes)
    {
        float passed = Time.Since(begun);
        float part = Maths.Ease(Maths.Clamp01(MathF.Min(passed / 0.15f, (secondsThere + SecondsBack - passed) / SecondsBack)));
        Vector3 way = (eyes.ToLocalPoint(thing).Normalized() + Vector3.UnitZ).Normalized();
        return (eyes.ToWorldPoint(Maths.Lerp(BelowEyes, BeforeEyes + (way * ArmsLength), part)),
            eyes.Rotation * Rotation.Look(way, Vector3.UnitY));
    }

    private Vector3 wayTo(Vector3 place) => Transform.ToLocalPoint(place) - Shoulder;
}
