/*
 * Lets a player take over crates, characters, cars, a security camera and a flyer from a distance,
 * steers them and checks that both sides are as before once control ends. Control begins with a
 * key, gamepad or touch button, or by calling overrideElementControl, which returns whether it was
 * granted; it ends by a button, by stopCurrentOverrideControl or when the thing is lost.
 * takeControl does the whole start by key for the blue crate, and letDrive prepares a player for
 * vehicles. After most steps the game runs for a moment, because the camera and the claims on the
 * player need frames to change hands.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Taking control of a crate from afar, and coming back.</summary>
public sealed class RemoteControlTests
{
    private const string Hero = "Game/Players/Player 1/Character";

    [Fact]
    public void ACrateIsDrivenAlongItsCameraJumpsAndGivesThePlayerBack()
    {
        using TestGame game = TestGame.Load("remote-control");
        (overrideElementControlSystem control, SceneObject crate) = takeControl(game);
        playerController hero = control.playerControllerManager!;
        Camera camera = hero.playerCameraManager!.getMainCamera()!;
        Vector3 stand = hero.Transform.Position, start = crate.Transform.Position;
        // The camera has to follow the crate now, not the player, who stays where he was.
        Assert.InRange(Vector3.Distance(camera.Transform.Position, crate.Transform.Position), 2f, 5f);

        game.Hold(0.8, KeyCode.W);
        Assert.True(crate.Transform.Position.Z > start.Z + 0.8f, $"it is at {crate.Transform.Position}");
        game.Tap(KeyCode.Space);
        game.Run(0.2);
        Assert.True(crate.Transform.Position.Y > 0.6f, "it doesn't jump");
        game.Run(1);
        // Compared exactly: neither W nor Space may reach the player while he controls something
        // else.
        Assert.Equal(stand, hero.Transform.Position);

        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.False(control.usingOverride);
        // The complement of none asks for all kinds of claim at once, so a single forgotten one
        // fails here.
        Assert.True(hero.isFree(~claims.none));
        Assert.InRange(Vector3.Distance(camera.Transform.Position, hero.Transform.Position), 0f, 4f);
        // Control may change the body's mass and constraints for driving, and has to put both
        // back.
        Assert.Equal((40f, BodyConstraints.None), (crate.Get<Rigidbody>()!.Mass, crate.Get<Rigidbody>()!.Constraints));
        game.Hold(0.5, KeyCode.W);
        Assert.True(Vector3.Distance(stand, hero.Transform.Position) > 0.3f, "the player doesn't walk");
    }

    [Fact]
    public void WhatStoodInTheAirStandsThereAgain()
    {
        using TestGame game = TestGame.Load("remote-control");
        Rigidbody crate = game.Get<Rigidbody>("Blue Crate");
        // Set before control begins, as this is the state that has to be remembered. Driving needs
        // a body that moves, and letting go must make it kinematic again.
        crate.IsKinematic = true;
        takeControl(game);
        game.Hold(0.8, KeyCode.W);
        game.Tap(KeyCode.E);
        Assert.True(crate.IsKinematic);
    }

    /// <summary>
    /// In the first row the crate is there but beyond a reach of 1.5 m; in the second the reach is
    /// ample but the crate is inactive. Each has its own message.
    /// </summary>
    [Theory]
    [InlineData(1.5f, true, "Too far away")]
    [InlineData(20f, false, "Nothing there to control")]
    public void WhoGetsNothingReadsWhy(float reach, bool isThere, string why)
    {
        using TestGame game = TestGame.Load("remote-control");
        game.Run(0.5);
        game["Blue Crate"].SetActive(isThere);
        overrideElementControlSystem control = game.Get<overrideElementControlSystem>(Hero);
        control.raycastDistance = reach;
        game.Tap(KeyCode.Semicolon);
        game.Run(0.2);
        Assert.Equal((false, why), (control.usingOverride, game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words").Value));
    }

    [Fact]
    public void WhatAFriendHasSaysSo()
    {
        using TestGame game = Party.OfTwo("remote-control", new(0f, 0f, -4f), new(-4f, 0f, -6f));
        overrideElementControlSystem friend = game.Get<overrideElementControlSystem>("Game/Players/Player 2/Character");
        // The friend takes it by a direct call, so the key afterwards is the first player's try
        // and the message appears on his HUD.
        Assert.True(friend.overrideElementControl(game["Blue Crate"]));
        game.Run(0.3);
        game.Tap(KeyCode.Semicolon);
        game.Run(0.2);
        Assert.Equal((false, "Somebody else has it"), (game.Get<overrideElementControlSystem>(Hero).usingOverride,
            game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words").Value));
    }

    /// <summary>A camera that stands in the level can't show where the crate goes; it has the picture back afterwards.</summary>
    [Fact]
    public void FromBelowALockedViewOneSeesWhatOneControls()
    {
        using TestGame game = TestGame.Load("remote-control");
        playerCamera rig = game.Get<playerController>(Hero).playerCameraManager!;
        Transform axis = game.Scene.Create("Axis").Transform;
        axis.Position = new Vector3(0f, 5f, -9f);
        // The eye is a child of the axis with no offset of its own, so the locked camera stands
        // exactly at the axis, which the last check relies on.
        var view = new lockedCameraSystem.cameraAxis { axis = axis, cameraPosition = game.Scene.Create("Eye", axis).Transform };
        rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.locked, view);
        SceneObject crate = game["Blue Crate"];
        // Kinematic, it hangs in the air 3 m before him and 1.4 m up, where the key finds it
        // although the camera is elsewhere.
        crate.Get<Rigidbody>()!.IsKinematic = true;
        Transform hero = game[Hero].Transform;
        crate.Transform.Position = hero.Position + (hero.Forward * 3f) + new Vector3(0f, 1.4f, 0f);
        takeControl(game);
        game.Run(0.5);
        Assert.InRange(Vector3.Distance(rig.mainCamera!.Transform.Position, crate.Transform.Position), 2f, 5f);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.Equal(axis.Position, rig.mainCamera.Transform.Position);
    }

    [Fact]
    public void AGamepadAndAFingerTakeControlAndGiveItBack()
    {
        using TestGame game = TestGame.Load("remote-control");
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        // Taking control is a chord: button 6 is held while the directional pad goes down. The
        // frames between let the game see each change by itself.
        game.Scene.Input.Press(InputState.GamepadButton(1, 6));
        game.Frames(2);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadY, -1f);
        game.Frames(2);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadY, 0f);
        game.Scene.Input.Release(InputState.GamepadButton(1, 6));
        game.Run(0.8);
        overrideElementControlSystem control = game.Get<overrideElementControlSystem>(Hero);
        Assert.True(control.usingOverride);
        // Outside the chord, this one button gives control back.
        game.Tap(InputState.GamepadButton(1, 3));
        game.Run(0.8);
        Assert.False(control.usingOverride);

        using TestGame phone = TestGame.LoadOnPhone("remote-control");
        const string Buttons = "Game/Players/Player 1/HUD/Touch Controls/Panel/";
        phone.Run(0.5);
        control = phone.Get<overrideElementControlSystem>(Hero);
        // The order matters: the first button takes control and the second ends it, so
        // usingOverride must be true after one and false after the other. Each button must also be
        // showing when its turn comes.
        foreach (string name in (string[])["Take Control", "Use"])
        {
            Assert.True(phone[Buttons + name].IsActive, $"no button {name}");
            Hand.Touch(phone, Buttons + name);
            phone.Run(0.8);
            Assert.Equal(name == "Take Control", control.usingOverride);
        }
    }

    /// <summary>With the stick and the buttons of whoever controls it.</summary>
    [Theory]
    [InlineData("Blue Crate")]
    [InlineData("Helper")]
    public void FingersMoveWhatTheyControl(string name)
    {
        const string Panel = "Game/Players/Player 1/HUD/Touch Controls/Panel";
        using TestGame phone = TestGame.LoadOnPhone("remote-control");
        phone.Run(0.5);
        Assert.True(phone.Get<overrideElementControlSystem>(Hero).overrideElementControl(phone[name]));
        phone.Run(1);
        Vector3 start = phone[name].Transform.Position;
        Vector2 stick = Hand.Middle(phone, $"{Panel}/Walk/Knob");
        // The finger lands on the middle of the knob and moves two frames later, so the stick has
        // taken hold of it before it is drawn 80 pixels up.
        phone.Scene.Input.TouchDown(2, stick);
        phone.Frames(2);
        phone.Scene.Input.TouchMove(2, stick + new Vector2(0f, 80f));
        phone.Run(1);
        phone.Scene.Input.TouchUp(2);
        Assert.True(Vector3.Distance(start, phone[name].Transform.Position) > 0.8f, $"only at {phone[name].Transform.Position}");
        // Whatever it is comes to rest first, so that the height gained afterwards is due to the
        // jump.
        phone.Run(1);
        Hand.Touch(phone, $"{Panel}/Jump");
        phone.Run(0.2);
        Assert.True(phone[name].Transform.Position.Y > start.Y + 0.2f, "it doesn't jump");
        Hand.Touch(phone, $"{Panel}/Use");
        phone.Run(1);
        Assert.False(phone.Get<overrideElementControlSystem>(Hero).usingOverride);
    }

    [Fact]
    public void ACarIsDrivenFromAfarWhileThePlayerStandsStill()
    {
        using TestGame game = TestGame.Load("car");
        game.Run(1);
        playerController hero = game.Get<playerController>(Hero);
        overrideElementControlSystem control = letDrive(hero.Object);
        Transform car = game.Scene.Find<vehicleHUDManager>()!.Transform;
        // Twelve metres behind the car he is out of reach of its door, which the last step of the
        // test needs.
        hero.Transform.Position = car.Position - (12f * car.Forward);
        game.Run(0.5);
        Assert.True(control.overrideElementControl(car.Object));
        game.Run(1.5);
        (Vector3 start, Vector3 stand) = (car.Position, hero.Transform.Position);
        game.Hold(2, KeyCode.W);
        Assert.True(Vector3.Distance(start, car.Position) > 3f, "it doesn't drive");
        Assert.Equal(stand, hero.Transform.Position);
        mapSystem map = game.Scene.Find<mapSystem>()!;
        // The map follows whatever is being controlled, and has to return to the player
        // afterwards.
        Assert.Equal(car, map.player);
        game.Tap(KeyCode.E);
        game.Run(2);
        Assert.Equal(hero.Transform, map.player);
        Assert.True(!control.usingOverride && hero.isFree(~claims.none));

        // It stands far away now: nobody gets in from here.
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.False(hero.driving);
    }

    /// <summary>In a car, the same buttons open the list of its keys.</summary>
    [Fact]
    public void TheButtonsThatTakeACarMeanNothingElseInIt()
    {
        (TestGame game, Grip grip) = Grip.Begin("remote-control", PlayedDevice.Gamepad, "Player 1");
        using TestGame ends = game;
        overrideElementControlSystem control = game.Get<overrideElementControlSystem>(Hero);
        (control.useTagsToCheck, control.allowedTagsToControl) = (true, ["vehicle"]);
        // The car is copied in so that this level has something with the allowed tag.
        Transform car = game.Scene.Copy(game.Scene.Templates.Find("car")!, new Vector3(0f, 0.1f, -11f), Quaternion.Identity).Transform;
        game.Run(0.5);
        // The chord takes what the player looks at, so his view is first turned to a point 0.6 m
        // above the car's origin.
        Gaze.Rest(game, grip.Character.playerCameraManager!.getCameraTransform()!, car.Position + (Vector3.UnitY * 0.6f));
        grip.Tap("Take Control");
        game.Run(0.5);
        Assert.True(control.usingOverride);
        // The same chord would open the menu for somebody sitting in a car, so taking one from
        // afar must not trigger that as well.
        Assert.False(grip.Menus.playerMenuActive);
    }

    [Fact]
    public void AFriendRidesInTheCarThatIsDrivenFromAfar()
    {
        using TestGame game = Party.OfTwo("car", new(20f, 0f, 20f), new(24f, 0f, 20f));
        playerController hero = game.Get<playerController>(Hero), friend = game.Get<playerController>("Game/Players/Player 2/Character");
        overrideElementControlSystem control = letDrive(hero.Object);
        Transform car = game.Scene.Find<vehicleHUDManager>()!.Transform;
        Assert.True(control.overrideElementControl(car.Object));
        // Two metres to the left of the car, the friend is near enough to get in with the button
        // that follows.
        friend.Transform.Position = car.Position - (2f * car.Right);
        game.Run(0.5);
        game.Tap(InputState.GamepadButton(1, 3));
        game.Run(1);
        Vector3 start = car.Position;
        game.Hold(2, KeyCode.W);
        // The friend's getting in mustn't end the remote control or take the steering from the
        // hero.
        Assert.True(control.usingOverride && Vector3.Distance(start, car.Position) > 3f, "it doesn't drive");
        // After more than 3 m of driving he can be this near only if he rode along.
        Assert.InRange(Vector3.Distance(friend.Transform.Position, car.Position), 0f, 2f);

        // The hero lets go of it; his friend stays.
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.True(!control.usingOverride && hero.isFree(~claims.none));
        Assert.InRange(Vector3.Distance(friend.Transform.Position, car.Position), 0f, 2f);
    }

    /// <summary>Whoever asks second finds it taken; once the first has let go, it is his, and afterwards both are free.</summary>
    [Theory]
    [InlineData("Helper")]
    [InlineData("Blue Crate")]
    [InlineData("Watcher/Post")]
    [InlineData("Car")]
    public void OnlyOnePlayerHasIt(string name)
    {
        using TestGame game = Party.OfTwo(name == "Car" ? "car" : "remote-control", new(-3f, 0f, -6f), new(-4f, 0f, -6f));
        // In the "car" level the vehicle is found by its component; the other level has none, so
        // there the name decides.
        SceneObject thing = game.Scene.Find<vehicleHUDManager>()?.Object ?? game[name];
        overrideElementControlSystem[] players =
            [.. from number in new[] { 1, 2 } select letDrive(game[$"Game/Players/Player {number}/Character"])];
        Assert.True(players[0].overrideElementControl(thing));
        game.Run(0.5);
        // The refusal is checked while the first player still has it. The same call must succeed
        // once he has let go.
        Assert.False(players[1].overrideElementControl(thing), "two have it");
        players[0].stopCurrentOverrideControl();
        game.Run(1);
        Assert.True(players[1].overrideElementControl(thing), "it is lost");
        game.Run(0.5);
        players[1].stopCurrentOverrideControl();
        game.Run(1);
        Assert.All(players, static player => Assert.True(
            player.playerControllerManager!.isFree(claims.control) && player.playerInput!.inputCurrentlyActive));
        // Things without a body pass, and the helper is exempt. The others must not keep a
        // rotation lock that was set for driving.
        Assert.True(thing.Get<Rigidbody>() is not { } body || !body.Constraints.HasFlag(BodyConstraints.FreezeRotation) || name == "Helper",
            "it can't turn");
    }

    [Fact]
    public void SomebodyElseWalksAndJumpsForThePlayer()
    {
        using TestGame game = TestGame.Load("remote-control");
        game.Run(0.5);
        overrideElementControlSystem control = game.Get<overrideElementControlSystem>(Hero);
        playerController hero = control.playerControllerManager!, helper = game.Get<playerController>("Helper");
        SceneObject keys = game["Game/Players/Player 1/HUD/Corner/Body Keys"];
        Transform bars = game.Scene.Find<playerHealthBarManagementSystem>()!.healtSlidersParent!.Transform;
        Vector3 stand = hero.Transform.Position;
        // The view has to rest on the helper, because both the name over him and the key depend on
        // where the player looks.
        lookAt(game, helper.Object);
        Assert.True(isNamed(), "no name over the helper");
        game.Tap(KeyCode.Semicolon);
        game.Run(1);
        Assert.Equal(helper.Object, control.currentCharacter);
        Assert.True(keys.IsActive);
        Assert.False(isNamed(), "the name hangs before the eyes");

        // The view is turned away first, so walking ahead must follow the new direction and not
        // the one the helper had.
        game.Scene.Input.MoveMouseBy(new Vector2(100f, 0f));
        game.Run(0.5);
        Vector3 start = helper.Transform.Position, ahead = game["Helper/Rig"].Transform.Forward;
        game.Hold(1, KeyCode.W);
        // A dot product above 0.98 allows about 11 degrees between the way walked and the view.
        Assert.True(Vector3.Dot((helper.Transform.Position - start).Normalized(), ahead) > 0.98f,
            $"it went {helper.Transform.Position - start}");
        game.Frames(1);
        game.Tap(KeyCode.Space);
        game.Run(0.2);
        Assert.True(helper.Transform.Position.Y > 0.5f, "it doesn't jump");
        Assert.Equal(stand, hero.Transform.Position);

        game.Run(1);
        game.Tap(KeyCode.E);
        game.Run(1);
        start = helper.Transform.Position;
        game.Hold(0.5, KeyCode.W);
        // The keys belong to the player again, so the helper must not move at all while the player
        // does.
        Assert.Equal(start, helper.Transform.Position);
        Assert.True(Vector3.Distance(stand, hero.Transform.Position) > 0.3f, "the player doesn't walk");
        Assert.False(keys.IsActive);

        // Bars that are switched off don't count, so hiding a name is as good as removing it here.
        bool isNamed() =>
            bars.ChildList.Any(static bar => bar.Object.IsActive && bar.Object.Get<AIHealtSliderInfo>()!.nameText!.Value == "Helper");
    }

    [Fact]
    public void WhoLivesAgainHasHisNameAgain()
    {
        using TestGame game = TestGame.Load("remote-control");
        game.Run(0.5);
        health body = game.Get<health>("Helper");
        // The list collects three counts, alive, dead and revived. Comparing it with 1, 0, 1 also
        // fails if reviving adds a second bar beside an old one.
        List<int> names = [countNames()];
        body.killByButton();
        game.Run(0.5);
        names.Add(countNames());
        body.resurrect();
        game.Run(0.1);
        names.Add(countNames());
        Assert.Equal([1, 0, 1], names);

        // Unlike a test for visible names, this counts inactive bars as well, so a dead
        // character's bar has to be gone from the list.
        int countNames() => game.Scene.Find<playerHealthBarManagementSystem>()!.healtSlidersParent!.Transform.ChildList
            .Count(static bar => bar.Object.Get<AIHealtSliderInfo>()!.nameText!.Value == "Helper");
    }

    /// <summary>
    /// Whoever lies on the ground has no name over him, and has it back when he stands, but not for the one who looks through his eyes.
    /// </summary>
    [Fact]
    public void TheNameOfOnesOwnBodyStaysAwayAfterAFall()
    {
        using TestGame game = TestGame.Load("remote-control");
        game.Run(0.5);
        lookAt(game, game["Helper"]);
        game.Tap(KeyCode.Semicolon);
        game.Run(1);
        Assert.Equal(game["Helper"], game.Get<overrideElementControlSystem>(Hero).currentCharacter);
        health body = game.Get<health>("Helper");
        // These two calls stand for falling and getting up. The second would normally show the
        // name, but the player is looking out of this very body.
        body.setSliderVisibleState(false);
        body.setSliderVisibleState(true);
        game.Run(0.2);
        Transform bars = game.Scene.Find<playerHealthBarManagementSystem>()!.healtSlidersParent!.Transform;
        Assert.DoesNotContain(
            bars.ChildList, static bar => bar.Object.IsActive && bar.Object.Get<AIHealtSliderInfo>()!.nameText!.Value == "Helper");
    }

    [Fact]
    public void WhatIsRammedIsHurtAndAGentleTouchIsNot()
    {
        using TestGame game = TestGame.Load("remote-control");
        (_, SceneObject crate) = takeControl(game);
        health dummy = game.Get<health>("Dummy");
        float full = dummy.healthAmount;
        // The gentle speed has to come first: health is compared with the full value, and damage
        // from the fast one would still be there.
        foreach ((float speed, bool hurts) in ((float, bool)[])[(2f, false), (6.5f, true)])
        {
            // Each round starts 1.5 m before the dummy with the speed set directly, so the result
            // doesn't depend on how the crate drives.
            crate.Transform.Position = dummy.Transform.Position + new Vector3(0f, 0.41f, -1.5f);
            crate.Get<Rigidbody>()!.Velocity = new Vector3(0f, 0f, speed);
            game.Run(1);
            Assert.Equal(hurts, dummy.healthAmount < full);
        }
    }

    /// <summary>It turns as far as it can, and the player gets the own eyes back.</summary>
    [Fact]
    public void ASecurityCameraLendsItsEye()
    {
        using TestGame game = TestGame.Load("remote-control");
        game.Run(0.5);
        overrideElementControlSystem control = game.Get<overrideElementControlSystem>(Hero);
        Transform view = control.playerCameraManager!.getMainCamera()!.Transform, eye = game["Watcher/Post/Neck/Head/Eye"].Transform;

        // Nobody aims at the post itself, which is a hand wide.
        lookAt(game, game["Watcher"], beside: 2f);
        game.Tap(KeyCode.Semicolon);
        game.Run(1.5);
        // The view meets a part of the device, but control has to go to the object as a whole.
        Assert.Equal(game["Watcher"], control.currentCharacter);
        Assert.Equal(0f, Vector3.Distance(view.Position, eye.Position), 0.01f);
        Vector3 ahead = eye.Forward;
        game.Hold(0.5, KeyCode.D);
        // Turning right by an angle makes this product minus its sine, so the range stands for
        // about 12 to 64 degrees. A wrong direction would give a positive number.
        Assert.InRange(Vector3.Dot(eye.Right, ahead), -0.9f, -0.2f);
        game.Hold(3, KeyCode.D);
        // After 3.5 s of turning the neck must have stopped at its limit of 60 degrees.
        Assert.Equal(60f, Rotation.Angle(Quaternion.Identity, game["Watcher/Post/Neck"].Transform.LocalRotation), 1f);
        Assert.Equal(0f, Vector3.Distance(view.Forward, eye.Forward), 0.02f);
        game.Tap(KeyCode.E);
        game.Run(1.5);
        Assert.False(control.usingOverride);
        Assert.InRange(Vector3.Distance(view.Position, game[Hero].Transform.Position), 0f, 4f);
    }

    [Fact]
    public void HoweverItEndsThePlayerIsFree()
    {
        // Four endings without the key: the crate is destroyed, switched off or picked up by the
        // player himself, or the player dies.
        Action<TestGame, SceneObject>[] ends =
        [
            static (game, crate) => game.Scene.Destroy(crate),
            static (_, crate) => crate.SetActive(false),
            static (game, crate) => game.Get<grabObjects>(Hero).grabCurrenObject(crate),
            static (game, _) => applyDamage.killCharacter(null, game[Hero], Vector3.UnitZ, Vector3.Zero, null, false),
        ];
        // Each ending gets a fresh game, since it destroys or changes what the next one would
        // need.
        foreach (Action<TestGame, SceneObject> end in ends)
        {
            using TestGame game = TestGame.Load("remote-control");
            (overrideElementControlSystem control, SceneObject crate) = takeControl(game);
            end(game, crate);
            game.Run(0.2);
            Assert.False(control.usingOverride);
            Assert.True(control.playerControllerManager!.isFree(claims.camera));
            Assert.True(control.playerInput!.inputCurrentlyActive);
        }
    }

    [Fact]
    public void NobodyControlsWhatForbidsItOrLeadsNowhere()
    {
        using TestGame game = TestGame.Load("remote-control");
        game.Run(0.5);
        overrideElementControlSystem control = game.Get<overrideElementControlSystem>(Hero);
        Assert.False(control.overrideElementControl(game["Locked Crate"]));
        Assert.False(control.overrideElementControl(game["Barrel"]));
        (control.useTagsToCheck, control.allowedTagsToControl) = (true, ["enemy"]);
        // The tag would allow the dummy, so the refusal has to come from what it is.
        Assert.False(control.overrideElementControl(game["Dummy"]), "it pushes somebody who walks by himself");
        // A plain crate is driven by this shared controller. Without one there is nothing to drive
        // it with, and the request must be refused before anything has changed.
        control.defaultOverrideController = null;
        Assert.False(control.overrideElementControl(game["Blue Crate"]));
        // A refusal must leave no trace on the crate or on the player.
        Assert.Equal(BodyConstraints.None, game.Get<Rigidbody>("Blue Crate").Constraints);
        Assert.True(control.playerControllerManager!.isFree(claims.control));
    }

    [Fact]
    public void TheCameraStaysBeforeAWallAndEasesBack()
    {
        using TestGame game = TestGame.Load("remote-control");
        (_, SceneObject crate) = takeControl(game);
        overrideCameraController rig = game.Get<overrideCameraController>("Remote Driver/Rig");
        Transform eye = rig.getCameraTransform()!;
        // Facing along +X, the camera hangs on the -X side of the crate, which is the side of the
        // wall.
        rig.resetRotation(Rotation.Euler(0f, 90f, 0f));
        crate.Transform.Position = new Vector3(-4.6f, 0.4f, 3f);
        game.Frames(3);
        // At its full 3.6 m the eye would be at -4.6 - 3.6 = -8.2. Staying above -5.85 shows that
        // the wall holds it in.
        Assert.InRange(eye.Position.X, -5.85f, -5.2f);
        crate.Transform.Position = new Vector3(2f, 0.4f, 3f);
        game.Frames(2);
        // The eye sits behind its pivot on negative Z, so the sign is turned to get a distance.
        float near = -eye.LocalPosition.Z;
        // Two frames after the wall is out of the way the camera must still be near: it glides
        // back to 3.6 m and doesn't jump.
        Assert.InRange(near, 0.5f, 2f);
        game.Run(1.5);
        Assert.Equal(3.6f, -eye.LocalPosition.Z, 0.05f);
    }

    /// <summary>He is inside what he drives, and bears it no weight; under a roof he comes back beside it.</summary>
    [Fact]
    public void AHiddenPlayerDrivesAsWellAndComesBackUnderTheRoof()
    {
        using TestGame game = TestGame.Load("remote-control");
        overrideElementControlSystem control = game.Get<overrideElementControlSystem>(Hero);
        (control.hidePlayerWhileControlling, control.reapearCloseToControllerObject) = (true, true);
        (_, SceneObject crate) = takeControl(game);
        Vector3 start = crate.Transform.Position;
        game.Hold(0.8, KeyCode.W);
        Assert.True(crate.Transform.Position.Z > start.Z + 0.8f, $"it is at {crate.Transform.Position}");
        game.Run(1);
        // The underside is 1.8 m above the middle of the crate. At 8 m by 8 m the roof also covers
        // the places beside it, so there is no open spot close by.
        BoxCollider roof = game.Scene.Create("Roof", crate.Transform.Position + new Vector3(0f, 1.9f, 0f)).Add<BoxCollider>();
        roof.Size = new Vector3(8f, 0.2f, 8f);
        game.Run(0.1);
        game.Tap(KeyCode.E);
        game.Run(1);
        Vector3 place = game[Hero].Transform.Position;
        // The upper limit of 0.9 m rules out that he was put on top of the roof.
        Assert.InRange(place.Y, -0.1f, 0.9f);
        Assert.InRange(Vector3.Distance(place, crate.Transform.Position), 0f, 2f);
    }

    /// <summary>And doesn't fall from there.</summary>
    [Fact]
    public void WhoLetsGoOfACrateOnAWallStandsOnThatWall()
    {
        using TestGame game = TestGame.Load("remote-control");
        overrideElementControlSystem control = game.Get<overrideElementControlSystem>(Hero);
        (control.hidePlayerWhileControlling, control.reapearCloseToControllerObject) = (true, true);
        // The wall is 2 m thick around X = 21, so its near face is at X = 20.
        game.Scene.Wall(new Vector3(21f, 10f, 0f), new Vector3(2f, 20f, 20f));
        SceneObject crate = game["Blue Crate"];
        // The crate's own gravity pulls towards +X, so it rests on the wall as if that were the
        // floor.
        crate.Get<Rigidbody>()!.OwnGravity = new Vector3(9.81f, 0f, 0f);
        crate.Transform.Position = new Vector3(19.4f, 10f, 0f);
        game.Run(0.5);
        Assert.True(control.overrideElementControl(crate));
        game.Run(1);
        game.Tap(KeyCode.E);
        game.Run(2);
        Transform hero = game[Hero].Transform;
        // On this wall up is -X, so he must have taken over the gravity of the crate and not
        // merely its place.
        Assert.True(!control.usingOverride && hero.Up.X < -0.99f);
        // The crate was 10 m up; with ordinary gravity he would have slid down the wall after two
        // seconds.
        Assert.InRange(hero.Position.Y, 8f, 12f);
    }

    /// <summary>Out of sight and out of reach, he is where he was: beside a crate, or far from a car.</summary>
    [Theory]
    [InlineData("remote-control")]
    [InlineData("car")]
    public void AHiddenPlayerComesBackWhereHeWas(string room)
    {
        using TestGame game = TestGame.Load(room);
        game.Run(1);
        playerController hero = game.Get<playerController>(Hero);
        overrideElementControlSystem control = letDrive(hero.Object);
        control.hidePlayerWhileControlling = true;
        SceneObject thing = game.Scene.Find<vehicleHUDManager>()?.Object ?? game["Blue Crate"];
        // Noted before he is hidden, because without reapearCloseToControllerObject this is where
        // he has to return.
        Vector3 stand = hero.Transform.Position;
        Assert.True(control.overrideElementControl(thing));
        game.Run(1);
        // Hidden means both: the mesh is off, and computer-steered characters can't notice him.
        Assert.False(hero.characterMeshGameObject!.IsActive);
        Assert.False(hero.isCharacterVisibleToAI());
        game.Hold(1.5, KeyCode.W);
        game.Frames(2);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.True(hero.characterMeshGameObject.IsActive && hero.isCharacterVisibleToAI() && hero.isFree(claims.control));
        Assert.Equal(0f, Vector3.Distance(stand, hero.Transform.Position), 0.1f);
    }

    [Fact]
    public void WhoComesBackBesideItCanBeThrownOut()
    {
        using TestGame game = TestGame.Load("remote-control");
        overrideElementControlSystem control = game.Get<overrideElementControlSystem>(Hero);
        (control.hidePlayerWhileControlling, control.reapearCloseToControllerObject,
            control.addForceOnReapear, control.forceOnReapear) = (true, true, true, 6f);
        takeControl(game);
        Transform hero = game[Hero].Transform;
        game.Tap(KeyCode.E);
        // One frame lets him appear beside the crate, so the height is measured from there and not
        // from where he stood before.
        game.Frames(1);
        float start = hero.Position.Y;
        game.Run(0.3);
        Assert.True(hero.Position.Y > start + 0.5f, $"from {start} to {hero.Position.Y}");
    }

    [Fact]
    public void NobodyWalksInADeadBody()
    {
        using TestGame game = TestGame.Load("remote-control");
        game.Run(0.5);
        overrideElementControlSystem control = game.Get<overrideElementControlSystem>(Hero);
        Assert.True(control.overrideElementControl(game["Helper"]));
        game.Run(1);
        // The death of the body ends control by itself; no key is pressed.
        game.Get<health>("Helper").killCharacter();
        game.Run(0.2);
        Assert.True(!control.usingOverride && control.playerControllerManager!.isFree(claims.control));
    }

    [Fact]
    public void FromACarHeComesBackBesideIt()
    {
        using TestGame game = TestGame.Load("car");
        game.Run(1);
        playerController hero = game.Get<playerController>(Hero);
        overrideElementControlSystem control = letDrive(hero.Object);
        control.reapearCloseToControllerObject = true;
        Transform car = game.Scene.Find<vehicleHUDManager>()!.Transform;
        Assert.True(control.overrideElementControl(car.Object));
        game.Run(1.5);
        game.Hold(3, KeyCode.W);
        // Read before he lets go, since the car may roll on afterwards.
        Vector3 place = car.Position;
        game.Tap(KeyCode.E);
        game.Run(0.1);
        // The lower limit keeps him from appearing inside the car, the upper one from being left
        // where he began.
        Assert.InRange(Vector3.Distance(hero.Transform.Position, place), 0.8f, 5f);
    }

    /// <summary>An event gave him the other one: his hands don't steer both.</summary>
    [Fact]
    public void WhoDrovePutsTheFirstVehicleDown()
    {
        using TestGame game = TestGame.Load("car");
        game.Run(0.5);
        // The second car stands 8 m to the side, so the two don't touch while one of them drives.
        SceneObject other = game.Scene.Copy(game["Car"], game["Car"].Transform.Position + new Vector3(8f, 0f, 0f), Quaternion.Identity);
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, game[Hero]);
        game.Run(1);
        IKDrivingSystem seats = other.GetInChildren<IKDrivingSystem>()!;
        // The seats must allow remote driving before the driver is set, because he is still in the
        // first car and not beside this one.
        seats.setCanBeDrivenRemotelyState(true);
        seats.setDriverExternally(game[Hero]);
        game.Run(0.5);
        Vector3 first = game["Car"].Transform.Position, second = other.Transform.Position;
        game.Hold(1.5, KeyCode.W);
        // The first car has lost its driver and may move 0.2 m at most, while the same key sends
        // the second one off.
        Assert.InRange(Vector3.Distance(first, game["Car"].Transform.Position), 0f, 0.2f);
        Assert.InRange(Vector3.Distance(second, other.Transform.Position), 1f, 30f);
    }

    [Fact]
    public void ACrateOnAWallDrivesAndJumpsThere()
    {
        using TestGame game = TestGame.Load("remote-control");
        game.Run(0.5);
        SceneObject crate = game["Blue Crate"];
        crate.Transform.Position = new Vector3(-5.4f, 1.2f, 3f);
        // Gravity points to -X, so the wall is the ground and +X is up. That is why the jump is
        // measured along X.
        crate.GetOrAdd<artificialObjectGravity>().setCurrentGravity(-Vector3.UnitX);
        game.Run(0.5);
        overrideElementControlSystem control = game.Get<overrideElementControlSystem>(Hero);
        Assert.True(control.overrideElementControl(crate));
        game.Run(1);
        Vector3 start = crate.Transform.Position;
        game.Hold(0.5, KeyCode.W);
        Assert.True(Vector3.Distance(start, crate.Transform.Position) > 0.4f, "it doesn't drive");
        // Driving along the wall must not change X, or the crate has come off it.
        Assert.Equal(start.X, crate.Transform.Position.X, 0.1f);
        game.Tap(KeyCode.Space);
        game.Run(0.2);
        Assert.True(crate.Transform.Position.X > start.X + 0.2f, "it doesn't jump");
    }

    /// <summary>It brings its own controller, camera and keys.</summary>
    [Fact]
    public void WhatIsMadeToBeDrivenStandsFastUntilSomebodyDrivesIt()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -4] }, "Players/Player/Character": { "overrideElementControlSystem": {} } } },
            {
              "name": "Rover", "position": [0, 0.4, 2], "solid": { "size": 0.8 }, "Rigidbody": { "mass": 40, "isKinematic": true },
              "objectToOverrideSystem": { "objectToOverride": "." },
              "overrideInputManager": {
                "overrideCameraControllerManager": "Rig",
                "startOverrideFunction": [".", "overrideController.changeControllerState", true],
                "stopOverrideFunction": [".", "overrideController.changeControllerState", false],
                "multiAxesList": [{ "axesName": "Movement", "axes": [
                  { "name": "Crouch", "buttonPressType": "getKeyDown", "buttonEvent": [".", "overrideController.inputSetBrakeState", true] },
                  { "name": "Crouch", "buttonPressType": "getKeyUp", "buttonEvent": [".", "overrideController.inputSetBrakeState", false] },
                ] }],
              },
              "overrideController": { "moveSpeedMultiplier": 0.3, "topSpeed": 7, "layerMask": ["Default"], "raycastDistance": 0.12, "overrideCameraTransform": "Rig" },
              "children": [{ "name": "Rig", "overrideCameraController": { "cameraTransform": "Eye" }, "children": [{ "name": "Eye", "position": [0, 1, -4] }] }],
            }
            """);
        // The rover's input manager calls its controller through the events in the JSON: starting
        // and stopping switch it on and off, and pressing and releasing Crouch sets and frees the
        // brake.
        overrideElementControlSystem control = game.Get<overrideElementControlSystem>(Hero);
        Rigidbody rover = game.Get<Rigidbody>("Rover");
        game.Run(0.5);
        Assert.True(control.overrideElementControl(rover.Object));
        game.Run(0.5);
        game.Hold(1, KeyCode.W);
        // The controller's top speed is 7, and the range leaves a little room on both sides.
        Assert.InRange(rover.Velocity.Z, 5f, 8f);
        // C is the Crouch key, so holding it brakes the rover, which must stand within 0.6 s.
        game.Hold(0.6, KeyCode.C);
        Assert.Equal(0f, rover.Velocity.Length(), 0.1f);
        Assert.InRange(rover.Transform.Position.Z, 4f, 12f);
        control.stopCurrentOverrideControl();
        // No frame has run since the call, so the body must be kinematic and the player free as
        // soon as it returns.
        Assert.True(rover.IsKinematic && game.Get<playerController>(Hero).isFree(claims.control));
    }

    [Fact]
    public void SwitchedOffItTakesNothing()
    {
        using TestGame game = TestGame.Load("remote-control");
        overrideElementControlSystem control = game.Get<overrideElementControlSystem>(Hero);
        // Switched off before the first frame, so the component must also bear starting in that
        // state.
        control.Enabled = false;
        game.Run(0.5);
        game.Tap(KeyCode.Semicolon);
        game.Run(0.8);
        Assert.False(control.usingOverride);
        Assert.True(control.playerControllerManager!.isFree(claims.control));
        control.Enabled = true;
        // The same key works once it is on again; takeControl checks that itself.
        takeControl(game);
    }

    /// <summary>He wouldn't survive it.</summary>
    [Fact]
    public void NobodyComesBackBesideAFlyerHighUp()
    {
        using TestGame game = TestGame.Load("flyer");
        game.Run(1);
        playerController hero = game.Get<playerController>(Hero);
        overrideElementControlSystem control = letDrive(hero.Object);
        // Reappearing close by is asked for, so his return to the old place comes from the height
        // and not from the setting.
        control.reapearCloseToControllerObject = true;
        SceneObject flyer = game.Scene.Find<flyingController>()!.Object;
        Vector3 stand = hero.Transform.Position;
        Assert.True(control.overrideElementControl(flyer));
        game.Run(1);
        // The flyer is moved up while he controls it, because the height at the moment of letting
        // go is what counts.
        flyer.Transform.Position += new Vector3(0f, 40f, 0f);
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.False(control.usingOverride);
        Assert.Equal(0f, Vector3.Distance(stand, hero.Transform.Position), 0.3f);
    }

    /// <summary>
    /// Turns the camera rig until the view points at the target, plus the given degrees to the
    /// side. It sets the pitch to 0, so the target should be near eye height.
    /// </summary>
    private static void lookAt(TestGame game, SceneObject target, float beside = 0f)
    {
        Transform rig = game["Game/Players/Player 1/Camera Rig"].Transform,
            view = game.Get<playerController>(Hero).playerCameraManager!.getMainCamera()!.Transform;
        // Turning the rig also moves the camera, which changes the direction to the target, so it
        // is worked out afresh three times.
        for (int i = 0; i < 3; i++)
        {
            Vector3 way = target.Transform.Position - view.Position;
            // With X before Z, a target straight along +Z gives 0 degrees and one along +X gives
            // 90, as a yaw needs.
            rig.EulerAngles = new Vector3(0f, (MathF.Atan2(way.X, way.Z) * Maths.RadiansToDegrees) + beside, 0f);
            game.Run(0.2);
        }
    }

    /// <summary>Alone or beside a friend, who has the first one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoTakesUpAnotherGamepadMeanwhileSteersOnWithIt(bool hasFriend)
    {
        using TestGame game = hasFriend
            ? Party.OfTwo("remote-control", Vector3.Zero, new Vector3(3f, 0f, 0f)) : TestGame.Load("remote-control");
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Scene.Input.PlugGamepad(2, "Other pad");
        game.Run(0.5);
        Assert.True(game.Get<overrideElementControlSystem>(Hero).overrideElementControl(game["Helper"]));
        game.Run(1);
        Vector3 start = game["Helper"].Transform.Position;
        // Gamepad 2 has not been used yet. Its stick must reach the helper, whom the player
        // controls, whether gamepad 1 is his own or his friend's.
        game.Scene.Input.MoveGamepad(2, GamepadAxis.LeftY, 1f);
        game.Run(1);
        Assert.True(Vector3.Distance(start, game["Helper"].Transform.Position) > 0.5f, "It stands still.");
    }

    [Fact]
    public void TheKeysStillSteerAfterAFriendHasLostHisGamepad()
    {
        using TestGame game = Party.OfTwo("remote-control", Vector3.Zero, new Vector3(3f, 0f, 0f));
        Assert.True(game.Get<overrideElementControlSystem>(Hero).overrideElementControl(game["Helper"]));
        game.Run(1);
        // Gamepad 1 belongs to the friend. Losing it may change how devices are shared out, but
        // the first player's keys must go on working for the body he controls.
        game.Scene.Input.UnplugGamepad(1);
        game.Run(0.5);
        game.Tap(KeyCode.Space);
        game.Run(0.2);
        Assert.True(game["Helper"].Transform.Position.Y > 0.3f, "It doesn't jump.");
    }

    /// <summary>From where he stands.</summary>
    private static overrideElementControlSystem letDrive(SceneObject player)
    {
        // A player who already has the component keeps it and gets new tags, so this works in
        // levels with and without it.
        overrideElementControlSystem control = player.GetOrAdd<overrideElementControlSystem>();
        (control.useTagsToCheck, control.allowedTagsToControl) = (true, ["vehicle"]);
        return control;
    }

    /// <summary>
    /// Takes control by key, as a player would. It needs a level whose first view has the blue
    /// crate in sight, and fails here if the key catches something else.
    /// </summary>
    private static (overrideElementControlSystem Control, SceneObject Crate) takeControl(TestGame game)
    {
        game.Run(0.5);
        game.Tap(KeyCode.Semicolon);
        // The handover takes time, so callers get a crate that is ready to be driven.
        game.Run(0.8);
        overrideElementControlSystem control = game.Get<overrideElementControlSystem>(Hero);
        Assert.Equal(game["Blue Crate"], control.currentCharacter);
        return (control, game["Blue Crate"]);
    }

    /// <summary>Whoever looks out of something else turns his view as far as out of his own eyes.</summary>
    [Theory]
    [InlineData("Blue Crate")]
    [InlineData("Helper")]
    public void TheHandTurnsEachViewAsFar(string thing)
    {
        using var game = TestGame.Load("remote-control");
        game.Run(0.5);
        float own = Turn();
        game.Get<overrideElementControlSystem>("Game/Players/Player 1/Character").overrideElementControl(game[thing]);
        game.Run(2);
        // Both turns use the same mouse movement, so a ratio near 1 means that the view has the
        // same sensitivity in another body as in his own.
        Assert.InRange(Turn() / own, 0.9f, 1.1f);

        float Turn()
        {
            // The main camera is looked up at each call, since another one may be in use after
            // control has changed.
            Transform eye = game.Scene.Rendering.MainCamera!.Transform;
            // Without its Y part the direction shows the sideways turn alone, however far either
            // view is tilted.
            Vector3 before = eye.Forward with { Y = 0f };
            game.Scene.Input.MoveMouseBy(new(200f, 0f));
            game.Run(1);
            return Maths.Angle(before, eye.Forward with { Y = 0f });
        }
    }
}
