namespace Tarnwick.Game;

/// <summary>Takes its time to fill the clip.</summary>
public sealed class weaponReload : ComponentPart<playerWeaponSystem>
{
    private Routine? reloadCoroutine;
    private float? secondsOfThis;

    public bool reloading { get; private set; }

    private playerWeaponSystem.weaponInfo settings => Owner.weaponSettings;

    public void reloadWeapon() => reloadWithin(null);

    /// <param name="seconds">For this time; null takes as long as ever.</param>
    internal void reloadWithin(float? seconds)
    {
        stopReloadCoroutine();
        secondsOfThis = seconds;
        reloadCoroutine = StartRoutine(waitToReload());
    }

    /// <summary>When there is anything to do.</summary>
    public void manualReload()
    {
        if (!reloading && settings.weaponUsesAmmo && settings.clipSize < settings.ammoPerClip)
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
        Owner.checkRemainAmmo();
        reloading = false;
        if (settings.useReloadAnimation)
        {
            Owner.weaponAnimation.OrNull()?.Rewind(settings.reloadAnimationName);
        }
    }

    private IEnumerator<Wait> waitToReload()
    {
        Owner.burst.end();
        if (settings.remainAmmo <= 0 && !settings.infiniteAmmo)
        {
            Owner.playWeaponSoundEffect(false);
            yield break;
        }

        reloading = true;
        bool isFirstPerson = Owner.companions.isFirstPerson;
        if (isFirstPerson ? settings.usePreReloadDelayFirstPerson : settings.usePreReloadDelayThirdPerson)
        {
            yield return Wait.Seconds(isFirstPerson ? settings.preReloadDelayFirstPerson : settings.preReloadDelayThirdPerson);
        }

        if (settings.createShellsOnReload)
        {
            Owner.createShells();
        }

        if (isFirstPerson)
        {
            Owner.IKWeaponManager.OrNull()?.reloadWeaponFirstPerson();
        }

        if (isFirstPerson ? settings.useReloadDelayFirstPerson : settings.useReloadDelayThirdPerson)
        {
            yield return Wait.Seconds(isFirstPerson ? settings.reloadDelayFirstPerson : settings.reloadDelayThirdPerson);
        }

        act();
        yield return Wait.Seconds(secondsOfThis ?? (isFirstPerson ? settings.reloadTimeFirstPerson : settings.reloadTimeThirdPerson));
        Owner.checkRemainAmmo();
        reloading = false;
    }

    private void act()
    {
        if (settings.useReloadAnimation && Owner.weaponAnimation.IsAlive())
        {
            Owner.weaponAnimation.SetSpeed(settings.reloadAnimationName, settings.reloadAnimationSpeed);
            Owner.weaponAnimation.Play(settings.reloadAnimationName);
        }

        Owner.playSound(settings.reloadSoundEffect);
        if (settings.dropClipWhenReload && settings.clipModel.IsAlive() && settings.positionToDropClip.IsAlive())
        {
            Transform place = settings.positionToDropClip;
            SceneObject dropped = Scene.Copy(settings.clipModel, place.Position, place.Rotation);
            if (dropped.Get<Collider>() is { } clip && Owner.playerCollider.IsAlive())
            {
                clip.Ignore(Owner.playerCollider);
            }
        }
    }
}
