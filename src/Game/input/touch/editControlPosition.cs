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

        // Where hidden ones stand counts too.
        foreach (Element button in buttons)
        {
            button.OrNull()?.Place();
        }

        changeButtonsState(false);
        showTwins(false);
    }

    public void changeToDefault()
    {
        placeAll(buttonPosDefault);
        Save();
    }

    /// <summary>Its player arranged the buttons of the character that he played before.</summary>
    internal void takeUpLayout()
    {
        if (buttons.Count > 0)
        {
            Load();
            remember(buttonsPos);
        }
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

    /// <summary>Whole in the picture, where a finger can fetch it back, and beside the others. Without room it stays.</summary>
    private void moveTo(Element button, Vector2 pixel)
    {
        const int Directions = 32;
        Vector2 wanted = keepInside(button, pixel);
        Vector2? best = isFree(button, wanted) ? wanted : null;
        for (int i = 0; i < buttons.Count * Directions && best != wanted; i++)
        {
            Element other = buttons[i / Directions];
            if (!isInTheWay(button, other))
            {
                continue;
            }

            (float y, float x) = MathF.SinCos(MathF.Tau * (i % Directions) / Directions);
            Vector2 place = middleOf(other) + (new Vector2(x, y) * (radiusOf(button) + radiusOf(other) + 1f));
            if ((best == null || Vector2.Distance(place, wanted) < Vector2.Distance(best.Value, wanted))
                && keepInside(button, place) == place && isFree(button, place))
            {
                best = place;
            }
        }

        if (best is { } free)
        {
            foreach (Element one in buttons)
            {
                if (one == button || areTwins(one, button))
                {
                    one.Transform.Position = new Vector3(free, 0f);
                }
            }
        }
    }

    private static bool canBeHeld(Element button) => button.IsAlive() && button.Get<Image>() is { IsHitTarget: true };

    /// <summary>One stands exactly in the other's place, since there is never a use for both: to fingers they are one button.</summary>
    private bool areTwins(Element button, Element other) =>
        button != other && canBeHeld(button) && canBeHeld(other) && button.Anchor == other.Anchor
        && buttonPosDefault[buttons.IndexOf(button)] == buttonPosDefault[buttons.IndexOf(other)]
        && button.Transform.Parent == other.Transform.Parent;

    /// <summary>Of those that are one button, only the last is seen while they are arranged.</summary>
    private void showTwins(bool state)
    {
        for (int i = 0; i < buttons.Count; i++)
        {
            if (buttons.FindIndex(i + 1, other => areTwins(buttons[i], other)) >= 0)
            {
                buttons[i].Opacity = state ? 1f : 0f;
            }
        }
    }

    private static Vector2 keepInside(Element button, Vector2 pixel)
    {
        Rectangle room = (button.Canvas?.PixelArea ?? default).Inset(new Vector2(radiusOf(button)));
        return Vector2.Clamp(pixel, new Vector2(room.X, room.Y), new Vector2(room.X + room.Width, room.Y + room.Height));
    }

    private bool isFree(Element button, Vector2 pixel)
    {
        foreach (Element other in buttons)
        {
            if (isInTheWay(button, other) && Vector2.Distance(middleOf(other), pixel) < radiusOf(button) + radiusOf(other))
            {
                return false;
            }
        }

        return true;
    }

    /// <summary>Another one that a finger can take hold of, now or as soon as there is something to do for it.</summary>
    private bool isInTheWay(Element button, Element other) =>
        other != button && !areTwins(button, other) && canBeHeld(other)
        && !other.Transform.IsAtOrBelow(button.Transform) && (other.Object.IsActive || !areAlternatives(button, other));

    /// <summary>The level gave both the same place, since they are never shown together.</summary>
    private bool areAlternatives(Element button, Element other)
    {
        Vector2 between = buttonPosDefault[buttons.IndexOf(button)] - buttonPosDefault[buttons.IndexOf(other)];
        return button.Anchor == other.Anchor && between.Length() * (button.Canvas?.Scale ?? 1f) < radiusOf(button) + radiusOf(other);
    }

    private static Vector2 middleOf(Element button) => new(button.Transform.Position.X, button.Transform.Position.Y);

    /// <summary>In pixels. They are round, and hang by their middles.</summary>
    private static float radiusOf(Element button) =>
        MathF.Max(button.ActualSize.X, button.ActualSize.Y) * 0.5f * (button.Canvas?.Scale ?? 1f);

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
        showTwins(true);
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
