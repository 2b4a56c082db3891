/*
 * Checks that things a story depends on can be found again: a dropped battery, one that fell out
 * of the world, and a ball in the water. Each test loads a level, moves things by setting their
 * positions, and lets time pass so that the level can react. Distances decide the outcome, with
 * some room for things that roll or settle.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Nothing that a story needs gets lost.</summary>
public sealed class LostThingsTests
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>Whoever drops what he is to bring somewhere is led to it, and once he has it again, on to the goal.</summary>
    [Fact]
    public void TheGoalsMarkLeadsToWhatWasDropped()
    {
        using var game = TestGame.Load("the-lake");
        game.Run(1);
        Transform hero = game[Character].Transform, goal = game["Fuse box"].Transform;
        // Gives the goal its compass icon, whose target is compared with the mark's place further
        // down.
        game.Get<mapObjectInformation>("Fuse box").createMapIconInfo();
        game.Scene.Copy(
            game.Scene.Templates.Find("dropped-battery")!, hero.Position + (hero.Forward * 0.7f) + (hero.Up * 0.2f), Quaternion.Identity);
        game.Run(1);
        game.Tap(KeyCode.E);
        game.Run(1);
        // The mark is found by its goal throughout, while its place and name change: first the
        // fuse box, then the dropped battery, then the fuse box again.
        mark mark = markRegister.Of(game.Scene).find(goal.Object)!;
        inventoryManager inventory = game.Get<inventoryManager>(Character);
        Assert.True(inventory.inventoryContainsObject(game.Scene.FindTemplate("thing-battery")));
        Assert.Equal(goal, mark.place);
        Assert.Equal("Pumps", mark.name);

        inventory.dropAllInventory();
        game.Run(1);
        Assert.Equal("Battery", mark.name);
        Assert.NotNull(mark.place.Object.Get<pickUpObject>());
        Assert.InRange(Vector3.Distance(hero.Position, mark.place.Position), 0f, 3f);
        mapSystem map = game.Get<mapSystem>("Game/Players/Player 1/HUD");
        // The icon keeps the goal's name, but points to where the mark points now.
        Assert.Same(mark.place, map.compassIconList.Single(icon => icon.iconGameObject?.Name == goal.Object.Name).iconTargetTransform);

        // On the screen, too, he reads that it isn't the goal.
        hero.Position -= 8f * hero.Forward;
        game.Run(0.5);
        objectiveIconInfo sign = game[$"Game/Players/Player 1/HUD/Objective Icons/{goal.Object.Name}"].Get<objectiveIconInfo>()!;
        // From eight metres further back the sign shows the battery's name and a whole number, and
        // not the name Pumps.
        Assert.Matches("^Battery [0-9]+$", sign.iconText!.Value);

        mark.place.Object.Destroy();
        game.Run(0.1);
        // With the battery gone there is nothing left to lead to, so the mark falls back to its
        // goal.
        Assert.Equal(goal, mark.place);
    }

    /// <summary>What leaves the world lies where it was last seen lying; where nothing can stay, where the level has it.</summary>
    [Fact]
    public void WhatFellOutOfTheWorldLiesWhereItWasSeenLast()
    {
        using var game = TestGame.Load("stolen-light");
        game.Run(1);
        Transform battery = game["Stolen battery"].Transform;
        Vector3 first = battery.Position;
        battery.Position += new Vector3(3f, 0.5f, 0f);
        game.Run(3);
        // Taken after three seconds at rest, and more than 2 metres from the start, so that the
        // place last seen and the level's own place can't be mistaken for each other.
        Vector3 last = battery.Position;
        Assert.True(Vector3.Distance(first, last) > 2f);
        battery.Position = new Vector3(100f, -50f, 0f);
        game.Run(2);
        Assert.True(Vector3.Distance(last, battery.Position) < 0.3f, $"{battery.Position}");
    }

    [Fact]
    public void TheCourtsBallsComeBackFromTheTarn()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(2);
        Transform ball = game["Court/Ball 1"].Transform;
        Vector3 start = ball.Position;
        ball.Position = new Vector3(-2f, 0f, -9f);
        game.Run(4);
        // After 4 seconds the ball is still away, after 12 it is back: the return has a delay, and
        // both of its sides are checked.
        Assert.True(Vector3.Distance(start, ball.Position) > 10f, "nobody had the time to fetch it himself");
        game.Run(8);
        Assert.True(Vector3.Distance(start, ball.Position) < 1.5f, $"{ball.Position}");
    }
}
