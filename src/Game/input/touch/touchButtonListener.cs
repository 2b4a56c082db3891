namespace Tarnwick.Game;

/// <summary>An on-screen button that can be read like a key.</summary>
public sealed class touchButtonListener : Component
{
    /// <summary>The shortest wait: what happened in a frame can be read until the next one is over.</summary>
    private const float EdgeSeconds = 0.001f;
    private const float SameColour = 1e-10f;

    public bool changeColorOnPress;
    public Colour releaseColor;
    public Colour pressColor;
    public float colorChangeSpeed;

    /// <summary>After a press the icon returns to the colour it had at the start.</summary>
    public bool useCurrentColorForRelease;

    /// <summary>Shows what the button does, where there is a picture "sign-" and its words. Else the words stand in its place.</summary>
    public Image? sign;

    /// <summary>What it says below its sign, as long as its player learns it.</summary>
    public Text? signWords;

    private gameOptions? options;
    private (string Words, bool IsKnown) shown = ("", false);
    private Image? buttonIcon;
    private string? ownWords;
    private Colour currentColorForRelease;
    private Routine? colorTransition;
    private bool isGlowing;
    private long frameOfTap = -1;

    public bool pressedDown { get; private set; }

    internal bool isTapped => Time.FrameCount == frameOfTap;

    /// <summary>The frame after that: what waits for the end of a press ends then.</summary>
    internal bool isTapOver => Time.FrameCount == frameOfTap + 1;

    public bool pressedUp { get; private set; }

    public bool pressed { get; private set; }

    private Colour colourAtRest => isGlowing ? pressColor : useCurrentColorForRelease ? currentColorForRelease : releaseColor;

    /// <summary>Of several the last that came: it holds the button, and presses it only where nobody did before.</summary>
    internal int fingerId { get; private set; }

    private readonly List<int> holding = [];

    /// <summary>What it says for now in place of its own words.</summary>
    internal string wordsForNow { get; set; } = "";

    public void changeColor(bool state)
    {
        StopRoutine(colorTransition);
        colorTransition = StartRoutine(changeColorCoroutine(state));
    }

    /// <summary>What it says to whoever has no words of his own for it.</summary>
    internal string words => wordsForNow.Length > 0 ? wordsForNow : ownWords ?? Get<Text>()?.Value ?? "";

    /// <summary>Says what it does now; its own words again if <paramref name="newWords"/> is empty.</summary>
    internal void say(string newWords)
    {
        if (Get<Text>() is { } label)
        {
            ownWords ??= label.Value;
            label.Value = newWords.Length > 0 ? newWords : words;
            options = options.OrNull() ?? Scene.Find<gameOptions>();
            (string, bool) wanted = (label.Value, options.OrNull()?.knowsSign(label.Value) == true);
            if (shown != wanted && sign.IsAlive() && signWords.IsAlive())
            {
                shown = wanted;
                showSign(label, sign, signWords);
            }
        }
    }

    /// <summary>The picture for these words: "Fly / land" has `sign-fly-land`.</summary>
    internal static string signOf(string words) => $"sign-{words.ToLowerInvariant().Replace(" / ", " ").Replace(' ', '-')}";

    private void showSign(Text label, Image picture, Text below)
    {
        picture.Picture = Texture.Find(Scene, signOf(shown.Words));
        label.Enabled = picture.Picture == null;
        picture.Object.SetActive(!label.Enabled);
        below.Object.SetActive(!label.Enabled && !shown.IsKnown);
        below.Value = shown.Words;
        if (picture.Get<Element>() is { } place && Get<Element>() is { } button)
        {
            place.Size = button.Size * (shown.IsKnown ? 0.54f : 0.42f);
            place.Offset = new Vector2(0f, shown.IsKnown ? 0f : button.Size.Y * 0.1f);
        }
    }

    /// <summary>
    /// What it switched on looks pressed after the finger left, until it is off again. While a page hides the button, it has no colour to
    /// change.
    /// </summary>
    internal void glow(bool state)
    {
        if (isGlowing != state && IsRunning)
        {
            isGlowing = state;
            if (changeColorOnPress && !pressed)
            {
                changeColor(state);
            }
        }
    }

    protected override void OnStart()
    {
        if (changeColorOnPress)
        {
            buttonIcon = Get<Image>();
            currentColorForRelease = buttonIcon.OrNull()?.Colour ?? releaseColor;
            if (isGlowing)
            {
                changeColor(true);
            }
        }
    }

    /// <summary>Somebody tapped what stands for it. That counts in the next frame.</summary>
    internal void tap() => frameOfTap = Time.FrameCount + 1;

    protected override void OnPointerDown(PointerEvent pointer)
    {
        if (Scene.Input.OnlySteers)
        {
            return;
        }

        holding.Add(pointer.FingerId);
        fingerId = pointer.FingerId;
        if (pressed)
        {
            return;
        }

        pressed = true;
        pressedDown = true;
        options.OrNull()?.learnSign(shown.Words);
        if (changeColorOnPress)
        {
            changeColor(true);
        }

        StartRoutine(disableDown());
    }

    protected override void OnPointerUp(PointerEvent pointer)
    {
        if (!holding.Remove(pointer.FingerId))
        {
            return;
        }

        if (holding.Count > 0 && IsRunning)
        {
            fingerId = holding[^1];
            return;
        }

        // A button that was hidden under the finger has nobody to tell, nor a moment later to forget it.
        pressedUp = IsRunning;
        pressed = false;
        if (changeColorOnPress)
        {
            changeColor(false);
        }

        StartRoutine(disableUp());
    }

    /// <summary>Nothing fades on a button that is off.</summary>
    protected override void OnDisable()
    {
        bool isAtRest = !pressed && !isGlowing && colorTransition is not { IsRunning: true };
        isGlowing = false;
        if (buttonIcon.IsAlive() && !isAtRest)
        {
            StopRoutine(colorTransition);
            buttonIcon.Colour = colourAtRest;
        }

        holding.Clear();
        pressedDown = false;
        pressedUp = false;
        pressed = false;
    }

    private IEnumerator<Wait> disableDown()
    {
        yield return Wait.Seconds(EdgeSeconds);
        pressedDown = false;
    }

    private IEnumerator<Wait> disableUp()
    {
        yield return Wait.Seconds(EdgeSeconds);
        pressedUp = false;
    }

    /// <summary>As quickly in slow motion.</summary>
    private IEnumerator<Wait> changeColorCoroutine(bool state)
    {
        Colour target = state ? pressColor : colourAtRest;
        while (buttonIcon.IsAlive() && (buttonIcon.Colour.Channels - target.Channels).LengthSquared() >= SameColour)
        {
            buttonIcon.Colour = Maths.Lerp(buttonIcon.Colour, target, Scene.Interface.FrameSeconds * colorChangeSpeed);
            yield return Wait.NextFrame;
        }
    }
}
