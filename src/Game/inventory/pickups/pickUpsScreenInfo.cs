using System.Globalization;

namespace Tarnwick.Game;

/// <summary>
/// Tells on the player's screen what was picked up. New lines stand on the older ones; the oldest leaves first. They wait while a menu or a
/// thing before the eyes has their place.
/// </summary>
[ActsOnce]
public sealed class pickUpsScreenInfo : Component, IHudPart
{
    /// <summary>Letters. Longer texts get a wider line.</summary>
    private const int UsualLength = 12;
    private const float WidthPerLetter = 20f;

    /// <summary>So many and one more are read at leisure.</summary>
    private const int UnhurriedLines = 2;

    /// <summary>From the left border of the screen to the end of a usual line.</summary>
    private const float RoomForLine = 268f;

    public bool pickUpScreenInfoEnabled;

    /// <summary>Lines are copies of it.</summary>
    public SceneObject? originalText;
    public Element? originalTextRectTransform;

    /// <summary>What all lines stand in.</summary>
    [BeginsAnew("words about what was just taken fade", Reach = AnewReach.All)]
    public Transform? lines =>
        originalText.OrNull()?.Transform.Parent;

    /// <summary>Seconds until the oldest line leaves, counted from the last change. Many lines leave faster.</summary>
    public float durationTimerPerText;
    public float verticalDistance;
    public float horizontalOffset;
    public bool useIconsEnabled;

    /// <summary>Icons are copies of it.</summary>
    public SceneObject? originalIcon;

    /// <summary>Room for the icon, left of its line.</summary>
    public float iconHeight;
    public float verticalIconOffset;
    public float horizontalIconOffset;

    /// <summary>How far the lines stand from their usual place while touch buttons cover that.</summary>
    public Vector2 besideTouchButtons;
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }

    private readonly List<line> textList = [];
    private double lastTexTime;
    private bool isCovered;

    /// <summary>Of whoever aims: they stand beside the cross.</summary>
    private bool isInTheWay;
    private float currentHeight;

    bool IHudPart.isOverlay => true;

    void IHudPart.showHudPart(bool state)
    {
        isCovered = !state;
        show();
    }

    public void recieveInfo(string info) => add(info, null);

    public void recieveInfo(string info, Texture icon) => add(info, useIconsEnabled ? icon : null);

    protected override void OnCreate()
    {
        originalTextRectTransform = originalTextRectTransform.OrNull() ?? originalText.OrNull()?.Get<Element>();
        originalText.OrNull()?.SetActive(false);
        originalIcon.OrNull()?.SetActive(false);
    }

    protected override void OnFrame()
    {
        if (textList.Count > 0 && isInTheWay != (playerInput?.playerControllerManager?.weaponsManager?.isAimingWeapons() == true))
        {
            isInTheWay = !isInTheWay;
            show();
        }

        if (isCovered)
        {
            lastTexTime += Time.Delta;
        }
        else if (textList.Count > 0 && Time.Now > lastTexTime + (durationTimerPerText / Math.Max(1, textList.Count - UnhurriedLines)))
        {
            removeOldest();
        }
    }

    private void show() => lines.OrNull()?.Object.Get<Element>()?.Opacity = isCovered || isInTheWay ? 0f : 1f;

    private void add(string info, Texture? icon)
    {
        if (!pickUpScreenInfoEnabled || !originalText.IsAlive() || !originalTextRectTransform.IsAlive())
        {
            return;
        }

        if (textList.Find(known => known.isAbout(info, icon)) is { } same)
        {
            same.add(info);
            write(same.text, same.words);
            lastTexTime = Time.Now;
            return;
        }

        Element text = copy(originalText);
        if (textList.Count > 0 && (textList[^1].icon != null) != (icon != null))
        {
            currentHeight += (icon != null ? 0.5f : -0.5f) * verticalIconOffset;
        }

        float room = (originalTextRectTransform.Size.X / 2f) + (icon != null ? iconHeight + horizontalIconOffset : 0f);
        Vector2 aside = playerInput?.usingTouchControls == true ? leaveButtons(text) : Vector2.Zero;
        text.Offset = aside + new Vector2(horizontalOffset - room, originalTextRectTransform.Offset.Y + currentHeight);
        textList.Add(new line(text, icon != null ? addIcon(icon, aside) : null, icon, info));
        write(text, info);
        currentHeight += verticalDistance + (icon != null ? verticalIconOffset : 0f);
        lastTexTime = Time.Now;
    }

    /// <summary>The line ends where it did.</summary>
    private void write(Element text, string words)
    {
        float added = originalTextRectTransform!.Size.X + (MathF.Max(0, words.Length - UsualLength) * WidthPerLetter) - text.Size.X;
        text.Size += new Vector2(added, 0f);
        text.Offset -= new Vector2(added / 2f, 0f);
        text.Object.GetInChildren<Text>()?.Value = words;
    }

    /// <summary>As far as the screen is wide: who shares it has half.</summary>
    private Vector2 leaveButtons(Element text)
    {
        float width = text.Canvas?.Size.X ?? float.PositiveInfinity;
        return besideTouchButtons with { X = MathF.Max(besideTouchButtons.X, RoomForLine - width) };
    }

    private Element? addIcon(Texture icon, Vector2 aside)
    {
        if (!originalIcon.IsAlive())
        {
            return null;
        }

        Element shown = copy(originalIcon);
        shown.Offset += aside + new Vector2(horizontalIconOffset, currentHeight);
        shown.Object.Get<RawImage>()?.Texture = icon;
        return shown;
    }

    private Element copy(SceneObject template)
    {
        SceneObject made = Scene.Copy(template, template.Transform.Parent);
        made.SetActive();
        return made.GetOrAdd<Element>();
    }

    private void removeOldest()
    {
        // Each line takes the height of the one before it.
        for (int i = textList.Count - 1; i > 0; i--)
        {
            textList[i].rise(textList[i - 1].text.Offset.Y - textList[i].text.Offset.Y);
        }

        float step = textList.Count > 1 ? verticalDistance + (textList[0].icon != null ? verticalIconOffset : 0f) : currentHeight;
        currentHeight -= step;
        textList[0].text.Object.Destroy();
        textList[0].icon.OrNull()?.Object.Destroy();
        textList.RemoveAt(0);
        lastTexTime = Time.Now;
    }

    private sealed class line
    {
        /// <summary>Stands before the number of things: "Bolts x 3".</summary>
        private const string Times = " x ";

        /// <summary>"Bolts taken" of "Bolts x 3 taken", and after how many letters the number stands.</summary>
        private readonly string thing;
        private readonly Texture? picture;
        private int number;
        private int place;

        public line(Element text, Element? icon, Texture? picture, string info)
        {
            (this.text, this.icon, this.picture) = (text, icon, picture);
            (thing, number, place) = read(info);
        }

        public Element text { get; }

        public Element? icon { get; }

        public string words => number == 1 ? thing : thing.Insert(place, $"{Times}{number}");

        /// <summary>More of the same gets no line of its own.</summary>
        public bool isAbout(string info, Texture? itsPicture) => picture == itsPicture && thing == read(info).Thing;

        public void add(string info)
        {
            (_, int more, int itsPlace) = read(info);
            (number, place) = (number + more, Math.Min(place, itsPlace));
        }

        public void rise(float height)
        {
            text.Offset += new Vector2(0f, height);
            icon.OrNull()?.Offset += new Vector2(0f, height);
        }

        private static (string Thing, int Number, int Place) read(string info)
        {
            int place = info.LastIndexOf(Times, StringComparison.Ordinal), start = place + Times.Length, end = start;
            while (place > 0 && end < info.Length && char.IsAsciiDigit(info[end]))
            {
                end++;
            }

            return int.TryParse(info.AsSpan(start, end - start), NumberStyles.None, CultureInfo.InvariantCulture, out int number)
                ? (info.Remove(place, end - place), number, place) : (info, 1, info.Length);
        }
    }
}
