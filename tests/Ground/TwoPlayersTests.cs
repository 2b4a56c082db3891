using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two people at one machine.</summary>
public sealed class TwoPlayersTests
{
    [Fact]
    public void WhoAsksForTwoPlayersGetsTwoHalvesOfTheScreenAndADeviceForEach()
    {
        using var game = TestGame.Load("home");
        game.Run(0.5);
        Hand.Click(game, "Home Menu/Main/Buttons/Two players");
        game.RunUntil(() => game.Scene.ActiveLevel == "training-ground");
        game.Run(0.5);

        playerController host = game.Get<playerController>("Game/Players/Player 1/Character");
        playerController guest = game.Get<playerController>("Game/Players/Player 2/Character");
        Assert.Equal(new Rectangle(0f, 0f, 0.5f, 1f), ViewOf(host));
        Assert.Equal(new Rectangle(0.5f, 0f, 0.5f, 1f), ViewOf(guest));

        Vector3 hostStart = host.Transform.Position, guestStart = guest.Transform.Position;
        game.Hold(1, KeyCode.W);
        Assert.True(host.Transform.Position.Z > hostStart.Z + 2f);
        Assert.Equal(guestStart.Z, guest.Transform.Position.Z, 0.05f);

        game.Run(1);
        Assert.True(game["Game/Players/Player 2/HUD/Gamepad Hint"].IsActive);
        game.Scene.Input.PlugGamepad(1, "Gamepad");
        game.Run(0.1);
        Assert.False(game["Game/Players/Player 2/HUD/Gamepad Hint"].IsActive);
        hostStart = host.Transform.Position;
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 1f);
        game.Run(1);
        Assert.True(guest.Transform.Position.Z > guestStart.Z + 2f);
        Assert.Equal(hostStart.Z, host.Transform.Position.Z, 0.05f);

        // Who begins alone afterwards is alone.
        game.Scene.LoadLevel("home");
        game.Run(0.2);
        game.Scene.LoadLevel("training-ground");
        game.Run(0.2);
        Assert.Null(game.Scene.FindPath("Game/Players/Player 2"));
    }

    [Fact]
    public void ASavedGameBringsBothBackAndTheGuestHasWhatTheLevelGivesItsPlayers()
    {
        using var game = TestGame.Load("save-station");
        Party.Invite(game);
        game.Run(0.5);
        playerController host = game.Get<playerController>("Game/Players/Player 1/Character");
        playerController guest = game.Get<playerController>("Game/Players/Player 2/Character");
        Assert.Equal((1, 2), (host.getPlayerSaveID(), guest.getPlayerSaveID()));
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        host.Transform.Position = new(4f, 0f, 4f);
        host.Get<inventoryManager>()!.tryToPickUpObjectByName("Bolts");
        guest.Get<inventoryManager>()!.tryToPickUpObjectByName("Coins");
        game.Run(0.2);
        menu.saveGameCheckpoint(null, 1, 1, overwriteThisCheckpoint: true);
        menu.reloadLastCheckpoint();
        game.Run(0.3);
        host = game.Get<playerController>("Game/Players/Player 1/Character");
        guest = game.Get<playerController>("Game/Players/Player 2/Character");
        Assert.Equal(new Vector3(4f, 0f, 4f), host.Transform.Position, (a, b) => Vector3.Distance(a, b) < 0.1f);
        Assert.InRange(Vector3.Distance(host.Transform.Position, guest.Transform.Position), 0.6f, 2f);
        Assert.Equal((true, false), (Has(host, "Bolts"), Has(host, "Coins")));
        Assert.Equal((false, true), (Has(guest, "Bolts"), Has(guest, "Coins")));

        game.Scene.LoadLevel("player-menus");
        game.Run(0.2);
        Assert.NotNull(game.Scene.FindPath("Game/Players/Player 2/HUD/Inventory"));
    }

    private static bool Has(playerController player, string thing) =>
        player.Get<inventoryManager>()!.inventoryList.Exists(slot => slot.Name == thing && slot.amount > 0);

    private static Rectangle ViewOf(playerController player) => player.playerCameraManager!.getCameraList()[0].Viewport;
}
