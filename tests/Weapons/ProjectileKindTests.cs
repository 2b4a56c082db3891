/*
 * Fires projectiles with special effects and follows, over game time, what they do to crates,
 * walls and characters. Simple targets stand in the shared ShotLane, at a distance along z; tests
 * that need whole characters or saved games load a game of their own and dispose of it. A shot is
 * created from a template, then given its projectileInfo, and where needed the layers it may hit.
 * Many checks depend on elapsed seconds, so changing one Run shifts the moments that the later
 * lines of the same test look at.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class ProjectileKindTests : IDisposable
{
    private readonly ShotLane lane = new();

    [Fact]
    public void ADissolvedCrateFadesAndIsGone()
    {
        SceneObject crate = lane.Box(5f, 0.5f);
        // Without gravity the crate stays in the line of fire.
        crate.Add<Rigidbody>(static body => body.UseGravity = false);
        crate.Add<MeshRenderer>();
        projectileSystem shot = lane.Fire(ShotLane.Shot(), "dissolve-shot");
        lane.Game.RunUntil(() => shot.projectileUsed, 1);
        // Counted from the hit: after 0.18 s the crate is more than half dissolved but still
        // there, and 0.1 s later both it and the shot must be gone.
        lane.Game.Run(0.18);
        Assert.InRange(crate.Get<MeshRenderer>()!.Material.Dissolved, 0.5f, 0.9f);
        lane.Game.Run(0.1);
        Assert.False(crate.IsAlive() || shot.IsAlive());
    }

    [Fact]
    public void ADissolvingShotAtAWallVanishes()
    {
        // Unlike the crate it has neither a Rigidbody nor a renderer, so the shot finds nothing to
        // dissolve and only ends itself.
        SceneObject wall = lane.Box(5f, 0.5f);
        projectileSystem shot = lane.Fire(ShotLane.Shot(), "dissolve-shot");
        lane.Game.Run(0.3);
        Assert.True(wall.IsAlive());
        Assert.False(shot.IsAlive());
    }

    [Fact]
    public void WhoeverWalksIntoTheBeamOfAMineIsBurnt()
    {
        // Gives the mine something to stick to, 5 m away.
        lane.Box(5f, 0.5f);
        lane.Fire(ShotLane.Shot(speed: 20f), "laser-mine");
        lane.Game.Run(1);
        // Put there only after the mine has settled, 2 m in front of it and thus in its beam. He
        // must be hurt within a second, but not killed.
        health victim = lane.Target(3f);
        victim.Object.Tag = "Player";
        victim.Object.Add<Rigidbody>(static body => body.UseGravity = false);
        lane.Game.Run(1);
        Assert.InRange(victim.healthAmount, 1f, 95f);
    }

    [Fact]
    public void AMineGoesDarkAfterItsThirdContact()
    {
        lane.Box(5f, 0.5f);
        var mine = (laserMine)lane.Fire(ShotLane.Shot(speed: 20f), "laser-mine");
        // Time alone must not put this mine out; only contacts count.
        lane.Game.Run(5);
        Assert.True(mine.IsAlive());
        for (int contact = 0; contact < 3; contact++)
        {
            // Two limbs of one person.
            mine.increaseNumberOfContacts();
            mine.increaseNumberOfContacts();
            // Two calls at the same moment count as one contact. The 0.8 s that follow are long
            // enough for the next pair to count again.
            Assert.Equal(contact + 1, mine.currentNumberOfContacts);
            lane.Game.Run(0.8);
        }

        // Together with the pause in the loop, 1.3 s after the third contact.
        lane.Game.Run(0.5);
        Assert.False(mine.IsAlive());
    }

    /// <summary>Six seconds: blue for 4.8, and back.</summary>
    [Fact]
    public void ASlowedThingTurnsBlueAndBackAlsoWhenHitTwice()
    {
        health target = lane.Target(5f);
        SceneObject badge = lane.Scene.Create("Badge", target.Transform);
        badge.Add<MeshRenderer>();
        // The badge hangs below the target but is listed as exempt, so it must stay white while
        // the target turns blue.
        target.Object.Add<slowObject>(marker => marker.useMeshesToIgnore = true).meshesToIgnore.Add(badge.Transform);
        playerWeaponSystem slowed = target.Object.Add<playerWeaponSystem>();
        target.Object.Add<MeshRenderer>();
        lane.Fire(ShotLane.Shot(), "slow-shot");
        lane.Game.Run(3);
        // Hit again after 3 s, which has to start the six seconds anew instead of adding a second
        // effect.
        lane.Fire(ShotLane.Shot(), "slow-shot");
        lane.Game.Run(2);
        Assert.Equal((0.2f, new Colour(0f, 0f, 1f)), (slowed.weaponSpeed, target.Get<MeshRenderer>()!.Material.Colour));
        Assert.Equal(Colour.White, badge.Get<MeshRenderer>()!.Material.Colour);
        // Now 7.7 s after the first shot, when that one alone would have run out, but 4.7 s after
        // the second: still slow.
        lane.Game.Run(2.7);
        Assert.Equal(0.2f, slowed.weaponSpeed);
        // 6.3 s after the second shot, speed and colour are back and the component that did the
        // colouring is gone.
        lane.Game.Run(1.6);
        Assert.Equal((1f, Colour.White), (slowed.weaponSpeed, target.Get<MeshRenderer>()!.Material.Colour));
        Assert.Null(target.Get<slowObjectsColor>());
    }

    [Fact]
    public void ABlackHoleGathersHoldsHurtsAndThrowsOut()
    {
        List<health> crates = [];
        for (int i = 0; i < 5; i++)
        {
            // The crates stand at x = -8, -4, 0, 4 and 8. With 1000 hit points they outlast the
            // damage, of which 50 to 150 is expected by the seventh second.
            health crate = lane.Target(20f, hitPoints: 1000f, x: -8f + (4f * i));
            crate.Object.Tag = "box";
            crate.Object.Add<Rigidbody>(static body => body.UseGravity = false);
            crates.Add(crate);
        }

        projectileSystem hole = lane.Fire(ShotLane.Shot(speed: 8f), "black-hole");
        lane.Game.Run(7);
        // Kept as a value, since the hole is gone when the distance is measured again.
        Vector3 centre = hole.Transform.Position;
        Assert.All(crates, crate => Assert.InRange(Vector3.Distance(crate.Transform.Position, centre), 0f, 4.2f));
        Assert.All(crates, static crate => Assert.InRange(crate.healthAmount, 850f, 950f));
        lane.Game.Run(3.2);
        // After 10.2 s in all the hole has ended, and what it held within 4.2 m must have been
        // thrown more than 5 m from its centre.
        Assert.False(hole.IsAlive());
        Assert.All(crates, crate => Assert.True(Vector3.Distance(crate.Transform.Position, centre) > 5f));
    }

    /// <summary>There is one hole at a time, and nobody stays frozen by the one before.</summary>
    [Fact]
    public void ASecondBlackHoleFreesWhatTheFirstOneHeld()
    {
        SceneObject held = lane.Box(20f, 0.5f);
        held.Tag = "box";
        held.Add<Rigidbody>(static body => body.UseGravity = false);
        frozenMind mind = held.Add<frozenMind>();
        projectileSystem first = lane.Fire(ShotLane.Shot(), "black-hole");
        lane.Game.Run(2);
        Assert.True(mind.isPaused);
        // Fired 60 m to the side, so that the new hole doesn't catch the same crate and pause it
        // again.
        lane.Fire(ShotLane.Shot(), "black-hole", x: 60f);
        lane.Game.Frames(2);
        // The first hole is only about two seconds old and wouldn't end by itself yet, so it must
        // be the second that ends it and wakes the crate.
        Assert.False(mind.isPaused || first.IsAlive());
    }

    /// <summary>As two barrels fire them.</summary>
    [Fact]
    public void OfTwoBlackHolesInOneShotOneIsLeft()
    {
        // Both exist before a frame is run. Exactly one must survive; which one is left open.
        projectileSystem[] holes =
            [lane.Fire(ShotLane.Shot(), "black-hole"), lane.Fire(ShotLane.Shot(), "black-hole", x: 2f)];
        lane.Game.Frames(2);
        Assert.Single(holes, static hole => hole.IsAlive());
    }

    /// <summary>Whoever hangs in it does nothing, and comes down by his own weight.</summary>
    [Fact]
    public void WhoHangsInABlackHoleLiesUntilItLetsHimGo()
    {
        using TestGame game = TestGame.Load("shooting-range");
        game.Run(0.5);
        ragdollActivator dummy = game.Get<ragdollActivator>("Sturdy 1");
        Vector3 place = dummy.Transform.Position;
        // Measured before the hole touches him, to compare with the same fall afterwards.
        float usual = fall();
        projectileSystem hole =
            projectileSystem.create(game.Scene.Templates.Find("black-hole")!, place + new Vector3(0f, 2f, -9f), Quaternion.Identity)!;
        projectileInfo shot = ShotLane.Shot(speed: 8f);
        shot.owner = game["Game/Players/Player 1/Character"];
        hole.setProjectileInfo(shot);
        game.RunUntil(() => dummy.playerState == ragdollActivator.healthState.fallen, 4);
        // Looks at each frame until the hole is gone. He may be on his feet only in its last half
        // second.
        while (hole.IsAlive())
        {
            Assert.True(dummy.playerState == ragdollActivator.healthState.fallen || hole.Get<blackHoleProjectile>()!.blackHoleTimer < 0.5f,
                "gets up in the hole");
            game.Frames(1);
        }

        game.RunUntil(() => dummy.playerState == ragdollActivator.healthState.alive, 15);
        // Equal within 0.5 m/s: his gravity is what it was before the hole.
        Assert.Equal(usual, fall(), 0.5f);

        // Lifts him 8 m, reads his vertical speed after half a second of falling, then gives him 3
        // s to land, so that the next step finds him on the ground.
        float fall()
        {
            dummy.Transform.Position += Vector3.UnitY * 8f;
            game.Run(0.5);
            float speed = dummy.Get<Rigidbody>()!.Velocity.Y;
            game.Run(3);
            return speed;
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ASpearTakesWhomItKillsAlongAndPinsTheBodyToTheWall(bool isShip)
    {
        using TestGame game = TestGame.Load("shooting-range");
        game.Run(0.5);
        ragdollActivator dummy = game.Get<ragdollActivator>("Dummy 1");
        // A trigger in the spear's path, before the wall. Spear and body have to pass it and not
        // stop there.
        game.Scene.Create("Zone", new Vector3(3f, 1f, 10.5f))
            .Add<BoxCollider>(static zone => (zone.IsTrigger, zone.Size) = (true, new Vector3(4f, 4f, 0.4f)));
        SceneObject wall = game.Scene.Create("Wall", new Vector3(3f, 1f, 13f));
        wall.Add<BoxCollider>(static box => box.Size = new Vector3(4f, 4f, 0.4f));
        if (isShip)
        {
            // A kinematic body makes the wall a thing that can move, as a ship is.
            wall.Add<Rigidbody>(static body => body.IsKinematic = true);
        }

        projectileSystem spear =
            projectileSystem.create(game.Scene.Templates.Find("spear")!, new Vector3(3f, 1.2f, 8.2f), Quaternion.Identity)!;
        spear.setProjectileInfo(ShotLane.Shot());
        spear.setTargetToDamageLayer(LayerMask.Of(0) | LayerMask.Of(dummy.Object.Layer));
        game.Run(2);
        Assert.True(applyDamage.checkIfDead(dummy.Object));
        // The wall's near face is at z = 12.8, so the body hangs right before it, and the next
        // line wants it near the spear's height of 1.2 instead of on the floor.
        Assert.InRange(dummy.getRootMotion()!.Position.Z, 11.5f, 12.8f);
        Assert.InRange(dummy.getRootMotion()!.Position.Y, 0.7f, 1.4f);
        float before = dummy.getRootMotion()!.Position.X;
        // Moves the wall 1 m sideways. The body has to follow a wall with a Rigidbody by that
        // metre, and stay where it is on one without.
        wall.Transform.Position += Vector3.UnitX;
        game.Frames(3);
        Assert.Equal(isShip ? 1f : 0f, dummy.getRootMotion()!.Position.X - before, 0.1f);
    }

    /// <summary>It goes through the dead, and stays in the limb of whom it hits next.</summary>
    [Fact]
    public void AThrownBladeStaysInTheLimbItHits()
    {
        using TestGame game = TestGame.Load("shooting-range");
        game.Run(0.5);
        // Killed beforehand, so that the blade meets a dead body on its way to the living one.
        applyDamage.killCharacter(game["Dummy 3"], game["Dummy 3"], Vector3.UnitZ, Vector3.Zero, null, damageConstant: true);
        projectileSystem blade =
            projectileSystem.create(game.Scene.Templates.Find("thrown-blade")!, new Vector3(3f, 1.2f, 5.2f), Quaternion.Identity)!;
        // As all weapons, past the zones in which one can do something with a body.
        projectileInfo shot = ShotLane.Shot();
        shot.targetToDamageLayer = ~LayerMask.Of(game.Scene.Project.FindLayer("Ignore Rays")!.Value);
        blade.setProjectileInfo(shot);
        health target = game.Get<health>("Dummy 2");
        game.RunUntil(() => blade.projectileUsed, 1);
        Assert.InRange(target.healthAmount, 1f, 99f);
        // The blade must hang on a part that takes damage for the character, not on the
        // character's root.
        Assert.NotNull(blade.Transform.Parent!.Object.Get<characterDamageReceiver>());
        Vector3 place = blade.Transform.Position;
        // Moving the target shows that the blade is carried along and doesn't stay behind in the
        // air.
        target.Transform.Position += Vector3.UnitX;
        game.Frames(2);
        Assert.Equal(1f, blade.Transform.Position.X - place.X, 0.1f);
    }

    public void Dispose() => lane.Dispose();

    public sealed class frozenMind : Component
    {
        [NotLevelData] public bool isPaused { get; private set; }

        /// <summary>
        /// No test calls this. The black hole has to, once to pause and once to release, and
        /// isPaused keeps the last state it gave.
        /// </summary>
        public void pauseAI(bool state) => isPaused = state;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhomASpearPinnedToAWallComesBackWithHisBody(bool elsewhere)
    {
        using TestGame game = TestGame.Load("on-foot");
        game.Run(0.5);
        playerController player = game.Scene.Find<playerController>()!;
        ragdollActivator body = player.Get<ragdollActivator>()!;
        // The parent of the hips is remembered, because the spear takes them out of the skeleton
        // and they have to return to the same place.
        Transform hips = body.getRootMotion()!, skeleton = hips.Parent!;
        game.Scene.Create("Wall", player.Transform.Position + new Vector3(0f, 1f, 4f))
            .Add<BoxCollider>(static box => box.Size = new Vector3(4f, 4f, 0.4f));
        projectileSystem spear = Fire(game, player, "spear");
        game.Run(3);
        Assert.True(applyDamage.checkIfDead(player.Object));
        Assert.Same(spear.Transform, hips.Parent);
        // Two ways back to life: getting up and being moved elsewhere, or returning to the last
        // checkpoint. Each has to take the hips off the spear.
        if (elsewhere)
        {
            body.quickGetUp();
            player.Transform.Position = new Vector3(0f, 0f, -10f);
        }
        else
        {
            body.checkLastCheckpoint();
        }

        game.RunUntil(() => player.canMove && body.canMove, 8);
        game.Run(1);
        Assert.Same(skeleton, hips.Parent);
        // The hips are again at their height above his feet; if they had stayed at the wall, the
        // distance would be larger.
        Assert.InRange(Vector3.Distance(hips.Position, player.Transform.Position), 0.7f, 1.2f);
        Assert.False(spear.IsAlive());
    }

    [Fact]
    public void NothingOfTheRemovedStaysOnTheWall()
    {
        using TestGame game = TestGame.Load("shooting-range");
        game.Run(0.5);
        ragdollActivator dummy = game.Get<ragdollActivator>("Dummy 1");
        Transform hips = dummy.getRootMotion()!;
        projectileSystem spear = Fire(game, dummy.Get<playerController>()!, "spear");
        game.Run(1);
        // The hips now hang on the spear, outside the dummy's own hierarchy. Destroying the dummy
        // therefore doesn't take them along by itself, and they need to be removed separately.
        Assert.Same(spear.Transform, hips.Parent);
        dummy.Object.Destroy();
        game.Run(0.1);
        Assert.False(hips.IsAlive() || spear.IsAlive());
    }

    /// <summary>He has died, with all that belongs to it, and is to be seen again when he goes on.</summary>
    [Fact]
    public void ADissolvedPlayerGoesOn()
    {
        using TestGame game = TestGame.Load("on-foot");
        game.Run(0.5);
        playerController player = game.Scene.Find<playerController>()!;
        Renderer look = player.Object.GetInChildren<SkinnedRenderer>()!;
        // Remembered, as dissolving puts another shader on the material, and the old one has to
        // return when he goes on.
        Shader before = look.Material.Shader;
        Fire(game, player, "dissolve-shot");
        game.RunUntil(() => game["Game/Players/Player 1/HUD/Death Screen"].IsActive, 8);
        Assert.Equal(Shader.Dissolve, look.Material.Shader);
        Hand.Click(game, "Game/Players/Player 1/HUD/Death Screen/Panel/Go On");
        game.RunUntil(() => player.canMove, 8);
        game.Run(0.1);
        Assert.Equal(before, look.Material.Shader);
        // Nothing of the effect may remain, or it could go on working on the player who has come
        // back.
        Assert.Null(game.Scene.Find<dissolveProjectile>());
    }

    [Fact]
    public void ADissolvedGuardLeavesHisFriendsBehind()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "grid-floor" }, { "template": "game" },
            { "name": "Watch", "children": [{ "template": "guard", "name": "First" }, { "template": "guard", "name": "Second", "position": [4, 0, 0] }] }
            """);
        game.Run(0.3);
        // Both guards are children of "Watch". Only the one who was hit may vanish, not their
        // common parent, which would take the second along.
        Fire(game, game.Get<playerController>("Watch/First"), "dissolve-shot");
        game.RunUntil(() => game.Scene.FindPath("Watch/First") == null, 3);
        Assert.NotNull(game.Scene.FindPath("Watch/Second"));
    }

    /// <summary>Though it should fall only a while later, when he is gone.</summary>
    [Fact]
    public void ADissolvedGuardDropsWhatHeHad()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "grid-floor" }, { "template": "game" },
            {
              "template": "guard", "name": "Guard",
              "health": { "deadFuncionCall": { "+": [".", "dropPickUpSystem.createDropPickUpObjects"] } },
              "dropPickUpSystem": {
                "dropDelay": 2, "dropPickUpList": [{ "typeIndex": 0, "dropPickUpTypeList": [{ "nameIndex": 3, "amount": 1, "quantity": 12 }] }],
              },
            }
            """);
        game.Run(0.3);
        // Other pickups may lie in the scene, so only the difference counts. Unlike a search of
        // the roots, FindAll isn't given any place to look in.
        int before = Count();
        Fire(game, game.Get<playerController>("Guard"), "dissolve-shot");
        game.RunUntil(() => game.Scene.FindPath("Guard") == null, 3);
        // The drop is set to wait 2 s after death, but it must be there 0.1 s after the guard has
        // gone: his removal can't be allowed to cancel it.
        game.Run(0.1);
        Assert.Equal(before + 1, Count());

        int Count()
        {
            List<pickUpObject> found = [];
            game.Scene.FindAll(found);
            return found.Count;
        }
    }

    /// <summary>A level placed it there: nobody fired it.</summary>
    [Fact]
    public void AMineOfTheLevelStaysWhereItIsAndBurns()
    {
        // Copied straight from the template, with no setProjectileInfo, and turned by -90 degrees
        // about x. It must neither fly off nor move at all, hence the exact comparison of
        // positions.
        SceneObject mine = lane.Game.Scene.Copy(lane.Game.Scene.Templates.Find("laser-mine")!, new Vector3(0f, 1f, 5f),
            Rotation.AngleAxis(-90f, Vector3.UnitX));
        lane.Game.Run(3);
        Assert.Equal(new Vector3(0f, 1f, 5f), mine.Transform.Position);
        health victim = lane.Target(3f);
        victim.Object.Tag = "Player";
        victim.Object.Add<Rigidbody>(static body => body.UseGravity = false);
        lane.Game.Run(1);
        Assert.InRange(victim.healthAmount, 1f, 95f);
    }

    /// <summary>It has six seconds, however often somebody saves meanwhile.</summary>
    [Fact]
    public void AMineThatGoesOutInTimeDoesSoInALoadedGame()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "grid-floor" }, { "template": "game" },
            { "template": "laser-mine", "name": "Mine", "position": [9, 1, 5], "laserMine": { "disableByTime": true, "timeToDisable": 6 } }
            """);
        // Two rounds of 2 s make 4 s, and 1.5 s more make 5.5: the mine is still there. At 6.5 s
        // it is gone. If loading began the time anew, only 2.5 s would have passed by then and it
        // would still stand.
        for (int i = 0; i < 2; i++)
        {
            game.Run(2);
            game.SaveAndLoad();
        }

        game.Run(1.5);
        Assert.NotNull(game.Scene.FindPath("Mine"));
        game.Run(1);
        Assert.Null(game.Scene.FindPath("Mine"));
    }

    /// <summary>From right before a character's chest.</summary>
    private static projectileSystem Fire(TestGame game, playerController target, string template)
    {
        // Starts 1.2 m above his feet and 0.9 m before him on the negative z side; without
        // rotation it flies along positive z, into him. The layers are set after the info, which
        // carries a mask of its own, and are limited to layer 0 and the target's layer.
        projectileSystem shot = projectileSystem.create(
            game.Scene.Templates.Find(template)!, target.Transform.Position + new Vector3(0f, 1.2f, -0.9f), Quaternion.Identity)!;
        shot.setProjectileInfo(ShotLane.Shot());
        shot.setTargetToDamageLayer(LayerMask.Of(0) | LayerMask.Of(target.Object.Layer));
        return shot;
    }

    /// <summary>Nobody would see the body again.</summary>
    [Fact]
    public void ASpearThatMeetsNoWallLetsTheBodyFall()
    {
        using TestGame game = TestGame.Load("shooting-range");
        game.Run(0.5);
        ragdollActivator dummy = game.Get<ragdollActivator>("Dummy 1");
        // So high up that there is no wall within the spear's reach to pin him to.
        dummy.Transform.Position = new Vector3(0f, 200f, 0f);
        game.Frames(1);
        projectileSystem spear = Fire(game, dummy.Get<playerController>()!, "spear");
        game.Run(1);
        Assert.Same(spear.Transform, dummy.getRootMotion()!.Parent);
        // Time for the spear to end by itself. The hips must outlive it, though they were its
        // child, and have fallen more than 10 m.
        game.Run(20);
        Assert.False(spear.IsAlive());
        Assert.True(dummy.getRootMotion().IsAlive());
        Assert.True(dummy.getRootMotion()!.Position.Y < 190f);
    }
}
