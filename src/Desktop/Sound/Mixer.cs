using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// Adds up all sounds of a scene. The game tells what plays once a frame, the sound card asks for samples on a thread of its own.
/// </summary>
internal sealed class Mixer(int rate)
{
    /// <summary>Several loud sounds at once need room.</summary>
    private const float Headroom = 0.7f;

    /// <summary>What is right beside one is still heard with the other ear, 10 dB quieter.</summary>
    private const float FarthestSide = 0.6f;

    private readonly Lock gate = new();
    private readonly Dictionary<AudioVoice, (Track Track, int Jumps, long Number)> tracks = [];
    private readonly List<AudioVoice> ended = [];
    private readonly List<Track> fading = [];

    /// <summary>Takes over what the scene plays now. Sounds that are not decoded yet join later.</summary>
    public void Follow(IReadOnlyList<AudioVoice> voices, Func<AudioClip, SampledSound?> find)
    {
        lock (gate)
        {
            for (int i = 0; i < voices.Count; i++)
            {
                Follow(voices[i], find);
            }

            foreach (AudioVoice voice in tracks.Keys)
            {
                if (voice.HasEnded)
                {
                    ended.Add(voice);
                }
            }

            foreach (AudioVoice voice in ended)
            {
                tracks.Remove(voice, out (Track Track, int Jumps, long Number) last);
                FadeOut(voice, last.Track);
            }

            ended.Clear();
            fading.RemoveAll(static track => track.IsSilent);
        }
    }

    /// <summary>Lets everything fall silent.</summary>
    public void FadeOut()
    {
        lock (gate)
        {
            foreach ((Track track, _, _) in tracks.Values)
            {
                track.Pitch = 0f;
            }
        }
    }

    /// <summary>Fills pairs of left and right.</summary>
    public void Mix(Span<float> output)
    {
        output.Clear();
        lock (gate)
        {
            foreach ((Track track, _, _) in tracks.Values)
            {
                track.AddTo(output, rate);
            }

            foreach (Track track in fading)
            {
                track.AddTo(output, rate);
            }
        }

        for (int i = 0; i < output.Length; i++)
        {
            // Too loud bends softly instead of breaking off.
            float value = output[i] * Headroom;
            output[i] = MathF.Abs(value) < 0.5f ? value : MathF.CopySign(1f - (0.25f / MathF.Abs(value)), value);
        }
    }

    /// <summary>What ended by itself still plays its last samples; what was stopped falls silent quickly.</summary>
    private void FadeOut(AudioVoice voice, Track track)
    {
        track.Loops = false;
        track.Pitch = voice.Time < voice.Clip.Length ? 0f : track.Pitch;
        fading.Add(track);
    }

    private void Follow(AudioVoice voice, Func<AudioClip, SampledSound?> find)
    {
        if (!tracks.TryGetValue(voice, out (Track Track, int Jumps, long Number) known) || known.Number != voice.Number)
        {
            known.Track?.Pitch = 0f;
            if (find(voice.Clip) is not { } sound)
            {
                return;
            }

            known = (new Track(sound), 0, voice.Number);
            if (voice.Clip.Read != null)
            {
                // The sound of a film doesn't wait until it is decoded: it keeps up with the picture.
                known.Track.Jump(voice.Time);
            }
        }

        if (known.Jumps != voice.Jumps)
        {
            known.Track.Jump(voice.Time);
        }

        tracks[voice] = (known.Track, voice.Jumps, voice.Number);
        Track track = known.Track;
        track.Pitch = voice.Pitch;
        track.Loops = voice.Loops;

        // The same power from every direction.
        float angle = ((voice.Pan * FarthestSide) + 1f) * MathF.PI * 0.25f;
        track.Left = voice.Volume * MathF.Cos(angle) * MathF.Sqrt(2f);
        track.Right = voice.Volume * MathF.Sin(angle) * MathF.Sqrt(2f);
    }
}
