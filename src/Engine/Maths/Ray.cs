using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A half-line: where it starts and where it goes, usually with length 1.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + (Direction * distance);
}
