using System.Numerics;
using System.Runtime.InteropServices;
using Jitter2.Collision.Shapes;

namespace Tarnwick.Engine;

/// <summary>
/// Between steps, things are seen on their way, behind where the simulation has them already: 40 cm for a fast car. Questions of frame
/// code meet them where they are seen.
/// </summary>
internal sealed class Glides(PhysicsWorld world)
{
    /// <summary>Metres that nobody notices.</summary>
    private const float Unseen = 0.01f;

    private readonly List<Glide> glides = [];

    /// <summary>Those that code moved or turned since they were found.</summary>
    private readonly List<SimBody> doubted = [];
    private bool areStale;

    /// <summary>As found last. One whose number is no longer its <see cref="SimBody.GlideNumber"/> was moved by code since.</summary>
    public ReadOnlySpan<Glide> All => CollectionsMarshal.AsSpan(glides);

    public bool IsEmpty => glides.Count == 0;

    /// <summary>The body may be seen where the simulation has it now.</summary>
    public void Doubt(SimBody sim) => doubted.Add(sim);

    /// <summary>What moves is shown in another place than before.</summary>
    public void DoubtAll() => areStale = true;

    public void CatchUp()
    {
        if (areStale)
        {
            Forget();
            foreach (SimBody sim in world.Moving)
            {
                Add(sim);
            }

            foreach (Mover mover in world.Movers.All)
            {
                if (mover.IsGliding && PhysicalObject.Find(mover.Transform)?.Sim is { IsFree: false } sim)
                {
                    Add(sim);
                }
            }
        }

        foreach (SimBody sim in doubted)
        {
            Add(sim);
        }

        doubted.Clear();
    }

    public void Forget()
    {
        foreach (Glide glide in glides)
        {
            glide.Sim.GlideNumber = -1;
        }

        glides.Clear();
        doubted.Clear();
        areStale = false;
    }

    private void Add(SimBody sim)
    {
        if (sim.IsGone || sim.GlideNumber >= 0)
        {
            return;
        }

        RigidPose pose = sim.Pose, seen = RigidPose.Of(sim.Home.Transform);
        if ((pose.Position - seen.Position).LengthSquared() < Unseen * Unseen)
        {
            return;
        }

        var min = new Vector3(float.PositiveInfinity);
        Vector3 max = -min;
        foreach (Collider collider in sim.Colliders)
        {
            if (!collider.IsAir)
            {
                foreach (RigidBodyShape part in collider.Parts)
                {
                    min = Vector3.Min(min, part.WorldBoundingBox.Min);
                    max = Vector3.Max(max, part.WorldBoundingBox.Max);
                }
            }
        }

        if (min.X <= max.X)
        {
            RigidPose way = seen * pose.Inverse();
            sim.GlideNumber = glides.Count;
            glides.Add(new Glide(sim, way, way.ToWorld((min + max) * 0.5f), (max - min).Length() * 0.5f));
        }
    }
}
