namespace Tarnwick.Game;

/// <summary>
/// A computer that wants a password, typed on its screen or on the player's keyboard. The `functionToUseDevice` of the
/// <see cref="electronicDevice"/> on this object calls <see cref="activateComputer"/>.
/// </summary>
public sealed class computerDevice : codeScreen
{
    /// <summary>The key that began the use isn't a letter.</summary>
    private const float SecondsUntilKeysCount = 0.3f;

    /// <summary>Opacity of the keys that make letters large, while they do.</summary>
    private const float ShiftLight = 0.35f;

    private inputManager? input;
    private usingDevicesSystem? usingDevicesManager;
    private string typed = "";
    private bool isTyping;
    private bool capsLockActivated;

    /// <summary>On the player's own keyboard. That on the screen counts until it is pressed again.</summary>
    private bool isShiftHeld;
    private bool changeScreen;
    private Vector2 originalCurrentCodePosition;
    private double lastTimeComputerActive;

    public bool locked;

    /// <summary>Every image below it is a key that types its object's name.</summary>
    public SceneObject? keyboard;
    public Text? currentCode;
    public SceneObject? computerLockedContent;
    public SceneObject? computerUnlockedContent;

    /// <summary>With more letters than this, the text moves on.</summary>
    public int numberLetterToStartToMovePasswordText;

    /// <summary>For each letter more, in units of the screen.</summary>
    public float passwordTextMoveDistacePerLetter;

    /// <summary>
    /// Names of keys in small letters, such as "a", "alpha7", "space", "backspace", "return", "leftshift". All others do nothing.
    /// </summary>
    public List<string> allowedKeysList = [];

    /// <summary>Whoever read the password on a wall needn't know how it was written where this is false.</summary>
    public bool mindsCapitals = true;

    /// <summary>The use key types its letter meanwhile; the pause key ends the use.</summary>
    public bool disableUseDeviceActionButton;

    private protected override bool isTouchable => base.isTouchable && locked;

    private bool readsKeyboard => isTouchable && allowToUseKeyboard && pointers.hasKeyboard
        && Time.RealNow > lastTimeComputerActive + SecondsUntilKeysCount && input.IsAlive();

    [ActsOnce]
    public void activateComputer()
    {
        // Switched off in use, it hears of the end of that use once more.
        usingDevice = !usingDevice && IsRunning;
        if (usingDevice)
        {
            SceneObject? user = adapter.OrNull()?.getCurrentPlayer();
            pointers.serve(user);
            usingDevicesManager = user?.Get<usingDevicesSystem>();
            lastTimeComputerActive = Time.RealNow;
        }

        if (disableUseDeviceActionButton)
        {
            usingDevicesManager.OrNull()?.use.takeKey(this, usingDevice);
        }
    }

    public override void checkButton(SceneObject button)
    {
        if (button.Get<Image>() is { } image && keysList.Contains(image))
        {
            checkKeyPressed(button.Name);
        }
    }

    [ActsOnce]
    public void checkKeyPressed(string keyPressed)
    {
        string key = keyPressed.ToLowerInvariant();
        if (unlocked || !allowedKeysList.Contains(key))
        {
            return;
        }

        if (isShift(key))
        {
            capsLockActivated = !capsLockActivated;
            foreach (Image shift in keysList.Where(static image => isShift(image.Object.Name)))
            {
                shift.Colour = shift.Colour.WithAlpha(capsLockActivated ? ShiftLight : 0f);
            }

            return;
        }

        play(keyPressSound);
        if (key is "enter" or "return")
        {
            submit();
            return;
        }

        beginAnew();
        isTyping = true;
        typed = key is "delete" or "backspace" ? typed.Length > 0 ? typed[..^1] : ""
            : typed + (capsLockActivated != isShiftHeld ? textOf(key).ToUpperInvariant() : textOf(key));
        showTyped();
    }

    public void enableAccessToCompturer()
    {
        unlock();
        adapter.OrNull()?.unlockObject();
    }

    /// <summary>Once it is unlocked, the screen shows what it kept.</summary>
    public void unlockComputer() => changeScreen = true;

    private protected override void keep(savedValues kept)
    {
        base.keep(kept);
        kept.put("shows it", changeScreen || computerUnlockedContent.OrNull()?.IsActiveSelf == true);
    }

    private protected override void open(savedValues kept)
    {
        changeScreen |= kept.isTrue("shows it");
        enableAccessToCompturer();
    }

    public void unlockComputerWithUsb()
    {
        unlockComputer();
        enableAccessToCompturer();
    }

    protected override (string Field, string Text)? FindOversight() =>
        locked && code.FirstOrDefault(letter => !canType(letter)) is var missing and not '\0'
            ? (nameof(code), $"is `{code}`, but no key of `{nameof(allowedKeysList)}` types `{missing}`") : null;

    protected override void OnStart()
    {
        keyboard.OrNull()?.GetInChildren(keysList, includeInactive: true);
        input = Scene.Find<inputManager>();
        originalCurrentCodePosition = currentCode.OrNull()?.Element.Offset ?? Vector2.Zero;
        if (!locked)
        {
            showContent();
        }
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (usingDevice)
        {
            activateComputer();
        }
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (readsKeyboard)
        {
            readKeyboard(input!);
        }

        if (unlocked && changedColor && changeScreen)
        {
            changeScreen = false;
            showContent();
        }
    }

    /// <summary>What the player types with Return and Space doesn't press the key in focus as well.</summary>
    private protected override SceneObject? touch(Touch pointer)
    {
        bool isTyped = pointer.FingerId == PointerEvent.Keys && readsKeyboard
            && (pointers.wentDown(KeyCode.Return) || pointers.wentDown(KeyCode.Space));
        return isTyped ? null : base.touch(pointer);
    }

    private void readKeyboard(inputManager table)
    {
        IReadOnlyList<KeyCode> pressed = table.getPressedKeys(canBeUsedOnGamePaused: false);
        isShiftHeld = allowedKeysList.Contains("leftshift") && (pointers.isHeld(KeyCode.LeftShift) || pointers.isHeld(KeyCode.RightShift));
        for (int i = 0; i < pressed.Count && isTouchable; i++)
        {
            if (pressed[i] != KeyCode.LeftShift)
            {
                checkKeyPressed(pressed[i].ToString());
            }
        }

        isShiftHeld = false;
    }

    private static bool isShift(string key) => key is "capslock" or "leftshift";

    /// <summary>What a key types, as a small letter.</summary>
    private static string textOf(string key) =>
        key == "space" ? " " : key.Contains("alpha", StringComparison.Ordinal) ? key[^1..] : key;

    private bool canType(char letter) =>
        allowedKeysList.Exists(key => textOf(key) == $"{char.ToLowerInvariant(letter)}")
        && (!mindsCapitals || !char.IsUpper(letter) || allowedKeysList.Exists(isShift));

    private void submit()
    {
        if (string.Equals(typed, code, mindsCapitals ? StringComparison.Ordinal : StringComparison.OrdinalIgnoreCase))
        {
            enableAccessToCompturer();
            return;
        }

        refuse("Wrong password");
        typed = "";
        isTyping = false;
        showTyped();
    }

    private void showTyped()
    {
        write(currentCode, isTyping ? typed : "Password");
        int more = Math.Max(0, typed.Length - numberLetterToStartToMovePasswordText);
        currentCode.OrNull()?.Element.Offset = originalCurrentCodePosition - new Vector2(more * passwordTextMoveDistacePerLetter, 0f);
    }

    private void showContent()
    {
        computerLockedContent.OrNull()?.SetActive(false);
        computerUnlockedContent.OrNull()?.SetActive(true);
    }
}
