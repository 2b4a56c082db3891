/*
 * Draws map signs from closed outlines in a unit square whose y grows upwards. Forms lists the
 * outlines of each sign, written out or built by Arrow, Box, Circle, Ring, Corner and Bow, and All
 * wraps each in a painter that calls Paint. For one place, Paint walks over the edges of all
 * outlines once and gathers two things: whether the place is inside, and how far the nearest edge
 * is. From these it picks white, rim or clear. Outlines close themselves, so the first point is
 * not repeated at the end.
 */
using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Pictures;

/// <summary>Signs for maps and markers: white forms with a thin dark rim, which read on any ground and take any colour.</summary>
internal static class Symbols
{
    /// <summary>
    /// Measured outwards from the edge, and into holes as well. A gap narrower than 0.09 therefore
    /// fills with rim, such as the 0.06 between the two lines of "mark-save", and the keyhole of
    /// "mark-lock", with radius 0.075, stays clear only within about 0.03 of its centre.
    /// </summary>
    private const float Rim = 0.045f;

    private static readonly Colour RimColour = new(0.05f, 0.08f, 0.1f, 0.9f);

    /// <summary>Each form is a list of outlines; a place is inside if an odd number of them holds it.</summary>
    private static readonly (string Name, Vector2[][] Outlines)[] Forms =
    [
        // Who looks there.
        ("mark-player", [[new(0.5f, 0.93f), new(0.84f, 0.12f), new(0.5f, 0.3f), new(0.16f, 0.12f)]]),

        // Points from the border of the screen.
        ("mark-arrow", [[new(0.5f, 0.9f), new(0.92f, 0.3f), new(0.66f, 0.3f), new(0.5f, 0.53f), new(0.34f, 0.3f), new(0.08f, 0.3f)]]),

        // Asks for a key, a stick or a swipe in this direction.
        ("arrow-left", [Arrow(new(-1f, 0f))]),
        ("arrow-right", [Arrow(new(1f, 0f))]),
        ("arrow-up", [Arrow(new(0f, 1f))]),
        ("arrow-down", [Arrow(new(0f, -1f))]),
        ("mark-goal", [[new(0.5f, 0.93f), new(0.93f, 0.5f), new(0.5f, 0.07f), new(0.07f, 0.5f)],
            [new(0.5f, 0.68f), new(0.68f, 0.5f), new(0.5f, 0.32f), new(0.32f, 0.5f)]]),

        // What a weapon aims with: corners to lock on, and a cup for what is thrown.
        ("aim-lock", [Corner(1f, 1f), Corner(-1f, 1f), Corner(1f, -1f), Corner(-1f, -1f), Circle(0.5f, 0.5f, 0.05f)]),
        ("aim-throw", [[new(0.1f, 0.62f), new(0.2f, 0.62f), new(0.5f, 0.3f), new(0.8f, 0.62f), new(0.9f, 0.62f), new(0.5f, 0.18f)],
            Circle(0.5f, 0.56f, 0.07f)]),
        ("mark-point", [Circle(0.5f, 0.5f, 0.32f)]),
        ("mark-flag", [[new(0.24f, 0.06f), new(0.34f, 0.06f), new(0.34f, 0.42f), new(0.88f, 0.66f), new(0.34f, 0.92f), new(0.24f, 0.92f)]]),
        ("mark-chest", [Box(0.1f, 0.16f, 0.9f, 0.5f), [new(0.1f, 0.56f), new(0.9f, 0.56f), new(0.84f, 0.78f),
            new(0.7f, 0.86f), new(0.3f, 0.86f), new(0.16f, 0.78f)], Box(0.43f, 0.36f, 0.57f, 0.5f)]),
        ("mark-lock", [Box(0.18f, 0.08f, 0.82f, 0.54f), Bow(), Circle(0.5f, 0.32f, 0.075f)]),
        ("mark-door", [Box(0.2f, 0.06f, 0.8f, 0.94f), Box(0.3f, 0.06f, 0.7f, 0.84f),
            [new(0.32f, 0.06f), new(0.6f, 0.14f), new(0.6f, 0.74f), new(0.32f, 0.82f)]]),
        ("mark-station", [[new(0.5f, 0.95f), new(0.72f, 0.62f), new(0.57f, 0.62f), new(0.57f, 0.3f), new(0.43f, 0.3f),
            new(0.43f, 0.62f), new(0.28f, 0.62f)], Ring(0.5f, 0.22f, 0.42f, 0.15f), Ring(0.5f, 0.22f, 0.28f, 0.07f)]),
        ("mark-save", [[new(0.1f, 0.1f), new(0.9f, 0.1f), new(0.9f, 0.74f), new(0.74f, 0.9f), new(0.1f, 0.9f)], Box(
            0.28f, 0.62f, 0.64f, 0.9f), Box(0.24f, 0.1f, 0.76f, 0.44f), Box(0.32f, 0.18f, 0.68f, 0.24f), Box(0.32f, 0.3f, 0.68f, 0.36f)]),
        ("mark-map", [[new(0.06f, 0.14f), new(0.34f, 0.26f), new(0.34f, 0.92f), new(0.06f, 0.8f)], [new(0.38f, 0.26f), new(0.62f, 0.14f),
            new(0.62f, 0.8f), new(0.38f, 0.92f)], [new(0.66f, 0.14f), new(0.94f, 0.26f), new(0.94f, 0.92f), new(0.66f, 0.8f)]]),
        ("mark-danger", [[new(0.5f, 0.94f), new(0.95f, 0.1f), new(0.05f, 0.1f)],
            Box(0.45f, 0.36f, 0.55f, 0.66f), Box(0.45f, 0.2f, 0.55f, 0.29f)]),
        ("mark-person", [Circle(0.5f, 0.72f, 0.22f), [new(0.3f, 0.44f), new(0.7f, 0.44f), new(0.92f, 0.26f), new(0.92f, 0.06f),
            new(0.08f, 0.06f), new(0.08f, 0.26f)]]),
        ("mark-weapon", [[new(0.06f, 0.74f), new(0.94f, 0.74f), new(0.94f, 0.54f), new(0.56f, 0.54f), new(0.5f, 0.42f),
            new(0.36f, 0.42f), new(0.3f, 0.16f), new(0.1f, 0.16f), new(0.18f, 0.54f), new(0.06f, 0.58f)]]),

        // What hands can cast.
        ("power-bolt", [[new(0.62f, 0.95f), new(0.2f, 0.46f), new(0.46f, 0.46f), new(0.36f, 0.05f), new(0.8f, 0.56f), new(0.54f, 0.56f)]]),
        ("power-burst", [Circle(0.24f, 0.26f, 0.15f), Circle(0.5f, 0.52f, 0.17f), Circle(0.77f, 0.78f, 0.19f)]),
        ("power-seeker", [Ring(0.5f, 0.5f, 0.44f, 0.44f), Circle(0.5f, 0.5f, 0.16f), Box(0.46f, 0.72f, 0.54f, 0.98f),
            Box(0.46f, 0.02f, 0.54f, 0.28f), Box(0.02f, 0.46f, 0.28f, 0.54f), Box(0.72f, 0.46f, 0.98f, 0.54f)]),
        ("power-charge", [Circle(0.5f, 0.42f, 0.3f), Circle(0.5f, 0.42f, 0.13f),
            [new(0.44f, 0.76f), new(0.56f, 0.76f), new(0.66f, 0.95f), new(0.34f, 0.95f)]]),

        // What powers do to things.
        ("power-push", [[new(0.42f, 0.4f), new(0.62f, 0.4f), new(0.62f, 0.2f), new(0.96f, 0.5f), new(0.62f, 0.8f),
            new(0.62f, 0.6f), new(0.42f, 0.6f)], Box(0.24f, 0.2f, 0.33f, 0.8f), Box(0.06f, 0.3f, 0.14f, 0.7f)]),
        ("power-draw", [Circle(0.5f, 0.5f, 0.13f), [new(0.02f, 0.36f), new(0.3f, 0.5f), new(0.02f, 0.64f)],
            [new(0.98f, 0.36f), new(0.7f, 0.5f), new(0.98f, 0.64f)], [new(0.36f, 0.02f), new(0.5f, 0.3f), new(0.64f, 0.02f)],
            [new(0.36f, 0.98f), new(0.5f, 0.7f), new(0.64f, 0.98f)]]),
        ("power-lift", [Box(0.32f, 0.6f, 0.68f, 0.96f), [new(0.5f, 0.5f), new(0.84f, 0.26f), new(0.84f, 0.1f),
            new(0.5f, 0.34f), new(0.16f, 0.1f), new(0.16f, 0.26f)], Box(0.3f, 0.02f, 0.7f, 0.08f)]),
        ("power-join", [Box(0.04f, 0.34f, 0.3f, 0.66f), Box(0.7f, 0.34f, 0.96f, 0.66f),
            Circle(0.4f, 0.5f, 0.045f), Circle(0.5f, 0.5f, 0.045f), Circle(0.6f, 0.5f, 0.045f)]),
        ("power-swap",
            [[new(0.06f, 0.6f), new(0.62f, 0.6f), new(0.62f, 0.48f), new(0.94f, 0.68f), new(0.62f, 0.88f), new(0.62f, 0.76f),
                new(0.06f, 0.76f)], [new(0.94f, 0.4f), new(0.38f, 0.4f), new(0.38f, 0.52f),
                    new(0.06f, 0.32f), new(0.38f, 0.12f), new(0.38f, 0.24f), new(0.94f, 0.24f)]]),
        ("power-fall", [Box(0.86f, 0.06f, 0.96f, 0.94f), [new(0.3f, 0.42f), new(0.52f, 0.42f), new(0.52f, 0.26f),
            new(0.8f, 0.5f), new(0.52f, 0.74f), new(0.52f, 0.58f), new(0.3f, 0.58f)], Circle(0.16f, 0.5f, 0.11f)]),
        ("power-reach", [Circle(0.5f, 0.5f, 0.12f), Ring(0.5f, 0.5f, 0.28f, 0.28f), Ring(0.5f, 0.5f, 0.46f, 0.46f)]),
        ("mark-vehicle", [[new(0.08f, 0.26f), new(0.92f, 0.26f), new(0.92f, 0.5f), new(0.76f, 0.54f), new(0.62f, 0.78f),
            new(0.3f, 0.78f), new(0.2f, 0.54f), new(0.08f, 0.5f)], Circle(0.28f, 0.25f, 0.1f), Circle(0.72f, 0.25f, 0.1f)]),

        // From above, and from the side.
        ("mark-flyer", [[new(0.5f, 0.95f), new(0.58f, 0.82f), new(0.59f, 0.62f), new(0.95f, 0.42f), new(0.95f, 0.3f),
            new(0.59f, 0.4f), new(0.56f, 0.22f), new(0.7f, 0.12f), new(0.7f, 0.04f), new(0.5f, 0.1f), new(0.3f, 0.04f), new(0.3f, 0.12f),
            new(0.44f, 0.22f), new(0.41f, 0.4f), new(0.05f, 0.3f), new(0.05f, 0.42f), new(0.41f, 0.62f), new(0.42f, 0.82f)]]),
        ("mark-hovercraft", [[new(0.06f, 0.46f), new(0.94f, 0.46f), new(0.8f, 0.62f), new(0.6f, 0.62f), new(0.52f, 0.82f),
            new(0.34f, 0.82f), new(0.3f, 0.62f), new(0.06f, 0.62f)],
            [new(0.12f, 0.2f), new(0.84f, 0.2f), new(0.92f, 0.38f), new(0.04f, 0.38f)]]),
    ];

    /// <summary>
    /// The names are complete here and get nothing put before them. Each painter holds on to its
    /// outlines and works out a place when asked.
    /// </summary>
    public static IEnumerable<(string Name, Func<float, float, Colour> Paint)> All =>
        Forms.Select(form => (form.Name, (Func<float, float, Colour>)((x, y) => Paint(form.Outlines, new Vector2(x, y)))));

    private static Colour Paint(Vector2[][] outlines, Vector2 place)
    {
        // Shared by all outlines of the form, not reset for each: at the centre of "mark-goal"
        // both diamonds flip it, which leaves a hole. Outlines that overlap cut each other too, so
        // the upper part of a "mark-vehicle" wheel is cut out of the body and the lower part is
        // white.
        bool isInside = false;
        // A form without outlines keeps this value and comes out clear.
        float distance = float.MaxValue;
        foreach (Vector2[] outline in outlines)
        {
            // Starting with the last point as the one before gives the edge that closes the
            // outline.
            for (int i = 0, before = outline.Length - 1; i < outline.Length; before = i++)
            {
                Vector2 a = outline[i], b = outline[before], way = b - a;
                // Counts edges crossed by a line from the place to the right. The first test asks
                // for ends on different sides of the place's height, with an equal height counted
                // as below, so a corner shared by two edges is not counted wrongly. It also rules
                // out level edges, which keeps way.Y from being zero in the division. In a box
                // from x 0.18 to 0.82, a place at 0.5 crosses only the right side: one flip,
                // inside.
                if ((a.Y > place.Y) != (b.Y > place.Y) && place.X < (way.X * (place.Y - a.Y) / way.Y) + a.X)
                {
                    isInside = !isInside;
                }

                // The nearest spot on the edge, as a share from a to b; the clamp keeps it between
                // the corners. Neighbouring points must differ, or this divides zero by zero.
                float share = Maths.Clamp01(Vector2.Dot(place - a, way) / way.LengthSquared());
                distance = MathF.Min(distance, Vector2.Distance(place, a + (way * share)));
            }
        }

        // Inside is asked first, so the rim lies around the form and does not eat into it. Clear
        // places keep the rim's colour with no alpha, so mixing neighbouring places brings no
        // other colour to the edge.
        return isInside ? Colour.White : distance < Rim ? RimColour : RimColour.WithAlpha(0f);
    }

    /// <summary>A thick arrow from one side to the other.</summary>
    private static Vector2[] Arrow(Vector2 way)
    {
        // The way turned a quarter counter-clockwise. The way must have length 1, because both
        // scale the arrow.
        Vector2 aside = new(-way.Y, way.X), middle = new(0.5f);
        // Tip, one side of the head, neck and tail, then the other side back in reverse, so the
        // outline does not cross itself. Pointing right, the tip is at (0.92, 0.5), the head
        // reaches (0.52, 0.88) and the tail starts at x 0.08.
        return
        [
            middle + (way * 0.42f), middle + (way * 0.02f) + (aside * 0.38f),
            middle + (way * 0.02f) + (aside * 0.15f), middle - (way * 0.42f) + (aside * 0.15f),
            middle - (way * 0.42f) - (aside * 0.15f), middle + (way * 0.02f) - (aside * 0.15f), middle + (way * 0.02f) - (aside * 0.38f),
        ];
    }

    /// <summary>
    /// The corners go round in order; swapping two would make the sides cross and leave two
    /// triangles.
    /// </summary>
    private static Vector2[] Box(float left, float bottom, float right, float top) =>
        [new(left, bottom), new(right, bottom), new(right, top), new(left, top)];

    /// <summary>
    /// 24 points, 15 degrees apart, stopping short of a full turn because Paint adds the last side.
    /// At the largest radius in use, 0.32, the flat sides cut in by less than 0.003.
    /// </summary>
    private static Vector2[] Circle(float x, float y, float radius) =>
        [.. Enumerable.Range(0, 24).Select(i => new Vector2(x, y) + (Around(i / 24f) * radius))];

    /// <summary>A flat ring as one outline, there and back.</summary>
    private static Vector2[] Ring(float x, float y, float width, float height) =>
    [
        .. Enumerable.Range(0, 33).Select(i => new Vector2(x, y) + (Around(i / 32f) * new Vector2(width, height))),
        .. Enumerable.Range(0, 33)
            .Select(i => new Vector2(x, y) + (Around(1f - (i / 32f)) * (new Vector2(width, height) - new Vector2(0.06f)))),
    ];

    /// <summary>Two short bars that meet, on this side of the middle.</summary>
    private static Vector2[] Corner(float x, float y)
    {
        // 1 or -1 for each axis picks the quarter. Mirroring turns the order of the points round,
        // which does not matter to an odd-or-even count.
        Vector2 side = new(x, y), middle = new(0.5f);
        // For (1, 1) this starts at the outer corner (0.92, 0.92), goes left to 0.64, back along
        // the inner corner (0.83, 0.83) and down to 0.64. Both bars are 0.09 thick.
        return
        [
            middle + (side * new Vector2(0.42f, 0.42f)),
            middle + (side * new Vector2(0.14f, 0.42f)), middle + (side * new Vector2(0.14f, 0.33f)),
            middle + (side * new Vector2(0.33f, 0.33f)),
            middle + (side * new Vector2(0.33f, 0.14f)), middle + (side * new Vector2(0.42f, 0.14f)),
        ];
    }

    /// <summary>The bow of a padlock.</summary>
    private static Vector2[] Bow() =>
    [
        new(0.26f, 0.56f),
        .. Enumerable.Range(0, 13).Select(i => new Vector2(0.5f, 0.68f) - (Half(i / 12f) * new Vector2(0.24f, -0.24f))), new(0.74f, 0.56f),
        new(0.62f, 0.56f),
        .. Enumerable.Range(0, 13).Select(i => new Vector2(0.5f, 0.68f) + (Half(i / 12f) * new Vector2(0.12f, 0.12f))), new(0.38f, 0.56f),
    ];

    /// <summary>
    /// A share of a full turn from the right, counter-clockwise: 0.25 gives (0, 1). Ring goes out
    /// with rising shares and back with falling ones, so its two joining edges lie on one another
    /// at the right and their crossings cancel out.
    /// </summary>
    private static Vector2 Around(float share) => new(MathF.Cos(share * MathF.Tau), MathF.Sin(share * MathF.Tau));

    /// <summary>
    /// Half a turn over the top, from (1, 0) through (0, 1) to (-1, 0). Bow flips the signs for its
    /// outer curve to run from left to right, then uses it plainly for the inner curve back, which
    /// leaves a band 0.12 thick.
    /// </summary>
    private static Vector2 Half(float share) => new(MathF.Cos(share * MathF.PI), MathF.Sin(share * MathF.PI));
}
