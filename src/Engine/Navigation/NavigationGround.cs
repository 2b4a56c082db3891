using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// The ground for those who share an up: the floor of the level, a wall, a ceiling. Its mesh lies as if that up were the world's; whoever
/// asks says and hears places of the world.
/// </summary>
internal sealed class NavigationGround
{
    /// <summary>How far off the mesh the ends of a way may lie: somebody leans on a wall, or stands on a crate.</summary>
    private const float Slack = 1.5f;

    /// <summary>Beyond it, looking at all patches is quicker than looking at every square.</summary>
    private const float Far = 5f;

    private readonly Scene scene;
    private readonly Quaternion toMesh;
    private readonly Task<NavigationMesh> making;
    private PathFinder? finder;
    private bool isFailureTold;

    public NavigationGround(Scene scene, Vector3 up)
    {
        (this.scene, Up) = (scene, up);
        toMesh = Rotation.FromTo(up, Vector3.UnitY);
        ToWorld = toMesh.Inverse();
        var survey = new LevelSurvey(scene, toMesh);
        making = Task.Run(() => new NavigationMesh(survey, KnownGrounds.Of(survey)));
    }

    public Vector3 Up { get; }

    public Quaternion ToWorld { get; }

    /// <summary>Null while it is being made.</summary>
    public NavigationMesh? Mesh
    {
        get
        {
            // Tests want the same game each time, whatever else the machine does.
            if (field == null && (scene.Options.IsDeterministic || making.IsCompletedSuccessfully))
            {
                field = making.GetAwaiter().GetResult();
            }
            else if (making.IsFaulted && !isFailureTold)
            {
                isFailureTold = true;
                scene.Log.Error($"nobody finds a way in this level: {making.Exception.InnerException?.Message}");
            }

            return field;
        }
    }

    public bool FindPath(Vector3 from, Vector3 to, NavigationPath path, uint areas)
    {
        path.Clear();
        if (Mesh is not { } mesh || !mesh.FindNearest(toMesh.Rotate(from), Slack, areas, out Vector3 start, out int startPatch)
            || !mesh.FindNearest(toMesh.Rotate(to), Slack, areas, out Vector3 goal, out int goalPatch))
        {
            return false;
        }

        finder ??= new PathFinder(mesh);
        finder.Find(start, startPatch, goal, goalPatch, areas, path);
        path.Turn(ToWorld);
        return true;
    }

    public bool FindNearest(Vector3 point, float reach, out Vector3 position, uint areas)
    {
        position = point;
        if (Mesh is not { } mesh)
        {
            return false;
        }

        Vector3 own = toMesh.Rotate(point);
        if (mesh.FindNearest(own, MathF.Min(reach, Far), areas, out Vector3 found, out _)
            || (reach > Far && mesh.FindFar(own, areas) is { } far && Vector3.Distance(own, found = far) <= reach))
        {
            position = ToWorld.Rotate(found);
            return true;
        }

        return false;
    }

    /// <summary>True when one can walk straight from one place to another, both on this ground.</summary>
    public bool IsStraightWay(Vector3 from, Vector3 to, uint areas) =>
        Mesh is { } mesh && mesh.IsStraightWay(toMesh.Rotate(from), toMesh.Rotate(to), areas);
}
