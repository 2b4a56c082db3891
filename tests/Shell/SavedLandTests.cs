/*
 * Compares where plants and rocks stand in the lake level before and after loading, and checks
 * that a group asleep at the save is still strewn once it wakes.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class SavedLandTests
{
    /// <summary>Where something was taken away or put down meanwhile, no rock grows, and none goes.</summary>
    [Fact]
    public void TreesAndRocksStandWhereTheyStoodBeforeLoading()
    {
        using var game = TestGame.Load("the-lake");
        game.Run(1);
        List<(Vector3, Quaternion)> before = Strewn(game);
        // Two empty lists would be equal, too.
        Assert.True(before.Count > 100);
        // Both changes alter what lies on the ground, so strewing over it afresh could give other
        // places.
        game["Visor"].DestroyNow();
        game["Second hovercraft"].Transform.Position = new(-44f, 3f, -8f);
        game.Get<objectiveEventSystem>("Below the water").addSubObjectiveComplete("Battery");
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.saveGameCheckpoint(null, 1, game.Scene.ActiveLevelIndex, overwriteThisCheckpoint: true);
        menu.reloadLastCheckpoint();
        game.Run(4);
        // Proves that the saved state was loaded, not the level as it began, visor and all.
        Assert.Null(game.Scene.FindPath("Visor"));
        // Compares item by item, so number, order, place and turn all have to agree.
        Assert.Equal(before, Strewn(game));
    }

    /// <summary>Before the water runs out there is no ground for them.</summary>
    [Fact]
    public void WhatSleptWhenTheGameWasSavedIsStrewnWhenItWakes()
    {
        using var game = TestGame.Load("the-lake");
        game.Run(0.5);
        game.SaveAndLoad();
        game["Country/Lake/Surface"].SetActive(false);
        game["Water weeds"].SetActive(true);
        game.Run(0.1);
        Assert.True(game["Water weeds"].Transform.ChildCount > 20);
    }

    private static List<(Vector3 Place, Quaternion Turn)> Strewn(TestGame game) =>
        [.. from strewer in (string[])["Pines", "Island pines", "Rocks"]
            from one in game[$"Country/{strewer}"].Transform.Children
            select (one.Position, one.Rotation)];
}
