namespace Tarnwick.Game;

/// <summary>How far the leaves of a door have come.</summary>
internal enum doorProgress
{
    underWay,
    arrived,

    /// <summary>Somebody is in the way.</summary>
    hindered,
}
