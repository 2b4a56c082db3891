using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tarnwick.Engine;

/// <summary>
/// Small values by name that outlive a level and the program. A name holds one value; reading it as another kind gives
/// the same as a missing name: 0 or an empty text.
/// </summary>
public sealed class StoredSettings
{
    private const string FileName = "settings.json";

    private static readonly JsonSerializerOptions Format = new()
    {
        WriteIndented = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    private readonly GameFolder _folder;
    private readonly Values _values;
    private bool _changed;

    public StoredSettings(GameFolder folder)
    {
        _folder = folder;
        _values = folder.Load(FileName, Decode) ?? new Values();
    }

    public bool Has(string name) =>
        _values.Integers.ContainsKey(name) || _values.Floats.ContainsKey(name) || _values.Texts.ContainsKey(name);

    public int ReadInt(string name) => _values.Integers.GetValueOrDefault(name);

    public float ReadFloat(string name) => _values.Floats.GetValueOrDefault(name);

    public string ReadText(string name) => _values.Texts.GetValueOrDefault(name) ?? "";

    public void Write(string name, int value)
    {
        Forget(name);
        _values.Integers[name] = value;
    }

    public void Write(string name, float value)
    {
        Forget(name);
        _values.Floats[name] = value;
    }

    public void Write(string name, string value)
    {
        Forget(name);
        _values.Texts[name] = value;
    }

    public void EraseAll()
    {
        _values.Integers.Clear();
        _values.Floats.Clear();
        _values.Texts.Clear();
        _changed = true;
    }

    /// <summary>
    /// Puts what changed on disk. Costs nothing when nothing did, so a host calls it at the end of every frame; writes in one
    /// frame then share one file write.
    /// </summary>
    public void Save()
    {
        if (!_changed)
            return;
        _changed = false;
        _folder.Write(FileName, JsonSerializer.SerializeToUtf8Bytes(_values, Format));
    }

    private static Result<Values> Decode(Stream file)
    {
        try
        {
            var values = JsonSerializer.Deserialize<Values>(file, Format);
            return values is { Integers: not null, Floats: not null, Texts: not null }
                ? values
                : Result<Values>.Failed("a group of values is missing");
        }
        catch (JsonException e)
        {
            return Result<Values>.Failed(e.Message);
        }
    }

    private void Forget(string name)
    {
        _values.Integers.Remove(name);
        _values.Floats.Remove(name);
        _values.Texts.Remove(name);
        _changed = true;
    }

    private sealed class Values
    {
        public Dictionary<string, int> Integers { get; init; } = [];
        public Dictionary<string, float> Floats { get; init; } = [];
        public Dictionary<string, string> Texts { get; init; } = [];
    }
}
