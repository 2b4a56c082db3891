namespace Tarnwick.Game;

/// <summary>Rounds, magazine and reserve of a weapon.</summary>
public sealed class ammunitionSettings
{
    /// <summary>The clip must hold ammunition to fire.</summary>
    public bool weaponUsesAmmo = true;

    /// <summary>The capacity of the magazine. Set from clipSize at the start.</summary>
    public int ammoPerClip;

    /// <summary>A reload of a partly full clip discards the ammunition left in it.</summary>
    public bool removePreviousAmmoOnClip;

    /// <summary>The reserve never runs out.</summary>
    public bool infiniteAmmo;

    /// <summary>Rounds in reserve, outside the magazine.</summary>
    public int remainAmmo;

    /// <summary>In a level: the capacity of the magazine. Later: the rounds in it.</summary>
    [Within(0, 100000)] public int clipSize;

    /// <summary>A reload drops a copy of clipModel.</summary>
    public bool dropClipWhenReload;

    /// <summary>Where the dropped clip is created (position and rotation).</summary>
    public Transform? positionToDropClip;

    /// <summary>Template of the dropped clip.</summary>
    public SceneObject? clipModel;

    /// <summary>At set-up the clip is emptied.</summary>
    public bool startWithEmptyClip;

    /// <summary>An empty clip reloads by itself while the weapon is in use.</summary>
    public bool autoReloadWhenClipEmpty = true;

    /// <summary>The reserve has a maximum (ammoLimit) for pickups.</summary>
    public bool useAmmoLimit;
    public int ammoLimit;

    /// <summary>The reserve with what pickups have promised.</summary>
    public int auxRemainAmmo;
}
