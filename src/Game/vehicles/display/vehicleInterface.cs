/*
 * Ties the controls of a panel to scene events and keeps a current bool and amount for its
 * elements. OnStart takes the values it finds as the originals, listens to the controls and leaves
 * the panel off until enableOrDisableInterface opens it. A press runs through
 * checkPressedUIElememt to press, which reads the control, stores the value, writes the text and
 * raises the event. The other way round, show brings a control to a stored value at the start, on
 * a reset and when saved values come back. Resetting and saving both compare with the originals.
 */
using System.Globalization;

namespace Tarnwick.Game;

/// <summary>
/// A panel in a vehicle with buttons, switches and sliders that the driver works with the free cursor. What each does, its events say;
/// what it shows, its text.
/// </summary>
public sealed partial class vehicleInterface : Component, ISavedProgress
{
    /// <summary>
    /// Bars only the way in: clearing it while the panel is on doesn't close it, and switching off
    /// still works.
    /// </summary>
    public bool interfaceCanBeEnabled = true;
    public SceneObject? interfaceCanvas;
    public List<interfaceElement> interfaceElementList = [];
    [Partner] public vehicleHUDManager? HUDManager { get => field.OrNull(); set; }

    [Part] internal readonly interfacePanels panels = new();

    public bool interfaceEnabled { get; private set; }

    /// <summary>For the events of the vehicle that tell of a driver. Some switches go back when he leaves.</summary>
    public void enableOrDisableInterface(bool state)
    {
        if (state && !interfaceCanBeEnabled)
        {
            return;
        }

        interfaceEnabled = state;
        setInterfaceCanvasState(state);
        foreach (interfaceElement element in interfaceElementList)
        {
            // Only bools go back; an amount stays as the driver left it. Those already at their
            // original value are skipped, so their events aren't raised for nothing.
            if (!state && element.containsBool && element.disableWhenVehicleOff && element.currentBoolValue != element.originalBoolValue)
            {
                show(element, element.originalBoolValue);
                tell(element, element.originalBoolValue);
            }
        }
    }

    /// <summary>
    /// Changes what is seen and not interfaceEnabled, so a hidden panel still takes presses that
    /// events hand in.
    /// </summary>
    public void setInterfaceCanvasState(bool state) => interfaceCanvas.OrNull()?.SetActive(state);

    /// <summary>Something was pressed or moved. Controls tell it by themselves; events may, for pictures and the like.</summary>
    public void checkPressedUIElememt(SceneObject uiElement)
    {
        foreach (interfaceElement element in interfaceElementList)
        {
            // Asked anew for each element, since the event of one may switch the panel off, and
            // then the rest stay untouched. No event may add or remove elements meanwhile: that
            // would break the loop.
            if (interfaceEnabled && element.uiElement == uiElement)
            {
                press(element);
            }
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        for (int i = 0; i < interfaceElementList.Count; i++)
        {
            interfaceElement element = interfaceElementList[i];
            if (element.containsBool && element.currentBoolValue != element.originalBoolValue)
            {
                // The key is the place in the list, so reordering the elements hands old saved
                // values to the wrong ones.
                kept.put($"{i} on", element.currentBoolValue);
            }

            if (element.containsAmount && element.currentAmountValue != element.originalAmountValue)
            {
                kept.put($"{i} amount", element.currentAmountValue);
            }
        }
    }

    /// <summary>What it had switched on is on again by itself: only the controls have to say so.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        for (int i = 0; i < interfaceElementList.Count; i++)
        {
            interfaceElement element = interfaceElementList[i];
            if (kept.has($"{i} amount"))
            {
                element.currentAmountValue = kept.number($"{i} amount");
                show(element, element.currentBoolValue);
                writeAmount(element);
            }

            // Comes after the amount, so that the text of an element with both ends on its state,
            // as it does after a press.
            if (kept.has($"{i} on"))
            {
                element.currentBoolValue = kept.isTrue($"{i} on");
                show(element, element.currentBoolValue);
                writeState(element);
            }
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        foreach (interfaceElement element in interfaceElementList)
        {
            // Has to come before the panel is switched off below: against an original still false,
            // a switch that begins on would count as changed and could be turned off.
            element.originalBoolValue = element.currentBoolValue;
            element.originalAmountValue = element.currentAmountValue;
            show(element, element.currentBoolValue);

            // Two elements can share one control, which answers for both.
            if (interfaceElementList.Find(other => other.uiElement == element.uiElement) == element)
            {
                // Only the first element with this control listens. If two sharing a button both
                // did, one click would press each twice, and a bool would flip and flip back.
                listen(element);
            }
        }

        panels.remember();
        enableOrDisableInterface(false);
    }

    protected override void OnFrame()
    {
        if (interfaceEnabled)
        {
            panels.move();
        }
    }

    private void listen(interfaceElement element)
    {
        SceneObject? control = element.uiElement.OrNull();
        control?.Get<Button>()?.Clicked.Add(() => checkPressedUIElememt(control));
        control?.Get<Toggle>()?.Changed.Add(_ => checkPressedUIElememt(control));
        control?.Get<Slider>()?.Changed.Add(_ => checkPressedUIElememt(control));
        control?.Get<ScrollBar>()?.Changed.Add(_ => checkPressedUIElememt(control));
    }

    private static void press(interfaceElement element)
    {
        if (!element.eventSendValues)
        {
            element.eventToCall.Raise();
            return;
        }

        // A button or a toggle has no position and gives 0 here.
        float part = element.uiElement.OrNull()?.Get<ScrollBar>()?.Value ?? element.uiElement.OrNull()?.Get<Slider>()?.Value ?? 0f;
        if (element.containsAmount)
        {
            // With a range up to 50, a slider at 0.5 gives 25.
            element.currentAmountValue = element.containsRange ? part * element.range.Y : part;
            writeAmount(element);
            element.eventToCallAmount.Raise(element.currentAmountValue);
        }

        if (element.containsBool)
        {
            bool isSlide = element.uiElement.OrNull()?.Get<ScrollBar>() != null || element.uiElement.OrNull()?.Get<Slider>() != null;
            // A toggle says itself what it is; a slider or scroll bar is on anywhere but at 0; a
            // plain button flips the last value.
            tell(element, element.uiElement.OrNull()?.Get<Toggle>()?.IsOn ?? (isSlide ? part != 0f : !element.currentBoolValue));
        }
    }

    private static void tell(interfaceElement element, bool value)
    {
        // Stored before the event is raised, so that listeners who look at the element find the
        // new value.
        element.currentBoolValue = value;
        writeState(element);
        element.eventToCallBool.Raise(value);
    }

    private static void writeState(interfaceElement element) => write(
        element, !element.useCustomValueOnText ? element.currentBoolValue.ToString()
        : element.currentBoolValue ? element.boolActiveCustomText : element.boolNoActiveCustomText);

    private static void writeAmount(interfaceElement element) =>
        write(element, element.currentAmountValue.ToString("F0", CultureInfo.InvariantCulture));

    private static void write(interfaceElement element, string words)
    {
        if (element.setValueOnText)
        {
            element.valuetText.OrNull()?.Value = words;
        }
    }

    /// <summary>Brings the control to this value, which tells nobody.</summary>
    private static void show(interfaceElement element, bool value)
    {
        SceneObject? control = element.uiElement.OrNull();
        // The reverse of press: an amount of 25 in a range up to 50 puts the slider at 0.5. The
        // range's second number must not be 0, as it divides here. With a bool alone, the slider
        // stands at either end.
        float part = element is { containsBool: true, containsAmount: false } ? (value ? 1f : 0f)
            : element.containsRange ? element.currentAmountValue / element.range.Y : element.currentAmountValue;
        control?.Get<Toggle>()?.IsOn = value;
        control?.Get<Slider>()?.Value = part;
        control?.Get<ScrollBar>()?.Value = part;
    }

    /// <summary>One control of the panel.</summary>
    public sealed class interfaceElement
    {
        public string Name = "New Element";
        public SceneObject? uiElement;
        /// <summary>
        /// Raised only while eventSendValues is off; otherwise the two events with values take its
        /// place.
        /// </summary>
        public SceneEvent eventToCall = new();

        /// <summary>Hands over its value instead.</summary>
        public bool eventSendValues;
        public bool containsAmount;

        /// <summary>From 0 to the second number of <see cref="range"/>, not to 1.</summary>
        public bool containsRange;
        public Vector2 range = new(0f, 1f);
        /// <summary>
        /// Counted in units of the range if there is one, not in the control's own position.
        /// </summary>
        public float currentAmountValue;
        public SceneEvent<float> eventToCallAmount = new();
        public bool containsBool;
        public bool currentBoolValue;

        /// <summary>Goes back to how it was at the start when the driver leaves.</summary>
        public bool disableWhenVehicleOff;
        public SceneEvent<bool> eventToCallBool = new();
        public bool setValueOnText;
        public Text? valuetText;
        public bool useCustomValueOnText;
        public string boolActiveCustomText = "";
        public string boolNoActiveCustomText = "";

        [NotLevelData] public bool originalBoolValue;

        internal float originalAmountValue;
    }
}
