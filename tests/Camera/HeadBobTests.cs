/*
 * Measures how far the camera is moved from rest by steps, landings, shots and other shakes.
 * Unrest puts shift and turn into one number, and the tests read it at moments chosen to fall
 * before, within or after an effect. The constructor fixes the frame length and waits until the
 * view is still, so that the times hold. MostDuring gives the greatest unrest while a key is held.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What steps, jumps and shots do to the view.</summary>
public sealed class HeadBobTests : IDisposable
{
    /// <summary>
    /// Shared by the tests of shots. The 0.2 s of its duration sets their waits: 0.1 s falls within
    /// the shake, 0.25 s after it.
    /// </summary>
    private static readonly IKWeaponSystem.weaponShotShakeInfo Shot = new()
    {
        shotForce = 40f,
        shakeSmooth = 20f,
        shakeDuration = 0.2f,
        shakePosition = new Vector3(0f, 0f, 0.02f),
        shakeRotation = new Vector3(1f, 0.5f, 0f),
    };

    private readonly TestGame game = TestGame.Load("head-bob");
    private readonly headBob bob;

    public HeadBobTests()
    {
        // Set before any time passes, so that waits and MostDuring count in sixtieths of a second.
        game.FrameLength = 1 / 60.0;
        bob = game.Get<headBob>("Game/Players/Player 1/Camera Rig/Pivot/View/Main Camera");
        game.Run(0.6);
    }

    /// <summary>Centimetres and degrees from rest, whichever is more.</summary>
    private float Unrest => MathF.Max(
        bob.Transform.LocalPosition.Length() * 100f, Rotation.Angle(bob.Transform.LocalRotation, Quaternion.Identity));

    public void Dispose() => game.Dispose();

    [Fact]
    public void RunningSwingsMoreThanWalkingAndStandingComesToRestInHalfASecond()
    {
        // Exactly 0 is asked for, here and after each effect: the head has to arrive at rest, not
        // just come near it.
        Assert.Equal(0f, Unrest);
        float walk = MostDuring(1.5, KeyCode.W);
        // MostDuring lets go of the key without running another frame, so the state is still that
        // of the walk.
        Assert.Equal("Walking", bob.currentState);
        game.Run(1.1);
        Assert.Equal(0f, Unrest);
        game.Get<playerController>("Game/Players/Player 1/Character").setRunnningState(true);
        float run = MostDuring(1.5, KeyCode.W);
        Assert.Equal("Running", bob.currentState);
        Assert.InRange(walk, 1f, 3f);
        // Bound to the walk just measured: a walk of 2 asks for a run of at least 2.6.
        Assert.InRange(run, walk * 1.3f, 6f);
    }

    [Fact]
    public void ALandingDipsTheView()
    {
        game.Get<playerController>("Game/Players/Player 1/Character").inputJump();
        // Waits for the jump to leave the ground and then for its end. Without the first wait the
        // second would be over at once, while he still stands.
        game.RunUntil(() => bob.currentState == "Air");
        game.RunUntil(() => bob.currentState != "Air");
        game.Run(0.1);
        // Read 0.1 s after the landing, while the view is still tipped down.
        Assert.InRange(bob.Transform.LocalEulerAngles.X, 1.5f, 4f);
        game.Run(1);
        Assert.Equal(0f, Unrest);
    }

    [Fact]
    public void AShotShakesTheViewForItsTimeAndLeavesTheStepsAsTheyWere()
    {
        // Written out as text before the shot, because the states are objects that a shake could
        // change in place.
        string[] before = [.. bob.bobStatesList.Select(Describe)];
        bob.setShotShakeState(Shot);
        game.Run(0.1);
        Assert.True(bob.externalShakingActive);
        Assert.InRange(Unrest, 0.5f, 2.5f);
        // Now 0.25 s after the shot, past its duration. The shake is over, but the view gets more
        // time to come to rest.
        game.Run(0.15);
        Assert.False(bob.externalShakingActive);
        game.Run(0.6);
        Assert.Equal(0f, Unrest);
        Assert.Equal(before, bob.bobStatesList.Select(Describe));
    }

    /// <summary>Also where the level has no state for shakes.</summary>
    [Fact]
    public void ADistantExplosionWaitsAndAShotAfterItDoesNot()
    {
        // Names a state that the list lacks, so the shakes have to do without one.
        bob.externalForceStateName = "Forgotten";
        bob.setExternalShakeState(new externalShakeInfo
        {
            shakeRotation = new Vector3(2f),
            shakeRotationSpeed = new Vector3(30f),
            shakeRotationSmooth = 20f,
            shakeDuration = 0.3f,
            externalShakeDelay = 0.5f,
        });
        // At 0.45 s the delay of 0.5 s still runs. At 0.65 s the shake, which lasts from 0.5 to
        // 0.8, is under way.
        game.Run(0.45);
        Assert.Equal(0f, Unrest);
        game.Run(0.2);
        Assert.True(Unrest > 0.5f);
        game.Run(1);
        // The shot carries no delay of its own, so it has to show within 0.1 s and not inherit the
        // one from the explosion.
        bob.setShotShakeState(Shot);
        game.Run(0.1);
        Assert.True(Unrest > 0.5f);
        game.Run(0.15);
        Assert.False(bob.externalShakingActive);
    }

    [Fact]
    public void AShakeByNameRepeatsAndTellsWhenItStartsAndEnds()
    {
        var info = new externalShakeInfo
        {
            shakeRotation = new Vector3(2f),
            shakeDuration = 0.1f,
            repeatShake = true,
            numberOfRepeats = 2,
            delayBetweenRepeats = 0.1f
        };
        bob.externalShakeInfoList =
            [new() { name = "Quake", sameValueBothViews = true, useDamageShakeInThirdPerson = true, thirdPersonDamageShake = info }];
        int started = 0, ended = 0;
        SceneEvent start = new(), end = new();
        start.Add(() => started++);
        end.Add(() => ended++);
        // The events have to be handed over before the shake is started by name.
        bob.setCurrentExternalCameraShakeSystemEvents(start, end);
        bob.setExternalShakeStateByName("Quake", 0.5f);
        game.Run(2);
        // The first run and two repeats make three starts and three ends.
        Assert.Equal((3, 3), (started, ended));
        // The strength of 0.5 must not be written into the info, or each later use would be
        // weaker.
        Assert.Equal(new Vector3(2f), info.shakeRotation);
        // A second shake by the same name raises neither count: the events served the one before
        // it.
        bob.setExternalShakeStateByName("Quake", 1f);
        game.Run(1);
        Assert.Equal((3, 3), (started, ended));
    }

    [Fact]
    public void APauseInTheMiddleOfAShakeDoesNotFreezeTheHeadForGood()
    {
        // Paused 0.05 s into a shake of 0.2 s, so its end falls into the pause.
        bob.setShotShakeState(Shot);
        game.Run(0.05);
        bob.stopAllHeadbobMovements();
        bob.playOrPauseHeadBob(false);
        game.Run(0.5);
        bob.playOrPauseHeadBob(true);
        // Walking has to swing the view again, which it could not if the shake still held the
        // head.
        Assert.True(MostDuring(1, KeyCode.W) > 1f);
    }

    /// <summary>
    /// Puts the values that a shake might touch into one line, so that lists of states compare as
    /// text.
    /// </summary>
    private static string Describe(headBob.bobStates state) =>
        $"{state.Name} {state.bobTransformStyle} {state.posAmount} {state.posSpeed} {state.eulAmount} {state.eulSpeed} {state.eulSmooth}";

    /// <summary>
    /// Looks after every frame, since a single reading could fall on the moment at which a swing
    /// passes through rest. At 60 frames a second, 1.5 s give about ninety readings.
    /// </summary>
    private float MostDuring(double seconds, KeyCode key)
    {
        float most = 0f;
        game.Scene.Input.Press(key);
        for (double passed = 0; passed < seconds; passed += game.FrameLength)
        {
            game.Frames(1);
            most = MathF.Max(most, Unrest);
        }

        game.Scene.Input.Release(key);
        return most;
    }
}
