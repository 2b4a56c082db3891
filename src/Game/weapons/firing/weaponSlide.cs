namespace Tarnwick.Game;

/// <summary>The weapon's own motion with a shot, forward and back. Until it rests, nothing is fired.</summary>
public sealed class weaponSlide : ComponentPart<playerWeaponSystem>
{
    private bool animationForwardPlayed;
    private bool animationBackPlayed;

    internal bool hasFireClip { get; private set; }

    internal bool isMoving => hasFireClip && (animationForwardPlayed || animationBackPlayed);

    /// <summary>Shells fly out when the slide is back.</summary>
    internal bool isOpen => !hasFireClip || !animationForwardPlayed || !Owner.companions.weaponAnimation.IsAlive()
        || !Owner.companions.weaponAnimation.IsPlaying(Owner.weaponSettings.animation);

    internal void begin()
    {
        playerWeaponSystem.weaponInfo settings = Owner.weaponSettings;
        hasFireClip = settings.useFireAnimation && Owner.companions.weaponAnimation is { } player
            && player.IsAlive() && player.HasClip(settings.animation);
    }

    internal void play()
    {
        if (!hasFireClip || !Owner.companions.weaponAnimation.IsAlive())
        {
            return;
        }

        Owner.companions.weaponAnimation.SetSpeed(Owner.weaponSettings.animation, Owner.weaponSettings.animationSpeed);
        Owner.companions.weaponAnimation.Play(Owner.weaponSettings.animation);
        animationForwardPlayed = true;
        Owner.sounds.playSound(Owner.weaponSettings.cockSound);
    }

    /// <summary>An empty weapon stays open until it is loaded again.</summary>
    internal void goBack()
    {
        string clip = Owner.weaponSettings.animation;
        bool isHeldOpen = Owner.reload.reloading || Owner.magazine.isEmpty;
        if (!isMoving || isHeldOpen || !Owner.companions.weaponAnimation.IsAlive() || Owner.companions.weaponAnimation.IsPlaying(clip))
        {
            return;
        }

        bool turnsBack = animationForwardPlayed && Owner.weaponSettings.playAnimationBackward;
        animationForwardPlayed = false;
        animationBackPlayed = turnsBack;
        if (turnsBack)
        {
            Owner.companions.weaponAnimation.SetTime(clip, Owner.companions.weaponAnimation.GetLength(clip));
            Owner.companions.weaponAnimation.PlayBackward(clip);
        }
    }
}
