namespace Tarnwick.Game;

/// <summary>What is chosen on the open map, and the marks that players set there.</summary>
[ActsOnce]
public sealed class mapSelection : ComponentPart<mapSystem>
{
    private const string MarkKind = "Mark";
    private const string StationKind = "Beacon";

    /// <summary>The marks that this player set, saved with the game.</summary>
    private readonly List<(SceneObject thing, int number)> own = [];
    private mapIcon? chosen;
    private bool followsCursor;

    /// <summary>In the middle of the open map: where marks are set, and what keys and sticks point with.</summary>
    public Element? mapCursor;
    public bool useMapCursor;

    /// <summary>What comes below it while keys or sticks move the map is chosen at once.</summary>
    public bool showInfoIconInsideCursor;

    /// <summary>How near an icon must be to what points at it, in units of the canvas.</summary>
    public float maxDistanceToMapIcon = 26f;

    /// <summary>Around the chosen icon.</summary>
    public Element? currenMapIconPressed;
    public Text? mapObjectNameField;
    public Text? mapObjectInfoField;

    /// <summary>There while a mark is chosen.</summary>
    public Button? removeMarkButton;

    /// <summary>There while a station is chosen.</summary>
    public Button? quickTravelButton;

    /// <summary>What a player sets: an object with a <see cref="mapObjectInformation"/> of the kind "Mark".</summary>
    public SceneObject? markPrefab;

    /// <summary>Where the player would travel now.</summary>
    public SceneObject? currentQuickTravelStation { get; private set; }

    /// <summary>Sets a mark in the middle of the map, for all players.</summary>
    public void placeMark()
    {
        if (Owner.window.mapOpened && Owner.map!.findFloor(Owner.place.currentBuildingIndex, Owner.place.currentFloorIndex) == null)
        {
            Scene.Log.Info($"{Object.Path}: the map has no floor on which a mark could be set");
            Owner.window.openOrCloseMap(false);
        }
        else if (Owner.window.mapOpened)
        {
            place(findGround(Owner.eye.middle), Owner.place.currentBuildingIndex, Owner.place.currentFloorIndex);
        }
    }

    /// <summary>Takes the chosen mark away, for all players.</summary>
    public void removeMark()
    {
        if (chosen is { shown.typeName: MarkKind } mark)
        {
            SceneObject target = mark.mark.target;
            Owner.marks.remove(target);
            target.OrNull()?.Destroy();
        }
    }

    /// <summary>Brings the player to the chosen station, with what it drives.</summary>
    public void activateQuickTravel()
    {
        if (currentQuickTravelStation.OrNull()?.Get<quickTravelStationSystem>() is not { } station
            || Owner.playerControllerManager is not { } character)
        {
            return;
        }

        currentQuickTravelStation = null;
        station.bring(character);
        Owner.window.openOrCloseMap(false);
    }

    internal void write(savedValues kept)
    {
        own.RemoveAll(static mark => !mark.thing.IsAlive());
        for (int i = 0; i < own.Count; i++)
        {
            (SceneObject thing, int number) = own[i];
            Vector3 at = thing.Transform.Position;
            mapObjectInformation? information = thing.Get<mapObjectInformation>();
            kept.put($"number {i}", number);
            kept.put($"x {i}", at.X);
            kept.put($"y {i}", at.Y);
            kept.put($"z {i}", at.Z);
            kept.put($"building {i}", information?.buildingIndex ?? 0);
            kept.put($"floor {i}", information?.floorIndex ?? 0);
        }
    }

    internal void read(savedValues kept)
    {
        for (int i = 0; kept.text($"x {i}").Length > 0; i++)
        {
            place(new Vector3(kept.number($"x {i}"), kept.number($"y {i}"), kept.number($"z {i}")),
                kept.whole($"building {i}"), kept.whole($"floor {i}"), kept.whole($"number {i}"));
        }
    }

    /// <summary>Chooses the icon at this place in the window, or nothing where there is none.</summary>
    internal void pick(Vector2 place)
    {
        followsCursor = false;
        choose(findNear(place));
    }

    /// <summary>
    /// The key that presses buttons chooses what lies below the cursor, and does what is offered for what is chosen there already.
    /// </summary>
    internal void take()
    {
        Button? offered = quickTravelButton is { IsRunning: true }
            ? quickTravelButton : removeMarkButton is { IsRunning: true } ? removeMarkButton : null;
        if (offered != null && findNear(Vector2.Zero) == chosen)
        {
            offered.Click();
        }
        else
        {
            pick(Vector2.Zero);
        }
    }

    /// <summary>Nothing is chosen any more.</summary>
    public void removeMapObjectInfo()
    {
        followsCursor = false;
        currentQuickTravelStation = null;
        choose(null);
    }

    internal void forget(mapIcon icon)
    {
        if (icon == chosen)
        {
            choose(null);
        }
    }

    /// <summary>The map moved below the cursor.</summary>
    internal void followCursor() => followsCursor = useMapCursor && showInfoIconInsideCursor;

    internal void advance()
    {
        mapCursor.OrNull()?.Object.SetActive(useMapCursor && Owner.window.mapOpened);
        if (!Owner.window.mapOpened)
        {
            return;
        }

        if (followsCursor && findNear(Vector2.Zero) is var near && near != chosen)
        {
            choose(near);
        }

        tell();
        if (currenMapIconPressed.IsAlive())
        {
            bool isShown = chosen is { isVisible: true };
            currenMapIconPressed.Object.SetActive(isShown);
            if (isShown)
            {
                currenMapIconPressed.Offset = chosen!.position;
            }
        }
    }

    private void choose(mapIcon? icon)
    {
        chosen = icon;
        tell();
        removeMarkButton.OrNull()?.Object.SetActive(icon?.shown.typeName == MarkKind);
        currentQuickTravelStation = icon?.shown.typeName == StationKind
            && icon.mark.target.OrNull()?.Get<quickTravelStationSystem>() is { stationActivated: true } ? icon.mark.target : null;
        quickTravelButton.OrNull()?.Object.SetActive(currentQuickTravelStation.IsAlive());
        currenMapIconPressed.OrNull()?.Object.SetActive(false);
    }

    /// <summary>An event may give the thing another name at any time.</summary>
    private void tell()
    {
        mapObjectNameField.OrNull()?.Value = chosen?.mark.name ?? "";
        mapObjectInfoField.OrNull()?.Value = chosen?.shown.description ?? "";
    }

    private mapIcon? findNear(Vector2 place)
    {
        mapIcon? nearest = null;
        float least = maxDistanceToMapIcon;
        foreach (mapIcon icon in Owner.icons.all)
        {
            float distance = icon.isVisible ? Vector2.Distance(icon.position, place) : float.PositiveInfinity;
            (nearest, least) = distance < least ? (icon, distance) : (nearest, least);
        }

        return nearest;
    }

    /// <param name="wanted">Its number, if that is free.</param>
    private void place(Vector3 at, int building, int floor, int wanted = 1)
    {
        if (!markPrefab.IsAlive())
        {
            return;
        }

        SceneObject made = Scene.Copy(markPrefab);
        int number = findNumber(wanted);
        made.Name = $"{MarkKind}_{number}";
        made.Transform.Position = at;
        own.Add((made, number));
        if (made.Get<mapObjectInformation>() is { } information)
        {
            information.name = $"{MarkKind} {number}";
            information.buildingIndex = building;
            information.floorIndex = floor;
            information.createMapIconInfo();
        }
    }

    /// <summary>The lowest from there on that no mark has.</summary>
    private int findNumber(int wanted)
    {
        int number = Math.Max(1, wanted);
        while (isTaken($"{MarkKind}_{number}"))
        {
            number++;
        }

        return number;
    }

    private bool isTaken(string name)
    {
        foreach (mark mark in Owner.marks.all)
        {
            if (mark.onMap?.typeName == MarkKind && mark.target.IsAlive() && mark.target.Name == name)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>On the floor; outside of buildings on the ground, however high it is there.</summary>
    private Vector3 findGround(Vector2 at)
    {
        float floor = Owner.map!.findFloor(Owner.place.currentBuildingIndex, Owner.place.currentFloorIndex)?.height
            ?? Owner.player!.Position.Y;
        Vector3 place = mapSheets.raise(at, Owner.eye.mapCameraMovementType, Owner.player!.Position with { Y = floor });
        bool isOutside = Owner.eye.mapCameraMovementType == mapSystem.mapCameraMovement.XZ
            && !Owner.map.buildingList[Owner.place.currentBuildingIndex].isInterior && mapRelief.find(Scene) != null;
        return isOutside && visibleGround.find(Scene, at, out RayHit hit) ? hit.Point : place;
    }
}
