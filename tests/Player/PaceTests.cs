/*
 * Presses keys in a simulated room and judges movement by what comes of it: distance covered,
 * speed, height reached, and whether the player runs or touches the ground. xUnit makes a new
 * instance for each case, so settings changed on the shared player never reach another case. The
 * constructor puts him at one open spot, and Pace goes back there for each measurement, so paces
 * within a test can be compared. ChangeView and StandOnPillar prepare the view and the ground. A
 * few tests at the end load games of their own, for which these helpers are no use, as they act on
 * the shared one.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The keys that change how a character moves, and the effects that slow it down.</summary>
public sealed class PaceTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("on-foot");
    private readonly playerController player;

    public PaceTests()
    {
        player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(-20f, 0f, -30f);
        // He settles on the ground first, since many tests begin with a jump or a walk that needs
        // his feet down.
        game.Run(0.5);
    }

    public void Dispose() => game.Dispose();

    /// <summary>The stick is still held, and nobody heard that the key wasn't.</summary>
    [Fact]
    public void WhoeverLetsTheRunKeyGoInHisBagWalksOn()
    {
        game.Scene.Input.Press(KeyCode.W);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Run(0.8);
        Assert.True(player.running);
        game.Tap(KeyCode.I);
        game.Run(0.3);
        Assert.False(player.canMove);
        // The run key goes up while the bag is open and W stays down all along. Once the bag is
        // closed he must therefore move again, but without the run he had before.
        game.Scene.Input.Release(KeyCode.LeftShift);
        game.Tap(KeyCode.I);
        game.Run(0.5);
        Assert.Equal((true, false), (player.canMove && player.isMoving, player.running));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CapsLockWalksSlowlyUntilItIsPressedAgain(bool firstPerson)
    {
        ChangeView(firstPerson);
        float pace = Pace();
        game.Tap(KeyCode.CapsLock);
        // Pace lets go of W and puts him back at the start, so this also shows that slow walking
        // outlasts a stop.
        Assert.InRange(Pace(), pace * 0.2f, pace * 0.5f);
        game.Tap(KeyCode.CapsLock);
        Assert.Equal(pace, Pace(), 0.3f);
    }

    /// <summary>Whoever runs already, too.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public void NobodyRunsWithAWeaponThatIsTooHeavy(bool firstPerson, bool changesView)
    {
        ChangeView(firstPerson);
        playerWeaponsManager weapons = player.weaponsManager!;
        IKWeaponSystem heavy = weapons.getIKWeaponSystem("Pistol")!;
        // Each view has its own weapon info. If only one were changed, the cases that switch the
        // view would meet a weapon he may run with.
        heavy.thirdPersonWeaponInfo.canRunWhileCarrying = heavy.firstPersonWeaponInfo.canRunWhileCarrying = false;
        // Both keys stay down to the end. The run that comes back once the weapon is put away thus
        // needs no new press.
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.5);
        Assert.True(player.running);
        weapons.pickWeapon("Pistol");
        game.Run(1.5);
        Assert.Equal((true, false), (weapons.isUsingWeapons(), player.running));
        if (changesView)
        {
            game.Tap(KeyCode.V);
            game.Run(1);
            Assert.False(player.running);
        }

        weapons.checkIfKeepSingleOrDualWeapon();
        game.Run(1.5);
        Assert.True(player.running);
    }

    [Fact]
    public void WhoRunsOutOfTheSlimeRunsOnAsFast()
    {
        player.runVelocity = 1.4f;
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1);
        // This is the speed after a full second of running, and both later checks measure against
        // it. The keys are never released, so only the two messages can account for a change.
        float speed = player.mainRigidbody!.Velocity.Length();
        player.Object.Send("setReducedVelocity", 0.5f);
        game.Run(0.5);
        Assert.True(player.mainRigidbody!.Velocity.Length() < speed * 0.7f);
        player.Object.Send("setNormalVelocity");
        game.Run(0.5);
        Assert.Equal(speed, player.mainRigidbody!.Velocity.Length(), speed * 0.05f);
    }

    /// <summary>A dash may carry one straight ahead, but not up with the next jump.</summary>
    [Fact]
    public void FeetOnTheGroundEndTheFlightOfADash()
    {
        (player.pauseGravityForce, player.gravityForcePausedTime) = (true, 1.5f);
        game.Tap(KeyCode.Space);
        // The dash comes late, when he already falls faster than 4 m/s. Its pause of gravity, 1.5
        // s long, then begins shortly before the landing and could reach into the next jump if the
        // ground didn't end it.
        game.RunUntil(() => player.mainRigidbody!.Velocity.Y < -4f);
        game.Tap(KeyCode.LeftAlt);
        game.RunUntil(() => player.playerOnGround);
        game.Run(0.4);
        game.Tap(KeyCode.Space);
        float highest = 0f;
        for (int i = 0; i < 60; i++)
        {
            game.Frames(1);
            highest = MathF.Max(highest, player.Transform.Position.Y);
        }

        // The lower limit shows that the second jump took place at all, the upper one that it rose
        // no higher than a usual jump.
        Assert.InRange(highest, 1f, 1.5f);
    }

    /// <summary>The same key hurries whoever walks by himself.</summary>
    [Fact]
    public void WhoWalksByDefaultCanHurry()
    {
        player.increaseWalkSpeedValue = 1f;
        float pace = Pace();
        player.setWalkByDefaultState(true);
        float walk = Pace();
        Assert.InRange(walk, pace * 0.2f, pace * 0.6f);
        game.Tap(KeyCode.CapsLock);
        Assert.Equal(pace, Pace(), 0.3f);
        game.Tap(KeyCode.CapsLock);
        Assert.Equal(walk, Pace(), 0.3f);

        // A key that is held says so in each frame.
        player.holdButtonToKeepIncreasedWalkSpeed = true;
        // The second call tells whether the state is set or merely toggled: a toggle would be back
        // at the slow walk after two calls, and the next check would fail.
        for (int i = 0; i < 2; i++)
        {
            player.inputSetIncreaseMovementSpeedState(true);
        }

        Assert.Equal(pace, Pace(), 0.3f);
        player.inputSetIncreaseMovementSpeedState(false);
        Assert.Equal(walk, Pace(), 0.3f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheDashKeyLeadsFurtherThroughTheAirOnce(bool firstPerson)
    {
        ChangeView(firstPerson);
        // The three jumps differ only in the keys pressed in the air. One dash must add more than
        // 1.5 m, and a second press in the same jump must add nothing beyond the tolerance of 0.3
        // m.
        float jump = Jump(), dash = Jump(KeyCode.LeftAlt), dashes = Jump(KeyCode.LeftAlt, KeyCode.LeftAlt);
        Assert.True(dash > jump + 1.5f, $"{dash} m instead of {jump} m");
        Assert.Equal(dash, dashes, 0.3f);

        // Gives the distance along Z from the take-off to the landing, with W held throughout. The
        // half second of walking before it isn't counted, but gives each jump the same run-up.
        float Jump(params KeyCode[] keys)
        {
            player.Transform.Position = new Vector3(-20f, 0f, -30f);
            game.Run(1);
            game.Scene.Input.Press(KeyCode.W);
            game.Run(0.5);
            float start = player.Transform.Position.Z;
            game.Tap(KeyCode.Space);
            // He has to be off the ground before the wait for the landing begins, or that wait
            // would be over at once.
            game.Run(0.1);
            foreach (KeyCode key in keys)
            {
                game.Tap(key);
                game.Run(0.1);
            }

            game.RunUntil(() => player.playerOnGround);
            game.Scene.Input.Release(KeyCode.W);
            return player.Transform.Position.Z - start;
        }
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void WhatSlowsDownDoesSoInEveryViewAndRunningHelpsNobody(bool firstPerson, bool legsLead)
    {
        ChangeView(firstPerson);
        player.setUseRootMotionActiveState(legsLead);
        float pace = Pace();
        player.Object.Send("setReducedVelocity", 0.5f);
        Assert.Equal(pace * 0.5f, Pace(), pace * 0.1f);
        // The run key is pressed and let go while he is slowed. The pace afterwards must still be
        // half, so a run doesn't cancel the slowdown.
        game.Hold(0.3, KeyCode.LeftShift, KeyCode.W);
        game.Run(0.5);
        Assert.Equal(pace * 0.5f, Pace(), pace * 0.1f);
        player.Object.Send("setNormalVelocity");
        Assert.Equal(pace, Pace(), pace * 0.1f);
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void SomeKeepTheirPaceInSlowMotion(bool firstPerson, bool legsLead)
    {
        ChangeView(firstPerson);
        player.setUseRootMotionActiveState(legsLead);
        float pace = Pace();
        game.Scene.Time.Scale = 0.5f;
        // The seconds that Pace counts don't stretch with the time scale, so at half speed an
        // ordinary player covers half the way. With the flag set below, he covers the whole way in
        // the same seconds.
        Assert.Equal(pace * 0.5f, Pace(), pace * 0.15f);
        player.regularMovementOnBulletTime = true;
        Assert.Equal(pace, Pace(), pace * 0.15f);
    }

    /// <summary>The press is for the next jump from the ground alone.</summary>
    [Fact]
    public void APressInTheLastMomentOfAFallJumpsNoHigher()
    {
        player.enableOrDisableDoubleJump(true);
        player.setMaxNumberJumpsInAir(1f);
        float highest = 0f;
        // Which frame is the last before the landing isn't known exactly, so the second press is
        // tried after 26 to 31 frames. The highest point of all six rounds counts, and a single
        // jump from the air at the wrong moment would show in it.
        for (int wait = 26; wait < 32; wait++)
        {
            game.Tap(KeyCode.Space);
            game.Frames(wait);
            game.Tap(KeyCode.Space);
            for (int i = 0; i < 60; i++)
            {
                game.Frames(1);
                highest = MathF.Max(highest, player.Transform.Position.Y);
            }

            game.Run(1);
        }

        Assert.InRange(highest, 1f, 1.5f);
    }

    [Theory]
    [InlineData(0.1, true)]
    [InlineData(0.3, false)]
    public void AJumpMayBePressedALittleBeforeTheLanding(double early, bool jumps)
    {
        // From 3 m up at 19.6 m/s², the fall takes √(6 / 19.6) ≈ 0.55 s. The key is thus pressed
        // after about 0.45 s in the first case and 0.25 s in the second.
        float fallTime = MathF.Sqrt(2f * 3f / 19.6f);
        player.Transform.Position = new Vector3(-20f, 3f, -30f);
        game.Run(fallTime - early);
        Assert.False(player.playerOnGround);
        game.Tap(KeyCode.Space);
        game.RunUntil(() => player.playerOnGround);
        // If the press was remembered, he has landed and left the ground again by now; if it was
        // forgotten, he still stands.
        game.Run(0.2);
        Assert.Equal(jumps, !player.playerOnGround);
    }

    /// <summary>Whoever jumps from pillar to pillar runs up to the very edge.</summary>
    [Theory]
    [InlineData(0.08, true)]
    [InlineData(0.25, false)]
    public void AJumpMayBePressedALittleBehindAnEdge(double late, bool jumps)
    {
        StandOnPillar(4f);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => !player.playerOnGround);
        game.Run(late);
        // The height is taken at the moment of the press, when he is already falling. A jump that
        // counts lifts him above it within 0.2 s, and without one he is lower by then.
        float height = player.Transform.Position.Y;
        game.Tap(KeyCode.Space);
        game.Run(0.2);
        game.Scene.Input.Release(KeyCode.W);
        Assert.Equal(jumps, player.Transform.Position.Y > height);
    }

    [Fact]
    public void WhoeverLetsGoBeforeAnEdgeStopsThere()
    {
        StandOnPillar(9f);
        game.Scene.Input.Press(KeyCode.W);
        game.Scene.Input.Press(KeyCode.LeftShift);
        // The pillar reaches from Z = -34.5 to -25.5, so he lets go at a run with less than half a
        // metre left to the edge.
        game.RunUntil(() => player.Transform.Position.Z > -26f);
        game.Scene.Input.Release(KeyCode.W);
        game.Scene.Input.Release(KeyCode.LeftShift);
        game.Run(1);
        // This is the top of the pillar; over the edge he would be on the floor at 0.
        Assert.Equal(4f, player.Transform.Position.Y, 0.1f);
    }

    /// <summary>What is too steep to walk on can't be jumped up either.</summary>
    [Theory]
    [InlineData(false, 54f)]
    [InlineData(true, 54f)]
    [InlineData(false, 60f)]
    [InlineData(true, 60f)]
    [InlineData(false, 74f)]
    [InlineData(true, 74f)]
    public void NoJumpLeadsUpAMountain(bool firstPerson, float angle)
    {
        ChangeView(firstPerson);
        SceneObject slope = game.Scene.Create("Slope", new Vector3(-20f, 0f, -20f));
        slope.Transform.Rotation = Rotation.Euler(new Vector3(-angle, 0f, 0f));
        // The centre lies half the box's thickness below the origin, so the upper face goes
        // through the origin and the slope turns about its line on the floor. He starts 10 m away
        // from that line.
        slope.Add<BoxCollider>(static box => (box.Centre, box.Size) = (new Vector3(0f, -0.5f, 0f), new Vector3(10f, 1f, 80f)));
        game.Scene.Input.Press(KeyCode.W);
        float highest = 0f;
        for (int i = 0; i < 400; i++)
        {
            // That makes 16 presses in 400 frames. The limit of 3 m leaves room for a jump or two
            // against the slope, but not for jumps that add up to a climb.
            if (i % 25 == 0)
            {
                game.Tap(KeyCode.Space);
            }

            game.Frames(1);
            highest = MathF.Max(highest, player.Transform.Position.Y);
        }

        Assert.True(highest < 3f, $"{highest} m");
    }

    [Theory]
    [InlineData(0.12f)]
    [InlineData(0.5f)]
    public void WhoRisesLightlyFallsLightly(float weight)
    {
        // The zone reaches from the floor to 80 m, so that even a very light jump begins and ends
        // inside it.
        game.Scene.Create("Moon", new Vector3(-20f, 40f, -30f))
            .Add<BoxCollider>(static air => (air.IsTrigger, air.Size) = (true, new Vector3(20f, 80f, 20f)))
            .Object.Add<lowGravityZone>(zone => zone.gravityMultiplier = weight);
        game.Run(0.1);
        game.Tap(KeyCode.Space);
        game.RunUntil(() => !player.playerOnGround);
        float fastest = 0f;
        // The condition is asked again and again during the fall, so it also serves to note the
        // greatest speed downwards. A light fall lasts long, hence the longer limit.
        game.RunUntil(() =>
        {
            fastest = MathF.Max(fastest, -player.mainRigidbody!.Velocity.Y);
            return player.playerOnGround;
        }, atMost: 30);
        Assert.InRange(fastest, 3f, 10f);
    }

    /// <summary>The way down from the moon leads past its garden.</summary>
    [Fact]
    public void WhoJumpsOutOfALightPlaceLandsSoftly()
    {
        game.Scene.Create("Moon", new Vector3(-20f, 10f, -30f))
            .Add<BoxCollider>(static air => (air.IsTrigger, air.Size) = (true, new Vector3(4f, 20f, 4f)))
            .Object.Add<lowGravityZone>();
        // No frame has run since the zone was made, so this is the weight he has outside it, to
        // which he must return.
        float weight = player.gravityMultiplier, health = player.healthManager!.healthAmount;
        player.Transform.Position = new Vector3(-20f, 12f, -30f);
        game.Hold(0.1, KeyCode.Space);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => player.playerOnGround);
        // The zone reaches 2 m to each side, and its corners are about 2.83 m from the middle.
        // More than 3 m away, he has surely left it before he landed.
        Assert.True(Vector3.Distance(player.Transform.Position, new Vector3(-20f, 0f, -30f)) > 3f);
        Assert.Equal(health, player.healthManager.healthAmount);
        Assert.Equal(weight, player.gravityMultiplier);
    }

    [Fact]
    public void CanJumpAgainAtOnceAfterAJump()
    {
        game.Tap(KeyCode.Space);
        // Just after the tap he may still count as standing, and the wait for the landing would
        // end before the jump had begun.
        game.Run(0.2);
        game.RunUntil(() => player.playerOnGround);
        game.Run(0.12);
        game.Tap(KeyCode.Space);
        game.Run(0.06);
        Assert.False(player.playerOnGround);
    }

    [Fact]
    public void JumpsAndLandingsAreHeard()
    {
        Assert.Empty(Sounds());
        game.Tap(KeyCode.Space);
        game.Run(0.06);
        Assert.Equal(["jump"], Sounds());
        game.RunUntil(() => player.playerOnGround);
        game.Frames(2);
        // The sound of the jump may still be playing, so the landing only has to be among the
        // voices, not alone.
        Assert.Contains("land-soft", Sounds());

        // Reads the voices anew at each call, so every check sees what is playing at that moment.
        IEnumerable<string> Sounds() => game.Scene.Audio.Voices.Select(voice => voice.Clip.Name);
    }

    [Fact]
    public void StandsUprightAgainWhenItStopsFlying()
    {
        player.Transform.Position = new Vector3(-20f, 12f, -30f);
        player.enableOrDisableFlyingMode(true, 3f, 6f, 5f, 2f);
        game.Hold(1, KeyCode.W);
        Assert.True(Maths.Angle(player.Transform.Up, Vector3.UnitY) > 60f, "doesn't fly lying down");
        float side = player.Transform.Position.Z;
        player.enableOrDisableFlyingMode(false, 0f, 0f, 0f, 0f);
        game.Run(0.3);
        // He is measured 0.3 s after the flight ends, before the wait for the ground, so the
        // landing isn't what is given time to put him upright.
        Assert.InRange(Maths.Angle(player.Transform.Up, Vector3.UnitY), 0f, 0.5f);
        game.RunUntil(() => player.playerOnGround);
        // What speed he has left may carry him up to 6 m onwards, but he mustn't be thrown back.
        Assert.InRange(player.Transform.Position.Z - side, -0.5f, 6f);
    }

    /// <summary>In the middle of a square of that width, 4 m up.</summary>
    private void StandOnPillar(float width)
    {
        SceneObject pillar = game.Scene.Create("Pillar");
        pillar.Transform.Position = new Vector3(-20f, 2f, -30f);
        // A height of 4 about a centre at 2 puts the top at exactly 4. The player is set down 0.05
        // above it, so that he doesn't start inside the box, and then comes to rest.
        pillar.Add<BoxCollider>().Size = new Vector3(width, 4f, width);
        player.Transform.Position = new Vector3(-20f, 4.05f, -30f);
        game.Run(0.6);
    }

    /// <summary>
    /// Does nothing when the argument is false: those cases keep the view with which the room
    /// starts, so it can't be used to switch back.
    /// </summary>
    private void ChangeView(bool firstPerson)
    {
        if (firstPerson)
        {
            player.Get<otherPowers>()!.changeCameraToThirdOrFirstView();
            game.Run(1);
        }
    }

    /// <summary>
    /// Gives metres per second along Z. The first second only gathers speed, and the next half
    /// second is measured: 2 m in it would be 4 m/s. The last half second lets him come to a stop,
    /// so the next measurement starts from rest. Other keys and states stay as the test left them.
    /// </summary>
    private float Pace()
    {
        player.Transform.Position = new Vector3(-20f, 0f, -30f);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1);
        float start = player.Transform.Position.Z;
        game.Run(0.5);
        game.Scene.Input.Release(KeyCode.W);
        float pace = (player.Transform.Position.Z - start) / 0.5f;
        game.Run(0.5);
        return pace;
    }

    /// <summary>Also the fifth one, and after a run that ended because he stood still.</summary>
    [Fact]
    public void EveryTapOfTheKeyStartsARunThatLasts()
    {
        using TestGame game = TestGame.Load("on-foot");
        // This local game hides the field of the same name, so Pace and ChangeView would act on
        // another player than the hero here.
        game.Run(0.5);
        playerController hero = game.Get<playerController>("Game/Players/Player 1/Character");
        game.Scene.Input.Press(KeyCode.W);
        game.Hold(0.6, KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Run(0.6);
        // He stops while the run key is still down, so the run ends by standing still and not by
        // letting go of the key. The taps below must work even after that.
        game.Scene.Input.Release(KeyCode.W);
        game.Run(0.6);
        game.Scene.Input.Release(KeyCode.LeftShift);
        game.Run(0.2);
        for (int tap = 1; tap <= 6; tap++)
        {
            // Odd taps go with S and even ones with W, so he walks back and forth instead of
            // across the whole room.
            game.Scene.Input.Press(tap % 2 == 0 ? KeyCode.W : KeyCode.S);
            game.Run(0.3);
            game.Hold(0.1, KeyCode.LeftShift);
            // The key has been up for 0.2 s when the run is checked, so it must last without being
            // held.
            game.Run(0.2);
            Assert.True(hero.running, $"tap {tap}");
            game.Scene.Input.Release(KeyCode.W);
            game.Scene.Input.Release(KeyCode.S);
            game.Run(0.5);
            Assert.False(hero.running);
        }
    }

    /// <summary>Between two ways lies none that is slower than both.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoAimsWalksDiagonallyAsFast(bool firstPerson)
    {
        KeyCode[][] ways = [[KeyCode.W], [KeyCode.D], [KeyCode.W, KeyCode.D]];
        // Each way is walked in a fresh game, from the same place and with the same preparations,
        // so only the keys differ.
        float[] speeds = Array.ConvertAll(ways, way =>
        {
            using TestGame other = TestGame.Load("gravity-power");
            playerController hero = other.Get<playerController>("Game/Players/Player 1/Character");
            other.Run(0.3);
            if (firstPerson)
            {
                other.Tap(KeyCode.V);
                other.Run(0.5);
            }

            hero.weaponsManager!.selectWeaponByName("Pistol", true);
            other.Run(2);
            other.Scene.Input.Press(KeyCode.Mouse1);
            other.Run(0.7);
            Array.ForEach(way, other.Scene.Input.Press);
            other.Run(1.2);
            Vector3 start = hero.Transform.Position;
            other.Run(0.8);
            // Had he stopped aiming on the way, the distance would be that of an ordinary walk and
            // the comparison would say nothing.
            Assert.True(hero.isPlayerAiming());
            return Vector3.Distance(start, hero.Transform.Position) / 0.8f;
        });
        // The diagonal needn't match the faster way: with 2 m/s ahead and 1.5 m/s sideways, 1.5
        // m/s would do.
        Assert.True(speeds[2] >= MathF.Min(speeds[0], speeds[1]), string.Join(", ", speeds));
    }

    [Fact]
    public void ADashDoesNotEndTheWiderViewOfASprint()
    {
        using TestGame other = TestGame.Load("on-foot");
        playerController hero = other.Scene.Find<playerController>()!;
        (hero.airDashEnabled, hero.changeCameraFovOnDash, hero.cameraFovOnDash, hero.cameraFovOnDashSpeed) = (true, true, 90f, 200f);
        other.Run(0.3);
        playerCamera rig = hero.getPlayerCameraManager()!;
        float usual = rig.getMainCameraCurrentFov();
        other.Scene.Input.Press(KeyCode.LeftShift);
        other.Scene.Input.Press(KeyCode.W);
        other.Run(1.5);
        float sprint = rig.getMainCameraCurrentFov();
        // Without a clearly wider view in the sprint, the last check couldn't tell a return to the
        // sprint's view from a return to the usual one.
        Assert.True(sprint > usual + 3f);
        other.Tap(KeyCode.Space);
        other.Run(0.2);
        hero.doAirDash();
        // The dash must first be seen to widen the view further, or the last check would pass
        // without any dash. The sprint keys stay down, so the view has to come back to the
        // sprint's width.
        other.RunUntil(() => rig.getMainCameraCurrentFov() > sprint + 5f, 1);
        other.Run(1);
        Assert.Equal(sprint, rig.getMainCameraCurrentFov(), 0.1f);
    }
}
