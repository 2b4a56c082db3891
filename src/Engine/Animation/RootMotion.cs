using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What the animation moved in one step: a displacement in the world, and the rotation the root would now have.</summary>
public readonly record struct RootMotion(Vector3 Displacement, Quaternion Rotation);
