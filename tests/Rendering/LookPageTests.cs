/*
 * Builds a game from the example on a page of the documentation, so that the page can't fall
 * behind the engine unnoticed. The materials it names are made up here, the daylight template is
 * the real one; then the look of gate, prize and smoke is checked.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests.Rendering;

public sealed class LookPageTests
{
    [Fact]
    public void TheExampleOnThePageWorks()
    {
        string daylight = File.ReadAllText(Path.Combine(ContentFiles.FindFolder(), "templates", "places", "daylight.json"));
        using TestGame game = TestGame.FromText(
            DocsPage.Example("how-to-make-it-look-right.md"),
            ("materials.json", """{ "floor": {}, "plaster": {}, "smoke": { "shader": "Unlit Blended" } }"""),
            ("templates/daylight.json", daylight));
        game.Run(1);

        Assert.Equal("plaster", game.Get<MeshRenderer>("Gate").Material.Name);
        Assert.Equal(0.03f, game.Get<MeshRenderer>("Prize").Material.GetFloat("_Outline"));
        Assert.NotEqual(0, game.Get<ParticleSystem>("Smoke").ParticleCount);
        Assert.True(game.Get<Camera>("Camera").Sees(game["Prize"].Transform.Position));
    }
}
