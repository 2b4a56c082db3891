/*
 * Puts things below, before or above a player and checks that they notice him, though it may be he
 * who moves, or they. The test framework makes a new instance for each case, so the constructor
 * loads a fresh level every time and Dispose ends it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whatever somebody stands on, lands on or has over his head has touched him.</summary>
public sealed class UnderFootTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("on-foot");
    private readonly playerController player;

    public UnderFootTests()
    {
        game.Run(0.3);
        player = game.Get<playerController>("Game/Players/Player 1/Character");
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("walks onto it")]
    [InlineData("lands on it")]
    [InlineData("is below it")]
    public void SpikesHurt(string how)
    {
        Vector3 feet = player.Transform.Position;
        // Either 3 above his feet, or almost level with them and 2 ahead, where the W key leads
        // him.
        Vector3 place = how == "is below it" ? new Vector3(0f, 3f, 0f) : new Vector3(0f, 0.05f, 2f);
        SceneObject spikes = game.Scene.Create("Spikes", feet + place);
        spikes.Add<BoxCollider>(static box => box.Size = new Vector3(2f, 0.1f, 2f));
        spikes.Add<damageCharacterOnCollision>();
        game.Run(0.3);
        // He must be alive after the spikes have appeared, so that his death later comes from the
        // touch.
        Assert.False(player.isPlayerDead());
        if (how == "walks onto it")
        {
            game.Hold(0.8, KeyCode.W);
        }
        else if (how == "lands on it")
        {
            player.Transform.Position = spikes.Transform.Position + new Vector3(0f, 1f, 0f);
        }
        else
        {
            // The height falls by 1 for each unit of time, so the spikes come down on him while he
            // stands still.
            spikes.Add<Voyage>(static press => press.Course = static time => (new Vector3(0f, -time, 0f), Quaternion.Identity));
        }

        game.Run(3);
        Assert.True(player.isPlayerDead());
    }

    /// <summary>His feet listen for the ground only while he walks.</summary>
    [Fact]
    public void APlaceIsToldOfWhoLandsThereAndNotThatHeLeftWhenHeStops()
    {
        SceneObject plate = game.Scene.Create("Plate", player.Transform.Position + new Vector3(0f, 0.05f, 2f));
        plate.Add<BoxCollider>(static box => box.Size = new Vector3(3f, 0.1f, 2f));
        checkCollisionType stood = plate.Add<checkCollisionType>(static relay => relay.onCollisionEnter = true);
        SceneObject place = game.Scene.Create("Place", plate.Transform.Position + Vector3.UnitY);
        place.Add<BoxCollider>(static box => (box.Size, box.IsTrigger) = (new Vector3(3f, 2f, 2f), true));
        checkCollisionType left = place.Add<checkCollisionType>(static relay => relay.onTriggerExit = true);
        // He is dropped from 0.8 above the plate and 0.6 behind its middle. The plate reaches 1 to
        // either side there, so he lands on it with room to walk on.
        player.Transform.Position = plate.Transform.Position + new Vector3(0f, 0.8f, -0.6f);
        game.Run(0.7);
        Assert.True(stood.active);
        // A short walk and a stop leave him inside the trigger, so no exit may be told. Only the
        // long way back takes him out.
        game.Hold(0.25, KeyCode.W);
        game.Run(1);
        Assert.False(left.active);
        game.Hold(1.5, KeyCode.S);
        Assert.True(left.active);
    }
}
