/*
 * Drives a rollable ball, a gun seat and a plain bench through a simulated game and checks where
 * they and their riders end up. The tests press keys or set state, let simulated time run, then
 * compare positions, angles and flags with ranges. Those that ask for a sphereController use a
 * ball already lying in the scene, while those with playerSphereModeSystem tap G to roll the
 * character up and tap it again to stand him up. The order of key, wait and check matters, as
 * movement happens in the time between them.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class BallTests : IDisposable
{
    private const string Player = "Game/Players/Player 1/Character";

    /// <summary>
    /// xUnit builds a new BallTests for each test and for each row of a theory, so the scene is
    /// loaded afresh and Dispose ends it; nothing that one test moves or destroys reaches the next.
    /// </summary>
    private readonly TestGame game = TestGame.Load("ball");

    public void Dispose() => game.Dispose();

    [Fact]
    public void ItRollsWhereTheViewLooksJumpsAndBrakes()
    {
        sphereController ball = game.GetIn<sphereController>("Ball");
        Vector3 from = ball.Transform.Position;
        game.Hold(1, KeyCode.W);
        Assert.InRange(ball.Transform.Position.Z - from.Z, 2f, 8f);
        Assert.True(ball.anyOnGround);
        game.Tap(KeyCode.C);
        game.Run(0.3);
        // Taken 0.3 after the jump key, while the ball is still in the air; the 1.5 that follow
        // let it come down before its brakes are tried.
        Assert.True(ball.Transform.Position.Y > 1.2f);
        game.Run(1.5);
        game.Hold(1.5, KeyCode.Space);
        Assert.InRange(ball.mainRigidbody!.Velocity.Length(), 0f, 0.3f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFerryTakesItAlong(bool isDriven)
    {
        // The ferry must carry the ball with a driver in it and without one: GetIn seats the
        // player, Get merely finds the component.
        sphereController ball = isDriven ? game.GetIn<sphereController>("Ball") : game.Get<sphereController>("Ball");
        game.Run(2);
        SceneObject ship = Voyage.Board(game, ball.Transform.Position);
        // The course speeds up evenly: at time 3 it gives z = -9 and a speed of 6, so a ball that
        // didn't go along would soon be far more than 0.4 away.
        ship.Get<Voyage>()!.Course = static time => (new Vector3(0f, 0f, -time * time), Quaternion.Identity);
        game.Run(3);
        Assert.InRange(Vector3.Distance(ship.Transform.Position, ball.Transform.Position), 0f, 0.4f);
    }

    [Fact]
    public void ItHurtsACrateByItsSpeed()
    {
        sphereController ball = game.GetIn<sphereController>("Ball");
        health crate = game.Get<health>("Crate 2");
        crate.healthAmount = 100f;
        crate.Get<crate>()!.Enabled = false;
        // Two units short of the crate at a speed of 8, the ball arrives after about a quarter of
        // a second, well within the 0.5 that runs.
        ball.Transform.Position = crate.Transform.Position + new Vector3(0f, 0.12f, -2f);
        ball.mainRigidbody!.Velocity = new Vector3(0f, 0f, 8f);
        game.Run(0.5);
        // 100 less 16, which is twice the ball's speed of 8; the tolerance admits 82.5 to 85.5.
        Assert.Equal(84f, crate.healthAmount, 1.5f);
    }

    [Fact]
    public void TheGunSeatFiresStopsAtItsLimitsAndSwingsBack()
    {
        turretController seat = game.Get<turretController>("Gun Seat");
        game[Player].Transform.Position = seat.Transform.Position + new Vector3(-1.2f, 0f, -0.6f);
        game.GetIn<turretController>("Gun Seat");
        vehicleWeaponSystem guns = game.Get<vehicleWeaponSystem>("Gun Seat/Guns");
        // clipSize falls as the guns fire, so it is read before the button goes down, and the
        // difference gives the shots of one second.
        int loaded = guns.weapons[0].clipSize;
        game.Scene.Input.Press(KeyCode.Mouse0);
        game.Run(1);
        game.Scene.Input.Release(KeyCode.Mouse0);
        Assert.InRange(loaded - guns.weapons[0].clipSize, 5, 30);
        game.Hold(2, KeyCode.D);
        Assert.Equal(30f, seat.Transform.LocalEulerAngles.Y, 0.5f);

        // He looks where he turned to, and that is where his guns point.
        Vector3 look = game.Get<vehicleCameraController>("Gun Seat/Views").getCurrentCameraTransform()!.Forward;
        // OnPlane drops the vertical part of the view, so looking up or down doesn't count, just
        // the heading.
        Assert.InRange(Maths.Angle(look.OnPlane(Vector3.UnitY), seat.Transform.Forward), 0f, 3f);
        game.Scene.Input.MoveMouseBy(new Vector2(120f, 0f));
        game.Run(1.5);
        look = game.Get<vehicleCameraController>("Gun Seat/Views").getCurrentCameraTransform()!.Forward;
        // The mouse turns the view and the barrels away from the seat: at least 10 degrees between
        // view and seat, but no more than 3 between view and barrels.
        Assert.InRange(Maths.Angle(look.OnPlane(Vector3.UnitY), seat.Transform.Forward), 10f, 75f);
        Vector3 barrels = game["Gun Seat/Model/Base/Chassis/Ring/Guns"].Transform.Forward;
        Assert.InRange(Maths.Angle(look.OnPlane(Vector3.UnitY), barrels.OnPlane(Vector3.UnitY)), 0f, 3f);
        game.Hold(3, KeyCode.A);
        // The angle is read from 0 to 360, so 300 is 60 degrees to the other side. Coming from 30,
        // the seat has to swing through 90 degrees while A is held, and stop there.
        Assert.Equal(300f, seat.Transform.LocalEulerAngles.Y, 0.5f);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.False(seat.driving);
        // Back at zero the angle may just as well read 359.8; AngleDifference takes that as 0.2
        // away, where a plain comparison would miss by almost 360.
        Assert.Equal(0f, Maths.AngleDifference(0f, seat.Transform.LocalEulerAngles.Y), 0.5f);
    }

    [Theory]
    [InlineData("the ball is gone")]
    [InlineData("nobody may roll any more")]
    public void WhoRolledStandsOnHisFeetWhen(string happening)
    {
        playerSphereModeSystem mode = game.Get<playerSphereModeSystem>(Player);
        playerController character = game.Get<playerController>(Player);
        game[Player].Transform.Position = new Vector3(-6f, 0f, 0f);
        game.Run(0.5);
        game.Tap(KeyCode.G);
        game.RunUntil(() => character.driving, atMost: 1);
        game.Tap(KeyCode.Tab);
        game.Run(0.3);
        game.Tap(KeyCode.G);
        // G is also the key that gets him out of the ball, so it must do nothing while the bag is
        // open. The second Tab closes the bag before the real event begins.
        Assert.True(character.driving, "a key pressed in his bag throws him out");
        game.Tap(KeyCode.Tab);
        game.Run(0.3);
        if (happening == "the ball is gone")
        {
            // Neither G nor manualStartOrStopVehicle is used here: the ball simply vanishes with
            // him in it.
            mode.sphereVehicle!.Destroy();
        }
        else
        {
            // The permission goes first, so he is put out at a moment when he may no longer roll,
            // and getting out must work all the same.
            character.canUseSphereMode = false;
            mode.vehicleManager!.manualStartOrStopVehicle(false, character.Object);
        }

        game.Run(1);
        Assert.True(character.canMove && !character.sphereModeActive);
        Assert.True(character.Get<usingDevicesSystem>()!.useDeviceButtonEnabled, "uses nothing any more");
    }

    /// <summary>Nor does it say how it is steered.</summary>
    [Fact]
    public void ABenchHasNoDialsOfACar()
    {
        using TestGame quay = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            {
              "template": "vehicle-for-one", "name": "Bench", "position": [1.5, 0, 0], "Rigidbody": { "isKinematic": true },
              "dummyVehicleController": {}, "children": [{ "name": "Plank", "position": [0, 0.4, 0], "solid": { "size": [1, 0.1, 0.5] } }],
            },
            """);
        quay.Run(0.5);
        // The quay is a second scene beside the one in the field, with a vehicle that has neither
        // a motor nor steering, so the display has to leave out what doesn't apply.
        quay.GetIn<dummyVehicleController>("Bench");
        vehicleHUDInfo display = quay["Game/Players/Player 1"].GetInChildren<vehicleHUDInfo>()!;
        Assert.True(display.vehicleHUD!.IsActive && display.healthContent!.IsActive);
        // One active dial is enough to make the expression true, so it passes when speed, energy
        // and fuel are hidden together.
        Assert.False(display.speedContent!.IsActive || display.energyContent!.IsActive || display.fuelContent!.IsActive);
        Assert.DoesNotContain("steer", quay["Game/Players/Player 1/HUD/Corner/Driving Keys"].GetInChildren<Text>()!.Value);
    }

    /// <summary>The ball has no front of its own.</summary>
    [Fact]
    public void WhoRollsUpRunningTowardsTheCameraGoesOnLookingWhereHeLooked()
    {
        playerController character = game.Get<playerController>(Player);
        game[Player].Transform.Position = new Vector3(-6f, 0f, 0f);
        game.Run(0.5);
        // Kept from before he runs: with S he turns his face to the camera, and a view that took
        // its heading from him would swing by about 180 degrees.
        Vector3 look = character.playerCameraManager!.mainCamera!.Transform.Forward;
        game.Scene.Input.Press(KeyCode.S);
        game.Run(0.8);
        game.Tap(KeyCode.G);
        game.RunUntil(() => character.driving, atMost: 1);
        game.Scene.Input.Release(KeyCode.S);
        // Checking frame by frame catches a view that swings round and comes back, which one look
        // at the end would miss.
        for (int frame = 0; frame < 60; frame++)
        {
            game.Frames(1);
            Assert.InRange(Maths.Angle(look, character.playerCameraManager.mainCamera!.Transform.Forward), 0f, 40f);
        }
    }

    /// <summary>Twice in a row, since the ball is kept; then whoever is thrown out of it stands on his feet.</summary>
    [Fact]
    public void ACharacterRollsUpIntoABallAndBack()
    {
        playerSphereModeSystem mode = game.Get<playerSphereModeSystem>(Player);
        playerController character = game.Get<playerController>(Player);
        game[Player].Transform.Position = new Vector3(-6f, 0f, 0f);
        game.Run(0.5);
        // The first pass makes the ball, the second finds it kept but inactive. So the wait asks
        // for isVehicleBeingDriven too: on the second pass a manager alone proves nothing.
        for (int i = 0; i < 2; i++)
        {
            Vector3 start = game[Player].Transform.Position;
            game.Tap(KeyCode.G);
            game.RunUntil(() => mode.vehicleManager is { } made && made.isVehicleBeingDriven(), atMost: 1);
            game.Run(0.5);
            Assert.True(character.sphereModeActive);
            Assert.EndsWith("Get out  G", game["Game/Players/Player 1/HUD/Corner/Driving Keys"].GetInChildren<Text>()!.Value);
            // Both heights are set to 0, because the ball's centre lies higher than the
            // character's feet; what counts is the spot on the floor.
            Assert.Equal(0f, Vector3.Distance(start with { Y = 0f }, mode.sphereVehicle!.Transform.Position with { Y = 0f }), 0.2f);
            game.Hold(1, KeyCode.W);
            game.Run(0.5);
            Vector3 place = mode.sphereVehicle.Transform.Position;
            game.Tap(KeyCode.G);
            game.Run(0.5);
            Assert.False(character.sphereModeActive || mode.sphereVehicle.IsActive || character.driving);
            Assert.InRange(Vector3.Distance(place, game[Player].Transform.Position), 0f, 2f);
            // Without the lower bound of 2, a ball that stayed where it was would pass, as he
            // would stand up near it in any case.
            Assert.InRange(Vector3.Distance(start, game[Player].Transform.Position), 2f, 20f);
        }

        game.Tap(KeyCode.G);
        game.Run(0.5);
        // The third time the manager puts him out instead of his key, and the ball has to be put
        // away just the same.
        mode.vehicleManager!.manualStartOrStopVehicle(false, game[Player]);
        game.Run(0.2);
        Assert.False(character.sphereModeActive || mode.sphereVehicle!.IsActive);
    }

    /// <summary>And when he rolls up on the floor again, the ball has forgotten the wall.</summary>
    [Fact]
    public void OnAWallHeRollsAlongThat()
    {
        playerSphereModeSystem mode = game.Get<playerSphereModeSystem>(Player);
        playerController character = game.Get<playerController>(Player);
        // The box is 1 thick around x = -15, so its face lies at -14.5, and the first place below,
        // at -14.4, is 0.1 off it.
        game.Scene.Create("Wall", new Vector3(-15f, 20f, 0f)).Add<BoxCollider>(static box => box.Size = new Vector3(1f, 60f, 60f));
        game.Run(0.5);
        (Vector3, Vector3)[] grounds = [(Vector3.UnitX, new(-14.4f, 20f, 0f)), (Vector3.UnitY, new(-6f, 0.1f, 0f))];
        foreach ((Vector3 up, Vector3 place) in grounds)
        {
            character.Transform.Position = place;
            // He is moved first and his gravity turned next, without the speed he had, so that he
            // settles on the new ground during the second that follows.
            game.Get<gravitySystem>(Player).changeGravityDirectionDirectly(up, preserveVelocity: false);
            game.Run(1);
            game.Tap(KeyCode.G);
            game.RunUntil(() => mode.vehicleManager is { } made && made.isVehicleBeingDriven(), atMost: 1);
            game.Run(1);
            // The dot product with up measures just the distance from the ground he rolls on:
            // moving along the wall doesn't count, dropping away from it does.
            Assert.Equal(0f, Vector3.Dot(mode.sphereVehicle!.Transform.Position - place, up), 0.9f);
            game.Tap(KeyCode.G);
            game.Run(0.5);
            // For unit vectors 0.99 allows about 8 degrees between his normal and that of the
            // ground.
            Assert.Equal(1f, Vector3.Dot(character.currentNormal, up), 0.01f);
        }
    }

    [Fact]
    public void TheDeadDoNotRoll()
    {
        playerSphereModeSystem mode = game.Get<playerSphereModeSystem>(Player);
        game[Player].Transform.Position = new Vector3(-6f, 0f, 0f);
        game.Run(0.5);
        game.Get<health>(Player).killCharacter();
        game.Run(1);
        game.Tap(KeyCode.G);
        game.Run(1);
        // Passes whether no ball was made or one is there without a driver; either way he didn't
        // roll.
        Assert.False(mode.vehicleManager is { } made && made.isVehicleBeingDriven());
    }

    /// <summary>A ball gets where nobody can stand.</summary>
    [Fact]
    public void WhoUnrollsBelowALowCeilingCrouches()
    {
        playerSphereModeSystem mode = game.Get<playerSphereModeSystem>(Player);
        playerController character = game.Get<playerController>(Player);
        game[Player].Transform.Position = new Vector3(-6f, 0f, 0f);
        game.Run(0.5);
        game.Tap(KeyCode.G);
        game.RunUntil(() => mode.vehicleManager is { } made && made.isVehicleBeingDriven(), atMost: 1);
        // Its underside is at 1.6 - 0.1 = 1.5. It is built after he has rolled up, since he starts
        // out standing in that very place.
        game.Scene.Create("Ceiling", new Vector3(-6f, 1.6f, 0f)).Add<BoxCollider>(static box => box.Size = new Vector3(8f, 0.2f, 8f));
        game.Run(0.2);
        game.Tap(KeyCode.G);
        game.Run(1);
        Assert.True(character.crouching && !character.driving);
        // He has to be on the floor, not lifted onto the ceiling.
        Assert.Equal(0f, character.Transform.Position.Y, 0.1f);
    }

    [Fact]
    public void WhoeverLosesHisBallRollsUpAgain()
    {
        playerSphereModeSystem mode = game.Get<playerSphereModeSystem>(Player);
        game[Player].Transform.Position = new Vector3(-6f, 0f, 0f);
        game.Run(0.5);
        game.Tap(KeyCode.G);
        game.Run(1);
        // Set before destroyVehicle, as it decides what becomes of the driver at that moment.
        mode.vehicleManager!.Object.GetInChildren<IKDrivingSystem>()!.ejectPlayerWhenDestroyed = true;
        mode.vehicleManager.destroyVehicle();
        game.Run(3);
        Assert.False(game.Get<playerController>(Player).driving);
        game.Tap(KeyCode.G);
        // The lost ball must not block the next one: he has to be driving again within 1.
        game.RunUntil(() => mode.vehicleManager is { } made && made.isVehicleBeingDriven(), atMost: 1);
    }

    /// <summary>It appears where he stands.</summary>
    [Fact]
    public void InSlowMotionNobodyIsFlungOutOfHisBall()
    {
        playerSphereModeSystem mode = game.Get<playerSphereModeSystem>(Player);
        game[Player].Transform.Position = new Vector3(-6f, 0f, 0f);
        game.Run(0.5);
        // Slowed down before G, so that the ball already appears in slow motion.
        game.Scene.Time.Scale = 0.2f;
        game.Tap(KeyCode.G);
        for (int i = 0; i < 200; i++)
        {
            game.Frames(1);
            // Until there is a ball the height counts as 0 and passes; afterwards a single frame
            // above 1.2 fails.
            Assert.InRange(mode.sphereVehicle?.Transform.Position.Y ?? 0f, 0f, 1.2f);
        }
    }
}
