/*
 * Throws out shells after a shot or on request, and clears them away later. expect() marks shells
 * as due, advance() waits for the slide to open and calls createShells(), which sets the time of
 * ejection, and ejectWhenReady() throws them once that time has come. The queue keeps shells in
 * the order of ejection, so its head is the oldest. Delays and clearing both depend on advance()
 * being called again and again.
 */
namespace Tarnwick.Game;

/// <summary>Empty shells fly out and lie for a while. The oldest of many is thrown again.</summary>
public sealed class weaponCasings : ComponentPart<playerWeaponSystem>
{
    private const int MostShells = 15;

    /// <summary>Seconds after the last shells.</summary>
    private const float TimeToClear = 3f;

    private readonly Queue<weaponShellSystem> shells = [];
    private AudioClip? lastSound;
    private bool areDue;
    /// <summary>
    /// Infinity means that no ejection is waiting.
    /// </summary>
    private double ejectAt = double.PositiveInfinity;
    private double lastEjected;

    public void createShells()
    {
        playerWeaponSystem.weaponInfo settings = Owner.weaponSettings;
        // Cleared so that one shot ejects once, though the slide may stay open over several calls.
        areDue = false;
        ejectAt = Time.Now + (!settings.useShellDelay
            ? 0f : Owner.companions.isFirstPerson ? settings.shellDelayFirsPerson : settings.shellDelayThirdPerson);
        ejectWhenReady();
    }

    /// <summary>A shot was fired.</summary>
    internal void expect() => areDue = !Owner.weaponSettings.createShellsOnReload;

    internal void advance()
    {
        if (areDue && Owner.slide.isOpen)
        {
            createShells();
        }

        ejectWhenReady();
        // Counts from the later of the last shot and the last ejection, and holds off while an
        // ejection waits. With a shot at 10 and shells at 10.5, clearing begins after 13.5.
        if (shells.Count > 0 && Time.Now > Math.Max(Owner.shot.lastShoot, lastEjected) + TimeToClear && double.IsPositiveInfinity(ejectAt))
        {
            while (shells.TryDequeue(out weaponShellSystem? shell))
            {
                if (shell.IsAlive() && !spareObjects.GiveBack(shell.Object))
                {
                    shell.Object.Destroy();
                }
            }
        }
    }

    /// <summary>The weapon is gone; what it threw out still lies for a while.</summary>
    internal void leave()
    {
        while (shells.TryDequeue(out weaponShellSystem? shell))
        {
            shell.OrNull()?.Object.Destroy(TimeToClear);
        }
    }

    private void ejectWhenReady()
    {
        if (Time.Now < ejectAt)
        {
            return;
        }

        ejectAt = double.PositiveInfinity;
        lastEjected = Time.Now;
        foreach (Transform place in Owner.weaponSettings.shellPosition)
        {
            if (take(place) is { } shell)
            {
                Vector3 force = place.Right * (Owner.weaponSettings.shellEjectionForce * Tarnwick_Utils.getCurrentScaleTime());
                shell.setShellValues(force, Owner.companions.playerCollider.OrNull(), chooseSound());
                shells.Enqueue(shell);
            }
        }
    }

    private weaponShellSystem? take(Transform place)
    {
        Vector3 start = Owner.companions.findSeenPlace(place.Position);
        // At 15 shells the oldest is moved to the new place, and the caller enqueues it again as
        // the youngest. If it was destroyed meanwhile it is dropped, and a new one is taken below.
        if (shells.Count >= MostShells && shells.Dequeue() is { } oldest && oldest.IsAlive())
        {
            oldest.Transform.SetPose(start, place.Rotation);
            return oldest;
        }

        return Owner.weaponSettings.shell is { } template && template.IsAlive()
            ? spareObjects.Take(template, start, place.Rotation).Get<weaponShellSystem>()
            : null;
    }

    private AudioClip? chooseSound()
    {
        List<AudioClip> sounds = Owner.weaponSettings.shellDropSoundList;
        // An empty list keeps the sound chosen last, or null if there was none.
        return lastSound = sounds.Count > 0 ? sounds[Scene.Random.Range(0, sounds.Count)] : lastSound;
    }
}
