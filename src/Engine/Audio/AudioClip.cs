namespace Tarnwick.Engine;

/// <summary>A sound file, ".wav" or ".ogg".</summary>
public sealed class AudioClip : IAsset<AudioClip>
{
    /// <summary>Makes a clip that stands for a file; reading it is up to who plays it.</summary>
    public AudioClip(string name, string file, float length)
    {
        Name = name;
        File = file;
        Length = length;
    }

    /// <summary>Makes a clip of plain sound within another file, such as that of a film.</summary>
    /// <param name="read">Gives the bytes of a WAV file; called on another thread.</param>
    public AudioClip(string name, float length, Func<byte[]> read)
        : this(name, "", length) => Read = read;

    public string Name { get; }

    /// <summary>Gives the bytes of a WAV file where there is no file of its own.</summary>
    public Func<byte[]>? Read { get; }

    public string File { get; }

    /// <summary>Seconds at normal pitch.</summary>
    public float Length { get; }

    /// <summary>The clip of this name in the content folder's "sounds", with or without folders before it.</summary>
    public static AudioClip? Find(Scene scene, string name) => scene.Audio.Find(name);

    public static IEnumerable<string> Names(Scene scene) => scene.Audio.ClipNames;
}
