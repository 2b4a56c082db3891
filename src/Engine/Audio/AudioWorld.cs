using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>All sound of one scene. It goes on silent, but otherwise the same, where there is no sound card.</summary>
public sealed class AudioWorld
{
    private const string Folder = "sounds";

    private static readonly string[] Endings = [".wav", ".ogg"];
    private static readonly SharedFiles<float> Lengths = new(static path =>
        SoundFile.ReadLength(path) is { } length ? length : Result<float>.Failed("is neither a WAV nor an Ogg Vorbis sound"));

    private readonly Scene scene;
    private readonly Dictionary<string, AudioClip?> clips = new(StringComparer.Ordinal);
    private readonly List<AudioVoice> voices = [];
    private readonly List<AudioSource> sources = [];
    private readonly List<Camera> views = [];
    private long soundsBegun;
    private long soundsHeard;

    internal AudioWorld(Scene scene) => this.scene = scene;

    /// <summary>Holds every sound; survives the loading of levels.</summary>
    public bool IsPaused { get; set; }

    /// <summary>
    /// A loaded game is put together, or stands still in its first picture. What is done for that was heard before it was saved.
    /// </summary>
    public bool IsSettling { get; set; }

    /// <summary>0..1, for everything.</summary>
    public float Volume { get; set => field = Maths.Clamp01(value); } = 1f;

    /// <summary>How fast the sounds of the world play, and how deep. Menus, and whatever else plays in a pause, keep their own.</summary>
    public float Speed { get; set => field = float.IsFinite(value) ? MathF.Max(0f, value) : field; } = 1f;

    /// <summary>Whose ears hear it. Unless set, those of the main camera, and of each player who has a part of the screen.</summary>
    public Transform? Listener { get; set; }

    /// <summary>Every sound that plays.</summary>
    public IReadOnlyList<AudioVoice> Voices => voices;

    /// <summary>Every running source.</summary>
    public IReadOnlyList<AudioSource> Sources => sources;

    /// <summary>The clips that were asked for so far.</summary>
    public IReadOnlyCollection<AudioClip?> Clips => clips.Values;

    /// <summary>Of what happens now, only what lasts is still to be heard.</summary>
    internal bool IsDoneAgain => IsSettling || scene.IsReplay;

    internal IEnumerable<string> ClipNames => ContentFiles.All(scene.Options.ContentFolder, Folder, Endings).Select(ContentFiles.NameOf);

    /// <summary>The clip of this name, or null.</summary>
    public AudioClip? Find(string name)
    {
        if (!clips.TryGetValue(name, out AudioClip? clip))
        {
            string? file = ContentFiles.Find(scene.Options.ContentFolder, Folder, name, Endings);
            clips[name] = clip = file != null ? Open(name, Path.Combine(scene.Options.ContentFolder, file)) : null;
        }

        return clip;
    }

    /// <summary>A sound from anywhere on the disk, or null with a line in the log.</summary>
    public AudioClip? Open(string name, string file)
    {
        try
        {
            Result<float> length = Lengths.Find(file) ?? Result<float>.Failed("is gone");
            if (length.Ok)
            {
                return new AudioClip(name, file, length.Value);
            }

            scene.Log.Error($"{file} {length.Error}");
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            scene.Log.Error($"The sound {file} can't be read: {problem.Message}");
        }

        return null;
    }

    /// <summary>
    /// Plays a clip once, from no place in the world and also while all sound is held: for menus. A missing clip is skipped, and so is
    /// what a loaded game does again.
    /// </summary>
    public void PlayOnce(AudioClip? clip, float volume)
    {
        if (clip != null && !IsDoneAgain)
        {
            Begin(new AudioVoice(null), clip, volume, isOneShot: true);
        }
    }

    internal void Add(AudioSource source) => sources.Add(source);

    internal void Remove(AudioSource source) => sources.Remove(source);

    internal void Begin(AudioVoice voice, AudioClip clip, float factor, bool isOneShot)
    {
        voice.Begin(++soundsBegun, clip, factor, isOneShot);
        voice.IsListed = true;
        voices.Add(voice);
    }

    /// <summary>Sounds go on in real time: slow motion reaches them only by their pitch.</summary>
    internal void Advance(double realSeconds)
    {
        int kept = 0;
        scene.Rendering.FindViews(views);
        for (int i = 0; i < voices.Count; i++)
        {
            AudioVoice voice = voices[i];
            if (voice.HasEnded)
            {
                voice.IsListed = false;
                continue;
            }

            voice.Advance((float)realSeconds, this);
            voices[kept++] = voice;
        }

        voices.RemoveRange(kept, voices.Count - kept);
        Thin();
    }

    /// <summary>
    /// Ten crates that break at once are ten times the same wave, as loud as a hundred. Each gives way to the others, so that together they
    /// are as loud as ten different sounds.
    /// </summary>
    private void Thin()
    {
        int first = voices.Count;
        while (first > 0 && voices[first - 1].Number > soundsHeard)
        {
            first--;
        }

        soundsHeard = soundsBegun;
        for (int i = first; i < voices.Count; i++)
        {
            float sum = 0f, power = 0f;
            for (int other = first; other < voices.Count; other++)
            {
                if (voices[other].Clip == voices[i].Clip)
                {
                    float volume = voices[other].Volume / voices[other].Share;
                    sum += volume;
                    power += volume * volume;
                }
            }

            voices[i].GiveWay(sum > 0f ? MathF.Sqrt(power) / sum : 1f);
        }
    }

    /// <summary>
    /// How loud a source arrives, and from which side. Players who share the screen share the loudspeakers, too: it is as loud as it is for
    /// the nearest, and what one has on his left and the other on his right sounds from between.
    /// </summary>
    internal (float Loudness, float Pan) Place(AudioSource source)
    {
        if (source.SpaceBlend <= 0f)
        {
            return (1f, 0f);
        }

        if (Listener.OrNull() is { } ears)
        {
            return Blend(source, Hear(source, ears));
        }

        float loudest = 0f, sides = 0f, weights = 0f;
        foreach (Camera view in views)
        {
            if (view.IsAlive())
            {
                (float loudness, float side) = Hear(source, view.Transform);
                loudest = MathF.Max(loudest, loudness);
                sides += side * loudness * loudness;
                weights += loudness * loudness;
            }
        }

        return weights > 0f ? Blend(source, (loudest, sides / weights)) : (1f, 0f);
    }

    private static (float Loudness, float Pan) Hear(AudioSource source, Transform ears)
    {
        Vector3 way = source.Transform.Position - ears.Position;
        float distance = way.Length(), near = MathF.Max(source.MinDistance, 0.01f);
        float side = distance > 0f ? Vector3.Dot(way / distance, ears.Right) * MathF.Min(1f, distance / near) : 0f;
        return (near / MathF.Max(near, distance), side);
    }

    private static (float Loudness, float Pan) Blend(AudioSource source, (float Loudness, float Pan) heard) =>
        (Maths.Lerp(1f, heard.Loudness, source.SpaceBlend), heard.Pan * source.SpaceBlend);
}
