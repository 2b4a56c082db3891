namespace Tarnwick.Game;

/// <summary>Every weapon that the character can ever carry. Whether it owns one, the weapon itself knows.</summary>
public sealed class weaponsRack : ComponentPart<playerWeaponsManager>
{
    private const string Removed = "removed ";

    /// <summary>Left out, it is all that hang below the character.</summary>
    public List<IKWeaponSystem> weaponsList = [];

    [NotLevelData] public string[] avaliableWeaponList = [];
    [NotLevelData] public int weaponToStartIndex;

    /// <summary>The names of those that were taken out of the list: no loaded game has them again.</summary>
    private readonly HashSet<string> removed = [];

    public Transform? rightHandTransform;
    public Transform? leftHandTransform;

    /// <summary>At least one weapon is owned.</summary>
    public bool anyWeaponAvailable { get; private set; }

    public List<IKWeaponSystem> getPlayerWeaponList() => weaponsList;

    /// <summary>The first weapon of exactly that name.</summary>
    public IKWeaponSystem? getIKWeaponSystem(string weaponName)
    {
        int index = getWeaponIndexByName(weaponName);
        return index >= 0 ? weaponsList[index] : null;
    }

    public playerWeaponSystem? getWeaponSystemByName(string weaponName) => getIKWeaponSystem(weaponName)?.getWeaponSystemManager();

    public int getWeaponIndexByName(string weaponName)
    {
        for (int index = 0; index < weaponsList.Count; index++)
        {
            if (weaponsList[index].IsAlive() && weaponsList[index].getWeaponSystemName() == weaponName)
            {
                return index;
            }
        }

        return -1;
    }

    /// <summary>The weapon is there, and not owned yet.</summary>
    public bool checkIfWeaponCanBePicked(string weaponName) => getIKWeaponSystem(weaponName) is { } weapon && !weapon.weaponEnabled;

    public bool checkIfWeaponIsAvailable(string weaponName) => getIKWeaponSystem(weaponName) is { } weapon && weapon.weaponEnabled;

    public bool checkIfWeaponsAvailable() => getNumberOfWeaponsAvailable() > 0;

    public bool moreThanOneWeaponAvailable() => getNumberOfWeaponsAvailable() > 1;

    public int getNumberOfWeaponsAvailable()
    {
        int owned = 0;
        foreach (IKWeaponSystem weapon in weaponsList)
        {
            owned += isOwned(weapon) ? 1 : 0;
        }

        return owned;
    }

    /// <summary>The names of all that are owned.</summary>
    public void getAvailableWeaponListString() => listNames(weaponsList.FindAll(isOwned));

    public void getWeaponListString() => listNames(weaponsList);

    /// <summary>Gives the character every weapon, or takes all.</summary>
    [ActsOnce]
    public void enableOrDisableWeaponsList(bool value)
    {
        foreach (IKWeaponSystem weapon in weaponsList)
        {
            if (!weapon.IsAlive() || weapon.weaponEnabled == value)
            {
                continue;
            }

            if (value)
            {
                Owner.picking.take(weapon);
            }
            else
            {
                weapon.setWeaponEnabledState(false);
                weapon.enableOrDisableWeaponMesh(false);
            }
        }

        if (value && !Owner.hands.isAnythingSelected)
        {
            // Whoever had none could draw none.
            Owner.choice.setFirstWeaponWithLowerKeyNumber();
        }

        getAvailableWeaponListString();
    }

    [ActsOnce]
    public void clearWeaponList()
    {
        weaponsList.ForEach(weapon => removed.Add(weapon.getWeaponSystemName()));
        weaponsList.Clear();
        countAgain();
        getAvailableWeaponListString();
    }

    /// <summary>Takes a weapon out of the list and out of its pocket. One without a pocket stays.</summary>
    [ActsOnce]
    public void removeWeaponFromList(int index)
    {
        if (index >= 0 && index < weaponsList.Count && Owner.picking.remove(weaponsList[index].Object))
        {
            removed.Add(weaponsList[index].getWeaponSystemName());
            weaponsList.RemoveAt(index);
        }
    }

    public void setRightHandTransform(Transform? handTransform) => rightHandTransform = handTransform;

    public void setLeftHandTransform(Transform? handTransform) => leftHandTransform = handTransform;

    /// <summary>Finds all weapons below the character anew and gives them what they need of it.</summary>
    public void setWeaponList()
    {
        removed.Clear();
        weaponsList.Clear();
        collect();
        getAvailableWeaponListString();
    }

    public void enableOrDisableWeaponsMesh(bool state)
    {
        foreach (IKWeaponSystem weapon in weaponsList)
        {
            weapon.OrNull()?.weaponGameObject.OrNull()?.SetActive(state);
        }
    }

    /// <summary>The same for the owned ones only.</summary>
    public void enableOrDisableEnabledWeaponsMesh(bool state)
    {
        foreach (IKWeaponSystem weapon in weaponsList)
        {
            if (isOwned(weapon))
            {
                weapon.weaponGameObject.OrNull()?.SetActive(state);
            }
        }
    }

    /// <summary>Only their looks, as when the camera stands inside the body: whatever they are doing goes on.</summary>
    public void showWeaponsOnBody(bool state)
    {
        foreach (IKWeaponSystem weapon in weaponsList)
        {
            if (isOwned(weapon) && (!weapon.hideWeaponIfKeptInThirdPerson || weapon.carrying))
            {
                weapon.enableOrDisableWeaponMesh(state);
            }
        }
    }

    internal void write(savedValues kept)
    {
        foreach (string name in removed)
        {
            kept.put(Removed + name, true);
        }
    }

    internal void read(savedValues kept)
    {
        removed.UnionWith(kept.below(Removed).all.Keys);
        weaponsList.RemoveAll(weapon => removed.Contains(weapon.getWeaponSystemName()));
    }

    internal static bool isOwned(IKWeaponSystem? weapon) => weapon.IsAlive() && weapon.weaponEnabled;

    internal void countAgain()
    {
        anyWeaponAvailable = checkIfWeaponsAvailable();
        Owner.actions.showButtons(anyWeaponAvailable);
        if (!anyWeaponAvailable)
        {
            // The throwing button is off, and nobody hears when the finger lifts.
            Owner.throwing.relax();
        }
    }

    internal void collect()
    {
        if (weaponsList.Count == 0)
        {
            Object.GetInChildren(weaponsList, includeInactive: true);
        }

        Animator? animator = Owner.playerManager?.animator ?? Owner.Get<Animator>();
        rightHandTransform = rightHandTransform.OrNull() ?? animator?.Bone(HumanBone.RightHand);
        leftHandTransform = leftHandTransform.OrNull() ?? animator?.Bone(HumanBone.LeftHand);
        Transform? chest = (animator?.Bone(HumanBone.Neck) ?? animator?.Bone(HumanBone.Head))?.Parent;
        foreach (IKWeaponSystem weapon in weaponsList)
        {
            introduce(weapon, chest, animator);
        }

        if (avaliableWeaponList.Length == 0)
        {
            getWeaponListString();
        }
    }

    private void introduce(IKWeaponSystem weapon, Transform? chest, Animator? animator)
    {
        weapon.player = weapon.player.OrNull() ?? Object;
        if (weapon.getWeaponSystemManager() is { } firing)
        {
            firing.playerControllerGameObject = firing.playerControllerGameObject.OrNull() ?? Object;
            firing.playerCameraGameObject = firing.playerCameraGameObject.OrNull() ?? Owner.playerCameraManager?.Object;
            firing.setWeaponParent(chest, animator);
            firing.getWeaponComponents();
        }

        weapon.setHandTransform(rightHandTransform, leftHandTransform);
        weapon.setWeaponSystemManager();
    }

    private void listNames(List<IKWeaponSystem> weapons)
    {
        avaliableWeaponList = weapons.ConvertAll(static weapon => weapon.getWeaponSystemName()).ToArray();
        weaponToStartIndex = 0;
    }
}
