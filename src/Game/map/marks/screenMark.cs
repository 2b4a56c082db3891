namespace Tarnwick.Game;

/// <summary>How players see a marked thing over the world.</summary>
public sealed class screenMark
{
    public required int ID { get; init; }

    public required screenObjectivesSystem.objectiveIconElement kind { get; init; }

    /// <summary>Whoever comes nearer than <see cref="closeDistance"/> has reached it, which ends the mark.</summary>
    public bool useCloseDistance { get; init; }

    public float closeDistance { get; init; }

    /// <summary>An arrow at the border leads to it while it is out of view.</summary>
    public bool showOffScreenIcon { get; init; }

    public bool showDistance { get; init; }

    /// <summary>How far above the object the icon stands, along its own up.</summary>
    public float iconOffset { get; init; }

    public bool showIconPaused { get; set; }

    /// <summary>The players who see it; empty for all.</summary>
    internal List<playerScreenObjectivesSystem> players { get; } = [];

    internal bool isFor(playerScreenObjectivesSystem player) => players.Count == 0 || players.Contains(player);
}
