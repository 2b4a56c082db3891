namespace Tarnwick.Game;

/// <summary>The weapon's own motion with a shot, forward and back. Until it rests, nothing is fired.</summary>
public sealed class weaponSlide : ComponentPart<playerWeaponSystem>
{
    private bool animationForwardPlayed;
    private bool animationBackPlayed;

    /// <summary>Game time. Seen from picture to picture it would rest only in the next one, and long frames slow the weapon down.</summary>
    private double restsAt;

    /// <summary>Empty, or while it is loaded.</summary>
    private bool wasHeldOpen;

    internal bool hasFireClip { get; private set; }

    internal bool isMoving => isOut && Time.Now < restsAt;

    private bool isOut => hasFireClip && (animationForwardPlayed || animationBackPlayed);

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
        (animationForwardPlayed, animationBackPlayed, wasHeldOpen) = (true, false, false);
        restsAt = Owner.shot.moment + (secondsOfAWay * (Owner.weaponSettings.playAnimationBackward ? 2f : 1f));
        Owner.sounds.playSound(Owner.weaponSettings.cockSound);
    }

    /// <summary>An empty weapon stays open until it is loaded again.</summary>
    internal void goBack()
    {
        string clip = Owner.weaponSettings.animation;
        bool isHeldOpen = Owner.reload.reloading || Owner.magazine.isEmpty;
        wasHeldOpen |= isHeldOpen;
        if (!isOut || isHeldOpen || !Owner.companions.weaponAnimation.IsAlive() || Owner.companions.weaponAnimation.IsPlaying(clip))
        {
            return;
        }

        bool turnsBack = animationForwardPlayed && Owner.weaponSettings.playAnimationBackward;
        (animationForwardPlayed, animationBackPlayed) = (false, turnsBack);
        if (turnsBack)
        {
            restsAt = wasHeldOpen ? Time.Now + secondsOfAWay : restsAt;
            Owner.companions.weaponAnimation.SetTime(clip, Owner.companions.weaponAnimation.GetLength(clip));
            Owner.companions.weaponAnimation.PlayBackward(clip);
        }

        wasHeldOpen = false;
    }

    private float secondsOfAWay =>
        Owner.companions.weaponAnimation!.GetLength(Owner.weaponSettings.animation) / MathF.Max(Owner.weaponSettings.animationSpeed, 0.01f);
}
