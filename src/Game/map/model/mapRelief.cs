namespace Tarnwick.Game;

/// <summary>Open country in three dimensions, as a modeller would build it: hills, blocks for what was built, and cones for trees.</summary>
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
                case mapDetail.kinds.water:
                    print.area(points, mapPalette.colourOf(detail.kind), detail.height);
                    break;
                case mapDetail.kinds.wall or mapDetail.kinds.terrace:
                    addBlock(points, detail);
                    break;
                case mapDetail.kinds.tree:
                    foreach (Vector2 point in points)
                    {
                        float ground = heightAt(hills, point.X, point.Y);
                        print.cone(point, detail.width * 0.5f, ground + TreeFoot, ground + TreeFoot + (detail.width * 1.3f), mapPalette.colourOf(detail.kind));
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

    /// <summary>The ground is asked once for each corner, not for each square that meets there.</summary>
    private static void printGround(mapPartShape part, Landscape hills, Colour paper, mapPrint print)
    {
        Vector2 size = (part.high - part.low) / Cell;
        int columns = (int)MathF.Ceiling(size.X), rows = (int)MathF.Ceiling(size.Y);
        float[,] heights = new float[columns + 2, rows + 2], ways = new float[columns + 2, rows + 2];
        for (int z = 0; z < rows + 2; z++)
        {
            for (int x = 0; x < columns + 2; x++)
            {
                Vector2 place = placeOf(x, z);
                Vector3 own = hills.Transform.ToLocalPoint(new Vector3(place.X, 0f, place.Y));
                heights[x, z] = heightAt(hills, place.X, place.Y);
                ways[x, z] = hills.WayAt(own.X, own.Z);
            }
        }

        for (int z = 0; z < rows; z++)
        {
            for (int x = 0; x < columns; x++)
            {
                if (part.contains(placeOf(x, z) + new Vector2(Cell * 0.5f)))
                {
                    print.slope(corner(x, z), corner(x + 1, z), corner(x, z + 1), corner(x + 1, z + 1));
                }
            }
        }

        Vector2 placeOf(int x, int z) => part.low + (new Vector2(x, z) * Cell);

        (Vector3 place, Colour colour) corner(int x, int z)
        {
            float height = heights[x, z];
            Vector3 across = new(Cell, heights[x + 1, z] - height, 0f), along = new(0f, heights[x, z + 1] - height, Cell);
            float light = Maths.Clamp(Vector3.Dot(Vector3.Cross(along, across).Normalized(), Light), 0f, 1f);
            Colour ground = Maths.Lerp(paper, mapPalette.colourOf(mapDetail.kinds.way), ways[x, z]);
            Vector2 place = placeOf(x, z);
            return (new Vector3(place.X, height, place.Y), Maths.Lerp(mapPalette.ink, ground, 0.35f + (0.8f * light)));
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
