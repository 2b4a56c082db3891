/*
 * Pushes the player of the "on-foot" level sideways, against a wall and upwards, and measures how
 * far he gets and how he comes to rest. The constructor sets him at (-20, 0, -20), so the expected
 * positions are counted from X = -20. Pushes come through the controller's own methods or straight
 * through the rigid body, and both must carry him equally far.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Recoil, explosions and whatever else pushes a character.</summary>
public sealed class PushTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("on-foot");
    private readonly playerController player;

    public PushTests()
    {
        player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(-20f, 0f, -20f);
        game.Run(0.5);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// In the last row time runs at a fifth. The step shrinks with it, from 0.02 to 0.004, so the
    /// push is worked out in finer steps but has to end in the same range.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(true, false, 0.2f)]
    public void APushMovesWhoStandsAndFades(bool firstPerson, bool byExplosion, float speed = 1f)
    {
        if (firstPerson)
        {
            player.Get<otherPowers>()!.changeCameraToThirdOrFirstView();
            game.Run(1);
        }

        (game.Scene.Time.Scale, game.Scene.Time.StepLength) = (speed, 0.02f * speed);
        Vector3 start = player.Transform.Position;
        if (byExplosion)
        {
            player.Get<Rigidbody>()!.AddForce(new Vector3(10f, 0f, 0f), ForceMode.VelocityChange);
        }
        else
        {
            player.externalForce(new Vector3(10f, 0f, 0f));
        }

        // At speed 0.2 this runs for 5 s, which is one second of slowed time, as in the other
        // rows.
        game.Run(1 / speed);
        Assert.InRange(player.Transform.Position.X - start.X, 0.8f, 1.4f);
        Assert.Equal(0f, player.Get<Rigidbody>()!.Velocity.Length(), 0.01f);
        Assert.True(player.playerOnGround);
    }

    [Fact]
    public void APushAddsToTheWalkAndEndsAtAWall()
    {
        game.Scene.Create("Wall", new Vector3(-18.9f, 1f, -15f)).Add<BoxCollider>(box => box.Size = new Vector3(1f, 2f, 20f));
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1);
        float start = player.Transform.Position.Z;
        player.externalForce(new Vector3(20f, 0f, 0f));
        game.Run(0.5);
        // The near face of the wall is at -18.9 - 0.5 = -19.4, so he stops about 0.3 m before it.
        Assert.InRange(player.Transform.Position.X, -19.75f, -19.65f);
        // Two metres in half a second is his walk along the wall, which the push must not slow.
        Assert.Equal(2f, player.Transform.Position.Z - start, 0.3f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnUpwardPushThrowsTheCharacterThroughTheAir(bool firstPerson)
    {
        if (firstPerson)
        {
            player.Get<otherPowers>()!.changeCameraToThirdOrFirstView();
            game.Run(1);
        }

        player.addExternalForce(new Vector3(8f, 7f, 0f));
        game.Run(0.3);
        Assert.False(player.playerOnGround);
        Assert.True(player.Transform.Position.Y > 0.8f, $"only {player.Transform.Position.Y} m high");
        game.RunUntil(() => player.playerOnGround);
        // Having begun at -20, he has to fly at least 1.5 m sideways before he lands.
        Assert.True(player.Transform.Position.X > -18.5f, $"only at {player.Transform.Position.X}");
    }
}
