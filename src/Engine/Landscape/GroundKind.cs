namespace Tarnwick.Engine;

/// <summary>What a <see cref="Landscape"/> can be made of.</summary>
public enum GroundKind
{
    Way,
    Sand,
    Rock,
    Grass,
}
