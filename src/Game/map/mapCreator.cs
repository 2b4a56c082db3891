namespace Tarnwick.Game;

/// <summary>The scene's model of buildings, floors and map parts.</summary>
[Outline("the level map")]
public sealed class mapCreator : Component
{
    public void addNewPlayer(mapSystem? newMapSystem, SceneObject player) { }

    public void enableOrDisableSingleMapIconByID(int ID, bool value) { }

    public int findNearestFloor(int building, float height) => -1;
}
