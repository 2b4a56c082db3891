namespace Tarnwick.Game;

/// <summary>On the way from the ground to whoever found the pickup.</summary>
public sealed class pickupFlight : ComponentPart<pickUpObject>
{
    private const float MetresPerSecond = 15f;

    /// <summary>Whoever threw it away shall not have it back at once.</summary>
    private const float RestSeconds = 1.5f;

    /// <summary>Metres at which it has arrived in any case.</summary>
    private const float There = 0.05f;

    private readonly List<Collider> shapes = [];
    private Vector3 pickUpTargetPosition;
    private double layDownAt = double.NegativeInfinity;
    private bool wasKinematic;

    public bool moveToPlayerOnTrigger = true;

    /// <summary>Metres above the finder's feet.</summary>
    public float targetPositionOffset = 1.5f;
    public float distanceToByUsed = 1f;

    public bool touched { get; private set; }

    /// <summary>Weapons lie still for a moment before anybody can have them.</summary>
    internal bool isResting => Owner.pickType == pickUpObject.pickUpType.weapon && Time.Now <= layDownAt + RestSeconds;

    internal void layDown() => layDownAt = Time.Now;

    internal void begin()
    {
        passThings(true);
        wasKinematic = Owner.body!.IsKinematic;
        Owner.body.IsKinematic = true;
        if (moveToPlayerOnTrigger)
        {
            touched = true;
            pickUpTargetPosition = findTarget();
        }
        else
        {
            Owner.goods.take();
        }
    }

    internal void fly()
    {
        if (!touched)
        {
            return;
        }

        // Along with the finder, or it would never reach one who drives faster than it flies.
        Vector3 before = pickUpTargetPosition;
        pickUpTargetPosition = findTarget();
        Transform.Position = Maths.MoveTowards(
            Transform.Position + pickUpTargetPosition - before, pickUpTargetPosition, MetresPerSecond * Time.Delta);
        if (Vector3.Distance(Transform.Position, pickUpTargetPosition) < MathF.Max(distanceToByUsed, There))
        {
            Owner.goods.take();
        }
    }

    /// <summary>Where he was last, if he is gone.</summary>
    private Vector3 findTarget() =>
        Owner.found.finder.OrNull()?.Transform is { } target ? target.Position + (target.Up * targetPositionOffset) : pickUpTargetPosition;

    /// <summary>Some of it is left: it falls to the ground again.</summary>
    internal void land()
    {
        if (Owner.body.IsAlive() && shapes.Count > 0)
        {
            Owner.body.IsKinematic = wasKinematic;
        }

        touched = false;
        passThings(false);
    }

    /// <summary>Nothing stops it on its way, and it pushes nothing: neither its finder nor the car he sits in.</summary>
    private void passThings(bool state)
    {
        if (state)
        {
            Object.GetInChildren(shapes);
            shapes.RemoveAll(static shape => shape.IsTrigger);
        }

        foreach (Collider shape in shapes)
        {
            shape.IsTrigger = state;
        }

        if (!state)
        {
            shapes.Clear();
        }
    }
}
