/*
 * Checks the samples that the mixer puts out for the voices of a scene. The scene's clock and the
 * mixer advance separately: game.Frames and game.Run move the voices, while Hear shows them to the
 * mixer and draws samples from it. A test therefore changes the source, runs a frame so that the
 * voice takes the change over, and then listens. The sound is a rising ramp, so the height of a
 * sample tells how far the mixer has come.
 */
using Tarnwick.Desktop;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class MixerTests : IDisposable
{
    /// <summary>
    /// A thousand samples a second, so that one sample is a millisecond and Hear(500) is half a
    /// second.
    /// </summary>
    private const int Rate = 1000;

    private readonly TestGame game = new(("levels/none.json", "{}"));
    private readonly Mixer mixer = new(Rate);
    private readonly AudioSource source;

    /// <summary>One second that rises from silence to full loudness.</summary>
    private readonly SampledSound ramp = new([.. Enumerable.Range(0, 1000).Select(i => (short)(i * 32))], 1, Rate);

    public MixerTests()
    {
        source = game.Scene.Create("Source").Add<AudioSource>();
        source.SpaceBlend = 0f;
        source.Clip = new AudioClip("ramp", "ramp.wav", 1f);
        source.Play();
        game.Frames(1);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void ASoundPlaysAtItsPitch()
    {
        source.Pitch = 2f;
        source.Volume = 0.5f;
        game.Frames(1);
        float[] heard = Hear(100);

        // Twice as fast: sample 99 stands at 198 thousandths, at half the volume, with the room left for others.
        Assert.Equal(0.198f * 0.5f * 0.7f, heard[^1], 0.005f);
        // The last two values are the two channels of the same sample, equal because the source
        // isn't placed in space.
        Assert.Equal(heard[^2], heard[^1]);
    }

    [Fact]
    public void AHeldSoundFallsSilentWithoutAClickAndGoesOnThere()
    {
        float[] before = Hear(500);
        game.Scene.Audio.IsPaused = true;
        game.Frames(1);
        float[] held = Hear(500);
        game.Scene.Audio.IsPaused = false;
        game.Frames(1);
        float[] after = Hear(200);
        Assert.Equal(0f, held[^1]);
        // Joins the three pieces, since a click could also lie just where one ends and the next
        // begins.
        Assert.InRange(LargestStep([.. before, .. held, .. after]), 0f, 0.01f);
        // The ramp goes on from where it was held. Begun anew, 200 samples would reach only 0.2 of
        // it, less than the 0.5 heard before.
        Assert.True(after.Max() > before.Max());
    }

    [Fact]
    public void StoppedAndEndedSoundsLeaveTheMixer()
    {
        Hear(500);
        source.Stop();
        game.Frames(1);
        // The first value after the stop is still loud, as the sound fades instead of breaking
        // off; by the end of these 500 samples it is gone.
        Assert.True(Hear(500)[0] > 0.1f);
        Assert.Equal(0f, Hear(10).Max());

        source.Play();
        game.Frames(1);
        // The mixer is at sample 300 when the scene's 1.1 s end the clip. The next 600 samples
        // lead to 900, about 0.6 loud, and the 200 after them pass the end at 1000.
        Hear(300);
        game.Run(1.1);
        Assert.True(Hear(600).Max() > 0.5f, "the last samples are still on their way when the scene's clock has ended the clip");
        Hear(200);
        Assert.Equal(0f, Hear(10).Max());
    }

    /// <summary>So does whoever draws the bar of the radio to its right end. The sound card's thread would take the game down.</summary>
    [Theory, FrameByFrame]
    [InlineData(1f)]
    [InlineData(0.9999f)]
    public void WhoGoesToTheEndOfASoundHearsNothingMore(float time)
    {
        // Brings the sound into the mixer before the jump. At 0.9999 s it then stands at 999.9,
        // between the last sample and the end, where nothing follows to blend with.
        Hear(100);
        source.PlayTime = time;
        game.Frames(1);
        Hear(100);
        Assert.Equal(0f, Hear(10).Max());
    }

    /// <summary>A pitch that is worked out from a speed may be anything.</summary>
    [Theory]
    [InlineData(5000f)]
    [InlineData(float.PositiveInfinity)]
    [InlineData(float.NaN)]
    public void NoPitchIsTooWild(float pitch)
    {
        // A looping sound doesn't end at such a pitch, so the mixer has to go on finding a place
        // in it. NaN sorts below numbers and would fail the range check. The second round shows
        // that the wild pitch leaves no unusable place behind.
        source.Loops = true;
        source.Pitch = pitch;
        game.Frames(1);
        Assert.All(Hear(100), static value => Assert.InRange(value, -1f, 1f));
        source.Pitch = 1f;
        game.Frames(1);
        Assert.All(Hear(100), static value => Assert.InRange(value, -1f, 1f));
    }

    /// <summary>
    /// Compares values two apart, because the channels alternate and neighbours belong to different
    /// ones.
    /// </summary>
    private static float LargestStep(float[] heard) =>
        Enumerable.Range(2, heard.Length - 2).Max(i => MathF.Abs(heard[i] - heard[i - 2]));

    /// <summary>
    /// Returns two values for each sample. Follow comes first, so that Mix works with the voices as
    /// they are now; whatever clip is asked for, the ramp is given.
    /// </summary>
    private float[] Hear(int samples)
    {
        float[] output = new float[samples * 2];
        mixer.Follow(game.Scene.Audio.Voices, _ => ramp);
        mixer.Mix(output);
        return output;
    }
}
