namespace Tarnwick.Game;

/// <summary>The parts of a car or motorbike, and what else is heard of them.</summary>
public class wheeledParts : vehicleParts
{
    /// <summary>Marks the centre of mass: a low one keeps it from rolling over.</summary>
    public Transform? COM;

    /// <summary>The visible body, which leans.</summary>
    public Transform? chassis;

    /// <summary>All particle systems below it are the flames of the boost.</summary>
    public SceneObject? boostParticles;

    /// <summary>The squeal of tyres; goes round.</summary>
    public AudioClip? skidClip;

    /// <summary>A wheel strikes a bump, or the vehicle lands.</summary>
    public AudioClip? bumpClip;
    [BeginsAnew("made with the first sound")] public AudioSource? skidAudio;
    [BeginsAnew("made with the first sound")] public AudioSource? gearShiftingSound;
}
