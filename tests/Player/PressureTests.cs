/*
 * Drops or lowers things onto a character, or walks it under a low ceiling, and checks frame by
 * frame that it is neither pushed into the ground nor off it. The constructor puts the player of
 * the "on-foot" level at (-20, 0, -20), where the first two tests build their crate and slab above
 * it. The ceiling test loads "tight-places" in a second game and leaves the shared one alone.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Ceilings, lifts and crates: whatever is above a character, its feet stay on the ground.</summary>
public sealed class PressureTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("on-foot");
    private readonly playerController player;

    public PressureTests()
    {
        player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(-20f, 0f, -20f);
        game.Run(0.5);
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(60f, 2f)]
    [InlineData(500f, 4f)]
    public void ACrateThatFallsOnTheHeadStaysAboveItOrSlidesOff(float mass, float height)
    {
        // It hangs 0.1 m to one side, so it can tip and slide off instead of balancing on the
        // head.
        SceneObject crate = game.Scene.Create("Crate", new Vector3(-20.1f, 1.8f + height, -20f));
        crate.Add<BoxCollider>();
        crate.Add<Rigidbody>(body => body.Mass = mass);
        for (int i = 0; i < 100; i++)
        {
            game.Frames(1);
            Assert.InRange(player.Transform.Position.Y, -0.02f, 0.02f);
        }
    }

    [Theory]
    [InlineData(3f)]
    [InlineData(1f)]
    public void AboveWhoeverDucksALiftStopsAndGoesOnWhenTheWayIsFree(float seconds)
    {
        SceneObject slab = game.Scene.Create("Slab", new Vector3(-20f, 3f, -20f));
        slab.Add<BoxCollider>(box => box.Size = new Vector3(3f, 1f, 3f));
        // The middle of the slab travels from 3 m down to 0.6 m. It is 1 m thick, so its underside
        // would come from 2.5 m to 0.1 m, far below even a crouching character.
        slab.Add<Shuttle>(shuttle => (shuttle.Way, shuttle.Seconds, shuttle.Rest) = (new Vector3(0f, -2.4f, 0f), seconds, 1f));
        float health = player.healthManager!.healthAmount;
        int ducks = 0;
        for (int i = 0; i < 300; i++)
        {
            bool wasCrouching = player.crouching;
            game.Frames(1);
            // Counts the frames in which crouching begins, not how long it lasts. One or two are
            // allowed, so he mustn't bob up and down.
            ducks += player.crouching && !wasCrouching ? 1 : 0;
            Assert.InRange(player.Transform.Position.Y, -0.02f, 0.02f);
            Assert.True(slab.Transform.Position.Y - 0.5f > player.capsule!.Height - 0.03f,
                $"{slab.Transform.Position.Y - 0.5f} m of room for {player.capsule.Height} m");
        }

        Assert.InRange(ducks, 1, 2);
        Assert.Equal(health, player.healthManager.healthAmount);
        game.Hold(3, KeyCode.W);
        // Once he has walked away the slab must come below 0.7 m, close to its lowest point of 0.6
        // m.
        game.RunUntil(() => slab.Transform.Position.Y < 0.7f);
        Assert.False(player.crouching, "doesn't stand up again");
    }

    [Theory]
    [InlineData(false, 0f)]
    [InlineData(true, 0f)]
    [InlineData(false, 6f)]
    [InlineData(true, 6f)]
    public void AFlatCeilingOverARampOrStairsStopsLikeAWall(bool firstPerson, float place)
    {
        using var low = TestGame.Load("tight-places");
        playerController walker = low.Scene.Find<playerController>()!;
        walker.Transform.Position = new Vector3(place, 0f, -3f);
        low.Run(0.5);
        if (firstPerson)
        {
            walker.Get<otherPowers>()!.changeCameraToThirdOrFirstView();
        }

        low.Scene.Input.Press(KeyCode.W);
        low.Run(3);
        float furthest = walker.Transform.Position.Z;
        for (int i = 0; i < 100; i++)
        {
            low.Frames(1);
            // The ray starts 1 m above his feet and reaches 2 m below them; where it finds
            // nothing, the ground counts as 0.
            float ground = low.Scene.Physics.RayCast(
                walker.Transform.Position + Vector3.UnitY, -Vector3.UnitY, out RayHit hit, 3f, walker.layer)
                ? hit.Point.Y : 0f;
            Assert.Equal(ground, walker.Transform.Position.Y, 0.12f);
            // A height of about a metre proves that he got up the slope or steps before the
            // ceiling stopped him.
            Assert.InRange(walker.Transform.Position.Y, 0.8f, 1.3f);
            Assert.Equal(furthest, walker.Transform.Position.Z, 0.05f);
        }

        low.Scene.Input.Release(KeyCode.W);
        low.Hold(1, KeyCode.S);
        Assert.True(walker.Transform.Position.Z < furthest - 1f, "can't get out");
    }
}
