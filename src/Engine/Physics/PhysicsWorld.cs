using System.Numerics;
using Jitter2;
using Jitter2.Dynamics;

namespace Tarnwick.Engine;

/// <summary>Bodies, contacts and casts of one scene.</summary>
public sealed partial class PhysicsWorld
{
    /// <summary>With which each level begins.</summary>
    private static readonly Vector3 UsualGravity = new(0f, -9.81f, 0f);

    internal PhysicsWorld(Scene scene)
    {
        Scene = scene;
        Library = new World
        {
            Gravity = Vector3.Zero,
            BroadPhaseFilter = new IgnoredPairs(scene.Time),
            NarrowPhaseFilter = new SeamFilter(),
            SolveMode = SolveMode.Deterministic,
        };
        Library.IslandDeactivated += StopSleepers;
        Contacts = new ContactWatch(this);
        Triggers = new TriggerWatch(this);
        Stays = new StayWatch(this);
        Joints = new JointKeeper(this);
        Movers = new MoverWorld(this);
        Wheels = new WheelKeeper(this);
        Caster = new Caster(this);
        Glides = new Glides(this);
        Abyss = new Abyss(this);
        Treads = new Treads(this);
    }

    /// <summary>Pulls every body that has none of its own; metres a second squared.</summary>
    public Vector3 Gravity
    {
        get;
        set
        {
            if (!Maths.IsFinite(value))
            {
                Scene.Log.Error($"the gravity {value} was refused");
            }
            else if (field != value)
            {
                field = value;
                UsualUp = Up = value == Vector3.Zero ? Up : -value.Normalized();
                foreach (RigidBody body in Library.RigidBodies.Elements)
                {
                    (body.Tag as SimBody)?.Wake();
                }
            }
        }
    } = UsualGravity;

    /// <summary>Against the gravity of the world, 1 long. Where nothing has weight, it stays as it was.</summary>
    public Vector3 Up { get; private set; } = Vector3.UnitY;

    /// <summary>Up as the level has it, wherever the world fell since: for those that a <see cref="Turn"/> leaves standing.</summary>
    public Vector3 UsualUp { get; private set; } = Vector3.UnitY;

    /// <summary>Whatever has no gravity of its own falls otherwise from now on. For the level that stays an exception.</summary>
    public void Turn(Vector3 gravity)
    {
        Vector3 usual = UsualUp;
        Gravity = gravity;
        UsualUp = usual;
    }

    internal Scene Scene { get; }

    internal SceneTime Time => Scene.Time;

    internal World Library { get; }

    internal ContactWatch Contacts { get; }

    internal TriggerWatch Triggers { get; }

    internal StayWatch Stays { get; }

    internal JointKeeper Joints { get; }

    internal MoverWorld Movers { get; }

    internal Bearers Bearers { get; } = new();

    internal WheelKeeper Wheels { get; }

    internal Caster Caster { get; }

    internal Glides Glides { get; }

    internal Bedrock Bedrock { get; } = new();

    internal Abyss Abyss { get; }

    internal Treads Treads { get; }

    /// <summary>
    /// Where up is for something, 1 long: that of the nearest body at or above it, or else of the world. Heights, falls and heads are
    /// measured along it.
    /// </summary>
    public Vector3 UpOf(SceneObject item) => CarrierOf(item)?.Up ?? Up;

    /// <summary>What pulls something, or would: the gravity of the nearest body at or above it, or else of the world.</summary>
    public Vector3 GravityOf(SceneObject item) => CarrierOf(item)?.Gravity ?? Gravity;

    /// <summary>The usual gravity, and no memory of the level before.</summary>
    internal void BeginLevel()
    {
        Gravity = UsualGravity;
        UsualUp = Up;
        LeastKnock = float.PositiveInfinity;
        knocks.Clear();
        Caster.ForgetFound();
        Glides.Forget();
        Contacts.ForgetFound();
        Triggers.ForgetFound();
        Movers.ForgetFound();
        Stays.ForgetFound();
        Treads.ForgetFound();
        Bearers.ForgetFound();
        Abyss.ForgetFound();
    }

    internal static Rigidbody? CarrierOf(SceneObject item)
    {
        for (Transform? transform = item.Transform; transform != null; transform = transform.Parent)
        {
            if (PhysicalObject.Find(transform)?.Body is { } body)
            {
                return body;
            }
        }

        return null;
    }

    /// <summary>What bears a body, or that to which something is fixed.</summary>
    internal Ground FindGround(SceneObject thing)
    {
        CatchUp();
        if (PhysicalObject.Find(thing.Transform)?.Body?.FindGround() is { } found)
        {
            return found;
        }

        // Part of something, or in its place because others say so.
        SimBody? nearest = null;
        for (Transform? above = thing.Transform.Parent; above != null; above = above.Parent)
        {
            if (PhysicalObject.Find(above)?.Sim is { } sim)
            {
                nearest ??= sim;
                if (sim.IsFree)
                {
                    return new Ground(sim);
                }
            }
        }

        return new Ground(nearest);
    }

    internal void Part(Collider one, Collider other)
    {
        Contacts.Part(one, other);
        Rejoin(one, other);
    }

    /// <summary>Wakes two colliders that rest on each other, and has triggers look at them again.</summary>
    internal void Rejoin(Collider one, Collider other)
    {
        one.Sim?.Wake();
        other.Sim?.Wake();
        Triggers.Notice(one);
    }
}
