namespace Tarnwick.Game;

/// <summary>Takes down open country: its hills, waters, ways and woods, and what was built there.</summary>
internal sealed class countrySurvey
{
    /// <summary>Whatever reaches higher above the ground is no place for people, but a wall at the end of the world.</summary>
    private const float HighestRoof = 14f;

    /// <summary>Notches and spikes of the country's outline that are narrower than twice this are left out.</summary>
    private const float Roughness = 10f;

    /// <summary>Square metres of a rock in the sea, or of ground beyond a pit, that the map shows.</summary>
    private const float LeastOther = 12f;
    private const int MostOthers = 12;

    /// <summary>Squares around all ground, into which it can grow.</summary>
    private const int Margin = 32;

    private readonly Scene scene;
    private readonly Landscape hills;
    private readonly GroundPlan plan;
    private readonly groundIslands islands;
    private readonly List<Bounds> waters = [];

    public countrySurvey(Scene scene, Landscape hills)
    {
        this.scene = scene;
        this.hills = hills;
        plan = new GroundPlan(scene, 0.4f);
        islands = new groundIslands(scene, plan, withOthers: true);
        List<MeshRenderer> renderers = [];
        scene.FindAll(renderers);
        waters.AddRange(renderers.Where(static renderer => renderer.Material.Shader == Shader.Water).Select(static water => water.Bounds));
    }

    /// <summary>All of it on one floor.</summary>
    public List<surveyedFloor> draw()
    {
        mapRaster ground = new(plan.Width + (2 * Margin), plan.Depth + (2 * Margin), plan.Cell,
            plan.Corner - new Vector2(Margin * plan.Cell)), built = ground.blank(), end = ground.blank();
        for (int square = 0; square < plan.Count; square++)
        {
            int x = plan.ColumnOf(square) + Margin, z = plan.RowOf(square) + Margin;
            if (islands.holds(square) && !isOpenSea(ground.middleOf(x, z), plan.HeightOf(square)))
            {
                float above = plan.HeightOf(square) - heightAt(ground.middleOf(x, z));
                if (above < HighestRoof)
                {
                    ground[x, z] = true;
                    built[x, z] = above > 0.35f && !isUnderWater(ground.middleOf(x, z), plan.HeightOf(square));
                }
                else
                {
                    end[x, z] |= reachesAbove(ground.middleOf(x, z), HighestRoof);
                }
            }
        }

        // Cliffs and woods part the ground that one can walk on, but not the country. What lies beyond a pit or in the sea is a part of its
        // own.
        mapRaster country = ground.grown(3f).filled().grown(-2.4f);
        if (country.where((x, z) => country[x, z] && !end[x, z]).pieces() is not [var largest, .. var others])
        {
            return [];
        }

        // Nor has it a notch and a spike for each ledge at its end. A small island would be nothing but that.
        country = largest.filled();
        country = country.grown(Roughness).grown(-Roughness).filled().grown(-Roughness).grown(Roughness).pieces() is [var smooth, ..]
            ? smooth : country;
        return
        [
            new surveyedFloor(0f,
            [
                describe(country, ground, built, drawWays()),
                .. others.Take(MostOthers).Where(static other => other.area >= LeastOther)
                    .Select(other => other.filled().cropped(Margin)).Where(other => !other.overlaps(country))
                    .Select(other => describe(other, ground.on(other), built.on(other), [])),
            ]),
        ];
    }

    /// <summary>What comes later is printed over the rest: walls and trees over ways.</summary>
    private surveyedPart describe(mapRaster country, mapRaster ground, mapRaster built, IEnumerable<mapDetail> ways)
    {
        List<mapDetail> details = [.. drawHeights(country), .. drawWater(country), .. ways];
        mapRaster barred = country.where((x, z) => country[x, z] && !ground[x, z] && isWall(country.middleOf(x, z)));
        details.AddRange(
            outlineTracer.describe(built.where((x, z) => built[x, z] && country[x, z]), mapDetail.kinds.terrace, 1.5f, 0.9f, topOf));
        details.AddRange(outlineTracer.describe(barred, mapDetail.kinds.wall, 0.6f, 0.9f, topOf));
        details.AddRange(drawTrees(country.grown(3f)));
        return new surveyedPart(outlineTracer.trace(country, 0.5f), details);
    }

    private float heightAt(Vector2 place) => mapRelief.heightAt(hills, place.X, place.Y);

    /// <summary>Whether something built stands there, and not just steep ground, water or what lies below it.</summary>
    private bool isWall(Vector2 place) =>
        findTop(place) is { } hit && Landscape.Of(hit.Object) == null && !isUnderWater(place, hit.Point.Y - 0.1f);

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
        return heights.Count > 0 ? heights[heights.Count / 2] : 0f;
    }

    private bool reachesAbove(Vector2 place, float height) => findTop(place) is { } hit && hit.Point.Y - heightAt(place) >= height;

    private RayHit? findTop(Vector2 place) => visibleGround.find(scene, place, out RayHit hit) ? hit : null;

    private IEnumerable<mapDetail> drawHeights(mapRaster country)
    {
        const float Between = 1.5f;
        mapRaster coarse = new(
            (int)(country.width * country.cell / 1.2f), (int)(country.depth * country.cell / 1.2f), 1.2f, country.corner);
        coarse = coarse.where((x, z) => country.holds(coarse.middleOf(x, z)));
        for (float level = -6f; level < 60f; level += Between)
        {
            foreach (List<Vector2> line in contourLines.draw(coarse, place => heightAt(place), level + 0.01f))
            {
                if (line.Count > 6)
                {
                    yield return new mapDetail { kind = mapDetail.kinds.contour, points = outlineTracer.simplify(line, 0.25f) };
                }
            }
        }
    }

    private IEnumerable<mapDetail> drawWays()
    {
        foreach (Landscape.Way way in hills.Ways)
        {
            yield return new mapDetail
            {
                kind = mapDetail.kinds.way,
                width = way.Width,
                points = outlineTracer.simplify(
                    [.. Landscape.CourseOf(way).Select(point => hills.Transform.ToWorldPoint(point))
                        .Select(static point => new Vector2(point.X, point.Z))], 0.15f),
            };
        }
    }

    private List<mapDetail> drawWater(mapRaster country)
    {
        List<(Bounds Bounds, mapRaster Wet)> found = [.. waters.Select(bounds => (bounds, country.where((x, z) =>
            country.middleOf(x, z) is var place && country[x, z] && covers(bounds, place, heightAt(place)))))];
        mapRaster islands = country.blank();
        foreach ((_, mapRaster wet) in found)
        {
            mapRaster whole = wet.filled();
            mapRaster own = whole.where((x, z) => whole[x, z] && !wet[x, z]).filled();
            islands = islands.where((x, z) => islands[x, z] || own[x, z]);
        }

        // The sea lies below its islands, and their ponds above them.
        List<mapDetail> details = [.. outlineTracer.describe(islands, mapDetail.kinds.land, 4f, 1f, static _ => 0f)];
        foreach ((Bounds bounds, mapRaster wet) in found)
        {
            details.AddRange(outlineTracer.describe(
                wet.where((x, z) => wet[x, z] && !islands[x, z]), mapDetail.kinds.water, 4f, 1f, _ => bounds.Max.Y));
            details.AddRange(outlineTracer.describe(
                wet.where((x, z) => wet[x, z] && islands[x, z]), mapDetail.kinds.pond, 4f, 1f, _ => bounds.Max.Y));
        }

        return details;
    }

    private bool isUnderWater(Vector2 place, float height) => waters.Exists(water => covers(water, place, height));

    /// <summary>
    /// A lake may reach so far beyond the land that this would be a dot on its map. The last squares of its bed lie half beside it.
    /// </summary>
    private bool isOpenSea(Vector2 place, float height)
    {
        Vector3 own = hills.Transform.ToLocalPoint(new Vector3(place.X, 0f, place.Y)), edge = new(plan.Cell, 0f, plan.Cell);
        return (MathF.Abs(own.X) > hills.Size.X * 0.5f || MathF.Abs(own.Z) > hills.Size.Y * 0.5f)
            && waters.Exists(water => covers(new Bounds(water.Min - edge, water.Max + edge), place, height));
    }

    private static bool covers(Bounds water, Vector2 place, float height) =>
        place.X > water.Min.X && place.X < water.Max.X && place.Y > water.Min.Z && place.Y < water.Max.Z && height < water.Max.Y;

    /// <summary>All that was strewn and is higher than a man.</summary>
    private IEnumerable<mapDetail> drawTrees(mapRaster country)
    {
        List<Scatter> woods = [];
        scene.FindAll(woods);
        Dictionary<float, mapDetail> bySize = [];
        foreach (Transform tree in woods.SelectMany(static wood => wood.Transform.ChildList))
        {
            List<Renderer> renderers = [];
            tree.Object.GetInChildren(renderers);
            Vector2 place = new(tree.Position.X, tree.Position.Z);
            if (renderers.Count == 0 || !country.holds(place))
            {
                continue;
            }

            Bounds bounds = renderers.Skip(1).Aggregate(renderers[0].Bounds, static (all, one) => all.Including(one.Bounds));
            if (bounds.Max.Y - tree.Position.Y > 2.5f)
            {
                float width = Maths.Clamp(MathF.Round(MathF.Max(bounds.Size.X, bounds.Size.Z)) * 0.7f, 1.4f, 4.2f);
                if (!bySize.TryGetValue(width, out mapDetail? detail))
                {
                    bySize.Add(width, detail = new mapDetail { kind = mapDetail.kinds.tree, width = width });
                }

                detail.points.Add(place);
            }
        }

        return bySize.Values;
    }
}
