namespace Tarnwick.Game;

/// <summary>
/// Who stands where on one player's screen, so that no two writings meet. What has its place there carries an <see cref="ownPlace"/>; what
/// follows something in the world is a <see cref="placedSign"/> and steps off those, off more important signs, and off boards in the world.
/// Later ones make room for earlier ones.
/// </summary>
[Order(140)]
public sealed class screenPlaces : Component
{
    private const float Border = 6f;

    /// <summary>Round the middle, where the cross is.</summary>
    private const float AimRadius = 24f;

    /// <summary>Beside something a mark leads elsewhere; over or below it, it still shows which way to turn.</summary>
    private const float CostAside = 2f;

    /// <summary>Low in the picture lies what is near, and marks mostly lead far.</summary>
    private const float CostDown = 1.6f;

    /// <summary>Where more than so many signs stand, nobody could read each, and they may cover each other.</summary>
    private const int Crowd = 24;

    private readonly List<ownPlace> places = [];
    private readonly List<placedSign> signs = [];
    private readonly boardsInView boards = new();
    private readonly freeSpot spot = new();
    private long appearances;
    private long lookedIn = -1;

    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }

    internal static Rectangle areaOf(Element element)
    {
        if (element.Canvas is not { } canvas)
        {
            return default;
        }

        Vector3 pivot = (element.Transform.Position - canvas.Transform.Position) / canvas.Scale;
        Rectangle area = element.Area;
        return area with { X = pivot.X + area.X, Y = pivot.Y + area.Y };
    }

    internal void join(ownPlace place) => places.Add(place);

    internal void leave(ownPlace place) => places.Remove(place);

    internal void join(placedSign sign)
    {
        signs.RemoveAll(static one => !one.element.IsAlive());
        signs.Add(sign);
    }

    /// <summary>As near to the wanted place as possible.</summary>
    /// <param name="last">Where it stood in the last frame.</param>
    internal Vector2 find(placedSign sign, Vector2 wanted, in Rectangle size, Vector2 last)
    {
        Rectangle picture = pictureOf(sign.element);
        takeForSign(sign);
        if (sign.rank == placedSign.ranks.prompt)
        {
            return spot.find(wanted, size, picture, last) ?? freeSpot.keepInside(wanted, size, picture);
        }

        lookForBoards();
        foreach (Rectangle board in boards.areas)
        {
            spot.take(board);
        }

        if (spot.find(wanted, size, picture, last, CostAside, CostDown) is { } free)
        {
            return free;
        }

        takeForSign(sign);
        return spot.find(wanted, size, picture, last, CostAside, CostDown) ?? freeSpot.keepInside(wanted, size, picture);
    }

    protected override void OnAfterFrame()
    {
        foreach (ownPlace place in places)
        {
            place.watch(ref appearances);
        }

        foreach (ownPlace place in places)
        {
            if (place is { isBrief: true, since: > 0 } && place.Get<Element>() is { } element)
            {
                makeRoom(place, element);
            }
        }
    }

    /// <summary>It stands at its home, or as near to it as whatever was there before lets it.</summary>
    private void makeRoom(ownPlace place, Element element)
    {
        spot.begin();
        foreach (ownPlace other in places)
        {
            if (other != place && other.since > 0 && (!other.isBrief || other.since < place.since))
            {
                spot.take(other.area);
            }
        }

        Vector2 shift = element.Shift;
        Rectangle area = areaOf(element), home = area with { X = area.X - shift.X, Y = area.Y - shift.Y };
        element.Shift = spot.find(Vector2.Zero, home, pictureOf(element), shift, CostAside) ?? Vector2.Zero;
    }

    /// <summary>Once a frame, and only where something might cover them.</summary>
    private void lookForBoards()
    {
        if (lookedIn != Scene.Time.FrameCount && playerCameraManager?.mainCamera.OrNull() is { } camera && Get<Canvas>() is { } canvas)
        {
            lookedIn = Scene.Time.FrameCount;
            boards.look(Scene, camera, canvas.Size);
        }
    }

    private void takeForSign(placedSign sign)
    {
        spot.begin();
        foreach (ownPlace place in places)
        {
            if (place.since > 0)
            {
                spot.take(place.area);
            }
        }

        bool isLater = signs.Count <= Crowd;
        foreach (placedSign other in signs)
        {
            isLater &= other != sign;
            if (other != sign && (other.rank < sign.rank || (other.rank == sign.rank && isLater)) && other.isStanding())
            {
                spot.take(other.area);
            }
        }

        if (sign.rank != placedSign.ranks.prompt && playerControllerManager?.isPlayerAiming() == true)
        {
            spot.take(placedSign.around(new Vector2(AimRadius * 2f)));
        }
    }

    private static Rectangle pictureOf(Element element) =>
        placedSign.around(element.Canvas is { } canvas ? canvas.Size - new Vector2(Border * 2f) : Vector2.Zero);
}
