/*
 * Builds the input line from key presses and hands it to consoleCommands when it is entered. The
 * owner calls readKeys in each frame while the console is open; each key goes through press to
 * checkKeyPressed, which changes the text and redraws it, and held delete keys are handled
 * afterwards. History and completion keep separate positions: remember resets the first after a
 * command, forgetCompletion the second as soon as another allowed key than tab is pressed.
 */
using static Tarnwick.Game.consoleMode;

namespace Tarnwick.Game;

/// <summary>The input line: typing, deleting, history and completion.</summary>
public sealed class consoleLine : ComponentPart<consoleMode>
{
    /// <summary>Lower-case key names; all others are ignored.</summary>
    public List<string> allowedKeysList = [];
    public float deletingTextRate = 0.3f;
    public float startDeletingTimeAmount = 0.5f;

    private readonly List<string> previousCommandList = [];
    internal string previousTextWritten { get; private set; } = "";
    private bool capsLockActivated;
    private bool isShiftHeld;
    private int previousCommandListIndex;
    private bool arrowKeyPressed;
    private bool autocompletingCommand;
    private int currentAutocompleteCommandIndex;
    private string currentAutocompleteCommandFound = "";
    private bool deletingText;
    /// <summary>
    /// Becomes true once a delete key was held for startDeletingTimeAmount; until then deletingText
    /// alone is set.
    /// </summary>
    private bool canStartDeletingText;
    private double lastTimeDeletePressed;
    private double lastTimeDeletingText;

    public string currentTextWritten { get; private set; } = "";

    public void stopDeletingText()
    {
        deletingText = false;
        canStartDeletingText = false;
    }

    internal void remember(string command)
    {
        arrowKeyPressed = false;
        previousCommandList.Add(command);
        previousCommandListIndex = previousCommandList.Count - 1;
    }

    internal void forgetHistory()
    {
        previousCommandList.Clear();
        previousCommandListIndex = 0;
    }

    internal void readKeys()
    {
        if (!Owner.input.IsAlive())
        {
            return;
        }

        // Who types fast presses several keys in one frame.
        IReadOnlyList<KeyCode> pressed = Owner.input.getPressedKeys(true);
        // A press may close the console, so consoleOpened is asked before each key; the remaining
        // keys of that frame are then dropped.
        for (int i = 0; i < pressed.Count && Owner.consoleOpened; i++)
        {
            press(pressed[i]);
        }

        // A press in checkKeyPressed switches shift on, and only this line switches it off. It
        // runs after the frame's keys, so letters pressed together with shift are still written
        // with it.
        isShiftHeld &= Owner.playerInput is { } keys && (keys.isHeld(KeyCode.LeftShift) || keys.isHeld(KeyCode.RightShift));
        if (Owner.playerInput is { } hands && (hands.wentUp(KeyCode.Delete) || hands.wentUp(KeyCode.Backspace)))
        {
            stopDeletingText();
        }

        repeatDeleting();
    }

    private void press(KeyCode key)
    {
        string name = key.ToString().ToLowerInvariant();
        // Escape closes in any case. The opening key closes only when it isn't an allowed key;
        // otherwise it is typed like the others.
        if (key == KeyCode.Escape || (!allowedKeysList.Contains(name) && Owner.isOpenedBy(key)))
        {
            // The player's own actions are off while the console is open, so nothing else could close it.
            Owner.openOrCloseConsoleMode(false);
            return;
        }

        checkKeyPressed(name);
        if (key is KeyCode.Delete or KeyCode.Backspace)
        {
            // An allowed delete key has already removed one letter by now; this starts the wait
            // before holding it removes more.
            deletingText = true;
            lastTimeDeletePressed = Scene.Interface.Now;
        }
    }

    private void repeatDeleting()
    {
        // With the default values a key pressed at 10.0 starts repeating at 10.5 and then removes
        // a letter about every 0.3 seconds, at most one per frame.
        canStartDeletingText |= deletingText && Scene.Interface.Now >= lastTimeDeletePressed + startDeletingTimeAmount;
        if (canStartDeletingText && Scene.Interface.Now > lastTimeDeletingText + deletingTextRate)
        {
            deleteLastLetter();
            showInputLine();
            lastTimeDeletingText = Scene.Interface.Now;
        }
    }

    private void checkKeyPressed(string key)
    {
        // Tab on an empty line is ignored, because an empty prefix would fit every command.
        if (!allowedKeysList.Contains(key) || (key == "tab" && currentTextWritten.Length == 0))
        {
            return;
        }

        if (key != "tab")
        {
            forgetCompletion();
        }

        switch (key)
        {
            case "capslock":
                capsLockActivated = !capsLockActivated;
                return;
            case "leftshift" or "rightshift":
                isShiftHeld = true;
                return;
            case "uparrow" or "downarrow":
                recall(key == "uparrow" ? -1 : 1);
                break;
            case "tab":
                complete();
                break;
            case "space":
                currentTextWritten += " ";
                break;
            case "delete" or "backspace":
                deleteLastLetter();
                break;
            case "enter" or "return":
                enterLine();
                Owner.lines.scroll();
                // Leaves without redrawing the input line: printing the entered command has
                // already set it back to ">".
                return;
            default:
                // The digits of the main keyboard are called "alpha1" and so on.
                write(key.Contains("alpha", StringComparison.Ordinal) ? key[^1..] : key);
                break;
        }

        showInputLine();
        Owner.lines.scroll();
    }

    private void write(string text)
    {
        // Caps lock and shift cancel each other out, so both together write lower case.
        bool isUpper = capsLockActivated != isShiftHeld;
        currentTextWritten += isUpper ? text.ToUpperInvariant() : text.ToLowerInvariant();
    }

    private void showInputLine() => Owner.lines.currentConsoleCommandText.OrNull()?.Value = $"> {currentTextWritten}";

    private void deleteLastLetter()
    {
        if (currentTextWritten.Length > 0)
        {
            currentTextWritten = currentTextWritten[..^1];
        }
    }

    private void enterLine()
    {
        string line = currentTextWritten;
        showInputLine();
        // Set before the command runs, because consoleSpawning.spawnObject reads its name and
        // number from here.
        previousTextWritten = line.ToLowerInvariant();
        currentTextWritten = "";
        // The typed text is already cleared, so whatever the command calls finds an empty input;
        // the local copy carries the line.
        Owner.commands.checkCurrentCommand(line);
    }

    /// <summary>The first arrow after a command brings back that command itself.</summary>
    private void recall(int step)
    {
        if (previousCommandList.Count == 0)
        {
            return;
        }

        // After the commands a, b and c the index stands at c. The first arrow up shows c without
        // moving, the second b, the third a, and further ones stay at a.
        if (arrowKeyPressed)
        {
            previousCommandListIndex = Math.Clamp(previousCommandListIndex + step, 0, previousCommandList.Count - 1);
        }

        arrowKeyPressed = true;
        Scene.Log.Detail($"index {previousCommandListIndex}");
        currentTextWritten = "";
        // Goes through write, so the whole line takes the case that shift and caps lock give now,
        // not the one it was typed in.
        write(previousCommandList[previousCommandListIndex]);
    }

    /// <summary>Proposes the next command that begins with what was typed, and after the last one the first again.</summary>
    private void complete()
    {
        // The prefix stays what was typed, not what was proposed. With "spawn" at 1 and "speed" at
        // 4, "sp" and tab give "spawn", the second tab searches from 2 and gives "speed", and the
        // third starts at 0 again.
        string prefix = currentAutocompleteCommandFound.Length > 0 ? currentAutocompleteCommandFound : currentTextWritten;
        int found = findCommandFrom(autocompletingCommand ? currentAutocompleteCommandIndex + 1 : 0, prefix);
        if (found < 0)
        {
            return;
        }

        commandInfo command = Owner.commands.commandInfoList[found];
        currentAutocompleteCommandIndex = found;
        currentAutocompleteCommandFound = prefix;
        Scene.Log.Detail($"{prefix} {found}");
        currentTextWritten = "";
        write(command.takesParameter ? $"{command.Name} " : command.Name);
        // Looks ahead for another match; without one the next tab begins at the top of the list.
        autocompletingCommand = findCommandFrom(found + 1, prefix) >= 0;
        Scene.Log.Detail(autocompletingCommand ? "True" : "False");
    }

    /// <summary>
    /// Answers -1 when nothing fits. The guard also covers a start past the end, for which
    /// FindIndex would throw.
    /// </summary>
    private int findCommandFrom(int start, string prefix) =>
        start >= Owner.commands.commandInfoList.Count ? -1 : Owner.commands.commandInfoList.FindIndex(
        start, command => command.Name.StartsWith(prefix, StringComparison.OrdinalIgnoreCase));

    internal void forgetCompletion()
    {
        autocompletingCommand = false;
        currentAutocompleteCommandIndex = 0;
        currentAutocompleteCommandFound = "";
    }
}
