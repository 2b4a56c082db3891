namespace Tarnwick.Game;

/// <summary>The level's map: buildings, their floors, and the parts of these. Each player looks at it through a map of its own.</summary>
[Order(-20)]
public sealed partial class mapCreator : Component
{
    /// <summary>Shows the very colours that are printed.</summary>
    private static readonly Material FlatInk = new(Shader.Unlit);

    private readonly List<mapSystem> viewers = [];
    private SceneObject? currentPlayerDetected;

    /// <summary>A map without any has one building, whose floors are the objects below this one.</summary>
    public List<buildingInfo> buildingList = [];
    public List<mapIconType> mapIconTypes = [];

    /// <summary>The map can be seen in three dimensions.</summary>
    public bool generate3dMeshesActive;

    /// <summary>All parts have a block there, not only those that ask for it.</summary>
    public bool generateFull3dMapMeshes;

    /// <summary>The last number that was given to a thing on the map.</summary>
    public int lastMapObjectInformationIDAssigned = 1;

    /// <summary>Holds all that is drawn of the map.</summary>
    internal Transform sheets { get; private set; } = null!;

    public List<mapIconType> getMapIconTypes() => mapIconTypes;

    public int getAndIncreaselastMapObjectInformationIDAssigned() => ++lastMapObjectInformationIDAssigned;

    public void setlastMapObjectInformationIDAssignedValue(int newValue) => lastMapObjectInformationIDAssigned = newValue;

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
    public void changeCurrentFloor(SceneObject currentTriggerFloor)
    {
        for (int building = 0; building < buildingList.Count; building++)
        {
            int floor = buildingList[building].buildingFloorsList.FindIndex(floor => floor.floor == currentTriggerFloor);
            if (floor >= 0)
            {
                mapOf(currentPlayerDetected)?.place.goTo(building, floor);
                return;
            }
        }
    }

    /// <summary>The player who was detected last is now in this building.</summary>
    public void changeCurrentBuilding(SceneObject currentTriggerBuilding) =>
        moveToBuilding(buildingList.FindIndex(building => building.buildingMapParent == currentTriggerBuilding), currentPlayerDetected);

    /// <summary>Somebody was brought into another building.</summary>
    internal void moveToBuilding(int building, SceneObject? character) => mapOf(character)?.updateCurrentBuilding(building);

    /// <summary>-1 if there is none of this name.</summary>
    public int getBuldingIndexByName(string buildingName) => buildingList.FindIndex(building => building.Name == buildingName);

    /// <summary>Puts a thing on all maps, in place of the icon that it had.</summary>
    public void addMapObject(
        bool visibleInAllBuildings, bool visibleInAllFloors, bool calculateFloorAtStart, SceneObject obj, string type, Vector3 offset, int ID,
        int mapPartIndex, int buildingIndex, float extraIconSizeOnMap, bool followCameraRotation, bool setCustomCompassSettings, bool useCompassIcon,
        SceneObject? compassIconPrefab, float verticalOffset)
    {
        var shown = new mapMark
        {
            typeName = type,
            name = obj.Name,
            ID = ID,
            mapPartIndex = mapPartIndex,
            buildingIndex = buildingIndex,
            visibleInAllBuildings = visibleInAllBuildings,
            visibleInAllFloors = visibleInAllFloors,
            calculateFloorAtStart = calculateFloorAtStart || !visibleInAllFloors,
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
        int floor = building < 0 ? -1 : buildingList[building].buildingFloorsList.FindIndex(one => one.floor.OrNull()?.Transform == floorParent);
        if (floor >= 0)
        {
            objectToCheck.Get<mapObjectInformation>()?.setNewBuildingAndFloorIndex(building, floor);
        }
    }

    /// <summary>The part at these places in the lists, or null if they lead nowhere.</summary>
    internal mapTileBuilder? findPart(int building, int floor, int part) =>
        findFloor(building, floor) is { } found && part >= 0 && part < found.mapTileBuilderList.Count ? found.mapTileBuilderList[part].OrNull() : null;

    internal floorInfo? findFloor(int building, int floor) =>
        building >= 0 && building < buildingList.Count && floor >= 0 && floor < buildingList[building].buildingFloorsList.Count
            ? buildingList[building].buildingFloorsList[floor] : null;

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

    /// <summary>The height at which the blocks of a floor stand.</summary>
    internal float modelHeightOf(int building, int floor) =>
        mapSheets.modelOf(building) + (findFloor(building, floor)?.height ?? 0f) - (findFloor(building, 0)?.height ?? 0f);

    /// <summary>Lays a print somewhere far below the world.</summary>
    internal MeshRenderer print(string name, Vector3 place, mapPrint shown)
    {
        SceneObject item = Scene.Create(name, sheets);
        item.Transform.Position = place;
        return item.Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = shown.toMesh(name);
            renderer.Material = FlatInk;
            renderer.CastsShadow = false;
        });
    }

    /// <summary>Somebody wants to see it in three dimensions.</summary>
    internal void buildBlocks()
    {
        foreach (mapTileBuilder part in buildingList.SelectMany(static building => building.buildingFloorsList).SelectMany(static floor => floor.mapTileBuilderList))
        {
            part.OrNull()?.block.build();
        }
    }

    internal void tellDiscovery(mapTileBuilder part)
    {
        foreach (mapSystem viewer in viewers)
        {
            viewer.OrNull()?.tellDiscovery(part);
        }
    }

    protected override void OnCreate()
    {
        sheets = Scene.Create("Map Sheets").Transform;
        if (buildingList.Count == 0)
        {
            buildingList.Add(new buildingInfo
            {
                Name = Object.Name,
                buildingMapParent = Object,
                buildingFloorsList = [.. Transform.ChildList.Select(static child => new floorInfo { Name = child.Object.Name, floor = child.Object })],
            });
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

                printGrid(building, floor, parts);
            }
        }
    }

    /// <summary>Lines every ten metres on the bare paper, so that one sees how large things are and that the map moves.</summary>
    private void printGrid(int building, int floor, List<mapTileBuilder> parts)
    {
        const float Step = 10f;
        const int LinesAround = 12;
        Vector2 low = new(float.PositiveInfinity), high = new(float.NegativeInfinity);
        foreach (mapTileBuilder part in parts)
        {
            low = Vector2.Min(low, part.shape.low);
            high = Vector2.Max(high, part.shape.high);
        }

        if (parts.Count == 0)
        {
            return;
        }

        var grid = new mapPrint();
        Vector2 from = (floored(low / Step) - new Vector2(LinesAround)) * Step, to = (floored(high / Step) + new Vector2(LinesAround + 1)) * Step;
        for (float x = from.X; x <= to.X; x += Step)
        {
            grid.line([new Vector2(x, from.Y), new Vector2(x, to.Y)], 0.12f, false, mapPalette.grid, -0.2f);
        }

        for (float y = from.Y; y <= to.Y; y += Step)
        {
            grid.line([new Vector2(from.X, y), new Vector2(to.X, y)], 0.12f, false, mapPalette.grid, -0.2f);
        }

        print("Grid", new Vector3(0f, mapSheets.heightOf(building, floor), 0f), grid);
    }

    private static Vector2 floored(Vector2 place) => new(MathF.Floor(place.X), MathF.Floor(place.Y));

    protected override void OnDestroy() => sheets.OrNull()?.Object.Destroy();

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

    private mapSystem? mapOf(SceneObject? character)
    {
        foreach (mapSystem viewer in viewers)
        {
            if (viewer.IsAlive() && viewer.player == character?.Transform)
            {
                return viewer;
            }
        }

        return null;
    }
}
