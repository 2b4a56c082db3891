namespace Tarnwick.Game;

/// <summary>Sounds and smoke that vehicles have in common. Where no source is named for a sound, the vehicle makes one.</summary>
public class vehicleParts
{
    public AudioClip? engineStartClip;

    /// <summary>Goes round while the engine runs.</summary>
    public AudioClip? engineClip;
    public AudioClip? engineEndClip;

    /// <summary>One of them, by chance, for each crash.</summary>
    public List<AudioClip> crashClips = [];

    /// <summary>A template with a <see cref="ParticleSystem"/>, whose burst is emitted where it crashes.</summary>
    public SceneObject? crashParticles;
    public AudioClip? hornClip;

    /// <summary>The air that rushes past; louder with the speed.</summary>
    public AudioClip? windClip;

    /// <summary>Goes round while its jets are on: as it boosts or jumps.</summary>
    public AudioClip? boostClip;

    /// <summary>Smoke of an idle engine, and of one that works hard.</summary>
    public List<ParticleSystem> normalExhaust = [];
    public List<ParticleSystem> heavyExhaust = [];

    [BeginsAnew("made with the first sound")] public AudioSource? engineStartAudio;
    [BeginsAnew("made with the first sound")] public AudioSource? engineAudio;
    [BeginsAnew("made with the first sound")] public AudioSource? crashAudio;
    [BeginsAnew("made when somebody first hoots")] public AudioSource? hornAudio;
    [BeginsAnew("made with the first sound")] public AudioSource? windAudio;
    [BeginsAnew("made with the first sound")] public AudioSource? boostAudio;
}
