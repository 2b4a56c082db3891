namespace Tarnwick.Game;

/// <summary>What the use key does with a thing, in words, and where the prompt that says so hangs.</summary>
public sealed class deviceStringAction : Component, ISavedProgress
{
    public string deviceName = "";
    [BeginsAnew("says what is needed by whoever stands there")] public string deviceAction = "";

    /// <summary>In its other state: "Close" for an open door.</summary>
    public string secondaryDeviceAction = "";

    /// <summary>After each use the prompt reads the words anew.</summary>
    public bool reloadDeviceActionOnPress;

    /// <summary>After each use the prompt is hidden.</summary>
    public bool hideIconOnPress;

    /// <summary>After each use the thing is out of reach until the character comes back.</summary>
    public bool disableIconOnPress;

    /// <summary>Without it the thing has no prompt.</summary>
    public bool showIcon;

    /// <summary>Fingers get a button of its own.</summary>
    public bool showTouchIconButton;

    /// <summary>Needs <see cref="setUsingDeviceState"/>.</summary>
    public bool hideIconOnUseDevice;

    /// <inheritdoc cref="hideIconOnUseDevice"/>
    public bool showIconOnStopUseDevice;

    /// <summary>The prompt hangs exactly at <see cref="transformForStringAction"/>.</summary>
    public bool useTransformForStringAction;
    public Transform? transformForStringAction;

    /// <summary>The prompt hangs elsewhere in first person.</summary>
    public bool useSeparatedTransformForEveryView;
    public Transform? transformForThirdPerson;
    public Transform? transformForFirstPerson;

    /// <summary>Where the hand of whoever uses it takes hold, if he can reach that. Left out, he stretches it out to its middle.</summary>
    public Transform? handle { get => field.OrNull(); set; }

    /// <summary>Up as the thing has it, not as the world does.</summary>
    public bool useLocalOffset = true;

    /// <summary>Metres over the thing.</summary>
    public float actionOffset = 1f;

    /// <summary>Each use switches between being used and not.</summary>
    public bool setUsingDeviceState;

    [NotLevelData]
    public bool iconEnabled = true;

    /// <summary>Players use the part that they look at.</summary>
    public bool useRaycastToDetectDeviceParts;

    private string? currentDeviceAction;

    public bool showingSecondaryAction { get; private set; }

    public bool usingDevice { get; private set; }

    internal bool canShowPrompt => showIcon && iconEnabled && getDeviceAction().Length > 0;

    protected override string? FindGap(NameScope level) =>
        canShowPrompt && Object.Tag == SceneObject.NoTag && Get<Collider>() is { IsTrigger: true }
            ? "has no prompt, since players only use what has `\"tag\": \"device\"`" : null;

    public string getDeviceAction() => currentDeviceAction ?? deviceAction;

    public void setDeviceAction(string newDeviceAction) => deviceAction = currentDeviceAction = newDeviceAction;

    [ActsOnce]
    public void changeActionName(bool state)
    {
        showingSecondaryAction = state;
        currentDeviceAction = state && secondaryDeviceAction.Length > 0 ? secondaryDeviceAction : deviceAction;
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (currentDeviceAction != null)
        {
            kept.put("in its other state", showingSecondaryAction);
        }
    }

    void ISavedProgress.tellAgain(savedValues kept) => changeActionName(kept.isTrue("in its other state"));

    protected override void OnCreate() => savedProgress.restore(this);

    public string getDeviceName() => deviceName;

    public void setIconEnabledState(bool state) => iconEnabled = state;

    public void enableIcon() => setIconEnabledState(true);

    public void disableIcon() => setIconEnabledState(false);

    public void checkSetUsingDeviceState() => checkSetUsingDeviceState(!usingDevice);

    public void checkSetUsingDeviceState(bool state)
    {
        if (setUsingDeviceState)
        {
            usingDevice = state;
        }
    }

    public Transform getRegularTransformForIcon() =>
        useTransformForStringAction && transformForStringAction.IsAlive() ? transformForStringAction : Transform;

    public bool useSeparatedTransformForEveryViewEnabled() => useTransformForStringAction && useSeparatedTransformForEveryView;

    public Transform? getTransformForIconThirdPerson() => transformForThirdPerson;

    public Transform? getTransformForIconFirstPerson() => transformForFirstPerson;
}
