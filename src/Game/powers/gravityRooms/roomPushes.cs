namespace Tarnwick.Game;

/// <summary>Things that lose their weight get a push, so that one sees it.</summary>
[ActsOnce]
public sealed class roomPushes : ComponentPart<zeroGravityRoomSystem>
{
    /// <summary>When the room loses its gravity, along this transform's up.</summary>
    public bool addForceToObjectsOnZeroGravityState;
    public float forceAmountToObjectOnZeroGravity;
    public Transform? forceDirectionToObjectsOnZeroGravity;
    public ForceMode forceModeToObjectsOnZeroGravity;

    /// <summary>When the level begins without gravity, away from a point.</summary>
    public bool addInitialForceToObjectsOnZeroGravityState;
    public float initialForceToObjectsOnZeroGravity;
    public float initialForceRadiusToObjectsOnZeroGravity;
    public Transform? initialForcePositionToObjectsOnZeroGravity;

    /// <summary>In the first step things touch the room's trigger, by which it knows what is in it.</summary>
    private const int StepsUntilKnown = 2;
    private int stepsUntilKnown;

    public void addForceToObjectsOnZeroGravity()
    {
        Vector3 force = (forceDirectionToObjectsOnZeroGravity.OrNull()?.Up ?? Transform.Up) * forceAmountToObjectOnZeroGravity;
        push(body => body.AddPush(force, forceModeToObjectsOnZeroGravity));
    }

    public void addExplosionForceToObjectsOnZeroGravity()
    {
        Vector3 centre = initialForcePositionToObjectsOnZeroGravity.OrNull()?.Position ?? Transform.Position;
        push(body => body.AddExplosionForce(initialForceToObjectsOnZeroGravity, centre, initialForceRadiusToObjectsOnZeroGravity));
    }

    internal void begin()
    {
        if (addForceToObjectsOnZeroGravityState)
        {
            addForceToObjectsOnZeroGravity();
        }
    }

    /// <summary>In a loaded game it was long ago.</summary>
    internal void beginRoom() => stepsUntilKnown = savedProgress.goesOn(Scene) ? 0 : StepsUntilKnown;

    internal void advance()
    {
        if (stepsUntilKnown > 0 && --stepsUntilKnown == 0 && addInitialForceToObjectsOnZeroGravityState && Owner.roomHasZeroGravity)
        {
            addExplosionForceToObjectsOnZeroGravity();
        }
    }

    private void push(Action<Rigidbody> how)
    {
        foreach (SceneObject thing in Owner.things.objectsInsideList)
        {
            if (thing.OrNull()?.Get<Rigidbody>() is { } body)
            {
                how(body);
            }
        }
    }
}
