namespace Tarnwick.Game;

/// <summary>The buttons of the home screen, and the quick way back from its pages.</summary>
[ActsOnce]
public sealed class homeMenu : Component
{
    /// <summary>Escape, or B on a gamepad, clicks the first of them that can be seen.</summary>
    public List<Button> backButtons = [];
    public Button? continueButton;

    /// <summary>Seen as long as there is a game to continue: else it would lead to an empty list.</summary>
    public Button? loadButton;

    /// <summary>To the keys and buttons, which nobody has who plays on the screen itself.</summary>
    public Button? keysButton;

    /// <summary>Beside it, where two have saved the game and a gamepad lies there: else that one would be taken for the friend.</summary>
    public Button? aloneButton;

    /// <summary>In its place where one has saved the game alone: a friend may join him, or come back.</summary>
    public Button? togetherButton;

    /// <summary>The strong one as long as there is no game to continue.</summary>
    public Button? newGameButton;

    /// <summary>Shows the game's version, as <c>project.json</c> says it.</summary>
    public Text? version;

    /// <summary>Null until the saved games were read.</summary>
    private bool? isOfTwo;

    /// <summary>A game begins there.</summary>
    public void loadScene(int sceneNumber)
    {
        gameSaving.keepLastGame(this);
        Scene.LoadLevel(sceneNumber);
    }

    public void confirmExit() => Scene.Quit();

    protected override void OnEnable() => Scene.Input.Cursor.Hold(this, MenuDevices.All);

    protected override void OnDisable() => Scene.Input.Cursor.LetGo(this);

    protected override void OnStart()
    {
        keysButton.OrNull()?.Object.SetActive(!touchJoystick.checkTouchPlatform());
        if (version.IsAlive())
        {
            version.Value = Scene.Project.Version;
        }

        StartRoutine(lookForFriends());
    }

    protected override void OnFrame()
    {
        bool canChoose = continueButton.OrNull()?.Object.IsActiveSelf == true && Scene.Input.GamepadNames.Count > 0;
        aloneButton.OrNull()?.Object.SetActive(canChoose && isOfTwo == true);
        togetherButton.OrNull()?.Object.SetActive(canChoose && isOfTwo == false);
        if (newGameButton.IsAlive() && continueButton.IsAlive())
        {
            newGameButton.IsPrimary = !continueButton.Object.IsActiveSelf;
            loadButton.OrNull()?.Object.SetActive(continueButton.Object.IsActiveSelf);
        }

        InputState input = Scene.Input;
        if (Scene.Interface.ReadElsewhere != null || !(input.WentDown(KeyCode.Escape) || input.WentDown(KeyCode.GamepadButton1)))
        {
            return;
        }

        foreach (Button back in backButtons)
        {
            if (back.IsAlive() && back.Object.IsActive)
            {
                back.Click();
                return;
            }
        }
    }

    /// <summary>When the saved games can be read.</summary>
    private IEnumerator<Wait> lookForFriends()
    {
        yield return Wait.NextFrame;
        isOfTwo = Get<saveGameSystem>()?.saving.isOfTwo() == true;
    }
}
