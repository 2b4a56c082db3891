using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tarnwick.Game;

/// <summary>
/// What a person likes, kept between games: how loud it is, how fast the mouse looks, and which way. Sits on the menu that offers it. A
/// friend at the same machine has options of his own; what both hear, they share.
/// </summary>
public sealed partial class gameOptions : Component
{
    private const string FileName = "options.json";
    private const string FileOfFriends = "options-of-friends.json";
    private const int PressesToLearn = 3;

    public Slider? volumeSlider;
    public Text? volumeNumber;
    public ScrollBar? fullScreenSwitch;
    public Slider? mouseSlider;
    public Text? mouseNumber;
    public Slider? fingerSlider;
    public Text? fingerNumber;
    public ScrollBar? lookAcrossSwitch;
    public ScrollBar? lookUpSwitch;
    public ScrollBar? aimHelpSwitch;
    public Slider? walkStickSlider;
    public Text? walkStickNumber;
    public ScrollBar? stickFollowsSwitch;
    public ScrollBar? stickHidesSwitch;
    public ScrollBar? swipeSwitch;
    public ScrollBar? tiltSwitch;
    public Toggle? northUpSwitch;

    private gameOptions? first;
    private string? file;
    private Choice? known;
    private bool isChanged;

    /// <param name="percent">0..100</param>
    public void setVolume(float percent)
    {
        Scene.Audio.Volume = percent / 100f;
        host.keep(host.choice with { Volume = percent });
    }

    /// <inheritdoc cref="setAimHelp"/>
    public void setFullScreen(float place) => Scene.Screen.FillsDisplay = place >= 0.5f;

    /// <param name="speed">1 is as the game was made.</param>
    public void setMouseSpeed(float speed)
    {
        input.OrNull()?.mouseSensitivity = speed;
        keep(choice with { MouseSpeed = speed });
    }

    /// <param name="place">Of the switch: 1 is as usual, 0 turned round.</param>
    public void setLookAcross(float place)
    {
        input.OrNull()?.setHorizontalCameraOrientationValue(place < 0.5f ? -1 : 1);
        keep(choice with { IsAcrossTurned = place < 0.5f });
    }

    /// <inheritdoc cref="setLookAcross"/>
    public void setLookUp(float place)
    {
        input.OrNull()?.setVerticalCameratOrientationValue(place < 0.5f ? -1 : 1);
        keep(choice with { IsUpTurned = place < 0.5f });
    }

    /// <summary>Of looking round with a finger; 1 is as the game was made.</summary>
    public void setFingerSpeed(float speed)
    {
        input.OrNull()?.rightTouchSensitivity = speed;
        keep(choice with { FingerSpeed = speed });
    }

    /// <param name="place">Of the switch: 1 is on.</param>
    public void setAimHelp(float place)
    {
        rig.OrNull()?.targets.allow(place >= 0.5f);
        keep(choice with { HasNoAimHelp = place < 0.5f });
    }

    /// <summary>How little of its way the touch stick for walking has to go; 1 is all of it.</summary>
    public void setWalkStickSpeed(float speed)
    {
        input.OrNull()?.leftTouchSensitivity = speed;
        keep(choice with { WalkStickSpeed = speed });
    }

    /// <inheritdoc cref="setAimHelp"/>
    public void setStickFollows(float place)
    {
        input.OrNull()?.touchMovementControl.OrNull()?.snapsToFinger = place >= 0.5f;
        keep(choice with { StaysStick = place < 0.5f });
    }

    /// <inheritdoc cref="setAimHelp"/>
    public void setStickHides(float place)
    {
        input.OrNull()?.touchMovementControl.OrNull()?.hideOnRelease = place >= 0.5f;
        keep(choice with { HidesStick = place >= 0.5f });
    }

    /// <inheritdoc cref="setAimHelp"/>
    public void setLooksBySwipe(float place)
    {
        input.OrNull()?.touchCameraControl.OrNull()?.touchPad = place >= 0.5f;
        keep(choice with { LooksByStick = place < 0.5f });
    }

    /// <inheritdoc cref="setAimHelp"/>
    public void setTilt(float place)
    {
        rig.OrNull()?.setUseAcelerometerState(place >= 0.5f);
        keep(choice with { AimsByTilt = place >= 0.5f });
    }

    /// <summary>Of the small map; else it turns with its player.</summary>
    public void setNorthUp(bool state)
    {
        map.OrNull()?.enableOrDisableMapRotation(!state);
        keep(choice with { IsNorthUp = state });
    }

    internal bool seesInFirstPerson => choice.SeesInFirstPerson;

    internal void keepView(bool firstPerson) => keep(choice with { SeesInFirstPerson = firstPerson });

    /// <summary>Null as long as nobody changed it.</summary>
    internal float? radioVolume => host.choice.RadioVolume;

    internal bool isRadioSilenced => host.choice.IsRadioSilenced;

    internal void keepRadio(float volume, bool isSilenced) =>
        host.keep(host.choice with { RadioVolume = volume, IsRadioSilenced = isSilenced });

    /// <summary>He pressed the touch button with these words so often that its sign is enough.</summary>
    internal bool knowsSign(string words) => choice.PressedSigns.GetValueOrDefault(words) >= PressesToLearn;

    internal void learnSign(string words)
    {
        if (!knowsSign(words))
        {
            keep(choice with
            {
                PressedSigns = new(choice.PressedSigns) { [words] = choice.PressedSigns.GetValueOrDefault(words) + 1 },
            });
        }
    }

    /// <summary>Touch controls or keys, whichever the player has now.</summary>
    public void keepControls() => keep(choice with { UsesTouch = Get<menuPause>()?.useTouchControls });

    /// <summary>Whoever played that character plays this one now, and likes what he liked.</summary>
    internal void goOnFrom(gameOptions? other)
    {
        if (other == null || other == this)
        {
            return;
        }

        other.save();
        if (other.input.OrNull() is { } hand)
        {
            setMouseSpeed(hand.mouseSensitivity);
            setFingerSpeed(hand.rightTouchSensitivity);
            setWalkStickSpeed(hand.leftTouchSensitivity);
            setLookAcross(hand.horizontalCameraOrientation > 0 ? 1f : 0f);
            setLookUp(hand.verticalCameraOrientation > 0 ? 1f : 0f);
        }

        (file, known, isChanged) = (other.ownFile, other.choice, false);
        takeUpAll();
        show();
    }

    /// <summary>Of the first player.</summary>
    private gameOptions host => file == FileName ? this
        : first is { Object.IsActive: true } ? first : first = Scene.Find<gameOptions>() ?? this;

    private string ownFile => file ??= host == this ? FileName : FileOfFriends;

    private Choice choice => known ??= Scene.Folder.Load(ownFile, read, tellDamage) ?? new Choice();

    private playerInputManager? input => Get<menuPause>()?.playerInput;

    private playerCamera? rig => Get<menuPause>()?.playerCameraManager;

    private mapSystem? map => Get<menuPause>()?.mapManager;

    private bool isPageOpen => volumeSlider is { IsRunning: true }
        || walkStickSlider is { IsRunning: true } || northUpSwitch is { IsRunning: true };

    /// <summary>He needs their buttons from the first picture on, whatever he once chose.</summary>
    private bool hasFingersAlone => touchJoystick.checkTouchPlatform() && Scene.Input.GamepadNames.All(static name => name.Length == 0);

    protected override void OnStart()
    {
        Scene.Audio.Volume = host.choice.Volume / 100f;
        Scene.Screen.FillsDisplay = host.choice.FillsDisplay;
        takeUpAll();
        show();
        if (choice.UsesTouch is { } usesTouch && (usesTouch || !hasFingersAlone)
            && Get<menuPause>() is { } menus && menus.useTouchControls != usesTouch)
        {
            menus.setTouchControls(usesTouch);
        }
    }

    private void takeUpAll()
    {
        takeUp(choice.MouseSpeed, setMouseSpeed);
        takeUp(choice.FingerSpeed, setFingerSpeed);
        takeUp(choice.WalkStickSpeed, setWalkStickSpeed);
        takeUp(choice.IsAcrossTurned, setLookAcross, isOnWhen: false);
        takeUp(choice.IsUpTurned, setLookUp, isOnWhen: false);
        takeUp(choice.HasNoAimHelp, setAimHelp, isOnWhen: false);
        takeUp(choice.StaysStick, setStickFollows, isOnWhen: false);
        takeUp(choice.HidesStick, setStickHides, isOnWhen: true);
        takeUp(choice.LooksByStick, setLooksBySwipe, isOnWhen: false);
        takeUp(choice.AimsByTilt, setTilt, isOnWhen: true);
        if (choice.IsNorthUp is { } isUp)
        {
            setNorthUp(isUp);
        }
    }

    /// <summary>Waits for the hand to leave the slider, which else would write a file in each frame.</summary>
    protected override void OnFrame()
    {
        if (host == this && choice.FillsDisplay != Scene.Screen.FillsDisplay)
        {
            keep(choice with { FillsDisplay = Scene.Screen.FillsDisplay });
        }

        if (isPageOpen)
        {
            show();
        }

        if (isChanged && !Scene.Input.IsAnythingHeld && !save())
        {
            Scene.Toasts.Show("Your options could not be saved", isLong: true);
        }
    }

    protected override void OnDisable() => save();

    private void tellDamage(bool isRescued) =>
        Scene.Toasts.Show("The file with your options was damaged: they are as at first", isLong: true);

    private static Result<Choice> read(Stream file)
    {
        try
        {
            return JsonSerializer.Deserialize(file, Format.Default.Choice) is { } found
                && float.IsFinite(found.Volume + (found.MouseSpeed ?? 0f) + (found.FingerSpeed ?? 0f)
                    + (found.WalkStickSpeed ?? 0f) + (found.RadioVolume ?? 0f))
                ? found
                : Result<Choice>.Failed("it holds no options");
        }
        catch (JsonException e)
        {
            return Result<Choice>.Failed(e.Message);
        }
    }

    private static void takeUp(float? chosen, Action<float> set)
    {
        if (chosen is { } value)
        {
            set(value);
        }
    }

    private static void takeUp(bool? chosen, Action<float> set, bool isOnWhen) =>
        takeUp(chosen is { } value ? value == isOnWhen ? 1f : 0f : null, set);

    private void keep(Choice wanted)
    {
        isChanged |= wanted != choice;
        known = wanted;
        show();
    }

    private bool save()
    {
        if (isChanged)
        {
            isChanged = false;
            return Scene.Folder.Write(ownFile, JsonSerializer.SerializeToUtf8Bytes(choice, Format.Default.Choice));
        }

        return true;
    }

    /// <summary>What is so now, whoever decided it: this person, the level or one of its events.</summary>
    private void show()
    {
        show(volumeSlider, volumeNumber, host.choice.Volume);
        show(fullScreenSwitch, Scene.Screen.FillsDisplay);
        show(mouseSlider, mouseNumber, input.OrNull()?.mouseSensitivity ?? choice.MouseSpeed ?? 1f);
        if (input.OrNull() is { } hand)
        {
            show(fingerSlider, fingerNumber, hand.rightTouchSensitivity);
            show(walkStickSlider, walkStickNumber, hand.leftTouchSensitivity);
            show(lookAcrossSwitch, hand.horizontalCameraOrientation > 0);
            show(lookUpSwitch, hand.verticalCameraOrientation > 0);
            show(stickFollowsSwitch, hand.touchMovementControl is { snapsToFinger: true });
            show(stickHidesSwitch, hand.touchMovementControl is { hideOnRelease: true });
            show(swipeSwitch, hand.touchCameraControl is { touchPad: true });
        }

        show(aimHelpSwitch, rig is { lookAtTargetEnabled: true });
        show(tiltSwitch, rig is { settings.useAcelerometer: true });
        northUpSwitch.OrNull()?.IsOn = map is { rotateMap: false };
    }

    private static void show(ScrollBar? control, bool isOn) => control.OrNull()?.Value = isOn ? 1f : 0f;

    private static void show(Slider? slider, Text? number, float value)
    {
        slider.OrNull()?.Value = value;
        number.OrNull()?.ShowNumber(MathF.Round(value, 1));
    }

    /// <summary>What is null nobody chose: then the level decides.</summary>
    internal sealed record Choice
    {
        public float Volume { get; init; } = 100f;

        public bool FillsDisplay { get; init; }

        public float? MouseSpeed { get; init; }

        public float? FingerSpeed { get; init; }

        public bool? IsAcrossTurned { get; init; }

        public bool? IsUpTurned { get; init; }

        public bool? HasNoAimHelp { get; init; }

        public float? WalkStickSpeed { get; init; }

        public bool? StaysStick { get; init; }

        public bool? HidesStick { get; init; }

        public bool? LooksByStick { get; init; }

        public bool? AimsByTilt { get; init; }

        public bool? IsNorthUp { get; init; }

        public bool SeesInFirstPerson { get; init; }

        public float? RadioVolume { get; init; }

        public bool IsRadioSilenced { get; init; }

        /// <summary>How often he pressed the touch buttons that he still learns, by their words.</summary>
        public Dictionary<string, int> PressedSigns { get; init => field = value ?? []; } = [];

        /// <summary>Where nobody chose, the device decides.</summary>
        public bool? UsesTouch { get; init; }
    }

    [JsonSerializable(typeof(Choice))]
    private sealed partial class Format : JsonSerializerContext;
}
