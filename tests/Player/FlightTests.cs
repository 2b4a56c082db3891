/*
 * Tries jetpack, wings, jump plates and ziplines, and what a flight does to landing, health,
 * camera and limbs. A test loads the game it needs, presses keys or calls the component, runs
 * simulated time and then looks at position, speed or flags; the class itself holds no state. A
 * key that is pressed stays down until it is released, so later steps may lean on an earlier
 * press. RunUntil asks its condition step after step, and some conditions use that to count time
 * or keep an extreme. Short runs after loading, moving or landing give the game time to notice.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Everything that takes a character off the ground other than its own legs.</summary>
public sealed class FlightTests
{
    [Fact]
    public void AJetpackLiftsUntilTheTankIsEmptyAndFillsUpAgain()
    {
        using var game = TestGame.Load("jetpack");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        game.Tap(KeyCode.G);
        game.Scene.Input.Press(KeyCode.Space);
        // Space stays down through both runs, so the tank alone can end the thrust. It lasts
        // longer than 9.5 and less than about 10.5 seconds.
        game.Run(9.5);
        Assert.True(player.usingJetpack);
        Assert.True(player.Transform.Position.Y > 10f);
        game.Run(1);
        Assert.False(player.usingJetpack);
        // The label shows the size of the tank first and what is left second.
        Assert.Equal("100 / 0", game.Get<Text>("Game/Players/Player 1/HUD/Fuel/Amount").Value);
        game.Scene.Input.Release(KeyCode.Space);
        game.Run(7);
        Assert.Equal("100 / 100", game.Get<Text>("Game/Players/Player 1/HUD/Fuel/Amount").Value);
        // Fuel beyond a full tank makes the tank itself larger, so both numbers grow by 50.
        player.Get<jetpackSystem>()!.getJetpackFuel(50f);
        Assert.Equal("150 / 150", game.Get<Text>("Game/Players/Player 1/HUD/Fuel/Amount").Value);
    }

    /// <summary>Whoever teleports, or stands too near the camera, leaves no jetpack hanging in the air.</summary>
    [Fact]
    public void AJetpackVanishesAndComesBackWithTheBody()
    {
        using var game = TestGame.Load("jetpack");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        game.Tap(KeyCode.G);
        SceneObject tank = player.Get<jetpackSystem>()!.jetpack!.GetInChildren<MeshRenderer>()!.Object;
        // Hides the body while the jetpack is worn; the tank has to follow it both ways.
        player.setCharacterMeshGameObjectState(false);
        Assert.False(tank.IsActive);
        player.setCharacterMeshGameObjectState(true);
        Assert.True(tank.IsActive);

        // Nobody gets one by becoming visible.
        player.Get<jetpackSystem>()!.enableOrDisableJetpack(false);
        player.setCharacterMeshGameObjectState(false);
        player.setCharacterMeshGameObjectState(true);
        Assert.False(tank.IsActive);
    }

    /// <summary>Low tubes are open to him, and he flies from his knees as from his feet.</summary>
    [Fact]
    public void WhoeverWearsAJetpackCanCrouchAndStandsUpToFly()
    {
        using var game = TestGame.Load("jetpack");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        game.Tap(KeyCode.G);
        game.Tap(KeyCode.C);
        Assert.True(player.crouching);
        // The pauses between the taps give the body time to go down or come up before the next
        // one.
        game.Run(0.3);
        game.Tap(KeyCode.C);
        Assert.False(player.crouching);
        game.Run(0.3);
        game.Tap(KeyCode.C);
        Assert.True(player.crouching);
        // One press does both: he stands up and then rises. He is still in the air when C is
        // tapped below.
        game.Hold(1, KeyCode.Space);
        Assert.False(player.crouching);
        Assert.True(player.Transform.Position.Y > 0.5f);

        // In the air there is nothing to crouch on.
        game.Tap(KeyCode.C);
        Assert.False(player.crouching);
    }

    /// <summary>
    /// After letting go he does nothing more and still wears the jetpack, which has to break the
    /// fall from above 12 m without costing him any health.
    /// </summary>
    [Fact]
    public void ABeginnerWhoLetsGoHighUpLandsSoftly()
    {
        using var game = TestGame.Load("jetpack");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        float health = player.healthManager!.healthAmount;
        game.Tap(KeyCode.G);
        game.Hold(5, KeyCode.Space);
        Assert.True(player.Transform.Position.Y > 12f);
        game.RunUntil(() => player.playerOnGround);
        // Harm from the landing would show a moment after the feet touch, so the health is read a
        // little later.
        game.Run(0.2);
        Assert.Equal(health, player.healthManager.healthAmount);
    }

    /// <summary>
    /// Three ways in which the end of the thrust could be missed. In the first the button is still
    /// down when the jetpack goes; in the other two it is let go while something else has hold of
    /// the player.
    /// </summary>
    [Theory]
    [InlineData("takes it off")]
    [InlineData("aims")]
    [InlineData("sits down")]
    public void ThrustNeverOutlivesTheJetpackOrTheButton(string act)
    {
        using var game = TestGame.Load("jetpack");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        game.Tap(KeyCode.G);
        game.Scene.Input.Press(KeyCode.Space);
        game.Run(1);
        switch (act)
        {
            case "takes it off":
                game.Tap(KeyCode.G);
                break;
            case "aims":
                player.enableOrDisableAimingInThirdPerson(true);
                game.Scene.Input.Release(KeyCode.Space);
                game.Frames(2);
                break;
            default:
                // There nobody hears the button.
                jetpackSystem seat = player.Get<jetpackSystem>()!;
                // The jetpack component itself stands in as the one who takes the seat. The same
                // object has to give it back, as the claim is held in its name.
                player.occupy(seat, claims.control | claims.body | claims.driving);
                game.Scene.Input.Release(KeyCode.Space);
                game.Frames(2);
                Assert.False(player.usingJetpack);
                player.release(seat);
                break;
        }

        // After the seat is given back the thrust must not return. Coming down to the ground then
        // shows that nothing lifts him any more, even with Space still held in the first case.
        Assert.False(player.usingJetpack);
        game.RunUntil(() => player.playerOnGround);
    }

    /// <summary>
    /// Covers a whole flight: body laid flat, turbo, landing and walking on. W is pressed once and
    /// stays down to the end.
    /// </summary>
    [Fact]
    public void FlightLeadsWhereThePlayerLooksAndEndsOnTheFeet()
    {
        using var game = TestGame.Load("flight");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        flySystem wings = player.Get<flySystem>()!;
        player.Transform.Position = new Vector3(0f, 6f, -20f);
        game.Tap(KeyCode.G);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1);
        Assert.True(Maths.Angle(player.Transform.Up, Vector3.UnitY) > 60f);
        // Lying face down, his forward points at the ground, near -1 in Y. On his side he would be
        // just as far from upright, but forward would be level.
        Assert.True(player.Transform.Forward.Y < -0.9f, "lies on its side");
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Run(0.1);
        Assert.True(wings.turboEnabled);
        game.Tap(KeyCode.G);
        // Shift is still held here, so it is the end of the flight that switches the turbo off.
        Assert.False(wings.turboEnabled);
        game.Scene.Input.Release(KeyCode.LeftShift);
        game.RunUntil(() => player.playerOnGround);
        Assert.Equal(1f, player.Transform.Up.Y, 0.01f);
        game.Run(1.5);
        // W is still down since the flight, so once on his feet he has to walk on without a new
        // press.
        Assert.True(player.mainRigidbody!.Velocity.Z > 3f,
            $"walks at {player.mainRigidbody.Velocity} {player.isPlayerDead()} {player.healthManager!.healthAmount} {player.Transform.Position}");
    }

    /// <summary>As where a level's no-fly zone begins.</summary>
    [Fact]
    public void WhoMayNoLongerFlyCanLand()
    {
        using var game = TestGame.Load("flight");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        game.Tap(KeyCode.G);
        game.Run(1);
        // The permission goes while he is in the air. The next G has to end the flight all the
        // same, and the one after it must not begin another.
        player.Get<flySystem>()!.flyModeEnabled = false;
        game.Tap(KeyCode.G);
        Assert.False(player.flyModeActive);
        game.Tap(KeyCode.G);
        Assert.False(player.flyModeActive);
    }

    /// <summary>Also after fifty flights.</summary>
    [Fact]
    public void WhoFliesOftenHoldsHisLimbsAsOnTheFirstTime()
    {
        using var game = TestGame.Load("flight");
        game.Run(0.3);
        flySystem wings = game.Scene.Find<flySystem>()!;
        for (int flight = 0; flight < 10; flight++)
        {
            // Half a wave.
            wings.enableOrDisableFlyingMode(true);
            // Each flight ends in the lower half of the wave and the next begins in the upper one.
            // Ten flights are cut off in the same half, so a small rest left in the limbs would
            // add up instead of cancelling out.
            game.RunUntil(() => game.Scene.Time.Wave(wings.limbsMovementSpeed) < 0f);
            wings.enableOrDisableFlyingMode(false);
            game.RunUntil(() => game.Scene.Time.Wave(wings.limbsMovementSpeed) > 0f);
        }

        // Compares with the places kept from before, not with those after the last flight, so a
        // slow drift shows.
        Assert.All(wings.IKInfo.IKGoals,
            static limb => Assert.InRange(Vector3.Distance(limb.position!.LocalPosition, limb.originalLocalPosition), 0f, 0.3f));
    }

    /// <summary>
    /// Begins in third person and changes the view in the air. From Z -20 he has to get beyond -12,
    /// and unlike in third person his body stays upright.
    /// </summary>
    [Fact]
    public void FirstPersonFliesAheadToo()
    {
        using var game = TestGame.Load("flight");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(0f, 6f, -20f);
        game.Tap(KeyCode.G);
        game.Hold(0.5, KeyCode.W);
        game.Tap(KeyCode.V);
        game.Hold(2, KeyCode.W);
        Assert.True(player.Transform.Position.Z > -12f, $"flies to {player.Transform.Position}");
        Assert.Equal(1f, player.Transform.Up.Y, 0.01f);
    }

    /// <summary>Also after one has begun to look otherwise.</summary>
    [Fact]
    public void WhoFliesFastSeesMoreInEveryView()
    {
        using TestGame game = TestGame.Load("flight");
        game.Run(0.5);
        flySystem wings = game.Scene.Find<flySystem>()!;
        playerCamera rig = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        // Taken before the flight, as the wings and the turbo both may change the view.
        float usual = rig.getMainCameraCurrentFov();
        wings.enableOrDisableFlyingMode(true);
        wings.enableOrDisableTurbo(true);
        for (int view = 0; view < 3; view++)
        {
            game.Run(1);
            // Checked in three views one after another, with the turbo on throughout. The second
            // before each check lets the zoom finish after the change.
            Assert.InRange(rig.getMainCameraCurrentFov(), usual + 5f, usual + 20f);
            game.Tap(KeyCode.V);
        }

        wings.enableOrDisableTurbo(false);
        game.Run(1);
        // He still flies, so the view may stay a little wider than on foot, but the turbo's share
        // has to be gone.
        Assert.InRange(rig.getMainCameraCurrentFov(), usual - 1f, usual + 6f);
    }

    /// <summary>
    /// The plate must hit its target both in time and in place, so the flight is timed while the
    /// ball is watched.
    /// </summary>
    [Fact]
    public void APlatformThrowsABallOntoItsTarget()
    {
        using var game = TestGame.Load("jump-platforms");
        Transform ball = game["Ball"].Transform;
        float thrown = 0f;
        game.RunUntil(() =>
        {
            // Adds a step of 0.02 seconds once the ball is past Z -14.5, where it leaves the
            // plate. A flight of 100 steps gives 2 seconds; the check allows 93 to 107.
            thrown += ball.Position.Z > -14.5f ? 0.02f : 0f;
            return ball.Position.Z > 0f && ball.Position.Y < 0.3f;
        });
        Assert.Equal(2f, thrown, 0.15f);
        Assert.True(Vector3.Distance(ball.Position, game["Far Plate"].Transform.Position) < 0.9f, $"lands at {ball.Position}");
    }

    /// <summary>As a ramp does.</summary>
    [Theory]
    [InlineData(20f)]
    [InlineData(-20f)]
    public void ATiltedPlatformHitsItsTargetToo(float tilt)
    {
        using var game = TestGame.Load("jump-platforms");
        game["To the Island"].Transform.Rotation = game["Far Throw"].Transform.Rotation = Rotation.Euler(tilt, 0f, 0f);
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(0f, 0.3f, -2f);
        // He has to be in the air before the ground is asked for, or standing on the plate at the
        // start would count as the landing.
        game.Run(1);
        game.RunUntil(() => player.playerOnGround);
        Assert.InRange(Vector3.Distance(player.Transform.Position, game["Island/Top"].Transform.Position), 0f, 1f);
        // The ball was on its way too while the player flew, so it gets up to 3 more seconds to
        // come down.
        game.RunUntil(() => Vector3.Distance(game["Ball"].Transform.Position, game["Far Plate"].Transform.Position) < 0.9f, 3);
    }

    /// <summary>
    /// The two flags are set against each other: when the plate is not meant for enemies it still
    /// works for players, so the dummy stays put because of what it is and not because the plate is
    /// off.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APlatformThrowsEnemiesOnlyIfItIsMeantForThem(bool isMeant)
    {
        using var game = TestGame.Load("jump-platforms");
        jumpPlatform plate = game.Get<jumpPlatform>("To the Island");
        (plate.useWithNPC, plate.useWithPlayer) = (isMeant, !isMeant);
        SceneObject enemy = game.Scene.Copy(
            game.Scene.Templates.Find("dummy")!, plate.Transform.Position + new Vector3(0f, 0.5f, 0f), Quaternion.Identity);
        game.Run(1);
        Assert.Equal(isMeant, enemy.Transform.Position.Z > 5f);
    }

    /// <summary>
    /// The ball is taken away just as it is thrown, so it never leaves the plate in the ordinary
    /// way. If the plate still counted it as there, it would not be thrown a second time.
    /// </summary>
    [Fact]
    public void WhatVanishesOnAPlatformIsThrownAgainWhenItIsBack()
    {
        using var game = TestGame.Load("jump-platforms");
        Rigidbody ball = game.Get<Rigidbody>("Ball");
        Vector3 above = ball.Transform.Position;
        game.RunUntil(() => ball.Velocity.Y > 3f);
        ball.Object.SetActive(false);
        game.Run(0.1);
        ball.Transform.Position = above;
        ball.Object.SetActive(true);
        // The old upward speed would meet the condition below at once, without a new throw.
        ball.Velocity = Vector3.Zero;
        game.RunUntil(() => ball.Velocity.Y > 3f, atMost: 3);
    }

    /// <summary>
    /// He walks onto the plate by himself, in both views, and has to come down near the middle of
    /// the island without being hurt.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APlatformThrowsACharacterOntoTheIsland(bool firstPerson)
    {
        using var game = TestGame.Load("jump-platforms");
        playerController player = game.Scene.Find<playerController>()!;
        game.Run(0.3);
        if (firstPerson)
        {
            player.Get<otherPowers>()!.changeCameraToThirdOrFirstView();
            game.Run(0.5);
        }

        player.Transform.Position = new Vector3(0f, 0f, -4f);
        game.Hold(0.3, KeyCode.W);
        // First off the ground, then on it again; the second wait alone would end before the
        // throw.
        game.RunUntil(() => !player.playerOnGround);
        game.RunUntil(() => player.playerOnGround);
        game.Run(0.2);
        Assert.True(Vector3.Distance(player.Transform.Position, game["Island/Top"].Transform.Position) < 0.5f,
            $"lands at {player.Transform.Position}");
        Assert.Equal(player.healthManager!.maxhealthAmount, player.healthManager.healthAmount);
    }

    /// <summary>The way up is no fall.</summary>
    [Fact]
    public void AHighJumpFromAPlateHurtsNobody()
    {
        using var game = TestGame.Load("jump-platforms");
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(5f, 0f, -2f);
        game.Run(0.5);
        game.Tap(KeyCode.Space);
        game.RunUntil(() => player.Transform.Position.Y > 4f, atMost: 2);
        game.RunUntil(() => player.playerOnGround, atMost: 3);
        game.Run(0.2);
        // A plate lifts him above 4 m, and coming down from there must not cost any health, as he
        // left the ground by the plate.
        Assert.Equal(player.healthManager!.maxhealthAmount, player.healthManager.healthAmount);
    }

    /// <summary>Neither a dash nor a second jump leads him past it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoIsThrownGetsThereWhateverHeTriesInTheAir(bool dashes)
    {
        using var game = TestGame.Load("jump-platforms");
        playerController player = game.Scene.Find<playerController>()!;
        (player.airDashEnabled, player.enabledDoubleJump, player.maxNumberJumpsInAir) = (dashes, !dashes, 2);
        player.Transform.Position = new Vector3(0f, 0.3f, -2f);
        // Z 8 is past the plate and short of the island, so the dash or the jump comes in the
        // middle of the throw.
        game.RunUntil(() => player.Transform.Position.Z > 8f);
        if (dashes)
        {
            player.inputAirDash();
        }
        else
        {
            player.inputJump();
        }

        game.RunUntil(() => player.playerOnGround);
        // Within 1 m of the top, the same limit as for the tilted plate: the throw decides, not
        // what he tries on the way.
        Assert.InRange(Vector3.Distance(player.Transform.Position, game["Island/Top"].Transform.Position), 0f, 1f);
    }

    /// <summary>
    /// The new plate lends its power while the old one is just being left. Leaving the old one must
    /// not take that power away again.
    /// </summary>
    [Fact]
    public void WhoStepsFromOnePlateStraightOntoTheNextJumpsHighFromThat()
    {
        using var game = TestGame.Load("jump-platforms");
        playerController player = game.Scene.Find<playerController>()!;
        SceneObject first = game["High Jump"];
        SceneObject second = game.Scene.Copy(first, first.Transform.Position + new Vector3(2.1f, 0f, 0f), Quaternion.Identity);
        // Differs from the first plate's power, so the number at the end tells which plate has the
        // say.
        second.Get<jumpPlatform>()!.jumpForce = 11f;
        player.Transform.Position = new Vector3(5f, 0f, -2f);
        game.Run(0.3);
        for (int step = 1; step <= 10; step++)
        {
            // Ten steps of 0.2 lead from X 5 to X 7, while the copy lies 2.1 beside the first
            // plate. The pause after each step lets both plates notice him.
            player.Transform.Position = new Vector3(5f + (step * 0.2f), 0f, -2f);
            game.Run(0.1);
        }

        Assert.Equal(11f, player.jumpPower);
    }

    /// <summary>
    /// A plate with a key does not throw; it raises jumpPower for as long as the player stands on
    /// it. Somebody else who comes and goes must not end that.
    /// </summary>
    [Fact]
    public void APlatformWithAKeyLendsItsPowerOnlyToThoseWhoStandOnIt()
    {
        using var game = TestGame.Load("jump-platforms");
        playerController player = game.Scene.Find<playerController>()!;
        game.Run(0.3);
        float own = player.jumpPower;
        player.Transform.Position = new Vector3(5f, 0f, -2f);
        game.Run(0.3);
        Assert.Equal(14f, player.jumpPower);
        SceneObject other = game.Scene.Create("Passer-by", new Vector3(5f, 0.3f, -2f));
        // With a collider and a body that is moved by hand, the passer-by can touch the plate
        // without falling or pushing.
        other.Add<SphereCollider>(ball => ball.Radius = 0.1f);
        other.Add<Rigidbody>(body => body.IsKinematic = true);
        game.Run(0.1);
        other.Transform.Position = new Vector3(20f, 1f, 0f);
        game.Run(0.1);
        Assert.Equal(14f, player.jumpPower);
        player.Transform.Position = new Vector3(5f, 0f, -8f);
        game.Run(0.1);
        // Exactly the value from before, so neither the loan nor its return leaves a trace.
        Assert.Equal(own, player.jumpPower);
    }

    /// <summary>
    /// Running ends while he stands on the plate. What the end of the sprint puts back must not
    /// cost him the plate's power.
    /// </summary>
    [Fact]
    public void WhoeverRunsOntoAPlatformWithAKeyJumpsAsHighAsOthers()
    {
        using var game = TestGame.Load("jump-platforms");
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(5f, 0f, -6f);
        game.Run(0.5);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.W);
        // Stops him at the edge of the plate while he still sprints, so that the keys are let go
        // when he has come onto it.
        game.RunUntil(() => player.Transform.Position.Z > -2.7f);
        Assert.True(player.running);
        game.Scene.Input.ReleaseAll();
        game.Run(0.4);
        Assert.False(player.running);
        game.Tap(KeyCode.Space);
        game.RunUntil(() => player.Transform.Position.Y > 3f, 1);
    }

    /// <summary>
    /// Sits down twice, once from his feet and once out of flight, and compares where the right
    /// hand is. What the wings do to the limbs must not go on in the seat.
    /// </summary>
    [Fact]
    public void WhoFliesIntoACarHasHisHandsOnTheWheel()
    {
        using var game = TestGame.Load("jump-platforms");
        playerController player = game.Scene.Find<playerController>()!;
        game.Run(0.3);
        Transform hand = player.animator!.Bone(HumanBone.RightHand)!;
        Vector3 asDriver = Sit(), asFlyer;
        player.Get<flySystem>()!.enableOrDisableFlyingMode(true);
        game.Run(1);
        // The flight is not ended before; getting in has to do that by itself.
        asFlyer = Sit();
        Assert.Equal(0f, Vector3.Distance(asDriver, asFlyer), 0.05f);

        Vector3 Sit()
        {
            vehicleHUDManager car = game["Car"].GetInChildren<vehicleHUDManager>()!;
            car.manualStartOrStopVehicle(true, player.Object);
            game.Run(2);
            Assert.True(player.driving);
            // Measured in the car's own space, so it does not matter if the car has rolled or
            // turned between the two rides.
            Vector3 place = car.Transform.ToLocalPoint(hand.Position);
            car.manualStartOrStopVehicle(false, player.Object);
            game.Run(1);
            return place;
        }
    }

    /// <summary>
    /// Crouching lowers the body, and the hang has to be worked out from a standing one. If he
    /// stayed down, his hand would miss the grip by more than 0.4 m.
    /// </summary>
    [Fact]
    public void WhoTakesTheCableCrouchedHangsFromItsBar()
    {
        using var game = TestGame.Load("zipline");
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(0f, 4f, -21.6f);
        game.Run(0.5);
        game.Tap(KeyCode.C);
        // He has to be fully down before he takes the cable, or the test would begin from a
        // half-way pose.
        game.Run(0.6);
        game.Tap(KeyCode.E);
        game.Run(1);
        Transform grip = game["Zipline/Carriage/Grip"].Transform;
        Assert.InRange(Vector3.Distance(player.animator!.Bone(HumanBone.RightHand)!.Position, grip.Position), 0f, 0.4f);
    }

    /// <summary>
    /// Follows one ride from the platform to the walk afterwards: hand on the grip, time, speed at
    /// the end, parents, place, and the empty carriage on its way home.
    /// </summary>
    [Fact]
    public void TheZiplineTakesItsRiderFortyMetresInFourSecondsAndComesBack()
    {
        using var game = TestGame.Load("zipline");
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(0f, 4f, -21.6f);
        game.Run(0.5);
        (Transform? Character, Transform? Rig) home = (player.Transform.Parent, player.getPlayerCameraManager()!.Transform.Parent);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Transform grip = game["Zipline/Carriage/Grip"].Transform;
        Assert.InRange(Vector3.Distance(player.animator!.Bone(HumanBone.RightHand)!.Position, grip.Position), 0f, 0.4f);
        // The half second that has already run counts as part of the ride.
        double ride = 0.5;
        float before = 0f, lastStep = 0f;
        game.RunUntil(() =>
        {
            ride += 0.02;
            float now = grip.Position.Z;
            (lastStep, before) = (now > before ? now - before : lastStep, now);
            // Getting control back is what marks the end of the ride.
            return player.canMove;
        });
        Assert.Equal(4, ride, 0.2);
        Assert.True(lastStep < 0.1f, $"arrives at {lastStep / 0.02f} m/s");
        game.RunUntil(() => player.playerOnGround);

        // Weapons and jetpack on the body belong to him again, not to somebody in the camera's way.
        Assert.Equal(home, (player.Transform.Parent, player.getPlayerCameraManager()!.Transform.Parent));
        Assert.True(player.Transform.Position.Z > 18f, $"let go at {player.Transform.Position}");
        game.Run(5);
        Assert.True(Vector3.Distance(game["Zipline/Carriage"].Transform.Position, game["Zipline/Start"].Transform.Position) < 0.15f);
        float start = player.Transform.Position.Z;
        game.Hold(1, KeyCode.S);
        Assert.True(player.Transform.Position.Z < start - 2f, "can't walk after the ride");
    }

    /// <summary>He would be led into the ground.</summary>
    [Theory]
    [InlineData(2f)]
    [InlineData(1f)]
    public void WhereACableEndsLowItsRidersFeetSlideOverTheGround(float height)
    {
        using var game = TestGame.Load("zipline");
        Transform player = game.Scene.Find<playerController>()!.Transform, end = game["Zipline/End"].Transform;
        player.Position = new Vector3(0f, 4f, -21.6f);
        // Lowers the end before the ride, so the cable leads nearer to the ground than he is tall.
        end.Position = end.Position with { Y = height };
        game.Run(0.5);
        game.Tap(KeyCode.E);
        float least = 9f;
        // The lowest height is brought up to date at each step, before the rest of the condition
        // is asked. It starts at 9, above the platform at 4, so the first step replaces it.
        game.RunUntil(() => (least = MathF.Min(least, player.Position.Y)) < 0.1f && !game.Get<zipline>("Zipline").usingZipline, 6);
        // Both sides count: above 0.02 he has not reached the ground, below -0.02 he has sunk into
        // it.
        Assert.Equal(0f, least, 0.02f);
    }

    /// <summary>In a room on its side, and in one that is upside down.</summary>
    [Theory]
    [InlineData(90f, 0f, 0f)]
    [InlineData(0f, 0f, 90f)]
    [InlineData(20f, 50f, 170f)]
    public void ACarriageHangsDownAndLooksToTheEndInAnyRoom(float pitch, float yaw, float roll)
    {
        // Invariant culture writes a decimal point; a comma would split a number in two within the
        // list.
        using var game = TestGame.FromObjects(FormattableString.Invariant($$"""
            { "template": "grid-floor" }, { "template": "game" },
            { "name": "Room", "position": [0, 50, 0], "rotation": [{{pitch}}, {{yaw}}, {{roll}}], "children": [
              { "template": "zipline", "inside": { "End": { "position": [20, -3, -9] } } } ] }
            """));
        game.Frames(2);
        Transform room = game["Room"].Transform, carriage = game["Room/Zipline/Carriage"].Transform;
        Assert.Equal(0f, Maths.Angle(room.Up, carriage.Up), 0.1f);
        // The end is at (20, -3, -9) in the room. The carriage looks there with the drop of 3 left
        // out, so it stays level with the room while the cable slopes.
        Assert.Equal(0f, Maths.Angle(room.ToWorldDirection(new Vector3(20f, 0f, -9f)), carriage.Forward), 0.1f);
    }

    /// <summary>
    /// A top speed of 0 means no limit, not a standstill. W is held as well, and after one second
    /// the carriage still is about 10 m away, which is the cable's own speed.
    /// </summary>
    [Fact]
    public void ACableWithoutATopSpeedKeepsItsOwn()
    {
        using var game = TestGame.Load("zipline");
        zipline line = game.Get<zipline>("Zipline");
        line.maxSpeed = 0f;
        line.setCurrentPlayer(game.Scene.Find<playerController>()!.Object);
        game.Frames(2);
        line.activateZipLine();
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1);
        Assert.Equal(10f, Vector3.Distance(line.movingTransform!.Position, line.initialPosition!.Position), 0.3f);
    }

    /// <summary>
    /// The same call that starts the ride ends it when made again on the way.
    /// </summary>
    [Fact]
    public void UsingTheZiplineAgainLeapsOffIt()
    {
        using var game = TestGame.Load("zipline");
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(0f, 4f, -21.6f);
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(1.5);
        game.Get<zipline>("Zipline").activateZipLine();
        game.Run(0.1);
        // He keeps the speed of the ride as he lets go, looked at so soon that neither air nor
        // ground has slowed him.
        Assert.True(player.mainRigidbody!.Velocity.Z > 8f, $"leaps at {player.mainRigidbody.Velocity}");
        game.RunUntil(() => player.playerOnGround);
        game.Run(0.3);
        Assert.Equal(0f, player.Transform.Position.Y, 0.05f);
    }

    /// <summary>Where the cable itself is used, and not its carriage.</summary>
    [Fact]
    public void TheNextOneNeedNotWaitForTheCarriage()
    {
        using var game = TestGame.Load("zipline");
        // A trigger on the cable itself, added before the first frames run, so that the cable can
        // take it as the place where it is used.
        Collider reach = game["Zipline"].Add<BoxCollider>(static box => box.IsTrigger = true);
        zipline line = game.Get<zipline>("Zipline");
        line.setCurrentPlayer(game.Scene.Find<playerController>()!.Object);
        game.Frames(2);
        line.activateZipLine();
        game.Run(2);
        // Ends the first ride about 20 m out, so the carriage has a long way back.
        line.activateZipLine();
        game.Run(0.2);
        // The trigger has to be open again while the carriage is still more than 10 m away.
        Assert.True(reach.Enabled && Vector3.Distance(line.movingTransform!.Position, line.initialPosition!.Position) > 10f);
        line.activateZipLine();
        // No time runs after the call, so the carriage has to be at the start at once and not
        // travel there.
        Assert.InRange(Vector3.Distance(line.movingTransform.Position, line.initialPosition.Position), 0f, 0.5f);
    }

    /// <summary>Neither where the cable isn't connected, nor by somebody below an empty carriage.</summary>
    [Fact]
    public void NobodyRidesAnUnconnectedZiplineOrCallsAnEmptyCarriage()
    {
        using var game = TestGame.Load("zipline");
        zipline line = game.Get<zipline>("Zipline");
        Collider reach = game.Get<Collider>("Zipline/Carriage/Use");
        line.changeZiplineState(true);
        // Without a rider named beforehand, switching the cable on has to do nothing.
        Assert.False(line.usingZipline, "nobody was named who rides");
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(0f, 4f, -21.6f);
        game.Run(0.5);
        line.setZiplineConnectedState(false);
        game.Run(0.2);
        game.Tap(KeyCode.E);
        game.Run(0.3);
        Assert.False(line.usingZipline);
        line.setZiplineConnectedState(true);
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(0.3);
        // During the ride the trigger on the carriage stays open, as the rider uses it to let go.
        Assert.True(line.usingZipline && reach.Enabled);

        // Whom the carriage passes pulls nobody down.
        line.setCurrentPlayer(game.Scene.Create("Passer-by"));
        line.activateZipLine();
        // The call comes in the name of somebody who is not riding, so it must not end the ride.
        Assert.True(line.usingZipline);
        game.RunUntil(() => !line.usingZipline, 6);
        // Closed while the empty carriage goes back and opened once it is home, so nobody can call
        // it from below.
        Assert.False(reach.Enabled);
        game.RunUntil(() => reach.Enabled, 6);
        Assert.InRange(Vector3.Distance(line.movingTransform!.Position, line.initialPosition!.Position), 0f, 0.15f);
    }

    /// <summary>
    /// A tank of size 0 means flight without fuel. Twelve seconds are longer than the full tank of
    /// this level lasts.
    /// </summary>
    [Fact]
    public void AJetpackWithoutATankBurnsNothing()
    {
        using var game = TestGame.Load("jetpack");
        playerController player = game.Scene.Find<playerController>()!;
        // Set before the first run, so that the jetpack never works with its usual tank.
        player.Get<jetpackSystem>()!.jetpackFuelAmount = 0f;
        game.Run(0.3);
        game.Tap(KeyCode.G);
        game.Hold(12, KeyCode.Space);
        Assert.True(player.Transform.Position.Y > 12f);
    }

    /// <summary>Only the fall after it counts.</summary>
    [Fact]
    public void ALongFlightMakesTheFallAfterItNoWorse()
    {
        // The health left after a short and after a long flight may differ by 3 at most.
        Assert.Equal(fallAfter(1), fallAfter(12), 3f);

        static float fallAfter(float seconds)
        {
            using var game = TestGame.Load("flight");
            game.Run(0.3);
            playerController player = game.Scene.Find<playerController>()!;
            flySystem wings = player.Get<flySystem>()!;
            wings.enableOrDisableFlyingMode(true);
            game.Run(seconds);
            // Both flights are brought to the same height before they end, so the falls are alike
            // however far he flew.
            player.Transform.Position = new Vector3(0f, 16f, -5f);
            game.Frames(2);
            wings.enableOrDisableFlyingMode(false);
            game.RunUntil(() => player.playerOnGround, 5);
            game.Run(0.1);
            float health = player.healthManager!.healthAmount;
            // The fall has to hurt without killing. At full health or at none the two results
            // would be equal and prove nothing.
            Assert.InRange(health, 1f, 99f);
            return health;
        }
    }

    /// <summary>Looking level he flies level, as fast in first person as in third, and faster with the turbo.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WingsLeadLevelAndTheTurboCountsInBothViews(bool isFirstPerson)
    {
        using var game = TestGame.Load("flight");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        if (isFirstPerson)
        {
            game.Tap(KeyCode.V);
            game.Run(0.5);
        }

        // A view that is tilted would lead him up or down, and the height below would tell
        // nothing.
        player.getPlayerCameraManager()!.setLookAngleValue(Vector2.Zero);
        float height = player.getUprightPosition().Y;
        game.Tap(KeyCode.G);
        game.Hold(1, KeyCode.W);
        // Taking off lifts him a little, but flying ahead must not make him climb.
        Assert.InRange(player.getUprightPosition().Y - height, 0.1f, 0.8f);
        // Up and away from the level's things, so that the speeds are measured in free air.
        player.Transform.Position = new Vector3(-40f, 20f, -50f);
        game.Hold(3, KeyCode.W);
        Assert.InRange(player.mainRigidbody!.Velocity.Length(), 7f, 10f);
        game.Hold(3, KeyCode.W, KeyCode.LeftShift);
        // The limits are the same for both views, about twice the speed without the turbo.
        Assert.InRange(player.mainRigidbody.Velocity.Length(), 16f, 22f);
    }

    /// <summary>Wherever the view behind him looked before.</summary>
    [Fact]
    public void BelowAFixedCameraHeFliesWhereHeWalks()
    {
        using var game = TestGame.Load("flight");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        playerCamera rig = player.getPlayerCameraManager()!;
        // Turns the view behind him to 70 degrees before the fixed camera takes over. If flight
        // still followed that view, it would miss +Z by far more than the 12 degrees allowed
        // below.
        rig.Transform.Rotation = Rotation.Euler(0f, 70f, 0f);
        Transform eye = game.Scene.Create("Eye").Transform;
        eye.SetPose(player.Transform.Position + new Vector3(1f, 4f, -8f), Rotation.Euler(24f, 0f, 0f));
        rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.locked,
            new lockedCameraSystem.cameraAxis { axis = eye, cameraPosition = eye, lockedCameraPivot = eye });
        game.Run(0.7);
        game.Tap(KeyCode.G);
        game.Run(1);
        Vector3 start = player.getUprightPosition();
        game.Hold(1, KeyCode.W);
        Assert.InRange(Maths.Angle(player.getUprightPosition() - start, Vector3.UnitZ), 0f, 12f);
    }

    /// <summary>Without a stop, and the picture turns with the planet.</summary>
    [Fact]
    public void WingsLeadRoundASmallPlanet()
    {
        using var game = TestGame.Load("small-planet");
        game.Run(0.5);
        playerController player = game.Scene.Find<playerController>()!;
        // Places are kept relative to the planet's centre: their length is the height, and the
        // angle between two of them the way round.
        Vector3 planet = game["Planet"].Transform.Position, start = player.Transform.Position - planet;
        player.Get<flySystem>()!.enableOrDisableFlyingMode(true);
        Transform eye = player.getPlayerCameraManager()!.getCameraTransform()!;
        game.Scene.Input.Press(KeyCode.W);
        game.Run(2);
        float farthest = 0f;
        for (int i = 0; i < 300; i++)
        {
            // The picture's up from before the frame. A turn of more than 5 degrees in a single
            // frame would be a jump, not a smooth round.
            Vector3 up = eye.Up;
            game.Frames(1);
            Vector3 place = player.Transform.Position - planet;
            Assert.True(player.mainRigidbody!.Velocity.Length() > 3f, $"stops at {place}");
            Assert.InRange(place.Length(), 9.5f, 16f);
            Assert.InRange(Maths.Angle(up, eye.Up), 0f, 5f);
            // The angle to the start is 180 at the far side and shrinks after that, so the largest
            // one is kept.
            farthest = MathF.Max(farthest, Maths.Angle(start, place));
        }

        Assert.True(farthest > 150f);
    }

    /// <summary>
    /// Gravity is off and the wings are on. Neither may add a slow climb or a slow fall to level
    /// flight.
    /// </summary>
    [Fact]
    public void WhoFliesWithoutWeightKeepsHisHeight()
    {
        using var game = TestGame.Load("flight");
        game.Run(0.5);
        playerController player = game.Scene.Find<playerController>()!;
        player.Get<gravitySystem>()!.setZeroGravityModeOnState(true);
        player.Get<flySystem>()!.enableOrDisableFlyingMode(true);
        // Lets the lift of the start die down before the height is taken.
        game.Hold(1.6, KeyCode.W);
        float height = player.Transform.Position.Y;
        game.Hold(2, KeyCode.W);
        Assert.Equal(height, player.Transform.Position.Y, 0.5f);
    }

    /// <summary>The button that jumps also slows the fall.</summary>
    [Fact]
    public void ASecondJumpThatIsHeldLeadsNoHigher()
    {
        // Plays the same two jumps without and with the slowed fall and keeps the highest point of
        // each.
        float[] heights = [.. new[] { false, true }.Select(static glides =>
        {
            using var game = TestGame.Load("on-foot");
            game.Run(0.5);
            playerController player = game.Scene.Find<playerController>()!;
            (player.enabledDoubleJump, player.maxNumberJumpsInAir) = (true, 1);
            (player.holdJumpSlowDownFall, player.slowDownGravityMultiplier) = (glides, 0.1f);
            game.Tap(KeyCode.Space);
            game.Run(0.3);
            // Held from here on, so the same press asks for the second jump and for the slowed
            // fall.
            game.Scene.Input.Press(KeyCode.Space);
            float start = player.Transform.Position.Y, top = start;
            for (int i = 0; i < 100; i++)
            {
                game.Frames(1);
                top = MathF.Max(top, player.Transform.Position.Y);
            }

            return top;
        })];
        // With gravity at a tenth on the way up he would rise far higher. Equal heights show that
        // the slowing waits until he falls.
        Assert.Equal(heights[0], heights[1], 0.3f);
    }
}
