namespace Tarnwick.Game;

/// <summary>What is heard when a character jumps and lands.</summary>
public sealed class leapSounds : Component
{
    [Partner] public AudioSource? voice { get => field.OrNull(); set; }
    [Partner] public playerController? character { get => field.OrNull(); set; }
    public AudioClip? jump;
    public AudioClip? softLanding;
    public AudioClip? hardLanding;

    /// <summary>Metres a second at which a landing is a hard one.</summary>
    public float hardLandingSpeed = 9f;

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
