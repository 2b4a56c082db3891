/*
 * Checks a beam that a player sends by way of a mirror into a receiver, once for different sights
 * and once through the whole puzzle with its gate and desk. Both tests use the mirror's plane at Z
 * 7.9: a thing at Z seems to be at 15.8 minus Z behind it, and a straight line to that image is
 * the way that bounces into the thing.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A beam that bounces off a mirror, round a wall.</summary>
public sealed class MirrorBeamTests
{
    /// <summary>How far ahead it hangs.</summary>
    private const float Mirror = 7.9f;

    /// <summary>The way leads from his chest to where he aims, whatever the camera sees.</summary>
    [Theory]
    [InlineData(Sights.Fixed)]
    [InlineData(Sights.Clicks)]
    public void WhoeverIsStruckSendsItOnWhereHeAims(string sight)
    {
        using TestGame game = TestGame.Load("mirror-beam");
        playerController player = game.Get<playerController>(PuzzleGame.Player);
        laserReceiver receiver = game.Get<laserReceiver>("Receiver/Eye");
        player.Transform.Position = new Vector3(-1f, 0f, 0f);
        game.Run(0.3);
        Sights.Show(game, player, sight, new Vector3(-2f, 4f, -6f), new Vector3(2f, 1f, 6f));
        // The way runs from the chest to the image of the eye. With the chest at Z 0 and an eye at
        // Z 5, the image is at 10.8.
        Vector3 chest = player.Transform.Position + (Vector3.UnitY * 1.35f), eye = receiver.Transform.Position,
            way = (eye with { Z = (2f * Mirror) - eye.Z }) - chest;
        // The factor is the share of the way up to the mirror, 7.9 / 10.8 or about 0.73 in that
        // example, so he aims at the point on the glass where the beam has to bounce.
        Sights.Aim(game, player, chest + (way * ((Mirror - chest.Z) / way.Z)));
        game.Run(1);
        Transform aim = player.playerCameraManager!.getAim()!;
        Assert.True(receiver.connected, $"he aims from {aim.Position} along {aim.Forward}, and not {way.Normalized()} from {chest}");
    }

    [Fact]
    public void ItGoesOverTheMirrorAndStaysThereUntilSomebodyCrossesIt()
    {
        using TestGame game = TestGame.Load("mirror-beam");
        playerController player = game.Get<playerController>(PuzzleGame.Player);
        laserReceiver receiver = game.Get<laserReceiver>("Receiver/Eye");
        SendOverMirror();
        Assert.True(receiver.connected);
        player.Transform.Position = new Vector3(-4f, 0f, -7f);
        game.Run(2);
        Assert.True(receiver.connected);
        Assert.True(game["Gate/Doors"].Transform.LocalPosition.Y < 0f);
        // Start, bounce and end: a beam with one bounce has three points.
        Assert.Equal(3, game.Get<LineRenderer>("Emitter/Second Half").PointCount);

        // Behind the mirror's turn.
        player.Transform.Position = new Vector3(3.5f, 0f, 4f);
        game.Run(0.3);
        Assert.False(receiver.connected);

        // The desk allows no bounce.
        player.Transform.SetPose(new Vector3(-2.6f, 0f, -4f), Rotation.Euler(0f, -90f, 0f));
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.True(player.usingDevice);
        // Lowers the slider step by step until it is at zero. The limit of 60 taps ends the test
        // if the slider doesn't move.
        for (int i = 0; i < 60 && game.Get<Slider>("Beam Desk/Screen/Bounces").Value > 0f; i++)
        {
            game.Tap(KeyCode.LeftArrow);
            game.Frames(2);
        }

        game.Tap(KeyCode.E);
        game.Run(1);
        // The same steps as at the start, which connected the receiver then, so the setting at the
        // desk is what makes the difference.
        SendOverMirror();
        Assert.False(receiver.connected);

        void SendOverMirror()
        {
            player.Transform.Position = new Vector3(-1f, 0f, 0f);
            game.Run(0.3);

            // Where the eye seems to be, behind the mirror.
            Vector3 eye = receiver.Transform.Position;
            Gaze.Rest(game, player.getPlayerCameraManager()!.getMainCamera()!.Transform, eye with { Z = (2f * Mirror) - eye.Z });
        }
    }
}
