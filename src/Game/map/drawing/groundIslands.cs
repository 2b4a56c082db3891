/*
 * Splits the squares of a ground plan into connected islands and decides which of them count. The
 * constructor does all the work: it floods from each square that has no island yet through walk,
 * which also notes area, edge, players and targets, and then judges the result. Afterwards holds
 * only looks up the verdict for a square.
 */
namespace Tarnwick.Game;

/// <summary>Ground on which one can walk from anywhere to anywhere, and which of it belongs on a map.</summary>
internal sealed class groundIslands
{
    private const float LeastIsland = 8f;

    /// <summary>Metres below a place at which the ground still belongs to it.</summary>
    private const float Below = 1.5f;

    private readonly GroundPlan plan;
    /// <summary>
    /// For each square the index of its island in found. The constructor leaves none at
    /// GroundPlan.None, which holds relies on.
    /// </summary>
    private readonly int[] islands;
    private readonly List<island> found = [];

    /// <param name="scene">Where players walk.</param>
    /// <param name="plan">The level's ground.</param>
    /// <param name="withOthers">Also what players reach by leaps and cables, if it doesn't lead out of the world.</param>
    public groundIslands(Scene scene, GroundPlan plan, bool withOthers)
    {
        this.plan = plan;
        islands = new int[plan.Count];
        Array.Fill(islands, GroundPlan.None);
        List<Vector3> players = [.. findAll<playerController>(scene).Where(static who => who.Object.Tag == "Player")
            .Select(static who => who.Transform.Position)];

        // Plates, pads and checkpoints lead to ground that nobody reaches on foot.
        List<Vector3> others = [.. findAll<jumpPlatform>(scene).Select(static plate => plate.targetPosition.OrNull())
            .Concat(findAll<teleportationPlatform>(scene).Select(static pad => pad.platformToMove.OrNull()))
            .Concat(findAll<checkpointElement>(scene).Select(static place => place.Transform))
            .OfType<Transform>().Select(static place => place.Position)];
        for (int start = 0; start < plan.Count; start++)
        {
            if (islands[start] == GroundPlan.None)
            {
                island made = walk(start, players, others);
                // A player's island is kept however small it is. Others need more than 8 square
                // metres, about 50 squares at a cell of 0.4, and must either contain a target or,
                // if withOthers is set, not touch the edge of the plan.
                made.isKept = made.hasPlayer || (made.area > LeastIsland && (made.isReached || (withOthers && !made.isAtEdge)));
                found.Add(made);
            }
        }
    }

    public bool holds(int square) => found[islands[square]].isKept;

    private static List<T> findAll<T>(Scene scene)
        where T : Component
    {
        List<T> all = [];
        scene.FindAll(all);
        return all;
    }

    /// <summary>
    /// Floods the island that contains start. Its number is found.Count, so the caller has to add
    /// the result to found before the next walk.
    /// </summary>
    private island walk(int start, List<Vector3> players, List<Vector3> others)
    {
        var made = new island();
        Stack<int> open = new([start]);
        islands[start] = found.Count;
        while (open.TryPop(out int square))
        {
            int x = plan.ColumnOf(square), z = plan.RowOf(square);
            made.area += plan.Cell * plan.Cell;
            made.isAtEdge |= x == 0 || z == 0 || x == plan.Width - 1 || z == plan.Depth - 1;
            Vector3 middle = new(plan.Corner.X + ((x + 0.5f) * plan.Cell), plan.HeightOf(square), plan.Corner.Y + ((z + 0.5f) * plan.Cell));
            made.hasPlayer |= players.Exists(place => standsOn(place, middle, 0.6f));
            made.isReached |= others.Exists(place => standsOn(place, middle, Below));
            for (int side = 0; side < 4; side++)
            {
                if (plan.Beside(square, side) is >= 0 and var beside && islands[beside] == GroundPlan.None)
                {
                    // Marked when pushed, not when taken out, so that a square with several
                    // neighbours enters the stack once and its area is counted once.
                    islands[beside] = found.Count;
                    open.Push(beside);
                }
            }
        }

        return made;
    }

    /// <summary>
    /// Sideways the place must be less than one cell from the square's middle, so several squares
    /// may match. It may lie up to 0.6 below the ground, and above it by less than the given limit:
    /// a target 1 metre up still counts with 1.5, a player with 0.6 doesn't.
    /// </summary>
    private bool standsOn(Vector3 place, Vector3 ground, float below) =>
        new Vector2(place.X - ground.X, place.Z - ground.Z).Length() < plan.Cell
        && place.Y - ground.Y is var height && height > -0.6f && height < below;

    /// <summary>
    /// What walk learns about one island; isKept is set only afterwards, from the other values.
    /// </summary>
    private sealed class island
    {
        public float area { get; set; }

        public bool isAtEdge { get; set; }

        public bool hasPlayer { get; set; }

        public bool isReached { get; set; }

        public bool isKept { get; set; }
    }
}
