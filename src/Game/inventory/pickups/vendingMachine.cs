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

    /// <param name="buyer">A friend who comes out follows him.</param>
    [ActsOnce]
    public void getObject(SceneObject? buyer = null)
    {
        if (!spawnObjectList)
        {
            make(objectToSpawn, buyer);
            return;
        }

        foreach (SceneObject template in objectListToSpawn)
        {
            make(template, buyer);
        }
    }

    [ActsOnce]
    public void spawnObject(SceneObject? template) => make(template, buyer: null);

    private void make(SceneObject? template, SceneObject? buyer)
    {
        if (!template.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: vendingMachine has nothing to give out");
            return;
        }

        Transform place = spawnPosition.OrNull() ?? Transform;
        Vector2 aside = radiusToSpawn > 0f ? Scene.Random.InCircle(radiusToSpawn) : Vector2.Zero;
        Vector3 way = upright.stand(place.Rotation, Physics.UpOf(Object)).Rotate(new Vector3(aside.X, 0f, aside.Y));
        Vector3 spot = clearPlace.Towards(Scene, place.Position, place.Position + way);
        if (madeThings.give(Object, template, spot, place.Rotation) is { } made)
        {
            made.Name = template.Name;
            made.Get<findObjectivesSystem>()?.company.serve(buyer);
        }
    }
}
