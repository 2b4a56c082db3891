namespace Tarnwick.Game;

/// <summary>What a saved game keeps of how the weapons are arranged: which two are a pair, and which place of the weapon bar each one has.</summary>
public sealed class weaponsArrangement : ComponentPart<playerWeaponsManager>
{
    private const string Places = "place of ";

    /// <summary>By the right one.</summary>
    private const string Pairs = "beside ";

    private savedValues saved = new();

    internal void write(savedValues kept)
    {
        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            if (Owner.usedByAI || !weaponsRack.isOwned(weapon))
            {
                continue;
            }

            string name = weapon.getWeaponSystemName();
            kept.put(Places + name, weapon.getWeaponSystemKeyNumber());
            if (weapon.pair.isRightOne && Owner.pairing.withMate(weapon).isPair)
            {
                kept.put(Pairs + name, weapon.linkedDualWeaponName);
            }
        }
    }

    internal void read(savedValues kept)
    {
        saved = kept;
        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            string name = weapon.getWeaponSystemName();
            Owner.pairing.join(name, findMate(name));
        }
    }

    /// <summary>The number key of its place on the bar. Null if the saved game knows none.</summary>
    internal int? findKey(string weaponName) => saved.text(Places + weaponName).Length > 0 ? saved.whole(Places + weaponName) : null;

    /// <summary>The left one of the pair of which this is the right one.</summary>
    internal string findMate(string weaponName) => saved.text(Pairs + weaponName);
}
