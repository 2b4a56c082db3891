using System.Numerics;
using Jitter2;
using Jitter2.Dynamics;

namespace Tarnwick.Engine;

/// <summary>Bodies, contacts and casts of one scene.</summary>
public sealed partial class PhysicsWorld
{
    internal PhysicsWorld(Scene scene)
    {
        Scene = scene;
        Library = new World
        {
            Gravity = Vector3.Zero,
            BroadPhaseFilter = new IgnoredPairs(),
            NarrowPhaseFilter = new SeamFilter(),
            SolveMode = SolveMode.Deterministic,
        };
        Library.IslandDeactivated += StopSleepers;
        Contacts = new ContactWatch(this);
        Triggers = new TriggerWatch(this);
        Stays = new StayWatch(this);
        Joints = new JointKeeper(this);
        Movers = new MoverWorld(this);
        PrepareCasts();
    }

    /// <summary>Pulls every body that uses it; metres a second squared.</summary>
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
                foreach (RigidBody body in Library.RigidBodies.Elements)
                {
                    (body.Tag as SimBody)?.Wake();
                }
            }
        }
    }

    = new(0f, -9.81f, 0f);

    internal Scene Scene { get; }

    internal SceneTime Time => Scene.Time;

    internal World Library { get; }

    internal ContactWatch Contacts { get; }

    internal TriggerWatch Triggers { get; }

    internal StayWatch Stays { get; }

    internal JointKeeper Joints { get; }

    internal MoverWorld Movers { get; }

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
