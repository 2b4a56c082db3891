namespace Tarnwick.Game;

/// <summary>Where the player's allies can hide in this level.</summary>
public sealed class AIHidePositionsManager : Component
{
    public List<Transform> hidePositionList = [];
}
