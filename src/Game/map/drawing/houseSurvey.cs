/*
 * Turns a scene's walkable squares into floors, each with a height, the outlines of its rooms and
 * the walls that stand inside them. The storey heights come from how often each height occurs, and
 * each kept square then goes to the nearest storey. On each storey drawRooms shrinks the ground
 * until doorways close, and share lets the cores that are left grow back until they meet. The
 * constructor builds the plan and the islands, and draw reads both.
 */
namespace Tarnwick.Game;

/// <summary>Takes down a house, or whatever has floors and rooms: rooms end at their doors.</summary>
internal sealed class houseSurvey
{
    /// <summary>
    /// Square metres: a storey needs more than this at one height, a room at least this much.
    /// </summary>
    private const float LeastRoom = 4f;
    private const float LeastWall = 0.12f;

    /// <summary>Half of the widest door: what is narrower parts two rooms.</summary>
    private const float HalfDoor = 0.75f;
    /// <summary>
    /// Metres taken off each side before growing back: two rings of 0.2 m squares, so strips up to
    /// four squares wide vanish.
    /// </summary>
    private const float HalfWall = 0.4f;

    private readonly GroundPlan plan;
    private readonly groundIslands islands;

    public houseSurvey(Scene scene)
    {
        plan = new GroundPlan(scene, 0.2f);
        islands = new groundIslands(scene, plan, withOthers: false);
    }

    /// <summary>The floors from the lowest up.</summary>
    public List<surveyedFloor> draw()
    {
        List<float> levels = findLevels();
        List<surveyedFloor> floors = [];
        for (int i = 0; i < levels.Count; i++)
        {
            mapRaster ground = new(plan.Width, plan.Depth, plan.Cell, plan.Corner);
            for (int square = 0; square < plan.Count; square++)
            {
                if (islands.holds(square) && levelOf(plan.HeightOf(square), levels) == i)
                {
                    ground[plan.ColumnOf(square), plan.RowOf(square)] = true;
                }
            }

            // The tops of walls are no rooms, though one could balance there.
            mapRaster wide = ground.grown(-HalfWall).grown(HalfWall);
            floors.Add(new surveyedFloor(levels[i], [.. drawRooms(ground.where((x, z) => ground[x, z] && wide[x, z]))]));
        }

        floors.RemoveAll(static floor => floor.parts.Count == 0);
        return floors;
    }

    /// <summary>The heights of the storeys: of ground that lies above other ground, and below it.</summary>
    private List<float> findLevels()
    {
        SortedDictionary<int, int> counts = [];
        for (int square = 0; square < plan.Count; square++)
        {
            if (islands.holds(square))
            {
                // Quarter-metre steps gather uneven ground: 3.1 m times 4 rounds to 12, which is 3
                // m again.
                int step = (int)MathF.Round(plan.HeightOf(square) * 4f);
                counts[step] = counts.GetValueOrDefault(step) + 1;
            }
        }

        // The commonest heights, each two metres or more from the others.
        List<float> levels = [];
        // The dictionary is sorted and the ordering stable, so of two equally common heights the
        // lower comes first.
        foreach ((int step, int count) in counts.OrderByDescending(static pair => pair.Value))
        {
            if (levels.TrueForAll(level => MathF.Abs(level - (step / 4f)) >= 2f) && count * plan.Cell * plan.Cell > LeastRoom)
            {
                levels.Add(step / 4f);
            }
        }

        levels.Sort();
        return levels;
    }

    private static int levelOf(float height, List<float> levels)
    {
        int nearest = 0;
        for (int i = 1; i < levels.Count; i++)
        {
            // Strictly nearer, so a height midway stays with the lower storey: 1.5 between 0 and 3
            // gives 0.
            nearest = MathF.Abs(levels[i] - height) < MathF.Abs(levels[nearest] - height) ? i : nearest;
        }

        return nearest;
    }

    private IEnumerable<surveyedPart> drawRooms(mapRaster ground)
    {
        // A room of 3 by 3 m has 15 squares a side; four rings leave 7 by 7, about 2 square
        // metres, which passes the limit of 1.
        List<mapRaster> rooms = ground.grown(-HalfDoor).pieces(LeastRoom * 0.25f);
        if (rooms.Count == 0)
        {
            rooms = [ground];
        }

        foreach (mapRaster room in share(ground, rooms))
        {
            // The pattern also passes over a room without squares, which comes up when a storey's
            // ground is empty.
            if (room.pieces() is not [var whole, ..] || whole.area < LeastRoom)
            {
                continue;
            }

            // Filling the room and taking away all ground leaves what it encloses, such as
            // pillars; another room inside it is ground and stays out.
            mapRaster inside = whole.filled();
            yield return new surveyedPart(
                outlineTracer.trace(whole, plan.Cell * 0.75f),
                [.. outlineTracer.describe(
                    inside.where((x, z) => inside[x, z] && !ground[x, z]), mapDetail.kinds.wall, LeastWall, 0.75f, static _ => 0f)]);
        }
    }

    /// <summary>Each square of the ground goes to the room from which it is reached first.</summary>
    private static List<mapRaster> share(mapRaster ground, List<mapRaster> rooms)
    {
        int[] owners = new int[ground.width * ground.depth];
        Queue<(int X, int Z, int Room)> open = [];
        List<mapRaster> shared = [.. rooms.Select(static room => room.blank())];
        for (int room = 0; room < rooms.Count; room++)
        {
            for (int place = 0; place < owners.Length; place++)
            {
                if (rooms[room][place % ground.width, place / ground.width])
                {
                    open.Enqueue((place % ground.width, place / ground.width, room));
                }
            }
        }

        while (open.TryDequeue(out (int X, int Z, int Room) next))
        {
            // ground answers false off the raster, so owners is not indexed with a place outside.
            if (ground[next.X, next.Z] && owners[(next.Z * ground.width) + next.X] == 0)
            {
                owners[(next.Z * ground.width) + next.X] = 1;
                shared[next.Room][next.X, next.Z] = true;
                open.Enqueue((next.X + 1, next.Z, next.Room));
                open.Enqueue((next.X - 1, next.Z, next.Room));
                open.Enqueue((next.X, next.Z + 1, next.Room));
                open.Enqueue((next.X, next.Z - 1, next.Room));
            }
        }

        return shared;
    }
}
