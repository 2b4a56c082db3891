/*
 * Feeds the loader whole, damaged and dishonest model files, and names that point out of the
 * content folder, and checks what becomes of them. Save writes the bytes as the model that the one
 * object of the test level uses, so it has to run before the level is loaded or the model is
 * looked up. The bytes are either those of the real guard model, changed or not, or a tiny file
 * that Pack puts together. The game is made anew for each test case, as xUnit creates an instance
 * of the class for each, and Dispose ends it.
 */
using System.Text;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class ModelTests : IDisposable
{
    private readonly TestGame game = new(("levels/test.json", """{ "objects": [ { "name": "Statue", "model": "statue" } ] }"""));

    private Scene Scene => game.Scene;

    public void Dispose() => game.Dispose();

    [Fact]
    public void AModelCanBeSolidAsItIs()
    {
        Save(File.ReadAllBytes(Guard));
        Scene.LoadLevel("test");
        game["Statue"].Add<MeshCollider>();
        game.Frames(1);
        // The ray at 1.2 has to meet the front of the figure, between 0 and 0.5. The one at 2.5
        // must pass above it, so the collider may not be taller than the model.
        Assert.True(Scene.Physics.RayCast(new Vector3(0f, 1.2f, 5f), -Vector3.UnitZ, out RayHit hit));
        Assert.InRange(hit.Point.Z, 0f, 0.5f);
        Assert.False(Scene.Physics.RayCast(new Vector3(0f, 2.5f, 5f), -Vector3.UnitZ));
    }

    [Theory]
    [InlineData("VEC3", "VEC9")]
    [InlineData("\"bufferView\":", "\"bufferVeiw\":")]
    [InlineData("\"scenes\"", "\"zcenes\"")]
    [InlineData("\"count\":1", "\"count\":9")]
    public void ADamagedModelIsToldOnceAndStandsThereAsABlock(string found, string written)
    {
        byte[] file = File.ReadAllBytes(Guard);
        // Latin-1 turns each byte into one character and back, so the binary part survives the
        // replacement. Found and written text are equally long in the four cases, which keeps the
        // lengths stored in the file true; only the content is wrong. A count of 1234 would become
        // 9234.
        string text = Encoding.Latin1.GetString(file).Replace(found, written)[..file.Length];
        Save(Encoding.Latin1.GetBytes(text));
        game.ExpectError("content/models/statue.glb: ", () => Scene.LoadLevel("test"));
        Assert.True(game["Statue"].GetInChildren<MeshRenderer>()!.Mesh!.Bounds.Size.Y > 0.9f);
        // This load stands outside ExpectError, since the damage was already told. The content
        // check must still name it, with the file, line, object and field.
        Scene.LoadLevel("test");
        Assert.Contains(ContentCheck.Run(Scene), problem => problem.ToString().StartsWith(
            "content/levels/test.json:1: Statue: `model`: content/models/statue.glb: ", StringComparison.Ordinal));
    }

    /// <summary>A few hundred bytes that would fill the memory, and what lies elsewhere.</summary>
    [Theory]
    [InlineData("\"componentType\": 5126, \"count\": 1000000000", "\"byteLength\": 36", "claims 1000000000 values")]
    [InlineData("\"bufferView\": 0, \"componentType\": 5126, \"count\": 1000000000", "\"byteLength\": 36", "claims 1000000000 values")]
    [InlineData("\"bufferView\": 0, \"componentType\": 5126, \"count\": 3", "\"byteLength\": 36, \"uri\": \"../../secret.bin\"", "lies outside its folder")]
    public void AModelThatClaimsMoreThanItHoldsIsRefused(string row, string buffer, string expected)
    {
        // The file really exists where "../../secret.bin" leads from the models folder, so the
        // refusal is due to its place and not to its absence.
        File.WriteAllBytes(Path.Combine(Scene.Options.ContentFolder, "../secret.bin"), new byte[36]);
        // 36 bytes are three positions of three 4-byte numbers, so the third case is honest about
        // its size and wrong only in its path. A buffer with a uri gets no bytes here, and Pack
        // then leaves out the binary part.
        Save(Pack($$"""
            { "asset": { "version": "2.0" }, "scene": 0, "scenes": [{ "nodes": [0] }], "nodes": [{ "mesh": 0 }],
              "meshes": [{ "primitives": [{ "attributes": { "POSITION": 0 } }] }], "buffers": [{ {{buffer}} }],
              "bufferViews": [{ "buffer": 0, "byteLength": 36 }], "accessors": [{ {{row}}, "type": "VEC3" }] }
            """, new byte[buffer.Contains("uri", StringComparison.Ordinal) ? 0 : 36]));
        game.ExpectError(expected, () => Scene.LoadLevel("test"));
    }

    /// <summary>Its time grows with their number: as a square it would take minutes.</summary>
    [Fact]
    public void ALongChainOfNodesIsReadAtOnce()
    {
        const int Count = 20_000;
        // Node 0 has child 1, node 1 has child 2, and so on to the last, which has none. The chain
        // is thus as deep as it is long, 20,000 levels.
        IEnumerable<string> nodes = Enumerable.Range(1, Count)
            .Select(static next => next < Count ? $$"""{ "children": [{{next}}] }""" : "{}");
        Save(
            Pack(
                $$"""{ "asset": { "version": "2.0" }, "scene": 0, "scenes": [{ "nodes": [0] }], "nodes": [{{string.Join(',', nodes)}}] }""",
                []));
        var watch = System.Diagnostics.Stopwatch.StartNew();
        Assert.Equal(Count, Model.Find(Scene, "statue")!.Nodes.Count);
        Scene.LoadLevel("test");
        Assert.InRange(watch.Elapsed.TotalSeconds, 0, 20);
    }

    [Theory]
    [InlineData("../../secret")]
    [InlineData("/tmp/secret")]
    [InlineData("..\0")]
    public void NamesLeadNowhereOutsideTheContent(string name)
    {
        string content = Scene.Options.ContentFolder;
        Directory.CreateDirectory(Path.Combine(content, "pictures"));
        Assert.Null(ContentFiles.PathOf(content, "pictures", name + ".png"));
        Assert.Null(Texture.Find(Scene, name));
        // The counterpart: a name with a folder in it is allowed as long as it stays inside, so
        // the nulls above are not given to just any name.
        Assert.NotNull(ContentFiles.PathOf(content, "pictures", "signs/arrow.png"));
    }

    /// <summary>A binary glTF file of these two parts.</summary>
    private static byte[] Pack(string description, byte[] values)
    {
        // A chunk's length must be a multiple of four, so spaces fill it up: 10 characters get 2
        // more, 8 get none. It counts characters and not bytes, so the description has to be plain
        // ASCII.
        byte[] text = Encoding.UTF8.GetBytes(description.PadRight(description.Length + ((4 - (description.Length % 4)) % 4)));
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        // 12 bytes of file header and 8 of chunk header make the 20; a second chunk adds 8 and its
        // values. With 300 bytes of text and 36 of values that is 364. The values are not padded,
        // so their number must already be a multiple of four.
        int length = 20 + text.Length + (values.Length > 0 ? 8 + values.Length : 0);
        Array.ForEach([0x46546C67, 2, length, text.Length, 0x4E4F534A], writer.Write);
        writer.Write(text);
        if (values.Length > 0)
        {
            Array.ForEach([values.Length, 0x004E4942], writer.Write);
            writer.Write(values);
        }

        return file.ToArray();
    }

    private static string Guard => Path.Combine(ContentFiles.FindFolder(), "models/guard.glb");

    private void Save(byte[] model)
    {
        Directory.CreateDirectory(Path.Combine(Scene.Options.ContentFolder, "models"));
        File.WriteAllBytes(Path.Combine(Scene.Options.ContentFolder, "models/statue.glb"), model);
    }
}
