/*
 * Plays a room with several carts and walls, and checks who sits where, where he comes out, and
 * what the camera shows meanwhile. Nearly all tests follow one path: getIn puts the player behind
 * a cart and presses E, something happens to him or the cart, and standsInControl checks that he
 * can walk and look again. Some call setDriverExternally or manualStartOrStopVehicle instead, when
 * he is to get in from far off or without a key. A few build another game in a local variable that
 * hides the shared field, so their checks concern that one.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Getting on a vehicle and off again, and whatever may happen meanwhile.</summary>
public sealed class GettingInTests : IDisposable
{
    private const string PlayerPath = "Game/Players/Player 1/Character";

    private readonly TestGame game = TestGame.Load("getting-in");
    private readonly SceneObject player;
    private readonly playerController character;

    /// <summary>
    /// The player is looked up before the first frames run; these let him settle on the ground
    /// before a test moves him.
    /// </summary>
    public GettingInTests()
    {
        player = game[PlayerPath];
        character = game.Get<playerController>(PlayerPath);
        game.Run(0.3);
    }

    public void Dispose() => game.Dispose();

    /// <summary>Hands on the wheel, feet before the seat; then on the ground beside the cart, on the preferred side.</summary>
    [Fact]
    public void ThePlayerSitsAndStandsAgainBesideTheCart()
    {
        getIn("Cart");
        Animator body = game.Get<Animator>(PlayerPath);
        // The player's own position has to be the seat's almost exactly, while hands and feet are
        // reached by bending limbs and get 10 cm.
        Assert.True(Vector3.Distance(player.Transform.Position, game["Cart/Seats/Driver"].Transform.Position) < 0.01f);
        Assert.InRange(Vector3.Distance(
            body.Bone(HumanBone.LeftHand)!.Position, game["Cart/Seats/Steering Wheel/Left Hand"].Transform.Position), 0f, 0.1f);
        Assert.InRange(Vector3.Distance(body.Bone(HumanBone.RightFoot)!.Position, game["Cart/Seats/Right Pedal"].Transform.Position),
            0f, 0.1f);

        game.Tap(KeyCode.E);
        game.Run(1);
        // This is a place in the world and not one relative to the cart, so moving the cart in the
        // room means changing the range.
        Assert.InRange(player.Transform.Position.X, -2f, -1.2f);
        standsInControl();

        // Other things are in his reach again, too.
        getIn("Cart at the wall");
    }

    /// <summary>Though he is put on his seat, and beside the cart again.</summary>
    [Fact]
    public void ThePictureGlidesToTheWheelAndBack()
    {
        Transform eye = character.getPlayerCameraManager()!.mainCamera!.Transform;
        player.Transform.Position = game["Cart"].Transform.Position + new Vector3(-1.6f, 0f, 0f);
        game.Run(1);
        // The first round gets him in, and the second gets him out.
        for (int i = 0; i < 2; i++)
        {
            game.Scene.Input.Press(KeyCode.E);
            for (int frame = 0; frame < 60; frame++)
            {
                Vector3 before = eye.Position;
                game.Frames(1);
                // A cut would show as one large step, so each frame's step is measured rather than
                // the whole way. The key is let go after the first frame; releasing it again later
                // changes nothing.
                Assert.InRange(Vector3.Distance(before, eye.Position), 0f, 0.5f);
                game.Scene.Input.Release(KeyCode.E);
            }

            Assert.Equal(i == 0, character.driving);
        }
    }

    /// <summary>A loaded game does that: the vehicle is out of the picture until the camera has followed him there.</summary>
    [Fact]
    public void WhoeverIsPutAtAWheelFarBehindHimIsNotAskedToGetIn()
    {
        // From 30 m away no key would reach the cart, so the seat is given to him by a call.
        player.Transform.Position = new(0f, 0f, 30f);
        game.Run(0.5);
        game.Get<IKDrivingSystem>("Cart/Seats").setDriverExternally(player);
        game.Run(0.1);

        // The picture doesn't fly there through the whole level.
        Vector3 eye = character.getPlayerCameraManager()!.mainCamera!.Transform.Position;
        // After only 0.1 s the eye is within 10 m of the cart, which a glide over 30 m wouldn't
        // have managed.
        Assert.InRange(Vector3.Distance(eye, game["Cart"].Transform.Position), 0f, 10f);
        game.Run(1);
        Assert.True(character.driving);
        Assert.False(game["Game/Players/Player 1/HUD/Use Prompt"].IsActive);

        game.Tap(KeyCode.E);
        game.Run(1);
        standsInControl();
    }

    /// <summary>The next press of the use key gets him in again, whatever he had open when he died.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoDiedAtTheWheelGetsInAgain(bool hasConsole)
    {
        getIn("Cart");
        if (hasConsole)
        {
            // The console is opened from the seat and must be open when he dies, or the second
            // case would be the same as the first.
            game.Scene.Find<consoleMode>()!.inputActivateConsoleMode();
            game.Run(0.3);
            Assert.True(game.Scene.Find<consoleMode>()!.consoleOpened);
        }

        ragdollActivator body = game.Get<ragdollActivator>(PlayerPath);
        // A short time on the ground keeps the test quick.
        body.timeToGetUp = 0.1f;
        body.die(player.Transform.Position);
        game.Run(0.5);
        body.getUp();
        // Both must hold before he can use anything: he no longer counts as down, and his body has
        // gone from ragdoll back to animation.
        game.RunUntil(() => !character.isDown && body.currentState == ragdollActivator.ragdollState.animated);
        getIn("Cart");
    }

    /// <summary>He slides to his seat and back; a cut from one to the other looks like a fault.</summary>
    [Fact]
    public void HisFigureIsOnItsWayForAMoment()
    {
        Transform figure = character.characterMeshGameObject!.Transform;
        // One frame is enough to seat him but not to bring his figure there, so the distance
        // between the two is still large.
        getIn("Cart", frames: 1);
        Assert.True(WayLeft() > 1f);
        game.Run(0.8);
        Assert.Equal(0f, WayLeft(), 0.01f);
        game.Tap(KeyCode.E);
        Assert.True(WayLeft() > 1f);
        game.Run(0.8);
        Assert.Equal(0f, WayLeft(), 0.01f);

        // The player himself is moved at once and his figure follows, so this distance is what the
        // figure still has to go.
        float WayLeft() => Vector3.Distance(figure.Position, player.Transform.Position);
    }

    [Fact]
    public void WhoWasThrownOutCannotWalkThroughTheCart()
    {
        getIn("Cart");
        game.Get<vehicleHUDManager>("Cart").ejectFromVehicle();
        // He needs this time to come down and get up before he is placed anew.
        game.Run(3);
        // He starts 2.8 m behind the cart and walks towards it for 3 seconds, long enough to pass
        // through it if the two didn't collide. He has to be stopped at least half a metre before
        // its middle.
        player.Transform.Position = game["Cart"].Transform.Position + new Vector3(0f, 0f, -2.8f);
        game.Hold(3, KeyCode.W);
        Assert.True(player.Transform.Position.Z < game["Cart"].Transform.Position.Z - 0.5f);
    }

    /// <summary>An event takes him from one into the other, also in full flight.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(25f)]
    public void WhoIsPutIntoAnotherCartSitsInThatOneOnly(float speed)
    {
        getIn("Cart");
        // At 25 m/s an ordinary exit would throw him to the ground; being taken over into another
        // cart must not.
        game.Get<Rigidbody>("Cart").Velocity = new Vector3(0f, 0f, speed);
        vehicleHUDManager other = game.Get<vehicleHUDManager>("Cart at the wall");
        // He isn't taken out of the first cart beforehand, so this call has to end that ride as
        // well.
        other.manualStartOrStopVehicle(true, player);
        game.Run(1);
        Assert.False(game.Get<vehicleHUDManager>("Cart").passengersOnVehicle);
        Assert.Equal(other.Object, character.getCurrentVehicle());
        Assert.True(Vector3.Distance(player.Transform.Position, game["Cart at the wall/Seats/Driver"].Transform.Position) < 0.01f);
        Assert.False(character.isDown);
        game.Tap(KeyCode.E);
        game.Run(1);
        standsInControl();
    }

    /// <summary>Ahead with the cart, or on where the player looked.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheViewTurnsAheadUnlessTheSeatsLeaveIt(bool turns)
    {
        IKDrivingSystem seats = game.Get<IKDrivingSystem>("Cart/Seats");
        (seats.resetCameraRotationWhenGetOn, seats.resetCameraRotationWhenGetOff) = (turns, turns);
        Transform eye = game.Scene.Rendering.MainCamera!.Transform;
        // A view 120° aside makes it plain whether it was turned or left alone.
        game["Game/Players/Player 1/Camera Rig"].Transform.Rotation = Rotation.Euler(0f, 120f, 0f);
        seats.setDriverExternally(player);
        game.Run(1);
        Vector3 ahead = game["Cart"].Transform.Forward, aside = Rotation.Euler(0f, 120f, 0f).Rotate(Vector3.UnitZ);
        // The view may look down at him, so only its level direction is compared, with 15° to
        // spare.
        Assert.InRange(Maths.Angle(eye.Forward with { Y = 0f }, turns ? ahead : aside), 0f, 15f);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.InRange(Maths.Angle(eye.Forward with { Y = 0f }, turns ? ahead : aside), 0f, 15f);
    }

    /// <summary>Also a wall that only bodies feel, as at the end of the world.</summary>
    [Theory]
    [InlineData("Default")]
    [InlineData("Ignore Rays")]
    public void AWallAtTheDoorMeansTheOtherSide(string layer)
    {
        // The same wall has to block the door on either layer, though rays pass through one of
        // them.
        game["Wall"].SetLayer(layer);
        getIn("Cart at the wall");
        game.Tap(KeyCode.E);
        game.Run(1);
        // The wall stands on the side of lower X, so he must come out on the higher one.
        Assert.InRange(player.Transform.Position.X, -6.9f, -6f);
        standsInControl();
    }

    /// <summary>The cart is near enough, but in another room.</summary>
    [Fact]
    public void NobodyGetsInThroughAWall()
    {
        player.Transform.Position = new Vector3(-9.9f, 0f, 0f);
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.False(character.driving);

        // Without the wall the same press from the same spot works, which shows that the wall kept
        // him out before and not the distance.
        game["Wall"].DestroyNow();
        game.Frames(2);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.True(character.driving);
    }

    /// <summary>The way to the door's side may be free, and yet nobody fits there.</summary>
    [Theory]
    [InlineData(0.2f)]
    [InlineData(0.35f)]
    [InlineData(0.5f)]
    public void NobodyGetsOffIntoAWall(float gap)
    {
        // Nor is there room on the other side, so that only the gap counts.
        game["Wall"].Transform.Position -= new Vector3(gap, 0f, 0f);
        // This wall is 0.3 m thick about X = -6.8, so it fills -6.95 to -6.65, where he would
        // otherwise get off on the free side.
        game.Scene.Create("Other wall", new Vector3(-6.8f, 1.2f, 0f))
            .Add<BoxCollider>(static box => box.Size = new Vector3(0.3f, 2.4f, 8f));
        getIn("Cart at the wall");
        game.Tap(KeyCode.E);
        // He is watched in each frame, since he might be in the wall for a moment and be pushed
        // out again.
        for (int frame = 0; frame < 50; frame++)
        {
            game.Frames(1);
            List<Collider> touched = [];
            Vector3 feet = player.Transform.Position;
            // The capsule runs from 0.18 m to 1.72 m above his feet with a radius of 0.22 m: about
            // a standing body, but clear of the floor.
            game.Scene.Physics.OverlapCapsule(feet + (Vector3.UnitY * 0.4f), feet + (Vector3.UnitY * 1.5f), 0.22f, touched);
            // Staying in the seat is a good result too. Only the wall by that name counts, not the
            // one added on the other side.
            Assert.True(character.driving || !touched.Exists(static part => part.Name == "Wall"), $"He stands in the wall at {feet}.");
        }
    }

    /// <summary>It moves, unlike other walls, and cameras see through it.</summary>
    [Theory]
    [InlineData(0f, 0)]
    [InlineData(-0.3f, 0)]
    [InlineData(0.3f, 180)]
    [InlineData(0f, 90)]
    public void NobodyGetsOffThroughTheGlassOfALift(float aside, int turn)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] } } },
            { "template": "lift", "position": [0, 0.05, 5] }, { "template": "motorbike", "position": [{{aside}}, 0.1, 5], "rotation": {{turn}} },
            """);
        game.Run(1);
        SceneObject player = game["Game/Players/Player 1/Character"];
        // He starts 11 m from the lift, so he is put on the motorbike without walking there.
        game.Get<IKDrivingSystem>("Motorbike/Seats").setDriverExternally(player);
        game.Run(1);
        game.Tap(KeyCode.E);
        game.Run(1);
        // The lift stands at Z = 5, so this leaves his place relative to its middle. At (0.8, 0,
        // 5.3) the larger of 0.8 and 0.3 would be within the limit of 1 m.
        Vector3 place = player.Transform.Position - new Vector3(0f, 0f, 5f);
        Assert.False(player.Get<playerController>()!.driving);
        Assert.True(MathF.Max(MathF.Abs(place.X), MathF.Abs(place.Z)) < 1f, $"He stands at {place} of its middle.");
    }

    /// <summary>The car's surroundings don't change his view, and a blast beside him throws him.</summary>
    [Fact]
    public void WhoSteersFromAfarIsNotInHisCar()
    {
        using var game = TestGame.Load("car");
        game.Run(0.5);
        playerController player = game.Get<playerController>(PlayerPath);
        IKDrivingSystem seats = game.Get<IKDrivingSystem>("Car/Seats");
        // Nobody counts as visitor while the car is empty, which gives the later answers something
        // to be compared with.
        Assert.Null(zoneVisitor.find(game["Car"]));
        seats.canBeDrivenRemotely = true;
        seats.setDriverExternally(player.Object);
        game.Run(0.5);
        Assert.True(player.drivingRemotely);
        Assert.Null(zoneVisitor.find(game["Car"]));
        // The push is meant for his body on foot, and it has to end the remote driving as well.
        applyDamage.pushCharacter(player.Object, new Vector3(3f, 2f, 0f));
        game.Run(0.3);
        Assert.True(player.isDown);
        Assert.False(player.driving);
        game.RunUntil(() => !player.isDown, atMost: 10);
        // The same call with the setting off really seats him, and now the car does lead to him.
        // So the earlier null came from steering it from afar.
        seats.canBeDrivenRemotely = false;
        seats.setDriverExternally(player.Object);
        game.Run(0.5);
        Assert.Equal(player, zoneVisitor.find(game["Car"]));
    }

    /// <summary>Whoever got in on the side of a small planet doesn't lean when he gets off at home.</summary>
    [Fact]
    public void WhoeverGetsOffStandsAsHisVehicleDoes()
    {
        getIn("Cart");
        // His own up direction is tilted while he sits, as if he had got in elsewhere. On leaving
        // he must take the upright one exactly.
        game.Get<gravitySystem>(PlayerPath).setNormal(new Vector3(0.5f, 0.8f, 0f));
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.Equal(Vector3.UnitY, character.currentNormal);
        standsInControl();
    }

    /// <summary>Flyers press against the unseen end of the sky: nobody is caught in one there.</summary>
    [Fact]
    public void AnUnseenCeilingHoldsNobodyBack()
    {
        getIn("Cart");
        // The box is 1 m thick about 2.1 m, so it begins 1.6 m above the cart's origin, lower than
        // a standing man's head. It has the layer of the unseen wall that blocks a door, yet
        // overhead it must not count.
        SceneObject sky = game.Scene.Create("Sky", game["Cart"].Transform.Position + new Vector3(0f, 2.1f, 0f));
        sky.SetLayer("Ignore Rays");
        sky.Add<BoxCollider>(static box => box.Size = new Vector3(20f, 1f, 20f));
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.False(character.driving);
    }

    /// <summary>A wall on one side, and ground that rises from the other door on.</summary>
    [Fact]
    public void WhoParksBelowAHillsideGetsOffUphill()
    {
        getIn("Cart between walls");
        game["Right wall"].DestroyNow();
        // The slab's upper face starts at about ground level near X = 8.5 and rises by 0.7 m for
        // each metre. A check that wanted level ground beside the door would refuse it.
        SceneObject hillside = game.Scene.Create("Hillside", new Vector3(11.2f, 1.3f, 0f));
        hillside.Transform.Rotation = Rotation.Euler(new Vector3(0f, 0f, 35f));
        hillside.Add<BoxCollider>(static box => box.Size = new Vector3(6f, 1f, 8f));
        game.Frames(2);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.False(character.driving);
        // Only standing on something is asked for, as his height depends on where on the slope he
        // comes out.
        Assert.True(character.playerOnGround);
    }

    [Fact]
    public void NobodyGetsOffOntoARockAsHighAsHe()
    {
        getIn("Cart between walls");
        game["Right wall"].DestroyNow();
        // The rock's top is at 1.8 m. Either staying in the cart or coming out elsewhere passes
        // below; standing on the rock doesn't.
        game.Scene.Wall(new Vector3(11.7f, 0.9f, 0f), new Vector3(6f, 1.8f, 8f), "Rock");
        game.Frames(2);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.True(character.Transform.Position.Y < 1.5f);
    }

    [Fact]
    public void WhoIsBoxedInStaysAndIsTold()
    {
        getIn("Cart between walls");
        game.Tap(KeyCode.E);
        game.Run(0.2);
        // A refused exit must leave the whole ride as it was, for the player and for the cart.
        Assert.True(character.driving);
        Assert.True(game.Get<vehicleHUDManager>("Cart between walls").isVehicleBeingDriven());

        game["Right wall"].DestroyNow();
        // He can ask again at once when there is room, so the refusal leaves nothing locked.
        game.Tap(KeyCode.E);
        game.Run(1);
        standsInControl();
    }

    /// <summary>Whatever ends the ride, a body that can walk is left, and a camera that shows it.</summary>
    [Theory]
    [InlineData("destroyed")]
    [InlineData("switched off")]
    [InlineData("seats switched off")]
    [InlineData("the character is needed elsewhere")]
    public void TheRideEndsAndThePlayerGoesOn(string how)
    {
        getIn("Cart");
        // Each case takes away a different part: the cart for good, the cart for now, only its
        // seats, or the player's hold on them.
        switch (how)
        {
            case "destroyed":
                game["Cart"].Destroy();
                break;
            case "switched off":
                game["Cart"].SetActive(false);
                break;
            case "seats switched off":
                game.Get<IKDrivingSystem>("Cart/Seats").Enabled = false;
                break;
            default:
                character.interrupt(claims.body);
                break;
        }

        game.Run(1.5);
        standsInControl();
    }

    /// <summary>In first person one gets into the driver's eyes, and back into one's own.</summary>
    [Fact]
    public void FirstPersonStaysFirstPerson()
    {
        game.Tap(KeyCode.V);
        game.Run(0.5);
        getIn("Cart");
        Transform eye = game.Scene.Rendering.MainCamera!.Transform;
        // The camera has to be in the driver's eyes within 5 cm.
        Assert.True(Vector3.Distance(eye.Position, game["Cart/Views/Eyes"].Transform.Position) < 0.05f);

        // Now from behind, where the body must be seen.
        game.Tap(KeyCode.V);
        // Seen from behind the camera is more than 4 m off, and his body, hidden in first person,
        // has to be shown again.
        game.Run(1);
        Assert.True(Vector3.Distance(eye.Position, game["Cart"].Transform.Position) > 4f);
        Assert.True(character.SeesHimself());

        game.Tap(KeyCode.E);
        game.Run(1);
        // The view on foot is kept apart from the view in the cart: he changed the latter to
        // outside, and yet is in first person again after leaving.
        Assert.True(character.firstPersonActive);
        Assert.False(character.SeesHimself());
        standsInControl();
    }

    /// <summary>The picture doesn't come down through the roof.</summary>
    [Fact]
    public void InFirstPersonOneOnlyTurnsToTheWheel()
    {
        game.Tap(KeyCode.V);
        game.Run(0.5);
        Transform eye = game.Scene.Rendering.MainCamera!.Transform, seat = game["Cart/Views/Eyes"].Transform;
        // He looks 60° away from the seat's direction, so there is a turn to be seen.
        character.getPlayerCameraManager()!.Transform.Rotation = seat.Rotation * Rotation.Euler(0f, 60f, 0f);
        game.Get<IKDrivingSystem>("Cart/Seats").setDriverExternally(player);
        game.Frames(1);
        float turn = Maths.Angle(eye.Forward, seat.Forward);
        // After one frame most of a smooth turn is still ahead; a jump would have left almost
        // nothing.
        Assert.True(turn > 20f, $"the view jumps to {turn}° from the way ahead");
        for (int i = 0; i < 30; i++)
        {
            Vector3 way = eye.Position - seat.Position;
            // The place is held from the first frame on, while the direction alone takes its time
            // and has arrived after the loop.
            Assert.True(way.Length() < 0.05f, $"the eye is {way} from the seat's");
            game.Frames(1);
        }

        Assert.True(Maths.Angle(eye.Forward, seat.Forward) < 1f);
    }

    /// <summary>One key looks closer on foot and in the seat, each time for the view that one has.</summary>
    [Fact]
    public void WhoLookedCloserFromTheSeatLooksAroundAsUsualAfterwards()
    {
        // The turn that one movement of the mouse gives is measured on foot before and after the
        // ride. Looking closer in the seat must not leave it changed.
        float usual = turnOfTheHand();
        getIn("Cart");
        float field = game.Scene.Rendering.MainCamera!.FieldOfView;
        game.Tap(KeyCode.Z);
        game.Run(0.6);
        // A narrower field proves that the key worked in the seat; without that the last check
        // would say nothing.
        Assert.True(game.Scene.Rendering.MainCamera.FieldOfView < field - 10f);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.Equal(usual, turnOfTheHand(), 1f);

        float turnOfTheHand()
        {
            Transform view = character.getPlayerCameraManager()!.getCameraTransform()!;
            Vector3 before = view.Forward;
            // The same 150 are moved both times, so the two angles can be compared. The call
            // leaves the view turned.
            game.Scene.Input.MoveMouseBy(new(150f, 0f));
            game.Run(0.5);
            return Maths.Angle(before, view.Forward);
        }
    }

    /// <summary>
    /// Ends with the player as driver or fails the test, so callers can rely on it. He must be free
    /// to use things when it is called, as it moves him but doesn't end another ride. With few
    /// frames it returns while his figure is still on its way.
    /// </summary>
    private void getIn(string cart, int frames = 50)
    {
        player.Transform.Position = game[cart].Transform.Position + new Vector3(0f, 0f, -2.8f);
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Frames(frames);
        Assert.Equal(player, game.Get<vehicleHUDManager>(cart).getCurrentDriver());
    }

    /// <summary>On the ground, walking when asked to, seen by the camera from near, and able to look around.</summary>
    private void standsInControl()
    {
        Assert.False(character.driving);
        // His body is to be seen from outside and hidden in first person, so the expected value
        // follows the view he has.
        Assert.Equal(!character.firstPersonActive, character.SeesHimself());
        Assert.False(game["Game/Players/Player 1/HUD/Vehicle Speed"].IsActive);
        // This holds only for flat ground at height 0; tests that end on a slope or a rock can't
        // use this method.
        Assert.InRange(player.Transform.Position.Y, -0.05f, 0.05f);
        Vector3 before = player.Transform.Position;
        // This walks him away from where he got off, so places have to be checked before this
        // method is called.
        game.Hold(1, KeyCode.W);
        Assert.True(Vector3.Distance(before, player.Transform.Position) > 0.8f, "The player can't walk.");
        Camera camera = game.Scene.Rendering.MainCamera!;
        // Measured from a point 1 m above his feet. The lower limit is small enough for the eyes
        // in first person.
        Assert.InRange(Vector3.Distance(camera.Transform.Position, player.Transform.Position + Vector3.UnitY), 0.3f, 4f);
        // The camera must hang below his own rig again, or it would go with the cart.
        Assert.True(camera.Transform.IsAtOrBelow(game["Game/Players/Player 1/Camera Rig"].Transform));
    }

    /// <summary>Both are fast there, seen from the shore.</summary>
    [Fact]
    public void OnAFerryAParkedCarRunsIntoNobody()
    {
        using var game = TestGame.Load("car");
        game.Run(0.5);
        playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
        SceneObject ferry = game.Scene.Create("Ferry", new Vector3(0f, 60f, 0f));
        ferry.Add<BoxCollider>(static deck => deck.Size = new Vector3(20f, 1f, 20f));
        ferry.Add<Shuttle>(static shuttle => (shuttle.Way, shuttle.Seconds, shuttle.Rest) = (new Vector3(0f, 0f, 150f), 9f, 0f));
        Transform car = game["Car"].Transform;
        // The deck is 1 m thick, so its top is 0.5 m above the ferry's origin; car and player are
        // set down just above it, 5 m apart.
        car.Position = ferry.Transform.Position + new Vector3(0f, 0.6f, 3f);
        player.Transform.Position = ferry.Transform.Position + new Vector3(0f, 0.55f, -2f);
        float health = player.healthManager!.healthAmount;
        game.Run(1.5);
        for (int i = 0; i < 200; i++)
        {
            // He is turned to the car in each frame and keeps walking, so he is pressed against it
            // during the whole trip.
            player.playerCameraManager!.Transform.Rotation = Rotation.Look((car.Position - player.Transform.Position) with { Y = 0f });
            game.Scene.Input.Press(KeyCode.W);
            game.Frames(1);
            // Both move fast through the world but hardly against each other. If the speed in the
            // world counted as a blow, he would be knocked over here.
            Assert.True(player.canMove, $"knocked over at {player.Transform.Position - ferry.Transform.Position}");
        }

        Assert.Equal(health, player.healthManager.healthAmount);
        // A player left behind by the ferry would be unhurt too, so he must also still be near the
        // car.
        Assert.InRange(Vector3.Distance(player.Transform.Position, car.Position), 0f, 4f);
    }

    /// <summary>It moves whoever stands there a little, and whoever gets out beside him as little.</summary>
    [Fact]
    public void AFanBlowsNobodyAwayWhoGetsOut()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, { "template": "car", "name": "Car", "position": [0, 0.1, 5] },
            {
              "name": "Fan", "position": [3, 1, 5], "rotation": -90,
              "addForceToObjectSystem": { "forceAmountCharacters": 0.35, "forceModeCharacters": "velocityChange" },
              "children": [{
                "name": "Wind", "position": [0, 0, 5], "layer": "Ignore Rays", "BoxCollider": { "isTrigger": true, "size": [6, 2, 8] },
                "TriggerEvents": { "entered": ["Fan", "addNewObject"], "left": ["Fan", "removeObject"] },
              }],
            },
            """);
        SceneObject player = game["Game/Players/Player 1/Character"];
        game.Run(0.5);
        // The wind's box reaches from about X = -6 to 2 in front of the fan, so the car and the
        // ground on its left lie within it.
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, player);
        game.Run(1.5);
        game.Tap(KeyCode.E);
        game.Run(0.1);
        // The place is noted just after he is out, so that the step from the seat doesn't count as
        // wind.
        Vector3 place = player.Transform.Position;
        game.Run(1.5);
        // The lower limit shows that the wind reaches him at all, and the upper one that it
        // doesn't carry him off.
        Assert.InRange(Vector3.Distance(place, player.Transform.Position), 0.2f, 1.5f);
    }
}
