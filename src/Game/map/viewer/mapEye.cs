namespace Tarnwick.Game;

/// <summary>What part of the map is seen. The small map follows its player; the large one is moved by hand.</summary>
public sealed class mapEye : ComponentPart<mapSystem>
{
    private Camera? camera;
    private Vector2 centre;

    /// <summary>The middle and the direction of the small map, which may come after its player.</summary>
    private Vector2 follower;
    private float turned;
    private Vector2? destination;

    /// <summary>Where the large map was looked at last.</summary>
    private Vector2 left;
    private Vector2 low;
    private Vector2 high;
    private float heading;

    /// <summary>Half pictures a second, for keys and sticks.</summary>
    public float keysDragMapSpeed = 1.2f;

    /// <summary>Share of the way that the large map covers in a second when it goes somewhere by itself, as back to the player.</summary>
    public float recenterCameraSpeed = 9f;

    /// <summary>The same for the small map on its way after the player; 0 keeps him in its middle.</summary>
    public float playerIconMovementSpeed;

    /// <summary>The small map turns with its player; else north is up.</summary>
    public bool rotateMap;

    /// <summary>It turns after him, by this share of the way in a second.</summary>
    public bool smoothRotationMap;
    public float rotationSpeed = 6f;
    public mapSystem.mapCameraMovement mapCameraMovementType = mapSystem.mapCameraMovement.XZ;

    internal Camera? view => camera;

    /// <summary>The place of the map in the middle of the picture.</summary>
    internal Vector2 middle => centre;

    /// <summary>The directions for whoever stands where the player does; the compass shows the same.</summary>
    internal compassRose rose { get; } = new();

    /// <summary>The small map of whoever stands on his head: its right side lies at his left.</summary>
    internal bool isFromBelow { get; private set; }

    /// <summary>Back to the player.</summary>
    public void recenterCameraPosition()
    {
        Owner.place.showPlayer();
        destination = playerPlace;
    }

    public void enableOrDisableMapRotation(bool state) => rotateMap = state;

    /// <summary>
    /// The map shows another plane of the world, for levels that are played from the side, with the plan that was drawn for it.
    /// </summary>
    public void setMapOrientation(mapSystem.mapCameraMovement type)
    {
        if (!Owner.place.goToPlane(type))
        {
            changePlane(type, jumps: true);
        }
    }

    /// <summary>The corners of what players know of the floor.</summary>
    internal (Vector2 Low, Vector2 High) known => measure(onlyKnown: true);

    /// <summary>Width and height of the floor in metres.</summary>
    internal Vector2 extent => high - low;

    /// <summary>
    /// Where the player looks, clockwise from north. A camera that he doesn't turn says nothing about that, but the character does. Seen
    /// from above the picture lies like a map, and however he turns, ahead is what is at its top.
    /// </summary>
    internal float playerHeading => rose.directionOf(look);

    internal Vector3 look =>
        Owner.playerCameraManager is not { } view || view.mainCamera.OrNull()?.Transform is not { } camera ? Owner.player!.Forward
        : view.modes.isCameraTypeFree() ? camera.Forward
        : view.flatWorld.useTopDownView ? camera.Up : Owner.player!.Forward;

    /// <summary>He may walk on a wall or round a small planet, or drive there.</summary>
    internal Vector3 playerUp => Owner.playerControllerManager?.occupation.upThere ?? Vector3.UnitY;

    /// <summary>Before anything is shown: the ground may be another one now.</summary>
    internal void stand()
    {
        bool wasHeadDown = rose.isHeadDown;
        rose.stand(playerUp);
        turned = rose.isHeadDown == wasHeadDown ? turned : playerHeading;
    }

    internal Vector2 playerPlace => mapSheets.flatten(Owner.player!.Position, mapCameraMovementType);

    internal void begin(mapCreator level)
    {
        centre = follower = playerPlace;
        stand();
        turned = playerHeading;
        SceneObject item = Scene.Create($"Map Camera of {Owner.player!.Object.Path}", level.paper.sheets);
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
        (low, high) = measure(onlyKnown: false);
        if (jumps && !Owner.window.mapOpened)
        {
            centre = follower = playerPlace;
        }
    }

    internal void followMenu(bool isOpen)
    {
        destination = isOpen && Owner.zoom.zoomWhenOpen <= 0f ? Owner.firstLook.middle : null;
        Owner.orbit.followMenu();
    }

    internal void lookAt(Vector2 place) => destination = place;

    internal void lookAtAll() => destination = (low + high) * 0.5f;

    internal void advance()
    {
        followPlayer();
        if (Owner.window.mapOpened)
        {
            if (destination is { } wanted)
            {
                centre = Maths.Lerp(centre, wanted, pace.glide(recenterCameraSpeed, Owner.seconds));
                destination = Vector2.Distance(centre, wanted) > Owner.zoom.currentOrthographicSize * 0.002f ? wanted : null;
            }

            left = centre;
        }
        else
        {
            // Back to the player while the window shrinks, and then with it, however fast it runs.
            centre = Maths.Lerp(follower, left, Owner.window.openness);
        }

        heading = rotateMap && mapCameraMovementType == mapSystem.mapCameraMovement.XZ
            ? Maths.AngleDifference(0f, turned) * (1f - Owner.window.openness) : 0f;
        isFromBelow = Owner.window.openness <= 0f && mapCameraMovementType == mapSystem.mapCameraMovement.XZ
            && rose.isHeadDown;
        if (Owner.orbit.isFlat)
        {
            showFlat();
        }
        else
        {
            Owner.orbit.look(camera!, centre);
        }
    }

    private void followPlayer()
    {
        follower = playerIconMovementSpeed > 0f
            ? Maths.Lerp(follower, playerPlace, pace.glide(playerIconMovementSpeed, Owner.seconds)) : playerPlace;
        turned = smoothRotationMap
            ? turned + (Maths.AngleDifference(turned, playerHeading) * pace.glide(rotationSpeed, Owner.seconds)) : playerHeading;
    }

    /// <summary>
    /// The place of a thing on the flat map. On the small one it lies where its player would go to reach it, which on a wall or a planet is
    /// not where it lies in the plan: that lays all on one side which is below each other.
    /// </summary>
    internal Vector2 placeOf(Vector3 world)
    {
        Vector2 inPlan = mapSheets.flatten(world, mapCameraMovementType);
        return mapCameraMovementType == mapSystem.mapCameraMovement.XZ
            ? Maths.Lerp(playerPlace + rose.flatten(world - Owner.player!.Position), inPlan, Owner.window.openness) : inPlan;
    }

    /// <summary>Where a place of the map is in the window, from its middle, while the map is flat.</summary>
    internal Vector2 toWindow(Vector2 place)
    {
        (float sin, float cos) = MathF.SinCos(heading * Maths.DegreesToRadians);
        Vector2 way = place - centre;
        float right = (way.X * cos) - (way.Y * sin), ahead = (way.X * sin) + (way.Y * cos);
        return new Vector2(isFromBelow ? -right : right, ahead) * (Owner.window.size.Y * 0.5f / Owner.zoom.currentOrthographicSize);
    }

    /// <summary>How far a sign turns that points where that thing does, which looks along the map.</summary>
    internal float turnOf(Transform thing)
    {
        bool isHere = mapCameraMovementType == mapSystem.mapCameraMovement.XZ && (Owner.window.openness <= 0f || thing == Owner.player);
        float turn = heading + Owner.orbit.turn - (isHere ? rose.directionOf(thing.Forward) : thing.EulerAngles.Y);
        return isFromBelow ? -turn : turn;
    }

    /// <summary>Moves the map along with a hand, by a way in the window. Two fingers spread it meanwhile, and that goes on.</summary>
    internal void drag(Vector2 way, bool isHeldByTwo = false)
    {
        Vector2 step = way * (Owner.zoom.currentOrthographicSize * 2f / MathF.Max(Owner.window.size.Y, 1f));
        destination = isHeldByTwo && destination is { } wanted ? keepOnMap(wanted - step) : null;
        centre = keepOnMap(centre - step);
    }

    /// <summary>Moves the view by keys or a stick, as fast on a large map as on a small one.</summary>
    internal void push(Vector2 axes) => drag(Owner.orbit.toMap(axes) * (-keysDragMapSpeed * Owner.window.size.Y * 0.5f * Owner.seconds));

    private void showFlat()
    {
        camera!.IsOrthographic = true;
        camera.HalfHeight = Owner.zoom.currentOrthographicSize;
        camera.Near = 1f;
        camera.Far = mapSheets.Above + 5f;
        float sheet = Owner.map!.sheetHeightOf(Owner.place.currentBuildingIndex, Owner.place.currentFloorIndex);
        camera.Transform.SetPose(new Vector3(centre.X, sheet + mapSheets.Above, centre.Y), Rotation.Euler(90f, heading, 0f));
    }

    /// <summary>Brings a place that lies aside nearer to the middle.</summary>
    internal void shift(Vector2 way) => destination = keepOnMap((destination ?? centre) + way);

    private Vector2 keepOnMap(Vector2 place) => Vector2.Clamp(place, low, high);

    private (Vector2 Low, Vector2 High) measure(bool onlyKnown) =>
        Owner.map.OrNull()
            ?.findFloor(Owner.place.currentBuildingIndex, Owner.place.currentFloorIndex) is { mapTileBuilderList.Count: > 0 } floor
            ? floor.measure(onlyKnown) : (playerPlace, playerPlace);
}
