namespace Tarnwick.Game;

/// <summary>The window that lists what the keys do in this vehicle.</summary>
[ActsOnce]
public sealed class vehicleControlsList : ComponentPart<vehicleHUDInfo>
{
    private const string Gap = "     ";

    /// <summary>Nobody gets out who never got in.</summary>
    private const string LettingGo = "Let go";

    /// <summary>More would lie over the vehicle in the middle of the picture.</summary>
    private const int MostInALine = 2;

    /// <summary>Where players share the screen, each key has a line of its own: more would lie over the speed.</summary>
    private const float NarrowScreen = 1000f;

    /// <summary>The key of this action opens the window, and closes it too.</summary>
    private const string OpeningAction = "Vehicle Controls";

    private readonly List<SceneObject> actionList = [];
    private long frameOfOpening;
    private inputActionManager? listed;

    public SceneObject? vehicleControlsMenu;

    /// <summary>The row that is copied for each action. Its first two children are the name and the key.</summary>
    public SceneObject? vehicleControlsMenuElement;

    /// <summary>The world behind it is blurred.</summary>
    public bool useBlurUIPanel = true;

    /// <summary>The line with the most important keys; those that have a touch button.</summary>
    public keyHint? drivingKeys;

    public bool controlsMenuOpened => Owner.pauseManager.IsAlive() && Owner.pauseManager.isHeldBy(Owner);

    /// <summary>Needs a vehicle, and no other menu before it.</summary>
    public void openOrCloseControlsMenu(bool state)
    {
        if (Owner.pauseManager is not { } player || state == controlsMenuOpened)
        {
            return;
        }

        if (!state)
        {
            player.letGo(Owner);
        }
        else if (!player.playerMenuActive && Owner.driven.currentVehicleHUDManager != null)
        {
            // The vehicle may allow something else by now.
            write(listed);
            frameOfOpening = Time.FrameCount;
            player.hold(
                Owner, useBlurUIPanel ? claims.fullScreenMenu : claims.fullScreenMenu & ~claims.blur, vehicleControlsMenu,
                close: closeControlsMenu);
        }
    }

    public void closeControlsMenu() => openOrCloseControlsMenu(false);

    /// <summary>The vehicle itself hears no keys while the window is open.</summary>
    internal void readKey()
    {
        if (controlsMenuOpened && Time.FrameCount > frameOfOpening && Owner.pauseManager!.playerInput is { } hands
            && hands.input.OrNull()?.actions.find(OpeningAction) is { } opening && hands.wentDown(opening.key))
        {
            closeControlsMenu();
        }
    }

    internal void prepare()
    {
        vehicleControlsMenu.OrNull()?.SetActive(false);
        vehicleControlsMenuElement.OrNull()?.SetActive(false);
    }

    internal void write(inputActionManager? actions)
    {
        openOrCloseControlsMenu(false);
        listed = actions;
        actionList.ForEach(static row => row.Destroy());
        actionList.Clear();
        if (actions is null || !actions.IsAlive())
        {
            return;
        }

        vehicleKind? kind = actions.Get<vehicleKind>();
        string steering = kind?.Steering ?? vehicleKind.UsualSteering, keys = kind?.SteeringKeys ?? vehicleKind.UsualKeys;
        List<string> line = [];
        if (steering.Length > 0)
        {
            line.Add($"{steering}  {{{keys}}}");
            addRow(keys, steering);
        }

        foreach (inputActionManager.multiAxes group in actions.multiAxesList)
        {
            foreach (inputActionManager.Axes action in group.axes)
            {
                if (action.showInControlsMenu && !action.isRefused && !actionList.Exists(row => row.Name == action.Name))
                {
                    inputManager.Axes? known = actions.input.OrNull()?.actions.find(action.Name);
                    string words = action.words.Length > 0 ? action.words
                        : actions.input.OrNull()?.actions.getWords(action.Name) ?? action.Name;
                    addRow(action.Name, words);
                    if (known?.touchButtonName.Length > 0 && !isRare(action.Name))
                    {
                        line.Add($"{words}  {{{action.Name}}}");
                    }
                }
            }
        }

        addLeaving(line, actions.Object);
        if (drivingKeys.IsAlive())
        {
            showLine(drivingKeys, line);
        }
    }

    internal void writeForPassenger(SceneObject? vehicle)
    {
        List<string> line = [];
        addLeaving(line, vehicle.OrNull());
        drivingKeys.OrNull()?.say(string.Concat(line));
    }

    private void addLeaving(List<string> line, SceneObject? vehicle)
    {
        playerController? rider = Owner.pauseManager?.playerControllerManager;
        string? way = rider?.Get<playerSphereModeSystem>() is { isRolledUp: true } ball ? ball.findWayOut() : "Activate Device";
        if (way != null && vehicle?.Get<deviceStringAction>() is { secondaryDeviceAction: { Length: > 0 } leave })
        {
            line.Add($"{(rider?.occupation.drivingRemotely == true ? LettingGo : leave)}  {{{way}}}");
        }
    }

    /// <summary>Whoever wants that looks into the window.</summary>
    private static bool isRare(string action) => action is "Engine" or "Driving Zoom" or "Eject" or "Self-Destruct";

    /// <summary>Many keys take more than one line, each about as long.</summary>
    private void showLine(keyHint sign, List<string> keys)
    {
        int most = Owner.pauseManager?.getMainCanvasSizeDelta().X < NarrowScreen ? 1 : MostInALine;
        int lines = Math.Max(1, (keys.Count + most - 1) / most), inLine = Math.Max(1, (keys.Count + lines - 1) / lines);
        sign.say(string.Join('\n', keys.Chunk(inLine).Select(static line => string.Join(Gap, line))));
    }

    private void addRow(string action, string words)
    {
        if (vehicleControlsMenuElement.IsAlive())
        {
            SceneObject row = Scene.Copy(vehicleControlsMenuElement, vehicleControlsMenuElement.Transform.Parent!);
            row.Name = action;
            Text? name = row.Transform.Child(0).Object.Get<Text>();
            name?.Value = words;
            if (row.Transform.Child(1).Object.Get<keyHint>() is { } key)
            {
                (key.words, key.beside) = ($"{{{action}}}", name);
            }

            row.SetActive();
            actionList.Add(row);
        }
    }
}
