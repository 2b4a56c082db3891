using System.Numerics;
using System.Runtime.InteropServices;
using Jitter2.Collision;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>What happens in each step and frame.</summary>
public sealed partial class PhysicsWorld
{
    /// <summary>So many awake bodies are worth several threads; for fewer, waking those costs more than they save.</summary>
    private const int Crowd = 300;

    /// <summary>Kilograms and metres a second from which on something presses people against walls.</summary>
    private const float Heavy = 100f;
    private const float Slow = 0.1f;

    /// <summary>Free bodies that moved in the last step: those whose shown pose must be smoothed.</summary>
    private readonly List<SimBody> moving = [];

    /// <summary>What code moves, and what rides on it.</summary>
    private readonly List<SimBody> led = [];
    private readonly List<Rigidbody> pushed = [];

    /// <summary>Free bodies whose transforms were dragged along by something that the simulation moved.</summary>
    private readonly List<SimBody> displaced = [];

    /// <summary>Bodies that fell asleep under something that pushes them in each step, as wheels do.</summary>
    private readonly List<RigidBody> startled = [];
    private readonly List<(Rigidbody Body, Vector3 Position)> moves = [];
    private bool isStirred;
    private bool isSmoothed;

    /// <summary>What code did since the last step is taken over.</summary>
    private bool isBeginning;
    private double lastFrame;

    internal ReadOnlySpan<SimBody> Moving => CollectionsMarshal.AsSpan(moving);

    /// <summary>What the simulation itself is writing to transforms just now.</summary>
    internal PoseWrites Writes { get; private set; }

    /// <summary>What is read from transforms now was written by the code of a step.</summary>
    internal bool IsInStep => Time.IsInStep && !isBeginning;

    /// <summary>Steps see bodies where they are, not where they were shown.</summary>
    internal void BeginStep()
    {
        Movers.HaveArrived = false;
        if (isSmoothed)
        {
            isSmoothed = false;
            Glides.Forget();
            isBeginning = true;
            CatchUp();
            isBeginning = false;
            Writes = PoseWrites.Smoothed;
            Movers.Settle();
            ShowMoving(static (sim, _) => sim.ShowSimulated(), 0f);
        }
    }

    /// <summary>Applies the kept forces and moves all bodies by one step.</summary>
    internal void Simulate()
    {
        knocks.Clear();
        Movers.Go();
        ApplyMoves();
        CatchUp();
        if (isStirred || Library.RigidBodies.ActiveCount > 0 || led.Count > 0)
        {
            isStirred = false;
            MoveBodies(Time.StepLength);
        }
        else
        {
            moving.Clear();
        }

        Movers.HaveArrived = true;
        CatchUpWithZones();
        Triggers.Look();
    }

    /// <summary>Tells the components what touched what in the last simulation.</summary>
    internal void DeliverNotices()
    {
        Treads.EndOld();
        Contacts.Deliver();
        Triggers.Deliver();
        Stays.Deliver();
    }

    /// <summary>Lets free bodies show a pose between the last two steps.</summary>
    internal void SmoothPoses()
    {
        CatchUp();
        lastFrame = Time.Elapsed;
        isSmoothed = true;
        Writes = PoseWrites.Smoothed;
        Movers.Show(Time.StepFraction);
        ShowMoving(static (sim, fraction) => sim.Show(fraction), Time.StepFraction);
        Glides.DoubtAll();
    }

    /// <summary>Something happened that the next step must look at, even if all bodies sleep. Else it costs nothing.</summary>
    internal void Stir() => isStirred = true;

    internal void Displace(SimBody sim) => displaced.Add(sim);

    internal void Lead(SimBody sim)
    {
        if (!sim.IsLed)
        {
            sim.IsLed = true;
            led.Add(sim);
        }
    }

    internal void PushLater(Rigidbody body)
    {
        pushed.Add(body);
        isStirred = true;
    }

    /// <summary>Remembers where a body shall be moved at the start of the next simulation.</summary>
    internal void MoveLater(Rigidbody body, Vector3 position) => moves.Add((body, position));

    /// <summary>
    /// What falls asleep keeps the gravity of its last step otherwise. But what somebody pushes goes on in the next step.
    /// </summary>
    private void StopSleepers(Island island)
    {
        foreach (RigidBody body in island.Bodies)
        {
            if (body.Data.Velocity.LengthSquared() + body.Data.AngularVelocity.LengthSquared() > 0.25f
                && body.Tag is not SimBody { IsQuivering: true })
            {
                startled.Add(body);
            }
            else
            {
                body.Data.Velocity = body.Data.AngularVelocity = JVector.Zero;
                (body.Tag as SimBody)?.Owner?.Rest();
            }
        }
    }

    private void ApplyMoves()
    {
        foreach ((Rigidbody body, Vector3 position) in moves)
        {
            if (body.IsAlive())
            {
                body.Transform.Position = position;
            }
        }

        moves.Clear();
    }

    private void MoveBodies(float step)
    {
        Joints.Follow(step);
        Wheels.WakeMoved();
        foreach (Rigidbody body in pushed)
        {
            if (body.Sim is { IsFree: true } sim)
            {
                sim.ExpectPush(Gravity, step);
            }
        }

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

        // The library chose before this step who falls asleep in it, and would forget what set him in motion since.
        bool isStartled = false;
        foreach (RigidBody body in Library.RigidBodies.Active)
        {
            if (body.Tag is not SimBody { IsFree: true } sim)
            {
                continue;
            }

            isStartled |= sim.Starts();
            if (sim.Owner!.Mass > Heavy && sim.Velocity.LengthSquared() > Slow * Slow)
            {
                Movers.HoldPinned(sim, step);
            }
        }

        Library.AllowDeactivation = !isStartled;

        led.RemoveAll(static sim => sim.IsGone);
        foreach (SimBody sim in led)
        {
            sim.IsLed = sim.BeginLeading(step, lastFrame);
        }

        Wheels.Push(step);
        Library.Step(step, multiThread: !Scene.Options.IsDeterministic && Library.RigidBodies.ActiveCount >= Crowd);
        Contacts.Fast.Close();
        Joints.Tighten();
        WakeStartled();
        foreach (SimBody sim in led)
        {
            sim.EndLeading();
        }

        led.RemoveAll(static sim => !sim.IsLed);
        WriteSimulated();
    }

    private void WakeStartled()
    {
        foreach (RigidBody body in startled)
        {
            body.SetActivationState(true);
            isStirred = true;
        }

        startled.Clear();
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
            }
        }

        ShowDisplaced();
        Writes = PoseWrites.None;
    }

    private void ShowMoving(Action<SimBody, float> show, float fraction)
    {
        Writes = PoseWrites.Smoothed;
        foreach (SimBody sim in moving)
        {
            if (sim.IsFree && !sim.IsGone)
            {
                show(sim, fraction);
            }
        }

        ShowDisplaced();
        Writes = PoseWrites.None;
    }

    private void ShowDisplaced()
    {
        // Writing one may displace others below it.
        for (int i = 0; i < displaced.Count; i++)
        {
            if (displaced[i].IsFree && !displaced[i].IsGone)
            {
                displaced[i].ShowAgain();
            }
        }

        displaced.Clear();
    }
}
