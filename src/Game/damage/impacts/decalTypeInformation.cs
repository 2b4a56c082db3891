namespace Tarnwick.Game;

/// <summary>Says of which kind the surface of this object is: its place in the level's <see cref="decalManager"/>.</summary>
public sealed class decalTypeInformation : Component
{
    public int impactDecalIndex;

    public int getDecalImpactIndex() => impactDecalIndex;
}
