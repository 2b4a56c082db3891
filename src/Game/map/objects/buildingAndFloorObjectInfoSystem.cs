namespace Tarnwick.Game;

/// <summary>
/// On a trigger: things that move from floor to floor take their icons along. They carry a <see cref="mapObjectInformation"/> that allows
/// it.
/// </summary>
public sealed class buildingAndFloorObjectInfoSystem : Component
{
    private SceneObject? currentObjectToChangeBuildingInfo;

    /// <summary>The building's and the floor's object, as the map names them.</summary>
    public Transform? buildingParent;
    public Transform? floorParent;

    /// <summary>A trigger tells what came.</summary>
    public void setCurrentObjectToChangeBuildingInfo(SceneObject newObject) => currentObjectToChangeBuildingInfo = newObject;

    public void setBuildingAndFloorInfoToObject()
    {
        if (currentObjectToChangeBuildingInfo.IsAlive() && buildingParent.IsAlive() && floorParent.IsAlive())
        {
            Scene.Find<mapCreator>()?.setBuildingAndFloorInfoToObject(currentObjectToChangeBuildingInfo, buildingParent, floorParent);
        }
    }
}
