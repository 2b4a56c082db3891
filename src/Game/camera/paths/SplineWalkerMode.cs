namespace Tarnwick.Game;

/// <summary>What a walker does at the end of its way.</summary>
public enum SplineWalkerMode
{
    Once = 0,
    Loop = 1,
    PingPong = 2,
}
