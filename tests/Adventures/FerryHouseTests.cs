/*
 * Plays the whole room in a single test, from the first drive to the last page. An Adventurer
 * walks and uses things and a Chauffeur steers the car, both through the same input device, so
 * they take turns. Each leg starts where the one before left the player. The completed mission
 * steps are counted after three of the legs, so a failure tells which one broke.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The room "the-ferry-house", in which car, note, lock, lift, mission and conversation belong together.</summary>
[Trait("Length", "Long")]
public sealed class FerryHouseTests
{
    [Fact]
    public void WhoReadsTheNoteAndTakesTheLiftCallsTheFerry()
    {
        using TestGame game = TestGame.Load("the-ferry-house");

        // Half as many frames as usual cost half as much, in a minute of play.
        game.FrameLength = 0.04;
        var player = new Adventurer(game);
        objectiveEventSystem mission = game.Get<objectiveEventSystem>("The last ferry");
        Assert.True(mission.objectiveInProcess);

        var car = new Chauffeur(game, player.Device, "Car");
        car.GetIn();
        car.DriveAlong(9f, new(2f, 0f, -32f), new(10f, 0f, -22f), new(12f, 0f, -15f));
        car.GetOut();
        player.StandAt(new(18.8f, 0.9f, -11f));
        player.Tap(KeyCode.E);
        Assert.Equal(1, Done());

        // The drive ends only near its last point, so he walks to wherever the car stopped, 2 m to
        // its side.
        player.GoTo(car.Place - (2f * Vector3.UnitX), near: 1f);
        car.GetIn();
        car.DriveAlong(9f, new(12f, 0f, -6f), new(5f, 0f, 2f), new(1f, 0f, 9f));
        car.GetOut();
        player.StandAt(new(2f, 0.6f, 14.8f));
        player.Enter("House/Lock", "1907");
        Assert.Equal(2, Done());

        player.GoStraightTo(new(0f, 0.6f, 15.6f), near: 0.3f);
        player.Tap(KeyCode.E);
        player.Pass(1);
        player.GoStraightTo(new(0f, 0.6f, 21f));
        player.StandAt(new(1.2f, 0.6f, 22.2f));
        player.Tap(KeyCode.E);
        player.Pass(3);
        player.GoStraightTo(new(0f, 0.6f, 22.4f));
        player.GoStraightTo(new(0.2f, 0.6f, 24.7f));
        new Skills(game, player).TakeLift("floor - 2");
        player.GoStraightTo(new(0f, 4.6f, 22f));
        player.GoStraightTo(new(2.5f, 4.6f, 19.7f));
        player.Tap(KeyCode.E);
        player.Pass(1);
        player.Tap(KeyCode.E);
        player.Pass(1);
        player.Tap(KeyCode.E);
        player.Pass(1);
        Assert.Equal(3, Done());

        // The last step is done as her last line appears, and that is read before all ends.
        Text line = game.Get<Text>("Game/Players/Player 1/HUD/Conversation/Line");
        player.Pass(9);
        // Compared in one go: her line must be on the screen while the last page is still off.
        Assert.Equal(("Look, there she comes.", true, false), (line.Value, line.Object.IsActive, game["End/Last Page"].IsActive));
        player.Tap(KeyCode.E);
        game.RunUntil(() => game["End/Last Page"].IsActive, atMost: 10);
        // With a tolerance of 0.1 the ferry may stand at Z 39.5 to 39.7.
        Assert.Equal(0f, 39.6f - game["Ferry"].Transform.Position.Z, 0.1f);

        // Counts anew on each call, as steps are completed while the game runs.
        int Done() => mission.objectiveInfoList.Count(static step => step.subObjectiveComplete);
    }
}
