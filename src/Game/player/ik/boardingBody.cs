namespace Tarnwick.Game;

/// <summary>
/// Whoever gets into a vehicle or out of it is there at once, and can act. One sees him do it all the same: a foot over the side, a hand on
/// the frame, he stoops, the other foot.
/// </summary>
public sealed class boardingBody : ComponentPart<IKSystem>
{
    private const float Seconds = 0.8f;

    /// <summary>How much quicker he is once a key is pressed.</summary>
    private const float Haste = 4f;

    /// <summary>Metres: the seats of a vehicle are nearer, and those that he leaves in a fall are right here.</summary>
    private const float Farthest = 4f;
    private const float Nearest = 0.3f;

    /// <summary>Degrees, ahead and to where he goes: roofs are low.</summary>
    private static readonly Vector2 Stoop = new(28f, 32f);

    /// <summary>As seen from a seat: a post, a handlebar, the rim of a cockpit.</summary>
    private static readonly Vector3 Frame = new(0.33f, 0.3f, 0.35f);

    /// <summary>Metres by which ankles go over the floor of a vehicle, and the first one over its seat.</summary>
    private const float OverFloor = 0.36f;
    private const float OverSeat = 0.30f;

    /// <summary>Metres within which one foot stays where it was until the other one is in.</summary>
    private const float ShortWay = 1.2f;

    /// <summary>From the ankle of a leg that goes over the side to where its knee points.</summary>
    private static readonly Vector3 Knee = new(0f, 0.6f, 0.4f);

    private readonly List<KeyCode> pressed = [];

    /// <summary>Where he was, as seen from where he is.</summary>
    private readonly Vector3[] limbs = new Vector3[4];
    private Vector3 hips;
    private Quaternion turn;
    private Vector3 seat;

    /// <summary>The side of the vehicle on which he gets in or out: -1 is its left.</summary>
    private float side;
    private bool getsIn;
    private double until = double.NegativeInfinity;
    private long frame;
    private bool hurries;

    /// <summary>His figure isn't where he is.</summary>
    private bool isAside;

    /// <summary>It would come through his own eyes, which are in the seat already.</summary>
    private bool isHidden;

    internal bool isUnderWay => Time.Now < until;

    /// <summary>He was there a moment ago, and his limbs still are as they were.</summary>
    internal void begin(Vector3 position, Quaternion rotation, bool getsIn)
    {
        if (Vector3.Distance(position, Transform.Position) is not (> Nearest and < Farthest) || Owner.animator is not { } body
            || body.Bone(HumanBone.Hips) is not { } middle)
        {
            end();
            return;
        }

        Vector3 start = Transform.ToLocalPoint(position);
        turn = Transform.Rotation.Inverse() * rotation;
        hips = start + turn.Rotate(Transform.ToLocalPoint(middle.Position));
        for (int i = 0; i < limbs.Length; i++)
        {
            limbs[i] = start + turn.Rotate(Transform.ToLocalPoint((body.Bone(boneOf(i)) ?? middle).Position));
        }

        this.getsIn = getsIn;
        seat = getsIn ? Vector3.Zero : start;
        side = getsIn == start.X < 0f ? -1f : 1f;
        (until, frame, hurries, isAside, isHidden) = (Time.Now + Seconds, Time.FrameCount, false, true, false);
    }

    /// <summary>His body is where he is, such as before he falls.</summary>
    internal void end()
    {
        until = double.NegativeInfinity;
        if (isAside)
        {
            isAside = false;
            Owner.floating.rest();
            hide(false);
        }
    }

    /// <summary>The last word about his limbs.</summary>
    internal void lead(Animator posed)
    {
        if (!isUnderWay)
        {
            end();
            return;
        }

        if (Owner.floating.rest() is not { } figure || posed.Bone(HumanBone.Hips) is not { } middle)
        {
            return;
        }

        hurry();
        hide(Owner.seat.looksOut);
        float part = 1f - (Time.Until(until) * (hurries ? Haste : 1f) / Seconds);
        Span<Vector3> goals = stackalloc Vector3[limbs.Length];
        for (int i = 0; i < limbs.Length; i++)
        {
            goals[i] = Owner.limbs.goalOf((IkGoal)i) ?? Transform.ToLocalPoint((posed.Bone(boneOf(i)) ?? middle).Position);
        }

        // Up before he goes over the side, and down behind it.
        Vector3 rest = Transform.ToLocalPoint(middle.Position), way = Maths.Lerp(hips, rest, Maths.Ease(part));
        way.Y = Maths.Lerp(hips.Y, rest.Y, Maths.Ease(rest.Y > hips.Y ? part * 1.6f : (part * 1.6f) - 0.6f));
        float stoop = MathF.Sin(part * MathF.PI);
        figure.LocalRotation = Rotation.Euler(Stoop.X * stoop, 0f, Stoop.Y * stoop * (getsIn ? side : -side))
            * Rotation.Slerp(turn, Quaternion.Identity, Maths.Ease(part * 1.5f));
        figure.Position += Transform.ToWorldPoint(way) - middle.Position;
        for (int i = 0; i < limbs.Length; i++)
        {
            bool isFoot = (IkGoal)i is IkGoal.LeftFoot or IkGoal.RightFoot;
            Vector3 place = isFoot ? step(i, goals[i], part) : reach(i, goals[i], part);
            if (isFoot)
            {
                IkHint knee = (IkGoal)i == IkGoal.LeftFoot ? IkHint.LeftKnee : IkHint.RightKnee;
                posed.SetHint(knee, Transform.ToWorldPoint(place + Knee), stoop);
            }

            posed.SetGoalPosition((IkGoal)i, Transform.ToWorldPoint(place));
            posed.SetGoalPositionWeight((IkGoal)i, 1f);
        }
    }

    private static HumanBone boneOf(int limb) => (IkGoal)limb switch
    {
        IkGoal.LeftFoot => HumanBone.LeftFoot,
        IkGoal.RightFoot => HumanBone.RightFoot,
        IkGoal.LeftHand => HumanBone.LeftHand,
        _ => HumanBone.RightHand,
    };

    /// <summary>The foot on the side to which he goes is the first.</summary>
    private Vector3 step(int foot, Vector3 goal, float part)
    {
        bool isFirst = foot == (int)IkGoal.LeftFoot == (getsIn ? side > 0f : side < 0f);

        // Far from the door it can't wait until he sits. Out of a high seat the first one bears him before the other comes.
        float wait = 0.4f * (getsIn ? MathF.Min(1f, ShortWay / Vector3.Distance(limbs[foot], goal)) : 1f);
        float done = Maths.Ease(isFirst ? part / 0.55f : (part - wait) / 0.6f), bow = (2f * done) - 1f;
        Vector3 place = Maths.Lerp(limbs[foot], goal, done);
        float top = MathF.Max(limbs[foot].Y, goal.Y) + OverFloor;
        top = isFirst ? MathF.Max(top, seat.Y + OverSeat) : top;
        place.Y += (top - MathF.Max(limbs[foot].Y, goal.Y)) * (1f - (bow * bow * bow * bow));
        return place;
    }

    /// <summary>The hand on his side of the vehicle takes hold of its frame, the other one goes where it is needed.</summary>
    private Vector3 reach(int hand, Vector3 goal, float part)
    {
        if (hand == (int)IkGoal.LeftHand != side < 0f)
        {
            return Maths.Lerp(limbs[hand], goal, Maths.Ease(part * 1.3f));
        }

        Vector3 frame = seat + new Vector3(Frame.X * side, Frame.Y, Frame.Z);
        return Maths.Lerp(Maths.Lerp(limbs[hand], frame, Maths.Ease(part / 0.35f)), goal, Maths.Ease((part - 0.6f) / 0.4f));
    }

    private void hide(bool state)
    {
        if (isHidden != state && Owner.seat.driving)
        {
            isHidden = state;
            Owner.playerControllerManager?.presence.hideFromOwnEyes(state);
        }
    }

    /// <summary>The key that got him here is no other one.</summary>
    private void hurry()
    {
        if (!hurries && Time.FrameCount > frame && Owner.playerControllerManager is { usedByAI: false, playerInput: { } hands })
        {
            hands.findPressed(pressed);
            if (pressed.Count > 0)
            {
                (hurries, until) = (true, Time.Now + (Time.Until(until) / Haste));
            }
        }
    }
}
