/*
 * Plays the puzzles of one level through a save and a load, first with the prize still lying
 * there, then after it was taken. Solve, SaveAndLoad and Lying work on the one game field, so the
 * order of their calls is the scenario itself. Objects are looked up by path at each check and not
 * kept across a load.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What was solved stays solved in a loaded game, and gives its prize once.</summary>
public sealed class SavedPuzzleTests : IDisposable
{
    private const string Player = "Game/Players/Player 1";
    private const string Box = "Keeper's table/Keeper's box";
    private const string Torch = "Keeper's table/Prize";
    private const string Jetpack = "Parcel/Jetpack";

    private readonly TestGame game = TestGame.Load("training-ground");

    public void Dispose() => game.Dispose();

    [Fact]
    public void ThePrizeWaitsUntilItIsTakenAndDoesNotComeAgain()
    {
        game.Run(0.5);
        Solve();
        game.Run(1);
        SaveAndLoad();
        Assert.True(game[Torch].IsActive && game[Jetpack].IsActive);
        Assert.Single(Lying("Torch"));
        // The loaded puzzle is solved once more on purpose: a second Torch in the scene would mean
        // that the prize was given twice.
        Solve();
        game.Run(1);
        Assert.Single(Lying("Torch"));

        game[Torch].Get<pickUpObject>()!.checkTriggerInfo(game[$"{Player}/Character"].Get<Collider>()!);
        game[Torch].Get<pickUpObject>()!.pickObjectByButton();
        game.Run(1);
        Assert.Empty(Lying("Torch"));
        SaveAndLoad();
        Assert.Empty(Lying("Torch"));
        Assert.False(game[Box].Get<Collider>()!.Enabled);
        Assert.True(game.Get<cameraPerspectiveSystem>("Ada's picture").captureTakenCorrectly);
    }

    private void Solve()
    {
        examineObjectSystem box = game.Get<examineObjectSystem>(Box);
        foreach (string knob in new[] { "Teal", "Yellow", "Orange" })
        {
            box.checkExaminePlaceInfo(game[$"{Box}/{knob}"].Transform);
        }

        // Each call makes a new eye, one unit above the spot to stand on and turned to the point
        // to look at, which is what the picture compares.
        Transform eye = game.Scene.Create("Eye").Transform;
        cameraPerspectiveSystem photo = game.Get<cameraPerspectiveSystem>("Ada's picture");
        eye.Position = photo.positionToStay!.Position + Vector3.UnitY;
        eye.LookAt(photo.positionToLook!.Position);
        photo.checkCurrentPlayerPosition(photo.positionToStay.Position, eye, eye.Object.Add<Camera>());
    }

    private List<inventoryObject> Lying(string name)
    {
        List<inventoryObject> all = [];
        game.Scene.FindAll(all);
        return all.FindAll(one => one.inventoryObjectInfo.Name == name);
    }

    private void SaveAndLoad()
    {
        saveGameSystem menu = game.Get<saveGameSystem>(Player);
        // The save comes first, since the reload takes up the last checkpoint.
        menu.saveGameCheckpoint(null, 1, game.Scene.ActiveLevelIndex, overwriteThisCheckpoint: true);
        menu.reloadLastCheckpoint();
        game.Run(0.5);
    }
}
