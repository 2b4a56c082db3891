namespace Tarnwick.Game;

/// <summary>The scene's model of buildings, floors and map parts.</summary>
[Outline("the level map")]
public sealed class mapCreator : Component
{
    public void addNewPlayer(mapSystem? newMapSystem, SceneObject player) { }
}
