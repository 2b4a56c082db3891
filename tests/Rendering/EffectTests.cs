/*
 * Runs particle systems, trails and lines in a bare game and checks how much of them is there
 * after a given time. The times are chosen between two events, such as the end of a round and the
 * death of its last particle, so changing a duration or a lifetime means working them out again.
 * Every test uses the game made for it and puts its own effect into the scene.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests.Rendering;

public sealed class EffectTests : IDisposable
{
    private readonly TestGame game = new();

    [Fact]
    public void ParticlesPlayOneRoundAndDieOut()
    {
        ParticleSystem sparks = game.Scene.Create("sparks").Add<ParticleSystem>(static system =>
        {
            system.Loops = false;
            system.Duration = 1f;
            system.Lifetime = 0.5f;
            system.Emission = 20f;
        });

        game.Run(0.5);
        Assert.True(sparks.IsPlaying);
        // 20 a second for half a second makes about 10.
        Assert.InRange(sparks.ParticleCount, 5, 12);

        // The round began at 0 and ends at 1. At 1.1 it must be over, where a new round would last
        // until 1.5; particles born shortly before the end still live.
        sparks.Play();
        game.Run(0.6);
        Assert.False(sparks.IsPlaying, "Playing again must not begin the round anew.");
        Assert.NotEqual(0, sparks.ParticleCount);

        // Now at 1.8: the last particles were born at 1 and lived for 0.5.
        game.Run(0.7);
        Assert.Equal(0, sparks.ParticleCount);
    }

    [Fact]
    public void AnEndlessEffectEndsWithItsRoundOnceItNoLongerLoops()
    {
        ParticleSystem jet = game.Scene.Create("jet").Add<ParticleSystem>(static system => system.Duration = 1f);
        game.Run(2.5);
        // At 2.5 the third round is half over. It still plays at 2.8 and has ended at 3.3, so the
        // change waits for the end of the round at 3.
        jet.Loops = false;
        game.Run(0.3);
        Assert.True(jet.IsPlaying);
        game.Run(0.5);
        Assert.False(jet.IsPlaying);
    }

    /// <summary>A fire still burns in a loaded game, an explosion is over.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlyWhatLastsIsSeenAgainInALoadedGame(bool lasts)
    {
        ParticleSystem effect = game.Scene.Create("effect")
            .Add<ParticleSystem>(system => (system.PlaysOnStart, system.Loops) = (false, lasts));
        // The effect doesn't play on its own, so whatever is seen afterwards was brought by
        // Replay, and that depends on whether it loops.
        game.Scene.Replay(effect.Play);
        game.Run(0.5);
        Assert.Equal(lasts, effect.ParticleCount > 0);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SmokeRestsOnTheGroundWhereItIsToldTo(bool staysAbove)
    {
        game.Scene.Floor();
        game.Scene.Crate(new Vector3(0f, 0.5f, 0f), 0.8f);
        // Thirty clouds at once, in the middle of a crate. At size 1 their lower edge just touches
        // the ground; as they grow towards 3 it sinks below unless they are lifted.
        ParticleSystem smoke = game.Scene.Create("smoke", new Vector3(0f, 0.5f, 0f)).Add<ParticleSystem>(system =>
        {
            (system.Loops, system.Emission, system.Burst, system.Spread) = (false, 0f, 30, 180f);
            (system.StartSize, system.EndSize, system.StaysAboveGround) = (1f, 3f, staysAbove);
        });

        game.Run(0.5);

        float lowest = float.PositiveInfinity;
        foreach (Particle cloud in smoke.Particles)
        {
            lowest = MathF.Min(lowest, cloud.Position.Y - smoke.HalfSizeOf(cloud));
        }

        Assert.Equal(staysAbove, lowest > -0.3f);
    }

    /// <summary>Dust below a vehicle that climbs onto a terrace: what it left behind stays where it was.</summary>
    [Fact]
    public void WhatRaisesDustOnItsWayFindsTheGroundAnew()
    {
        game.Scene.Floor();
        // The terrace reaches from X 5 to 15 and its top is at Y 2, which gives the border and the
        // heights used below.
        game.Scene.Wall(new Vector3(10f, 1f, 0f), new Vector3(10f, 2f, 10f), "Terrace");
        ParticleSystem dust = game.Scene.Create("dust", new Vector3(0f, 0.1f, 0f)).Add<ParticleSystem>(static system =>
        {
            (system.Emission, system.Spread, system.StartSpeed, system.Lifetime) = (60f, 180f, 1f, 5f);
            (system.StartSize, system.EndSize, system.StaysAboveGround) = (1f, 3f, true);
        });
        game.Run(0.5);
        // Jumps in one go from the floor to the terrace. The first clouds live for 5 seconds, so
        // they are still there to be measured, and at speed 1 they don't get near X 5.
        dust.Transform.Position = new Vector3(10f, 2.1f, 0f);
        game.Run(0.5);

        int below = 0, above = 0;
        foreach (Particle cloud in dust.Particles)
        {
            float height = cloud.Position.Y - dust.HalfSizeOf(cloud);
            bool isOnTerrace = cloud.Position.X > 5f;
            // Each cloud is held to its own ground, 2 or 0, and may sink 0.3 into it.
            Assert.InRange(height, isOnTerrace ? 1.7f : -0.3f, isOnTerrace ? 3f : 1f);
            (below, above) = isOnTerrace ? (below, above + 1) : (below + 1, above);
        }

        Assert.True(below > 10 && above > 10, $"{below} clouds below, {above} on the terrace.");
    }

    [Fact]
    public void ATrailIsAsLongAsItsLifetime()
    {
        TrailRenderer trail = game.Scene.Create("bullet").Add<TrailRenderer>(static trail => trail.Lifetime = 0.5f);
        // At ten metres a second, half a second of trail is 5 metres long. The same sum gives 2
        // metres for a lifetime of 0.2, and nearly nothing for 0.
        Move(trail, 1f);
        float half = trail.Bounds.Size.X;
        Assert.InRange(half, 4.8f, 5.8f);

        trail.Lifetime = 0.2f;
        Move(trail, 0.02f);
        Assert.InRange(trail.Bounds.Size.X, 1.8f, 2.8f);

        trail.Lifetime = 0f;
        Move(trail, 0.04f);
        Assert.InRange(trail.Bounds.Size.X, 0f, 0.5f);
    }

    [Fact]
    public void ALineDropsPointsBeyondItsCountAndStartsNewOnesAtZero()
    {
        LineRenderer line = game.Scene.Create("line").Add<LineRenderer>();
        line.Points = [Vector3.One, Vector3.One * 2f, Vector3.One * 3f];

        line.PointCount = 1;
        // Index 2 is beyond the count of 1, so this must neither fail nor be remembered when the
        // count grows again.
        line.SetPoint(2, Vector3.One);
        line.PointCount = 3;

        Assert.Equal([Vector3.One, Vector3.Zero, Vector3.Zero], line.Points);
    }

    public void Dispose() => game.Dispose();

    /// <summary>Ten metres a second to the right.</summary>
    private void Move(TrailRenderer trail, float seconds)
    {
        for (float time = 0f; time < seconds; time += 0.02f)
        {
            trail.Transform.Position += new Vector3(0.2f, 0f, 0f);
            game.Frames(1);
        }
    }
}
