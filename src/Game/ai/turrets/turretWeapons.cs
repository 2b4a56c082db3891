/*
 * Keeps apart the weapon that is wanted (currentWeapon) and the one that is out or was last
 * (typeWeaponChoosed). setWeapon changes the wish, activateWeapon carries it out by folding the
 * two guns, switching the laser beam and setting the sound, and deactivateWeapon folds everything
 * in. During a fight setWeapon lets the two differ, and refresh notices this and activates the new
 * weapon. Folding takes time: isMoving tells turretFire to hold its fire and hideWhenIdle to wait.
 * A weapon set through setWeapon is remembered in saved games.
 */
namespace Tarnwick.Game;

/// <summary>Brings out one weapon at a time, and puts it away.</summary>
public sealed class turretWeapons : ComponentPart<AITurret>
{
    internal const string CannonClip = "activateCannon";
    internal const string MachineGunClip = "activateMachineGun";
    private const string Anew = "a turret brings its weapon out when it sees somebody";

    /// <summary>Other than what the level gave it.</summary>
    private weaponType? chosen;

    public weaponType currentWeapon;

    /// <summary>Cannon or laser.</summary>
    public bool randomWeaponAtStart;
    public AudioClip? locatedEnemy;
    public AudioClip? machineGunSound;
    public AudioClip? laserSound;
    public AudioClip? cannonSound;

    /// <summary>With the clip "activateCannon".</summary>
    public SceneObject? cannon;
    public SceneObject? aimCannon;

    /// <summary>With the clip "activateMachineGun".</summary>
    public SceneObject? machineGun;
    public SceneObject? aimMachineGun;

    /// <summary>Carries an <see cref="enemyLaser"/>.</summary>
    public SceneObject? laserBeam;

    /// <summary>
    /// The numbers matter: setWeapon casts to them, change counts round them modulo 3, and saved
    /// games hold them. Renumbering would give old saves another weapon.
    /// </summary>
    public enum weaponType
    {
        cannon = 0,
        laser = 1,
        machineGun = 2,
    }

    /// <summary>The weapon that is out, or was last.</summary>
    public weaponType typeWeaponChoosed { get; private set; }

    [BeginsAnew(Anew, OnlyIfSpared = true)] public bool cannonDeployed { get; private set; }

    [BeginsAnew(Anew, OnlyIfSpared = true)] public bool machineGunDeployed { get; private set; }

    internal bool isMoving => plays(cannon, CannonClip) || plays(machineGun, MachineGunClip);

    [ActsOnce]
    public void setWeapon(int number)
    {
        // A number outside 0 to 2 leaves the weapon as it is, but that weapon still counts as
        // chosen and gets saved.
        currentWeapon = number is >= 0 and <= 2 ? (weaponType)number : currentWeapon;
        chosen = currentWeapon;

        // In a fight the old one has to be put away first.
        typeWeaponChoosed = Owner.targetManager is { onSpotted: true, paused: false } ? typeWeaponChoosed : currentWeapon;
    }

    [ActsOnce]
    public void setRandomWeapon() => setWeapon(Scene.Random.Range(0, 2));

    [ActsOnce]
    public void chooseNextWeapon() => change(1);

    /// <summary>
    /// Two steps forward in a ring of three are one step back: from cannon, (0 + 2) % 3 gives 2,
    /// the machine gun. A step of -1 would give a negative remainder there.
    /// </summary>
    [ActsOnce]
    public void choosePreviousWeapon() => change(2);

    public void activateWeapon()
    {
        // Makes both weapons agree again, so refresh doesn't activate a second time.
        typeWeaponChoosed = currentWeapon;
        Owner.mainAudioSource?.PlayOnce(locatedEnemy, Scene.Random.Range(0.8f, 1.2f));
        bool isCannon = currentWeapon == weaponType.cannon, isMachineGun = currentWeapon == weaponType.machineGun;
        // Both guns are told their new state, so the same call folds the old one in and the new
        // one out.
        cannonDeployed = move(cannon, CannonClip, cannonDeployed, isCannon);
        machineGunDeployed = move(machineGun, MachineGunClip, machineGunDeployed, isMachineGun);
        aimCannon.OrNull()?.SetActive(isCannon);
        aimMachineGun.OrNull()?.SetActive(isMachineGun);
        laserBeam.OrNull()?.SetActive(currentWeapon == weaponType.laser);
        sound(isCannon ? cannonSound : isMachineGun ? machineGunSound : laserSound, loops: currentWeapon == weaponType.laser);
    }

    /// <summary>
    /// Leaves the aiming parts visible, as the guns are still folding in; hideWhenIdle hides them
    /// afterwards. typeWeaponChoosed stays too.
    /// </summary>
    public void deactivateWeapon()
    {
        Owner.mainAudioSource?.Stop();
        cannonDeployed = move(cannon, CannonClip, cannonDeployed, isOut: false);
        machineGunDeployed = move(machineGun, MachineGunClip, machineGunDeployed, isOut: false);
        laserBeam.OrNull()?.SetActive(false);
    }

    internal void write(savedValues kept)
    {
        if (chosen is { } weapon)
        {
            kept.put("weapon", (int)weapon);
        }
    }

    internal void read(savedValues kept)
    {
        if (kept.has("weapon"))
        {
            setWeapon(kept.whole("weapon"));
        }
    }

    internal void prepare()
    {
        typeWeaponChoosed = currentWeapon;
        laserBeam.OrNull()?.Get<enemyLaser>()?.setOwner(Object);
        laserBeam.OrNull()?.SetActive(false);
        aimCannon.OrNull()?.SetActive(false);
        aimMachineGun.OrNull()?.SetActive(false);
        // A weapon read from a saved game before this has set chosen, and no new draw replaces it.
        if (randomWeaponAtStart && chosen == null)
        {
            setRandomWeapon();
        }
    }

    /// <summary>Somebody chose another weapon in the middle of a fight.</summary>
    internal void refresh()
    {
        if (currentWeapon != typeWeaponChoosed)
        {
            activateWeapon();
        }
    }

    internal void hideWhenIdle()
    {
        // Hiding the aiming parts earlier would make them vanish in the middle of the clip.
        if (!isMoving)
        {
            aimCannon.OrNull()?.SetActive(false);
            aimMachineGun.OrNull()?.SetActive(false);
        }
    }

    private void change(int steps)
    {
        setWeapon(((int)currentWeapon + steps) % 3);
        // Activates at once, even in a fight, without waiting for refresh.
        activateWeapon();
    }

    private void sound(AudioClip? clip, bool loops)
    {
        if (Owner.mainAudioSource is { } source && source.IsAlive())
        {
            source.Clip = clip;
            source.Loops = loops;
            // The laser's hum starts here and runs until the source stops; for the guns turretFire
            // plays a sound with each shot.
            if (loops)
            {
                source.Play();
            }
        }
    }

    /// <summary>Returns whether it is out now.</summary>
    internal static bool move(SceneObject? weapon, string clip, bool wasOut, bool isOut)
    {
        // Plays a clip just when the state changes, so repeated calls don't start it again. The
        // new state is returned even if there is no weapon or player to show it.
        if (wasOut != isOut && weapon.IsAlive() && weapon.Get<ClipPlayer>() is { } player)
        {
            (isOut ? (Action<string>)player.PlayForward : player.PlayBackward)(clip);
        }

        return isOut;
    }

    private static bool plays(SceneObject? weapon, string clip) => weapon.IsAlive() && (weapon.Get<ClipPlayer>()?.IsPlaying(clip) ?? false);
}
