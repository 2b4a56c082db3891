/*
 * Turns the owner's spread settings and carry state into a random turn for one projectile. The
 * limit is worked out afresh at each call, so a change of settings or of aim counts from the next
 * one.
 */
namespace Tarnwick.Game;

/// <summary>How far projectiles stray.</summary>
public sealed class weaponSpread : ComponentPart<playerWeaponSystem>
{
    /// <summary>Degrees to either side.</summary>
    internal float widest => Owner.weaponSettings is { useProjectileSpread: true } settings ? findAmount(settings) : 0f;

    /// <summary>Angles in degrees by which one projectile is turned.</summary>
    public Vector3 setProjectileSpread()
    {
        float most = widest;
        // The axes are drawn separately: a limit of 2 gives each its own angle between -2 and 2.
        return most > 0f
            ? new Vector3(Scene.Random.Range(-most, most), Scene.Random.Range(-most, most), Scene.Random.Range(-most, most))
            : Vector3.Zero;
    }

    private float findAmount(playerWeaponSystem.weaponInfo settings)
    {
        // With useSpreadAming on and useLowerSpreadAiming off, aiming falls through to the
        // ordinary amounts below.
        if (Owner.carryState.aimingInFirstPerson && (!settings.useSpreadAming || settings.useLowerSpreadAiming))
        {
            return settings.useSpreadAming ? settings.lowerSpreadAmount : 0f;
        }

        bool isOther = Owner.carryState.carryingWeaponInThirdPerson && !settings.sameSpreadInThirdPerson;
        return isOther ? settings.thirdPersonSpreadAmount : settings.spreadAmount;
    }
}
