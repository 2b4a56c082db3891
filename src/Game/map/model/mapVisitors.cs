namespace Tarnwick.Game;

/// <summary>Who is where: players with their maps, and the triggers that tell when somebody changes floor or building.</summary>
public sealed class mapVisitors : ComponentPart<mapCreator>
{
    private readonly List<mapSystem> viewers = [];
    private SceneObject? currentPlayerDetected;

    /// <summary>A player's map joins by itself; it may do so at any time.</summary>
    public void addNewPlayer(mapSystem? newMapSystem, SceneObject player)
    {
        if (newMapSystem.IsAlive() && !viewers.Contains(newMapSystem))
        {
            viewers.Add(newMapSystem);
        }
    }

    /// <summary>A trigger tells who entered it, before it names a floor or building.</summary>
    public void getPlayerGameObject(SceneObject newPlayerDetected) => currentPlayerDetected = newPlayerDetected;

    /// <summary>The player who was detected last is now on this floor.</summary>
    [ActsOnce]
    public void changeCurrentFloor(SceneObject currentTriggerFloor)
    {
        for (int building = 0; building < Owner.buildingList.Count; building++)
        {
            int floor = Owner.buildingList[building].buildingFloorsList.FindIndex(floor => floor.floor == currentTriggerFloor);
            if (floor >= 0)
            {
                mapOf(currentPlayerDetected)?.place.goTo(building, floor);
                return;
            }
        }
    }

    /// <summary>The player who was detected last is now in this building.</summary>
    [ActsOnce]
    public void changeCurrentBuilding(SceneObject currentTriggerBuilding) =>
        moveToBuilding(Owner.buildingList.FindIndex(building => building.buildingMapParent == currentTriggerBuilding),
            currentPlayerDetected);

    /// <summary>Somebody was brought into another building.</summary>
    internal void moveToBuilding(int building, SceneObject? character) => mapOf(character)?.updateCurrentBuilding(building);

    internal void tellDiscovery()
    {
        foreach (mapSystem viewer in viewers)
        {
            viewer.OrNull()?.tellDiscovery();
        }
    }

    /// <summary>Of somebody, or of who sits at the wheel of this.</summary>
    private mapSystem? mapOf(SceneObject? visitor)
    {
        playerController? character = zoneVisitor.find(visitor);
        foreach (mapSystem viewer in viewers)
        {
            if (viewer.IsAlive() && visitor.IsAlive()
                && ((character != null && viewer.playerControllerManager == character) || viewer.player == visitor.Transform))
            {
                return viewer;
            }
        }

        return null;
    }
}
