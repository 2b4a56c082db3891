using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A ball that lies wholly inside a shape: where it is, nothing else can be.</summary>
/// <param name="Part">The shape.</param>
/// <param name="Centre">As seen from the body's object, in metres.</param>
/// <param name="Radius">In metres.</param>
internal readonly record struct Core(ConvexPart Part, Vector3 Centre, float Radius);
