using System.Numerics;
using System.Runtime.InteropServices;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>Centre of mass and inertia, from the mass of the body and the shape of its colliders.</summary>
internal sealed partial class SimBody
{
    /// <summary>For each kilogram: that of a ball of four centimetres.</summary>
    private const double LeastInertia = 0.00064;

    /// <summary>Metres: what is thinner than a step and no longer than a rifle lies about, and nobody stands on it.</summary>
    private const float ThinnestFloor = 0.3f;
    private const float ShortestFloor = 1f;

    private readonly List<Core> cores = [];
    private bool isMassStale;

    /// <summary>For free bodies: half the thickness of the thinnest collider.</summary>
    public float SmallestReach { get; private set; } = 0.5f;

    /// <summary>A free body that feet push aside.</summary>
    public bool IsSmall { get; private set; }

    /// <summary>The centre of mass as seen from the object, in metres. Zero for what isn't free.</summary>
    public Vector3 Centre { get; private set; }

    /// <summary>For free bodies: what is surely solid of them.</summary>
    public ReadOnlySpan<Core> Cores => CollectionsMarshal.AsSpan(cores);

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
        IsSmall = false;
        cores.Clear();
        if (!IsFree)
        {
            MoveCentre(Vector3.Zero);
            return;
        }

        float volume = 0f;
        Vector3 moment = Vector3.Zero;
        JMatrix inertia = default;
        JBoundingBox whole = JBoundingBox.SmallBox;
        SmallestReach = float.PositiveInfinity;
        foreach (RigidBodyShape part in Inner.Shapes)
        {
            if (part is ConvexPart { Collider.IsWeightless: true })
            {
                continue;
            }

            part.CalculateMassInertia(out JSymmetricMatrix own, out JVector centre, out float mass);
            volume += mass;
            moment += (Vector3)centre * mass;
            inertia += own.ToMatrix();
            part.CalculateBoundingBox(Quaternion.Identity, Vector3.Zero, out JBoundingBox box);
            whole = JBoundingBox.CreateMerged(whole, box);
            Vector3 size = box.Max - box.Min;
            float reach = MathF.Min(size.X, MathF.Min(size.Y, size.Z)) * 0.5f;
            SmallestReach = MathF.Min(SmallestReach, reach);
            (part as ConvexPart)?.AddCores(cores, Centre, centre, reach);
        }

        Vector3 side = whole.Max - whole.Min;
        IsSmall = MathF.Min(side.X, MathF.Min(side.Y, side.Z)) < ThinnestFloor
            && MathF.Max(side.X, MathF.Max(side.Y, side.Z)) < ShortestFloor;

        // The parts report about the present centre; the simulation wants the inertia about the new one.
        Vector3 c = volume > 0f ? moment / volume : Vector3.Zero;
        SetInertia(inertia, volume, c);
        MoveCentre(Owner!.OwnCentreOfMass ?? (Centre + c));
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
        Owner?.DoubtJoints();
        foreach (Collider collider in Colliders)
        {
            if (!collider.IsZone)
            {
                collider.PlaceParts();
            }
        }
    }

    private void SetInertia(in JMatrix sum, float volume, Vector3 c)
    {
        double weight = Owner!.Mass, scale = volume > 0f ? weight / volume : 0.0;

        // Small things get a little more than they have: else they tumble faster than steps can follow.
        double least = weight * (LeastInertia + (1e-5 * c.LengthSquared()));
        double xx = least + ((sum.M11 - ((double)volume * ((c.Y * c.Y) + (c.Z * c.Z)))) * scale);
        double yy = least + ((sum.M22 - ((double)volume * ((c.X * c.X) + (c.Z * c.Z)))) * scale);
        double zz = least + ((sum.M33 - ((double)volume * ((c.X * c.X) + (c.Y * c.Y)))) * scale);
        double xy = (sum.M12 + ((double)volume * c.X * c.Y)) * scale;
        double xz = (sum.M13 + ((double)volume * c.X * c.Z)) * scale;
        double yz = (sum.M23 + ((double)volume * c.Y * c.Z)) * scale;
        double a = (yy * zz) - (yz * yz), b = (xz * yz) - (xy * zz), d = (xy * yz) - (xz * yy);
        double determinant = (xx * a) + (xy * b) + (xz * d);
        var inverse = new JSymmetricMatrix(
            (float)(a / determinant),
            (float)(b / determinant),
            (float)(d / determinant),
            (float)(((xx * zz) - (xz * xz)) / determinant),
            (float)(((xy * xz) - (xx * yz)) / determinant),
            (float)(((xx * yy) - (xy * xy)) / determinant));
        Inner.SetMassInertia(inverse, (float)(1.0 / weight), setAsInverse: true);
    }
}
