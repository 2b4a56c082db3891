namespace Tarnwick.Engine;

/// <summary>A sound from a file.</summary>
public sealed class AudioClip
{
    internal AudioClip(string name, string file, float length)
    {
        Name = name;
        File = file;
        Length = length;
    }

    public string Name { get; }

    public string File { get; }

    /// <summary>Seconds at normal pitch.</summary>
    public float Length { get; }
}
