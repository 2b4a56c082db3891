namespace Tarnwick.Game;

/// <summary>What a saved game keeps of a character's powers: which it has learned, and how much energy is left.</summary>
public sealed class powersRecord : ComponentPart<otherPowers>
{
    private const char Between = '\n';

    internal void write(savedValues kept)
    {
        if (Owner.shootsettings.powersList.Count == 0)
        {
            return;
        }

        kept.put("powers", string.Join(Between, Owner.shootsettings.powersList.FindAll(static power => power.powerEnabled).ConvertAll(static power => power.Name)));
        kept.put("current", Owner.choice.currentPower?.Name ?? "");
        kept.put("energy", Owner.energy.getCurrentEnergyAmount());
        kept.put("inHand", Owner.mode.powersModeActive);
        kept.put("shield", Owner.settings.shieldEnabled);
        kept.put("walls", Owner.walls.wallWalkEnabled);
        kept.put("teleport", Owner.teleport.teleportingEnabled);
        kept.put("gravity", Owner.gravityManager is { gravityPowerEnabled: true });
    }

    internal void read(savedValues kept)
    {
        string[] learned = kept.text("powers").Split(Between);
        string current = kept.text("current");
        List<otherPowers.Powers> list = Owner.shootsettings.powersList;
        foreach (otherPowers.Powers power in list)
        {
            power.powerEnabled = learned.Contains(power.Name);
        }

        Owner.choice.choosedPower = Math.Max(list.FindIndex(power => power.Name == current), 0);
        Owner.energy.removeEnergy(Owner.energy.getMaxEnergyAmount() - kept.number("energy"));
        Owner.mode.powersModeActive = kept.isTrue("inHand");
        Owner.settings.shieldEnabled = kept.isTrue("shield");
        Owner.walls.wallWalkEnabled = kept.isTrue("walls");
        Owner.teleport.teleportingEnabled = kept.isTrue("teleport", otherwise: Owner.teleport.teleportingEnabled);
        if (Owner.gravityManager is { } gravity)
        {
            gravity.gravityPowerEnabled = kept.isTrue("gravity", otherwise: gravity.gravityPowerEnabled);
        }
    }
}
