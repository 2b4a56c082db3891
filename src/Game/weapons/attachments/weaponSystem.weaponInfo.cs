namespace Tarnwick.Game;

public sealed partial class weaponSystem
{
    /// <summary>What it fires, and how: as any weapon.</summary>
    public sealed class weaponInfo : playerWeaponSystem.weaponInfo
    {
        /// <summary>Shown beside the rounds.</summary>
        public Texture? weaponIconHUD;

        /// <summary>Seconds of a reload, in both views.</summary>
        public float reloadTime;

        /// <summary>Whoever bears the weapon is too near to what it fires, unless the level wants him hurt.</summary>
        public weaponInfo() => canDamageProjectileOwner = false;
    }
}
