/*
 * Applies one action to the bodies of all listed objects, with strength and mode taken from the
 * shared fields. The list is read afresh at each call through bodies(); only addForceToThis passes
 * it by and pushes the body beside this component, if there is one.
 */
namespace Tarnwick.Game;

/// <summary>Lets go of things, holds them, or pushes them. In a loaded game they lie where the push left them.</summary>
public sealed class setRigidbodyStateSystem : Component
{
    public List<SceneObject> rigidbodyList = [];
    public ForceMode forceMode;
    public float forceAmount;
    public float explosionRadius;
    public float explosioUpwardAmount;

    public void setKinematicState(bool state)
    {
        foreach (Rigidbody body in bodies())
        {
            body.IsKinematic = state;
        }
    }

    /// <summary>Along the other's up axis.</summary>
    [ActsOnce]
    public void addForce(Transform forceDirection)
    {
        foreach (Rigidbody body in bodies())
        {
            // With an up axis of (0, 1, 0) and a forceAmount of 5 the push is (0, 5, 0); a
            // negative amount turns it round.
            body.AddPush(forceDirection.Up * forceAmount, forceMode);
        }
    }

    [ActsOnce]
    public void addExplosiveForce(Transform centre)
    {
        foreach (Rigidbody body in bodies())
        {
            body.AddExplosionForce(forceAmount, centre.Position, explosionRadius, explosioUpwardAmount, forceMode);
        }
    }

    [ActsOnce]
    public void addForceToThis(Transform forceDirection) => Get<Rigidbody>()?.AddPush(forceDirection.Up * forceAmount, forceMode);

    private IEnumerable<Rigidbody> bodies()
    {
        foreach (SceneObject item in rigidbodyList)
        {
            // Destroyed objects and those without a Rigidbody are skipped; one listed twice is
            // pushed twice.
            if (item.IsAlive() && item.Get<Rigidbody>() is { } body)
            {
                yield return body;
            }
        }
    }
}
