namespace Tarnwick.Game;

/// <summary>
/// The open map in three dimensions. First the flat picture gets its depth, then it tilts; on the way back the other way round.
/// The small map is always flat.
/// </summary>
public sealed class mapOrbit : ComponentPart<mapSystem>
{
    /// <summary>From so far away, a picture with depth looks as flat as one without.</summary>
    private const float FlatView = 2f;

    private float depth;
    private float tilting;
    private Vector2 angles;
    private mapTileBuilder? painted;

    /// <summary>Degrees from the bottom to the top of the picture.</summary>
    public float zoomWhenOpen3d = 40f;

    /// <summary>Seconds until the picture has its depth, and then until it is tilted.</summary>
    public float maxTimeBetweenTransition = 1f;
    public float secondsToTilt = 0.5f;

    /// <summary>How steep the view looks down, least and most.</summary>
    public Vector2 rangeAngleX = new(20f, 88f);

    /// <summary>How far it can be turned; the same twice is all around.</summary>
    public Vector2 rangeAngleY;

    /// <summary>Down, and around from north.</summary>
    public Vector2 inital3dCameraRotation = new(48f, -20f);

    /// <summary>Degrees for a way as long as the picture is high.</summary>
    public float map3dRotationSpeed = 120f;

    /// <summary>The part in which the player is stands out.</summary>
    public bool setColorOnCurrent3dMapPart = true;
    public Colour colorOnCurrent3dMapPart = Colour.FromBits(0xFFC78AFF);

    /// <summary>This object of the level stands for the player there, instead of his icon.</summary>
    public bool use3dMeshForPlayer;
    public SceneObject? player3dMesh;

    /// <summary>What the button says that leads to the map in three dimensions, and back.</summary>
    public string wordsForDepth = "3D view";
    public string wordsForFlat = "2D view";

    /// <summary>The flat map is shown, or on its way.</summary>
    public bool mapViewIn2dActive { get; private set; } = true;

    internal bool isFlat => mapViewIn2dActive && depth <= 0f;

    internal bool hasFigure => use3dMeshForPlayer && player3dMesh.IsAlive();

    /// <summary>How far around from north it looks.</summary>
    internal float turn => isFlat ? 0f : shownAngles.Y;

    private Vector2 shownAngles => new(Maths.Lerp(90f, angles.X, Maths.Ease(tilting)), angles.Y * Maths.Ease(tilting));

    /// <summary>True shows the flat map.</summary>
    public void set2dOr3ddMapView(bool state)
    {
        if (state == mapViewIn2dActive || !Owner.window.mapOpened || Owner.map is not { generate3dMeshesActive: true } map)
        {
            return;
        }

        map.buildBlocks();
        choose(state);
        angles = state ? angles : inital3dCameraRotation;
        paint(!state && setColorOnCurrent3dMapPart ? findPart() : null);
    }

    public void change2dOr3dMapView() => set2dOr3ddMapView(!mapViewIn2dActive);

    /// <summary>A map that opens or closes is flat at once.</summary>
    internal void followMenu()
    {
        choose(isFlatWanted: true);
        depth = tilting = 0f;
        paint(null);
        player3dMesh.OrNull()?.SetActive(false);
    }

    internal void turnBy(Vector2 way)
    {
        if (tilting < 1f || mapViewIn2dActive)
        {
            return;
        }

        Vector2 turn = way * (map3dRotationSpeed / MathF.Max(Owner.window.size.Y, 1f));
        angles.X = Maths.Clamp(angles.X - turn.Y, rangeAngleX.X, rangeAngleX.Y);
        angles.Y = rangeAngleY.X < rangeAngleY.Y
            ? Maths.Clamp(angles.Y + turn.X, rangeAngleY.X, rangeAngleY.Y) : Maths.AngleDifference(0f, angles.Y + turn.X);
    }

    /// <summary>From right and up in the picture to east and north.</summary>
    internal Vector2 toMap(Vector2 way)
    {
        (float sin, float cos) = MathF.SinCos(shownAngles.Y * Maths.DegreesToRadians);
        return new Vector2((way.X * cos) + (way.Y * sin), (way.Y * cos) - (way.X * sin));
    }

    internal void look(Camera camera, Vector2 centre)
    {
        if (mapViewIn2dActive)
        {
            tilting = Maths.MoveTowards(tilting, 0f, Owner.seconds / secondsToTilt);
            depth = tilting > 0f ? depth : Maths.MoveTowards(depth, 0f, Owner.seconds / maxTimeBetweenTransition);
        }
        else
        {
            depth = Maths.MoveTowards(depth, 1f, Owner.seconds / maxTimeBetweenTransition);
            tilting = depth < 1f ? tilting : Maths.MoveTowards(tilting, 1f, Owner.seconds / secondsToTilt);
        }

        float reach = Owner.zoom.currentOrthographicSize;
        camera.IsOrthographic = false;
        camera.FieldOfView = Maths.Lerp(FlatView, zoomWhenOpen3d, Maths.Ease(depth));
        float distance = reach / MathF.Tan(camera.FieldOfView * 0.5f * Maths.DegreesToRadians);
        camera.Near = MathF.Max(0.5f, distance - (reach * 6f));
        camera.Far = distance + (reach * 12f);
        Quaternion turn = Rotation.Euler(shownAngles.X, shownAngles.Y, 0f);
        float ground = Owner.map!.groundAt(Owner.place.currentBuildingIndex, Owner.place.currentFloorIndex, centre);
        camera.Transform.SetPose(toModel(new Vector3(centre.X, ground, centre.Y)) - (turn.Rotate(Vector3.UnitZ) * distance), turn);
        placeFigure();
    }

    /// <summary>Where a point of the world is in the window, from its middle.</summary>
    internal Vector2 toWindow(Vector3 world, Camera camera)
    {
        Vector3 seen = camera.ToViewport(toModel(world));
        return new Vector2(seen.X - 0.5f, seen.Y - 0.5f) * Owner.window.size;
    }

    private void choose(bool isFlatWanted)
    {
        mapViewIn2dActive = isFlatWanted;
        Owner.place.offerFloors(isFlatWanted);
        Owner.place.depthButton.OrNull()?.Get<Text>()?.Value = isFlatWanted ? wordsForDepth : wordsForFlat;
    }

    private Vector3 toModel(Vector3 world) => world with { Y = Owner.map!.toModel(Owner.place.currentBuildingIndex, world.Y) };

    private void placeFigure()
    {
        if (hasFigure)
        {
            player3dMesh!.SetActive(Owner.place.isPlayersBuilding);
            player3dMesh.Transform.SetPose(toModel(Owner.player!.Position), Owner.player.Rotation);
        }
    }

    private mapTileBuilder? findPart() => Owner.place.playersFloor?.mapTileBuilderList
        .Find(part => part is { mapPartEnabled: true, followsGround: false } && part.shape.contains(Owner.eye.playerPlace));

    private void paint(mapTileBuilder? part)
    {
        painted.OrNull()?.block.paint(Colour.White);
        painted = part;
        painted.OrNull()?.block.paint(colorOnCurrent3dMapPart);
    }
}
