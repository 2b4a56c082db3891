/*
 * Holds hair shapes as fields placed around a head in fixed coordinates; a caller such as Guard
 * fits them to its figure with build.Head. Short and Plain start from the shared Cap and end in
 * Cropped, which clears the face and everything under a plane that drops toward the back. Parted
 * crops first and joins its locks afterwards, since the cut would take the ones before the ears.
 * Beard is made on each call, because it grows from the skull of the given face.
 */
using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>What grows on heads, at natural size.</summary>
internal static class Hair
{
    /// <summary>
    /// Must stay above the properties that use it: static initialisers run in the order they are
    /// written, and Short, Plain and Parted would otherwise read null. Its top is at 1.700 + 0.098
    /// = 1.798, below the 1.848 of the crown in Hats, which leaves room under a hat.
    /// </summary>
    private static readonly Field Cap = Form.Egg(new(0, 1.700f, -0.016f), new(0.093f, 0.098f, 0.108f));

    /// <summary>Tousled, swept to one side.</summary>
    public static Field Short { get; } = Cropped(Form.Join(0.016f, Cap,
        Form.Rod(new(-0.046f, 1.758f, 0.066f), new(-0.060f, 1.776f, -0.040f), 0.026f, 0.019f),
        Form.Rod(new(-0.010f, 1.772f, 0.080f), new(-0.026f, 1.806f, -0.022f), 0.032f, 0.017f),
        Form.Rod(new(0.032f, 1.763f, 0.072f), new(0.022f, 1.796f, -0.038f), 0.028f, 0.016f),
        Form.Rod(new(0.063f, 1.742f, 0.046f), new(0.064f, 1.760f, -0.044f), 0.022f, 0.017f),
        Form.Rod(new(-0.040f, 1.750f, -0.070f), new(-0.058f, 1.690f, -0.128f), 0.034f, 0.010f),
        Form.Rod(new(0.002f, 1.760f, -0.080f), new(0.006f, 1.676f, -0.142f), 0.036f, 0.010f),
        Form.Rod(new(0.046f, 1.745f, -0.070f), new(0.064f, 1.672f, -0.122f), 0.032f, 0.009f),
        Form.Rod(new(-0.026f, 1.680f, -0.090f), new(-0.034f, 1.612f, -0.112f), 0.034f, 0.008f),
        Form.Rod(new(0.030f, 1.680f, -0.090f), new(0.026f, 1.604f, -0.112f), 0.034f, 0.008f)));

    /// <summary>What shows below a hat.</summary>
    public static Field Plain { get; } = Cropped(Cap);

    /// <summary>Parted, with locks before the ears.</summary>
    public static Field Parted { get; } = Form.Join(0.010f, Cropped(Cap),
        Form.Both(Form.Join(0.010f,
            Form.Rod(new(0.012f, 1.776f, 0.066f), new(0.072f, 1.716f, 0.056f), 0.022f, 0.018f),
            Form.Rod(new(0.078f, 1.715f, 0.040f), new(0.083f, 1.640f, 0.022f), 0.017f, 0.007f))));

    /// <summary>Tied up high, down to between the shoulders.</summary>
    public static Field Ponytail { get; } = Form.Join(0.014f,
        Form.Egg(new(0, 1.742f, -0.122f), new(0.030f, 0.030f, 0.030f)),
        Form.Rod(new(0, 1.738f, -0.150f), new(0.006f, 1.650f, -0.192f), 0.032f, 0.044f),
        Form.Rod(new(0.006f, 1.650f, -0.192f), new(0.002f, 1.560f, -0.186f), 0.044f, 0.032f),
        Form.Rod(new(0.002f, 1.560f, -0.186f), new(-0.014f, 1.492f, -0.206f), 0.030f, 0.004f));

    /// <summary>
    /// Only the knot, without hair on the scalp, as with Ponytail and Piled. Its back is at z
    /// -0.154 and the Cap's at -0.124, so it sinks into hair of that size and stands out by 0.030.
    /// </summary>
    public static Field Bun { get; } = Form.Egg(new(0, 1.775f, -0.108f), new(0.048f, 0.044f, 0.046f));

    /// <summary>Piled up.</summary>
    public static Field Piled { get; } = Form.Join(0.010f,
        Form.Egg(new(0, 1.792f, -0.034f), new(0.070f, 0.032f, 0.072f)), Form.Egg(new(0, 1.848f, -0.042f), new(0.064f, 0.054f, 0.064f)));

    /// <summary>Off the face, and the neck is free.</summary>
    private static Field Cropped(Field locks) => Form.Cut(locks, Form.Join(0.02f,
        Form.Block(new(0, 1.62f, 0.11f), new(0.2f, 0.108f, 0.105f), 0.03f),
        Form.Behind(new(0, 1.618f, 0), new(0, 1, -0.22f))), 0.010f);

    /// <param name="length">Below the chin.</param>
    public static Field Beard(Face face, float length) => Form.Cut(
        Form.Join(0.022f,
            Form.Common(Form.Grow(face.Skull, 0.010f), Form.Behind(new(0, 1.640f, 0.03f), new(0, 1, 0.55f)), 0.012f),
            Form.Egg(new(0, 1.575f - (length * 0.4f), 0.050f), new(0.052f, 0.030f + (length * 0.6f), 0.042f)),
            Form.Both(Form.Rod(new(0.010f, 1.6185f, 0.094f), new(0.036f, 1.606f, 0.080f), 0.0085f, 0.0070f))),
        Form.Behind(new(0, 0, -0.030f), Vector3.UnitZ), 0.01f);
}
