namespace Tarnwick.Game;

/// <summary>Pushes those that it was told of, for as long as they are there: a fan, a current. A trigger says who.</summary>
public sealed class addForceToObjectSystem : Component
{
    /// <summary>Pushes along its forward axis.</summary>
    public Transform? forceDirection;
    public float forceAmountCharacters;
    public float forceAmountRegularObjects;
    public ForceMode forceModeCharacters;
    public ForceMode forceModeRegularObjects;

    /// <summary>Amounts are meant for so many pushes a second.</summary>
    private const float PushesPerSecond = 60f;

    private readonly List<Rigidbody> pushed = [];

    public bool objectsDetected => pushed.Count > 0;

    public void addNewObject(SceneObject? newObject)
    {
        if (bodyOf(newObject) is { } body && !pushed.Contains(body))
        {
            pushed.Add(body);
        }
    }

    public void removeObject(SceneObject? objectToRemove)
    {
        if (bodyOf(objectToRemove) is { } body)
        {
            pushed.Remove(body);
        }
    }

    protected override void OnStep()
    {
        Vector3 direction = (forceDirection.OrNull() ?? Transform).Forward * (PushesPerSecond * Time.Delta);
        for (int i = pushed.Count - 1; i >= 0; i--)
        {
            Rigidbody body = pushed[i];
            if (!body.IsAlive())
            {
                pushed.RemoveAt(i);
            }
            else if (body.Object.Tag == "Player")
            {
                body.AddForce(direction * forceAmountCharacters, forceModeCharacters);
                body.Get<playerController>()?.pushes.rise();
            }
            else
            {
                body.AddForce(direction * forceAmountRegularObjects, forceModeRegularObjects);
            }
        }
    }

    private static Rigidbody? bodyOf(SceneObject? thing) => thing.OrNull()?.Get<Rigidbody>() ?? thing.OrNull()?.Get<Collider>()?.Body;
}
