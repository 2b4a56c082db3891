namespace Tarnwick.Game;

/// <summary>
/// Fists before the chin, knees bent, weight on the toes: for whoever fights without a weapon, as long as somebody is about to strike him,
/// and for a moment after his own blows.
/// </summary>
public sealed class fightingStance : ComponentPart<closeCombatSystem>
{
    /// <summary>For which nobody trusts the peace yet.</summary>
    private const float Wary = 1.5f;

    private const string Parameter = "On Guard";

    private double until = double.NegativeInfinity;
    private bool isShown;

    internal bool isUp => Time.Now < until && Owner.combatCanBeUsed && Owner.playerControllerManager is { crouching: false };

    /// <summary>Each frame of a fight, and with each blow.</summary>
    internal void keepUp() => until = Time.Now + Wary;

    internal void show()
    {
        bool shows = isUp && Owner.playerControllerManager is { balance.isLost: false };
        if (shows != isShown && Owner.animator is { } body && body.HasParameter(Parameter))
        {
            isShown = shows;
            body.SetBool(Parameter, shows);
        }
    }
}
