using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Shots, and what they meet at the same time as something else.</summary>
public sealed class WhereShotsMeetTests
{
    /// <summary>A touch at the end of a step is no reason to forget what stood before it.</summary>
    [Theory]
    [InlineData("rocket", 20f)]
    [InlineData("rocket", 60f)]
    [InlineData("grenade", 20f)]
    [InlineData("grenade", 60f)]
    public void WhoStandsRightBehindAPlateIsSafe(string template, float speed)
    {
        using ShotLane lane = new();
        for (int i = 0; i < 24; i++)
        {
            float x = i * 3f, z = 6f + (i * 0.07f);
            health plate = lane.Target(z, thickness: 0.02f, x: x), behind = lane.Target(z + 0.3f, x: x);
            projectileInfo shot = ShotLane.Shot(speed);
            shot.useRaycastCheckingOnRigidbody = true;
            lane.Fire(shot, template, x);
            lane.Game.Run(0.6);
            Assert.True((plate.healthAmount, behind.healthAmount) == (90f, 100f), $"{z}: {plate.healthAmount}, {behind.healthAmount}");
        }
    }
}
