/*
 * Sets the car, the hero and Ada down at the critical spots of the chapter and checks that the
 * road, the marks and her behaviour hold there. The test runner makes a new instance for each
 * case, so each begins with a freshly loaded game, which Dispose ends. Tests that drive call GetIn
 * first and then move the car, driver included, with SetPose. Where the speed matters it is forced
 * on the car frame by frame; where steering matters, keys are held. A frame is 0.02 seconds, so 50
 * of them make a second.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>By car through the chapter "long-road", where a player goes his own way.</summary>
public sealed class LongRoadTests : IDisposable
{
    private const string Hero = "Game/Players/Player 1/Character";

    private readonly TestGame game = TestGame.Load("long-road");

    private Rigidbody Car => game.Get<Rigidbody>("Buggy");

    public void Dispose() => game.Dispose();

    /// <summary>She says that she comes after on foot only if she isn't in the car, however slowly it drives.</summary>
    [Theory]
    [InlineData(2f)]
    [InlineData(12f)]
    public void AdaStaysBehindOnlyWithoutASeat(float speed)
    {
        GetIn();
        // She gets in after him, so her seat is waited for; otherwise the car would be moved away
        // without her.
        game.RunUntil(() => game.Get<vehicleHUDManager>("Buggy").IKDrivingManager!.isSeated(game["Ada"]));
        Car.Transform.SetPose(new Vector3(2.6f, 24.2f, -320f), Quaternion.Identity);
        game.Run(0.3);
        while (Car.Transform.Position.Z < -303f)
        {
            // Set again in each frame, so that neither drag nor slope changes it, while the other
            // two axes stay with the physics. The 17 m take more than eight seconds at 2 m/s and
            // less than two at 12.
            Car.Velocity = Car.Velocity with { Z = speed };
            game.Frames(1);
        }

        game.Run(0.6);
        Assert.False(game["Below the beacon/Ada stays behind"].IsActive);
        List<Text> words = [];
        game["Game/Players/Player 1/HUD"].GetInChildren(words);
        Assert.DoesNotContain(words, static text => text.Value.Contains("catch up", StringComparison.Ordinal));
    }

    /// <summary>Thrown off his motorbike, say. He needn't leave the landing and come again.</summary>
    [Fact]
    public void WhoeverTumblesOntoTheLandingHasArrived()
    {
        // Just short of the landing, so that the push alone brings him onto it.
        game[Hero].Transform.Position = new Vector3(4f, 2.6f, 344.5f);
        game.Run(0.5);
        Assert.False(game["Last look"].IsActive);
        ragdollActivator body = game.Get<ragdollActivator>(Hero);
        body.pushCharacter(new Vector3(0f, 1f, 6f));
        // He can move again only when he is up. Where he is then decides whether the tumble
        // carried him far enough.
        game.RunUntil(() => body.canMove);
        Assert.InRange(game[Hero].Transform.Position.Z, 346.5f, 353.5f);
        game.Run(1);
        Assert.True(game["Last look"].IsActive);
    }

    /// <summary>Two beat at the car, the third shoots at it.</summary>
    [Fact]
    public void AtTheBarrierNobodyHitsHisFellow()
    {
        GetIn();

        // Beside the car she would fight with them.
        game.RunUntil(() => game.Get<vehicleHUDManager>("Buggy").IKDrivingManager!.isSeated(game["Ada"]));
        // The car has to outlast 25 seconds of blows and shots.
        game.Get<vehicleHUDManager>("Buggy").invincible = true;
        Car.Transform.SetPose(new Vector3(-36f, 6.4f, 209f), Quaternion.Identity);
        playerWeaponSystem gun = game.Get<playerWeaponsManager>("Barrier guard 1").weaponsList[0].getWeaponSystemManager()!;
        game.Run(25);
        // A shot within the last 5 seconds shows that the fight still goes on. Full health alone
        // could also mean that nobody fought.
        Assert.InRange(game.Scene.Time.Now - gun.lastShoot, 0, 5);
        for (int i = 1; i <= 3; i++)
        {
            Assert.Equal(100f, game.Get<health>($"Barrier guard {i}").healthAmount);
        }
    }

    /// <summary>With boost, and a run-up through the whole meadow: nobody would see the motorbike and the goats' way.</summary>
    [Theory]
    [InlineData(-30f, 30f, 266f)]
    [InlineData(20f, -30f, 266f)]
    [InlineData(100f, 30f, 266f)]
    [InlineData(-72f, 0f, 240f)]
    public void NoCarGetsUpBesideTheSlide(float x, float heading, float end)
    {
        GetIn();
        Car.Transform.SetPose(new Vector3(x, 7.4f, 215f), Rotation.Euler(0f, heading, 0f));
        game.Run(0.4);
        // The farthest point counts, not the last one, as a car that got up might roll back down.
        float farthest = 0f;
        game.Scene.Input.Press(KeyCode.W);
        game.Scene.Input.Press(KeyCode.LeftShift);
        for (int i = 0; i < 500; i++)
        {
            // How far the car has turned from its course, between -180 and 180. With heading 30
            // and an angle of 350 it is 350 - 30 + 180 = 500, repeated 140, less 180 gives -40, so
            // D is held.
            float turn = Maths.Repeat(Car.Transform.EulerAngles.Y - heading + 180f, 360f) - 180f;
            Hold(KeyCode.A, turn > 3f);
            Hold(KeyCode.D, turn < -3f);
            game.Frames(1);
            farthest = MathF.Max(farthest, Car.Transform.Position.Z);
        }

        // The car starts at 215. Below 222 it hardly drove, and the test would prove nothing;
        // beyond the end it got up.
        Assert.InRange(farthest, 222f, end);
    }

    /// <summary>The mark leads up there, too, and the motorbike stands beside it.</summary>
    [Fact]
    public void ACarDoesNotFitThroughTheGoatsWay()
    {
        GetIn();
        Car.Transform.SetPose(new Vector3(-54f, 8.6f, 236f), Rotation.Euler(0f, -57.5f, 0f));
        game.Run(0.4);
        game.Scene.Input.Press(KeyCode.W);
        game.Scene.Input.Press(KeyCode.LeftShift);
        float farthest = 0f;
        for (int i = 0; i < 400; i++)
        {
            // Within 3 degrees of the course neither key is held, so the car doesn't swing from
            // side to side.
            float turn = Maths.AngleDifference(-57.5f, Car.Transform.EulerAngles.Y);
            Hold(KeyCode.A, turn > 3f);
            Hold(KeyCode.D, turn < -3f);
            game.Frames(1);
            // The way leads towards negative X, so progress is X with its sign turned, beginning
            // at 54.
            farthest = MathF.Max(farthest, -Car.Transform.Position.X);
        }

        // At least 10 m of driving show that the car really tried; beyond 73 it would have got
        // through.
        Assert.InRange(farthest, 64f, 73f);
    }

    /// <summary>Between its halves is nothing but air, and a bag with the gate's number for whoever leaps.</summary>
    [Theory]
    [InlineData(5f, false)]
    [InlineData(14f, true)]
    public void TheBrokenBridgeIsJumpedAtSpeed(float speed, bool getsAcross)
    {
        GetIn();
        Car.Transform.SetPose(new Vector3(38f, 10.2f, 34f), Quaternion.Identity);
        game.Run(0.5);
        // The speed is held only up to Z 48. From there the car leaps or falls by itself.
        while (Car.Transform.Position.Z < 48f)
        {
            Car.Velocity = Car.Velocity with { Z = speed };
            game.Frames(1);
        }

        game.Run(1.5);
        // It set off at a height of 10.2, so below 8 it has dropped between the halves.
        Assert.Equal(getsAcross, Car.Transform.Position.Y > 8f);
        game.Run(1);
        Assert.Equal(getsAcross, game.Get<objectiveEventSystem>("To the lake").objectiveInfoList
            .Find(static step => step.Name == "Number")!.subObjectiveComplete);
    }

    /// <summary>The leader's mark stays ahead of him. It leads round the slide again when nobody is on his way to the lake.</summary>
    [Fact]
    public void WhoComesToTheSlideLaterCallsNobodyBack()
    {
        using TestGame both = Party.OfTwo("long-road", new(-40f, 7f, 226f), new(-36f, 7f, 226f));
        objectiveEventSystem mission = both.Get<objectiveEventSystem>("To the lake");
        Vector3 before = new(-66f, 11f, 240f);
        // The step is complete while at least one of the two is past the slide. Player 2 may stand
        // before it as long as player 1 is beyond; when player 1 comes back as well, it is open
        // again. The order matters, as each row builds on where the other player was left.
        foreach ((int who, Vector3 place, bool isPast) in ((int, Vector3, bool)[])
            [(1, new(-76f, 18.6f, 293f), true), (2, before, true), (1, before, false), (2, new(-76f, 18.6f, 293f), true),
             (2, new(-35f, 6.1f, 228f), false)])
        {
            both[$"Game/Players/Player {who}/Character"].Transform.Position = place;
            both.Run(0.5);
            Assert.True(
                mission.objectiveInfoList.Find(static step => step.Name == "Goats' way")!.subObjectiveComplete == isPast, $"{who} at {place}");
        }
    }

    [Fact]
    public void WhoWalksRoundTheBoathouseHasNotLeftYet()
    {
        // One game serves for all five places in turn, so the one that ends the chapter comes
        // last.
        foreach ((float x, float z, bool hasLeft) in ((float, float, bool)[])
            [(20f, 340f, false), (29f, 345f, false), (25.5f, 351.4f, false), (19.4f, 348f, false), (12f, 350f, true)])
        {
            game[Hero].Transform.Position = new Vector3(x, 2.6f, z);
            game.Run(0.5);
            Assert.True(game["Last look"].IsActive == hasLeft, $"at {x}, {z}");
        }
    }

    /// <summary>Where somebody else has her seat, she comes after on foot.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AdaTalksIntoTheCarOnlyFromHerSeat(bool ridesAlong)
    {
        Transform ada = game["Ada"].Transform;
        if (!ridesAlong)
        {
            // Done before GetIn, so that she is too far away to take her seat.
            ada.Position = new Vector3(10f, 23.6f, -304f);
        }

        GetIn();
        if (ridesAlong)
        {
            game.RunUntil(() => ada.Get<playerController>()!.driving, atMost: 20);
        }

        Text said = game.Get<usingDevicesSystem>(Hero).interactionMessageText!;
        Car.Transform.SetPose(new Vector3(66f, 20.9f, -242f), Quaternion.Identity);
        while (Car.Transform.Position.Z < -222f)
        {
            Car.Velocity = new Vector3(0f, Car.Velocity.Y, 12f);
            game.Frames(1);
        }

        if (!ridesAlong)
        {
            // Halfway along the stretch that the car has just driven. Now she is there herself,
            // but on foot, and still must not say it.
            ada.Position = new Vector3(66f, 20.4f, -232f);
            game.Run(1);
        }

        Assert.Equal(ridesAlong, said.Value.StartsWith("Ada: The brake", StringComparison.Ordinal));
    }

    /// <summary>Whoever leaves without her hears that she comes after, and whoever takes her along what her letters are for.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AdaCallsAfterACarThatLeftWithoutHer(bool ridesAlong)
    {
        playerController ada = game.Get<playerController>("Ada");
        // Set before he gets in, as she would otherwise follow him into the car.
        ada.canGetOnVehicles = ridesAlong;
        GetIn();
        game.Run(4);
        Assert.Equal(ridesAlong, ada.driving);
        Car.Transform.SetPose(new Vector3(4f, 24.2f, -322f), Quaternion.Identity);
        Text said = game.Get<usingDevicesSystem>(Hero).interactionMessageText!;
        bool calls = false, explains = false;
        for (int i = 0; i < 180; i++)
        {
            Car.Velocity = Car.Velocity with { Z = 9f };
            game.Frames(1);
            // Collected over all the frames, since both lines use the same text and one may
            // replace the other.
            calls |= said.Value.StartsWith("Ada: Drive on!", StringComparison.Ordinal);
            explains |= said.Value.Contains("red boxes", StringComparison.Ordinal);
        }

        // Just one of the two is heard in each case: the call without her, the explanation with
        // her.
        Assert.Equal((!ridesAlong, ridesAlong), (calls, explains));
    }

    /// <summary>They cut none of its corners, and lead into no tree.</summary>
    [Fact]
    public void WhoeverSteersFromMarkToMarkStaysOnTheRoad()
    {
        playerScreenObjectivesSystem marks = game.Get<menuPause>("Game/Players/Player 1/HUD").playerScreenObjectivesManager!;
        objectiveEventSystem mission = game.Get<objectiveEventSystem>("To the lake");
        GetIn();
        // GetIn has already put him behind the wheel, so the driver only has to steer.
        var driver = new Chauffeur(game, new Adventurer(game).Device, "Buggy");
        float health = game.Get<vehicleHUDManager>("Buggy").getCurrentHealthAmount();
        while (driver.Place.Z < 30f)
        {
            // The first step, in the mission's order, whose mark is on his screen. First throws if
            // there is none.
            Vector3 mark = mission.objectiveInfoList.Select(static step => step.currentMapObjectInformation!)
                .First(place => marks.objectAlreadyOnList(place.Object)).Transform.Position;
            float way = Vector3.Distance(mark with { Y = 0f }, driver.Place with { Y = 0f });
            // Drives 3 m nearer and then looks again which mark is shown: with 40 m to go, near is
            // 37. So he turns to a new mark soon after it appears, as a player would.
            driver.DriveTo(mark, 16f, near: way - 3f, atMost: 2);
        }

        // Unchanged health stands for a drive without a crash.
        Assert.Equal(health, game.Get<vehicleHUDManager>("Buggy").getCurrentHealthAmount());
    }

    /// <summary>She comes along, and so stands beside him at each door, and in each fight.</summary>
    [Fact]
    public void AdaLeavesTheUseKeyToTheCar()
    {
        Transform hero = game[Hero].Transform, ada = game["Ada"].Transform;
        game.Run(1);
        hero.SetPose(Car.Transform.ToWorldPoint(new Vector3(-1.7f, -0.3f, 0f)), Quaternion.Identity);
        // Less than a metre from him, she is as much within his reach as the car, and the car has
        // to win.
        ada.Position = hero.Position + new Vector3(-0.3f, 0f, 0.9f);
        game.Run(0.5);
        usingDevicesSystem hands = game.Get<usingDevicesSystem>(Hero);
        Assert.Same(Car.Object, hands.objectToUse);
        hero.Position += new Vector3(-6f, 0f, 0f);
        // With the car 6 m away, the key is for talking to her.
        ada.Position = hero.Position + new Vector3(0f, 0f, 1f);
        game.Run(0.5);
        Assert.Same(game["Ada/Talk"], hands.objectToUse);
        // Alerted, and with the watchman 4 m before her, she begins to fight, and then the key
        // must not offer a talk.
        ada.Get<findObjectivesSystem>()!.enemyAlert(game["Watchman"]);
        game["Watchman"].Transform.Position = ada.Position + new Vector3(0f, 0f, 4f);
        game.RunUntil(() => ada.Get<findObjectivesSystem>()!.onSpotted, atMost: 4);
        game.Run(0.1);
        Assert.NotSame(game["Ada/Talk"], hands.objectToUse);
    }

    /// <summary>She has them in her bag, and comes after on foot. Tam stands beside the watch's box.</summary>
    [Fact]
    public void NoLetterIsDeliveredWithoutAda()
    {
        SceneObject flag = game["Box at the mill/Flag"], ada = game["Ada"];
        game.Run(1);
        Assert.True(game["Box at the watch/Flag"].IsActive);
        // Told to wait, or she would follow him to the box and the letter would be delivered.
        ada.Get<AINavMesh>()!.wait(game[Hero].Transform);
        Vector3 box = game["Box at the mill"].Transform.Position;
        game[Hero].Transform.Position = box + new Vector3(3f, 0.5f, 0f);
        game.Run(3);
        // He alone has stood there for three seconds, and the flag is still up.
        Assert.True(flag.IsActive);
        Assert.StartsWith("A red box.", game.Get<usingDevicesSystem>(Hero).interactionMessageText!.Value, StringComparison.Ordinal);
        ada.Transform.Position = box + new Vector3(-3f, 0.5f, 0f);
        game.Run(1);
        Assert.False(flag.IsActive);

        // She lets the other words be read first.
        Text words = game.Get<usingDevicesSystem>(Hero).interactionMessageText!;
        game.RunUntil(() => words.Value.StartsWith("For the miller", StringComparison.Ordinal), atMost: 5);
    }

    /// <summary>The lake's mark would lead him into the slide.</summary>
    [Fact]
    public void WhoeverComesBackDownIsLedOverTheGoatsWayAgain()
    {
        playerScreenObjectivesSystem marks = game.Get<menuPause>("Game/Players/Player 1/HUD").playerScreenObjectivesManager!;
        game.Run(1);
        // From here on he counts as somebody who has been past the slide once.
        game.Get<objectiveEventSystem>("To the lake").addSubObjectiveComplete("Slide");
        List<(bool OnTheWay, bool AtTheLake)> seen = [];
        // Below and above the slide by turns, to show that the marks change back as well. Just one
        // of the two is shown at each place.
        foreach (Vector3 place in new Vector3[] { new(-36f, 7f, 226f), new(-86f, 19f, 268f), new(-58f, 10f, 240f), new(-86f, 19f, 268f) })
        {
            game[Hero].Transform.Position = place;
            game.Run(0.5);
            seen.Add((marks.objectAlreadyOnList(game["On the goats' way"]), marks.objectAlreadyOnList(game["At the landing"])));
        }

        Assert.Equal([(true, false), (false, true), (true, false), (false, true)], seen);
    }

    /// <summary>Whoever missed the bridge, or takes the ford, drives on.</summary>
    [Fact]
    public void TheStreamIsNowhereTooDeepForWheels()
    {
        Transform stream = game["Country/Stream"].Transform;
        float deepest = 0f;
        Vector3 there = default;
        // Samples the stream every 2 m along X and every metre along Z. The look goes down from
        // the height of its own position, so the distance to the bed is the depth. Where nothing
        // is hit within 4 m, the place is passed over.
        for (float x = -95f; x <= 110f; x += 2f)
        {
            for (float z = -19f; z <= 19f; z += 1f)
            {
                Vector3 place = stream.Position + new Vector3(x, 0f, z);
                if (game.Scene.Physics.Look(place, -Vector3.UnitY, out RayHit bed, 4f, LayerMask.Of(0)) && bed.Distance > deepest)
                {
                    (deepest, there) = (bed.Distance, place);
                }
            }
        }

        // The lower bound makes sure that water was measured at all: without a hit, the deepest
        // stays 0.
        Assert.True(deepest is > 0.2f and < 1f, $"{deepest:0.00} m of water at {there}");
    }

    /// <summary>With one front wheel against the bank and the others on the way, steering is enough: nobody has to back up.</summary>
    [Theory]
    [InlineData(13.9f, 70f, -20f)]
    [InlineData(12.5f, 68f, -40f)]
    public void WhoeverSteersBackToTheWayGetsOffItsBank(float x, float z, float heading)
    {
        GetIn();
        // The ground is measured, so that the car is set down 0.8 m above it however high the bank
        // is there.
        Assert.True(game.Scene.Physics.Look(new Vector3(x, 12f, z), -Vector3.UnitY, out RayHit ground, 20f, LayerMask.Of(0)));
        Car.Transform.SetPose(ground.Point + (Vector3.UnitY * 0.8f), Rotation.Euler(0f, heading, 0f));
        Car.Velocity = Vector3.Zero;
        game.Run(0.4);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1.5);
        // W has pushed the car against the bank for 1.5 seconds by now. It stays pressed while D
        // is added, and from here the way counts.
        Vector3 held = Car.Transform.Position;
        game.Scene.Input.Press(KeyCode.D);
        game.Run(3);
        Assert.InRange(Vector3.Distance(held, Car.Transform.Position), 4f, 50f);
    }

    /// <summary>The way out of the stream begins below its surface.</summary>
    [Fact]
    public void WheelsRaiseDustOnTheWayButNotUnderWater()
    {
        GetIn();
        ParticleSystem dust = game.Get<ParticleSystem>("Buggy/Wheels/Back Left/Dust");
        Assert.True(RaisesDust(new Vector3(30f, 22.8f, -285f), 50f));
        Assert.False(RaisesDust(new Vector3(62f, 1.6f, 53f), 90f));

        // Drives for a second at 11 m/s along the given heading and tells whether dust was seen.
        // The vertical speed is left to the physics, so that the wheels come down to the ground.
        bool RaisesDust(Vector3 place, float heading)
        {
            Car.Transform.SetPose(place, Rotation.Euler(0f, heading, 0f));
            bool isSeen = false;
            for (int i = 0; i < 50; i++)
            {
                Car.Velocity = (Car.Transform.Forward * 11f) with { Y = Car.Velocity.Y };
                game.Frames(1);
                // The first 16 frames don't count, as the car has to settle and dust may still
                // play from the place before.
                isSeen |= i > 15 && dust.IsPlaying;
            }

            return isSeen;
        }
    }

    /// <summary>
    /// Somebody else has her seat. Nobody finds her beside the car as soon as it stands, nor in the stream, nor behind its wheels.
    /// </summary>
    [Theory]
    [InlineData(60f, 20.6f, -246f, 30f, true)]
    [InlineData(50f, 1.6f, 53f, 90f, false)]
    public void AdaRunsUpToACarThatStandsOnDryGround(float x, float y, float z, float heading, bool comes)
    {
        Transform ada = game["Ada"].Transform;
        // Set before GetIn, so that she stays on foot and has to catch up.
        ada.Get<playerController>()!.canGetOnVehicles = false;
        GetIn();
        Car.Transform.SetPose(new Vector3(x, y, z), Rotation.Euler(0f, heading, 0f));
        // About 3 m of driving, 40 frames at 4 m/s, after which the car is left to come to a stop.
        for (int i = 0; i < 40; i++)
        {
            Car.Velocity = (Car.Transform.Forward * 4f) with { Y = Car.Velocity.Y };
            game.Frames(1);
        }

        game.Run(3);
        // Three seconds after the drive she must still be far away, even where she comes later.
        Assert.InRange(Vector3.Distance(ada.Position, Car.Transform.Position), 20f, 1000f);
        Vector3 appears = Vector3.Zero;
        for (int i = 0; i < 600; i++)
        {
            Vector3 before = ada.Position;
            game.Frames(1);
            // Nobody runs 5 m in a frame, so such a leap means that she was set down there. The
            // last one is kept, as seen from the car. Without any it stays zero, and its length is
            // outside the range below.
            appears = Vector3.Distance(before, ada.Position) > 5f ? Car.Transform.ToLocalPoint(ada.Position) : appears;
        }

        Vector3 stands = Car.Transform.ToLocalPoint(ada.Position);
        Assert.Equal(comes, appears.Length() is > 8f and < 22f);
        // More than 1.8 m to the side she is clear of the car, neither before nor behind its
        // wheels.
        Assert.Equal(comes, stands.Length() < 9f && MathF.Abs(stands.X) > 1.8f);
    }

    /// <summary>
    /// Puts him to the left of the car, gives it half a second to be offered for use, and returns
    /// once it is being driven. It doesn't wait for Ada, so a test that needs her in her seat has
    /// to do that itself.
    /// </summary>
    private void GetIn()
    {
        vehicleHUDManager hub = game.Get<vehicleHUDManager>("Buggy");
        game[Hero].Transform.Position = hub.Transform.ToWorldPoint(new Vector3(-1.8f, 0.3f, 0f));
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.RunUntil(() => hub.isBeingDriven, atMost: 3);
    }

    /// <summary>
    /// Called in each frame with a condition, so that a key is let go as soon as its condition no
    /// longer holds.
    /// </summary>
    private void Hold(KeyCode key, bool state)
    {
        if (state)
        {
            game.Scene.Input.Press(key);
        }
        else
        {
            game.Scene.Input.Release(key);
        }
    }
}
