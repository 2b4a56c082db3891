using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Ways over the ground of the level, for everybody over his own: who stands on a wall finds his way on walls. A mesh is made on another
/// thread when the first agent or question asks for it; until then there are no ways.
/// </summary>
public sealed class NavigationWorld
{
    /// <summary>Degrees between two ups that share a ground: so far it may slope.</summary>
    private const float SameGround = 40f;

    /// <summary>Somebody on a planet may have any up; the nearest ground has to do when there are so many.</summary>
    private const int MostGrounds = 20;

    private readonly Scene scene;
    private readonly List<NavigationGround> grounds = [];
    private CancellationTokenSource stay = new();
    private string? knownLevel;

    internal NavigationWorld(Scene scene) => (this.scene, Loose, Decks) = (scene, new LooseThings(scene), new DeckWays(scene));

    /// <summary>False while the mesh of the level's own ground is being made.</summary>
    public bool IsReady => Mesh != null;

    /// <summary>Works on some mesh beside the game.</summary>
    internal bool IsMaking => grounds.Exists(static ground => !ground.IsMade);

    internal List<NavigationAgent> Agents { get; } = [];

    internal LooseThings Loose { get; }

    internal DeckWays Decks { get; }

    internal NavigationMesh? Mesh => GroundOf(scene.Physics.UsualUp)?.Mesh;

    /// <summary>All that somebody has asked for.</summary>
    internal IReadOnlyList<NavigationGround> Grounds => grounds;

    /// <summary>Fills the path. False if one of the ends isn't near walkable ground; a goal out of reach gives a partial path.</summary>
    /// <param name="areas">A bit for each area that may be walked on.</param>
    /// <param name="up">That of who walks; left out, the level's.</param>
    public bool FindPath(Vector3 from, Vector3 to, NavigationPath path, uint areas = uint.MaxValue, Vector3? up = null)
    {
        path.Clear();
        return GroundOf(up ?? scene.Physics.UsualUp)?.FindPath(from, to, path, areas) ?? false;
    }

    /// <summary>
    /// Waits until the mesh of the level's own ground is made, where there would be no answer else. It takes up to a second: only for a
    /// moment in which players wait anyway, such as the beginning of a loaded game.
    /// </summary>
    public void WaitUntilReady() => GroundOf(scene.Physics.UsualUp)?.WaitUntilMade();

    /// <summary>The walkable place that is nearest to a point.</summary>
    public bool FindNearest(Vector3 point, float reach, out Vector3 position, uint areas = uint.MaxValue, Vector3? up = null)
    {
        position = point;
        return GroundOf(up ?? scene.Physics.UsualUp)?.FindNearest(point, reach, out position, areas) ?? false;
    }

    /// <summary>The ground for those who have this up. Null while the level is being built.</summary>
    internal NavigationGround? GroundOf(Vector3 up)
    {
        if (scene.Births.AreHeldBack)
        {
            return null;
        }

        NavigationGround? nearest = null;
        foreach (NavigationGround ground in grounds)
        {
            if (nearest == null || Vector3.Dot(ground.Up, up) > Vector3.Dot(nearest.Up, up))
            {
                nearest = ground;
            }
        }

        if (nearest == null || (grounds.Count < MostGrounds && Maths.Angle(nearest.Up, up) > SameGround))
        {
            grounds.Add(nearest = new NavigationGround(scene, Straighten(up), stay.Token));
        }

        return nearest;
    }

    /// <summary>Another level began: its ground is another one.</summary>
    internal void Forget()
    {
        grounds.Clear();
        Loose.Forget();
        Decks.Forget();
    }

    /// <summary>
    /// Nobody waits for the ways of another level any more, which take seconds and hundreds of megabytes. Whoever tries the same one again
    /// does, also when he comes from the home screen.
    /// </summary>
    internal void Enter(string level)
    {
        if (level == knownLevel || level == scene.Project.Levels.FirstOrDefault())
        {
            return;
        }

        knownLevel = level;
        stay.Cancel();
        stay = new CancellationTokenSource();
        KnownGrounds.MakeRoom();
    }

    /// <summary>Most walls stand square to the level's floor. Whoever leans a little on one shall not get a slanting mesh.</summary>
    private Vector3 Straighten(Vector3 up)
    {
        Quaternion level = Rotation.FromTo(Vector3.UnitY, scene.Physics.UsualUp);
        foreach (Vector3 axis in (ReadOnlySpan<Vector3>)[Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ])
        {
            Vector3 straight = level.Rotate(axis);
            float along = Vector3.Dot(straight, up);
            if (MathF.Abs(along) > 0.9f)
            {
                return along > 0f ? straight : -straight;
            }
        }

        return up;
    }
}
