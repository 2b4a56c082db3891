namespace Tarnwick.Game;

/// <summary>A beam that a weapon holds on its target. It hurts what it touches and lives on the magazine.</summary>
public sealed partial class weaponLaser : laser
{
    private const string WhilePressed = "it burns while somebody presses the trigger";

    [BeginsAnew(WhilePressed)] public bool weaponLaserEnabled;

    /// <summary>Whose beam it is: never hurt by it, and blamed for what it does. Left out, the bearer of the weapon.</summary>
    public SceneObject? player;
    [Partner] public playerWeaponSystem? weaponManager { get => field.OrNull(); set; }

    /// <summary>Left out, the view of the weapon's bearer.</summary>
    public Transform? mainCameraTransform;

    /// <summary>Shown while it is on.</summary>
    public SceneObject? laserLight;

    /// <summary>Seconds between two payments.</summary>
    public float useEnergyRate;

    /// <summary>Rounds that each payment takes from the magazine.</summary>
    public int amountEnergyUsed;

    public AudioSource? mainAudioSource;
    public AudioClip? laserEffect;

    /// <summary>Seconds between two plays of the sound.</summary>
    public float playSoundRate;

    [Part] internal readonly weaponLaserPath path = new();
    [Part] internal readonly weaponLaserHarm harm = new();
    [Part] internal readonly weaponLaserSource source = new();

    private readonly magazineEnergy energy = new();

    private Transform? eye => mainCameraTransform.OrNull() ?? weaponManager?.companions.sight;

    private double lastTimeSoundPlayed;

    /// <summary>The beam went out for lack of rounds and stays out until there are some.</summary>
    public bool reloading { get; private set; }

    [BeginsAnew(WhilePressed)]
    public void enableWeaponLaser() => setWeaponLaserState(true);

    [BeginsAnew(WhilePressed)]
    public void disableWeaponLaser() => setWeaponLaserState(false);

    [BeginsAnew(WhilePressed)]
    public void setWeaponLaserState(bool state)
    {
        weaponLaserEnabled = state && !reloading;
        if (!weaponLaserEnabled && lastTimeSoundPlayed > 0.0)
        {
            // It is heard as long as it is seen, and the next one from its start.
            mainAudioSource.OrNull()?.Stop();
            lastTimeSoundPlayed = 0.0;
        }

        if (!reloading)
        {
            harm.noticeSwitch(state);
            laserLight.OrNull()?.SetActive(state);
            path.show(state);
        }
    }

    public void playWeaponSoundEffect() => mainAudioSource.OrNull()?.PlayOnce(laserEffect);

    protected override void OnStart()
    {
        StartRoutine(laserAnimation());
        if (weaponManager.IsAlive())
        {
            player = player.OrNull() ?? weaponManager.playerControllerGameObject;
        }

        if (eye.IsAlive())
        {
            path.countCasts();
            setWeaponLaserState(weaponLaserEnabled);
        }
        else
        {
            Scene.Log.Error($"{Object.Path}: weaponLaser has no {(weaponManager.IsAlive() ? "camera" : "weapon")}");
            Enabled = false;
        }
    }

    protected override void OnDisable()
    {
        if (weaponLaserEnabled)
        {
            disableWeaponLaser();
        }
    }

    /// <summary>After the weapon has its place in this frame.</summary>
    protected override void OnAfterFrame()
    {
        if (reloading && magazineEnergy.isBack(weaponManager!))
        {
            reloading = false;
        }

        if (!weaponLaserEnabled || eye is not { } view)
        {
            return;
        }

        if (!energy.lasts(weaponManager!, useEnergyRate, amountEnergyUsed))
        {
            disableWeaponLaser();
            reloading = true;
            return;
        }

        if (Time.Now > lastTimeSoundPlayed + playSoundRate)
        {
            lastTimeSoundPlayed = Time.Now;
            playWeaponSoundEffect();
        }

        path.trace(view);
    }

    internal override void handOver() => disableWeaponLaser();

    /// <summary>Whatever is part of the owner.</summary>
    internal bool isOwn(SceneObject item) => player.IsAlive() && item.Transform.IsAtOrBelow(player.Transform);
}
