namespace Tarnwick.Game;

/// <summary>A strip that shows what lies in which direction: what is straight ahead stands in its middle.</summary>
public sealed class mapCompass : ComponentPart<mapSystem>
{
    private const float LeastScale = 0.6f;
    private const float RoomAtEnd = 26f;
    private const float Beside = 1.2f;

    private readonly List<(Element element, float angle)> directions = [];
    private readonly List<compassIcon> icons = [];
    private bool isWanted = true;

    public bool showIntermediateDirections = true;
    [BeginsAnew("shows where he looks", Reach = AnewReach.All)] public Element? compassWindow;

    /// <summary>Holds the icons of things.</summary>
    public Element? compassElementsParent;

    /// <summary>The usual icon: its image takes the picture and colour of the kind.</summary>
    public SceneObject? compassIconTemplate;
    public Element? north;
    public Element? south;
    public Element? east;
    public Element? west;
    public Element? northEast;
    public Element? southEast;
    public Element? southWest;
    public Element? northWest;

    /// <summary>Copied for every fifteen degrees between the directions.</summary>
    public Element? compassTick;

    /// <summary>Canvas units of one degree.</summary>
    public float compassScale = 3f;

    /// <summary>Steps aside for others, such as a camera that looks elsewhere.</summary>
    public void enableOrDisableCompass(bool state)
    {
        isWanted = state;
        showWindow();
    }

    internal void begin()
    {
        showWindow();
        if (!Owner.compassEnabled)
        {
            return;
        }

        Element?[] marks = [north, northEast, east, southEast, south, southWest, west, northWest];
        for (int i = 0; i < marks.Length; i++)
        {
            if (marks[i].OrNull() is { } mark)
            {
                mark.Object.SetActive(false);
                if (showIntermediateDirections || i % 2 == 0)
                {
                    directions.Add((mark, i * 45f));
                }
            }
        }

        if (compassTick.IsAlive())
        {
            for (int angle = 0; angle < 360; angle += 15)
            {
                if (angle % 45 != 0)
                {
                    directions.Add((Scene.Copy(compassTick.Object, compassTick.Transform.Parent).Get<Element>()!, angle));
                }
            }

            compassTick.Object.SetActive(false);
        }
    }

    internal void follow(mark mark)
    {
        int index = icons.FindIndex(icon => icon.mark == mark);
        if (index >= 0 && icons[index].shown == mark.onMap)
        {
            return;
        }

        drop(index);
        if (!Owner.compassEnabled || !compassElementsParent.IsAlive() || mark.onMap is not { } wanted
            || mark.isOf(Owner.playerControllerManager))
        {
            return;
        }

        mapIconType? kind = Owner.mapCreatorManager.OrNull()?.mapIconTypes.FindLast(kind => kind.typeName == wanted.typeName);
        if (kind == null || !(wanted.setCustomCompassSettings ? wanted.useCompassIcon : kind.useCompassIcon))
        {
            return;
        }

        if (kind.make(wanted.compassIconPrefab ?? kind.compassIconPrefab, compassIconTemplate, compassElementsParent) is { } made)
        {
            made.Object.Name = mark.target.Name;
            icons.Add(new compassIcon(mark, wanted, made, wanted.setCustomCompassSettings ? wanted.verticalOffset : kind.verticalOffset));
        }
    }

    internal void forget(mark mark) => drop(icons.FindIndex(icon => icon.mark == mark));

    internal void turn()
    {
        showWindow();
        if (Owner.window.mapOpened || !compassWindow.IsAlive() || !compassWindow.Object.IsActive)
        {
            return;
        }

        Vector3 look = Owner.eye.look, up = Owner.eye.playerUp;
        float half = compassWindow.ActualSize.X * 0.5f;
        foreach ((Element element, float angle) in directions)
        {
            float x = compassRose.FindAngle(angle, look, up) * compassScale;
            bool isSeen = MathF.Abs(x) < half;
            element.Object.SetActive(isSeen);
            if (isSeen)
            {
                // Pale toward the ends, so that nothing appears all at once.
                element.Opacity = Maths.Clamp01((half - MathF.Abs(x)) / 30f);
                element.Offset = element.Offset with { X = x };
            }
        }

        Vector3 player = Owner.player!.Position;
        int left = 0, right = 0;
        foreach (compassIcon icon in icons)
        {
            Vector3 way = (icon.mark.target.OrNull() is { IsActive: true } ? icon.mark.place.Position - player : Vector3.Zero).OnPlane(up);

            // Whoever sits in the same car lies in no direction.
            bool isThere = way.LengthSquared() > Beside * Beside;
            icon.element.Object.SetActive(isThere);
            if (isThere)
            {
                float x = Maths.SignedAngleOnPlane(look, way, up) * compassScale;

                // What lies further round stands at the end of the strip, one beside the other.
                float room = half - (MathF.Abs(x) < half ? 0f : RoomAtEnd * (x < 0f ? left++ : right++));
                icon.element.Offset = new Vector2(borderPoint.OnStrip(x, room), icon.height);
            }
        }
    }

    /// <summary>On a small part of a shared screen nobody could read it.</summary>
    private void showWindow() => compassWindow.OrNull()?.Object.SetActive(
        Owner.compassEnabled && isWanted && Owner.pauseManager?.mainCanvas.OrNull() is not { Scale: < LeastScale });

    private void drop(int index)
    {
        if (index >= 0)
        {
            icons[index].element.OrNull()?.Object.Destroy();
            icons.RemoveAt(index);
        }
    }

    private sealed record compassIcon(mark mark, mapMark shown, Element element, float height);
}
