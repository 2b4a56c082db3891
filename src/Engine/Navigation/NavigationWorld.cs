using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Ways over the ground of the level. The mesh is made on another thread when the first agent or question asks for it; until then
/// there are no ways.
/// </summary>
public sealed class NavigationWorld
{
    /// <summary>How far off the mesh the ends of a way may lie: somebody leans on a wall, or stands on a crate.</summary>
    private const float Slack = 1.5f;

    /// <summary>Beyond it, looking at all patches is quicker than looking at every square.</summary>
    private const float Far = 5f;

    private readonly Scene scene;
    private Task<NavigationMesh>? making;
    private NavigationMesh? mesh;
    private PathFinder? finder;
    private bool isFailureTold;

    internal NavigationWorld(Scene scene) => this.scene = scene;

    /// <summary>False while the mesh is being made.</summary>
    public bool IsReady => Mesh != null;

    internal List<NavigationAgent> Agents { get; } = [];

    internal NavigationMesh? Mesh
    {
        get
        {
            if (mesh == null && !scene.IsBuilding)
            {
                Prepare();
            }

            return mesh;
        }
    }

    /// <summary>Fills the path. False if one of the ends isn't near walkable ground; a goal out of reach gives a partial path.</summary>
    /// <param name="areas">A bit for each area that may be walked on.</param>
    public bool FindPath(Vector3 from, Vector3 to, NavigationPath path, uint areas = uint.MaxValue)
    {
        path.Clear();
        if (Mesh is not { } ground || !ground.FindNearest(from, Slack, areas, out Vector3 start, out int startPatch)
            || !ground.FindNearest(to, Slack, areas, out Vector3 goal, out int goalPatch))
        {
            return false;
        }

        finder ??= new PathFinder(ground);
        finder.Find(start, startPatch, goal, goalPatch, areas, path);
        return true;
    }

    /// <summary>The walkable place that is nearest to a point.</summary>
    public bool FindNearest(Vector3 point, float reach, out Vector3 position, uint areas = uint.MaxValue)
    {
        position = point;
        if (Mesh is not { } ground)
        {
            return false;
        }

        if (ground.FindNearest(point, MathF.Min(reach, Far), areas, out position, out _))
        {
            return true;
        }

        position = reach > Far ? ground.FindFar(point, areas) ?? point : point;
        return reach > Far && position != point && Vector3.Distance(position, point) <= reach;
    }

    /// <summary>Another level began: its ground is another one.</summary>
    internal void Forget()
    {
        making = null;
        mesh = null;
        finder = null;
        isFailureTold = false;
    }

    private void Prepare()
    {
        if (making == null)
        {
            var survey = new LevelSurvey(scene);
            making = Task.Run(() => new NavigationMesh(survey));
        }

        // Tests want the same game each time, whatever else the machine does.
        if (scene.Options.IsDeterministic || making.IsCompletedSuccessfully)
        {
            mesh = making.GetAwaiter().GetResult();
        }
        else if (making.IsFaulted && !isFailureTold)
        {
            isFailureTold = true;
            scene.Log.Error($"nobody finds a way in this level: {making.Exception.InnerException?.Message}");
        }
    }
}
