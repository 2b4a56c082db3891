/*
 * Sends single projectiles down a ShotLane and checks what they leave behind: health, marks,
 * sounds, forces and whether the projectile object is still active. A test places targets by their
 * distance along Z, adjusts a projectileInfo from ShotLane.Shot, passes it to lane.Fire and then
 * advances lane.Game by frames or seconds. Nothing moves between those calls, so switches set
 * after Fire but before the first frame still count. The instant shots call rayCastShoot on the
 * fired projectile as well. A target starts at 100 and a default shot takes 10, so 90 in an
 * expectation means one hit and 100 means none.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class ProjectileTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance for each test case, rows of a theory included, so every case has
    /// a lane of its own and no target carries over.
    /// </summary>
    private readonly ShotLane lane = new();

    /// <summary>At 300 m/s a bullet covers six metres in a frame.</summary>
    [Theory]
    [InlineData("bullet")]
    [InlineData("rocket")]
    public void NothingPassesAThinPlate(string template)
    {
        // At six metres a frame, a shot that starts near zero is at about 6 m and then 12 m. The 2
        // cm plate at 11.3 m lies between the two, so a test of positions alone would skip it. The
        // second target shows that the shot ends at the plate.
        health plate = lane.Target(11.3f, thickness: 0.02f), behind = lane.Target(13f);
        projectileInfo shot = ShotLane.Shot(speed: 300f);
        shot.useRaycastCheckingOnRigidbody = true;
        lane.Fire(shot, template);
        lane.Game.Run(0.5);
        Assert.Equal((90f, 100f), (plate.healthAmount, behind.healthAmount));
    }

    /// <summary>A turret only says whom its missiles may hurt.</summary>
    [Fact]
    public void AMissileLeavesAScorchOnWhatItMayHit()
    {
        SceneObject wall = lane.Box(6f, 0.4f);
        // The missile comes straight from its template and gets no projectileInfo here; the damage
        // layer is all it is told.
        projectileSystem missile =
            projectileSystem.create(lane.Scene.Templates.Find("missile")!, new Vector3(0f, 1f, 0f), Quaternion.Identity)!;
        missile.setTargetToDamageLayer(LayerMask.Everything);
        lane.Game.Run(1);
        List<Marks> marks = [];
        lane.Scene.FindAll(marks);
        // The scene may hold several Marks, so the search asks for one that bends, holds a single
        // mark and names the wall as its carrier.
        Assert.Contains(marks, mark => mark.Bends && mark.Count == 1 && mark.All[0].Carrier == wall.Transform);
    }

    [Fact]
    public void APiercingShotHurtsThreeInARowAndLeavesTheFourth()
    {
        health[] row = [lane.Target(5f), lane.Target(6f), lane.Target(7f), lane.Target(8f)];
        projectileInfo shot = ShotLane.Shot();
        shot.breakThroughObjects = true;
        // The last target struck counts too: 5, 6 and 7 m use up the three impacts, and the one at
        // 8 m keeps its 100.
        shot.numberOfImpacts = 3;
        lane.Fire(shot);
        lane.Game.Run(0.5);
        Assert.Equal([90f, 90f, 90f, 100f], row.Select(static target => target.healthAmount));
    }

    /// <summary>A body is one thing, however many parts of it lie on the way.</summary>
    [Fact]
    public void APiercingShotHurtsWhoeverItPassesOnce()
    {
        health target = lane.Target(5f), behind = lane.Target(8f);
        SceneObject arm = lane.Box(6f, 0.4f);
        // keepPose leaves the arm at 6 m although its parent stands at 5 m, so the shot meets the
        // same body twice before it reaches the target at 8 m.
        arm.Transform.SetParent(target.Transform, keepPose: true);
        arm.Add<characterDamageReceiver>();
        lane.Game.Frames(1);
        projectileInfo shot = ShotLane.Shot();
        (shot.breakThroughObjects, shot.numberOfImpacts) = (true, 2);
        // Three shots bring both to 90, 80 and 70. If the arm counted as a body of its own, it
        // would use up the second impact, and the target behind would stay at 100.
        for (float left = 90f; left >= 70f; left -= 10f)
        {
            lane.Fire(shot);
            lane.Game.Run(0.5);
            Assert.Equal((left, left), (target.healthAmount, behind.healthAmount));
        }
    }

    /// <summary>Through zones that nobody sees, and past whoever fired it.</summary>
    [Fact]
    public void AnInstantShotPiercesTheSameRow()
    {
        health[] row = [lane.Target(5f), lane.Target(6f), lane.Target(7f), lane.Target(8f)];
        // This trigger at 5.5 m and the owner's box at 6.5 m stand between the targets. If either
        // used up an impact, the target at 7 m would not be hurt.
        lane.Box(5.5f, 0.2f).Get<BoxCollider>()!.IsTrigger = true;
        projectileInfo shot = ShotLane.Shot();
        shot.breakThroughObjects = true;
        shot.numberOfImpacts = 3;
        shot.owner = lane.Box(6.5f, 0.2f);
        projectileSystem projectile = lane.Fire(shot);
        // The caller names the first collider struck, the point and the direction; the rest of the
        // row has to be found from there. No frame runs before the assertion, so all the damage
        // must be dealt within this call.
        projectile.rayCastShoot(row[0].Get<Collider>()!, new Vector3(0f, 1f, 4.8f), Vector3.UnitZ);
        Assert.Equal([90f, 90f, 90f, 100f], row.Select(static target => target.healthAmount));
    }

    /// <summary>A thing of two colliders is one thing, and behind the last one no bullet hangs in the air.</summary>
    [Fact]
    public void AnInstantShotGoesThroughTheWholeThingAndIsGone()
    {
        health car = lane.Target(5f), behind = lane.Target(8f);
        SceneObject rear = lane.Box(6f, 0.4f);
        // The rear box is no child of the car. What joins the two is that both receivers are given
        // the same character.
        foreach (SceneObject part in (SceneObject[])[car.Object, rear])
        {
            part.Add<characterDamageReceiver>().setCharacter(car.Object);
        }

        projectileInfo shot = ShotLane.Shot();
        (shot.breakThroughObjects, shot.numberOfImpacts) = (true, 3);
        projectileSystem projectile = lane.Fire(shot);
        projectile.rayCastShoot(car.Get<Collider>()!, new Vector3(0f, 1f, 4.8f), Vector3.UnitZ);
        Assert.Equal((90f, 90f), (car.healthAmount, behind.healthAmount));
        // Three impacts were allowed and two things were hit, so one is left over. The projectile
        // must become inactive all the same, not wait for a third.
        lane.Game.Run(0.3);
        Assert.False(projectile.Object.IsActive);
    }

    [Fact]
    public void ManyShotsInARowAllCountAndLeaveNothingBehind()
    {
        // 200 shots of 10 take 2,000, so with 10,000 hit points the target survives them all and
        // each hit can be counted.
        health target = lane.Target(10f, hitPoints: 10_000f);
        int after = 0;
        for (int i = 0; i < 200; i++)
        {
            lane.Fire(ShotLane.Shot());
            lane.Game.Frames(1);
            // The number of children after the 101st shot is the measure. If it is the same after
            // the 200th, later shots reused objects instead of adding new ones.
            after = i == 100 ? lane.Scene.FindObject("Shots")!.Transform.ChildCount : after;
        }

        // The last shots are still on their way when the loop ends; this second lets them arrive
        // and be put away.
        lane.Game.Run(1);
        SceneObject shots = lane.Scene.FindObject("Shots")!;
        Assert.Equal(10_000f - (200 * 10f), target.healthAmount);
        Assert.Equal(after, shots.Transform.ChildCount);
        Assert.DoesNotContain(shots.Transform.ChildList, static shot => shot.Object.IsActive);
    }

    [Fact]
    public void ABulletLeavesItsMarkIsHeardAndPushesWhatIsLoose()
    {
        SceneObject crate = lane.Box(10f, 0.5f);
        crate.Add<decalTypeInformation>();
        // Without gravity the crate stays at rest until it is struck, so the first velocity that
        // isn't zero marks the hit.
        Rigidbody body = crate.Add<Rigidbody>(static body => body.UseGravity = false);
        projectileInfo shot = ShotLane.Shot();
        (shot.impactForceApplied, shot.forceMode) = (2f, ForceMode.Impulse);
        lane.Fire(shot);
        lane.Game.RunUntil(() => body.Velocity != Vector3.Zero, 1);
        // An impulse changes velocity by its size divided by the mass: 2 gives 2 m/s to a body of
        // mass 1. The default force mode would spread a force over time instead.
        Assert.Equal(2f, body.Velocity.Z, 0.2f);
        Assert.StartsWith("hit-wood", Assert.Single(lane.Scene.Audio.Voices).Clip.Name, StringComparison.Ordinal);
        Assert.Equal(1, lane.Scene.Find<Marks>()!.Count);
        Assert.Contains(particles(), static system => system.ParticleCount > 0);

        List<ParticleSystem> particles()
        {
            List<ParticleSystem> found = [];
            lane.Scene.FindAll(found);
            return found;
        }
    }

    /// <summary>Nor parts of it; what lies behind is hit.</summary>
    [Fact]
    public void NoShotHurtsWhoeverFiresIt()
    {
        health shooter = lane.Target(1f), behind = lane.Target(4f);
        SceneObject arm = lane.Box(2f, 0.2f);
        // The arm stays at 2 m, in front of the shooter at 1 m, so the shot has to pass both on
        // its way to 4 m. The arm gets no receiver; its parent is what ties it to the owner.
        arm.Transform.SetParent(shooter.Transform, keepPose: true);
        projectileInfo shot = ShotLane.Shot();
        shot.owner = shooter.Object;
        lane.Fire(shot);
        lane.Game.Run(0.3);
        Assert.Equal((100f, 90f), (shooter.healthAmount, behind.healthAmount));
    }

    /// <summary>A level binds its own answers to a kind of projectile, and to what is hit.</summary>
    [Theory]
    [InlineData("Default", 1)]
    [InlineData("Character", 0)]
    public void HitsAreToldToThoseWhoWaitForThem(string layer, int answers)
    {
        SceneObject target = lane.Box(5f, 0.4f);
        int entered = 0, hits = 0;
        SceneObject? hit = null;
        target.Add<checkCollisionType>(relay => (relay.onTriggerEnter, relay.useEvents) = (true, true)).onTriggerEnterEvent.Add(
            () => entered++);
        projectileSystem projectile = lane.Fire(ShotLane.Shot());
        (projectile.useEventOnImpact, projectile.useLayerMaskImpact, projectile.sendObjectDetectedOnImpactEvent) = (true, true, true);
        // The mask holds one layer. The box is on Default, so with Character neither the event nor
        // the found object is reported, while the trigger relay on the box still counts its one
        // entry.
        projectile.layerMaskImpact = LayerMask.Of(lane.Scene.Project.FindLayer(layer)!.Value);
        projectile.eventOnImpact.Add(() => hits++);
        projectile.objectDetectedOnImpactEvent.Add(found => hit = found);
        lane.Game.Run(0.3);
        Assert.Equal((1, answers, answers > 0 ? target : null), (entered, hits, hit));
    }

    [Fact]
    public void AHomingRocketFollowsWhoWalksAside()
    {
        health target = lane.Target(30f);
        projectileInfo shot = ShotLane.Shot(speed: 20f);
        shot.isHommingProjectile = true;
        lane.Fire(shot, "rocket").setEnemy(target.Object);
        // The condition also moves the target 8 cm each time it is asked. At 20 m/s the 30 m take
        // 1.5 s, which is 75 frames of 0.02 s, and by then the target is some 6 m aside, where a
        // straight flight would miss it.
        lane.Game.RunUntil(() =>
        {
            target.Transform.Position += new Vector3(0.08f, 0f, 0f);
            return target.healthAmount < 100f;
        }, 3);
    }

    [Fact]
    public void AShotAtTheSkyIsGoneAfterItsTime()
    {
        projectileSystem shot = lane.Fire(ShotLane.Shot());
        // Still there after 1.9 s and gone after 2.1 s: the two checks enclose a lifetime of about
        // two seconds for a shot that hits nothing.
        lane.Game.Run(1.9);
        Assert.True(shot.Object.IsActive);
        lane.Game.Run(0.2);
        Assert.False(shot.Object.IsActive);
    }

    [Fact]
    public void AShotThatHitIsGoneAtOnceUnlessItIsToldToLinger()
    {
        lane.Target(5f);
        projectileInfo info = ShotLane.Shot();
        info.impactDisableTimer = 0f;
        projectileSystem shot = lane.Fire(info);
        // 0.2 s is far less than the two seconds a shot lives without a hit, so being inactive
        // here can come from the impact alone.
        lane.Game.Run(0.2);
        Assert.False(shot.Object.IsActive);
    }

    /// <summary>Levels are full of zones that nobody sees.</summary>
    [Theory]
    [InlineData("bullet")]
    [InlineData("rocket")]
    public void WhoStandsInAZoneShootsOutOfIt(string template)
    {
        health target = lane.Target(8f);
        // The zone reaches 2 m to each side of its centre at height 1, so the shot starts inside
        // it and must leave through its border. At 20 m/s it then needs 0.4 s to the target.
        lane.Scene.Create("Zone", new Vector3(0f, 1f, 0f))
            .Add<BoxCollider>(static zone => (zone.IsTrigger, zone.Size) = (true, new Vector3(4f, 4f, 4f)));
        lane.Fire(ShotLane.Shot(speed: 20f), template);
        lane.Game.Run(0.6);
        Assert.Equal(90f, target.healthAmount);
    }

    /// <summary>However fast it came: it drops from where it struck, and lies there until it blows up.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatStrikesAWallStaysBeforeIt(bool explodesLater)
    {
        lane.Box(8f, 0.4f);
        // The centre lies at -0.25 and the floor is 0.5 thick, so its top is at height 0, which
        // the check of the height below relies on.
        lane.Scene.Create("Floor", new Vector3(0f, -0.25f, 8f)).Add<BoxCollider>(static floor => floor.Size = new Vector3(40f, 0.5f, 40f));
        projectileInfo shot = ShotLane.Shot(speed: 100f, damage: 0f);
        (shot.useExplosionDelay, shot.explosionDelay, shot.isExplosive, shot.explosionRadius) = (explodesLater, 1.5f, explodesLater, 1f);
        (shot.useGraivtyOnImpact, shot.impactDisableTimer) = (true, 3f);
        projectileSystem grenade = lane.Fire(shot, "grenade");
        // The count of frames starts at the impact, not at the launch.
        lane.Game.RunUntil(() => grenade.projectileUsed, 1);
        // Sixty frames of 0.02 s are 1.2 s, less than the explosion delay of 1.5 s and the disable
        // timer of 3 s, so the grenade still lies there in both cases. The wall's near face is at
        // 7.8 m: beyond 8 m it would have gone through, before 5 m it would have bounced far back.
        for (int i = 0; i < 60; i++)
        {
            lane.Game.Frames(1);
            Assert.InRange(grenade.Transform.Position.Z, 5f, 8f);
        }

        Assert.InRange(grenade.Transform.Position.Y, 0f, 0.3f);
    }

    /// <summary>What has no form in which it could lie on the ground sticks, and nothing is left of what blew up.</summary>
    [Theory]
    [InlineData("grenade", false)]
    [InlineData("bullet", false)]
    [InlineData("bullet", true)]
    [InlineData("rocket", false)]
    [InlineData("rocket", true)]
    public void AFallingShotExplodesLaterOnTheGround(string template, bool isThrown)
    {
        lane.Scene.Create("Floor", new Vector3(0f, -0.25f, 8f)).Add<BoxCollider>(static floor => floor.Size = new Vector3(40f, 0.5f, 40f));
        projectileInfo shot = ShotLane.Shot(speed: 6f, damage: 0f);
        (shot.isExplosive, shot.useExplosionDelay, shot.explosionDelay) = (true, true, 1.5f);
        (shot.explosionRadius, shot.explosionDamage) = (4f, 30f);
        (shot.useGravityOnLaunch, shot.launchProjectile, shot.impactDisableTimer) = (!isThrown, isThrown, 2f);
        projectileSystem fired = lane.Fire(shot, template);
        if (isThrown)
        {
            lane.Game.Frames(1);
            // A thrown projectile gets its speed from the test, one frame after the launch, while
            // the others take it from the info. For a template without a Rigidbody the conditional
            // assignment does nothing.
            fired.Get<Rigidbody>()?.Velocity = Vector3.UnitZ * 6f;
        }

        lane.Game.RunUntil(() => fired.projectileUsed, 2);
        // The target is placed after the landing, 2 m beside it. So it can't stand in the way of
        // the flight and is well inside the radius of 4 m.
        health near = lane.Target(fired.Transform.Position.Z, x: 2f);
        // The delay of 1.5 s counts from the impact. At 1.3 s the shot must still lie on the
        // floor; at 1.8 s it has gone off, but the disable timer of 2 s has not run out, so its
        // children can still be looked at.
        lane.Game.Run(1.3);
        Assert.InRange(fired.Transform.Position.Y, -0.01f, 0.3f);
        lane.Game.Run(0.5);
        Assert.Equal(70f, near.healthAmount);
        Assert.DoesNotContain(fired.Transform.ChildList, static part => part.Object.IsActive && part.Get<MeshRenderer>() != null);
    }

    /// <summary>Also what has only one form.</summary>
    [Fact]
    public void WhatSticksIsSeen()
    {
        lane.Box(5f, 0.4f);
        projectileInfo shot = ShotLane.Shot();
        (shot.adhereToSurface, shot.impactDisableTimer) = (true, 2f);
        projectileSystem fired = lane.Fire(shot);
        // The disable timer of 2 s outlasts this half second, so the bullet is looked at while it
        // is still stuck.
        lane.Game.Run(0.5);
        Assert.True(fired.projectileAttachedToSurface);
        Assert.True(fired.bulletMesh!.IsActive);
    }

    /// <summary>It doesn't fall while it waits.</summary>
    [Fact]
    public void ADelayedInstantShotStrikesWhereItWasSeenTo()
    {
        SceneObject wall = lane.Box(5f, 0.4f);
        projectileInfo shot = ShotLane.Shot();
        (shot.useRaycastShootDelay, shot.raycastShootDelay) = (true, 0.5f);
        projectileSystem fired = lane.Fire(shot, "grenade");
        fired.rayCastShoot(wall.Get<Collider>()!, new Vector3(0f, 1f, 4.8f), Vector3.UnitZ);
        // This stops just short of the 0.5 s delay. In 0.4 s of free fall the grenade would sink
        // by almost 0.8 m, so the tolerance of 1 cm leaves no room for gravity.
        lane.Game.Run(0.4);
        Assert.Equal(1f, fired.Transform.Position.Y, 0.01f);
    }

    [Fact]
    public void AnExplosionAfterADelayHurtsAllAround()
    {
        health near = lane.Target(8f), beside = lane.Target(8f, x: 2f), far = lane.Target(8f, x: 9f);
        projectileInfo shot = ShotLane.Shot(speed: 20f, damage: 0f);
        (shot.isExplosive, shot.useExplosionDelay, shot.explosionDelay,
            shot.explosionRadius, shot.explosionDamage) = (true, true, 0.5f, 4f, 30f);
        projectileSystem grenade = lane.Fire(shot, "grenade");
        // The flight of 8 m takes 0.4 s at 20 m/s and the delay another 0.5 s, so the explosion is
        // due at about 0.9 s and nobody may be hurt at 0.7 s.
        lane.Game.Run(0.7);
        Assert.Equal(100f, near.healthAmount);
        lane.Game.Run(1.5);
        // With a radius of 4 m, the target 2 m aside loses the 30 as well, and the one 9 m aside
        // loses nothing.
        Assert.Equal((70f, 70f, 100f), (near.healthAmount, beside.healthAmount, far.healthAmount));
        Assert.False(grenade.IsAlive());
    }

    /// <summary>
    /// Who is struck at a weak spot by something that blows up is hurt by the worse of the two, once; the explosion knows no weak spots.
    /// </summary>
    [Theory]
    [InlineData(0f, 70f, false)]
    [InlineData(10f, 70f, false)]
    [InlineData(10f, 70f, true)]
    [InlineData(20f, 60f, false)]
    public void AnExplosiveHitCountsOnce(float blow, float left, bool drawsIn)
    {
        health struck = lane.Target(8f), beside = lane.Target(8f, x: 2f);
        struck.advancedSettings.useWeakSpots = true;
        // The multiplier doubles the blow: 10 becomes 20, less than the explosion's 30, so 70 is
        // left; 20 becomes 40, more than 30, so 60 is left. Added up, the two would leave 50 and
        // 30.
        struck.advancedSettings.weakSpots.Add(new health.weakSpot { spotTransform = struck.Transform, damageMultiplier = 2f });
        projectileInfo shot = ShotLane.Shot(damage: blow);
        (shot.isExplosive, shot.isImplosive, shot.explosionRadius, shot.explosionDamage) = (!drawsIn, drawsIn, 4f, 30f);
        lane.Fire(shot);
        lane.Game.Run(0.5);
        Assert.Equal((left, 70f), (struck.healthAmount, beside.healthAmount));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ArmourCatchesAShotAndThrowsItBack(bool isInstant)
    {
        health shooter = lane.Target(-3f), bearer = lane.Target(5.5f);
        SceneObject plate = lane.Box(5f, 0.1f);
        plate.Transform.SetParent(bearer.Transform, keepPose: true);
        plate.SetLayer("Armor Surface");
        armorSurfaceSystem armour = plate.Add<armorSurfaceSystem>(armour => armour.armorOwner = bearer.Object);
        projectileInfo shot = ShotLane.Shot();
        shot.owner = shooter.Object;
        (shot.useRaycastShootDelay, shot.raycastShootDelay) = (isInstant, 0.1f);
        projectileSystem caught = lane.Fire(shot);
        if (isInstant)
        {
            // The plate is 0.1 thick and centred at 5 m, so 4.95 is the face turned to the
            // shooter.
            caught.rayCastShoot(plate.Get<Collider>()!, new Vector3(0f, 1f, 4.95f), Vector3.UnitZ);
        }

        lane.Game.Run(0.5);
        // The armour keeps what it caught: nothing may come back before throwProjectilesStored is
        // called.
        Assert.Equal(100f, shooter.healthAmount);

        // He turned his back meanwhile.
        bearer.Transform.Rotation = Rotation.AngleAxis(180f, Vector3.UnitY);
        armour.throwProjectilesStored(Vector3.Zero);
        // The change of owner matters, because a shot spares its owner: if the shooter still owned
        // it, it would pass him without harm on its way back.
        Assert.Equal(bearer.Object, caught.currentProjectileInfo.owner);
        Assert.True(caught.bulletMesh!.IsActive);
        lane.Game.Run(1);
        Assert.Equal((90f, 100f), (shooter.healthAmount, bearer.healthAmount));
    }

    [Fact]
    public void AStuckSpearGoesWithWhatItHitAndFallsWhenThatDies()
    {
        // The hit takes 10 of the 15 and leaves 5, just what takeHealth removes below to kill the
        // target.
        health target = lane.Target(5f, hitPoints: 15f);
        projectileInfo shot = ShotLane.Shot();
        (shot.adhereToSurface, shot.impactDisableTimer) = (true, 60f);
        projectileSystem stuck = lane.Fire(shot);
        lane.Game.Run(0.3);
        target.Transform.Position += new Vector3(2f, 0f, 0f);
        // No frame has run since the target was moved, so the spear must hang on its transform and
        // not catch up later.
        Assert.Equal(2f, stuck.Transform.Position.X, 1e-3f);
        target.takeHealth(5f);
        lane.Game.Frames(2);
        // The disable timer is 60 s, so it is the target's death that removes the spear here, not
        // time.
        Assert.False(stuck.IsAlive());
    }

    /// <summary>
    /// xUnit calls this after each case, also after one that failed.
    /// </summary>
    public void Dispose() => lane.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhomNothingHurtsDoesNotBleed(bool isInvincible)
    {
        health target = lane.Target(8f);
        // The target is given the surface named Flesh, so a hit that hurts throws up particles.
        target.impactDecalIndex = lane.Scene.Find<decalManager>()!.impactListInfo.FindIndex(static surface => surface.name == "Flesh");
        target.setInvincibleState(isInvincible);
        lane.Fire(ShotLane.Shot());
        lane.Game.Run(0.2);
        List<ParticleSystem> puffs = [];
        // The parent object may be missing when nothing was left behind. The list then stays
        // empty, which is what the invincible case expects.
        lane.Scene.FindObject("Decal Parent")?.GetInChildren(puffs);
        Assert.Equal(!isInvincible, puffs.Exists(static puff => puff.ParticleCount > 0));
    }

    /// <summary>On a slow machine its time would be over a frame before it goes off.</summary>
    [Theory]
    [InlineData(10)]
    [InlineData(15)]
    [InlineData(240)]
    public void ADelayedExplosionComesAtAnyFrameRate(int framesASecond)
    {
        // The length of a frame is set before the shot. 0.48 s is no whole number of frames at any
        // of the three rates, so the explosion falls due between two frames each time.
        lane.Game.FrameLength = 1.0 / framesASecond;
        health near = lane.Target(8f);
        projectileInfo shot = ShotLane.Shot(speed: 20f, damage: 0f);
        (shot.isExplosive, shot.useExplosionDelay, shot.explosionDelay,
            shot.explosionRadius, shot.explosionDamage) = (true, true, 0.48f, 4f, 30f);
        projectileSystem charge = lane.Fire(shot);
        lane.Game.Run(3);
        Assert.Equal((70f, false), (near.healthAmount, charge.IsAlive()));
    }
}
