/*
 * Loads the example from the page about placing cameras as a level, so an example that no longer
 * works fails here.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class CameraPageTests
{
    [Fact]
    public void TheExampleOfThePageLoads()
    {
        using var game = TestGame.FromText($$"""{ "objects": [{{DocsPage.Example("how-to-place-cameras.md")}}] }""");
        game.Frames(2);
        Assert.True(game.Get<lockedCameraSystem>("Views").lockedCameraList[0].cameraTransformList[0].axis.IsAlive());
    }
}
