using System.Globalization;

namespace Tarnwick.Game;

/// <summary>
/// Rounds, magazine and reserve of a weapon, in hands as on a vehicle, and the one rule by which they are spent and filled.
/// </summary>
public sealed class ammunitionSettings
{
    /// <summary>The clip must hold ammunition to fire.</summary>
    public bool weaponUsesAmmo = true;

    /// <summary>The capacity of the magazine. Set from clipSize at the start.</summary>
    public int ammoPerClip;

    /// <summary>A reload of a partly full clip discards the ammunition left in it.</summary>
    public bool removePreviousAmmoOnClip;

    /// <summary>The reserve never runs out.</summary>
    public bool infiniteAmmo;

    /// <summary>Rounds in reserve, outside the magazine.</summary>
    public int remainAmmo;

    /// <summary>In a level: the capacity of the magazine. Later: the rounds in it.</summary>
    [Within(0, 100000)] public int clipSize;

    /// <summary>At set-up the clip is emptied.</summary>
    public bool startWithEmptyClip;

    /// <summary>An empty clip reloads by itself while the weapon is in use.</summary>
    public bool autoReloadWhenClipEmpty = true;

    /// <summary>The reserve has a maximum (ammoLimit) for pickups.</summary>
    public bool useAmmoLimit;
    public int ammoLimit;

    /// <summary>The reserve with what pickups have promised.</summary>
    public int auxRemainAmmo;

    private bool hasBegun;

    /// <summary>In a loaded game, until it begins.</summary>
    private int? clipLeft;

    /// <summary>Rounds in the clip, also of what still lies in the bag.</summary>
    internal int inClip => clipLeft ?? (startWithEmptyClip && !hasBegun ? 0 : clipSize);

    internal bool isEmpty => weaponUsesAmmo && clipSize < 1;

    internal bool isClipFull => !weaponUsesAmmo || clipSize >= ammoPerClip;

    internal bool hasReserve => remainAmmo > 0 || infiniteAmmo;

    /// <summary>The reserve, as players read it.</summary>
    internal string reserveWords => infiniteAmmo ? "Inf" : remainAmmo.ToString(CultureInfo.InvariantCulture);

    internal string words => $"{clipSize}/{reserveWords}";

    internal bool isFull => useAmmoLimit && remainAmmo >= ammoLimit;

    /// <summary>What pickups may still promise.</summary>
    internal int room => useAmmoLimit ? ammoLimit - auxRemainAmmo : int.MaxValue;

    internal void begin()
    {
        ammoPerClip = clipSize;
        auxRemainAmmo = remainAmmo;
        clipSize = startWithEmptyClip ? 0 : clipSize;
        hasBegun = true;
        if (clipLeft is { } rounds)
        {
            goOnWith(rounds, remainAmmo);
        }
    }

    /// <summary>What a loaded game knows of it. Until it begins, its clip says how much goes in.</summary>
    internal void goOnWith(int clip, int reserve)
    {
        clip = Math.Max(clip, 0);
        clipLeft = hasBegun ? null : clip;
        clipSize = hasBegun ? clip : clipSize;
        remainAmmo = auxRemainAmmo = Math.Max(reserve, 0);
    }

    /// <summary>Out of the clip, as far as it holds so much. A weapon without ammunition has all it needs.</summary>
    internal void use(int amount) => clipSize -= weaponUsesAmmo ? Math.Min(amount, clipSize) : 0;

    /// <summary>Fills the clip out of the reserve.</summary>
    internal void refill()
    {
        int kept = removePreviousAmmoOnClip && !infiniteAmmo ? 0 : clipSize, missing = ammoPerClip - kept;
        int taken = infiniteAmmo ? missing : Math.Min(remainAmmo, missing);
        clipSize = kept + taken;
        store(infiniteAmmo ? 0 : -taken);
    }

    /// <summary>Into the reserve. True where the weapon had nothing at all and now loads itself.</summary>
    internal bool add(int amount)
    {
        bool wasEmpty = remainAmmo == 0 && clipSize == 0;
        store(amount);
        return wasEmpty && autoReloadWhenClipEmpty;
    }

    private void store(int amount)
    {
        remainAmmo += amount;
        auxRemainAmmo = remainAmmo;
    }
}
