namespace Tarnwick.Game;

/// <summary>Makes an object, or one of each in a list, whenever an event calls it.</summary>
public sealed class vendingMachine : Component
{
    public SceneObject? objectToSpawn;
    public Transform? spawnPosition;

    /// <summary>They stand anywhere within so many metres, at the same height, however the spout is tilted.</summary>
    public float radiusToSpawn;
    public bool spawnObjectList;
    public List<SceneObject> objectListToSpawn = [];

    [ActsOnce]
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

    [ActsOnce]
    public void spawnObject(SceneObject? template)
    {
        if (!template.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: vendingMachine has nothing to give out");
            return;
        }

        Transform place = spawnPosition.OrNull() ?? Transform;
        Vector2 aside = radiusToSpawn > 0f ? Scene.Random.InCircle(radiusToSpawn) : Vector2.Zero;
        Vector3 way = upright.stand(place.Rotation, Physics.UpOf(Object)).Rotate(new Vector3(aside.X, 0f, aside.Y));
        madeThings.give(Object, template, clearPlace.Towards(Scene, place.Position, place.Position + way), place.Rotation)
            ?.Name = template.Name;
    }
}
