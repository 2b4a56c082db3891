/*
 * Fades a door's panel of light in and out, blends its pictures between their own colours and the
 * locked colour, and swaps its words. First begin gathers the pictures and their colours. After
 * that fade and setLocked set targets, update moves light and lockedShare towards them frame by
 * frame, and paint writes both values out. Words change at once, without a fade.
 */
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
    /// <summary>
    /// The colour that the part at the same index had when begin ran, so both lists must keep the
    /// same length and order.
    /// </summary>
    private readonly List<Colour> colours = [];
    private string regularStateText = "";
    private bool isOut;
    private bool isLocked;

    /// <summary>How much of it is to be seen, and how far it has the colour of a locked door.</summary>
    private float light = 1f;
    private float lockedShare;

    /// <summary>The hologram is going out or coming back.</summary>
    public bool hologramOccupied => light != (isOut ? 0f : 1f);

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

    /// <summary>
    /// True means gone, false fully lit. Target and light are set together, so update has no fade
    /// left to do; a blend towards or from the locked colour carries on.
    /// </summary>
    public void setHologramTransparencyAtOnce(bool state)
    {
        isOut = state;
        light = state ? 0f : 1f;
        paint();
    }

    internal void begin(bool doorLocked)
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

        // Has to come before the first paint, while the parts still have their own colours.
        // Running begin twice would append to both lists again and break their pairing.
        colours.AddRange(parts.Select(static part => part.Colour));
        setLocked(doorLocked);
        // Since setLocked only sets the target, the share jumps to it here, and the door starts in
        // its right colour instead of blending into it.
        lockedShare = doorLocked ? 1f : 0f;
        paint();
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
        isLocked = state;
        regularStateText = state ? lockedText : unlockedText;
        setHologramText(regularStateText);
    }

    internal void fade(bool fadesOut) => isOut = fadesOut;

    internal void update()
    {
        float wantedLight = isOut ? 0f : 1f, wantedShare = isLocked ? 1f : 0f;
        if (light != wantedLight || lockedShare != wantedShare)
        {
            // A full change takes a third of a second: a frame of 0.02 s moves each value by 0.06.
            light = Maths.MoveTowards(light, wantedLight, Time.Delta * SharePerSecond);
            lockedShare = Maths.MoveTowards(lockedShare, wantedShare, Time.Delta * SharePerSecond);
            paint();
        }
    }

    private void paint()
    {
        for (int i = 0; i < parts.Count; i++)
        {
            if (parts[i].IsAlive())
            {
                // Blends from the stored colour, not the current one, so repeated paints don't add
                // up. An unlocked picture with alpha 0.8 at light 0.5 gets 0.4.
                Colour colour = Maths.Lerp(colours[i], lockedColor, lockedShare);
                parts[i].Colour = colour with { A = colour.A * light };
            }
        }

        foreach (Text text in hologramText)
        {
            if (text.IsAlive())
            {
                text.Colour = text.Colour with { A = light };
            }
        }
    }
}
