namespace Tarnwick.Game;

/// <summary>Ways that end softly and take equally long at any frame rate.</summary>
internal static class pace
{
    /// <summary>Speeds of the camera rig are told for physics steps of this length.</summary>
    public const float UsualStep = 0.02f;

    /// <summary>The frame length for which the speeds of looking up and down were made.</summary>
    public const float UsualFrame = 1f / 60f;

    /// <summary>A notch of the mouse wheel does as much as a key that is held so long.</summary>
    public const float SecondsOfANotch = 0.1f;

    /// <summary>The part of a way that is made in this time, when each physics step makes the given part of what is left.</summary>
    public static float share(float partInStep, float deltaTime) => 1f - MathF.Pow(1f - Maths.Clamp01(partInStep), deltaTime / UsualStep);

    /// <summary>The same for a way that is made at this rate a second.</summary>
    public static float glide(float rate, float deltaTime) => 1f - MathF.Exp(-rate * deltaTime);

    /// <summary>
    /// When a shot happened that was due within this frame. Counted from the frame's end, each pause would last longer at few frames a
    /// second, and a weapon fire fewer shots.
    /// </summary>
    /// <param name="last">What this said of the shot before.</param>
    public static double momentOfShot(double last, float secondsBetween, SceneTime time)
    {
        // A shot that was due exactly with the last frame was refused there.
        const double Hair = 0.001;
        double due = last + secondsBetween;
        return secondsBetween > time.Delta && due > time.Now - time.Delta - Hair && due < time.Now ? due : time.Now;
    }
}
