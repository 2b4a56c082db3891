namespace Tarnwick.Game;

/// <summary>A blade that stays in the limb it hits.</summary>
public sealed class nanoBlade : stabbingProjectile;
