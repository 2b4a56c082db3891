namespace Tarnwick.Game;

/// <summary>Where a weapon sits on the body and in the hands.</summary>
[Outline("weapon placement, recoil and sway")]
public sealed class IKWeaponSystem : Component
{
    /// <summary>Carries the firing component; this is what moves.</summary>
    public SceneObject? weaponGameObject;

    /// <summary>The character owns it.</summary>
    public bool weaponEnabled;

    public string getWeaponSystemName() => getWeaponSystemManager()?.getWeaponSystemName() ?? "";

    /// <summary>The character owns it.</summary>
    public bool isWeaponEnabled() => weaponEnabled;

    public playerWeaponSystem? getWeaponSystemManager() => weaponGameObject.OrNull()?.Get<playerWeaponSystem>();

    /// <summary>How a shot or hit shakes the camera.</summary>
    public sealed class weaponShotShakeInfo
    {
        public float shotForce;
        public float shakeSmooth;
        public float shakeDuration;
        public Vector3 shakePosition;
        public Vector3 shakeRotation;
    }
}
