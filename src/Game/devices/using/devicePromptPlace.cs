namespace Tarnwick.Game;

/// <summary>The prompt hangs over the thing that the use key would use, as long as that can be seen.</summary>
public sealed class devicePromptPlace : ComponentPart<usingDevicesSystem>
{
    /// <summary>As far below a thing's middle there is still some of it, in parts of how far over it the prompt hangs.</summary>
    private const float LowerPart = 0.4f;

    public SceneObject? iconButton;

    /// <summary>Hangs at the middle of the canvas; left out, it is that of <see cref="iconButton"/>.</summary>
    public Element? iconButtonRectTransform;
    public bool showUseDeviceIconEnabled = true;

    /// <summary>The prompt stays where the level put it.</summary>
    public bool useFixedDeviceIconPosition;

    /// <summary>Even so, it only shows while the thing can be seen.</summary>
    public bool deviceOnScreenIfUseFixedIconPosition;

    private Vector2 originalDeviceIconPosition;
    private bool cameraViewChecked;
    private bool isAside;
    private besideFigure figure;
    private placedSign? sign;

    public bool firstPersonActive => Owner.playerCameraManager?.firstPersonActive ?? false;

    [BeginsAnew("what was last in reach")] public bool targetOnScreen { get; private set; }

    internal usingDevicesSystem.deviceInfo? currentDeviceInfo { get; set; }

    public bool getCurrentIconButtonState() => iconButton.OrNull()?.IsActiveSelf ?? false;

    public void enableOrDisableIconButton(bool state)
    {
        if (getCurrentIconButtonState() != state)
        {
            setIconButtonState(state);
        }
    }

    public void setIconButtonState(bool state) => iconButton.OrNull()?.SetActive(state);

    internal void start()
    {
        iconButtonRectTransform = iconButtonRectTransform.OrNull() ?? iconButton.OrNull()?.Get<Element>();
        originalDeviceIconPosition = iconButtonRectTransform.OrNull()?.Offset ?? Vector2.Zero;
        setIconButtonState(false);
    }

    internal void setAside(bool state) => isAside = state;

    /// <summary>Chooses what to use, and shows it.</summary>
    internal void follow()
    {
        currentDeviceInfo = null;
        if (Owner.reach.deviceList.Count > 0 && !Owner.examination.examiningObject)
        {
            int index = Owner.choice.getclosestDevice();
            if (index >= 0 && Owner.use.takesKey && Owner.prompt.followWords() && Owner.prompt.iconButtonCanBeShown)
            {
                currentDeviceInfo = Owner.parts.look(Owner.reach.deviceList[index]);
            }
        }

        Owner.outline.follow();
        if (showUseDeviceIconEnabled || currentDeviceInfo == null)
        {
            enableOrDisableIconButton(!isAside && currentDeviceInfo != null && place(currentDeviceInfo));
        }

        if (getCurrentIconButtonState())
        {
            Owner.prompt.refreshKey();
        }
    }

    /// <summary>Where the prompt of this thing hangs.</summary>
    internal void anchor(usingDevicesSystem.deviceInfo entry, deviceStringAction words)
    {
        cameraViewChecked = firstPersonActive;
        entry.useSeparatedTransformForEveryView = words.useSeparatedTransformForEveryViewEnabled();
        entry.positionToIcon = !entry.useSeparatedTransformForEveryView ? words.getRegularTransformForIcon()
            : firstPersonActive ? words.transformForFirstPerson : words.transformForThirdPerson;
        entry.useTransformForStringAction = words.useTransformForStringAction;
        entry.actionOffset = words.actionOffset;
        entry.useLocalOffset = words.useLocalOffset;
    }

    /// <summary>Whoever aims needs no prompt for the car in his back.</summary>
    private bool isBusyElsewhere => Owner.playerControllerManager?.isPlayerAiming() == true;

    /// <summary>False if the thing can't be seen.</summary>
    private bool place(usingDevicesSystem.deviceInfo shown)
    {
        if (useFixedDeviceIconPosition && !deviceOnScreenIfUseFixedIconPosition)
        {
            move(originalDeviceIconPosition);
            return true;
        }

        if (shown.useSeparatedTransformForEveryView && !useFixedDeviceIconPosition && cameraViewChecked != firstPersonActive
            && shown.device.OrNull()?.Get<deviceStringAction>() is { } words)
        {
            anchor(shown, words);
        }

        if (shown.positionToIcon.OrNull() is not { } hook || Owner.view is not { } camera || !Owner.pauseManager.IsAlive())
        {
            return false;
        }

        Vector3 lift = shown.useTransformForStringAction
            ? Vector3.Zero : (shown.useLocalOffset ? hook.Up : Physics.UpOf(Object)) * shown.actionOffset;
        Vector2 canvas = Owner.pauseManager.getMainCanvasSizeDelta();
        overlayPoint point = overlayPoint.Of(hook.Position + lift, camera, canvas), thing = overlayPoint.Of(hook.Position, camera, canvas);

        targetOnScreen = (thing.IsInFront && MathF.Abs(thing.Offset.X) < canvas.X * 0.5f) || point.IsOnScreen
            || overlayPoint.Of(hook.Position - (lift * LowerPart), camera, canvas).IsOnScreen
            || (!isBusyElsewhere && Owner.sight.reaches(shown.device));
        if (firstPersonActive && Owner.sight.isBehind(shown.device))
        {
            // The key still takes the oar of the boat that bears him. But before his own eyes its words would hang over something else.
            return targetOnScreen = false;
        }

        Vector2 size = iconButtonRectTransform.OrNull()?.ActualSize ?? Vector2.Zero;
        if (useFixedDeviceIconPosition)
        {
            move(originalDeviceIconPosition);
            return targetOnScreen;
        }

        // Whoever looks down on a thing has its prompt at the upper edge, not above the picture.
        Vector2 place = point.IsInFront ? point.Offset : thing.Offset with { Y = canvas.Y };
        Vector2 wanted = figure.place(place, size, Owner.playerCameraManager!, canvas);
        if (iconButtonRectTransform.OrNull() is { } prompt)
        {
            sign = sign?.element == prompt ? sign : new placedSign(prompt, placedSign.ranks.prompt);
            sign.settle(wanted);
        }

        return targetOnScreen;
    }

    private void move(Vector2 offset) => iconButtonRectTransform.OrNull()?.Offset = offset;
}
