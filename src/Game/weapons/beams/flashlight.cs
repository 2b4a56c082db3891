/*
 * Switches a light and, for a lamp on a weapon, shows, turns and charges it frame by frame.
 * setActivated holds the state and plays the sound, and setFlashlightState adds the light's
 * object. While the lamp is lit and its weapon in use, OnFrame turns it and lets magazineEnergy
 * draw on the rounds. When these run out the lamp goes dark with reloading set, and OnFrame then
 * watches for rounds to light it again.
 */
namespace Tarnwick.Game;

/// <summary>
/// A lamp on a weapon. It shines where its bearer aims, and lives on the magazine unless its energy is infinite. One that works alone may
/// hang anywhere, and shines as long as it is on.
/// </summary>
[ActsOnce]
public sealed class flashlight : Component, IAnswersKeys, ISavedProgress
{
    /// <summary>Shown while it shines, and turned.</summary>
    public SceneObject? mainLight;
    public Light? mainFlashlight;
    public bool infiniteEnergy;

    /// <summary>It needs no weapon, and shines to where it is turned.</summary>
    public bool worksAlone;

    /// <summary>Seconds between two payments.</summary>
    public float useEnergyRate;

    /// <summary>Rounds that each payment takes from the magazine.</summary>
    public int amountEnergyUsed;

    public bool useSound;
    public AudioClip? turnOnSound;
    public AudioClip? turnOffSound;
    public AudioSource? mainAudioSource;

    /// <summary>The lamp can shine brighter.</summary>
    public bool useHighIntentity;
    /// <summary>
    /// An intensity of its own that replaces the normal one, not an addition to it.
    /// </summary>
    public float highIntensityAmount;
    public float lightRotationSpeed = 10f;
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    [Partner] public playerWeaponSystem? weaponManager { get => field.OrNull(); set; }

    private readonly magazineEnergy energy = new();
    /// <summary>
    /// Read once in OnCreate, and the value that changeLightIntensity goes back to.
    /// </summary>
    private float originalIntensity;

    public bool isActivated { get; private set; }

    /// <summary>The lamp went out for lack of rounds, and comes back with them.</summary>
    public bool reloading { get; private set; }

    public bool highIntensityActivated { get; private set; }

    bool IAnswersKeys.isOn(string operation) => operation == nameof(changeFlashLightState) && isActivated;

    public void changeFlashLightState() => setFlashlightState(!isActivated);

    /// <summary>
    /// The present state is not compared, so a call with the state it already has still plays the
    /// sound.
    /// </summary>
    public void setFlashlightState(bool state)
    {
        setActivated(state);
        mainLight.OrNull()?.SetActive(state);
    }

    /// <summary>Begins to pay and to turn, without showing the light's object.</summary>
    public void turnOn() => setActivated(true);

    public void turnOff() => setFlashlightState(false);

    public void playSound(bool state)
    {
        if (useSound && mainAudioSource.IsAlive())
        {
            Tarnwick_Utils.checkAudioSourcePitch(mainAudioSource);
            mainAudioSource.PlayOnce(state ? turnOnSound : turnOffSound);
        }
    }

    public void changeLightIntensity(bool state)
    {
        // Without useHighIntentity both directions are ignored, and highIntensityActivated keeps
        // its value.
        if (useHighIntentity && mainFlashlight.IsAlive())
        {
            highIntensityActivated = state;
            mainFlashlight.Intensity = state ? highIntensityAmount : originalIntensity;
        }
    }

    public void setHighIntensity() => changeLightIntensity(true);

    public void setOriginalIntensity() => changeLightIntensity(false);

    void ISavedProgress.write(savedValues kept)
    {
        // A lamp that is dark and not waiting for rounds writes nothing, its brightness included.
        if (isActivated || reloading)
        {
            kept.put("shines", isActivated);
            kept.put("waits for rounds", reloading);
            kept.put("bright", highIntensityActivated);
        }
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (kept.isTrue("shines"))
        {
            setFlashlightState(true);
        }

        // A lamp saved while waiting stays dark here; OnFrame lights it once the rounds are back.
        reloading = kept.isTrue("waits for rounds");
        changeLightIntensity(kept.isTrue("bright"));
    }

    protected override void OnCreate()
    {
        mainAudioSource = mainAudioSource.OrNull() ?? Get<AudioSource>();
        mainFlashlight = mainFlashlight.OrNull() ?? mainLight.OrNull()?.Get<Light>();
        originalIntensity = mainFlashlight.OrNull()?.Intensity ?? 0f;
        // Comes last, so the original intensity is read before a saved bright state can alter it.
        savedProgress.restore(this);
    }

    protected override void OnStart()
    {
        // OnFrame and its helpers use weaponManager without a null test and rest on this check;
        // only a lamp that works alone may lack a weapon.
        if (!worksAlone && !weaponManager.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: flashlight has no weapon");
            Enabled = false;
        }
    }

    protected override void OnFrame()
    {
        if (worksAlone)
        {
            return;
        }

        if (!isActivated)
        {
            // Without reloading set, a dark lamp waits for its switch.
            if (reloading && magazineEnergy.isBack(weaponManager!))
            {
                setFlashlightState(true);
                reloading = false;
            }

            return;
        }

        // A weapon out of use hides the light but leaves isActivated as it is. The return below
        // also spares the rounds, and the lamp shows again by itself when the weapon is back in
        // use.
        bool isInUse = weaponManager!.carryState.isInUse;
        mainLight.OrNull()?.SetActive(isInUse);
        if (!isInUse)
        {
            return;
        }

        turn();
        // With infinite energy the second half is not evaluated, so no rounds are taken.
        if (!infiniteEnergy && !energy.lasts(weaponManager!, useEnergyRate, amountEnergyUsed))
        {
            setFlashlightState(false);
            reloading = true;
        }
    }

    /// <summary>
    /// turnOn goes no further than this, so on a weapon the light's object appears when OnFrame
    /// next finds the weapon in use.
    /// </summary>
    private void setActivated(bool state)
    {
        isActivated = state;
        playSound(state);
    }

    private void turn()
    {
        if (weaponManager!.getMainCameraTransform() is not { } eye || !mainLight.IsAlive())
        {
            return;
        }

        Transform lamp = mainLight.Transform;
        // The part of the remaining angle covered in this frame: at a speed of 10 and a frame of
        // 0.02 seconds it is 0.2, so the lamp closes a fifth of the gap and slows as it arrives.
        float share = Time.Delta * lightRotationSpeed;
        if (isAimed())
        {
            // Works on the world rotation, so the beam follows the view however the weapon is
            // held.
            lamp.Rotation = Rotation.Slerp(lamp.Rotation, Rotation.Look(eye.Forward), share);
        }
        else
        {
            // Works on the local rotation instead, which brings the lamp back in line with its
            // parent.
            lamp.LocalRotation = Rotation.Slerp(lamp.LocalRotation, Quaternion.Identity, share);
        }
    }

    /// <summary>
    /// First person counts as aiming by itself. A moving weapon or the open attachment editor sends
    /// the lamp back to rest, and a missing weaponsManager counts as no editor.
    /// </summary>
    private bool isAimed() =>
        (weaponManager!.aimingInThirdPerson || weaponManager.carryingWeaponInFirstPerson) && !weaponManager.weaponIsMoving()
        && !(weaponsManager?.editingWeaponAttachments ?? false);
}
