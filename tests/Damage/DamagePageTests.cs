/*
 * Runs the example of a documentation page as a scene and checks that five points of damage to its
 * statue leave the head with a body of its own.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class DamagePageTests
{
    [Fact]
    public void TheExampleFallsApart()
    {
        using TestGame game = TestGame.FromText(
            DocsPage.Example("how-to-hurt-and-heal.md"),
            ("project.json", """{ "levels": [], "layers": ["Default", "Ignore Rays", "Scanner"], "tags": ["Untagged"] }"""));
        game.Run(0.1);
        game.Get<health>("Statue").takeHealth(5f);
        game.Run(0.5);
        Assert.NotNull(game["Statue/Head"].Get<Rigidbody>());
    }
}
