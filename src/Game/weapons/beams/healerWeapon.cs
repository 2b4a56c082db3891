namespace Tarnwick.Game;

/// <summary>
/// Heals and refills whoever its bearer aims at while fire is held; the other way round it drains them. One timer serves all it does, and
/// whoever is full, empty or dead is let go, to be found again.
/// </summary>
public sealed class healerWeapon : Component
{
    /// <summary>What the aim can meet.</summary>
    public LayerMask layer;
    public bool useWithVehicles;
    public bool useWithCharacters;

    /// <summary>It gives; else it takes.</summary>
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
    [Partner] public playerWeaponSystem? weaponManager;

    private double lastTime;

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

    public void changeMode() => healModeActive = !healModeActive;

    /// <summary>Hands over a target that nobody aimed at.</summary>
    public void changeTriggerState(bool inside, SceneObject? obj, double time)
    {
        currentHealthElement = obj;
        targetFound = inside;
        lastTime = time;
    }

    public void checkTarget(SceneObject? target)
    {
        if ((useWithVehicles && applyDamage.isVehicle(target)) || (useWithCharacters && applyDamage.isCharacter(target)))
        {
            changeTriggerState(true, target, Time.Now);
        }
    }

    protected override void OnStart()
    {
        if (!weaponManager.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: healerWeapon has no weapon");
            Enabled = false;
        }
    }

    /// <summary>The weapon was put away, with the finger on the trigger or without.</summary>
    protected override void OnDisable() => upButtonAction();

    protected override void OnFrame()
    {
        if (searchinTargets)
        {
            aim();
        }

        if (!targetFound || !currentHealthElement.IsAlive())
        {
            return;
        }

        if (healModeActive)
        {
            _ = give(canHeal, healRate, healtAmount, canGatherHealth, applyDamage.checkIfMaxHealth, applyDamage.setHeal)
                && give(canRefillFuel, fuelRate, fuelAmount, canGatherFuel, applyDamage.checkIfMaxFuel, applyDamage.setFuel)
                && give(canRefillEnergy, energyRate, energyAmount, canGatherEnergy, applyDamage.checkIfMaxEnergy, applyDamage.setEnergy);
        }
        else
        {
            _ = hurt()
                && take(canRefillFuel, fuelRate, fuelAmount, canGatherFuel, applyDamage.getCurrentFuelAmount, applyDamage.removeFuel)
                && take(canRefillEnergy, energyRate, energyAmount, canGatherEnergy, applyDamage.getCurrentEnergyAmount, applyDamage.removeEnergy);
        }
    }

    /// <summary>Halves go to the even number.</summary>
    private static int toRounds(float amount) => (int)MathF.Round(amount);

    private void aim()
    {
        Transform? view = weaponManager!.getMainCameraTransform();
        if (view == null || !weaponManager.aimLine.see(view.Position, view.Forward, Transform.Position, layer, out RayHit hit))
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

    private bool isDue(bool isOn, float rate) => isOn && Time.Now > lastTime + rate;

    /// <summary>False if the target was let go.</summary>
    private bool give(
        bool isOn, float rate, float amount, bool isPaid, Func<SceneObject?, bool> isFull, Action<float, SceneObject?> add)
    {
        if (!isDue(isOn, rate))
        {
            return true;
        }

        if (isFull(currentHealthElement) || !weaponManager!.remainAmmoInClip())
        {
            letGo();
            return false;
        }

        add(amount, currentHealthElement);
        lastTime = Time.Now;
        if (isPaid)
        {
            weaponManager.useAmmo(toRounds(amount));
        }

        return true;
    }

    private bool take(
        bool isOn, float rate, float amount, bool isKept, Func<SceneObject?, float> rest, Action<float, SceneObject?> remove)
    {
        if (!isDue(isOn, rate))
        {
            return true;
        }

        if (rest(currentHealthElement) <= 0f)
        {
            letGo();
            return false;
        }

        remove(amount, currentHealthElement);
        keep(isKept, amount);
        return true;
    }

    private bool hurt()
    {
        if (applyDamage.checkIfDead(currentHealthElement))
        {
            letGo();
            return false;
        }

        if (!isDue(canDamage, damageRate))
        {
            return true;
        }

        Transform target = currentHealthElement!.Transform;
        applyDamage.checkHealth(
            Object, currentHealthElement, damageAmount, Vector3.Zero, target.Position + target.Up, Object,
            damageConstant: true, searchClosestWeakSpot: true);
        keep(canGatherHealth, damageAmount);
        if (applyDamage.checkIfDead(currentHealthElement))
        {
            letGo();
            return false;
        }

        return true;
    }

    private void keep(bool isKept, float amount)
    {
        lastTime = Time.Now;
        if (isKept)
        {
            weaponManager!.getAndUpdateAmmo(toRounds(amount));
        }
    }
}
