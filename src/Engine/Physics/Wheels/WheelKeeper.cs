namespace Tarnwick.Engine;

/// <summary>Knows which wheels carry which bodies.</summary>
internal sealed class WheelKeeper(PhysicsWorld world)
{
    private readonly List<WheelSet> sets = [];
    private readonly WheelCast cast = new(world.Library.DynamicTree);

    public void Enter(Wheel wheel)
    {
        if (wheel.Body == null && !wheel.IsLeaving && SetOf(wheel) is { } set)
        {
            wheel.Body = set.Body;
            set.Wheels.Add(wheel);
        }
    }

    public void Leave(Wheel wheel)
    {
        if (wheel.Body is { } body)
        {
            wheel.Body = null;
            wheel.Ground = null;
            wheel.Load = 0f;
            wheel.Touch.Forget();
            WheelSet set = sets.Find(set => set.Body == body)!;
            set.Wheels.Remove(wheel);
            Drop(set);
        }
    }

    public void Enter(Balance balance)
    {
        if (balance.Body == null && !balance.IsLeaving && SetOf(balance) is { } set)
        {
            balance.Body = set.Body;
            set.Balance = balance;
        }
    }

    public void Leave(Balance balance)
    {
        if (balance.Body is { } body)
        {
            balance.Body = null;
            WheelSet set = sets.Find(set => set.Body == body)!;
            set.Balance = null;
            Drop(set);
        }
    }

    /// <summary>A parked car sleeps, and must notice when the ground below it moves away.</summary>
    public void WakeMoved()
    {
        foreach (WheelSet set in sets)
        {
            set.WakeIfMoved();
        }
    }

    /// <summary>Call it when all bodies have the speed that they would have without wheels, their weight in this step included.</summary>
    public void Push(float step)
    {
        foreach (WheelSet set in sets)
        {
            set.Push(cast, step);
        }
    }

    /// <summary>What the wheels of a body stand on; null where it has none, or they are in the air.</summary>
    public SimBody? FindFloor(Rigidbody body)
    {
        foreach (WheelSet set in sets)
        {
            if (set.Body == body)
            {
                return set.FindBearer();
            }
        }

        return null;
    }

    private WheelSet? SetOf(Component part)
    {
        if (part.Object.GetInParents<Rigidbody>() is not { } body)
        {
            // A wheel that lies about.
            return null;
        }

        if (sets.Find(set => set.Body == body) is not { } present)
        {
            sets.Add(present = new WheelSet(body));
        }

        return present;
    }

    private void Drop(WheelSet set)
    {
        set.Body.Sim?.Wake();
        if (set.Wheels.Count == 0 && set.Balance == null)
        {
            sets.Remove(set);
        }
    }
}
