namespace Tarnwick.Game;

/// <summary>One marked thing on one player's map.</summary>
internal sealed class mapIcon
{
    private readonly float usualSize;
    private (int building, int floor) lastFloor;
    private Element? label;
    private Text? words;
    private string written = "";
    private Vector2 place = new(float.NaN);
    private float size;
    private float grown;
    private float turn;

    public mapIcon(mark mark, mapIconType kind, Element element)
    {
        this.mark = mark;
        this.kind = kind;
        this.element = element;
        shown = mark.onMap!;
        lastFloor = (shown.buildingIndex, shown.floorIndex);
        usualSize = size = grown = element.Size.X;
        element.Object.SetActive(false);
    }

    public mark mark { get; }

    public mapMark shown { get; }

    public mapIconType kind { get; }

    public Element element { get; }

    public bool isVisible => element.Object.IsActiveSelf;

    /// <summary>In the window, from its middle.</summary>
    public Vector2 position => place;

    /// <summary>With its name below it.</summary>
    public Rectangle area
    {
        get
        {
            Vector2 words = label.OrNull() is { Object.IsActive: true } written ? written.ActualSize : Vector2.Zero;
            float width = MathF.Max(size, words.X);
            return new Rectangle(place.X - (width * 0.5f), place.Y - (size * 0.5f) - words.Y, width, size + words.Y);
        }
    }

    public Vector3 worldPosition => mark.place.Position + shown.offset;

    /// <summary>Whether it has come to another floor since somebody asked last.</summary>
    public bool hasChangedFloor()
    {
        (int building, int floor) before = lastFloor;
        lastFloor = (shown.buildingIndex, shown.floorIndex);
        return lastFloor != before;
    }

    public void hide() => element.Object.SetActive(false);

    /// <param name="factor">Its size against the usual one.</param>
    /// <param name="growth">The part of the way to that size that it grows or shrinks now.</param>
    public void show(Vector2 wanted, float factor, float growth, mapEye eye)
    {
        grown = Maths.Lerp(grown, (usualSize + shown.extraIconSizeOnMap) * factor, isVisible ? growth : 1f);
        element.Object.SetActive();
        if (MathF.Round(grown) is var pixels && pixels != size)
        {
            size = pixels;
            element.Size = new Vector2(size);
        }

        if (Vector2.DistanceSquared(wanted, place) > 0.01f || float.IsNaN(place.X))
        {
            place = wanted;
            element.Offset = wanted;
        }

        if (shown.followCameraRotation)
        {
            turn = eye.turnOf(mark.place);
            element.Transform.LocalEulerAngles = new Vector3(0f, 0f, turn);
        }
    }

    /// <summary>Writes its name below, a word a line so that it is narrow, or takes that away.</summary>
    public void name(bool state, SceneObject? template)
    {
        if (label == null && state && template.IsAlive())
        {
            label = element.Scene.Copy(template, element.Transform).GetOrAdd<Element>();
            words = label.Get<Text>();
        }

        if (state && mark.name != written)
        {
            written = mark.name;
            words.OrNull()?.Value = written.Replace(' ', '\n');
        }

        label.OrNull()?.Object.SetActive(state);
        if (state && shown.followCameraRotation)
        {
            keepUpright();
        }
    }

    /// <summary>An arrow turns, and its name stays below it, to be read.</summary>
    private void keepUpright()
    {
        if (label.IsAlive())
        {
            Vector3 below = new(0f, size * -0.5f, 0f), turnedBack = Rotation.Euler(0f, 0f, -turn).Rotate(below);
            label.Transform.LocalEulerAngles = new Vector3(0f, 0f, -turn);
            label.Offset = new Vector2(turnedBack.X, turnedBack.Y) - new Vector2(below.X, below.Y);
        }
    }

    public void remove() => element.OrNull()?.Object.Destroy();
}
