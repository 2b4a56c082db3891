namespace Tarnwick.Game;

/// <summary>Makes an object, or one of each in a list, whenever an event calls it.</summary>
public sealed class vendingMachine : Component
{
    public SceneObject? objectToSpawn;
    public Transform? spawnPosition;

    /// <summary>They stand anywhere within so many metres, at the same height.</summary>
    public float radiusToSpawn;
    public bool spawnObjectList;
    public List<SceneObject> objectListToSpawn = [];

    public void getObject()
    {
        if (!spawnObjectList)
        {
            spawnObject(objectToSpawn);
            return;
        }

        foreach (SceneObject template in objectListToSpawn)
        {
            spawnObject(template);
        }
    }

    public void spawnObject(SceneObject? template)
    {
        if (!template.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: vendingMachine has nothing to give out");
            return;
        }

        if (Scene.IsReplay && savedThings.isKept(template))
        {
            return;
        }

        Transform place = spawnPosition.OrNull() ?? Transform;
        Vector2 aside = radiusToSpawn > 0f ? Scene.Random.InCircle(radiusToSpawn) : Vector2.Zero;
        Scene.Copy(template, place.Position + place.ToWorldDirection(new Vector3(aside.X, 0f, aside.Y)), place.Rotation).Name = template.Name;
    }
}
