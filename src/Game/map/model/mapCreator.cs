namespace Tarnwick.Game;

/// <summary>The level's map: buildings, their floors, and the parts of these. Each player looks at it through a map of its own.</summary>
[Order(-20)]
public sealed partial class mapCreator : Component
{
    [Part] internal readonly mapPaper paper = new();
    [Part] internal readonly mapVisitors visitors = new();

    private Landscape? hills;

    /// <summary>
    /// A map without any has one, named as its object. One alone has the objects below this one as floors, unless it lists others.
    /// </summary>
    public List<buildingInfo> buildingList = [];
    public List<mapIconType> mapIconTypes = [];

    /// <summary>The map can be seen in three dimensions.</summary>
    public bool generate3dMeshesActive;

    /// <summary>All parts have a block there, not only those that ask for it.</summary>
    public bool generateFull3dMapMeshes;

    /// <summary>The last number that was given to a thing on the map.</summary>
    [BeginsAnew("counted anew in each game")] public int lastMapObjectInformationIDAssigned = 1;

    public List<mapIconType> getMapIconTypes() => mapIconTypes;

    public int getAndIncreaselastMapObjectInformationIDAssigned() => ++lastMapObjectInformationIDAssigned;

    public void setlastMapObjectInformationIDAssignedValue(int newValue) => lastMapObjectInformationIDAssigned = newValue;

    /// <summary>-1 if there is none of this name.</summary>
    public int getBuldingIndexByName(string buildingName) => buildingList.FindIndex(building => building.Name == buildingName);

    /// <summary>Puts a thing on all maps, in place of the icon that it had.</summary>
    public void addMapObject(
        bool visibleInAllBuildings, bool visibleInAllFloors, bool calculateFloorAtStart,
        SceneObject obj, string type, Vector3 offset, int ID,
        int mapPartIndex, int buildingIndex, float extraIconSizeOnMap,
        bool followCameraRotation, bool setCustomCompassSettings, bool useCompassIcon,
        SceneObject? compassIconPrefab, float verticalOffset)
    {
        int building = buildingIndex >= 0 ? buildingIndex : findBuilding(obj.Transform.Position);
        var shown = new mapMark
        {
            typeName = type,
            name = obj.Name,
            ID = ID,
            mapPartIndex = mapPartIndex,
            buildingIndex = building,
            floorIndex = findNearestFloor(building, obj.Transform.Position.Y),
            visibleInAllBuildings = visibleInAllBuildings,
            visibleInAllFloors = visibleInAllFloors,
            offset = offset,
            extraIconSizeOnMap = extraIconSizeOnMap,
            followCameraRotation = followCameraRotation,
            setCustomCompassSettings = setCustomCompassSettings,
            useCompassIcon = useCompassIcon,
            compassIconPrefab = compassIconPrefab.OrNull(),
            verticalOffset = verticalOffset,
        };
        markRegister.Of(Scene).put(obj, shown);
    }

    /// <summary>Takes a thing off all maps, and unless it is a waypoint, off the players' screens.</summary>
    public void removeMapObject(SceneObject obj, bool isPathElement)
    {
        if (isPathElement)
        {
            markRegister.Of(Scene).takeFromMap(obj);
        }
        else
        {
            markRegister.Of(Scene).remove(obj);
        }
    }

    /// <summary>Shows things though their part of the map is not discovered, or no longer.</summary>
    public void enableOrDisableSingleMapIconByID(int ID, bool value)
    {
        foreach (mark mark in markRegister.Of(Scene).all)
        {
            if (mark.onMap?.ID == ID)
            {
                mark.onMap.isRevealed = value;
            }
        }
    }

    /// <summary>An object that may change its place is now on this floor of this building.</summary>
    public void setBuildingAndFloorInfoToObject(SceneObject objectToCheck, Transform buildingParent, Transform floorParent)
    {
        int building = buildingList.FindIndex(one => one.buildingMapParent.OrNull()?.Transform == buildingParent);
        int floor = building < 0
            ? -1 : buildingList[building].buildingFloorsList.FindIndex(one => one.floor.OrNull()?.Transform == floorParent);
        if (floor >= 0)
        {
            objectToCheck.Get<mapObjectInformation>()?.setNewBuildingAndFloorIndex(building, floor);
        }
    }

    /// <summary>The part at these places in the lists, or null if they lead nowhere.</summary>
    internal mapTileBuilder? findPart(int building, int floor, int part) =>
        findFloor(building, floor) is { } found && part >= 0 && part < found.mapTileBuilderList.Count
            ? found.mapTileBuilderList[part].OrNull() : null;

    internal floorInfo? findFloor(int building, int floor) =>
        building >= 0 && building < buildingList.Count && floor >= 0 && floor < buildingList[building].buildingFloorsList.Count
            ? buildingList[building].buildingFloorsList[floor] : null;

    /// <summary>The building in which a place of the world lies, houses before the country around them.</summary>
    /// <param name="place">A point of the world.</param>
    /// <param name="otherwise">The answer for a place that lies in none.</param>
    /// <param name="plane">Only those that are drawn from this side.</param>
    internal int findBuilding(Vector3 place, int otherwise = 0, mapSystem.mapCameraMovement? plane = null)
    {
        int found = otherwise;
        bool isInside = false;
        float least = float.PositiveInfinity;
        for (int building = 0; building < buildingList.Count; building++)
        {
            buildingInfo candidate = buildingList[building];
            if ((plane != null && candidate.mapCameraMovementType != plane)
                || (isInside && buildingList[found].isInterior && !candidate.isInterior))
            {
                continue;
            }

            // Of two that stand one above the other it is the one in whose rooms he is.
            int nearest = findNearestFloor(building, place.Y);
            Vector2 flat = mapSheets.flatten(place, candidate.mapCameraMovementType);
            if (findFloor(building, nearest) is { } floor && holds(floor, flat))
            {
                float away = MathF.Abs(place.Y - groundAt(building, nearest, flat));
                if (!isInside || candidate.isInterior != buildingList[found].isInterior || away < least)
                {
                    (found, isInside, least) = (building, true, away);
                }
            }
        }

        return found;
    }

    private static bool holds(floorInfo floor, Vector2 place)
    {
        foreach (mapTileBuilder part in floor.mapTileBuilderList)
        {
            if (part.IsAlive() && part.shape.contains(place))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>The floor nearest in height, the first of several; -1 if the building has none.</summary>
    internal int findNearestFloor(int building, float height)
    {
        int nearest = -1;
        float least = float.PositiveInfinity;
        for (int i = 0; findFloor(building, i) is { } floor; i++)
        {
            float distance = MathF.Abs(floor.height - height);
            (nearest, least) = distance < least ? (i, distance) : (nearest, least);
        }

        return nearest;
    }

    /// <summary>The height at which the sheet of a floor lies.</summary>
    internal float sheetHeightOf(int building, int floor)
    {
        int sheet = floor;
        for (int i = 0; i < building; i++)
        {
            sheet += buildingList[i].buildingFloorsList.Count;
        }

        return mapSheets.heightOf(sheet);
    }

    /// <summary>What is so high in the world stands at this height in the building's model.</summary>
    internal float toModel(int building, float height) => mapSheets.modelOf(building) + height - (findFloor(building, 0)?.height ?? 0f);

    /// <summary>How high the ground lies that a floor of the map shows here.</summary>
    internal float groundAt(int building, int floor, Vector2 place) =>
        findFloor(building, floor) is not { } shown ? 0f
        : hills.IsAlive() && shown.mapTileBuilderList.Exists(static part => part.shape.followsGround)
            ? mapRelief.heightAt(hills, place.X, place.Y)
        : shown.height;

    /// <summary>Somebody wants to see it in three dimensions.</summary>
    internal void buildBlocks()
    {
        hills = hills.OrNull() ?? mapRelief.find(Scene);
        foreach (mapTileBuilder part in buildingList.SelectMany(static building => building.buildingFloorsList)
            .SelectMany(static floor => floor.mapTileBuilderList))
        {
            part.OrNull()?.block.build();
        }
    }

    protected override void OnCreate()
    {
        paper.begin();
        if (buildingList.Count == 0)
        {
            buildingList.Add(new buildingInfo { Name = Object.Name });
        }

        if (buildingList is [{ buildingFloorsList.Count: 0 } only])
        {
            only.buildingMapParent = Object;
            only.buildingFloorsList.AddRange(
                Transform.ChildList.Select(static child => new floorInfo { Name = child.Object.Name, floor = child.Object }));
        }

        foreach (buildingInfo building in buildingList)
        {
            complete(building);
        }
    }

    protected override void OnStart()
    {
        for (int building = 0; building < buildingList.Count; building++)
        {
            List<floorInfo> floors = buildingList[building].buildingFloorsList;
            for (int floor = 0; floor < floors.Count; floor++)
            {
                List<mapTileBuilder> parts = floors[floor].mapTileBuilderList;
                for (int part = 0; part < parts.Count; part++)
                {
                    parts[part].mapPartEnabled &= floors[floor].floorEnabled;
                    parts[part].build(this, building, floor, part);
                }

                paper.printGrid(building, floor, floors[floor]);
            }
        }
    }

    protected override void OnDestroy() => paper.end();

    /// <summary>What a level leaves out follows from the objects.</summary>
    private static void complete(buildingInfo building)
    {
        bool hasNumbers = building.buildingFloorsList.Exists(static floor => floor.floorNumber != 0);
        for (int i = 0; i < building.buildingFloorsList.Count; i++)
        {
            floorInfo floor = building.buildingFloorsList[i];
            floor.floorNumber = hasNumbers ? floor.floorNumber : i;
            floor.mapTileBuilderList.RemoveAll(static part => !part.IsAlive());
            if (floor.mapTileBuilderList.Count == 0)
            {
                floor.floor.OrNull()?.GetInChildren(floor.mapTileBuilderList, includeInactive: true);
            }
        }
    }
}
