using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Keeps landscapes solid all the way down. Their triangles push only what they touch from above, so that whatever spins, falls or is
/// pressed deeper than its middle within a step would go on falling below them.
/// </summary>
internal sealed class Bedrock
{
    /// <summary>How far a ball inside a thing may be sunk, in radii: the simulation itself pushes out what is less deep.</summary>
    private const float Deepest = 0.6f;

    /// <summary>Halvings of a step's way until the place is found where something went in: a centimetre at 60 m/s.</summary>
    private const int Halvings = 7;

    private readonly List<Landscape> grounds = [];

    public void Add(Landscape ground) => grounds.Add(ground);

    public void Remove(Landscape ground) => grounds.Remove(ground);

    /// <summary>The way out for a body that a step left too deep in the ground, and where up is there; false for all others.</summary>
    public bool FindWayOut(SimBody sim, in RigidPose before, in RigidPose now, out Vector3 way, out Vector3 up)
    {
        way = up = default;
        float deepest = 0f;
        foreach (Landscape ground in grounds)
        {
            foreach (Core core in sim.Cores)
            {
                Vector3 centre = now.ToWorld(core.Centre);
                if (!ground.FindHeight(centre, out float height, out Vector3 face) || height >= LowestOf(core)
                    || core.Radius - height <= deepest || !ground.IsSolidFor(core.Part.Collider))
                {
                    continue;
                }

                deepest = core.Radius - height;
                up = face;
                way = height > -core.Radius ? face * deepest : WayBack(ground, before.ToWorld(core.Centre), centre, core.Radius, ref up);
            }
        }

        return deepest > 0f;
    }

    /// <summary>
    /// Metres over the ground that a ball's middle needs. Whoever keeps himself on the ground may stand in a slope as deep as a step:
    /// pushed out of a bank beside his way, he would walk into it again, and tremble.
    /// </summary>
    private static float LowestOf(in Core core) =>
        (core.Radius * (1f - Deepest)) - (core.Part.Collider is CapsuleCollider feet ? feet.StepHeight : 0f);

    /// <summary>To where something went into a hill, which may be a cliff; from below, straight up.</summary>
    private static Vector3 WayBack(Landscape ground, Vector3 before, Vector3 now, float radius, ref Vector3 face)
    {
        if (!ground.FindHeight(before, out float height, out _) || height < 0f)
        {
            Vector3 up = ground.Transform.Up;
            ground.FindHeight(now, out height, out face);
            return up * ((radius - height) / Vector3.Dot(face, up));
        }

        Vector3 above = before, below = now;
        for (int i = 0; i < Halvings; i++)
        {
            Vector3 middle = (above + below) * 0.5f;
            if (ground.FindHeight(middle, out height, out Vector3 there) && height < 0f)
            {
                (below, face) = (middle, there);
            }
            else
            {
                above = middle;
            }
        }

        return above + (face * radius) - now;
    }
}
