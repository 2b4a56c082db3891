/*
 * Drives the player by keys or direct settings in the level on-foot and measures how far and how
 * fast he gets, or how he turns. Each test loads its own game and finds its player. Where a steady
 * speed is measured, he first gets time to reach it, and positions are then compared over a known
 * time. Two tests press no keys: they check that a limit and a speed changed for a while return to
 * what they were.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The body goes as fast as its legs, and without legs as fast as its table says.</summary>
public sealed class BodyMotionTests
{
    [Theory]
    [InlineData(0.5f, 1.5f)]
    [InlineData(1f, 4f)]
    public void PlantedFeetDoNotSlide(float walkSpeed, float pace)
    {
        using var game = TestGame.Load("on-foot");
        game.FrameLength = 1 / 60.0;
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(-20f, 0f, -35f);
        player.setWalkSpeedValue(walkSpeed);
        game.Scene.Input.Press(KeyCode.W);
        // Starting up is left out of the samples, because its pace is not yet the one to be
        // measured.
        game.Run(1.5);
        Transform foot = player.getCharacterHumanBone((int)HumanBone.LeftFoot)!;
        List<Vector3> places = [];
        for (int i = 0; i < 180; i++)
        {
            game.Frames(1);
            places.Add(foot.Position);
        }

        // A foot stands while it is as low as it gets; then it must not go anywhere.
        float lowest = places.Min(place => place.Y), longestSlide = 0f;
        int standing = 0, from = 0;
        for (int i = 0; i < places.Count; i++)
        {
            if (places[i].Y > lowest + 0.004f)
            {
                // The next standing stretch begins at the following sample at the earliest. With
                // the foot up at sample 9, from becomes 10; if the foot is down then, its slide is
                // measured from there until it lifts again.
                from = i + 1;
                continue;
            }

            standing++;
            longestSlide = MathF.Max(longestSlide, Vector3.Distance(places[from], places[i]));
        }

        // Without standing samples the longest slide would stay 0 and the next check would prove
        // nothing.
        Assert.True(standing > 10, "the foot never stands");
        Assert.InRange(longestSlide, 0f, 0.03f);
        // 180 samples span 179 frames of 1/60 s, about 2.98 s. The margin of 15 percent, 0.6 at a
        // pace of 4, leaves room for the foot being at another point of its stride at the end than
        // at the beginning.
        Assert.Equal(pace, (places[^1].Z - places[0].Z) / (179f / 60f), pace * 0.15f);
    }

    [Fact]
    public void WithoutRootMotionTheTableTellsThePaceAndNobodyStartsTheWrongWay()
    {
        using var game = TestGame.Load("on-foot");
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(-20f, 0f, -25f);
        player.setUseRootMotionActiveState(false);
        game.Run(0.5);
        game.Scene.Input.Press(KeyCode.S);
        for (int i = 0; i < 75; i++)
        {
            game.Frames(1);
            // Checked after each frame, since a short start in the wrong direction would not show
            // in the final speed. He begins at -25, so 2 cm are allowed.
            Assert.True(player.Transform.Position.Z < -24.98f, $"goes ahead to {player.Transform.Position}");
        }

        Assert.Equal(player.noRootRunMovementSpeed, -player.Get<Rigidbody>()!.Velocity.Z, 0.2f);
    }

    /// <summary>A heavy weapon lets nobody run; without it he may do again what the level allows.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AWeaponThatIsPutAwayGivesBackNoMoreThanItTook(bool isAllowed)
    {
        using var game = TestGame.Load("on-foot");
        playerController player = game.Scene.Find<playerController>()!;
        player.canRunThirdPersonActive = isAllowed;
        player.setAnimatorCanRunState(false, setOriginalValue: false);
        Assert.False(player.playerCanRunNow());
        // The first argument is false again, so a true result can only come from the permission
        // set before the weapon.
        player.setAnimatorCanRunState(false, setOriginalValue: true);
        Assert.Equal(isAllowed, player.playerCanRunNow());
    }

    [Fact]
    public void FirstPersonWalksAsFastAsItsTableSays()
    {
        using var game = TestGame.Load("on-foot");
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(-20f, 0f, -35f);
        player.setFirstPersonViewActiveState(true);
        player.checkAnimatorIsEnabled(true);
        player.noAnimatorSpeed = 0.8f;
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1);
        float start = player.Transform.Position.Z;
        // The second before this brings him up to speed. Over exactly one more second, the metres
        // he covers equal his metres a second.
        game.Run(1);
        float wanted = player.noAnimatorWalkMovementSpeed * 0.8f;
        Assert.Equal(wanted, player.Transform.Position.Z - start, wanted * 0.05f);

        game.Scene.Input.Release(KeyCode.W);
        game.Scene.Input.Press(KeyCode.S);
        game.Run(1);
        start = player.Transform.Position.Z;
        game.Run(1);
        wanted = player.noAnimatorWalkBackwardMovementSpeed * -0.8f;
        Assert.Equal(wanted, player.Transform.Position.Z - start, 0.15f);
    }

    [Fact]
    public void SpeedsChangeByFactorsOfWhatTheyWereAtTheStart()
    {
        using var game = TestGame.Load("on-foot");
        game.Run(0.1);
        playerController player = game.Scene.Find<playerController>()!;
        float walk = player.noAnimatorWalkMovementSpeed;
        player.setNoAnimatorGeneralMovementSpeed(0.5f, setOriginalValue: false);
        player.setNoAnimatorGeneralMovementSpeed(0.5f, setOriginalValue: false);
        // Two halves give a half and not a quarter, because each factor applies to the speed at
        // the start: 2 becomes 1 and stays 1.
        Assert.Equal(walk * 0.5f, player.noAnimatorWalkMovementSpeed);
        // With setOriginalValue the factor does not count; otherwise 0 would leave him without any
        // speed.
        player.setNoAnimatorGeneralMovementSpeed(0f, setOriginalValue: true);
        Assert.Equal(walk, player.noAnimatorWalkMovementSpeed);
    }

    [Fact]
    public void TurnsToWhereTheStickPointsWithinAThirdOfASecond()
    {
        using var game = TestGame.Load("on-foot");
        playerController player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(-20f, 0f, -20f);
        game.Hold(1, KeyCode.W);
        game.Scene.Input.Press(KeyCode.D);
        game.Run(0.35);
        // W has made him face along z, 90 degrees away from x, so he must turn by at least about
        // 70 degrees in 0.35 s.
        Assert.InRange(Maths.Angle(player.Transform.Forward, Vector3.UnitX), 0f, 20f);
    }
}
