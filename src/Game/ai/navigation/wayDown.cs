namespace Tarnwick.Game;

/// <summary>
/// Whoever stands where no way leads from, such as on a rock on which he got out of a car, steps or jumps down. Whoever has his post up
/// there stays, unless he follows somebody.
/// </summary>
public sealed class wayDown : ComponentPart<AINavMesh>
{
    private const double SecondsBetweenLooks = 0.5;

    /// <summary>Seconds after which he tries it elsewhere.</summary>
    private const double LongestStep = 2;

    /// <summary>Metres: less is a stair, and more would hurt.</summary>
    private const float Lowest = 0.4f;
    private const float Deepest = 4f;

    /// <summary>Metres to the edge at most, and between two looks down.</summary>
    private const float Reach = 4f;
    private const float Step = 0.5f;

    private const float KneeHeight = 0.7f;
    private const float Width = 0.25f;

    private static readonly float[] Turns = [0f, 40f, -40f, 80f, -80f, 120f, -120f, 180f];

    private readonly NavigationPath way = new();
    private Vector3 direction;
    private float height;
    private double nextLook;
    private double stepsUntil = double.NegativeInfinity;

    /// <summary>Where to go now; zero where he needs no other way than the one that he has.</summary>
    internal Vector3 find(NavigationAgent agent)
    {
        Vector3 up = Transform.Up;
        if (Time.Now < stepsUntil && height - Vector3.Dot(Transform.Position, up) < Lowest)
        {
            return direction;
        }

        stepsUntil = double.NegativeInfinity;
        if (agent.Path.Status != PathStatus.Complete && Time.Now > nextLook && Owner.onGround)
        {
            nextLook = Time.Now + SecondsBetweenLooks;
            Vector3 ahead = (Owner.plan.destination - Transform.Position).OnPlane(up).Normalized();
            if (mayLeave(agent) && findEdge(agent, ahead, up) is { } edge)
            {
                (direction, height, stepsUntil) = (edge, Vector3.Dot(Transform.Position, up), Time.Now + LongestStep);
                return direction;
            }
        }

        return Vector3.Zero;
    }

    private bool mayLeave(NavigationAgent agent) => Owner.orders.partner.IsAlive()
        || (Object.Get<findObjectivesSystem>() is { Enabled: true } brain && !leads(agent, Transform.Position, brain.comeback.postPlace));

    private Vector3? findEdge(NavigationAgent agent, Vector3 ahead, Vector3 up)
    {
        Vector3 knee = Transform.Position + (up * KneeHeight);
        foreach (float turn in Turns)
        {
            Vector3 aside = Rotation.AngleAxis(turn, up).Rotate(ahead);
            float free = Physics.LookWide(knee, Width, aside, out RayHit wall, Reach, Owner.steering.dynamicObstacleLayer)
                ? wall.Distance : Reach;
            for (float distance = Step; distance < free; distance += Step)
            {
                if (Physics.Look(knee + (aside * distance), -up, out RayHit below, KneeHeight + Deepest)
                    && below.Distance > KneeHeight + Lowest && agent.FindNearest(below.Point, Step, out Vector3 ground)
                    && leads(agent, ground, Owner.plan.destination))
                {
                    return aside;
                }
            }
        }

        return null;
    }

    private bool leads(NavigationAgent agent, Vector3 from, Vector3 to) =>
        Scene.Navigation.FindPath(from, to, way, agent.Areas, Transform.Up) && way.Status == PathStatus.Complete;
}
