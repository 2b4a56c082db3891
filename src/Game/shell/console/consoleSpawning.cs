/*
 * Lists the templates of the scene's prefabsManager and puts copies of one into the game.
 * spawnObject takes no arguments: it reads the line entered last in consoleLine, finds the
 * template by name and makes the copies around a place. It therefore has to be called while that
 * line's command runs.
 */
using System.Globalization;

namespace Tarnwick.Game;

/// <summary>Puts copies of known templates into the running game.</summary>
[ActsOnce]
public sealed class consoleSpawning : ComponentPart<consoleMode>
{
    /// <summary>A mistyped number must not freeze the game.</summary>
    private const int MostAtOnce = 100;
    private const string UnknownObject = "That object doesn't exist";

    public Transform? spawnPosition;
    public float maxRadiusToInstantiate;

    private prefabsManager? mainPrefabsManager;

    public void showSpawnObjectsList()
    {
        // Without a registry the list is empty and nothing is printed.
        foreach (prefabsManager.prefabTypeInfo type in findRegistry()?.prefabTypeInfoList ?? [])
        {
            foreach (prefabsManager.prefabInfo prefab in type.prefabInfoList)
            {
                Owner.lines.print(prefab.Name);
            }
        }
    }

    /// <summary>Reads name and number from the last line: "spawn crate 3".</summary>
    public void spawnObject()
    {
        if (findRegistry() is not { } registry)
        {
            Owner.lines.print(UnknownObject);
            return;
        }

        // "spawn crate 3" becomes " crate 3", the count is 3, and without it " crate " remains,
        // from which the name is cut.
        string text = Owner.typing.previousTextWritten.Replace("spawn", "", StringComparison.Ordinal);
        // The result is ignored: a line with no number at its end gives 0, and so no copies.
        Owner.commands.readAmount(text, out int count);
        text = text.Replace(count.ToString(CultureInfo.InvariantCulture), "", StringComparison.Ordinal);
        // Two blanks and at least one letter are needed.
        if (text.Length < 3)
        {
            return;
        }

        // The blanks around the name.
        string name = text[1..^1];
        Scene.Log.Info(name);
        prefabsManager.prefabInfo? found = registry.prefabTypeInfoList.SelectMany(static type => type.prefabInfoList)
            .FirstOrDefault(prefab => prefab.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
        if (found == null)
        {
            Owner.lines.print(UnknownObject);
            return;
        }

        // The entry's own object comes first, then a search by urlName; if both fail, nothing is
        // printed.
        if ((found.prefabGameObject.OrNull() ?? Scene.FindTemplate(found.urlName)) is not { } template)
        {
            return;
        }

        Transform place = spawnPosition.OrNull() ?? Transform;
        // "spawn crate 500" makes 100 copies.
        for (int i = 0; i < Math.Min(count, MostAtOnce); i++)
        {
            spawnGameObject(template, place.Position + Scene.Random.InSphere(maxRadiusToInstantiate), place.Rotation);
        }
    }

    public void spawnGameObject(SceneObject objectToSpawn, Vector3 position, Quaternion rotation) =>
        madeThings.make(objectToSpawn, position, rotation);

    /// <summary>
    /// Keeps the registry once found and searches again only when it is missing or gone.
    /// </summary>
    private prefabsManager? findRegistry() => mainPrefabsManager = mainPrefabsManager.OrNull() ?? Scene.Find<prefabsManager>();
}
