namespace Tarnwick.Game;

/// <summary>What a gravity zone does with loose things and vehicles.</summary>
public sealed class zoneBodies : ComponentPart<setGravity>
{
    /// <summary>Those that can drive on walls fly to the new ground.</summary>
    public bool useWithVehicles;
    public bool useWithAnyRigidbody;

    /// <summary>Only what has a gravity of its own, or is marked with <see cref="objectToUseArtificialGravitySystem"/>.</summary>
    public bool checkOnlyForArtificialGravitySystem;

    /// <summary>Things go on falling toward the point, or the nearest one, wherever they go.</summary>
    public bool useCenterPointForRigidbodies;
    public bool useCenterPointListForRigidbodies;
    public bool useInverseDirectionToCenterPoint;

    /// <summary>Things become children of <see cref="setGravity.targetParent"/>.</summary>
    public bool setRigidbodiesParent;

    private readonly List<artificialObjectGravity> artificialObjectGravityList = [];
    private bool isReversed;

    /// <summary>What fell toward the point flies away from it, and the other way round.</summary>
    [ActsOnce]
    public void reverseGravityDirection()
    {
        turnRound();
        artificialObjectGravityList.RemoveAll(static thing => !thing.IsAlive());
        artificialObjectGravityList.ForEach(thing => thing.setUseInverseDirectionToCenterPointState(useInverseDirectionToCenterPoint));
    }

    /// <summary>What fell toward it knows so by itself.</summary>
    internal void write(savedValues kept)
    {
        if (isReversed)
        {
            kept.put("reversed", true);
        }
    }

    internal void turnRound() =>
        (isReversed, useInverseDirectionToCenterPoint) = (!isReversed, !useInverseDirectionToCenterPoint);

    internal void change(Rigidbody body)
    {
        SceneObject thing = body.Object;
        if (useWithVehicles && thing.Get<vehicleGravityControl>() is { } vehicle)
        {
            steer(vehicle);
            return;
        }

        bool isAsked = useWithAnyRigidbody || checkOnlyForArtificialGravitySystem;
        artificialObjectGravity? own = thing.Get<artificialObjectGravity>();
        if (!isAsked || body.IsKinematic
            || (checkOnlyForArtificialGravitySystem && own == null && thing.Get<objectToUseArtificialGravitySystem>() == null))
        {
            return;
        }

        heldThing.Of(thing)?.lose();
        if (Owner.setRegularGravity)
        {
            release(thing, own);
        }
        else
        {
            take(thing, own ?? thing.Add<artificialObjectGravity>());
        }
    }

    private void steer(vehicleGravityControl vehicle)
    {
        if (!vehicle.gravityControlEnabled)
        {
            return;
        }

        if (Owner.setRegularGravity)
        {
            vehicle.deactivateGravityPower();
        }
        else
        {
            vehicle.activateGravityPower(Owner.direction.getGravityDirection(vehicle.Transform.Position), Owner.Transform.Right);
        }
    }

    private void take(SceneObject thing, artificialObjectGravity own)
    {
        if (!artificialObjectGravityList.Contains(own))
        {
            artificialObjectGravityList.Add(own);
        }

        own.setUseCenterPointActiveState(useCenterPointForRigidbodies, Owner.direction.centre);
        own.setUseCenterPointListForRigidbodiesState(useCenterPointListForRigidbodies, Owner.direction.centerPointList);
        own.setUseInverseDirectionToCenterPointState(useInverseDirectionToCenterPoint);
        own.setCurrentGravity(Owner.direction.getGravityDirection(thing.Transform.Position));

        // A limb falls on its own, but gets up with the others.
        if (!applyDamage.isPart(thing))
        {
            thing.Transform.SetParent(setRigidbodiesParent ? Owner.targetParent.OrNull()?.Transform : null, keepPose: true);
        }
    }

    private void release(SceneObject thing, artificialObjectGravity? own)
    {
        if (own != null)
        {
            artificialObjectGravityList.Remove(own);
            own.removeGravity();
        }

        // The level, a loaded game or whoever dropped it may have given it one, too.
        thing.Get<Rigidbody>()?.OwnGravity = null;

        if (setRigidbodiesParent)
        {
            thing.Transform.SetParent(null, keepPose: true);
        }
    }
}
