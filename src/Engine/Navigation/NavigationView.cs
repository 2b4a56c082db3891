using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Draws the walkable ground into the level, for those who build one.</summary>
public sealed class NavigationView(Scene scene)
{
    /// <summary>Squares that one drawn piece spans at most, so that it follows the ground.</summary>
    private const int Span = 5;

    private const float Lift = 0.06f;

    private readonly HashSet<NavigationMesh> shown = [];

    /// <summary>
    /// Shows each mesh once it is made: the level's own, those of walls where somebody walks, and those of the next level.
    /// </summary>
    public void Update()
    {
        if (scene.ActiveLevel == null || !scene.Navigation.IsReady)
        {
            return;
        }

        foreach (NavigationGround ground in scene.Navigation.Grounds)
        {
            if (ground.Mesh is { } mesh && shown.Add(mesh))
            {
                SceneObject drawn = scene.Create("Ways");
                drawn.Transform.Rotation = ground.ToWorld;
                MeshRenderer renderer = drawn.Add<MeshRenderer>();
                renderer.CastsShadow = false;
                renderer.Material = new Material(Shader.UnlitTransparent);
                renderer.Mesh = Build(mesh);
            }
        }
    }

    internal static Mesh Build(NavigationMesh mesh)
    {
        List<Vector3> corners = [];
        List<Colour> colours = [];
        List<int> triangles = [];
        for (int i = 0; i < mesh.Patches.Length; i++)
        {
            Patch patch = mesh.Patches[i];

            // Neighbours differ a little, so that one sees where a patch ends; areas differ a lot.
            var colour = new Colour(0.1f + (0.06f * (i % 4)), 0.55f + (0.08f * (i % 3)), 0.95f - (0.2f * (patch.Area % 5)), 0.5f);
            for (int row = 0; row < patch.Depth; row += Span)
            {
                for (int column = 0; column < patch.Width; column += Span)
                {
                    int right = Math.Min(column + Span, patch.Width), far = Math.Min(row + Span, patch.Depth), first = corners.Count;
                    corners.AddRange([
                        Corner(mesh.Floors, patch, column, row), Corner(mesh.Floors, patch, column, far),
                        Corner(mesh.Floors, patch, right, far), Corner(mesh.Floors, patch, right, row),
                    ]);
                    colours.AddRange([colour, colour, colour, colour]);
                    triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
                }
            }
        }

        var drawn = new Mesh { Name = "Ways", Vertices = [.. corners], Colours = [.. colours], Triangles = [.. triangles] };
        drawn.ComputeNormals();
        return drawn;
    }

    private static Vector3 Corner(FloorGrid floors, in Patch patch, int column, int row)
    {
        int floor = patch.First;
        for (int i = 0; i < Math.Min(column, patch.Width - 1); i++)
        {
            floor = floors.Beside(floor, 0);
        }

        for (int i = 0; i < Math.Min(row, patch.Depth - 1); i++)
        {
            floor = floors.Beside(floor, 1);
        }

        return new Vector3(
            floors.Corner.X + ((patch.Column + column) * floors.Cell), floors.HeightOf(floor) + Lift,
            floors.Corner.Y + ((patch.Row + row) * floors.Cell));
    }
}
