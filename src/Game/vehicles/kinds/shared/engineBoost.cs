namespace Tarnwick.Game;

/// <summary>More power while a button is held, for boost energy; and the jets that show it, which also lift a vehicle that jumps.</summary>
public sealed class engineBoost : ComponentPart<motorVehicle>
{
    private const string Shake = "Boost";

    /// <summary>For which the jets work in a jump.</summary>
    private const float SecondsOfJump = 0.3f;

    /// <summary>Parts of its volume by which their sound comes and goes in a second.</summary>
    private const float Onset = 8f, Fading = 3f;

    private const float Loudness = 0.5f;

    private bool isHeld;
    private double jumpEnds = double.NegativeInfinity;
    private bool wereOn;

    [BeginsAnew("flames come and go", Reach = AnewReach.All)] public List<ParticleSystem> boostingParticles = [];

    public bool usingBoost { get; private set; }

    /// <summary>What the drive is multiplied by; 1 without boost.</summary>
    public float boostInput { get; private set; } = 1f;

    private bool areJetsOn => usingBoost || Time.Now < jumpEnds;

    /// <summary>Held before the driver gets on, it waits for that.</summary>
    public void inputHoldOrReleaseTurbo(bool holdingButton)
    {
        isHeld = holdingButton && Owner.MayAct && Owner.ignition.isTurnedOn && Owner.MayBoost;
        if (!isHeld)
        {
            end();
        }
    }

    /// <summary>Lets flames come out while boosting or jumping, and die away after.</summary>
    [ActsOnce]
    public void usingBoosting()
    {
        foreach (ParticleSystem flame in boostingParticles)
        {
            if (!areJetsOn)
            {
                flame.Stop();
            }
            else if (!flame.IsPlaying)
            {
                flame.Object.SetActive(true);
                flame.Loops = true;
                flame.Play();
            }
        }
    }

    /// <summary>The vehicle jumps, or is lifted on.</summary>
    internal void lift() => jumpEnds = Time.Now + SecondsOfJump;

    /// <summary>The engine stops.</summary>
    internal void rest()
    {
        jumpEnds = double.NegativeInfinity;
        show();
    }

    /// <summary>In each frame: what is seen and heard of the jets.</summary>
    internal void show()
    {
        bool areOn = areJetsOn;
        if (areOn != wereOn)
        {
            wereOn = areOn;
            usingBoosting();
        }

        if (Owner.parts.boostAudio.OrNull() is { } voice)
        {
            voice.Volume = Maths.MoveTowards(
                voice.Volume, areOn ? Loudness : 0f, Loudness * (areOn ? Onset : Fading) * Time.Delta);
        }
    }

    internal void prepare()
    {
        foreach (ParticleSystem flame in boostingParticles)
        {
            flame.Object.SetActive(false);
        }
    }

    /// <summary>In each frame: pays for it, as long as the driver wants to get on. An empty one needs the button again.</summary>
    internal void keep()
    {
        if (!isHeld)
        {
            return;
        }

        if (!Owner.axes.moving || !Owner.MayBoost || Owner.BoostStrength <= 0f)
        {
            end();
        }
        else if (Owner.hudManager.IsAlive() && !Owner.hudManager.useBoost(moving: true))
        {
            isHeld = false;
            end();
        }
        else
        {
            begin();
        }
    }

    private void begin()
    {
        boostInput = Owner.BoostStrength;
        if (!usingBoost)
        {
            usingBoost = true;
            Owner.vCamera?.usingBoost(true, Shake);
        }

        usingBoosting();
    }

    internal void end()
    {
        boostInput = 1f;
        if (usingBoost)
        {
            usingBoost = false;

            // The power that turns gravity shakes the view by itself.
            if (Owner.vehicleGravityControlManager?.powerActivated != true)
            {
                Owner.vCamera?.usingBoost(false, Shake);
            }

            usingBoosting();
        }
    }
}
