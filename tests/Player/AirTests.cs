/*
 * Checks how the player's character jumps, dashes, ducks, falls and floats, by running small
 * scenes in simulated time. A test loads or builds a TestGame of its own, fetches the
 * playerController and mostly puts it at a chosen spot, then lets a short Run pass so that it
 * stands or falls steadily. It then acts through the player's methods or through keys and the
 * stick, runs on, and reads position, velocity or flags. The order and length of the runs matter:
 * a check made a few frames early or late meets another phase of the same jump.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Jumps, jumps in the air, dashes, crouching, and life without gravity.</summary>
public sealed class AirTests
{
    /// <summary>
    /// Of the four presses the first one leaves the ground, so the fourth is the third in the air.
    /// </summary>
    [Fact]
    public void TheThirdJumpInTheAirDoesNothing()
    {
        using var game = TestGame.Load("jump-and-crouch");
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(6f, 0f, -6f);
        game.Run(0.5);
        List<float> climbs = [];
        // A press takes 0.3 s in all, and the climb is read 0.06 s after it, while a jump that
        // worked still shows as more than 5 upwards. The last entry must be below zero: he just
        // goes on falling.
        for (int press = 0; press < 4; press++)
        {
            player.inputJump();
            game.Run(0.06);
            climbs.Add(player.Get<Rigidbody>()!.Velocity.Y);
            game.Run(0.24);
        }

        Assert.True(climbs[0] > 5f && climbs[1] > 5f && climbs[2] > 5f, string.Join(' ', climbs));
        Assert.True(climbs[3] < 0f, string.Join(' ', climbs));
        // Landing has to give the jumps back, so the same press that did nothing in the air must
        // lift him again.
        game.RunUntil(() => player.playerOnGround);
        game.Run(0.6);
        player.inputJump();
        game.Run(0.06);
        Assert.True(player.Get<Rigidbody>()!.Velocity.Y > 5f, "after the landing it can't jump again");
    }

    /// <summary>They make no sound there, and another one as they come down.</summary>
    [Fact]
    public void FeetInTheAirDoNotWalk()
    {
        using var game = TestGame.Load("jump-and-crouch");
        playerController player = game.Scene.Find<playerController>()!;
        footStepManager feet = player.stepManager!;
        game.Run(0.5);
        Assert.Equal("Walking", feet.currentFootStepStateName);
        player.inputJump();
        // After 0.2 s he is well off the ground and not yet down again, so both halves of the pair
        // below hold at once.
        game.Run(0.2);
        Assert.Equal((false, "Jumping"), (player.playerOnGround, feet.currentFootStepStateName));
        game.RunUntil(() => player.playerOnGround);
        // This is read at the very moment of touching down. Half a second later the state has gone
        // back to "Walking", so no Run may come between.
        Assert.Equal("Air Landing", feet.currentFootStepStateName);
        game.Run(0.5);
        Assert.Equal("Walking", feet.currentFootStepStateName);
    }

    /// <summary>
    /// Height 0 is an ordinary jump from the ground, which must stay silent. With 30 he is lifted
    /// first and jumps in the air, so that he falls far enough for the wind.
    /// </summary>
    [Theory]
    [InlineData(0f, false)]
    [InlineData(30f, true)]
    public void WhoFallsFarHearsTheWindUntilHeLands(float height, bool isHeard)
    {
        using var game = TestGame.Load("jump-and-crouch");
        playerController player = game.Scene.Find<playerController>()!;
        game.Run(0.5);
        player.Transform.Position += Vector3.UnitY * height;
        player.inputJump();
        float loudest = 0f;
        // He needs this time to leave the ground. Without it the wait below could end at once in
        // the case of height 0, because playerOnGround would still be true.
        game.Run(0.2);
        game.RunUntil(() =>
        {
            loudest = MathF.Max(loudest, Wind());
            // A fall may also end with him lying down, so either sign ends the wait.
            return player.playerOnGround || player.isDown;
        });
        Assert.Equal(isHeard, loudest > 0.2f);
        game.Run(0.5);
        Assert.Equal(0f, Wind());

        // Adds up the voices that play the clip. With no such voice the sum is 0, which is just
        // what the last check asks for.
        float Wind() => game.Scene.Audio.Voices.Where(static voice => voice.Clip.Name == "wind").Sum(static voice => voice.Volume);
    }

    [Fact]
    public void CanOnlyCrouchThroughALowPipeAndNotStandUpInIt()
    {
        using var game = TestGame.Load("jump-and-crouch");
        playerController player = game.Scene.Find<playerController>()!;
        game.Run(0.2);
        // Standing, he gets no further than the mouth of the pipe, however long he pushes: after
        // two seconds he is still short of z = -2.5.
        game.Hold(2, KeyCode.W);
        Assert.InRange(player.Transform.Position.Z, -3f, -2.5f);

        player.inputCrouch();
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => player.Transform.Position.Z > -0.5f);
        // Inside the pipe the same call that would make him stand has no effect, so he must still
        // be crouching.
        player.inputCrouch();
        Assert.True(player.crouching);
        // Beyond z = 3.2 he is clear of the pipe. The call now works, and the capsule has to get
        // its full height of 1.8 back, not only the flag.
        game.RunUntil(() => player.Transform.Position.Z > 3.2f);
        player.inputCrouch();
        Assert.False(player.crouching);
        Assert.Equal(1.8f, player.capsule!.Height, 0.001f);
    }

    /// <summary>His head is at the ceiling before he has room to stand.</summary>
    [Theory]
    [InlineData("has no weight")]
    [InlineData("flies")]
    [InlineData("lifts off")]
    public void WhoTakesOffCrouchedStaysBelowALowCeiling(string doing)
    {
        // The words name a Moment, which brings the room to load and the action that makes him
        // take off.
        Moment moment = Moments.Find(doing);
        using var game = TestGame.Load(moment.Room);
        playerController player = game.Scene.Find<playerController>()!;
        game.Run(0.3);
        game.Tap(KeyCode.C);
        game.Run(0.6);
        Assert.True(player.crouching);
        float floor = player.Transform.Position.Y;
        // The ceiling comes only after he has crouched, since it hangs at 1.25 above his feet and
        // would cut through him if he stood.
        game.Scene.Wall(player.Transform.Position + new Vector3(0f, 1.25f, 0f), new Vector3(8f, 0.2f, 8f), "Low ceiling");
        game.Run(0.1);
        moment.Begin(game);
        game.Run(2);
        // Adds his rise above the floor to the height of his capsule, which gives the height of
        // his head. Floating 0.1 up with a capsule of 1.1 gives 1.2 and passes; standing up at 1.8
        // fails even with his feet on the floor.
        Assert.InRange(player.Transform.Position.Y + player.capsule!.Height - floor, 0f, 1.25f);
    }

    /// <summary>A roof that is open above his middle alone is no room to stand in.</summary>
    [Fact]
    public void NobodyStandsUpWithHisHeadInAnEdge()
    {
        using var game = TestGame.Load("jump-and-crouch");
        playerController player = game.Scene.Find<playerController>()!;
        game.Run(0.2);
        // He begins crouched, and each round has to leave him so, because inputCrouch toggles:
        // from standing it would duck him and the round would test nothing.
        player.inputCrouch();
        int stood = 0;
        // Moves him in steps of 5 cm from in front of the pipe's edge to well under it, and tries
        // to stand at each place.
        for (float z = -2.9f; z < -2.2f; z += 0.05f)
        {
            player.Transform.Position = new Vector3(0f, 0f, z);
            game.Run(0.1);
            player.inputCrouch();
            if (!player.crouching)
            {
                stood++;
                // Standing is allowed only up to z = -2.7. Further in, the edge is above part of
                // his head even where the middle is free.
                Assert.InRange(z, -3f, -2.7f);
                player.inputCrouch();
            }
        }

        // At least one success proves that he can stand up at all here; otherwise a player who
        // never stands would pass. From -2.9 to -2.7 there are about five places, so six is the
        // upper limit.
        Assert.InRange(stood, 1, 6);
    }

    /// <summary>Crouched one would walk on below the surface.</summary>
    [Fact]
    public void WhoeverWadesUpToHisChestStands()
    {
        using TestGame game = TestGame.Load("hovercraft");
        playerController player = game.Scene.Find<playerController>()!;
        Transform water = game["Water"].Transform;
        // The ground he stands on is at 0, so the heights given to the water are also heights
        // above his feet: at 1.2 the key must not make him crouch, at 0.7 it must.
        water.Position = new Vector3(-16f, 1.2f, 50f);
        player.Transform.Position = new Vector3(-16f, 0f, 50f);
        game.Run(0.3);
        game.Tap(KeyCode.C);
        game.Run(0.1);
        Assert.False(player.crouching);

        water.Position = new Vector3(-16f, 0.7f, 50f);
        game.Run(0.1);
        game.Tap(KeyCode.C);
        game.Run(0.1);
        Assert.True(player.crouching);
        // No key is pressed this time. The rising water alone has to make him stand up.
        water.Position = new Vector3(-16f, 1.2f, 50f);
        game.Run(0.1);
        Assert.False(player.crouching, "he wades deeper, and his head goes under");
    }

    /// <summary>Its long, narrow triangles lean away from the middle, where he touches it.</summary>
    [Theory]
    [InlineData(4f)]
    [InlineData(6f)]
    public void NobodyWalksThroughTheSideOfALyingPipe(float length)
    {
        // Turned by 90 degrees about Z, the pipe lies across his way, with its length along X. The
        // doubled dollar sign keeps single braces as JSON, and only the double ones insert the
        // length.
        using var game = TestGame.FromObjects($$"""
            { "template": "daylight" },
            { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [60, 1, 60] } },
            { "template": "game", "inside": { "Players/Player": { "position": [0.3, 0, -3] } } },
            { "name": "Pipe", "position": [0, 0.66, 0], "rotation": [0, 0, 90], "solid": { "shape": "pipe", "size": [1.7, {{length}}, 1.7] } },
            """);
        game.Run(0.3);
        game.Hold(2, KeyCode.W, KeyCode.LeftShift);
        // With a radius of 0.85 the side of the pipe facing him is at z = -0.85, so he has to stop
        // a little before it. A larger z means he got into it or through it.
        Assert.InRange(game.Scene.Find<playerController>()!.Transform.Position.Z, -1.4f, -0.9f);
    }

    /// <summary>He holds a pistol, which goes back to the body.</summary>
    [Fact]
    public void InAFlatWorldTheStickMakesOneDuckAndStand()
    {
        using var game = TestGame.Load("side-view");
        playerController player = game.Scene.Find<playerController>()!;
        player.crouchVerticalInput2_5dEnabled = true;
        game.Run(2);
        // Makes sure that the pistol is in his hands before the stick is tried, since the case is
        // about ducking while armed.
        Assert.True(player.weaponsManager!.isUsingWeapons());
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, 1f);
        // The stick points fully to the right and a hair downwards, as a thumb does in walking. So
        // small a part must not count as a wish to duck.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, -0.05f);
        game.Run(0.5);
        Assert.False(player.crouching, "ducks, though he only walks on");
        // The stick goes back to the middle first, so that only the keys decide about ducking and
        // standing from here on.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, 0f);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 0f);
        game.Run(0.3);
        game.Hold(0.3, KeyCode.S);
        Assert.True(player.crouching);
        game.Hold(0.3, KeyCode.W);
        Assert.False(player.crouching);
    }

    [Fact]
    public void DucksByHimselfBeforeALowBeamAlsoWithAWeapon()
    {
        using var game = TestGame.Load("on-foot");
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(-20f, 0f, -30f);
        // As a child of the player it goes along with him, so the ray that looks for low things
        // starts at his front wherever he walks.
        Transform brow = game.Scene.Create("Brow", player.Transform).Transform;
        brow.LocalPosition = new Vector3(0f, 0.7f, 0.2f);
        (player.useAutoCrouch, player.autoCrouchRayPosition, player.secondRaycastOffset) = (true, brow, new Vector3(0f, 0.7f, 0f));
        (player.raycastDistanceToAutoCrouch, player.layerToCrouch) = (1f, player.layer);
        player.weaponsManager!.pickWeapon("Pistol");
        player.weaponsManager.selectWeaponByName("Pistol", true);
        game.Run(2);
        Assert.True(player.weaponsManager.isUsingWeapons());
        // The box is 2 high around y = 2.2, so its underside is at 1.2: too low to walk under
        // upright. Its far side is at z = -25.5, and reaching -25 means that he ducked by himself,
        // as nobody calls inputCrouch.
        game.Scene.Create("Beam", new Vector3(-20f, 2.2f, -26f)).Add<BoxCollider>(static beam => beam.Size = new Vector3(6f, 2f, 1f));
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => player.Transform.Position.Z > -25f, 5);
    }

    [Fact]
    public void FloatsWhereTheCameraLooksAndLandsOutside()
    {
        using var game = TestGame.Load("weightless");
        playerController player = game.Scene.Find<playerController>()!;
        game.Run(0.2);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => player.zeroGravityModeOn);
        game.Run(0.3);
        // The push takes him off the floor. From here on he must neither count as standing nor
        // sink back.
        player.useJumpPlatform(new Vector3(0f, 2f, 0f), ForceMode.Impulse);
        game.Run(0.4);
        Assert.False(player.playerOnGround);
        Assert.True(player.Get<IKSystem>()!.IKBodyInfoActive);
        float height = player.Transform.Position.Y;
        game.Scene.Input.Release(KeyCode.W);
        game.Run(2);
        // With the key released for two seconds, any pull downwards would show as a loss of
        // height.
        Assert.True(player.Transform.Position.Y >= height, "falls without gravity");

        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => !player.zeroGravityModeOn);
        game.RunUntil(() => player.playerOnGround);
        game.Run(1.5);
        // The key is still held, so after landing he has to walk at his usual pace of about 4
        // again, with his feet on the floor at 0.
        Assert.InRange(player.Get<Rigidbody>()!.Velocity.Z, 3.8f, 4.2f);
        Assert.Equal(0f, player.Transform.Position.Y, 0.01f);
    }

    /// <summary>Up and down, too: the body turns with the view.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverFloatsFliesWhereHeLooksAlsoInALoadedGame(bool isLoaded)
    {
        using TestGame game = TestGame.LoadToSave("weightless");
        game.Get<playerController>("Game/Players/Player 1/Character").Transform.Position = new Vector3(0f, 1.5f, -3f);
        game.Run(1);
        if (isLoaded)
        {
            game.SaveAndLoad();
            game.Run(1);
        }

        // Fetched only now, so that in the loaded case it is the character of the loaded scene.
        playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
        Assert.True(player.zeroGravityModeOn);
        Transform view = player.getPlayerCameraManager()!.getCameraTransform()!;
        float start = player.Transform.Position.Y;
        game.Scene.Input.Press(KeyCode.W);
        for (int frame = 0; frame < 75; frame++)
        {
            // The point to look at is set anew in every frame from where he is, 60 up and 30
            // ahead. The view thus keeps a slope of about 63 degrees however far he flies.
            Gaze.Turn(game, view, player.Transform.Position + new Vector3(0f, 60f, 30f));
            game.Frames(1);
        }

        Assert.True(player.Transform.Position.Y > start + 1f, $"from {start} to {player.Transform.Position}");
    }

    [Fact]
    public void WithoutWeightTheKeyForRunningFliesFaster()
    {
        using var game = TestGame.Load("weightless");
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(0f, 1f, 0f);
        game.RunUntil(() => player.zeroGravityModeOn);
        float usual = fly(KeyCode.W);
        Assert.Equal(usual * player.zeroGravitySpeedMultiplier, fly(KeyCode.W, KeyCode.LeftShift), usual * 0.05f);
        // A third flight without Shift shows that the higher speed does not stay once the key is
        // up.
        Assert.Equal(usual, fly(KeyCode.W), usual * 0.02f);

        float fly(params ReadOnlySpan<KeyCode> keys)
        {
            // Every flight starts at the same place and from rest, so the speeds after one second
            // can be compared.
            player.Transform.Position = new Vector3(0f, 2f, -3f);
            player.setPlayerVelocityToZero();
            game.Hold(1, keys);
            float speed = player.Get<Rigidbody>()!.Velocity.Length();
            game.Frames(2);
            return speed;
        }
    }

    [Fact]
    public void ALaunchIsNotTakenBackByTheNextRequestToWalk()
    {
        using var game = TestGame.Load("on-foot");
        playerController player = game.Scene.Find<playerController>()!;
        player.usedByAI = true;
        game.Run(0.2);
        player.useJumpPlatform(new Vector3(0f, 10f, 0f), ForceMode.Impulse);
        // Comes before any time has passed since the launch. The request has no part upwards, so
        // if it replaced the velocity, the throw would be lost and he would stay on the ground.
        player.Move(new AINavMeshMoveInfo { moveInput = Vector3.UnitZ });
        game.Run(0.1);
        Assert.True(player.Get<Rigidbody>()!.Velocity.Y > 10f);
    }

    /// <summary>Such as whoever pulls himself up onto it: he is thrown once he stands there.</summary>
    [Fact]
    public void APlateWaitsForWhoeverIsBusy()
    {
        using var game = TestGame.Load("jump-platforms");
        playerController player = game.Scene.Find<playerController>()!;
        game.Run(0.5);
        // While his body is claimed the plate must leave him alone, although he stands right on
        // it.
        player.occupy(player, claims.body);
        player.Transform.Position = game["To the Island"].Transform.Position with { Y = 0f };
        game.Run(0.5);
        Assert.InRange(player.Transform.Position.Y, -0.1f, 0.3f);
        // He does not step off and on again: the plate has to notice by itself that he is free
        // now.
        player.release(player);
        game.Run(0.3);
        Assert.True(player.Transform.Position.Y > 1f);
    }

    /// <summary>Also to a place so near that he hardly leaves the ground, and slowly. His next jump is an ordinary one.</summary>
    [Theory]
    [InlineData(3f, 1f)]
    [InlineData(5.5f, 1f)]
    [InlineData(10f, 0.2f)]
    public void APlateThrowsToNearTargets(float distance, float pace)
    {
        using var game = TestGame.Load("jump-platforms");
        playerController player = game.Scene.Find<playerController>()!;
        game.Run(0.5);
        // The height of a jump before the throw is the measure for the one after it, which shows
        // whether anything of the throw is left behind in him.
        float usual = Jump();
        jumpPlatform plate = game.Get<jumpPlatform>("To the Island");
        plate.targetPosition = game.Scene.Create("Mark", plate.Transform.Position + new Vector3(0f, 0f, -distance)).Transform;
        // The step shrinks along with the pace, to 0.004 at 0.2, so slow motion is made of finer
        // steps, not fewer.
        SceneTime time = game.Scene.Time;
        (time.Scale, time.StepLength) = (pace, 0.02f * pace);
        player.Transform.Position = plate.Transform.Position with { Y = 0f };
        // A longer way gets more time, and a slow pace stretches it. For 10 at a pace of 0.2 this
        // is (0.5 + 0.3) / 0.2 = 4 seconds, for 3 at full pace 0.45.
        game.Run(((distance / 20f) + 0.3f) / pace);
        (time.Scale, time.StepLength) = (1f, 0.02f);
        Assert.InRange((player.Transform.Position - plate.targetPosition.Position).OnPlane(Vector3.Up).Length(), 0f, 0.6f);
        game.Run(1);
        Assert.Equal(usual, Jump(), 0.2f);

        float Jump()
        {
            game.Tap(KeyCode.Space);
            float highest = 0f;
            for (int i = 0; i < 60; i++)
            {
                game.Frames(1);
                highest = MathF.Max(highest, player.Transform.Position.Y);
            }

            return highest;
        }
    }

    [Fact]
    public void HoldingTheJumpButtonGlidesButJumpsNoHigher()
    {
        using var game = TestGame.Load("on-foot");
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(-20f, 0f, -20f);
        game.Run(0.8);
        (float height, double time) = Jump(0.1);
        player.holdJumpSlowDownFall = true;
        player.slowDownGravityMultiplier = 0.3f;
        (float glideHeight, double glideTime) = Jump(1.2);
        // Both jumps have to reach the same height within 0.3, but the held one must last over a
        // tenth longer.
        Assert.Equal(height, glideHeight, 0.3f);
        Assert.True(glideTime > time * 1.1, $"{glideTime} s instead of {time} s");

        (float Height, double Time) Jump(double hold)
        {
            game.Scene.Input.Press(KeyCode.Space);
            float highest = 0f;
            double passed = 0;
            // For the first 0.2 s the ground is not asked about, because just after the press he
            // still stands there and the loop would end at once.
            for (; passed < 0.2 || !player.playerOnGround; passed += game.FrameLength)
            {
                game.Frames(1);
                highest = MathF.Max(highest, player.Transform.Position.Y);
                if (passed >= hold)
                {
                    game.Scene.Input.Release(KeyCode.Space);
                }
            }

            // If he lands before the hold is over, the loop never released the key, and the next
            // jump would begin with it down.
            game.Scene.Input.Release(KeyCode.Space);
            game.Run(1);
            return (highest, passed);
        }
    }

    [Fact]
    public void ALaunchInTheAirIsNoReasonToHopAfterTheLanding()
    {
        using var game = TestGame.Load("on-foot");
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(-20f, 3f, -20f);
        game.Run(0.1);
        player.useJumpPlatform(new Vector3(0f, 2f, 0f), ForceMode.Impulse);
        game.RunUntil(() => player.Transform.Position.Y < 0.05f);
        // Looks at each frame after the landing, since a small hop could be over before a single
        // later check.
        for (int i = 0; i < 20; i++)
        {
            game.Frames(1);
            Assert.InRange(player.Transform.Position.Y, -0.05f, 0.05f);
        }
    }

    [Fact]
    public void ADashGoesWhereTheStickPointsAndNeedsTimeToRecover()
    {
        using var game = TestGame.Load("jump-and-crouch");
        playerController player = game.Scene.Find<playerController>()!;
        // From a height of 8 he is still falling after the 0.6 s, so the dash happens in the air.
        player.Transform.Position = new Vector3(6f, 8f, -6f);
        player.airDashForce = 20f;
        game.Scene.Input.Press(KeyCode.D);
        game.Run(0.6);
        float before = player.Get<Rigidbody>()!.Velocity.X;
        player.inputAirDash();
        game.Frames(2);
        float dashed = player.Get<Rigidbody>()!.Velocity.X;
        Assert.True(dashed > before + 8f);
        // The second dash comes only two frames after the first and must add less than 1, whereas
        // the first added more than 8.
        player.inputAirDash();
        game.Frames(2);
        Assert.True(player.Get<Rigidbody>()!.Velocity.X < dashed + 1f);
    }
}
