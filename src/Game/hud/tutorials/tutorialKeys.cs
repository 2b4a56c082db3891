namespace Tarnwick.Game;

/// <summary>Any key of this player goes on to the next page, after a moment: whoever was just running doesn't miss the first one.</summary>
[ActsOnce]
public sealed class tutorialKeys : ComponentPart<playerTutorialSystem>
{
    private readonly List<KeyCode> pressed = [];
    private long frameOfOpening;

    /// <summary>Tells, as soon as it is so, that any key goes on.</summary>
    public Text? anyKeyText;

    /// <summary>The page takes whatever is pressed, so nothing behind it does.</summary>
    internal bool areAllTaken => Owner is { tutorialOpened: true, currentTutorialInfo: { } tutorial } && takesAnyKey(tutorial);

    /// <summary>The use key.</summary>
    public void callNextTutorialPanel()
    {
        // Where any key goes on, this is one of them.
        if (Owner is { tutorialOpened: true, currentTutorialInfo: { useActionButtonToMoveThroughTutorial: true } tutorial }
            && Time.FrameCount > frameOfOpening && !takesAnyKey(tutorial))
        {
            Owner.pages.setNextPanelOnTutorial();
        }
    }

    internal void followOpening(bool opened)
    {
        frameOfOpening = Time.FrameCount;
        anyKeyText.OrNull()?.Value = "";
    }

    internal void read(playerTutorialSystem.tutorialInfo tutorial)
    {
        if (!takesAnyKey(tutorial))
        {
            return;
        }

        anyKeyText.OrNull()?.Value = Owner.playerInput?.anyKeyGoesOn ?? "";
        for (int presses = countPresses(); presses > 0 && Owner.tutorialOpened; presses--)
        {
            Owner.pages.setNextPanelOnTutorial();
        }
    }

    private bool takesAnyKey(playerTutorialSystem.tutorialInfo tutorial) =>
        (tutorial.pressAnyButtonToNextTutorial || Owner.isPaused) && Time.FrameCount > frameOfOpening
        && (Owner.isPaused || tutorial.setCustomTimeScale
            || Time.RealNow > Owner.lastTimeTutorialOpened + tutorial.timeToEnableKeys);

    private int countPresses()
    {
        if (Owner.playerInput is not { } hands)
        {
            return 0;
        }

        int presses = 0;
        hands.findPressed(pressed);
        foreach (KeyCode key in pressed)
        {
            presses += key is >= KeyCode.Mouse0 and <= KeyCode.Mouse4 && isOnButton(hands.pointer) ? 0 : 1;
        }

        if (hands.input.OrNull() is { } table)
        {
            foreach (inputManager.gamepadInfo gamepad in table.gamepadList)
            {
                presses += hands.devices.Gamepad == 0 || hands.devices.Gamepad == gamepad.gamepadNumber
                    ? countPulls(table, gamepad.gamepadNumber) : 0;
            }
        }

        foreach (Touch touch in fingers.of(hands, Scene))
        {
            // The mouse is a key like the others.
            presses += touch.FingerId != InputState.MouseFinger && touch.Phase == TouchPhase.Began && !isOnButton(touch.Position) ? 1 : 0;
        }

        return presses;
    }

    /// <summary>To a player, triggers and the direction pad are buttons like the others.</summary>
    private static int countPulls(inputManager table, int gamepad)
    {
        int pulls = 0;
        for (inputManager.joystickButtons button =
            inputManager.joystickButtons.LeftDPadX; button <= inputManager.joystickButtons.RightTrigger; button++)
        {
            pulls += table.getAxisValue(gamepad, (int)button, 0, 0, inputManager.buttonType.getKeyDown) ? 1 : 0;
        }

        return pulls;
    }

    /// <summary>A page's own buttons do what they say, and nothing more.</summary>
    private bool isOnButton(Vector2 pixel) => Scene.Interface.FrontMost(pixel)?.GetInParents<Button>() != null;
}
