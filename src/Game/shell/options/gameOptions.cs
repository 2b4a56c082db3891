using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tarnwick.Game;

/// <summary>
/// What a person likes, kept between games: how loud it is, how fast the mouse looks, and which way. Sits on the menu that offers it. A friend at
/// the same machine has options of his own; what both hear, they share.
/// </summary>
public sealed partial class gameOptions : Component
{
    private const string FileName = "options.json";
    private const string FileOfFriends = "options-of-friends.json";

    public Slider? volumeSlider;
    public Text? volumeNumber;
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
    private Choice? known;
    private bool isChanged;

    /// <param name="percent">0..100</param>
    public void setVolume(float percent) => changeSound(host.choice with { Volume = percent });

    /// <param name="speed">1 is as the game was made.</param>
    public void setMouseSpeed(float speed) => change(choice with { MouseSpeed = speed });

    /// <param name="place">Of the switch: 1 is as usual, 0 turned round.</param>
    public void setLookAcross(float place) => change(choice with { IsAcrossTurned = place < 0.5f });

    /// <inheritdoc cref="setLookAcross"/>
    public void setLookUp(float place) => change(choice with { IsUpTurned = place < 0.5f });

    /// <summary>Of looking round with a finger; 1 is as the game was made.</summary>
    public void setFingerSpeed(float speed) => change(choice with { FingerSpeed = speed });

    /// <param name="place">Of the switch: 1 is on.</param>
    public void setAimHelp(float place) => change(choice with { HasNoAimHelp = place < 0.5f });

    /// <summary>How little of its way the touch stick for walking has to go; 1 is all of it.</summary>
    public void setWalkStickSpeed(float speed) => change(choice with { WalkStickSpeed = speed });

    /// <inheritdoc cref="setAimHelp"/>
    public void setStickFollows(float place) => change(choice with { StaysStick = place < 0.5f });

    /// <inheritdoc cref="setAimHelp"/>
    public void setStickHides(float place) => change(choice with { HidesStick = place >= 0.5f });

    /// <inheritdoc cref="setAimHelp"/>
    public void setLooksBySwipe(float place) => change(choice with { LooksByStick = place < 0.5f });

    /// <inheritdoc cref="setAimHelp"/>
    public void setTilt(float place) => change(choice with { AimsByTilt = place >= 0.5f });

    /// <summary>Of the small map; else it turns with its player.</summary>
    public void setNorthUp(bool state) => change(choice with { IsNorthUp = state });

    /// <summary>Null as long as nobody changed it.</summary>
    internal float? radioVolume => host.choice.RadioVolume;

    internal bool isRadioSilenced => host.choice.IsRadioSilenced;

    internal void keepRadio(float volume, bool isSilenced) =>
        changeSound(host.choice with { RadioVolume = volume, IsRadioSilenced = isSilenced });

    /// <summary>Touch controls or keys, whichever the player has now.</summary>
    public void keepControls() => change(choice with { UsesTouch = Get<menuPause>()?.useTouchControls });

    /// <summary>Of the first player.</summary>
    private gameOptions host => first ??= Scene.Find<gameOptions>() ?? this;

    private string ownFile => host == this ? FileName : FileOfFriends;

    private Choice choice => known ??= Scene.Folder.Load(ownFile, read) ?? new Choice();

    protected override void OnStart()
    {
        apply();
        if (choice.UsesTouch is { } usesTouch && Get<menuPause>() is { } menus && menus.useTouchControls != usesTouch)
        {
            menus.setTouchControls(usesTouch);
        }
    }

    /// <summary>Waits for the hand to leave the slider, which else would write a file in each frame.</summary>
    protected override void OnFrame()
    {
        if (isChanged && !Scene.Input.IsAnythingHeld)
        {
            save();
        }
    }

    protected override void OnDisable() => save();

    private static Result<Choice> read(Stream file)
    {
        try
        {
            return JsonSerializer.Deserialize(file, Format.Default.Choice) is { } found
                && float.IsFinite(found.Volume + found.MouseSpeed + found.FingerSpeed + found.WalkStickSpeed + (found.RadioVolume ?? 0f))
                ? found
                : Result<Choice>.Failed("it holds no options");
        }
        catch (JsonException e)
        {
            return Result<Choice>.Failed(e.Message);
        }
    }

    private void changeSound(Choice wanted)
    {
        host.change(wanted);
        List<gameOptions> all = [];
        Scene.FindAll(all);
        all.ForEach(static options => options.apply());
    }

    private void change(Choice wanted)
    {
        known = wanted;
        isChanged = true;
        apply();
    }

    private void save()
    {
        if (isChanged)
        {
            isChanged = false;
            Scene.Folder.Write(ownFile, JsonSerializer.SerializeToUtf8Bytes(choice, Format.Default.Choice));
        }
    }

    private void apply()
    {
        Scene.Audio.Volume = host.choice.Volume / 100f;
        menuPause? menus = Get<menuPause>();
        menus?.playerCameraManager?.setLookAtTargetEnabledState(!choice.HasNoAimHelp);
        menus?.playerCameraManager?.setUseAcelerometerState(choice.AimsByTilt);
        if (menus?.playerInput is { } input)
        {
            input.mouseSensitivity = choice.MouseSpeed;
            input.rightTouchSensitivity = choice.FingerSpeed;
            input.leftTouchSensitivity = choice.WalkStickSpeed;
            input.touchMovementControl.OrNull()?.snapsToFinger = !choice.StaysStick;
            input.touchMovementControl.OrNull()?.hideOnRelease = choice.HidesStick;
            input.touchCameraControl.OrNull()?.touchPad = !choice.LooksByStick;
            input.setHorizontalCameraOrientationValue(choice.IsAcrossTurned ? -1 : 1);
            input.setVerticalCameratOrientationValue(choice.IsUpTurned ? -1 : 1);
        }

        if (menus?.mapManager.OrNull() is { } map)
        {
            map.enableOrDisableMapRotation(choice.IsNorthUp is not { } isUp ? map.rotateMap : !isUp);
            northUpSwitch.OrNull()?.IsOn = !map.rotateMap;
        }

        lookAcrossSwitch.OrNull()?.Value = choice.IsAcrossTurned ? 0f : 1f;
        lookUpSwitch.OrNull()?.Value = choice.IsUpTurned ? 0f : 1f;
        aimHelpSwitch.OrNull()?.Value = choice.HasNoAimHelp ? 0f : 1f;
        stickFollowsSwitch.OrNull()?.Value = choice.StaysStick ? 0f : 1f;
        stickHidesSwitch.OrNull()?.Value = choice.HidesStick ? 1f : 0f;
        swipeSwitch.OrNull()?.Value = choice.LooksByStick ? 0f : 1f;
        tiltSwitch.OrNull()?.Value = choice.AimsByTilt ? 1f : 0f;
        show(walkStickSlider, walkStickNumber, choice.WalkStickSpeed);
        show(volumeSlider, volumeNumber, host.choice.Volume);
        show(mouseSlider, mouseNumber, choice.MouseSpeed);
        show(fingerSlider, fingerNumber, choice.FingerSpeed);
    }

    private static void show(Slider? slider, Text? number, float value)
    {
        slider.OrNull()?.Value = value;
        number.OrNull()?.ShowNumber(MathF.Round(value, 1));
    }

    internal sealed record Choice
    {
        public float Volume { get; init; } = 100f;

        public float MouseSpeed { get; init; } = 1f;

        public float FingerSpeed { get; init; } = 1f;

        public bool IsAcrossTurned { get; init; }

        public bool IsUpTurned { get; init; }

        public bool HasNoAimHelp { get; init; }

        public float WalkStickSpeed { get; init; } = 1f;

        public bool StaysStick { get; init; }

        public bool HidesStick { get; init; }

        public bool LooksByStick { get; init; }

        public bool AimsByTilt { get; init; }

        /// <summary>Null as long as nobody chose: then the level decides.</summary>
        public bool? IsNorthUp { get; init; }

        public float? RadioVolume { get; init; }

        public bool IsRadioSilenced { get; init; }

        /// <summary>Null as long as nobody chose: then the device decides.</summary>
        public bool? UsesTouch { get; init; }
    }

    [JsonSerializable(typeof(Choice))]
    private sealed partial class Format : JsonSerializerContext;
}
