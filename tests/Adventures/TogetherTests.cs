using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Two friends at one machine, one with keyboard and mouse, one with a gamepad, play chapters from the first step to the last page.
/// </summary>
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
        host.GoTo(new(-30.6f, 6f, 5.2f));
        host.Tap(KeyCode.E);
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
        host.Waits = true;

        // Between the crates and the balls of the court.
        guest.GoTo(new(31f, 1f, 13.5f));
        guest.GoStraightTo(new(31f, 1f, 5f));
        guest.GoTo(new(0f, 1.5f, -41.4f), atMost: 120);
        guest.Tap(KeyCode.E);
        Assert.Equal("training-ground", game.Scene.ActiveLevel);
        GoToFriend();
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
        Assert.True(guest.HasWeapon);

        // His friend found it: he draws his own when he likes.
        host.Tap(KeyCode.H);
        host.Pass(1);
        Assert.True(host.HasWeapon);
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
        host.LookAt(game["Beacon socket"].Transform.Position, seconds: 1);
        host.Tap(KeyCode.E);
        guest.GoTo(new(17.2f, 9f, 65.2f), near: 0.6f);
        guest.LookAt(game["Beacon socket"].Transform.Position, seconds: 1);
        guest.Stand();
        guest.Tap(KeyCode.E);
        Assert.True(game["Light again"].IsActive);
        Party.GoOn(game, guest, host, "long-road");
    }

    /// <summary>One drives, the other rides along and opens the gate; on the bike it is the other way round.</summary>
    [Fact]
    public void TheLongRoadHasASeatForEach()
    {
        Begin("long-road");
        LongRoadWay.Play(game, host, guest);
        Party.GoOn(game, guest, host, "the-lake");
    }

    /// <summary>
    /// One fetches the battery and takes the lift, the other comes later in a craft of his own and is thrown up; both ride the platform.
    /// </summary>
    [Fact]
    public void TheLakeRunsOutForBoth()
    {
        Begin("the-lake");
        (host.Waits, guest.Waits) = (true, true);
        LakeWay.BringBattery(game, host);
        var craft = new Chauffeur(game, guest.Device, "Second hovercraft");
        guest.GoTo(craft.Place, near: 2f);
        craft.GetIn();
        craft.DriveAlong(12f, new(2f, 0f, -110f), new(4f, 0f, -62f), new(24f, 0f, -36f), new(62f, 0f, -37f), new(80f, 0f, -12f));
        craft.GetOut();
        guest.GoTo(new(88f, 1.9f, 10.4f));

        LakeWay.EnterLift(host, new(83f, 1.9f, 14.2f));
        new Skills(game, host).TakeLift("floor - 2");
        guest.GoTo(new(87f, 1.9f, 13f));
        guest.LookAt(game["Way up again"].Transform.Position, 1);
        guest.WalkOnUntil(() => guest.Place.Y > 6f, atMost: 4);
        guest.Stand();
        guest.Pass(2);
        foreach (Adventurer player in (Adventurer[])[host, guest])
        {
            LakeWay.CrossShaft(game, player);
        }

        LakeWay.OpenSluice(game, guest);
        LakeWay.WalkOverTheGround(guest, new(-7f, -1.3f, 70f));
        guest.Tap(KeyCode.E);
        GoToFriend();
        Party.GoOn(game, host, guest, "old-station");
    }

    /// <summary>The way on waits for the first player, who is far away.</summary>
    private void GoToFriend()
    {
        game.Run(0.3);
        host.Tap(KeyCode.Escape);
        game.Run(0.2);
        host.Device.Click("Game/Players/Player 1/HUD/Pause Menu/Panel/Friend");
        game.Run(0.3);
    }

    private void Begin(string level) => (game, host, guest) = Party.OfFriends(level);
}
