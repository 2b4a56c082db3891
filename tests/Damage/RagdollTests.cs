/*
 * Builds ragdolls from human models, or lets characters of a loaded scene fall and die, and checks
 * where their bodies end up. The tests of the builder use the helper Build, which makes a figure
 * without a game around it, and Fall, which steps the physics and looks at the joints after each
 * frame. The others act on a ragdollActivator or a health and then wait, for a fixed time or with
 * RunUntil. The figure of somebody who has fallen moves apart from his own object, so tests look
 * at the hips, the body or the character, whichever the rule is about.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class RagdollTests
{
    [Fact]
    public void AModelGetsElevenBodiesThatShareItsMass()
    {
        using var game = new TestGame();
        ragdollBuilder builder = Build(game, "explorer", Vector3.Zero);
        Assert.Equal(11, builder.bones.Count);
        // Of 80 in all, the pelvis has a fifth, the head a tenth and one thigh 9 %, which is 7.2.
        // The sum gets a tolerance because eleven rounded shares are added.
        Assert.Equal(16f, Mass(builder.pelvis!));
        Assert.Equal(8f, Mass(builder.head!));
        Assert.Equal(7.2f, Mass(builder.leftHips!), 0.001f);
        Assert.Equal(80f, builder.bones.Sum(bone => Mass(bone.boneTransform!)), 0.01f);

        // The forearm reaches to the fingers, the shin to the sole.
        CapsuleCollider forearm = builder.leftElbow!.Get<CapsuleCollider>()!, shin = builder.rightKnee!.Get<CapsuleCollider>()!;
        // A capsule lies along its bone, and in this model that is X for the arm and Y for the
        // leg.
        Assert.Equal((CapsuleDirection.X, CapsuleDirection.Y), (forearm.Direction, shin.Direction));
        Assert.InRange(forearm.Height, 0.3f, 0.5f);
        // The figure stands at height 0, so the lower end of the shin's capsule has to be there
        // too.
        Assert.InRange(shin.Bounds.Min.Y, -0.05f, 0.05f);

        // Building again replaces the first ragdoll.
        Assert.True(builder.createRagdoll());
        var bodies = new List<Rigidbody>();
        builder.Object.GetInChildren(bodies);
        // Eleven and not 22. No frame runs between the calls, so the old bodies must be gone when
        // createRagdoll returns, and the new ones when removeRagdoll does.
        Assert.Equal(11, bodies.Count);
        Assert.True(builder.removeRagdoll());
        Assert.Null(builder.Object.GetInChildren<Rigidbody>());
        Assert.Null(builder.Object.GetInChildren<Collider>());

        static float Mass(Transform bone) => bone.Get<Rigidbody>()!.Mass;
    }

    /// <summary>An event of a level may ask for it at any time.</summary>
    [Fact]
    public void WhoGetsLimbsOnceMoreStaysWhereHeStands()
    {
        using TestGame game = TestGame.Load("jetpack");
        game.Run(0.5);
        Transform hero = game["Game/Players/Player 1/Character"].Transform;
        Vector3 place = hero.Position;
        Assert.True(hero.Object.GetInChildren<ragdollBuilder>()!.createRagdoll());
        game.Run(1);
        // The new limbs appear inside the shape of a living hero. If they pushed against it, he
        // would be moved within this second.
        Assert.InRange(Vector3.Distance(place, hero.Position), 0f, 0.05f);
    }

    /// <summary>He doesn't hang in the air, in the way of whoever comes.</summary>
    [Fact]
    public void WhoDiesInTheMomentHeAppearsFallsDown()
    {
        using TestGame game = TestGame.Load("guard");
        game.Run(0.5);
        SceneObject guard = game.Scene.Copy(game.Scene.Templates.Find("guard")!, new Vector3(0f, 3f, -4f), Quaternion.Identity);
        // Killed before a single frame has run for him, so nothing that he sets up in his first
        // frame can be relied upon.
        guard.Get<health>()!.killByButton();
        // Being ragdolled isn't enough: his own object has to come down from three metres with the
        // body.
        game.RunUntil(() => guard.Transform.Position.Y < 0.5f, 3);
        Assert.Equal(ragdollActivator.ragdollState.ragdolled, guard.Get<ragdollActivator>()!.currentState);
    }

    /// <summary>
    /// Tried first without an animator and then with one that has no human bones. Both times
    /// createRagdoll must say false and leave no body behind.
    /// </summary>
    [Fact]
    public void WhatIsNoHumanIsLeftAlone()
    {
        using var game = new TestGame();
        ragdollBuilder builder = game.Scene.Create("Box").Add<ragdollBuilder>();
        Assert.False(builder.createRagdoll());
        builder.Object.Add<Animator>();
        builder.getAnimator(builder.Get<Animator>());
        Assert.False(builder.createRagdoll());
        Assert.Null(builder.Get<Rigidbody>());
    }

    /// <summary>Dropped from three metres in whatever way, a body comes to lie as a body does.</summary>
    [Fact]
    public void NoLimbStretchesAndKneesBendOneWay()
    {
        using var game = new TestGame();
        game.Scene.Floor();
        var builders = new List<ragdollBuilder>();
        for (int i = 0; i < 12; i++)
        {
            // Twelve figures in rows of four, 3 metres apart, so that none falls on another; i / 4
            // drops the remainder. Number 7 is a guard at x 9, z 3.
            builders.Add(Build(game, i % 2 == 0 ? "explorer" : "guard", new Vector3(i % 4 * 3f, 3f, i / 4 * 3f)));
            // Turned differently about all three axes, so they land on heads, backs and sides. The
            // limbs exist already and turn with the figure.
            builders[^1].Transform.EulerAngles = new Vector3(i * 40f, i * 70f, i * 25f);
        }

        Fall(game, builders, 4);
        // The pelvis of a body that lies is 5 to 40 centimetres up. Below that it has sunk into
        // the floor, above that it sits or is propped up.
        Assert.All(builders, builder => Assert.InRange(builder.pelvis!.Position.Y, 0.05f, 0.4f));
        Assert.All(builders, builder => Assert.InRange(builder.head!.Position.Y, 0f, 0.5f));
    }

    [Fact]
    public void FiguresTumbleDownTheStairs()
    {
        using TestGame game = TestGame.Load("falling-figures");
        game.Frames(1);
        var builders = new List<ragdollBuilder>();
        game.Scene.FindAll(builders);
        Assert.Equal(5, builders.Count);
        Fall(game, builders, 5);
        Assert.All(builders, builder => Assert.InRange(builder.pelvis!.Position.Y, 0.05f, 2f));
        // The scene itself brings the figures up again. The joints are then watched a second time,
        // since being moved could tear them as well.
        game.RunUntil(() => builders.TrueForAll(builder => builder.pelvis!.Position.Y > 3f));
        Fall(game, builders, 3);
    }

    [Fact]
    public void WhoeverFallsToDeathWithoutAGroundGetsTheDeathScreenToo()
    {
        using TestGame game = TestGame.Load("on-foot");
        game.Run(1);
        // With the ground gone the body never comes to lie, so the death screen can't wait for
        // that.
        game["Ground"].SetActive(false);
        game.Get<health>("Game/Players/Player 1/Character").killByButton();
        game.RunUntil(() => game.Get<menuPause>("Game/Players/Player 1/HUD").dead, atMost: 5);
    }

    /// <summary>Feet that had found the ground must not hold on to the hips of whoever falls.</summary>
    [Fact]
    public void WhoeverIsKilledOnHisFeetComesToLieAndGetsTheDeathScreen()
    {
        using TestGame game = TestGame.Load("on-foot");
        // Two seconds on the ground let his feet find it before he is killed. The death screen has
        // to come in spite of that hold.
        game.Run(2);
        game.Get<health>("Game/Players/Player 1/Character").killByButton();
        menuPause menus = game.Get<menuPause>("Game/Players/Player 1/HUD");
        game.RunUntil(() => menus.dead, atMost: 6);
    }

    /// <summary>Where nobody can stand he stays low, and gets out.</summary>
    [Fact]
    public void WhoeverRollsBelowSomethingLowCanWalkOut()
    {
        using TestGame game = TestGame.Load("on-foot");
        game.Run(0.3);
        playerController hero = game.Get<playerController>("Game/Players/Player 1/Character");
        ragdollActivator body = hero.Get<ragdollActivator>()!;
        body.damageToFall();
        game.Run(1);
        SceneObject plate = game.Scene.Create("Plate");
        plate.Add<BoxCollider>().Size = new Vector3(3f, 0.2f, 3f);
        // OnPlane takes away the hero's height, so the plate is measured from y 0: its middle is
        // at 1.81 and its underside at 1.71.
        plate.Transform.Position = hero.Transform.Position.OnPlane(Vector3.UnitY) + new Vector3(0f, 1.81f, 0f);
        // He has to get back from the ragdoll to the animation under the plate, though there isn't
        // room to stand up.
        game.RunUntil(() => hero.canMove && body.currentState == ragdollActivator.ragdollState.animated, 20);
        Vector3 start = hero.Transform.Position;
        game.Hold(4, KeyCode.W);
        // The plate reaches 1.5 metres from its middle, so more than 2 metres of walking brings
        // him out from under it.
        Assert.True(Vector3.Distance(start, hero.Transform.Position) > 2f, $"he is still at {hero.Transform.Position}");
    }

    /// <summary>Of those who strike the ground at 40 metres a second, some are pressed through: they end on it nevertheless.</summary>
    [Fact]
    public void NobodyFallsThroughTheGround()
    {
        using TestGame game = TestGame.Load("guard");
        Meshes.Grid(game.Scene.Create("Hill", new Vector3(0f, 20f, 0f)).Add<MeshCollider>(), 8, 2f);
        SceneObject guard = game.Scene.Copy(game.Scene.Templates.Find("guard")!, new Vector3(0f, 20f, 0f), Quaternion.Identity);
        game.Frames(2);
        guard.Get<health>()!.killByButton();
        game.Run(1);
        // Puts the body under the surface by hand, so that the test doesn't depend on a fall that
        // happens to press it through.
        guard.Get<ragdollActivator>()!.characterBody!.Transform.Position -= new Vector3(0f, 0.8f, 0f);
        game.Run(1.5);
        // The hill's surface is at 20. The guard's own object is checked, so it must have been
        // brought up along with the body.
        Assert.InRange(guard.Transform.Position.Y, 20f, 20.5f);
    }

    /// <summary>Away from whoever struck, and not towards him.</summary>
    [Fact]
    public void TheDeadFallAwayFromTheBlow()
    {
        using TestGame game = TestGame.Load("guard");
        SceneObject[] guards = [game["Guard"],
            game.Scene.Copy(game.Scene.Templates.Find("guard")!, new Vector3(0f, 0f, -6f), Quaternion.Identity)];
        game.Run(0.3);
        // Fetched while both still stand, because the path from a guard to his hips need not hold
        // once he has fallen.
        Transform[] hips = [.. guards.Select(static guard => guard.Find("Figure/Root/Hips")!.Transform)];
        float[] sides = [1f, -1f];
        for (int i = 0; i < 2; i++)
        {
            // The first is struck on the shoulder at x 0.2 and the second on the one at x -0.2,
            // with the vector given to setDamage pointing to that same side.
            Vector3 shoulder = guards[i].Transform.Position + new Vector3(0.2f * sides[i], 1.3f, 0f);
            guards[i].Get<health>()!.setDamage(
                1000f, Vector3.UnitX * sides[i], shoulder, null, null, damageConstant: false, searchClosestWeakSpot: false);
        }

        game.Run(0.8);
        // Multiplying by the side folds both cases into one: the hips must be 0.3 to 1.5 metres
        // away on the side that wasn't struck. The positions are those of the world, so both
        // guards have to start at x 0.
        Assert.All(hips.Zip(sides), static fallen => Assert.InRange(fallen.First.Position.X * fallen.Second, -1.5f, -0.3f));
    }

    /// <summary>Also of whoever lies with his face down a slope, though his knees bend only one way.</summary>
    [Fact]
    public void TheFeetOfTheDeadComeDown()
    {
        using TestGame game = TestGame.Load("guard");
        Quaternion slope = Rotation.Euler(40f, 0f, 0f);
        Transform hill = game.Scene.Wall(new Vector3(0f, 20f, 0f), new Vector3(6f, 1f, 40f)).Transform;
        hill.Rotation = slope;
        // In the hill's own space its surface is at y 0.5, so he starts 0.2 above it. The further
        // 90° about x lay him on his face, with his head downhill.
        SceneObject guard = game.Scene.Copy(
            game.Scene.Templates.Find("guard")!, hill.ToWorldPoint(new Vector3(0f, 0.7f, -8f)), slope * Rotation.Euler(90f, 0f, 0f));
        game.Frames(1);
        guard.Get<health>()!.killCharacter();
        Transform[] knees = [.. ((HumanBone[])[HumanBone.LeftLowerLeg, HumanBone.RightLowerLeg]).Select(
            bone => guard.Get<Animator>()!.Bone(bone)!)];
        // Bent by 75°, the shins stand up from the slope. From there they have to fall back by
        // themselves.
        Array.ForEach(knees, static knee => knee.LocalRotation = Rotation.Euler(75f, 0f, 0f));
        game.Run(3);
        // Measures from the knee to the next bone below it. A shin that stands off the slope leans
        // towards +z, as the hill's surface does; one that has come down points uphill, to -z.
        Assert.All(knees, static knee => Assert.InRange(knee.Child(0).Position.Z - knee.Position.Z, -0.5f, 0f));
    }

    /// <summary>No arm of theirs swings for ever, and physics has no more work with them.</summary>
    [Fact]
    public void TheDeadComeToRest()
    {
        using TestGame game = TestGame.Load("guard");
        game.Scene.Wall(new Vector3(0f, 20f, 0f), new Vector3(40f, 1f, 40f));
        List<ragdollActivator> dead = [];
        for (int i = 0; i < 25; i++)
        {
            // Five rows of five, 6 metres apart and from -12 to 12, set 0.1 above the slab, whose
            // top is at 20.5. Number 7 stands at x 0, z -6.
            Vector3 place = new(((i % 5) - 2) * 6f, 20.6f, ((i / 5) - 2) * 6f);
            dead.Add(game.Scene.Copy(game.Scene.Templates.Find("guard")!, place, Rotation.Euler(0f, i * 47f, 0f)).Get<ragdollActivator>()!);
        }

        game.Run(0.5);
        for (int i = 0; i < dead.Count; i++)
        {
            // The pushes differ in direction and strength. Numbers 0, 12 and 24 get none at all,
            // as both remainders are zero for them.
            dead[i].pushCharacter(Rotation.Euler(0f, i * 77f, 0f).Rotate(new Vector3(0f, i % 3, i % 4)));
            dead[i].Get<health>()!.killCharacter();
        }

        game.Run(20);
        // Exactly zero, and not just slow: a limb that still swings a little has some speed left,
        // while one that physics has put to rest has none.
        Assert.DoesNotContain(dead, static one => one.rigidbodyBodyParts.Exists(static part => part.Velocity != Vector3.Zero));
    }

    /// <summary>However he came to lie before one's feet.</summary>
    [Fact]
    public void WhoeverLiesThereIsSteppedOver()
    {
        using TestGame game = TestGame.Load("on-foot");
        game.Run(0.5);
        Transform player = game["Game/Players/Player 1/Character"].Transform;
        Vector3 start = player.Position, ahead = player.Forward;
        for (int turn = 0; turn < 360; turn += 60)
        {
            // One metre ahead of the player, facing another way in each of the six rounds, so that
            // he falls across the path differently.
            SceneObject guard = game.Scene.Copy(game.Scene.Templates.Find("guard")!, start + ahead, Rotation.Euler(0f, turn + 20f, 0f));
            game.Frames(2);
            guard.Get<health>()!.killCharacter();
            game.Run(2);
            game.Hold(1, KeyCode.W);
            // More than 2.5 metres within the second means that he went on beyond the body and
            // wasn't held at it.
            Assert.True(Vector3.Distance(start, player.Position) > 2.5f, $"Who fell at {turn}° stops the player at {player.Position}.");
            guard.Destroy();
            // Back to the same place with the body gone, or the next round would begin beyond the
            // spot where the next guard is put.
            player.Position = start;
            game.Run(0.3);
        }
    }

    /// <summary>His limbs, across which one steps, neither hold him who leaps up from among them nor throw him off.</summary>
    [Fact]
    public void WhoeverStandsBesideSomebodyWhoLiesAcrossACrateLeapsAsHighAsAlways()
    {
        using TestGame game = TestGame.Load("carrying");
        game.Run(3);
        Transform player = game["Game/Players/Player 1/Character"].Transform, crate = game["Heavy Crate"].Transform;
        Transform hips = game["Fallen"].Get<Animator>()!.Bone(HumanBone.Hips)!;
        List<Rigidbody> limbs = [];
        game.Scene.FindAll(limbs);
        // FindAll gives the bodies of the whole scene. Those that share the model of the fallen
        // one's hips are kept.
        limbs.RemoveAll(limb => limb.Object.GetInParents<ModelInstance>() != hips.Object.GetInParents<ModelInstance>());
        Vector3 way = crate.Position + new Vector3(0f, 0.45f, 0f) - hips.Position;
        // All goals are worked out before the first limb is moved. Moving a bone carries the bones
        // below it along, so adding the way to each in turn would count it several times.
        List<Vector3> places = limbs.ConvertAll(limb => limb.Transform.Position + way);
        for (int i = 0; i < limbs.Count; i++)
        {
            limbs[i].Transform.Position = places[i];
        }

        game.Run(3);
        for (int i = 0; i < 12; i++)
        {
            // Twelve places in a circle of 0.4 around the hips, 30° apart and just above the
            // ground. Each gives the limbs another chance to be in the way.
            player.Position = hips.Position.OnPlane(Vector3.UnitY) + Rotation.Euler(0f, i * 30f, 0f).Rotate(new Vector3(0f, 0.05f, 0.4f));
            game.Run(0.4);
            float start = player.Position.Y, highest = start;
            game.Tap(KeyCode.Space);
            for (int frame = 0; frame < 50; frame++)
            {
                game.Frames(1);
                highest = MathF.Max(highest, player.Position.Y);
            }

            // Below 1 metre something held him, and above 1.35 something threw him. The highest
            // point is taken from 50 frames, as he may be down again by the end.
            Assert.InRange(highest - start, 1f, 1.35f);
        }
    }

    /// <summary>
    /// The bones come from the model, so it is built before the ragdoll is asked for. The animator
    /// is there to name them, but disabled, so that no animation moves them against the physics.
    /// </summary>
    private static ragdollBuilder Build(TestGame game, string model, Vector3 position)
    {
        SceneObject figure = game.Scene.Create("Figure", position);
        Model.Find(game.Scene, model)!.Build(figure);
        figure.Add<Animator>().Enabled = false;
        ragdollBuilder builder = figure.Add<ragdollBuilder>();
        Assert.True(builder.createRagdoll());
        return builder;
    }

    /// <summary>Looks at all joints in each step. A hard landing may press a knee through for a tenth of a second.</summary>
    private static void Fall(TestGame game, List<ragdollBuilder> builders, double seconds)
    {
        // Place is where a joint sits in the space of the bone above it, taken as the fall begins.
        // ToList fixes it now; a lazy query would measure it afresh each time and never find a
        // stretch.
        var joints = builders.SelectMany(builder => builder.bones).Where(bone => bone.parent != null).Select(bone => (
            Bone: bone.boneTransform!,
            Above: bone.parent!.boneTransform!,
            Place: bone.parent.boneTransform!.ToLocalPoint(bone.boneTransform!.Position),
            IsKnee: bone.name.EndsWith("knee"))).ToList();
        var pressed = new int[joints.Count];
        for (double passed = 0; passed < seconds; passed += 0.02)
        {
            game.Frames(1);
            for (int i = 0; i < joints.Count; i++)
            {
                (Transform bone, Transform above, Vector3 place, bool isKnee) = joints[i];
                // Carried along by the bone above, the joint's first place must still be within 3
                // centimetres of where the bone is now.
                Assert.InRange(Vector3.Distance(bone.Position, above.ToWorldPoint(place)), 0f, 0.03f);
                if (isKnee)
                {
                    Vector3 shin = above.ToLocalDirection(-bone.Up);
                    // In the thigh's space a straight leg points to (0, -1, 0), which gives 0°,
                    // and one bent back at a right angle to (0, 0, -1), which gives 90°. Outside
                    // of -10° to 95° the frames are counted; one good frame sets the count back to
                    // 0.
                    pressed[i] = MathF.Atan2(-shin.Z, -shin.Y) * Maths.RadiansToDegrees is < -10f or > 95f ? pressed[i] + 1 : 0;
                    // Five frames of 0.02 seconds in a row are the tenth of a second that is
                    // allowed. The sixth fails.
                    Assert.InRange(pressed[i], 0, 5);
                }
            }
        }
    }

    /// <summary>His shape doesn't grow into the wall as he lies down, which would push him out of it.</summary>
    [Fact]
    public void WhoDiesInFirstPersonBeforeAWallStaysThere()
    {
        using TestGame game = TestGame.Load("gravity-power");
        game.Run(0.3);
        game.Tap(KeyCode.V);
        game.Run(0.5);
        Transform player = game["Game/Players/Player 1/Character"].Transform;
        Vector3 place = player.Position;
        // The middle of the wall is 0.6 ahead of him and it is 0.2 thick, so about half a metre is
        // left between him and it.
        game.Scene.Wall(place + (player.Forward * 0.6f) + Vector3.UnitY, new Vector3(4f, 4f, 0.2f));
        player.Object.Get<health>()!.killCharacter();
        game.Run(2);
        // Equal without any tolerance: the slightest push out of the wall would show.
        Assert.Equal(place, player.Position);
    }

    /// <summary>He is hit and stepped over where he lies, and stands as tall as before when he comes back.</summary>
    [Fact]
    public void WhoDiedByTheAnimationIsNoPostInTheWay()
    {
        using TestGame game = TestGame.Load("guard");
        game.Run(0.5);
        SceneObject guard = game["Guard"];
        ragdollActivator body = guard.Get<ragdollActivator>()!;
        CapsuleCollider shape = guard.Get<CapsuleCollider>()!;
        // Kept from before his death, to be compared with his shape after he has got up.
        Bounds standing = shape.Bounds;
        body.typeOfDeath = ragdollActivator.deathType.animation;
        guard.Get<health>()!.killCharacter();
        game.Run(3);
        // Halfway between the hips and the head, wherever the animation has laid him. The ray goes
        // down on that spot from a metre above.
        Vector3 chest = (body.getRootMotion()!.Position + body.headTransform!.Position) * 0.5f;
        Assert.True(game.Scene.Physics.Look(chest + Vector3.UnitY, -Vector3.UnitY, out RayHit hit));
        Assert.Equal(guard, hit.Object);
        // The other half of the rule: a ray across the place where he stood, 0.7 metres up from x
        // -2 to 2, must meet nothing.
        Assert.False(game.Scene.Physics.Look(new Vector3(-2f, 0.7f, 0f), Vector3.UnitX, 4f));

        Vector3 place = guard.Transform.Position;
        Transform player = game["Game/Players/Player 1/Character"].Transform;
        player.Position = new Vector3(0f, 0f, -3f);
        game.Run(0.3);
        game.Hold(3, KeyCode.W);
        // From z -3 to beyond 4, the player has walked right across the place of the dead, who may
        // not be shoved along by it.
        Assert.True(player.Position.Z > 4f, $"held at {player.Position}");
        Assert.InRange(Vector3.Distance(place, guard.Transform.Position), 0f, 0.05f);

        body.getUp();
        game.RunUntil(() => body.canMove);
        Assert.Equal(standing.Size.Y, shape.Bounds.Size.Y, 0.01f);
        Assert.Equal(standing.Size.X, shape.Bounds.Size.X, 0.01f);
    }

    /// <summary>A giant, and a dwarf.</summary>
    [Theory]
    [InlineData(0.6f)]
    [InlineData(2.5f)]
    public void WhoIsOfAnotherSizeGetsUpOnTheGroundToo(float size)
    {
        using TestGame game = TestGame.Load("guard");
        SceneObject guard = game.Scene.Copy(game.Scene.Templates.Find("guard")!, new Vector3(0f, 0f, -6f), Quaternion.Identity);
        guard.Transform.LocalScale = new Vector3(size);
        game.Run(0.5);
        ragdollActivator body = guard.Get<ragdollActivator>()!;
        // This small push is there to make him fall. It isn't meant to carry him away, so he gets
        // up about where he stood.
        body.pushCharacter(new Vector3(0f, 0f, 0.1f));
        game.RunUntil(() => body.playerState == ragdollActivator.healthState.alive);
        game.Run(2);
        Assert.Equal(0f, guard.Transform.Position.Y, 0.05f);
        // At the usual size the hips are about 1 metre up, so their height must equal the size
        // within 15 %: 2.125 to 2.875 for the giant, 0.51 to 0.69 for the dwarf.
        Assert.Equal(size, body.getRootMotion()!.Position.Y, size * 0.15f);
    }

    /// <summary>Too narrow to fall through: its edges bear him, and he is as well as before.</summary>
    [Theory]
    [InlineData(0.1f, 5f)]
    [InlineData(0.2f, 1.5f)]
    public void WhoeverLiesOverAGapGetsUpOnItsEdges(float width, float depth)
    {
        // Each bank is 20 long and its middle is moved off by half the width, so the gap lies
        // around z 0: from -0.05 to 0.05 for a width of 0.1. The banks' tops are at height 0, and
        // the floor below has its top at 1 - depth, which is -4 or -0.5.
        using var game = TestGame.FromObjects($$"""
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -9] } } },
            { "name": "Floor", "position": [0, {{0.5f - depth}}, 0], "solid": { "size": [40, 1, 40] } },
            { "name": "Bank", "position": [0, -0.1, {{-10f - (width / 2f)}}], "solid": { "size": [20, 0.2, 20] } },
            { "name": "Far Bank", "position": [0, -0.1, {{10f + (width / 2f)}}], "solid": { "size": [20, 0.2, 20] } },
            { "template": "guard", "name": "Guard", "position": [0, 0, -2] },
            """);
        game.Run(0.5);
        ragdollActivator body = game.Get<ragdollActivator>("Guard");
        body.pushCharacter(new Vector3(0f, 0f, 0.1f));
        game.Run(1.5);
        Transform hips = body.getRootMotion()!;
        // How high the hips are when he lies on unbroken ground, to be compared with their height
        // over the gap.
        float height = hips.Position.Y;
        game.Run(0.1);
        Transform figure = hips;
        while (figure.Parent is { } above)
        {
            figure = above;
        }

        // The topmost object above the hips is moved, so the whole body keeps its pose. The hips
        // come to lie at x 0, z 0, right over the gap, at the height they had.
        figure.Position -= hips.Position.OnPlane(Vector3.UnitY);
        game.RunUntil(() => body.playerState == ragdollActivator.healthState.alive);
        // He must still be over the gap when he rises, or the test would have shown no more than
        // getting up on plain ground.
        Assert.InRange(hips.Position.Z, -width * 0.4f, width * 0.4f);
        Assert.Equal(height, hips.Position.Y, 0.05f);
        // Looks every tenth of a second for three seconds, so that a short drop into the gap or a
        // jump out of it is seen as well.
        for (int i = 0; i < 30; i++)
        {
            game.Run(0.1);
            Assert.InRange(body.Transform.Position.Y, -0.1f, 0.2f);
        }

        Assert.Equal(100f, game.Get<health>("Guard").healthAmount);
    }

    /// <summary>Whatever his size, and whichever way he hung when his bones were built.</summary>
    [Theory]
    [InlineData(2.5f, 0f)]
    [InlineData(0.5f, 0f)]
    [InlineData(1f, 180f)]
    public void ARagdollFitsItsFigure(float size, float roll)
    {
        using var game = new TestGame();
        ragdollBuilder usual = Build(game, "guard", Vector3.Zero);
        SceneObject figure = game.Scene.Create("Other", new Vector3(9f, 9f, 0f));
        figure.Transform.LocalScale = new Vector3(size);
        // Size and roll are set before the ragdoll is built, because the builder has to allow for
        // them when it measures the bones.
        figure.Transform.EulerAngles = new Vector3(0f, 0f, roll);
        Model.Find(game.Scene, "guard")!.Build(figure);
        figure.Add<Animator>().Enabled = false;
        ragdollBuilder other = figure.Add<ragdollBuilder>();
        Assert.True(other.createRagdoll());
        foreach ((Transform? one, Transform? second) in ((Transform?, Transform?)[])[(usual.head, other.head),
            (usual.pelvis, other.pelvis), (usual.middleSpine, other.middleSpine)])
        {
            Bounds expected = one!.Get<Collider>()!.Bounds, found = second!.Get<Collider>()!.Bounds;
            // Divided by the size, the box must be the usual one. These boxes lie along the
            // world's axes, so they can be compared because the roll is 0° or 180°; another angle
            // would change them.
            Assert.InRange(Vector3.Distance(found.Size / size, expected.Size), 0f, 0.01f);
            // Each centre is taken into the space of its own figure, which cancels place, size and
            // roll.
            Vector3 place = figure.Transform.ToLocalPoint(found.Centre), usualPlace = usual.Transform.ToLocalPoint(expected.Centre);
            Assert.InRange(Vector3.Distance(place, usualPlace), 0f, 0.01f);
        }
    }

    /// <summary>His body lies beside him, and isn't left behind.</summary>
    [Fact]
    public void WhoIsHiddenWhileHeLiesIsHiddenWhole()
    {
        using TestGame game = TestGame.Load("guard");
        SceneObject guard = game["Guard"];
        game.Run(0.3);
        ragdollActivator body = guard.Get<ragdollActivator>()!;
        body.pushCharacter(new Vector3(0f, 0f, 0.1f));
        game.Run(0.5);
        guard.SetActive(false);
        // The body is an object of its own while he lies, so it has to be switched off with him,
        // and at once, as no frame has run.
        Assert.False(body.characterBody!.IsActive);
        game.Run(1);
        guard.SetActive(true);
        Assert.True(body.characterBody.IsActive);
        // Having been hidden in the middle of it, he must still finish getting up and be able to
        // move.
        game.RunUntil(() => body.canMove);
    }
}
