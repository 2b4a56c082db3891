namespace Tarnwick.Engine;

/// <summary>Loading levels into the scene.</summary>
public sealed partial class Scene
{
    private void LoadWaitingLevel() { }
}
