using Tarnwick.Engine;

namespace Tarnwick.Tests;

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
        Time.StepLength = 0.02f * scale;
        game.FrameLength = frameLength;
        game.Run(7);

        Assert.InRange(recorder.Notes.Count(note => note == "clock.step"), 347, 353);
        Assert.Equal(7f * scale, Time.Now, 0.07f * scale);
    }

    [Fact]
    public void AStepHasItsOwnTime()
    {
        List<(float, float)> steps = [];
        recorder.Reactions["step"] = () => steps.Add((MathF.Round(Time.Now, 4), Time.Delta));
        recorder.Reactions["frame"] = () => Assert.Equal(0.05f, Time.Delta);
        game.FrameLength = 0.05;
        game.Frames(2);

        Assert.Equal([(0.02f, 0.02f), (0.04f, 0.02f), (0.06f, 0.02f), (0.08f, 0.02f), (0.1f, 0.02f)], steps);
    }

    [Fact]
    public void APausedGameHasFramesButNoSteps()
    {
        Time.Scale = 0f;
        recorder.Reactions["frame"] = () => Assert.Equal(0f, Time.Delta);
        game.Frames(10);

        Assert.Equal((0, 10), (recorder.Notes.Count(note => note == "clock.step"), recorder.Notes.Count(note => note == "clock.frame")));
        Assert.Equal(0f, Time.Now);
    }
}
