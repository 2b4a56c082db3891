namespace Tarnwick.Game;

/// <summary>
/// Weapons that lie in the world become the character's own. A pocket holds one weapon of those that fit it: who takes a second one loses
/// the first.
/// </summary>
[ActsOnce]
public sealed class weaponsPicking : ComponentPart<playerWeaponsManager>
{
    public List<weaponPocket> weaponPocketList = [];

    /// <summary>Seconds in which the key that draws means the found weapon, which is on its way into the hands by itself.</summary>
    private const float Surprise = 1.5f;

    private double drawnAt = double.NegativeInfinity;

    /// <summary>A picked weapon becomes the selected one.</summary>
    public bool setWeaponWhenPicked;

    /// <summary>But not in place of one that is drawn: whoever walks over a weapon goes on with what he holds.</summary>
    public bool keepDrawnWeaponWhenPicked;

    /// <summary>Weapons live in the inventory.</summary>
    public bool storePickedWeaponsOnInventory;

    internal bool hasJustDrawn => Time.Now < drawnAt + Surprise;

    /// <summary>Takes the weapon of that name, in whatever letter case. False if there is none, or no place for it.</summary>
    public bool pickWeapon([NameOf<playerWeaponSystem.weaponInfo>] string weaponName) =>
        own(weaponName, comesIntoHands: setWeaponWhenPicked);

    /// <summary>As <see cref="pickWeapon"/>, for what a friend found: whoever is busy elsewhere goes on with what he has in hand.</summary>
    internal bool receive(string weaponName) => own(weaponName, comesIntoHands: false);

    private bool own(string weaponName, bool comesIntoHands)
    {
        IKWeaponSystem? weapon = Owner.rack.weaponsList.Find(weapon =>
            weapon.IsAlive() && weapon.getWeaponSystemName().Equals(weaponName, StringComparison.OrdinalIgnoreCase));
        if (weapon == null || weapon.weaponEnabled)
        {
            return weapon != null;
        }

        bool wasArmed = Owner.hands.areArmed, isFirst = !Owner.rack.anyWeaponAvailable;
        IKWeaponSystem? mate = findOwnedMate(weapon);
        if (mate != null && !makeRoom(mate))
        {
            return false;
        }

        take(weapon);
        comesIntoHands &= !keepDrawnWeaponWhenPicked || !Owner.hands.stayArmed || isMateOfDrawn(weapon);
        if (comesIntoHands || isFirst || !Owner.hands.isAnythingSelected)
        {
            select(weapon, draws: comesIntoHands || wasArmed);
        }

        return true;
    }

    /// <summary>The weapon could be taken without throwing another one out of its pocket.</summary>
    public bool hasRoomFor(string weaponName) =>
        Owner.rack.getIKWeaponSystem(weaponName) is { } weapon && !weapon.weaponEnabled && findOwnedMate(weapon) == null;

    public void enableWeaponByName(string weaponName)
    {
        if (storePickedWeaponsOnInventory)
        {
            Owner.playerInventoryManager?.tryToPickUpObjectByName(weaponName);
        }
        else
        {
            pickWeapon(weaponName);
        }
    }

    private bool isMateOfDrawn(IKWeaponSystem weapon) => Owner.hands.chosen.any(Owner.pairing.withMate(weapon).has);

    /// <summary>From now on it is owned, and hangs on the body.</summary>
    internal void take(IKWeaponSystem weapon)
    {
        weapon.setHandsIKTargetValue(0f, 0f);
        weapon.setIKWeight(0f, 0f);
        weapon.setWeaponEnabledState(true);
        weapon.enableOrDisableWeaponMesh(Owner.view.isThirdPersonView && !weapon.hideWeaponIfKeptInThirdPerson);
    }

    private bool makeRoom(IKWeaponSystem mate)
    {
        bool isDropped = Owner.dropping.dropCurrentWeapon(mate, false, false);
        if (!isDropped)
        {
            Owner.notice.refuse(mate.getWeaponSystemName(), Owner.notice.cantPickWeaponMessage);
        }

        return isDropped;
    }

    /// <summary>Nobody who sneaks gets up for it.</summary>
    private void select(IKWeaponSystem weapon, bool draws)
    {
        draws &= Owner.mode.weaponsModeActive && Owner.bearer.canMove;
        Owner.hands.choose(Owner.pairing.withMate(weapon), draws && Owner.playerManager is not { posture.needsEmptyHands: true });
        if (draws)
        {
            Owner.hands.drawLater();
            drawnAt = Time.Now;
        }
    }

    internal bool remove(SceneObject weapon) => find(weapon)?.weaponList.Remove(weapon) ?? false;

    /// <summary>The owned weapon that lies where this one would go.</summary>
    internal IKWeaponSystem? findOwnedMate(IKWeaponSystem weapon)
    {
        foreach (SceneObject other in find(weapon.Object)?.weaponList ?? [])
        {
            if (other.OrNull()?.Get<IKWeaponSystem>() is { } mate && mate != weapon && mate.weaponEnabled)
            {
                return mate;
            }
        }

        return null;
    }

    private weaponListOnPocket? find(SceneObject weapon)
    {
        foreach (weaponPocket pocket in weaponPocketList)
        {
            if (pocket.weaponOnPocketList.FindLast(place => place.weaponList.Contains(weapon)) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    public sealed class weaponPocket
    {
        public string Name = "";
        public Transform? pocketTransform;
        public List<weaponListOnPocket> weaponOnPocketList = [];
    }

    public sealed class weaponListOnPocket
    {
        public string Name = "";

        /// <summary>One of these at a time.</summary>
        public List<SceneObject> weaponList = [];
    }
}
