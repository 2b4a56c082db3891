namespace Tarnwick.Game;

/// <summary>All that is printed of the map, and where it lies, see <see cref="mapSheets"/>.</summary>
public sealed class mapPaper : ComponentPart<mapCreator>
{
    /// <summary>Shows the very colours that are printed.</summary>
    private static readonly Material FlatInk = new(Shader.Unlit);

    /// <summary>Holds all of it.</summary>
    internal Transform sheets { get; private set; } = null!;

    internal void begin() => sheets = Scene.Create("Map Sheets").Transform;

    internal void end() => sheets.OrNull()?.Object.Destroy();

    /// <summary>The look of the parts' ground; left out, the bare paper in their colour.</summary>
    public Material? floorMaterial;

    /// <summary>The look of the parts in three dimensions.</summary>
    public Material? mapPart3dMeshMaterial;

    /// <summary>Lays a print somewhere far below the world.</summary>
    internal MeshRenderer print(string name, Vector3 place, mapPrint shown, Material? look = null)
    {
        SceneObject item = Scene.Create(name, sheets);
        item.Transform.Position = place;
        return item.Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = shown.toMesh(name);
            renderer.Material = look ?? FlatInk;
            renderer.CastsShadow = false;
        });
    }

    /// <summary>Lines every ten metres on the bare paper, so that one sees how large things are and that the map moves.</summary>
    internal void printGrid(int building, int floor, mapCreator.floorInfo shown)
    {
        const float Step = 10f;
        const int LinesAround = 12;
        if (shown.mapTileBuilderList.Count == 0)
        {
            return;
        }

        (Vector2 low, Vector2 high) = shown.measure();
        var grid = new mapPrint();
        Vector2 from = (floored(low / Step) - new Vector2(LinesAround)) * Step,
            to = (floored(high / Step) + new Vector2(LinesAround + 1)) * Step;
        for (float x = from.X; x <= to.X; x += Step)
        {
            grid.line([new Vector2(x, from.Y), new Vector2(x, to.Y)], 0.12f, false, mapPalette.grid, -0.2f);
        }

        for (float y = from.Y; y <= to.Y; y += Step)
        {
            grid.line([new Vector2(from.X, y), new Vector2(to.X, y)], 0.12f, false, mapPalette.grid, -0.2f);
        }

        print("Grid", new Vector3(0f, Owner.sheetHeightOf(building, floor), 0f), grid);
    }

    private static Vector2 floored(Vector2 place) => new(MathF.Floor(place.X), MathF.Floor(place.Y));
}
