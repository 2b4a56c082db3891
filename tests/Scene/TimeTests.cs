/*
 * Checks how frames of any length are divided into steps of a fixed length, and what Time says
 * inside each of them. A Recorder notes the callbacks, and its Reactions let a test read or change
 * Time in the middle of a step or frame. Values in real seconds are won as Delta times Slowness.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

[FrameByFrame]
public sealed class TimeTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly Recorder recorder;

    public TimeTests() => recorder = game.Scene.Create("clock").Add<Recorder>();

    private SceneTime Time => game.Scene.Time;

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(1f, 1 / 60.0)]
    [InlineData(1f, 1 / 144.0)]
    [InlineData(1f, 0.07)]
    [InlineData(0.1f, 1 / 60.0)]
    public void ARealSecondHasFiftySteps(float scale, double frameLength)
    {
        Time.Scale = scale;
        // The step shrinks with the scale, so a real second keeps 1 / 0.02 = 50 steps. Seven
        // seconds make 350, and the range of 3 either way allows for a last frame that doesn't fit
        // evenly.
        Time.StepLength = 0.02f * scale;
        game.FrameLength = frameLength;
        game.Run(7);

        Assert.InRange(recorder.Notes.Count(note => note == "clock.step"), 347, 353);
        Assert.Equal(7f * scale, Time.Now, 0.07f * scale);
    }

    [Fact]
    public void AStepHasItsOwnTime()
    {
        List<(double, float)> steps = [];
        recorder.Reactions["step"] = () => steps.Add((Math.Round(Time.Now, 4), Time.Delta));
        recorder.Reactions["frame"] = () => Assert.Equal(0.05f, Time.Delta);
        game.FrameLength = 0.05;
        game.Frames(2);

        // Two frames of 0.05 s hold 0.1 / 0.02 = 5 steps. A frame is two and a half steps long, so
        // the rest of the first has to be carried into the second.
        Assert.Equal([(0.02, 0.02f), (0.04, 0.02f), (0.06, 0.02f), (0.08, 0.02f), (0.1, 0.02f)], steps);
    }

    /// <summary>Else a page that slows the world would make one frame of two seconds for whoever goes on at real speed.</summary>
    [Fact]
    public void WhoeverSlowsTheWorldDoesntMakeTheFrameLonger()
    {
        List<float> seconds = [];
        recorder.Reactions["frame"] = () =>
        {
            // Slowness has to belong to the Delta of the running frame: 0.02 * 1 in the first,
            // then 0.0002 * 100.
            Time.Scale = 0.01f;
            seconds.Add(Time.Delta * Time.Slowness);
        };
        game.Frames(3);
        Assert.All(seconds, static real => Assert.Equal(0.02f, real, 1e-5f));
    }

    /// <summary>Each step has its own length, also in the frame in which somebody slows the world.</summary>
    [Fact]
    public void StepsOfAWorldJustSlowedAreAsLongInRealSeconds()
    {
        List<float> seconds = [];
        recorder.Reactions["step"] = () =>
        {
            seconds.Add(Time.Delta * Time.Slowness);
            (Time.Scale, Time.StepLength) = (0.5f, 0.01f);
        };
        game.FrameLength = 0.06;
        game.Frames(2);
        // The first frame has room for three steps of 0.02 s, so more than three prove that slowed
        // ones, 0.01 * 2, were measured too.
        Assert.True(seconds.Count > 3);
        Assert.All(seconds, static real => Assert.Equal(0.02f, real, 1e-5f));
    }

    [Fact]
    public void StepsAreAsExactAfterFiveHoursAsAtFirst()
    {
        (Time.Scale, Time.StepLength) = (180_000f, 1000f);
        // One frame of 0.1 s at this scale is 18,000 s, or five hours, in 18 steps. The reaction
        // is set only afterwards, as these steps would fail its checks.
        game.FrameLength = 0.1;
        game.Frames(1);
        (Time.Scale, Time.StepLength) = (1f, 0.02f);
        Assert.Equal(5.0, Time.Now / 3600.0, 3);

        double last = Time.Now;
        recorder.Reactions["step"] = () =>
        {
            // At 18,000 a float can only tell apart times about 0.002 s from each other, so such a
            // difference needs the time as a double.
            Assert.Equal(0.02, Time.Now - last, 1e-6);
            Assert.Equal(0.02f, Time.Since(last), 1e-6f);
            last = Time.Now;
        };
        game.FrameLength = 1 / 60.0;
        game.Run(1);
        Assert.Equal(5.0 + (1.0 / 3600.0), last / 3600.0, 1e-5);
    }

    [Fact]
    public void APausedGameHasFramesButNoSteps()
    {
        Time.Scale = 0f;
        recorder.Reactions["frame"] = () => Assert.Equal(0f, Time.Delta);
        game.Frames(10);

        Assert.Equal((0, 10), (recorder.Notes.Count(note => note == "clock.step"), recorder.Notes.Count(note => note == "clock.frame")));
        Assert.Equal(0.0, Time.Now);
    }
}
