/*
 * Puts two players into one level where each can have a different up, and checks their walking,
 * their pictures and the guest's way to his friend. The constructor loads the level, invites the
 * second player and plugs in his gamepad, and xUnit does so afresh for each case. Stand sets a
 * player's up and place and lets a second pass; GoToFriend works the button in the second player's
 * pause menu, so it is the guest who moves.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two people at one machine, each on a wall of his own.</summary>
public sealed class TwoUpsTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("gravity-power");

    public TwoUpsTests()
    {
        Party.Invite(game);
        game.Run(0.5);
        game.Scene.Input.PlugGamepad(1, "Gamepad");
    }

    private playerController Host => game.Get<playerController>("Game/Players/Player 1/Character");

    private playerController Guest => game.Get<playerController>("Game/Players/Player 2/Character");

    public void Dispose() => game.Dispose();

    [Fact]
    public void EachWalksWhereHisOwnPictureShows()
    {
        Stand(Host, Vector3.UnitX, new Vector3(-11.9f, 5f, 0f));
        Stand(Guest, -Vector3.UnitY, new Vector3(3f, 11.9f, 0f));
        // Taken after both calls of Stand, since the second one lets the game run on for the host
        // too.
        Vector3 hostStart = Host.Transform.Position, guestStart = Guest.Transform.Position;
        Vector3 hostAhead = Ahead(Host), guestAhead = Ahead(Guest);
        // The stick stays pushed while the key is held, so both walk during the same second.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 1f);
        game.Hold(1, KeyCode.W);
        // The dot product counts only the way made along the picture's forward: 3 units ahead and
        // 4 aside would give 3.
        Assert.True(Vector3.Dot(Host.Transform.Position - hostStart, hostAhead) > 2f);
        Assert.True(Vector3.Dot(Guest.Transform.Position - guestStart, guestAhead) > 2f);
        Assert.Equal((Vector3.UnitX, -Vector3.UnitY), (Host.currentNormal, Guest.currentNormal));
        foreach (playerController player in (playerController[])[Host, Guest])
        {
            Assert.True(player.playerOnGround);
            Assert.True(Maths.Angle(player.getPlayerCameraManager()!.Transform.Up, player.currentNormal) < 1f);
        }
    }

    /// <summary>From the pause menu, wherever his friend's feet are; nobody is brought to a place where he would fall.</summary>
    [Theory]
    [InlineData(1f, 0f, -11.9f, 5f)]
    [InlineData(0f, -1f, 3f, 11.9f)]
    public void WhoGoesToHisFriendStandsBesideHimOnHisWall(float upX, float upY, float x, float y)
    {
        // The first row is a side wall with up along +X, the second a ceiling with up along -Y.
        Vector3 up = new(upX, upY, 0f);
        Stand(Host, up, new Vector3(x, y, 0f));
        // Lifted 4 units along his own up, the host is still in the air two frames later. The
        // first try must therefore leave the guest with the world's up.
        Host.Get<Rigidbody>()!.MoveTo(new Vector3(x, y, 0f) + (up * 4f));
        game.Frames(2);
        GoToFriend();
        Assert.Equal(Vector3.UnitY, Guest.currentNormal);
        game.RunUntil(() => Host.playerOnGround);
        GoToFriend();
        game.Run(1);
        Assert.InRange(Vector3.Distance(Host.Transform.Position, Guest.Transform.Position), 0.6f, 2f);
        Assert.Equal((up, true), (Guest.currentNormal, Guest.playerOnGround));
        Assert.True(Maths.Angle(Guest.getPlayerCameraManager()!.Transform.Up, up) < 1f);
    }

    /// <summary>He stands before a wall on which his friend walks, and no way leads there.</summary>
    [Fact]
    public void WhoeverIsNearButOnAnotherWallIsOfferedTheWay()
    {
        // The two are about 5.7 units apart here, yet the button works because their walls differ.
        // Two units apart on one floor, as further down, it doesn't.
        Stand(Host, Vector3.UnitX, new Vector3(-11.9f, 3f, 0f));
        Stand(Guest, Vector3.UnitY, new Vector3(-7f, 0f, 0f));
        Button button = game.Get<Button>("Game/Players/Player 2/HUD/Pause Menu/Panel/Friend");
        Assert.True(button.IsInteractable);
        Stand(Host, Vector3.UnitY, new Vector3(-9f, 0f, 0f));
        Assert.False(button.IsInteractable);

        // Nor does one lead to another floor at once.
        game.Scene.Wall(new Vector3(-9f, 2.7f, 0f), new Vector3(3f, 0.2f, 3f));
        // The slab's top is at 2.8, so he is set down just above it, nearly 3 units over the
        // guest's floor.
        Stand(Host, Vector3.UnitY, new Vector3(-9f, 2.9f, 0f));
        Assert.True(button.IsInteractable);
    }

    [Fact]
    public void WhoeverWasKnockedOverIsStillAFriendToGoTo()
    {
        Stand(Host, Vector3.UnitY, new Vector3(-9f, 0f, 0f));
        Stand(Guest, Vector3.UnitY, new Vector3(9f, 0f, 0f));
        Host.Get<ragdollActivator>()!.pushCharacter(new Vector3(0f, 1f, -1f));
        game.Run(1);
        // He must still be lying there when the button is touched, or this would only repeat the
        // case of a standing friend.
        Assert.True(Host.isDown);
        GoToFriend();
        game.Run(0.5);
        Assert.InRange(Vector3.Distance(Host.Transform.Position, Guest.Transform.Position), 0.6f, 3f);
        Assert.True(Guest.playerOnGround);
    }

    private void GoToFriend()
    {
        // The menu gets two frames to open before the touch, and the touch two frames to take
        // effect.
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        Hand.Touch(game, "Game/Players/Player 2/HUD/Pause Menu/Panel/Friend");
        game.Frames(2);
    }

    private void Stand(playerController player, Vector3 up, Vector3 place)
    {
        // The up is changed before the move, so that during the second that follows he falls
        // towards the new wall and not back to the old one.
        player.Get<gravitySystem>()!.setNormal(up);
        player.Get<Rigidbody>()!.MoveTo(place);
        game.Run(1);
    }

    private static Vector3 Ahead(playerController player) => player.getPlayerCameraManager()!.Transform.Forward;
}
