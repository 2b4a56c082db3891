using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two friends at one machine in the last three chapters. What one of them opens is open for both, and nobody is left behind.</summary>
[Trait("Length", "Long")]
public sealed class TogetherToTheEndTests : IDisposable
{
    private TestGame game = null!;
    private Adventurer host = null!;
    private Adventurer guest = null!;

    public void Dispose() => game.Dispose();

    /// <summary>One fetches the battery, the other repairs the sluice; both cross the lake, ride the lift and walk over the dry ground.</summary>
    [Fact]
    public void TheLakeHasACraftForEach()
    {
        Begin("the-lake");
        var first = new Chauffeur(game, host.Device, "Hovercraft");
        var second = new Chauffeur(game, guest.Device, "Second hovercraft");
        host.GoTo(first.Place, near: 2f);
        first.GetIn();
        first.DriveAlong(12f, new(-34f, 0f, -112f), new(-70f, 0f, -62f), new(-80f, 0f, -56f));
        first.GetOut();
        host.GoTo(game["Ship battery"].Transform.Position, near: 0.6f);
        host.Tap(KeyCode.E);
        Assert.Null(game.Scene.FindPath("Ship battery"));
        host.GoTo(first.Place, near: 1.8f);
        first.GetIn();
        first.DriveAlong(12f, new(-20f, 0f, -44f), new(66f, 0f, -38f), new(86f, 0f, -12f));
        first.GetOut();
        host.StandAt(new(91.6f, 1.4f, 6f));
        host.Tap(KeyCode.E);
        host.StandAt(new(88f, 1.9f, 10.4f));

        guest.GoTo(second.Place, near: 2f);
        second.GetIn();
        second.DriveAlong(12f, new(30f, 0f, -120f), new(66f, 0f, -38f), new(81f, 0f, -12f));
        second.GetOut();
        guest.StandAt(new(88f, 1.9f, 10.4f));

        // Both in the lift, and one after the other over the shaft.
        host.StandAt(new(84.7f, 1.9f, 11.4f));
        host.Tap(KeyCode.E);
        host.Pass(3);
        host.StandAt(new(83f, 1.9f, 11.8f));
        host.GoStraightTo(new(83.2f, 1.9f, 14.4f), near: 0.2f);
        guest.StandAt(new(84.7f, 1.9f, 11.4f));
        guest.StandAt(new(83f, 1.9f, 11.8f));
        guest.GoStraightTo(new(82.7f, 1.9f, 13.7f), near: 0.2f);
        new Skills(game, host).TakeLift("floor - 2");
        Assert.Equal(6.9f, guest.Place.Y, 0.2f);
        SceneObject platform = game["Pump Station/Platform"];
        foreach (Adventurer player in (Adventurer[])[host, guest])
        {
            player.GoStraightTo(new(83f, 6.9f, 11f));
            player.GoStraightTo(new(91.4f, 6.9f, 11f));
            game.RunUntil(() => platform.Transform.Position.Z < 13.87f, atMost: 12);
            player.GoStraightTo(new(91.4f, 6.9f, 13.85f));
            game.RunUntil(() => platform.Transform.Position.Z > 18.64f, atMost: 8);
            player.GoStraightTo(new(91.4f, 6.9f, 21.6f));
            player.GoStraightTo(new(88f, 6.9f, 21.6f));
        }

        guest.GoStraightTo(new(85f, 6.9f, 21.7f), near: 0.3f);
        new Skills(game, guest).Repair("Sluice");
        guest.Pass(11);
        foreach (Adventurer player in (Adventurer[])[host, guest])
        {
            player.GoStraightTo(new(88f, 6.9f, 18.6f), near: 1f);
            player.GoTo(player == host ? new(-7f, -1.3f, 74f) : new(-7f, -1.3f, 70f), near: 0.6f, atMost: 120);
        }

        guest.Tap(KeyCode.E);
        GoOnTogether("old-station");
    }

    /// <summary>What one of them learns, both can do; down is for each where his own feet are.</summary>
    [Fact]
    public void TheStationTurnsBoth()
    {
        Begin("old-station");
        guest.StandAt(new(2.9f, 0f, 13.6f));
        guest.Enter("Hall terminal", "2051");
        Adventurer[] both = [host, guest];
        foreach (Adventurer player in both)
        {
            player.GoStraightTo(new(0f, 0f, 13f));
            player.GoStraightTo(new(0f, 0f, 18f));
            foreach (Vector3 up in (Vector3[])[Vector3.UnitX, -Vector3.UnitY, -Vector3.UnitX, Vector3.UnitY])
            {
                player.WalkOnUntil(() => player.Body.currentNormal == up, atMost: 8);
            }

            player.Stand();
            player.Pass(2);
            Assert.Equal(0f, player.Place.Y, 0.1f);
            player.GoStraightTo(new(player == host ? -1.6f : 0f, 0f, 55.4f));
        }

        guest.Pass(4);
        guest.Shoot(new(0f, 1f, 58.4f));
        guest.Pass(2);
        host.GoStraightTo(new(0f, 0f, 60f), near: 0.8f);
        host.GoStraightTo(new(0f, 0f, 63.4f), near: 0.2f);
        host.LookAt(new(3.1f, 1.45f, 69.2f));
        Assert.True(game.Get<laserReceiver>("Receiver/Eye").connected);
        foreach (Adventurer player in both)
        {
            player.GoStraightTo(new(0f, 0f, 60f), near: 0.8f);
            player.GoStraightTo(new(0f, 0f, 68f), near: 0.6f);
            player.GoStraightTo(new(0f, 0f, 71f), near: 0.6f);
            var skills = new Skills(game, player);
            skills.Float(new(0f, 60f, 100f), static place => place.Y > 15f);
            skills.Float(new(0f, 16f, 120f), static place => place.Z > 83f);
            player.Pass(2);
            skills.PushAway("Station guard");
            player.GoStraightTo(new(0f, 14f, 90.2f));
            player.Pass(4);
            skills.PushAway("Station guard");
            player.GoStraightTo(new(0f, 14f, 90.2f));
            player.Device.Press(KeyCode.Mouse2);
            player.LookAt(new(0f, 14f, 101f));
            player.Device.Release(KeyCode.Mouse2);
            player.Pass(3);
            Assert.True(player.Place.Z > 98f, $"The leap ended at {player.Place}.");
            player.WalkOnUntil(() => player.Place.Y < -7.6f);
            player.Stand();
        }

        guest.Tap(KeyCode.E);
        GoOnTogether("homeward");
    }

    /// <summary>Each lights a fire, and both come home.</summary>
    [Fact]
    public void BothFlyHome()
    {
        Begin("homeward");
        Fly(host, "Flyer", new(14f, 23f, 266.8f), new(-72f, 27f, 152f));
        host.StandAt(new(-62.4f, 27f, 154f));
        host.Tap(KeyCode.E);
        Assert.True(game["Gorge fire/Fire"].IsActive);

        Fly(guest, "Second flyer", new(25f, 23f, 264.8f), new(10f, 27f, -190f));
        guest.StandAt(new(17f, 27f, -198f));
        guest.Tap(KeyCode.E);
        Assert.True(game["Hill fire/Fire"].IsActive);

        Fly(host, "Flyer", null, new(0f, 24f, -352f));
        Fly(guest, "Second flyer", null, new(6f, 24f, -346f));
        guest.GoTo(new(-12f, 23f, -370f), near: 0.6f);
        guest.Tap(KeyCode.E);
        Assert.True(game["Star"].IsActive);
        game.RunUntil(() => game["End/Last Page"].IsActive, atMost: 15);
    }

    /// <param name="from">Where it gets in; null for wherever it landed last.</param>
    private void Fly(Adventurer player, string machine, Vector3? from, Vector3 to)
    {
        var flyer = new Chauffeur(game, player.Device, machine) { Turns = (KeyCode.Comma, KeyCode.Period) };
        if (from is { } place)
        {
            player.GoStraightTo(place, near: 0.5f, atMost: 20);
        }
        else
        {
            player.GoTo(flyer.Place, near: 2f);
        }

        flyer.GetIn();
        player.Device.Press(KeyCode.Space);
        game.Run(3);
        player.Device.Release(KeyCode.Space);
        flyer.DriveTo(to, 14f, near: 14f, atMost: 90);
        flyer.DriveTo(to, 4f, near: 2.5f);
        flyer.Stop();
        player.Device.Press(KeyCode.C);
        game.Run(6);
        player.Device.Release(KeyCode.C);
        flyer.GetOut();
    }

    /// <summary>The last page holds both, and one of them opens the next chapter for both.</summary>
    private void GoOnTogether(string level)
    {
        game.RunUntil(() => game["End/Last Page"].IsActive, what: $"the end with {host.Place} and {guest.Place}");
        host.Device.Click("End/Last Page/Panel/On");
        game.Run(0.5);
        Assert.Equal(level, game.Scene.ActiveLevel);
        Assert.NotNull(game.Scene.FindPath("Game/Players/Player 2"));
    }

    private void Begin(string level)
    {
        (game, host, guest) = Party.OfFriends(level);
        (host.Waits, guest.Waits) = (true, true);
    }
}
