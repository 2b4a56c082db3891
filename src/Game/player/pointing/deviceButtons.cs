/*
 * Fills and shows the panel for the pressed element, and hands its start and stop buttons on to
 * the devices manager. tell writes the texts, arrive offers the start button once the thing is in
 * reach, and starting and stopping swap the buttons. The element is read anew from Owner.thing;
 * the only state kept here is whether the character was using a device when followUse last looked.
 */
namespace Tarnwick.Game;

/// <summary>The panel that tells about the pressed thing, and the buttons to start and stop using it.</summary>
public sealed class deviceButtons : ComponentPart<playerNavMeshSystem>
{
    public bool usePointAndClickPanel;
    public SceneObject? pointAndClickPanel;
    public bool disablePointAndClickPanelOnSurfacePressed;
    public bool useElementInfoText;
    public Text? elementInfoText;
    public bool useElementNameText;
    public Text? elementNameText;
    public bool useDeviceButtons;
    public SceneObject? startUseDeviceButton;
    public SceneObject? stopToUseDeviceButton;
    public Text? startUseDeviceButtonText;
    public Text? stopToUseDeviceButtonText;

    private bool playerIsUsingDevice;

    public void setStartAndStopUseDeviceButtonsState(bool startState, bool stopState)
    {
        startUseDeviceButton.OrNull()?.SetActive(startState);
        stopToUseDeviceButton.OrNull()?.SetActive(stopState);
    }

    [ActsOnce]
    public void startToUseDevice()
    {
        // Held in a local, so that the steps below work on the same element even if using it
        // changes the current one.
        pointAndClickElement? element = Owner.thing.currentPointAndClickElement.OrNull();
        if (Owner.thing.currentElementToUse.IsAlive())
        {
            Owner.devicesManager?.useCurrentDevice(Owner.thing.currentElementToUse);
        }

        if (element?.useOnOffDeviceState ?? false)
        {
            setStartAndStopUseDeviceButtonsState(false, true);
            write(stopToUseDeviceButtonText, "Cancel");
        }
        else
        {
            // The check comes before the text is read, so that the button shows what holds after
            // it. The buttons themselves stay as they were.
            Owner.devicesManager?.checkDeviceName();
            write(stopToUseDeviceButtonText, Owner.devicesManager?.currentDeviceActionText ?? "");
        }

        if (element is { disablePanelAfterUse: true })
        {
            showPanel(false);
        }

        // Comes last, since it also hides the stop button that may have been shown above.
        if (element?.isPickup ?? false)
        {
            disablePanelInfo();
            element.removeElement();
        }
    }

    [ActsOnce]
    public void stopToUseDevice()
    {
        // With no device to use, only the buttons go back to start.
        if (Owner.devicesManager?.hasDeviceToUse() ?? false)
        {
            Owner.devicesManager?.useDevice();
        }

        setStartAndStopUseDeviceButtonsState(true, false);
    }

    public void disablePanelInfo()
    {
        showPanel(false);
        setStartAndStopUseDeviceButtonsState(false, false);
    }

    internal void surfacePressed()
    {
        if (disablePointAndClickPanelOnSurfacePressed)
        {
            showPanel(false);
        }
    }

    internal void arrive()
    {
        if (useDeviceButtons && Owner.thing.isInReach
            && Owner.thing.currentPointAndClickElement.OrNull() is { elementEnabled: true } element)
        {
            offerStart(element);
        }
    }

    internal void offerStart(pointAndClickElement element)
    {
        write(startUseDeviceButtonText, Owner.devicesManager?.currentDeviceActionText ?? "");
        setStartAndStopUseDeviceButtonsState(true, false);
        showPanel(true);
    }

    internal void tell(pointAndClickElement element)
    {
        // Both the element and the panel must want the text; otherwise an empty one wipes what the
        // last element left.
        write(elementInfoText, element.useElementTextInfo && useElementInfoText ? element.elementTextInfo : "");
        if (useElementNameText)
        {
            deviceStringAction? device = element.getElementToUse().OrNull()?.GetInChildren<deviceStringAction>();
            // The device's own name wins, then the custom name if switched on, then nothing. Only
            // a missing name falls through; an empty one is kept.
            write(elementNameText, device?.deviceName ?? (element.useCustomElementName ? element.customElementName : ""));
        }

        if (element.useElementTextInfo)
        {
            showPanel(true);
        }
    }

    /// <summary>The panel steps aside while the character uses the thing.</summary>
    internal void followUse(bool isUsing)
    {
        // Asked again and again while the character is led, so it acts only on a change; otherwise
        // it would keep overriding what others did to the panel.
        if (isUsing == playerIsUsingDevice)
        {
            return;
        }

        // Noted before the element is looked at, so a change with no current element is used up
        // and not made good later.
        playerIsUsingDevice = isUsing;
        if (Owner.thing.currentPointAndClickElement.OrNull() is { } element
            && (isUsing ? element.disablePanelAfterUse : element.activePanelAfterStopUse))
        {
            showPanel(!isUsing);
        }
    }

    private static void write(Text? text, string value)
    {
        if (text.IsAlive())
        {
            text.Value = value;
        }
    }

    private void showPanel(bool state)
    {
        if (usePointAndClickPanel)
        {
            pointAndClickPanel.OrNull()?.SetActive(state);
        }
    }
}
