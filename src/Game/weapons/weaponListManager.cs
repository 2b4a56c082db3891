/*
 * A component whose setSelectingWeaponState accepts either state and changes nothing.
 */
namespace Tarnwick.Game;

/// <summary>The wheel of weapons.</summary>
[Outline("choosing weapons from a wheel")]
public sealed class weaponListManager : Component
{
    public void setSelectingWeaponState(bool state) { }
}
