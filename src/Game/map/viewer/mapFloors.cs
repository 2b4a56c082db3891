using System.Globalization;

namespace Tarnwick.Game;

/// <summary>In which building and on which floor the player is, and which one its map shows: on the open map that may be another.</summary>
public sealed class mapFloors : ComponentPart<mapSystem>
{
    /// <summary>Seconds between two looks at where the player is.</summary>
    private const float LookEvery = 0.08f;

    private float untilLook;
    private int playerBuilding;
    private int playerFloor;
    private (int building, int floor) nearest = (-1, -1);

    /// <summary>Where the level is played from the side, only plans that are drawn so count.</summary>
    private mapSystem.mapCameraMovement? plane;

    /// <summary>
    /// The map finds building and floor by the player's place. Else triggers tell them, see <see cref="mapCreator.changeCurrentFloor"/>.
    /// </summary>
    public bool getClosestFloorToPlayerByDistance = true;

    /// <summary>Where the player begins, if not in the building that the map names.</summary>
    public string currentBuildingName = "";

    /// <summary>Tells building and floor.</summary>
    public Text? currentMapZoneText;
    public Text? currentFloorNumberText;

    /// <summary>Only there where the map has several floors, several buildings, or three dimensions.</summary>
    public SceneObject? floorButtons;
    public SceneObject? buildingButtons;
    public SceneObject? depthButton;

    public int currentBuildingIndex { get; private set; }

    [BeginsAnew("that of the player")] public int currentFloorIndex { get; private set; }

    [BeginsAnew("that of the player")]
    public int currentFloorNumber => Owner.map.OrNull()?.findFloor(currentBuildingIndex, currentFloorIndex)?.floorNumber ?? 0;

    /// <summary>The map shows the building in which the player is.</summary>
    internal bool isPlayersBuilding => currentBuildingIndex == playerBuilding;

    internal mapCreator.floorInfo? playersFloor => level.findFloor(playerBuilding, playerFloor);

    private mapCreator level => Owner.map!;

    public void checkNextFloor() => step(1);

    public void checkPrevoiusFloor() => step(-1);

    public void checkNextBuilding() => turnTo(currentBuildingIndex + 1);

    public void checkPrevoiusBuilding() => turnTo(currentBuildingIndex - 1);

    public void inputNextFloor()
    {
        if (Owner.window.mapOpened)
        {
            checkNextFloor();
        }
    }

    public void inputPreviousFloor()
    {
        if (Owner.window.mapOpened)
        {
            checkPrevoiusFloor();
        }
    }

    /// <summary>The player is in this building now, on the floor nearest in height.</summary>
    public void updateCurrentBuilding(int building)
    {
        if (Owner.map is not { } map || building < 0 || building >= map.buildingList.Count)
        {
            Scene.Log.Info($"{Object.Path}: building index doesn't exist in the list, make sure the map system is configured correctly");
            return;
        }

        goTo(building, Math.Max(0, map.findNearestFloor(building, Owner.player!.Position.Y)));
    }

    /// <summary>The player is here now.</summary>
    internal void goTo(int building, int floor)
    {
        (playerBuilding, playerFloor) = (building, floor);
        if (!Owner.window.mapOpened)
        {
            show(building, floor);
        }
    }

    /// <summary>The player is now in the building whose plan shows this plane. False if there is none.</summary>
    internal bool goToPlane(mapSystem.mapCameraMovement wanted)
    {
        int building = Owner.map is { } map ? map.buildingList.FindIndex(one => one.mapCameraMovementType == wanted) : -1;
        plane = building < 0 ? null : wanted;
        if (building < 0 || level.buildingList[playerBuilding].mapCameraMovementType == wanted)
        {
            return false;
        }

        goTo(building, Math.Max(0, level.findNearestFloor(building, Owner.player!.Position.Y)));
        return true;
    }

    internal void begin()
    {
        int named = level.getBuldingIndexByName(currentBuildingName);
        if (named < 0 && currentBuildingName.Length > 0)
        {
            Scene.Log.Error($"{Object.Path}: the map has no building \"{currentBuildingName}\"");
        }

        int first = named >= 0 ? named : Math.Max(0, level.buildingList.FindLastIndex(static building => building.isCurrentMap));
        (currentBuildingIndex, currentFloorIndex) = (-1, -1);
        goTo(first, Math.Max(0, level.findNearestFloor(first, Owner.player!.Position.Y)));
    }

    internal void follow()
    {
        untilLook -= Owner.seconds;
        if (untilLook > 0f)
        {
            return;
        }

        untilLook = LookEvery;
        if (getClosestFloorToPlayerByDistance)
        {
            (int building, int floor) now = findNearest();
            if (now.floor >= 0 && now != nearest)
            {
                // What a trigger said counts until he comes to yet another floor.
                nearest = now;
                goTo(now.building, now.floor);
            }
        }

        discover();
    }

    internal void write(savedValues kept)
    {
        if (plane is { } chosen)
        {
            kept.put("plane", (int)chosen);
        }

        if (Owner.map is not null)
        {
            // Between two buildings he is in the one from which he comes. Else a door's trigger said so, which he needn't pass again.
            kept.put("building", playerBuilding);
            kept.put("floor", playerFloor);
            kept.put("found", (playerBuilding, playerFloor) == nearest);
        }
    }

    internal void read(savedValues kept)
    {
        if (kept.has("plane"))
        {
            Owner.eye.setMapOrientation((mapSystem.mapCameraMovement)Math.Clamp(kept.whole("plane"), 0, 2));
        }

        if (kept.has("building") && Owner.map.OrNull()?.findFloor(kept.whole("building"), kept.whole("floor")) is not null)
        {
            goTo(kept.whole("building"), kept.whole("floor"));
            nearest = kept.isTrue("found") ? (-1, -1) : findNearest();
        }
    }

    internal void showPlayer() => show(playerBuilding, playerFloor);

    /// <summary>Whoever looked elsewhere finds itself again when the map closes.</summary>
    internal void followMenu(bool isOpen)
    {
        if (!isOpen)
        {
            showPlayer();
        }
    }

    /// <summary>In three dimensions one sees all floors: there is nothing to choose.</summary>
    internal void offerFloors(bool state)
    {
        List<Button> buttons = [];
        floorButtons.OrNull()?.GetInChildren(buttons, includeInactive: true);
        buttons.ForEach(button => button.IsInteractable = state);
    }

    private (int building, int floor) findNearest()
    {
        Vector3 place = Owner.player!.Position;
        int building = level.findBuilding(place, playerBuilding, plane);
        return (building, level.findNearestFloor(building, place.Y));
    }

    private void step(int floors)
    {
        if (Owner.orbit.mapViewIn2dActive)
        {
            show(currentBuildingIndex, currentFloorIndex + floors);
        }
    }

    /// <summary>Where a player walks, the map is known.</summary>
    private void discover()
    {
        if (playersFloor is not { } floor)
        {
            return;
        }

        Vector2 place = mapSheets.flatten(Owner.player!.Position, level.buildingList[playerBuilding].mapCameraMovementType);
        foreach (mapTileBuilder part in floor.mapTileBuilderList)
        {
            if (part is { mapPartEnabled: false } && part.IsAlive() && part.shape.contains(place))
            {
                part.enableMapPart();
            }
        }
    }

    private void turnTo(int building)
    {
        if (Owner.map is null || building < 0 || building >= level.buildingList.Count)
        {
            return;
        }

        show(building, building == playerBuilding ? playerFloor : 0);
        mapCreator.buildingInfo shown = level.buildingList[building];
        if (shown.useCameraPositionOnMapMenu && shown.cameraPositionOnMapMenu.IsAlive())
        {
            Owner.eye.lookAt(mapSheets.flatten(shown.cameraPositionOnMapMenu.Position, shown.mapCameraMovementType));
        }
        else
        {
            Owner.eye.lookAtAll();
            Owner.zoom.showAll();
        }
    }

    private void show(int building, int floor)
    {
        if (Owner.map is null || (building == currentBuildingIndex && floor == currentFloorIndex)
            || level.findFloor(building, floor) is not { } shown)
        {
            return;
        }

        bool isOther = building != currentBuildingIndex;
        (currentBuildingIndex, currentFloorIndex) = (building, floor);
        bool hasFloors = level.buildingList[building].buildingFloorsList.Count > 1;
        currentMapZoneText.OrNull()?.Value =
            (hasFloors ? $"{level.buildingList[building].Name} - {shown.Name}" : level.buildingList[building].Name).ToUpperInvariant();
        floorButtons.OrNull()?.SetActive(hasFloors);
        buildingButtons.OrNull()?.SetActive(level.buildingList.Count > 1);
        depthButton.OrNull()?.SetActive(level.generate3dMeshesActive);
        currentFloorNumberText.OrNull()?.Value = shown.floorNumber.ToString(CultureInfo.InvariantCulture);
        Owner.eye.changePlane(level.buildingList[building].mapCameraMovementType, isOther);
        Owner.names.refresh();
        Owner.selection.removeMapObjectInfo();
        foreach (mark mark in Owner.marks.all.ToArray())
        {
            if (mark.onMap != null && mark.target.IsAlive())
            {
                mark.target.Get<mapObjectInformation>()?.checkEventOnChangeFloor(building, floor);
            }
        }
    }
}
