namespace Tarnwick.Bench;

/// <summary>What a measurement found.</summary>
internal readonly record struct Outcome(double Ratio, long AllocatedBytes);
