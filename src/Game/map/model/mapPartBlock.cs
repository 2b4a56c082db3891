namespace Tarnwick.Game;

/// <summary>A part of the map in three dimensions: its ground with closed walls around it, as high as wanted, and open to whoever looks in.</summary>
public sealed class mapPartBlock : ComponentPart<mapTileBuilder>
{
    /// <summary>A light from the left above tells walls apart.</summary>
    private static readonly Vector2 Light = new(-0.6f, 0.8f);

    private const float WallWidth = 0.3f;

    private MeshRenderer? body;

    /// <summary>This part has a block; for all parts, see <see cref="mapCreator.generateFull3dMapMeshes"/>.</summary>
    public bool generate3dMapPartMesh;

    /// <summary>In metres.</summary>
    public float mapPart3dHeight = 1f;
    public Vector3 mapPart3dOffset;

    internal void build()
    {
        mapCreator map = Owner.mapManager!;
        ReadOnlySpan<Vector2> corners = Owner.shape.places;
        if (!map.generate3dMeshesActive || !(generate3dMapPartMesh || map.generateFull3dMapMeshes) || corners.Length < 3)
        {
            return;
        }

        mapPrint form = Owner.shape.printDetails(0f);
        form.area(corners, Owner.mapPartMaterialColor, 0f);
        form.line(corners, WallWidth, true, mapPalette.ink, mapPart3dHeight);
        addWalls(form, corners);
        addWalls(form, mapPrint.inset(corners, WallWidth));
        Vector3 place = new Vector3(0f, map.modelHeightOf(Owner.mapPartBuildingIndex, Owner.mapPartFloorIndex), 0f) + mapPart3dOffset;
        body = map.print($"{Object.Name} - 3d Mesh", place, form);
    }

    private void addWalls(mapPrint form, ReadOnlySpan<Vector2> corners)
    {
        for (int i = 0; i < corners.Length; i++)
        {
            Vector2 from = corners[i], to = corners[(i + 1) % corners.Length], way = (to - from).Normalized();
            float light = 0.55f + (0.25f * MathF.Abs(Vector2.Dot(new Vector2(-way.Y, way.X), Light)));
            form.wall(from, to, 0f, mapPart3dHeight, Maths.Lerp(mapPalette.ink, Owner.mapPartMaterialColor, light));
        }
    }

    internal void show(bool isDiscovered) => body.OrNull()?.Enabled = isDiscovered;

    /// <summary>The part in which a player is can stand out.</summary>
    internal void paint(Colour colour) => body.OrNull()?.Colour = colour;
}
