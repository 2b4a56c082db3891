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

    /// <summary>A shield that stopped a guard's shot stops it once more when somebody throws it back.</summary>
    [Fact]
    public void WhatArmourThrewBackOtherArmourCatches()
    {
        using ShotLane lane = new();
        health shooter = lane.Target(-5f), bearer = lane.Target(5.5f);
        armorSurfaceSystem far = Arm(lane, bearer, 5f), near = Arm(lane, shooter, -4f);
        projectileInfo shot = ShotLane.Shot();
        shot.owner = shooter.Object;
        projectileSystem caught = lane.Fire(shot);
        lane.Game.Run(0.5);
        Assert.True(far.holdsSomething);
        far.throwProjectilesStored(Vector3.Zero);
        lane.Game.Run(1.5);
        Assert.Equal((100f, true), (shooter.healthAmount, near.holdsSomething));
        far.throwProjectilesStored(Vector3.Zero);
        lane.Game.Run(1.5);
        Assert.Equal((100f, true), (shooter.healthAmount, near.holdsSomething));

        // It moves with what holds it, and is gone with it.
        near.Transform.Position += Vector3.UnitY;
        Assert.Equal(2f, caught.Transform.Position.Y, 0.1f);
        near.Object.SetActive(false);
        Assert.False(caught.Object.IsActive);
        near.Object.SetActive();
        near.throwProjectilesStored(Vector3.Zero);
        lane.Game.Run(2);
        Assert.Equal((100f, true), (bearer.healthAmount, far.holdsSomething));
    }

    /// <summary>On its way to a wall it burns nobody in the next room.</summary>
    [Fact]
    public void TheBeamOfAMineEndsAtTheNextWall()
    {
        using ShotLane lane = new();
        lane.Box(5f, 0.5f);
        projectileSystem mine = lane.Fire(ShotLane.Shot(speed: 20f), "laser-mine");
        lane.Game.RunUntil(() => mine.Transform.Position.Z > 3f, 1);
        lane.Box(2.6f, 0.1f);
        lane.Game.Run(1);
        health victim = lane.Target(1.8f);
        victim.Object.Tag = "Player";
        victim.Object.Add<Rigidbody>(static body => body.UseGravity = false);
        lane.Game.Run(1);
        Assert.Equal(100f, victim.healthAmount);
    }

    private static armorSurfaceSystem Arm(ShotLane lane, health bearer, float z)
    {
        SceneObject plate = lane.Box(z, 0.1f);
        plate.Transform.SetParent(bearer.Transform, keepPose: true);
        plate.SetLayer("Armor Surface");
        return plate.Add<armorSurfaceSystem>(armour => armour.armorOwner = bearer.Object);
    }
}
