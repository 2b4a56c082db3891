namespace Tarnwick.Game;

/// <summary>The time limit of a race.</summary>
public sealed class raceClock : countdown<waypointPlayerPathSystem>
{
    public bool useTimer;

    /// <summary>Seconds more for each waypoint but the last.</summary>
    public float extraTimePerPoint;
}
