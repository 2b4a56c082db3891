using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The way through the chapter "old-station", in the parts that friends can share.</summary>
internal static class StationWay
{
    /// <summary>All of it, for one alone.</summary>
    public static void Play(TestGame game, Adventurer player)
    {
        OpenHall(player);
        WalkRound(player);
        player.GoStraightTo(new(0f, 0f, 55.4f));
        ClearDoor(player);
        TurnBeam(game, player);
        ReachPlanet(game, player);
        WakeStar(game, player);
        ReachStar(player);
        player.Tap(KeyCode.E);
    }

    public static void OpenHall(Adventurer player)
    {
        player.StandAt(new(2.9f, 0f, 13.6f));
        player.Enter("Hall terminal", "2051");
    }

    /// <summary>Once round the hall: the left wall, the ceiling, the right wall, and down again.</summary>
    public static void WalkRound(Adventurer player)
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
    }

    /// <summary>The first power clears the door.</summary>
    public static void ClearDoor(Adventurer player)
    {
        player.Pass(4);
        player.Shoot(new(0f, 1f, 58.4f));
        player.Pass(2);
    }

    /// <summary>In the beam, with a look at the eye.</summary>
    public static void TurnBeam(TestGame game, Adventurer player)
    {
        player.GoStraightTo(new(0f, 0f, 60f), near: 0.8f);
        player.GoStraightTo(new(0f, 0f, 63.4f), near: 0.2f);
        player.LookAt(new(3.1f, 1.45f, 69.2f));
        Assert.True(game.Get<laserReceiver>("Receiver/Eye").connected, $"the beam of {player.Place} misses the eye");
    }

    /// <summary>Without weight up to the door, past the guard, and over the gap.</summary>
    public static void ReachPlanet(TestGame game, Adventurer player)
    {
        var skills = new Skills(game, player);
        player.GoStraightTo(new(0f, 0f, 68f), near: 0.6f);
        player.GoStraightTo(new(0f, 0f, 71f), near: 0.6f);
        skills.Float(new(0f, 60f, 100f), static place => place.Y > 15f);
        skills.Float(new(0f, 16f, 120f), static place => place.Z > 83f);
        player.Pass(2);
        Assert.Equal(14f, player.Place.Y, 0.1f);

        // Pushed along the gangway, he comes back.
        SceneObject guard = game["Station guard"];
        for (int turn = 0; turn < 10 && guard.Transform.Position.Y > 10f && !applyDamage.checkIfDead(guard); turn++)
        {
            skills.PushAway("Station guard");
            player.Pass(1.5);
        }

        player.GoStraightTo(new(0f, 14f, 90.2f));
        Leap(player, new(0f, 14f, 101f));
        Assert.True(player.Place.Z > 98f, $"The leap ended at {player.Place}.");
        player.GoStraightTo(new(0f, 12f, 106f), near: 1f);
    }

    /// <summary>Its three lamps: beside the hut, below the crates, and on the lookout.</summary>
    public static void WakeStar(TestGame game, Adventurer player)
    {
        Transform hut = game["Planet's lamps/At the hut/Hut lamp"].Transform,
            heap = game["Planet's lamps/In the heap/Buried lamp"].Transform;

        // The guard may have fallen onto the planet, and come after him.
        var skills = new Skills(game, player);
        skills.PushAway("Station guard");
        player.GoStraightTo(new(3f, 11f, 103f), near: 1f);
        player.GoStraightTo(hut.Position, near: 1.2f);
        player.Tap(KeyCode.E);
        Assert.True(game["Planet's lamps/At the hut/Hut lamp/Shine"].IsActive);

        skills.PushAway("Station guard");
        player.GoStraightTo(new(0f, 11f, 103f), near: 1f);
        player.GoStraightTo(heap.Position, near: 4f);
        for (int push = 0; push < 6; push++)
        {
            skills.PushAway("Station guard");
            player.Shoot(heap.Position + (heap.Up * 0.6f));
            player.Pass(1.5);
        }

        player.GoStraightTo(heap.Position, near: 0.9f);
        player.Tap(KeyCode.E);
        Assert.True(game["Planet's lamps/In the heap/Buried lamp/Shine"].IsActive);

        skills.PushAway("Station guard");

        // Past the tree.
        player.GoStraightTo(new(-7.5f, 5.5f, 102.4f), near: 1f);
        player.GoStraightTo(new(0f, 12f, 108f), near: 1f);
        Leap(player, new(0f, 12.4f, 119f));
        player.GoStraightTo(new(0f, 12.4f, 119.4f));
        player.Tap(KeyCode.E);
        Assert.True(game["Lookout/Light"].IsActive);
        Assert.True(game["Star/One/Two/Three"].IsActive);

        // He sees it wake. From there, the planet's top is its horizon.
        player.Pass(5);
        Leap(player, new(0f, 11.5f, 111f));
    }

    /// <summary>Down at the far side of the planet.</summary>
    public static void ReachStar(Adventurer player)
    {
        player.GoStraightTo(new(0f, 2f, 118f), near: 1f);
        player.GoStraightTo(new(0f, -8f, 108f), near: 1.6f);
    }

    /// <summary>With the power that the gangway teaches.</summary>
    public static void Leap(Adventurer player, Vector3 place)
    {
        // Whoever was struck, or reads, finds no time to leap.
        for (double end = player.Passed + 3; player.Passed < end && !player.Body.isFree(claims.powers | claims.legs | claims.body);)
        {
            player.Pass(0.1);
        }

        player.Device.Press(KeyCode.Mouse2);
        player.LookAt(place);
        player.Device.Release(KeyCode.Mouse2);
        player.Pass(3);
    }
}
