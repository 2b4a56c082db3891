using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Moves something solid: a door, a lift, a platform, a press. It carries what stands or lies on it and pushes what can give way. What is
/// loose and lies where it can't, it shoves aside. For others it stays, and says who is in the way: its owner decides whether to wait, to
/// turn back or to hurt.
/// </summary>
public sealed class Mover : Component
{
    /// <summary>In seconds.</summary>
    private const float Patience = 3f;

    /// <summary>After which everything that lies on it touches it.</summary>
    private const int StepsToFindLoad = 2;

    /// <summary>Metres that it keeps from what is being shoved aside.</summary>
    private const float Clearance = 0.04f;

    private MoverPose before;
    private MoverPose now;
    private MoverPose next;
    private MoverPose shown;
    private Shove? shove;
    private float waited;
    private int stepsToWait;

    /// <summary>
    /// Kilograms that it pushes aside. What is heavier stops it; below <see cref="Standing"/> so does whoever stands on their own feet.
    /// </summary>
    [BeginsAnew("as strong as its last push")] public float Strength { get; set; } = float.PositiveInfinity;

    /// <summary>
    /// Goes through loose things that can be shoved nowhere. For what must not fail, such as a lift: it would shut somebody in.
    /// </summary>
    public bool GoesThrough { get; set; }

    /// <summary>Who stands on their own feet counts as this many kilograms at least.</summary>
    public const float Standing = 80f;

    /// <summary>Who could not give way when <see cref="MoveTo(Vector3, Quaternion)"/> was last refused.</summary>
    [NotLevelData]
    public Rigidbody? Obstacle { get; private set; }

    /// <summary>Something loose is being shoved out of the way: it goes on soon.</summary>
    public bool IsClearing { get; private set; }

    /// <summary>Nobody has given way for some seconds: time to turn back, and to try again later.</summary>
    public bool IsStuck => waited > Patience && !IsClearing;

    /// <summary>The mover will go somewhere in the coming simulation.</summary>
    internal bool IsPlanned { get; private set; }

    /// <summary>The mover moved in the last simulation, so that what is shown of it lies on the way.</summary>
    internal bool IsGliding { get; private set; }

    /// <summary>
    /// The mover of this object. If it has none yet, it gets one, and a body. Only the mover moves that: else it would sink by its weight.
    /// </summary>
    public static Mover Of(SceneObject thing)
    {
        if (thing.Get<Rigidbody>() is { } body)
        {
            body.IsKinematic = true;
        }
        else
        {
            thing.Add<Rigidbody>(static body => body.IsKinematic = true);
        }

        return thing.Get<Mover>() ?? thing.Add<Mover>();
    }

    /// <summary>
    /// For one that goes on at full speed, as in a loaded game: it first finds out what lies on it, or would leave that behind.
    /// </summary>
    public void FindLoad() => stepsToWait = StepsToFindLoad;

    /// <summary>
    /// Goes to this place, as its parent sees it, in the coming simulation. Call it from OnStep, in each step of the way. False when it
    /// has to stay where it is, because <see cref="Obstacle"/> cannot give way.
    /// </summary>
    public bool MoveTo(Vector3 position, Quaternion rotation)
    {
        if (stepsToWait > 0)
        {
            stepsToWait--;
            return false;
        }

        MoverPose planned = IsPlanned ? next : now, wanted = new MoverPose(position, Rotation.Normalize(rotation));
        next = IsClearing ? Beyond(wanted, Clearance) : wanted;
        Obstacle = wanted != now ? Physics.Movers.FindObstacle(this) : null;
        if (Obstacle is not { } obstacle)
        {
            (next, IsPlanned, IsClearing, waited) = (wanted, wanted != now, false, 0f);
            return true;
        }

        Vector3 place = obstacle.WorldCentreOfMass;
        IsClearing = obstacle.Mass <= Strength && Shove.CanMove(obstacle)
            && (shove ??= new Shove(this)).Clear(obstacle, Motion.ToWorld(place) - place);

        // What it presses to the ground can't be shoved: it lets go first.
        next = IsClearing && waited == 0f ? Beyond(wanted, -Clearance * 0.5f) : planned;
        IsPlanned = next != now;
        waited += Time.Delta;
        return false;
    }

    /// <summary>Goes there and leaves its rotation to others, who may turn it in the same step.</summary>
    public bool MoveTo(Vector3 position) => MoveTo(position, (IsPlanned ? next : now).Rotation);

    /// <summary>Turns and leaves its place to others.</summary>
    public bool TurnTo(Quaternion rotation) => MoveTo((IsPlanned ? next : now).Position, rotation);

    /// <summary>As <see cref="MoveTo(Vector3, Quaternion)"/>, with a place of the world.</summary>
    public bool MoveInWorld(Vector3 position, Quaternion rotation) => Transform.Parent is { } parent
        ? MoveTo(parent.ToLocalPoint(position), parent.Rotation.Inverse() * rotation)
        : MoveTo(position, rotation);

    /// <summary>Goes on from another place at once; nothing is between the two.</summary>
    public void JumpTo(Vector3 position, Quaternion rotation)
    {
        IsPlanned = IsGliding = false;
        Transform.LocalPosition = position;
        Transform.LocalRotation = rotation;
        before = now = shown = MoverPose.Of(Transform);
    }

    protected internal override void OnEnable()
    {
        before = now = next = shown = MoverPose.Of(Transform);
        Physics.Movers.Add(this);
    }

    protected internal override void OnDisable()
    {
        Settle();
        IsPlanned = IsGliding = false;
        Physics.Movers.Remove(this);
    }

    /// <summary>What the coming simulation does to a point of the world that is fixed to it, apart from what moves its parents.</summary>
    internal Vector3 WayOf(Vector3 point) =>
        IsPlanned ? WorldOf(next).ToWorld(WorldOf(now).Inverse().ToWorld(point)) - point : Vector3.Zero;

    /// <summary>The same for the simulation that runs now, after <see cref="Go"/>, in which what it carries has still to follow.</summary>
    internal Vector3 PresentWayOf(Vector3 point) =>
        IsGliding ? WorldOf(now).ToWorld(WorldOf(before).Inverse().ToWorld(point)) - point : Vector3.Zero;

    /// <summary>The turn of the coming simulation, in the world.</summary>
    internal Quaternion Turn => IsPlanned ? WorldOf(next).Rotation * WorldOf(now).Rotation.Inverse() : Quaternion.Identity;

    /// <summary>How everything that is fixed to it moves in the coming simulation.</summary>
    internal RigidPose Motion => WorldOf(next) * WorldOf(now).Inverse();

    /// <summary>Makes the planned move; the simulation then pushes and carries.</summary>
    internal void Go()
    {
        shove?.PartPassed();
        IsGliding = IsPlanned;
        before = now;
        if (IsPlanned)
        {
            IsPlanned = false;
            now = next;
            Transform.LocalPosition = now.Position;
            Transform.LocalRotation = now.Rotation;
            shown = now;
        }
    }

    /// <summary>Shows it on its way between the last two steps, as free bodies are shown.</summary>
    internal void Show(float fraction)
    {
        if (IsGliding)
        {
            shown = MoverPose.Lerp(before, now, fraction);
            Transform.ShowLocalPose(shown.Position, shown.Rotation);
        }
    }

    /// <summary>Steps see it where it is. What code wrote meanwhile is a jump to there.</summary>
    internal void Settle()
    {
        if (MoverPose.Of(Transform) != shown)
        {
            IsGliding = false;
            before = now = shown = MoverPose.Of(Transform);
        }
        else if (shown != now)
        {
            shown = now;
            Transform.ShowLocalPose(now.Position, now.Rotation);
        }
    }

    /// <summary>So many metres farther on its way than this.</summary>
    private MoverPose Beyond(in MoverPose wanted, float metres)
    {
        float way = Vector3.Distance(now.Position, wanted.Position)
            + (Rotation.Angle(now.Rotation, wanted.Rotation) * Maths.DegreesToRadians);
        return way > 1e-6f ? MoverPose.Lerp(now, wanted, (metres < 0f ? 0f : 1f) + (metres / way)) : wanted;
    }

    private RigidPose WorldOf(in MoverPose local) => Transform.Parent is { } parent
        ? new RigidPose(parent.ToWorldPoint(local.Position), Rotation.Normalize(parent.Rotation * local.Rotation))
        : new RigidPose(local.Position, local.Rotation);
}
