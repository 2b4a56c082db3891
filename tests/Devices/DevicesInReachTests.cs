/*
 * Checks which device the use key would act on, what the prompt says about it, which line is drawn
 * around it, and how a device takes hold of the player and lets him go. Most tests place the
 * character with Stand, read Prompt or IsOutlined, press E and look at what has changed, often at
 * a lamp. Tests that need other surroundings build a game of their own, some through WalkUp, which
 * walks the player up to a thing in first person. The test runner makes a new instance for each
 * test, so the shared scene begins afresh.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Finds, sees and uses things as a player does.</summary>
public sealed class DevicesInReachTests : IDisposable
{
    private const string Player = "Game/Players/Player 1";

    /// <summary>
    /// Loaded anew for each test case and released in Dispose, so tests may move, switch off or
    /// destroy things in it without harm to one another.
    /// </summary>
    private readonly TestGame game = TestGame.Load("devices-in-reach");

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Looked up on each use, so that a test can speak to the player's reach without keeping it.
    /// </summary>
    private usingDevicesSystem Devices => game.Get<usingDevicesSystem>($"{Player}/Character");

    /// <summary>
    /// An inactive sign reads as an empty text, whatever words are left in it. Otherwise key,
    /// action and name are joined with blanks, as in "[E] Press Button"; with an empty key a blank
    /// is left in front.
    /// </summary>
    private string Prompt => !game[$"{Player}/HUD/Use Prompt"].IsActive ? ""
        : string.Join(' ',
            new[] { "Row/Key", "Row/Action", "Name" }.Select(part => game.Get<Text>($"{Player}/HUD/Use Prompt/{part}").Value));

    /// <summary>
    /// Both buttons offer the same words, so the lamps and the lines show which of them was meant.
    /// From 5 m further back the key must do nothing, and the lamp stays lit.
    /// </summary>
    [Fact]
    public void OnlyTheNearerOfTwoThingsIsUsedAndNothingFromAfar()
    {
        Stand(-0.2f, -4f);
        Assert.Equal("[E] Press Button", Prompt);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.True(game.Get<Light>("Near lamp/Lamp").Enabled);
        Assert.False(game.Get<Light>("Far lamp/Lamp").Enabled);

        Assert.Equal((true, false), (IsOutlined("Near"), IsOutlined("Far")));

        Stand(0f, -9f);
        Assert.Equal("", Prompt);
        Assert.False(IsOutlined("Near"));
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.True(game.Get<Light>("Near lamp/Lamp").Enabled);
    }

    /// <summary>Two have a reason for it, and each ends only its own.</summary>
    [Fact]
    public void WhatTheKeyWouldUseKeepsItsLineWhenNobodyLooksAtItAsATarget()
    {
        Stand(-0.2f, -4f);
        playerCamera rig = game.Get<playerController>($"{Player}/Character").playerCameraManager!;
        Assert.True(IsOutlined("Near"));
        // The same thing now has a second reason for its line, as the target of the camera. Taking
        // that reason away must leave the first, which ends only when he walks off.
        rig.setLookAtTargetState(true, game["Near/Use"].Transform);
        game.Frames(2);
        rig.setLookAtTargetState(false, null);
        game.Frames(2);
        Assert.True(IsOutlined("Near"));
        Stand(0f, -9f);
        Assert.False(IsOutlined("Near"));
    }

    /// <summary>Whatever an event has made of it while he is at it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverIsAtADeviceGetsAwayFromIt(bool isForbidden)
    {
        Stand(5f, -0.4f);
        game.Tap(KeyCode.E);
        game.Run(1);
        playerController player = game.Get<playerController>($"{Player}/Character");
        Transform eye = player.playerCameraManager!.getMainCamera()!.Transform, desk = game["Console"].Transform;
        // The camera hangs below the console in the scene's tree while the console is in use,
        // which is how the test knows who holds it.
        Assert.True(player.usingDevice && eye.IsAtOrBelow(desk));
        if (isForbidden)
        {
            // Forbidding the use must not forbid the way out: the same key still has to release
            // him.
            game.Get<electronicDevice>("Console").setDeviceCanBeUsedState(false);
            game.Tap(KeyCode.E);
        }
        else
        {
            game.Get<moveCameraToDevice>("Console").stopMovement();
            game.Run(0.3);
            // Stopping the movement leaves the camera with the console, so he isn't free yet.
            // Holding the key for walking back is what frees him.
            Assert.True(eye.IsAtOrBelow(desk));
            game.Hold(0.3, KeyCode.S);
        }

        game.Run(1);
        Assert.False(player.usingDevice || eye.IsAtOrBelow(desk));
        // Being detached isn't enough; the camera must have come back to between 1 m and 6 m from
        // the character.
        Assert.InRange(Vector3.Distance(eye.Position, player.Transform.Position), 1f, 6f);
    }

    /// <summary>Fingers turn the view, and the character stays as he stands.</summary>
    [Fact]
    public void WhatHeSeesIsInReachThoughHeTurnsHisBackToIt()
    {
        Stand(-1f, -4.8f);
        Assert.Equal("[E] Press Button", Prompt);
        // Only the character is turned, not the camera rig, so the button stays in the picture
        // although it is now behind his back.
        game[$"{Player}/Character"].Transform.Rotation = Rotation.AngleAxis(180f, Vector3.UnitY);
        game.Run(0.3);
        Assert.Equal("[E] Press Button", Prompt);
    }

    /// <summary>Whoever gets out of a car before a lock means the lock.</summary>
    [Fact]
    public void WhatHeSeesGoesBeforeWhatStandsNearerBehindHim()
    {
        // He will stand at z = -4 and look along +z. The one button is then 0.8 m behind him and
        // the other 1.3 m before him, so distance alone would choose the wrong one.
        game["Near"].Transform.Position = new Vector3(0f, 0f, -4.8f);
        game["Far"].Transform.Position = new Vector3(0f, 0f, -2.7f);
        Stand(0f, -4f);
        game.Tap(KeyCode.V);
        game.Run(1);
        Assert.Equal("[E] Press Button", Prompt);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        // The prompt reads the same for both buttons, so only the lamps prove that the one he sees
        // was used.
        Assert.Equal((false, true), (game.Get<Light>("Near lamp/Lamp").Enabled, game.Get<Light>("Far lamp/Lamp").Enabled));
    }

    /// <summary>The key would use it: whoever looks over it or under it is told so, but not who turns his back to it.</summary>
    [Theory]
    [InlineData(0f, -55f, "[E] Press Button")]
    [InlineData(0f, 60f, "[E] Press Button")]
    [InlineData(180f, 0f, "")]
    public void WhatIsRightBeforeHimHasItsPromptEvenOutsideThePicture(float yaw, float pitch, string offered)
    {
        Stand(-0.2f, -4f);
        game.Tap(KeyCode.V);
        game.Run(0.5);
        playerCamera view = game.Get<playerCamera>($"{Player}/Camera Rig");
        // The direction to the button is laid flat, so that yaw 0 faces it squarely and pitch is
        // set on its own in the line after the rotation.
        Vector3 way = (game["Near"].Transform.Position - game[$"{Player}/Character"].Transform.Position) with { Y = 0f };
        view.Transform.Rotation = Rotation.AngleAxis(yaw, Vector3.UnitY) * Rotation.Look(way);
        view.setLookAngleValue(new Vector2(0f, pitch));
        game.Run(0.3);
        Assert.Equal(offered, Prompt);
        Element sign = game.Get<Element>($"{Player}/HUD/Use Prompt");
        // The sign has to stay within 360 units of the middle in height, even when he looks so far
        // up or down that the button itself is out of the picture.
        Assert.InRange(MathF.Abs(sign.Offset.Y), 0f, 360f);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        // What is offered and what the key does must agree: no prompt, no lamp.
        Assert.Equal(offered.Length > 0, game.Get<Light>("Near lamp/Lamp").Enabled);
    }

    /// <summary>The picture comes from a camera on a wall, and the button lies behind that.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatIsRightBeforeHimIsUsedWhereverHisPictureComesFrom(bool turnsAway)
    {
        Stand(-0.2f, -4f);
        Transform hero = game[$"{Player}/Character"].Transform;
        Vector3 way = (game["Near"].Transform.Position - hero.Position) with { Y = 0f };
        Transform eye = game.Scene.Create("Eye").Transform;
        // The eye is 2 m above his feet and 1 m back from him, and looks away from the button, so
        // the button lies behind the camera in both cases.
        eye.SetPose(hero.Position + new Vector3(0f, 2f, 0f) - way.Normalized(), Rotation.Look(-way));
        var view = new lockedCameraSystem.cameraAxis { axis = eye, cameraPosition = eye, lockedCameraPivot = eye };
        game.Get<playerCamera>($"{Player}/Camera Rig").setCameraToFreeOrLocked(playerCamera.typeOfCamera.locked, view);
        game.Run(1);
        // With a picture that shows nothing of the button, the way in which the character himself
        // faces decides.
        hero.Rotation = Rotation.Look(turnsAway ? -way : way);
        game.Frames(2);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.Equal(!turnsAway, game.Get<Light>("Near lamp/Lamp").Enabled);
    }

    /// <summary>It fills a good part of the picture, though its middle and its seat are beside it.</summary>
    [Fact]
    public void WhoLooksAlongACarIsOfferedItsSeat()
    {
        using TestGame road = TestGame.FromObjects("""
            { "template": "game" }, { "template": "car", "name": "Car", "position": [-1.9, 0.4, 0.9] },
            { "name": "Road", "position": [0, -0.5, 0], "solid": { "size": [40, 1, 40] } },
            """);
        road.Run(0.5);
        road.Tap(KeyCode.V);
        road.Run(1);
        // The car's middle is 1.9 m to his left and only 0.9 m ahead, so the prompt must come from
        // what he sees of its body.
        Assert.True(road[$"{Player}/HUD/Use Prompt"].IsActive);
        // Turned by 90 degrees he looks along +x with the car at his back, and the offer has to
        // end although he hasn't moved.
        road.Get<playerCamera>($"{Player}/Camera Rig").Transform.Rotation = Rotation.Euler(0f, 90f, 0f);
        road.Run(0.3);
        Assert.False(road[$"{Player}/HUD/Use Prompt"].IsActive);
    }

    /// <summary>Whoever walks up to a thing until it stops him looks over it, or stands below it.</summary>
    [Theory]
    [InlineData("recharger-station")]
    [InlineData("zipline", 2.5f)]
    [InlineData("lever")]
    [InlineData("console-desk")]
    [InlineData("puzzle-table")]
    [InlineData("closet")]
    [InlineData("loot-chest")]
    public void WhatIsOfferedFromBehindHimIsOfferedToHisOwnEyesToo(string template, float height = 0f)
    {
        using TestGame walk = WalkUp($$"""{ "template": "{{template}}", "position": [0, {{height}}, 3] }""");
        // WalkUp leaves him in first person, so this is what his own eyes are offered. The key V
        // then changes the view, and the offer has to stand there too.
        Assert.True(walk[$"{Player}/HUD/Use Prompt"].IsActive);
        walk.Tap(KeyCode.V);
        walk.Run(0.5);
        Assert.True(walk[$"{Player}/HUD/Use Prompt"].IsActive);
    }

    /// <summary>What bears him he can always steer, but its words don't hang before him as if something there were meant.</summary>
    [Fact]
    public void BeforeHisOwnEyesHangNoWordsOfWhatIsBehindHim()
    {
        using TestGame raft = TestGame.FromObjects("""
            {
              "name": "Raft", "solid": { "size": [3, 0.2, 1.6] }, "Rigidbody": { "isKinematic": true },
              "children": [{
                "name": "Oar", "position": [0, 1, -0.7], "tag": "device", "layer": "Ignore Rays", "SphereCollider": { "isTrigger": true, "radius": 2.5 },
                "deviceStringAction": { "deviceName": "Raft", "deviceAction": "Row", "showIcon": true }, "simpleSwitch": {},
              }],
            },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0.15, 0.3] } } }
            """);
        raft.Run(0.5);
        raft.Tap(KeyCode.V);
        raft.Run(0.5);
        // The oar is 1 m behind him and its reach of 2.5 m takes him in. The key would use it, yet
        // no words are shown until he turns round.
        Assert.False(raft[$"{Player}/HUD/Use Prompt"].IsActive);
        Assert.Same(raft["Raft/Oar"], raft.Get<usingDevicesSystem>($"{Player}/Character").objectToUse);
        raft.Get<playerCamera>($"{Player}/Camera Rig").Transform.Rotation = Rotation.Euler(0f, 180f, 0f);
        raft.Run(0.5);
        Assert.True(raft[$"{Player}/HUD/Use Prompt"].IsActive);
    }

    /// <summary>It fills his picture, but its middle is beside him.</summary>
    [Theory]
    [InlineData(1.2f, true)]
    [InlineData(6f, false)]
    public void AGateIsUsedAllAlongItsBreadth(float aside, bool isOffered)
    {
        using TestGame walk = WalkUp($$"""
            {
              "name": "Gate", "position": [{{aside}}, 0, 3.4], "tag": "device", "layer": "Ignore Rays",
              "BoxCollider": { "isTrigger": true, "centre": [0, 1, -0.9], "size": [4, 2, 3] },
              "deviceStringAction": { "deviceName": "Gate", "deviceAction": "Go", "showIcon": true }, "simpleSwitch": {},
            }
            """);
        // The gate's box reaches 2 m to either side of its middle. At 1.2 m aside it covers x from
        // -0.8 to 3.2 and so the player at 0; at 6 m it begins at x = 4 and leaves him out.
        Assert.Equal(isOffered, walk[$"{Player}/HUD/Use Prompt"].IsActive);
        // With his back to the gate he is offered nothing in either case, even if he still stands
        // inside its box.
        walk.Get<playerCamera>($"{Player}/Camera Rig").Transform.Rotation = Rotation.Euler(0f, 180f, 0f);
        walk.Run(0.5);
        Assert.False(walk[$"{Player}/HUD/Use Prompt"].IsActive);
    }

    /// <summary>In first person, wounded, and on until something stops him.</summary>
    private static TestGame WalkUp(string thing)
    {
        // In this kind of string only doubled braces are filled in, so the single ones stay part
        // of the scene's text. The block behind the thing has its face at z = 3.4 and stops him if
        // the thing itself doesn't.
        var walk = TestGame.FromObjects($$"""
            { "name": "Floor", "position": [0, -0.5, 0], "solid": { "size": [60, 1, 60], "material": "concrete" } },
            { "name": "Behind it", "position": [0, 1, 3.9], "solid": { "size": [9, 2, 1], "material": "concrete" } },
            {{thing}}, { "template": "game" }
            """);
        walk.Run(0.5);
        walk.Get<health>($"{Player}/Character").healthAmount = 50f;
        walk.Tap(KeyCode.V);
        walk.Run(0.5);
        // Two seconds of walking bring him up against whatever is in his way, so he stands as
        // close as a player would and not at a chosen distance.
        walk.Hold(2, KeyCode.W);
        walk.Run(0.5);
        return walk;
    }

    /// <summary>
    /// The wall stands between him and the button. At 2.5 m it hides the button and takes both
    /// prompt and use away; at 0.8 m he sees over it and both remain.
    /// </summary>
    [Theory]
    [InlineData(2.5f, "")]
    [InlineData(0.8f, "[E] Press Button")]
    public void NothingIsOfferedThroughAWall(float height, string offered)
    {
        SceneObject wall = game.Scene.Create("Wall");
        // Half the height puts the wall's foot on the ground whichever height is tried.
        wall.Transform.Position = new Vector3(-1f, height * 0.5f, -3.4f);
        wall.Add<BoxCollider>().Size = new Vector3(4f, height, 0.1f);
        Stand(-1f, -4f);
        Assert.Equal(offered, Prompt);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.Equal(offered.Length > 0, game.Get<Light>("Near lamp/Lamp").Enabled);
    }

    /// <summary>It has sides of its own, which are nearer to its middle than the wall is.</summary>
    [Theory]
    [InlineData(3f, false)]
    [InlineData(0.7f, true)]
    public void AChestIsNotOfferedThroughAWall(float height, bool isOffered)
    {
        using TestGame walk = WalkUp($$"""
            { "template": "loot-chest", "position": [0, 0, 3] },
            { "name": "Wall", "stand": [0, 0, 1.9], "solid": { "size": [9, {{height}}, 0.4], "material": "concrete" } }
            """);
        // The wall's near face is at z = 1.7. This makes sure that the wall, and not the chest,
        // has stopped him.
        Assert.True(walk[$"{Player}/Character"].Transform.Position.Z < 1.7f);
        Assert.Equal(isOffered, walk[$"{Player}/HUD/Use Prompt"].IsActive);
    }

    /// <summary>Hands and the use key each have a line for it, and each kept the other's.</summary>
    [Fact]
    public void ACrateThatIsCarriedAndSearchedLosesItsLineWhenHeLeaves()
    {
        using TestGame walk = WalkUp("""
            {
              "template": "crate", "name": "Crate", "position": [0, 0.3, 2],
              "children": [{
                "name": "Lid", "tag": "device", "layer": "Ignore Rays", "SphereCollider": { "isTrigger": true, "radius": 1 },
                "deviceStringAction": { "deviceName": "Crate", "deviceAction": "Search", "showIcon": true },
                "outlineObjectSystem": { "meshParent": "Crate" }, "simpleSwitch": {},
              }],
            }
            """);
        Material wood = walk["Crate"].Get<Renderer>()!.Material;
        // Both reasons for the line hold at first. They are taken away one after the other: the
        // hands here, the use key by moving him off.
        Assert.Equal(Shader.Outline, wood.Shader);
        walk.Get<grabObjects>($"{Player}/Character").grabObjectsEnabled = false;
        walk.Run(0.1);
        // The use key's reason still holds, so switching off the hands must leave the line.
        Assert.Equal(Shader.Outline, wood.Shader);
        walk[$"{Player}/Character"].Transform.Position = new Vector3(0f, 0f, -6f);
        walk.Run(0.5);
        Assert.NotEqual(Shader.Outline, wood.Shader);
    }

    /// <summary>Also while he stands at something that only others can use, such as what a friend has in hand.</summary>
    [Fact]
    public void WhatHeHasLeftIsNotUsedFromAfar()
    {
        Stand(-0.2f, -4f);
        // Something that refuses him is put into his reach and goes with him, so the list isn't
        // empty when he walks away from the button.
        Devices.addDeviceToList(game.Scene.Create("Taken").Add<takenThing>().Object);
        Stand(0f, -9f);
        Assert.Equal("", Prompt);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.False(game.Get<Light>("Near lamp/Lamp").Enabled);
    }

    /// <summary>
    /// He arrives while the use of things is switched off. When it is allowed again, the prompt
    /// must come within three frames, without his leaving and coming back.
    /// </summary>
    [Fact]
    public void WhoMayUseThingsAgainIsOfferedWhatHeStandsAt()
    {
        Devices.canUseDevices = false;
        Stand(-0.2f, -4f);
        Assert.Equal("", Prompt);
        Devices.canUseDevices = true;
        game.Frames(3);
        Assert.Equal("[E] Press Button", Prompt);
    }

    /// <summary>Its prompt doesn't go with him.</summary>
    [Fact]
    public void WhatNobodyCanUseAnyMoreIsLeftBehind()
    {
        Stand(-0.2f, -4f);
        // The tag that marks it as a device is taken off while he stands there. Walking away must
        // still remove it from his list, so leaving can't depend on the tag.
        game["Near/Use"].Tag = "Untagged";
        Stand(0f, -9f);
        Assert.Equal("", Prompt);
        Assert.False(Devices.existInDeviceList(game["Near/Use"]));
    }

    /// <summary>Of two at once, not only the last one.</summary>
    [Fact]
    public void AllThatEndTogetherLeaveTheReach()
    {
        SceneObject[] things = [game.Scene.Create("One"), game.Scene.Create("Other")];
        Array.ForEach(things, Devices.addDeviceToList);
        // Both are removed before another frame runs, so the second removal must not take the
        // place of the first one.
        Array.ForEach(things, Devices.removeDeviceFromListExternalCall);
        game.Run(0.1);
        Assert.All(things, thing => Assert.False(Devices.existInDeviceList(thing)));
    }

    /// <summary>He needn't step away from it first.</summary>
    [Fact]
    public void WhatStandsAtTheEndOfACableIsThereForWhoeverArrives()
    {
        using TestGame ride = TestGame.Load("zipline");
        zipline cable = ride.Scene.Find<zipline>()!;
        SceneObject hero = ride[$"{Player}/Character"], lever = ride.Scene.Create("Lever", cable.finalPosition!.Position);
        lever.Tag = "device";
        // The lever's reach of 4 m lies around the end of the cable, so he comes into it while he
        // still hangs there.
        lever.Add<SphereCollider>(reach => (reach.IsTrigger, reach.Radius) = (true, 4f));
        ride.Run(0.5);
        // The rider has to be named before the cable is started, since starting it names nobody.
        cable.setCurrentPlayer(hero);
        cable.activateZipLine();
        ride.RunUntil(() => !cable.usingZipline, 20);
        // Half a second after the ride the lever must be in his list, although he hasn't taken a
        // step.
        ride.Run(0.5);
        Assert.True(hero.Get<usingDevicesSystem>()!.existInDeviceList(lever));
    }

    /// <summary>The second one beside the first, not on his head.</summary>
    [Fact]
    public void OfTwoWhoRideACableEachLandsOnTheGround()
    {
        using TestGame ride = Party.OfTwo("zipline", new(0f, 4.1f, -22f), new(1f, 4.1f, -22f));
        zipline cable = ride.Scene.Find<zipline>()!;
        foreach (string who in (string[])["Player 1", "Player 2"])
        {
            cable.setCurrentPlayer(ride[$"Game/Players/{who}/Character"]);
            // The second rider can't start until the cable is ready again, so each round waits for
            // that first.
            ride.RunUntil(() => cable.ziplineConnected, 20);
            cable.activateZipLine();
            ride.RunUntil(() => !cable.usingZipline, 20);
            ride.Run(12);
        }

        // Both are checked only after the second has landed, because he might come down on the
        // first or push him away. Standing on a head would put him far above the 0.1 m that is
        // allowed.
        foreach (string who in (string[])["Player 1", "Player 2"])
        {
            playerController rider = ride.Get<playerController>($"Game/Players/{who}/Character");
            Assert.True(rider.playerOnGround);
            Assert.InRange(rider.Transform.Position.Y, -0.1f, 0.1f);
        }
    }

    /// <summary>
    /// Death ends the offer as well: the line around the button must be gone half a second later,
    /// though his body is still beside it.
    /// </summary>
    [Fact]
    public void WhoeverLiesThereHasNothingToUse()
    {
        Stand(-0.2f, -4f);
        health life = game.Get<health>($"{Player}/Character");
        life.killCharacter();
        game.Run(0.5);
        Assert.False(IsOutlined("Near"));
    }

    /// <summary>Each button has its line in the picture of whoever stands at it.</summary>
    [Fact]
    public void AFriendSeesNoLineAroundWhatHeIsNotOffered()
    {
        using TestGame two = Party.OfTwo("devices-in-reach", new(-0.2f, 0f, -4f), new(-7f, 0f, 0f));
        two.Run(0.5);
        Renderer button = two["Near/Use"].Get<outlineObjectSystem>()!.getMeshParent().GetInChildren<Renderer>()!;
        // The button's material is one for both players, so its shader only tells that somebody
        // has a line. Whose picture shows it is asked for each camera.
        Assert.Equal(Shader.Outline, button.Material.Shader);
        Assert.Equal((true, false), (button.HasOutlineIn(EyesOf("Player 1")), button.HasOutlineIn(EyesOf("Player 2"))));

        // The friend now comes to the same button and gets a line of his own. When the first
        // player leaves next, the friend must keep it.
        two["Game/Players/Player 2/Character"].Transform.Position = new Vector3(-0.4f, 0f, -4.2f);
        two.Run(0.5);
        Assert.True(button.HasOutlineIn(EyesOf("Player 2")));
        two["Game/Players/Player 1/Character"].Transform.Position = new Vector3(0f, 0f, -9f);
        two.Run(0.5);
        Assert.Equal((false, true), (button.HasOutlineIn(EyesOf("Player 1")), button.HasOutlineIn(EyesOf("Player 2"))));

        // Gives the camera through which this player sees, since the line is asked for by camera
        // and not by character.
        Camera EyesOf(string who) => two.Get<playerCamera>($"Game/Players/{who}/Camera Rig").mainCamera!;
    }

    /// <summary>Whoever stands at its foot has the fire's post beside the picture, and some of its plinth in it.</summary>
    [Theory]
    [InlineData(-1f, true)]
    [InlineData(-3.1f, false)]
    public void ABroadThingIsOfferedAsLongAsSomeOfItIsSeen(float z, bool isSeen)
    {
        using TestGame other = TestGame.FromObjects($$"""
            { "name": "Floor", "position": [0, -0.5, 0], "solid": { "size": [60, 1, 60], "material": "concrete" } },
            { "template": "signal-tower", "name": "Tower", "position": [3, 0, {{z}}] },
            { "template": "game" }
            """);
        other.Run(1);
        Camera view = other.Get<playerCamera>($"{Player}/Camera Rig").mainCamera!;
        // A point 1 m up the tower's axis must be outside the picture in both cases. What is
        // offered then depends on the rest of the tower and not on its middle.
        Assert.False(view.ToViewport(other["Tower"].Transform.Position + Vector3.UnitY) is { X: > 0f and < 1f, Z: > 0f });
        Assert.Equal(isSeen, other.Get<outlineObjectSystem>("Tower/Use").isOutlineActive());
        Assert.Equal(isSeen, other[$"{Player}/HUD/Use Prompt"].IsActive);
    }

    /// <summary>
    /// Without a keyboard the prompt loses its key and keeps the other words, and the key returns
    /// with the keyboard. The blank in front of " Press Button" comes from the empty key.
    /// </summary>
    [Fact]
    public void ThePromptNamesNoKeyToFingers()
    {
        Stand(-0.2f, -4f);
        foreach ((bool hasKeys, string prompt) in (ReadOnlySpan<(bool, string)>)[(true, "[E] Press Button"),
            (false, " Press Button"), (true, "[E] Press Button")])
        {
            game.Scene.Find<inputManager>()!.setKeyboardControls(hasKeys);
            game.Run(0.1);
            Assert.Equal(prompt, Prompt);
        }
    }

    /// <summary>Wherever he looks beside the thing that he stands at.</summary>
    [Fact]
    public void NoButtonForFingersLiesOverThePrompt()
    {
        using var phone = TestGame.LoadOnPhone("things-to-use");
        phone.Run(0.5);
        phone[$"{Player}/Character"].Transform.Position = phone["Lever"].Transform.Position - new Vector3(0f, 0f, 1.2f);
        playerCamera view = phone.Get<playerCamera>($"{Player}/Camera Rig");
        Element sign = phone.Get<Element>($"{Player}/HUD/Use Prompt");
        List<touchButtonListener> buttons = [];
        phone[$"{Player}/HUD/Touch Controls/Panel"].GetInChildren(buttons, includeInactive: true);
        int seen = 0;
        // The 36 looks are twelve directions, 30 degrees apart, with three pitches each. For i = 7
        // the yaw is 2 * 30 = 60 and the pitch (1 - 1) * 35 = 0.
        for (int i = 0; i < 36; i++)
        {
            view.Transform.Rotation = Rotation.Euler(0f, i / 3 * 30f, 0f);
            view.setLookAngleValue(new Vector2(0f, ((i % 3) - 1) * 35f));
            phone.Run(0.2);
            seen += sign.Object.IsActive ? 1 : 0;
            // Two rectangles overlap if their middles are closer than half the sum of their sizes
            // on both axes. With widths of 200 and 100 at scale 1, that is less than 150 apart
            // across. Buttons that aren't shown don't count.
            Assert.DoesNotContain(buttons, button => sign.Object.IsActive && button.Object.IsActive
                && Vector2.Abs(Hand.Middle(sign) - Hand.Middle(button.Get<Element>()!)) is var away
                && (sign.ActualSize + button.Get<Element>()!.ActualSize) * 0.5f * sign.Canvas!.Scale is var room
                && away.X < room.X && away.Y < room.Y);
        }

        // Without this the test would pass if the prompt didn't show at all; it has to be there in
        // at least seven of the looks.
        Assert.True(seen > 6);
    }

    /// <summary>
    /// The words are read before each press, so each entry tells what the coming press does. Three
    /// presses end with the gate opening, which the cog's turning then confirms.
    /// </summary>
    [Fact]
    public void ThePromptSaysWhatTheNextUseDoes()
    {
        Stand(-7f, 0f);
        List<string> seen = [];
        for (int i = 0; i < 3; i++)
        {
            seen.Add(Prompt);
            game.Tap(KeyCode.E);
            game.Run(0.6);
        }

        Assert.Equal(["[E] Open Gate", "[E] Close Gate", "[E] Open Gate"], seen);
        Transform cog = game["Gate frame/Cogs/Cog"].Transform;
        Quaternion before = cog.Rotation;
        game.Run(0.5);
        // In half a second the cog turns by 100 degrees, which is 200 degrees a second, give or
        // take ten.
        Assert.Equal(100f, Rotation.Angle(before, cog.Rotation), 5f);
    }

    /// <summary>
    /// One button is switched off and the other destroyed while he stands by them, and neither may
    /// remain in his reach. Switching the first on again brings its prompt back, though he hasn't
    /// moved.
    /// </summary>
    [Fact]
    public void WhatIsSwitchedOffWithinReachLeavesIt()
    {
        Stand(-1f, -4f);
        game["Near"].SetActive(false);
        game["Far"].DestroyNow();
        game.Run(0.1);
        Assert.Equal("", Prompt);
        Assert.False(Devices.hasDeviceToUse());
        game["Near"].SetActive();
        game.Run(0.1);
        Assert.Equal("[E] Press Button", Prompt);
    }

    /// <summary>
    /// Follows one whole use: the camera goes to the console's viewpoint, the screen changes and
    /// the player is held. A second press then undoes each of these.
    /// </summary>
    [Fact]
    public void TheConsoleTakesTheCameraAndGivesEverythingBack()
    {
        Stand(5f, -0.4f);
        playerController player = game.Get<playerController>($"{Player}/Character");
        Transform camera = player.getPlayerCameraManager()!.getMainCamera()!.Transform;
        // Taken before the use, so that the camera can be shown to return to the very same parent.
        Transform? parent = camera.Parent;
        game.Tap(KeyCode.E);
        game.Run(0.55);
        Assert.True(Vector3.Distance(camera.Position, game["Console/Viewpoint"].Transform.Position) < 0.001f);
        Assert.Equal("All is well.", game.Get<Text>("Console/Screen/Words").Value);
        Vector3 place = player.Transform.Position;
        game.Hold(0.5, KeyCode.S);
        // Walking back for half a second must not move him while the console has him. The same
        // keys move him by more than 0.3 m once he is free.
        Assert.Equal(place.Z, player.Transform.Position.Z, 0.01f);
        Assert.Equal("", Prompt);

        game.Tap(KeyCode.E);
        game.Run(0.6);
        Assert.Equal(parent, camera.Parent);
        Assert.Equal("Waiting", game.Get<Text>("Console/Screen/Words").Value);
        Assert.Equal("[E] Read Console", Prompt);
        game.Hold(0.5, KeyCode.S);
        Assert.True(player.Transform.Position.Z < place.Z - 0.3f);
    }

    /// <summary>
    /// One board holds two switches. Standing 1 m further along changes which one is offered and
    /// used, in both views, and beyond the board there is nothing.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OfAThingWithPartsThatIsUsedWhichThePlayerLooksAt(bool isFirstPerson)
    {
        Stand(9.5f, -0.8f);
        if (isFirstPerson)
        {
            game.Tap(KeyCode.V);
            game.Run(1);
        }

        Assert.Equal("[E] Light Left lamp", Prompt);
        Stand(10.5f, -0.8f);
        Assert.Equal("[E] Light Right lamp", Prompt);
        game.Tap(KeyCode.E);
        game.Run(0.2);
        // The left bulb must stay dark: it was offered a moment ago, and an old choice would light
        // it.
        Assert.Equal((false, true), (game["Switchboard/Left Bulb"].IsActiveSelf, game["Switchboard/Right Bulb"].IsActiveSelf));
        Stand(12f, -0.8f);
        Assert.Equal("", Prompt);
    }

    /// <summary>Something that passes by doesn't take the key from the device that holds the player.</summary>
    [Fact]
    public void TheKeyLeavesTheConsoleWhateverComesNearer()
    {
        Stand(5f, -0.4f);
        playerController player = game.Get<playerController>($"{Player}/Character");
        game.Tap(KeyCode.E);
        game.Run(0.6);
        // The button is put only 0.3 m from him, nearer than most things could be, while the
        // console is in use.
        game["Near"].Transform.Position = player.Transform.Position + new Vector3(0f, 0f, -0.3f);
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(0.6);
        // The press has to end the use of the console and must not reach the button.
        Assert.False(player.usingDevice);
        Assert.False(game.Get<Light>("Near lamp/Lamp").Enabled);
    }

    /// <summary>
    /// The offer goes while he is down and comes back when he has got up by himself.
    /// </summary>
    [Fact]
    public void WhoLiesOnTheGroundIsOfferedNothing()
    {
        Stand(5f, -0.4f);
        Assert.Equal("[E] Read Console", Prompt);
        playerController player = game.Get<playerController>($"{Player}/Character");
        player.Get<ragdollActivator>()!.damageToFall();
        game.Run(0.2);
        Assert.Equal("", Prompt);
        // He counts as dead for as long as he lies there, so the end of that state marks his
        // getting up.
        game.RunUntil(() => !player.isPlayerDead(), 12);
        game.Run(0.2);
        Assert.NotEqual("", Prompt);
    }

    /// <summary>However they came to be: by itself, by a level's event, or by another player.</summary>
    [Fact]
    public void ThePromptSaysWhatIsSoNow()
    {
        Stand(-0.2f, -4f);
        deviceStringAction words = game.Get<deviceStringAction>("Near/Use");
        // The words are changed from outside while he stands still. The prompt has to follow
        // within two frames, and so must hiding and showing the icon.
        words.setDeviceAction("Push");
        game.Frames(2);
        Assert.Equal("[E] Push Button", Prompt);
        words.disableIcon();
        game.Frames(2);
        Assert.Equal("", Prompt);
        words.enableIcon();
        game.Frames(2);
        Assert.Equal("[E] Push Button", Prompt);
    }

    /// <summary>However the last use ended.</summary>
    [Fact]
    public void APromptIsHiddenDuringEachUseAndBackAfterIt()
    {
        deviceStringAction words = game.Get<deviceStringAction>("Console");
        // All three options are needed: the device notes that it is in use, hides its prompt then,
        // and shows it again afterwards.
        words.setUsingDeviceState = words.hideIconOnUseDevice = words.showIconOnStopUseDevice = true;
        Stand(5f, -0.4f);
        // The first round ends with Escape and the second with E. The second also shows that the
        // console can be used again after Escape.
        foreach (KeyCode end in (KeyCode[])[KeyCode.Escape, KeyCode.E])
        {
            game.Tap(KeyCode.E);
            game.Run(0.6);
            Assert.Equal("", Prompt);
            game.Tap(end);
            game.Run(0.6);
            Assert.Equal("[E] Read Console", Prompt);
        }
    }

    /// <summary>
    /// He doesn't move here: the button is taken out of his list directly, and its line has to go
    /// with it.
    /// </summary>
    [Fact]
    public void WhatIsNoLongerOfUseLosesItsLine()
    {
        Stand(-0.2f, -4f);
        Assert.True(IsOutlined("Near"));
        Devices.removeDeviceFromList(game["Near/Use"]);
        game.Frames(2);
        Assert.False(IsOutlined("Near"));
    }

    /// <summary>The cart on which it lay is gone meanwhile.</summary>
    [Fact]
    public void AThingWhoseShelfIsGoneComesBackToItsPlace()
    {
        Stand(0f, 2f);
        Transform vase = game["Shelf/Vase"].Transform;
        // Kept as a place in the world, since the shelf to which the vase belongs will be gone
        // when the two are compared.
        Vector3 place = vase.Position;
        game.Tap(KeyCode.E);
        game.Run(0.6);
        // The vase is before his eyes now and its shelf is destroyed meanwhile, so putting it back
        // can't rely on its former parent.
        game["Shelf"].Destroy();
        game.Frames(2);
        game.Tap(KeyCode.E);
        game.Run(0.8);
        Assert.Equal(0f, Vector3.Distance(place, vase.Position), 0.01f);
    }

    /// <summary>
    /// A target of the head's gaze that hangs on the character must move to the console's viewpoint
    /// during the use, and return to its parent and local place afterwards.
    /// </summary>
    [Fact]
    public void WhatTheHeadLooksAtGoesAlong()
    {
        headTrack head = game.Get<headTrack>($"{Player}/Character");
        Transform target = game.Scene.Create("Look here", head.Transform).Transform;
        // The odd place, 1.7 m up and 2 m ahead, is compared at the end, so a target that comes
        // back to the parent's origin would fail.
        target.LocalPosition = new Vector3(0f, 1.7f, 2f);
        (head.useHeadTrackTarget, head.headTrackTargeTransform) = (true, target);
        Stand(5f, -0.4f);
        game.Tap(KeyCode.E);
        game.Run(0.6);
        Assert.Equal(game["Console/Viewpoint"].Transform.Position, target.Position);
        game.Tap(KeyCode.E);
        game.Run(0.6);
        Assert.Equal((head.Transform, new Vector3(0f, 1.7f, 2f)), (target.Parent, target.LocalPosition));
    }

    /// <summary>
    /// Whichever way the use is broken off, the camera has to survive and return to its parent, and
    /// the player must not count as using a device any more.
    /// </summary>
    [Theory]
    [InlineData("escape")]
    [InlineData("death")]
    [InlineData("loss of the device")]
    public void NobodyStaysCaughtInADevice(string end)
    {
        Stand(5f, -0.4f);
        playerController player = game.Get<playerController>($"{Player}/Character");
        Transform camera = player.getPlayerCameraManager()!.getMainCamera()!.Transform;
        Transform? parent = camera.Parent;
        game.Tap(KeyCode.E);
        // The use is broken off after 0.3 s, soon after it began, and not only once everything has
        // come to rest.
        game.Run(0.3);
        switch (end)
        {
            case "escape":
                game.Tap(KeyCode.Escape);
                break;
            case "death":
                player.Get<health>()!.killByButton();
                break;
            default:
                // The camera belongs to the console at this moment. It must be taken back before
                // the console goes, or it would be destroyed along with it.
                game["Console"].Destroy();
                break;
        }

        game.Run(0.6);
        Assert.True(camera.IsAlive());
        Assert.Equal(parent, camera.Parent);
        Assert.False(player.usingDevice);
        // Only the dead stay unable to move; after the other two ends he can walk again.
        Assert.Equal(end != "death", player.canMove);
        // Escape is spent on leaving the device and must not pause the game as well.
        Assert.False(game.Get<gameManager>("Game").isGamePaused());
    }

    /// <summary>
    /// The vase is held 1 m before the camera and drawn by a second camera. After another press it
    /// must be back in its place, turned as before, with that camera off.
    /// </summary>
    [Fact]
    public void TheVaseHangsBeforeTheEyesAndGoesBackToItsTilt()
    {
        Stand(0f, 2f);
        Transform vase = game["Shelf/Vase"].Transform;
        (Vector3 place, Quaternion tilt) = (vase.Position, vase.Rotation);
        game.Tap(KeyCode.E);
        game.Run(0.6);
        Camera eyes = game.Get<playerController>($"{Player}/Character").getPlayerCameraManager()!.getMainCamera()!;
        Assert.True(Vector3.Distance(vase.Position, eyes.Transform.Position + eyes.Transform.Forward) < 0.01f);
        Assert.True(Devices.getExaminateDevicesCamera()!.Enabled
            && Devices.getExaminateDevicesCamera()!.Layers.Contains(vase.Object.Layer));
        // The main camera leaves out the vase's layer meanwhile, so that the vase isn't drawn
        // twice.
        Assert.False(eyes.Layers.Contains(vase.Object.Layer));

        game.Tap(KeyCode.E);
        game.Run(0.6);
        Assert.True(Vector3.Distance(place, vase.Position) < 0.001f && Rotation.Angle(tilt, vase.Rotation) < 0.1f);
        Assert.False(Devices.getExaminateDevicesCamera()!.Enabled);
        Assert.Equal("[E] Look at Vase", Prompt);
    }

    /// <summary>
    /// Asks the thing itself whether its line is on, under the "Use" child of the named button.
    /// </summary>
    private bool IsOutlined(string button) => game.Get<outlineObjectSystem>($"{button}/Use").isOutlineActive();

    /// <summary>
    /// The first 0.1 s lets the scene start if the test hasn't run it yet, so that starting can't
    /// undo the new place. The half second afterwards lets reach, camera and prompt follow.
    /// </summary>
    private void Stand(float x, float z)
    {
        game.Run(0.1);
        game[$"{Player}/Character"].Transform.Position = new Vector3(x, 0f, z);
        game.Run(0.5);
    }

    /// <summary>
    /// Says of each character that it is taken from him, so it can lie in somebody's list without
    /// being of use to him.
    /// </summary>
    private sealed class takenThing : Component, IServesOnePlayer
    {
        public bool isTakenFrom(SceneObject character) => true;
    }
}
