namespace Tarnwick.Game;

/// <summary>More power while a button is held, for boost energy.</summary>
public sealed class engineBoost : ComponentPart<motorVehicle>
{
    private const string Shake = "Boost";

    public List<ParticleSystem> boostingParticles = [];

    public bool usingBoost { get; private set; }

    /// <summary>What the drive is multiplied by; 1 without boost.</summary>
    public float boostInput { get; private set; } = 1f;

    public void inputHoldOrReleaseTurbo(bool holdingButton)
    {
        if (!Owner.MayAct || !Owner.ignition.isTurnedOn)
        {
            return;
        }

        if (!holdingButton)
        {
            end();
        }
        else if (Owner.MayBoost)
        {
            usingBoost = true;
            Owner.vCamera.OrNull()?.usingBoost(true, Shake);
        }
    }

    /// <summary>Lets flames come out while boosting, and die away after.</summary>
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

    /// <summary>In each frame: pays for it, or ends it when nothing is left or the driver doesn't want to get on.</summary>
    internal void keep()
    {
        if (!usingBoost)
        {
            return;
        }

        if (Owner.hudManager.IsAlive() ? Owner.hudManager.useBoost(Owner.axes.moving) : Owner.axes.moving)
        {
            boostInput = Owner.BoostStrength;
            usingBoosting();
        }
        else
        {
            end();
        }
    }

    internal void end()
    {
        boostInput = 1f;
        if (usingBoost)
        {
            usingBoost = false;

            // The power that turns gravity shakes the view by itself.
            if (Owner.vehicleGravityControlManager.OrNull()?.isGravityPowerActive() != true)
            {
                Owner.vCamera.OrNull()?.usingBoost(false, Shake);
            }

            usingBoosting();
        }
    }
}
