using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Gets loose things out of a mover's way that can't give way by themselves, since they lie below a lift or between two doors. They are
/// shoved to each side in turn.
/// </summary>
internal sealed class Shove(Mover mover)
{
    /// <summary>Metres a second.</summary>
    private const float Speed = 1.5f;

    /// <summary>So many seconds decide whether a side leads anywhere.</summary>
    private const double Trial = 0.4;

    /// <summary>Metres that something gets ahead in that time, if the side is free.</summary>
    private const float Headway = 0.15f;

    /// <summary>After so many seconds it gives up.</summary>
    private const double Patience = 6;

    /// <summary>Metres between what has passed each other.</summary>
    private const float Parted = 0.1f;

    /// <summary>A pause of so many seconds ends it.</summary>
    private const double Pause = 1;

    private readonly List<Vector3> sides = [];
    private readonly List<(Collider Own, Collider Other)> passing = [];
    private readonly List<Collider> own = [];
    private readonly List<Collider> others = [];

    /// <summary>What is being shoved: one thing, or all limbs of somebody.</summary>
    private readonly List<Rigidbody> bodies = [];
    private Vector3 from;
    private double began = double.NegativeInfinity;
    private double last = double.NegativeInfinity;
    private double trialBegan;

    /// <summary>Whether somebody can be shoved at all. Who stands on their own feet, or would if they weren't in the air, walks.</summary>
    public static bool CanMove(Rigidbody body) =>
        !body.StandsFirm && (body.Constraints & BodyConstraints.FreezeRotation) != BodyConstraints.FreezeRotation;

    /// <summary>
    /// In each step in which the body stops the mover, which wants to go this way there. False when it can go nowhere; some movers then go
    /// through it.
    /// </summary>
    public bool Clear(Rigidbody obstacle, Vector3 way)
    {
        double now = mover.Scene.Time.Elapsed;
        if (now - last > Pause)
        {
            began = now;
            bodies.Clear();
        }

        last = now;
        if (!bodies.Contains(obstacle))
        {
            Gather(obstacle);
            FindSides(obstacle, way);
            (from, trialBegan) = (obstacle.WorldCentreOfMass, now);
        }
        else if (now - trialBegan > Trial)
        {
            Vector3 place = bodies[0].WorldCentreOfMass;
            if (sides.Count > 0 && Vector3.Dot(place - from, sides[0]) < Headway)
            {
                sides.RemoveAt(0);
            }

            (from, trialBegan) = (place, now);
        }

        bool canGo = sides.Count > 0 && now - began < Patience;
        foreach (Rigidbody body in bodies)
        {
            if (canGo)
            {
                body.Velocity = (sides[0] * Speed) + (body.Up * Vector3.Dot(body.Velocity, body.Up));
            }
            else if (mover.GoesThrough)
            {
                LetThrough(body);
            }
        }

        return canGo || mover.GoesThrough;
    }

    /// <summary>What the mover went through is solid for it again when the two have parted.</summary>
    public void PartPassed()
    {
        for (int i = passing.Count - 1; i >= 0; i--)
        {
            (Collider one, Collider other) = passing[i];
            if (!one.IsAlive() || !other.IsAlive())
            {
                passing.RemoveAt(i);
            }
            else if (!AreNear(one.Bounds, other.Bounds))
            {
                passing.RemoveAt(i);
                one.Ignore(other, false);
            }
        }
    }

    private static bool AreNear(Bounds one, Bounds other)
    {
        Vector3 gap = Vector3.Max(one.Min, other.Min) - Vector3.Min(one.Max, other.Max);
        return MathF.Max(gap.X, MathF.Max(gap.Y, gap.Z)) < Parted;
    }

    private void Gather(Rigidbody obstacle)
    {
        bodies.Clear();
        bodies.Add(obstacle);
        for (int i = 0; i < bodies.Count; i++)
        {
            foreach (Joint joint in bodies[i].Joints)
            {
                Add(joint.Owner);
                Add(joint.ConnectedBody);
            }
        }

        void Add(Rigidbody? limb)
        {
            if (limb is { IsKinematic: false } && !bodies.Contains(limb))
            {
                bodies.Add(limb);
            }
        }
    }

    /// <summary>Across the way, the nearest edge first.</summary>
    private void FindSides(Rigidbody obstacle, Vector3 way)
    {
        Vector3 up = obstacle.Up, level = way.OnPlane(up);
        sides.Clear();
        if (level.Length() > MathF.Abs(Vector3.Dot(way, up)))
        {
            AddBothSides(Vector3.Cross(up, level).Normalized());
        }
        else
        {
            AddBothSides(mover.Transform.Right.OnPlane(up).Normalized());
            AddBothSides(mover.Transform.Forward.OnPlane(up).Normalized());
        }

        Bounds all = MeasureMover();
        Vector3 place = obstacle.WorldCentreOfMass;
        sides.Sort((one, other) => DistanceToEdge(all, place, one).CompareTo(DistanceToEdge(all, place, other)));
    }

    private void AddBothSides(Vector3 side)
    {
        if (side != Vector3.Zero)
        {
            sides.Add(side);
            sides.Add(-side);
        }
    }

    private static float DistanceToEdge(in Bounds bounds, Vector3 place, Vector3 side) =>
        Vector3.Dot(bounds.Centre - place, side) + bounds.ReachAlong(side);

    private Bounds MeasureMover()
    {
        GatherOwn();
        Bounds all = own.Count > 0 ? own[0].Bounds : default;
        foreach (Collider part in own)
        {
            all = all.Including(part.Bounds);
        }

        return all;
    }

    private void GatherOwn()
    {
        own.Clear();
        mover.Object.GetInChildren(own);
        own.RemoveAll(static part => part.IsTrigger || part.Body is not { IsKinematic: true });
    }

    private void LetThrough(Rigidbody obstacle)
    {
        GatherOwn();
        others.Clear();
        obstacle.Object.GetInChildren(others);
        foreach (Collider other in others)
        {
            foreach (Collider part in own)
            {
                if (other.Body == obstacle && !other.IsTrigger && !part.Ignores(other))
                {
                    part.Ignore(other);
                    passing.Add((part, other));
                }
            }
        }
    }
}
