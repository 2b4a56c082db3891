using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>The collider's shapes in the simulation.</summary>
public abstract partial class Collider
{
    private bool isFitStale = true;
    private Vector3 fittedScale;
    private RigidPose offset = new(Vector3.Zero, Quaternion.Identity);

    /// <summary>Of a mesh, whose thousands of triangles rarely move.</summary>
    private (RigidBodyShape[]? Parts, JVector Position, JQuaternion Rotation, Bounds Bounds) measured;

    /// <summary>Set while the collider runs.</summary>
    internal PhysicalObject? Home { get; set; }

    /// <summary>What carries it in the simulation.</summary>
    internal SimBody? Sim { get; private set; }

    /// <summary>One for convex shapes, one for each triangle of a mesh, none while it has no volume.</summary>
    internal RigidBodyShape[] Parts { get; private set; } = [];

    /// <summary>How the parts stand in the simulation just now, which <see cref="IsTrigger"/> may be ahead of.</summary>
    internal bool IsZone { get; private set; }

    /// <summary>No look meets it.</summary>
    internal bool IsAir => IsZone && !IsAlwaysSeen;

    /// <summary>What <see cref="IsZone"/> was when triggers were last compared with it.</summary>
    internal bool WasZone { get; set; }

    /// <summary>Where it stood when ways over the level were made.</summary>
    private RigidPose? surveyed;

    /// <summary>Whoever looks for a way knows that it stands here.</summary>
    internal bool IsOnMesh => surveyed is { } pose && pose.IsAbout(RigidPose.Of(Transform));

    /// <summary>A trigger's body moved on without it.</summary>
    private bool isLeftBehind;

    private bool isSeenTrigger;

    /// <summary>The last round in which triggers were compared with it.</summary>
    internal int LookedAt { get; set; }

    /// <summary>The last look for newcomers by which this one was with who looked.</summary>
    internal int MetIn { get; set; }

    /// <summary>As of the round <see cref="AskedAt"/>, whether somebody cares that this trigger meets others.</summary>
    internal bool AdmitsTriggers { get; set; }

    internal int AskedAt { get; set; }

    /// <summary>Only for a trigger that notices few.</summary>
    internal Surroundings? Surroundings { get; set; }

    internal virtual Vector3 LocalCentre => Vector3.Zero;

    /// <summary>How the simulation's shape is turned on the object.</summary>
    internal virtual Quaternion LocalRotation => Quaternion.Identity;

    internal void Survey() => surveyed = RigidPose.Of(Transform);

    /// <summary>Moves over to another body. The parts follow in <see cref="Follow"/>.</summary>
    internal void HandTo(SimBody? owner)
    {
        RemoveParts();
        Sim?.Colliders.Remove(this);
        Sim = owner;
        owner?.Colliders.Add(this);
        if (Material != null)
        {
            owner?.RefreshSurfaces();
        }
    }

    /// <summary>
    /// A trigger goes after its body when somebody asks for triggers: the feet of a crowd move at each step, and hardly anybody does.
    /// </summary>
    internal void PlaceLater()
    {
        if (IsAlwaysSeen)
        {
            PlaceParts();
        }
        else
        {
            isLeftBehind = true;
            Home!.QueueZones();
        }
    }

    /// <summary>Brings the parts to the size, place and kind that the collider has now.</summary>
    internal void Follow()
    {
        if (Sim is not { } sim)
        {
            return;
        }

        Vector3 scale = Transform.Scale;
        RigidPose pose = OffsetFrom(sim.Home.Transform);
        bool isMoved = IsZone ? !pose.IsAbout(offset) : pose != offset;
        offset = isMoved || isFitStale ? pose : offset;
        if (isFitStale || scale != fittedScale || (isMoved && Parts is [TrianglePart, ..]))
        {
            isFitStale = false;
            fittedScale = scale;
            MakeParts(sim, scale);
            Physics.Triggers.Notice(this);
            sim.ShapeChanged();
        }
        else if (isLeftBehind && !isMoved)
        {
            PlaceParts();
        }
        else if (isMoved)
        {
            PlaceParts();
            Physics.Triggers.Notice(this);
            if (!IsZone)
            {
                sim.ShapeChanged();
            }
        }
    }

    /// <summary>Says that the size changed.</summary>
    private protected void Refit()
    {
        isFitStale = true;
        Home?.Queue();
    }

    /// <summary>Puts the parts where they belong on the body, or in the world.</summary>
    internal void PlaceParts()
    {
        if (Parts is not [ConvexPart part])
        {
            return;
        }

        var own = new RigidPose(offset.ToWorld(LocalCentre * fittedScale), offset.Rotation * LocalRotation);
        if (IsZone)
        {
            isLeftBehind = false;
            part.Place(Sim!.Pose * own);
            Physics.Triggers.Zones.Follow(part);
        }
        else
        {
            part.Place(own with { Position = own.Position - Sim!.Centre });
            if (part.RigidBody != null)
            {
                Physics.Library.DynamicTree.Follow(part);
            }
        }
    }

    internal void RemoveParts()
    {
        if (Parts.Length > 0)
        {
            if (IsZone)
            {
                Physics.Triggers.Zones.RemoveProxy(Parts[0]);
            }
            else
            {
                Sim!.Inner.RemoveShapes(Parts, Jitter2.Dynamics.MassInertiaUpdateMode.Preserve);
            }

            Sim!.MassChanged();
            Physics.Contacts.Doubt(this);
        }

        Parts = [];
        isFitStale = true;
        CountSeen();
    }

    /// <summary>Hardly any trigger is seen, and looks pass over all of them where there is none.</summary>
    private void CountSeen()
    {
        if (isSeenTrigger != (IsZone && IsAlwaysSeen && Parts.Length > 0))
        {
            isSeenTrigger = !isSeenTrigger;
            Physics.Triggers.SeenCount += isSeenTrigger ? 1 : -1;
        }
    }

    /// <summary>For shapes of the simulation: the corner numbers of a mesh are wrapped with their owner.</summary>
    private protected virtual RigidBodyShape[]? MakeTriangles(SimBody sim, Vector3 scale, in RigidPose pose) => null;

    private void MakeParts(SimBody sim, Vector3 scale)
    {
        if (!IsTrigger && MakeTriangles(sim, scale, offset) is { } triangles)
        {
            RemoveParts();
            IsZone = false;
            Parts = triangles;
            sim.Inner.AddShapes(triangles, Jitter2.Dynamics.MassInertiaUpdateMode.Preserve);
            isFitStale = false;
            return;
        }

        RigidBodyShape? present = Parts is [ConvexPart old] && IsZone == IsTrigger ? old.OriginalShape : null;
        RigidBodyShape? fitted = Fit(present, scale);
        if (fitted == null || fitted != present)
        {
            RemoveParts();
            isFitStale = false;
            if (fitted == null)
            {
                return;
            }

            IsZone = IsTrigger;
            var part = new ConvexPart(this, fitted);
            Parts = [part];
            if (IsZone)
            {
                Physics.Triggers.Zones.AddProxy(part, false);
                CountSeen();
            }
            else
            {
                PlaceParts();
                sim.Inner.AddShape(part, Jitter2.Dynamics.MassInertiaUpdateMode.Preserve);
            }
        }

        PlaceParts();
        sim.MassChanged();
    }

    /// <summary>Where this object stands on the body's object, in metres. Computed from local values, so that it never drifts.</summary>
    private RigidPose OffsetFrom(Transform body)
    {
        var pose = new RigidPose(Vector3.Zero, Quaternion.Identity);
        for (Transform transform = Transform; transform != body && transform.Parent is { } parent; transform = parent)
        {
            pose = new RigidPose(transform.LocalPosition * parent.Scale, transform.LocalRotation) * pose;
        }

        return pose;
    }

    private Bounds MeasureBounds()
    {
        if (Parts.Length == 0)
        {
            return new Bounds(Transform.Position, Transform.Position);
        }

        JQuaternion rotation = IsZone ? Quaternion.Identity : Sim!.Inner.Orientation;
        JVector position = IsZone ? Vector3.Zero : Sim!.Inner.Position;
        if (measured.Parts == Parts && measured.Position == position && measured.Rotation == rotation)
        {
            return measured.Bounds;
        }

        Parts[0].CalculateBoundingBox(rotation, position, out JBoundingBox box);
        for (int i = 1; i < Parts.Length; i++)
        {
            Parts[i].CalculateBoundingBox(rotation, position, out JBoundingBox next);
            JBoundingBox.CreateMerged(box, next, out box);
        }

        var bounds = new Bounds(box.Min, box.Max);
        if (Parts.Length > 1)
        {
            measured = (Parts, position, rotation, bounds);
        }

        return bounds;
    }
}
