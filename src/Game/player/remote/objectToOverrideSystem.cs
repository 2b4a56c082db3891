namespace Tarnwick.Game;

/// <summary>On a thing of which players can take control from afar.</summary>
public sealed class objectToOverrideSystem : Component
{
    public bool canBeOverriden = true;

    /// <summary>What they then control.</summary>
    public SceneObject? objectToOverride;

    public bool canBeOverridenActive() => canBeOverriden;

    public SceneObject? getObjectToOverride() => objectToOverride.OrNull();
}
