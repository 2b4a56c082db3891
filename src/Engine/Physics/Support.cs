using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What a body got in the last step from all that touches it.</summary>
/// <param name="IsBorne">Others bear at least half of its weight.</param>
/// <param name="IsSqueezed">They press from opposite sides.</param>
/// <param name="Motion">How fast the one moves that bears most.</param>
public readonly record struct Support(bool IsBorne, bool IsSqueezed, Vector3 Motion);
