namespace Tarnwick.Game;

/// <summary>A text console over the game: commands from the level, history, completion, and spawning of objects.</summary>
[Outline("not built yet")]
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
    public playerInputManager? playerInput;
    public menuPause? pauseManager;
    public playerController? playerControllerManager;
    public gameManager? mainGameManager;

    public bool consoleOpened { get; private set; }

    public string currentTextWritten { get; private set; } = "";

    public void inputActivateConsoleMode() { }

    public void openOrCloseConsoleMode(bool state) { }

    /// <summary>Runs one line; true when a command ran.</summary>
    public bool checkCurrentCommand(string currentCommand) => false;

    public void showCommandList() { }

    public void clearCommandList() { }

    public void showSpawnObjectsList() { }

    public void spawnObject() { }

    public void spawnGameObject(SceneObject objectToSpawn, Vector3 position, Quaternion rotation) { }

    public void killAllEnemies() { }

    public void killAllCharacters() { }

    public void destroyAllVehicles() { }

    public void stopDeletingText() { }

    public sealed class commandInfo
    {
        public string Name = "";
        public string description = "";
        public string commandExecutedText = "";
        public string incorrectParametersText = "";
        public SceneEvent eventToCall = new();
        public bool eventSendValues;
        public bool containsAmount;
        public bool containsBool;
        public bool containsName;
        public eventToCallWithAmount eventToCallAmount = new();
        public eventToCallWithBool eventToCallBool = new();
        public eventToCallWithName eventToCallName = new();

        public sealed class eventToCallWithAmount : SceneEvent<float>;

        public sealed class eventToCallWithBool : SceneEvent<bool>;

        public sealed class eventToCallWithName : SceneEvent<string>;
    }
}
