namespace Tarnwick.Game;

/// <summary>Lets the player put the touch controls where its fingers want them, and keeps that layout.</summary>
[Order(-90)]
public sealed partial class editControlPosition : Component
{
    public SceneObject? touchPanel;

    /// <summary>Apply the kept layout at the start.</summary>
    public bool loadButtonsPos;

    private readonly List<Element> buttons = [];

    // As seen from where each hangs, so that they stay right when the window changes its size.
    private readonly List<Vector2> buttonsPos = [];
    private readonly List<Vector2> buttonPosDefault = [];
    private readonly List<SceneObject> captureRaycastResults = [];
    private Element? buttonToMove;
    private int movingFinger;
    private bool panelWasShown;

    public bool enableButtonEdit { get; private set; }

    /// <summary>Collects the controls of the touch panel, which is shown or hidden afterwards. Later calls only show or hide it.</summary>
    public void getTouchButtons(bool state)
    {
        if (!touchPanel.IsAlive())
        {
            return;
        }

        touchPanel.SetActive(true);
        if (buttons.Count == 0)
        {
            collect(touchPanel);
        }

        touchPanel.SetActive(state);
    }

    /// <summary>Switches the buttons and sticks, not their looks.</summary>
    public void changeButtonsState(bool state)
    {
        foreach (Element button in buttons)
        {
            if (!button.IsAlive())
            {
                continue;
            }

            button.Get<touchButtonListener>()?.Enabled = state;
            button.Get<touchJoystick>()?.Enabled = state;
        }
    }

    /// <summary>Ends the editing and puts everything back where it was.</summary>
    public void disableEdit()
    {
        if (enableButtonEdit)
        {
            endEdit();
            placeAll(buttonsPos);
        }
    }

    /// <summary>Begins the editing, or ends it and keeps the new layout.</summary>
    public void activateEdit()
    {
        if (enableButtonEdit)
        {
            endEdit();
            keepPlaces();
            Save();
            return;
        }

        enableButtonEdit = true;
        panelWasShown = touchPanel is { IsActiveSelf: true };
        touchPanel.OrNull()?.SetActive(true);
        Scene.Find<inputManager>()?.unanswered.showAll();
        changeButtonsState(false);
    }

    public void changeToDefault()
    {
        placeAll(buttonPosDefault);
        Save();
    }

    protected override void OnFrame()
    {
        if (!enableButtonEdit)
        {
            return;
        }

        foreach (Touch touch in fingers.on(Scene))
        {
            follow(touch);
        }
    }

    private void collect(SceneObject panel)
    {
        panel.GetInChildren(buttons, includeInactive: true);
        buttons.RemoveAll(button => button.Object == panel);
        Scene.Interface.Arrange();
        remember(buttonPosDefault);
        if (loadButtonsPos)
        {
            Load();
            loadButtonsPos = false;
        }

        remember(buttonsPos);
    }

    private void follow(Touch touch)
    {
        if (touch.Phase == TouchPhase.Began)
        {
            if (findControl(touch.Position) is { } control)
            {
                buttonToMove = control;
                movingFinger = touch.FingerId;
            }
        }
        else if (buttonToMove.IsAlive() && touch.FingerId == movingFinger)
        {
            if (touch.Phase == TouchPhase.Ended)
            {
                buttonToMove = null;
            }
            else
            {
                moveTo(buttonToMove, touch.Position);
            }
        }
    }

    /// <summary>The whole control, not the icon on it. What lies under a button of the menu isn't meant.</summary>
    private Element? findControl(Vector2 pixel)
    {
        captureRaycastResults.Clear();
        Scene.Interface.RayCast(pixel, captureRaycastResults);
        Element? found = null;
        foreach (SceneObject hit in captureRaycastResults)
        {
            if (hit.GetInParents<Control>() != null)
            {
                break;
            }

            found = hit.Get<Element>() is { } element && buttons.Contains(element) ? element : found;
        }

        return found;
    }

    /// <summary>Out of the picture nobody could fetch it back.</summary>
    private void moveTo(Element button, Vector2 pixel)
    {
        pixel = Vector2.Clamp(pixel, Vector2.Zero, Scene.Screen.Size);
        button.Transform.Position = new Vector3(pixel, 0f);
    }

    /// <summary>Else a stick with margins would go back to its corner as soon as the window has another size.</summary>
    private void keepPlaces()
    {
        foreach (Element button in buttons)
        {
            button.OrNull()?.Get<touchJoystick>()?.useMargins = false;
        }
    }

    private void endEdit()
    {
        enableButtonEdit = false;
        buttonToMove = null;
        touchPanel.OrNull()?.SetActive(panelWasShown);
    }

    private void remember(List<Vector2> places)
    {
        places.Clear();
        foreach (Element button in buttons)
        {
            places.Add(button.IsAlive() ? button.Offset : Vector2.Zero);
        }
    }

    private void placeAll(List<Vector2> places)
    {
        for (int i = 0; i < buttons.Count; i++)
        {
            buttons[i].OrNull()?.Offset = places[i];
        }
    }
}
