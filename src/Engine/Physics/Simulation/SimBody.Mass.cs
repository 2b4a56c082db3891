using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>Centre of mass and inertia, from the mass of the body and the shape of its colliders.</summary>
internal sealed partial class SimBody
{
    /// <summary>Half the thickness of its thinnest collider.</summary>
    private float smallestReach = 0.5f;
    private bool isMassStale;

    /// <summary>The centre of mass as seen from the object, in metres. Zero for what isn't free.</summary>
    public Vector3 Centre { get; private set; }

    public void MassChanged()
    {
        if (!isMassStale)
        {
            isMassStale = true;
            world.WeighLater(this);
        }
    }

    public void Weigh()
    {
        isMassStale = false;
        if (!IsFree)
        {
            MoveCentre(Vector3.Zero);
            return;
        }

        float volume = 0f;
        Vector3 moment = Vector3.Zero;
        JMatrix inertia = default;
        smallestReach = float.PositiveInfinity;
        foreach (RigidBodyShape part in Inner.Shapes)
        {
            part.CalculateMassInertia(out JSymmetricMatrix own, out JVector centre, out float mass);
            volume += mass;
            moment += (Vector3)centre * mass;
            inertia += own.ToMatrix();
            part.CalculateBoundingBox(Quaternion.Identity, Vector3.Zero, out JBoundingBox box);
            Vector3 size = box.Max - box.Min;
            smallestReach = MathF.Min(smallestReach, MathF.Min(size.X, MathF.Min(size.Y, size.Z)) * 0.5f);
        }

        float weight = Owner!.Mass;
        if (volume <= 0f)
        {
            float ball = 0.1f * weight;
            Inner.SetMassInertia(new JSymmetricMatrix(ball, 0f, 0f, ball, 0f, ball), weight);
            MoveCentre(Owner.OwnCentreOfMass ?? Vector3.Zero);
            return;
        }

        // The parts report about the present centre; the simulation wants the inertia about the new one.
        Vector3 c = moment / volume;
        float scale = weight / volume;
        Inner.SetMassInertia(
            new JSymmetricMatrix(
                (inertia.M11 - (volume * ((c.Y * c.Y) + (c.Z * c.Z)))) * scale,
                (inertia.M12 + (volume * c.X * c.Y)) * scale,
                (inertia.M13 + (volume * c.X * c.Z)) * scale,
                (inertia.M22 - (volume * ((c.X * c.X) + (c.Z * c.Z)))) * scale,
                (inertia.M23 + (volume * c.Y * c.Z)) * scale,
                (inertia.M33 - (volume * ((c.X * c.X) + (c.Y * c.Y)))) * scale),
            weight);
        MoveCentre(Owner.OwnCentreOfMass ?? (Centre + c));
    }

    /// <summary>Leaves the object where it is and the inertia as it was.</summary>
    public void MoveCentre(Vector3 centre)
    {
        if ((centre - Centre).LengthSquared() < 1e-12f)
        {
            return;
        }

        RigidPose pose = Pose;
        Centre = centre;
        Inner.Data.Position = pose.ToWorld(centre);
        foreach (Collider collider in Colliders)
        {
            if (!collider.IsZone)
            {
                collider.PlaceParts();
            }
        }
    }
}
