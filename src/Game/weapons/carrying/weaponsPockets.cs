namespace Tarnwick.Game;

/// <summary>A pocket holds one weapon of those that fit it: who takes a second one loses the first.</summary>
public sealed class weaponsPockets : ComponentPart<playerWeaponsManager>
{
    public List<weaponPocket> weaponPocketList = [];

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
