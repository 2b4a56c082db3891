namespace Tarnwick.Game;

/// <summary>What a hit did.</summary>
/// <param name="taken">Hit points that were really there to take.</param>
/// <param name="share">How much that is of a full life: 1 is all.</param>
/// <param name="direction">Towards where the hit came from.</param>
/// <param name="place">Where it landed.</param>
/// <param name="attacker">Null where nobody is to blame.</param>
public readonly record struct hitNews(float taken, float share, Vector3 direction, Vector3 place, SceneObject? attacker);
