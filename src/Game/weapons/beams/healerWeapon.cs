namespace Tarnwick.Game;

/// <summary>
/// Heals and refills whoever its bearer aims at while fire is held; the other way round it drains them. Health, fuel and energy have their
/// own pace, and whoever has nothing more to get or to lose is let go, to be found again.
/// </summary>
[ActsOnce]
public sealed class healerWeapon : Component, ISavedProgress
{
    /// <summary>What the aim can meet.</summary>
    public LayerMask layer;
    public bool useWithVehicles;
    public bool useWithCharacters;

    /// <summary>On, the weapon heals and refills; off, it drains.</summary>
    public bool healModeActive;

    public bool canHeal;
    public float healRate;
    public float healtAmount;
    public bool canDamage;
    public float damageRate;
    public float damageAmount;
    public bool canRefillEnergy;
    public float energyRate;
    public float energyAmount;
    public bool canRefillFuel;
    public float fuelRate;
    public float fuelAmount;

    /// <summary>What is given comes out of the magazine, what is taken goes to the weapon's reserve: a round for each point.</summary>
    public bool canGatherHealth;
    public bool canGatherEnergy;
    public bool canGatherFuel;

    /// <summary>What flies to the target. It has this colour while the weapon drains, and its own while it heals.</summary>
    public ParticleSystem? stream;
    public Colour drainingColour = new(1f, 0.3f, 0.25f);

    /// <summary>Glows on the weapon in the same colour.</summary>
    public Light? sign;

    /// <summary>Heard when the weapon is turned round: high to heal, low to drain.</summary>
    public AudioSource? turningSound;
    [Partner] public playerWeaponSystem? weaponManager { get => field.OrNull(); set; }

    private (Colour Start, Colour End) healing;
    private bool isShownToHeal = true;
    private double lastHealth;
    private double lastFuel;
    private double lastEnergy;

    /// <summary>Fire is held.</summary>
    public bool searchinTargets { get; private set; }

    public bool targetFound { get; private set; }

    public SceneObject? currentHealthElement { get; private set; }

    public void downButtonAction() => searchinTargets = true;

    public void upButtonAction()
    {
        searchinTargets = false;
        letGo();
    }

    public void changeMode()
    {
        healModeActive = !healModeActive;
        if (turningSound.IsAlive())
        {
            turningSound.Pitch = healModeActive ? 1.25f : 0.7f;
            turningSound.Play();
        }
    }

    /// <summary>Hands over a target that nobody aimed at.</summary>
    public void changeTriggerState(bool inside, SceneObject? obj, double time)
    {
        currentHealthElement = obj;
        targetFound = inside;
        lastHealth = lastFuel = lastEnergy = time;
    }

    public void checkTarget(SceneObject? target)
    {
        if ((useWithVehicles && applyDamage.isVehicle(target)) || (useWithCharacters && applyDamage.isCharacter(target)))
        {
            changeTriggerState(true, target, Time.Now);
        }
    }

    void ISavedProgress.write(savedValues kept) => kept.put("heals", healModeActive);

    void ISavedProgress.read(savedValues kept) => healModeActive = kept.isTrue("heals");

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        if (!weaponManager.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: healerWeapon has no weapon");
            Enabled = false;
        }

        healing = stream.IsAlive() ? (stream.StartColour, stream.EndColour) : default;
    }

    /// <summary>The weapon was put away, with the finger on the trigger or without.</summary>
    protected override void OnDisable() => upButtonAction();

    protected override void OnFrame()
    {
        if (isShownToHeal != healModeActive)
        {
            showMode();
        }

        if (searchinTargets)
        {
            aim();
        }

        if (!targetFound || !currentHealthElement.IsAlive())
        {
            return;
        }

        if (applyDamage.checkIfDead(currentHealthElement))
        {
            letGo();
            return;
        }

        // One after the other in any case: a full tank says nothing about wounds.
        bool canDoMore = healModeActive
            ? give(canHeal, ref lastHealth, healRate, healtAmount, canGatherHealth, applyDamage.checkIfMaxHealth, applyDamage.setHeal)
                | give(canRefillFuel, ref lastFuel, fuelRate, fuelAmount, canGatherFuel, supplyRoom.hasFullTank, applyDamage.setFuel)
                | give(canRefillEnergy, ref lastEnergy, energyRate, energyAmount, canGatherEnergy,
                    supplyRoom.isCharged, applyDamage.setEnergy)
            : hurt()
                | take(canRefillFuel, ref lastFuel, fuelRate, fuelAmount, canGatherFuel,
                    applyDamage.getCurrentFuelAmount, applyDamage.removeFuel)
                | take(canRefillEnergy, ref lastEnergy, energyRate, energyAmount, canGatherEnergy,
                    applyDamage.getCurrentEnergyAmount, applyDamage.removeEnergy);
        if (!canDoMore)
        {
            letGo();
        }
    }

    private void showMode()
    {
        isShownToHeal = healModeActive;
        (Colour start, Colour end) = healModeActive ? healing : (drainingColour, drainingColour.WithAlpha(0f));
        if (stream.IsAlive())
        {
            (stream.StartColour, stream.EndColour) = (start, end);
        }

        if (sign.IsAlive())
        {
            sign.Colour = start;
        }
    }

    /// <summary>Halves go to the even number.</summary>
    private static int toRounds(float amount) => (int)MathF.Round(amount);

    private void aim()
    {
        Transform? view = weaponManager!.getMainCameraTransform();
        if (view == null || !weaponManager.aimLine.meet(view, Transform.Position, layer, out RayHit hit))
        {
            targetFound = false;
            return;
        }

        if (!targetFound)
        {
            checkTarget(hit.Object);
        }
        else if (hit.Object != currentHealthElement)
        {
            letGo();
        }
    }

    private void letGo() => changeTriggerState(false, null, 0f);

    private bool isDue(ref double last, float rate)
    {
        if (Time.Now <= last + rate)
        {
            return false;
        }

        last = Time.Now;
        return true;
    }

    /// <summary>False if the target needs none, or there is none.</summary>
    private bool give(
        bool isOn, ref double last, float rate, float amount, bool isPaid, Func<SceneObject?, bool> isFull, Action<float, SceneObject?> add)
    {
        if (!isOn || isFull(currentHealthElement) || !weaponManager!.remainAmmoInClip())
        {
            return false;
        }

        if (isDue(ref last, rate))
        {
            add(amount, currentHealthElement);
            if (isPaid)
            {
                weaponManager.useAmmo(toRounds(amount));
            }
        }

        return true;
    }

    /// <summary>False if the target has none left.</summary>
    private bool take(
        bool isOn, ref double last, float rate, float amount, bool isKept,
        Func<SceneObject?, float> rest, Action<float, SceneObject?> remove)
    {
        if (!isOn || rest(currentHealthElement) <= 0f)
        {
            return false;
        }

        if (isDue(ref last, rate))
        {
            remove(amount, currentHealthElement);
            keep(isKept, amount);
        }

        return true;
    }

    private bool hurt()
    {
        if (!canDamage)
        {
            return false;
        }

        if (isDue(ref lastHealth, damageRate))
        {
            Transform target = currentHealthElement!.Transform;
            applyDamage.checkHealth(
                Object, currentHealthElement, damageAmount, Vector3.Zero, target.Position + target.Up,
                weaponManager!.playerControllerGameObject.OrNull() ?? Object,
                damageConstant: true, searchClosestWeakSpot: true);
            keep(canGatherHealth, damageAmount);
        }

        return true;
    }

    private void keep(bool isKept, float amount)
    {
        if (isKept)
        {
            weaponManager!.getAndUpdateAmmo(toRounds(amount));
        }
    }
}
