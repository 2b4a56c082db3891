/*
 * Plays a level called "powers" through simulated keys, mouse, touch and gamepad, and checks what
 * casting does to energy, targets, view and hands. xUnit builds a new instance for each test case,
 * so the constructor prepares a fresh game and Dispose ends it; changes a test makes to powers or
 * health don't reach the next. Time moves on when a test runs the game through Run, Frames, Hold
 * or the like, so input and direct settings need such a step before their effect can be read.
 * Where an exact energy is expected over a longer wait, regeneration is mostly switched off first.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Powers in the hands of a player: what they cost, how they are chosen and cast, and who has the hands.</summary>
public sealed class CastingTests : IDisposable
{
    private const string Hero = "Game/Players/Player 1/Character";

    /// <summary>
    /// Owns the game that the field below merely borrows, so disposing of this one object is
    /// enough.
    /// </summary>
    private readonly ArmedGame armed = new("powers");
    private readonly TestGame game;
    private readonly otherPowers powers;

    public CastingTests()
    {
        // The level is made predictable before anything is measured. The guard is gone before the
        // first step runs, and the dummies lose their weak spots, so that damage doesn't depend on
        // which part of the body is struck. The lever is used after a first 0.2 s and gets 0.2 s
        // to take effect. Tests then begin with powers in hand and 100 energy, and those that need
        // free hands must first switch the mode off.
        game = armed.Game;
        game["Guard"].Destroy();
        foreach (int number in (int[])[1, 2, 3])
        {
            game.Get<health>($"Dummy {number}").advancedSettings.useWeakSpots = false;
        }

        game.Run(0.2);
        powers = game.Get<otherPowers>(Hero);
        game.Get<simpleEventSystem>("Lever").activateDevice();
        game.Run(0.2);
    }

    public void Dispose() => armed.Dispose();

    [Fact]
    public void TwoShotsCostWhatTheySayAndEnergyComesBackInSteps()
    {
        // Two shots at 25 leave 50 of 100, and the bar must show the same number. With constant
        // regeneration off, energy returns 5 at a time: two more seconds bring one step, to 55,
        // and twenty more are enough for the nine steps to 100, where it stops.
        powers.currentPower!.amountPowerNeeded = 25f;
        powers.constantRegenerate = false;
        powers.regenerateAmount = 5f;
        Click();
        game.Run(0.5);
        Click();
        Assert.Equal(50f, powers.getCurrentEnergyAmount());
        Assert.Equal(50f, game.Get<Slider>("Game/Players/Player 1/HUD/Power Display/Energy").Value);
        game.Run(2);
        Assert.Equal(55f, powers.getCurrentEnergyAmount());
        game.Run(20);
        Assert.Equal(100f, powers.getCurrentEnergyAmount());
    }

    /// <summary>There is energy enough: a sound that says otherwise makes one look for more of it.</summary>
    [Theory]
    [InlineData("Seekers", "Hold it on somebody, then let go")]
    [InlineData("Push", "Nothing near enough to push")]
    [InlineData("Draw", "Nothing loose around you")]
    [InlineData("Lift", "Nothing loose around you")]
    [InlineData("Join", "Nothing there to join")]
    [InlineData("Swap", "Nothing there to change places with")]
    [InlineData("Fall", "No wall or floor there")]
    public void WhoCastsWhereThereIsNothingReadsWhyAndPaysNothing(string power, string why)
    {
        // He is put far off and his view tilted by 60 degrees, then a second passes before the
        // click so that the camera has settled on emptiness. The message is read 0.7 s after the
        // button came up, because Click itself lets 0.4 s go by.
        game.Get<playerController>(Hero).Transform.Position = new Vector3(24f, 0f, -14f);
        powers.setPower(powers.shootsettings.powersList.Find(one => one.Name == power)!);
        game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").setLookAngleValue(new Vector2(0f, -60f));
        game.Run(1);
        Click();
        game.Run(0.3);
        Assert.Equal(why, game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words").Value);
        Assert.Equal(100f, powers.getCurrentEnergyAmount());
    }

    /// <summary>It is in the picture with the light in it, and gone with the powers.</summary>
    [Fact]
    public void InFirstPersonThePlayerSeesTheHandThatCasts()
    {
        game.Tap(KeyCode.V);
        game.Run(1);
        firstPersonHands arms = game.Scene.Find<firstPersonHands>()!;
        // The bone is what ties the checks together: it must be on screen for the camera above the
        // arms, and the casting glow must lie within 0.2 m of it. A glow left at the third-person
        // hand would fail here even if the arms were drawn.
        Transform hand = arms.animator!.Bone(HumanBone.RightHand)!;
        Assert.True(arms.Object.GetInChildren<Renderer>()!.Enabled);
        Assert.True(overlayPoint.Of(hand.Position, arms.Object.GetInParents<Camera>()!, Vector2.One).IsOnScreen);
        Assert.InRange(Vector3.Distance(hand.Position, powers.castingGlow!.Transform.Position), 0f, 0.2f);
        powers.setPowersModeState(false);
        game.Run(0.5);
        Assert.False(arms.Object.GetInChildren<Renderer>()!.Enabled);
    }

    /// <summary>Arms that aim a weapon don't reach out, and a flight takes them for a while.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatTheArmsDidBeforeKeepsNobodyFromCasting(bool flew)
    {
        IKSystem arms = game.Get<IKSystem>(Hero);
        // Aiming starts before the arms are disturbed, so both cases change their state in the
        // middle of an aim. One enters flight and leaves it a second later, the other sets the aim
        // mode to that of weapons. A fall in energy is the proof that the cast went through.
        game.Scene.Input.Press(KeyCode.Mouse1);
        if (flew)
        {
            arms.flyingModeState(true, new flySystem.IKFlyInfo());
            game.Run(1);
            arms.flyingModeState(false, null);
        }
        else
        {
            arms.setCurrentAimModeType("Weapons");
        }

        game.Run(1);
        float before = powers.getCurrentEnergyAmount();
        Click();
        game.Run(0.3);
        Assert.True(powers.getCurrentEnergyAmount() < before);
    }

    /// <summary>A gift may arrive while he lies there. Only the dead get nothing.</summary>
    [Theory]
    [InlineData(false, 80f)]
    [InlineData(true, 50f)]
    public void WhoeverWasKnockedOverStillGetsEnergy(bool dies, float left)
    {
        // Without regeneration the sums are exact: 100 less 50 leaves 50, and a gift of 30 makes
        // 80 for the one who was pushed over, while the dead stay at 50. Both count as down, so
        // isDown alone can't decide who receives energy.
        powers.regeneratePower = false;
        powers.removeEnergy(50f);
        if (dies)
        {
            game.Get<health>(Hero).killCharacter();
        }
        else
        {
            game.Get<ragdollActivator>(Hero).pushCharacter(new Vector3(0f, 1f, -1f));
        }

        game.Run(0.3);
        Assert.True(game.Get<playerController>(Hero).isDown);
        powers.getEnergy(30f);
        Assert.Equal(left, powers.getCurrentEnergyAmount());
    }

    /// <summary>
    /// With 97 taken away, 3 remain, less than the 5 that the first power costs. The press must
    /// change the colour of the bar for a moment, leave the 3 untouched and put no projectile in
    /// the scene. The usual colour is noted before the press, since it is what the bar must return
    /// to.
    /// </summary>
    [Fact]
    public void WithoutEnergyNothingFliesAndTheBarSaysSo()
    {
        powers.removeEnergy(97f);
        powers.regeneratePower = false;
        Colour? usual = powers.settings.powerBar!.FillColour;
        game.Scene.Input.Press(KeyCode.Mouse0);
        game.RunUntil(() => powers.settings.powerBar!.FillColour != usual);
        game.Scene.Input.Release(KeyCode.Mouse0);
        game.Run(1);
        Assert.Equal(usual, powers.settings.powerBar!.FillColour);
        Assert.Equal(3f, powers.getCurrentEnergyAmount());
        Assert.Null(game.Scene.Find<projectileSystem>());
    }

    /// <summary>
    /// The numbers in the cases are places in the list, not keys. With keys 1, 2, 4 the choice
    /// wraps at both ends: forward from place 2 leads to 0, back from 0 leads to 2. Two powers on
    /// key 2 are a tie: from place 0, forward lands on the later one, place 2, and back wraps to
    /// the earlier, place 1.
    /// </summary>
    [Theory]
    [InlineData(new[] { 1, 2, 4 }, 2, true, 0)]
    [InlineData(new[] { 1, 2, 4 }, 0, false, 2)]
    [InlineData(new[] { 1, 2, 2 }, 0, true, 2)]
    [InlineData(new[] { 1, 2, 2 }, 0, false, 1)]
    public void PowersAreChosenInTheOrderOfTheirKeys(int[] keys, int from, bool next, int expected)
    {
        List<otherPowers.Powers> list = powers.shootsettings.powersList;
        // The list must hold at least as many powers as there are keys, or RemoveRange throws.
        // What remains is given its keys by place.
        list.RemoveRange(keys.Length, list.Count - keys.Length);
        for (int i = 0; i < keys.Length; i++)
        {
            list[i].numberKey = keys[i];
        }

        powers.setPower(list[from]);
        powers.inputNextOrPreviousPowerByButton(next);
        Assert.Same(list[expected], powers.currentPower);
    }

    /// <summary>The same action answers to a key and to the mouse wheel: with two powers, two steps would lead nowhere.</summary>
    [Fact]
    public void OnePushOfTheDirectionPadTakesTheNextPower()
    {
        List<otherPowers.Powers> list = powers.shootsettings.powersList;
        list.RemoveRange(2, list.Count - 2);
        // The second pass needs the pad to return to zero for two frames, so that the game sees a
        // new push and not one long one. Starting at place 0, the pushes must give 1 and then 0
        // again, which also covers the wrap at the end of the list.
        game.Scene.Input.PlugGamepad(1, "Test pad");
        game.Run(0.1);
        powers.setPower(list[0]);
        foreach (int expected in (int[])[1, 0])
        {
            game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadX, 1f);
            game.Frames(2);
            game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadX, 0f);
            game.Frames(2);
            Assert.Same(list[expected], powers.currentPower);
        }

        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "click");
    }

    /// <summary>
    /// Reach and Fall share the key 0. Three presses are needed to show a cycle: the first two
    /// could also come from a walk through the list that stops at its end.
    /// </summary>
    [Fact]
    public void OnOneKeyPowersTakeTurns()
    {
        List<string> chosen = [];
        for (int i = 0; i < 3; i++)
        {
            game.Tap(KeyCode.Alpha0);
            game.Frames(1);
            chosen.Add(powers.currentPower!.Name);
        }

        Assert.Equal(["Reach", "Fall", "Reach"], chosen);
    }

    /// <summary>For as long as it is aimed at an enemy, and no longer.</summary>
    [Fact]
    public void APowerGoesOffByItselfAtWhatItIsMeantFor()
    {
        powers.regeneratePower = false;
        otherPowers.Powers bolt = powers.currentPower!;
        (bolt.autoShootOnTag, bolt.layerToAutoShoot, bolt.maxDistanceToRaycast) = (true, LayerMask.Everything, 50f);
        bolt.autoShootTagList.Add("enemy");
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(1);
        armed.AimAt("Crate 1", 0f);
        game.Run(0.5);
        // Energy is read at three moments. It must still be 100 after half a second on the crate,
        // and what is left after the dummy must be unchanged a second after turning back to the
        // crate. Regeneration is off, as it would blur both comparisons.
        float energy = powers.getCurrentEnergyAmount();
        armed.AimAt("Dummy 2");
        game.Run(0.7);
        Assert.True(game.Get<health>("Dummy 2").healthAmount < 100f);
        armed.AimAt("Crate 1", 0f);
        float left = powers.getCurrentEnergyAmount();
        game.Run(1);
        Assert.Equal((100f, left), (energy, powers.getCurrentEnergyAmount()));
        game.Scene.Input.Release(KeyCode.Mouse1);
        game.Run(1.5);
        Assert.False(powers.isAimingPower());
    }

    [Fact]
    public void AHeavyPowerThrowsItsCasterBackAndShakesHisView()
    {
        otherPowers.Powers bolt = powers.currentPower!;
        (bolt.applyForceAtShoot, bolt.forceDirection, bolt.forceAmount) = (true, -Vector3.UnitZ, 10f);
        (bolt.useShake, bolt.sameValueBothViews) = (true, true);
        bolt.thirdPersonShakeInfo = new() { shotForce = 60f, shakeSmooth = 12f, shakeDuration = 0.1f, shakeRotation = new(1f, 1f, 0f) };
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(1);
        Vector3 start = game[Hero].Transform.Position;
        Transform eye = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").mainCamera!.Transform;
        // The resting rotation is taken after a second of aiming, because raising the hand moves
        // the camera too.
        Quaternion rest = eye.LocalRotation;
        game.Tap(KeyCode.Mouse0);
        float shaken = 0f;
        // The shake passes quickly, so its largest angle is gathered frame by frame; one reading
        // at the end could miss it. A second later the view must be back within 0.1 of its rest.
        for (int i = 0; i < 30; i++)
        {
            game.Frames(1);
            shaken = MathF.Max(shaken, Rotation.Angle(rest, eye.LocalRotation));
        }

        Assert.InRange(start.Z - game[Hero].Transform.Position.Z, 0.2f, 10f);
        Assert.True(shaken > 0.2f, "nothing shakes");
        game.Run(1);
        Assert.True(Rotation.Angle(rest, eye.LocalRotation) < 0.1f, "the view stays awry");
    }

    /// <summary>The hand is below the eyes, and what it casts flies over all the same.</summary>
    [Fact]
    public void WhoSeesHisTargetOverAWallHitsIt()
    {
        game.Tap(KeyCode.V);
        game.Run(1);
        Vector3 eye = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").getCameraTransform()!.Position;
        // The wall stands on the ground and ends 0.1 m below the eye, 1.2 m ahead. For an eye at
        // 1.6 m the box is 1.5 m high with its centre at 0.75 m. A straight look passes above it,
        // while a shot flying level from a lower hand would strike it.
        SceneObject wall = game.Scene.Create("Parapet", new Vector3(eye.X, (eye.Y - 0.1f) / 2f, eye.Z + 1.2f));
        wall.Add<BoxCollider>(box => box.Size = new Vector3(4f, eye.Y - 0.1f, 0.2f));
        armed.AimAt("Dummy 2", eye.Y);
        Click();
        Assert.True(game.Get<health>("Dummy 2").healthAmount < 100f);
    }

    /// <summary>
    /// The shoot zone is measured in the hero's own space, so turning or walking doesn't count as a
    /// change of hand. Its X must go from beyond 0.1 m on one side to beyond 0.1 m on the other,
    /// with the aim button held throughout.
    /// </summary>
    [Fact]
    public void TheKeyOfTheViewChangesTheHandThatCasts()
    {
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(1);
        float right = side();
        game.Tap(KeyCode.V);
        game.Run(1);
        Assert.True(right > 0.1f && side() < -0.1f, $"{right} and {side()} m beside the body");

        float side() => game[Hero].Transform.ToLocalPoint(powers.shootsettings.shootZone!.Position).X;
    }

    /// <summary>
    /// A second game is loaded for the phone, with its own powers; the one from the constructor
    /// plays no part. The three swipes show the threshold and both directions: 10 to the left is
    /// too short and leaves Bolt, 70 to the left brings Volley, 70 to the right brings Bolt back.
    /// </summary>
    [Fact]
    public void AFingerSwipesAcrossTheDisplayToTheNextPower()
    {
        using TestGame phone = TestGame.LoadOnPhone("power-wheel");
        phone.Run(0.5);
        otherPowers own = phone.Get<otherPowers>(Hero);
        Vector2 display = Hand.Middle(phone, "Game/Players/Player 1/HUD/Power Display/Current");
        List<string> chosen = [];
        Vector3 start = phone[Hero].Transform.Position;

        // The display lies in reach of the stick that walks.
        display.X -= 70f;
        foreach (float way in (float[])[-10f, -70f, 70f])
        {
            Hand.Swipe(phone, display, way);
            phone.Run(0.7);
            chosen.Add(own.currentPower!.Name);
        }

        // Only two taps open the window in which powers are arranged.
        powersListManager list = phone.Get<powersListManager>("Game/Players/Player 1/HUD/Power Wheel");
        // Both rounds send two touches in quick succession, and the distance alone differs: 70 is
        // a swipe and opens nothing, 2 still counts as a tap. The names were gathered before, so
        // these swipes don't disturb the list that is checked below.
        foreach ((float way, bool opens) in new[] { (70f, false), (2f, true) })
        {
            Hand.Swipe(phone, display, way);
            Hand.Swipe(phone, display, way);
            phone.Frames(2);
            Assert.Equal(opens, list.editingPowers);
        }

        Assert.Equal(["Bolt", "Volley", "Bolt"], chosen);
        Assert.True(Vector3.Distance(start, phone[Hero].Transform.Position) < 0.1f, "he walks");
    }

    /// <summary>
    /// The aim button is up before the click, so it is the shot that raises the hand. After fire is
    /// released the aim must still hold at 0.4 s and 0.6 s and be over at 1.4 s. The controller
    /// keeps a flag of its own, which has to follow that of the powers. One hit takes 15 of 100
    /// health.
    /// </summary>
    [Fact]
    public void FireAimsByItselfHitsAndLowersTheHandAWhileLater()
    {
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(0.5);
        armed.AimAt("Dummy 2");
        game.Scene.Input.Release(KeyCode.Mouse1);
        Click();
        Assert.True(powers.aimingInThirdPerson);
        game.Run(0.2);
        Assert.Equal(85f, game.Get<health>("Dummy 2").healthAmount);
        Assert.True(armed.Player.aimingInThirdPerson);
        game.Run(0.8);
        Assert.False(powers.aimingInThirdPerson);
        Assert.False(armed.Player.aimingInThirdPerson);
    }

    /// <summary>
    /// Fire stays down for 1.5 s and still pays for three shots of 4, leaving 88: a held button
    /// doesn't start a second volley in that time.
    /// </summary>
    [Fact]
    public void OnePressOfAVolleyCastsThreeShots()
    {
        game.Tap(KeyCode.Alpha2);
        powers.regeneratePower = false;
        game.Hold(1.5, KeyCode.Mouse0);
        Assert.Equal(100f - (3 * 4f), powers.getCurrentEnergyAmount());
    }

    /// <summary>Where one stands doesn't decide whether they kill: they fly to the chest, and not between it and the head.</summary>
    [Theory]
    [InlineData(-8f, -6f)]
    [InlineData(-4f, 0f)]
    [InlineData(5f, -6f)]
    public void SeekersHurtAsMuchFromEverywhere(float x, float z)
    {
        health target = game.Get<health>("Dummy 2");
        // The constructor took the weak spots away, and here they are what is tested: a seeker
        // that strayed to the head would do other damage. He is moved before AimAt, since the
        // direction to the dummy depends on where he stands. The wait ends with the first loss of
        // health, and that must leave exactly 40 from all three places.
        target.advancedSettings.useWeakSpots = true;
        powers.setPower(powers.shootsettings.powersList.Find(static one => one.Name == "Seekers")!);
        game[Hero].Transform.Position = new Vector3(x, 0f, z);
        game.Run(0.2);
        armed.AimAt("Dummy 2");
        game.Hold(0.6, KeyCode.Mouse0);
        game.RunUntil(() => target.healthAmount < 100f, 4);
        Assert.Equal(40f, target.healthAmount);
    }

    /// <summary>
    /// The aim sweeps over three dummies with fire held, and the list of located enemies must stop
    /// at two. Release sends the seekers off: dummies 1 and 2 fall to 70, the third keeps 100, 20
    /// energy is spent and the list is empty again for the next press.
    /// </summary>
    [Fact]
    public void SeekersTakeTheFirstTwoTargetsAndHitEachOfThem()
    {
        game.Tap(KeyCode.Alpha3);
        powers.regeneratePower = false;
        game.Scene.Input.Press(KeyCode.Mouse0);
        game.Run(0.5);
        foreach (int number in (int[])[1, 2, 3])
        {
            armed.AimAt($"Dummy {number}");
        }

        Assert.Equal(2, powers.locatedEnemies.Count);
        game.Scene.Input.Release(KeyCode.Mouse0);
        game.Run(3);
        Assert.Equal([70f, 70f, 100f], ((int[])[1, 2, 3]).Select(number => game.Get<health>($"Dummy {number}").healthAmount));
        Assert.Equal(80f, powers.getCurrentEnergyAmount());
        Assert.Empty(powers.locatedEnemies);
    }

    /// <summary>
    /// The time follows from the numbers: 5 energy left, used at 10 a second, lasts 0.5 s. So the
    /// shield is looked at shortly before, at 0.4 s, and shortly after, at 0.6 s. Object and flag
    /// must both go off.
    /// </summary>
    [Fact]
    public void AShieldLastsAsLongAsItsEnergy()
    {
        powers.removeEnergy(95f);
        powers.shootsettings.powerUsedByShield = 10f;
        game.Tap(KeyCode.F);
        game.Run(0.4);
        Assert.True(game[$"{Hero}/Laser Shield"].IsActive);
        game.Run(0.2);
        Assert.False(game[$"{Hero}/Laser Shield"].IsActive);
        Assert.False(powers.activatedShield);
    }

    [Fact]
    public void WeaponsAndPowersHandTheHandsOverAndFireServesOnlyOne()
    {
        powers.setPowersModeState(false);
        powers.regeneratePower = false;
        armed.Own("Rifle");
        armed.TakeUp("Rifle");
        // Despite its name, clipSize falls as the rifle fires, so it serves here as the count of
        // rounds left. The settings object is kept and read again after firing.
        playerWeaponSystem.weaponInfo rifle = armed["Rifle"].getWeaponSystemManager()!.weaponSettings;
        game.Tap(KeyCode.P);
        game.Frames(1);
        int rounds = rifle.clipSize;
        // Thirty quick presses start one frame after the change of mode, so some of them come
        // while the rifle is still being put away. None may cost a round, and at least one must
        // cost energy.
        for (int i = 0; i < 30; i++)
        {
            game.Tap(KeyCode.Mouse0);
            game.Frames(2);
        }

        Assert.Equal("", armed.InHands);
        Assert.Equal(rounds, rifle.clipSize);
        Assert.True(powers.getCurrentEnergyAmount() < 100f, "nothing was cast");

        float energy = powers.getCurrentEnergyAmount();
        game.Tap(KeyCode.P);
        // In the other direction the test waits until the rifle is really in the hands, then holds
        // fire: rounds must fall and energy stay equal, which works as a check because
        // regeneration is off.
        armed.WaitForHands("Rifle");
        game.Hold(1, KeyCode.Mouse0);
        Assert.True(rifle.clipSize < rounds, "the rifle didn't fire");
        Assert.Equal(energy, powers.getCurrentEnergyAmount());
    }

    /// <summary>
    /// Standing on the battery for a second with full energy must leave it there. Then 80 is taken
    /// away, and he steps 4 m aside and returns, so that he comes upon it afresh. The 20 he has and
    /// 50 from the battery make 70.
    /// </summary>
    [Fact]
    public void ABatteryFillsUpButIsNotTakenByTheFull()
    {
        SceneObject battery = game["Battery"];
        game[Hero].Transform.Position = battery.Transform.Position;
        game.Run(1);
        Assert.True(battery.IsAlive());
        powers.regeneratePower = false;
        powers.removeEnergy(80f);
        game[Hero].Transform.Position += Vector3.UnitZ * 4f;
        game.Run(0.3);
        game[Hero].Transform.Position = battery.Transform.Position;
        game.Run(1);
        Assert.False(battery.IsAlive());
        Assert.Equal(70f, powers.getCurrentEnergyAmount());
    }

    /// <summary>
    /// The cross is followed through a whole round: hidden with empty hands, shown with the rifle,
    /// with powers and with the rifle again, and hidden once H has emptied the hands. The waits let
    /// each change of hands finish before the cross is read.
    /// </summary>
    [Fact]
    public void InFirstPersonTheSightsStayWhoeverHasTheHands()
    {
        SceneObject cross = game["Game/Players/Player 1/HUD/Sights/Cross"];
        powers.setPowersModeState(false);
        armed.Own("Rifle");
        game.Tap(KeyCode.V);
        game.Run(0.5);
        Assert.False(cross.IsActive);
        armed.Draw("Rifle");
        game.Run(0.5);
        Assert.True(cross.IsActive);
        game.Tap(KeyCode.P);
        game.Run(2);
        Assert.True(powers.aimingInFirstPerson && cross.IsActive);
        game.Tap(KeyCode.P);
        armed.WaitForHands("Rifle");
        game.Run(0.5);
        Assert.True(cross.IsActive);
        game.Tap(KeyCode.H);
        game.Run(2);
        Assert.False(cross.IsActive);
    }

    /// <summary>
    /// The constructor leaves powers in hand, so the fists are barred at first and the key P sets
    /// them free. The click afterwards must not cast, which the untouched 100 energy shows.
    /// </summary>
    [Fact]
    public void FistsRestWithPowersInHand()
    {
        closeCombatSystem fists = game.Get<closeCombatSystem>(Hero);
        Assert.False(fists.canUseCombat());
        game.Tap(KeyCode.P);
        game.Run(0.2);
        Assert.True(fists.canUseCombat());
        Click();
        Assert.Equal(100f, powers.getCurrentEnergyAmount());
    }

    /// <summary>The button is also that of the shield.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void WhoeverHoldsAPowerButHasNoShieldCanKick(bool hasShield, int kicks)
    {
        closeCombatSystem fists = game.Get<closeCombatSystem>(Hero);
        // The same tap of F has two readers. Without a shield it must give exactly one kick and no
        // punch, and with one the fists must not react at all.
        powers.setShieldEnabledState(hasShield);
        game.Tap(KeyCode.F);
        Assert.Equal((kicks, 0), (fists.nkick, fists.npunch));
    }

    /// <summary>A level's own power: whatever happens while fire is held, what the press began ends once.</summary>
    [Theory]
    [InlineData(KeyCode.None)]
    [InlineData(KeyCode.P)]
    [InlineData(KeyCode.I)]
    [InlineData(KeyCode.V)]
    [InlineData(KeyCode.Alpha1)]
    public void WhatAPressBeginsEndsOnce(KeyCode meanwhile)
    {
        // Two counters stand in the power's own press and release events. After 0.6 s of holding
        // they must read 1 and 0, so a held button doesn't begin again. An interruption brings the
        // end at once, and the later release must not add a second. With KeyCode.None the release
        // itself is the end.
        int begun = 0, ended = 0;
        game.Tap(KeyCode.Alpha5);
        otherPowers.Powers own = powers.currentPower!;
        own.useUpButton = true;
        own.downButtonAction.Add(() => begun++);
        own.upButtonAction.Add(() => ended++);
        game.Scene.Input.Press(KeyCode.Mouse0);
        game.Run(0.6);
        Assert.Equal((1, 0), (begun, ended));
        if (meanwhile != KeyCode.None)
        {
            game.Tap(meanwhile);
            game.Run(0.3);
            Assert.Equal((1, 1), (begun, ended));
        }

        game.Scene.Input.Release(KeyCode.Mouse0);
        game.Run(0.3);
        Assert.Equal((1, 1), (begun, ended));
    }

    /// <summary>
    /// Neither button is released after the interruption, so the test also shows that buttons still
    /// held don't start the aim again. Powers, controller and camera each keep a flag for aiming,
    /// and all three have to be cleared together with the homing.
    /// </summary>
    [Theory]
    [InlineData("death")]
    [InlineData("menu")]
    [InlineData("view")]
    [InlineData("mode")]
    public void WhateverInterruptsAnAimEndsIt(string what)
    {
        game.Tap(KeyCode.Alpha3);
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(0.5);
        game.Scene.Input.Press(KeyCode.Mouse0);
        game.Run(0.2);
        Assert.True(powers.homingProjectiles);
        switch (what)
        {
            case "death":
                game.Get<health>(Hero).takeHealth(1000f);
                break;
            case "menu":
                game.Tap(KeyCode.I);
                break;
            case "view":
                game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").changeCameraView();
                break;
            default:
                game.Tap(KeyCode.P);
                break;
        }

        game.Run(0.3);
        Assert.False(powers.aimingInThirdPerson);
        Assert.False(armed.Player.aimingInThirdPerson);
        Assert.False(powers.homingProjectiles);
        Assert.False(game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").aimingInThirdPerson);
    }

    /// <summary>
    /// The releases happen while the game is paused, when a missed one would leave him aiming or
    /// firing for good. The last wait of 1.5 s is long enough for a hand raised by a shot to sink
    /// by itself, so what is still up then is stuck.
    /// </summary>
    [Fact]
    public void ButtonsLetGoInAPauseAreLetGo()
    {
        game.Scene.Input.Press(KeyCode.Mouse0);
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(0.5);
        game.Tap(KeyCode.Escape);
        game.Run(0.5);
        game.Scene.Input.Release(KeyCode.Mouse0);
        game.Scene.Input.Release(KeyCode.Mouse1);
        game.Run(0.5);
        game.Tap(KeyCode.Escape);
        game.Run(1.5);
        Assert.False(powers.aimingInThirdPerson);
        Assert.False(powers.shooting);
    }

    /// <summary>Bumpers 4 and 5, the triggers are axes.</summary>
    [Fact]
    public void AGamepadTakesUpPowersAndRaisesTheShield()
    {
        game.Scene.Input.PlugGamepad(1, "Pad");
        powers.setPowersModeState(false);
        game.Run(0.5);
        game.Tap(InputState.GamepadButton(1, 4));
        game.Frames(2);
        Assert.True(powers.powersModeActive);
        // The trigger is pulled for half a second and must count as one press: one shot at 5
        // leaves 95.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightTrigger, 1f);
        game.Run(0.5);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightTrigger, 0f);
        Assert.Equal(95f, powers.getCurrentEnergyAmount());
        game.Run(0.5);
        game.Tap(InputState.GamepadButton(1, 5));
        game.Frames(2);
        Assert.True(powers.activatedShield);
    }

    /// <summary>
    /// Running the level costs some memory by itself, so 4 s with powers off are measured first and
    /// subtracted. The two seconds before the second measurement keep the cost of raising hand and
    /// shield out of it. Up to 2000 bytes more are allowed over 4 s; the wide lower bound accepts
    /// an idle stretch that happened to allocate more.
    /// </summary>
    [Fact]
    public void AnAimedPowerLeavesNoRubbishInMemory()
    {
        powers.setPowersModeState(false);
        game.Run(2);
        long idle = Measure();
        powers.setPowersModeState(true);
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Tap(KeyCode.F);
        game.Run(2);
        Assert.True(powers.aimingInThirdPerson && powers.activatedShield);
        Assert.InRange(Measure() - idle, -100_000, 2000);

        long Measure()
        {
            // This counter adds up what the current thread has allocated and doesn't sink when the
            // collector runs, so a collection in between can't hide anything. It sees work done on
            // this thread alone.
            long before = GC.GetAllocatedBytesForCurrentThread();
            game.Run(4);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    /// <summary>
    /// Takes half a second of game time in all, which the times in the tests have to include: 0.1 s
    /// with the button down and 0.4 s for the shot to leave and fly.
    /// </summary>
    private void Click()
    {
        game.Hold(0.1, KeyCode.Mouse0);
        game.Run(0.4);
    }
}
