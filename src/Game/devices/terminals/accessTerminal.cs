namespace Tarnwick.Game;

/// <summary>
/// A terminal with a keypad. The right code unlocks the <see cref="electronicDevice"/> on this object, whose `functionToUseDevice` calls
/// <see cref="activateTerminal"/>. It may also be hacked, see <see cref="hackTerminal"/>.
/// </summary>
public sealed class accessTerminal : codeScreen
{
    private const string DeleteKey = "delete";

    private readonly List<SceneObject> under = [];
    private readonly List<string> typed = [];
    private readonly List<int> digits = [];

    /// <summary>All that can be pressed on its own screen.</summary>
    private readonly List<Control> controls = [];
    private bool checkPressedButton;

    /// <summary>Somebody has moved it.</summary>
    private ScrollBar? bar;

    /// <summary>
    /// Every image below it whose object has a number for a name is a key; the one named "delete" takes the last digit back.
    /// </summary>
    public SceneObject? keys;

    /// <summary>Shows what was typed.</summary>
    public Text? currectCode;

    /// <summary>What the marker can lie on.</summary>
    public LayerMask layer;

    /// <summary>A marker that follows the pointer over the screen.</summary>
    public Transform? pointer;
    public string backgroundPanelName = "terminal";
    public SceneObject? hackPanel;
    public SceneObject? hackActiveButton;

    /// <summary>The terminal has a camera mover of its own, so that of the hack panel only moves the camera on.</summary>
    public bool useMoveCameraToDevice;

    /// <summary>Seconds between unlocking and the end of the use.</summary>
    public float waitDelayAfterUnlock;

    /// <summary>Unlocks nothing but itself.</summary>
    public bool unlockThisTerminal;
    public bool disableCodeScreenAfterUnlock;
    public SceneObject? codeScreen;
    public SceneObject? unlockedScreen;

    public hackTerminal? hackTerminalManager { get; private set; }

    public bool hackingTerminal { get; private set; }

    /// <summary>What the player presses is meant for the arrows, and the next try has to wait for the end of this one.</summary>
    private bool isHacked => hackTerminalManager.OrNull() is { usingPanel: true };

    private protected override bool isTouchable => base.isTouchable && !isHacked;

    /// <summary>A whole code stands there, and it was wrong.</summary>
    private bool isFull => typed.Count == code.Length;

    [ActsOnce]
    public void activateTerminal()
    {
        if (usingDevice)
        {
            disableTerminal();
        }
        else
        {
            enableTerminal();
        }
    }

    public void enableTerminal()
    {
        usingDevice = true;
        getCurrentUser();
        if (!unlocked)
        {
            clear();
        }
    }

    public void disableTerminal()
    {
        usingDevice = false;
        if (hackingTerminal)
        {
            hackingTerminal = false;
            hackTerminalManager.OrNull()?.stopHacking();
        }

        hackTerminalManager.OrNull()?.leaveCamera();
    }

    public void getCurrentUser() => pointers.serve(adapter.OrNull()?.getCurrentPlayer());

    /// <summary>Presses whatever lies under the pointer, or what a user who walks about looks at.</summary>
    [ActsOnce]
    public void pressButtonOnScreen() => checkPressedButton = true;

    public override void checkButton(SceneObject button)
    {
        if (button.Get<Image>() is not { } image)
        {
            return;
        }

        if (keysList.Contains(image))
        {
            checkNumber(button.Name);
        }
        else if (button.Name == DeleteKey)
        {
            deleteNumber();
        }
        else if (button == hackActiveButton && hackTerminalManager.IsAlive())
        {
            hackingTerminal = true;
            hackTerminalManager.activeHack();
        }
    }

    [ActsOnce]
    public void checkNumber(string numberString)
    {
        if (unlocked)
        {
            return;
        }

        if (isFull)
        {
            beginAnew();
            typed.Clear();
        }

        typed.Add(numberString);
        showTyped();
        play(keyPressSound);
        if (!isFull)
        {
            return;
        }

        if (string.Concat(typed) == code)
        {
            setLockedState(true);
        }
        else
        {
            refuse("Wrong code");
        }
    }

    /// <summary>Takes back the last key, or all of a code that was wrong.</summary>
    [ActsOnce]
    public void deleteNumber()
    {
        if (unlocked)
        {
            return;
        }

        play(keyPressSound);
        if (isFull || typed.Count == 0)
        {
            clear();
            return;
        }

        typed.RemoveAt(typed.Count - 1);
        showTyped();
    }

    /// <summary>True unlocks it; false does nothing.</summary>
    public void setLockedState(bool state)
    {
        if (!state || unlocked)
        {
            return;
        }

        unlock();
        if (!unlockThisTerminal)
        {
            adapter.OrNull()?.unlockObject();
            endUseIn(Math.Max(waitDelayAfterUnlock, hackTerminalManager.OrNull()?.words.secondsLeft ?? 0f));
        }

        hackingTerminal = false;
        if (hackTerminalManager is { checkHackState: true })
        {
            // Somebody else was quicker.
            hackTerminalManager.disableHack(true);
        }

        hackTerminalManager.OrNull()?.moveHackTerminal(false);
        if (disableCodeScreenAfterUnlock)
        {
            codeScreen.OrNull()?.SetActive(false);
            unlockedScreen.OrNull()?.SetActive(true);
        }
    }

    /// <summary>For a bar with two places on the screen: 0 locks what the terminal guards, 1 unlocks it.</summary>
    public void setLockState(ScrollBar info)
    {
        bar = info;
        savedDeeds.count(this);
        if (info.Value == 0f)
        {
            adapter.OrNull()?.lockObject();
        }
        else if (info.Value == 1f)
        {
            adapter.OrNull()?.unlockObject();
        }
    }

    /// <summary>As if somebody had typed the code.</summary>
    public void unlockAccessTerminal()
    {
        write(currectCode, code);
        setLockedState(true);
    }

    private protected override void open(savedValues kept) => unlockAccessTerminal();

    private protected override void keep(savedValues kept)
    {
        base.keep(kept);
        if (bar.IsAlive())
        {
            kept.put("bar", savedProgress.pathOf(bar.Object));
            kept.put("bar stands at", bar.Value);
        }
    }

    private protected override void goOn(savedValues kept)
    {
        if (kept.has("bar") && Scene.FindPath(kept.text("bar"))?.Get<ScrollBar>() is { } moved)
        {
            moved.Value = kept.number("bar stands at");
            setLockState(moved);
        }
    }

    public void showPasswordOnHackPanel() => hackTerminalManager.OrNull()?.setTextContent(code);

    public void activateHackButton() => hackActiveButton.OrNull()?.SetActive(true);

    protected override (string Field, string Text)? FindOversight() =>
        code.All(char.IsAsciiDigit) ? null : ("code", $"is `{code}`, but the terminal has only the keys 0 to 9");

    protected override void OnStart()
    {
        List<Image> images = [];
        keys.OrNull()?.GetInChildren(images, includeInactive: true);
        keysList.AddRange(images.Where(static image => int.TryParse(image.Object.Name, out _)));
        keys.OrNull()?.GetInParents<Canvas>()?.Object.GetInChildren(controls, includeInactive: true);
        clear();
        hackTerminalManager = hackPanel.OrNull()?.Get<hackTerminal>();
        if (useMoveCameraToDevice)
        {
            hackTerminalManager.OrNull()?.hasMoveCameraToDevice();
        }
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        foreach (Control control in controls)
        {
            control.IsInteractable = !isHacked;
        }

        if (isTouchable && Time.Scale > 0f && pointers.gaze is { } pixel)
        {
            point(pixel);
        }

        checkPressedButton = false;
        if (!allowToUseKeyboard || Time.Scale <= 0f)
        {
            return;
        }

        pointers.findDigits(digits);
        for (int i = 0; i < digits.Count && isTouchable; i++)
        {
            checkNumber(((char)('0' + digits[i])).ToString());
        }

        if (isTouchable && (pointers.wentDown(KeyCode.Backspace) || pointers.wentDown(KeyCode.Delete)))
        {
            deleteNumber();
        }
    }

    private protected override void hover(Touch pointed) => point(pointed.Position);

    private void point(Vector2 pixel)
    {
        if (checkPressedButton)
        {
            checkPressedButton = false;
            pressAt(pixel);
        }

        if (!pointer.IsAlive())
        {
            return;
        }

        under.Clear();
        Scene.Interface.RayCast(pixel, under);
        foreach (SceneObject element in under)
        {
            if (element.Name == backgroundPanelName && pointers.find(pixel, layer, float.PositiveInfinity, out RayHit hit))
            {
                pointer.Position = hit.Point;
                return;
            }
        }
    }

    private void clear()
    {
        beginAnew();
        typed.Clear();
        showTyped();
    }

    private void showTyped() => write(currectCode, typed.Count > 0 ? string.Concat(typed) : new string('0', code.Length));
}
