using System.Globalization;

namespace Tarnwick.Game;

/// <summary>What level tools do: they draw the zone as an outline of points and make a shape of it.</summary>
public sealed partial class hideFromEnemiesSystem
{
    public List<Transform> vertexPosition = [];

    /// <summary>From the last point to a new one: x and z.</summary>
    public Vector2 newPositionOffset;

    /// <summary>The layer of the shape that is made.</summary>
    public string triggerLayer = "";
    public Material? triggerMaterial;

    public MeshRenderer? wallRenderer { get; private set; }

    /// <param name="insertAtIndex">The new point comes after this one; -1 puts it to the end.</param>
    public void addNewVertex(int insertAtIndex)
    {
        bool isInserted = insertAtIndex >= 0 && insertAtIndex < vertexPosition.Count;
        Transform point = Scene.Create("", Transform).Transform;
        point.LocalPosition = isInserted ? vertexPosition[insertAtIndex].LocalPosition
            : vertexPosition.Count > 0 ? vertexPosition[^1].LocalPosition + new Vector3(newPositionOffset.X, 0f, newPositionOffset.Y)
            : Vector3.Zero;
        vertexPosition.Insert(isInserted ? insertAtIndex + 1 : vertexPosition.Count, point);
        renameAllVertex();
    }

    public void removeVertex(int index)
    {
        if (index >= 0 && index < vertexPosition.Count)
        {
            vertexPosition[index].OrNull()?.Object.DestroyNow();
            vertexPosition.RemoveAt(index);
        }
    }

    public void removeAllVertex()
    {
        while (vertexPosition.Count > 0)
        {
            removeVertex(vertexPosition.Count - 1);
        }
    }

    public void renameAllVertex()
    {
        for (int i = 0; i < vertexPosition.Count; i++)
        {
            vertexPosition[i].Object.Name = (i + 1).ToString("000", CultureInfo.InvariantCulture);
        }
    }

    /// <summary>Brings all points into one plane.</summary>
    public void removeUpOffset()
    {
        foreach (Transform point in vertexPosition)
        {
            point.LocalPosition = point.LocalPosition with { Z = 0f };
        }
    }

    /// <summary>Fills the outline, counter-clockwise in the object's x and y, with an unseen solid.</summary>
    public void createTileElement()
    {
        if (vertexPosition.Count < 3)
        {
            return;
        }

        Vector3[] corners = [.. vertexPosition.Select(static point => point.LocalPosition with { Z = 0f })];
        List<int> triangles = [];
        Polygon.Triangulate(Array.ConvertAll(corners, static corner => new Vector2(corner.X, corner.Y)), triangles);
        SceneObject tile = Scene.Create("Wall Renderer", Transform);
        tile.Layer = Scene.Project.FindLayer(triggerLayer) ?? 0;
        wallRenderer = tile.Add<MeshRenderer>();
        wallRenderer.Mesh = new Mesh { Name = "Wall", Vertices = corners, Triangles = [.. triangles] };
        wallRenderer.Mesh.ComputeNormals();
        wallRenderer.Material = triggerMaterial ?? wallRenderer.Material;
        wallRenderer.Enabled = false;
        tile.Add<MeshCollider>();
    }
}
