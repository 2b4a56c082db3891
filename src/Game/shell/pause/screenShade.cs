namespace Tarnwick.Game;

/// <summary>The dark sheet over the game: gone after a moment at the start, half there in a pause.</summary>
public sealed class screenShade : ComponentPart<menuPause>
{
    public bool fadeScreenActive = true;
    public float fadeScreenSpeed = 2f;
    public Image? blackBottomImage;
    public Colour alpha;

    /// <summary>He has to see at once where he is.</summary>
    internal void lift()
    {
        fadeScreenActive = false;
        paint(0f);
    }

    /// <summary>He is suddenly elsewhere, and shall see that it wasn't his way.</summary>
    internal void close()
    {
        paint(1f);
        fadeScreenActive = true;
    }

    internal void fade()
    {
        if (fadeScreenActive)
        {
            paint(fadeScreenSpeed > 0f ? alpha.A - (Scene.Interface.FrameSeconds / fadeScreenSpeed) : 0f);
            fadeScreenActive = alpha.A > 0f;
        }
    }

    /// <summary>Covers the game with the level's colour; 0 shows it clearly.</summary>
    internal void paint(float strength)
    {
        alpha = alpha.WithAlpha(MathF.Max(strength, 0f));
        if (blackBottomImage.IsAlive())
        {
            blackBottomImage.Colour = alpha;
            blackBottomImage.Enabled = alpha.A > 0f;
        }
    }
}
