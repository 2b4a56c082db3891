using System.Numerics;
using Jitter2;
using Jitter2.Collision;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>Bodies, contacts and casts of one scene.</summary>
public sealed partial class PhysicsWorld
{
    /// <summary>Free bodies that moved in the last step: those whose shown pose must be smoothed.</summary>
    private readonly List<SimBody> moving = [];

    /// <summary>What code moves, and what rides on it.</summary>
    private readonly List<SimBody> led = [];
    private readonly List<Rigidbody> pushed = [];
    private readonly List<(Rigidbody Body, Vector3? Position, Quaternion? Rotation)> moves = [];
    private bool isSmoothed;
    private double lastFrame;

    internal PhysicsWorld(Scene scene)
    {
        Scene = scene;
        Library = new World
        {
            Gravity = Vector3.Zero,
            NarrowPhaseFilter = new SeamFilter(),
            SolveMode = scene.Options.IsDeterministic ? SolveMode.Deterministic : SolveMode.Regular,
        };
        Library.IslandDeactivated += StopSleepers;
        Contacts = new ContactWatch(this);
        Triggers = new TriggerWatch(this);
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

    /// <summary>What the simulation itself is writing to transforms just now.</summary>
    internal PoseWrites Writes { get; private set; }

    /// <summary>Steps see bodies where they are, not where they were shown.</summary>
    internal void BeginStep()
    {
        if (!isSmoothed)
        {
            return;
        }

        isSmoothed = false;
        CatchUp();
        Writes = PoseWrites.Smoothed;
        foreach (SimBody sim in moving)
        {
            if (!sim.IsGone)
            {
                sim.ShowSimulated();
            }
        }

        ShowDisplaced();
        Writes = PoseWrites.None;
    }

    /// <summary>Applies the kept forces and moves all bodies by one step.</summary>
    internal void Simulate()
    {
        foreach ((Rigidbody body, Vector3? position, Quaternion? rotation) in moves)
        {
            if (body.IsAlive() && position is { } place)
            {
                body.Transform.Position = place;
            }

            if (body.IsAlive() && rotation is { } turn)
            {
                body.Transform.Rotation = turn;
            }
        }

        moves.Clear();
        CatchUp();
        float step = Time.StepLength;
        foreach (RigidBody body in Library.RigidBodies.Active)
        {
            if (body.Tag is SimBody { IsFree: true } sim)
            {
                sim.BeginStep(Gravity, step);
            }
        }

        foreach (Rigidbody body in pushed)
        {
            body.ApplyPushes();
        }

        pushed.Clear();
        int kept = 0;
        for (int i = 0; i < led.Count; i++)
        {
            SimBody sim = led[i];
            sim.IsLed = !sim.IsGone && sim.BeginLeading(step, lastFrame);
            if (!sim.IsGone)
            {
                led[kept++] = sim;
            }
        }

        led.RemoveRange(kept, led.Count - kept);
        Library.Step(step, multiThread: false);
        foreach (SimBody sim in led)
        {
            sim.EndLeading();
        }

        led.RemoveAll(static sim => !sim.IsLed);
        WriteSimulated();
        Triggers.Look();
    }

    /// <summary>Tells the components what touched what in the last simulation.</summary>
    internal void DeliverNotices()
    {
        Contacts.Deliver();
        Triggers.Deliver();
    }

    /// <summary>Lets free bodies show a pose between the last two steps.</summary>
    internal void SmoothPoses()
    {
        CatchUp();
        lastFrame = Time.PreciseNow;
        isSmoothed = true;
        float fraction = Time.StepFraction;
        Writes = PoseWrites.Smoothed;
        foreach (SimBody sim in moving)
        {
            if (!sim.IsGone)
            {
                sim.Show(fraction);
            }
        }

        ShowDisplaced();
        Writes = PoseWrites.None;
    }

    internal void Lead(SimBody sim)
    {
        if (!sim.IsLed)
        {
            sim.IsLed = true;
            led.Add(sim);
        }
    }

    /// <summary>Remembers where a body shall be moved at the start of the next simulation.</summary>
    internal void MoveLater(Rigidbody body, Vector3? position, Quaternion? rotation) => moves.Add((body, position, rotation));

    internal void Part(Collider one, Collider other)
    {
        Library.BroadPhaseFilter ??= new IgnoredPairs();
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

    internal void PushLater(Rigidbody body) => pushed.Add(body);

    /// <summary>What falls asleep keeps the gravity of its last step otherwise.</summary>
    private static void StopSleepers(Island island)
    {
        foreach (RigidBody body in island.Bodies)
        {
            body.Data.Velocity = body.Data.AngularVelocity = JVector.Zero;
        }
    }

    private void WriteSimulated()
    {
        moving.Clear();
        Writes = PoseWrites.Simulated;
        foreach (RigidBody body in Library.RigidBodies.Active)
        {
            if (body.Tag is SimBody { IsFree: true } sim)
            {
                sim.EndStep();
                moving.Add(sim);
                Triggers.Notice(sim);
            }
        }

        ShowDisplaced();
        Writes = PoseWrites.None;
    }
}
