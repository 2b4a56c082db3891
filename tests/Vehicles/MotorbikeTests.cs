/*
 * Rides a motorbike, and once a car, through short scenes and checks lean, rider's pose, view,
 * stand, brakes, water, crashes and saving. Each test loads its own game, and most seat the player
 * with GetIn before they steer. A key given to Press stays down until Release or ReleaseAll, so
 * later runs and holds add to it. Where a speed or place matters, RunUntil waits for it instead of
 * trusting a fixed time. Walls, water and a mud guard are put into the scene by the test that
 * needs them.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class MotorbikeTests
{
    /// <summary>They would hide its wheels from whoever gets on.</summary>
    [Fact]
    public void TheListOfKeysStandsBesideIt()
    {
        using var game = TestGame.Load("motorbike");
        game.GetIn<motorBikeController>("Motorbike");
        Element keys = game.Get<Element>("Game/Players/Player 1/HUD/Corner/Driving Keys");
        Camera eye = game.Scene.Find<playerCamera>()!.getMainCamera()!;
        game.Run(1);
        Assert.True(keys.Object.IsActive);
        // Nine points from 1 m behind to 1 m ahead. A step of 0.25 adds up without rounding, so
        // the last point at 1 is reached.
        for (float along = -1f; along <= 1f; along += 0.25f)
        {
            // 0.1 m above the bike's origin is down among the wheels, and the point is turned into
            // screen coordinates to compare it with the panel.
            Vector3 seen = eye.ToScreen(game["Motorbike"].Transform.ToWorldPoint(new Vector3(0f, 0.1f, along)));
            Assert.False(keys.Contains(new Vector2(seen.X, seen.Y)), $"{along} m along it is hidden");
        }
    }

    /// <summary>It leans into the bend, never skids round when it brakes, and stands on a foot in the end.</summary>
    [Fact]
    public void ItLeansIntoBendsAndItsRiderPutsAFootDown()
    {
        using var game = TestGame.Load("motorbike");
        motorBikeController bike = game.GetIn<motorBikeController>("Motorbike");
        Transform model = game["Motorbike/Model"].Transform;
        Animator rider = game.Get<Animator>("Game/Players/Player 1/Character");
        game.Run(1.5);
        Assert.Equal(20f, Maths.Angle(model.Up, Vector3.UnitY), 1.5f);
        // The angle above has no sign. This tells the side: the bike leans towards positive X,
        // where the right foot is looked for.
        Assert.True(model.Up.X > 0f);
        Assert.InRange(rider.Bone(HumanBone.RightFoot)!.Position.Y, 0f, 0.16f);

        game.Scene.Input.Press(KeyCode.W);
        game.Run(2);
        // The height of a unit up vector is the cosine of the lean, so 0.01 allows about 8
        // degrees.
        Assert.Equal(1f, model.Up.Y, 0.01f);
        Assert.InRange(rider.Bone(HumanBone.RightFoot)!.Position.Y, 0.3f, 0.6f);
        game.RunUntil(() => bike.currentSpeed > 40f);
        // currentSpeed is in km/h and Velocity in m/s, hence 3.6; the 40 waited for is about 11
        // m/s.
        Assert.Equal(bike.mainRigidbody!.Velocity.Length() * 3.6f, bike.currentSpeed, 1f);
        game.Hold(1, KeyCode.D);
        // Measured round the forward axis, a lean into a bend to the right is negative.
        Assert.InRange(Maths.SignedAngle(Vector3.UnitY, model.Up, bike.Transform.Forward), -40f, -15f);
        game.Scene.Input.Release(KeyCode.W);

        game.Scene.Input.Press(KeyCode.S);
        game.RunUntil(() => bike.currentSpeed < 5f, atMost: 6);
        // Still moving the way it looks: had it spun round or begun to roll backwards, the product
        // would be negative.
        Assert.True(Vector3.Dot(bike.mainRigidbody.Velocity, bike.Transform.Forward) > 0f);
        game.Scene.Input.Release(KeyCode.S);
        game.Run(3);
        Assert.True(bike.lowSpeedDetected);
        Assert.Equal(20f, Maths.Angle(model.Up, Vector3.UnitY), 1.5f);
    }

    /// <summary>Above the lower edge of the picture, with the road ahead in its middle.</summary>
    [Fact]
    public void OutOfHisOwnEyesItsRiderSeesTheRoadAndBothHands()
    {
        using var game = TestGame.Load("motorbike");
        motorBikeController bike = game.GetIn<motorBikeController>("Motorbike");
        playerController rider = game.Get<playerController>("Game/Players/Player 1/Character");
        bike.vCamera!.setCameraState("Driver's Eyes");
        game.Hold(2, KeyCode.W);
        Camera eyes = rider.getPlayerCameraManager()!.getMainCamera()!;
        // Half the field of view is the angle from the middle of the picture down to its lower
        // edge.
        float half = eyes.FieldOfView * 0.5f;
        Assert.InRange(down(eyes.Transform.Forward), 0f, half * 0.5f);
        Animator body = rider.Object.GetInChildren<Animator>()!;
        foreach (HumanBone hand in (ReadOnlySpan<HumanBone>)[HumanBone.LeftHand, HumanBone.RightHand])
        {
            // Seen from the camera, Z points ahead and Y up. A hand 0.3 lower and 0.6 ahead gives
            // about 27 degrees below the middle, which must stay under half.
            Vector3 way = eyes.Transform.Rotation.Inverse().Rotate(body.Bone(hand)!.Position - eyes.Transform.Position);
            Assert.InRange(MathF.Atan2(-way.Y, way.Z) * Maths.RadiansToDegrees, 0f, half);
        }

        // Degrees below the horizon for a direction of length one: a Y of -0.5 gives 30.
        static float down(Vector3 direction) => -MathF.Asin(direction.Y) * Maths.RadiansToDegrees;
    }

    [Fact]
    public void OnALiftItsRidersFootGoesUpWithThem()
    {
        using var game = TestGame.FromObjects("""
            { "name": "Lift", "position": [0, 0, 0], "solid": { "size": [6, 0.4, 8] }, "Shuttle": { "way": [0, 4, 0], "seconds": 8, "rest": 4 } },
            { "template": "motorbike", "name": "It", "position": [0, 0.2, 0] },
            { "template": "game", "inside": { "Players/Player": { "position": [-2, 0.3, 0] } } }
            """);
        game.Run(0.5);
        Transform foot = game.Get<Animator>("Game/Players/Player 1/Character").Bone(HumanBone.RightFoot)!;
        game.Get<IKDrivingSystem>("It/Seats").setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.RunUntil(() => game["Lift"].Transform.Position.Y > 2f, 12);
        // Being carried upwards must not count as riding, or the foot would not be down.
        Assert.True(game.Get<motorBikeController>("It").lowSpeedDetected);
        // The bike was set down 0.2 above the lift's position, half the lift's thickness, so the
        // foot may be at most 0.2 above that level.
        Assert.InRange(foot.Position.Y - game["Lift"].Transform.Position.Y, 0.2f, 0.4f);
    }

    /// <summary>Up to its driver's knees it comes on slowly. He never drives on with his head above the surface.</summary>
    [Theory]
    [InlineData("motorbike", "Motorbike", 0.9f, true)]
    [InlineData("motorbike", "Motorbike", 1.7f, false)]
    [InlineData("car", "Car", 1.1f, true)]
    [InlineData("car", "Car", 1.7f, false)]
    public void WaterSlowsAVehicleAndDeepWaterTakesItsDriverOut(string room, string name, float depth, bool staysIn)
    {
        using var game = TestGame.Load(room);
        wheeledVehicle vehicle = game.GetIn<wheeledVehicle>(name);
        game.Scene.Input.Press(KeyCode.W);
        // The water comes only once the vehicle is moving faster than 8 m/s, so that there is
        // speed to lose.
        game.RunUntil(() => vehicle.mainRigidbody!.Velocity.Length() > 8f);
        // The depth is the world height given to the water, centred on wherever the vehicle has
        // got to.
        SceneObject lake = game.Scene.Copy(
            game.Scene.Templates.Find("water")!, vehicle.Transform.Position with { Y = depth }, Quaternion.Identity);
        lake.Get<MeshRenderer>()!.Size = new Vector3(400f, 1f, 400f);
        game.Run(3);
        Assert.Equal(staysIn, vehicle.driving);
        // Whoever stays in must still be moving, at 1 to 14 m/s; a vehicle left by its driver has
        // to be all but standing.
        Assert.InRange(vehicle.mainRigidbody!.Velocity.Length(), staysIn ? 1f : 0f, staysIn ? 14f : 1f);
        if (!staysIn)
        {
            // He would have to get off again at once.
            game.Scene.Input.ReleaseAll();
            game.Tap(KeyCode.E);
            Assert.False(vehicle.driving, "a sunk vehicle lets him in");
        }
    }

    [Fact]
    public void ItsStandComesUpWithARiderAndDownWhenHeLeaves()
    {
        using var game = TestGame.Load("motorbike");
        Transform foot = game["Motorbike/Model/Body/Stand/Foot"].Transform;
        game.Run(0.2);
        Assert.InRange(foot.Position.Y, 0f, 0.06f);
        game.GetIn<motorBikeController>("Motorbike");
        // Checked with no further run, so the stand has to be up by the time GetIn returns.
        Assert.True(foot.Position.Y > 0.25f);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.InRange(foot.Position.Y, 0f, 0.06f);
    }

    /// <summary>Up and down and round, from how it was mounted.</summary>
    [Fact]
    public void AMudGuardGoesWithItsWheel()
    {
        using var game = TestGame.Load("motorbike");
        motorBikeController bike = game.Get<motorBikeController>("Motorbike");
        // The guard shares the wheel's parent, so their local poses can be compared directly.
        Transform wheel = bike.wheelsList[0].wheelMesh!, guard = game.Scene.Create("Guard", wheel.Parent).Transform;
        Vector3 above = new(0f, 0.4f, 0f);
        Quaternion mounted = Rotation.Euler(20f, 0f, 0f);
        (guard.LocalPosition, guard.LocalRotation) = (wheel.LocalPosition + above, mounted);
        // Handed over already posed, since that pose is the mounting it has to keep.
        bike.wheelsList[0].mudGuard = guard;
        game.GetIn<motorBikeController>("Motorbike");
        game.Scene.Input.Press(KeyCode.D);
        game.Run(1);
        Assert.Equal(0f, Vector3.Distance(wheel.LocalPosition + above, guard.LocalPosition), 0.001f);
        // Compared with the mounted rotation and not with none, so the 20 degrees of tilt drop out
        // and about 30 degrees of steering remain.
        Assert.Equal(30f, Rotation.Angle(mounted, guard.LocalRotation), 3f);
    }

    [Fact]
    public void WhereItHangsItComesFreeWhenItsRiderWantsToGetOn()
    {
        using var game = TestGame.Load("motorbike");
        motorBikeController bike = game.GetIn<motorBikeController>("Motorbike");
        Vector3 place = bike.Transform.Position;
        // The beam is 0.7 high with its centre at 0.35, so its top is at 0.7, above the 0.5 the
        // bike is then lifted to: it hangs on its body, wheels in the air.
        game.Scene.Wall(place with { Y = 0.35f }, new Vector3(3f, 0.7f, 0.5f), "Beam");
        bike.Transform.Position = place with { Y = 0.5f };
        game.Run(2);
        Assert.False(bike.anyOnGround);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => bike.Transform.Position.Z > place.Z + 4f, atMost: 6);
    }

    /// <summary>He gets up again beside it.</summary>
    [Theory]
    [InlineData(8f, false)]
    [InlineData(17f, true)]
    public void AHardWallThrowsItsRiderOff(float speed, bool isThrown)
    {
        using var game = TestGame.Load("motorbike");
        motorBikeController bike = game.GetIn<motorBikeController>("Motorbike");
        playerController rider = game.Get<playerController>("Game/Players/Player 1/Character");
        game.Scene.Wall(new Vector3(0f, 1.5f, 15f), new Vector3(8f, 3f, 1f), "Wall");
        bike.mainRigidbody!.Velocity = new Vector3(0f, 0f, speed);
        game.Run(2);
        Assert.Equal(isThrown, !rider.driving);
        // The first two seconds cover the crash; these six give a thrown rider time to get up.
        game.Run(6);
        Assert.Equal(ragdollActivator.healthState.alive, rider.Get<ragdollActivator>()!.playerState);
        Assert.InRange(Vector3.Distance(rider.Transform.Position, bike.Transform.Position), 0f, 4f);
    }

    /// <summary>He rolls over and over on the ground, but only the first blow hurts.</summary>
    [Theory]
    [InlineData(22f, false)]
    [InlineData(28f, false)]
    [InlineData(22f, true)]
    [InlineData(28f, true)]
    public void WhoFliesOverAStoneLives(float speed, bool firstPerson)
    {
        using var game = TestGame.Load("motorbike");
        if (firstPerson)
        {
            // The view is switched before he gets on, so the whole ride and fall happen in it.
            game.Tap(KeyCode.V);
            game.Run(0.5);
        }

        motorBikeController bike = game.GetIn<motorBikeController>("Motorbike");
        health rider = game.Get<health>("Game/Players/Player 1/Character");
        // Its top is at 1 m and its far side at Z 15.5, so a rider who ends beyond 16 has gone
        // over it.
        game.Scene.Wall(new Vector3(0f, 0.5f, 15f), new Vector3(8f, 1f, 1f), "Stone");
        bike.mainRigidbody!.Velocity = new Vector3(0f, 0f, speed);
        game.Run(8);
        // Both ends matter: the blow must hurt, yet leave him alive.
        Assert.InRange(rider.healthAmount, 5f, 70f);
        Assert.InRange(rider.Transform.Position.Z, 16f, 35f);
    }

    /// <summary>It turns no further than with the foot brake, and rolls on where it looks.</summary>
    [Fact]
    public void ItsBrakeThrowsNobodyRoundInABend()
    {
        List<float> turns = [];
        // The order counts: turns[0] belongs to S, the foot brake, and turns[1] to Space.
        foreach (KeyCode brake in new[] { KeyCode.S, KeyCode.Space })
        {
            using var game = TestGame.Load("motorbike");
            motorBikeController bike = game.GetIn<motorBikeController>("Motorbike");
            game.Scene.Input.Press(KeyCode.W);
            game.RunUntil(() => bike.currentSpeed > 50f);
            game.Scene.Input.Release(KeyCode.W);
            game.Hold(0.5, KeyCode.D);
            // The direction of travel when braking begins, from which the turn of the bike is
            // measured.
            Vector3 way = bike.mainRigidbody!.Velocity;
            game.Hold(1, KeyCode.D, brake);
            turns.Add(Maths.Angle(way, bike.Transform.Forward));
            // More than 0.9 between two directions of length one keeps the heading within about 26
            // degrees of the travel.
            Assert.True(Vector3.Dot(bike.mainRigidbody.Velocity.Normalized(), bike.Transform.Forward) > 0.9f);
        }

        Assert.InRange(turns[1], 0f, turns[0] + 8f);
    }

    /// <summary>Also in its first picture, which stands still.</summary>
    [Theory]
    [InlineData(30f)]
    [InlineData(60f)]
    public void ALoadedRideIsTheOneThatWasSaved(float speed)
    {
        using var game = TestGame.LoadToSave("motorbike");
        motorBikeController bike = game.GetIn<motorBikeController>("Motorbike");
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => bike.currentSpeed > speed, atMost: 12);
        game.Scene.Input.Press(KeyCode.D);
        game.Run(0.7);
        // Lean and stand are read in mid-bend, with no run between here and the save, so they are
        // the values that get saved.
        float lean = bike.lean.horizontalLean;
        Quaternion stand = game["Motorbike/Model/Body/Stand"].Transform.LocalRotation;
        game.Scene.Input.ReleaseAll();
        game.WaitsForFirstKey = true;
        game.SaveAndLoad();
        // Time stands still until a key is pressed, so these frames cannot let the bike lean in
        // again: the pose has to come from the loading.
        game.Frames(6);
        Assert.Equal(0f, game.Scene.Time.Scale);
        // Bike and stand are looked up anew, because the ones from before belong to the scene that
        // was left.
        Assert.Equal(lean, game.Get<motorBikeController>("Motorbike").lean.horizontalLean, 10f);
        Assert.Equal(1f, Quaternion.Dot(stand, game["Motorbike/Model/Body/Stand"].Transform.LocalRotation), 0.001f);
    }
}
