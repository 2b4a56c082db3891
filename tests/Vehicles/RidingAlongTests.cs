/*
 * Plays scenes with a car, the friend Ada, a guard and the player by tapping keys, moving objects
 * by hand and stepping time, and then checks where people are and what state they are in. xUnit
 * makes a new instance for each test case, so the constructor loads a fresh game, looks up the
 * player and the car and runs one second before the test begins; Dispose ends that game. Many
 * tests start with getIn, which seats the player as driver. After that Ada acts by herself, and
 * the tests wait for her with RunUntil or look after a fixed time. One test needs two players and
 * loads a game of its own beside the shared one.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What a car means to others: a ride for friends, a danger for guards.</summary>
public sealed class RidingAlongTests : IDisposable
{
    /// <summary>
    /// A separate game per test case keeps one test's moved cars, walls and wounds out of the next.
    /// </summary>
    private readonly TestGame game = TestGame.Load("riding-along");
    private readonly SceneObject player;
    private readonly vehicleHUDManager car;

    public RidingAlongTests()
    {
        // Both references are kept for the whole test. That works because no test here loads the
        // scene again; after a load they would have to be looked up anew.
        player = game["Game/Players/Player 1/Character"];
        car = game.Get<vehicleHUDManager>("Car");
        game.Run(1);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Getting in and getting out in one run: Ada takes the seat by herself, keeps it while the car
    /// moves, and follows her leader again on foot.
    /// </summary>
    [Fact]
    public void AFriendGetsInAndOutWithTheDriver()
    {
        getIn();
        // Only the player was seated by getIn, so a full car means that Ada has taken the other
        // seat.
        game.RunUntil(() => car.isVehicleFull());
        // The car first moves with her in it. If she were merely left where she got in, she would
        // now be far more than 0.01 from the passenger seat.
        game.Hold(2, KeyCode.W);
        game.Hold(3, KeyCode.Space);
        Assert.True(Vector3.Distance(game["Ada"].Transform.Position, game["Car/Seats/Passenger"].Transform.Position) < 0.01f);

        game.Tap(KeyCode.E);
        game.RunUntil(() => !car.passengersOnVehicle);
        game.Run(1);
        // She has to stand at the height of the ground, neither sunk into it nor still as high as
        // her seat.
        Assert.InRange(game["Ada"].Transform.Position.Y, -0.05f, 0.1f);
        // He is moved 8 units away at one stroke. To be at most 5.5 from him afterwards she has to
        // walk after him, and the lower bound of 1 keeps her from standing inside him.
        player.Transform.Position += new Vector3(0f, 0f, 8f);
        game.Run(6);
        Assert.InRange(Vector3.Distance(game["Ada"].Transform.Position, player.Transform.Position), 1f, 5.5f);
    }

    /// <summary>From behind and from the driver's side, too. Whoever drives off at once has her beside him all the same.</summary>
    [Theory]
    [InlineData(-4f, -3f, false)]
    [InlineData(-5f, 1f, false)]
    [InlineData(1f, -6f, false)]
    [InlineData(-4f, -3f, true)]
    public void AFriendGetsInAtHerDoor(float x, float z, bool drivesOff)
    {
        // The root and the hips are watched separately: the root tells at which side of the car
        // she stands, the hips whether her visible body jumps when she is seated.
        Transform ada = game["Ada"].Transform, hips = game.Get<Animator>("Ada").Bone(HumanBone.Hips)!;
        ada.Position = new Vector3(x, 0f, z);
        getIn();
        Vector3 standing = ada.Position, before = hips.Position;
        // Both values are taken before the frame is run. When the loop ends because the car is
        // full, they therefore still hold her place from one frame before she counted as seated.
        // The limit of 600 frames ends the loop if she never arrives, and the assertion after it
        // then fails.
        for (int frame = 0; frame < 600 && !car.isVehicleFull(); frame++)
        {
            standing = ada.Position;
            before = hips.Position;
            game.Frames(1);
            if (drivesOff)
            {
                // The key is pressed anew after each frame, so the car leaves while she is still
                // on her way to it.
                game.Scene.Input.Press(KeyCode.W);
            }
        }

        Assert.True(car.isVehicleFull());
        if (!drivesOff)
        {
            // In the car's own space positive X is its right side. She has to stand 0.8 to 2.5 to
            // the right of its middle, whichever side she started from. A car that drives off
            // gives her no such place, so that case checks only that she ends up inside.
            Assert.InRange(car.Transform.ToLocalPoint(standing).X, 0.8f, 2.5f);
            // From standing to seated her hips may move at most 0.3 in one frame, so she isn't
            // seen to leap into the seat.
            Assert.InRange(Vector3.Distance(before, hips.Position), 0f, 0.3f);
        }
    }

    /// <summary>She wondered about a guard beside the road. He is long gone.</summary>
    [Fact]
    public void AFriendWhoGetsOutWondersNoMore()
    {
        getIn();
        game.RunUntil(() => car.isVehicleFull());
        findObjectivesSystem ada = game.Get<findObjectivesSystem>("Ada");
        // At 7 units ahead the guard makes her check a threat; at 60 she gives that up. Both
        // changes are waited for while she sits in the car, because the test is about what is left
        // of them once she is out.
        game["Guard"].Transform.Position = car.Transform.Position + (car.Transform.Forward * 7f);
        game.RunUntil(() => ada.checkingThreat);
        game["Guard"].Transform.Position = car.Transform.Position + (car.Transform.Forward * 60f);
        game.RunUntil(() => !ada.checkingThreat);
        game.Tap(KeyCode.E);
        game.RunUntil(() => !car.passengersOnVehicle);
        game.Run(0.5);
        Assert.False(game["Ada/Mood/Wondering"].IsActive);
    }

    /// <summary>She isn't back in the empty car at once.</summary>
    [Fact]
    public void AFriendWhoIsThrownOutStaysWithHerLeader()
    {
        getIn();
        game.RunUntil(() => car.isVehicleFull());
        // This key empties the car within a single frame: the assertion in the loop has to hold
        // after the first one already. The other 299 frames show that she doesn't climb back in.
        game.Tap(KeyCode.J);
        for (int i = 0; i < 300; i++)
        {
            game.Frames(1);
            Assert.False(car.passengersOnVehicle);
        }

        Assert.InRange(Vector3.Distance(game["Ada"].Transform.Position, player.Transform.Position), 0.5f, 7f);
    }

    /// <summary>That was no wish: she gets in again as soon as she is up.</summary>
    [Fact]
    public void AFriendWhoFellAsleepInTheCarComesBack()
    {
        getIn();
        game.RunUntil(() => car.isVehicleFull());
        game.Get<ragdollActivator>("Ada").sedateCharacter(0f, sedateUntilReceiveDamage: false, 1f);
        // Her seat has to become free first. Without this wait the next one would be met at once,
        // by the car that is still full, and would prove nothing.
        game.RunUntil(() => !car.isVehicleFull());
        game.RunUntil(() => car.isVehicleFull(), atMost: 12);
    }

    /// <summary>H is the horn in a car only. Whoever waits hears it, and comes, also to a car whose driver no guard sees.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheHornCallsWhoWaits(bool isClosed)
    {
        game.Run(1);
        AINavMesh ada = game.Get<AINavMesh>("Ada");
        // She is told to wait before he gets in; otherwise she would simply follow him into the
        // car.
        ada.wait(player.Transform);
        getIn();
        car.IKDrivingManager!.hidePlayerFromNPCs = isClosed;
        game.Run(3);
        // Three seconds without her show that she does wait. Only then can her coming be put down
        // to the horn.
        Assert.False(car.isVehicleFull());
        game.Tap(KeyCode.H);
        game.RunUntil(() => car.isVehicleFull());
    }

    /// <summary>
    /// The guard's target depends on where people are: while they sit in the car it is the car, and
    /// once they are out it is one of them.
    /// </summary>
    [Fact]
    public void AGuardSeesWhoDrivesAndChasesTheCar()
    {
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Guard");
        getIn();
        car.Transform.Position = new Vector3(0f, 0.1f, 37f);
        game.RunUntil(() => guard.onSpotted);
        // The target is the car's object, not the player who sits in it.
        Assert.Equal(car.Object, guard.enemyToShoot);

        // Out of the car people are the enemies, not what they came in.
        game.Tap(KeyCode.E);
        // Either of the two will do, since both get out and the guard may pick whichever he likes.
        game.RunUntil(() => guard.enemyToShoot is { } enemy && (enemy == player || enemy == game["Ada"]));
    }

    /// <summary>It stands between the eye and whoever is before it.</summary>
    [Fact]
    public void TheOwnCarHidesNoHealthBar()
    {
        SceneObject guard = game["Guard"];
        // With his actions paused the guard stays where the test puts him.
        game.Get<findObjectivesSystem>("Guard").pauseAction(true);
        playerHealthBarManagementSystem hud = game.Get<playerHealthBarManagementSystem>("Game/Players/Player 1/HUD");
        hud.showSliderFirstTimeMode = barSight.showSliderModeFirstTime.inScreen;
        getIn();
        guard.Transform.Position = car.Transform.Position + new Vector3(0f, 0f, 3.2f);
        Vector3 eye = hud.playerCameraManager!.getMainCamera()!.Transform.Position;
        game.Run(0.2);
        // This proves the setting before the result: the line from a point one above the guard's
        // origin to the camera must really hit the car first. Otherwise a visible bar would say
        // nothing about the car being ignored.
        Assert.True(game.Scene.Physics.LookBetween(guard.Transform.Position + Vector3.UnitY, eye, out RayHit hit, hud.layer)
            && hit.Transform.IsAtOrBelow(car.Transform));
        Assert.True(isBarSeen());
        // The thin wall stands 2.6 ahead of the car and the guard 3.2, so it comes between the
        // two. It has to hide the bar that the car didn't, which shows that sight is still tested.
        game.Scene.Wall(car.Transform.Position + new Vector3(0f, 2f, 2.6f), new Vector3(8f, 4f, 0.1f));
        game.Run(0.1);
        Assert.False(isBarSeen());

        // Ada has a bar as well, so hers is left out by name. Any other active bar counts as the
        // guard's.
        bool isBarSeen() => game["Game/Players/Player 1/HUD/Floating Bars"].Transform.ChildList.Any(static bar =>
            bar.Object.IsActive && bar.Object.Get<AIHealtSliderInfo>()!.nameText!.Value != "Ada");
    }

    /// <summary>With some way before him he leaps aside; right before the car there is no time for that.</summary>
    [Fact]
    public void AGuardLeapsAsideOrIsRunOver()
    {
        // His fighting is paused so that he doesn't walk or shoot. That he still leaps aside shows
        // that dodging doesn't depend on it.
        game.Get<findObjectivesSystem>("Guard").pauseAction(true);
        health guard = game.Get<health>("Guard");
        getIn();
        Rigidbody body = car.mainRigidbody!;
        car.Transform.Position = new Vector3(0f, 0.05f, 35f);
        body.Velocity = new Vector3(0f, 0f, 9f);
        game.Run(2);
        Assert.Equal(guard.maxhealthAmount, guard.healthAmount);

        // From the car's middle to him it is 2.6 units, which at 12 a second takes about 0.22
        // seconds, and its front is there sooner still.
        game["Guard"].Transform.Position = car.Transform.Position + new Vector3(0f, 0f, 2.6f);
        body.Velocity = new Vector3(0f, 0f, 12f);
        game.Run(0.5);
        Assert.True(guard.healthAmount < guard.maxhealthAmount, "Nobody is hurt by a car.");
    }

    /// <summary>The car drives on over whoever it has knocked down, however fast it comes, instead of carrying him off.</summary>
    [Fact]
    public void AFastCarLeavesBehindWhomItHits()
    {
        game.Get<findObjectivesSystem>("Guard").pauseAction(true);
        getIn();
        car.Transform.Position = new Vector3(0f, 0.05f, 0f);
        SceneObject guard = game["Guard"];
        guard.Transform.Position = new Vector3(0f, 0f, 2.6f);
        // At 25 units a second the car covers about 50 in the two seconds if nothing slows it,
        // which is why 60 is a sufficient upper bound below.
        car.mainRigidbody!.Velocity = new Vector3(0f, 0f, 25f);
        game.Run(2);
        Assert.NotEqual(ragdollActivator.healthState.alive, guard.Get<ragdollActivator>()!.playerState);
        Assert.InRange(guard.Transform.Position.Z, 3f, 30f);
        // A guard who is carried along would stay right before the car. A lead of at least 5 means
        // that it has passed over him and left him behind.
        Assert.InRange(car.Transform.Position.Z, guard.Transform.Position.Z + 5f, 60f);
    }

    /// <summary>Both lie before the wall, get up, and the empty car stands still.</summary>
    [Fact]
    public void AHardCrashThrowsEverybodyOut()
    {
        getIn();
        game.RunUntil(() => car.isVehicleFull());
        // The car is put on the last stretch before the wall with its speed already given, so the
        // crash comes within the one second that follows.
        car.Transform.Position = new Vector3(0f, 0.05f, 82f);
        car.mainRigidbody!.Velocity = new Vector3(0f, 0f, 24f);
        game.Run(1);
        Assert.False(car.passengersOnVehicle);
        Assert.Equal(ragdollActivator.healthState.fallen, player.Get<ragdollActivator>()!.playerState);
        Assert.Equal(ragdollActivator.healthState.fallen, game.Get<ragdollActivator>("Ada").playerState);
        // Eight seconds are enough for both to get up and for the empty car to come to rest.
        game.Run(8);
        Assert.InRange(car.mainRigidbody.Velocity.Length(), 0f, 0.2f);
        Assert.Equal(ragdollActivator.healthState.alive, player.Get<ragdollActivator>()!.playerState);
        Vector3 before = player.Transform.Position;
        // Being alive again isn't enough: he must also obey the keys and walk more than 0.5.
        game.Hold(1, KeyCode.S);
        Assert.True(Vector3.Distance(before, player.Transform.Position) > 0.5f);
    }

    /// <summary>One sees it on both, and hears of it.</summary>
    [Fact]
    public void WhoSitsInACarThatIsAttackedStartsAndLooksThere()
    {
        getIn();
        game.RunUntil(() => car.isVehicleFull());
        game.Run(0.5);
        SceneObject attacker = game.Scene.Copy(
            game.Scene.Templates.Find("dummy")!, car.Transform.Position + (car.Transform.Right * 3f), Quaternion.Identity);
        // The player comes first and Ada second; the check after three more seconds relies on this
        // order, as it looks at the player only.
        Animator[] bodies = [player.GetInChildren<Animator>()!, game["Ada"].GetInChildren<Animator>()!];
        float[] before = Array.ConvertAll(bodies, away);
        // The damage is dealt to the car, not to the people in it, and names the attacker. They
        // have to learn from the car where it came from.
        applyDamage.checkHealth(
            null, car.Object, 12f, car.Transform.Right, car.Transform.Position, attacker,
            damageConstant: true, searchClosestWeakSpot: false);
        game.Run(0.6);
        for (int i = 0; i < bodies.Length; i++)
        {
            // Each head has to turn at least 35 degrees nearer to the attacker. If the angle was
            // 90 before, it may be 55 at most now.
            Assert.InRange(away(bodies[i]), 0f, before[i] - 35f);
        }

        List<Text> words = [];
        game["Game/Players/Player 1/HUD"].GetInChildren(words);
        Assert.Contains(words, static text => text.Value.StartsWith("Ada: They're after us", StringComparison.Ordinal));
        game.Run(3);
        // The start passes: after three more seconds the driver's head is within 10 degrees of
        // where it was.
        Assert.InRange(away(bodies[0]), before[0] - 10f, before[0] + 10f);

        // The angle between where the head faces and a point one above the attacker's origin; 0
        // means looking straight at it.
        float away(Animator body) => Maths.Angle(
            body.Bone(HumanBone.Head)!.Forward, attacker.Transform.Position + Vector3.UnitY - body.Bone(HumanBone.Head)!.Position);
    }

    /// <summary>What happens to the car doesn't happen to whoever stands far away with its remote.</summary>
    [Fact]
    public void ACrashLeavesTheWheelToWhoDrivesFromAfar()
    {
        // Remote driving has to be allowed before he is made the driver. He then stays where he
        // stands instead of being seated.
        car.IKDrivingManager!.setCanBeDrivenRemotelyState(true);
        car.IKDrivingManager.setDriverExternally(player);
        game.Run(0.5);
        Assert.EndsWith("Let go  E", game["Game/Players/Player 1/HUD/Corner/Driving Keys"].GetInChildren<Text>()!.Value);
        Vector3 place = player.Transform.Position;
        // The same place and speed as in the crash that throws everybody out, so the only
        // difference is that he isn't inside.
        car.Transform.Position = new Vector3(0f, 0.05f, 82f);
        car.mainRigidbody!.Velocity = new Vector3(0f, 0f, 24f);
        game.Run(1);
        Assert.Equal(player, car.getCurrentDriver());
        Assert.InRange(Vector3.Distance(place, player.Transform.Position), 0f, 0.5f);
    }

    /// <summary>His old one is nearer to her, and stays empty.</summary>
    [Fact]
    public void AFriendGetsIntoTheCarThatHerLeaderDrives()
    {
        // A second car is needed, and he is put into it directly, without walking there. The one
        // he has just left is then the nearer of the two for her.
        SceneObject other = game.Scene.Copy(game.Scene.Templates.Find("car")!, new Vector3(4f, 0.1f, 0f), Quaternion.Identity);
        getIn();
        game.RunUntil(() => car.isVehicleFull());
        game.Tap(KeyCode.E);
        game.RunUntil(() => !car.passengersOnVehicle);
        vehicleHUDManager second = other.Get<vehicleHUDManager>()!;
        second.IKDrivingManager!.setDriverExternally(player);
        game.RunUntil(() => second.isVehicleFull());
        Assert.False(car.passengersOnVehicle);
    }

    /// <summary>She waits while he stands beside the car, gets in when he is elsewhere, and out again when he comes.</summary>
    [Fact]
    public void AFriendLeavesHerSeatToAPlayer()
    {
        // The shared game has only one player, so this test works with a game of its own and
        // leaves the other alone.
        using var shared = TestGame.Load("riding-along");
        Party.Invite(shared);
        shared.Run(1);
        // Ada may have chosen either player as her leader. The test asks her, and takes the other
        // one as the guest who will claim her seat.
        SceneObject first = shared.Get<findObjectivesSystem>("Ada").partner!;
        SceneObject second = shared[$"Game/Players/Player {(first.Path.Contains("Player 1", StringComparison.Ordinal) ? 2 : 1)}/Character"];
        vehicleHUDManager own = shared.Get<vehicleHUDManager>("Car");
        // About 6.4 units from the car the second player is near enough for her to leave the seat
        // to him. At (8, 20), about 21.5 away, she takes it.
        second.Transform.Position = own.Transform.Position + new Vector3(5f, 0f, -4f);
        own.IKDrivingManager!.setDriverExternally(first);
        shared.Run(5);
        Assert.False(own.IKDrivingManager.isSeated(shared["Ada"]));
        second.Transform.Position = own.Transform.Position + new Vector3(8f, 0f, 20f);
        shared.RunUntil(() => own.isVehicleFull());
        Assert.True(own.IKDrivingManager.isSeated(shared["Ada"]));

        second.Transform.Position = own.Transform.Position + new Vector3(2f, 0f, 0f);
        shared.Run(0.5);
        usingDevicesSystem hands = second.Get<usingDevicesSystem>()!;
        // Before he uses it, the car must be what is within his reach. Otherwise the call would do
        // nothing for this test, or act on something else.
        Assert.Equal(own.Object, hands.objectToUse);
        hands.useDevice();
        shared.Run(3);
        Assert.True(own.IKDrivingManager.isSeated(second));
        Assert.False(own.IKDrivingManager.isSeated(shared["Ada"]));
        Assert.InRange(Vector3.Distance(shared["Ada"].Transform.Position, own.Transform.Position), 1f, 6f);
    }

    /// <summary>Over a landslide, or behind a car that left without her. Nobody sees how she comes.</summary>
    [Theory]
    [InlineData(60f, false, false, true)]
    [InlineData(24f, true, false, true)]
    [InlineData(24f, false, false, true)]
    [InlineData(60f, false, true, false)]
    public void AFriendWhoCantFollowComesFromBehind(float distance, bool isFenced, bool hasToWait, bool comes)
    {
        game.Get<findObjectivesSystem>("Guard").pauseAction(true);
        game["Guard"].Transform.Position = new Vector3(12f, 0f, 100f);
        SceneObject ada = game["Ada"];
        if (isFenced)
        {
            // Four walls, 4 high, form a closed pen around X -7 to -1 and Z -6 to -1. She is put
            // into its middle, so no path leads out.
            foreach ((Vector3 at, Vector3 size) in new[]
            {
                (new Vector3(-4f, 2f, -1f), new Vector3(6f, 4f, 0.3f)), (new Vector3(-4f, 2f, -6f), new Vector3(6f, 4f, 0.3f)),
                (new Vector3(-7f, 2f, -3.5f), new Vector3(0.3f, 4f, 6f)), (new Vector3(-1f, 2f, -3.5f), new Vector3(0.3f, 4f, 6f)),
            })
            {
                game.Scene.Wall(at, size);
            }

            ada.Transform.Position = new Vector3(-4f, 0f, -3.5f);
        }

        if (hasToWait)
        {
            ada.Get<AINavMesh>()!.wait(player.Transform);
        }

        player.Transform.Position = new Vector3(-2f, 0f, distance);
        Camera eye = player.Get<playerController>()!.playerCameraManager!.getMainCamera()!;
        Vector3 before = ada.Transform.Position;
        for (int i = 0; i < 900; i++)
        {
            game.Frames(1);
            Vector3 now = ada.Transform.Position;
            // A move of 1 or more within one frame is a jump, not a step. It is allowed only if
            // the point one above her new place isn't on the player's screen.
            Assert.True(Vector3.Distance(before, now) < 1f || !overlayPoint.Of(now + Vector3.UnitY, eye, Vector2.One).IsOnScreen);
            before = now;
        }

        // Whoever was told to wait must not be brought along, however far away he is; the others
        // have to be within 7 of him.
        Assert.Equal(comes, Vector3.Distance(ada.Transform.Position, player.Transform.Position) < 7f);
    }

    /// <summary>He leans with his car, which has two wheels on a stone.</summary>
    [Fact]
    public void AFriendWhoComesFromBehindStandsUprightBesideASlantedDriver()
    {
        game.Get<findObjectivesSystem>("Guard").pauseAction(true);
        playerController ada = game.Get<playerController>("Ada");
        // She must not get in, or she would lean with the car herself.
        ada.canGetOnVehicles = false;
        getIn();
        // The block reaches from X -1.3 to -0.5 and is 0.6 high, so it lifts only the wheels on
        // one side of a car that stands at X 0.
        game.Scene.Wall(new Vector3(-0.9f, 0.3f, 60f), new Vector3(0.8f, 0.6f, 4f));
        car.Transform.Position = new Vector3(0f, 0.8f, 60f);
        game.RunUntil(() => Vector3.Distance(ada.Transform.Position, car.Transform.Position) < 9f, atMost: 20);
        // First it is shown that the driver really leans by at least 5 degrees. Without that, her
        // being upright would prove nothing.
        Assert.InRange(Maths.Angle(player.Transform.Up, Vector3.UnitY), 5f, 40f);
        Assert.InRange(Maths.Angle(ada.Transform.Up, Vector3.UnitY), 0f, 1f);
    }

    /// <summary>As in a scripted shot: nobody looks at the road.</summary>
    [Fact]
    public void WhoeverIsPausedLetsGoOfTheWheel()
    {
        getIn();
        var pause = game.Scene.Create("Shot").Add<pauseOrResumePlayerControllerAndCameraSystem>();
        // The pausing component needs to know the player before it is told to pause him.
        pause.getCurrentPlayer(player);
        pause.pauseOrPlayPlayerComponents(true);
        game.Hold(1, KeyCode.W);
        Assert.InRange(car.mainRigidbody!.Velocity.Length(), 0f, 0.2f);
        pause.pauseOrPlayPlayerComponents(false);
        // The same key for the same time, now with effect: the seat was kept during the pause, and
        // only the control was taken away.
        game.Hold(1, KeyCode.W);
        Assert.True(car.mainRigidbody.Velocity.Length() > 3f);
    }

    /// <summary>
    /// Seats the player by key and checks it, so that a failure shows here and not in a later step.
    /// He must be within reach of the car and on foot: the same key lets a driver out.
    /// </summary>
    private void getIn()
    {
        game.Tap(KeyCode.E);
        game.Run(0.6);
        Assert.Equal(player, car.getCurrentDriver());
    }
}
