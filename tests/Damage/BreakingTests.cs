/*
 * Blows up barrels, drops crates and destroys other things, then checks who is hurt, what flies
 * and what is left. Most tests load the room "explosions" and let it run briefly before they act;
 * the rest build a small scene for one question. A blast there takes 30 from a health of 100, so
 * 70 means hit once and 100 means spared or out of reach. Each test has a game of its own, so they
 * share no state and may run in any order.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The room "explosions".</summary>
public sealed class BreakingTests
{
    [Fact]
    public void ABarrelHurtsAllWithinReachOnceAndThrowsWhatIsLoose()
    {
        using var game = TestGame.Load("explosions");
        game.Run(0.5);
        float before = Vector3.Distance(game["Loose 1"].Transform.Position, default);
        game.Get<explosiveBarrel>("Barrel").explodeBarrel();
        // The second call must do nothing. If it counted, those within reach would be down to 40,
        // and the barrel would have two sets of pieces.
        game.Get<explosiveBarrel>("Barrel").explodeBarrel();
        // Read before another frame runs: the damage is dealt within the call itself.
        Assert.Equal(
            (70f, 70f, 100f),
            (game.Get<health>("At 2").healthAmount, game.Get<health>("At 4").healthAmount, game.Get<health>("At 6").healthAmount));
        Assert.Single(game["Barrel"].Transform.ChildList, static child => child.Name == "barrel-pieces");
        game.Run(0.6);
        Assert.True(Vector3.Distance(game["Loose 1"].Transform.Position, default) > before + 0.5f);

        // With the 0.6 before, the barrel has had 8.8 seconds to vanish.
        game.Run(8.2);
        Assert.Null(game.Scene.FindPath("Barrel"));
    }

    /// <summary>What rises as one comes down as a barrel again.</summary>
    [Fact]
    public void ThePiecesOfABarrelLieApart()
    {
        using var game = TestGame.Load("explosions");
        game.Run(0.5);
        game.Get<explosiveBarrel>("Barrel").explodeBarrel();
        game.Run(2);
        List<MeshRenderer> shards = [];
        game["Barrel/barrel-pieces"].GetInChildren(shards);
        shards.RemoveAll(static part => !part.Name.StartsWith("Shard", StringComparison.Ordinal));
        Assert.Equal(5, shards.Count);
        // Pairs each shard with the four others, which gives 20 distances. Each pair comes twice,
        // but that changes neither the least nor the greatest.
        IEnumerable<float> gaps = shards.SelectMany(one => shards.Where(other => other != one),
            static (one, other) => Vector3.Distance(one.Transform.Position, other.Transform.Position));
        // The least gap shows that no two lie on one another, the greatest that the heap as a
        // whole has spread.
        Assert.True(gaps.Min() > 0.6f && gaps.Max() > 2f, $"{gaps.Min():0.00} to {gaps.Max():0.00} m");
    }

    [Fact]
    public void WhomABlastKillsItThrowsAway()
    {
        using var game = TestGame.Load("explosions");
        game.Run(0.5);
        // Ten times their health, so that both surely die of it.
        game.Get<explosiveBarrel>("Barrel").explosionDamage = 1000f;
        game.Get<explosiveBarrel>("Barrel").explodeBarrel();
        game.Run(1.5);
        ragdollActivator left = game.Get<ragdollActivator>("At 2"), right = game.Get<ragdollActivator>("At 4");
        Assert.Equal((ragdollActivator.healthState.dead, ragdollActivator.healthState.dead), (left.playerState, right.playerState));
        // The two ranges lie on opposite sides of zero, so a blast that threw both the same way
        // would fail.
        Assert.InRange(left.getRootMotion()!.Position.X, -7f, -3f);
        Assert.InRange(right.getRootMotion()!.Position.X, 4.2f, 8f);
    }

    /// <summary>The foot that sets a barrel off is that of its owner, who is spared.</summary>
    [Fact]
    public void WhoeverKicksABarrelOnceIsntHurtByIt()
    {
        using var game = TestGame.Load("explosions");
        game.Run(0.5);
        SceneObject player = game["Game/Players/Player 1/Character"];
        // Close enough for a foot to reach the barrel.
        player.Transform.SetPose(new Vector3(0f, 0f, -0.85f), Quaternion.Identity);
        // One point is left, so a single kick is enough to set it off.
        game.Get<health>("Barrel").healthAmount = 1f;
        game.Run(0.3);
        player.Get<closeCombatSystem>()!.kick();
        game.RunUntil(() => game.Get<explosiveBarrel>("Barrel").exploded, atMost: 1);
        // The 70 shows that the blast did its harm; without it, his 100 would prove nothing.
        Assert.Equal((100f, 70f), (player.Get<health>()!.healthAmount, game.Get<health>("At 2").healthAmount));
    }

    /// <summary>What is left of a barrel still burns for seconds, but nobody sees the barrel any more.</summary>
    [Fact]
    public void ItsHolesGoWithTheBarrel()
    {
        using var game = TestGame.Load("explosions");
        game.Run(0.5);
        SceneObject barrel = game["Barrel"], shot = game.Scene.Create("Shot", new Vector3(0f, 0.5f, -0.3f));
        // Makes the hole directly, without a shot being fired: the object "Shot" only lends its
        // place, just in front of the barrel.
        Assert.True(decalManager.setImpactDecal(decalManager.checkIfHasDecalImpact(barrel), shot, barrel, 1f, LayerMask.Everything));
        Marks holes = game["Decal Parent"].GetInChildren<Marks>()!;
        Assert.Equal(1, holes.Count);
        barrel.Get<explosiveBarrel>()!.explodeBarrel();
        // No frame has run since the blast, so the holes must go within the call.
        Assert.Equal(0, holes.Count);
        // The barrel object still exists, so its own end can't be what removed the holes.
        Assert.True(barrel.IsAlive());
    }

    [Fact]
    public void ACrateBreaksOnlyWhenItFallsFar()
    {
        using var game = TestGame.Load("explosions");
        game.Run(2);
        Assert.False(game.Get<crate>("Low").broken);
        Assert.True(game.Get<crate>("High").broken);
        Assert.True(game.Get<health>("High").dead);
    }

    [Theory]
    [InlineData(0f, false)]
    [InlineData(2f, true)]
    public void ACrateThatSlidesFromOneFloorOntoTheNextStaysWhole(float wall, bool breaks)
    {
        // Two floors with their tops at 0 meet at x = 0, and the crate starts a metre before the
        // seam. The wall's top lies at 1.5 × wall - 1: for 0 that is -1, hidden below the floor,
        // and for 2 it is 2, right in the way.
        using var game = TestGame.FromObjects($$"""
            { "template": "breakable-crate", "name": "Crate", "position": [-1, 0, 0] },
            { "position": [-2.5, -0.5, 0], "BoxCollider": { "size": [5, 1, 5] } },
            { "position": [2.5, -0.5, 0], "BoxCollider": { "size": [5, 1, 5] } },
            { "position": [1, {{wall - 1.5f}}, 0], "BoxCollider": { "size": [0.4, {{wall + 1f}}, 5] } },
            """);
        crate thing = game.Get<crate>("Crate");
        game.Run(0.5);
        // Fast enough to cross the seam and reach the wall at x = 0.8 well within the second that
        // follows.
        game.Get<Rigidbody>("Crate").Velocity = Vector3.UnitX * 8f;
        game.Run(1);
        Assert.Equal(breaks, thing.broken);
    }

    [Fact]
    public void WhoeverThrewItIsSparedAndABarrelWithoutPiecesGoesToo()
    {
        using var game = TestGame.Load("explosions");
        game.Run(0.5);
        explosiveBarrel barrel = game.Get<explosiveBarrel>("Barrel");
        // "At 2" loses 30 in the other tests, so his full health below comes from being the owner.
        barrel.setExplosiveBarrelOwner(game["At 2"]);
        barrel.breakInPieces = false;
        // Sets it off by way of its health, as a hit would, and not by calling explodeBarrel.
        game.Get<health>("Barrel").takeHealth(50f);
        Assert.True(barrel.exploded);
        Assert.Equal((100f, 70f), (game.Get<health>("At 2").healthAmount, game.Get<health>("At 4").healthAmount));
        // Without pieces the barrel itself must be gone after 3.2 seconds.
        game.Run(3.2);
        Assert.False(barrel.IsAlive());
    }

    [Fact]
    public void ABarrelThrownAtAWallHurtsBothBesideItButNotTheThrower()
    {
        using var game = TestGame.Load("explosions");
        game.Run(0.5);
        SceneObject thrower = game["Game/Players/Player 1/Character"];
        thrower.Transform.Position = new Vector3(-7f, 0f, -7.9f);
        game.Run(0.2);
        game.Tap(KeyCode.E);
        game.RunUntil(() => game.Get<explosiveBarrel>("Thrown").exploded, atMost: 2);
        // Shows that he was still near when it went off, so distance alone doesn't account for his
        // full health.
        Assert.InRange(Vector3.Distance(thrower.Transform.Position, game["Thrown"].Transform.Position), 0f, 5f);
        Assert.Equal(
            (70f, 70f, 100f),
            (game.Get<health>("Left of the Wall").healthAmount,
                game.Get<health>("Right of the Wall").healthAmount, thrower.Get<health>()!.healthAmount));
    }

    /// <summary>As anything else that a shot with such a force meets.</summary>
    [Fact]
    public void AShotThatPushesMovesABarrel()
    {
        using var game = TestGame.Load("explosions");
        game.Run(0.5);
        SceneObject barrel = game["Barrel"];
        applyDamage.pushAnyCharacter(barrel, 3f, 3f, Vector3.UnitX);
        // The push shows in the velocity only after the physics has stepped.
        game.Frames(2);
        Assert.InRange(barrel.Get<Rigidbody>()!.Velocity.X, 1f, 4f);
    }

    /// <summary>What is left of it fell out of the world, and its sound with it.</summary>
    [Fact]
    public void ABarrelMayExplodeInTheMomentInWhichItIsMade()
    {
        using var game = TestGame.Load("explosions");
        SceneObject barrel = game.Scene.Copy(
            game.Scene.Templates.Find("explosive-barrel")!, new Vector3(0f, 3f, -30f), Quaternion.Identity);
        // No frame has run since the copy was made, so the barrel has to explode before its first
        // update.
        barrel.Get<explosiveBarrel>()!.explodeBarrel();
        game.Run(1);
        // A second of free fall would have taken it almost 5 m down, so the exploded barrel must
        // no longer fall.
        Assert.Equal(3f, barrel.Transform.Position.Y);
    }

    /// <summary>Wherever the last step before that ends.</summary>
    [Theory]
    [InlineData(0f, 0f)]
    [InlineData(0.07f, 0f)]
    [InlineData(0.15f, 0f)]
    [InlineData(0f, -0.8f)]
    [InlineData(0.1f, -0.8f)]
    public void AThrownBarrelExplodesWhereverItStrikes(float farther, float down)
    {
        using var game = TestGame.Load("empty");
        // The near side of this wall is at z = 3.85. At 11 m/s a barrel covers about 0.22 m in a
        // step of 0.02 s, so the small shifts of the start move the point within a step at which
        // it strikes.
        game.Scene.Wall(new Vector3(0f, 1f, 4f), new Vector3(6f, 6f, 0.3f));
        game.Scene.Wall(new Vector3(0f, -0.5f, 0f), new Vector3(20f, 1f, 20f));
        SceneObject barrel = game.Scene.Copy(
            game.Scene.Templates.Find("explosive-barrel")!, new Vector3(0f, 1.2f, -farther), Quaternion.Identity);
        game.Frames(1);
        barrel.Add<launchedObjects>();
        // Normalized first, so that the speed is 11 either way. With -0.8 it sinks at almost 7 m/s
        // and meets the floor before the wall.
        barrel.Get<Rigidbody>()!.Velocity = new Vector3(0f, down, 1f).Normalized() * 11f;
        game.Run(0.8);
        Assert.True(barrel.Get<explosiveBarrel>()!.exploded);
    }

    [Fact]
    public void ADestroyedThingFallsApartAndFades()
    {
        using var game = TestGame.FromText("""
            {
              "objects": [
                { "name": "Statue", "health": { "healthAmount": 5, "deadFuncionCall": [".", "destroyableObject.destroyObject"] },
                  "destroyableObject": { "timeToFadePieces": 1 },
                  "children": [
                    { "name": "Foot", "solid": {} }, { "name": "Head", "position": [0, 2, 0], "solid": {} },
                    { "name": "Hidden", "position": [0, 5, 0], "BoxCollider": {} } ] },
              ],
            }
            """, ("project.json", """{ "levels": [], "layers": ["Default", "Ignore Rays", "Scanner"], "tags": ["Untagged"] }"""));
        game.Run(0.1);
        // Nine points against a health of 5: the death calls destroyObject through
        // deadFuncionCall, and nothing here calls it directly.
        applyDamage.checkHealth(null, game["Statue"], 9f, default, default, null, damageConstant: true, searchClosestWeakSpot: false);
        game.Run(0.5);
        // The head has "solid" and becomes a loose body; the part that has only a collider gets it
        // switched off instead.
        Assert.NotNull(game["Statue/Head"].Get<Rigidbody>());
        Assert.False(game.Get<BoxCollider>("Statue/Hidden").Enabled);
        // It started at a height of 2 and must have moved from there, so the new body really
        // falls.
        Assert.NotEqual(2f, game["Statue/Head"].Transform.Position.Y, 0.1f);
        game.Run(5.8);
        Assert.Null(game.Scene.FindPath("Statue"));
    }

    [Fact]
    public void WhatIsDestroyedInSomebodysHandsLeavesThemFree()
    {
        using TestGame game = TestGame.Load("carrying");
        game.Run(0.3);
        destroyableObject crate = game["Crate"].Add<destroyableObject>();
        grabObjects hands = game.Get<grabObjects>("Game/Players/Player 1/Character");
        game.Tap(KeyCode.G);
        // He must hold it first, or the last check would pass with hands that were never full.
        game.RunUntil(() => hands.grabbed, atMost: 2);
        crate.destroyObject();
        game.Frames(2);
        Assert.False(hands.grabbed);
    }

    /// <summary>Also while he lies on the ground, where his limbs are all that can be hit.</summary>
    [Fact]
    public void HisOwnBarrelDoesNotHurtWhoHasFallen()
    {
        using var game = TestGame.Load("explosions");
        game.Run(0.5);
        SceneObject player = game["Game/Players/Player 1/Character"];
        player.Get<ragdollActivator>()!.pushCharacter(new Vector3(0f, 0f, 0.1f));
        game.Run(1);
        // Read only now, as the fall itself may have cost him something.
        float before = player.Get<health>()!.healthAmount;
        explosiveBarrel barrel = game.Get<explosiveBarrel>("Barrel");
        // Well within reach of the blast, so that only being its owner can spare him.
        barrel.Transform.Position = player.Transform.Position + new Vector3(1f, 0.5f, 0f);
        barrel.setExplosiveBarrelOwner(player);
        barrel.explodeBarrel();
        Assert.Equal(before, player.Get<health>()!.healthAmount);
    }

    [Fact]
    public void APaneAsThinAsPaperShattersToo()
    {
        using TestGame game = TestGame.Load("empty");
        SceneObject window = game.Scene.Create("Window", new Vector3(0f, 1f, 0f));
        MeshRenderer pane = game.Scene.Create("Pane", window.Transform).Add<MeshRenderer>();
        // The three corners have z = 0, so the mesh has no depth from which to size a collider.
        pane.Mesh = new Mesh { Vertices = [new(-0.5f, -0.5f, 0f), new(0.5f, -0.5f, 0f), new(0f, 0.5f, 0f)], Triangles = [0, 1, 2] };
        destroyableObject glass = window.Add<destroyableObject>();
        game.Frames(1);
        glass.destroyObject();
        // The collider must get some thickness, but not so much that the pane becomes a block.
        Assert.InRange(pane.Get<BoxCollider>()!.Size.Z, 0.001f, 0.05f);
    }
}
