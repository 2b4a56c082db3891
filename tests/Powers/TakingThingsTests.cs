/*
 * Follows things from the moment they are offered to the hands until they lie still again. The
 * grabObjects of the player chooses a thing, holds it and throws it, while a heldThing stands for
 * the hold itself and draws the thing towards its place. Tests press keys where the choice or the
 * input matters, and call grabCurrenObject or heldThing.take where only the hold does. Much of
 * what they check comes after the end: gravity, layer, tag, look and the claim on the hands have
 * to be as they were, however the hold ended.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Taking, holding and throwing, as a player does it.</summary>
public sealed class TakingThingsTests
{
    /// <summary>
    /// The character with the hands. The camera rig is a separate branch below the player, so it is
    /// looked up by its own path.
    /// </summary>
    private const string Hero = "Game/Players/Player 1/Character";

    [Fact]
    public void ACrateIsTakenFollowsTheViewAndIsAsBeforeAfterwards()
    {
        using TestGame game = TestGame.Load("taking-things");
        game.Run(1);
        grabObjects hands = game.Get<grabObjects>(Hero);
        SceneObject crate = game["Crate"];
        // Nothing has been pressed yet: standing before the crate is enough for it to be offered
        // and outlined.
        Assert.Equal(crate, hands.currentObjectToGrabFound);
        Assert.True(crate.Get<outlineObjectSystem>()!.isOutlineActive());

        game.Tap(KeyCode.G);
        game.Run(1.5);
        Assert.True(hands.grabbed);
        // heldThing.Of finds the hold by the thing, and place is where the thing should be. The
        // crate has to have arrived there, and not only be on its way.
        Assert.True(Vector3.Distance(crate.Transform.Position, heldThing.Of(crate)!.place) < 0.1f);
        Assert.True(crate.Transform.Position.Y > 0.6f, "it lies on the ground");
        // A held crate hangs before the view, so its material becomes transparent.
        Material look = crate.GetInChildren<Renderer>()!.MaterialAt(0);
        Assert.True(look.Shader.IsTransparent && look.Colour.A < 1f, "nobody sees what is behind it");
        Assert.False(hands.playerControllerManager!.isFree(claims.hands));

        game.Tap(KeyCode.G);
        game.Run(2);
        // On the ground its centre is at 0.25 again. Above, the limit of 0.6 made sure that it had
        // really been lifted.
        Assert.Equal(0.25f, crate.Transform.Position.Y, 0.02f);
        Assert.Equal(("box", 0), (crate.Tag, crate.Layer));
        // The component that marks a held thing must be gone, or others would still take it for
        // held.
        Assert.Null(crate.Get<grabbedObjectState>());
        Assert.True(hands.playerControllerManager.isFree(claims.hands));
    }

    /// <summary>Whoever turns from the lid of a chest still sees that he could lift it.</summary>
    [Fact]
    public void TheLineStaysAsLongAsEitherKeyMeansTheThing()
    {
        using TestGame game = TestGame.Load("taking-things");
        game.Run(1);
        SceneObject crate = game["Crate"];
        usingDevicesSystem devices = game.Get<usingDevicesSystem>(Hero);
        // Plays the part of the other key, which wants the outline too and then gives it up. The
        // hands still want it, so it must not go out with that.
        devices.checkIfSetNewShaderToDeviceFound(crate);
        devices.checkIfSetOriginalShaderToPreviousDeviceFound(crate);
        Assert.True(crate.Get<outlineObjectSystem>()!.isOutlineActive());
        // Now the crate is out of reach for the hands as well, so the last reason for the outline
        // is gone.
        game.Get<playerController>(Hero).Transform.Position -= new Vector3(0f, 0f, 15f);
        game.Run(0.3);
        Assert.False(crate.Get<outlineObjectSystem>()!.isOutlineActive());
    }

    /// <summary>With the button to aim; the view rests meanwhile. A stick turns as fast at any frame rate.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(120)]
    public void WhatOneHoldsCanBeTurned(int framesPerSecond)
    {
        using TestGame game = TestGame.Load("taking-things");
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        grabObjects hands = game.Get<grabObjects>(Hero);
        Transform eye = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").getCameraTransform()!;
        game.Tap(KeyCode.G);
        game.Run(1);
        // The trigger to aim makes the right stick turn the crate instead of the view.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftTrigger, 1f);
        game.Run(0.1);
        (Quaternion crate, Vector3 view) = (game["Crate"].Transform.Rotation, eye.Forward);
        // Changed only after the crate hangs still, so the frame rate affects nothing but the
        // turning that is measured.
        game.FrameLength = 1.0 / framesPerSecond;
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, 0.6f);
        // These 0.4 seconds are 12 frames at 30 a second and 48 at 120. A turn by a fixed angle in
        // each frame would come out four times as large in the second case, but both rows expect
        // the same angle.
        game.Run(0.4);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, 0f);
        // Time for the crate to finish turning after the stick is back in the middle.
        game.Run(0.6);
        Assert.True(hands.rotatingObject);
        Assert.Equal(63f, Rotation.Angle(crate, game["Crate"].Transform.Rotation), 4f);
        Assert.Equal(0f, Maths.Angle(view, eye.Forward), 1f);
    }

    /// <summary>A crate as seen by its holder, a moment after he turned round, and in the end.</summary>
    [Theory]
    [InlineData(0f, 0f, 30f)]
    [InlineData(1f, 45f, 90f)]
    public void WhatOneHoldsTurnsWithTheViewAsFastAsTheLevelSays(float speed, float least, float most)
    {
        using TestGame game = TestGame.Load("taking-things");
        game.Run(0.5);
        grabObjects hands = game.Get<grabObjects>(Hero);
        (hands.rotateToCameraInFreePosition, hands.rotationSpeed) = (true, speed);
        Transform eye = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").getCameraTransform()!;
        game.Tap(KeyCode.G);
        // Long enough for the slow row as well, so that both begin with the crate in line with the
        // view.
        game.Run(6);
        Assert.Equal(0f, behind(), 2f);
        TurnView(game, 80f);
        game.Run(0.3);
        // Of the 80 degrees, the row with speed 0 has at most 30 left after 0.3 seconds, and the
        // one with speed 1 at least 45. So 0 doesn't mean that the crate stays as it is: it keeps
        // up better than with 1.
        Assert.InRange(behind(), least, most);
        game.Run(6);
        Assert.Equal(0f, behind(), 2f);

        float behind() => Rotation.Angle(game["Crate"].Transform.Rotation, eye.Rotation);
    }

    /// <summary>Wherever the view takes it.</summary>
    [Theory]
    [InlineData(80f)]
    [InlineData(150f)]
    public void WhoStandsTurnsToWhatHangsBeforeHimAndHoldsOutAHand(float turn)
    {
        using TestGame game = TestGame.Load("taking-things");
        game.Run(1);
        playerController hero = game.Get<playerController>(Hero);
        Transform hand = hero.animator!.Bone(HumanBone.RightHand)!;
        // Before he takes anything, the hand hangs beside the body. The same range is checked
        // again at the end.
        Assert.InRange(Ahead(hand.Position), -0.3f, 0.3f);
        game.Tap(KeyCode.G);
        game.Run(1);
        TurnView(game, turn);
        game.Run(1.5);
        // Flattened, because the crate may hang higher or lower and only the direction on the
        // ground matters for how he stands.
        Vector3 way = (game["Crate"].Transform.Position - hero.Transform.Position).OnPlane(Vector3.UnitY);
        // Makes sure that the crate really went round with the view: at a turn of 80 it must be at
        // least 50 degrees from where it began, at 150 at least 120.
        Assert.InRange(Maths.Angle(way, Vector3.UnitZ), turn - 30f, 180f);
        Assert.InRange(Maths.Angle(way, hero.Transform.Forward), 0f, 5f);
        Assert.InRange(Ahead(hand.Position), 0.4f, 0.8f);
        // He has to come to rest. If turning his body moved the crate on, the two would chase each
        // other in a circle.
        Quaternion before = hero.Transform.Rotation;
        game.Run(0.5);
        Assert.Equal(0f, Rotation.Angle(before, hero.Transform.Rotation), 1f);
        game.Tap(KeyCode.G);
        game.Run(1);
        Assert.InRange(Ahead(hand.Position), -0.3f, 0.3f);

        // How far a point lies before him, whichever way he faces.
        float Ahead(Vector3 place) => hero.Transform.ToLocalPoint(place).Z;
    }

    /// <summary>Also what hangs beside him.</summary>
    [Fact]
    public void AThrowGoesWhereItsHolderLooks()
    {
        using TestGame game = TestGame.Load("taking-things");
        // Otherwise the dummy could stand in the line of sight.
        game["Dummy"].SetActive(false);
        game.Run(0.5);
        grabObjects hands = game.Get<grabObjects>(Hero);
        (hands.throwPower, hands.useThrowObjectsLayer, hands.throwObjectsLayerToCheck) = (5f, true, LayerMask.Everything);
        game.Tap(KeyCode.G);
        game.Run(1);
        Transform eye = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").getCameraTransform()!;
        Rigidbody crate = game.Get<Rigidbody>("Crate");
        // Puts the crate 1.5 beside the line of sight. Thrown merely in the direction of the view,
        // it would fly past the point at which he looks.
        crate.Transform.Position = eye.ToWorldPoint(new Vector3(1.5f, 0f, 4f));
        Assert.True(game.Scene.Physics.Look(eye.Position, eye.Forward, out RayHit seen));
        hands.throwRealisticGrabbedObject();
        // The direction is counted from the crate's own centre to the point seen, so the throw has
        // to be aimed and not only parallel to the view.
        Assert.InRange(Maths.Angle(crate.Velocity, seen.Point - crate.WorldCentreOfMass), 0f, 1f);
    }

    /// <summary>The key that throws back what a shield caught; without powers in hand it does nothing.</summary>
    [Fact]
    public void WithPowersInHandAHeldCrateFallsWhereOneLooks()
    {
        using TestGame game = TestGame.Load("taking-things");
        game["Dummy"].SetActive(false);
        game.Run(1);
        SceneObject crate = game["Crate"], mark = game["Game/Players/Player 1/HUD/Throw Mark"];
        game.Tap(KeyCode.G);
        game.Run(1);
        // No powers in hand yet, so the crate must still be held and its mark shown.
        game.Tap(KeyCode.R);
        Assert.True(heldThing.Of(crate) != null && mark.IsActive);

        game.Get<otherPowers>(Hero).setPowersModeState(true);
        game.Run(1);
        game.Tap(KeyCode.G);
        game.Run(1);
        // Read before the key, as the direction in which the crate should fall.
        Vector3 ahead = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").getCameraTransform()!.Forward;
        game.Tap(KeyCode.R);
        game.Frames(10);
        Assert.True(heldThing.Of(crate) == null && !mark.IsActive);
        Assert.InRange(Maths.Angle(crate.Get<Rigidbody>()!.Velocity, ahead), 0f, 15f);
        game.RunUntil(() => crate.Get<Rigidbody>()!.Velocity.Length() < 0.01f);
        // It could also lie still because it has no weight at all, so the strength of its gravity
        // is checked too.
        Assert.True(crate.Get<Rigidbody>()!.Gravity.Length() > 9f);
    }

    [Fact]
    public void WhatCanBreakDoesSoAgainOnceItWasCarried()
    {
        using TestGame game = TestGame.Load("taking-things");
        game.Run(0.5);
        crate box = game.Scene.Copy(game.Scene.Templates.Find("breakable-crate")!, new Vector3(3f, 0.5f, 0f), Quaternion.Identity)
            .Get<crate>()!;
        // Taken and let go at once. Whatever the hold switched off in the crate must be on again
        // afterwards.
        heldThing.take(box.Object, game.Get<grabObjects>(Hero), new holdWay(), static () => { })!.letGo();
        // The drop from five metres up has to break it, within two seconds.
        box.Transform.Position += new Vector3(0f, 5f, 0f);
        game.RunUntil(() => box.broken, 2);
    }

    [Fact]
    public void AHeldCrateNeverPassesAWallNorMovesItsHolder()
    {
        using TestGame game = TestGame.Load("taking-things");
        game["Dummy"].SetActive(false);
        game.Run(0.5);
        game.Tap(KeyCode.G);
        SceneObject crate = game["Crate"];
        game.Scene.Input.Press(KeyCode.W);
        // Checked in each frame and not only at the end, because a crate that slips into the wall,
        // or lifts its holder, might do so for a moment only.
        for (int i = 0; i < 400; i++)
        {
            game.Frames(1);
            Assert.True(crate.Transform.Position.Z < 8.9f, "it is in the wall");
            Assert.True(game[Hero].Transform.Position.Y < 0.1f, "the holder flies");
        }

        // Without this the test would also pass if the crate blocked his way and he never came
        // near the wall.
        Assert.True(game[Hero].Transform.Position.Z > 7f, "the crate holds its holder back");
    }

    /// <summary>It would follow him for ever, on the other side.</summary>
    [Fact]
    public void WhatStaysBehindAPillarIsLetGo()
    {
        using TestGame game = TestGame.Load("taking-things");
        game["Dummy"].SetActive(false);
        game.Run(0.5);
        grabObjects hands = game.Get<grabObjects>(Hero);
        game.Tap(KeyCode.G);
        game.Run(1.5);
        Assert.True(hands.grabbed);
        Vector3 crate = game["Crate"].Transform.Position;
        // Four walls at 0.6 and 0.7 from its centre close the crate in on each side. It is 0.5
        // high and has room inside, but can't follow when the player walks away.
        foreach ((Vector3 place, Vector3 size) in new[] { (new Vector3(0f, 0f, 0.6f), new Vector3(1.6f, 4f, 0.1f)),
            (new Vector3(0f, 0f, -0.6f), new Vector3(1.6f, 4f, 0.1f)), (new Vector3(0.7f, 0f, 0f), new Vector3(0.1f, 4f, 1.2f)),
            (new Vector3(-0.7f, 0f, 0f), new Vector3(0.1f, 4f, 1.2f)) })
        {
            game.Scene.Create("Pillar", crate + place).Add<BoxCollider>(box => box.Size = size);
        }

        game.Hold(2.5, KeyCode.S);
        // The hold ends by itself, without a key, and gives the hands back.
        Assert.False(hands.grabbed);
        Assert.True(hands.playerControllerManager!.isFree(claims.hands));
    }

    [Theory]
    [InlineData("Crate", 0.3f, true)]
    [InlineData("Iron Block", 0.3f, false)]
    [InlineData("Iron Block", 3f, true)]
    [InlineData("Great Block", 3f, false)]
    public void WhatIsHeavyLagsOrStaysOnTheGround(string name, float seconds, bool isLifted)
    {
        using TestGame game = TestGame.Load("taking-things");
        game.Run(0.5);
        SceneObject thing = game[name];
        float ground = thing.Transform.Position.Y;
        heldThing held = heldThing.take(thing, game.Get<grabObjects>(Hero), new holdWay(), static () => { })!;
        // Asks for a lift by one metre, of which 0.8 must be reached. The crate does so in 0.3
        // seconds, the iron block needs longer, and the great block doesn't get there even in 3,
        // so the force of the hold is limited.
        held.place += new Vector3(0f, 1f, 0f);
        game.Run(seconds);
        Assert.Equal(isLifted, thing.Transform.Position.Y > ground + 0.8f);
    }

    [Fact]
    public void AThrownCrateHurtsByItsSpeedAndATapOnlyPutsItDown()
    {
        using TestGame game = TestGame.Load("taking-things");
        game.Run(0.5);
        SceneObject crate = game["Crate"];
        health dummy = game.Get<health>("Dummy");
        float full = dummy.healthAmount;
        game.Tap(KeyCode.G);
        game.Run(1);
        // A tap only puts the crate down. A throw would have added the launchedObjects component,
        // which is therefore checked to be absent.
        game.Tap(KeyCode.Mouse0);
        game.Run(0.1);
        Assert.False(game.Get<grabObjects>(Hero).isGrabbedObject());
        Assert.Null(crate.Get<launchedObjects>());

        game.Run(1);
        game.Tap(KeyCode.G);
        game.Run(1);
        // The longer the button is held, the harder the throw, and letting go throws.
        game.Hold(2.5, KeyCode.Mouse0);
        game.Frames(1);
        Assert.InRange(crate.Get<Rigidbody>()!.Velocity.Length(), 14f, 18f);
        float speed = 0f;
        // Reads the speed before each frame, so that after the loop it is the last one before the
        // hit. Read after the frame, it would be the speed left over from the collision.
        for (int i = 0; i < 100 && dummy.healthAmount == full; i++)
        {
            speed = crate.Get<Rigidbody>()!.Velocity.Length();
            game.Frames(1);
        }

        // The dummy loses as much health as the crate had speed, within 1.
        Assert.Equal(speed, full - dummy.healthAmount, 1f);
    }

    [Fact]
    public void ADoorSwingsWithinItsLimitsAndABlockSlidesAlongItsRail()
    {
        using TestGame game = TestGame.Load("taking-things");
        game.Run(0.3);
        grabObjects hands = game.Get<grabObjects>(Hero);
        Transform hinge = game["Hand Door/Hinge"].Transform;
        game[Hero].Transform.Position = new Vector3(5f, 0f, -3f);
        game.Run(0.3);
        Assert.Equal(hinge.Object, hands.currentObjectToGrabFound);
        game.Tap(KeyCode.G);
        // Pushes the mouse by 150 * 40 = 6000, far more than the door needs, so that it comes up
        // against its limit at 100 degrees.
        for (int i = 0; i < 150; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(40f, 0f));
            game.Frames(1);
        }

        Assert.Equal(100f, hinge.LocalRotation.ToEuler().Y, 3f);
        game.Tap(KeyCode.G);
        Assert.False(hands.isGrabbedObject());

        game[Hero].Transform.Position = new Vector3(8.6f, 0f, -3.5f);
        SceneObject slide = game["Slide"];
        // Teleporting him leaves the view as the door left it, so it is set straight before he
        // takes the block.
        hands.playerCameraManager!.Transform.Rotation = Quaternion.Identity;
        game.Run(0.2);
        hands.grabCurrenObject(slide);
        game.Run(0.5);
        Assert.True(slide.Transform.Position.X > 7.5f, "it doesn't move");
        // Compared without tolerance: the rail runs along X, and the block may not leave it by the
        // least bit in Y or Z.
        Assert.Equal((1.1f, -1.5f), (slide.Transform.Position.Y, slide.Transform.Position.Z));
        game.Run(2);
        // Nobody pressed a key: by now the block has left the hands by itself, and the lamp of the
        // rail is lit.
        Assert.False(hands.isGrabbedObject());
        Assert.True(game["Rail Lamp"].IsActive);
    }

    [Fact]
    public void AGearTurnsInTheHandAndAThingStaysAtItsFixedPlaceInTheView()
    {
        using TestGame game = TestGame.Load("taking-things");
        game.Run(0.3);
        grabObjects hands = game.Get<grabObjects>(Hero);
        SceneObject gear = game["rotatoryGear"], crate = game["Crate"];
        game[Hero].Transform.Position = new Vector3(-7.4f, 0f, -2.4f);
        game.Run(0.3);
        Assert.Equal(gear, hands.currentObjectToGrabFound);
        game.Tap(KeyCode.G);
        game.Run(0.4);
        Assert.Equal(gear, hands.objectHeld);
        // Holding is enough to turn it, about 60 degrees in 0.4 seconds. The gear stays in its
        // place and isn't carried about.
        Assert.Equal(60f, Rotation.Angle(Quaternion.Identity, gear.Transform.LocalRotation), 8f);
        game.Tap(KeyCode.G);

        // From here on a thing keeps the place in the view at which it was taken, instead of going
        // to the middle.
        hands.grabInFixedPosition = true;
        (hands.canUseZoomWhileGrabbed, hands.maxZoomDistance) = (true, 6f);
        game[Hero].Transform.Position = new Vector3(0.8f, 0f, -3f);
        game.Run(0.5);
        Transform eye = hands.playerCameraManager!.getCameraTransform()!;
        // The crate's place as the eye sees it. He stands a little to the side, so it isn't in the
        // middle.
        Vector3 seen = eye.ToLocalPoint(crate.Transform.Position);
        hands.grabCurrenObject(crate);
        // The view turns by 60 degrees and the crate has to go with it, ending at almost the same
        // spot in the view.
        hands.playerCameraManager.Transform.Rotation = Rotation.Euler(0f, 60f, 0f);
        game.Run(2);
        Assert.Equal(crate, hands.objectHeld);
        Assert.InRange(Vector3.Distance(seen, eye.ToLocalPoint(crate.Transform.Position)), 0f, 0.35f);
        hands.inputResetFixedGrabedTransformPosition();
        game.Run(1.5);
        Assert.Equal(crate, hands.objectHeld);
        // After the reset it hangs in the middle, and it is still held.
        Assert.InRange(eye.ToLocalPoint(crate.Transform.Position).X, -0.15f, 0.15f);
    }

    [Fact]
    public void AThingHasOneOwnerAndLeavesItWhateverHappens()
    {
        using TestGame game = TestGame.Load("taking-things");
        game.Run(0.5);
        SceneObject crate = game["Crate"];
        grabObjects hands = game.Get<grabObjects>(Hero);
        // Four ways in which a hold ends without its key: another owner takes the thing, a helper
        // drops it, it is switched off, or its holder dies. Death comes last, because he can't
        // take anything afterwards.
        Action[] ends =
        [
            () => heldThing.take(crate, game.Get<health>("Dummy"), new holdWay(), static () => { })!.letGo(),
            () => Tarnwick_Utils.dropObject(game[Hero], crate),
            () => crate.SetActive(false),
            () => applyDamage.killCharacter(null, game[Hero], Vector3.UnitZ, Vector3.Zero, null, false),
        ];
        foreach (Action end in ends)
        {
            // One of the ends switches the crate off, so it is switched on again for the next.
            crate.SetActive();
            hands.grabCurrenObject(crate);
            Assert.True(hands.isGrabbedObject());
            game.Run(0.2);
            end();
            // Checked without a frame in between: each end has to clear the hands, the hold, the
            // gravity and the layer at once.
            Assert.False(hands.isGrabbedObject());
            Assert.Null(heldThing.Of(crate));
            Assert.True(crate.Get<Rigidbody>()!.UseGravity);
            Assert.Equal(0, crate.Layer);
        }
    }

    /// <summary>He answers for it: an explosion near enough costs everybody else.</summary>
    [Fact]
    public void WhoeverThrowsABarrelIsNotHurtByItAndOthersKnowWhoItWas()
    {
        using TestGame game = TestGame.Load("taking-things");
        game.Run(0.5);
        explosiveBarrel barrel = game.Get<explosiveBarrel>("Barrel");
        health hero = game.Get<health>(Hero), dummy = game.Get<health>("Dummy");
        float full = hero.healthAmount, others = dummy.healthAmount;
        game.Get<grabObjects>(Hero).grabCurrenObject(barrel.Object);
        game.Run(1);
        // He has let go before it explodes, yet he still answers for it.
        game.Get<grabObjects>(Hero).dropObject();
        // Within reach of the dummy. That the hero keeps all his health must come from his owning
        // the barrel, so the dummy's loss below proves that the explosion did harm at all.
        barrel.Transform.Position = game[Hero].Transform.Position + new Vector3(1f, 0f, 4.5f);
        barrel.explodeBarrel();
        game.Run(0.2);
        Assert.Equal(full, hero.healthAmount);
        Assert.True(dummy.healthAmount < others);
        Assert.Equal(game[Hero], barrel.barrelOwner);
    }

    /// <summary>As long as it is held, and until it lies still. Later somebody else may shoot at it.</summary>
    [Fact]
    public void ABarrelThatWasPutDownBelongsToNobody()
    {
        using TestGame game = TestGame.Load("taking-things");
        game.Run(0.5);
        explosiveBarrel barrel = game.Get<explosiveBarrel>("Barrel");
        game.Get<grabObjects>(Hero).grabCurrenObject(barrel.Object);
        // Longer than the barrel needs further down to forget its owner, so that holding it is
        // shown to keep him.
        game.Run(4);
        Assert.Equal(game[Hero], barrel.barrelOwner);
        game.Get<grabObjects>(Hero).dropObject();
        game.Run(0.3);
        // It is still falling or rolling, and whoever let it go is still responsible.
        Assert.Equal(game[Hero], barrel.barrelOwner);
        game.Run(4);
        // Putting it down must not set it off, or the missing owner would say nothing.
        Assert.False(barrel.exploded);
        Assert.Null(barrel.barrelOwner);
    }

    /// <summary>As far away as it was taken, and in third person that is farther than it hangs otherwise.</summary>
    [Fact]
    public void WhatStaysAtItsPlaceBeforeTheViewCanBeMovedAwayCloserAndToTheMiddle()
    {
        using TestGame game = TestGame.Load("taking-things");
        game["Dummy"].SetActive(false);
        game.Run(0.5);
        grabObjects hands = game.Get<grabObjects>(Hero);
        (hands.grabInFixedPosition, hands.closestHoldDistanceInFixedPosition) = (true, 4.5f);
        Transform eye = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").getCameraTransform()!;
        // Where the crate is before the key, as seen from the eye. Z is how far it is ahead, X and
        // Y how far it is off the middle.
        Vector3 taken = place();
        game.Tap(KeyCode.G);
        game.Run(1);
        // Taking it must not make it jump to the usual distance.
        Assert.True(Vector3.Distance(taken, place()) < 0.1f);
        turnWheel(1);
        // However much one turns, it goes no farther away than by one holdDistance from where it
        // was taken.
        Assert.InRange(place().Z - taken.Z, hands.holdDistance * 0.8f, hands.holdDistance);
        turnWheel(-1);
        // On the way back it stops at the nearest distance set above.
        Assert.Equal(4.5f, place().Z, 0.2f);
        hands.inputResetFixedGrabedTransformPosition();
        game.Run(1);
        Assert.True(hands.isGrabbedObject() && new Vector2(place().X, place().Y).Length() < 0.1f, $"it is at {place()}");

        Vector3 place() => eye.ToLocalPoint(game["Crate"].Transform.Position);

        // Thirty notches at once are more than enough to reach the limit, and the second
        // afterwards lets the crate follow.
        void turnWheel(int way)
        {
            for (int i = 0; i < 30; i++)
            {
                hands.inputZoomObject(way > 0);
            }

            game.Run(1);
        }
    }

    /// <summary>
    /// The crate begins as a child of the cart, so it would move and vanish with it if taking it
    /// off left the two joined.
    /// </summary>
    [Fact]
    public void WhatOneTookOffACartStaysWhereOnePutItDown()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "name": "Cart", "position": [0, 0.2, 1.2], "solid": { "size": [1, 0.4, 1] }, "Rigidbody": { "isKinematic": true },
              "children": [{ "template": "breakable-crate", "name": "Crate", "position": [0, 0.55, 0] }] }
            """);
        game.Run(0.5);
        SceneObject crate = game["Cart/Crate"];
        game.Tap(KeyCode.G);
        game.Run(1);
        game.Hold(1, KeyCode.S);
        game.Tap(KeyCode.G);
        game.Run(2);
        Vector3 place = crate.Transform.Position;
        // Moves the cart by 50 * 0.04 = 2 to the side. A crate that was still its child would be
        // carried along.
        for (int i = 0; i < 50; i++)
        {
            game["Cart"].Transform.Position += new Vector3(0.04f, 0f, 0f);
            game.Frames(1);
        }

        // Destroying the cart takes its children with it, which is the second way to find out
        // whether the crate still belongs to it.
        game["Cart"].Destroy();
        game.Frames(2);
        Assert.True(crate.IsAlive() && Vector3.Distance(place, crate.Transform.Position) < 0.05f, "it went with the cart");
    }

    [Fact]
    public void ATurretThatWasThrownStandsUpWhereItComesToLie()
    {
        using TestGame game = TestGame.Load("taking-things");
        game.Run(0.5);
        SceneObject turret = game.Scene.Copy(game.Scene.Templates.Find("turret")!, new Vector3(4f, 0.1f, 2f), Quaternion.Identity);
        game.Run(0.2);
        heldThing held = heldThing.take(turret, game.Get<grabObjects>(Hero), new holdWay(), static () => { })!;
        // Lifts the turret off the ground, so that it flies freely when it is launched.
        held.place += new Vector3(0f, 1.2f, 0f);
        game.Run(1);
        held.launch(new Vector3(2f, 2f, 2f), game[Hero]);
        game.Run(0.1);
        // Makes it tumble. Without a spin it might land on its feet, and standing up would not be
        // tested.
        turret.Get<Rigidbody>()!.AngularVelocity = new Vector3(6f, 0f, 3f);
        game.Run(4);
        Assert.InRange(Maths.Angle(turret.Transform.Up, Vector3.UnitY), 0f, 2f);
        Assert.Equal(0f, turret.Transform.Position.Y, 0.1f);
        // Back in its own layer, which it lost while it was held and flew.
        Assert.Equal(game.Scene.Project.FindLayer("Character"), turret.Layer);

        // Its weight now pulls towards +Z, so it has to stand up against that: its up ends at -Z,
        // as if on a wall.
        heldThing.take(turret, game.Get<grabObjects>(Hero), new holdWay(), static () => { })!.fallToward(
            Vector3.UnitZ, LayerMask.Of(0), "", null);
        game.Run(4);
        Assert.InRange(Maths.Angle(turret.Transform.Up, -Vector3.UnitZ), 0f, 2f);
    }

    /// <summary>Degrees to the right.</summary>
    private static void TurnView(TestGame game, float degrees)
    {
        // Moves the mouse until the view is the given angle away from where it began, so the
        // caller needn't know how sensitive the camera is. It may go too far by the turn of one
        // frame. The angle between two directions can't exceed 180, so more than that would never
        // end.
        Transform eye = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").getCameraTransform()!;
        Vector3 ahead = eye.Forward;
        while (Maths.Angle(ahead, eye.Forward) < degrees)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(60f, 0f));
            game.Frames(1);
        }
    }
}
