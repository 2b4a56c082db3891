/*
 * Turns a level into floors made of outlined parts with details to print, in one of two ways. Both
 * begin with findIslands, which groups the plan's squares into connected ground, and with the
 * choice of islands to keep. Without a landscape, draw splits the kept squares by storey height,
 * and drawRooms and share cut each storey into rooms. With one, drawCountry makes a single floor
 * with contours, water, ways, terraces, walls and trees. Drawing searches the scene again and
 * casts rays into it, so the scene must still match the plan built in the constructor.
 */
namespace Tarnwick.Game;

/// <summary>Takes down what a level looks like from above, from its own ground and walls.</summary>
internal sealed class mapSurvey
{
    private const float LeastRoom = 4f;
    private const float LeastWall = 0.12f;

    /// <summary>Half of the widest door: what is narrower parts two rooms.</summary>
    private const float HalfDoor = 0.75f;

    private const float HalfWall = 0.4f;

    /// <summary>Whatever reaches higher above the ground is no place for people, but a wall at the end of the world.</summary>
    private const float HighestRoof = 14f;

    private readonly Scene scene;
    private readonly GroundPlan plan;
    private readonly Landscape? land;

    public mapSurvey(Scene scene)
    {
        this.scene = scene;
        land = mapRelief.find(scene);
        // The landscape has to be looked up first, as it decides the size of the squares: 0.4 m
        // needs a quarter of the squares that 0.2 m would.
        plan = new GroundPlan(scene, land == null ? 0.2f : 0.4f);
    }

    /// <summary>The floors from the lowest up.</summary>
    public List<surveyedFloor> draw()
    {
        // The number of an island is also its index in found and isKept.
        int[] islands = findIslands(out List<island> found);
        // Ground with a player on it is kept. In a landscape other islands stay too if they are
        // larger than 8 square metres, 50 squares of 0.4 m, and don't touch the border of the
        // plan.
        bool[] isKept = [.. found.Select(island => island.hasPlayer || (land != null && island.area > 8f && !island.isAtEdge))];
        if (land is { } hills)
        {
            return [drawCountry(hills, islands, isKept)];
        }

        List<float> levels = findLevels(islands, isKept);
        List<surveyedFloor> floors = [];
        for (int i = 0; i < levels.Count; i++)
        {
            mapRaster ground = blank();
            for (int square = 0; square < plan.Count; square++)
            {
                // Height decides the storey, not the island, so one island that stairs hold
                // together can appear on several floors.
                if (isKept[islands[square]] && levelOf(plan.HeightOf(square), levels) == i)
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

    private mapRaster blank() => new(plan.Width, plan.Depth, plan.Cell, plan.Corner);

    /// <summary>Ground on which one can walk from anywhere to anywhere.</summary>
    private int[] findIslands(out List<island> found)
    {
        List<playerController> players = [];
        scene.FindAll(players);
        players.RemoveAll(static player => player.Object.Tag != "Player");
        int[] islands = new int[plan.Count];
        Array.Fill(islands, GroundPlan.None);
        found = [];
        Stack<int> open = [];
        // Floods from each square that has no number yet, so afterwards None is left nowhere and
        // callers can use the numbers as indices unchecked.
        for (int start = 0; start < plan.Count; start++)
        {
            if (islands[start] != GroundPlan.None)
            {
                continue;
            }

            var made = new island();
            // The count before the island is added is the index it will get.
            islands[start] = found.Count;
            open.Push(start);
            while (open.TryPop(out int square))
            {
                int x = plan.ColumnOf(square), z = plan.RowOf(square);
                made.area += plan.Cell * plan.Cell;
                made.isAtEdge |= x == 0 || z == 0 || x == plan.Width - 1 || z == plan.Depth - 1;
                foreach (playerController player in players)
                {
                    Vector3 place = player.Transform.Position;
                    Vector2 way = new Vector2(place.X, place.Z) - (plan.Corner + (new Vector2(x + 0.5f, z + 0.5f) * plan.Cell));
                    // A place is at most 0.71 cells from the middle of its square, so a reach of
                    // one cell surely takes in the square underfoot. The height keeps out ground
                    // on the storeys above and below.
                    made.hasPlayer |= way.Length() < plan.Cell && MathF.Abs(place.Y - plan.HeightOf(square)) < 0.6f;
                }

                for (int side = 0; side < 4; side++)
                {
                    if (plan.Beside(square, side) is >= 0 and var beside && islands[beside] == GroundPlan.None)
                    {
                        // Numbered when pushed, not when popped, so no square is pushed twice and
                        // area counts each one once.
                        islands[beside] = found.Count;
                        open.Push(beside);
                    }
                }
            }

            found.Add(made);
        }

        return islands;
    }

    /// <summary>The heights of the storeys: of ground that lies above other ground, and below it.</summary>
    private List<float> findLevels(int[] islands, bool[] isKept)
    {
        SortedDictionary<int, int> counts = [];
        for (int square = 0; square < plan.Count; square++)
        {
            if (isKept[islands[square]])
            {
                int step = (int)MathF.Round(plan.HeightOf(square) * 4f);
                counts[step] = counts.GetValueOrDefault(step) + 1;
            }
        }

        // The commonest heights, each two metres or more from the others.
        List<float> levels = [];
        foreach ((int step, int count) in counts.OrderByDescending(static pair => pair.Value))
        {
            // With 3000 squares at 0 m, 900 at 3 m and 400 at 1 m, the levels are 0 and 3, as 1 is
            // too near to 0. With 0.2 m squares a height needs more than 100 of them.
            if (levels.TrueForAll(level => MathF.Abs(level - (step / 4f)) >= 2f) && count * plan.Cell * plan.Cell > LeastRoom)
            {
                levels.Add(step / 4f);
            }
        }

        levels.Sort();
        return levels;
    }

    /// <summary>
    /// Takes the nearest level however far off it is, so stairs are split halfway between two
    /// storeys. An empty list gives 0, which is then no valid index; draw asks only while it goes
    /// through the levels.
    /// </summary>
    private static int levelOf(float height, List<float> levels)
    {
        int nearest = 0;
        for (int i = 1; i < levels.Count; i++)
        {
            nearest = MathF.Abs(levels[i] - height) < MathF.Abs(levels[nearest] - height) ? i : nearest;
        }

        return nearest;
    }

    private IEnumerable<surveyedPart> drawRooms(mapRaster ground)
    {
        // With 0.2 m squares, 0.75 m rounds to four rings. A passage up to eight squares wide
        // closes, and the rooms at its ends come apart.
        List<mapRaster> rooms = ground.grown(-HalfDoor).pieces();
        // Ground around a smaller core goes to whichever room reaches it first, or to none if no
        // room does.
        rooms.RemoveAll(static room => room.area < LeastRoom * 0.25f);
        if (rooms.Count == 0)
        {
            // Where everything is too narrow for a core, the whole ground serves as the one seed.
            rooms = [ground];
        }

        foreach (mapRaster room in share(ground, rooms))
        {
            // What grows from a core hangs together, but the whole ground used as a seed may not;
            // its largest piece, which comes first, is taken.
            mapRaster whole = room.pieces()[0];
            if (whole.area < LeastRoom)
            {
                continue;
            }

            // The tops of narrow walls have already been taken out of ground, so they show up as
            // walls here where the room surrounds them.
            mapRaster inside = whole.filled();
            yield return new surveyedPart(
                outlineTracer.trace(whole, plan.Cell * 0.75f), [.. outline(inside.where((x, z) => inside[x, z] && !ground[x, z]), mapDetail.kinds.wall, LeastWall, 0.75f, static _ => 0f)]);
        }
    }

    /// <summary>Each square of the ground goes to the room from which it is reached first.</summary>
    private static List<mapRaster> share(mapRaster ground, List<mapRaster> rooms)
    {
        // Holds 1 for a square that is taken; whose it is stands in shared.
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

        // All cores are queued before the first step, and the queue keeps the order of steps, so
        // rooms meet about midway in a passage. At equal distance the earlier room wins, which is
        // the larger one.
        while (open.TryDequeue(out (int X, int Z, int Room) next))
        {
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

    private surveyedFloor drawCountry(Landscape hills, int[] islands, bool[] isKept)
    {
        mapRaster ground = blank(), built = blank(), end = blank();
        for (int square = 0; square < plan.Count; square++)
        {
            if (isKept[islands[square]])
            {
                int x = plan.ColumnOf(square), z = plan.RowOf(square);
                // Measured from the land, not from zero, so a hilltop isn't taken for something
                // built, while a platform 1 m above a slope is.
                float above = plan.HeightOf(square) - heightAt(hills, ground.middleOf(x, z));
                if (above < HighestRoof)
                {
                    ground[x, z] = true;
                    built[x, z] = above > 0.35f;
                }
                else
                {
                    end[x, z] = true;
                }
            }
        }

        // Cliffs and woods part the ground that one can walk on, but not the country.
        mapRaster country = ground.grown(3f).filled().grown(-2.4f);
        // Eight rings out and six back have left the country 0.8 m wider than its ground. Squares
        // at the end of the world are cut off, and the largest piece is kept; the last filling
        // brings back those that it surrounds.
        country = country.where((x, z) => country[x, z] && !end[x, z]).pieces()[0].filled();
        List<mapDetail> details = [.. lines(hills, country)];
        // Steep slopes can't be walked on either, but there the ray meets the landscape, so they
        // don't become walls.
        mapRaster barred = country.where((x, z) => country[x, z] && !ground[x, z] && isWall(country.middleOf(x, z)));
        details.AddRange(outline(built.where((x, z) => built[x, z] && country[x, z]), mapDetail.kinds.terrace, 1.5f, 0.9f, topOf));
        details.AddRange(outline(barred, mapDetail.kinds.wall, 0.6f, 0.9f, topOf));
        // Trees that stand up to about 3 m beyond the border are printed too.
        details.AddRange(trees(country.grown(3f)));
        // This tolerance is in metres, while outline takes its own in squares.
        return new surveyedFloor(0f, [new surveyedPart(outlineTracer.trace(country, 0.5f), details)]);
    }

    private static float heightAt(Landscape hills, Vector2 place) => mapRelief.heightAt(hills, place.X, place.Y);

    /// <summary>Whether something built stands there, and not just steep ground.</summary>
    private bool isWall(Vector2 place) => findTop(place) is { } hit && Landscape.Of(hit.Object) == null;

    /// <summary>How high what stands there reaches, in the middle of its squares.</summary>
    private float topOf(mapRaster piece)
    {
        List<float> heights = [];
        for (int place = 0; place < piece.width * piece.depth; place++)
        {
            int x = place % piece.width, z = place / piece.width;
            if (piece[x, z] && findTop(piece.middleOf(x, z)) is { } hit)
            {
                heights.Add(hit.Point.Y);
            }
        }

        heights.Sort();
        // The middle height keeps a single mast from raising the whole piece: of 1, 1.2, 2 and 5
        // it takes index 2, which is 2. These are heights in the world, not above the ground.
        return heights.Count > 0 ? heights[heights.Count / 2] : 0f;
    }

    /// <summary>
    /// The ray starts at a height of 300, so what lies wholly above that isn't seen. Null means
    /// that nothing was hit.
    /// </summary>
    private RayHit? findTop(Vector2 place) =>
        scene.Physics.RayCast(new Vector3(place.X, 300f, place.Y), Vector3.Down, out RayHit hit) ? hit : null;

    private IEnumerable<mapDetail> lines(Landscape hills, mapRaster country)
    {
        const float Between = 1.5f;
        // Heights are sampled every 1.2 m, three squares of 0.4 m. The cast cuts off a remainder
        // narrower than that at the far sides.
        mapRaster coarse = new((int)(country.width * country.cell / 1.2f), (int)(country.depth * country.cell / 1.2f), 1.2f, country.corner);
        coarse = coarse.where((x, z) => country.holds(coarse.middleOf(x, z)));
        // Runs from -6 to 58.5 m. The added centimetre keeps flat ground at exactly 0 or 1.5 m
        // from lying on a line.
        for (float level = -6f; level < 60f; level += Between)
        {
            foreach (List<Vector2> line in contourLines.draw(coarse, place => heightAt(hills, place), level + 0.01f))
            {
                // Counted before simplifying, so a long straight line isn't lost for having few
                // points afterwards.
                if (line.Count > 6)
                {
                    yield return new mapDetail { kind = mapDetail.kinds.contour, points = outlineTracer.simplify(line, 0.25f) };
                }
            }
        }

        foreach (MeshRenderer water in findWater())
        {
            Bounds bounds = water.Bounds;
            // The Y of a place on the map is Z in the world. Within the bounds of the water,
            // squares are wet where the land is lower than its surface, so the shore follows the
            // land and not the edge of the mesh.
            mapRaster wet = country.where((x, z) => country.middleOf(x, z) is var place && country[x, z] && place.X > bounds.Min.X && place.X < bounds.Max.X
                && place.Y > bounds.Min.Z && place.Y < bounds.Max.Z && heightAt(hills, place) < bounds.Max.Y);
            foreach (mapDetail detail in outline(wet, mapDetail.kinds.water, 4f, 1f, _ => bounds.Max.Y))
            {
                yield return detail;
            }
        }

        foreach (Landscape.Way way in hills.Ways)
        {
            // Ways are given in the landscape's own space and have to be brought into the world.
            // They aren't cut at the border of the country.
            yield return new mapDetail
            {
                kind = mapDetail.kinds.way,
                width = way.Width,
                points = outlineTracer.simplify([.. Landscape.CourseOf(way).Select(point => hills.Transform.ToWorldPoint(point)).Select(static point => new Vector2(point.X, point.Z))], 0.15f),
            };
        }
    }

    private List<MeshRenderer> findWater()
    {
        List<MeshRenderer> found = [];
        scene.FindAll(found);
        return found.FindAll(static renderer => renderer.Material.Shader == Shader.Water);
    }

    /// <summary>All that was strewn and is higher than a man.</summary>
    private IEnumerable<mapDetail> trees(mapRaster country)
    {
        List<Scatter> woods = [];
        scene.FindAll(woods);
        Dictionary<float, mapDetail> bySize = [];
        foreach (Transform tree in woods.SelectMany(static wood => wood.Transform.ChildList))
        {
            List<Renderer> renderers = [];
            tree.Object.GetInChildren(renderers);
            Vector2 place = new(tree.Position.X, tree.Position.Z);
            // The merging below starts from the first renderer, so a child without one has to be
            // left out before.
            if (renderers.Count == 0 || !country.holds(place))
            {
                continue;
            }

            Bounds bounds = renderers.Skip(1).Aggregate(renderers[0].Bounds, static (all, one) => all.Including(one.Bounds));
            if (bounds.Size.Y > 2.5f)
            {
                // Rounding to whole metres first leaves few widths, so many trees share one
                // detail: 3.3 m across becomes 3 and then 2.1, and 9 m becomes 6.3, held at 4.2.
                float width = Maths.Clamp(MathF.Round(MathF.Max(bounds.Size.X, bounds.Size.Z)) * 0.7f, 1.4f, 4.2f);
                if (!bySize.TryGetValue(width, out mapDetail? detail))
                {
                    bySize.Add(width, detail = new mapDetail { kind = mapDetail.kinds.tree, width = width });
                }

                // These points are the places of single trees, not an outline.
                detail.points.Add(place);
            }
        }

        return bySize.Values;
    }

    private static IEnumerable<mapDetail> outline(mapRaster squares, mapDetail.kinds kind, float leastArea, float tolerance, Func<mapRaster, float> findHeight)
    {
        foreach (mapRaster piece in squares.pieces())
        {
            // A trace may shrink to two points, which enclose nothing: the other corners of a
            // single square are 0.71 squares from its diagonal, within a tolerance of 0.9.
            if (piece.area >= leastArea && outlineTracer.trace(piece, squares.cell * tolerance) is { Count: > 2 } points)
            {
                yield return new mapDetail { kind = kind, points = points, height = findHeight(piece) };
            }
        }
    }

    /// <summary>
    /// The height is that of the storey in the world; open country has 0.
    /// </summary>
    internal sealed record surveyedFloor(float height, List<surveyedPart> parts);

    /// <summary>
    /// The outline is the outer edge alone; walls that the part surrounds are among the details.
    /// </summary>
    internal sealed record surveyedPart(List<Vector2> outline, List<mapDetail> details);

    /// <summary>
    /// What findIslands gathers while it floods, for draw to choose by.
    /// </summary>
    private sealed class island
    {
        public float area { get; set; }

        public bool isAtEdge { get; set; }

        public bool hasPlayer { get; set; }
    }
}
