using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// A device that is destroyed in use, or left in another way than it was begun: the player has his own eyes again, and no keys for it on
/// the screen.
/// </summary>
public sealed class LostDeviceTests
{
    private const string Player = "Game/Players/Player 1", Character = $"{Player}/Character";

    [Theory]
    [InlineData("hacked-turret", "Turret", 0f, -1.2f, "Turret")]
    [InlineData("examining", "Box", 0f, -1.2f, "Box")]
    [InlineData("steered-turret", "Turret", 0f, -1.4f, "Turret")]
    [InlineData("puzzle-table", "Table", 0f, -1.2f, "Table")]
    [InlineData("car", "Car", -2f, 0f, "the keyboard")]
    public void WhoLosesItPlaysOn(string room, string device, float x, float z, string lost)
    {
        using var game = TestGame.Load(room);
        game.Run(0.3);
        Assert.Empty(ShownKeys(game));
        playerController player = game.Get<playerController>(Character);
        SceneObject used = game[device];
        player.Transform.SetPose(used.Transform.Position with { Y = 0f } + new Vector3(x, 0f, z), Quaternion.Identity);
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(1.5);
        if (lost == device)
        {
            Assert.True(player.usingDevice);
            used.Destroy();
        }
        else
        {
            // He puts the keyboard away while he drives, and gets out with a finger.
            Assert.NotEmpty(ShownKeys(game));
            game.Get<menuPause>($"{Player}/HUD").switchControls();
            game.Run(0.3);
            player.Get<usingDevicesSystem>()!.useDevice();
        }

        game.Run(1.5);
        Assert.Empty(ShownKeys(game));
        Assert.False(player.usingDevice || player.driving);
        Assert.True(game.Scene.Rendering.MainCamera!.Transform.IsAtOrBelow(game[$"{Player}/Camera Rig"].Transform));
    }

    /// <summary>Some devices keep the use key for themselves, such as a computer, on which it types a letter.</summary>
    [Theory]
    [InlineData("computer", 0f)]
    [InlineData("strange-box", 1f)]
    public void WithoutADeviceThatTookTheUseKeyItIsHisAgain(string device, float height)
    {
        using var game = TestGame.FromObjects($$"""
            { "template": "{{device}}", "name": "It", "position": [0, {{height}}, 1] }, { "name": "Lamp" },
            { "template": "push-button", "position": [-0.8, 0, 0.6], "inside": { "Use": { "simpleSwitch": { "objectToCallFunctions": ["Lamp", "setActive", false] } } } },
            { "template": "grid-floor" }, { "template": "game" },
            """);
        SceneObject used = game["It"];
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(1);
        used.Send("pauseOrResumePlayerInteractionButton", true);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.True(game.Get<playerController>(Character).usingDevice);
        used.Destroy();
        game.Run(1.5);
        game.Tap(KeyCode.E);
        Assert.False(game["Lamp"].IsActive);
    }

    private static IEnumerable<string> ShownKeys(TestGame game) =>
        game.Scene.Find<menuPause>()!.playerInput!.screenActionInfoList.Select(static hint => hint.screenActionsGameObject!)
            .Where(static keys => keys.IsActive).Select(static keys => keys.Name).Distinct();
}
