using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whoever loads a saved game can go on at once from where he stands.</summary>
public sealed class SavedPlacesTests
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>The older one was of somebody who stood on the ground.</summary>
    [Fact]
    public void WhoFloatedAsHeSavedOverAnOlderGameFloatsAgain()
    {
        using var game = TestGame.LoadToSave("weightless");
        Transform player() => game["Game/Players/Player 1/Character"].Transform;
        game.Get<saveGameSystem>("Game/Players/Player 1").saveGameCheckpoint(player(), 1, 1, overwriteThisCheckpoint: true);
        player().Position = new Vector3(0f, 3f, 2f);
        game.Run(1);
        Assert.True(player().Get<playerController>()!.zeroGravityModeOn);
        game.SaveAndLoad(atCheckpoint: true);
        Assert.True(player().Position.Y > 2f, $"He lies at {player().Position}.");
    }

    /// <summary>Also after a second save, which begins with the crate where the first one left it.</summary>
    [Fact]
    public void ACrateStillHoldsTheDoorOpen()
    {
        using var game = TestGame.Load("stolen-light");
        game.Run(0.3);
        game["carried-crate 1"].Transform.Position = game["Vault's plate"].Transform.Position + (Vector3.UnitY * 0.4f);
        Vector3 other = game["carried-crate 2"].Transform.Position;
        game.RunUntil(IsOpen);
        for (int round = 0; round < 2; round++)
        {
            SaveAndLoad(game);
            Assert.False(IsOpen());
            game.RunUntil(IsOpen, atMost: 3);
            Assert.InRange(Vector3.Distance(other, game["carried-crate 2"].Transform.Position), 0f, 0.1f);
        }

        bool IsOpen() => game["Vault/Grille/Doors"].Transform.LocalPosition.Y < -1f;
    }

    /// <summary>She came along, and would be nearer to him than his car is.</summary>
    [Fact]
    public void AFriendDoesNotStandBetweenAPlayerAndHisCar()
    {
        using var game = TestGame.Load("long-road");
        game[Character].Transform.Position = game["Buggy"].Transform.Position + new Vector3(-2.1f, 0.1f, 0f);
        game.Run(2);
        SaveAndLoad(game);
        game.Run(1);
        Assert.Equal(game["Buggy"], game.Get<usingDevicesSystem>(Character).objectToUse);
        Assert.InRange(Vector3.Distance(game["Ada"].Transform.Position, game[Character].Transform.Position), 2.2f, 6f);
    }

    [Fact]
    public void ALiftThatStoodStillLeavesAtOnce()
    {
        const string Cabin = "Pump Station/Lift/Cabin";
        using var game = TestGame.Load("the-lake");
        game[Character].Transform.Position = game[Cabin].Transform.Position + (Vector3.UnitY * 0.05f);
        game.Run(0.5);
        SaveAndLoad(game);
        game.Run(0.5);
        Assert.True(game.Get<elevatorSystem>(Cabin).goToNumberFloor(1));
    }

    /// <summary>Below him lies the land, but his down is up.</summary>
    [Fact]
    public void WhoJumpedOnTheBellyOfTheMothComesDownOnIt()
    {
        using var game = TestGame.Load("homeward");
        game.Run(0.3);
        game[Character].Transform.Position = new(54f, 44f, -260f);
        game.Get<gravitySystem>(Character).setNormal(-Vector3.UnitY);
        game.RunUntil(() => game.Get<playerController>(Character).playerOnGround, atMost: 3);
        game.Run(0.5);
        game[Character].Transform.Position -= Vector3.UnitY;
        SaveAndLoad(game);
        game.Run(1.5);
        playerController player = game.Get<playerController>(Character);
        Assert.True(player.playerOnGround);
        Assert.Equal(-1f, player.currentNormal.Y, 0.1f);
    }

    private static void SaveAndLoad(TestGame game)
    {
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.openSaveGameMenu();
        menu.saveCurrentGame(0, false, false, -1, -1);
        menu.continueGame();
        game.Frames(2);
    }
}
