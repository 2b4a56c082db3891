namespace Tarnwick.Game;

/// <summary>What is heard when a character jumps and lands.</summary>
public sealed class leapSounds : Component
{
    [Partner] public AudioSource? voice { get => field.OrNull(); set; }
    [Partner] public playerController? character { get => field.OrNull(); set; }
    public AudioClip? jump;
    public AudioClip? softLanding;
    public AudioClip? hardLanding;

    /// <summary>The air that rushes past whoever falls or flies fast; it goes round, and its volume follows the speed.</summary>
    public AudioSource? wind;

    /// <summary>Metres a second at which a landing is a hard one.</summary>
    public float hardLandingSpeed = 9f;

    /// <summary>Metres a second from which on the wind is heard, and at which it is as loud as it gets.</summary>
    private const float LeastWind = 9f, FullWind = 30f;
    private const float Loudness = 0.7f;

    /// <summary>Parts of its volume a second.</summary>
    private const float Onset = 2f, Fading = 6f;

    private bool wasOnGround = true;
    private float fallingSpeed;

    protected override void OnStep()
    {
        if (!character.IsAlive() || !character.mainRigidbody.IsAlive())
        {
            return;
        }

        float climb = Vector3.Dot(character.mainRigidbody.Velocity, Transform.Up);
        bool isOnGround = character.playerOnGround;
        if (isOnGround != wasOnGround)
        {
            wasOnGround = isOnGround;
            play(climb);
        }

        fallingSpeed = isOnGround ? 0f : -climb;
        rush(isOnGround || character.isDown ? 0f : character.mainRigidbody.Velocity.Length());
    }

    protected override void OnDisable() => wind.OrNull()?.Stop();

    private void rush(float speed)
    {
        if (!wind.IsAlive())
        {
            return;
        }

        float wanted = Loudness * Maths.Clamp01((speed - LeastWind) / (FullWind - LeastWind));
        wind.Volume = Maths.MoveTowards(wind.Volume, wanted, (wanted > wind.Volume ? Onset : Fading) * Time.Delta);
        if (wind.IsPlaying != wind.Volume > 0f)
        {
            if (wind.IsPlaying)
            {
                wind.Stop();
            }
            else
            {
                wind.Play();
            }
        }
    }

    /// <summary>
    /// Stepping off an edge makes no sound, and neither does a landing from a step's height. Water has a splash of its own.
    /// </summary>
    private void play(float climb)
    {
        if (!wasOnGround)
        {
            voice?.PlayOnce(climb > 2f ? jump : null, 0.5f);
        }
        else if (fallingSpeed > 1.5f && !shallows.FindOver(Scene, Transform.Position, out _))
        {
            voice?.PlayOnce(fallingSpeed > hardLandingSpeed ? hardLanding : softLanding, Maths.Clamp01(fallingSpeed / 10f));
        }
    }
}
