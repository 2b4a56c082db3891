namespace Tarnwick.Game;

/// <summary>A text console over the game: commands from the level, history, completion, and spawning of objects.</summary>
[ActsOnce]
public sealed partial class consoleMode : Component
{
    public bool consoleModeEnabled = true;
    public SceneObject? consoleWindow;

    public inputManager? input;
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }
    public gameManager? mainGameManager;

    [Part] internal readonly consoleLines lines = new();
    [Part] internal readonly consoleLine typing = new();
    [Part] internal readonly consoleCommands commands = new();
    [Part] internal readonly consoleSpawning spawning = new();

    /// <summary>The key of this action opens the console, and closes it too.</summary>
    private const string OpeningAction = "Console";

    private const claims HeldWhileOpen = claims.cursor | claims.headBob | claims.control | claims.smallMenu;

    private long frameOfOpening;

    public bool consoleOpened { get; private set; }

    /// <summary>Like every menu it doesn't open over another one.</summary>
    public void inputActivateConsoleMode()
    {
        if (consoleModeEnabled && (consoleOpened || pauseManager?.canOpenMenuInSeat != false))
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
            frameOfOpening = Time.FrameCount;
            pauseManager?.hold(this, HeldWhileOpen, consoleWindow, "Console Mode", close);
        }
        else
        {
            pauseManager?.letGo(this);
        }

        // Whoever plays beside the one who types goes on.
        if (playerInput?.isAlone != false)
        {
            mainGameManager.OrNull()?.setGamePauseState(state);
        }

        playerInput?.setPlayerInputEnabledState(!state);
        typing.stopDeletingText();

        // Tab, arrows and Return belong to the input line now.
        Scene.Interface.ReadElsewhere = state ? MenuDevices.KeyboardAndMouse : null;
    }

    /// <summary>Whether this key opens the console. The press that opened it doesn't count.</summary>
    internal bool isOpenedBy(KeyCode key) =>
        Time.FrameCount > frameOfOpening && input.OrNull()?.actions.find(OpeningAction)?.key == key;

    protected override void OnStart()
    {
        mainGameManager = mainGameManager.OrNull() ?? Scene.Find<gameManager>();
        input = input.OrNull() ?? Scene.Find<inputManager>();
        consoleWindow.OrNull()?.SetActive(false);
    }

    protected override void OnFrame()
    {
        if (consoleOpened)
        {
            typing.readKeys();
        }
    }

    /// <summary>Nobody else could give the player back what it holds, nor the interface its keys, which outlives it.</summary>
    protected override void OnDisable()
    {
        if (consoleOpened)
        {
            openOrCloseConsoleMode(false);
        }
    }

    private void close() => openOrCloseConsoleMode(false);
}
