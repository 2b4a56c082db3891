using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Out of a corridor where down is to the right into a room where it is below, past the arch that turns whoever walks.</summary>
public sealed class BeyondTheArchTests : IDisposable
{
    private static readonly Vector3 OnTheWall = new(2.95f, 3f, 50f), InTheRoom = new(0f, 0f, 61.5f);
    private TestGame game = null!;
    private Adventurer player = null!;

    public void Dispose() => game.Dispose();

    /// <summary>Each falls to his new floor and not to a wall, metres away from the way out. And back again.</summary>
    [Fact]
    public void FriendsWhoChangePlacesStandAsOneStandsThere()
    {
        Begin(Party.OfTwo("old-station", InTheRoom, OnTheWall));
        playerController friend = game.Get<playerController>("Game/Players/Player 2/Character");
        StandOnTheWall(friend);
        player.Body.Get<powersAndAbilitiesSystem>()!.enableGeneralPower("Swap");
        player.Pass(1);
        foreach ((playerController onTheWall, playerController inTheRoom) in new[] { (player.Body, friend), (friend, player.Body) })
        {
            player.Shoot(friend.Transform.Position + friend.currentNormal);
            player.Pass(2);
            Assert.Equal((-Vector3.UnitX, true), (onTheWall.currentNormal, onTheWall.playerOnGround));
            Assert.Equal((Vector3.UnitY, true), (inTheRoom.currentNormal, inTheRoom.playerOnGround));
            Assert.True(Vector3.Distance(onTheWall.Transform.Position, OnTheWall) < 2f, $"{onTheWall.Transform.Position}");
            Assert.True(Vector3.Distance(inTheRoom.Transform.Position, InTheRoom) < 2f, $"{inTheRoom.Transform.Position}");
            Assert.All([onTheWall, inTheRoom], static one =>
                Assert.True(Maths.Angle(one.getPlayerCameraManager()!.Transform.Up, one.currentNormal) < 1f));
        }
    }

    [Fact]
    public void WhoeverLeapsIntoTheRoomAndBackStandsAsOneStandsThere()
    {
        Begin(TestGame.Load("old-station"));
        StandOnTheWall(player.Body);
        player.Body.Get<powersAndAbilitiesSystem>()!.enableGeneralPower("Teleport");
        StationWay.Leap(player, InTheRoom);
        player.Pass(2);
        Assert.Equal((Vector3.UnitY, true), (player.Body.currentNormal, player.Body.playerOnGround));
        Assert.True(Vector3.Distance(player.Place, InTheRoom) < 2f, $"{player.Place}");
        StationWay.Leap(player, OnTheWall);
        player.Pass(2);
        Assert.Equal((-Vector3.UnitX, true), (player.Body.currentNormal, player.Body.playerOnGround));
        Assert.True(Vector3.Distance(player.Place, OnTheWall) < 2f, $"{player.Place}");
    }

    /// <summary>From the bottom of the pit, on which he stood as on a wall: he has no depth to be brought back from.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void WhoeverGoesToHisFriendFromTheWallOfThePitStaysWithHim(int frames)
    {
        Begin(Party.OfTwo("old-station", OnTheWall, InTheRoom));
        player.Body.Get<gravitySystem>()!.setNormal(-Vector3.UnitX);
        player.Body.Transform.Position = new Vector3(2.95f, -6.3f, 50f);
        player.Pass(1);
        Assert.True(player.Body.playerOnGround, $"{player.Place}");
        game.FrameLength = 0.005;
        game.Frames(frames);
        wayToFriend way = game.Get<wayToFriend>("Game/Players/Player 1/HUD");
        player.Body.playerInput!.pauseManager!.pauseGame();
        way.take();
        game.Frames(1);

        player.Pass(1);
        Assert.True(Vector3.Distance(player.Place, InTheRoom) < 4f, $"{player.Place}");
    }

    /// <summary>Back out of the corridor whose wall just becomes his floor, close to a wall: he would else arrive behind it.</summary>
    [Theory]
    [InlineData(20)]
    [InlineData(40)]
    public void WhoeverLeapsWhileHeTurnsArrivesInTheRoom(int framesToAim)
    {
        Begin(TestGame.Load("old-station"));
        player.Body.Get<powersAndAbilitiesSystem>()!.enableGeneralPower("Teleport");
        player.Body.Transform.Position = new Vector3(0.1f, 0f, 20.7f);
        game.RunUntil(() => player.Body.gravityManager!.isCharacterRotatingToSurface(), 1);
        game.Scene.Input.Press(KeyCode.Mouse2);
        for (int i = 0; i < framesToAim; i++)
        {
            Gaze.Turn(game, player.Body.getPlayerCameraManager()!.getCameraTransform()!, new Vector3(2.4f, 5f, 15.4f));
            game.Frames(1);
        }

        game.Scene.Input.Release(KeyCode.Mouse2);
        player.Pass(2.5);
        Assert.Equal((Vector3.UnitY, true), (player.Body.currentNormal, player.Body.playerOnGround));
        Assert.True(Vector3.Distance(player.Place, new(2.4f, 0f, 15.8f)) < 1f, $"{player.Place}");
    }

    /// <summary>The crates of the door don't stand between them any more.</summary>
    private void Begin(TestGame begun)
    {
        game = begun;
        player = new Adventurer(game);
        List<Rigidbody> bodies = [];
        game.Scene.FindAll(bodies);
        bodies.FindAll(static body => body.Object.Name.StartsWith("Door crate", StringComparison.Ordinal))
            .ForEach(static body => body.Object.Destroy());
        game.Frames(2);
    }

    private void StandOnTheWall(playerController who)
    {
        who.Get<gravitySystem>()!.setNormal(-Vector3.UnitX);
        who.Transform.Position = OnTheWall;
        player.Pass(1);
        Assert.True(who.playerOnGround, $"{who.Transform.Position}");
    }
}
