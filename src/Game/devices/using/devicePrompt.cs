namespace Tarnwick.Game;

/// <summary>What the prompt says: the key, what it does, and to what.</summary>
public sealed class devicePrompt : ComponentPart<usingDevicesSystem>
{
    private const string UseGroup = "Things";
    private const string UseAction = "Activate Device";

    private string shownKey = "";
    private bool keyIsShown;
    private bool? keyIsOffered;

    /// <summary>For fingers; shown for things that ask for it.</summary>
    public SceneObject? touchButton;
    public Text? actionText;
    public Text? keyText;
    public Text? objectNameText;

    /// <summary>A single pickup is "Bolts x 1" too, not "Bolts".</summary>
    public bool usePickUpAmountIfEqualToOne;

    [BeginsAnew("what was last in reach")] public bool iconButtonCanBeShown { get; private set; } = true;

    public bool currentDeviceIsPickup { get; private set; }

    [BeginsAnew("what was last in reach")] public string currentDeviceActionText { get; private set; } = "";

    [BeginsAnew("what was last in reach")] public string currenDeviceActionName { get; private set; } = "";

    /// <summary>The words of the thing that was looked at last.</summary>
    internal deviceStringAction? deviceStringManager { get; private set; }

    public string getCurrentDeviceActionText() => currentDeviceActionText;

    public void setIconButtonCanBeShownState(bool state) => iconButtonCanBeShown = state;

    public void enableOrDisableTouchButton(bool state) => touchButton.OrNull()?.SetActive(state);

    public void setKeyText(bool state)
    {
        keyIsShown = state;
        shownKey = state ? findKey() : "";
        keyText.OrNull()?.Value = shownKey.Length > 0 ? $"[{keyWords.of(shownKey)}]" : "";
    }

    /// <summary>Writes the name of the thing, and of pickups how many there are.</summary>
    public void setInteractionButtonName()
    {
        pickUpObject? pickup = (Owner.parts.secundaryDeviceInfo?.device ?? Owner.choice.objectToUse).OrNull()?.GetInParents<pickUpObject>();
        currentDeviceIsPickup = pickup != null;
        bool isCounted = pickup != null && (pickup.amount > 1 || (pickup.amount == 1 && usePickUpAmountIfEqualToOne));
        objectNameText.OrNull()?.Value = isCounted ? $"{currenDeviceActionName} x {pickup!.amount}" : currenDeviceActionName;
    }

    /// <summary>Writes the prompt anew, after something else stood in its place or the thing changed its words.</summary>
    public void checkDeviceName()
    {
        if ((Owner.parts.secondaryDeviceStringManager.OrNull()
            ?? Owner.choice.objectToUse.OrNull()?.Get<deviceStringAction>()) is { } words)
        {
            setKeyText(true);
            write(words);
        }
    }

    /// <summary>Takes over where the prompt of a newly chosen thing hangs, and what it says.</summary>
    internal void setCurrentDeviceStringManagerInfo(usingDevicesSystem.deviceInfo entry)
    {
        read(entry.device);
        currentDeviceIsPickup = entry.device.GetInParents<pickUpObject>() != null;
        if (deviceStringManager == null)
        {
            iconButtonCanBeShown = Owner.parts.searchingDevicesWithRaycast;
            currentDeviceActionText = currenDeviceActionName = "";
            return;
        }

        Owner.promptPlace.anchor(entry, deviceStringManager);

        // A loaded game seats him before his camera is there, and finds his vehicle only then. Whoever drags something lets go of that.
        iconButtonCanBeShown = !Owner.ride.driving && !Owner.use.isDragging;
        enableOrDisableTouchButton(deviceStringManager.showTouchIconButton);
        setKeyText(true);
        write(deviceStringManager);
    }

    internal void read(SceneObject device) => deviceStringManager = device.Get<deviceStringAction>();

    internal void write(deviceStringAction words)
    {
        currentDeviceActionText = readAction(words);
        currenDeviceActionName = words.deviceName;
        actionText.OrNull()?.Value = currentDeviceActionText;
        setInteractionButtonName();
    }

    /// <summary>The thing may have changed its words since, by itself or for another player. False while it offers nothing.</summary>
    internal bool followWords()
    {
        deviceStringAction? words = Owner.parts.secondaryDeviceStringManager.OrNull() ?? deviceStringManager.OrNull();
        if (words != null && (readAction(words) != currentDeviceActionText || words.deviceName != currenDeviceActionName))
        {
            write(words);
        }

        return Owner.parts.searchingDevicesWithRaycast || words is { canShowPrompt: true };
    }

    private string readAction(deviceStringAction words) => words.Get<IKeepsOwnPrompt>()?.offer(Object) ?? words.getDeviceAction();

    /// <summary>Fingers see the button for it only while there is something to use.</summary>
    internal void offerKey()
    {
        bool isUseful = Owner.use.hasKey && !Owner.isDown
            && (Owner.choice.meant != null || Owner.choice.isKeptFromHim || Owner.pickups.holdingButton
                || (Owner.playerControllerManager?.usingDevice ?? false));
        if (isUseful != keyIsOffered)
        {
            keyIsOffered = isUseful;
            switchKey(isUseful);
        }
    }

    /// <summary>What the touch button says instead of "Use"; empty for that.</summary>
    internal void nameKey(string words)
    {
        if (Owner.playerInput?.input.OrNull()?.actions.find(UseAction) is { } action)
        {
            action.words = words;
        }
    }

    /// <summary>Only the player's own wire to this component: a level may bind the same key to something else.</summary>
    private void switchKey(bool state) =>
        Owner.playerInput?.multiAxesList.Find(static group => group.axesName == UseGroup)?.axes
            .FindAll(static action => action.Name == UseAction).ForEach(action => action.actionEnabled = state);

    /// <summary>The player may take another device into the hand, or give the action another key.</summary>
    internal void refreshKey()
    {
        if (keyIsShown && findKey() != shownKey)
        {
            setKeyText(true);
        }
    }

    /// <summary>Things may hide their prompt as long as they are used.</summary>
    internal void followUse(SceneObject device)
    {
        if (device.OrNull()?.Get<deviceStringAction>() is not { setUsingDeviceState: true } words)
        {
            return;
        }

        // The last use may have ended without the key.
        words.checkSetUsingDeviceState(device.Get<electronicDevice>()?.usingDevice ?? !words.usingDevice);
        if (words.usingDevice && words.hideIconOnUseDevice)
        {
            iconButtonCanBeShown = false;
        }
        else if (!words.usingDevice && words.showIconOnStopUseDevice)
        {
            iconButtonCanBeShown = true;
        }
    }

    /// <summary>What the words of the thing ask for after each use.</summary>
    internal void finishUse(SceneObject device)
    {
        if (Owner.parts.secundaryDeviceInfo == null)
        {
            read(device);
        }

        if (deviceStringManager.OrNull() is { } words)
        {
            if (words.disableIconOnPress)
            {
                if (device.Get<Collider>() is { } collider)
                {
                    Owner.reach.checkTriggerInfo(collider, isEnter: false);
                }

                return;
            }

            if (words.hideIconOnPress)
            {
                iconButtonCanBeShown = false;
            }

            if (words.reloadDeviceActionOnPress)
            {
                checkDeviceName();
            }
        }

        setInteractionButtonName();
    }

    /// <summary>Fingers press the button on the screen instead.</summary>
    private string findKey() =>
        Owner.playerInput is not { } hands || hands.usingTouchControls ? "" : hands.getButtonKey(UseAction);
}
