using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tarnwick.Engine;

/// <summary>
/// Small values by name that outlive a level and the program. A name holds one value; reading it as another kind gives
/// the same as a missing name: 0 or an empty text.
/// </summary>
public sealed partial class StoredSettings
{
    private const string FileName = "settings.json";

    private readonly GameFolder folder;
    private readonly Values values;

    /// <summary>The file is there, but the disk didn't give it out: it must not be written over before it was read.</summary>
    private bool isUnread;
    private bool changed;

    public StoredSettings(GameFolder folder)
    {
        this.folder = folder;
        Values? stored = folder.Load(FileName, Decode);
        isUnread = stored == null && folder.Exists(FileName);
        values = stored ?? new Values();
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
        isUnread = false;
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
        if (isUnread && !ReadLate())
        {
            return;
        }

        folder.Write(FileName, JsonSerializer.SerializeToUtf8Bytes(values, Format.Default.Values));
    }

    /// <summary>Takes over what was stored, except where something else was written meanwhile.</summary>
    private bool ReadLate()
    {
        if (folder.Load(FileName, Decode) is { } stored)
        {
            foreach ((string name, int value) in stored.Integers)
            {
                _ = Has(name) || values.Integers.TryAdd(name, value);
            }

            foreach ((string name, float value) in stored.Floats)
            {
                _ = Has(name) || values.Floats.TryAdd(name, value);
            }

            foreach ((string name, string value) in stored.Texts)
            {
                _ = Has(name) || values.Texts.TryAdd(name, value);
            }

            isUnread = false;
        }
        else
        {
            isUnread = folder.Exists(FileName);
        }

        return !isUnread;
    }

    private static Result<Values> Decode(Stream file)
    {
        try
        {
            Values? values = JsonSerializer.Deserialize(file, Format.Default.Values);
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

    internal sealed class Values
    {
        public Dictionary<string, int> Integers { get; init; } = [];
        public Dictionary<string, float> Floats { get; init; } = [];
        public Dictionary<string, string> Texts { get; init; } = [];
    }

    [JsonSourceGenerationOptions(WriteIndented = true, NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals)]
    [JsonSerializable(typeof(Values))]
    private sealed partial class Format : JsonSerializerContext;
}
