/*
 * Copies the state of a character's powers into a store of named values and puts it back from
 * there. Both directions must use the same keys, and powers are matched by name, so their order in
 * the list may change between saving and loading. Reading sets flags without raising events or
 * occupying hands; the mode and the shield act on them later.
 */
namespace Tarnwick.Game;

/// <summary>
/// What a saved game keeps of a character's powers: which it has learned, how its player arranged them, and how much energy is left.
/// </summary>
public sealed class powersRecord : ComponentPart<otherPowers>
{
    /// <summary>
    /// A name that held this character would be split on reading and match no power.
    /// </summary>
    private const char Between = '\n';
    private const string Key = "key of ";

    internal void write(savedValues kept)
    {
        // Without powers nothing is written, not even energy or the shield's state.
        if (Owner.shootsettings.powersList.Count == 0)
        {
            return;
        }

        kept.put("powers", namesOf(static power => power.powerEnabled));
        kept.put("aside", namesOf(static power => power.isPutAside));
        Owner.shootsettings.powersList.ForEach(power => kept.put(Key + power.Name, power.numberKey));
        kept.put("current", Owner.shootsettings.powersList.ElementAtOrDefault(Owner.choice.choosedPower)?.Name ?? "");
        kept.put("energy", Owner.energy.getCurrentEnergyAmount());
        kept.put("inHand", Owner.mode.powersModeActive);
        kept.put("shield", Owner.settings.shieldEnabled);
        // A shield that only waits to come back counts as up, so saving meanwhile doesn't lose it.
        kept.put("shieldUp", Owner.shield.activatedShield || Owner.shield.comesBack);
        kept.put("walls", Owner.walls.wallWalkEnabled);
        kept.put("teleport", Owner.teleport.teleportingEnabled);
        kept.put("gravity", Owner.gravityManager is { gravityPowerEnabled: true });
        kept.put("flown", Owner.gravityManager is { power.isWhereItBrought: true });
    }

    internal void read(savedValues kept)
    {
        string[] learned = kept.text("powers").Split(Between), aside = kept.text("aside").Split(Between);
        string current = kept.text("current");
        List<otherPowers.Powers> list = Owner.shootsettings.powersList;
        foreach (otherPowers.Powers power in list)
        {
            power.powerEnabled = learned.Contains(power.Name);
            // Learned wins: a power named in both lists is not put aside.
            power.isPutAside = !power.powerEnabled && aside.Contains(power.Name);
            power.numberKey = kept.has(Key + power.Name) ? kept.whole(Key + power.Name) : power.numberKey;
        }

        // An unknown name gives -1, which becomes 0, the first power.
        Owner.choice.choosedPower = Math.Max(list.FindIndex(power => power.Name == current), 0);
        // Takes away what is missing: with a maximum of 100 and 30 saved, 70 go. This counts on
        // full energy beforehand.
        Owner.energy.removeEnergy(Owner.energy.getMaxEnergyAmount() - kept.number("energy"));
        takeInHand(kept);
        Owner.settings.shieldEnabled = kept.isTrue("shield");
        // The shield's advance raises it once the character can move, and lowers it again unless
        // shield and powers mode are both on.
        Owner.shield.comesBack = kept.isTrue("shieldUp");
        Owner.walls.wallWalkEnabled = kept.isTrue("walls");
        Owner.teleport.teleportingEnabled = kept.isTrue("teleport");
        if (Owner.gravityManager is { } gravity)
        {
            gravity.gravityPowerEnabled = kept.isTrue("gravity");
            gravity.power.isWhereItBrought = kept.isTrue("flown");
        }
    }

    /// <summary>Also once the mode in which he begins has emptied his hands.</summary>
    internal void takeInHand(savedValues kept) => Owner.mode.powersModeActive = kept.isTrue("inHand");

    private string namesOf(Predicate<otherPowers.Powers> which) =>
        string.Join(Between, Owner.shootsettings.powersList.FindAll(which).ConvertAll(static power => power.Name));
}
