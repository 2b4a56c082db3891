/*
 * Drives hovercrafts, hoverboards and, for comparison, cars, a motorbike, a ball and a jet through
 * simulated time, and checks how they float, turn, ride rails and treat whoever gets off or is
 * hit. A test loads a room or builds a scene from JSON text and has a game of its own, so none
 * depends on another. The driver gets in through GetIn, or is put into the seat by
 * setDriverExternally. Then keys are pressed, or poses and velocities set directly, and the game
 * runs on before limits are checked. Those limits leave room for physics, so a change of handling
 * shows only once it leaves them.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Vehicles that float over the ground.</summary>
public sealed class HoverTests
{
    /// <summary>Whoever stands on its deck isn't run over by it: he rides along, or slides off on his feet.</summary>
    [Theory]
    [InlineData("hovercraft")]
    [InlineData("car")]
    public void ThereIsRoomOnItsDeckForAFriend(string kind)
    {
        using TestGame game = TestGame.LoadChanged(
            "two-in-a-car", "levels/rooms/two-in-a-car.json", text => text.Replace("\"template\": \"car\"", $"\"template\":  \"{kind}\""));
        playerController friend = game.Get<playerController>("Game/Players/Player 2/Character");
        game.Scene.Input.PlugGamepad(1, "Gamepad");
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(1);
        Transform craft = game["Car"].Transform;
        // The point is given in the craft's own space, so he lands on the deck wherever the craft
        // has settled: 1 m over its origin and 1.2 m ahead of it.
        friend.Transform.Position = craft.ToWorldPoint(new Vector3(0f, 1f, 1.2f));
        game.Run(1);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(3);
        Assert.True(friend.canMove && !friend.isDown);
        Assert.True(game.Get<Rigidbody>("Car").Velocity.Length() > 9f);
        // He started about 1.56 m from the craft's origin. After three seconds of throttle he can
        // only be within 2 m if it has carried him along.
        Assert.InRange(Vector3.Distance(friend.Transform.Position, craft.Position), 0f, 2f);
    }

    /// <summary>Whoever jumps off at full speed falls, but isn't run over by what he left, and finds it again.</summary>
    [Theory]
    [InlineData("hovercraft", "Hovercraft")]
    [InlineData("ball", "Ball")]
    [InlineData("car", "Car")]
    public void WhatIsLeftInABendStopsNearby(string room, string vehicle)
    {
        using var game = TestGame.Load(room);
        Transform left = game.GetIn<vehicleKind>(vehicle).Transform;
        game.Hold(2, KeyCode.W);
        game.Hold(1, KeyCode.W, KeyCode.D);
        SceneObject player = game["Game/Players/Player 1/Character"];
        // Makes sure that the leap happens at speed; from a standstill the checks below would pass
        // without showing anything.
        Assert.True(left.Object.Get<Rigidbody>()!.Velocity.Length() > 6f);
        game.Tap(KeyCode.E);
        game.Run(8);
        Assert.InRange(player.Get<health>()!.healthAmount, 88f, 100f);
        // Less than 1 m would mean that it lies on him, more than 30 m that he would have to
        // search for it.
        Assert.InRange(Vector3.Distance(player.Transform.Position, left.Position), 1f, 30f);
        // Eight seconds without a driver must bring it to rest, also when it was left in the
        // middle of a bend.
        Assert.Equal(0f, left.Object.Get<Rigidbody>()!.Velocity.Length(), 0.3f);
    }

    /// <summary>
    /// Metres in the second after he got out, and whether he is still on his feet: only a fast vehicle throws him off them, and never out
    /// of his own eyes.
    /// </summary>
    [Theory]
    [InlineData("motorbike", "Motorbike", 10f, false, 3f, true)]
    [InlineData("hovercraft", "Hovercraft", 20f, false, 8f, false)]
    [InlineData("hovercraft", "Hovercraft", 20f, true, 8f, true)]
    public void WhoLeapsOffGoesOnForAMoment(string room, string vehicle, float speed, bool isFirstPerson, float way, bool isStanding)
    {
        using var game = TestGame.Load(room);
        if (isFirstPerson)
        {
            // The view is switched while he is still on foot, so the whole ride and the leap
            // happen in first person.
            game.Tap(KeyCode.V);
        }

        Rigidbody left = game.GetIn<vehicleKind>(vehicle).Get<Rigidbody>()!;
        game.Scene.Input.Press(KeyCode.W);
        // The throttle is let go as soon as the speed is reached, so he leaves at hardly more than
        // the speed of the row.
        game.RunUntil(() => left.Velocity.Length() > speed);
        game.Scene.Input.Release(KeyCode.W);
        game.Tap(KeyCode.E);
        playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
        Vector3 start = player.Transform.Position;
        game.Run(1);
        // He goes on along Z, the way he rode. The upper limit is the distance that the wanted
        // speed covers in this one second: from the motorbike, between 3 and 10 m.
        Assert.InRange(player.Transform.Position.Z - start.Z, way, speed);
        Assert.Equal(isStanding, player.canMove);
        // At 20 m/s he must lose between 1 and 15, whether he tumbles or stays on his feet; at 10
        // m/s he must lose nothing.
        Assert.InRange(player.Get<health>()!.healthAmount, speed > 17f ? 85f : 100f, speed > 17f ? 99f : 100f);
        game.Run(1);
        // One who tumbles has to get up first. For one who kept his feet the wait ends at once.
        game.RunUntil(() => player.canMove);
        Assert.Equal(0f, player.Get<Rigidbody>()!.Velocity.Length(), 0.1f);
    }

    /// <summary>What he left brakes by itself, right before him who tumbles on.</summary>
    [Theory]
    [InlineData("hoverboard", 32.5f)]
    [InlineData("hoverboard", 37.5f)]
    [InlineData("hovercraft", 30f)]
    public void WhoLeapsOffPaysForItOnce(string template, float speed)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [600, 1, 600] } },
            { "template": "{{template}}", "name": "Vehicle", "position": [0, 0.5, 0] },
            { "template": "game", "inside": { "Players/Player": { "position": [4, 0, 0] } } }
            """);
        game.Run(1);
        vehicleHUDManager hub = game.Get<vehicleHUDManager>("Vehicle");
        health life = game.Get<health>("Game/Players/Player 1/Character");
        hub.IKDrivingManager!.setDriverExternally(life.Object);
        game.Run(0.5);
        // The speed is forced anew over twenty frames, as the engine or drag would change it. The
        // vertical part is left alone, so that the vehicle goes on floating by itself.
        for (int i = 0; i < 20; i++)
        {
            hub.mainRigidbody!.Velocity = new Vector3(0f, hub.mainRigidbody.Velocity.Y, speed);
            game.Frames(1);
        }

        game.Tap(KeyCode.E);
        // Read right after the tap: the leap has its price at once, between 10 and 40, and not
        // only when he lands.
        float left = life.healthAmount;
        Assert.InRange(left, 60f, 90f);
        game.Run(4);
        // His health of that moment is the lower limit, so neither the ground nor the braking
        // vehicle may take more from him. Healing is allowed.
        Assert.InRange(life.healthAmount, left, 100f);
    }

    /// <summary>At which speed an open seat no longer holds him; and who leaps off as fast lies in sight, and is hurt.</summary>
    [Theory]
    [InlineData("hoverboard", 12f, false)]
    [InlineData("hoverboard", 21f, true)]
    [InlineData("hovercraft", 26f, false)]
    [InlineData("hovercraft", 38f, true)]
    [InlineData("car", 38f, true)]
    [InlineData("jet", 32f, false)]
    public void AWallThrowsWhoRidesTooFastAndHurtsHim(string template, float speed, bool isThrown)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [300, 1, 300] } },
            { "name": "Wall", "position": [0, 5, 30], "solid": { "size": [40, 10, 2] } },
            { "template": "{{template}}", "name": "Vehicle", "position": [0, 0.5, 0] },
            { "template": "game", "inside": { "Players/Player": { "position": [4, 0, 0] } } }
            """);
        game.Run(1);
        vehicleHUDManager hub = game.Get<vehicleHUDManager>("Vehicle");
        SceneObject player = game["Game/Players/Player 1/Character"];
        health life = player.Get<health>()!;
        Rigidbody body = hub.mainRigidbody!;
        // The first round drives into the wall. The second starts 100 m behind the origin, where
        // no wall is near, and serves for the leap at the same speed.
        for (int i = 0; i < 2; i++)
        {
            hub.Transform.SetPose(new Vector3(0f, hub.Transform.Position.Y, i == 0 ? 0f : -100f), Quaternion.Identity);
            hub.IKDrivingManager!.setDriverExternally(player);
            game.Run(0.5);
            // Fills up what the crash took, so that the limits after the leap measure the leap
            // alone.
            life.getHealth(100f);
            do
            {
                // Pushed on every frame until the wall has cut the forward speed to half or less,
                // from 38 to 19 m/s for example. In the second round the condition fails at once,
                // so there is a single push.
                body.Velocity = new Vector3(0f, body.Velocity.Y, speed);
                game.Frames(1);
            }
            while (i == 0 && body.Velocity.Z > speed * 0.5f);

            if (i == 0)
            {
                game.Run(3);
                Assert.Equal(isThrown, !player.Get<playerController>()!.driving);
                // Who is thrown loses between 25 and 85; who is held by his seat must be entirely
                // unhurt.
                Assert.InRange(life.healthAmount, isThrown ? 15f : 100f, isThrown ? 75f : 100f);
                // Above 14 m/s the vehicle itself must take damage, though it may not be
                // destroyed, since the second round needs it. At 12 m/s it may stay whole.
                Assert.InRange(hub.healthAmount, 1f, speed > 14f ? 99f : 100f);
                // Who was thrown must be on his feet again before he is seated anew. For one who
                // still sits there is nothing to wait for.
                game.RunUntil(() => player.Get<playerController>()!.canMove || !isThrown);
            }
        }

        Vector3 place = player.Transform.Position;
        game.Tap(KeyCode.E);
        game.Run(4);
        // Measured from where he sat when he leapt: he must have got clear of the seat, yet not be
        // flung out of sight.
        Assert.InRange(Vector3.Distance(place, player.Transform.Position), 1f, 36f);
        Assert.InRange(life.healthAmount, 50f, speed > 17f ? 99f : 100f);
    }

    /// <summary>He doesn't lie on the bed of the lake for a while first.</summary>
    [Fact]
    public void WhoLeapsIntoDeepWaterSplashesAndStandsInIt()
    {
        using var game = TestGame.Load("the-lake");
        // He is set down two metres beside the craft first, so that he can get in; only then is
        // the craft, with him in it, moved to its run-up.
        game["Game/Players/Player 1/Character"].Transform.Position = game["Hovercraft"].Transform.Position + new Vector3(-2f, 0f, 0f);
        Rigidbody left = game.GetIn<vehicleKind>("Hovercraft").Get<Rigidbody>()!;
        left.Transform.SetPose(new Vector3(0f, 0.4f, -110f), Quaternion.Identity);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => left.Velocity.Length() > 20f);
        game.Scene.Input.Release(KeyCode.W);
        game.Tap(KeyCode.E);
        // The sound stands for the moment he meets the water. It must be heard within a second of
        // the leap, and loudly enough not to be a mere ripple.
        game.RunUntil(() => game.Scene.Audio.Voices.Any(static voice => voice.Clip.Name == "splash" && voice.Volume > 0.2f), atMost: 1);
        playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
        // On land a leap at 20 m/s throws him off his feet, as WhoLeapsOffGoesOnForAMoment
        // expects; in water he must be in control as soon as it splashes.
        Assert.True(player.canMove);
        game.Run(1);
        Assert.Equal(0f, player.Get<Rigidbody>()!.Velocity.Length(), 0.1f);
    }

    /// <summary>Keys steer all or nothing: held in a bend, they don't spin it until it stands.</summary>
    /// <summary>Whoever looks for a place to land would else pass it again and again.</summary>
    [Fact]
    public void AHovercraftTurnsMoreSharplyWhereItIsSlow()
    {
        // The turn at 14 m/s is the measure for the one at 4 m/s. If the fast one came to 30
        // degrees, the slow one would have to come to between 36 and 43.5.
        float fast = Turn(14f);
        Assert.InRange(Turn(4f), fast * 1.2f, fast * 1.45f);

        static float Turn(float speed)
        {
            using var game = TestGame.Load("hovercraft");
            Rigidbody craft = game.GetIn<hoverVehicle>("Hovercraft").mainRigidbody!;
            // Turned by -90 degrees it looks along negative X, so from 75 it has the width of the
            // room before it.
            craft.Transform.SetPose(new Vector3(75f, craft.Transform.Position.Y, -15f), Rotation.Euler(0f, -90f, 0f));
            craft.Velocity = craft.Transform.Forward * speed;
            Vector3 before = craft.Transform.Forward;
            // Only the steering key is held: throttle would bring both runs towards the same speed
            // and blur the difference.
            game.Hold(0.8, KeyCode.D);
            // The sign counts. A turn to the other side would give negative angles, and the limits
            // above would then be the wrong way round and fail.
            return Maths.SignedAngleOnPlane(before, craft.Transform.Forward, Vector3.UnitY);
        }
    }

    /// <summary>
    /// A bend under full throttle may cost a fifth of the speed at most, and the vehicle has to
    /// travel where it points instead of sliding sideways.
    /// </summary>
    [Theory]
    [InlineData("hovercraft", "Hovercraft", 75f)]
    [InlineData("hoverboard", "Hoverboard", 45f)]
    public void ItKeepsItsSpeedInABend(string room, string vehicle, float place)
    {
        using var game = TestGame.Load(room);
        Rigidbody craft = game.GetIn<hoverVehicle>(vehicle).mainRigidbody!;
        craft.Transform.SetPose(new Vector3(place, craft.Transform.Position.Y, -15f), Rotation.Euler(0f, -90f, 0f));
        game.Hold(1.5, KeyCode.W);
        // Taken after the straight run, this velocity is the measure both for the speed kept and
        // for the angle turned.
        Vector3 way = craft.Velocity;
        game.Hold(1.8, KeyCode.W, KeyCode.D);
        Assert.InRange(craft.Velocity.Length(), way.Length() * 0.8f, 30f);
        // It is the direction of travel that must have turned, not just the nose; over 150 degrees
        // in 1.8 s would be a spin.
        Assert.InRange(Maths.SignedAngleOnPlane(way, craft.Velocity, Vector3.UnitY), 45f, 150f);
        // The angle between travel and nose is the drift, and 35 degrees of it are allowed.
        Assert.InRange(Maths.Angle(craft.Velocity, craft.Transform.Forward), 0f, 35f);
    }

    /// <summary>
    /// The board itself floats at about 0.6 m and fits under the beam, so only the body of its
    /// rider can meet it.
    /// </summary>
    [Fact]
    public void ABeamAtTheHeightOfHisHeadStopsARider()
    {
        using var game = TestGame.Load("hoverboard");
        hoverBoardController board = game.GetIn<hoverBoardController>("Hoverboard");
        game.Scene.Wall(new Vector3(0f, 2.1f, 12f), new Vector3(8f, 0.4f, 0.4f), "Beam");
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => board.currentSpeed > 12f);
        // No assert follows, so the test rests on this wait: the speed has to drop from over 12 to
        // under 6 within a second, which letting it roll on would not do.
        game.RunUntil(() => board.currentSpeed < 6f, atMost: 1);
    }

    /// <summary>Flat as they are, a turret aims at something that it can hit, and holds its fire before no rider.</summary>
    [Theory]
    [InlineData("hoverboard", "Hoverboard", turretWeapons.weaponType.laser)]
    [InlineData("hoverboard", "Hoverboard", turretWeapons.weaponType.machineGun)]
    [InlineData("hovercraft", "Hovercraft", turretWeapons.weaponType.laser)]
    public void ATurretHurtsWhatSomebodyRides(string room, string vehicle, turretWeapons.weaponType weapon)
    {
        using var game = TestGame.Load(room);
        vehicleHUDManager ridden = game.GetIn<vehicleKind>(vehicle).Object.Get<vehicleHUDManager>()!;
        // Six metres ahead in the vehicle's own space. The copy is then put at height 0 and turned
        // by 180 degrees, so that it faces the rider.
        Vector3 place = ridden.Transform.ToWorldPoint(new Vector3(0f, 0f, 6f));
        game.Scene.Copy(
            game.Scene.Templates.Find("turret")!, place with { Y = 0f }, ridden.Transform.Rotation * Rotation.Euler(0f, 180f, 0f))
            .Get<AITurret>()!.setWeapon((int)weapon);
        float whole = ridden.healthAmount;
        // More than 5 health must be gone within six seconds. The vehicle is measured, not the
        // rider, as it is what the turret should hit.
        game.RunUntil(() => ridden.healthAmount < whole - 5f, 6);
    }

    /// <summary>
    /// The place is noted while the craft still moves, so the 5 m include the way it needs for
    /// braking.
    /// </summary>
    [Fact]
    public void AHovercraftWaitsWhereItsDriverGotOff()
    {
        using var game = TestGame.Load("hovercraft");
        Transform craft = game.GetIn<hoverCraftController>("Hovercraft").Transform;
        game.Hold(1, KeyCode.W);
        Vector3 place = craft.Position;
        game.Tap(KeyCode.E);
        game.Run(4);
        Assert.InRange(Vector3.Distance(place, craft.Position), 0f, 5f);
    }

    /// <summary>Its air stirs the pond below, as long as its engine runs.</summary>
    [Fact]
    public void RingsSpreadBelowAHovercraftOnWater()
    {
        using var game = TestGame.Load("hovercraft");
        hoverCraftController craft = game.GetIn<hoverCraftController>("Hovercraft");
        // The water object's own position is taken as its surface, and the craft starts 0.35 m
        // over it, about as high as it floats with a running engine.
        craft.Transform.Position = game["Water"].Transform.Position + new Vector3(0f, 0.35f, 0f);
        game.Run(4);
        // Single fails unless exactly one set of marks lies on water, so the test would also
        // notice if the rings were drawn twice.
        Marks rings = game.Scene.Rendering.RendererSpan.ToArray().OfType<Marks>().Single(static marks => marks.LiesOnWater);
        // The upper limit matters as well: rings have to fade while new ones come, otherwise their
        // number would grow for as long as the engine runs.
        Assert.InRange(rings.Count, 10, 60);
        Assert.InRange(Vector3.Distance(rings.All[^1].PositionInWorld, craft.Transform.Position), 0f, 3f);
        // The engine has been running since he got in, so this call turns it off. Four seconds
        // later the last rings must have faded too.
        craft.inputSetTurnOnState();
        game.Run(4);
        Assert.Equal(0, rings.Count);
    }

    /// <summary>It lies still, so it can't wait for a speed of its own.</summary>
    [Fact]
    public void AMineBurstsAtTheTouchOfAHovercraft()
    {
        using var game = TestGame.Load("hovercraft");
        SceneObject mine = game.Scene.Copy(game.Scene.Templates.Find("mine")!, new Vector3(0f, 1.2f, 14f), Quaternion.Identity);
        hoverCraftController craft = game.GetIn<hoverCraftController>("Hovercraft");
        float whole = applyDamage.getCurrentHealthAmount(craft.Object);
        // A second of waiting shows that the mine doesn't go off by itself or by the craft being
        // near; only the drive into it may do that.
        game.Run(1);
        Assert.False(mine.Get<explosiveBarrel>()!.exploded);
        game.Hold(3, KeyCode.W);
        Assert.True(mine.Get<explosiveBarrel>()!.exploded);
        // The burst must cost at least 40, but one mine may not destroy a craft that was whole.
        Assert.InRange(applyDamage.getCurrentHealthAmount(craft.Object), 1f, whole - 40f);
    }

    /// <summary>The parts that fly from under the seat don't carry its driver into the sky.</summary>
    [Fact]
    public void WhoIsThrownOutOfABurstingHovercraftComesDownAgain()
    {
        using var game = TestGame.Load("hovercraft");
        game.GetIn<hoverCraftController>("Hovercraft");
        // Has to be set before the craft is destroyed, since the destruction decides what becomes
        // of the driver.
        game.Get<IKDrivingSystem>("Hovercraft/Seats").ejectPlayerWhenDestroyed = true;
        game.Hold(2, KeyCode.W);
        game.Get<vehicleHUDManager>("Hovercraft").destroyVehicle();
        game.Run(0.4);
        // The wreck must not go on blowing dust as if its engine were running.
        Assert.Equal(0f, game.Get<ParticleSystem>("Hovercraft/Dust/Front").Emission);
        SceneObject player = game["Game/Players/Player 1/Character"];
        Assert.False(applyDamage.checkIfDead(player));
        // Checked 0.4 s after the burst, while he is in the air: he must have left the ground, but
        // not be higher than 9 m.
        Assert.InRange(player.Transform.Position.Y, 0.5f, 9f);
    }

    /// <summary>
    /// Goes through the states of one craft in order: parked and tilted, inside a trigger, driven,
    /// steered, and out of fuel. Later steps build on the earlier ones, as the height at rest is
    /// compared again after the zone appears.
    /// </summary>
    [Fact]
    public void AHovercraftRestsLevelWithoutADriverAndFollowsItsLevers()
    {
        using var game = TestGame.Load("hovercraft");
        hoverCraftController craft = game.Get<hoverCraftController>("Hovercraft");
        craft.Transform.Rotation = Rotation.Euler(15f, 0f, 20f);
        game.Run(4);
        // An upward part of 0.999 means a lean of about 2.6 degrees at most, down from the 15 and
        // 20 it was given.
        Assert.Equal(1f, craft.Transform.Up.Y, 0.001f);
        float height = craft.Transform.Position.Y;

        // Its belly begins 0.14 m over its foot: there is hardly a gap below it.
        Assert.InRange(height, -0.14f, -0.1f);

        // The zones that levels are full of are no ground.
        SceneObject zone = game.Scene.Create("Zone");
        // The zone lies right round the craft. If the search for ground counted triggers, the
        // craft would now rise or sink by more than the 2 cm allowed below.
        zone.Transform.Position = craft.Transform.Position;
        BoxCollider space = zone.Add<BoxCollider>();
        (space.Size, space.IsTrigger) = (new Vector3(12f, 0.6f, 12f), true);
        game.Run(1);
        Assert.Equal(height, craft.Transform.Position.Y, 0.02f);

        game.GetIn<hoverCraftController>("Hovercraft");
        game.Hold(2, KeyCode.W);
        Assert.InRange(craft.currentSpeed, 8f, 25f);
        // With a running engine it must lift off from its rest, which was below -0.1 m.
        Assert.InRange(craft.Transform.Position.Y, 0.1f, 0.5f);
        Assert.True(Maths.AngleDifference(0f, craft.otherCarParts.leftHandLebar!.LocalEulerAngles.X) > 10f);
        game.Hold(1, KeyCode.W, KeyCode.D);
        Assert.True(Maths.Angle(Vector3.UnitZ, craft.Transform.Forward) > 15f);
        Assert.True(craft.otherCarParts.heavyExhaust[0].IsPlaying);

        vehicleHUDManager hub = game.Get<vehicleHUDManager>("Hovercraft");
        // Fuel only counts with this switch on, so it is set before the tank is emptied. A million
        // is simply more than the tank can hold.
        hub.vehicleUseFuel = true;
        hub.removeFuel(1e6f);
        game.Hold(0.5, KeyCode.W);
        // Throttle alone must not keep an empty craft going, and the exhaust has to stop together
        // with the engine.
        Assert.False(craft.isTurnedOn);
        Assert.False(craft.otherCarParts.heavyExhaust[0].IsPlaying);
    }

    /// <summary>
    /// Covers both how high the board floats without a rider and how it gets back on its belly.
    /// </summary>
    [Fact]
    public void AHoverboardFloatsAtItsHeightAndTurnsOverFromItsBack()
    {
        using var game = TestGame.Load("hoverboard");
        hoverBoardController board = game.Get<hoverBoardController>("Hoverboard");
        game.Run(3);
        Assert.Equal(0.6f, board.Transform.Position.Y, 0.03f);
        board.Transform.SetPose(new Vector3(5f, 0.3f, 0f), Rotation.Euler(0f, 0f, 180f));
        // It has to lie there for a moment: after 1.5 s it is still upside down, and after 3.5 s
        // it must be within about 18 degrees of upright.
        game.Run(1.5);
        Assert.True(board.Transform.Up.Y < 0f);
        game.Run(2);
        Assert.True(board.Transform.Up.Y > 0.95f);
    }

    /// <summary>
    /// From the first point to the last it takes about three seconds, half of that with throttle, and who jumps leaves early.
    /// </summary>
    [Theory]
    [InlineData(false, 2.4f, 3.6f)]
    [InlineData(true, 1.4f, 2.2f)]
    public void ABoardRidesOnARail(bool withThrottle, float least, float most)
    {
        using var game = TestGame.Load("hoverboard");
        hoverBoardController board = game.GetIn<hoverBoardController>("Hoverboard");
        hoverBoardWayPoints rail = game.Get<hoverBoardWayPoints>("Rail");
        // Beginning 1.2 m before the rail at 8 m/s, the board reaches it in about 0.15 s, far
        // within the second it is given.
        board.Transform.Position = rail.Transform.Position - new Vector3(0f, 0f, 1.2f);
        board.mainRigidbody!.Velocity = new Vector3(0f, 0f, 8f);
        game.RunUntil(() => rail.inside, atMost: 1);
        // The clock starts when the rail takes hold, so the approach doesn't count as part of the
        // ride.
        double start = game.Scene.Time.Now;
        if (withThrottle)
        {
            game.Scene.Input.Press(KeyCode.W);
        }

        game.RunUntil(() => !rail.inside, atMost: 5);
        Assert.InRange(game.Scene.Time.Since(start), least, most);
        // It must have left at the end of the rail, about 32 m along, and not have dropped off on
        // the way.
        Assert.InRange(board.Transform.Position.Z - rail.Transform.Position.Z, 31.5f, 33f);
        // Two frames later the board moves by its own physics again, and must have kept at least
        // 10 m/s of the ride.
        game.Frames(2);
        Assert.InRange(board.mainRigidbody.Velocity.Z, 10f, 30f);
    }

    /// <summary>By the map, or by a pad.</summary>
    [Fact]
    public void ABoardThatIsBroughtElsewhereLeavesItsRail()
    {
        using var game = TestGame.Load("hoverboard");
        hoverBoardController board = game.GetIn<hoverBoardController>("Hoverboard");
        hoverBoardWayPoints rail = game.Get<hoverBoardWayPoints>("Rail");
        board.Transform.Position = rail.Transform.Position - new Vector3(0f, 0f, 1.2f);
        board.mainRigidbody!.Velocity = new Vector3(0f, 0f, 8f);
        // Brought away only once the rail really holds it, as the test is about letting go.
        game.RunUntil(() => rail.inside, atMost: 1);
        // About 17 m off to the side and back, far enough that no ride on the rail could end there
        // by chance.
        Vector3 station = rail.Transform.Position + new Vector3(-12f, 0f, -12f);
        game.Scene.Create("Station").Add<quickTravelStationSystem>(one => one.Transform.Position = station)
            .bring(board.Get<vehicleHUDManager>()!.getCurrentDriver()!.Get<playerController>()!);
        game.Run(0.5);
        Assert.False(rail.inside);
        // The driver is the one who is brought, yet the board has to arrive with him.
        Assert.InRange(Vector3.Distance(station, board.Transform.Position), 0f, 3f);
    }

    /// <summary>Its rail hangs below the ceiling on which it lives.</summary>
    [Fact]
    public void ARailLeavesABoardOnItsCeiling()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -8] } } },
            { "name": "Ceiling", "position": [0, 10.5, 20], "solid": { "size": [20, 1, 90] } },
            { "template": "hoverboard", "position": [0, 9.4, 0], "rotation": [0, 0, 180], "vehicleGravityControl": { "startWithNewGravity": true, "useVehicleRotation": true } },
            { "name": "Rail", "position": [0, 9.3, 6], "hoverBoardWayPoints": { "movementSpeed": 10 }, "children": [{ "name": "1" }, { "name": "2", "position": [0, 0, 10] }] },
            """);
        game.Run(1);
        Transform board = game["Hoverboard"].Transform;
        // The underside of the ceiling is at 10 m, so the board started 0.6 m below it. Under 9 m
        // it would be falling to the floor.
        Assert.InRange(board.Position.Y, 9f, 10f);
        game.Get<IKDrivingSystem>("Hoverboard/Seats").setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.Run(0.5);
        hoverBoardWayPoints rail = game.Get<hoverBoardWayPoints>("Rail");
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => rail.inside, 4);
        // Without throttle the rail alone moves the board on, at the speed of 10 that the scene
        // gives it.
        game.Scene.Input.Release(KeyCode.W);
        game.RunUntil(() => !rail.inside, 4);
        game.Run(2);
        // Two seconds after the end of the rail it must still hang there, with its up pointing
        // down. Had the ride brought back ordinary gravity, it would lie on the floor by now.
        Assert.InRange(board.Position.Y, 9f, 10f);
        Assert.InRange(Maths.Angle(board.Up, -Vector3.UnitY), 0f, 10f);
    }

    /// <summary>
    /// A rail holds on to its rider in two ways, by its own state and by making the body kinematic.
    /// Both must end when he jumps, and the state also when the board ceases to exist.
    /// </summary>
    [Fact]
    public void ARailLetsGoOfWhoeverJumpsOrIsGone()
    {
        using var game = TestGame.Load("hoverboard");
        hoverBoardController board = game.GetIn<hoverBoardController>("Hoverboard");
        hoverBoardWayPoints rail = game.Get<hoverBoardWayPoints>("Rail");
        ride();
        game.Tap(KeyCode.C);
        game.Run(0.2);
        // A body that stayed kinematic would no longer answer to forces, and the board would hang
        // in the air.
        Assert.False(rail.inside || board.mainRigidbody!.IsKinematic);
        Assert.True(board.mainRigidbody.Velocity.Y > 2f);
        game.Run(0.5);
        ride();
        // Destroyed in the middle of a ride, the board can't report that it leaves; the rail has
        // to notice within two frames.
        board.Object.DestroyNow();
        game.Frames(2);
        Assert.False(rail.inside);

        // Brings the board onto the rail from the start and lets it ride for half a second. Called
        // twice, so it sets pose and velocity anew, whatever the jump has left.
        void ride()
        {
            board.Transform.SetPose(rail.Transform.Position - new Vector3(0f, 0f, 1.2f), Quaternion.Identity);
            board.mainRigidbody!.Velocity = new Vector3(0f, 0f, 8f);
            game.RunUntil(() => rail.inside, atMost: 1);
            game.Run(0.5);
        }
    }

    /// <summary>Right before a point he flies into the next piece of it.</summary>
    [Fact]
    public void WhoJumpsOffARailIsNotCaughtAgain()
    {
        using var game = TestGame.Load("training-ground");
        game["Board"].SetActive(true);
        game.Run(0.5);
        hoverBoardController board = game.Get<hoverBoardController>("Board/Hoverboard");
        game.Get<IKDrivingSystem>("Board/Hoverboard/Seats").setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.Run(1);
        hoverBoardWayPoints rail = game.Get<hoverBoardWayPoints>("Board/Rail");
        // Keeps the distance from the first point at which each failed jump began, so that a
        // failure names the bad places instead of stopping at the first.
        List<float> caught = [];
        Vector3 first = rail.wayPoints[0].wayPoint!.Position, way = (rail.wayPoints[1].wayPoint!.Position - first).Normalized();
        // Tries up to 24 moments to jump, after 4, 8 and so on to 96 frames on the rail, because
        // only those shortly before a point are critical.
        for (int frames = 4; frames < 100; frames += 4)
        {
            board.Transform.SetPose(first - way, Rotation.Look(way));
            board.mainRigidbody!.Velocity = way * 8f;
            game.RunUntil(() => rail.inside, atMost: 1);
            game.Frames(frames);
            // The ride was over before the jump. Longer rides would end just the same, so the
            // search stops here.
            if (!rail.inside)
            {
                break;
            }

            float place = Vector3.Distance(board.Transform.Position, first);
            game.Tap(KeyCode.C);
            // For 35 frames after the jump the rail may not take him again; one catch is enough to
            // note the place.
            for (int i = 0; i < 35; i++)
            {
                game.Frames(1);
                if (rail.inside)
                {
                    caught.Add(place);
                    break;
                }
            }

            // Lets the board come down and the rail forget him before the next attempt starts from
            // the same spot.
            game.Run(2);
        }

        Assert.Empty(caught);
    }

    /// <summary>
    /// At the end of the long road, and wherever else a lake lies. Whatever steep shore it plunged from, it comes up again, and lies in the
    /// water like a boat until somebody starts it.
    /// </summary>
    [Theory]
    [InlineData(1f)]
    [InlineData(-1f)]
    public void ItFloatsOnTheLakeOfTheLongRoad(float height)
    {
        using var game = TestGame.Load("long-road");
        Transform craft = game["Hovercraft"].Transform;
        // One row drops it from a metre up, the other starts it a metre deep, and both must end at
        // the same height.
        craft.Position = new Vector3(0f, height, 372f);
        game.Run(4);
        float afloat = craft.Position.Y;
        Assert.InRange(afloat, -0.4f, 0f);
        // Started without a driver: the engine alone must raise it at least 0.1 m above where it
        // lay afloat.
        game.Get<hoverCraftController>("Hovercraft").setTurnOnState();
        game.Run(4);
        Assert.InRange(craft.Position.Y, afloat + 0.1f, 0.3f);
    }

    /// <summary>Whoever drives against the far end rides it the other way, and isn't thrown back.</summary>
    [Fact]
    public void ARailCanBeRiddenFromItsFarEnd()
    {
        using var game = TestGame.Load("hoverboard");
        hoverBoardController board = game.GetIn<hoverBoardController>("Hoverboard");
        hoverBoardWayPoints rail = game.Get<hoverBoardWayPoints>("Rail");
        // Beyond the far end and turned round, so that it meets the last point first and rides
        // towards smaller Z.
        board.Transform.SetPose(new Vector3(0f, 0.6f, 62f), Rotation.Euler(0f, 180f, 0f));
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => rail.inside, 3);
        float last = board.Transform.Position.Z;
        while (board.Transform.Position.Z > 10f)
        {
            game.Frames(1);
            // Z has to shrink with every frame. A standstill fails as well, so a board that gets
            // stuck doesn't leave the loop running.
            Assert.True(board.Transform.Position.Z < last, $"thrown back at {last}");
            last = board.Transform.Position.Z;
        }

        // By 10 m it must have left at the near end and be driving on freely.
        Assert.False(rail.inside);
    }

    /// <summary>Nothing of them touches it; a car shows how far the ground takes one along.</summary>
    [Theory]
    [InlineData("hoverboard", false)]
    [InlineData("hoverboard", true)]
    [InlineData("hovercraft", false)]
    [InlineData("hovercraft", true)]
    [InlineData("car", false)]
    public void AFerryTakesItAlongAndWhoGetsOffStandsThere(string room, bool isDriven)
    {
        using var game = TestGame.Load(room);
        game.Run(0.5);
        // Thirty metres up, nothing but the ferry can carry the vehicle. The deck is 1 m thick, so
        // its top is at 30.5 m and the vehicle begins 0.7 m above that.
        SceneObject player = game["Game/Players/Player 1/Character"], ferry = game.Scene.Create("Ferry", new Vector3(0f, 30f, 0f));
        ferry.Add<BoxCollider>(static deck => deck.Size = new Vector3(20f, 1f, 20f));
        ferry.Add<Shuttle>(static shuttle => (shuttle.Way, shuttle.Seconds, shuttle.Rest) = (new Vector3(30f, 0f, 0f), 4f, 0.5f));
        vehicleHUDManager vehicle = game.Scene.Find<vehicleHUDManager>()!;
        vehicle.Transform.Position = ferry.Transform.Position + new Vector3(0f, 1.2f, 0f);
        if (isDriven)
        {
            vehicle.getIKDrivingSystem()!.setDriverExternally(player);
        }

        game.Run(1);
        // The offset from the ferry, taken after a second of settling, is what must stay the same
        // while both travel.
        Vector3 place = vehicle.Transform.Position - ferry.Transform.Position;
        for (int i = 0; i < 400; i++)
        {
            game.Frames(1);
            // Checked in each of the 400 frames, so that slipping off and coming back, as when the
            // ferry turns, is found too.
            Assert.InRange(Vector3.Distance(place, vehicle.Transform.Position - ferry.Transform.Position), 0f, 0.6f);
        }

        if (isDriven)
        {
            // In the middle of its way it is fast.
            game.RunUntil(() => MathF.Abs(ferry.Transform.Position.X - 15f) < 1f);
            game.Tap(KeyCode.E);
            game.Run(0.1);
            // Taken relative to the moving deck. Were he not carried, he would fall behind by
            // metres in the following second; 0.3 m is allowed.
            Vector3 stand = player.Transform.Position - ferry.Transform.Position;
            game.Run(1);
            Assert.InRange(Vector3.Distance(stand, player.Transform.Position - ferry.Transform.Position), 0f, 0.3f);
        }
    }

    /// <summary>
    /// Whether or not somebody sits in it, it must not creep downhill. Vehicle and slope have the
    /// same 14 degrees, so it begins level with the ground.
    /// </summary>
    [Theory]
    [InlineData("hovercraft", true)]
    [InlineData("hovercraft", false)]
    [InlineData("hoverboard", false)]
    public void OnASlopeItStandsStill(string template, bool isDriven)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "name": "Slope", "position": [0, -0.5, 0], "rotation": [14, 0, 0], "solid": { "size": [80, 1, 80], "material": "concrete" } },
            { "template": "{{template}}", "name": "It", "position": [0, 0.2, 0], "rotation": [14, 0, 0] },
            { "template": "game", "inside": { "Players/Player": { "position": [-3, 0.1, 0] } } }
            """);
        game.Run(0.5);
        if (isDriven)
        {
            game.Get<IKDrivingSystem>("It/Seats").setDriverExternally(game["Game/Players/Player 1/Character"]);
        }

        game.Run(4);
        // The first four seconds are for settling and don't count. Without a hold, ordinary
        // gravity would pull it down this slope by some 76 m in the next eight; 0.1 m is allowed.
        Vector3 place = game["It"].Transform.Position;
        game.Run(8);
        Assert.InRange(Vector3.Distance(place, game["It"].Transform.Position), 0f, 0.1f);
    }
}
