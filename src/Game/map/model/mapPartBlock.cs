namespace Tarnwick.Game;

/// <summary>
/// A part of the map in three dimensions: its ground with closed walls around it, as high as wanted, and open to whoever looks in.
/// </summary>
public sealed class mapPartBlock : ComponentPart<mapTileBuilder>
{
    private const float WallWidth = 0.3f;

    private MeshRenderer? body;
    private MeshRenderer? waters;

    /// <summary>This part has a block; for all parts, see <see cref="mapCreator.generateFull3dMapMeshes"/>.</summary>
    public bool generate3dMapPartMesh;

    /// <summary>In metres.</summary>
    public float mapPart3dHeight = 1f;
    public Vector3 mapPart3dOffset;

    /// <summary>Built when somebody wants to see it for the first time.</summary>
    internal void build()
    {
        mapCreator map = Owner.mapManager!;
        if (body != null || !(generate3dMapPartMesh || map.generateFull3dMapMeshes) || Owner.shape.places.Length < 3)
        {
            return;
        }

        Landscape? hills = Owner.shape.followsGround ? mapRelief.find(Scene) : null;
        float foot = hills != null ? 0f : map.findFloor(Owner.mapPartBuildingIndex, Owner.mapPartFloorIndex)?.height ?? 0f;
        Vector3 place = new Vector3(0f, map.toModel(Owner.mapPartBuildingIndex, foot), 0f) + mapPart3dOffset;
        body = map.paper.print(
            $"{Object.Name} - 3d Mesh", place, hills != null ? buildCountry(hills) : buildRoom(), map.mapPart3dMeshMaterial);
        waters = hills != null && Owner.shape.details.Exists(mapPartWaters.holds)
            ? map.paper.print($"{Object.Name} - 3d Waters", place, mapRelief.printWaters(Owner.shape), map.mapPart3dMeshMaterial) : null;
        show(Owner.mapPartEnabled);
    }

    internal void show(bool isDiscovered)
    {
        body.OrNull()?.Enabled = isDiscovered;
        waters.OrNull()?.Enabled = isDiscovered && !Owner.waters.areGone;
    }

    /// <summary>The part in which a player is can stand out.</summary>
    internal void paint(Colour colour)
    {
        body.OrNull()?.Colour = colour;
        waters.OrNull()?.Colour = colour;
    }

    private mapPrint buildRoom()
    {
        ReadOnlySpan<Vector2> corners = Owner.shape.places;
        mapPrint form = Owner.shape.printDetails(Owner.shape.printDetails(new mapPrint(), isWater: false), isWater: true);
        form.area(corners, Owner.shape.mapPartMaterialColor, 0f);
        form.line(corners, WallWidth, true, mapPalette.ink, mapPart3dHeight);
        form.walls(corners, 0f, mapPart3dHeight, Owner.shape.mapPartMaterialColor);
        form.walls(mapPrint.inset(corners, WallWidth), 0f, mapPart3dHeight, Owner.shape.mapPartMaterialColor);
        return form;
    }

    private mapPrint buildCountry(Landscape hills)
    {
        var form = new mapPrint();
        mapRelief.print(Owner.shape, hills, Owner.shape.mapPartMaterialColor, form);
        return form;
    }
}
