namespace Tarnwick.Game;

/// <summary>What the events of a door tell.</summary>
internal enum doorNews
{
    foundLocked,
    foundUnlocked,
    opened,
    closed,
    locked,
    unlocked,
}
