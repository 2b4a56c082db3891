namespace Tarnwick.Game;

/// <summary>Ground on which one can walk from anywhere to anywhere, and which of it belongs on a map.</summary>
internal sealed class groundIslands
{
    private const float LeastIsland = 8f;

    private readonly GroundPlan plan;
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
        List<playerController> players = [];
        scene.FindAll(players);
        players.RemoveAll(static player => player.Object.Tag != "Player");
        for (int start = 0; start < plan.Count; start++)
        {
            if (islands[start] == GroundPlan.None)
            {
                island made = walk(start, players);
                made.isKept = made.hasPlayer || (withOthers && made.area > LeastIsland && !made.isAtEdge);
                found.Add(made);
            }
        }
    }

    public bool holds(int square) => found[islands[square]].isKept;

    private island walk(int start, List<playerController> players)
    {
        var made = new island();
        Stack<int> open = new([start]);
        islands[start] = found.Count;
        while (open.TryPop(out int square))
        {
            int x = plan.ColumnOf(square), z = plan.RowOf(square);
            made.area += plan.Cell * plan.Cell;
            made.isAtEdge |= x == 0 || z == 0 || x == plan.Width - 1 || z == plan.Depth - 1;
            foreach (playerController player in players)
            {
                Vector3 place = player.Transform.Position;
                Vector2 way = new Vector2(place.X, place.Z) - (plan.Corner + (new Vector2(x + 0.5f, z + 0.5f) * plan.Cell));
                made.hasPlayer |= way.Length() < plan.Cell && MathF.Abs(place.Y - plan.HeightOf(square)) < 0.6f;
            }

            for (int side = 0; side < 4; side++)
            {
                if (plan.Beside(square, side) is >= 0 and var beside && islands[beside] == GroundPlan.None)
                {
                    islands[beside] = found.Count;
                    open.Push(beside);
                }
            }
        }

        return made;
    }

    private sealed class island
    {
        public float area { get; set; }

        public bool isAtEdge { get; set; }

        public bool hasPlayer { get; set; }

        public bool isKept { get; set; }
    }
}
