/*
 * Fires several shots for one press: begin() loads the count, and each advance() fires at most one
 * shot, when the shot is ready and the slide rests, until the count or the clip runs out.
 */
namespace Tarnwick.Game;

/// <summary>Several shots for one press.</summary>
public sealed class weaponBurst : ComponentPart<playerWeaponSystem>
{
    private int currentBurstAmount;

    public bool shootingBurst { get; private set; }

    public bool isShootingBurst() => shootingBurst;

    internal void begin()
    {
        playerWeaponSystem.weaponInfo settings = Owner.weaponSettings;
        if (settings.automatic && settings.useBurst && !shootingBurst && settings.burstAmount >= 1)
        {
            shootingBurst = true;
            currentBurstAmount = settings.burstAmount;
        }
    }

    internal void end() => shootingBurst = false;

    internal void advance()
    {
        if (!shootingBurst || !Owner.shot.isReady || Owner.slide.isMoving)
        {
            return;
        }

        currentBurstAmount--;
        // Settled before the shot, because shootWeapon is told whether more follow. With a
        // burstAmount of 3 the count runs 2, 1, 0, which gives true, true, false.
        bool goesOn = currentBurstAmount > 0 && !Owner.magazine.isEmpty;
        Owner.shot.shootWeapon(!Owner.companions.isFirstPerson, goesOn);
        shootingBurst = goesOn;
    }
}
