namespace Tarnwick.Game;

/// <summary>A weapon's own display.</summary>
public sealed class weaponPanelSettings
{
    public bool useCanvasHUD = true;

    /// <summary>Shows clipSize.</summary>
    public Text? clipSizeText;

    /// <summary>Shows remainAmmo or "Inf".</summary>
    public Text? remainAmmoText;

    /// <summary>The weapon's own HUD object.</summary>
    public SceneObject? HUD;

    /// <summary>The part of the HUD that is moved per view.</summary>
    public SceneObject? ammoInfoHUD;

    /// <summary>The HUD object is shown at all.</summary>
    public bool useHUD;

    /// <summary>Single weapon: move ammoInfoHUD per view.</summary>
    public bool changeHUDPosition;
    public bool disableHUDInFirstPersonAim;

    /// <summary>Target place, third person.</summary>
    public Transform? HUDTransformInThirdPerson;

    /// <summary>Target place, first person.</summary>
    public Transform? HUDTransformInFirstPerson;

    /// <summary>The HUD is shown when dual-wielded in third person.</summary>
    public bool useHUDDualWeaponThirdPerson;
    public bool useHUDDualWeaponFirstPerson;

    /// <summary>Dual weapon: move ammoInfoHUD per view and hand.</summary>
    public bool changeHUDPositionDualWeapon;
    public Transform? HUDRightHandTransformThirdPerson;
    public Transform? HUDLeftHandTransformThirdPerson;
    public Transform? HUDRightHandTransformFirstPerson;
    public Transform? HUDLeftHandTransformFirstPerson;
}
