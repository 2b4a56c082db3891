using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Tarnwick.Engine;

/// <summary>
/// A shape that others touch, or a trigger that notices them. It belongs to the nearest <see cref="Rigidbody"/> at or above its object;
/// without one it stands still until code moves it.
/// </summary>
[Order(-1000)]
public abstract partial class Collider : Component
{
    /// <summary>In metres; what is thinner or longer takes no part in the simulation.</summary>
    private const float SmallestSize = 1e-4f;
    private const float LargestSize = 1e6f;

    private HashSet<Collider>? ignoredOthers;

    /// <summary>Lets everything through and tells of it instead.</summary>
    public bool IsTrigger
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

    /// <summary>
    /// On which layers a trigger notices others. Whoever looks out for characters only should say so: the ground alone has triangles by
    /// the thousand, and a fight leaves as many empty shells.
    /// </summary>
    public LayerMask Notices { get; set; } = LayerMask.Everything;

    /// <summary>
    /// On which layers something solid stops others; the rest pass through it, and places in the level don't notice it, though a fist does.
    /// Boards that only people bump into wedge no aircraft.
    /// </summary>
    public LayerMask Stops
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
    } = LayerMask.Everything;

    /// <summary>
    /// For bodies that pass through walls at times, such as somebody on a zipline: looks and shots meet it as a trigger, too.
    /// </summary>
    public bool IsAlwaysSeen
    {
        get;
        set
        {
            field = value;
            Home?.Queue();
            CountSeen();
        }
    }

    /// <summary>The body turns and tips as if this weren't there: a rider who leans with his board doesn't make it slower.</summary>
    public bool IsWeightless
    {
        get;
        set
        {
            field = value;
            Sim?.MassChanged();
        }
    }

    /// <summary>Friction and bounce; null is an ordinary surface. Give another one to change a surface that touches something.</summary>
    public SurfaceMaterial? Material
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Sim?.RefreshSurfaces();
            }
        }
    }

    /// <summary>The body that carries this collider, or null.</summary>
    public Rigidbody? Body
    {
        get
        {
            if (Home == null)
            {
                return Object.GetInParents<Rigidbody>();
            }

            Physics.CatchUp();
            return Sim?.Owner;
        }
    }

    /// <summary>
    /// The tag of its object, and where that has none, of its body's: a car's doors are a car, too. What a body only senses with isn't it.
    /// </summary>
    public string Tag => Object.Tag == SceneObject.NoTag && !IsTrigger && Body is { } body ? body.Object.Tag : Object.Tag;

    /// <summary>Part of a wall, a door or the ground: solid, and no loose thing that can be pushed away.</summary>
    public bool IsFirm => !IsTrigger && Body is not { IsKinematic: false };

    /// <summary>The upright box around the shape in the world; empty while the collider is off.</summary>
    [BeginsAnew("follows from its place")]
    public Bounds Bounds
    {
        get
        {
            Physics.CatchUpWithZones();
            return MeasureBounds();
        }
    }

    /// <summary>
    /// Lets the two pass through each other unnoticed, or not any more. Holds until it is taken back, also while one of them is off.
    /// Casts don't care.
    /// </summary>
    public void Ignore(Collider other, bool ignored = true)
    {
        if (other == this || Ignores(other) == ignored)
        {
            return;
        }

        if (ignored)
        {
            (ignoredOthers ??= []).Add(other);
            (other.ignoredOthers ??= []).Add(this);
            Physics.Part(this, other);
        }
        else
        {
            ignoredOthers!.Remove(other);
            other.ignoredOthers!.Remove(this);
            Physics.Rejoin(this, other);
        }
    }

    protected internal override void OnEnable() => Physics.Enter(this);

    protected internal override void OnDisable() => Physics.Leave(this);

    internal override void OnLeaving() => Physics.Leave(this);

    internal override void OnStaying() => Physics.Enter(this);

    /// <summary>Bullets come and go; who ignores them must not remember them for ever.</summary>
    protected internal override void OnDestroy()
    {
        foreach (Collider other in ignoredOthers ?? [])
        {
            other.ignoredOthers!.Remove(this);
        }
    }

    internal bool LetsPass(Collider other) => !Stops.Contains(other.Object.Layer) || !other.Stops.Contains(Object.Layer);

    internal bool Ignores(Collider other) => ignoredOthers != null && ignoredOthers.Contains(other);

    /// <summary>
    /// The shape around its own centre at this scale; the present one may be changed and given back. Null while it has no volume.
    /// </summary>
    private protected abstract RigidBodyShape? Fit(RigidBodyShape? present, Vector3 scale);

    /// <summary>Sets a size if it is good.</summary>
    private protected void Change<T>(ref T present, T value, bool isGood, string what)
    {
        if (!isGood)
        {
            Refuse($"the {what} {value}");
        }
        else if (!EqualityComparer<T>.Default.Equals(present, value))
        {
            present = value;
            Refit();
        }
    }

    private protected static bool HasVolume(Vector3 size) =>
        MathF.Min(size.X, MathF.Min(size.Y, size.Z)) >= SmallestSize && IsSmallEnough(size);

    private protected static bool IsSmallEnough(Vector3 size) => MathF.Max(size.X, MathF.Max(size.Y, size.Z)) <= LargestSize;

    private protected void Refuse(string what) => Scene.Log.Error($"{Object.Path}: {GetType().Name} refused {what}");
}
