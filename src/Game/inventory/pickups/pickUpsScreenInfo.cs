namespace Tarnwick.Game;

/// <summary>
/// Tells on the player's screen what was picked up. New lines stand on the older ones; the oldest leaves first. They wait while a menu or a
/// thing before the eyes has their place.
/// </summary>
[ActsOnce]
public sealed class pickUpsScreenInfo : Component, IHudPart
{
    /// <summary>Longer texts get a wider line.</summary>
    private const int UsualLength = 12;
    private const float WidthPerLetter = 20f;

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

    /// <summary>Seconds until the oldest line leaves, counted from the last change.</summary>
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
    private float currentHeight;

    bool IHudPart.isOverlay => true;

    void IHudPart.showHudPart(bool state)
    {
        isCovered = !state;
        lines.OrNull()?.Object.Get<Element>()?.Opacity = state ? 1f : 0f;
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
        if (isCovered)
        {
            lastTexTime += Time.Delta;
        }
        else if (textList.Count > 0 && Time.Now > lastTexTime + durationTimerPerText)
        {
            removeOldest();
        }
    }

    private void add(string info, Texture? icon)
    {
        if (!pickUpScreenInfoEnabled || !originalText.IsAlive() || !originalTextRectTransform.IsAlive())
        {
            return;
        }

        Element text = copy(originalText);
        text.Size = originalTextRectTransform.Size + new Vector2(MathF.Max(0, info.Length - UsualLength) * WidthPerLetter, 0f);
        text.Object.GetInChildren<Text>()?.Value = info;
        if (textList.Count > 0 && (textList[^1].icon != null) != (icon != null))
        {
            currentHeight += (icon != null ? 0.5f : -0.5f) * verticalIconOffset;
        }

        float room = icon != null ? iconHeight + horizontalIconOffset : 0f;
        Vector2 aside = playerInput?.usingTouchControls == true ? leaveButtons(text) : Vector2.Zero;
        text.Offset = aside + new Vector2(horizontalOffset - (text.Size.X / 2f) - room, originalTextRectTransform.Offset.Y + currentHeight);
        textList.Add(new line(text, icon != null ? addIcon(icon, aside) : null));
        currentHeight += verticalDistance + (icon != null ? verticalIconOffset : 0f);
        lastTexTime = Time.Now;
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

    private sealed record line(Element text, Element? icon)
    {
        public void rise(float height)
        {
            text.Offset += new Vector2(0f, height);
            icon.OrNull()?.Offset += new Vector2(0f, height);
        }
    }
}
