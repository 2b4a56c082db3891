/*
 * Plays short scripted sessions against the scan visor and the scan database: a test loads a named
 * scene, sends keys or calls components, lets game time pass and then reads the state back.
 * Objects are found by their path in the scene, so the scenes and these paths have to agree. Input
 * and changed settings are mostly followed by a short run, because the game acts on them in its
 * frames and an assertion made too early would read the old state. Each test loads its own game
 * and disposes it at the end. The visor tests share one scene; the database tests share another,
 * and the helper that lists the stored ids.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class ScanVisorTests
{
    /// <summary>
    /// The visor's component sits on this object. The display below is a separate branch of the
    /// player's HUD, so a test can check apart whether the visor is on and whether its panel is
    /// shown.
    /// </summary>
    private const string Character = "Game/Players/Player 1/Character";
    private const string Display = "Game/Players/Player 1/HUD/Scan Visor/Display";

    /// <summary>In the room "scan-visor" a robot stands straight ahead.</summary>
    [Fact]
    public void WhoeverHoldsTheKeyOnARobotReadsWhatItIsAndWhereItIsWeak()
    {
        using var game = TestGame.Load("scan-visor");
        game.Run(0.5);
        playerCamera rig = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        game.Tap(KeyCode.Mouse2);
        game.Run(0.5);
        // One tap does two things: it puts the visor on and moves the camera into first person.
        Assert.True(rig.isFirstPersonActive());
        // The comparison is by order too: "Death" has to come before "x2.5".
        Assert.Equal(["Death", "x2.5"],
            game.Get<scannerSystem>(Character).healtWeakSpotList.Select(static label => label.healthSpot!.Value));
        Assert.All(game.Get<scannerSystem>(Character).healtWeakSpotList,
            static label => Assert.True(label.healthElementGameObject!.IsActive));

        // Nor does the robot's bar cover one.
        List<Element> signs =
        [
            .. game.Get<scannerSystem>(Character).healtWeakSpotList.Select(static label => label.healthElementRectTransform!),
            .. game["Game/Players/Player 1/HUD/Floating Bars"].Transform.ChildList
                .Where(static bar => bar.Object.IsActive).Select(static bar => bar.Object.Get<Element>()!),
        ];
        // Labels and visible bars are in one list, so labels are also checked against each other.
        // An element is not compared with itself, since it would overlap itself and fail the test.
        Assert.DoesNotContain(signs, one => signs.Exists(other => one != other && ScreenRoomTests.DoOverlap(one, other)));

        // Half a scan counts nothing.
        game.Hold(0.8, KeyCode.Mouse2);
        // The hold of 0.8 s is too short for a scan. The bar must be back at zero after the
        // release, so the 1.4 s that follow have to suffice alone and can't build on the first
        // attempt.
        game.Run(0.1);
        Assert.Equal(0f, game.Get<Slider>($"{Display}/Report/Bar").Value);
        game.Hold(1.4, KeyCode.Mouse2);
        game.Run(0.5);
        Assert.Equal("Training robot", game.Get<Text>($"{Display}/Report/Name").Value);
        Assert.True(game.Get<scanElementInfo>("Robot").isScanned());

        // At the sky, the key takes the visor off.
        game.Tap(KeyCode.V);
        // With the visor on, the view key doesn't lead out of first person; that happens only when
        // the visor comes off below.
        Assert.True(rig.isFirstPersonActive());
        // The look has to leave the robot first, because with something in reach before him the
        // same key scans. The second component tilts the view, and -70 points it at the sky.
        rig.setLookAngleValue(new(0f, -70f));
        game.Run(0.5);
        game.Tap(KeyCode.Mouse2);
        game.Run(0.5);
        Assert.False(rig.isFirstPersonActive());
        Assert.False(game[Display].IsActive);
    }

    /// <summary>The frame round a thing goes with the look, also when the key is let go just then.</summary>
    [Fact]
    public void WhoeverLooksAwayInTheMiddleOfAScanLeavesNoFrameInTheAir()
    {
        using var game = TestGame.Load("scan-visor");
        game.Run(0.5);
        scannerSystem visor = game.Get<scannerSystem>(Character);
        // Switched on by a call, not by the key, so that the hold below is purely the beginning of
        // a scan.
        visor.enableScanner();
        game.Run(0.5);
        game.Hold(0.8, KeyCode.Mouse2);
        // Shows that the frame was there at all; otherwise its absence after the look has turned
        // away would prove nothing.
        Assert.True(visor.scanIcon!.IsActive);
        game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").setLookAngleValue(new(0f, -70f));
        game.Run(0.5);
        Assert.True(visor.scannerModeIsActivated);
        Assert.False(visor.scanIcon.IsActive);
    }

    /// <summary>Right before him, the dot over it is above his picture.</summary>
    [Fact]
    public void WhatFillsThePictureIsScannedOnceAlthoughItsDotLiesOutside()
    {
        using var game = TestGame.Load("scan-visor");
        game["Robot/Scan Sign"].Transform.LocalPosition = new Vector3(0f, 9f, 0f);
        game.Run(0.5);
        scannerSystem visor = game.Get<scannerSystem>(Character);
        visor.enableScanner();
        game.Run(0.5);
        game.Hold(3, KeyCode.Mouse2);
        Assert.True(game.Get<scanElementInfo>("Robot").isScanned());
        int sounds = 0;
        // Taken before the key goes down, so that a sound still playing from the first scan isn't
        // counted as a new one.
        bool wasHeard = visor.completedSound!.IsPlaying;
        game.Scene.Input.Press(KeyCode.Mouse2);
        for (int frame = 0; frame < 100; frame++)
        {
            game.Frames(1);
            // Counts only changes from silent to playing. Silent, playing, playing, silent,
            // playing gives 2, however many frames each sound lasts.
            sounds += visor.completedSound.IsPlaying && !wasHeard ? 1 : 0;
            wasHeard = visor.completedSound.IsPlaying;
        }

        // None or one is accepted. More would mean that a key kept down completes the same scan
        // again and again.
        Assert.InRange(sounds, 0, 1);
        Assert.Equal("SCAN COMPLETED", visor.scanStatus!.Value);
    }

    /// <summary>He reads that it is too far away, and comes closer with the visor on.</summary>
    [Theory]
    [InlineData("too far away")]
    [InlineData("lost")]
    [InlineData("nothing")]
    public void WhoeverScansInVainKeepsTheVisorOn(string what)
    {
        using var game = TestGame.Load("scan-visor");
        scannerSystem visor = game.Get<scannerSystem>(Character);
        // With a reach of 3 the robot is too far away, with 25 it is within reach, and the other
        // two cases fail only through where he looks.
        visor.scanDistance = what == "too far away" ? 3f : 25f;
        game.Run(0.5);
        playerCamera rig = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        // This hold begins with the visor off and puts it on. Going on for 0.8 s must not take it
        // off again.
        game.Hold(0.8, KeyCode.Mouse2);
        game.Run(0.5);
        Assert.True(visor.scannerModeIsActivated);
        if (what == "too far away")
        {
            Assert.Equal("TOO FAR AWAY", visor.scanStatus!.Value);
        }
        else if (what == "nothing")
        {
            rig.setLookAngleValue(new(0f, -70f));
            game.Run(0.5);
        }

        // Pressed and released separately, because the look changes while the key is down. In
        // "lost" the scan begins on the robot and loses it after 0.8 s; in "nothing" the look is
        // at the sky from the start; in "too far away" it stays on the robot throughout.
        game.Scene.Input.Press(KeyCode.Mouse2);
        game.Run(0.8);
        rig.setLookAngleValue(new(0f, what == "too far away" ? 0f : -70f));
        game.Run(0.5);
        game.Scene.Input.Release(KeyCode.Mouse2);
        game.Run(0.5);
        // A long press that scanned nothing isn't a wish to take the visor off. The short tap
        // after it is, even with the robot in view but out of reach.
        Assert.True(visor.scannerModeIsActivated);
        game.Tap(KeyCode.Mouse2);
        game.Run(0.5);
        Assert.False(visor.scannerModeIsActivated);
    }

    /// <summary>With the glass before his eyes, and in third person once he takes it off.</summary>
    [Fact]
    public void WhoeverSavesWithTheVisorOnGoesOnSoAndSeesAfterwardsAsBefore()
    {
        using var game = TestGame.LoadToSave("scan-visor");
        game.Run(0.5);
        game.Tap(KeyCode.Mouse2);
        game.Run(0.5);
        game.SaveAndLoad();
        game.Run(0.5);
        // Fetched only after loading, so that the assertions read the components of the loaded
        // game.
        scannerSystem visor = game.Get<scannerSystem>(Character);
        playerCamera rig = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        Assert.True(visor.scannerModeIsActivated && rig.isFirstPersonActive());
        rig.setLookAngleValue(new(0f, -70f));
        game.Run(0.5);
        game.Tap(KeyCode.Mouse2);
        game.Run(0.5);
        Assert.False(visor.scannerModeIsActivated || rig.isFirstPersonActive());
        // One tap must lead into first person. That works only if the camera really was back in
        // third person and kept no leftover of the visor's view.
        game.Tap(KeyCode.V);
        Assert.True(rig.isFirstPersonActive());
    }

    /// <summary>Two friends see it over the whole screen, whatever one of them wears.</summary>
    [Fact]
    public void AFilmIsSeenWithoutTheGlass()
    {
        using var game = TestGame.Load("scan-visor");
        game.Run(0.5);
        scannerSystem visor = game.Get<scannerSystem>(Character);
        visor.enableScanner();
        game.Run(0.5);
        SceneObject glass = game["Game/Players/Player 1/HUD/Scan Visor/Glass"];
        Assert.True(glass.IsActive);
        // No frame runs between these calls and the assertions: the glass has to vanish and return
        // at once. The claim is given back by the same object that made it.
        visor.pauseManager!.hold(visor, claims.hud);
        Assert.False(glass.IsActive);
        visor.pauseManager!.letGo(visor);
        Assert.True(glass.IsActive);
    }

    /// <summary>The visor comes off there, and with it goes the view from inside the head.</summary>
    [Fact]
    public void WhoeverWalksIntoACamerasViewWithTheVisorOnHasHisOwnViewAfterwards()
    {
        using var game = TestGame.Load("scan-visor");
        game.Run(0.5);
        playerCamera rig = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        game.Get<scannerSystem>(Character).enableScanner();
        game.Run(0.5);
        Transform axis = game.Scene.Create("Axis").Transform;
        var view = new lockedCameraSystem.cameraAxis { axis = axis, cameraPosition = game.Scene.Create("Eye", axis).Transform };
        // The locked view takes the visor off. The return to the free camera below must not bring
        // back the first person view that only the visor had asked for.
        rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.locked, view);
        game.Run(0.5);
        rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.free, view);
        game.Run(0.5);
        Assert.False(rig.isFirstPersonActive());
    }

    /// <summary>Where nobody has the visor, the same button turns to the enemy.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnAGamepadTheVisorHasItsButtonForItself(bool hasVisor)
    {
        using var game = TestGame.Load("scan-visor");
        // The tag makes the robot something the camera can turn to; without it the case with no
        // visor would have no target.
        game["Robot"].Tag = "enemy";
        game.Get<scannerSystem>(Character).scannerSystemEnabled = hasVisor;
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        game.Hold(0.1, InputState.GamepadButton(1, 9));
        game.Run(0.5);
        bool isTurned = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").lookingAtTarget;
        // Exactly one of the two happens: with the visor (true, false), without it (false, true).
        Assert.Equal((hasVisor, !hasVisor), (game.Get<scannerSystem>(Character).scannerModeIsActivated, isTurned));
    }

    /// <summary>
    /// Each interruption has to switch the scanner off and hide its display. Only "taken away" goes
    /// on to put the visor on again, since there nothing else keeps the player from wearing it.
    /// </summary>
    [Theory]
    [InlineData("killed")]
    [InlineData("driving")]
    [InlineData("taken away")]
    [InlineData("forbidden")]
    public void TheVisorGoesWithItsWearerEvenWhileHeLooksAtSomethingAndCanBePutOnAgain(string interruption)
    {
        using var game = TestGame.Load("scan-visor");
        game.Run(0.5);
        scannerSystem visor = game.Get<scannerSystem>(Character);
        game.Tap(KeyCode.Mouse2);
        game.Run(0.5);
        // The interruption has to strike while something is being looked at, so this is made sure
        // of first.
        Assert.True(visor.lookingObject);
        switch (interruption)
        {
            case "killed":
                game.Get<health>(Character).killByButton();
                break;
            case "driving":
                game[Character].Transform.Position = new(-5f, 0f, 1.5f);
                game.Run(0.3);
                game.Tap(KeyCode.E);
                break;
            case "forbidden":
                visor.scannerSystemEnabled = false;
                break;
            default:
                visor.disableScanner();
                break;
        }

        game.Run(1);
        Assert.False(visor.isScannerActivated());
        Assert.False(game[Display].IsActive);
        if (interruption == "taken away")
        {
            Assert.False(game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").isFirstPersonActive());
            game.Tap(KeyCode.Mouse2);
            // Two frames must be enough: switching the visor off may leave nothing behind that
            // swallows the next tap.
            game.Frames(2);
            Assert.True(visor.isScannerActivated());
        }
    }

    /// <summary>Whoever is out of reach would take the visor for broken.</summary>
    [Fact]
    public void TheVisorTellsWhenSomethingIsTooFarAway()
    {
        using var game = TestGame.Load("scan-visor");
        Text status = game.Get<Text>($"{Display}/Report/Top/Status");
        game.Get<scannerSystem>(Character).scanDistance = 5f;
        game.Run(0.5);
        game.Tap(KeyCode.Mouse2);
        game.Run(0.5);
        Assert.Equal("TOO FAR AWAY", status.Value);
        // Three units nearer bring the robot within the reach of 5. The status has to follow by
        // itself, with no further key.
        game[Character].Transform.Position += new Vector3(0f, 0f, 3f);
        game.Run(0.5);
        Assert.Equal("SCAN VISOR ACTIVE", status.Value);
    }

    /// <summary>A mine that was told to sleep doesn't wake because somebody loads his game.</summary>
    [Fact]
    public void WhatAScanDidHoldsInALoadedGame()
    {
        using var game = TestGame.Load("scan-visor");
        game.Run(0.1);
        game.Get<scanElementInfo>("Crate").scanObject();
        var kept = new savedValues();
        ((ISavedProgress)game.Get<scanElementInfo>("Crate")).write(kept);
        // A second, freshly loaded game. Only the kept values pass from the first to this one.
        using var loaded = TestGame.Load("scan-visor");
        // The lamp is dark before the values are restored, so its light afterwards comes from them
        // and not from the scene.
        Assert.False(loaded["Lamp"].IsActive);
        ((ISavedProgress)loaded.Get<scanElementInfo>("Crate")).GoOn(kept);
        loaded.Run(0.1);
        Assert.True(loaded["Lamp"].IsActive);
    }

    /// <summary>The visor has the gamepad's button for that as long as the player has the visor.</summary>
    [Fact]
    public void WhoLosesTheVisorCanTurnToEnemiesAgain()
    {
        using var game = TestGame.Load("scan-visor");
        game.Scene.Input.PlugGamepad(1, "Gamepad");
        game.Run(0.3);
        game.Tap(InputState.GamepadButton(1, 0));
        game.Run(0.3);
        scannerSystem visor = game.Get<scannerSystem>("Game/Players/Player 1/Character");
        Assert.False(visor.playerCameraManager!.canActivateLookAtTargetEnabled);
        visor.scannerSystemEnabled = false;
        // Nobody tells the camera directly; the visor's loss has to reach it within these frames.
        game.Run(0.1);
        Assert.True(visor.playerCameraManager.canActivateLookAtTargetEnabled);
    }

    /// <summary>
    /// Ids are given in the order of scanning, and removing a record doesn't renumber the others.
    /// </summary>
    [Fact]
    public void ScannedThingsStayInTheDatabaseAcrossGames()
    {
        using var game = TestGame.Load("scan-database");
        game.Run(0.1);
        string[] names = ["Red", "Green", "Blue"];
        foreach (string name in names)
        {
            game.Get<scanElementInfo>(name).scanObject();
            // The second scan of the same thing must add no record: three things scanned twice
            // give three ids.
            game.Get<scanElementInfo>(name).scanObject();
        }

        Assert.Equal([1, 2, 3], Stored(game));
        Assert.True(game.Scene.Folder.Exists("dataBase.txt"));
        game.Get<scanElementInfo>("Green").removeELement();
        Assert.Equal([1, 3], Stored(game));

        // It takes nobody else's place.
        game.Get<scanElementInfo>("Green").saveElement();
        // With ids 1 and 3 left, an id taken from the count would be 2 + 1 = 3, which is Blue's,
        // and removing Green would then hit Blue as well. Both others have to survive.
        game.Get<scanElementInfo>("Green").removeELement();
        Assert.Equal(["Red ball", "Blue ball"], game.Get<scanElementInfo>("Red").getList()!.Select(static record => record.name));

        // Loading the level again builds the scene anew, so the two records must come from what
        // was stored.
        game.Scene.LoadLevel("scan-database");
        game.Run(0.1);
        Assert.Equal(2, game.Get<scanElementInfo>("Red").getList()!.Count);
    }

    /// <summary>
    /// A database that can't be read must be reported and not overwritten, and the element that
    /// wanted to be saved must not count itself as added or keep an id.
    /// </summary>
    [Fact]
    public void ADamagedDatabaseIsToldAndLeftAsItIs()
    {
        using var game = TestGame.Load("scan-database");
        game.Run(0.1);
        byte[] damaged = [0, 1, 2, 3];
        game.Scene.Folder.Write("dataBase.txt", damaged);
        scanElementInfo red = game.Get<scanElementInfo>("Red");
        game.ExpectError("no scan database", red.saveElement);
        Assert.Equal((false, 0), (red.added, red.dataObject.id));
        Assert.Equal(damaged, game.Scene.Folder.Read("dataBase.txt"));

        game.Scene.Folder.Delete("dataBase.txt");
        // Once the damaged file is gone, the same element can be saved after all. It starts a new
        // database, with id 1.
        red.saveElement();
        Assert.Equal([1], Stored(game));
    }

    /// <summary>
    /// Red is only the way in: its list holds the records of the whole database, not just its own.
    /// </summary>
    private static IEnumerable<int> Stored(TestGame game) => game.Get<scanElementInfo>("Red").getList()!.Select(static record => record.id);
}
