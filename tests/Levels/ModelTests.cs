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
        string text = Encoding.Latin1.GetString(file).Replace(found, written)[..file.Length];
        Save(Encoding.Latin1.GetBytes(text));
        game.ExpectError("content/models/statue.glb: ", () => Scene.LoadLevel("test"));
        Assert.True(game["Statue"].GetInChildren<MeshRenderer>()!.Mesh!.Bounds.Size.Y > 0.9f);
        Scene.LoadLevel("test");
        Assert.Contains(ContentCheck.Run(Scene), problem => problem.ToString().StartsWith("content/levels/test.json:1: Statue: `model`: content/models/statue.glb: ", StringComparison.Ordinal));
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
        Assert.NotNull(ContentFiles.PathOf(content, "pictures", "signs/arrow.png"));
    }

    private static string Guard => Path.Combine(ContentFiles.FindFolder(), "models/guard.glb");

    private void Save(byte[] model)
    {
        Directory.CreateDirectory(Path.Combine(Scene.Options.ContentFolder, "models"));
        File.WriteAllBytes(Path.Combine(Scene.Options.ContentFolder, "models/statue.glb"), model);
    }
}
