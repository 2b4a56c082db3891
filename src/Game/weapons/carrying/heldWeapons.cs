namespace Tarnwick.Game;

/// <summary>What the hands hold, or take when they draw: one weapon, or the right and the left one of a pair.</summary>
internal struct heldWeapons(IKWeaponSystem? first, IKWeaponSystem? second)
{
    private int passed;

    public IKWeaponSystem Current { get; private set; } = null!;

    /// <summary>It speaks for both.</summary>
    public readonly IKWeaponSystem? leading => first.OrNull();

    public readonly heldWeapons GetEnumerator() => this;

    public bool MoveNext()
    {
        while (passed < 2)
        {
            if ((passed++ == 0 ? first : second).OrNull() is { } weapon)
            {
                Current = weapon;
                return true;
            }
        }

        return false;
    }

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
