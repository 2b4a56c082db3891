using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Walks the training ground as a newcomer would, past every station.</summary>
public sealed class PathTests
{
    [Fact]
    public void A_newcomer_gets_past_every_station_and_home_again()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        var walker = new Newcomer(game);

        // Up the stairs to the lower terrace.
        walker.WalkTo(-5, -33);
        walker.WalkTo(-15, -27);
        walker.WalkTo(-26, -23.5f);
        walker.WalkTo(-26, -16);
        Assert.Equal(3.7f, walker.Place.Y, 0.1f);

        // The steepest ramp throws everybody back; the others lead up.
        walker.WalkTo(-23, -2);
        game.Hold(2, KeyCode.W);
        Console.WriteLine($"steep {walker.Place}");
        walker.WalkTo(-28, -2);
        walker.WalkTo(-28, 4);
        Console.WriteLine($"45 {walker.Place}");
        walker.WalkTo(-28, -2);
        walker.WalkTo(-33, -2.5f);
        walker.WalkTo(-33, 5);
        Console.WriteLine($"30 {walker.Place}");

        walker.WalkTo(-27, 6);
        walker.WalkTo(-27, 10);
        walker.WalkTo(-21, 12);
        walker.WalkTo(-20.6f, 20.45f, 0.3f);
        walker.Body.inputCrouch();
        walker.WalkTo(-16, 20.45f);
        walker.Body.inputCrouch();
        Console.WriteLine($"pipe {walker.Place} {walker.Body.isCrouching()}");

        walker.LeapTo(-13.4f, 20.7f, -10.6f, 21.4f);
        game.Run(0.5);
        Console.WriteLine($"leap {walker.Place}");
        walker.LeapTo(-10, 21.8f, -6.9f, 23.6f);
        game.Run(0.5);
        Console.WriteLine($"leap {walker.Place}");
        walker.LeapTo(-6.3f, 24f, -3.2f, 26f);
        game.Run(0.5);
        Console.WriteLine($"leap {walker.Place}");

        // The ferry comes and lifts everybody over.
        Transform ferry = game["Ferry"].Transform;
        game.RunUntil(() => ferry.Position.Y < 7.5f);
        walker.LeapTo(-2.9f, 26.2f, ferry.Position.X, ferry.Position.Z, 0.5f);
        Console.WriteLine($"ferry {walker.Place} {ferry.Position}");
        game.RunUntil(() => ferry.Position.Y > 8.85f);
        Console.WriteLine($"ferry {walker.Place} {ferry.Position}");
        walker.WalkTo(4.5f, 29.2f);
        walker.WalkTo(9, 31);
        Console.WriteLine($"hill {walker.Place}");
        game.Tap(KeyCode.E);
        game.Run(0.1);
        Assert.True(game["Lamps"].IsActive);

        walker.WalkTo(20, 31.6f);
        float healthy = walker.Body.Get<health>()!.healthAmount;
        walker.WalkTo(27.5f, 32);
        game.Run(2);
        Console.WriteLine($"drop {walker.Place} {healthy} {walker.Body.Get<health>()!.healthAmount}");
        walker.WalkTo(31, 20);
        walker.WalkTo(34, 9);
        game.Run(1);
        walker.WalkTo(31, 1);
        walker.WalkTo(28, -11.5f);
        walker.Body.inputJump();
        float highest = 0;
        for (int i = 0; i < 100; i++) { game.Frames(1); highest = MathF.Max(highest, walker.Place.Y); }
        Console.WriteLine($"moon {walker.Place} {highest}");
        walker.WalkTo(22, -21);
        walker.WalkTo(12, -30);
        walker.WalkTo(0, -36);
        Console.WriteLine($"home {walker.Place} {game.Scene.Time.Now}");
    }
}
