namespace Tarnwick.Game;

/// <summary>The outline of a part of the map, and how it is printed.</summary>
public sealed class mapPartShape : ComponentPart<mapTileBuilder>
{
    private Vector2[] corners = [];
    private MeshRenderer? tile;
    private MeshRenderer? print;
    private MeshRenderer? waters;

    /// <summary>The corners as objects, in order. Or leave them out and write <see cref="outline"/>.</summary>
    public List<Transform> verticesPosition = [];

    /// <summary>The corners in metres from this object, x right and z up.</summary>
    public List<Vector2> outline = [];

    /// <summary>What else is printed on it.</summary>
    public List<mapDetail> details = [];
    public Colour mapPartMaterialColor = mapPalette.paper;

    /// <summary>The flat plan stays hidden; only the view in three dimensions shows this part.</summary>
    public bool onlyUse3dMapPartMesh;

    /// <summary>Open country: in three dimensions it has the hills of the level's landscape.</summary>
    public bool followsGround;

    /// <summary>The corners as they stand on the map.</summary>
    internal ReadOnlySpan<Vector2> places => corners;

    /// <summary>Where its name stands.</summary>
    internal Vector2 middle { get; private set; }

    internal Vector2 low { get; private set; }

    internal Vector2 high { get; private set; }

    internal bool contains(Vector2 place) =>
        place.X >= low.X && place.Y >= low.Y && place.X <= high.X && place.Y <= high.Y && Polygon.Contains(corners, place);

    internal void build()
    {
        findCorners();
        if (corners.Length < 3)
        {
            Scene.Log.Error($"{Object.Path}: a part of the map needs at least three corners in `outline` or `verticesPosition`");
            return;
        }

        mapCreator map = Owner.mapManager!;
        var ground = new mapPrint();
        ground.area(corners, Colour.White, 0f);
        var sheet = new Vector3(0f, map.sheetHeightOf(Owner.mapPartBuildingIndex, Owner.mapPartFloorIndex), 0f);
        tile = map.paper.print("Map Tile Renderer", sheet, ground, map.floorMaterial);
        print = map.paper.print("Print", sheet, printDetails(new mapPrint(), isWater: false));
        waters = details.Exists(mapPartWaters.holds) ? map.paper.print("Waters", sheet, printDetails(new mapPrint(), isWater: true)) : null;
    }

    /// <summary>What is printed on the part.</summary>
    /// <param name="isWater">Only its waters, or all but them.</param>
    internal mapPrint printDetails(mapPrint ink, bool isWater)
    {
        foreach (mapDetail detail in details)
        {
            if (mapPartWaters.holds(detail) == isWater)
            {
                mapPalette.print(detail, toMap(detail.points), ink);
            }
        }

        if (!isWater)
        {
            ink.line(corners, 0.3f, true, mapPalette.ink, 0.2f);
        }

        return ink;
    }

    internal void show(bool isDiscovered)
    {
        tile.OrNull()?.Enabled = !onlyUse3dMapPartMesh && (isDiscovered || Owner.useOtherColorIfMapPartDisabled);
        tile.OrNull()?.Colour = isDiscovered ? mapPartMaterialColor : Owner.colorIfMapPartDisabled;
        print.OrNull()?.Enabled = !onlyUse3dMapPartMesh && isDiscovered;
        waters.OrNull()?.Enabled = !onlyUse3dMapPartMesh && isDiscovered && !Owner.waters.areGone;
    }

    private void findCorners()
    {
        mapSystem.mapCameraMovement plane = Owner.mapManager!.buildingList[Owner.mapPartBuildingIndex].mapCameraMovementType;
        corners = verticesPosition.Count > 0
            ? [.. verticesPosition.Where(static corner => corner.IsAlive()).Select(corner => mapSheets.flatten(corner.Position, plane))]
            : toMap(outline);
        if (corners.Length > 3 && corners[0] == corners[^1])
        {
            // Closed as many programs draw them.
            corners = corners[..^1];
        }

        low = high = corners.Length > 0 ? corners[0] : default;
        foreach (Vector2 corner in corners)
        {
            low = Vector2.Min(low, corner);
            high = Vector2.Max(high, corner);
        }

        middle = findMiddle();
    }

    /// <summary>From this object's own metres, as it is turned and scaled.</summary>
    internal Vector2[] toMap(List<Vector2> own)
    {
        mapSystem.mapCameraMovement plane = Owner.mapManager!.buildingList[Owner.mapPartBuildingIndex].mapCameraMovementType;
        return [.. own.Select(point => mapSheets.flatten(Transform.ToWorldPoint(mapSheets.raise(point, plane, Vector3.Zero)), plane))];
    }

    /// <summary>The centre of the area. If a hollow form leaves it outside, that of its largest piece.</summary>
    private Vector2 findMiddle()
    {
        if (corners.Length < 3)
        {
            return (low + high) * 0.5f;
        }

        int[] triangles = new Triangulator(corners).Triangulate();
        Vector2 sum = default, largest = (low + high) * 0.5f;
        float total = 0f, most = 0f;
        for (int i = 0; i < triangles.Length; i += 3)
        {
            Vector2 a = corners[triangles[i]], b = corners[triangles[i + 1]], c = corners[triangles[i + 2]], centre = (a + b + c) / 3f;
            float area = MathF.Abs(Polygon.Cross(b - a, c - a));
            sum += centre * area;
            total += area;
            (largest, most) = area > most ? (centre, area) : (largest, most);
        }

        Vector2 mean = total > 0f ? sum / total : largest;
        return contains(mean) ? mean : largest;
    }
}
