namespace Tarnwick.Game;

/// <summary>What part of the map is seen, and how large. The small map follows its player; the large one is moved by hand.</summary>
public sealed class mapEye : ComponentPart<mapSystem>
{
    /// <summary>Share of the way that the view covers in a second when it goes somewhere by itself.</summary>
    private const float GlideSpeed = 9f;

    /// <summary>How much one turn of the wheel changes.</summary>
    private const float WheelStep = 1.18f;

    private Camera? camera;
    private Vector2 centre;
    private Vector2? destination;
    private Vector2 low;
    private Vector2 high;
    private float wantedHalfHeight;
    private float heading;
    private bool zoomingIn;
    private bool zoomingOut;

    /// <summary>Metres from the middle of the small map to its top.</summary>
    public float zoomWhenClose = 18f;

    /// <summary>The same for the large one when it opens; 0 shows the whole floor.</summary>
    public float zoomWhenOpen;
    public float minZoom = 8f;

    /// <summary>0 is as much as the whole floor needs.</summary>
    public float maxZoom;

    /// <summary>How many times larger or smaller everything becomes in a second while a button is held.</summary>
    public float zoomSpeed = 2.5f;

    /// <summary>Half pictures a second, for keys and sticks.</summary>
    public float keysDragMapSpeed = 1.2f;

    /// <summary>The small map turns with its player; else north is up.</summary>
    public bool rotateMap = true;
    public mapSystem.mapCameraMovement mapCameraMovementType = mapSystem.mapCameraMovement.XZ;
    public ScrollBar? zoomScrollbar;

    /// <summary>Metres from the middle to the top of the picture.</summary>
    public float currentOrthographicSize { get; private set; }

    internal Camera? view => camera;

    /// <summary>The place of the map in the middle of the picture.</summary>
    internal Vector2 middle => centre;

    /// <summary>The direction on the map that is up, clockwise from north.</summary>
    internal float up => heading;

    private float widest => maxZoom > 0f ? maxZoom : MathF.Max(fit(), minZoom * 2f);

    public void zoomInEnabled() => zoomingIn = true;

    public void zoomInDisabled() => zoomingIn = false;

    public void zoomOutEnabled() => zoomingOut = true;

    public void zoomOutDisabled() => zoomingOut = false;

    public void inputZoomIn() => zoomBy(1f / WheelStep, Owner.hand.pointed);

    public void inputZoomOut() => zoomBy(WheelStep, Owner.hand.pointed);

    public void setZoomByScrollBar(ScrollBar bar) => wantedHalfHeight = Maths.Lerp(minZoom, widest, bar.Value);

    /// <summary>Back to the player.</summary>
    public void recenterCameraPosition() => destination = playerPlace;

    public void enableOrDisableMapRotation(bool state) => rotateMap = state;

    /// <summary>The map shows another plane of the world, for levels that are played from the side.</summary>
    public void setMapOrientation(mapSystem.mapCameraMovement type) => changePlane(type, jumps: true);

    internal Vector2 playerPlace => mapSheets.flatten(Owner.player!.Position, mapCameraMovementType);

    internal void begin(mapCreator level)
    {
        centre = playerPlace;
        currentOrthographicSize = wantedHalfHeight = zoomWhenClose;
        SceneObject item = Scene.Create($"Map Camera of {Owner.player!.Object.Path}", level.sheets);
        camera = item.Add<Camera>(made =>
        {
            made.Target = new Texture(1, 1);
            made.Background = CameraBackground.Colour;
            made.BackgroundColour = mapPalette.blank;
            made.IsOrthographic = true;
            made.Near = 1f;
            made.Far = mapSheets.Above + 5f;
        });
        switchOn(false);
    }

    internal void end() => camera.OrNull()?.Object.Destroy();

    internal void switchOn(bool state) => camera.OrNull()?.Enabled = state;

    internal void drawInto(Texture picture, Rectangle part)
    {
        if (camera.IsAlive())
        {
            camera.Target = picture;
            camera.Viewport = part;
        }
    }

    internal void changePlane(mapSystem.mapCameraMovement plane, bool jumps)
    {
        mapCameraMovementType = plane;
        measure();
        if (jumps && !Owner.mapOpened)
        {
            centre = playerPlace;
        }
    }

    internal void followMenu(bool isOpen)
    {
        zoomingIn = zoomingOut = false;
        destination = null;
        wantedHalfHeight = !isOpen ? zoomWhenClose : zoomWhenOpen > 0f ? zoomWhenOpen : widest;
        if (isOpen && zoomWhenOpen <= 0f)
        {
            destination = (low + high) * 0.5f;
        }

        Owner.orbit.followMenu();
    }

    internal void lookAt(Vector2 place) => destination = place;

    internal void lookAtAll()
    {
        destination = (low + high) * 0.5f;
        wantedHalfHeight = fit();
    }

    internal void advance()
    {
        float share = Maths.Clamp01(Time.Delta * GlideSpeed);
        if (Owner.mapOpened)
        {
            if (zoomingIn != zoomingOut)
            {
                zoomBy(MathF.Pow(zoomSpeed, zoomingIn ? -Time.Delta : Time.Delta), null);
            }

            if (destination is { } wanted)
            {
                centre = Maths.Lerp(centre, wanted, share);
                destination = Vector2.Distance(centre, wanted) > currentOrthographicSize * 0.002f ? wanted : null;
            }
        }
        else
        {
            // Once it is there it stays there, however fast the player runs.
            centre = Owner.window.openness > 0f ? Maths.Lerp(centre, playerPlace, share) : playerPlace;
        }

        currentOrthographicSize = Maths.Lerp(currentOrthographicSize, wantedHalfHeight, share);
        heading = rotateMap && mapCameraMovementType == mapSystem.mapCameraMovement.XZ
            ? Maths.AngleDifference(0f, findHeading()) * (1f - Owner.window.openness) : 0f;
        if (Owner.orbit.isFlat)
        {
            showFlat();
        }
        else
        {
            Owner.orbit.look(camera!, centre);
        }

        zoomScrollbar.OrNull()?.Value = Maths.InverseLerp(minZoom, widest, wantedHalfHeight);
    }

    /// <summary>Where a place of the map is in the window, from its middle, while the map is flat.</summary>
    internal Vector2 toWindow(Vector2 place)
    {
        (float sin, float cos) = MathF.SinCos(heading * Maths.DegreesToRadians);
        Vector2 way = place - centre;
        return new Vector2((way.X * cos) - (way.Y * sin), (way.X * sin) + (way.Y * cos)) * (Owner.window.size.Y * 0.5f / currentOrthographicSize);
    }

    /// <summary>Moves the map along with a hand, by a way in the window.</summary>
    internal void drag(Vector2 way)
    {
        destination = null;
        centre = keepOnMap(centre - (way * (currentOrthographicSize * 2f / MathF.Max(Owner.window.size.Y, 1f))));
    }

    /// <summary>Moves the view by keys or a stick, as fast on a large map as on a small one.</summary>
    internal void push(Vector2 axes) => drag(Owner.orbit.toMap(axes) * (-keysDragMapSpeed * Owner.window.size.Y * 0.5f * Time.Delta));

    /// <param name="factor">Above 1 shows more.</param>
    /// <param name="around">What stays where it is: a place in the window, from its middle.</param>
    internal void zoomBy(float factor, Vector2? around)
    {
        if (!Owner.mapOpened)
        {
            return;
        }

        float before = wantedHalfHeight;
        wantedHalfHeight = Maths.Clamp(before * factor, minZoom, widest);
        if (around is { } place && Owner.mapViewIn2dActive)
        {
            Vector2 way = place * ((before - wantedHalfHeight) * 2f / MathF.Max(Owner.window.size.Y, 1f));
            destination = keepOnMap((destination ?? centre) + way);
        }
    }

    private void showFlat()
    {
        camera!.IsOrthographic = true;
        camera.HalfHeight = currentOrthographicSize;
        camera.Near = 1f;
        camera.Far = mapSheets.Above + 5f;
        float sheet = mapSheets.heightOf(Owner.currentBuildingIndex, Owner.currentFloorIndex);
        camera.Transform.SetPose(new Vector3(centre.X, sheet + mapSheets.Above, centre.Y), Rotation.Euler(90f, heading, 0f));
    }

    private float findHeading()
    {
        Vector3 ahead = (Owner.playerCameraManager.OrNull()?.getMainCamera().OrNull()?.Transform ?? Owner.player!).Forward;
        return MathF.Atan2(ahead.X, ahead.Z) * Maths.RadiansToDegrees;
    }

    private Vector2 keepOnMap(Vector2 place) => Vector2.Clamp(place, low, high);

    /// <summary>So much shows the whole floor.</summary>
    private float fit()
    {
        Rectangle window = Owner.window.largest;
        Vector2 half = (high - low) * 0.54f;
        return MathF.Max(MathF.Max(half.Y, half.X * window.Height / MathF.Max(window.Width, 1f)), 1f);
    }

    private void measure()
    {
        low = new Vector2(float.PositiveInfinity);
        high = new Vector2(float.NegativeInfinity);
        if (Owner.map.OrNull()?.findFloor(Owner.currentBuildingIndex, Owner.currentFloorIndex) is { } floor)
        {
            foreach (mapTileBuilder part in floor.mapTileBuilderList)
            {
                low = Vector2.Min(low, part.shape.low);
                high = Vector2.Max(high, part.shape.high);
            }
        }

        if (low.X > high.X)
        {
            low = high = playerPlace;
        }
    }
}
