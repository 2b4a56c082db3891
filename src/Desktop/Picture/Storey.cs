using System.Numerics;
using System.Runtime.CompilerServices;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// Between which heights a lamp shines that hangs in a house with rooms one above another: neither through the floor below it nor through
/// the ceiling. Measured once, when it is first seen; what is carried about shines everywhere.
/// </summary>
internal sealed class Storey
{
    /// <summary>
    /// To so many sides floor and ceiling are looked for, and so many must find them at one height: else it is a hall with galleries.
    /// </summary>
    private const int Sides = 8, MostSides = 6;
    private const float Even = 0.3f;

    /// <summary>So much of its range around the lamp counts, up to this near to a wall in metres.</summary>
    private const float Around = 0.6f, BeforeWall = 0.4f;

    /// <summary>Metres from one side of a floor to where the next room has surely begun, and how high that is at least.</summary>
    private const float Thickness = 0.7f, Room = 1.2f;
    private const float Stirs = 0.05f;

    private static readonly ConditionalWeakTable<Light, Storey> Known = [];
    private static readonly LayerMask Solids = LayerMask.Of(0);

    private Vector3 measuredAt;

    public float Lowest { get; private set; } = float.NegativeInfinity;

    public float Highest { get; private set; } = float.PositiveInfinity;

    public static Storey Of(Light lamp, Vector3 place)
    {
        if (!Known.TryGetValue(lamp, out Storey? storey))
        {
            storey = new Storey { measuredAt = place };
            storey.Measure(lamp.Scene.Physics, place, lamp.Range);
            Known.Add(lamp, storey);
        }
        else if (Vector3.DistanceSquared(storey.measuredAt, place) > Stirs * Stirs)
        {
            (storey.Lowest, storey.Highest) = (float.NegativeInfinity, float.PositiveInfinity);
        }

        return storey;
    }

    private void Measure(PhysicsWorld physics, Vector3 place, float range)
    {
        if (FindFace(physics, place, Vector3.UnitY, range) is { } ceiling && FindFace(physics, place, -Vector3.UnitY, range) is { } floor)
        {
            Lowest = IsRoomBeyond(physics, place with { Y = floor }, -Vector3.UnitY, range) ? floor : Lowest;
            Highest = IsRoomBeyond(physics, place with { Y = ceiling }, Vector3.UnitY, range) ? ceiling : Highest;
        }
    }

    /// <summary>How high the floor or ceiling lies. Tables and the gap of some stairs don't count.</summary>
    private static float? FindFace(PhysicsWorld physics, Vector3 place, Vector3 way, float range)
    {
        Span<float> heights = stackalloc float[Sides];
        for (int i = 0; i < Sides; i++)
        {
            (float z, float x) = MathF.SinCos(i * MathF.Tau / Sides);
            var aside = new Vector3(x, 0f, z);
            float far = physics.Look(place, aside, out RayHit wall, range * Around, Solids) ? wall.Distance - BeforeWall : range * Around;
            heights[i] = physics.Look(place + (aside * far), way, out RayHit hit, range, Solids) ? hit.Point.Y : float.PositiveInfinity;
        }

        heights.Sort();
        float middle = heights[Sides / 2];
        int even = 0;
        foreach (float height in heights)
        {
            even += MathF.Abs(height - middle) < Even ? 1 : 0;
        }

        return even >= MostSides ? middle : null;
    }

    private static bool IsRoomBeyond(PhysicsWorld physics, Vector3 face, Vector3 way, float range) =>
        physics.Look(face + (way * Thickness), way, out RayHit next, range, Solids) && next.Distance > Room;
}
