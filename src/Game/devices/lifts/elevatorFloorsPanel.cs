namespace Tarnwick.Game;

/// <summary>The panel in a lift: a button for each floor.</summary>
public sealed class elevatorFloorsPanel : Component
{
    public SceneObject? elevator;

    /// <summary>All buttons are copies of this one, which then goes.</summary>
    public Button? floorButton;
    public Transform? floorListContent;

    private readonly List<Button> floorButtonList = [];
    private elevatorSystem? elevatorManager;

    public bool usingPanel { get; private set; }

    public void activateElevatorFloorPanel() => usingPanel = !usingPanel;

    /// <summary>What a click on a button does.</summary>
    public void goToFloor(Button button)
    {
        int floor = floorButtonList.IndexOf(button);
        if (floor >= 0 && elevatorManager.OrNull()?.goToNumberFloor(floor) == true)
        {
            Get<electronicDevice>()?.setDeviceState(false);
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
    }
}
