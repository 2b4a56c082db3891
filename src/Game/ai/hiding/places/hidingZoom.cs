/*
 * Turns zoom keys and wheel notches into two flags, from which change moves the camera's field of
 * view a little each frame. The place calls begin when a character with a free camera gets in or
 * out, and change while he steers the view.
 */
namespace Tarnwick.Game;

/// <summary>Looking closer from a hiding place.</summary>
public sealed class hidingZoom : ComponentPart<hideCharacterFixedPlaceSystem>
{
    /// <summary>The view is narrower from the beginning.</summary>
    public bool setHiddenFov;
    public float hiddenFov = 20f;
    public bool zoomEnabled;

    /// <summary>Degrees a second.</summary>
    public float zoomSpeed = 10f;

    /// <summary>The narrowest view, in degrees.</summary>
    public float maxZoom = 10f;

    /// <summary>The widest.</summary>
    public float minZoom = 90f;

    private bool increaseZoom;
    private bool decreaseZoom;
    private bool mouseWheelUsedPreviously;
    private double lastTimeMouseWheelUsed;

    private bool canZoom => zoomEnabled && Owner.isSteered;

    /// <summary>
    /// While zooming is barred the flag keeps its value, even when the key is released.
    /// </summary>
    public void inputSetIncreaseZoomStateByButton(bool state) => increaseZoom = canZoom ? state : increaseZoom;

    public void inputSetDecreaseZoomStateByButton(bool state) => decreaseZoom = canZoom ? state : decreaseZoom;

    /// <param name="state">True looks closer.</param>
    public void inputSetZoomValueByMouseWheel(bool state)
    {
        if (canZoom)
        {
            lastTimeMouseWheelUsed = Time.Now;
            // A notch has no release, so change ends it once its time is over.
            mouseWheelUsedPreviously = true;
            (state ? ref increaseZoom : ref decreaseZoom) = true;
        }
    }

    internal void begin(bool hides)
    {
        // A key released outside isn't noticed, so a flag left set would go on zooming at the next
        // visit.
        increaseZoom = decreaseZoom = mouseWheelUsedPreviously = false;
        if (!hides)
        {
            Owner.who.rig.OrNull()?.setOriginalCameraFov();
        }
        else if (setHiddenFov)
        {
            Owner.who.rig.OrNull()?.setMainCameraFov(hiddenFov, zoomSpeed);
        }
    }

    internal void change()
    {
        if (mouseWheelUsedPreviously && Time.Now > lastTimeMouseWheelUsed + pace.SecondsOfANotch)
        {
            increaseZoom = decreaseZoom = mouseWheelUsedPreviously = false;
        }

        // Looking closer gives -1, wider 1, and both together 0. At 60 degrees, speed 10 and a
        // frame of 0.02 seconds, looking closer gives 59.8.
        float change = (decreaseZoom ? 1f : 0f) - (increaseZoom ? 1f : 0f);
        if (zoomEnabled && change != 0f && Owner.who.rig is { } rig && !rig.fieldOfViewChanging)
        {
            rig.quickChangeFovValue(Maths.Clamp(rig.getMainCameraCurrentFov() + (change * Time.Delta * zoomSpeed), maxZoom, minZoom));
        }
    }
}
