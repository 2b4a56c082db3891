/*
 * Knows the two parents of the weapon: the one in the hands, which begin notes, and the one on the
 * body, which setWeaponParent puts into the settings. The body parent has to be set before begin,
 * which otherwise stops after noting the first. Whether the weapon is one of a pair is read afresh
 * from the IKWeaponManager each time.
 */
namespace Tarnwick.Game;

/// <summary>What the weapon hangs on, and whether it is one of a pair.</summary>
public sealed class weaponPlace : ComponentPart<playerWeaponSystem>
{
    private Transform? originalParent;

    /// <summary>The weapon hangs on <see cref="weaponParentBone"/>, whatever parent it is given.</summary>
    public bool useHumanBodyBonesEnum;
    public HumanBone weaponParentBone;

    public bool useEventOnSetDualWeapon;
    [SwitchedBy(nameof(useEventOnSetDualWeapon))] public SceneEvent eventOnSetRightWeapon = new();
    [SwitchedBy(nameof(useEventOnSetDualWeapon))] public SceneEvent eventOnSetLeftWeapon = new();
    public bool useEventOnSetSingleWeapon;
    public SceneEvent eventOnSetSingleWeapon = new();

    public bool usingDualWeapon => pair is { usingDualWeapon: true };

    public bool usingRightHandDualWeapon => pair is { usingRightHandDualWeapon: true };

    /// <summary>
    /// A mounted weapon, or one without a living IKWeaponManager, has no pair, and both properties
    /// above are then false.
    /// </summary>
    private holdPair? pair => Owner.companions is { isMounted: false, IKWeaponManager: { } hands } && hands.IsAlive() ? hands.pair : null;

    /// <summary>
    /// If the animator or the bone is missing, the given parent is used after all.
    /// </summary>
    public void setWeaponParent(Transform? parent, Animator? animator) =>
        Owner.weaponSettings.weaponParent = useHumanBodyBonesEnum ? animator.OrNull()?.Bone(weaponParentBone) ?? parent : parent;

    /// <summary>Where it belongs in the hands.</summary>
    public Transform? getWeaponParent() => originalParent.OrNull();

    /// <summary>Where it hangs on the body.</summary>
    public Transform? getWeaponsParent() => Owner.weaponSettings.weaponParent.OrNull();

    internal void tellSingle()
    {
        if (useEventOnSetSingleWeapon)
        {
            eventOnSetSingleWeapon.Raise();
        }
    }

    internal void tellSide(bool isRight)
    {
        if (useEventOnSetDualWeapon)
        {
            (isRight ? eventOnSetRightWeapon : eventOnSetLeftWeapon).Raise();
        }
    }

    internal void begin()
    {
        // Has to be read before SetParent below, or the place on the body would be taken for the
        // one in the hands.
        originalParent = Transform.Parent;
        if (getWeaponsParent() is not { } parent)
        {
            return;
        }

        if (!Owner.companions.isFirstPerson)
        {
            Transform.SetParent(parent, keepPose: true);
        }

        if (Owner.companions.IKWeaponManager.OrNull()?.thirdPersonWeaponInfo is { } hold)
        {
            // The keep positions move under the body parent, so that they follow the body and not
            // the weapon; keepPose leaves them where they are at this moment.
            Transform places = Scene.Create($"{Owner.weaponSettings.Name}Keep Positions Parent", parent).Transform;
            hold.keepPosition.OrNull()?.SetParent(places, keepPose: true);
            hold.rightHandDualWeaopnInfo.keepPosition.OrNull()?.SetParent(places, keepPose: true);
            hold.leftHandDualWeaponInfo.keepPosition.OrNull()?.SetParent(places, keepPose: true);
        }
    }
}
