/*
 * Casts powers at guards, crates, turrets, friends and a lever in small rooms, and checks what
 * moves, what it costs and what is left behind. A test loads or builds its own game, lets it
 * settle, aims or stands in place, then casts by mouse or by calling the power directly, and lets
 * time pass before it looks. Calling directly skips the choice of power and the click, while going
 * through the mouse also brings in energy and messages. The helpers at the end share one way of
 * aiming: they turn the camera rig, since the powers act on what the camera looks at.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Powers that push, draw, carry, join and exchange what is there, cast as a player does it.</summary>
public sealed class PowersOnThingsTests
{
    private const string Player = "Game/Players/Player 1";
    private const string Hero = $"{Player}/Character";

    [Fact]
    public void APushThrowsTheGuardOffTheBridgeAndHeKnowsWhoDidIt()
    {
        using TestGame game = TestGame.Load("push-and-pull");
        game.Run(0.5);
        game.Hold(0.8, KeyCode.W);
        game.Run(0.4);
        otherPowers powers = game.Get<otherPowers>(Hero);
        SceneObject guard = game["Guard"];
        float energy = powers.getCurrentEnergyAmount();

        // He neither sees nor hears: only the push itself can tell him.
        findObjectivesSystem mind = guard.Get<findObjectivesSystem>()!;
        mind.Enabled = false;
        mind.enemies.Clear();
        mind.fullEnemyList.Clear();
        game.Tap(KeyCode.Mouse0);
        game.RunUntil(() => game.Get<playerController>("Guard").isPlayerDead(), 1, "he falls");
        Assert.Contains(game[Hero], mind.fullEnemyList);
        ParticleSystem wave = game.Scene.FindObject("Push Wave")!.Get<ParticleSystem>()!;
        // A forward Z above 0.9 means that the wave points within about 26 degrees of the way the
        // guard is pushed.
        Assert.True(wave.ParticleCount > 0 && wave.Transform.Forward.Z > 0.9f, "nobody sees what pushes him");
        game.Run(2.5);
        // The push costs 20, with a tolerance of 8 because energy may come back in the seconds
        // since: from 100, anything between 72 and 88 passes.
        Assert.Equal(energy - 20f, powers.getCurrentEnergyAmount(), 8f);
        // Once he is limp it is the hips that show where his body lies, so they are measured and
        // not the root object.
        Assert.True(guard.Get<ragdollActivator>()!.hipsRigidbody!.Transform.Position.Z > 2.5f, "he lies on the bridge");
    }

    [Fact]
    public void APushMovesTheGuardWhoLiesThereAlready()
    {
        using TestGame game = TestGame.Load("push-and-pull");
        // The box is 1 thick and centred at 49.5, so its top is at 50, the height at which both
        // characters are then placed.
        SceneObject ground = game.Scene.Create("Ground", new Vector3(40f, 49.5f, 0f));
        ground.Add<BoxCollider>().Size = new Vector3(60f, 1f, 60f);
        game["Guard"].Get<findObjectivesSystem>()!.Enabled = false;
        game["Guard"].Transform.Position = new Vector3(40f, 50f, 1.6f);
        game[Hero].Transform.Position = new Vector3(40f, 50f, 0f);
        game.Run(0.5);
        ragdollActivator guard = game.Get<ragdollActivator>("Guard");
        // A push without any force makes him fall where he stands, so what moves him later can
        // only be the cast.
        guard.pushCharacter(Vector3.Zero);
        game.Run(1);
        // He has to be lying before the cast; a guard who had got up again would make this the
        // same test as the one on the bridge.
        Assert.Equal(ragdollActivator.healthState.fallen, guard.playerState);
        float before = guard.hipsRigidbody!.Transform.Position.Z;
        game.Tap(KeyCode.Mouse0);
        game.Run(1);
        Assert.True(guard.hipsRigidbody.Transform.Position.Z > before + 1.5f, "he lies where he lay");
    }

    /// <summary>
    /// It costs nothing, and he reads why, though crates fly. With somebody beside it who falls it is a push like any other.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ATurretStandsFastAndThePlayerIsTold(bool hasCompany)
    {
        using TestGame game = TestGame.Load("push-and-pull");
        game["Guard"].Get<findObjectivesSystem>()!.Enabled = false;
        // With company the guard stands 0.8 beside the turret, within the same push; without it he
        // is 9 away to the side.
        game["Guard"].Transform.Position = new Vector3(hasCompany ? 0.8f : -9f, 0f, -4.4f);
        game.Run(1.7);
        SceneObject turret = game.Scene.Copy(game.Scene.Templates.Find("turret")!, new Vector3(0f, 0f, -4.4f), Quaternion.Identity);
        game.Run(0.1);
        otherPowers powers = game.Get<otherPowers>(Hero);
        float energy = powers.getCurrentEnergyAmount();
        game.Tap(KeyCode.Mouse0);
        game.Run(0.6);
        string words = game.Get<usingDevicesSystem>(Hero).interactionMessageText!.Value;
        // Both results are compared at once: alone, the message appears and no more than 10 energy
        // is gone; with company there is no message and more than 10 is gone.
        Assert.Equal((hasCompany ? "" : "Turret stands fast", hasCompany), (words, powers.getCurrentEnergyAmount() < energy - 10f));
        Assert.Equal(-4.4f, turret.Transform.Position.Z, 0.01f);
    }

    /// <summary>Though he stood beside the one that was meant. What he falls off later is his own affair again.</summary>
    [Fact]
    public void AFriendWhoIsPushedOffATowerGetsUpAgain()
    {
        using TestGame game = Party.OfTwo("push-and-pull", new(0f, 0f, -0.3f), new(2f, 0f, -0.3f));
        SceneObject tower = game.Scene.Create("Tower", new Vector3(40f, 50f, 0f));
        // The top of the tower is at 50.5 and its edge 2 from the middle. The friend at Z 1.4 has
        // only 0.6 to go before he falls.
        tower.Add<BoxCollider>().Size = new Vector3(4f, 1f, 4f);
        game.Scene.Create("Ground", new Vector3(40f, -0.5f, 0f)).Add<BoxCollider>().Size = new Vector3(400f, 1f, 400f);
        playerController friend = game.Get<playerController>("Game/Players/Player 2/Character");
        game[Hero].Transform.Position = new Vector3(40f, 50.5f, 0f);
        friend.Transform.Position = new Vector3(40f, 50.5f, 1.4f);
        // He is hurt before he falls, so getting up again can't be put down to full health.
        friend.Get<health>()!.takeConstantDamage(70f);
        game.Run(0.5);
        game.Tap(KeyCode.Mouse0);
        game.RunUntil(() => friend.Transform.Position.Y < 20f, 8, "he falls");
        // Being on the ground isn't enough: his legs must be free as well, which they aren't while
        // he still lies there.
        game.RunUntil(() => friend.isFree(claims.legs) && friend.playerOnGround, 20, "he gets up");
        Assert.False(friend.isDown);
        // The same height without a push: he is put in the air beside the tower, and this fall
        // must bring him down. It shows that the protection ended with the first one.
        friend.Transform.Position = new Vector3(60f, 60f, 0f);
        game.RunUntil(() => friend.isDown, 12, "he falls by himself");
    }

    /// <summary>He doesn't lie about while his stick does nothing.</summary>
    [Fact]
    public void AFriendWhomAPushMeetsStaysOnHisFeet()
    {
        using TestGame game = Party.OfTwo("push-and-pull", new(0f, 0f, -0.3f), new(0f, 0f, -2f));
        // The floor's top is at 0 and it reaches 30 to every side, so a friend who is pushed off
        // the bridge still has ground under him.
        game.Scene.Create("Ground", new Vector3(0f, -0.5f, 0f)).Add<BoxCollider>().Size = new Vector3(60f, 1f, 60f);
        game["Guard"].Destroy();
        playerController friend = game.Get<playerController>("Game/Players/Player 2/Character");
        // He stands 1.5 straight ahead of the caster, within reach of the push, and the guard has
        // been removed so that nobody else is met.
        friend.Transform.Position = game[Hero].Transform.Position + (game[Hero].Transform.Forward * 1.5f);
        game.Run(0.3);
        Vector3 from = friend.Transform.Position;
        game.Tap(KeyCode.Mouse0);
        // His legs are checked ten times in one second, so even a short fall between cast and end
        // would be noticed.
        for (int i = 0; i < 10; i++)
        {
            game.Run(0.1);
            Assert.True(friend.isFree(claims.legs));
        }

        // The push has to move him at least 2, so it isn't simply ignored, but no more than 4.5.
        Assert.InRange(Vector3.Distance(from, friend.Transform.Position), 2f, 4.5f);
    }

    /// <summary>He has just got out and stands before its arm.</summary>
    [Fact]
    public void AFlyerBesideOneIsPushedAsideAndTakesNobodyAlong()
    {
        using var game = TestGame.FromObjects("""
            { "template": "grid-floor" }, { "template": "flyer", "name": "Flyer" },
            { "template": "game", "inside": { "Players/Player": { "position": [-1.3, 0, 0.55] }, "Players/Player/Character": {
              "otherPowers": { "powersModeActive": true, "shootsettings": { "powersList": { "4": { "powerEnabled": true } } } } } } }
            """);
        // The scene is put together from templates, so it gets a second to settle before the
        // position he stood at is noted.
        game.Run(1);
        Vector3 stood = game[Hero].Transform.Position;
        game.Tap(KeyCode.Mouse0);
        game.Run(2);
        Assert.True(game["Flyer"].Transform.Position.X > 1f, $"it stays at {game["Flyer"].Transform.Position}");
        Assert.True(Vector3.Distance(stood, game[Hero].Transform.Position) < 0.3f, "it takes him along");
    }

    [Theory]
    [InlineData("push-and-pull", KeyCode.Alpha6, 5)]
    [InlineData("telekinesis", KeyCode.Alpha7, 6)]
    public void CratesComeAndFlyWhereThePlayerLooksOrAreAsBefore(string room, KeyCode key, int number)
    {
        using TestGame game = TestGame.Load(room);
        game.Run(0.5);
        game.Tap(key);
        List<Rigidbody> crates = [];
        game.Scene.FindAll(crates);
        // Keeps the loose crates: bodies tagged as boxes that make noise, without those that have
        // a grabbedObjectState or a crate component.
        crates.RemoveAll(static body => body.Object.Tag != "box" || body.Get<grabbedObjectState>() != null
            || body.Get<crate>() != null || body.Get<noiseSystem>() == null);
        // The count guards the filter. If it let nothing through, each Assert.All below would pass
        // without having checked a crate.
        Assert.Equal(number, crates.Count);

        game.Tap(KeyCode.Mouse0);
        game.Run(2);
        Assert.All(crates, static body => Assert.NotNull(heldThing.Of(body.Object)));
        Assert.All(crates, static body => Assert.True(body.Transform.Position.Y > 1f, $"{body.Object.Path} lies on the ground"));
        Assert.True(game[$"{Player}/HUD/Sights/Cross"].IsActive, "one doesn't see where they will fly");

        // The lower of the two hands is measured, so both must be raised above 1.3 while he holds
        // the crates.
        Assert.True(LowerHand() > 1.3f, "nobody sees that he holds them");

        // One breaks away: the others stay.
        heldThing.Of(crates[0].Object)!.lose();
        game.Frames(2);
        Assert.NotNull(heldThing.Of(crates[1].Object));

        // A short tap while he holds them lets them down. Afterwards weight, tag and layer must be
        // what they were, or other code would no longer treat them as crates.
        game.Tap(KeyCode.Mouse0);
        game.Run(1.5);
        Assert.All(crates, static body => Assert.True(
            heldThing.Of(body.Object) == null && body.UseGravity && body.Object.Tag == "box" && body.Object.Layer == 0));
        Assert.True(game.Get<playerController>(Hero).isFree(claims.hands));
        Assert.True(LowerHand() < 1f);

        game.Tap(KeyCode.Mouse0);
        game.Run(1);
        // The tap before has drawn them again. Holding the button for a second and then letting go
        // throws them instead of dropping them, hence the speed of more than 10 along Z.
        game.Hold(1, KeyCode.Mouse0);
        game.Frames(2);
        Assert.All(crates, static body => Assert.True(body.Velocity.Z > 10f, $"{body.Object.Path} flies {body.Velocity}"));

        float LowerHand() => MathF.Min(HeightOf(HumanBone.LeftHand), HeightOf(HumanBone.RightHand));
        float HeightOf(HumanBone hand) => game.Get<playerController>(Hero).animator!.Bone(hand)!.Position.Y;
    }

    [Fact]
    public void WhoLosesThePowerToDrawLosesWhatItHolds()
    {
        using TestGame game = TestGame.Load("push-and-pull");
        game.Run(0.5);
        game.Tap(KeyCode.Alpha6);
        game.Tap(KeyCode.Mouse0);
        game.Run(1);
        attrackObjectsSystem power = game.Get<attrackObjectsSystem>(Hero);
        // Makes sure that he does hold something, since otherwise losing the power would have
        // nothing to release.
        Assert.True(power.carryingObjects);
        power.setAttractionEnabledState(false);
        game.Frames(2);
        // The claim on his hands must go together with the crates, or he couldn't use them for
        // anything else.
        Assert.True(!power.carryingObjects && game.Get<playerController>(Hero).isFree(claims.hands));
    }

    [Theory]
    [InlineData("push-and-pull", KeyCode.Alpha6)]
    [InlineData("telekinesis", KeyCode.Alpha7)]
    public void WhatHoversIsSeenAlsoInFirstPerson(string room, KeyCode key)
    {
        using TestGame game = TestGame.Load(room);
        game.Run(0.5);
        game.Tap(key);
        game.Tap(KeyCode.V);
        game.Run(1);
        game.Tap(KeyCode.Mouse0);
        game.Run(2);
        Transform eye = game.Get<playerCamera>($"{Player}/Camera Rig").getCameraTransform()!;
        for (int i = 1; i <= 2; i++)
        {
            Vector3 way = game[$"Crate {i}"].Transform.Position - eye.Position;
            // The dot product of two unit vectors is the cosine of the angle between them, so 0.6
            // allows a crate to be about 53 degrees from the middle of the view.
            Assert.True(Vector3.Dot(way.Normalized(), eye.Forward) > 0.6f, $"crate {i} is beside the picture");
        }
    }

    [Theory]
    [InlineData("push-and-pull", KeyCode.Alpha6)]
    [InlineData("telekinesis", KeyCode.Alpha7)]
    public void ADeadOneDropsWhatHoversAboutHim(string room, KeyCode key)
    {
        using TestGame game = TestGame.Load(room);
        game.Run(0.5);
        game.Tap(key);
        game.Tap(KeyCode.Mouse0);
        game.Run(1);
        Assert.NotNull(heldThing.Of(game["Crate 1"]));
        applyDamage.killCharacter(null, game[Hero], Vector3.UnitZ, Vector3.Zero, null, false);
        // No frame is run after the killing, so the crate must be let go within that call and not
        // at the next update.
        Assert.Null(heldThing.Of(game["Crate 1"]));
    }

    [Fact]
    public void TwoCratesFlyTogetherAndOneFliesToWhatMoves()
    {
        using TestGame game = TestGame.Load("joining");
        game.Run(0.5);
        SceneObject one = game["Crate 1"], other = game["Crate 2"], platform = game["Platform"];
        float apart = Vector3.Distance(one.Transform.Position, other.Transform.Position);
        // The first cast only marks a crate. A second one on the same crate must not join it to
        // itself; only another object starts the flight, and joinObjects stays true until the two
        // have met.
        join(game, one);
        Assert.False(game.Get<joinObjectsPower>(Hero).joinObjects);
        join(game, one);
        Assert.False(game.Get<joinObjectsPower>(Hero).joinObjects);
        join(game, other);
        Assert.True(game.Get<joinObjectsPower>(Hero).joinObjects);
        game.RunUntil(() => !game.Get<joinObjectsPower>(Hero).joinObjects, 2, "the crates meet");
        // They must have covered a good part of the way: crates that began 5 apart have to end
        // less than 3 apart.
        Assert.True(Vector3.Distance(one.Transform.Position, other.Transform.Position) < apart * 0.6f);
        Assert.True(one.Get<Rigidbody>()!.UseGravity && other.Get<Rigidbody>()!.UseGravity);
        // The flight puts this component on a crate to notice the collision, and it has to be gone
        // when the flight is over.
        Assert.Null(one.Get<checkCollisionType>());

        game.Run(1);
        // The platform moves, so the crate must follow where it is now and not where it was when
        // it was marked. Being large, it counts as met at up to 2.7 between the middles.
        join(game, platform);
        join(game, one);
        game.RunUntil(() => !game.Get<joinObjectsPower>(Hero).joinObjects, 4, "the crate meets the platform");
        Assert.True(Vector3.Distance(one.Transform.Position, platform.Transform.Position) < 2.7f,
            $"{one.Transform.Position} and {platform.Transform.Position}");
    }

    /// <summary>The aim itself passes over what lies on the ground.</summary>
    [Fact]
    public void SeenFromAboveOneJoinsWhatTheMarkCovers()
    {
        using TestGame game = TestGame.Load("joining");
        playerController hero = game.Get<playerController>(Hero);
        Sights.Show(game, hero, Sights.Above);
        // The mark on the screen becomes the cursor of the locked camera, so aiming follows it and
        // not the middle of the picture.
        hero.playerCameraManager!.setCurrentLockedCameraCursor(game.Get<Element>($"{Player}/HUD/Aim Mark"));
        hero.enableOrDisableAiminig(true);
        game["Crate 1"].Transform.Position = new Vector3(-2f, 0.3f, -4f);
        game["Crate 2"].Transform.Position = new Vector3(2f, 0.3f, -4f);
        game.Run(0.2);
        foreach (string crate in new[] { "Crate 1", "Crate 2" })
        {
            Sights.Aim(game, hero, game[crate].Transform.Position);
            game.Get<joinObjectsPower>(Hero).activatePower();
            // The mark hangs on the crate as a child, so finding it there shows that the cast met
            // this crate and not the ground beneath it.
            Assert.NotNull(game[crate].Find("Join Mark"));
        }

        game.RunUntil(() => !game.Get<joinObjectsPower>(Hero).joinObjects, 2, "the crates meet");
    }

    [Fact]
    public void WhatWasMarkedWaitsForTheOtherInALoadedGame()
    {
        using TestGame game = TestGame.LoadToSave("joining");
        join(game, game["Crate 1"]);
        for (int round = 0; round < 2; round++)
        {
            // The first round saves in the ordinary way and the second at a checkpoint. The second
            // starts from a game that was itself loaded, so the mark has to survive being saved
            // twice.
            game.SaveAndLoad(atCheckpoint: round == 1);
            game.Run(0.5);
            Assert.NotNull(game["Crate 1"].Find("Join Mark"));
        }

        join(game, game["Crate 2"]);
        // Only one cast is made after loading. The joining can start from it only if the first
        // crate is remembered as chosen and not merely drawn with a mark.
        Assert.True(game.Get<joinObjectsPower>(Hero).joinObjects);
    }

    /// <summary>What was joined is free as soon as one of the two is dead.</summary>
    [Fact]
    public void ACrateLetsWhomItKilledLieInPeace()
    {
        using TestGame game = TestGame.Load("joining");
        game.Run(0.5);
        // He is left with so little health that the blow of the crate kills him, which is the case
        // to be tested.
        game.Get<health>("Guard").takeHealth(95f);
        game.Run(0.5);
        join(game, game["Crate 1"]);
        // His position is at his feet, so the aim goes 1.2 higher to meet the body.
        aim(game, game["Guard"].Transform.Position + new Vector3(0f, 1.2f, 0f));
        game.Get<joinObjectsPower>(Hero).activatePower();
        Assert.True(game.Get<joinObjectsPower>(Hero).joinObjects);
        game.RunUntil(() => game.Get<health>("Guard").dead, 4);
        game.Run(0.2);
        Assert.False(game.Get<joinObjectsPower>(Hero).joinObjects);
    }

    /// <summary>Whichever part of it the crate touches.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ACrateThatHasMetTheOtherIsLetGo(bool isDeadGuard)
    {
        using TestGame game = TestGame.Load("joining");
        SceneObject other = game["Guard"];
        other.Transform.Position = new Vector3(2f, 0f, 0f);
        game.Run(0.5);
        if (isDeadGuard)
        {
            applyDamage.killCharacter(null, other, Vector3.UnitZ, Vector3.Zero, null, false);
            game.Run(2);
            // A dead guard is a limp body of many parts, so the hips are aimed at, and not the
            // root object.
            other = other.Get<ragdollActivator>()!.hipsRigidbody!.Object;
        }
        else
        {
            other.Destroy();
            other = game.Scene.Create("Box of parts", new Vector3(2f, 0.3f, 0f));
            // The collider sits on a child while the rigid body is on the parent, so what the
            // crate touches isn't the object that was joined. The meeting has to be recognised all
            // the same.
            game.Scene.Create("Part", other.Transform).Add<BoxCollider>().Size = new Vector3(0.6f);
            other.Add<Rigidbody>();
        }

        join(game, game["Crate 1"]);
        join(game, other);
        joinObjectsPower power = game.Get<joinObjectsPower>(Hero);
        Assert.True(power.joinObjects);
        game.RunUntil(() => !power.joinObjects, 2, "they have met");
    }

    /// <summary>A door that opens to shots still hears them, and a crate that somebody takes on its way doesn't hang in the air.</summary>
    [Fact]
    public void WhatWasJoinedIsAsBefore()
    {
        using TestGame game = TestGame.Load("joining");
        game.Run(0.5);
        SceneObject one = game["Crate 1"], other = game["Crate 2"];
        // This component was there before the joining and listens to triggers for its own ends.
        // The power may borrow it, but must neither remove it nor leave its own settings in it.
        checkCollisionType own = one.Add<checkCollisionType>(ear => ear.onTriggerEnter = true);
        join(game, one);
        join(game, other);
        // Somebody takes the crate while it flies. The joining must then end by itself, and
        // letting go afterwards must give the crate its weight back.
        heldThing held = heldThing.take(other, game.Get<playerController>(Hero), new holdWay(), static () => { })!;
        game.RunUntil(() => !game.Get<joinObjectsPower>(Hero).joinObjects, 6);
        held.letGo();
        game.Frames(2);
        Assert.True(other.Get<Rigidbody>()!.UseGravity && !other.Get<Rigidbody>()!.IsWeightless);
        // It must be the very component added above, with no target left and the collision flag
        // off again.
        Assert.Equal(own, one.Get<checkCollisionType>());
        Assert.Null(own.objectToCollide);
        Assert.False(own.onCollisionEnter);
    }

    [Fact]
    public void WhoSwapsStandsWhereTheGuardStoodAndNeitherIsInTheGround()
    {
        using TestGame game = TestGame.Load("joining");
        game.Run(0.5);
        SceneObject guard = game["Guard"], hero = game[Hero];
        // Both places are noted before the cast, since afterwards the two have changed them.
        Vector3 here = hero.Transform.Position, there = guard.Transform.Position;
        aim(game, there + new Vector3(0f, 1.2f, 0f));
        game.Get<changeObjectsPositionPower>(Hero).activatePower();
        game.Run(1);
        Assert.True(Vector3.Distance(hero.Transform.Position, there) < 0.4f, $"{hero.Transform.Position}");
        // Height is left out of this distance and checked by itself below, so a guard sunk into
        // the ground can't hide behind the tolerance of 2 allowed sideways.
        Assert.True(Vector3.Distance(guard.Transform.Position.OnPlane(Vector3.UnitY), here.OnPlane(Vector3.UnitY)) < 2f,
            $"{guard.Transform.Position}");
        Assert.Equal(0f, guard.Transform.Position.Y, 0.1f);
        Assert.Contains(hero, guard.Get<findObjectivesSystem>()!.fullEnemyList);
    }

    /// <summary>It doesn't fall where it is put.</summary>
    [Fact]
    public void ATurretThatIsSwappedStandsOnTheGround()
    {
        using TestGame game = TestGame.Load("joining");
        game.Run(0.5);
        SceneObject guard = game["Guard"], hero = game[Hero];
        Vector3 place = guard.Transform.Position;
        // The guard has to be gone at once, because the turret is put in the same place in the
        // next step.
        guard.DestroyNow();
        SceneObject turret = game.Scene.Copy(game.Scene.FindTemplate("turret")!, place, Quaternion.Identity);
        game.Run(0.5);
        float height = hero.Transform.Position.Y;
        aim(game, turret.Transform.Position + new Vector3(0f, 0.6f, 0f));
        game.Get<changeObjectsPositionPower>(Hero).activatePower();
        game.Run(2);
        Assert.InRange(Vector3.Distance(hero.Transform.Position, place), 0f, 0.6f);
        // The hero stood on the ground, so his former height is the one the turret must have after
        // two seconds.
        Assert.Equal(height, turret.Transform.Position.Y, 0.1f);
    }

    /// <summary>No ground is near, and none is needed: each floats where the other was. So it is for who lies in the air.</summary>
    [Theory]
    [InlineData("crate")]
    [InlineData("guard")]
    [InlineData("lying guard")]
    public void WhereNothingHasWeightBothChangePlaces(string what)
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "weightless-room", "scale": 2 },
            { "template": "game", "inside": { "Players/Player/Character": { "otherPowers": { "powersModeActive": true } } } },
            { "template": "crate", "name": "crate", "position": [0, 5, 4], "active": false },
            { "template": "guard", "name": "guard", "position": [0, 5, 4], "active": false },
            """);
        SceneObject hero = game[Hero], target = game[what == "crate" ? "crate" : "guard"];
        game.Run(0.5);
        hero.Transform.Position = new Vector3(0f, 5f, -4f);
        target.SetActive();
        // A crate has no such component, and then nothing is set; a guard would otherwise act by
        // himself while he is being placed.
        target.Get<findObjectivesSystem>()?.Enabled = false;
        game.Run(0.5);
        if (what == "lying guard")
        {
            target.Get<ragdollActivator>()!.damageToFall();
            game.Run(0.3);
        }

        Transform eye = game.Get<playerCamera>($"{Player}/Camera Rig").getCameraTransform()!;
        // Instead of turning the camera, the target is brought to it: this is the way from its
        // middle to a point 8 ahead of the eye, exactly on the line of aim.
        Vector3 way = eye.Position + (eye.Forward * 8f) - Middle(target);
        if (what == "lying guard")
        {
            // A limp body doesn't follow its root, so the model is laid at the new place as a
            // whole; others are simply moved.
            target.Get<ragdollActivator>()!.model.lay(Middle(target) + way, Vector3.UnitY);
        }
        else
        {
            target.Transform.Position += way;
        }

        game.Frames(1);
        // Middles are compared and not positions, since a character's position is at his feet
        // while a crate's is at its centre. They are read one frame after the move.
        Vector3 here = Middle(hero), there = Middle(target);
        game.Get<changeObjectsPositionPower>(Hero).activatePower();
        game.Frames(2);
        Assert.True(Vector3.Distance(Middle(hero), there) < 0.8f, $"he is at {Middle(hero)}, not at {there}");
        Assert.True(Vector3.Distance(Middle(target), here) < 0.8f, $"the {what} is at {Middle(target)}, not at {here}");

        // Chooses what stands for the middle: the object's own position while it is limp,
        // otherwise the middle its gravitySystem gives, and the position again for things without
        // one, such as a crate.
        static Vector3 Middle(SceneObject thing) =>
            thing.Get<ragdollActivator>() is { currentState: ragdollActivator.ragdollState.ragdolled } ? thing.Transform.Position
            : thing.Get<gravitySystem>()?.middle ?? thing.Transform.Position;
    }

    /// <summary>The camera has moved aside to see him, and its middle shows the land beyond.</summary>
    [Fact]
    public void WhoeverStrikesAtArmsLengthCanBeSwapped()
    {
        using TestGame game = TestGame.Load("joining");
        game.Run(0.5);
        SceneObject guard = game["Guard"], hero = game[Hero];
        guard.Get<findObjectivesSystem>()!.Enabled = false;
        guard.Transform.Position = hero.Transform.Position + (hero.Transform.Forward * 1.1f);
        game.Run(1);
        // The guard's place is read after he has had a second to settle, and the swap is checked
        // directly after the call, without running a frame.
        Vector3 there = guard.Transform.Position;
        game.Get<changeObjectsPositionPower>(Hero).activatePower();
        Assert.True(Vector3.Distance(hero.Transform.Position, there) < 0.4f, $"{hero.Transform.Position}");
    }

    [Fact]
    public void LooseThingsFallToTheWallAndALeverIsPulledFromAfar()
    {
        using TestGame game = TestGame.Load("joining");
        game.Run(0.5);
        aim(game, new Vector3(-3f, 3f, 13.7f));
        game.Get<changeGlobalGravityPower>(Hero).activatePower();
        game.Run(3);
        // The wall was aimed at near Z 13.7, so a crate beyond 13 has fallen all the way to it,
        // while the character must stay behind -5.
        Assert.True(game["Crate 1"].Transform.Position.Z > 13f);
        Assert.True(game[Hero].Transform.Position.Z < -5f, "the character falls, too");

        // Nor does who comes to life later.
        SceneObject later = game.Scene.Copy(game.Scene.FindTemplate("guard")!, new Vector3(6f, 0.1f, -8f), Quaternion.Identity);
        later.SetActive();
        game.Run(1);
        // A guard made after the change still has the usual upward direction and stands at height
        // 0: what fell was chosen by the cast and doesn't extend to newcomers.
        Assert.Equal(Vector3.UnitY, later.Get<playerController>()!.currentNormal);
        Assert.Equal(0f, later.Transform.Position.Y, 0.1f);
        later.Destroy();

        aim(game, new Vector3(0.05f, 0.9f, 9f));
        game.Get<useDevicesAtDistancePower>(Hero).activatePower();
        game.Run(1);
        Assert.True(game["Lamp/Lamp"].IsActive);
        // The lamp was lit from afar. If the use key still reached the lever, this tap would work
        // it again.
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.True(game["Lamp/Lamp"].IsActive, "the use key reaches it, too");
    }

    /// <summary>By the mouse: at the sky, which nothing can be done to, and at what each is meant for.</summary>
    [Theory]
    [InlineData(KeyCode.Alpha1, "Crate 1", 0.2f, 8f)]
    [InlineData(KeyCode.Alpha2, "Guard", 1.2f, 25f)]
    [InlineData(KeyCode.Alpha3, "Ledge", 0f, 30f)]
    [InlineData(KeyCode.Alpha4, "Lever", 0.9f, 10f)]
    public void ACastInVainCostsNothing(KeyCode key, string target, float height, float cost)
    {
        using TestGame game = TestGame.Load("joining");
        game.Run(0.5);
        otherPowers powers = game.Get<otherPowers>(Hero);
        // Without this, energy would come back between the casts and the exact comparisons below
        // would fail.
        powers.regeneratePower = false;
        game.Tap(key);
        cast(game, new Vector3(0f, 60f, 10f));
        Assert.Equal(100f, powers.getCurrentEnergyAmount());
        cast(game, game[target].Transform.Position + new Vector3(0f, height, 0f));
        // The row for the guard costs 25, so 75 must be left. The cast at the sky took nothing,
        // and only this second one is paid for.
        Assert.Equal(100f - cost, powers.getCurrentEnergyAmount());
    }

    /// <summary>What he was told is no longer true then.</summary>
    [Fact]
    public void WhoeverCastsInVainReadsItOnlyUntilHeCastsBetter()
    {
        using TestGame game = TestGame.Load("joining");
        game.Run(0.5);
        SceneObject message = game["Game/Players/Player 1/HUD/Device Message"];
        game.Tap(KeyCode.Alpha1);
        aim(game, new Vector3(0f, 60f, 10f));
        game.Hold(0.1, KeyCode.Mouse0);
        game.Run(0.5);
        Assert.True(message.IsActive);
        // The same power is cast again, now at a crate it can act on. Success must take the
        // message away within 0.2 seconds.
        aim(game, game["Crate 1"].Transform.Position + new Vector3(0f, 0.2f, 0f));
        game.Hold(0.1, KeyCode.Mouse0);
        game.Run(0.2);
        Assert.False(message.IsActive);
    }

    /// <summary>The secondary action of that power: the player stands on the wall, and comes back.</summary>
    [Fact]
    public void WhoFallsAlongWalksOnTheWall()
    {
        using TestGame game = TestGame.Load("joining");
        game.Run(0.5);
        playerController hero = game.Get<playerController>(Hero);
        game.Tap(KeyCode.Alpha3);
        hero.Transform.Position = new Vector3(-4f, 0f, -6f);
        aim(game, new Vector3(-4f, 3f, 13.7f));
        game.Tap(KeyCode.R);
        // The wall faces towards negative Z, so this asks that his up direction is within about 8
        // degrees of straight out of it and that he has landed.
        game.RunUntil(() => hero.currentNormal.Z < -0.99f && hero.playerOnGround, 4, "he stands on the wall");
        Vector3 start = hero.Transform.Position;
        game.Hold(0.5, KeyCode.W);
        Assert.True(Vector3.Distance(start, hero.Transform.Position) > 1f);
        // On this wall Z is his height. It may change by no more than 0.1 while he covers more
        // than 1 in the other directions, so he walks and doesn't fall or float.
        Assert.Equal(start.Z, hero.Transform.Position.Z, 0.1f);
    }

    /// <summary>Nor is it on the use key then, from seven metres away.</summary>
    [Fact]
    public void WhoReachesForWhatAFriendUsesPaysNothing()
    {
        using TestGame game = TestGame.Load("joining");
        game.Run(0.5);
        otherPowers powers = game.Get<otherPowers>(Hero);
        usingDevicesSystem hands = game.Get<usingDevicesSystem>(Hero);
        powers.regeneratePower = false;
        List<Collider> parts = [];
        game["Lever"].GetInChildren(parts);
        // The component goes on the part tagged as a device, which is the one the power and the
        // use key deal with.
        parts.Find(static part => part.Object.Tag == "device")!.Object.Add<busyThing>();
        game.Tap(KeyCode.Alpha4);
        cast(game, game["Lever"].Transform.Position + new Vector3(0f, 0.9f, 0f));
        // Nothing is paid, nothing is left for the use key, and the message joins the lever's name
        // to the words from saysWhenTaken.
        Assert.Equal((100f, null, "Lever is busy"),
            (powers.getCurrentEnergyAmount(), hands.objectToUse, hands.interactionMessageText!.Value));
    }

    /// <summary>
    /// Stands for a device that somebody else is using: it answers that it is taken, whoever asks,
    /// and supplies the end of the message.
    /// </summary>
    private sealed class busyThing : Component, IServesOnePlayer
    {
        public string saysWhenTaken => "is busy";

        public bool isTakenFrom(SceneObject character) => true;
    }

    /// <summary>
    /// Casts with the chosen power by mouse. The button is held for 0.1 seconds so that it counts
    /// as a short press, and the second afterwards lets cost and effect take place before they are
    /// read.
    /// </summary>
    private static void cast(TestGame game, Vector3 place)
    {
        aim(game, place);
        game.Hold(0.1, KeyCode.Mouse0);
        game.Run(1);
    }

    /// <summary>
    /// Calls the power directly, so it works whichever power is chosen. Two calls on different
    /// objects are needed to start a joining.
    /// </summary>
    private static void join(TestGame game, SceneObject thing)
    {
        aim(game, thing.Transform.Position);
        game.Get<joinObjectsPower>(Hero).activatePower();
    }

    private static void aim(TestGame game, Vector3 place)
    {
        playerCamera rig = game.Get<playerCamera>($"{Player}/Camera Rig");
        // Turning the rig also moves the camera, which changes the way to the target. Four rounds,
        // each starting from the camera's new position, bring the line of sight onto it.
        for (int i = 0; i < 4; i++)
        {
            Vector3 way = place - rig.getCameraTransform()!.Position;
            // The rig turns only sideways, so the height is taken out of the direction; looking up
            // or down is left to the angle set next.
            rig.Transform.Rotation = Rotation.Look(way.OnPlane(Vector3.UnitY));
            // Looking up is a negative angle in degrees: a place 3 higher and 4 away along the
            // ground gives about -36.9.
            rig.setLookAngleValue(new Vector2(0f, -MathF.Atan2(way.Y, way.OnPlane(Vector3.UnitY).Length()) * 180f / MathF.PI));
            game.Run(0.1);
        }
    }
}
