using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Raylib_cs;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// Plays the sounds of a scene. Call <see cref="Update"/> after each frame. Without a sound card it says so once and stays silent.
/// </summary>
public sealed class SoundPlayer : IDisposable
{
    private const int Rate = 44100;

    /// <summary>Time for the last sounds to fall silent before the card is closed.</summary>
    private const int FadeMilliseconds = 60;

    private readonly Scene scene;
    private readonly Mixer mixer = new(Rate);
    private readonly ConcurrentDictionary<AudioClip, SampledSound?> sounds = [];
    private readonly List<AudioClip> songs = [];
    private readonly Func<AudioClip, SampledSound?> find;
    private readonly FillBuffer fill;
    private readonly AudioStream stream;
    private readonly bool hasCard;
    private int knownClips;

    public unsafe SoundPlayer(Scene scene)
    {
        this.scene = scene;
        find = Find;
        fill = (buffer, frames) => mixer.Mix(new Span<float>(buffer, (int)frames * 2));
        QuietAlsa.Apply();
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.InitAudioDevice();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        hasCard = Raylib.IsAudioDeviceReady();
        if (!hasCard)
        {
            scene.Log.Info("No sound card was found: the game goes on silent.");
            return;
        }

        stream = Raylib.LoadAudioStream(Rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, (delegate* unmanaged[Cdecl]<void*, uint, void>)Marshal.GetFunctionPointerForDelegate(fill));
        Raylib.PlayAudioStream(stream);
    }

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private unsafe delegate void FillBuffer(void* buffer, uint frames);

    public void Update()
    {
        if (!hasCard)
        {
            return;
        }

        if (knownClips != scene.Audio.Clips.Count)
        {
            knownClips = scene.Audio.Clips.Count;
            foreach (AudioClip? clip in scene.Audio.Clips)
            {
                if (clip != null)
                {
                    Find(clip);
                }
            }
        }

        mixer.Follow(scene.Audio.Voices, find);
        ForgetSongs();
    }

    public void Dispose()
    {
        if (hasCard)
        {
            mixer.FadeOut();
            Thread.Sleep(FadeMilliseconds);
            Raylib.StopAudioStream(stream);
            Raylib.UnloadAudioStream(stream);
            Raylib.CloseAudioDevice();
        }

        GC.KeepAlive(fill);
    }

    /// <summary>Null while the file is still being decoded, which happens aside so that no frame waits for it.</summary>
    private SampledSound? Find(AudioClip clip)
    {
        if (!sounds.TryGetValue(clip, out SampledSound? sound) && sounds.TryAdd(clip, null))
        {
            Task.Run(() => sounds.TryUpdate(clip, SampledSound.Load(clip), null));
            if (clip.Read == null && !scene.Audio.Clips.Contains(clip))
            {
                songs.Add(clip);
            }
        }

        return sound;
    }

    /// <summary>What comes from the player's own folders may be long and many: only what plays stays decoded.</summary>
    private void ForgetSongs()
    {
        for (int i = songs.Count - 1; i >= 0; i--)
        {
            if (!IsPlaying(songs[i]))
            {
                sounds.TryRemove(songs[i], out _);
                songs.RemoveAt(i);
            }
        }
    }

    private bool IsPlaying(AudioClip clip)
    {
        IReadOnlyList<AudioVoice> voices = scene.Audio.Voices;
        for (int i = 0; i < voices.Count; i++)
        {
            if (voices[i].Clip == clip)
            {
                return true;
            }
        }

        return false;
    }
}
