namespace Tarnwick.Game;

/// <summary>Sounds whenever something strikes it.</summary>
public sealed class playSoundOnCollision : Component
{
    /// <summary>The object's own when none is named.</summary>
    public AudioSource? mainAudioSource;

    protected override void OnStart() => mainAudioSource = mainAudioSource.OrNull() ?? Get<AudioSource>();

    protected override void OnCollisionEnter(Collision collision) => mainAudioSource.OrNull()?.Play();
}
