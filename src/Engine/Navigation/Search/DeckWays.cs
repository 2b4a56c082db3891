using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Ways on a ferry, a lift or whatever else moves, which no mesh knows: whoever stands there goes straight to what is there, too, or in one
/// turn round a car or a cabin.
/// </summary>
internal sealed class DeckWays(Scene scene)
{
    /// <summary>Metres: half of somebody's width, and where a ball of that size feels for what is in the way.</summary>
    private const float Girth = 0.35f;
    private const float Knee = 0.7f;

    /// <summary>Metres over the deck in which somebody who leaps still counts as being there.</summary>
    private const float Leap = 1.2f;

    /// <summary>Metres between two looks at whether there is deck below.</summary>
    private const float Stride = 1f;

    /// <summary>Metres: how far the shore may be, a gap that no foot falls into, and from where nobody comes up again.</summary>
    private const float Near = 12f;
    private const float Foot = 0.25f;
    private const float Deep = 3f;

    /// <summary>Metres a second, metres that a foot climbs, and metres between two looks for the edge of a deck.</summary>
    private const float Still = 0.05f;
    private const float Stair = 0.45f;
    private const float Step = 0.5f;

    /// <summary>Degrees from the straight way ashore.</summary>
    private static readonly float[] Turns = [0f, 45f, -45f, 90f, -90f, 135f, -135f, 180f];

    /// <summary>Metres to the side of what is in the way.</summary>
    private static readonly float[] Asides = [1.5f, -1.5f, 2.5f, -2.5f, 4f, -4f];

    private readonly List<Collider> around = [];
    private readonly List<RayHit> met = [];

    /// <summary>Fills the path. False if one of the two isn't on such a deck, or not on the same.</summary>
    public bool Find(NavigationAgent who, Vector3 to, NavigationPath path)
    {
        Ground ground = Ground.Of(who.Object);
        Vector3 from = who.Transform.Position, up = scene.Physics.UpOf(who.Object);
        if (ground.Deck is not { } deck || !IsOver(ground, to, up))
        {
            return false;
        }

        path.Clear();
        path.Add(from);
        path.Status = PathStatus.Complete;
        if (!IsFree(ground, from, to, up, out Vector3 stop))
        {
            if (FindTurn(ground, from, stop, to, up) is { } turn)
            {
                path.Add(turn);
            }
            else
            {
                (to, path.Status) = (stop, PathStatus.Partial);
            }
        }

        path.Add(to);
        path.TieTo(deck);
        return true;
    }

    /// <summary>The shore is near enough for a way, but he would fall between the two.</summary>
    public bool IsCutOff(NavigationAgent who, NavigationGround mesh) =>
        Ground.Of(who.Object).Deck != null && mesh.FindNearest(who.Transform.Position, Near, out Vector3 edge, who.Areas)
        && HasGap(who.Transform.Position, edge, mesh.Up * Deep);

    /// <summary>Fills the path with the way on board of what lies at the shore, or ashore from there. False where none leads.</summary>
    public bool FindOverShore(NavigationAgent who, NavigationGround mesh, Vector3 to, NavigationPath path)
    {
        Vector3 from = who.Transform.Position;
        Ground left = Ground.Of(who.Object), goal = Ground.Below(who.Transform, to);
        if (left.Deck != null && FindGangway(left, from, to, who, mesh) is { } off
            && mesh.FindPath(off.Ashore, to, path, who.Areas, who.Obstacles))
        {
            path.Replace(0, -1, [from, off.OnBoard]);
            return true;
        }

        if (left.Deck == null && goal.Deck != null && FindGangway(goal, to, from, who, mesh) is { } on
            && mesh.FindPath(from, on.Ashore, path, who.Areas, who.Obstacles) && path.Status == PathStatus.Complete)
        {
            path.Add(on.OnBoard);
            return true;
        }

        return false;
    }

    /// <summary>What it looked at last is gone with its level.</summary>
    public void Forget()
    {
        around.Clear();
        met.Clear();
    }

    /// <summary>Where one steps over the edge of a deck that lies still: straight ahead of a place on it, or to another side.</summary>
    private (Vector3 OnBoard, Vector3 Ashore)? FindGangway(
        Ground ground, Vector3 place, Vector3 toward, NavigationAgent who, NavigationGround mesh)
    {
        if (ground.VelocityAt(place).Length() > Still)
        {
            return null;
        }

        Vector3 up = mesh.Up, ahead = (toward - place).OnPlane(up).Normalized();
        foreach (float turn in Turns)
        {
            Vector3 aside = Rotation.AngleAxis(turn, up).Rotate(ahead), edge = place;
            for (float gone = 0f; gone < Near && IsOver(ground, edge + (aside * Step), up); gone += Step)
            {
                edge += aside * Step;
            }

            if (mesh.FindNearest(edge + (aside * (Step + Girth)), Step + Girth, out Vector3 shore, who.Areas)
                && MathF.Abs(Vector3.Dot(shore - edge, up)) < Stair && !HasGap(edge, shore, up * Deep) && IsOpen(place, shore, up))
            {
                return (edge, shore);
            }
        }

        return null;
    }

    /// <summary>No rail or cabin stands between the two.</summary>
    private bool IsOpen(Vector3 from, Vector3 to, Vector3 up)
    {
        Vector3 way = to - from;
        scene.Physics.LookWideAll(from + (up * Knee), Girth * 0.5f, way.Normalized(), met, way.Length());
        return !met.Exists(static hit => hit.Collider.IsOnMesh || LooseThings.IsLoose(hit.Collider));
    }

    /// <param name="deep">What lies below that catches nobody.</param>
    private bool HasGap(Vector3 from, Vector3 to, Vector3 deep)
    {
        float length = Vector3.Distance(from, to);
        int missing = 0;
        for (float gone = Foot; gone < length && missing < 2; gone += Foot)
        {
            Vector3 place = Vector3.Lerp(from, to, gone / length);
            scene.Physics.OverlapCapsule(place, place - deep, Girth * 0.5f, around);
            missing = around.Exists(static part => part is { IsTrigger: false, Sim.IsFree: false }) ? 0 : missing + 1;
        }

        return missing > 1;
    }

    private Vector3? FindTurn(Ground ground, Vector3 from, Vector3 stop, Vector3 to, Vector3 up)
    {
        Vector3 ahead = (to - from).OnPlane(up).Normalized(), side = Vector3.Cross(up, ahead);
        foreach (float aside in Asides)
        {
            Vector3 turn = stop + (ahead * Girth) + (side * aside);
            if (IsFree(ground, from, turn, up, out _) && IsFree(ground, turn, to, up, out _))
            {
                return turn;
            }
        }

        return null;
    }

    /// <param name="stop">The last place from which there is no way on.</param>
    private bool IsFree(Ground ground, Vector3 from, Vector3 to, Vector3 up, out Vector3 stop)
    {
        Vector3 way = to - from;
        float length = way.Length(), free = length;
        Vector3 ahead = way.Normalized();
        scene.Physics.LookWideAll(from + (up * Knee), Girth, ahead, met, length);
        foreach (RayHit hit in met)
        {
            if (LooseThings.IsLoose(hit.Collider))
            {
                free = MathF.Min(free, MathF.Max(0f, hit.Distance - Girth));
            }
        }

        for (float gone = Stride; gone < free; gone += Stride)
        {
            if (!IsOver(ground, from + (ahead * gone), up))
            {
                free = gone - Stride;
            }
        }

        stop = from + (ahead * free);
        return free >= length && IsOver(ground, to, up);
    }

    private bool IsOver(Ground ground, Vector3 place, Vector3 up)
    {
        scene.Physics.OverlapCapsule(place, place - (up * Leap), Girth * 0.5f, around);
        return around.Exists(part => !part.IsTrigger && ground.Bears(part));
    }
}
