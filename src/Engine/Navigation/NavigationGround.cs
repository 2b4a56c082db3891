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

    /// <summary>Ways that are tried in one go when one after the other turns out to be blocked.</summary>
    private const int MostTries = 3;

    /// <summary>Squares that are this many times wider than the level wants them miss its doors.</summary>
    private const float TooWide = 1.5f;

    private readonly Scene scene;
    private readonly Quaternion toMesh;
    private readonly Task<NavigationMesh> making;
    private readonly CancellationToken ending;
    private readonly float wantedCell;
    private PathFinder? finder;
    private Detour? detour;
    private bool isFailureTold;

    /// <param name="ending">Cancelled when the level is left.</param>
    public NavigationGround(Scene scene, Vector3 up, CancellationToken ending)
    {
        (this.scene, this.ending, Up) = (scene, ending, up);
        toMesh = Rotation.FromTo(up, Vector3.UnitY);
        ToWorld = toMesh.Inverse();
        var survey = new LevelSurvey(scene, toMesh) { Ending = ending };
        wantedCell = survey.Rules.Cell;
        making = Task.Run(() => new NavigationMesh(survey, KnownGrounds.Of(survey)), ending);
    }

    public Vector3 Up { get; }

    public Quaternion ToWorld { get; }

    /// <summary>Null while it is being made, and if its level was left before.</summary>
    public NavigationMesh? Mesh
    {
        get
        {
            // Tests want the same game each time, whatever else the machine does.
            if (field == null && !ending.IsCancellationRequested && (scene.Options.IsDeterministic || making.IsCompletedSuccessfully))
            {
                field = making.GetAwaiter().GetResult();
                TellWideSquares(field.Floors);
            }
            else if (making.IsFaulted && !isFailureTold)
            {
                isFailureTold = true;
                scene.Log.Error($"nobody finds a way in this level: {making.Exception.InnerException?.Message}");
            }

            return field;
        }
    }

    public bool IsMade => making.IsCompleted;

    /// <summary>What failed in the making is told by whoever asks next.</summary>
    public void WaitUntilMade() => Task.WaitAny(making);

    /// <param name="obstacles">The layers of loose things round which the way leads.</param>
    public bool FindPath(Vector3 from, Vector3 to, NavigationPath path, uint areas, LayerMask obstacles = default)
    {
        path.Clear();
        if (Mesh is not { } mesh || !mesh.FindNearest(toMesh.Rotate(from), Slack, areas, out Vector3 start, out int startPatch)
            || !mesh.FindNearest(toMesh.Rotate(to), Slack, areas, out Vector3 goal, out int goalPatch))
        {
            return false;
        }

        finder ??= new PathFinder(mesh);
        finder.Shut.Open(scene.Time.Now);
        finder.Find(start, startPatch, goal, goalPatch, areas, path);
        if (obstacles != LayerMask.Nothing)
        {
            GoRound(path, start, startPatch, goal, goalPatch, areas, obstacles);
        }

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

    /// <summary>Whether something loose stands on a straight piece of a way.</summary>
    public bool IsInTheWay(Vector3 from, Vector3 to, uint areas, LayerMask obstacles) =>
        obstacles != LayerMask.Nothing && Mesh is { } mesh
        && DetourOf(mesh).IsInTheWay(toMesh.Rotate(from), toMesh.Rotate(to), areas, obstacles);

    /// <summary>One far-off rock is enough to make the ground so large that guards no longer find its doors.</summary>
    private void TellWideSquares(FloorGrid floors)
    {
        if (floors.Cell > wantedCell * TooWide)
        {
            scene.Log.Error(FormattableString.Invariant(
                $"ways are {floors.Cell:0.0#} m coarse and may miss doors, for the level's solids reach over {floors.Width * floors.Cell:0} × {floors.Depth * floors.Cell:0} m: give far ones a `NavigationArea` with `isLeftOut`"));
        }
    }

    private Detour DetourOf(NavigationMesh mesh) => detour ??= new Detour(mesh, scene.Navigation.Loose, ToWorld);

    /// <summary>Where a doorway is blocked, another one may do. Without another he goes up to it and pushes.</summary>
    private void GoRound(NavigationPath path, Vector3 start, int startPatch, Vector3 goal, int goalPatch, uint areas, LayerMask obstacles)
    {
        for (int i = 0; i < MostTries; i++)
        {
            int shut = DetourOf(Mesh!).Lead(path, areas, obstacles);
            if (shut == FloorGrid.None || !finder!.Shut.Close(shut, scene.Time.Now))
            {
                return;
            }

            finder.Find(start, startPatch, goal, goalPatch, areas, path);
        }
    }

    /// <summary>True when one can walk straight from one place to another, both on this ground.</summary>
    public bool IsStraightWay(Vector3 from, Vector3 to, uint areas) =>
        Mesh is { } mesh && mesh.IsStraightWay(toMesh.Rotate(from), toMesh.Rotate(to), areas);
}
