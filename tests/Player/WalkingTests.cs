/*
 * Drives a character through the level with keys or direct calls and measures his place, speed,
 * health and view. A test puts him somewhere through Place, lets frames pass and compares; where a
 * short jerk matters it looks at each frame. A frame is 0.02 seconds, which turns a pace into
 * metres per frame. A pressed key stays down until it is released, and several tests rely on this
 * to see whether he goes on by himself after a wall, a menu or a loss of control.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What a player feels in every second: starting, stopping, stairs, slopes and falls.</summary>
public sealed class WalkingTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("on-foot");
    private readonly playerController player;

    public WalkingTests()
    {
        player = game.Scene.Find<playerController>()!;
        game.Run(0.2);
    }

    /// <summary>
    /// Setting it moves him at once, past walls and without walking, and doesn't itself change his
    /// speed. Whoever is taken out of a fall needs setPlayerVelocityToZero as well.
    /// </summary>
    private Vector3 Place
    {
        get => player.Transform.Position;
        set => player.Transform.Position = value;
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void StartsInTheNextStepAndStopsWithinAStride()
    {
        float start = Place.Z;
        game.Scene.Input.Press(KeyCode.W);
        game.Frames(3);
        Assert.True(Place.Z > start, "three frames after the key went down the character hasn't moved");
        game.Run(1);
        Assert.InRange(player.Get<Rigidbody>()!.Velocity.Z, 3.8f, 4.2f);
        game.Scene.Input.Release(KeyCode.W);
        float released = Place.Z;
        game.Run(0.5);
        // He may glide out for up to 0.6 m after the key is up. After that he must not creep: 2 mm
        // in two seconds is the limit below.
        Assert.InRange(Place.Z - released, 0f, 0.6f);
        float stopped = Place.Z;
        game.Run(2);
        Assert.Equal(stopped, Place.Z, 0.002f);
    }

    /// <summary>Also in first person, where no step of the body limits the pace.</summary>
    [Fact]
    public void NobodyIsFasterAslant()
    {
        game.Tap(KeyCode.V);
        game.Run(0.5);
        float ahead = Pace(KeyCode.W);
        // Two keys added without shortening would give 1.41 times the pace, far above the 1.05
        // allowed. The lower limit keeps him from being slowed aslant instead.
        Assert.InRange(Pace(KeyCode.W, KeyCode.D), ahead * 0.8f, ahead * 1.05f);

        float Pace(params KeyCode[] keys)
        {
            game.Hold(1, keys);
            return player.Get<Rigidbody>()!.Velocity.Length();
        }
    }

    [Fact]
    public void RunsWhileTheButtonIsHeldAndStopsWhenItStands()
    {
        otherPowers powers = player.Get<otherPowers>()!;
        Place = new Vector3(-20f, 0f, -38f);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.5);
        // The button is reported in each frame while it is held, here for 50 frames or one second,
        // which makes this a hold and not a tap.
        for (int i = 0; i < 50; i++)
        {
            powers.inputStartToRun();
            game.Frames(1);
        }

        Assert.InRange(player.Get<Rigidbody>()!.Velocity.Z, 6f, 7f);
        powers.inputStopToRun();
        Assert.False(player.running);

        // Down and up without a frame between them is a tap, and a tap keeps him running after the
        // release. The long hold above ended with its release.
        powers.inputStartToRun();
        powers.inputStopToRun();
        Assert.True(player.running, "a tap doesn't last");
        // With the key up he comes to a stand, and that ends the run which the tap had left on.
        game.Scene.Input.Release(KeyCode.W);
        game.Run(0.5);
        Assert.False(player.running);
    }

    [Fact]
    public void OnlyAViewFromBehindShowsASprint()
    {
        otherPowers powers = player.Get<otherPowers>()!;
        playerCamera view = player.getPlayerCameraManager()!;
        Place = new Vector3(-20f, 0f, -38f);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.3);
        powers.run();
        Assert.True(view.isCameraShaking());
        // He still sprints here; only the view changes, and the shaking must end with it at once.
        powers.changeCameraToThirdOrFirstView();
        Assert.False(view.isCameraShaking());
        // The sprint ends in first person, where nothing shows it. Back behind him, neither the
        // shaking nor a widened view may be left over from before.
        powers.stopRun();
        powers.changeCameraToThirdOrFirstView();
        game.Run(1);
        Assert.False(view.isCameraShaking());
        Assert.False(player.setHeadbodStatesPaused);
        Assert.Equal(view.getOriginalCameraFov(), view.getMainCameraCurrentFov());
    }

    [Theory]
    [InlineData(0f, 0f)]
    [InlineData(45f, 2.8f)]
    public void DoesNotRunOnTheSpotAgainstAWall(float angle, float pace)
    {
        // The wall is 1 m thick, so its near side is at -20.5, and he starts 1.5 m before it.
        // After 1.5 seconds of walking he has long been touching it.
        SceneObject wall = game.Scene.Create("Wall", new Vector3(-20f, 2f, -20f));
        wall.Add<BoxCollider>(box => box.Size = new Vector3(30f, 4f, 1f));
        Place = new Vector3(-20f, 0f, -22f);
        player.getPlayerCameraGameObject()!.Transform.EulerAngles = new Vector3(0f, angle, 0f);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1.5);
        float start = Place.X;
        game.Run(1);
        // At 45 degrees only the part along the wall is left: about 4 m/s times sin 45, which is
        // 2.8. Straight on, nothing is left.
        Assert.Equal(pace, Place.X - start, 0.3f);
        // The animation follows the way he really makes and not the key: 0 straight on, 0.707 at
        // 45 degrees.
        Assert.Equal(MathF.Sin(angle * Maths.DegreesToRadians), player.animator!.GetFloat("Forward"), 0.02f);
        player.Get<otherPowers>()!.run();
        game.Run(0.1);
        // A sprint shows only where he gets ahead. Held by the wall he sprints without shaking,
        // and gliding along it he shakes.
        Assert.Equal(angle > 0f, player.getPlayerCameraManager()!.isCameraShaking());
        wall.Destroy();
        game.Run(0.5);
        // W has been down all the time, so he must go on past the wall's old place without a new
        // press.
        Assert.True(Place.Z > -20f, "doesn't run on when the wall is gone");
    }

    [Fact]
    public void TheViewOfFirstPersonRestsAtAWall()
    {
        game.Scene.Create("Wall", new Vector3(-20f, 2f, -20f)).Add<BoxCollider>(box => box.Size = new Vector3(30f, 4f, 1f));
        Place = new Vector3(-20f, 0f, -24f);
        player.Get<otherPowers>()!.changeCameraToThirdOrFirstView();
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.3);
        // Shows that the bobbing works in the open, before the wall is reached; otherwise "Static
        // Idle" below would prove little.
        Assert.Equal("Walking", player.headBobManager!.currentState);
        game.Run(1.5);
        Assert.Equal("Static Idle", player.headBobManager.currentState);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(true, true)]
    public void TakesStairsUpAndDownInOneSoftLine(bool sprints, bool firstPerson)
    {
        if (firstPerson)
        {
            player.Get<otherPowers>()!.changeCameraToThirdOrFirstView();
        }

        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.3);
        player.setRunnningState(sprints);
        game.Run(0.5);
        // The pace on the level ground before the stairs is the measure for each frame on them,
        // for walking and sprinting alike.
        float pace = player.Get<Rigidbody>()!.Velocity.Z, highest = 0f, lastHeight = Place.Y, lastClimb = 0f;
        while (Place.Z < 11f)
        {
            Vector3 before = Place;
            game.Frames(1);
            // Height gained in one frame, as metres per second. A soft line may be steep, but this
            // value may change by less than 1.5 from one frame to the next.
            float climb = (Place.Y - lastHeight) / 0.02f;
            Assert.True(player.playerOnGround, $"hops at {Place}");
            // He must make at least 95 percent of his level way in each frame. This also ends the
            // loop: whoever gets stuck fails here and doesn't circle for ever.
            Assert.True(Place.Z - before.Z > pace * 0.02f * 0.95f, $"is held up at {Place}");
            Assert.True(MathF.Abs(climb - lastClimb) < 1.5f, $"jerks from {lastClimb} to {climb} m/s at {Place}");
            highest = MathF.Max(highest, Place.Y);
            (lastHeight, lastClimb) = (Place.Y, climb);
        }

        // 2.2 m is the top of the stairs, and he has to be back at 0 beyond them, so both the way
        // up and the way down were walked.
        Assert.Equal(2.2f, highest, 0.02f);
        Assert.Equal(0f, Place.Y, 0.02f);
    }

    /// <summary>His chest meets the step after the next one before his feet are on the next one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void GoesOnUpShortStepsFromWhereverHeStopped(bool firstPerson)
    {
        if (firstPerson)
        {
            player.Get<otherPowers>()!.changeCameraToThirdOrFirstView();
        }

        // Sixteen boxes standing on the ground, each 0.25 m deep and 0.2 m higher than the last.
        // Box i is i * 0.2 high with its centre at half of that, so the third has its top at 0.6.
        for (int i = 1; i <= 16; i++)
        {
            game.Scene.Create("Step", new Vector3(-20f, i * 0.1f, -26f + (i * 0.25f)))
                .Add<BoxCollider>(box => box.Size = new Vector3(3f, i * 0.2f, 0.25f));
        }

        for (float stop = 0f; stop < 0.25f; stop += 0.01f)
        {
            // The third step reaches from -25.375 to -25.125, with its top at 0.6. The starts go
            // over its depth centimetre by centimetre, because whether he catches on the next edge
            // depends on the exact place.
            Place = new Vector3(-20f, 0.6f, -25.37f + stop);
            game.Run(0.5);
            float start = Place.Z;
            game.Hold(0.6, KeyCode.W);
            // From any of these starts he must come 0.6 m ahead in 0.6 seconds and higher than the
            // fifth step, whose top is at 1 m.
            Assert.True(Place.Z > start + 0.6f && Place.Y > 1f, $"from {start} only to {Place}");
        }
    }

    [Theory]
    [InlineData(-8f, 2.3f)]
    [InlineData(-12f, 0f)]
    public void ClimbsAnEasyRampAndNotASteepOne(float x, float height)
    {
        Place = new Vector3(x, 0f, -7f);
        game.RunUntil(() => player.playerOnGround);
        game.Scene.Input.Press(KeyCode.W);
        float highest = 0f;
        for (int i = 0; i < 150; i++)
        {
            game.Frames(1);
            // The highest point counts and not the last, since he may have come down again by the
            // end. On the steep ramp it must stay within 5 cm of the ground.
            highest = MathF.Max(highest, Place.Y);
        }

        Assert.Equal(height, highest, 0.05f);
    }

    [Fact]
    public void SlidesOffASteepRamp()
    {
        // Put high on the ramp that can't be climbed, with no key down: he has to slide to its
        // foot by himself within two seconds.
        Place = new Vector3(-12f, 4.2f, -1.5f);
        game.Run(2);
        Assert.True(player.playerOnGround);
        Assert.Equal(0f, Place.Y, 0.01f);
    }

    [Fact]
    public void ADropOf20MetresHurtsAndASmallOneDoesNot()
    {
        health health = player.healthManager!;
        // The small fall comes first and must leave him at 100, so the loss measured later belongs
        // to the great one alone.
        Place = new Vector3(2f, 2f, -6f);
        game.Run(1);
        Assert.Equal(100f, health.healthAmount);

        Place = new Vector3(14f, 20f, -3.2f);
        game.Run(0.1);
        game.Hold(0.5, KeyCode.W);
        game.RunUntil(() => Place.Y < 0.01f);
        game.Run(0.2);
        // It must hurt, but he has to survive it with at least 10.
        Assert.InRange(health.healthAmount, 10f, 70f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void LandsOnTheGroundAndNotInIt(bool firstPerson)
    {
        // The landing is tested and not the harm: without this the fall from 8 m could hurt him.
        player.damageFallEnabled = false;
        if (firstPerson)
        {
            player.Get<otherPowers>()!.changeCameraToThirdOrFirstView();
        }

        Place = new Vector3(-20f, 8f, -20f);
        for (int i = 0; i < 100; i++)
        {
            game.Frames(1);
            // Looked at in each frame, because he could sink in on landing and be pushed out again
            // before the end.
            Assert.True(Place.Y > -0.05f, $"is {-Place.Y} m deep in the ground");
        }

        Assert.True(player.playerOnGround);
    }

    [Fact]
    public void WhoIsCaughtInAFallAndPutOnTheGroundIsNotHurt()
    {
        Place = new Vector3(-20f, 200f, -20f);
        game.Run(2);
        Place = new Vector3(-20f, 0f, -20f);
        // Must come before the next frame. Otherwise he would meet the ground with the speed of
        // two seconds of falling.
        player.setPlayerVelocityToZero();
        game.Run(0.5);
        Assert.Equal(100f, player.healthManager!.healthAmount);
    }

    [Fact]
    public void StandsStillAtOnceWhenControlIsTakenAwayAndRunsOnAfterwards()
    {
        Place = new Vector3(5f, 0f, -18f);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1);
        player.changeScriptState(false);
        // One frame is enough for him to count as standing, though his body may still glide up to
        // 0.6 m, as after releasing the key.
        game.Frames(1);
        Assert.False(player.isPlayerMoving(0f));
        Vector3 place = Place;
        game.Run(0.9);
        Assert.InRange(Place.Z - place.Z, 0f, 0.6f);
        // W was never released, so with control back he runs on without a new press.
        player.changeScriptState(true);
        game.Run(0.5);
        Assert.True(player.Get<Rigidbody>()!.Velocity.Z > 3f);
    }

    /// <summary>The other one goes on.</summary>
    [Fact]
    public void TheThinkingPlaceHoldsWhoeverStepsInForASecond()
    {
        using TestGame two = Party.OfTwo("on-foot", new Vector3(5f, 0f, -14f), new Vector3(0f, 0f, -18f));
        playerController host = two.Get<playerController>("Game/Players/Player 1/Character"),
            guest = two.Get<playerController>("Game/Players/Player 2/Character");
        // The stick stays pushed to the end, so the guest walks in, is held, and goes on without
        // further input.
        two.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 1f);
        two.RunUntil(() => !guest.canMove, 4);
        Assert.True(host.canMove);
        // He gets 0.7 seconds to come to rest. The 0.2 after that still lie within the second for
        // which he is held, and he may move only 2 cm in them.
        two.Run(0.7);
        Vector3 place = guest.Transform.Position;
        two.Run(0.2);
        Assert.Equal(place.Z, guest.Transform.Position.Z, 0.02f);
        two.RunUntil(() => guest.canMove && guest.Transform.Position.Z > place.Z + 1f, 2);
    }

    [Fact]
    public void WhoIsLedByAnAIStandsStillTooWithoutControl()
    {
        player.usedByAI = true;
        // Called once and not again, so he goes on by this input until control is taken away.
        player.Move(new AINavMeshMoveInfo { moveInput = Vector3.UnitZ });
        game.Run(0.5);
        player.changeScriptState(false);
        // Half a second to run out; only then must he stand, to within a centimetre over another
        // half.
        game.Run(0.5);
        float stopped = Place.Z;
        game.Run(0.5);
        Assert.Equal(stopped, Place.Z, 0.01f);
    }

    [Fact]
    public void StopsAtOnceBehindAnOpenMenuAndRunsOnWhenItCloses()
    {
        consoleMode console = game.Scene.Find<consoleMode>()!;
        Place = new Vector3(-20f, 0f, -38f);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1);
        console.inputActivateConsoleMode();
        // Asked without a frame in between: opening the console must stop him in the same call.
        // The same method closes it again below.
        Assert.False(player.isPlayerMoving(0f));
        float opened = Place.Z;
        game.Run(1);
        Assert.InRange(Place.Z - opened, 0f, 0.6f);
        console.inputActivateConsoleMode();
        game.Run(1);
        Assert.True(player.Get<Rigidbody>()!.Velocity.Z > 3.8f);
    }
}
