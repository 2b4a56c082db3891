namespace Tarnwick.Game;

/// <summary>Open country in three dimensions, as a modeller would build it: hills, blocks for what was built, and cones for trees.</summary>
internal static class mapRelief
{
    private const float Cell = 1.5f;
    private const float TreeFoot = 0.6f;

    private static readonly Vector3 Light = new Vector3(-0.5f, 0.7f, 0.5f).Normalized();

    public static void print(mapPartShape part, Landscape hills, Colour paper, mapPrint print)
    {
        for (float z = part.low.Y; z < part.high.Y; z += Cell)
        {
            for (float x = part.low.X; x < part.high.X; x += Cell)
            {
                if (part.contains(new Vector2(x + (Cell * 0.5f), z + (Cell * 0.5f))))
                {
                    print.slope(corner(x, z), corner(x + Cell, z), corner(x, z + Cell), corner(x + Cell, z + Cell));
                }
            }
        }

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

        (Vector3 place, Colour colour) corner(float x, float z)
        {
            float height = heightAt(hills, x, z);
            Vector3 across = new(Cell, heightAt(hills, x + Cell, z) - height, 0f), along = new(0f, heightAt(hills, x, z + Cell) - height, Cell);
            float light = Maths.Clamp(Vector3.Dot(Vector3.Cross(along, across).Normalized(), Light), 0f, 1f);
            Vector3 own = hills.Transform.ToLocalPoint(new Vector3(x, 0f, z));
            Colour ground = Maths.Lerp(paper, mapPalette.colourOf(mapDetail.kinds.way), hills.WayAt(own.X, own.Z));
            return (new Vector3(x, height, z), Maths.Lerp(mapPalette.ink, ground, 0.35f + (0.8f * light)));
        }

        void addBlock(Vector2[] points, mapDetail detail)
        {
            float foot = points.Min(point => heightAt(hills, point.X, point.Y)) - 0.5f;
            Colour colour = mapPalette.colourOf(detail.kind);
            print.area(points, colour, detail.height);
            print.walls(points, foot, detail.height, colour);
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
