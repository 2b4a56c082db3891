/*
 * Plays short scenes with flyers, jets and other vehicles, and checks where the machine, its pilot
 * and the camera end up. Each test makes a game of its own, from a named level or from objects
 * written as text, so nothing carries over from one test to the next. Most then seat the player,
 * alternate input (Hold, Tap, Press) with simulated time (Run, Frames, RunUntil), and read
 * positions, speeds and flags. The steps of a test build on one another: a changed duration or
 * height moves the state in which the later steps begin. A jet needs about three seconds after the
 * key L until its engines run, so poses and speeds for flight mostly come after that wait.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Vehicles that leave the ground.</summary>
public sealed class AircraftTests
{
    /// <summary>
    /// Hovering, flying ahead, a bend, sinking and the fall are parts of one flight, each starting
    /// where the one before ended.
    /// </summary>
    [Fact]
    public void AFlyerBobsInTheAirNeverSinksIntoTheGroundAndFallsWithoutItsEngine()
    {
        using var game = TestGame.Load("flyer");
        flyingController flyer = game.GetIn<flyingController>("Flyer");
        game.Hold(1.5, KeyCode.Space);
        // Two seconds without a key let the climb die away; what is left of it would otherwise
        // count as bobbing.
        game.Run(2);
        List<float> heights = [];
        // Sampling frame by frame catches the top and the bottom of the swing. Fewer frames than
        // one full swing would miss one of them and measure too small a difference.
        for (int i = 0; i < 160; i++)
        {
            game.Frames(1);
            heights.Add(flyer.Transform.Position.Y);
        }

        Assert.InRange(heights.Max() - heights.Min(), 0.5f, 1.2f);
        // The value kept is the bottom of the bob, so flying ahead may end at most 2 m above or
        // below that.
        float high = heights.Min();
        game.Hold(1.5, KeyCode.W);
        Assert.InRange(flyer.currentSpeed, 11f, 16f);
        Assert.Equal(high, flyer.Transform.Position.Y, 2f);

        // In flight, it goes round bends like a car.
        Vector3 ahead = flyer.Transform.Forward;
        game.Hold(1, KeyCode.W, KeyCode.D);
        // Angles about the upward axis are positive to the right, so D has to give between 35 and
        // 90 degrees in its one second. A turn to the left would come out negative and fail.
        Assert.InRange(Maths.SignedAngleOnPlane(ahead, flyer.Transform.Forward, Vector3.UnitY), 35f, 90f);

        // The key for sinking stays down for all 300 frames, and the height is checked in each: a
        // short dip into the ground could be over again by the end.
        game.Scene.Input.Press(KeyCode.C);
        for (int i = 0; i < 300; i++)
        {
            game.Frames(1);
            Assert.True(flyer.Transform.Position.Y > 0.05f);
        }

        game.Scene.Input.Release(KeyCode.C);
        // Some height is gained again first, so that the last check sees a fall that ended on the
        // ground.
        game.Hold(1, KeyCode.Space);
        game.Tap(KeyCode.K);
        game.Run(3);
        Assert.False(flyer.isTurnedOn);
        Assert.InRange(flyer.Transform.Position.Y, -0.1f, 0.1f);
    }

    /// <summary>He would sink short of the place that he has just seen vanish below the border of his picture.</summary>
    [Fact]
    public void WhoeverComesDownSeesAMarkOnTheGroundRightBelow()
    {
        using var game = TestGame.Load("flyer");
        flyingController flyer = game.GetIn<flyingController>("Flyer");
        Camera view = game.Get<playerController>("Game/Players/Player 1/Character").playerCameraManager!.mainCamera!;
        SceneObject mark = flyer.landMark!;
        List<Renderer> parts = [];
        // The mark is still switched off here, so its renderers are found only with the inactive
        // ones included. An empty list would let the Assert.All further down pass without having
        // looked at anything.
        mark.GetInChildren(parts, includeInactive: true);
        Assert.False(mark.IsActive);
        game.Hold(2, KeyCode.Space);
        game.Hold(1, KeyCode.W);
        game.Run(1);
        // A point 100 m straight ahead must still be in the picture: the camera may tilt down for
        // the descent, but not yet for flying on.
        Assert.True(view.Sees(flyer.Transform.Position + (flyer.Transform.Forward * 100f)), "He flies on, and looks down already.");
        game.Hold(0.9, KeyCode.C);
        Vector3 below = mark.Transform.Position;
        Assert.True(mark.IsActive && view.Sees(below), $"It lies at {below}, the flyer is at {flyer.Transform.Position}.");
        // The flyer's position is brought down to height 0, so the 0.3 m covers both how far the
        // mark lies to the side and how far it is off the ground.
        Assert.InRange(Vector3.Distance(flyer.Transform.Position with { Y = 0f }, below), 0f, 0.3f);
        // The mark belongs to the picture of this one player; another player's camera must not
        // draw it.
        Assert.All(parts, part => Assert.Equal(view, part.SeenOnlyBy));
        // Two more seconds of sinking bring the flyer down to where it hovers, and there the mark
        // has to be gone.
        game.Hold(2, KeyCode.C);
        for (int i = 0; i < 200; i++)
        {
            // Whoever hovers there comes nearer to the ground again and again.
            game.Frames(1);
            Assert.False(mark.IsActive);
        }
    }

    /// <summary>Side by side on nearly the same course, their arms would hook into each other for as long as both fly on.</summary>
    [Fact]
    public void TwoFlyersThatTouchSpringApart()
    {
        // Two stands 7 m to the right of One, and One is turned 11 degrees towards it. With both
        // going straight ahead, their courses would cross some 36 m on (7 / tan 11°), at so small
        // an angle that they meet almost side by side.
        using var game = TestGame.FromObjects(
            """
            { "template": "daylight" }, { "name": "Ground", "position": [0, -0.5, 200], "solid": { "size": [200, 1, 500] } },
            { "template": "flyer", "name": "One", "position": [0, 0.1, 0], "rotation": 11 }, { "template": "flyer", "name": "Two", "position": [7, 0.1, 0] },
            { "template": "game", "inside": { "Players/Player": { "position": [3, 0, -4] } } }
            """);
        // The second player is invited and gets his gamepad before the half second of play; after
        // that he can be found by his path and seated.
        Party.Invite(game);
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        vehicleHUDManager one = game.Get<vehicleHUDManager>("One"), two = game.Get<vehicleHUDManager>("Two");
        one.IKDrivingManager!.setDriverExternally(game["Game/Players/Player 1/Character"]);
        two.IKDrivingManager!.setDriverExternally(game["Game/Players/Player 2/Character"]);
        // Button 0 does for the second pilot what Space does for the first, so both climb for the
        // same two seconds. The stick and W are then held down through the whole loop.
        game.Scene.Input.Press(InputState.GamepadButton(1, 0));
        game.Hold(2, KeyCode.Space);
        game.Scene.Input.Release(InputState.GamepadButton(1, 0));
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 1f);
        game.Scene.Input.Press(KeyCode.W);
        int near = 0;
        for (int i = 0; i < 600; i++)
        {
            game.Frames(1);
            // Counts the frames in which the centres are closer than 4.2 m.
            near += Vector3.Distance(one.Transform.Position, two.Transform.Position) < 4.2f ? 1 : 0;
        }

        // At least one near frame proves that they did meet, and at most 150 of the 600 that they
        // came apart again. Without the lower bound, two flyers that missed each other would pass.
        Assert.InRange(near, 1, 150);
        // Below 100, both have felt the blow; from 60 upwards, it was a bump and no crash.
        Assert.All([one, two], static flyer => Assert.InRange(flyer.healthAmount, 60f, 99f));
    }

    /// <summary>It comes down after him, perhaps right where he landed.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverLeapsOutHighUpIsntStruckByHisOwnFlyer(bool isSavedInTheAir)
    {
        using var game = TestGame.LoadToSave("flyer");
        flyingController flyer = game.GetIn<flyingController>("Flyer");
        health life = game.Get<health>("Game/Players/Player 1/Character");
        game.Scene.Input.Press(KeyCode.Space);
        // He must be well up, so that the flyer is still in the air when he is out or has landed:
        // more than 5 m is asked for below.
        game.RunUntil(() => flyer.Transform.Position.Y > 16f, atMost: 10);
        game.Scene.Input.Release(KeyCode.Space);
        // This high up the first touch of E leaves him in his seat, and the second one lets him
        // out.
        game.Tap(KeyCode.E);
        game.Run(0.3);
        game.Tap(KeyCode.E);
        if (isSavedInTheAir)
        {
            // Saves as soon as he has left the seat, while the flyer is still falling. Flyer and
            // health are then fetched anew, because the checks below must read the loaded game.
            game.RunUntil(() => !flyer.driving, atMost: 2);
            game.SaveAndLoad();
            (flyer, life) = (game.Get<flyingController>("Flyer"), game.Get<health>("Game/Players/Player 1/Character"));
        }
        else
        {
            // The loss of health tells that he has hit the ground, which is the moment when the
            // flyer above becomes a danger to him.
            game.RunUntil(() => life.healthAmount < 100f, atMost: 5);
        }

        Assert.True(flyer.Transform.Position.Y > 5f);
        // Puts him exactly under the falling flyer instead of leaving the hit to chance. His
        // health is noted only now, so the harm from his own fall doesn't count: if he has 80
        // left, anything from 80 to 100 passes.
        life.Transform.Position = flyer.Transform.Position with { Y = 0f };
        float left = life.healthAmount;
        game.Run(4);
        Assert.InRange(flyer.Transform.Position.Y, -0.1f, 0.1f);
        Assert.InRange(life.healthAmount, left, 100f);
    }

    /// <summary>Its arms and wings are as high as his chest, and below the picture that he sees.</summary>
    [Theory]
    [InlineData("flyer", "Flyer", KeyCode.W)]
    [InlineData("flyer", "Flyer", KeyCode.S)]
    [InlineData("jet", "Jet", KeyCode.S)]
    public void WhoeverGetsOutWalksPastItAheadAndBack(string room, string vehicle, KeyCode way)
    {
        using var game = TestGame.Load(room);
        // Fetched as the common motorVehicle, so that the same steps serve the flyer and the jet.
        motorVehicle kind = game.GetIn<motorVehicle>(vehicle);
        game.Tap(KeyCode.E);
        // Getting out takes a while, and the walk is measured from where he stands a second after
        // it.
        game.RunUntil(() => !kind.driving, atMost: 3);
        game.Run(1);
        Transform player = game["Game/Players/Player 1/Character"].Transform;
        Vector3 from = player.Position;
        game.Hold(1.5, way);
        // Only the way along Z counts, in either direction. If he slid off sideways along an arm
        // or a wing, that would not pass for getting past it.
        Assert.True(MathF.Abs(player.Position.Z - from.Z) > 3f, $"From {from} he only came to {player.Position}.");
    }

    /// <summary>It hovers a good metre above the grass, often still drifts with its nose down, and may just have left a pad.</summary>
    [Theory]
    [InlineData(0f, 0f)]
    [InlineData(0.5f, 0f)]
    [InlineData(0.5f, 1f)]
    public void WhoeverGetsOutWhereAFlyerHoversLeavesItOnItsSkids(float secondsAhead, float higher)
    {
        using var game = TestGame.Load("flyer");
        flyingController flyer = game.GetIn<flyingController>("Flyer");
        game.Run(2);
        // Zero seconds leave the first case hovering on the spot; half a second makes the others
        // drift ahead with the nose down.
        game.Hold(secondsAhead, KeyCode.W);
        Assert.True(flyer.Transform.Position.Y > 0.8f);
        // Moves the flyer up without touching its speed, as if the ground below had suddenly
        // dropped by a metre.
        flyer.Transform.Position += new Vector3(0f, higher, 0f);
        // One touch is enough this near to the ground, unlike high in the air.
        game.Tap(KeyCode.E);
        float fastest = 0f;
        game.RunUntil(() =>
        {
            // Keeps the greatest speed downwards of the whole descent. It has to lie between 0.5
            // and 3 m/s: the flyer does come down, but doesn't drop like a stone.
            fastest = MathF.Max(fastest, -flyer.mainRigidbody!.Velocity.Y);
            return flyer.Transform.Position.Y < 0.15f;
        }, 3);
        Assert.False(flyer.driving);
        Assert.InRange(fastest, 0.5f, 3f);
        // Measured just as it touches the ground, so the lean of its drift must be gone by then;
        // levelling out after the landing would be too late.
        Assert.InRange(Maths.Angle(flyer.Transform.Up, Vector3.UnitY), 0f, 3f);
        game.Run(1.5);
        Assert.InRange(flyer.Transform.Position.Y, -0.1f, 0.1f);
    }

    /// <summary>The key that goes ahead in a car lowers a jet's nose: whoever takes off for the first time has read that.</summary>
    [Theory]
    [InlineData("Jet", "Dive")]
    [InlineData("Flyer", "Move")]
    public void ItsPilotReadsWhatTheKeysForWalkingDo(string machine, string words)
    {
        // The level has the name of the machine in small letters: "Jet" is loaded from "jet".
        using var game = TestGame.Load(machine.ToLowerInvariant());
        game.GetIn<motorVehicle>(machine);
        game.Run(0.5);
        // Checks how the line of keys begins, which is where the keys for walking are explained.
        Assert.StartsWith(words, game.Scene.Find<vehicleHUDInfo>()!.drivingKeys!.words);
    }

    /// <summary>A gun on its ring turns only to the sides, and no key changes a fixed view of the level.</summary>
    [Theory]
    [InlineData("gun-seat", false, "Turn  A D")]
    [InlineData("car", false, "Move and steer  W A S D     View  V")]
    [InlineData("car", true, "Move and steer  W A S D     Boost  ")]
    public void NobodyReadsOfKeysThatDoNothing(string vehicle, bool hasFixedView, string expected)
    {
        // With two dollar signs, single braces stay part of the JSON and only the doubled ones are
        // filled in. The corner with its eye is there in each case, but becomes the view only
        // where hasFixedView asks for it.
        using var game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "{{vehicle}}", "name": "Vehicle", "position": [-2.4, 0.1, 0] },
            { "name": "Corner", "position": [0, 6, -9], "children": [{ "name": "Eye" }] },
            { "name": "Views", "lockedCameraSystem": { "lockedCameraList": [{ "cameraTransformList": [{ "axis": "Corner", "cameraPosition": "Corner/Eye" }] }] } }
            """);
        game.Run(0.5);
        SceneObject hero = game["Game/Players/Player 1/Character"];
        // The fixed view is in place before he sits down, so the keys are put together for a
        // driver who already has it.
        if (hasFixedView)
        {
            lockedCameraSystem views = game.Get<lockedCameraSystem>("Views");
            views.getPlayerGameObject(hero);
            views.setCameraTransform(game["Corner/Eye"]);
            game.Run(0.5);
        }

        game.Get<vehicleHUDManager>("Vehicle").getIKDrivingSystem()!.setDriverExternally(hero);
        game.Run(0.5);
        // The two cases with the car differ after the steering keys: with a free camera "View  V"
        // follows, with a fixed one "Boost" takes its place.
        Assert.StartsWith(expected, game.Scene.Find<vehicleHUDInfo>()!.drivingKeys!.Get<Text>()!.Value);
    }

    /// <summary>With his own eyes a pilot sees a good part of what is below the horizon, ahead and to both sides.</summary>
    [Theory]
    [InlineData("Flyer", 28f, 0f)]
    [InlineData("Flyer", 28f, -30f)]
    [InlineData("Flyer", 28f, 30f)]
    [InlineData("Jet", 13f, 0f)]
    [InlineData("Jet", 13f, -24f)]
    [InlineData("Jet", 13f, 24f)]
    public void NoMachineHidesThePlaceToLandOn(string machine, float down, float aside)
    {
        using var game = TestGame.Load(machine.ToLowerInvariant());
        Transform eyes = game[$"{machine}/Views/Eyes"].Transform;
        // Pitch and yaw turn the axis that points ahead, and the machine's own rotation takes the
        // result into the world. So 28 and -30 mean 28 degrees below the nose and 30 degrees to
        // the left.
        Vector3 sight = game[machine].Transform.ToWorldDirection(Rotation.Euler(down, aside, 0f).Rotate(Vector3.UnitZ));
        List<MeshRenderer> parts = [];
        game[$"{machine}/Model"].GetInChildren(parts);
        // DoesNotContain would also hold for a model without any parts.
        Assert.NotEmpty(parts);
        Assert.DoesNotContain(parts, part => hides(part.Transform, part.Mesh!));

        // Tells whether the line of sight from the eyes goes through one of the mesh's triangles,
        // from whichever side that triangle is seen.
        bool hides(Transform place, Mesh mesh)
        {
            // Three entries in a row of Triangles are the indices of one triangle's corners, hence
            // the step of 3.
            for (int i = 0; i < mesh.Triangles.Length; i += 3)
            {
                Vector3 a = corner(i), b = corner(i + 1), c = corner(i + 2);
                // The sign tells on which side of the edge from a to b the sight passes, as seen
                // from the eyes.
                float side = Vector3.Dot(sight, Vector3.Cross(a, b));
                // The sight is inside when it passes all three edges on the same side; comparing
                // signs makes the order of the corners irrelevant. The sum of the corners must
                // also lie ahead. Looking along (0, 0, 1) at (-1, -1, 2), (1, -1, 2), (0, 1, 2)
                // gives 2, 1, 1 and a sum of 6: hidden. With -2 as their depth the sides stay 2,
                // 1, 1, but the sum is -6: the triangle is behind him. A sight exactly through an
                // edge gives 0 and doesn't count.
                if (side * Vector3.Dot(sight, Vector3.Cross(b, c)) > 0f
                    && side * Vector3.Dot(sight, Vector3.Cross(c, a)) > 0f && Vector3.Dot(sight, a + b + c) > 0f)
                {
                    return true;
                }
            }

            return false;

            // Taking away the position of the eyes makes them the origin, which the side tests
            // above depend on.
            Vector3 corner(int index) => place.ToWorldPoint(mesh.Vertices[mesh.Triangles[index]]) - eyes.Position;
        }
    }

    /// <summary>Its own skids are no ground below it, wherever it is.</summary>
    [Fact]
    public void AFlyerHighInTheAirRisesAndSinksAsItsPilotWants()
    {
        using var game = TestGame.Load("flyer");
        flyingController flyer = game.GetIn<flyingController>("Flyer");
        for (int i = 0; i < 12; i++)
        {
            // Each round is 1 m higher and turned 15 degrees further, up to 31 m and 165 degrees,
            // so that a result which depends on height or heading shows up.
            flyer.Transform.SetPose(new Vector3(0f, 20f + i, 0f), Rotation.AngleAxis(15f * i, Vector3.UnitY));
            // Starts each round at rest; the sinking of the round before would otherwise eat into
            // the climb.
            flyer.mainRigidbody!.Velocity = flyer.mainRigidbody.AngularVelocity = Vector3.Zero;
            game.Hold(1, KeyCode.Space);
            Assert.InRange(flyer.mainRigidbody.Velocity.Y, 8f, 8.4f);
            // A second without keys lets the climb fade before the descent is measured.
            game.Run(1);
            game.Hold(1, KeyCode.C);
            Assert.InRange(flyer.mainRigidbody.Velocity.Y, -9f, -7f);
        }
    }

    /// <summary>Something else than the world says where its up is, and it has to hear that.</summary>
    [Fact]
    public void AJetWithItsOwnGravityComesLevelToo()
    {
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [-2, 0, 1.2], "rotation": 90 } } },
            { "template": "jet", "position": [0, 0.03, 0], "vehicleGravityControl": {} },
            """);
        airCraftController jet = game.GetIn<airCraftController>("Jet");
        // High enough that neither the bend nor the time to come level can end on the ground.
        jet.Transform.Position = new Vector3(0f, 200f, 0f);
        game.Tap(KeyCode.L);
        game.Run(3);
        Assert.True(jet.enginesOn);
        game.Hold(1.5, KeyCode.D);
        game.Run(4);
        // Compares the line of the wings with its own projection on the horizontal plane, which
        // gives the bank alone: 30 degrees of roll count as 30, while a raised or lowered nose
        // counts as 0.
        Assert.InRange(Maths.Angle(jet.Transform.Right.OnPlane(Vector3.UnitY), jet.Transform.Right), 0f, 8f);

        // On a slope it only stands as that leans, and has its weight again.
        vehicleGravityControl gravity = jet.Get<vehicleGravityControl>()!;
        // The normal of ground that leans about 18 degrees (0.31 / 0.95). The body has to end up
        // along it, but the normal that gravity goes by must still point straight up.
        var slope = new Vector3(0f, 0.95f, 0.31f);
        gravity.pauseDownForce(true);
        gravity.rotateVehicleToLandSurface(slope);
        // The turn takes several frames, and the pose and the flags are read once it has ended.
        game.RunUntil(() => !gravity.rotating, 2);
        Assert.Equal((Vector3.UnitY, true), (gravity.currentNormal, gravity.useGravity));
        Assert.InRange(Maths.Angle(jet.Transform.Up, slope), 0f, 5f);
    }

    /// <summary>Thrown out alive is no mercy when the fall kills.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoIsShotDownHighInTheAirLandsUnhurt(bool isLimp)
    {
        using var game = TestGame.Load("flyer");
        flyingController flyer = game.GetIn<flyingController>("Flyer");
        // Set by the test itself, because the case is about a pilot who is thrown out alive when
        // his machine is destroyed.
        game.Get<IKDrivingSystem>("Flyer/Seats").ejectPlayerWhenDestroyed = true;
        game.Hold(5, KeyCode.Space);
        Assert.True(flyer.Transform.Position.Y > 30f);
        game.Get<vehicleHUDManager>("Flyer").destroyVehicle();
        SceneObject player = game["Game/Players/Player 1/Character"];
        if (isLimp)
        {
            // The limp case goes through the ragdoll, so he falls as a loose body and not as a
            // walking character.
            player.Get<ragdollActivator>()!.pushFullCharacter(Vector3.UnitY);
        }

        // Long enough to fall from more than 30 m and to be on his feet again.
        game.Run(13);
        // Full health alone would prove nothing if he were still in the air.
        Assert.True(player.Get<playerController>()!.playerOnGround);
        Assert.Equal(100f, applyDamage.getCurrentHealthAmount(player));
    }

    /// <summary>Getting out and ejecting, each with its key: nobody falls far by one touch.</summary>
    [Theory]
    [InlineData(KeyCode.E)]
    [InlineData(KeyCode.J)]
    public void HighInTheAirOneJumpsAtTheSecondTouch(KeyCode way)
    {
        using var game = TestGame.Load("flyer");
        flyingController flyer = game.GetIn<flyingController>("Flyer");
        game.Hold(2, KeyCode.Space);
        // The second touch is asked for only up here; near the ground one gets him out.
        Assert.True(flyer.Transform.Position.Y > 7f);
        game.Tap(way);
        game.Run(0.5);
        // Half a second later he must still be flying: the first touch doesn't merely act with a
        // delay.
        Assert.True(flyer.driving);
        game.Tap(way);
        game.Run(0.5);
        Assert.False(flyer.driving);
    }

    /// <summary>The view turns round for who flies backwards, not for who only stops.</summary>
    [Fact]
    public void WhoBrakesAFlyerStillLooksAhead()
    {
        using var game = TestGame.Load("flyer");
        flyingController flyer = game.GetIn<flyingController>("Flyer");
        game.Hold(1.5, KeyCode.Space);
        game.Hold(1.5, KeyCode.W);
        // Less time backwards than it flew ahead, so this takes off speed, where the four seconds
        // further down make it fly back.
        game.Hold(0.7, KeyCode.S);
        game.Run(1);
        // The view is flattened first, because its tilt downwards would otherwise add to the
        // angle.
        Assert.InRange(Maths.Angle(game.Scene.Rendering.MainCamera!.Transform.Forward with { Y = 0f }, flyer.Transform.Forward), 0f, 25f);
        game.Hold(4, KeyCode.S);
        Assert.InRange(Maths.Angle(game.Scene.Rendering.MainCamera!.Transform.Forward with { Y = 0f }, flyer.Transform.Forward),
            120f, 180f);
    }

    /// <summary>
    /// Over a landing place one turns on the spot, corrects it a little and goes down, and wants to see where one goes all the while.
    /// </summary>
    [Theory]
    [InlineData(KeyCode.Comma)]
    [InlineData(KeyCode.A)]
    public void TheViewComesAlongWhereAFlyerTurnsOnTheSpot(KeyCode left)
    {
        using var game = TestGame.Load("flyer");
        flyingController flyer = game.GetIn<flyingController>("Flyer");
        game.Hold(2.5, KeyCode.Space);
        game.Run(2);
        (Vector3 before, Vector3 place) = (flyer.Transform.Forward, flyer.Transform.Position);
        game.Hold(1.2, left);
        game.Run(1);
        // Either key has to turn it to the left, which gives negative angles, and by at least 60
        // degrees, so that a camera that stays behind is noticed.
        Assert.InRange(Maths.SignedAngleOnPlane(before, flyer.Transform.Forward, Vector3.UnitY), -180f, -60f);
        // The distance counts height as well, so neither a drift nor a climb may go with the turn.
        Assert.InRange(Vector3.Distance(place, flyer.Transform.Position), 0f, 1.5f);
        Assert.InRange(lookedAside(), 0f, 15f);

        // A short pull back and a descent must not make the view swing round, as it does for who
        // flies backwards.
        game.Hold(0.5, KeyCode.S);
        game.Hold(2, KeyCode.C);
        Assert.InRange(lookedAside(), 0f, 15f);

        float lookedAside() =>
            Maths.Angle(game.Scene.Rendering.MainCamera!.Transform.Forward with { Y = 0f }, flyer.Transform.Forward with { Y = 0f });
    }

    /// <summary>He looks for a place to land, and flies there.</summary>
    [Fact]
    public void WhoLooksDownFromAFlyerStillDoesWhenHeFliesOn()
    {
        using var game = TestGame.Load("flyer");
        flyingController flyer = game.GetIn<flyingController>("Flyer");
        game.Hold(2.5, KeyCode.Space);
        Transform view = game.Scene.Rendering.MainCamera!.Transform;
        // A negative way of the mouse lowers the view, a positive one raises it.
        game.Scene.Input.MoveMouseBy(new Vector2(0f, -160f));
        game.Run(0.6);
        // The forward vector has length 1, so this is the sine of the angle below the horizon: 0.5
        // is 30 degrees, 1 is straight down.
        float down = -view.Forward.Y;
        Assert.InRange(down, 0.5f, 1f);
        game.Hold(3, KeyCode.W);
        // Three seconds of flight may raise the view by no more than 0.1; looking further down is
        // allowed.
        Assert.InRange(-view.Forward.Y, down - 0.1f, 1f);
        Assert.True(flyer.currentSpeed > 10f);

        // On foot he looks where he walks.
        game.Hold(5, KeyCode.C);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.InRange(view.Forward.Y, -0.4f, 0.1f);
    }

    /// <summary>
    /// The counterpart of looking down: a raised view doesn't stay while he flies ahead, but
    /// returns to between about 24 degrees below and 6 above the horizon.
    /// </summary>
    [Fact]
    public void WhoLooksUpFromAFlyerSeesHisWayAgainWhenHeFliesOn()
    {
        using var game = TestGame.Load("flyer");
        game.GetIn<flyingController>("Flyer");
        game.Hold(2.5, KeyCode.Space);
        Transform view = game.Scene.Rendering.MainCamera!.Transform;
        game.Scene.Input.MoveMouseBy(new Vector2(0f, 260f));
        game.Run(0.6);
        Assert.True(view.Forward.Y > 0.3f);
        game.Hold(4, KeyCode.W);
        Assert.InRange(view.Forward.Y, -0.4f, 0.1f);
    }

    /// <summary>Others show no flames for a boost that makes them no faster.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlyAJetThatCanBoostSpendsEnergyOnIt(bool canBoost)
    {
        using var game = TestGame.Load("jet");
        airCraftController jet = game.GetIn<airCraftController>("Jet");
        jet.settings.canUseBoost = canBoost;
        game.Tap(KeyCode.L);
        game.Run(3);
        Assert.True(jet.enginesOn);
        // The input is given straight to the jet, which keeps the case independent of the key that
        // is bound to it.
        jet.inputHoldOrReleaseTurbo(true);
        game.Run(1);
        vehicleHUDManager hub = game.Get<vehicleHUDManager>("Jet");
        Assert.Equal(canBoost, jet.usingBoost);
        // For a jet that can't boost, the energy must still be full after a second of asking for
        // it.
        Assert.Equal(canBoost, hub.boostAmount < hub.maxBoostAmount);
    }

    /// <summary>Nor does a flyer whose engine is turned off there.</summary>
    [Theory]
    [InlineData("jet", "Jet", KeyCode.L)]
    [InlineData("flyer", "Flyer", KeyCode.E)]
    public void OnADeckThatIsOnItsWayNoMachineFallsBehind(string room, string name, KeyCode key)
    {
        using var game = TestGame.Load(room);
        motorVehicle machine = game.GetIn<motorVehicle>(name);
        // The jet has to be flying before L can tell it to land. The same key is tapped again
        // further down, there as the case's own way to switch off.
        game.Tap(KeyCode.L);
        game.Run(3);
        SceneObject ferry = game.Scene.Create("Ferry", new Vector3(0f, 60f, 0f));
        ferry.Add<BoxCollider>(static deck => deck.Size = new Vector3(20f, 1f, 20f));
        // 150 m in 30 seconds make 5 m/s on average, and with no rest it is still on its first way
        // when the test ends.
        ferry.Add<Shuttle>(static shuttle => (shuttle.Way, shuttle.Seconds, shuttle.Rest) = (new Vector3(0f, 0f, 150f), 30f, 0f));
        game.Run(3);
        machine.Transform.SetPose(ferry.Transform.Position + new Vector3(0f, 3f, 0f), Quaternion.Identity);
        // Gives the machine the speed of the deck, so that it comes down on it instead of sliding
        // off behind.
        machine.mainRigidbody!.Velocity = new Vector3(0f, 0f, 5f);
        game.Frames(2);
        game.Tap(key);
        game.Run(5);
        Vector3 place = machine.Transform.Position - ferry.Transform.Position;
        // The deck is 1 m thick and its position is the middle, so 0.5 is its upper side. A
        // machine left behind would be some 25 m back after five seconds, far outside the 3 m
        // allowed along Z.
        Assert.InRange(place.Y, 0.3f, 0.8f);
        Assert.InRange(place.Z, -3f, 3f);
    }

    /// <summary>
    /// Follows one jet from the ground and back, with its gear and the lamps in its cockpit, which
    /// have to agree with its state at each stage.
    /// </summary>
    [Fact]
    public void AJetTakesOffFliesAndLands()
    {
        using var game = TestGame.Load("jet");
        airCraftController jet = game.GetIn<airCraftController>("Jet");
        Transform gear = game["Jet/Model/Body/Landing Gear"].Transform;
        game.Tap(KeyCode.L);
        game.Run(1.5);
        // First it is only lifted: it is already 5 to 12 m up while the engines still count as
        // off. They come on a second later.
        Assert.False(jet.enginesOn);
        Assert.InRange(jet.Transform.Position.Y, 5f, 12f);
        game.Run(1);
        Assert.True(jet.enginesOn);
        // The gear is drawn in by shrinking it along Y, and is back at full size 1 after the
        // landing.
        Assert.True(gear.LocalScale.Y < 0.3f);
        game.Run(4);
        // No key is held: it gets to its cruising speed by itself.
        Assert.Equal(50f, jet.currentSpeed, 2f);
        game.Hold(1.5, KeyCode.D);
        Assert.InRange(Maths.SignedAngle(Vector3.UnitZ, jet.Transform.Forward, Vector3.UnitY), 20f, 120f);

        // Puts it low over the ground and slow, where it may land. The two frames let it find that
        // out before canLand and the lamps are read.
        jet.Transform.SetPose(new Vector3(0f, 4f, -8f), Quaternion.Identity);
        jet.mainRigidbody!.Velocity = new Vector3(0f, 0f, 10f);
        game.Frames(2);
        Assert.True(jet.canLand);
        Assert.Equal(("YES", "ON"),
            (game.Get<Text>("Jet/Cockpit/Glass/Lamps/Land").Value, game.Get<Text>("Jet/Cockpit/Glass/Lamps/Engine").Value));
        // L lands here, since the engines run and the ground is near enough.
        game.Tap(KeyCode.L);
        game.Run(4);
        Assert.False(jet.enginesOn);
        Assert.Equal(0f, jet.mainRigidbody.Velocity.Length(), 0.05f);
        Assert.InRange(jet.Transform.Position.Y, -0.1f, 0.1f);
        Assert.Equal(1f, gear.LocalScale.Y, 0.01f);
        Assert.Equal("OFF", game.Get<Text>("Jet/Cockpit/Glass/Lamps/Engine").Value);
        game.Tap(KeyCode.E);
        game.Run(1);
        // The glass with the lamps is there for the pilot alone and goes when he gets out.
        Assert.False(game["Jet/Cockpit/Glass"].IsActive);
    }

    /// <summary>It would shoot off otherwise.</summary>
    [Fact]
    public void AJetThatWasLandingWhenTheGameWasSavedLands()
    {
        using TestGame game = TestGame.LoadToSave("jet");
        Transform jet = game.GetIn<airCraftController>("Jet").Transform;
        game.Tap(KeyCode.L);
        game.Run(3);
        jet.SetPose(new Vector3(0f, 4f, -8f), Quaternion.Identity);
        jet.Object.Get<Rigidbody>()!.Velocity = new Vector3(0f, 0f, 10f);
        game.Frames(2);
        game.Tap(KeyCode.L);
        // Stops in the middle of the landing: the engines are off already, but the jet is still
        // more than 1 m up. The two checks make sure that the save really catches this state.
        game.Run(0.3);
        Assert.True(jet.Position.Y > 1f);
        Assert.False(jet.Object.Get<airCraftController>()!.enginesOn);
        game.SaveAndLoad();
        game.Run(5);
        // Fetched again by name, so that the checks read the jet of the loaded game.
        airCraftController landed = game.Get<airCraftController>("Jet");
        Assert.False(landed.enginesOn);
        Assert.InRange(landed.Transform.Position.Y, -0.1f, 0.1f);
        // It began at -8 with 10 m/s, so it may roll at most 10 m on. If the landing were
        // forgotten in the save, it would be far beyond that.
        Assert.InRange(landed.Transform.Position.Z, -12f, 2f);
    }

    /// <summary>Where a level lets it land from high up.</summary>
    [Fact]
    public void AJetComesDownSoftlyFromAnyHeight()
    {
        using var game = TestGame.Load("jet");
        airCraftController jet = game.GetIn<airCraftController>("Jet");
        // Raised so that 28 m still counts as near enough to land.
        jet.settings.distanceToLand = 30f;
        game.Tap(KeyCode.L);
        game.Run(3);
        jet.Transform.SetPose(new Vector3(0f, 28f, -8f), Quaternion.Identity);
        jet.mainRigidbody!.Velocity = new Vector3(0f, 0f, 10f);
        game.Frames(2);
        game.Tap(KeyCode.L);
        float last = 0f;
        game.RunUntil(() =>
        {
            // Keeps the speed of the last frame above 0.3 m. Below that the ground may already
            // have stopped it, and the landing would look softer than it was.
            last = jet.Transform.Position.Y > 0.3f ? -jet.mainRigidbody.Velocity.Y : last;
            return jet.Transform.Position.Y < 0.1f;
        }, 12);
        Assert.InRange(last, 0.2f, 4f);
    }

    /// <summary>
    /// With realisticMovements the speed comes from thrust, lift and drag, so the gain is compared
    /// with what this jet reached before, not with a fixed number.
    /// </summary>
    [Fact]
    public void BoostMakesAJetWithLiftFaster()
    {
        using var game = TestGame.Load("jet");
        airCraftController jet = game.GetIn<airCraftController>("Jet");
        jet.realisticMovements = true;
        jet.Transform.Position = new Vector3(0f, 300f, 0f);
        game.Tap(KeyCode.L);
        // Started in the air it needs speed from the outset, for its wings to carry it.
        jet.mainRigidbody!.Velocity = new Vector3(0f, 0f, 70f);
        // Twelve seconds let the speed settle; otherwise the jet's own gain in speed would pass
        // for that of the boost.
        game.Run(12);
        float before = jet.currentSpeed;
        jet.inputHoldOrReleaseTurbo(true);
        game.Run(3);
        Assert.InRange(jet.currentSpeed, before + 10f, before + 80f);
    }

    /// <summary>With lift and drag it still keeps itself in the air and comes level when it is left alone.</summary>
    [Fact]
    public void AJetWithLiftKeepsItselfInTheAir()
    {
        using var game = TestGame.Load("jet");
        airCraftController jet = game.GetIn<airCraftController>("Jet");
        jet.realisticMovements = true;
        jet.Transform.Position = new Vector3(0f, 150f, 0f);
        game.Tap(KeyCode.L);
        jet.mainRigidbody!.Velocity = new Vector3(0f, 0f, 70f);
        game.Run(1);
        // Half a second of bend upsets it, and then it has twelve seconds without any key to
        // recover.
        game.Hold(0.5, KeyCode.D);
        game.Run(12);
        Assert.True(jet.enginesOn);
        Assert.InRange(jet.Transform.Position.Y, 60f, 400f);
        // An upward part of 0.8 means that it leans less than about 37 degrees.
        Assert.True(jet.Transform.Up.Y > 0.8f);
        Assert.InRange(jet.currentSpeed, 40f, 200f);
    }

    /// <summary>Its brakes are flaps in the air that its engines push against: without those it falls.</summary>
    [Fact]
    public void WhoSwitchesOffWhileHeBrakesFallsAllTheSame()
    {
        using var game = TestGame.Load("jet");
        airCraftController jet = game.GetIn<airCraftController>("Jet");
        jet.realisticMovements = true;
        jet.Transform.Position = new Vector3(0f, 150f, 0f);
        game.Tap(KeyCode.L);
        jet.mainRigidbody!.Velocity = new Vector3(0f, 0f, 100f);
        game.Run(1);
        // The brake stays held while the engines go off. That order is the point of the case, as
        // braking must not hold up a jet without thrust.
        jet.inputHoldOrReleaseBrake(true);
        game.Run(0.3);
        jet.inputSetTurnOnState();
        game.Run(2);
        // Two seconds of free fall give nearly 20 m/s under ordinary gravity, so 12 leaves room
        // for drag but not for a jet that is still being carried.
        Assert.True(jet.mainRigidbody.Velocity.Y < -12f, $"It sinks at {-jet.mainRigidbody.Velocity.Y} m/s.");
    }

    /// <summary>Left alone with its nose low, high or its wings aslant, it comes level in good time.</summary>
    [Theory]
    [InlineData(15f, 0f)]
    [InlineData(-15f, 0f)]
    [InlineData(0f, 30f)]
    [InlineData(10f, -30f)]
    public void AJetWithLiftLevelsItself(float pitch, float roll)
    {
        using var game = TestGame.Load("jet");
        airCraftController jet = game.GetIn<airCraftController>("Jet");
        jet.realisticMovements = true;
        jet.Transform.Position = new Vector3(0f, 400f, 0f);
        game.Tap(KeyCode.L);
        jet.Transform.Rotation = Rotation.Euler(pitch, 0f, roll);
        // The speed goes along the tilted nose, so that it starts in clean flight and not slipping
        // sideways through the air.
        jet.mainRigidbody!.Velocity = jet.Transform.Forward * 70f;
        game.Run(20);
        Assert.InRange(jet.Transform.Position.Y, 100f, 900f);
        // The angle of its upward axis takes in nose and wings alike, so one check serves all the
        // cases.
        Assert.InRange(Maths.Angle(jet.Transform.Up, Vector3.UnitY), 0f, 4f);
    }

    /// <summary>From the ground, either way of flying: into a bend at once, and on.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABendSoonAfterTakeOffEndsInTheAir(bool isRealistic)
    {
        using var game = TestGame.Load("jet");
        airCraftController jet = game.GetIn<airCraftController>("Jet");
        jet.realisticMovements = isRealistic;
        game.Tap(KeyCode.L);
        game.Run(3);
        game.Hold(4, KeyCode.D);
        // Checked at the end of the bend and again three seconds later, since a jet that only just
        // came round could still sink afterwards.
        Assert.True(jet.Transform.Position.Y > 4f, $"It sank to {jet.Transform.Position.Y} m.");
        game.Run(3);
        Assert.True(jet.Transform.Position.Y > 4f, $"It sank to {jet.Transform.Position.Y} m.");
        Assert.True(jet.Transform.Up.Y > 0.9f);
        // Only the simple way of flying keeps to a cruising speed of 50. A long bend to the other
        // side must not cost it more than 4 of that.
        if (!isRealistic)
        {
            game.Hold(6, KeyCode.A);
            Assert.Equal(50f, jet.currentSpeed, 4f);
        }
    }

    /// <summary>
    /// It lies on its back 4 m up and sinks at 4 m/s when it is told to land, which leaves little
    /// time to turn over.
    /// </summary>
    [Fact]
    public void AJetOnItsBackTurnsOver()
    {
        using var game = TestGame.Load("jet");
        airCraftController jet = game.GetIn<airCraftController>("Jet");
        game.Tap(KeyCode.L);
        game.Run(3);
        jet.Transform.SetPose(new Vector3(0f, 4f, 0f), Rotation.Euler(0f, 0f, 180f));
        jet.mainRigidbody!.Velocity = new Vector3(0f, -4f, 8f);
        jet.inputLandOrTakeOff();
        // The wait itself is the check: within 15 seconds it must be upright, to about 18 degrees,
        // and standing still.
        game.RunUntil(() => jet.Transform.Up.Y > 0.95f && jet.currentSpeed < 1f, atMost: 15);
    }

    /// <summary>Neither a fin nor fans stick in it.</summary>
    [Theory]
    [InlineData("jet")]
    [InlineData("hovercraft")]
    public void WhateverFellOnItsBackLiesOnTheGround(string vehicle)
    {
        // The player stands 9 m aside, out of the way of what comes down.
        using var game = TestGame.FromObjects($$"""
            { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [9, 0, 0] } } },
            { "template": "{{vehicle}}", "name": "It", "position": [0, 4, 0], "rotation": [0, 0, 180] },
            """);
        game.Run(1.4);
        Transform fallen = game["It"].Transform;
        // It must have stayed on its back; had it rolled over, the lowest point would say nothing
        // about fins or fans.
        Assert.True(fallen.Up.Y < -0.5f);
        List<MeshRenderer> parts = [];
        fallen.Object.GetInChildren(parts);
        // The lowest corner of all that is drawn has to be within 15 cm of the floor: lower and a
        // part sticks in it, higher and the wreck floats. Renderers without a mesh are left out,
        // because lowest reads its corners.
        Assert.InRange(parts.Where(static part => part.Mesh != null).Min(lowest), -0.15f, 0.15f);

        static float lowest(MeshRenderer part) => part.Mesh!.Vertices.Min(corner => part.Transform.ToWorldPoint(corner).Y);
    }

    [Fact]
    public void AJetThatDivesIntoTheGroundBursts()
    {
        using var game = TestGame.Load("jet");
        airCraftController jet = game.GetIn<airCraftController>("Jet");
        game.Tap(KeyCode.L);
        game.Run(3);
        // The nose points 60 degrees down and the speed follows it. That is about 43 m/s
        // downwards, so 20 m are gone in half a second.
        jet.Transform.SetPose(new Vector3(0f, 20f, 0f), Rotation.Euler(60f, 0f, 0f));
        jet.mainRigidbody!.Velocity = jet.Transform.Forward * 50f;
        game.RunUntil(() => jet.hudManager!.destroyed, atMost: 5);
        // Its flames must go out together with the machine.
        Assert.False(game.Get<ParticleSystem>("Jet/Exhausts/Left").IsPlaying);
    }

    /// <summary>Flown down softly it isn't hurt much, but it comes to a halt, and can take off again from where it lies.</summary>
    [Fact]
    public void NobodyFliesOnAlongTheGround()
    {
        using var game = TestGame.Load("jet");
        airCraftController jet = game.GetIn<airCraftController>("Jet");
        // No height counts as near enough to land, so it can reach the ground only by being flown
        // into it.
        jet.settings.distanceToLand = 0f;
        takeOff();
        jet.Transform.Position = jet.Transform.Position with { Y = 8f };
        game.Scene.Input.Press(KeyCode.W);
        // W lowers the nose, and nobody taps L: touching the ground has to switch off the engines
        // by itself.
        game.RunUntil(() => !jet.enginesOn, atMost: 5);
        game.Scene.Input.Release(KeyCode.W);
        game.RunUntil(() => jet.currentSpeed < 0.1f, atMost: 15);
        takeOff();

        // Used for the start and again for the jet that lies where it came to a halt, so both must
        // go the same way: lifted with the engines off after 1.5 seconds, and with them on after
        // 3.
        void takeOff()
        {
            game.Tap(KeyCode.L);
            game.Run(1.5);
            Assert.False(jet.enginesOn);
            Assert.InRange(jet.Transform.Position.Y, 5f, 12f);
            game.Run(1.5);
            Assert.True(jet.enginesOn);
        }
    }

    /// <summary>He changes his mind shortly before the wheels touch.</summary>
    [Fact]
    public void ALandingCanBeBrokenOff()
    {
        using var game = TestGame.Load("jet");
        airCraftController jet = game.GetIn<airCraftController>("Jet");
        game.Tap(KeyCode.L);
        game.Run(3);
        jet.Transform.SetPose(new Vector3(0f, 4f, -8f), Quaternion.Identity);
        jet.mainRigidbody!.Velocity = new Vector3(0f, 0f, 10f);
        game.Frames(2);
        game.Tap(KeyCode.L);
        // At 0.8 seconds the landing is under way, and the second L has to turn it into a new
        // start.
        game.Run(0.8);
        game.Tap(KeyCode.L);
        // Height comes first and speed after it; the last check then wants both at once, so it may
        // not sink back while it gets faster.
        game.RunUntil(() => jet.Transform.Position.Y > 7f, 2);
        game.RunUntil(() => jet.currentSpeed > 40f, 6);
        Assert.True(jet.enginesOn && jet.Transform.Position.Y > 7f);
    }

    /// <summary>Nothing lifts it but its wings; the other kind of flight needs its pilot for that.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WithoutJetsBelowItStartsFromItsRunway(bool isRealistic)
    {
        using var game = TestGame.Load("jet");
        airCraftController jet = game.GetIn<airCraftController>("Jet");
        (jet.realisticMovements, jet.settings.extraTakeOffForce) = (isRealistic, 0f);
        game.Tap(KeyCode.L);
        game.Run(4);
        // Without the force from below it must still be on the ground after four seconds, when it
        // would otherwise long be in the air.
        Assert.InRange(jet.Transform.Position.Y, -0.1f, 0.3f);
        game.RunUntil(() => jet.currentSpeed > 35f, 6);
        // Even at 35 m/s it is still rolling: until then neither kind of flight may lift off by
        // itself.
        Assert.InRange(jet.Transform.Position.Y, -0.1f, 0.3f);
        // With lift the wings do the rest, so the key is held for zero seconds. The other kind
        // needs a second of S to raise its nose.
        game.Hold(isRealistic ? 0 : 1, KeyCode.S);
        game.RunUntil(() => jet.Transform.Position.Y > 10f, 6);
        Assert.True(jet.enginesOn);
    }
}
