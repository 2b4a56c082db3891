/*
 * Opens and closes a text console over the game and prints lines into it. openOrCloseConsoleMode
 * switches the window, the pause menu's hold, the game's pause, the player's input and the
 * interface's keys together, and OnFrame reads keys only while consoleOpened is true. Printed
 * lines are copies of the input line; print and clearCommandList keep their list and count in step
 * and then call scroll to move the list.
 */
namespace Tarnwick.Game;

/// <summary>A text console over the game: commands from the level, history, completion, and spawning of objects.</summary>
public sealed partial class consoleMode : Component
{
    public bool consoleModeEnabled = true;
    public List<commandInfo> commandInfoList = [];

    /// <summary>Lower-case key names; all others are ignored.</summary>
    public List<string> allowedKeysList = [];
    public string incorrectCommandMessage = "";
    public SceneObject? consoleWindow;

    /// <summary>The input line, and what every printed line is copied from.</summary>
    public Text? currentConsoleCommandText;
    public Transform? commandTextParent;
    public Element? commandTextParentRectTransform;
    public ScrollView? commandListScrollRect;
    public float lineSpacingAmount;
    public Transform? spawnPosition;
    public float maxRadiusToInstantiate;
    public float deletingTextRate = 0.3f;
    public float startDeletingTimeAmount = 0.5f;
    public inputManager? input;
    [Partner] public playerInputManager? playerInput;
    [Partner] public menuPause? pauseManager;
    [Partner] public playerController? playerControllerManager;
    public gameManager? mainGameManager;

    private const claims HeldWhileOpen =
        claims.cursor | claims.headBob | claims.control | claims.smallMenu;

    private readonly List<SceneObject> commandTextGameObjectList = [];
    private Routine? scrollRoutine;
    /// <summary>
    /// Must equal the length of commandTextGameObjectList, as the scroll position is worked out
    /// from it.
    /// </summary>
    private int numberOfLines;

    public bool consoleOpened { get; private set; }

    /// <summary>Like every menu it doesn't open over another one.</summary>
    public void inputActivateConsoleMode()
    {
        // An open console may close whatever else is open; only opening asks the pause menu.
        // Without a pause menu the comparison is null against false, so the console opens.
        if (consoleModeEnabled && (consoleOpened || pauseManager.OrNull()?.canOpenMenu() != false))
        {
            openOrCloseConsoleMode(!consoleOpened);
        }
    }

    public void openOrCloseConsoleMode(bool state)
    {
        consoleOpened = state;
        consoleWindow.OrNull()?.SetActive(state);
        if (state)
        {
            // Held in the name of this component, so letGo must be called with the same one.
            // Through close the pause menu can shut the console by this same method.
            pauseManager.OrNull()?.hold(this, HeldWhileOpen, consoleWindow, "Console Mode", close);
        }
        else
        {
            pauseManager.OrNull()?.letGo(this);
        }

        mainGameManager.OrNull()?.setGamePauseState(state);
        playerInput.OrNull()?.setPlayerInputEnabledState(!state);
        stopDeletingText();

        // Tab, arrows and Return belong to the input line now.
        Scene.Interface.TakesKeys = !state;
    }

    /// <summary>Removes all printed lines and forgets the history.</summary>
    public void clearCommandList()
    {
        foreach (SceneObject line in commandTextGameObjectList)
        {
            Scene.Destroy(line.OrNull());
        }

        commandTextGameObjectList.Clear();
        forgetHistory();
        // Reset before scroll, whose routine reads the count and would otherwise leave the emptied
        // list shifted.
        numberOfLines = 0;
        scroll();
    }

    protected override void OnStart()
    {
        // What the level has set is kept; the scene is searched only for what is missing.
        mainGameManager = mainGameManager.OrNull() ?? Scene.Find<gameManager>();
        input = input.OrNull() ?? Scene.Find<inputManager>();
        consoleWindow.OrNull()?.SetActive(false);
    }

    protected override void OnFrame()
    {
        if (consoleOpened)
        {
            readKeys();
        }
    }

    /// <summary>The interface outlives this console and must get its keys back.</summary>
    protected override void OnDisable()
    {
        if (consoleOpened)
        {
            Scene.Interface.TakesKeys = true;
        }
    }

    private void close() => openOrCloseConsoleMode(false);

    private void print(string text)
    {
        if (text.Length == 0 || !currentConsoleCommandText.IsAlive())
        {
            return;
        }

        SceneObject line = Scene.Copy(currentConsoleCommandText.Object, commandTextParent);
        line.Transform.LocalScale = Vector3.One;
        line.Get<Text>()!.Value = text;
        commandTextGameObjectList.Add(line);
        // Puts the input line behind the new copy, so that it stays the last one.
        currentConsoleCommandText.Transform.SetAsLast();
        currentConsoleCommandText.Value = ">";
        numberOfLines++;
        scroll();
    }

    private void scroll()
    {
        // Ends the earlier routine first; otherwise it could switch scrolling on while the newer
        // one still waits.
        StopRoutine(scrollRoutine);
        scrollRoutine = StartRoutine(scrollToInputLine());
    }

    private IEnumerator<Wait> scrollToInputLine()
    {
        // Scrolling is off while the list is moved and comes back after a short wait.
        commandListScrollRect.OrNull()?.ScrollsVertically = false;
        // Three lines with a spacing of 20 give a height of 60; the position is set from the
        // count, not added to the old one.
        commandTextParentRectTransform.OrNull()?.Transform.LocalPosition = Vector3.UnitY * (lineSpacingAmount * numberOfLines);
        yield return Wait.Seconds(0.01f);
        commandListScrollRect.OrNull()?.ScrollsVertically = true;
    }
}
