namespace Tarnwick.Game;

/// <summary>Where a weapon sits on the body and in the hands.</summary>
[Outline("weapon placement, recoil and sway")]
public sealed class IKWeaponSystem : Component
{
    public string getWeaponSystemName() => "";

    /// <summary>The character owns it.</summary>
    public bool isWeaponEnabled() => false;

    public playerWeaponSystem? getWeaponSystemManager() => null;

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
