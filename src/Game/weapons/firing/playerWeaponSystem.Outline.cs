/*
 * Gives the weapons manager members to read, set and call for target marking, sights and changes
 * of ammunition. The fields keep whatever is written to them, while the set methods have empty
 * bodies: calling them, in whatever order, leaves the weapon's settings and the original values as
 * they were.
 */
namespace Tarnwick.Game;

/// <summary>What the weapons manager asks for and the firing doesn't have yet.</summary>
public sealed partial class playerWeaponSystem
{
    public bool silencerActive;
    public bool canMarkTargets;
    public bool canMarkTargetsOnThirdPerson;
    public bool canMarkTargetsOnFirstPerson;
    public bool aimOnFirstPersonToMarkTarget;
    public float maxDistanceToMarkTargets;
    public LayerMask markTargetsLayer;
    /// <summary>
    /// Starts as an empty list, not null, so it can be searched or filled at once.
    /// </summary>
    public List<string> tagListToMarkTargets = [];
    public string markTargetName = "";
    public bool useMarkTargetSound;
    public AudioClip? markTargetSound;

    [NotLevelData] public bool usingSight;

    /// <summary>
    /// This and the other original values can be set only from within this class; until then they
    /// read false, 0 or null.
    /// </summary>
    public bool originalAutomaticMode { get; private set; }

    public float originalFireRate { get; private set; }

    public float originalProjectileDamage { get; private set; }

    public bool orignalUseBurst { get; private set; }

    public bool originalSpreadState { get; private set; }

    public bool originalIsExplosiveState { get; private set; }

    public bool originalDamageTargetOverTimeState { get; private set; }

    public bool originalPushCharacterState { get; private set; }

    public bool originalProjectileWithAbilityState { get; private set; }

    public SceneObject? originalWeaponProjectile { get; private set; }

    /// <summary>
    /// Leaves weaponSettings.clipSize alone, so remainAmmoInClip answers the same before and after.
    /// </summary>
    public void setMagazineSize(int magazineSize) { }

    public void setOriginalMagazineSize() { }

    public void setBurstModeState(bool state) { }

    public void setRemoveDamageOverTimeAmmoState(bool state) { }

    public void setOriginalRemoveDamageOverTimeAmmoState() { }

    public void setSedateAmmoState(bool state) { }

    public void setOriginalSedateAmmoState() { }
}
