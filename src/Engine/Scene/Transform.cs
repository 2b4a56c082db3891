using System.Numerics;
using System.Runtime.InteropServices;

namespace Tarnwick.Engine;

/// <summary>
/// Where an object is, and its place in the tree. World values follow from the local ones when asked for.
/// Scales multiply per axis down the tree, so that turned children of stretched parents never shear.
/// </summary>
public sealed partial class Transform : Component
{
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;
    private Vector3 position;
    private Quaternion rotation = Quaternion.Identity;
    private Vector3 scale = Vector3.One;
    private bool isStale = true;

    /// <summary>Told whenever the world pose may have changed since it was last read: how bodies notice moves made by code.</summary>
    internal ITransformWatcher? Watcher { get; set; }

    /// <summary>Whose bone this is: poses are worked out only when somebody asks where a bone is.</summary>
    internal Animator? Poser { get; set; }

    /// <summary>Stands in the world by itself, whatever its parent does: a screen's canvas on a character that walks.</summary>
    internal bool IsFree
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Invalidate();
            }
        }
    }

    /// <summary>What the local values count from.</summary>
    private Transform? Base => IsFree ? null : parent;

    public Vector3 LocalPosition
    {
        get
        {
            TakePose();
            return localPosition;
        }

        set
        {
            TakePose();

            // Who stands is put there again in each step. Everything on him would be worked out anew.
            if (value != localPosition && Accept(Maths.IsFinite(value), "position"))
            {
                localPosition = value;
                Invalidate();
            }
        }
    }

    public Quaternion LocalRotation
    {
        get
        {
            TakePose();
            return localRotation;
        }

        set
        {
            TakePose();
            if (value != localRotation && Accept(Maths.IsFinite(value), "rotation"))
            {
                localRotation = Engine.Rotation.Normalize(value);
                Invalidate();
            }
        }
    }

    public Vector3 LocalScale
    {
        get
        {
            TakePose();
            return localScale;
        }

        set
        {
            TakePose();
            if (value != localScale && Accept(Maths.IsFinite(value), "scale"))
            {
                localScale = value;
                Invalidate();
            }
        }
    }

    /// <summary>Degrees; any number can be written, each reads back in [0, 360).</summary>
    public Vector3 LocalEulerAngles
    {
        get => LocalRotation.ToEuler();
        set => LocalRotation = Engine.Rotation.Euler(value);
    }

    public Vector3 Position
    {
        get
        {
            Refresh();
            return position;
        }

        set => LocalPosition = Base is { } above ? above.ToLocalPoint(value) : value;
    }

    public Quaternion Rotation
    {
        get
        {
            Refresh();
            return rotation;
        }

        set => LocalRotation = Base is { } above ? above.Rotation.Inverse() * value : value;
    }

    /// <inheritdoc cref="LocalEulerAngles"/>
    public Vector3 EulerAngles
    {
        get => Rotation.ToEuler();
        set => Rotation = Engine.Rotation.Euler(value);
    }

    /// <summary>The scales of this object and all above it, multiplied per axis.</summary>
    public Vector3 Scale
    {
        get
        {
            Refresh();
            return scale;
        }
    }

    public Vector3 Forward
    {
        get => Vector3.Transform(Vector3.UnitZ, Rotation);
        set => Rotation = Engine.Rotation.Look(value);
    }

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    /// <summary>From the object's own space into the world, with scale.</summary>
    public Vector3 ToWorldPoint(Vector3 local)
    {
        Refresh();
        return position + Vector3.Transform(local * scale, rotation);
    }

    /// <summary>From the world into the object's own space, with scale; an axis of scale 0 gives 0.</summary>
    public Vector3 ToLocalPoint(Vector3 world)
    {
        Refresh();
        Vector3 turned = Vector3.Transform(world - position, rotation.Inverse());
        return new Vector3(Divide(turned.X, scale.X), Divide(turned.Y, scale.Y), Divide(turned.Z, scale.Z));
    }

    /// <summary>Turns a direction into the world and keeps its length.</summary>
    public Vector3 ToWorldDirection(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 ToLocalDirection(Vector3 world) => Vector3.Transform(world, Rotation.Inverse());

    public void SetPose(Vector3 worldPosition, Quaternion worldRotation)
    {
        Position = worldPosition;
        Rotation = worldRotation;
    }

    /// <summary>Turns by Euler angles in the object's own frame.</summary>
    public void Turn(Vector3 eulerAngles) => LocalRotation *= Engine.Rotation.Euler(eulerAngles);

    /// <summary>Turns about an axis of the object's own frame.</summary>
    public void Turn(Vector3 ownAxis, float degrees) => LocalRotation *= Engine.Rotation.AngleAxis(degrees, ownAxis);

    /// <summary>Turns on the spot about an axis of the world.</summary>
    public void TurnInWorld(Vector3 worldAxis, float degrees) => Rotation = Engine.Rotation.AngleAxis(degrees, worldAxis) * Rotation;

    /// <summary>Turns about an axis through a point of the world, as if fixed to it.</summary>
    public void TurnAround(Vector3 point, Vector3 worldAxis, float degrees)
    {
        Quaternion turn = Engine.Rotation.AngleAxis(degrees, worldAxis);
        SetPose(point + Vector3.Transform(Position - point, turn), turn * Rotation);
    }

    public void LookAt(Vector3 point, Vector3 up) => Rotation = Engine.Rotation.Look(point - Position, up);

    public void LookAt(Vector3 point) => LookAt(point, Vector3.UnitY);

    /// <summary>Takes over the local place of another transform.</summary>
    internal void CopyPose(Transform other)
    {
        other.TakePose();
        localPosition = other.localPosition;
        localRotation = other.localRotation;
        localScale = other.localScale;
        Invalidate();
    }

    /// <summary>
    /// Puts the object in its place without telling this transform's own watcher: for the simulation, which knows already.
    /// </summary>
    internal void SetPoseQuietly(Vector3 worldPosition, Quaternion worldRotation)
    {
        Refresh();
        localPosition = parent == null ? worldPosition : parent.ToLocalPoint(worldPosition);
        localRotation = parent == null ? worldRotation : Engine.Rotation.Normalize(parent.rotation.Inverse() * worldRotation);
        position = worldPosition;
        rotation = worldRotation;
        InvalidateChildren();
    }

    /// <summary>As <see cref="SetPoseQuietly"/>, with the local values themselves, so that nothing is rounded.</summary>
    internal void ShowLocalPose(Vector3 ownPosition, Quaternion ownRotation)
    {
        TakePose();
        localPosition = ownPosition;
        localRotation = ownRotation;
        isStale = true;
        Refresh();
        InvalidateChildren();
    }

    /// <summary>The bone of a figure that animation moved on since somebody last looked gets its place.</summary>
    private void TakePose()
    {
        if (Poser is { IsPoseDue: true } poser)
        {
            poser.WritePose();
        }
    }

    private static float Divide(float value, float by) => MathF.Abs(by) < 1e-12f ? 0f : value / by;

    private bool Accept(bool finite, string what)
    {
        if (!finite)
        {
            Scene.Log.Error($"{Object.Path}: a {what} that is not a number was refused");
        }

        return finite;
    }

    internal void Invalidate()
    {
        if (isStale)
        {
            return;
        }

        isStale = true;
        Watcher?.Moved();
        InvalidateChildren();
    }

    /// <summary>Runs for every bone of every figure: most are stale already.</summary>
    private void InvalidateChildren()
    {
        foreach (Transform child in CollectionsMarshal.AsSpan(children))
        {
            if (!child.isStale)
            {
                child.Invalidate();
            }
        }
    }

    private void Refresh()
    {
        if (!isStale)
        {
            return;
        }

        TakePose();
        if (Base is { } above)
        {
            position = above.ToWorldPoint(localPosition);
            rotation = Engine.Rotation.Normalize(above.rotation * localRotation);
            scale = above.scale * localScale;
        }
        else
        {
            position = localPosition;
            rotation = localRotation;
            scale = localScale;
        }

        isStale = false;
    }
}
