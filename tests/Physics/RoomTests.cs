/*
 * Plays rooms and one example from the docs, and checks how they turn out rather than how single
 * parts work. Each test loads a game of its own, finds objects by name or by a path such as "Gate
 * 1/Lamp", and uses RunUntil to wait for a moment worth judging. Names, counts and heights must
 * match the loaded content, so a change to a room can fail a test here.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>What a person would see in the rooms that show physics.</summary>
public sealed class RoomTests
{
    [Fact]
    public void ThePileComesToRest()
    {
        using TestGame game = TestGame.Load("pile");
        var bodies = new List<Rigidbody>();
        game.Scene.FindAll(bodies);
        Assert.Equal(32, bodies.Count);
        // Zero velocity may also hold before a body begins to fall, so some time passes before
        // rest is waited for.
        game.Run(3);
        game.RunUntil(() => bodies.TrueForAll(body => body.Velocity == Vector3.Zero), atMost: 60);
        Assert.All(bodies, body => Assert.InRange(body.Transform.Position.Y, 0.2f, 4f));

        // A few may roll out of the pen; the others heap up in it.
        Assert.InRange(bodies.Count(body => MathF.Abs(body.Transform.Position.X) < 3.1f && MathF.Abs(body.Transform.Position.Z) < 2.5f),
            20, 32);
        Assert.Contains(bodies, body => body.Transform.Position.Y > 1.2f);
    }

    [Fact]
    public void CratesRideOnTheMovingPlatform()
    {
        using TestGame game = TestGame.Load("moving-platform");
        game.FrameLength = 1 / 60.0;
        Transform platform = game["Platform"].Transform;
        for (int round = 0; round < 3; round++)
        {
            // The top is waited for first: the low position alone could hold already, and the
            // round would end without a ride.
            game.RunUntil(() => platform.Position.Y > 3.14f);
            game.RunUntil(() => platform.Position.Y < 0.16f);
        }

        for (int i = 1; i <= 3; i++)
        {
            Vector3 place = game[$"Crate {i}"].Transform.Position - platform.Position;
            // The crates are stacked, so 1, 2 and 3 lie 0.65, 1.65 and 2.65 above the platform.
            Assert.Equal(i - 0.35f, place.Y, 0.05f);
            Assert.Equal(-1f, place.X, 0.5f);
        }

        Assert.Equal(1.3f, game["Platform/Barrel"].Transform.LocalPosition.X, 0.05f);
    }

    [Fact]
    public void EachLampShinesWhileTheCartIsInItsGate()
    {
        using TestGame game = TestGame.Load("trigger-lamps");
        Transform cart = game["Cart"].Transform;
        for (int i = 1; i <= 5; i++)
        {
            Transform gate = game[$"Gate {i}"].Transform;
            Light lamp = game.Get<Light>($"Gate {i}/Lamp");
            // The cart has just left the gate before, and must not have reached this one yet.
            Assert.False(lamp.Enabled);
            game.RunUntil(() => cart.Position.X > gate.Position.X);
            Assert.True(lamp.Enabled);
            game.RunUntil(() => cart.Position.X > gate.Position.X + 1.45f);
            Assert.False(lamp.Enabled);
        }
    }

    [Fact]
    public void TheGuidesBallRollsThroughTheGateAndStopsAtTheBar()
    {
        using TestGame game = TestGame.FromText(DocsPage.Example("how-to-use-physics.md"));
        Assert.False(game["Bar"].IsActive);
        game.RunUntil(() => game["Bar"].IsActive);
        Assert.InRange(game["Ball"].Transform.Position.X, -1f, 0f);
        game.Run(6);
        Assert.InRange(game["Ball"].Transform.Position.X, 0f, 3.7f);
    }
}
