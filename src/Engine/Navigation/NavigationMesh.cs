using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>The walkable ground of a level as rectangles and the edges between them. Made once; it doesn't follow what moves.</summary>
internal sealed class NavigationMesh
{
    /// <summary>Further away nobody counts cells.</summary>
    private const float FarthestCell = 1e6f;

    /// <summary>Squares all around a place that are looked at before the heights of the whole surroundings are.</summary>
    private const int NearRings = 2;

    private readonly FloorGrid floors;
    private readonly FloorHeights heights;
    private readonly NavigationGate[] gates;
    private readonly int[] patchOf;
    private readonly PatchEdges edges;

    /// <param name="ground">That of the survey, or of an earlier one of the same level.</param>
    public NavigationMesh(LevelSurvey survey, CutGround ground)
    {
        (floors, heights, Patches, patchOf) = (ground.Floors, ground.Heights, ground.Patches, ground.PatchOf);
        gates = [.. survey.Gates.Select(static place => place.Gate)];
        edges = survey.Passages.Count == 0 ? ground.Edges : new PatchEdges(ground, Resolve(survey.Passages));
    }

    public Patch[] Patches { get; }

    public FloorGrid Floors => floors;

    public Islands Islands => edges.Islands;

    public ReadOnlySpan<Portal> PortalsOf(int patch) => edges.Of(patch);

    /// <summary>The walkable place nearest to a point, and its patch. Ground far above or below counts as farther.</summary>
    public bool FindNearest(Vector3 point, float reach, uint areas, out Vector3 position, out int patch)
    {
        (position, patch) = (default, FloorGrid.None);
        Vector2 place = (new Vector2(point.X, point.Z) - floors.Corner) / floors.Cell;
        if (!(MathF.Abs(place.X) < FarthestCell && MathF.Abs(place.Y) < FarthestCell))
        {
            return false;
        }

        int middleX = (int)MathF.Floor(place.X), middleZ = (int)MathF.Floor(place.Y);
        int lastRing = Math.Max(Math.Max(middleX, floors.Width - middleX), Math.Max(middleZ, floors.Depth - middleZ));
        float least = reach * reach, gap = 0f;
        for (int ring = 0; ring <= lastRing && IsWithin(ring, gap, least); ring++)
        {
            if (ring == NearRings)
            {
                gap = heights.GapTo(point.Y, middleX, middleZ, (int)MathF.Min(lastRing, (MathF.Sqrt(least) / floors.Cell) + 1f));
            }

            for (int z = middleZ - ring; z <= middleZ + ring; z++)
            {
                bool isEdge = z == middleZ - ring || z == middleZ + ring;
                for (int x = middleX - ring; x <= middleX + ring; x += isEdge || ring == 0 ? 1 : ring * 2)
                {
                    Look(x, z, point, areas, ref least, ref position, ref patch);
                }
            }
        }

        return patch != FloorGrid.None;
    }

    /// <summary>As <see cref="FindNearest"/>, but at any distance, and not always the very nearest on a slope.</summary>
    public Vector3? FindFar(Vector3 point, uint areas)
    {
        Vector3? found = null;
        float least = float.PositiveInfinity;
        for (int i = 0; i < Patches.Length; i++)
        {
            Vector3 position = NearestIn(i, point);
            float distance = Vector3.DistanceSquared(position, point);
            if (distance < least && Allows(i, areas))
            {
                (found, least) = (position, distance);
            }
        }

        // A patch may slope; the place lies on its floor.
        return found is { } place && FloorAt(place) is var floor && floor != FloorGrid.None
            ? place with { Y = floors.HeightOf(floor) } : found;
    }

    /// <summary>The place of a patch that is nearest to a point as seen from above, at about its height.</summary>
    public Vector3 NearestIn(int number, Vector3 point)
    {
        Patch patch = Patches[number];
        Vector2 min = floors.Corner + (new Vector2(patch.Column, patch.Row) * floors.Cell);
        Vector2 max = min + (new Vector2(patch.Width, patch.Depth) * floors.Cell);
        return new Vector3(Math.Clamp(point.X, min.X, max.X), floors.HeightOf(patch.First), Math.Clamp(point.Z, min.Y, max.Y));
    }

    /// <summary>True when one can walk straight from one place to another, both on the mesh.</summary>
    public bool IsStraightWay(Vector3 from, Vector3 to, uint areas)
    {
        var walk = new FloorWalk(floors, FloorAt(from), from, to);
        while (walk.Floor != FloorGrid.None && Allows(patchOf[walk.Floor], areas))
        {
            if (!walk.GoOn())
            {
                return walk.Floor != FloorGrid.None;
            }
        }

        return false;
    }

    public bool Allows(int patch, uint areas) =>
        patch != FloorGrid.None && (areas & (1u << Patches[patch].Area)) != 0
        && (Patches[patch].Gate == 0 || gates[Patches[patch].Gate - 1] is not { IsRunning: true, IsClosed: true });

    public int PatchOf(int floor) => patchOf[floor];

    /// <summary>The floor of the mesh on which this place lies, or none.</summary>
    public int FloorAt(Vector3 position)
    {
        float least = float.PositiveInfinity;
        int found = FloorGrid.None;
        int x = (int)MathF.Floor((position.X - floors.Corner.X) / floors.Cell),
            z = (int)MathF.Floor((position.Z - floors.Corner.Y) / floors.Cell);
        if (x < 0 || z < 0 || x >= floors.Width || z >= floors.Depth)
        {
            return found;
        }

        Range range = floors.In(x, z);
        for (int i = range.Start.Value; i < range.End.Value; i++)
        {
            float distance = MathF.Abs(floors.HeightOf(i) - position.Y);
            if (distance < least && patchOf[i] != FloorGrid.None)
            {
                (found, least) = (i, distance);
            }
        }

        return found;
    }

    /// <summary>Something in this ring around a place, and so far above or below, may be nearer than what was found.</summary>
    private bool IsWithin(int ring, float gap, float least)
    {
        float away = Math.Max(0, ring - 1) * floors.Cell;
        return (away * away) + (gap * gap) <= least;
    }

    private void Look(int x, int z, Vector3 point, uint areas, ref float least, ref Vector3 position, ref int patch)
    {
        if (x < 0 || z < 0 || x >= floors.Width || z >= floors.Depth)
        {
            return;
        }

        var corner = new Vector2(floors.Corner.X + (x * floors.Cell), floors.Corner.Y + (z * floors.Cell));
        float nearX = Math.Clamp(point.X, corner.X, corner.X + floors.Cell), nearZ = Math.Clamp(point.Z, corner.Y, corner.Y + floors.Cell);
        Range range = floors.In(x, z);
        for (int i = range.Start.Value; i < range.End.Value; i++)
        {
            var near = new Vector3(nearX, floors.HeightOf(i), nearZ);
            float distance = Vector3.DistanceSquared(near, point);
            if (distance < least && Allows(patchOf[i], areas))
            {
                (least, position, patch) = (distance, near, patchOf[i]);
            }
        }
    }

    /// <summary>Finds the patches that the links join; those that end in the air are left out.</summary>
    private List<(int From, Portal Portal)> Resolve(List<LinkPassage> passages)
    {
        List<(int, Portal)> found = [];
        foreach (LinkPassage passage in passages)
        {
            if (FindNearest(passage.Start, 1.5f, uint.MaxValue, out Vector3 start, out int from)
                && FindNearest(passage.End, 1.5f, uint.MaxValue, out Vector3 end, out int to) && from != to)
            {
                found.Add((from, new Portal(to, start, start, end, passage.Link)));
                if (passage.Link.IsTwoWay)
                {
                    found.Add((to, new Portal(from, end, end, start, passage.Link)));
                }
            }
        }

        return found;
    }
}
