/*
 * Plays scenes of carrying through a simulated game and checks where hands, hips, camera and load
 * end up. A test loads its own TestGame, lets it run for a moment, takes the load with G (often
 * through pickUp) or by calling the components directly, then sends keys or mouse moves and lets
 * simulated time pass before it measures. What is checked comes from grabObjects for the state of
 * the hands, from playerController for claims and walking speed, and from the transforms for the
 * visible result. The tests share no state, only the path of the hero and two helpers, so they may
 * run in any order.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Carrying a crate in both hands, as a player does it.</summary>
public sealed class CarryingByHandTests
{
    /// <summary>
    /// Serves both as an index into the game for the object and as the path from which a component
    /// is fetched.
    /// </summary>
    private const string Hero = "Game/Players/Player 1/Character";

    /// <summary>
    /// Follows one crate from a drawn weapon to empty hands, so the steps build on each other:
    /// weapon out, crate taken, view changed and changed back, crate put down.
    /// </summary>
    [Fact]
    public void HandsLieOnTheCrateTheWeaponIsAwayAndBothAreFreeAfterwards()
    {
        using TestGame game = TestGame.Load("carrying");
        playerController hero = game.Get<playerController>(Hero);
        game.Run(0.5);
        game.Tap(KeyCode.H);
        game.Run(1.5);
        // Without a weapon in use here, the check after the pick-up would also pass for a hero who
        // had never drawn one.
        Assert.True(hero.weaponsManager!.isUsingWeapons());

        SceneObject crate = pickUp(game);
        Assert.False(hero.weaponsManager.isUsingWeapons());
        Assert.False(hero.isFree(claims.hands));
        // Carrying slows him from 1 to 0.6; the end of the test expects the full 1 again.
        Assert.Equal(0.6f, hero.walkSpeed);
        // Measures from the bone of the hand to the grip on the crate, so it fails when the arms
        // are merely stretched out near it: 4 cm are allowed.
        Assert.InRange(Vector3.Distance(
            hero.animator!.Bone(HumanBone.RightHand)!.Position, game["Crate/Grips/Right Hand"].Transform.Position), 0f, 0.04f);
        Assert.InRange(Vector3.Distance(hero.animator.Bone(HumanBone.LeftHand)!.Position, game["Crate/Grips/Left Hand"].Transform.Position),
            0f, 0.04f);

        // Others see his arms at it, too.
        game.Tap(KeyCode.V);
        game.Run(0.5);
        Assert.True(game.Get<grabObjects>(Hero).isCarryingPhysicalObject());
        // The other view is given more room, 10 cm instead of 4.
        Assert.InRange(Vector3.Distance(
            hero.animator.Bone(HumanBone.RightHand)!.Position, game["Crate/Grips/Right Hand"].Transform.Position), 0f, 0.1f);
        // The same key leads back to the first view, in which the rest of the test runs.
        game.Tap(KeyCode.V);
        game.Run(0.5);

        // Taken before the crate leaves his hands, to show that putting it down doesn't shove him
        // by more than 5 cm.
        Vector3 place = hero.Transform.Position;
        game.Tap(KeyCode.G);
        game.Run(1);
        // The crate's own position is 0.2 above the floor when it rests there, with 2 cm to spare
        // either way.
        Assert.Equal(0.2f, crate.Transform.Position.Y, 0.02f);
        Assert.True(hero.isFree(claims.hands));
        Assert.Equal(1f, hero.walkSpeed);
        Assert.InRange(Vector3.Distance(place, hero.Transform.Position), 0f, 0.05f);
    }

    /// <summary>He has other worries than a crate, be he seen or not.</summary>
    [Fact]
    public void TheKeyToGrabIsntShownInAFight()
    {
        using TestGame game = TestGame.Load("carrying");
        game.Run(0.5);
        SceneObject key = game["Game/Players/Player 1/HUD/Grab Key"];
        // The key has to be visible first, or its absence beside the guard would prove nothing.
        Assert.True(key.IsActive);
        Transform hero = game[Hero].Transform;
        // Three metres behind the hero and turned as he is, so the guard looks at his back while
        // the hero doesn't see him.
        SceneObject guard = game.Scene.Copy(game.Scene.Templates.Find("guard")!, hero.Position - (hero.Forward * 3f), hero.Rotation);
        game.Run(0.5);
        Assert.False(key.IsActive);
        // With the guard gone the fight is over, and the key must return by itself.
        guard.Destroy();
        game.Run(0.5);
        Assert.True(key.IsActive);
    }

    /// <summary>Nobody does any of this bolt upright, and nobody waits until he has bent down.</summary>
    [Theory]
    [InlineData("takes", 0.2f)]
    [InlineData("puts down", 0.2f)]
    [InlineData("throws", 0.03f)]
    public void HisKneesGiveWay(string deed, float least)
    {
        using TestGame game = TestGame.Load("carrying");
        // Short frames, as the lowest point of a quick movement is sought: the 20 frames below
        // last a third of a second.
        game.FrameLength = 1 / 60.0;
        playerController hero = game.Get<playerController>(Hero);
        // The hips show how far he bends; the foot shows that he bends his knees and isn't just
        // lowered into the floor.
        Transform hips = hero.animator!.Bone(HumanBone.Hips)!, foot = hero.animator.Bone(HumanBone.LeftFoot)!;
        game.Run(0.5);
        (float standing, float sole) = (hips.Position.Y, foot.Position.Y);
        grabObjects hands = game.Get<grabObjects>(Hero);
        // Only taking begins with empty hands. The other two deeds need the crate in them before
        // they can start.
        if (deed is "puts down" or "throws")
        {
            pickUp(game);
        }

        switch (deed)
        {
            case "takes" or "puts down":
                game.Tap(KeyCode.G);
                // One key does both, so the state of the hands tells which happened: true after
                // taking, false after putting down. It is asked before the loop lets more time
                // pass, so the hands may not wait for the knees.
                Assert.Equal(deed == "takes", hands.isGrabbedObject());
                break;
            case "throws":
                // Called directly, without holding and releasing the mouse button, so the throw
                // begins at once.
                hands.throwRealisticGrabbedObject();
                break;
        }

        float lowest = hips.Position.Y;
        for (int i = 0; i < 20; i++)
        {
            // Checked in each of the frames, as a foot that sinks for a moment would be back in
            // place at the end.
            Assert.True(foot.Position.Y > sole - 0.03f, $"a foot is in the ground, at {foot.Position.Y}");
            lowest = MathF.Min(lowest, hips.Position.Y);
            game.Frames(1);
        }

        // With hips at 1 m and a least of 0.2, they must have been below 0.8 m at some time; for a
        // throw 0.97 would do.
        Assert.True(lowest < standing - least, $"{standing - lowest} m");
        game.Run(1.5);
        // Bending is passing: 1.5 seconds later the hips are back within 2 cm of where they were.
        Assert.Equal(standing, hips.Position.Y, 0.02f);
    }

    /// <summary>Seen from before him, it passes between the camera and his chest.</summary>
    [Fact]
    public void TheCrateThatHePutsDownStaysPlain()
    {
        using TestGame game = TestGame.Load("carrying");
        game.FrameLength = 1 / 60.0;
        game.Run(0.5);
        SceneObject crate = pickUp(game);
        // Moves the mouse sideways in 30 small steps, 1140 units in all, which brings the camera
        // round to his front.
        for (int i = 0; i < 30; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(38f, 0f));
            game.Frames(1);
        }

        game.Run(1);
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        Transform hero = game.Get<playerController>(Hero).Transform;
        // Guards the set-up: the product is the camera's distance along his forward direction, so
        // more than 1 means over a metre in front. From behind him the crate wouldn't pass before
        // the camera.
        Assert.True(Vector3.Dot(rig.mainCamera!.Transform.Position - hero.Position, hero.Forward) > 1f, "the camera isn't before him");
        game.Tap(KeyCode.G);
        // Forty frames are two thirds of a second. A crate that fades only briefly on its way down
        // is caught because the opacity is compared after each of them.
        for (int i = 0; i < 40; i++)
        {
            game.Frames(1);
            Assert.Equal(1f, crate.Get<Renderer>()!.OpacityInTheWay);
        }
    }

    /// <summary>Somebody hands it over, and wants it back.</summary>
    [Fact]
    public void ALevelPutsAThingIntoHandsAndTakesItOut()
    {
        using TestGame game = TestGame.Load("carrying");
        game.Run(0.5);
        grabObjects hands = game.Get<grabObjects>(Hero);
        // Here the thing starts the grab, not the hands: the component sits on the crate's grips
        // and is told which object takes it.
        grabPhysicalObjectSystem grips = game.Get<grabPhysicalObjectSystem>("Third Crate/Grips");
        grips.grabObject(hands.Object);
        game.Run(1.5);
        Assert.Equal((game["Third Crate"], true), (hands.getGrabbedObject(), hands.isCarryingPhysicalObject()));
        grips.dropObject();
        game.Run(1);
        // The drop was ordered at the grips, so this shows that the hands have heard of it and
        // given up their claim as well.
        Assert.False(hands.isGrabbedObject());
        Assert.True(hands.playerControllerManager!.isFree(claims.hands));
    }

    /// <summary>It neither flies on as fast as he walks, beyond the plate that he means, nor falls back into him.</summary>
    [Theory]
    [InlineData(false, 0, 0)]
    [InlineData(false, 0.8, 0)]
    [InlineData(false, 0.8, 0.1)]
    [InlineData(true, 0, 0)]
    [InlineData(true, 0.8, 0)]
    [InlineData(true, 0.8, 0.15)]
    public void WhatIsPutDownLiesRightBeforeHisFeet(bool isFirstPerson, double secondsOfWalk, double secondsToStop)
    {
        using TestGame game = TestGame.Load("carrying");
        game.Run(0.5);
        if (isFirstPerson)
        {
            game.Tap(KeyCode.V);
        }

        SceneObject crate = pickUp(game);
        // Zero seconds are the case of somebody who stands still.
        game.Hold(secondsOfWalk, KeyCode.W);
        // With zero he puts it down straight from his walk; the small values let him slow down
        // first.
        game.Run(secondsToStop);
        game.Tap(KeyCode.G);
        game.Run(1.5);
        // In the hero's own coordinates, so the result doesn't depend on how far he walked: X is
        // sideways, Z is ahead of him.
        Vector3 place = game[Hero].Transform.ToLocalPoint(crate.Transform.Position);
        Assert.InRange(place.X, -0.1f, 0.1f);
        Assert.InRange(place.Z, 0.48f, 1f);
    }

    /// <summary>It doesn't lag behind his leap, nor rise before his eyes when he lands.</summary>
    [Fact]
    public void ACrateInTheArmsLeapsAndLandsWithItsBearer()
    {
        using TestGame game = TestGame.Load("carrying");
        game.Run(0.5);
        game.Tap(KeyCode.V);
        SceneObject crate = pickUp(game);
        game.Run(1);
        // The difference of both heights, so the leap itself cancels out and only the crate's lag
        // or lead remains.
        float Height() => crate.Transform.Position.Y - game[Hero].Transform.Position.Y;
        float usual = Height(), highest = 0f;
        game.Tap(KeyCode.Space);
        for (int i = 0; i < 90; i++)
        {
            game.Frames(1);
            highest = MathF.Max(highest, game[Hero].Transform.Position.Y);
            Assert.InRange(Height(), usual - 0.2f, usual + 0.2f);
        }

        // If he never left the ground, the crate would keep its height without any effort, and the
        // loop would show nothing.
        Assert.True(highest > 0.5f);
    }

    /// <summary>Its level lets it vanish when it is touched. The hands don't stay closed about nothing.</summary>
    [Fact]
    public void WhatVanishesInTheHandsLeavesThemFree()
    {
        using TestGame game = TestGame.Load("carrying");
        game.Run(0.5);
        SceneObject crate = game["Crate"];
        // The listener switches the crate off as part of being grabbed, so the hands lose it just
        // when they close.
        crate.Add<grabObjectEventSystem>().eventOnGrab.Add(() => crate.SetActive(false));
        game.Get<grabObjects>(Hero).grabCurrenObject(crate);
        game.Run(0.5);
        Assert.False(crate.IsActive);
        Assert.True(game.Get<playerController>(Hero).isFree(claims.hands));
    }

    /// <summary>The key that he let go in his bag counts as let go: the next tap throws nothing.</summary>
    [Fact]
    public void WhoOpensHisBagInTheMiddleOfASwingOnlyPutsItDownAfterwards()
    {
        using TestGame game = TestGame.Load("carrying");
        game.Run(0.5);
        grabObjects hands = game.Get<grabObjects>(Hero);
        SceneObject crate = pickUp(game);
        game.Scene.Input.Press(KeyCode.Mouse0);
        game.Run(1);
        // The visible slider proves that the swing has begun before the bag interrupts it.
        Assert.True(hands.powerSlider!.Object.IsActive);
        game.Tap(KeyCode.Tab);
        game.Run(0.3);
        // The button goes up while the bag is open. The second Tab then closes the bag with the
        // button no longer pressed.
        game.Scene.Input.Release(KeyCode.Mouse0);
        game.Run(0.3);
        game.Tap(KeyCode.Tab);
        game.Run(0.6);
        // The swing has ended without a throw: he still holds the crate, and the slider is hidden.
        Assert.Equal((true, false), (hands.isGrabbedObject(), hands.powerSlider.Object.IsActive));
        Vector3 place = crate.Transform.Position;
        game.Tap(KeyCode.Mouse0);
        game.Run(1);
        // A crate put down stays within 1.5 m of where he held it; a thrown one would go farther.
        Assert.InRange(Vector3.Distance(place, crate.Transform.Position), 0f, 1.5f);
    }

    /// <summary>Who has only looked round turns to his goal before the crate flies.</summary>
    [Theory]
    [InlineData(0.35)]
    [InlineData(0.8)]
    public void NobodyThrowsOverHisBack(double seconds)
    {
        using TestGame game = TestGame.Load("carrying");
        playerController hero = game.Get<playerController>(Hero);
        game.Run(0.5);
        SceneObject crate = pickUp(game);
        Transform view = game["Game/Players/Player 1/Camera Rig"].Transform;
        // Turns only the view, by 170 degrees about his up axis, and leaves the body as it is.
        view.Rotation = Rotation.AngleAxis(170f, hero.Transform.Up) * hero.Transform.Rotation;
        game.Run(0.3);
        // The body must not have followed the view by itself, or there would be no turn left for
        // the throw to make.
        Assert.InRange(Maths.Angle(view.Forward, hero.Transform.Forward), 150f, 180f);
        Vector3 start = hero.Transform.Position;
        game.Hold(seconds, KeyCode.Mouse0);
        game.Run(0.3);
        Assert.InRange(Maths.Angle(view.Forward, hero.Transform.Forward), 0f, 30f);
        // How far the crate has come along the view from where he stood. Thrown the way he first
        // faced, it would give a negative number.
        Assert.True(Vector3.Dot(crate.Transform.Position - start, view.Forward) > 0.8f);
    }

    /// <summary>Water slows down, a crate does, and so does the key to walk slowly: the end of one isn't the end of the others.</summary>
    [Fact]
    public void WhoPutsACrateDownInTheWaterStillWades()
    {
        using TestGame game = TestGame.Load("carrying");
        playerController hero = game.Get<playerController>(Hero);
        game.Run(0.5);
        pickUp(game);
        game.Tap(KeyCode.CapsLock);
        // The speeds run 0.6 with the crate, 0.4 with the slow key as well, 0.6 without it, 0.5 in
        // the water, and 1 at the end.
        Assert.Equal(0.4f, hero.walkSpeed);
        game.Frames(1);
        game.Tap(KeyCode.CapsLock);
        Assert.Equal(0.6f, hero.walkSpeed);
        // Stands for the water, of which there is none in this room. It comes while the crate is
        // still held, so that putting the crate down could wrongly restore 1.
        hero.setWalkSpeedValue(0.5f);
        game.Tap(KeyCode.G);
        game.Run(1);
        Assert.Equal(0.5f, hero.walkSpeed);
        hero.setOriginalWalkSpeed();
        Assert.Equal(1f, hero.walkSpeed);
    }

    /// <summary>Into the wall, and turning round beside it.</summary>
    [Theory]
    [InlineData(KeyCode.W, KeyCode.W)]
    [InlineData(KeyCode.W, KeyCode.S)]
    [InlineData(KeyCode.A, KeyCode.W)]
    public void TheCrateStaysOnThisSideOfAWallAndItsCarrierOnTheGround(KeyCode first, KeyCode then)
    {
        using TestGame game = TestGame.Load("carrying");
        game.Run(0.5);
        SceneObject crate = pickUp(game), hero = game[Hero];
        hero.Transform.Position = new Vector3(-3f, 0f, 0.6f);
        // The crate is moved along with him, half a metre ahead and at the height of his arms, so
        // it needn't be dragged there through the room.
        crate.Transform.Position = new Vector3(-3f, 1.1f, 1.1f);
        for (int i = 0; i < 400; i++)
        {
            // Changes the key at frames 0, 40, 80 and so on: first at 0 and 80, then at 40 and
            // 120. Releasing all keys before keeps both from being down together.
            if (i % 40 == 0)
            {
                game.Scene.Input.ReleaseAll();
                game.Scene.Input.Press(i % 80 == 0 ? first : then);
            }

            game.Frames(1);
            Assert.InRange(hero.Transform.Position.Y, -0.05f, 0.1f);
            Vector3 gap = (crate.Transform.Position - hero.Transform.Position).OnPlane(Vector3.UnitY);
            // The gap counts only in the last of each 40 frames, such as 39 and 79; while he
            // turns, the crate may come closer. His height above is checked in all frames.
            Assert.True(i % 40 < 39 || gap.Length() > 0.33f, $"the carrier stands {gap.Length():0.00} m from the middle of the crate");
        }
    }

    /// <summary>What lies in both hands comes along to the ceiling.</summary>
    [Fact]
    public void ACrateStaysInTheHandsWhenGravityIsLeft()
    {
        using TestGame game = TestGame.Load("carrying");
        game.Run(0.5);
        pickUp(game);
        gravitySystem gravity = game.Get<gravitySystem>(Hero);
        gravity.liftToSearchEnabled = true;
        gravity.activateGravityPower();
        game.Run(1.5);
        Assert.True(gravity.hovering);
        Assert.True(game.Get<grabObjects>(Hero).isCarryingPhysicalObject());
        // That he still carries it isn't enough: the crate itself must have risen with him.
        Assert.True(game["Crate"].Transform.Position.Y > 2f);
    }

    /// <summary>It is caught somewhere, and he goes on.</summary>
    [Fact]
    public void WhatCannotFollowSlipsFromTheHands()
    {
        using TestGame game = TestGame.Load("carrying");
        game.Run(0.5);
        SceneObject crate = pickUp(game), hero = game[Hero];
        // Nails the crate to its place in the air, so moving the hero 1.5 m back puts it out of
        // reach for good.
        crate.Get<Rigidbody>()!.Constraints = BodyConstraints.FreezeAll;
        hero.Transform.Position -= new Vector3(0f, 0f, 1.5f);
        game.Run(2);
        Assert.False(game.Get<grabObjects>(Hero).isCarryingPhysicalObject());
        Assert.True(game.Get<playerController>(Hero).isFree(claims.hands));
    }

    /// <summary>What his arms aren't about doesn't go up with him.</summary>
    [Fact]
    public void WhatIsTooHeavyToLiftStaysDownWhenHeLeaps()
    {
        using TestGame game = TestGame.Load("carrying");
        game.Run(0.5);
        // Made heavy before he takes it. pickUp isn't used, as he gets more time here, 2.6 seconds
        // instead of 1.
        game["Crate"].Get<Rigidbody>()!.Mass = 400f;
        game.Tap(KeyCode.G);
        game.Run(2.6);
        Assert.True(game.Get<grabObjects>(Hero).isCarryingPhysicalObject());
        game.Tap(KeyCode.Space);
        game.Run(0.2);
        // Looked at 0.2 seconds after the leap. Lying on the floor the crate is at 0.2, so up to
        // 0.4 leaves it hardly lifted.
        Assert.InRange(game["Crate"].Transform.Position.Y, 0f, 0.4f);
    }

    /// <summary>For a moment he and the crate pass through each other; it is no step to climb.</summary>
    [Fact]
    public void WhoeverWalksOnAfterPuttingItDownStaysOnTheGround()
    {
        using TestGame game = TestGame.Load("carrying");
        game.Run(0.5);
        SceneObject crate = pickUp(game);
        // Made heavy only once it is in his arms, so it is taken like a light crate and put down
        // as one that he can't push away.
        crate.Get<Rigidbody>()!.Mass = 400f;
        game.Tap(KeyCode.G);
        game.Scene.Input.Press(KeyCode.W);
        float highest = 0f;
        for (int i = 0; i < 25; i++)
        {
            game.Frames(1);
            // Keeps the highest point of the 25 frames, since a short climb and fall would be over
            // by the end.
            highest = MathF.Max(highest, game[Hero].Transform.Position.Y);
        }

        Assert.InRange(highest, 0f, 0.05f);
    }

    /// <summary>The dead and the sleeping alike; who sleeps gets up only when he is put down.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverLiesThereIsCarriedAcrossTheArmsAndStaysAsHeWas(bool isDead)
    {
        using TestGame game = TestGame.Load("carrying");
        game.Run(0.5);
        ragdollActivator fallen = game.Get<ragdollActivator>(isDead ? "Fallen" : "Dummy");
        grabObjects hands = game.Get<grabObjects>(Hero);
        // The dummy still stands at this moment, so the attempt to grab it by the hips must come
        // to nothing.
        hands.grabCurrenObject(game["Dummy"].Get<ragdollActivator>()!.rootMotion!.Object);
        Assert.False(hands.isGrabbedObject(), "he carries somebody who stands");
        if (!isDead)
        {
            // Only the sleeper has to be knocked down; the dead one needs no push.
            fallen.pushCharacter(new Vector3(0f, 0f, -1f));
        }

        game.Run(1.5);
        // The array is filled here, before the grab. A lazy query would be read only at the
        // comparison and would then equal itself whatever had changed.
        Rigidbody hips = fallen.hipsRigidbody!;
        (float Mass, int Layer)[] before = [.. fallen.rigidbodyBodyParts.Select(static part => (part.Mass, part.Object.Layer))];
        game[Hero].Transform.Position = (hips.Transform.Position - new Vector3(0f, 0f, 0.9f)) with { Y = 0f };
        game.Run(0.1);
        game.Tap(KeyCode.G);
        game.Run(4);
        Assert.Equal(hips.Object, hands.objectHeld);
        Assert.InRange(hips.Transform.Position.Y, 1f, 1.3f);
        Assert.InRange(fallen.headTransform!.Position.Y, 0.6f, 1.5f);

        game.Tap(KeyCode.G);
        // Compared right after the key, part by part and in order: mass and layer must be as they
        // were before he was carried.
        Assert.Equal(before, fallen.rigidbodyBodyParts.Select(static part => (part.Mass, part.Object.Layer)));
        game.Run(7);
        // Seven seconds are enough for the sleeper to get up, and the dead one must still be
        // lying.
        Assert.Equal(isDead, fallen.currentState == ragdollActivator.ragdollState.ragdolled);
    }

    /// <summary>He doesn't lie before his bearer's eyes.</summary>
    [Fact]
    public void WhoeverIsCarriedLeavesTheMiddleOfThePictureFree()
    {
        using TestGame game = TestGame.Load("carrying");
        game.Run(0.5);
        game.Tap(KeyCode.V);
        Transform hips = game.Get<ragdollActivator>("Fallen").hipsRigidbody!.Transform;
        game[Hero].Transform.Position = (hips.Position - new Vector3(0f, 0f, 0.9f)) with { Y = 0f };
        game.Run(0.1);
        game.Tap(KeyCode.G);
        game.Run(4);
        Camera eyes = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").mainCamera!;
        Assert.True(game.Get<grabObjects>(Hero).isCarryingPhysicalObject());
        // In the camera's own coordinates, so the hips are 0.4 to 0.75 m below the line of sight
        // however he holds his head.
        Assert.InRange(eyes.Transform.ToLocalPoint(hips.Position).Y, -0.75f, -0.4f);
    }

    /// <summary>
    /// Compares the same crate at two weights while he turns round, once with S and then back with
    /// W. The heavy one must be beside him at least 1.3 times as long, but no longer than 1.5
    /// seconds, and must not slip away.
    /// </summary>
    [Fact]
    public void AHeavyCrateSwingsAfterItsCarrierAndALightOneComesAlong()
    {
        using TestGame game = TestGame.Load("carrying");
        game.Run(0.5);
        SceneObject crate = pickUp(game);
        float light = secondsBeside(game, crate, KeyCode.S);
        crate.Get<Rigidbody>()!.Mass = 85f;
        game.Run(1);
        float heavy = secondsBeside(game, crate, KeyCode.W);
        Assert.InRange(heavy, light * 1.3f, 1.5f);
        Assert.True(game.Get<grabObjects>(Hero).isCarryingPhysicalObject());
    }

    /// <summary>An event drops what hangs before the view, and leaves the hands what they carry.</summary>
    [Theory]
    [InlineData("carrying", true)]
    [InlineData("taking-things", false)]
    public void OnlyWhatHangsBeforeTheViewFalls(string room, bool isKept)
    {
        using TestGame game = TestGame.Load(room);
        game.Run(1);
        game.Tap(KeyCode.G);
        game.Run(1.5);
        grabObjects hands = game.Get<grabObjects>(Hero);
        Assert.True(hands.grabbed || hands.isCarryingPhysicalObject());
        // One call for both rooms; only what is held decides whether it falls.
        hands.checkIfDropObjectIfNotPhysical(false);
        game.Run(0.3);
        Assert.Equal(isKept, hands.grabbed || hands.isCarryingPhysicalObject());
    }

    /// <summary>How long a carrier who turns round has the crate at his side.</summary>
    private static float secondsBeside(TestGame game, SceneObject crate, KeyCode back)
    {
        int frames = 0;
        game.Scene.Input.Press(back);
        for (int i = 0; i < 100; i++)
        {
            game.Frames(1);
            Transform hero = game[Hero].Transform;
            // Counts a frame when the crate is more than 15 degrees off his forward direction,
            // measured flat, so its height doesn't matter.
            frames += Maths.Angle(hero.Forward, (crate.Transform.Position - hero.Position).OnPlane(Vector3.UnitY)) > 15f ? 1 : 0;
        }

        // A key left down would work against the opposite one that the next call presses.
        game.Scene.Input.ReleaseAll();
        // Reckons 0.02 seconds a frame, so it is right only at that frame length: 15 frames give
        // 0.3 seconds, and the 100 frames of the loop at most 2.
        return frames * 0.02f;
    }

    /// <summary>He looks where he steps, and doesn't walk into what he carries.</summary>
    [Theory]
    [InlineData("carried-crate", false, 40f)]
    [InlineData("carried-crate", true, 75f)]
    [InlineData("crate", false, 50f)]
    [InlineData("crate", true, 75f)]
    public void WhoLooksDownWalksOnWithHisCrate(string what, bool isFirstPerson, float down)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, { "template": "{{what}}", "name": "Load", "stand": [0, 0, 1.2] },
            """);
        game.Run(0.5);
        grabObjects hands = game.Get<grabObjects>(Hero);
        playerCamera rig = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        if (isFirstPerson)
        {
            game.Tap(KeyCode.V);
            game.Run(1);
        }

        game.Tap(KeyCode.G);
        game.Run(1);
        Assert.True(hands.isGrabbedObject());
        // Set only after the load is in his hands. The second number is the angle downwards, from
        // 40 to 75 degrees in the rows above.
        rig.setLookAngleValue(new Vector2(0f, down));
        game.Run(0.5);
        Vector3 start = game[Hero].Transform.Position;
        game.Hold(2, KeyCode.W);
        float walked = Vector3.Distance(start, game[Hero].Transform.Position);
        Assert.True(hands.isGrabbedObject(), $"it fell after {walked} m");
        // Less than 2 m in two seconds would mean that he is held up by his own load.
        Assert.InRange(walked, 2f, 12f);
    }

    /// <summary>
    /// Needs empty hands and the crate within reach, since the same key puts down what is held.
    /// After a second it makes sure that the crate is carried, so callers fail here and not later
    /// for a wrong reason.
    /// </summary>
    private static SceneObject pickUp(TestGame game)
    {
        game.Tap(KeyCode.G);
        game.Run(1);
        Assert.True(game.Get<grabObjects>(Hero).isCarryingPhysicalObject());
        return game["Crate"];
    }
}
