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

    private readonly GameFolder folder;
    private readonly Values values;
    private bool changed;

    public StoredSettings(GameFolder folder)
    {
        this.folder = folder;
        values = folder.Load(FileName, Decode) ?? new Values();
    }

    public bool Has(string name) =>
        values.Integers.ContainsKey(name) || values.Floats.ContainsKey(name) || values.Texts.ContainsKey(name);

    public int ReadInt(string name) => values.Integers.GetValueOrDefault(name);

    public float ReadFloat(string name) => values.Floats.GetValueOrDefault(name);

    public string ReadText(string name) => values.Texts.GetValueOrDefault(name) ?? "";

    public void Write(string name, int value)
    {
        Forget(name);
        values.Integers[name] = value;
    }

    public void Write(string name, float value)
    {
        Forget(name);
        values.Floats[name] = value;
    }

    public void Write(string name, string value)
    {
        Forget(name);
        values.Texts[name] = value;
    }

    public void EraseAll()
    {
        values.Integers.Clear();
        values.Floats.Clear();
        values.Texts.Clear();
        changed = true;
    }

    /// <summary>
    /// Puts what changed on disk. Costs nothing when nothing did, so a host calls it at the end of every frame; writes in one
    /// frame then share one file write.
    /// </summary>
    public void Save()
    {
        if (!changed)
        {
            return;
        }

        changed = false;
        folder.Write(FileName, JsonSerializer.SerializeToUtf8Bytes(values, Format));
    }

    private static Result<Values> Decode(Stream file)
    {
        try
        {
            Values? values = JsonSerializer.Deserialize<Values>(file, Format);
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
        values.Integers.Remove(name);
        values.Floats.Remove(name);
        values.Texts.Remove(name);
        changed = true;
    }

    private sealed class Values
    {
        public Dictionary<string, int> Integers { get; init; } = [];
        public Dictionary<string, float> Floats { get; init; } = [];
        public Dictionary<string, string> Texts { get; init; } = [];
    }
}
