namespace Tarnwick.Game;

/// <summary>A weapon that is mounted on another one.</summary>
[Outline("weapons of attachments")]
public sealed partial class weaponSystem : Component
{
    public void setUsingWeaponState(bool state) { }
}
