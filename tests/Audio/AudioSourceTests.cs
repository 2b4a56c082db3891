/*
 * Checks what a sound source does over time and how loud and from which side it is heard, judged
 * by the voices that the scene's audio holds. A fresh game is made for each test, with one camera
 * as the ears and one source whose clip lasts a second. Tests change the source, let the game run
 * and then read the source or its voices, since volume and pan are looked at only after at least
 * one frame.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class AudioSourceTests : IDisposable
{
    private readonly TestGame game = new(("levels/none.json", "{}"));
    private readonly AudioSource source;

    public AudioSourceTests()
    {
        // The ears: distances and sides in the tests below are measured from this camera, which is
        // left where it was created.
        game.Scene.Create("Ears").Add<Camera>();
        source = game.Scene.Create("Source").Add<AudioSource>();
        source.Clip = new AudioClip("clip", "clip.wav", 1f);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The two seconds of pause don't count. After 0.6 s and another 0.3 s the clip stands at 0.9
    /// of its 1 s and still plays; 0.2 s more take it past its end, and its voice has to leave the
    /// list.
    /// </summary>
    [Fact]
    public void AClipPlaysForItsLengthAndGoesOnAfterAPause()
    {
        source.Play();
        game.Run(0.6);
        source.Pause();
        Assert.False(source.IsPlaying);
        game.Run(2);
        source.Play();
        Assert.Equal(0.6f, source.PlayTime, 0.03f);
        game.Run(0.3);
        Assert.True(source.IsPlaying);
        game.Run(0.2);
        Assert.False(source.IsPlaying);
        Assert.Empty(game.Scene.Audio.Voices);
    }

    /// <summary>
    /// Two seconds at a pitch of 0.1 move the clip on by 0.2 s. The next four seconds, half at
    /// pitch 0 and half under the global pause, add nothing, yet the source still counts as
    /// playing. The last second is enough for the remaining 0.8 s.
    /// </summary>
    [Fact]
    public void PitchAndGlobalPauseHoldTheSoundWhereItIs()
    {
        source.Pitch = 0.1f;
        source.Play();
        game.Run(2);
        source.Pitch = 0f;
        game.Run(2);
        source.Pitch = 1f;
        game.Scene.Audio.IsPaused = true;
        game.Run(2);
        Assert.Equal(0.2f, source.PlayTime, 0.01f);
        Assert.True(source.IsPlaying);
        game.Scene.Audio.IsPaused = false;
        game.Run(1);
        Assert.False(source.IsPlaying);
    }

    /// <summary>A world in slow motion growls, and the music of its menus doesn't.</summary>
    [Theory]
    [InlineData(false, 0.1f)]
    [InlineData(true, 0.5f)]
    public void OnlyTheWorldsSoundsAreSlowed(bool isOfMenu, float heard)
    {
        // At a speed of 0.2, half a second of the game is 0.1 s of a sound of the world, while one
        // that plays in pause keeps to the full 0.5 s.
        source.PlaysInPause = isOfMenu;
        game.Scene.Audio.Speed = 0.2f;
        source.Play();
        game.Run(0.5);
        Assert.Equal(heard, source.PlayTime, 0.02f);
    }

    [Fact]
    public void AnotherClipBeginsAtItsStartThoughTheFirstOnePauses()
    {
        source.Play();
        game.Run(0.6);
        source.Pause();
        // The pause at 0.6 s belongs to the first clip. Were it kept for the new one, the time
        // below would be about 0.7 instead of 0.1.
        source.Clip = new AudioClip("other", "other.wav", 1f);
        source.Play();
        game.Run(0.1);
        Assert.Equal(0.1f, source.PlayTime, 0.03f);
        Assert.Same(source.Clip, game.Scene.Audio.Voices[^1].Clip);
    }

    [Fact]
    public void SwitchingLoopingOffLetsThePassPlayOut()
    {
        // After 2.5 s the third pass is half over. Switching looping off leaves its remaining 0.5
        // s to be played, which the following 0.6 s cover.
        source.Loops = true;
        source.Play();
        game.Run(2.5);
        source.Loops = false;
        Assert.True(source.IsPlaying);
        game.Run(0.6);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void OneShotsOverlapAndKeepTheClip()
    {
        AudioClip? clip = source.Clip;
        // A null clip makes no voice: the list below holds just the two shots. Their volumes show
        // that one above 1 is kept and that leaving it out means 1.
        source.PlayOnce(null);
        source.PlayOnce(new AudioClip("shot", "shot.wav", 0.5f), 1.2f);
        source.PlayOnce(new AudioClip("shot", "shot.wav", 0.5f));
        game.Run(0.1);
        Assert.Equal([1.2f, 1f], game.Scene.Audio.Voices.Select(voice => voice.Volume));
        // Play was not called here, so shots alone make the source count as playing, and they
        // don't replace its own clip.
        Assert.True(source.IsPlaying && source.Clip == clip);
        source.Object.SetActive(false);
        game.Frames(1);
        Assert.Empty(game.Scene.Audio.Voices);
    }

    /// <summary>The same wave ten times over is no blast.</summary>
    [Fact]
    public void TheSameSoundFromManyPlacesAtOnceIsAsLoudAsDifferentOnes()
    {
        // Without SpaceBlend, distance has no part in the volumes, so whatever lowers them comes
        // from the sounds starting together.
        AudioSource far = game.Scene.Create("Far").Add<AudioSource>();
        (source.SpaceBlend, far.SpaceBlend, far.Clip) = (0f, 0f, source.Clip);
        source.Play();
        // With the one from Play, four voices begin the same clip at once. At 0.5 each they add up
        // to 2, which is the root of 4 and so what four unrelated waves of full volume reach on
        // average.
        for (int i = 0; i < 3; i++)
        {
            far.PlayOnce(far.Clip, 1f);
        }

        game.Run(0.1);
        Assert.All(game.Scene.Audio.Voices, static voice => Assert.Equal(0.5f, voice.Volume, 0.001f));
        // Starts 0.1 s after the others, so it doesn't coincide with them and keeps its full 0.8.
        source.PlayAnew(0.8f);
        game.Run(0.1);
        Assert.Equal(0.8f, game.Scene.Audio.Voices[^1].Volume, 0.001f);
    }

    /// <summary>
    /// The expected volumes follow 5 divided by the distance: 1 at 5 m, 0.5 at 10, 0.25 at 20 and
    /// 0.1 at 50. Pan is 1 on the right, -1 on the left and 0 straight ahead or behind.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 5, 1f, 0f)]
    [InlineData(10, 0, 0, 0.5f, 1f)]
    [InlineData(-20, 0, 0, 0.25f, -1f)]
    [InlineData(0, 0, -50, 0.1f, 0f)]
    public void DistanceAndSideAreHeard(float x, float y, float z, float volume, float pan)
    {
        source.Transform.Position = new Vector3(x, y, z);
        source.Play();
        game.Frames(1);
        AudioVoice voice = game.Scene.Audio.Voices[0];
        Assert.Equal(volume, voice.Volume, 0.001f);
        Assert.Equal(pan, voice.Pan, 0.001f);
        // Changes the voice that is already playing: one frame later distance and side have no
        // effect on it.
        source.SpaceBlend = 0f;
        game.Frames(1);
        Assert.Equal((1f, 0f), (voice.Volume, voice.Pan));
    }

    /// <summary>Two who share the screen: whatever happens to either is heard, and neither's map or mirror has ears.</summary>
    [Theory]
    [InlineData(100, 1f, 0f)]
    [InlineData(110, 0.5f, 1f)]
    [InlineData(50, 0.1f, 0f)]
    public void EachPartOfTheScreenHasEars(float x, float volume, float pan)
    {
        // The first camera keeps the left half and hears from 0. Of the two in the right half, the
        // one at 100 with the lower order is an ear and the one at 50 is not: a source at 50 is
        // heard at 0.1, as from 50 m away on both sides, and not at full volume. One at 110 is 10
        // m to the right of the second ear, hence 0.5 and a pan of 1.
        game.Scene.Find<Camera>()!.Viewport = new Rectangle(0f, 0f, 0.5f, 1f);
        AddCamera(100f, order: 0);
        AddCamera(50f, order: 1);
        source.Transform.Position = new Vector3(x, 0f, 0f);
        source.Play();
        game.Frames(1);
        AudioVoice voice = game.Scene.Audio.Voices[0];
        Assert.Equal(volume, voice.Volume, 0.001f);
        Assert.Equal(pan, voice.Pan, 0.01f);

        void AddCamera(float place, int order)
        {
            Camera camera = game.Scene.Create("Second").Add<Camera>();
            camera.Transform.Position = new Vector3(place, 0f, 0f);
            camera.Viewport = new Rectangle(0.5f, 0f, 0.5f, 1f);
            camera.DrawOrder = order;
        }
    }

    /// <summary>Shots by the hundred make no garbage.</summary>
    [Fact]
    public void TheNextSoundUsesTheVoiceOfTheOneThatEndedAndIsStillAnother()
    {
        // Voices are reused, so a reference to one doesn't tell which sound it stands for; Number
        // does, and it changes with the next use.
        source.Play();
        AudioVoice voice = game.Scene.Audio.Voices[0];
        long first = voice.Number;
        game.Run(1.2);
        source.PlayOnce(source.Clip);
        // Shortly after its end the voice isn't given out again, so the shot gets another. Half a
        // second later the first one is free, and it stands at index 1 because the shot still
        // plays at index 0.
        Assert.NotSame(voice, game.Scene.Audio.Voices[0]);
        game.Run(0.5);
        source.Play();
        Assert.Same(voice, game.Scene.Audio.Voices[1]);
        Assert.Equal((0f, false), (voice.Time, voice.HasEnded));
        Assert.NotEqual(first, voice.Number);
        // The shot is over by now, after 1.1 s in all. Its end mustn't stop the source, whose clip
        // in the reused voice is only at 0.6 s.
        game.Run(0.6);
        Assert.True(source.IsPlaying);
        Assert.Equal(0.6f, source.PlayTime, 0.03f);
    }
}
