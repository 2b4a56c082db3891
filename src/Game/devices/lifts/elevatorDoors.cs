namespace Tarnwick.Game;

/// <summary>The doors of a lift: that of the cabin and that of the floor, which open and close together.</summary>
public sealed class elevatorDoors : ComponentPart<elevatorSystem>
{
    private doorSystem? cabin() => Owner.insideElevatorDoor.OrNull()?.Get<doorSystem>();

    internal void open(int floor)
    {
        if (cabin() is { } door && !isOpenOrOpening(door))
        {
            door.openDoors();
        }

        moveLanding(floor, opens: true);
    }

    /// <summary>Only what is open.</summary>
    internal void close(int floor)
    {
        if (cabin() is { } door && !isClosedOrClosing(door))
        {
            door.closeDoors();
        }

        moveLanding(floor, opens: false);
    }

    /// <summary>Both, unless the floor's is locked: something else may have opened or closed only one of them.</summary>
    internal bool areOpen(int floor) => isOpenOrNone(cabin()) && (isLandingLocked(floor) || isOpenOrNone(landing(floor)));

    internal bool areStandingOpen(int floor) => cabin()?.isDoorOpened() != false && landing(floor)?.isDoorOpened() != false;

    internal bool areShut(int floor) => cabin()?.isDoorClosed() != false && landing(floor)?.isDoorClosed() != false;

    internal bool areMoving(int floor) => cabin()?.moving == true || landing(floor)?.moving == true;

    internal bool isLandingLocked(int floor) => landing(floor)?.locked == true;

    /// <summary>A closed door that moves is opening; the state changes at the end.</summary>
    private static bool isOpenOrOpening(doorSystem door) => door.isDoorOpened() || door.isDoorClosing();

    private static bool isOpenOrNone(doorSystem? door) => door == null || isOpenOrOpening(door);

    private static bool isClosedOrClosing(doorSystem door) => door.isDoorClosed() || door.isDoorOpening();

    private void moveLanding(int floor, bool opens)
    {
        hologramDoor? panel = outside(floor)?.GetInChildren<hologramDoor>();
        if (!opens)
        {
            // It may have been about to open, over an empty shaft.
            panel?.stopOpening();
        }

        if (landing(floor) is not { } door || (opens ? isOpenOrOpening(door) : isClosedOrClosing(door)))
        {
            return;
        }

        if (!opens)
        {
            door.closeDoors();
        }
        else if (panel != null)
        {
            panel.openCurrentDoor();
        }
        else
        {
            door.openDoors();
        }
    }

    /// <summary>A floor may also name the panel of light before its door.</summary>
    private doorSystem? landing(int floor) => outside(floor) is not { } door ? null
        : door.GetInChildren<doorSystem>() ?? door.GetInChildren<hologramDoor>()?.doorToOpen.OrNull()?.Get<doorSystem>();

    private SceneObject? outside(int floor) =>
        floor >= 0 && floor < Owner.floors.Count ? Owner.floors[floor].outsideElevatorDoor.OrNull() : null;
}
