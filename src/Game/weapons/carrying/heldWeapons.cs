/*
 * Holds one or two weapons by value and filters out destroyed ones at each access, so callers get
 * null or a shorter loop instead of a dead weapon. The struct is its own enumerator: foreach takes
 * a copy and walks that, which leaves the stored value at its start for the next loop.
 */
namespace Tarnwick.Game;

/// <summary>One weapon for both hands, or the right and the left one of a pair. What was destroyed isn't among them any more.</summary>
internal struct heldWeapons(IKWeaponSystem? first, IKWeaponSystem? second = null)
{
    private int passed;

    public IKWeaponSystem Current { get; private set; } = null!;

    /// <summary>Of a pair, the right one, which speaks for both.</summary>
    public readonly IKWeaponSystem? leading => first.OrNull() ?? second.OrNull();

    /// <summary>
    /// A lone weapon is neither right nor left, even if it was passed as the second; leading finds
    /// it in either place.
    /// </summary>
    public readonly IKWeaponSystem? right => isPair ? first : null;

    public readonly IKWeaponSystem? left => isPair ? second : null;

    public readonly bool isPair => first.IsAlive() && second.IsAlive();

    /// <summary>
    /// A reference that was set but is no longer alive counts as lost; a place that was null from
    /// the start doesn't.
    /// </summary>
    public readonly bool hasLost => (first is not null && !first.IsAlive()) || (second is not null && !second.IsAlive());

    public readonly heldWeapons GetEnumerator() => this;

    public bool MoveNext()
    {
        while (passed < 2)
        {
            // The counter rises before the check, so an empty or destroyed first place is passed
            // over and the loop goes on to the second.
            if ((passed++ == 0 ? first : second).OrNull() is { } weapon)
            {
                Current = weapon;
                return true;
            }
        }

        return false;
    }

    public readonly bool has(IKWeaponSystem weapon) => weapon == first || weapon == second;

    /// <summary>
    /// Compares what is still alive: a pair whose right weapon was destroyed equals the left one
    /// held alone, since both have it as leading and no left.
    /// </summary>
    public readonly bool isSame(heldWeapons other) => leading == other.leading && left == other.left;

    public readonly heldWeapons without(IKWeaponSystem weapon) => new(weapon == first ? null : first, weapon == second ? null : second);

    public readonly bool any(Predicate<IKWeaponSystem> isSo)
    {
        foreach (IKWeaponSystem weapon in this)
        {
            if (isSo(weapon))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>False if there is none.</summary>
    public readonly bool all(Predicate<IKWeaponSystem> isSo)
    {
        bool isThere = false;
        foreach (IKWeaponSystem weapon in this)
        {
            if (!isSo(weapon))
            {
                return false;
            }

            isThere = true;
        }

        return isThere;
    }
}
