using System.Numerics;
using System.Runtime.InteropServices;

namespace Tarnwick.Engine;

/// <summary>All movers of a scene: when they go, and how they are shown between two steps.</summary>
internal sealed class MoverWorld(PhysicsWorld world)
{
    private readonly List<Mover> movers = [];
    private readonly Squeeze squeeze = new(world);

    public Load Load { get; } = new();

    /// <summary>The step is simulated and the next one not begun: how fast something moves is how fast it just went.</summary>
    public bool HaveArrived { get; set; }

    public ReadOnlySpan<Mover> All => CollectionsMarshal.AsSpan(movers);

    public void Add(Mover mover)
    {
        movers.Add(mover);
        world.HomeOf(mover.Transform).Mover = mover;
    }

    public void Remove(Mover mover)
    {
        movers.Remove(mover);
        world.HomeOf(mover.Transform).Mover = null;
    }

    public Rigidbody? FindObstacle(Mover mover) => squeeze.FindObstacle(mover);

    public void ForgetFound() => squeeze.ForgetFound();

    public void HoldPinned(SimBody vehicle, float step) => squeeze.HoldPinned(vehicle, step);

    public void Go()
    {
        foreach (Mover mover in movers)
        {
            mover.Go();
        }
    }

    public void Show(float fraction)
    {
        foreach (Mover mover in movers)
        {
            mover.Show(fraction);
        }
    }

    public void Settle()
    {
        foreach (Mover mover in movers)
        {
            mover.Settle();
        }
    }

    /// <summary>What all movers at and above an object do to a point in the coming step, and between two steps what they did.</summary>
    public Vector3 WayOf(Transform at, Vector3 point)
    {
        if (HaveArrived)
        {
            return PresentWayOf(at, point);
        }

        Vector3 way = Vector3.Zero;
        for (Mover? mover = Leader(at); mover != null; mover = Leader(mover.Transform.Parent))
        {
            way += mover.WayOf(point + way);
        }

        return way;
    }

    /// <summary>The same while the simulation runs, in which wheels roll on what moves.</summary>
    public Vector3 PresentWayOf(Transform at, Vector3 point)
    {
        Vector3 way = Vector3.Zero;
        for (Mover? mover = Leader(at); mover != null; mover = Leader(mover.Transform.Parent))
        {
            way += mover.PresentWayOf(point);
        }

        return way;
    }

    /// <summary>How all movers at and above an object turn it in the coming step.</summary>
    public Quaternion TurnOf(Transform at)
    {
        Quaternion turn = Quaternion.Identity;
        for (Mover? mover = Leader(at); mover != null; mover = Leader(mover.Transform.Parent))
        {
            turn = mover.Turn * turn;
        }

        return turn;
    }

    /// <summary>Whether something at or above this object is moved by a mover, which then knows its coming speed.</summary>
    public bool Leads(Transform at) => Leader(at) != null;

    /// <summary>The nearest mover at or above an object.</summary>
    private Mover? Leader(Transform? at)
    {
        for (Transform? transform = movers.Count == 0 ? null : at; transform != null; transform = transform.Parent)
        {
            if (PhysicalObject.Find(transform)?.Mover is { } mover)
            {
                return mover;
            }
        }

        return null;
    }
}
