/*
 * Runs a reload as a routine: it waits through the optional delays, starts animation, hands and
 * sound in act, waits for the reload time and only then has the magazine filled. A new reload
 * replaces the one under way. While reloading is true, weaponShot fires nothing and weaponSlide
 * stays open. endsAt is kept beside the routine so that others can ask for the seconds left.
 */
namespace Tarnwick.Game;

/// <summary>Takes its time to fill the clip.</summary>
[ActsOnce]
public sealed class weaponReload : ComponentPart<playerWeaponSystem>
{
    private Routine? reloadCoroutine;
    private float? secondsOfThis;
    private double endsAt;
    /// <summary>
    /// Set when the reload animation starts, cleared when the routine reaches its end. A reload
    /// stopped in between leaves it true, which tells bringHandBack that the hand still has to
    /// return.
    /// </summary>
    private bool isHandAway;

    public bool reloading { get; private set; }

    internal float secondsLeft => Time.Until(endsAt);

    /// <summary>More rounds fit into the clip.</summary>
    internal bool isClipOpen => settings.weaponUsesAmmo && settings.clipSize < settings.ammoPerClip;

    private playerWeaponSystem.weaponInfo settings => Owner.weaponSettings;

    public void reloadWeapon() => reloadWithin(null);

    /// <param name="seconds">For this time; null takes as long as ever.</param>
    internal void reloadWithin(float? seconds)
    {
        // Two routines at once would both fill the magazine and write the same fields. The seconds
        // are stored before the start because the routine reads them.
        stopReloadCoroutine();
        secondsOfThis = seconds;
        reloadCoroutine = StartRoutine(waitToReload());
    }

    /// <summary>When there is anything to do.</summary>
    public void manualReload()
    {
        // With 24 of 30 rounds this starts a reload; with 30 of 30, or during a reload, it does
        // nothing.
        if (!reloading && isClipOpen)
        {
            reloadWeapon();
        }
    }

    public void stopReloadCoroutine()
    {
        StopRoutine(reloadCoroutine);
        reloading = false;
    }

    /// <summary>Ends a reload at once, with a full clip.</summary>
    public void stopReloadAction()
    {
        Owner.magazine.checkRemainAmmo();
        reloading = false;
        if (settings.useReloadAnimation)
        {
            Owner.companions.weaponAnimation.OrNull()?.Rewind(settings.reloadAnimationName);
        }
    }

    /// <summary>A hand that fetched a magazine when its bearer was hidden has its grip on the weapon again.</summary>
    internal void bringHandBack()
    {
        if (isHandAway && !reloading && Owner.companions.weaponAnimation is { } clips && clips.IsAlive())
        {
            isHandAway = false;
            // 1 is the end of the clip, so playing from there gives the last pose without going
            // through the motion again.
            clips.SetNormalizedTime(settings.reloadAnimationName, 1f);
            clips.Play(settings.reloadAnimationName);
        }
    }

    private IEnumerator<Wait> waitToReload()
    {
        // Comes before the check of the reserve, so a burst ends even when there is nothing to
        // load.
        Owner.burst.end();
        if (!settings.ammunition.hasReserve)
        {
            // False asks for the click of an empty weapon. Leaving here keeps reloading false.
            Owner.sounds.playWeaponSoundEffect(false);
            yield break;
        }

        reloading = true;
        endsAt = Time.Now + (secondsOfThis ?? settings.reloadTimeThirdPerson);
        // Read once, so that a change of view during the waits doesn't mix the delays and times of
        // both views.
        bool isFirstPerson = Owner.companions.isFirstPerson;
        if (isFirstPerson ? settings.usePreReloadDelayFirstPerson : settings.usePreReloadDelayThirdPerson)
        {
            yield return Wait.Seconds(isFirstPerson ? settings.preReloadDelayFirstPerson : settings.preReloadDelayThirdPerson);
        }

        if (settings.createShellsOnReload)
        {
            Owner.casings.createShells();
        }

        if (isFirstPerson)
        {
            Owner.companions.IKWeaponManager.OrNull()?.reloadWeaponFirstPerson();
        }

        if (isFirstPerson ? settings.useReloadDelayFirstPerson : settings.useReloadDelayThirdPerson)
        {
            yield return Wait.Seconds(isFirstPerson ? settings.reloadDelayFirstPerson : settings.reloadDelayThirdPerson);
        }

        // The delays come on top: 0.2 and 0.3 seconds of delay and a reload time of 1.5 fill the
        // clip after 2 seconds. A time given to reloadWithin replaces only the 1.5.
        float seconds = secondsOfThis ?? (isFirstPerson ? settings.reloadTimeFirstPerson : settings.reloadTimeThirdPerson);
        // Set anew before act, which passes secondsLeft on to the hands in third person.
        endsAt = Time.Now + seconds;
        act();
        yield return Wait.Seconds(seconds);
        Owner.magazine.checkRemainAmmo();
        reloading = isHandAway = false;
    }

    private void act()
    {
        if (settings.useReloadAnimation && Owner.companions.weaponAnimation.IsAlive())
        {
            Owner.companions.weaponAnimation.SetSpeed(settings.reloadAnimationName, settings.reloadAnimationSpeed);
            Owner.companions.weaponAnimation.Play(settings.reloadAnimationName);
            isHandAway = true;
        }

        if (!Owner.companions.isFirstPerson)
        {
            Owner.companions.IKWeaponManager.OrNull()?.reload.reloadInThirdPerson(secondsLeft);
        }

        Owner.sounds.playSound(settings.reloadSoundEffect);
        if (settings.dropClipWhenReload && settings.clipModel.IsAlive() && settings.positionToDropClip.IsAlive())
        {
            Transform place = settings.positionToDropClip;
            SceneObject dropped = Scene.Copy(settings.clipModel, place.Position, place.Rotation);
            dropped.Get<Rigidbody>()?.ComeOff(Owner.companions.playerCollider.OrNull()?.Object);
            if (dropped.Get<Collider>() is { } clip && Owner.companions.playerCollider.IsAlive())
            {
                // Otherwise the dropped clip could bump into its bearer.
                clip.Ignore(Owner.companions.playerCollider);
            }
        }
    }
}
