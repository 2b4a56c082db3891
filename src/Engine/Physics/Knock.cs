using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Two things struck each other, at least one of which moves freely.</summary>
/// <param name="Speed">How fast they came together, in metres a second.</param>
public readonly record struct Knock(Collider One, Collider Other, Vector3 Place, float Speed);
