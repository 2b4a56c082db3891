namespace Tarnwick.Game;

/// <summary>The inks of the map: warm paper, dark walls, and few quiet colours for what grows and flows.</summary>
internal static class mapPalette
{
    public static readonly Colour paper = colour(0xE9DFC6FF);
    public static readonly Colour blank = colour(0xBFB59CFF);
    public static readonly Colour grid = colour(0xB3A88FFF);
    public static readonly Colour ink = colour(0x59483AFF);

    private static readonly Colour Wall = colour(0x7C6B5AFF);
    private static readonly Colour Terrace = colour(0xD8C8A4FF);
    private static readonly Colour Way = colour(0xFFF9E8FF);
    private static readonly Colour WayEdge = colour(0xB79F75FF);
    private static readonly Colour Water = colour(0x93C2D6FF);
    private static readonly Colour WaterEdge = colour(0x5B8CA8FF);
    private static readonly Colour Wood = colour(0xC6D3A0FF);
    private static readonly Colour Tree = colour(0x8BAE70FF);
    private static readonly Colour Contour = colour(0xBFA272FF);

    public static Colour colourOf(mapDetail.kinds kind) => kind switch
    {
        mapDetail.kinds.terrace => Terrace,
        mapDetail.kinds.way => Way,
        mapDetail.kinds.land => paper,
        mapDetail.kinds.water or mapDetail.kinds.pond => Water,
        mapDetail.kinds.wood => Wood,
        mapDetail.kinds.tree => Tree,
        mapDetail.kinds.contour => Contour,
        _ => Wall,
    };

    /// <summary>What is printed later lies higher.</summary>
    public static float heightOf(mapDetail.kinds kind) => kind switch
    {
        mapDetail.kinds.wood => 0.02f,
        mapDetail.kinds.contour => 0.04f,
        mapDetail.kinds.water => 0.05f,
        mapDetail.kinds.land => 0.06f,
        mapDetail.kinds.pond => 0.07f,
        mapDetail.kinds.terrace => 0.08f,
        mapDetail.kinds.way => 0.1f,
        mapDetail.kinds.tree => 0.14f,
        _ => 0.16f,
    };

    public static void print(mapDetail detail, ReadOnlySpan<Vector2> points, mapPrint print)
    {
        float height = heightOf(detail.kind);
        switch (detail.kind)
        {
            case mapDetail.kinds.way:
                print.way(points, detail.width + 0.5f, WayEdge, height);
                print.way(points, detail.width, Way, height + 0.01f);
                break;
            case mapDetail.kinds.contour:
                print.line(points, 0.18f, false, Contour, height);
                break;
            case mapDetail.kinds.tree:
                foreach (Vector2 point in points)
                {
                    print.dot(point, detail.width * 0.5f, Tree, height);
                }

                break;
            case mapDetail.kinds.water or mapDetail.kinds.land or mapDetail.kinds.pond:
                print.area(points, colourOf(detail.kind), height);
                print.line(points, 0.3f, true, WaterEdge, height + 0.005f);
                break;
            case mapDetail.kinds.terrace:
                print.area(points, Terrace, height);
                print.line(points, 0.2f, true, Wall, height + 0.01f);
                break;
            case mapDetail.kinds.wood:
                print.area(points, Wood, height);
                break;
            default:
                print.area(points, Wall, height);
                print.line(points, 0.2f, true, ink, height + 0.01f);
                break;
        }
    }

    private static Colour colour(uint bits) => Colour.FromBits(bits);
}
