/*
 * Plays short scenes in a running game and checks which weapon ends up in the hands, and how it is
 * held or aimed. A test gives weapons through ArmedGame, acts with keys, the mouse or direct
 * calls, lets game time pass, and then waits for the hands or reads the state. The pauses are part
 * of the scene: many tests act on purpose while a draw, a blow or a change of view is still going
 * on. Tests that need another scene load a game of their own beside the shared field.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Hands hold the weapon that the player means, and hold it as he wants, also where several wishes meet.</summary>
public sealed class MeantWeaponTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test and disposes it afterwards, so
    /// settings that a test changes here don't reach the next one.
    /// </summary>
    private readonly ArmedGame armed = new();

    private TestGame Game => armed.Game;

    private playerWeaponsManager Weapons => armed.Weapons;

    public void Dispose() => armed.Dispose();

    [Fact]
    public void WhoHoldsAPairCanGoBackToTheWeaponOfBefore()
    {
        TakeUpPair("Rifle");
        Weapons.selectWeaponByName("Rifle", drawSelectedWeapon: true);
        armed.WaitForHands("Rifle");
    }

    [Fact]
    public void HalfAPairThatIsChosenByNameStaysAlone()
    {
        TakeUpPair("Rifle");
        // From here the pair is given up for one half. Putting it away and drawing it again with H
        // must bring back that half alone, since the choice by name was the last one.
        armed.Draw("Pistol");
        Game.Run(0.5);
        Game.Tap(KeyCode.H);
        armed.WaitForHands("");
        Game.Run(0.5);
        Game.Tap(KeyCode.H);
        armed.WaitForHands("Pistol");

        // Its number still means both.
        Game.Tap(KeyCode.Alpha1);
        armed.WaitForHands("Pistol and Twin pistol");
    }

    [Fact]
    public void WhoAimsGoesOnAimingInAnotherView()
    {
        armed.TakeUp("Rifle");
        Game.Tap(KeyCode.V);
        Game.Run(1);
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.Run(1);
        // Makes sure that the aim began in first person; without this the wait below could pass
        // for an aim that began only after the change.
        Assert.True(Weapons.aimingInFirstPerson);
        Game.Tap(KeyCode.V);
        Game.RunUntil(() => Weapons.aimingInThirdPerson, 2);
    }

    /// <summary>What began with the draw goes on: a gravity gun keeps what it has.</summary>
    [Fact]
    public void AnotherViewDoesNotPutTheWeaponAway()
    {
        playerWeaponSystem.weaponInfo settings = armed["Rifle"].getWeaponSystemManager()!.weaponSettings;
        settings.useStopDrawAction = true;
        int putAway = 0;
        settings.stopDrawAction.Add(() => putAway++);
        armed.TakeUp("Rifle");
        Game.Tap(KeyCode.V);
        Game.Run(1);
        Game.Tap(KeyCode.V);
        Game.Run(1);
        // Two changes of view lead there and back without the action. Putting the weapon away with
        // H then has to raise the count to 1, which shows that the counter is really connected and
        // the 0 means something.
        Assert.Equal(0, putAway);
        Game.Tap(KeyCode.H);
        armed.WaitForHands("");
        Assert.Equal(1, putAway);
    }

    /// <summary>A beam burns on, and a charge isn't lost.</summary>
    [Fact]
    public void TheAimButtonDoesNotLiftTheFingerFromTheTrigger()
    {
        playerWeaponSystem.weaponInfo settings = armed["Rifle"].getWeaponSystemManager()!.weaponSettings;
        (settings.weaponWithAbility, settings.useUpButton, settings.shootAProjectile, settings.clipSize) = (true, true, false, 10_000);
        // The large clip keeps the rifle from running empty while the trigger is held for 3.5
        // seconds in all, as an empty clip could end the shooting for a reason that isn't tested
        // here.
        int letGo = 0;
        settings.upButtonAction.Add(() => letGo++);
        armed.TakeUp("Rifle");
        Game.Scene.Input.Press(KeyCode.Mouse0);
        Game.Run(1);
        Game.Scene.Input.Press(KeyCode.Mouse1);
        Game.Run(1);
        Game.Scene.Input.Release(KeyCode.Mouse1);
        Game.Run(1.5);
        // The aim button has been up for 1.5 seconds, yet the weapon is still raised because the
        // trigger is held. The count of 0 shows that neither pressing nor releasing the aim button
        // passed for a release of the trigger.
        Assert.Equal((true, 0), (Weapons.aimingInThirdPerson, letGo));
        Game.Scene.Input.Release(KeyCode.Mouse0);
        Game.Frames(2);
        Assert.Equal(1, letGo);
        // Without trigger and aim button the weapon may sink, but not at once, hence the time
        // before the check.
        Game.Run(1.5);
        Assert.False(Weapons.aimingInThirdPerson);
    }

    [Fact]
    public void ALongBurstFromTheHipIsFiredToItsEnd()
    {
        playerWeaponSystem.weaponInfo rifle = armed["Rifle"].getWeaponSystemManager()!.weaponSettings;
        (rifle.automatic, rifle.useBurst, rifle.burstAmount, rifle.fireRate) = (true, true, 10, 0.2f);
        armed.TakeUp("Rifle");
        Game.Tap(KeyCode.Mouse0);
        // Ten shots at 0.2 seconds each take about 2 seconds, so 4 leave time to lower the weapon
        // again. The 20 rounds left are a clip of 30 less the burst; a burst cut short would leave
        // more.
        Game.Run(4);
        Assert.Equal((20, false), (rifle.clipSize, Weapons.aimingInThirdPerson));
    }

    [Fact]
    public void FromTheSideTheAimButtonHoldsTheWeaponUpAfterAShot()
    {
        using TestGame game = TestGame.Load("side-view");
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>("Player/Character");
        game.RunUntil(weapons.isPlayerCarringWeapon, 5);
        game.Run(1);
        game.Hold(0.3, KeyCode.Mouse0);
        // The aim button comes only 0.2 seconds after the shots, when the weapon can still be up
        // because of them. The 2 seconds that follow outlast that, so what holds it up then is the
        // button.
        game.Run(0.2);
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(2);
        Assert.True(weapons.isAimingWeapons());
        game.Scene.Input.Release(KeyCode.Mouse1);
        game.Run(1);
        Assert.False(weapons.isAimingWeapons());
    }

    [Fact]
    public void WhoLosesAllWeaponsHasTheViewInHandAgain()
    {
        armed.TakeUp("Pistol");
        Game.Tap(KeyCode.V);
        Game.Run(1);
        // Frees the cursor first, so that the lock found at the end can only come from the loss of
        // the weapons.
        Weapons.lockOrUnlockCursor(false);
        Game.Frames(3);
        Weapons.enableOrDisableWeaponsList(false);
        Game.Frames(3);
        Assert.True(Weapons.cursorLocked);
    }

    [Fact]
    public void AWeaponWithoutAPoseForCrouchingIsCarriedAsEver()
    {
        armed["Rifle"].firstPersonWeaponInfo.useCrouchPosition = false;
        Game.Tap(KeyCode.V);
        Game.Run(0.5);
        Game.Tap(KeyCode.C);
        Game.Run(0.5);
        // The rifle is drawn while he crouches and judged after he stands up, so a wrong pose
        // taken on during the draw would still show. It may lie at most 1 cm from its place for
        // walking.
        armed.Draw("Rifle");
        Game.Tap(KeyCode.C);
        Game.Run(1);
        Assert.Equal(0f, Vector3.Distance(
            armed["Rifle"].firstPersonWeaponInfo.walkPosition!.LocalPosition, armed["Rifle"].weaponTransform.LocalPosition), 0.01f);
    }

    /// <summary>While one or both of a pair are on their way back, or in the middle of a blow.</summary>
    [Theory]
    [InlineData("pair")]
    [InlineData("blow")]
    public void WhoLeavesTheStageDrawsAndStrikesWhenHeIsBack(string moment)
    {
        bool isPair = moment == "pair";
        string held = isPair ? "Pistol and Twin pistol" : "Rifle";
        if (isPair)
        {
            TakeUpPair("Rifle");
        }
        else
        {
            armed.TakeUp("Rifle");
        }

        // The moments are spread over the movement, closer together around 0.2 seconds, to cut it
        // off in different phases. The passes share one game, so each must end with the weapon
        // held and at rest, as the next one begins there.
        foreach (double seconds in (double[])[0.04, 0.12, 0.18, 0.2, 0.22, 0.24, 0.26, 0.36, 0.5])
        {
            Game.Tap(isPair ? KeyCode.H : KeyCode.F);
            Game.Run(seconds);
            Game.Scene.Find<playerCharactersManager>()!.setAsCurrentPlayerActive("nobody else");
            Game.Run(2.5);
            // Depending on the moment, the weapon is away or in the hands when he is back. H works
            // both ways, so it is tapped only for empty hands; otherwise it would put the weapon
            // away.
            if (armed.InHands == "")
            {
                Game.Tap(KeyCode.H);
            }

            armed.WaitForHands(held);
            Game.Run(1);
            if (!isPair)
            {
                Game.Tap(KeyCode.F);
                Game.Frames(3);
                // Holding the rifle isn't enough: a blow that was cut off must not block the next.
                // The flag is read after 3 frames, and then 1.5 seconds let the blow end before
                // the next pass.
                Assert.True(armed["Rifle"].meleeAtacking);
                Game.Run(1.5);
            }
        }
    }

    [Fact]
    public void WhoSavesWhileHeDrawsHasTheWeaponAfterwards()
    {
        using var saved = new ArmedGame("checkpoints");
        saved.Own("Pistol", "Rifle");
        saved.Weapons.selectWeaponByName("Rifle", drawSelectedWeapon: true);
        // 0.2 seconds are enough to begin the draw but not to finish it, so the game is saved
        // between two states.
        saved.Game.Run(0.2);
        saved.Game.SaveAndLoad(atCheckpoint: true);
        saved.WaitForHands("Rifle");
    }

    /// <summary>Deep water, say, takes the weapon from hands that do something with it. What they did ends after that.</summary>
    [Theory]
    [InlineData("parts", false)]
    [InlineData("parts", true)]
    [InlineData("one hand", false)]
    [InlineData("two hands", false)]
    public void AWeaponThatLeavesTheHandsIsNotKeptByWhatTheyDo(string deed, bool isFirstPerson)
    {
        using var holder = new ArmedGame("attachments");
        holder.Own("Pistol", "Rifle");
        holder.TakeUp("Rifle");
        if (isFirstPerson)
        {
            holder.Game.Tap(KeyCode.V);
            holder.Game.Run(1);
        }

        if (deed == "parts")
        {
            holder.Game.Tap(KeyCode.U);
            holder.Game.Run(1);
            Assert.True(holder.Weapons.editingWeaponAttachments);
        }

        // The weapon is on its way out before the hands change their grip 3 frames later. With the
        // parts it is the other way round: the editor is already open when the weapon is taken.
        holder.Weapons.drawOrKeepWeapon(false);
        holder.Game.Frames(3);
        if (deed == "one hand")
        {
            holder.Weapons.setCurrentWeaponAsOneHandWield();
        }
        else if (deed == "two hands")
        {
            holder.Weapons.setCurrentWeaponAsTwoHandsWield();
        }

        holder.WaitForHands("");
        // Hands that are empty for a moment prove little, since the end of the deed could bring
        // the rifle back. After a second more nothing may be out, and the pistol must still be
        // drawable.
        holder.Game.Run(1);
        Assert.Empty(holder.Out);
        holder.Draw("Pistol");
    }

    /// <summary>Each one that the arrow points at is taken at once.</summary>
    [Fact]
    public void TheLastWeaponOnALiveWheelCounts()
    {
        const string Wheel = "Game/Players/Player 1/HUD/Weapon Wheel";
        weaponListManager wheel = Game.Get<weaponListManager>(Wheel);
        // Closing the wheel chooses nothing now, so the pistol at the end must come from the
        // pointing itself.
        wheel.selectWeaponOnMenuClose = false;
        armed.TakeUp("Rifle");
        Game.Scene.Input.MoveMouse(Game.Scene.Screen.Size / 2f);
        Game.Frames(1);
        Game.Scene.Input.Press(KeyCode.Q);
        Game.Frames(2);
        // He holds the rifle, so both are real changes. The pistol is pointed at 8 frames after
        // the launcher, while that change can still be running, and this later wish has to win.
        foreach (string name in (string[])["Launcher", "Pistol"])
        {
            Vector3 place = wheel.weaponSlotInfoList.Find(slot => slot.slotActive && slot.Name == name)!.weaponIcon!.Transform.Position;
            Game.Scene.Input.MoveMouse(new Vector2(place.X, place.Y));
            Game.Frames(8);
        }

        // Q stays down for long, so that the changes can run their course while the wheel is still
        // open.
        Game.Run(20);
        Game.Scene.Input.Release(KeyCode.Q);
        armed.WaitForHands("Pistol");
    }

    /// <summary>However hard he throws it: behind a locked one it would be lost.</summary>
    [Theory]
    [InlineData("Pistol", -1.4f)]
    [InlineData("Pistol", -0.4f)]
    [InlineData("Rifle", -0.4f)]
    public void AThrownWeaponStaysOnThisSideOfADoor(string weapon, float nearest)
    {
        using var hall = new ArmedGame("doors");
        for (int i = 0; i < 5; i++)
        {
            hall.Own(weapon);
            // Each throw starts 13 cm farther back: from -0.4 the places are -0.4, -0.53, -0.66,
            // -0.79 and -0.92. The door is near Z 0, and the weapon has to stay below 0.1.
            hall.Player.Transform.SetPose(new Vector3(12.2f, 0f, nearest - (i * 0.13f)), Quaternion.Identity);
            hall.TakeUp(weapon);
            hall.Game.Hold(2.5, KeyCode.X);
            hall.Game.Run(1.5);
            SceneObject thrown = hall.Game.Scene.Roots.Single(root => root.Name == weapon).Object;
            Assert.True(thrown.Transform.Position.Z < 0.1f, $"it lies at {thrown.Transform.Position}");
            // Single allows just one root of this name, so the thrown weapon must be gone before
            // the next throw. The frames let the removal take effect.
            thrown.Destroy();
            hall.Game.Frames(2);
        }
    }

    /// <summary>They drift, and leave that little by little.</summary>
    [Fact]
    public void WithoutWeightHandsReachForAWeaponWithoutAJump()
    {
        using var floating = new ArmedGame("weightless");
        floating.Own("Pistol");
        floating.Game.Run(0.5);
        floating.Player.Transform.Position = new Vector3(0f, 3f, 2f);
        floating.Game.Run(3);
        Animator body = floating.Player.Get<Animator>()!;
        // Taken before the draw begins, so that a jump in its very first frame counts too.
        Vector3[] last = Hands();
        float farthest = 0f;
        floating.Weapons.selectWeaponByName("Pistol", drawSelectedWeapon: true);
        for (int frame = 0; frame < 150; frame++)
        {
            floating.Game.Frames(1);
            Vector3[] now = Hands();
            // Keeps the longest way that either hand makes within one frame. Zip pairs left with
            // left and right with right, and the pattern names the result so that it is worked out
            // once.
            farthest = now.Zip(last).Max(static pair => Vector3.Distance(pair.First, pair.Second)) is var way && way > farthest
                ? way : farthest;
            last = now;
        }

        Assert.Equal("Pistol", floating.InHands);
        Assert.InRange(farthest, 0f, 0.15f);

        // Places are measured relative to the body. In world space its drifting would count as
        // movement of the hands.
        Vector3[] Hands() =>
            [.. new[] { HumanBone.LeftHand, HumanBone.RightHand }.Select(bone => body.Transform.ToLocalPoint(body.Bone(bone)!.Position))];
    }

    /// <summary>Nothing hangs in the air before him where his own body is out of the way.</summary>
    [Fact]
    public void AtAPadlockHeSeesNoneOfHisWeapons()
    {
        const string Hero = "Game/Players/Player 1/Character";
        TestGame game = TestGame.Load("padlock");
        game.Run(0.3);
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>(Hero);
        weapons.enableOrDisableWeaponsList(true);
        using var puzzle = new PuzzleGame(game);
        Camera eyes = weapons.playerCameraManager!.getMainCamera()!;
        Assert.All(weapons.weaponsList, weapon =>
            Assert.Same(eyes, weapon.getWeaponSystemManager()!.weaponSettings.weaponMesh!.GetInChildren<MeshRenderer>()!.HiddenFrom));
    }

    /// <summary>A power that is aimed while the view becomes a fixed one goes to the mark that belongs to it, and he looks there.</summary>
    [Fact]
    public void AFixedViewTakesOverTheAimOfAPower()
    {
        using TestGame game = TestGame.Load("fixed-views");
        game.Run(0.3);
        otherPowers powers = game.Get<otherPowers>("Player/Character");
        powers.enableOrDisableAllPowers(true);
        powers.setPowersModeState(true);
        game.Run(0.3);
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(0.5);
        Transform caster = powers.playerControllerManager!.Transform;
        // Moves him to where the fixed view takes over, with the aim button still held. The 2.5
        // seconds give camera and body time to turn.
        caster.Position = new Vector3(0f, 0f, -4f);
        game.Run(2.5);
        Assert.Equal((true, true), (powers.aimingInThirdPerson, powers.playerCameraManager!.lookingAtPoint));
        Vector3 way = powers.playerCameraManager.pointTargetPosition - caster.Position;
        // Height is left out, so a mark above or below him doesn't add to the angle. For a mark 4
        // metres ahead, 1 metre aside is about 14 degrees and passes, 2 metres aside is about 27
        // and fails.
        Assert.InRange(Maths.Angle(way with { Y = 0f }, caster.Forward), 0f, 20f);
    }

    /// <summary>The pistol still rises from the hip.</summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.15)]
    public void OfQuickPullsTheFirstAndTheLastCount(double seconds)
    {
        armed.TakeUp("Pistol");
        playerWeaponSystem.weaponInfo pistol = armed["Pistol"].getWeaponSystemManager()!.weaponSettings;
        int before = pistol.clipSize;
        for (int i = 0; i < 3; i++)
        {
            // Each pull lasts 0.06 seconds and the pause fills up the rest, 0.04 or 0.09 seconds.
            // Three pulls may give two shots, as one in the middle can be lost, but not one and
            // not four.
            Game.Hold(0.06, KeyCode.Mouse0);
            Game.Run(seconds - 0.06);
        }

        Game.Run(1.5);
        Assert.InRange(before - pistol.clipSize, 2, 3);
    }

    /// <summary>Behind a menu.</summary>
    [Fact]
    public void WhoNoLongerHoldsTheKeyThrowsNothing()
    {
        armed.TakeUp("Pistol");
        Game.Scene.Input.Press(KeyCode.X);
        Game.Run(0.5);
        Game.Tap(KeyCode.Escape);
        Game.Run(0.3);
        // The key is let go while the menu is open. Once it closes, the game must notice that and
        // not take the key for still held, or for released just now.
        Game.Scene.Input.Release(KeyCode.X);
        Game.Run(0.3);
        Game.Tap(KeyCode.Escape);
        Game.Run(1);
        Assert.Equal("Pistol", armed.InHands);
    }

    /// <summary>Next and previous go through them as they stand in the list.</summary>
    [Fact]
    public void OfTwoWeaponsOnOneKeyEachIsReached()
    {
        armed.Own("Pistol", "Rifle", "Shotgun");
        armed["Shotgun"].getWeaponSystemManager()!.weaponSettings.numberKey = armed["Rifle"].getWeaponSystemKeyNumber();
        armed.TakeUp("Pistol");
        foreach (bool next in new[] { true, false })
        {
            List<string> reached = [];
            for (int i = 0; i < 3; i++)
            {
                Weapons.inputNextOrPreviousWeaponByButton(next);
                Game.Run(2.5);
                reached.Add(armed.InHands);
            }

            // Three steps through three weapons lead back to the pistol, so the way backwards
            // starts where the way forwards did.
            Assert.Equal(next ? ["Rifle", "Shotgun", "Pistol"] : ["Shotgun", "Rifle", "Pistol"], reached);
        }
    }

    [Theory]
    [InlineData(KeyCode.H)]
    [InlineData(KeyCode.Alpha0)]
    public void WhoIsLeftWithAWeaponOnKeyZeroCanDrawIt(KeyCode key)
    {
        armed["Rifle"].getWeaponSystemManager()!.weaponSettings.numberKey = 0;
        armed.Own("Pistol", "Rifle");
        armed.TakeUp("Pistol");
        Weapons.dropWeapon();
        Game.Run(2);
        // The rifle may have come by itself after the drop. H would then put it away again, so the
        // key is tapped only for empty hands.
        if (armed.InHands == "")
        {
            Game.Tap(key);
        }

        armed.WaitForHands("Rifle");
    }

    /// <summary>
    /// The weapon named here is held first, so that the pair has something to go back to. The pause
    /// at the end lets the hands settle before the test acts.
    /// </summary>
    private void TakeUpPair(string before)
    {
        armed.Own("Pistol", "Rifle", "Twin pistol");
        armed.TakeUp(before);
        Weapons.changeDualWeapons("Pistol", "Twin pistol");
        armed.WaitForHands("Pistol and Twin pistol");
        Game.Run(0.5);
    }
}
