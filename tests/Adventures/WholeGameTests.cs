/*
 * Plays the chapters one after another in a single TestGame, so each starts from the state which
 * the one before left behind. One PlayedDevice serves the whole run, while Begin wraps it in a new
 * Adventurer for each later chapter. From the second chapter on, GoOn waits for the last page and
 * clicks on, and the next Begin checks which level that led to, so the two must alternate in this
 * order.
 */
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Abstractions;

namespace Tarnwick.Tests;

/// <summary>
/// From "New game" to the last page in one go, as somebody plays it who follows the marks: whatever a chapter leaves behind, the next one
/// begins.
/// </summary>
[Trait("Kind", "Endurance")]
public sealed class WholeGameTests(ITestOutputHelper output)
{
    [Fact]
    public void ANewGameLeadsToTheLastPage()
    {
        using var game = TestGame.Load("home");
        game.Run(0.5);
        Hand.Click(game, "Home Menu/Main/Buttons/New");
        game.Run(1);
        var device = new PlayedDevice(game);

        var player = new Adventurer(game, device);
        player.GoTo(new(0f, 1.5f, -41.4f));
        player.Tap(KeyCode.E);

        // The first chapter has no GoOn: the tap on E must have led straight into this level by
        // now, or Begin fails.
        player = Begin(game, device, "stolen-light");
        player.Fights = true;
        foreach (Vector3 place in (Vector3[])[new(-1f, 1.2f, -57f), new(-4f, 2.4f, -38f), new(5.4f, 1.7f, -25.8f)])
        {
            player.GoTo(place);
        }

        player.GoTo(new(3.6f, 0.6f, 1.2f), near: 0.4f);
        player.Tap(KeyCode.E);
        player.GoTo(new(14f, 5f, 23f));
        player.StandAt(new(0.6f, 1.6f, 33.5f));
        player.Tap(KeyCode.E);
        player.GoTo(new(17.2f, 9f, 66f), near: 0.4f);
        player.Tap(KeyCode.E);
        GoOn(game, device, player);

        player = Begin(game, device, "long-road");
        LongRoadWay.Play(game, player);
        GoOn(game, device, player);

        player = Begin(game, device, "the-lake");
        LakeWay.Play(game, player);
        GoOn(game, device, player);

        player = Begin(game, device, "old-station");
        StationWay.Play(game, player);
        GoOn(game, device, player);

        player = Begin(game, device, "homeward");
        HomewardWay.Play(game, player);
        output.WriteLine($"homeward {game.Get<Text>("End/Last Page/Panel/Time").Value}, {player.Deaths} deaths");
    }

    private static Adventurer Begin(TestGame game, PlayedDevice device, string level)
    {
        Assert.Equal(level, game.Scene.ActiveLevel);
        // The device outlives the player of the chapter before, so it lets go before the new one
        // takes over.
        device.LetGo();
        return new Adventurer(game, device);
    }

    private void GoOn(TestGame game, PlayedDevice device, Adventurer player)
    {
        // The text is put together before the wait, so it names the level and the place where the
        // wait began.
        game.RunUntil(() => game["End/Last Page"].IsActive, what: $"the end of {game.Scene.ActiveLevel} at {player.Place}");
        output.WriteLine($"{game.Scene.ActiveLevel} {game.Get<Text>("End/Last Page/Panel/Time").Value}, {player.Deaths} deaths");
        device.Click("End/Last Page/Panel/On");
        game.Run(0.5);
    }
}
