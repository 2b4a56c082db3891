namespace Tarnwick.Game;

/// <summary>Names the parts of one slot of the level menu.</summary>
public sealed class sceneSlot : Component
{
    public sceneLoadSystem.sceneSlotInfo sceneSlotInfo = new();
}
