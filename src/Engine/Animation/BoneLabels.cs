using System.Buffers.Binary;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Tarnwick.Engine;

/// <summary>Says by hand which nodes of a model are the bones of a humanoid, where their names tell nothing or something wrong.</summary>
public static class BoneLabels
{
    private const uint Binary = 0x46546C67;
    private const int HeaderLength = 20;

    /// <summary>The same .glb file with other names for its nodes; null if <paramref name="problem"/> says why not.</summary>
    public static byte[]? Write(byte[] file, IReadOnlyDictionary<HumanBone, string> nodes, out string problem)
    {
        JsonNode? model = Read(file, out int length);
        List<JsonObject> all = [.. model?["nodes"] is JsonArray found ? found.OfType<JsonObject>() : []];
        string unknown = string.Join(", ", nodes.Values.Where(name => !all.Exists(node => NameOf(node) == name)));
        problem = all.Count == 0 ? "It can't be read as a model."
            : unknown.Length > 0 ? $"It has no node called {unknown}. These are there: {string.Join(", ", all.Select(NameOf))}."
            : "";
        if (problem.Length > 0)
        {
            return null;
        }

        // By what it was called: one may take the name that another had.
        List<JsonObject> chosen = [.. nodes.Values.Select(name => all.Find(node => NameOf(node) == name)!)];
        for (int i = 0; i < all.Count; i++)
        {
            if (BoneNames.Find(NameOf(all[i])) is { } bone && nodes.ContainsKey(bone))
            {
                all[i]["name"] = $"Node {i}";
            }
        }

        foreach ((HumanBone bone, JsonObject node) in nodes.Keys.Zip(chosen))
        {
            node["name"] = bone.ToString();
        }

        return Join(file, length, Encoding.UTF8.GetBytes(model!.ToJsonString()));
    }

    private static string NameOf(JsonObject node) => node["name"] is JsonValue name && name.TryGetValue(out string? text) ? text : "";

    /// <summary>The first part of the file describes the model. All numbers in it lead to the second, which stays as it is.</summary>
    private static JsonNode? Read(byte[] file, out int length)
    {
        length = file.Length < HeaderLength ? 0 : BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(12));
        if (length <= 0 || length > file.Length - HeaderLength || BinaryPrimitives.ReadUInt32LittleEndian(file) != Binary)
        {
            return null;
        }

        try
        {
            return JsonNode.Parse(file.AsSpan(HeaderLength, length));
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static byte[] Join(byte[] file, int length, byte[] text)
    {
        int padded = (text.Length + 3) / 4 * 4;
        byte[] joined = new byte[file.Length - length + padded];
        file.AsSpan(0, HeaderLength).CopyTo(joined);
        BinaryPrimitives.WriteInt32LittleEndian(joined.AsSpan(8), joined.Length);
        BinaryPrimitives.WriteInt32LittleEndian(joined.AsSpan(12), padded);
        joined.AsSpan(HeaderLength, padded).Fill((byte)' ');
        text.CopyTo(joined.AsSpan(HeaderLength));
        file.AsSpan(HeaderLength + length).CopyTo(joined.AsSpan(HeaderLength + padded));
        return joined;
    }
}
