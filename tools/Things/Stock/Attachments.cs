/*
 * Builds the models of weapon attachments from painted rods, rings, boxes and cut plates. An entry
 * is a Thing with one part, Body, at the origin, and most add a named place hung on that body,
 * such as a muzzle or a sight. The name of a thing becomes its file name in the tool's main
 * program, and the icon is looked up by it, so names must stay unique. Distances are metres from
 * the mounting point, with z ahead.
 */
using static Tarnwick.Things.Paint;

namespace Tarnwick.Things;

/// <summary>What is mounted on weapons. The origin lies where it touches them.</summary>
internal static class Attachments
{
    /// <summary>
    /// The scope is built from rings because they stay open in the middle. Its hair lines are 0.068
    /// long, just the inner width of the front ring (0.038 - 0.004 = 0.034 to either side), and
    /// take edge 0, as the default edge is thicker than they are. The red dot lies 1 mm nearer to
    /// the eye than the lines, so they do not cover it. Sight shares the height of the rings'
    /// centre, 0.044, and must move with it. Muzzle, Beam and the torch's Lamp lie slightly ahead
    /// of the last solid: the silencer ends at 0.172, its muzzle is at 0.18.
    /// </summary>
    public static IEnumerable<Thing> All() =>
    [
        // One looks through it: short and wide, so that a far guard has room in it.
        new Thing("scope")
            .Part("Body", default,
                solid => solid.Ring(Dark, new(0f, 0.044f, -0.005f), 0.0350f, 0.002f, 0.070f, 24)
                    .Ring(Dark, new(0f, 0.044f, 0.030f), 0.038f, 0.004f, 0.020f, 24)
                .Ring(Teal, new(0f, 0.044f, -0.040f), 0.037f, 0.003f, 0.016f, 24)
                .Box(Dark, new(0f, 0.044f, 0.036f), new(0.068f, 0.0008f, 0.001f), 0f)
                .Box(Dark, new(0f, 0.044f, 0.036f), new(0.0008f, 0.068f, 0.001f), 0f)
                .Box(Alarm, new(0f, 0.044f, 0.035f), new(0.0016f, 0.0016f, 0.001f), 0f)
                .Box(Steel, new(0f, 0.006f, -0.026f), new(0.020f, 0.014f, 0.016f), 0.002f)
                .Box(Steel, new(0f, 0.006f, 0.015f), new(0.020f, 0.014f, 0.016f), 0.002f))
            .Place("Sight", 0f, 0.044f, -0.14f),
        new Thing("red-dot")
            .Part("Body", default,
                solid => solid.Box(Dark, new(0f, 0.008f, 0f), new(0.030f, 0.016f, 0.060f), 0.003f)
                    .Ring(Dark, new(0f, 0.036f, 0.010f), 0.024f, 0.005f, 0.020f)
                .Box(Alarm, new(0f, 0.036f, 0.010f), new(0.003f, 0.003f, 0.003f), 0.001f))
            .Place("Sight", 0f, 0.036f, -0.10f),
        new Thing("silencer").Part("Body", default, solid => solid.Rod(Dark, default, new(0f, 0f, 0.160f), 0.019f, sides: 16)
            .Rod(Steel, new(0f, 0f, 0.150f), new(0f, 0f, 0.172f), 0.015f, sides: 16))
            .Place("Muzzle", 0f, 0f, 0.18f),
        new Thing("fore-grip").Part("Body", default,
            solid => solid.Cut(Grip, 0f, 0.028f, 0.005f, [new(-0.018f, -0.100f), new(0.014f, -0.100f), new(0.022f, 0f), new(-0.022f, 0f)]))
            .Place("Left Hand", -0.012f, -0.055f, 0f),
        new Thing("laser-sight").Part("Body", default, solid => solid.Box(Dark, new(0f, 0f, 0f), new(0.026f, 0.026f, 0.075f), 0.004f)
            .Rod(Alarm, new(0f, 0f, 0.036f), new(0f, 0f, 0.042f), 0.006f))
            .Place("Beam", 0f, 0f, 0.045f),
        new Thing("torch").Part(
            "Body", default,
            solid => solid.Rod(Dark, new(0f, 0f, -0.060f), new(0f, 0f, 0.040f), 0.014f)
                .Rod(Yellow, new(0f, 0f, 0.030f), new(0f, 0f, 0.060f), 0.016f, 0.020f)
                .Rod(Lamp, new(0f, 0f, 0.059f), new(0f, 0f, 0.063f), 0.016f))
            .Place("Lamp", 0f, 0f, 0.07f),
        new Thing("under-launcher").Part(
            "Body", default,
            solid => solid.Rod(Green, new(0f, -0.030f, -0.060f), new(0f, -0.030f, 0.130f), 0.024f, sides: 16)
                .Box(Dark, new(0f, -0.008f, 0f), new(0.022f, 0.022f, 0.080f), 0.003f)
                .Cut(Dark, 0f, 0.012f, 0.002f,
                    [new(-0.070f, -0.080f), new(-0.058f, -0.080f), new(-0.040f, -0.030f), new(-0.060f, -0.030f)]))
            .Place("Muzzle", 0f, -0.030f, 0.14f),
        new Thing("long-magazine").Part("Body", default, solid => solid.Cut(
            Orange, 0f, 0.031f, 0.004f, [new(0.020f, -0.200f), new(0.082f, -0.186f), new(0.034f, 0f), new(-0.032f, 0f)])),
        new Thing("long-pistol-magazine").Part("Body", default, solid => solid.Cut(
            Orange, 0f, 0.027f, 0.003f, [new(-0.036f, -0.072f), new(0.014f, -0.078f), new(0.026f, 0.004f), new(-0.025f, 0.010f)])),
        new Thing("choke").Part("Body", default, solid => solid.Rod(Orange, default, new(0f, 0f, 0.030f), 0.019f, sides: 16)
            .Rod(Steel, new(0f, 0f, 0.028f), new(0f, 0f, 0.075f), 0.018f, 0.016f, sides: 16)),
    ];
}
