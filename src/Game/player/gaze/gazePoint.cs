namespace Tarnwick.Game;

/// <summary>A place to look at, and how much of the body takes part.</summary>
internal readonly record struct gazePoint(Vector3 position, float headWeight, float bodyWeight);
