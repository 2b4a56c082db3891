namespace Tarnwick.Game;

/// <summary>The objects of a level that hold what belongs to nothing else: marks, prints, spheres of noise.</summary>
internal sealed class commonPlaces
{
    private readonly Dictionary<string, Transform> known = [];

    /// <summary>
    /// The object of this name, made when there is none. A search through a whole level for each shot and step would be long.
    /// </summary>
    public static Transform Find(Scene scene, string name)
    {
        Dictionary<string, Transform> known = scene.SingleOfLevel<commonPlaces>().known;
        if (!known.TryGetValue(name, out Transform? place) || !place.IsAlive())
        {
            known[name] = place = (scene.FindObject(name) ?? scene.Create(name)).Transform;
        }

        return place;
    }
}
