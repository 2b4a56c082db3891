using Tarnwick.Desktop;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

public sealed class CameraQueueTests
{
    /// <summary>A scene at the end of a chapter is shown by a camera above the player's own, which went on painting beneath it.</summary>
    [Fact]
    public void WhatALaterCameraCoversIsNotPainted()
    {
        using var game = new TestGame();
        Camera Add(string name, int order, float width = 1f, CameraBackground background = CameraBackground.Sky)
        {
            Camera camera = game.Scene.Create(name).Add<Camera>();
            (camera.DrawOrder, camera.Viewport, camera.Background) = (order, new Rectangle(0f, 0f, width, 1f), background);
            return camera;
        }

        Add("held things", 3, background: CameraBackground.Picture);
        Add("half", 2, width: 0.5f);
        Add("view", 1);
        Add("own view", 0);
        Add("map", 0).Target = new Texture(8, 8);
        Add("hidden half", 1, width: 0.5f);
        var queue = new CameraQueue();
        queue.Refresh(game.Scene.Rendering.Cameras);
        Assert.Equal(["map", "view", "half", "held things"], queue.Cameras.Select(static camera => camera.Object.Name));
    }

    /// <summary>A picture that tears does so with the weapon in it, and not with what a friend sees beside it.</summary>
    [Fact]
    public void APictureIsFinishedWithWhatIsDrawnOverIt()
    {
        using var game = new TestGame();
        for (int i = 0; i < 4; i++)
        {
            Camera camera = game.Scene.Create($"{i}").Add<Camera>();
            (camera.DrawOrder, camera.Viewport) = (i, new Rectangle((i % 2) * 0.5f, 0f, 0.5f, 1f));
            camera.Background = i < 2 ? CameraBackground.Sky : CameraBackground.Picture;
        }

        var queue = new CameraQueue();
        queue.Refresh(game.Scene.Rendering.Cameras);
        Assert.Equal([2, 3, 2, 3], Enumerable.Range(0, 4).Select(queue.FindLastOver));
    }
}
