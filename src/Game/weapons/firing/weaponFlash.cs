/*
 * Shows a shot at the muzzles: particles are emitted at each one, while the light stays on until
 * advance() finds that darkAt has come.
 */
namespace Tarnwick.Game;

/// <summary>Fire and light at the muzzle. A silencer swallows both.</summary>
public sealed class weaponFlash : ComponentPart<playerWeaponSystem>
{
    private double darkAt = double.PositiveInfinity;

    public void enableMuzzleFlashLight()
    {
        if (!Owner.sounds.silencerActive
            && Owner.weaponSettings is { useMuzzleFlash: true, muzzleFlahsLight: { } light } settings && light.IsAlive())
        {
            light.Object.SetActive();
            // Another shot moves the end on: with a duration of 0.1, flashes at 5.00 and 5.05 keep
            // the light on until 5.15.
            darkAt = Time.Now + settings.muzzleFlahsDuration;
        }
    }

    public void createMuzzleFlash()
    {
        if (!Owner.sounds.silencerActive && Owner.weaponSettings.shootParticles is { } template && template.IsAlive())
        {
            foreach (Transform muzzle in Owner.weaponSettings.projectilePosition)
            {
                particleEmitters.Emit(
                    template, decalManager.decalParent(), Owner.companions.findSeenPlace(muzzle.Position), muzzle.Forward, muzzle.Object);
            }
        }
    }

    internal void advance()
    {
        if (Time.Now >= darkAt)
        {
            // Infinity means that no light waits to be put out, so switching off happens once for
            // each lighting.
            darkAt = float.PositiveInfinity;
            Owner.weaponSettings.muzzleFlahsLight.OrNull()?.Object.SetActive(false);
        }
    }
}
