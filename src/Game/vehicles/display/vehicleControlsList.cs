namespace Tarnwick.Game;

/// <summary>The window that lists what the keys do in this vehicle.</summary>
public sealed class vehicleControlsList : ComponentPart<vehicleHUDInfo>
{
    private readonly List<SceneObject> actionList = [];

    public SceneObject? vehicleControlsMenu;

    /// <summary>The row that is copied for each action. Its first two children are the name and the key.</summary>
    public SceneObject? vehicleControlsMenuElement;

    /// <summary>The world behind it is blurred.</summary>
    public bool useBlurUIPanel = true;

    public bool controlsMenuOpened => Owner.pauseManager.IsAlive() && Owner.pauseManager.isHeldBy(Owner);

    /// <summary>Needs a vehicle, and no other menu before it.</summary>
    public void openOrCloseControlsMenu(bool state)
    {
        if (Owner.pauseManager.OrNull() is not { } player || state == controlsMenuOpened)
        {
            return;
        }

        if (!state)
        {
            player.letGo(Owner);
        }
        else if (!player.playerMenuActive && Owner.driven.currentVehicleHUDManager != null)
        {
            player.hold(
                Owner, useBlurUIPanel ? claims.fullScreenMenu : claims.fullScreenMenu & ~claims.blur, vehicleControlsMenu,
                close: closeControlsMenu);
        }
    }

    public void closeControlsMenu() => openOrCloseControlsMenu(false);

    internal void prepare()
    {
        vehicleControlsMenu.OrNull()?.SetActive(false);
        vehicleControlsMenuElement.OrNull()?.SetActive(false);
    }

    internal void write(inputActionManager? actions)
    {
        openOrCloseControlsMenu(false);
        actionList.ForEach(static row => row.Destroy());
        actionList.Clear();
        foreach (inputActionManager.multiAxes group in actions.OrNull()?.multiAxesList ?? [])
        {
            foreach (inputActionManager.Axes action in group.axes)
            {
                if (action.showInControlsMenu && !actionList.Exists(row => row.Name == action.Name))
                {
                    addRow(action.Name);
                }
            }
        }
    }

    private void addRow(string action)
    {
        if (vehicleControlsMenuElement.IsAlive())
        {
            SceneObject row = Scene.Copy(vehicleControlsMenuElement, vehicleControlsMenuElement.Transform.Parent!);
            row.Name = action;
            row.Transform.Child(0).Object.Get<Text>()?.Value = action;
            row.Transform.Child(1).Object.Get<keyHint>()?.words = $"{{{action}}}";
            row.SetActive();
            actionList.Add(row);
        }
    }
}
