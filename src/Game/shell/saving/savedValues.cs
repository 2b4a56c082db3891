using System.Globalization;

namespace Tarnwick.Game;

/// <summary>What one component keeps in a saved game: values by their names.</summary>
public sealed class savedValues
{
    /// <summary>Metres from the middle of a level. What a damaged file puts further away is nowhere.</summary>
    internal const float EndOfWorld = 1e4f;

    private readonly Dictionary<string, string> values = [];

    internal IReadOnlyDictionary<string, string> all => values;

    public void put(string name, string value) => values[name] = value;

    public void put(string name, bool value) => put(name, value ? 1 : 0);

    public void put(string name, int value) => put(name, value.ToString(CultureInfo.InvariantCulture));

    public void put(string name, float value) => put(name, value.ToString("R", CultureInfo.InvariantCulture));

    public void put(string name, Vector3 value)
    {
        put($"{name} x", value.X);
        put($"{name} y", value.Y);
        put($"{name} z", value.Z);
    }

    public void put(string name, Quaternion value) => put(name, value.ToEuler());

    /// <summary>Somebody or something. False for what no loaded game would find again, such as a bullet.</summary>
    internal bool put(string name, SceneObject? thing)
    {
        string? known = thing.IsAlive() ? thing.Scene.Find<gameManager>()?.names.nameOf(thing) : null;
        if (known != null)
        {
            put(name, known);
        }

        return known != null;
    }

    /// <summary>Each below its own number.</summary>
    internal void put(string list, List<SceneObject> things)
    {
        int count = 0;
        foreach (SceneObject thing in things)
        {
            count += put($"{list} {count}", thing) ? 1 : 0;
        }
    }

    /// <summary>All values of another one, their names behind a prefix, see <see cref="below"/>.</summary>
    public void put(string prefix, savedValues others)
    {
        foreach ((string name, string value) in others.values)
        {
            put(prefix + name, value);
        }
    }

    /// <summary>Takes over what has changed between two looks at the same component.</summary>
    internal void follow(savedValues before, savedValues now)
    {
        foreach ((string name, string value) in now.values)
        {
            if (before.values.TryGetValue(name, out string? old) && old != value)
            {
                values[name] = value;
            }
        }
    }

    /// <summary>Those whose names begin so, by the rest of their names.</summary>
    public savedValues below(string prefix)
    {
        var found = new savedValues();
        foreach ((string name, string value) in values)
        {
            if (name.StartsWith(prefix, StringComparison.Ordinal))
            {
                found.put(name[prefix.Length..], value);
            }
        }

        return found;
    }

    public bool has(string name) => values.ContainsKey(name);

    /// <summary>Empty if there is none.</summary>
    public string text(string name) => values.GetValueOrDefault(name, "");

    public bool isTrue(string name) => whole(name) == 1;

    /// <summary>0 for what is missing or damaged.</summary>
    public int whole(string name) =>
        int.TryParse(text(name), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : 0;

    /// <inheritdoc cref="whole"/>
    public float number(string name) =>
        float.TryParse(text(name), NumberStyles.Float, CultureInfo.InvariantCulture, out float value) && float.IsFinite(value) ? value : 0f;

    /// <summary>Null for what isn't there in the loaded game.</summary>
    internal SceneObject? thing(string name, Scene scene) => has(name) ? scene.Find<gameManager>()?.names.find(text(name)) : null;

    /// <summary>Those of a list that are there in the loaded game, too.</summary>
    internal IEnumerable<SceneObject> things(string list, Scene scene)
    {
        for (int i = 0; has($"{list} {i}"); i++)
        {
            if (thing($"{list} {i}", scene) is { } found)
            {
                yield return found;
            }
        }
    }

    /// <summary>False for one that is missing or outside any world.</summary>
    public bool hasPlace(string name) => text($"{name} x").Length > 0 && vector(name).Length() < EndOfWorld;

    /// <inheritdoc cref="whole"/>
    public Quaternion turn(string name) => Rotation.Euler(vector(name));

    /// <inheritdoc cref="whole"/>
    public Vector3 vector(string name) => new(number($"{name} x"), number($"{name} y"), number($"{name} z"));
}
