/*
 * Takes the settings for aiming, weapon points, lean and shake, and does nothing with them: the
 * method bodies are empty and the class keeps no fields. Calls may therefore come in any order and
 * with a null point, and change neither character nor weapon.
 */
namespace Tarnwick.Game;

/// <summary>Turns the upper body to where the character aims.</summary>
[Outline("turning the upper body while aiming")]
public sealed class upperBodyRotationSystem : Component
{
    public void setCurrentWeaponRotationPoint(Transform? point, IKWeaponSystem.weaponRotationPointInfo info, bool direction) { }

    public void setCurrentRightWeaponRotationPoint(Transform? point, IKWeaponSystem.weaponRotationPointInfo info, bool direction) { }

    public void setCurrentLeftWeaponRotationPoint(Transform? point, IKWeaponSystem.weaponRotationPointInfo info, bool direction) { }

    public void setUsingDualWeaponState(bool state) { }

    public void setUsingWeaponRotationPointState(bool state) { }

    public void enableOrDisableIKUpperBody(bool value) { }

    public void setCurrentBodyRotation(float bodyRotation) { }

    public void checkShakeUpperBodyRotationCoroutine(float extraAngleValue, float speedValue) { }
}
