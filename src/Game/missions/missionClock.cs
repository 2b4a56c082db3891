namespace Tarnwick.Game;

/// <summary>The time limit of a mission.</summary>
public sealed class missionClock : countdown<objectiveEventSystem>
{
    public bool useTimeLimit;
}
