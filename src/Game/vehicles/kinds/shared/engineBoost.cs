namespace Tarnwick.Game;

/// <summary>More power while a button is held, for boost energy.</summary>
public sealed class engineBoost : ComponentPart<motorVehicle>
{
    private const string Shake = "Boost";

    private bool isHeld;

    public List<ParticleSystem> boostingParticles = [];

    public bool usingBoost { get; private set; }

    /// <summary>What the drive is multiplied by; 1 without boost.</summary>
    public float boostInput { get; private set; } = 1f;

    /// <summary>Held before the driver gets on, it waits for that.</summary>
    public void inputHoldOrReleaseTurbo(bool holdingButton)
    {
        isHeld = holdingButton && Owner.MayAct && Owner.ignition.isTurnedOn && Owner.MayBoost;
        if (!isHeld)
        {
            end();
        }
    }

    /// <summary>Lets flames come out while boosting, and die away after.</summary>
    [ActsOnce]
    public void usingBoosting()
    {
        foreach (ParticleSystem flame in boostingParticles)
        {
            if (!usingBoost)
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
