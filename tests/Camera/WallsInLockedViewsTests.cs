using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// A player whose ground is a wall or the ceiling, in views that stand in the level: the stick leads where the picture shows.
/// </summary>
public sealed class WallsInLockedViewsTests
{
    /// <summary>The way on the screen: to the right, up, and into the depth.</summary>
    [Theory]
    [InlineData("side-view", -1, 0, KeyCode.D, 0, 1, 0)]
    [InlineData("side-view", -1, 0, KeyCode.W, 0, 1, 0)]
    [InlineData("side-view", 1, 0, KeyCode.S, 0, -1, 0)]
    [InlineData("side-view", 0, -1, KeyCode.D, 1, 0, 0)]
    [InlineData("fixed-views", -1, 0, KeyCode.W, 0, 1, 0)]
    [InlineData("fixed-views", -1, 0, KeyCode.A, -1, 0, 0)]
    [InlineData("fixed-views", 0, -1, KeyCode.D, 1, 0, 0)]
    [InlineData("fixed-views", 0, -1, KeyCode.W, 0, 0, 1)]
    public void TheStickLeadsWhereThePictureShows(string room, float upX, float upY, KeyCode key, float right, float above, float depth)
    {
        using TestGame game = TestGame.Load(room);
        game.Run(0.5);
        playerController player = game.Get<playerController>("Player/Character");
        playerCamera camera = player.getPlayerCameraManager()!;
        while (camera.isCameraTypeFree())
        {
            game.Hold(0.1, KeyCode.W);
        }

        var up = new Vector3(upX, upY, 0f);
        SceneObject wall = game.Scene.Create("Wall", player.Transform.Position + Vector3.UnitY - (up * 3.5f));
        wall.Add<BoxCollider>(box => box.Size = new Vector3(30f) - (Vector3.Abs(up) * 29f));
        game.Run(1);
        Transform eye = camera.mainCamera!.Transform;
        player.Get<gravitySystem>()!.changeGravityDirectionDirectly(up, false);
        game.Run(2);
        Assert.True(eye.Position.Y > 0f, "the camera looks from below the ground");

        Vector3 start = player.Transform.Position;
        game.Hold(0.5, key);
        Vector3 way = (player.Transform.Position - start).Normalized();
        Assert.True(Vector3.Dot(way, eye.ToWorldDirection(new Vector3(right, above, depth))) > 0.8f,
            $"it leads to {eye.ToLocalDirection(way)}");
    }
}
