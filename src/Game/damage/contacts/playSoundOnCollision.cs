namespace Tarnwick.Game;

/// <summary>Sounds whenever something strikes it.</summary>
public sealed class playSoundOnCollision : Component
{
    /// <summary>The object's own when none is named.</summary>
    public AudioSource? mainAudioSource;

    /// <summary>Metres a second with which they meet. What only rolls on, or leans against a fence, is silent.</summary>
    public float leastSpeed;

    protected override void OnStart() => mainAudioSource = mainAudioSource.OrNull() ?? Get<AudioSource>();

    protected override void OnCollisionEnter(Collision collision)
    {
        if (collision.Impact >= leastSpeed)
        {
            mainAudioSource.OrNull()?.Play();
        }
    }
}
