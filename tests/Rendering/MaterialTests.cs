/*
 * Checks who owns a material and what survives when it is changed, exchanged or read from level
 * data. Most tests need no more than the scene field and Make, which hangs a material on a
 * renderer of its own; those about level data start a game from text instead.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests.Rendering;

public sealed class MaterialTests
{
    private readonly Scene scene = new();

    [Fact]
    public void AChangeOnOneRendererNeverShowsOnAnother()
    {
        var paint = new Material { Colour = new Colour(1f, 0f, 0f) };
        MeshRenderer first = Make(paint), second = Make(paint);

        // Changing the material through a renderer changes that renderer's alone, neither the
        // shared paint nor the second renderer that was given it.
        first.Material.Colour = new Colour(0f, 1f, 0f);

        Assert.Equal(new Colour(0f, 1f, 0f), first.Material.Colour);
        Assert.Equal(new Colour(1f, 0f, 0f), second.Material.Colour);
        Assert.Equal(new Colour(1f, 0f, 0f), paint.Colour);
    }

    /// <summary>It has a colour of its own for its light, which counts once it was given.</summary>
    [Theory]
    [InlineData("\"colour\": \"#ff0000\"")]
    [InlineData("\"beamColour\": \"#ff0000\"")]
    [InlineData("\"colour\": \"#0000ff\", \"beamColour\": \"#ff0000\"")]
    public void ABeamShinesInTheColourThatALevelGivesIt(string colour)
    {
        using TestGame game = TestGame.FromText($$"""
            { "objects": [{ "name": "Ray", "MeshRenderer": { "shape": "box", "material": { "shader": "Beam", {{colour}} } } }] }
            """);
        // Red is expected each time. In the third case "colour" is blue, so there the beam's own
        // colour has to win.
        Assert.Equal(new Vector4(1f, 0f, 0f, 1f), Desktop.MaterialLook.Of(game.Get<MeshRenderer>("Ray").Material).Colour);
    }

    [Fact]
    public void AShaderCanBeReplacedAndPutBackWithAllValues()
    {
        Material material = Make(new Material()).Material;
        material.SetFloat("_Amount", 0.3f);
        Shader before = material.Shader;

        material.Shader = Shader.Find(scene, "Transparent Diffuse")!;
        // An alpha below zero must be kept as it is, not clamped, and outlast the change of
        // shader.
        material.Colour = material.Colour.WithAlpha(-0.5f);
        material.Shader = before;

        Assert.Equal(0.3f, material.GetFloat("_Amount"));
        Assert.Equal(-0.5f, material.Colour.A);
        Assert.False(material.Has("_DissolveTexture"));
    }

    [Fact]
    public void AllMaterialsCanBeExchangedAndRestored()
    {
        MeshRenderer renderer = Make(new Material());
        renderer.Materials = [new Material { Name = "a" }, new Material { Name = "b" }];
        Material[] worn = renderer.Materials;

        renderer.Materials = [new Material { Name = "ghost" }, new Material { Name = "ghost" }];
        renderer.Materials = worn;

        // The very same objects must come back, not copies, or changes made to them elsewhere
        // would be lost.
        Assert.Same(worn[1], renderer.MaterialAt(1));
    }

    [Fact]
    public void LevelDataNamesMaterialsAndHearsOfMistakesInThem()
    {
        using var game = new TestGame(("materials.json", """{ "paint": { "colour": "#ff0000", "roughness": 0.2 } }"""));
        Assert.Equal(0.2f, Material.Find(game.Scene, "paint")!.Roughness);
        // An unknown name gives null and no error, whereas a misspelt key inside a material is
        // reported when that material is looked up.
        Assert.Null(Material.Find(game.Scene, "pain"));

        using var broken = new TestGame(("materials.json", """{ "paint": { "color": "#ff0000" } }"""));
        broken.ExpectError("did you mean `colour`", () => Material.Find(broken.Scene, "paint"));
    }

    private MeshRenderer Make(Material material)
    {
        MeshRenderer renderer = scene.Create("thing").Add<MeshRenderer>();
        renderer.Material = material;
        return renderer;
    }
}
