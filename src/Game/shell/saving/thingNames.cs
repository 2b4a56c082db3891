using System.Runtime.CompilerServices;

namespace Tarnwick.Game;

/// <summary>
/// What a saved game calls the things of its level: by their paths when it began. Of several that look alike each has a number, and what
/// was made later has the name that <see cref="madeThings"/> gave it.
/// </summary>
public sealed class thingNames : ComponentPart<gameManager>
{
    /// <summary>Before the names of templates, which events hand over, too.</summary>
    private const string Template = "template:";

    private readonly ConditionalWeakTable<SceneObject, string> given = [];
    private readonly Dictionary<string, WeakReference<SceneObject>> byName = [];
    private readonly Dictionary<string, int> alike = [];

    /// <summary>Before anything in the level lives.</summary>
    internal void begin() => number(Scene.Roots);

    /// <summary>Once players have their own names. A drawn weapon hangs in a hand.</summary>
    internal void nameWeapons()
    {
        List<IKWeaponSystem> weapons = [];
        Scene.FindAll(weapons, includeInactive: true);

        foreach (IKWeaponSystem weapon in weapons)
        {
            if (weapon.weaponGameObject is { } gun && nameOf(gun) is { } name)
            {
                give(gun, name);
            }
        }
    }

    internal void give(SceneObject thing, string name)
    {
        given.AddOrUpdate(thing, name);
        byName[name] = new WeakReference<SceneObject>(thing);
    }

    /// <summary>Null for what no loaded game would find again, such as a bullet.</summary>
    internal string? nameOf(SceneObject thing)
    {
        for (Transform? above = thing.Transform; above != null; above = above.Parent)
        {
            if (given.TryGetValue(above.Object, out string? name))
            {
                return name + thing.Path[above.Object.Path.Length..];
            }

            if (above.Object.Template != null)
            {
                return null;
            }
        }

        return Scene.NameOfTemplate(thing) is { } template ? Template + template : savedProgress.pathOf(thing);
    }

    internal SceneObject? find(string name)
    {
        if (name.StartsWith(Template, StringComparison.Ordinal))
        {
            return Scene.FindTemplate(name[Template.Length..]);
        }

        for (int end = name.Length; end > 0; end = name.LastIndexOf('/', end - 1))
        {
            if (byName.TryGetValue(name[..end], out WeakReference<SceneObject>? known))
            {
                return !known.TryGetTarget(out SceneObject? thing) || !thing.IsAlive() ? null
                    : end == name.Length ? thing : thing.Find(name[(end + 1)..]);
            }
        }

        return Scene.FindPath(name);
    }

    private void number(IReadOnlyList<Transform> siblings)
    {
        if (siblings.Count > 1)
        {
            alike.Clear();
            foreach (Transform one in siblings)
            {
                int count = alike[one.Object.Name] = alike.GetValueOrDefault(one.Object.Name) + 1;
                if (count > 1)
                {
                    give(one.Object, $"{nameOf(one.Object)} #{count}");
                }
            }
        }

        foreach (Transform one in siblings)
        {
            number(one.ChildList);
        }
    }
}
