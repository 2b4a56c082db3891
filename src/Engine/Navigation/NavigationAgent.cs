using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Plans how its object gets to a destination, and never moves it: whoever does reads <see cref="WantedVelocity"/>. It starts anew from
/// wherever the object is.
/// </summary>
[Order(-100)]
[BeginsAnew("a way is sought anew")]
public sealed class NavigationAgent : Component
{
    /// <summary>A corner counts as passed when it is this near.</summary>
    private const float Reached = 0.2f;

    /// <summary>Seconds between two looks at whether the next corner can still be walked to.</summary>
    private const float LookInterval = 0.3f;

    private const float DetourInterval = 1f;

    private const float LongestJump = 3f;

    private readonly NavigationPath path = new();
    private NavigationGround? ground;
    private Vector3 destination;
    private bool isOnTheWay;
    private bool isStale;
    private int corner;
    private double nextLook;
    private double nextDetour;
    private double linkBegan;

    /// <summary>The length of <see cref="WantedVelocity"/> on the way.</summary>
    public float Speed { get; set; } = 1f;

    /// <summary>Others keep this much room from its middle.</summary>
    public float Radius { get; set; } = 0.35f;

    /// <summary>A bit for each area that it may walk on.</summary>
    public uint Areas { get; set; } = uint.MaxValue;

    /// <summary>
    /// The layers of things round which it goes though they can move or came later: parked cars, crates, turrets, platforms. Without any it
    /// knows only what stands for good.
    /// </summary>
    public LayerMask Obstacles { get; set; }

    /// <summary>Stands still and remembers its way.</summary>
    [NotLevelData]
    public bool IsStopped { get; set; }

    /// <summary>Where to go. Setting it plans a new way in the next frame.</summary>
    [NotLevelData]
    public Vector3 Destination
    {
        get => destination;
        set
        {
            destination = value;
            isOnTheWay = isStale = true;
        }
    }

    /// <summary>Where to walk now, in the world. Zero when it has arrived, stands still or has no way.</summary>
    public Vector3 WantedVelocity { get; private set; }

    /// <summary>Metres along the way; endless while it is being planned, 0 without a destination.</summary>
    public float RemainingDistance => !isOnTheWay ? 0f : isStale ? float.PositiveInfinity : path.LengthFrom(Transform.Position, corner);

    /// <summary>The way it follows; of no corners while there is none.</summary>
    public NavigationPath Path => path;

    /// <summary>Which corner of the way is ahead; as many as it has at its end.</summary>
    public int NextCorner => Math.Min(Link == null ? corner : corner + 1, path.Corners.Count);

    /// <summary>The link at whose beginning it stands, or over which it goes, until <see cref="CompleteLink"/>; null elsewhere.</summary>
    public LinkPassage? Link { get; private set; }

    /// <summary>That of the ground on which it plans.</summary>
    private Vector3 up => ground?.Up ?? Physics.UsualUp;

    /// <summary>Forgets the destination.</summary>
    public void ResetPath()
    {
        isOnTheWay = isStale = false;
        path.Clear();
        Link = null;
        WantedVelocity = Vector3.Zero;
    }

    /// <summary>Sets the destination and plans at once. False if there is no way, not even part of one.</summary>
    public bool GoTo(Vector3 position)
    {
        Destination = position;
        if (Link == null)
        {
            Plan();
        }

        return path.Status != PathStatus.Invalid;
    }

    /// <summary>The way to a place, without going there.</summary>
    public bool FindPath(Vector3 to, NavigationPath found) =>
        Scene.Navigation.Decks.Find(this, to, found)
        || Scene.Navigation.FindPath(Transform.Position, to, found, Areas, Physics.UpOf(Object));

    /// <summary>The place nearest to a point on which it could walk, as it stands now.</summary>
    public bool FindNearest(Vector3 point, float reach, out Vector3 position) =>
        Scene.Navigation.FindNearest(point, reach, out position, Areas, Physics.UpOf(Object));

    /// <summary>Whether one of its <see cref="Obstacles"/> moves nearby, for which no way can be planned.</summary>
    public bool SeesMotion(float reach) => Scene.Navigation.Loose.AnyMoves(Transform.Position, reach, Obstacles);

    /// <summary>Whether what a look met is such a thing, and no wall, door or walker.</summary>
    public static bool IsMovingObstacle(in RayHit hit) => LooseThings.Moves(hit.Collider, hit.Point);

    /// <summary>The jump is over. An agent that stands at the far end notices by itself.</summary>
    public void CompleteLink()
    {
        if (Link != null)
        {
            Link = null;
            corner++;
        }
    }

    protected internal override void OnEnable() => Scene.Navigation.Agents.Add(this);

    protected internal override void OnDisable()
    {
        Scene.Navigation.Agents.Remove(this);
        WantedVelocity = Vector3.Zero;
    }

    protected internal override void OnFrame()
    {
        if (!isOnTheWay || IsStopped)
        {
            WantedVelocity = Vector3.Zero;
            return;
        }

        if (isStale && Link == null)
        {
            Plan();
        }

        if (Link == null && Time.Now > nextLook)
        {
            LookAhead();
        }

        path.Move();
        WantedVelocity = path.Corners.Count == 0 ? Vector3.Zero : Follow();
    }

    private void Plan()
    {
        ground = Scene.Navigation.GroundOf(Physics.UpOf(Object));
        isStale = ground?.Mesh == null;
        path.Clear();
        if (Scene.Navigation.Decks.Find(this, destination, path))
        {
            isStale = false;
        }
        else if (ground != null && !Scene.Navigation.Decks.FindOverShore(this, ground, destination, path)
            && !Scene.Navigation.Decks.IsCutOff(this, ground))
        {
            ground.FindPath(Transform.Position, destination, path, Areas, Obstacles);
        }

        corner = 1;
        nextLook = Time.Now + LookInterval;
    }

    /// <summary>Whoever was pushed round a corner finds a new way, and whoever sees something in his way.</summary>
    private void LookAhead()
    {
        nextLook = Time.Now + LookInterval;
        if (corner >= path.Corners.Count || ground == null)
        {
            return;
        }

        Vector3 next = Maths.MoveTowards(path.Corners[corner], Transform.Position, Reached);
        if (path.IsOnDeck || !ground.IsStraightWay(Transform.Position, next, Areas))
        {
            Plan();
        }
        else if (Time.Now > nextDetour && ground.IsInTheWay(Transform.Position, next, Areas, Obstacles))
        {
            // Where there is no way past, asking again and again helps nobody.
            nextDetour = Time.Now + DetourInterval;
            Plan();
        }
    }

    private Vector3 Follow()
    {
        Vector3 position = Transform.Position;
        if (Link is { Link: { IsRide: true } ride } && ride.IsAlive())
        {
            return Vector3.Zero;
        }

        if (Link is { } link && Flat(link.End - position).Length() < Flat(link.Start - position).Length() * 0.25f)
        {
            CompleteLink();
        }
        else if (Link != null && Time.Now > linkBegan + LongestJump)
        {
            // It fell short: on from where it landed.
            Link = null;
            Plan();
        }

        while (Link == null && corner < path.Corners.Count && IsPassed(position))
        {
            if (path.LinkFrom(corner) is { } ahead)
            {
                Link = new LinkPassage(ahead, path.Corners[corner], path.Corners[corner + 1]);
                linkBegan = Time.Now;
            }

            corner++;
        }

        if (corner >= path.Corners.Count)
        {
            return Vector3.Zero;
        }

        Vector3 next = path.Corners[corner], way = Flat(next - position).Normalized();
        return (Link == null ? CrowdManners.Mind(this, way, next, up, Scene.Navigation.Agents) : way) * Speed;
    }

    private bool IsPassed(Vector3 position) => Flat(path.Corners[corner] - position).Length() < Reached;

    private Vector3 Flat(Vector3 way) => way.OnPlane(up);
}
