namespace Tarnwick.Game;

/// <summary>What is faded because it stands before somebody's eyes: things for him alone, boards for all players of the scene.</summary>
internal sealed class sightFades
{
    /// <summary>
    /// What is left to see of things, and of people who don't fill the picture: whoever strikes from there must not be a ghost.
    /// </summary>
    internal const float Thing = 0.15f;
    internal const float Vehicle = 0.3f;
    internal const float Somebody = 0.5f;

    /// <summary>Seconds.</summary>
    private const float FadeTime = 0.15f;

    /// <summary>Things at the edge of the line don't flicker.</summary>
    private const float Patience = 0.1f;

    private readonly List<fade> fades = [];
    private long lastFrame = -1;

    /// <summary>A renderer, or the element of a board in the world.</summary>
    /// <param name="least">So much of it is left to see.</param>
    /// <param name="viewer">In his picture.</param>
    /// <param name="opens">Only round whom it hides.</param>
    public void hide(Component thing, double now, float least, Camera viewer, bool opens = false)
    {
        for (int i = 0; i < fades.Count; i++)
        {
            if (fades[i].thing == thing)
            {
                fades[i] = fades[i].viewer != viewer && now < fades[i].lastInTheWay + Patience
                    ? fades[i] with { lastBeforeBoth = now, least = least }
                    : fades[i] with { lastInTheWay = now, least = least, viewer = viewer };
                return;
            }
        }

        fades.Add(new fade(thing, thing is Renderer ? 1f : opacityOf(thing), now, double.NegativeInfinity, least, viewer));
        if (thing is Renderer shown)
        {
            shown.OpensRoundSubject = opens;
        }
    }

    /// <summary>Once a frame, whoever asks first.</summary>
    /// <param name="time">Of the scene.</param>
    /// <param name="deltaTime">For what fades: also where nothing else moves, nobody's eye may be in a crown.</param>
    public void advance(SceneTime time, float deltaTime)
    {
        if (lastFrame == time.FrameCount)
        {
            return;
        }

        lastFrame = time.FrameCount;
        for (int i = fades.Count - 1; i >= 0; i--)
        {
            fade current = fades[i];
            if (!current.thing.IsAlive())
            {
                fades.RemoveAt(i);
                continue;
            }

            bool isBeforeBoth = time.Now < current.lastBeforeBoth + Patience;
            bool isInTheWay = isBeforeBoth || time.Now < current.lastInTheWay + Patience;
            float opacity = Maths.MoveTowards(opacityOf(current.thing), isInTheWay ? current.least : current.usual, deltaTime / FadeTime);
            setOpacity(current.thing, opacity, isBeforeBoth ? null : current.viewer);
            if (!isInTheWay && opacity == current.usual)
            {
                setOpacity(current.thing, opacity, null);
                fades.RemoveAt(i);
            }
        }
    }

    private static float opacityOf(Component thing) => thing is Renderer renderer ? renderer.OpacityInTheWay : ((Element)thing).Opacity;

    private static void setOpacity(Component thing, float opacity, Camera? viewer)
    {
        if (thing is Renderer renderer)
        {
            renderer.OpacityInTheWay = opacity;
            renderer.FadedFor = viewer;
        }
        else
        {
            ((Element)thing).Opacity = opacity;
        }
    }

    /// <param name="thing">What fades.</param>
    /// <param name="usual">How much of it one sees else.</param>
    /// <param name="lastInTheWay">When it last stood before the viewer.</param>
    /// <param name="lastBeforeBoth">When it last stood before a friend of his at the same time.</param>
    /// <param name="least">So much of it is left to see.</param>
    /// <param name="viewer">Whom it has been in the way of for longest.</param>
    private readonly record struct fade(
        Component thing, float usual, double lastInTheWay, double lastBeforeBoth, float least, Camera viewer);
}
