/*
 * Checks the conventions and edge cases of Rotation and Maths that the rest of the engine can rely
 * on. Angles are in degrees, positive yaw turns right and positive pitch looks down. Factors are
 * clamped, and degenerate input such as zero vectors, empty ranges or NaN gives a defined result.
 * Functions that move towards a target must reach it exactly.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class MathsTests
{
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(30, 200, 350)]
    [InlineData(90, 40, 0)]
    [InlineData(270, 40, 0)]
    [InlineData(330, 359, 1)]
    public void EulerAnglesReadBackInAFullTurn(float x, float y, float z)
    {
        // Whole turns are taken off and added, and must not show: each angle reads back from 0 up
        // to 360. At a pitch of 90 or 270, yaw and roll turn about the same axis, so only their
        // combination is known; these cases have a roll of 0.
        Vector3 read = Rotation.Euler(x - 360f, y + 720f, z).ToEuler();

        Assert.True(Vector3.Distance(new Vector3(x, y, z), read) < 0.01f, $"{read}");
    }

    /// <summary>From one view to another, the picture would lie on its side on the way.</summary>
    [Theory]
    [InlineData(10f, 0f, -70f, 60f)]
    [InlineData(10f, 0f, 40f, 170f)]
    [InlineData(85f, 0f, -40f, 120f)]
    public void APictureKeepsItsHorizonLevelOnTheWay(float pitch, float yaw, float nextPitch, float nextYaw)
    {
        Quaternion from = Rotation.Euler(pitch, yaw, 0f), to = Rotation.Euler(nextPitch, nextYaw, 0f), last = from;
        for (float part = 0f; part <= 1f; part += 0.02f)
        {
            Quaternion view = Rotation.Slerp(from, to, part, Vector3.Up);
            Vector3 aside = view.Rotate(Vector3.Right);
            // The view is level while its right side has no height. Looking steeply down, more
            // than about 64 degrees, it may tilt, because there the horizon is out of the picture
            // and the view has to turn around.
            Assert.True(MathF.Abs(aside.Y) < 0.03f || view.Rotate(Vector3.Forward).Y < -0.9f, $"{aside} after {part}");
            // One step is a fiftieth of the way. The limit catches a view that stays level but
            // flips round at once.
            Assert.InRange(Rotation.Angle(last, view), 0f, 15f);
            last = view;
        }

        // Adding up 0.02 as a float need not hit 1 exactly, so the end is checked by itself.
        Assert.True(Rotation.Angle(to, Rotation.Slerp(from, to, 1f, Vector3.Up)) < 0.01f);
    }

    [Fact]
    public void PositiveYawTurnsRightAndPositivePitchLooksDown()
    {
        // Sine and cosine of 30 degrees: a half to the right, and the root of 0.75 ahead.
        AssertNear(new Vector3(0.5f, 0, MathF.Sqrt(0.75f)), Rotation.Euler(0, 30, 0).Rotate(Vector3.Forward));
        AssertNear(Vector3.Down, Rotation.Euler(90, 0, 0).Rotate(Vector3.Forward));
        AssertNear(Vector3.Up, Rotation.Euler(0, 0, 90).Rotate(Vector3.Right));

        // Roll comes first, then pitch, then yaw: up goes left, stays there, and ends in front.
        AssertNear(Vector3.Forward, Rotation.Euler(45, 90, 90).Rotate(Vector3.Up));
        // The right factor acts first: the pitch brings up to the front, then the yaw brings the
        // front to the right.
        AssertNear(Vector3.Right, (Rotation.Euler(0, 90, 0) * Rotation.Euler(90, 0, 0)).Rotate(Vector3.Up));
    }

    [Fact]
    public void FactorsAreClampedAndNeverSpreadNotANumber()
    {
        // Infinity counts as 1 and gives 5, while NaN and -1 count as 0 and give 2.
        Assert.Equal((5f, 2f, 2f), (Maths.Lerp(2, 5, float.PositiveInfinity), Maths.Lerp(2, 5, float.NaN), Maths.Lerp(2, 5, -1)));
        Assert.Equal(Quaternion.Identity, Rotation.Slerp(Quaternion.Identity, Rotation.Euler(0, 90, 0), float.NaN));
        Assert.Equal(Vector3.Zero, Vector3.Zero.Normalized());
        Assert.Equal(Quaternion.Identity, Rotation.Look(Vector3.Zero));
    }

    [Theory]
    [InlineData(0f, 3f, 1f)]
    [InlineData(0f, 0f, 1f)]
    [InlineData(1f, 0f, 0f)]
    public void OrthoNormalizeLeavesTheFirstDirectionAndARightAngle(float x, float y, float z)
    {
        Vector3 first = new(0f, 0f, 2f), second = new(x, y, z);
        Maths.OrthoNormalize(ref first, ref second);
        AssertNear(Vector3.Forward, first);
        // From (0, 3, 1) the forward part is removed, which leaves up. (0, 0, 1) is parallel to
        // the first and leaves nothing, so a right angle has to be chosen, and that is up too. (1,
        // 0, 0) is right already.
        AssertNear(new Vector3(x, x == 0f ? 1f : 0f, 0f), second);
    }

    [Fact]
    public void MovingTowardsLandsExactlyOnTheTarget()
    {
        float value = 0f;
        Vector3 place = Vector3.Zero, goal = new(0.3f, 0.1f, 0.7f);
        Quaternion turn = Quaternion.Identity, end = Rotation.Euler(10, 20, 30);
        for (int i = 0; i < 200; i++)
        {
            // 0.7 is no multiple of 0.03: after 23 steps the value is at about 0.69, and the last
            // step must be cut short. Otherwise it would swing around the target.
            value = Maths.MoveTowards(value, 0.7f, 0.03f);
            place = Maths.MoveTowards(place, goal, 0.03f);
            turn = Rotation.RotateTowards(turn, end, 0.7f);
        }

        // Compared without tolerance on purpose, so that callers can test for arrival with
        // equality.
        Assert.Equal((0.7f, goal, end), (value, place, turn));
    }

    [Theory]
    [InlineData(0f)]
    [InlineData(100f)]
    [InlineData(-100f)]
    public void SmoothDampingNeverOvershoots(float velocity)
    {
        float value = 0f;
        for (int i = 0; i < 500; i++)
        {
            // The velocity is carried from call to call and must be kept by the caller. It starts
            // at rest, fast towards the target or fast away from it, and 500 steps make 10
            // seconds.
            value = Maths.SmoothDamp(value, 10f, ref velocity, 0.3f, 0.02f);
            Assert.True(value <= 10f);
        }

        Assert.Equal(10f, value, 0.001f);
    }

    [Fact]
    public void WrappedNumbersGoTheShortWay()
    {
        // The length itself wraps to 0, negative numbers count back from the end, and a length of
        // 0 gives 0 and not NaN.
        Assert.Equal((3f, 0f, 1f, 0f), (Maths.Repeat(-1f, 4f), Maths.Repeat(4f, 4f), Maths.Repeat(5f, 4f), Maths.Repeat(5f, 0f)));
        // Runs up to 2 and back, so 3 is one past the turning point and gives 1.
        Assert.Equal((1f, 2f, 1f), (Maths.PingPong(-1f, 2f), Maths.PingPong(2f, 2f), Maths.PingPong(3f, 2f)));
        // From 350 to 10 it is 20 forwards across zero, and the other way 20 backwards. Exactly
        // half a turn counts as positive.
        Assert.Equal((20f, -20f, 180f),
            (Maths.AngleDifference(350f, 10f), Maths.AngleDifference(10f, 350f), Maths.AngleDifference(0f, 180f)));
        // The first goes up from 350 by its 5 degrees instead of all the way down; the second has
        // 15 to spend but stops at 10.
        Assert.Equal((355f, 10f), (Maths.MoveTowardsAngle(350f, 10f, 5f), Maths.MoveTowardsAngle(0f, 10f, 15f)));
        // Ends may be in falling order: 7 is a quarter of the way from 8 to 4. Equal ends give 0,
        // and a value past the end is clamped to 1.
        Assert.Equal((0.25f, 0f, 1f), (Maths.InverseLerp(8f, 4f, 7f), Maths.InverseLerp(3f, 3f, 5f), Maths.InverseLerp(0f, 1f, 2f)));
    }

    [Fact]
    public void AnglesTellFlatGroundFromSlopes()
    {
        // A tilt of about 0.03 degrees reads as exactly 0, so almost flat ground counts as flat.
        Assert.Equal(0f, Maths.Angle(Vector3.Up, new Vector3(0.0005f, 1, 0)));
        Assert.Equal(1f, Maths.Angle(Vector3.Up, Rotation.Euler(1, 0, 0).Rotate(Vector3.Up)), 0.001f);
        Assert.Equal(90f, Maths.SignedAngle(Vector3.Forward, Vector3.Right, Vector3.Up), 0.001f);
        // The height of 5 is ignored, which leaves forward, a quarter turn to the left of right.
        Assert.Equal(-90f, Maths.SignedAngleOnPlane(Vector3.Right, new Vector3(0, 5, 1), Vector3.Up), 0.001f);
        // Small turns must not be lost: the cosine of half this angle rounds to 1 as a float, so
        // an arc cosine of it would give 0.
        Assert.Equal(0.02f, Rotation.Angle(Quaternion.Identity, Rotation.Euler(0, 0.02f, 0)), 0.001f);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.0001f, $"expected {expected}, was {actual}");
}
