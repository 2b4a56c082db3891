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
}
