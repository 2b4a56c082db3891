using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two friends at one machine, one with keyboard and mouse, one with a gamepad, play chapters from the first step to the last page.</summary>
[Trait("Length", "Long")]
public sealed class TogetherTests : IDisposable
{
    private TestGame game = null!;
    private Adventurer host = null!;
    private Adventurer guest = null!;

    public void Dispose() => game.Dispose();

    /// <summary>Each of them crouches, leaps and rides; one lights the lamps, and the other opens the next chapter for both.</summary>
    [Fact]
    public void TheTrainingGroundHasRoomForBoth()
    {
        Begin("training-ground");
        host.GoTo(new(-27f, 6f, 8f));
        host.GoTo(new(-24f, 6f, 20f));
        Transform ferry = game["Ferry"].Transform;
        foreach (Adventurer player in (Adventurer[])[host, guest])
        {
            (host.Waits, guest.Waits) = (true, true);
            player.GoStraightTo(new(-22f, 6f, 20.45f), near: 0.3f);
            player.Tap(KeyCode.C);
            player.GoStraightTo(new(-16f, 6f, 20.45f));
            player.Tap(KeyCode.C);
            player.GoStraightTo(new(-13.4f, 6f, 20.7f), near: 0.35f);
            player.LeapTo(new(-10.6f, 7f, 21.4f));
            player.GoStraightTo(new(-10f, 7f, 21.8f), near: 0.35f);
            player.LeapTo(new(-6.9f, 7f, 23.6f));
            player.GoStraightTo(new(-6.3f, 7f, 24f), near: 0.35f);
            player.LeapTo(new(-3.2f, 7f, 26f));
            player.GoStraightTo(new(-2.9f, 7f, 26.2f), near: 0.3f);
            game.RunUntil(() => ferry.Position.Y > 8f);
            game.RunUntil(() => ferry.Position.Y < 7.5f);
            player.LeapTo(ferry.Position);
            game.RunUntil(() => ferry.Position.Y > 8.85f);
            player.GoStraightTo(new(4.5f, 9f, 29.2f));
            Assert.Equal(9f, player.Place.Y, 0.3f);
        }

        (host.Waits, guest.Waits) = (false, false);
        host.StandAt(new(10.2f, 9f, 31.4f));
        host.Tap(KeyCode.E);
        Assert.True(game["Lamps"].IsActive);
        guest.GoTo(new(0f, 1.5f, -41.4f), atMost: 120);
        guest.Tap(KeyCode.E);
        Assert.Equal("stolen-light", game.Scene.ActiveLevel);
        game.Run(0.5);
        Assert.NotNull(game.Scene.FindPath("Game/Players/Player 2"));
    }

    [Fact]
    public void BothBringTheStolenLightBack()
    {
        Begin("stolen-light");
        (host.Fights, guest.Fights) = (true, true);
        guest.GoTo(new(-1f, 1.2f, -57f));
        host.GoTo(new(-1f, 1.2f, -57f));
        guest.Pass(1);
        Assert.Equal((true, true), (host.HasWeapon, guest.HasWeapon));
        host.GoTo(new(-4f, 2.4f, -38f));
        host.GoTo(new(5.4f, 1.7f, -25.8f));
        host.GoTo(new(3.6f, 0.6f, 1.2f), near: 0.4f);
        host.Tap(KeyCode.E);
        Assert.False(game["Stolen light"].IsActive);
        guest.GoTo(new(14f, 5f, 23f));
        guest.StandAt(new(0.6f, 1.6f, 33.5f));
        guest.Tap(KeyCode.E);
        Assert.Null(game.Scene.FindPath("Stolen battery"));

        // Each puts in what he carries.
        host.GoTo(new(17.2f, 9f, 66f), near: 0.4f);
        host.Tap(KeyCode.E);
        guest.GoTo(new(17.2f, 9f, 65.2f), near: 0.6f);
        guest.Tap(KeyCode.E);
        Assert.True(game["Light again"].IsActive);
        GoOnTo("long-road");
    }

    /// <summary>One drives, the other rides along and opens the gate; on the bike it is the other way round.</summary>
    [Fact]
    public void TheLongRoadHasASeatForEach()
    {
        Begin("long-road");
        host.GoTo(new(-1.8f, 24f, -340f), near: 0.6f);
        var car = new Chauffeur(game, host.Device, "Buggy") { Passenger = guest };
        car.GetIn();
        car.DriveAlong(15f, new(10f, 23f, -304f), new(42f, 22f, -274f), new(66f, 20f, -240f), new(68f, 18f, -204f), new(50f, 16f, -168f), new(12f, 15f, -148f), new(-32f, 14f, -138f),
            new(-62f, 13f, -112f), new(-66f, 15f, -80f), new(-46f, 17f, -54f), new(-14f, 17f, -38f), new(16f, 14f, -22f), new(34f, 11f, 2f));
        car.DriveTo(new(38f, 9f, 20f), 14f);
        car.DriveTo(new(38f, 8f, 80f), 30f);
        Assert.True(car.Place.Y > 6f, $"The jump ended at {car.Place}.");
        car.DriveAlong(12f, new(30f, 8f, 104f), new(10f, 6f, 128f), new(4f, 6f, 139f));
        car.GetOut();
        guest.StandAt(new(7f, 6f, 146f));
        guest.Enter("Gate terminal", "4719");

        host.GoTo(new(0.6f, 6f, 146f));
        host.GoTo(car.Place with { X = car.Place.X - 2.2f }, near: 1f);
        car.GetIn();
        car.DriveAlong(16f, new(2f, 6f, 152f), new(-4f, 6f, 172f), new(-20f, 6f, 196f), new(-31f, 6f, 214f), new(-36f, 6f, 233f));
        car.GetOut();
        guest.StandAt(new(-43.6f, 6f, 230.4f));
        var bike = new Chauffeur(game, guest.Device, "Motorbike") { Passenger = host };
        bike.GetIn();
        bike.DriveAlong(9f, new(-54f, 8f, 236f), new(-76f, 13f, 250f), new(-89f, 17f, 270f), new(-76f, 18f, 293f), new(-46f, 12f, 308f), new(-16f, 5f, 314f), new(8f, 2f, 324f), new(12f, 2f, 350f));
        GoOnTo("the-lake");
    }

    private void Begin(string level) => (game, host, guest) = Party.OfFriends(level);

    /// <summary>The last page stands over both halves, and leads both on.</summary>
    private void GoOnTo(string level)
    {
        game.RunUntil(() => game["End/Last Page"].IsActive, what: $"the end at {host.Place} and {guest.Place}");
        guest.Device.Click("End/Last Page/Panel/On");
        game.Frames(2);
        Assert.Equal(level, game.Scene.ActiveLevel);
        game.Run(0.5);
        Assert.NotNull(game.Scene.FindPath("Game/Players/Player 2"));
    }
}
