namespace Tarnwick.Game;

/// <summary>
/// A lift's cabin, with the trigger that notices who is inside. It leaves only when its doors are closed, and whoever is in it rides along.
/// Before somebody who stays in the way it goes back and opens; while somebody stands in its doors it opens them, and tries again.
/// </summary>
[Order(-30)]
public sealed partial class elevatorSystem : Zone<Collider>, ISavedProgress
{
    /// <summary>From the lowest up.</summary>
    public List<floorInfo> floors = [];

    /// <summary>Where it stands or goes, counted from 0. One that begins above the lowest floor needn't be put there.</summary>
    public int currentFloor;

    /// <summary>Of a trip, in a second: 0.25 takes four seconds, however far it is.</summary>
    public float speed;

    /// <summary>The cabin's own door.</summary>
    public SceneObject? insideElevatorDoor;

    /// <summary>The lift's icon on the map moves to the floor where it stops.</summary>
    public bool changeIconFloorWhenMoving;

    [Part] internal readonly elevatorDoors doors = new();

    /// <summary>Seconds for which it waits that its doors close, and then for those who stand in them.</summary>
    private const double Patience = 6;

    private Mover? mover;
    private bool closingDoors;

    /// <summary>When it wanted to leave, and the floor to which it will try again to go.</summary>
    private double askedAt;
    private int? nextTry;
    private int currentDirectionToMove = 1;
    private int startFloor;
    private glidePlan trip;
    private bool isLoaded;
    private bool goesOn;

    public bool moving { get; private set; }

    public bool inside => Inside.Length > 0;

    internal bool hasInside(SceneObject somebody)
    {
        foreach (Collider passenger in Inside)
        {
            if (passenger.IsAlive() && passenger.Object == somebody)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>The lift was called while the door of the floor where it stands is locked.</summary>
    public bool lockedElevator { get; private set; }

    private bool isBusy => moving || closingDoors;

    /// <summary>From a floor's switch, which sends itself.</summary>
    [ActsOnce]
    public void callElevator(SceneObject button)
    {
        if (isBusy)
        {
            return;
        }

        int called = floors.FindIndex(floor => floor.floorButton == button);
        if (called < 0)
        {
            return;
        }

        lockedElevator = doors.isLandingLocked(currentFloor);
        if (lockedElevator)
        {
            return;
        }

        if (called == currentFloor)
        {
            openOrCloseElevatorDoors();
        }
        else
        {
            leaveFor(called);
        }
    }

    /// <summary>For those inside. False when it can't go there.</summary>
    [ActsOnce]
    public bool goToNumberFloor(int floorNumber)
    {
        if (!inside || isBusy || floorNumber == currentFloor || floorNumber < 0 || floorNumber >= floors.Count)
        {
            return false;
        }

        leaveFor(floorNumber);
        return true;
    }

    [ActsOnce]
    public void nextFloor() => getFloorNumberToMove(1);

    [ActsOnce]
    public void previousFloor() => getFloorNumberToMove(-1);

    public void getFloorNumberToMove(int direction) => goToNumberFloor(currentFloor + direction);

    /// <summary>For lifts with two stops.</summary>
    [ActsOnce]
    public void moveBetweenTwoPositions()
    {
        int next = currentFloor + currentDirectionToMove;
        currentDirectionToMove = next < 0 || next >= floors.Count ? -currentDirectionToMove : currentDirectionToMove;
        getFloorNumberToMove(currentDirectionToMove);
    }

    [ActsOnce]
    public void openOrCloseElevatorDoors()
    {
        if (doors.areOpen(currentFloor))
        {
            doors.close(currentFloor);
        }
        else
        {
            doors.open(currentFloor);
        }
    }

    /// <summary>Somebody can walk in or out there.</summary>
    internal bool standsOpenAt(int floor) => !isBusy && currentFloor == floor && doors.areStandingOpen(floor);

    /// <summary>For guards outside: nobody is carried away by their call before he has got out.</summary>
    internal void askFromOutside(int floor)
    {
        if (!inside || floor == currentFloor)
        {
            ask(floor);
        }
    }

    /// <summary>For guards: calls it, or sends it on.</summary>
    internal void ask(int floor)
    {
        if (isBusy || doors.areMoving(currentFloor) || doors.isLandingLocked(currentFloor))
        {
            return;
        }

        if (floor != currentFloor)
        {
            leaveFor(floor);
        }
        else if (!doors.areOpen(floor))
        {
            doors.open(floor);
        }
    }

    /// <summary>Whoever is saved in it, or upstairs, finds it where it was.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        kept.put("floor", currentFloor);
        kept.put("from", startFloor);
        kept.put("place", Transform.LocalPosition);
        kept.put("goes on", inside || isBusy);
        if (nextTry is { } next)
        {
            kept.put("next try", next);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        if (findFloor(kept, "floor") is { } floor)
        {
            currentFloor = floor;
            isLoaded = true;
            startFloor = findFloor(kept, "from") ?? floor;
            nextTry = findFloor(kept, "next try");
            goesOn = kept.isTrue("goes on");
            Transform.LocalPosition = kept.vector("place");
        }
    }

    private int? findFloor(savedValues kept, string name) =>
        kept.has(name) && kept.whole(name) is var floor && floor >= 0 && floor < floors.Count && floors[floor].floorPosition.IsAlive()
            ? floor : null;

    protected override string? FindGap(NameScope level) => speed == 0f ? "goes nowhere without a `speed`"
        : base.FindGap(level) ?? LeftBehind.FindHeld(Transform);

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        if (!isLoaded && currentFloor > 0 && currentFloor < floors.Count && floors[currentFloor].floorPosition.OrNull() is { } first)
        {
            (Transform.LocalPosition, Transform.LocalRotation) = (first.LocalPosition, first.LocalRotation);
        }

        mover = Mover.Of(Object);
        mover.GoesThrough = true;
        trip = new glidePlan(Transform.LocalPosition, Transform.LocalRotation);
        startFloor = isLoaded ? startFloor : currentFloor;
        if (goesOn)
        {
            beginTrip();
        }

        foreach (floorInfo floor in floors)
        {
            // Buttons that were set down with their floor don't know yet whom they call.
            if (floor.floorButton.OrNull()?.Get<simpleSwitch>() is { } button)
            {
                button.objectToActive = button.objectToActive.OrNull() ?? Object;
            }
        }

        elevatorPassage.Join(this);
    }

    protected override void OnStep()
    {
        if (closingDoors && doors.areShut(startFloor))
        {
            closingDoors = false;
            beginTrip();
        }
        else if (closingDoors && Time.Now > askedAt + Patience)
        {
            letOut();
        }
        else if (nextTry is { } floor && !isBusy && Time.Now > askedAt + Patience)
        {
            leaveFor(floor);
        }

        // Whoever was saved in a cabin that stood still need not wait.
        if (moving && trip.advance(mover!, trip.leadsNowhere ? 1f : speed * Time.Delta))
        {
            arrive();
        }
        else if (moving && mover!.IsStuck)
        {
            (startFloor, currentFloor) = (currentFloor, startFloor);
            beginTrip();
        }
    }

    protected override Collider? Identify(Collider other) => other.Tag == "Player" ? other : null;

    /// <summary>The doors close behind the last one.</summary>
    protected override void OnEmptied()
    {
        if (!isBusy)
        {
            doors.close(currentFloor);
        }
    }

    private void leaveFor(int floor)
    {
        if (!floors[floor].floorPosition.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: floor {floor} of this elevatorSystem has no `floorPosition`");
            return;
        }

        startFloor = currentFloor;
        currentFloor = floor;
        closingDoors = true;
        askedAt = Time.Now;
        nextTry = null;
        doors.close(startFloor);
    }

    /// <summary>Nobody shall stand before a closed door because somebody stands in the other.</summary>
    private void letOut()
    {
        closingDoors = false;
        askedAt = Time.Now;
        (nextTry, currentFloor) = (currentFloor, startFloor);
        doors.open(startFloor);
    }

    private void beginTrip()
    {
        moving = true;
        Transform stop = floors[currentFloor].floorPosition!;
        trip.begin(stop.LocalPosition, stop.LocalRotation);
    }

    private void arrive()
    {
        moving = false;
        startFloor = currentFloor;
        doors.open(currentFloor);
        if (changeIconFloorWhenMoving)
        {
            Get<mapObjectInformation>()?.changeMapObjectIconFloorByPosition();
        }
    }

    public sealed class floorInfo
    {
        public string name = "";

        /// <summary>What the panel in the cabin calls it.</summary>
        public int floorNumber;

        /// <summary>Where the cabin stands there. Below the same parent as the cabin.</summary>
        public Transform? floorPosition;

        /// <summary>The switch that calls the lift.</summary>
        public SceneObject? floorButton;

        /// <summary>With a <see cref="doorSystem"/>, or a <see cref="hologramDoor"/> in it.</summary>
        public SceneObject? outsideElevatorDoor;
    }
}
