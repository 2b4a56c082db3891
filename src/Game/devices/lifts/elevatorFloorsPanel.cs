namespace Tarnwick.Game;

/// <summary>The panel in a lift: a button for each floor, which the number keys press too.</summary>
[ActsOnce]
public sealed class elevatorFloorsPanel : Component, IServesOnePlayer
{
    public SceneObject? elevator;

    /// <summary>All buttons are copies of this one, which then goes.</summary>
    public Button? floorButton;
    public Transform? floorListContent;

    private readonly List<Button> floorButtonList = [];
    private elevatorSystem? elevatorManager;
    private long frameOfUse;
    private bool isInView;

    private electronicDevice? adapter => Get<electronicDevice>();

    private playerInputManager? user => adapter.OrNull()?.getCurrentPlayer()?.Get<playerInputManager>();

    public bool usingPanel { get; private set; }

    /// <summary>Nobody reaches it through the glass.</summary>
    bool IServesOnePlayer.isTakenFrom(SceneObject character) => elevatorManager.OrNull()?.hasInside(character) == false;

    public void activateElevatorFloorPanel()
    {
        usingPanel = !usingPanel;
        frameOfUse = Time.FrameCount;
        isInView = false;
    }

    /// <summary>What a click on a button does.</summary>
    public void goToFloor(Button button)
    {
        int floor = floorButtonList.IndexOf(button);
        if (floor >= 0 && elevatorManager.OrNull()?.goToNumberFloor(floor) == true)
        {
            adapter.OrNull()?.setDeviceState(false);
        }
    }

    protected override void OnFrame()
    {
        if (!usingPanel || Time.Scale <= 0f)
        {
            return;
        }

        // By now the player's keys have moved from the world to the panel. A button that isn't in sight yet would lose them to another one.
        if (!isInView && Time.FrameCount >= frameOfUse + 2)
        {
            isInView = Get<moveCameraToDevice>()?.movingCamera != true;
            focusOtherFloor();
        }

        playerInputManager? hands = user;
        for (int i = 0; hands != null && i < floorButtonList.Count; i++)
        {
            if (hands.wasTyped(elevatorManager!.floors[i].floorNumber))
            {
                goToFloor(floorButtonList[i]);
            }
        }
    }

    protected override void OnStart()
    {
        elevatorManager = elevator.OrNull()?.Get<elevatorSystem>();
        if (elevatorManager == null || !floorButton.IsAlive() || !floorListContent.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: elevatorFloorsPanel needs `elevator`, `floorButton` and `floorListContent`");
            return;
        }

        for (int i = 0; i < elevatorManager.floors.Count; i++)
        {
            SceneObject made = Scene.Copy(floorButton.Object, floorListContent);
            made.Name = $"floor - {i + 1}";
            if (made.GetInChildren<Text>() is { } label)
            {
                label.Value = $"{elevatorManager.floors[i].floorNumber}";
            }

            Button button = made.Get<Button>()!;
            button.Clicked.Add(() => goToFloor(button));
            floorButtonList.Add(button);
        }

        floorButton.Object.Destroy();
        fitIntoBoard(floorListContent);
    }

    /// <summary>Where one column is too long, the buttons of a tall house stand in several.</summary>
    private void fitIntoBoard(Transform content)
    {
        if (content.Get<LayoutList>() is not { } list || content.Get<Element>() is not { } board || floorButtonList.Count == 0
            || floorButtonList[0].Get<Element>() is not { } one)
        {
            return;
        }

        int rows = Math.Max(1, (int)((board.Size.Y + list.Spacing) / (one.Size.Y + list.Spacing)));
        list.Columns = (floorButtonList.Count + rows - 1) / rows;
        float width = (board.Size.X - (list.Spacing * (list.Columns - 1))) / list.Columns;
        foreach (Button button in floorButtonList)
        {
            Element place = button.Get<Element>()!;
            place.Size = place.Size with { X = width };
            if (button.Object.GetInChildren<Text>() is { } label)
            {
                label.FontSize = MathF.Min(label.FontSize, width * 0.6f);
            }
        }
    }

    /// <summary>Keys and gamepads begin at the next floor, since this one leads nowhere.</summary>
    private void focusOtherFloor()
    {
        if (floorButtonList.Count > 1)
        {
            int here = elevatorManager!.currentFloor;
            Scene.Interface.Focus(floorButtonList[here == 0 ? 1 : here - 1], isSeen: user.OrNull()?.usingTouchControls != true);
        }
    }
}
