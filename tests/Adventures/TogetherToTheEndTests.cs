using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Two friends at one machine in the last three chapters. What one of them opens is open for both, and nobody is left behind.
/// </summary>
[Trait("Length", "Long")]
public sealed class TogetherToTheEndTests : IDisposable
{
    private TestGame game = null!;
    private Adventurer host = null!;
    private Adventurer guest = null!;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// One fetches the battery, the other repairs the sluice; both cross the lake, ride the lift and walk over the dry ground.
    /// </summary>
    [Fact]
    public void TheLakeHasACraftForEach()
    {
        Begin("the-lake");
        LakeWay.BringBattery(game, host);

        var second = new Chauffeur(game, guest.Device, "Second hovercraft");
        guest.GoTo(second.Place, near: 2f);
        second.GetIn();
        second.DriveAlong(12f, new(30f, 0f, -120f), new(66f, 0f, -38f), new(81f, 0f, -12f));
        second.GetOut();
        guest.StandAt(new(88f, 1.9f, 10.4f));

        // Both in the lift, and one after the other over the shaft.
        LakeWay.EnterLift(host, new(83.2f, 1.9f, 14.4f));
        guest.StandAt(new(84.7f, 1.9f, 11.4f));
        guest.StandAt(new(83f, 1.9f, 11.8f));
        guest.GoStraightTo(new(82.7f, 1.9f, 13.7f), near: 0.2f);
        new Skills(game, host).TakeLift("floor - 2");
        Assert.Equal(6.9f, guest.Place.Y, 0.2f);
        foreach (Adventurer player in (Adventurer[])[host, guest])
        {
            LakeWay.CrossShaft(game, player);
            player.GoStraightTo(new(88f, 6.9f, 21.6f));
        }

        LakeWay.OpenSluice(game, guest);
        LakeWay.WalkOverTheGround(host, new(-7f, -1.3f, 74f));
        LakeWay.WalkOverTheGround(guest, new(-7f, -1.3f, 70f));
        guest.Tap(KeyCode.E);
        Party.GoOn(game, host, guest, "old-station");
    }

    /// <summary>What one of them learns, both can do; down is for each where his own feet are.</summary>
    [Fact]
    public void TheStationTurnsBoth()
    {
        Begin("old-station");
        StationWay.OpenHall(guest);
        StationWay.WalkRound(host);
        host.GoStraightTo(new(-1.6f, 0f, 55.4f));
        StationWay.WalkRound(guest);
        guest.GoStraightTo(new(0f, 0f, 55.4f));
        StationWay.ClearDoor(guest);
        StationWay.TurnBeam(game, host);
        foreach (Adventurer player in (Adventurer[])[host, guest])
        {
            player.GoStraightTo(new(0f, 0f, 60f), near: 0.8f);
            StationWay.ReachPlanet(game, player);
        }

        StationWay.WakeStar(game, host);
        StationWay.ReachStar(guest);

        guest.Tap(KeyCode.E);
        Party.GoOn(game, host, guest, "homeward");
    }

    /// <summary>One begins with the last fire, the other lights those before it and turns the Moth, and both come home.</summary>
    [Fact]
    public void BothFlyHome()
    {
        Begin("homeward");
        HomewardWay.Fly(game, guest, "Second flyer", new(25f, 23f, 264.8f), new(10f, 27f, -190f));
        HomewardWay.LightHillFire(game, guest, isLast: false);
        HomewardWay.Fly(game, guest, "Second flyer", null, new(6f, 24f, -346f));
        HomewardWay.Fly(game, host, "Flyer", new(14f, 23f, 266.8f), new(-72f, 27f, 152f));
        HomewardWay.LightGorgeFire(game, host);
        HomewardWay.Fly(game, host, "Flyer", null, new(-26.5f, 36f, 8f));
        HomewardWay.LightNeedleFire(game, host);
        HomewardWay.SeeMothWake(game);
        HomewardWay.Fly(game, host, "Flyer", null, new(54f, 75f, -257f), rise: 7);
        HomewardWay.TurnMoth(game, host);
        HomewardWay.DriveHome(game, host);
        HomewardWay.LightBeacon(game, guest);
    }

    private void Begin(string level)
    {
        (game, host, guest) = Party.OfFriends(level);
        (host.Waits, guest.Waits) = (true, true);
    }
}
