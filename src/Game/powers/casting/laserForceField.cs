namespace Tarnwick.Game;

/// <summary>
/// A beam of a puzzle that strikes the player raises a shield, and free hands send it on, or the beam of a weapon in them.
/// </summary>
public sealed class laserForceField : ComponentPart<otherPowers>
{
    private const float TurnSpeed = 10f;

    private SceneObject? currentLaser;
    private laserDevice.laserType lasertype;
    private weaponLaser? weaponBeam;

    public bool laserAbilityEnabled = true;

    /// <summary>The player's own beam.</summary>
    public SceneObject? playerLaserGameObject;

    private SceneObject? shield => Owner.settings.shield;

    public bool laserActive { get; private set; }

    /// <summary>The beam goes where he looks.</summary>
    internal bool isAimed => playerLaserGameObject is { IsActiveSelf: true };

    private laserPlayer? laserPlayerManager => playerLaserGameObject.OrNull()?.Get<laserPlayer>();

    public void setLaserAbilityEnabledState(bool state) => laserAbilityEnabled = state;

    /// <param name="l">Where the beam comes from.</param>
    public void setLaser(SceneObject l, laserDevice.laserType type) => (currentLaser, lasertype) = (l, type);

    /// <summary>Of several beams that strike him, he sends on the one that came last.</summary>
    internal bool isStruckBy(SceneObject beam) => currentLaser == beam;

    /// <summary>To be called in each frame in which the beam strikes.</summary>
    public void activateLaserForceField(Vector3 pos)
    {
        if (!laserAbilityEnabled)
        {
            return;
        }

        laserActive = true;
        Owner.shield.handOver();
        shield.OrNull()?.SetActive();
        turnShield();
        bool hasFreeHands = Owner.playerControllerManager?.isFree(claims.armed) != false;
        playerLaserGameObject.OrNull()?.SetActive(hasFreeHands);
        if (hasFreeHands)
        {
            laserPlayerManager.OrNull()?.setLaserInfo(lasertype, currentLaser, pos);
        }
        else if (findWeaponBeam() is { weaponLaserEnabled: true } beam)
        {
            beam.setLaserInfo(lasertype, currentLaser, pos);
        }
    }

    public void deactivateLaserForceField()
    {
        if (laserActive)
        {
            // Else the player has raised it himself.
            laserActive = false;
            shield.OrNull()?.SetActive(false);
        }

        laserPlayerManager.OrNull()?.removeLaserInfo();
        weaponBeam.OrNull()?.removeLaserInfo();
        weaponBeam = null;
        playerLaserGameObject.OrNull()?.SetActive(false);
    }

    /// <summary>How often the player's beam bounces.</summary>
    public void setValue(int value) => laserPlayerManager.OrNull()?.setBounces(value);

    private weaponLaser? findWeaponBeam() =>
        weaponBeam = weaponBeam is { IsRunning: true }
            ? weaponBeam : Owner.Get<playerWeaponsManager>()?.currentWeaponSystem.OrNull()?.Object.GetInChildren<weaponLaser>();

    private void turnShield()
    {
        if (shield.IsAlive() && currentLaser.IsAlive())
        {
            Quaternion target = Rotation.Look(currentLaser.Transform.Position - shield.Transform.Position, Owner.Transform.Up);
            shield.Transform.Rotation = Rotation.Slerp(shield.Transform.Rotation, target, Time.Delta * TurnSpeed);
        }
    }
}
