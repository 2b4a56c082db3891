/*
 * Draws signs from strokes: chains of points with a width, in a unit square whose y grows upwards.
 * Forms ties each name to its strokes, which come from literal points or from Arc, Ray and
 * Mirrored. All makes a painter of each form: opaque white where at least one stroke covers the
 * place, alpha 0 elsewhere, so strokes add up and their order does not matter. Arc samples 25
 * points, so curves too are straight pieces when Covers tests them. Static fields are set in the
 * order they are written, so shared forms must stand above Forms.
 */
using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Pictures;

/// <summary>What touch buttons show: white lines with round ends. Each is named after the words that it stands for.</summary>
internal static class Signs
{
    /// <summary>
    /// Half of a width, as Stroke expects: the line is 0.096 of the picture wide and reaches 0.048
    /// beyond its end points.
    /// </summary>
    private const float Line = 0.048f;
    private const float Thick = 0.085f;

    /// <summary>
    /// Barrel, grip and a thin guard, with the muzzle to the right. "holster" takes the same
    /// strokes and adds a diagonal across them.
    /// </summary>
    private static readonly Stroke[] Pistol = [new(Thick, 0.2f, 0.66f, 0.84f, 0.66f), new(Thick, 0.3f, 0.6f, 0.22f, 0.28f),
        new(0.035f, 0.36f, 0.42f, 0.5f, 0.42f, 0.54f, 0.56f)];

    /// <summary>
    /// The body ends on the point it began with, because a Stroke does not close itself.
    /// </summary>
    private static readonly Stroke[] Camera = [new(Line, 0.1f, 0.22f, 0.9f, 0.22f, 0.9f, 0.7f, 0.68f, 0.7f, 0.6f, 0.82f, 0.4f, 0.82f,
        0.32f, 0.7f, 0.1f, 0.7f, 0.1f, 0.22f), Arc(Line, 0.5f, 0.46f, 0.14f, 0f, 360f)];

    /// <summary>
    /// Flies to the upper right, with three lines trailing behind. "left" uses a mirrored copy, so
    /// a change here shows in three signs.
    /// </summary>
    private static readonly Stroke[] Projectile = [new(0.13f, 0.5f, 0.5f, 0.7f, 0.7f), new(Line, 0.12f, 0.36f, 0.26f, 0.5f),
        new(Line, 0.36f, 0.12f, 0.5f, 0.26f), new(Line, 0.14f, 0.14f, 0.3f, 0.3f)];

    /// <summary>
    /// The lens has its middle at (0.42, 0.58). The plus of "zoom" and the minus of "wider" are
    /// centred there by hand and must move with it.
    /// </summary>
    private static readonly Stroke[] Glass = [Arc(Line, 0.42f, 0.58f, 0.28f, 0f, 360f), new(Thick, 0.66f, 0.34f, 0.86f, 0.14f)];

    /// <summary>
    /// The arc leaves a gap of 70 degrees and ends at 350, near (0.83, 0.44), where the middle
    /// point of the bent stroke sits.
    /// </summary>
    private static readonly Stroke[] Round = [Arc(Line, 0.5f, 0.5f, 0.34f, 60f, 350f), new(Line, 0.72f, 0.52f, 0.86f, 0.42f, 0.95f, 0.58f)];

    /// <summary>
    /// An arrow down to the ground. The arc's centre lies below the picture, so only a flat hill
    /// shows: its top is at -0.3 + 0.5 = 0.2, its ends near 0.08.
    /// </summary>
    private static readonly Stroke[] Weight = [new(Line, 0.5f, 0.9f, 0.5f, 0.36f), new(Line, 0.3f, 0.54f, 0.5f, 0.34f, 0.7f, 0.54f),
        Arc(Line, 0.5f, -0.3f, 0.5f, 50f, 130f)];

    /// <summary>
    /// Half a circle over the top from right to left, ending at (0.18, 0.4), just above the tip of
    /// the head.
    /// </summary>
    private static readonly Stroke[] TurnLeft = [Arc(Line, 0.5f, 0.4f, 0.32f, 0f, 180f), new(Line, 0.04f, 0.54f, 0.18f, 0.36f, 0.34f, 0.52f)];

    /// <summary>
    /// Derived, so that both turns keep matching. It reads TurnLeft while the class is set up and
    /// would fail on null if it stood above it.
    /// </summary>
    private static readonly Stroke[] TurnRight = [.. TurnLeft.Select(static stroke => stroke.Mirrored())];

    /// <summary>
    /// A frame open to the right, and an arrow that leaves through the opening.
    /// </summary>
    private static readonly Stroke[] WayOut = [new(Line, 0.54f, 0.9f, 0.14f, 0.9f, 0.14f, 0.1f, 0.54f, 0.1f),
        new(Line, 0.38f, 0.5f, 0.9f, 0.5f), new(Line, 0.7f, 0.7f, 0.9f, 0.5f, 0.7f, 0.3f)];

    /// <summary>
    /// Names lack the "sign-" that All puts before them, and must differ from each other because
    /// they end up in file names. Arc runs straight from its first angle to its second, so the
    /// order and size of the angles choose the way round: 125 to 415 in "engine" goes through the
    /// bottom and leaves the top open, while 125 to 55 would go over the top. The quarter added in
    /// "wheel" turns the spokes to 30, 150 and 270 degrees.
    /// </summary>
    private static readonly (string Name, Stroke[] Strokes)[] Forms =
    [
        ("fire", Projectile),
        ("shoot", Projectile),
        ("left", [.. Projectile.Select(static stroke => stroke.Mirrored())]),
        ("aim", [Arc(Line, 0.5f, 0.5f, 0.32f, 0f, 360f), new(Line, 0.5f, 0.94f, 0.5f, 0.66f), new(Line, 0.5f, 0.06f, 0.5f, 0.34f),
            new(Line, 0.06f, 0.5f, 0.34f, 0.5f), new(Line, 0.94f, 0.5f, 0.66f, 0.5f)]),
        ("target", [new(Line, 0.1f, 0.32f, 0.1f, 0.1f, 0.32f, 0.1f), new(Line, 0.68f, 0.1f, 0.9f, 0.1f, 0.9f, 0.32f),
            new(Line, 0.9f, 0.68f, 0.9f, 0.9f, 0.68f, 0.9f), new(Line, 0.32f, 0.9f, 0.1f, 0.9f, 0.1f, 0.68f), new(0.13f, 0.5f, 0.5f)]),
        ("punch", [new(0.1f, 0.26f, 0.66f), new(0.1f, 0.43f, 0.7f), new(0.1f, 0.6f, 0.7f), new(0.1f, 0.76f, 0.66f),
            new(0.15f, 0.34f, 0.38f, 0.66f, 0.38f), new(0.07f, 0.2f, 0.5f, 0.5f, 0.54f)]),
        ("strike", [new(0.115f, 0.26f, 0.86f, 0.28f, 0.3f), new(0.115f, 0.28f, 0.25f, 0.62f, 0.23f), new(Line, 0.86f, 0.46f, 0.95f, 0.56f),
            new(Line, 0.88f, 0.26f, 0.97f, 0.26f), new(Line, 0.7f, 0.54f, 0.74f, 0.68f)]),
        ("jump", [new(Line, 0.5f, 0.36f, 0.5f, 0.9f), new(Line, 0.26f, 0.66f, 0.5f, 0.9f, 0.74f, 0.66f), new(Line, 0.2f, 0.14f, 0.8f, 0.14f)]),
        ("crouch", [new(Line, 0.5f, 0.9f, 0.5f, 0.36f), new(Line, 0.26f, 0.6f, 0.5f, 0.36f, 0.74f, 0.6f), new(Line, 0.2f, 0.14f, 0.8f, 0.14f)]),
        ("up", [new(Thick, 0.5f, 0.14f, 0.5f, 0.84f), new(Thick, 0.24f, 0.58f, 0.5f, 0.84f, 0.76f, 0.58f)]),
        ("down", [new(Thick, 0.5f, 0.86f, 0.5f, 0.16f), new(Thick, 0.24f, 0.42f, 0.5f, 0.16f, 0.76f, 0.42f)]),
        ("run", [new(0.1f, 0.62f, 0.86f), new(0.075f, 0.54f, 0.68f, 0.46f, 0.46f), new(0.055f, 0.46f, 0.44f, 0.64f, 0.3f, 0.56f, 0.08f),
            new(0.055f, 0.46f, 0.44f, 0.36f, 0.24f, 0.12f, 0.24f), new(0.05f, 0.54f, 0.68f, 0.72f, 0.54f, 0.88f, 0.62f),
            new(0.05f, 0.54f, 0.68f, 0.34f, 0.66f, 0.24f, 0.5f)]),
        ("boost", [new(Thick, 0.2f, 0.2f, 0.46f, 0.5f, 0.2f, 0.8f), new(Thick, 0.52f, 0.2f, 0.78f, 0.5f, 0.52f, 0.8f)]),
        ("reload", Round),
        ("turn", Round),
        ("turn-left", TurnLeft),
        ("turn-right", TurnRight),
        ("roll-left", TurnLeft),
        ("roll-right", TurnRight),
        ("use", [new(0.09f, 0.5f, 0.1f, 0.5f, 0.6f), Arc(Line, 0.5f, 0.6f, 0.24f, -20f, 200f), Arc(Line, 0.5f, 0.6f, 0.36f, 20f, 160f)]),
        ("weapon", [new(Line, 0.1f, 0.66f, 0.86f, 0.66f), new(Line, 0.68f, 0.84f, 0.88f, 0.66f), new(Line, 0.9f, 0.34f, 0.14f, 0.34f),
            new(Line, 0.32f, 0.16f, 0.12f, 0.34f)]),
        ("next", [new(Thick, 0.28f, 0.2f, 0.56f, 0.5f, 0.28f, 0.8f), new(Thick, 0.78f, 0.2f, 0.78f, 0.8f)]),
        ("draw", Pistol),
        ("holster", [.. Pistol, new(0.035f, 0.08f, 0.08f, 0.94f, 0.94f)]),
        ("drop", [new(0.13f, 0.5f, 0.78f), new(Line, 0.5f, 0.54f, 0.5f, 0.24f), new(Line, 0.32f, 0.4f, 0.5f, 0.22f, 0.68f, 0.4f),
            new(Line, 0.2f, 0.08f, 0.8f, 0.08f)]),
        ("edit-weapon", [new(Thick, 0.16f, 0.16f, 0.56f, 0.56f), Arc(Thick, 0.68f, 0.68f, 0.18f, 90f, 360f)]),
        ("gadget", [Arc(Thick, 0.5f, 0.5f, 0.23f, 0f, 360f), .. Enumerable.Range(0, 8).Select(static tooth => Ray(tooth / 8f, 0.3f, 0.42f))]),
        ("fall", Weight),
        ("gravity", Weight),
        ("upright", [new(0.1f, 0.5f, 0.86f), new(0.075f, 0.5f, 0.68f, 0.5f, 0.46f), new(0.05f, 0.4f, 0.14f, 0.5f, 0.46f, 0.6f, 0.14f),
            new(0.05f, 0.26f, 0.5f, 0.5f, 0.68f, 0.74f, 0.5f), new(0.035f, 0.16f, 0.05f, 0.84f, 0.05f)]),
        ("grab", [new(0.055f, 0.32f, 0.4f, 0.27f, 0.74f), new(0.055f, 0.44f, 0.44f, 0.43f, 0.88f), new(0.055f, 0.57f, 0.44f, 0.6f, 0.86f),
            new(0.055f, 0.69f, 0.4f, 0.77f, 0.7f), new(0.06f, 0.34f, 0.24f, 0.12f, 0.46f), new(0.15f, 0.46f, 0.3f, 0.58f, 0.3f)]),
        ("throw", [new(0.12f, 0.8f, 0.3f), Arc(Line, 0.46f, 0.24f, 0.4f, 60f, 180f)]),
        ("throw-back", [new(Line, 0.16f, 0.24f, 0.6f, 0.24f), Arc(Line, 0.6f, 0.46f, 0.22f, -90f, 90f), new(Line, 0.6f, 0.68f, 0.16f, 0.68f),
            new(Line, 0.34f, 0.86f, 0.14f, 0.68f, 0.34f, 0.5f)]),
        ("powers", [new(0.065f, 0.62f, 0.92f, 0.3f, 0.5f, 0.68f, 0.5f, 0.38f, 0.08f)]),
        ("shield", [new(0.055f, 0.5f, 0.92f, 0.84f, 0.78f, 0.8f, 0.38f, 0.5f, 0.08f, 0.2f, 0.38f, 0.16f, 0.78f, 0.5f, 0.92f)]),
        ("control", [new(0.14f, 0.5f, 0.78f), new(Line, 0.5f, 0.7f, 0.5f, 0.3f), new(0.1f, 0.24f, 0.18f, 0.76f, 0.18f)]),
        ("tasks", [.. Enumerable.Range(0, 3).SelectMany(static row => (Stroke[])[new(0.065f, 0.16f, 0.22f + (row * 0.28f)),
            new(Line, 0.36f, 0.22f + (row * 0.28f), 0.88f, 0.22f + (row * 0.28f))])]),
        ("menu", [new(Line, 0.2f, 0.1f, 0.8f, 0.1f, 0.84f, 0.5f, 0.7f, 0.76f, 0.3f, 0.76f, 0.16f, 0.5f, 0.2f, 0.1f),
            Arc(Line, 0.5f, 0.78f, 0.13f, 0f, 180f), new(Line, 0.34f, 0.12f, 0.34f, 0.38f, 0.66f, 0.38f, 0.66f, 0.12f)]),
        ("view", [Arc(Line, 0.5f, 0.16f, 0.52f, 40f, 140f), Arc(Line, 0.5f, 0.84f, 0.52f, 220f, 320f), new(0.13f, 0.5f, 0.5f)]),
        ("scan", [Arc(Line, 0.5f, 0.3f, 0.12f, 20f, 160f), Arc(Line, 0.5f, 0.3f, 0.32f, 30f, 150f), Arc(Line, 0.5f, 0.3f, 0.52f, 38f, 142f),
            new(0.08f, 0.5f, 0.24f)]),
        ("slow", [new(Line, 0.24f, 0.9f, 0.76f, 0.9f, 0.5f, 0.5f, 0.24f, 0.1f, 0.76f, 0.1f, 0.5f, 0.5f, 0.24f, 0.9f), new(0.06f, 0.5f, 0.2f)]),
        ("teleport", [new(0.1f, 0.18f, 0.26f), Arc(Line, 0.48f, 0.3f, 0.34f, 40f, 150f), Arc(Line, 0.8f, 0.26f, 0.13f, 0f, 360f)]),
        ("pause", [new(0.09f, 0.34f, 0.22f, 0.34f, 0.78f), new(0.09f, 0.66f, 0.22f, 0.66f, 0.78f)]),
        ("leave", WayOut),
        ("get-out", WayOut),
        ("get-off", WayOut),
        ("fly-land", [new(Line, 0.3f, 0.3f, 0.3f, 0.9f), new(Line, 0.12f, 0.7f, 0.3f, 0.9f, 0.48f, 0.7f), new(Line, 0.7f, 0.9f, 0.7f, 0.3f),
            new(Line, 0.52f, 0.5f, 0.7f, 0.3f, 0.88f, 0.5f), new(Line, 0.14f, 0.1f, 0.86f, 0.1f)]),
        ("grip", [new(Line, 0.04f, 0.5f, 0.16f, 0.5f), new(Line, 0.84f, 0.5f, 0.96f, 0.5f),
            .. Enumerable.Range(0, 4).Select(static finger => new Stroke(0.058f, 0.29f + (finger * 0.14f), 0.32f, 0.29f + (finger * 0.14f), 0.7f))]),
        ("closer", [new(0.1f, 0.5f, 0.5f), new(Line, 0.1f, 0.8f, 0.3f, 0.5f, 0.1f, 0.2f), new(Line, 0.9f, 0.8f, 0.7f, 0.5f, 0.9f, 0.2f)]),
        ("away", [new(0.1f, 0.5f, 0.5f), new(Line, 0.28f, 0.8f, 0.08f, 0.5f, 0.28f, 0.2f), new(Line, 0.72f, 0.8f, 0.92f, 0.5f, 0.72f, 0.2f)]),
        ("panels", [new(Line, 0.1f, 0.2f, 0.9f, 0.2f, 0.9f, 0.8f, 0.1f, 0.8f, 0.1f, 0.2f), new(Line, 0.42f, 0.2f, 0.42f, 0.8f),
            new(Line, 0.42f, 0.5f, 0.9f, 0.5f)]),
        ("blow-up", [new(0.13f, 0.5f, 0.5f), .. Enumerable.Range(0, 8).Select(static ray => Ray(ray / 8f, 0.28f, 0.42f))]),
        ("read", [new(Line, 0.2f, 0.1f, 0.8f, 0.1f, 0.8f, 0.9f, 0.2f, 0.9f, 0.2f, 0.1f), new(0.035f, 0.36f, 0.7f, 0.64f, 0.7f),
            new(0.035f, 0.36f, 0.52f, 0.64f, 0.52f), new(0.035f, 0.36f, 0.34f, 0.52f, 0.34f)]),
        ("phone", [new(0.06f, 0.3f, 0.1f, 0.7f, 0.1f, 0.7f, 0.9f, 0.3f, 0.9f, 0.3f, 0.1f), new(0.05f, 0.5f, 0.24f)]),
        ("photo", Camera),
        ("photos", [new(Line, 0.08f, 0.1f, 0.74f, 0.1f, 0.74f, 0.66f, 0.08f, 0.66f, 0.08f, 0.1f), new(Line, 0.26f, 0.86f, 0.92f, 0.86f, 0.92f, 0.3f),
            new(Line, 0.16f, 0.2f, 0.36f, 0.44f, 0.5f, 0.28f, 0.64f, 0.4f)]),
        ("zoom", [.. Glass, new(0.035f, 0.28f, 0.58f, 0.56f, 0.58f), new(0.035f, 0.42f, 0.44f, 0.42f, 0.72f)]),
        ("wider", [.. Glass, new(0.035f, 0.28f, 0.58f, 0.56f, 0.58f)]),
        ("wheel", [Arc(Line, 0.5f, 0.5f, 0.4f, 0f, 360f), Arc(Line, 0.5f, 0.5f, 0.13f, 0f, 360f),
            .. Enumerable.Range(0, 3).Select(static spoke => Ray((spoke + 0.25f) / 3f, 0.16f, 0.38f))]),
        ("brake", [Arc(Line, 0.5f, 0.5f, 0.27f, 0f, 360f), new(Line, 0.5f, 0.62f, 0.5f, 0.5f), new(Line, 0.5f, 0.36f),
            Arc(Line, 0.5f, 0.5f, 0.42f, 140f, 220f), Arc(Line, 0.5f, 0.5f, 0.42f, -40f, 40f)]),
        ("horn", [new(0.08f, 0.14f, 0.5f, 0.28f, 0.5f, 0.5f, 0.76f, 0.5f, 0.24f, 0.28f, 0.5f), Arc(Line, 0.5f, 0.5f, 0.22f, -45f, 45f),
            Arc(Line, 0.5f, 0.5f, 0.4f, -45f, 45f)]),
        ("engine", [Arc(0.06f, 0.5f, 0.46f, 0.34f, 125f, 415f), new(0.06f, 0.5f, 0.92f, 0.5f, 0.52f)]),
        ("eject", [new(0.07f, 0.22f, 0.44f, 0.5f, 0.82f, 0.78f, 0.44f, 0.22f, 0.44f), new(0.07f, 0.2f, 0.18f, 0.8f, 0.18f)]),
        ("help", [Arc(0.06f, 0.5f, 0.68f, 0.2f, -60f, 170f), new(0.06f, 0.6f, 0.51f, 0.5f, 0.42f, 0.5f, 0.32f), new(0.07f, 0.5f, 0.12f)]),
    ];

    /// <summary>
    /// Nothing is painted here: each painter keeps its form and tests the strokes anew for every
    /// place it is asked about. A place is either covered or not, so a painter itself gives no
    /// half-transparent edge.
    /// </summary>
    public static IEnumerable<(string Name, Func<float, float, Colour> Paint)> All => Forms.Select(
        form => ($"sign-{form.Name}", (Func<float, float, Colour>)((x, y) => Colour.White.WithAlpha(
            Array.Exists(form.Strokes, stroke => stroke.Covers(new Vector2(x, y))) ? 1f : 0f))));

    /// <param name="from">In degrees, from the right one counter-clockwise.</param>
    private static Stroke Arc(float half, float x, float y, float radius, float from, float to) => new(half, [.. Enumerable.Range(0, 25)
        .Select(i => Maths.Lerp(from, to, i / 24f) * Maths.DegreesToRadians)
        .SelectMany(angle => (float[])[x + (MathF.Cos(angle) * radius), y + (MathF.Sin(angle) * radius)])]);

    /// <summary>From the middle outwards.</summary>
    private static Stroke Ray(float round, float from, float to)
    {
        (float sin, float cos) = MathF.SinCos(round * MathF.Tau);
        // A round of 0.25 is a quarter turn, straight up: with 0.3 and 0.42 the line goes from
        // (0.5, 0.8) to (0.5, 0.92). Its round end adds 0.048, which still stays within the
        // picture.
        return new Stroke(Line, 0.5f + (cos * from), 0.5f + (sin * from), 0.5f + (cos * to), 0.5f + (sin * to));
    }

    /// <summary>A line through points with round ends; a single one is a dot.</summary>
    /// <param name="half">Half of its width.</param>
    /// <param name="points">x and y of each.</param>
    private sealed class Stroke(float half, params float[] points)
    {
        /// <summary>
        /// Numbers at even places are x and flip around the middle, those at odd places are y and
        /// stay: (0.04, 0.54) becomes (0.96, 0.54). The result is a new stroke, so the source can
        /// go on being shared.
        /// </summary>
        public Stroke Mirrored() => new(half, [.. points.Select(static (value, i) => i % 2 == 0 ? 1f - value : value)]);

        /// <summary>
        /// True if the place is nearer than half a width to any piece of the line. Measuring the
        /// distance to the pieces is also what rounds the ends and the bends.
        /// </summary>
        public bool Covers(Vector2 place)
        {
            // Each step takes one point as the end of a piece that starts at the point before. The
            // numbers must come in pairs, or reading y for the last x runs past the end.
            for (int i = 0; i < points.Length; i += 2)
            {
                // The first point has none before it, so the limits 0 and 1 make it its own start
                // and the piece has no length. That is how a single point becomes a dot. At i = 4
                // the start is read from places 2 and 3.
                Vector2 from = new(points[Math.Max(i - 2, 0)], points[Math.Max(i - 1, 1)]), way = new Vector2(points[i], points[i + 1]) - from;
                // How far along the piece the nearest spot lies, 0 at its start and 1 at its end;
                // without the clamp the line would go on beyond both. The lower limit keeps a dot
                // from dividing zero by zero. For the pistol's barrel and the place (0.52, 0.7) it
                // is 0.2048 / 0.4096 = 0.5, and the distance left is 0.04, less than 0.085, so the
                // place is covered.
                float share = Maths.Clamp01(Vector2.Dot(place - from, way) / MathF.Max(way.LengthSquared(), 1e-6f));
                // Compares squares to spare a root. A place at exactly half a width is outside.
                if (Vector2.DistanceSquared(place, from + (way * share)) < half * half)
                {
                    return true;
                }
            }

            // Also the answer for a stroke without points, where the loop does not run.
            return false;
        }
    }
}
