/*
 * Plays the same action at several frame lengths and expects the same outcome, so that anything
 * tied to the frame rate shows up. Each test sets FrameLength to one second divided by the frame
 * rate, 12 giving steps of about 83 ms, and then waits for something to happen in the game before
 * it acts or judges.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The same for players with slow and with fast machines.</summary>
public sealed class AnyPaceTests
{
    [Theory]
    [InlineData(12)]
    [InlineData(25)]
    [InlineData(60)]
    [InlineData(144)]
    public void AnAutomaticRifleFiresAsQuickly(int framesASecond)
    {
        using var armed = new ArmedGame();
        armed.TakeUp("Rifle");
        playerWeaponSystem.weaponInfo rifle = armed["Rifle"].getWeaponSystemManager()!.weaponSettings;
        // A magazine that ran empty within the 3 seconds would spoil the count.
        rifle.clipSize = 200;
        armed.Game.FrameLength = 1.0 / framesASecond;
        armed.Game.Scene.Input.Press(KeyCode.Mouse0);
        // Counting starts with the first shot, which leaves 199, so any delay before it doesn't
        // matter.
        armed.Game.RunUntil(() => rifle.clipSize < 200);
        armed.Game.Run(3);
        // fireRate is the time between two shots: at 0.1 s, 30 are due and 29 to 31 pass.
        Assert.Equal(3f / rifle.fireRate, 199 - rifle.clipSize, 1.5f);
    }

    /// <summary>The key answers the sign that he saw, and he was past the thing when he pressed it.</summary>
    [Theory]
    [InlineData(25)]
    [InlineData(60)]
    public void WhoeverRunsPastAThingStillTakesIt(int framesASecond)
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "dropped-key", "position": [0.5, 0.1, 4] }
            """);
        game.Run(0.5);
        game.FrameLength = 1.0 / framesASecond;
        usingDevicesSystem hands = game.Get<usingDevicesSystem>("Game/Players/Player 1/Character");
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(hands.hasDeviceToUse);
        // W stays down, so he runs on until nothing is on offer, and only then is E tapped.
        game.RunUntil(() => !hands.hasDeviceToUse());
        game.Tap(KeyCode.E);
        game.Run(1.5);
        Assert.False(game.Scene.FindPath("Key").IsAlive());
    }

    /// <summary>He falls past the wall's edge in less than a long frame.</summary>
    [Theory]
    [InlineData(12)]
    [InlineData(25)]
    [InlineData(60)]
    [InlineData(144)]
    public void WhoeverFallsBesideAWallCatchesItsEdge(int framesASecond)
    {
        using TestGame game = TestGame.Load("ledges");
        game.Run(0.5);
        game.FrameLength = 1.0 / framesASecond;
        climbLedgeSystem hands = game.Get<climbLedgeSystem>("Game/Players/Player 1/Character");
        hands.Transform.Position = new Vector3(0f, 4f, -1.4f);
        // This wait is itself the check; no assertion follows it.
        game.RunUntil(() => hands.climbingLedge, 2);
    }
}
