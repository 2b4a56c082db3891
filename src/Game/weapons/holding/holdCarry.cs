namespace Tarnwick.Game;

/// <summary>Whether the weapon is in the hands, aimed, or on its way.</summary>
public sealed class holdCarry : ComponentPart<IKWeaponSystem>
{
    /// <summary>The weapon shall be in the hands. Whether it is there yet, <see cref="carryingWeapon"/> tells.</summary>
    public bool carrying { get; private set; }

    public bool carryingWeapon { get; private set; }

    /// <summary>From the moment when a hand reaches for it until it begins to go back.</summary>
    internal bool isDrawn => Owner.firing.OrNull()?.carryingWeapon() ?? false;

    /// <summary>The weapon isn't at rest on the body.</summary>
    internal bool isOut => carrying || carryingWeapon || moving || isDrawn;

    public bool aiming => Owner.firing.OrNull()?.isAimingWeapon() ?? false;

    /// <summary>Drawn, put away, aimed, reloaded or edited right now.</summary>
    public bool moving { get; private set; }

    public bool isPlayerCarringWeapon() => carryingWeapon;

    public bool isWeaponMoving() => moving;

    /// <summary>The way to the hands begins, or that back.</summary>
    internal void want(bool state) => carrying = state;

    internal void setMoving(bool state) => moving = state;

    internal void arrive()
    {
        moving = false;
        carryingWeapon = carrying;
    }
}
