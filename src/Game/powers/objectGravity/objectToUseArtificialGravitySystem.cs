namespace Tarnwick.Game;

/// <summary>Marks a loose thing for those gravity zones that take only marked ones.</summary>
public sealed class objectToUseArtificialGravitySystem : Component;
