using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Tarnwick.Engine;

/// <summary>
/// Between steps, things are seen on their way, behind where the simulation has them already: 40 cm for a fast car. Questions of frame
/// code meet them where they are seen.
/// </summary>
public sealed partial class PhysicsWorld
{
    /// <summary>Metres that nobody notices.</summary>
    private const float Unseen = 0.01f;

    private readonly List<Glide> glides = [];

    /// <summary>Those that code moved or turned since they were found.</summary>
    private readonly List<SimBody> doubtedGlides = [];
    private bool areGlidesStale;

    /// <summary>It may be seen where the simulation has it now.</summary>
    internal void DoubtGlide(SimBody sim) => doubtedGlides.Add(sim);

    /// <summary>What moves is shown in another place than before.</summary>
    private void DoubtGlides() => areGlidesStale = true;

    private void CatchUpWithGlides()
    {
        if (areGlidesStale || doubtedGlides.Count > 0)
        {
            FindGlides();
        }
    }

    private void FindGlides()
    {
        if (areGlidesStale)
        {
            ForgetGlides();
            foreach (SimBody sim in moving)
            {
                AddGlide(sim);
            }

            foreach (Mover mover in Movers.All)
            {
                if (mover.IsGliding && PhysicalObject.Find(mover.Transform)?.Sim is { IsFree: false } sim)
                {
                    AddGlide(sim);
                }
            }
        }

        foreach (SimBody sim in doubtedGlides)
        {
            AddGlide(sim);
        }

        doubtedGlides.Clear();
    }

    private void ForgetGlides()
    {
        foreach (Glide glide in glides)
        {
            glide.Sim.GlideNumber = -1;
        }

        glides.Clear();
        doubtedGlides.Clear();
        areGlidesStale = false;
    }

    private void AddGlide(SimBody sim)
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

    /// <param name="Sim">What is seen elsewhere.</param>
    /// <param name="Way">From where the simulation has it to where it is seen.</param>
    /// <param name="Centre">That of a ball around it, where it is seen.</param>
    /// <param name="Radius">That of the ball.</param>
    private readonly record struct Glide(SimBody Sim, RigidPose Way, Vector3 Centre, float Radius)
    {
        public bool MayBeMet(Vector3 origin, Vector3 direction, float reach, float width)
        {
            Vector3 way = Centre - origin;
            way -= direction * Math.Clamp(Vector3.Dot(way, direction), 0f, reach);
            return way.LengthSquared() <= (Radius + width) * (Radius + width);
        }

        public RayHit Carry(in RayHit hit) =>
            hit with { Point = Way.ToWorld(hit.Point), Normal = Vector3.Transform(hit.Normal, Way.Rotation) };
    }
}
