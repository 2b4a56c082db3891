namespace Tarnwick.Game;

/// <summary>How large everything is on the map.</summary>
[ActsOnce]
public sealed class mapZoom : ComponentPart<mapSystem>
{
    private const float GlideSpeed = 9f;

    /// <summary>How much one turn of the wheel changes.</summary>
    private const float WheelStep = 1.18f;

    private float wanted;
    private bool zoomingIn;
    private bool zoomingOut;

    /// <summary>Metres from the middle of the small map to its top.</summary>
    public float zoomWhenClose = 18f;

    /// <summary>The same for the large one when it opens; 0 shows the floor, see <see cref="mapFirstLook"/>.</summary>
    public float zoomWhenOpen;
    public float minZoom = 4f;

    /// <summary>0 is as much as the whole floor needs.</summary>
    public float maxZoom;

    /// <summary>How many times larger or smaller everything becomes in a second while a button is held.</summary>
    public float zoomSpeed = 2.5f;

    /// <summary>The same three for the map in three dimensions; 0 takes that of the flat one.</summary>
    public float minZoom3d;
    public float maxZoom3d;
    public float zoomSpeed3d;
    public ScrollBar? zoomScrollbar;

    /// <summary>Metres from the middle to the top of the picture.</summary>
    public float currentOrthographicSize { get; private set; }

    private float closest => choose(minZoom, minZoom3d);

    private float widest => choose(maxZoom, maxZoom3d) is > 0f and var most ? most : MathF.Max(whole, closest * 2f);

    /// <summary>So much shows the whole floor.</summary>
    internal float whole => findSize(Owner.eye.extent);

    /// <summary>So much shows a part of the map that is as wide and high as this, with a little around it.</summary>
    internal float findSize(Vector2 extent)
    {
        Rectangle window = Owner.window.largest;
        Vector2 half = extent * 0.54f;
        return MathF.Max(MathF.Max(half.Y, half.X * window.Height / MathF.Max(window.Width, 1f)), minZoom);
    }

    public void zoomInEnabled() => zoomingIn = true;

    public void zoomInDisabled() => zoomingIn = false;

    public void zoomOutEnabled() => zoomingOut = true;

    public void zoomOutDisabled() => zoomingOut = false;

    public void inputZoomIn() => change(1f / WheelStep, Owner.hand.pointed);

    public void inputZoomOut() => change(WheelStep, Owner.hand.pointed);

    public void setZoomByScrollBar(ScrollBar bar) => wanted = Maths.Lerp(closest, widest, bar.Value);

    /// <summary>The map, large or small, glides to so many metres from its middle to its top, until it opens or closes.</summary>
    public void setCameraSize(float value) => wanted = MathF.Max(value, closest);

    internal void begin() => currentOrthographicSize = wanted = zoomWhenClose;

    internal void followMenu(bool isOpen)
    {
        zoomingIn = zoomingOut = false;
        wanted = !isOpen ? zoomWhenClose : zoomWhenOpen > 0f ? zoomWhenOpen : Owner.firstLook.size;
    }

    internal void showAll() => wanted = whole;

    internal void advance()
    {
        if (zoomingIn != zoomingOut)
        {
            change(MathF.Pow(choose(zoomSpeed, zoomSpeed3d), zoomingIn ? -Owner.seconds : Owner.seconds), null);
        }

        if (!Owner.orbit.mapViewIn2dActive)
        {
            wanted = Maths.Clamp(wanted, closest, widest);
        }

        currentOrthographicSize = Maths.Lerp(currentOrthographicSize, wanted, Maths.Clamp01(Owner.seconds * GlideSpeed));
        zoomScrollbar.OrNull()?.Value = Maths.InverseLerp(closest, widest, wanted);
    }

    /// <param name="factor">Above 1 shows more.</param>
    /// <param name="around">What stays where it is: a place in the window, from its middle.</param>
    internal void change(float factor, Vector2? around)
    {
        if (!Owner.window.mapOpened)
        {
            return;
        }

        float before = wanted;
        wanted = Maths.Clamp(before * factor, closest, widest);
        if (around is { } place && Owner.orbit.mapViewIn2dActive)
        {
            Owner.eye.shift(place * ((before - wanted) * 2f / MathF.Max(Owner.window.size.Y, 1f)));
        }
    }

    private float choose(float flat, float deep) => Owner.orbit.mapViewIn2dActive || deep <= 0f ? flat : deep;
}
