using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Each body has its own down, and knows who says where that is: the world, what lasts, and over that whoever needs another one for a
/// while. The last of them counts. Whoever lets go uncovers what lies below.
/// </summary>
public sealed partial class Rigidbody
{
    /// <summary>A pull that changes less than this lets sleepers sleep: a planet's differs a little at each place.</summary>
    private const float Noticeable = 0.05f;

    /// <summary>For a while, the first one lowest. Few bodies ever have any.</summary>
    private List<(object Holder, Vector3 Gravity)>? holds;

    /// <summary>Whose engines or powers bear it. Few bodies ever have any.</summary>
    private List<Component>? bearers;

    /// <summary>What it lay under when it was last woken by its weight.</summary>
    private Vector3? feltGravity;

    /// <summary>
    /// Pulls this body instead of the gravity of the world, until somebody changes it; metres a second squared, zero for what floats. It
    /// also says where down is for those that <see cref="UseGravity"/> doesn't pull.
    /// </summary>
    public Vector3? OwnGravity
    {
        get;
        set
        {
            if (field != value && Accept(value is null || Maths.IsFinite(value.Value), "gravity", value))
            {
                field = value;
                FeelGravity();
            }
        }
    }

    /// <summary>
    /// Somebody steers its up, and looks for another ground himself where his ends. Else what falls past the last wall falls as the world
    /// does.
    /// </summary>
    [NotLevelData]
    public bool FindsItsGround { get; set; }

    /// <summary>The body's own gravity, or else that of the world.</summary>
    public Vector3 Gravity => PresentGravity ?? Physics.Gravity;

    /// <summary>Against its gravity, 1 long. What has no weight goes by itself.</summary>
    public Vector3 Up => PresentGravity is { } own ? own == Vector3.Zero ? Transform.Up : -own.Normalized() : Physics.Up;

    /// <summary>The body's up once everybody has let go who holds it for a while: only this one is saved.</summary>
    public Vector3 LastingUp => OwnGravity is { } own && own != Vector3.Zero ? -own.Normalized() : Physics.Up;

    /// <summary>An own engine or power bears the body: it doesn't fall, but keeps its down, other than what has no weight.</summary>
    public bool IsBorne
    {
        get
        {
            while (bearers is { Count: > 0 } && !bearers[^1].IsAlive())
            {
                bearers.RemoveAt(bearers.Count - 1);
            }

            return bearers is { Count: > 0 };
        }
    }

    /// <summary>Nothing pulls it, wherever it is.</summary>
    [BeginsAnew("its gravity says so, too")] public bool IsWeightless => PresentGravity == Vector3.Zero;

    /// <summary>What counts of its own; null for the gravity of the world.</summary>
    internal Vector3? PresentGravity
    {
        get
        {
            while (holds is { Count: > 0 })
            {
                if (holds[^1].Holder is not (Component { IsDestroyed: true } or Farewell { IsOver: true }))
                {
                    return holds[^1].Gravity;
                }

                holds.RemoveAt(holds.Count - 1);
            }

            return OwnGravity;
        }
    }

    /// <summary>Pulls this body until <see cref="ReleaseGravity"/>, whatever lasts. Who holds it already only changes his mind.</summary>
    public void HoldGravity(object holder, Vector3 gravity)
    {
        if (!Accept(Maths.IsFinite(gravity), "gravity", gravity))
        {
            return;
        }

        holds ??= [];
        int place = IndexOf(holder);
        if (place < 0)
        {
            holds.Add((holder, gravity));
        }
        else
        {
            holds[place] = (holder, gravity);
        }

        FeelGravity();
    }

    /// <summary>Also while another one covers his.</summary>
    public bool IsGravityHeldBy(object holder) => IndexOf(holder) >= 0;

    /// <summary>What lies below counts again.</summary>
    public void ReleaseGravity(object holder)
    {
        if (IndexOf(holder) is >= 0 and int place)
        {
            holds!.RemoveAt(place);
            FeelGravity();
        }
    }

    /// <summary>Keeps it from falling until the same one lets it fall.</summary>
    public void Bear(Component bearer, bool state)
    {
        if (state != (bearers?.Contains(bearer) == true))
        {
            bearers ??= [];
            if (state)
            {
                bearers.Add(bearer);
            }
            else
            {
                bearers.Remove(bearer);
            }

            Sim?.WeightChanged();
        }
    }

    /// <summary>Falls as that one does now, or the body that carries it: for what comes loose, is thrown or dropped.</summary>
    public void FallLike(SceneObject? other)
    {
        Vector3? gravity = other.IsAlive() ? PhysicsWorld.CarrierOf(other)?.PresentGravity : null;
        OwnGravity = gravity is { } own && (own - Physics.Gravity).LengthSquared() < Noticeable * Noticeable ? null : gravity;
    }

    /// <summary>Holds for a moment what somebody has let go of.</summary>
    private sealed record Farewell(SceneTime Time, double End)
    {
        public bool IsOver => Time.Elapsed > End;
    }

    private int IndexOf(object holder)
    {
        for (int i = 0; i < (holds?.Count ?? 0); i++)
        {
            if (holds![i].Holder == holder)
            {
                return i;
            }
        }

        return -1;
    }

    private void FeelGravity()
    {
        Vector3? gravity = PresentGravity;
        if (gravity is not { } now || feltGravity is not { } felt || (now - felt).LengthSquared() > Noticeable * Noticeable)
        {
            feltGravity = gravity;
            Sim?.WeightChanged();
        }
    }
}
