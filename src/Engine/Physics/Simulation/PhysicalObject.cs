namespace Tarnwick.Engine;

/// <summary>What physics keeps for one scene object: its body, its colliders, and the news that code changed it.</summary>
internal sealed class PhysicalObject(PhysicsWorld world, Transform transform) : ITransformWatcher
{
    private bool isQueued;
    private bool areZonesQueued;

    public Transform Transform { get; } = transform;

    /// <summary>The running body on this object, or null.</summary>
    public Rigidbody? Body { get; set; }

    /// <summary>The running colliders on this object, whichever body they belong to.</summary>
    public List<Collider> Colliders { get; } = [];

    /// <summary>What moves this object, if it moves by itself.</summary>
    public Mover? Mover { get; set; }

    /// <summary>Stands for <see cref="Body"/>, or for the colliders here that belong to no body.</summary>
    public SimBody? Sim { get; set; }

    /// <summary>The colliders here may belong to another body now.</summary>
    public bool IsOwnerUnsure { get; private set; }

    /// <summary>Game time at which code last moved this object.</summary>
    public double MovedAt { get; private set; }

    public static PhysicalObject? Find(Transform transform) => transform.Watcher as PhysicalObject;

    public void Moved()
    {
        if (Sim == null && Colliders.Count == 0)
        {
            // The limbs of a figure that stands: their bodies wait for its fall.
            return;
        }

        if (world.Writes != PoseWrites.None && Sim is { IsFree: true } sim)
        {
            // The simulation moves something above; a free body below it stays where it is.
            world.Displace(sim);
            return;
        }

        if (world.Writes != PoseWrites.Smoothed)
        {
            MovedAt = world.Time.Elapsed;
        }

        if (Sim == null && HasOnlyZones())
        {
            QueueZones();
        }
        else
        {
            Queue();
        }
    }

    public void DoubtOwner()
    {
        IsOwnerUnsure = true;
        Queue();
    }

    public void OwnerIsSure() => IsOwnerUnsure = false;

    public void Queue()
    {
        if (!isQueued)
        {
            isQueued = true;
            world.Enqueue(this);
        }
    }

    public void Dequeue() => isQueued = false;

    /// <summary>The triggers here must be placed before somebody asks for triggers.</summary>
    public void QueueZones()
    {
        if (!areZonesQueued)
        {
            areZonesQueued = true;
            world.EnqueueZones(this);
        }
    }

    public void DequeueZones() => areZonesQueued = false;

    /// <summary>What everybody sees must always be in its place.</summary>
    private bool HasOnlyZones()
    {
        foreach (Collider collider in Colliders)
        {
            if (!collider.IsAir)
            {
                return false;
            }
        }

        return true;
    }
}
