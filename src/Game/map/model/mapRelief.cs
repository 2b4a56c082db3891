namespace Tarnwick.Game;

/// <summary>
/// Open country in three dimensions, as a modeller would build it: hills, blocks for what was built, and cones for trees.
/// </summary>
internal static class mapRelief
{
    private const float Cell = 1.5f;
    private const float TreeFoot = 0.6f;

    private static readonly Vector3 Light = new Vector3(-0.5f, 0.7f, 0.5f).Normalized();

    public static void print(mapPartShape part, Landscape hills, Colour paper, mapPrint print)
    {
        printGround(part, hills, paper, print);
        foreach (mapDetail detail in part.details)
        {
            Vector2[] points = part.toMap(detail.points);
            switch (detail.kind)
            {
                case mapDetail.kinds.wall or mapDetail.kinds.terrace:
                    addBlock(points, detail);
                    break;
                case mapDetail.kinds.tree:
                    foreach (Vector2 point in points)
                    {
                        float ground = heightAt(hills, point.X, point.Y);
                        print.cone(point, detail.width * 0.5f, ground + TreeFoot,
                            ground + TreeFoot + (detail.width * 1.3f), mapPalette.colourOf(detail.kind));
                    }

                    break;
            }
        }

        void addBlock(Vector2[] points, mapDetail detail)
        {
            float foot = points.Min(point => heightAt(hills, point.X, point.Y)) - 0.5f;
            Colour colour = mapPalette.colourOf(detail.kind);
            print.area(points, colour, detail.height);
            print.walls(points, foot, detail.height, colour);
        }
    }

    public static mapPrint printWaters(mapPartShape part)
    {
        var print = new mapPrint();
        foreach (mapDetail detail in part.details)
        {
            if (detail.isWater)
            {
                print.area(part.toMap(detail.points), mapPalette.colourOf(detail.kind), detail.height);
            }
        }

        return print;
    }

    /// <summary>
    /// The ground is asked once for each corner, not for each square that meets there. At the outline, squares are cut along it.
    /// </summary>
    private static void printGround(mapPartShape part, Landscape hills, Colour paper, mapPrint print)
    {
        Vector2 size = (part.high - part.low) / Cell;
        int columns = (int)MathF.Ceiling(size.X), rows = (int)MathF.Ceiling(size.Y);

        // One more on each side, since the slope at a corner follows from its neighbours.
        float[,] heights = new float[columns + 3, rows + 3];
        for (int z = -1; z < rows + 2; z++)
        {
            for (int x = -1; x < columns + 2; x++)
            {
                Vector2 place = placeOf(x, z);
                heights[x + 1, z + 1] = heightAt(hills, place.X, place.Y);
            }
        }

        var corners = new (Vector3 place, Colour colour, bool isInside)[columns + 1, rows + 1];
        for (int z = 0; z <= rows; z++)
        {
            for (int x = 0; x <= columns; x++)
            {
                corners[x, z] = corner(x, z);
            }
        }

        for (int z = 0; z < rows; z++)
        {
            for (int x = 0; x < columns; x++)
            {
                var (a, b, c, d) = (corners[x, z], corners[x + 1, z], corners[x, z + 1], corners[x + 1, z + 1]);
                if (a.isInside && b.isInside && c.isInside && d.isInside)
                {
                    print.slope((a.place, a.colour), (b.place, b.colour), (c.place, c.colour), (d.place, d.colour));
                }
                else if (a.isInside || b.isInside || c.isInside || d.isInside)
                {
                    Vector2 low = placeOf(x, z);
                    print.slope(Polygon.Cut(part.places, low, low + new Vector2(Cell)), point =>
                    {
                        Vector2 share = (point - low) / Cell;
                        return (Maths.Lerp(Maths.Lerp(a.place.Y, b.place.Y, share.X), Maths.Lerp(c.place.Y, d.place.Y, share.X), share.Y),
                            Maths.Lerp(Maths.Lerp(a.colour, b.colour, share.X), Maths.Lerp(c.colour, d.colour, share.X), share.Y));
                    });
                }
            }
        }

        Vector2 placeOf(int x, int z) => part.low + (new Vector2(x, z) * Cell);

        (Vector3 place, Colour colour, bool isInside) corner(int x, int z)
        {
            Vector3 across = new(Cell * 2f, heights[x + 2, z + 1] - heights[x, z + 1], 0f),
                along = new(0f, heights[x + 1, z + 2] - heights[x + 1, z], Cell * 2f);
            float light = Maths.Clamp(Vector3.Dot(Vector3.Cross(along, across).Normalized(), Light), 0f, 1f);
            Vector2 place = placeOf(x, z);
            Vector3 own = hills.Transform.ToLocalPoint(new Vector3(place.X, 0f, place.Y));
            Colour ground = Maths.Lerp(paper, mapPalette.colourOf(mapDetail.kinds.way), hills.WayAt(own.X, own.Z));
            return (new Vector3(place.X, heights[x + 1, z + 1], place.Y),
                Maths.Lerp(mapPalette.ink, ground, 0.35f + (0.8f * light)), part.contains(place));
        }
    }

    public static float heightAt(Landscape hills, float x, float z)
    {
        Vector3 own = hills.Transform.ToLocalPoint(new Vector3(x, 0f, z));
        return hills.HeightAt(own.X, own.Z) + hills.Transform.Position.Y;
    }

    /// <summary>The ground of the level, if it has hills.</summary>
    public static Landscape? find(Scene scene)
    {
        List<Landscape> lands = [];
        scene.FindAll(lands);
        return lands.Find(static land => land.IsSolid);
    }
}
