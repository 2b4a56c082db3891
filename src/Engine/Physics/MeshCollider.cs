using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>
/// Triangles for floors and walls, solid from their front only. On a body that tumbles, and as a trigger, the mesh counts as its convex
/// hull, and so does a round shape everywhere.
/// </summary>
public sealed class MeshCollider : Collider
{
    /// <summary>
    /// Null takes that of the <see cref="MeshRenderer"/> on the same object, or all meshes of the model that stands there.
    /// </summary>
    public Mesh? Mesh
    {
        get;
        set
        {
            if (value != null && !IsSound(value))
            {
                Refuse($"the mesh \"{value.Name}\"");
            }
            else if (field != value)
            {
                field = value;
                Refit();
            }
        }
    }

    /// <summary>Uses the convex hull even where the triangles would do.</summary>
    public bool IsConvex
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Refit();
            }
        }
    }

    internal Mesh? Shape => Mesh ?? Object.Get<MeshRenderer>()?.Mesh ?? Object.Get<ModelInstance>()?.Model?.Whole;

    private ShapeForm Form => Mesh == null ? Object.Get<MeshRenderer>()?.ShownForm ?? default : default;

    protected internal override (string Field, string Text)? FindMistake() =>
        Mesh == null && Object.Get<MeshRenderer>()?.Mesh == null && Object.Get<ModelInstance>()?.Model == null
            ? ("mesh", "is missing, and no `MeshRenderer` or `ModelInstance` beside it has one: nothing is solid here") : null;

    /// <summary>The body became free or stopped being so.</summary>
    internal void KindChanged() => Refit();

    private protected override RigidBodyShape[]? MakeTriangles(SimBody sim, Vector3 scale, in RigidPose pose)
    {
        if (IsConvex || sim.IsFree || Form.IsRound || Shape is not { Triangles.Length: > 0 } shape)
        {
            return null;
        }

        Vector3[] corners = shape.Vertices;
        if (!IsSmallEnough(Bounds.Of(corners).Size * scale))
        {
            return [];
        }

        var placed = new JVector[corners.Length];
        for (int i = 0; i < placed.Length; i++)
        {
            placed[i] = pose.ToWorld(corners[i] * scale);
        }

        // A mirrored mesh would be solid from its back.
        int[] order = shape.Triangles;
        if (scale.X * scale.Y * scale.Z < 0f)
        {
            order = [.. order];
            for (int i = 0; i < order.Length; i += 3)
            {
                (order[i], order[i + 1]) = (order[i + 1], order[i]);
            }
        }

        var mesh = new TriangleMesh(placed, order, ignoreDegenerated: true);
        var parts = new RigidBodyShape[mesh.Indices.Length];
        for (int i = 0; i < parts.Length; i++)
        {
            parts[i] = new TrianglePart(this, mesh, i);
        }

        return parts;
    }

    private protected override RigidBodyShape? Fit(RigidBodyShape? present, Vector3 scale)
    {
        if (Shape is not { Vertices.Length: >= 4 } mesh || Vector3.Abs(mesh.Bounds.Size * scale) is var size && !HasVolume(size))
        {
            return null;
        }

        return Form is { Shape: Engine.Shape.Cylinder, Steps: 0 } && MathF.Abs(size.X - size.Z) < size.X * 0.01f
            ? new CylinderShape(size.Y, size.X * 0.5f)
            : Hull.Of(mesh, scale);
    }

    private static bool IsSound(Mesh mesh) =>
        mesh.Triangles.Length % 3 == 0 && Array.TrueForAll(mesh.Vertices, Maths.IsFinite)
        && Array.TrueForAll(mesh.Triangles, corner => corner >= 0 && corner < mesh.Vertices.Length);
}
