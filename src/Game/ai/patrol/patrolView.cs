/*
 * Keeps a set of lines on the posts of the routes in a scene. Update finds the routes, has add
 * make the lines for each route it meets for the first time, then drops ways that lost an end or
 * their line and moves the rest to where their posts are now. A pole is stored as a way from a
 * post to itself, which is how Update tells it from a way between two.
 */
namespace Tarnwick.Game;

/// <summary>Draws the rounds of guards into the level, for who builds it: a pole at each post, and ways that thin out ahead.</summary>
public sealed class patrolView(Scene scene)
{
    private static readonly Colour RoundColour = new(1f, 0.7f, 0.1f, 0.85f);
    private static readonly Vector3 Pole = new(0f, 1.2f, 0f);
    private static readonly Vector3 Lift = new(0f, 0.3f, 0f);

    private readonly List<AIWayPointPatrol> routes = [];
    private readonly HashSet<AIWayPointPatrol> shown = [];
    private readonly List<(Transform From, Transform To, LineRenderer Line)> drawn = [];

    /// <summary>Each frame: posts may stand on a ferry, and come with the next level.</summary>
    public void Update()
    {
        routes.Clear();
        scene.FindAll(routes);
        foreach (AIWayPointPatrol route in routes)
        {
            if (shown.Add(route))
            {
                route.patrolList.ForEach(add);
            }
        }

        // Must come before the loop, which reads the positions of both ends.
        drawn.RemoveAll(static way => !way.From.IsAlive() || !way.To.IsAlive() || !way.Line.IsAlive());
        foreach ((Transform from, Transform to, LineRenderer line) in drawn)
        {
            bool isPost = from == to;
            line.SetPoint(0, isPost ? from.Position : from.Position + Lift);
            line.SetPoint(1, to.Position + (isPost ? Pole : Lift));
        }
    }

    private void add(AIWayPointPatrol.patrolElementInfo round)
    {
        List<Transform> posts = round.wayPoints.FindAll(static post => post.IsAlive());
        for (int i = 0; i < posts.Count; i++)
        {
            add(posts[i], posts[i], 0.12f, 0.12f);
            // A lone post would lead to itself, as (0 + 1) % 1 is 0, and get a second pole.
            if (posts.Count > 1)
            {
                // The remainder closes the round: of three posts, the last leads to (2 + 1) % 3,
                // the first.
                add(posts[i], posts[(i + 1) % posts.Count], 0.3f, 0.04f);
            }
        }
    }

    private void add(Transform from, Transform to, float startWidth, float endWidth)
    {
        LineRenderer line = scene.Create("Round").Add<LineRenderer>();
        line.Material = new Material(Shader.UnlitTransparent);
        line.CastsShadow = false;
        (line.StartColour, line.EndColour) = (RoundColour, RoundColour);
        (line.StartWidth, line.EndWidth, line.PointCount) = (startWidth, endWidth, 2);
        drawn.Add((from, to, line));
    }
}
