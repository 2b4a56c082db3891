namespace Tarnwick.Game;

/// <summary>What a door's panel of light shows: its words and its colours.</summary>
public sealed class hologramLook : ComponentPart<hologramDoor>
{
    public string unlockedText = "";
    public string lockedText = "";

    /// <summary>While somebody stands before an unlocked door.</summary>
    public string openText = "";
    public Colour lockedColor;
    public List<Text> hologramText = [];

    /// <summary>All pictures below them fade and change colour together.</summary>
    public List<SceneObject> holograms = [];

    private const float SharePerSecond = 3f;

    private readonly List<Graphic> parts = [];
    private readonly List<Colour> colours = [];
    private Routine? fading;
    private Routine? colouring;
    private string regularStateText = "";

    /// <summary>It is going out or coming back.</summary>
    public bool hologramOccupied { get; private set; }

    public void setHologramText(string newState)
    {
        foreach (Text text in hologramText)
        {
            if (text.IsAlive())
            {
                text.Value = newState;
            }
        }
    }

    public void setHologramTransparencyAtOnce(bool state)
    {
        // Below 0, so that it stays out when the door closes: only a door that the panel opened brings it back.
        foreach (Graphic part in parts)
        {
            setAlpha(part, state ? -1f : 1f);
        }

        foreach (Text text in hologramText)
        {
            setAlpha(text, state ? 0f : 1f);
        }
    }

    internal void begin(bool isLocked)
    {
        List<Graphic> found = [];
        foreach (SceneObject hologram in holograms)
        {
            if (hologram.IsAlive())
            {
                found.Clear();
                hologram.GetInChildren(found, includeInactive: true);
                parts.AddRange(found.Where(static part => part is RawImage or Image));
            }
        }

        colours.AddRange(parts.Select(static part => part.Colour));
        regularStateText = isLocked ? lockedText : unlockedText;
        setHologramText(regularStateText);
        if (isLocked)
        {
            foreach (Graphic part in parts)
            {
                part.Colour = lockedColor;
            }
        }
    }

    internal void showInside(bool canOpen)
    {
        if (canOpen)
        {
            setHologramText(openText);
        }
    }

    internal void showRegular() => setHologramText(regularStateText);

    internal void setLocked(bool state)
    {
        regularStateText = state ? lockedText : unlockedText;
        setHologramText(regularStateText);
        colouring?.Stop();
        colouring = StartRoutine(changeColour(state));
    }

    internal void fade(bool fadesOut)
    {
        fading?.Stop();
        hologramOccupied = true;
        fading = StartRoutine(changeAlpha(fadesOut ? -1f : 1f));
    }

    private static void setAlpha(Graphic part, float alpha)
    {
        if (part.IsAlive())
        {
            part.Colour = part.Colour with { A = alpha };
        }
    }

    private IEnumerator<Wait> changeAlpha(float sign)
    {
        for (float progress = 0f; progress < 1f;)
        {
            // Out and back must add up to nothing, however long the frames are.
            float share = MathF.Min(Time.Delta * SharePerSecond, 1f - progress);
            progress += share;
            foreach (Graphic part in parts)
            {
                setAlpha(part, part.Colour.A + (sign * share));
            }

            foreach (Text text in hologramText)
            {
                setAlpha(text, Maths.Clamp01(text.Colour.A + (sign * share)));
            }

            yield return Wait.NextFrame;
        }

        hologramOccupied = false;
    }

    private IEnumerator<Wait> changeColour(bool toLocked)
    {
        for (float progress = 0f; progress < 1f;)
        {
            progress = MathF.Min(1f, progress + (Time.Delta * SharePerSecond));
            for (int i = 0; i < parts.Count; i++)
            {
                if (parts[i].IsAlive())
                {
                    parts[i].Colour = Maths.Lerp(parts[i].Colour, toLocked ? lockedColor : colours[i], progress);
                }
            }

            foreach (Text text in hologramText)
            {
                if (!hologramOccupied)
                {
                    setAlpha(text, Maths.Clamp01(text.Colour.A + progress));
                }
            }

            yield return Wait.NextFrame;
        }
    }
}
