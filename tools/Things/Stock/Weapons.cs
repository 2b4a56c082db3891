/*
 * Builds the hand weapons from code: All collects the models, and each method chains parts and
 * named places onto a new Thing. Pieces that can move, such as slide, magazine, bolt, pump and
 * drum, are parts with their own pivot, and their shapes are measured from it; the rest is drawn
 * in "Body". Outline points are (z, y), with z along the barrel, and the two numbers before them
 * are the middle and width along x. Places repeat numbers from the shapes, so a change of shape
 * must be carried over to them.
 */
using System.Numerics;
using static Tarnwick.Things.Paint;

namespace Tarnwick.Things;

/// <summary>
/// What is held in the hands. The origin lies in the palm of the right hand and the barrel points ahead. "Muzzle", "Shells" (where they
/// fly out), "Left Hand", "Sight" and the places of attachments are named points.
/// </summary>
internal static class Weapons
{
    /// <summary>
    /// The spread runs Uncommon.All at once, so one call builds the complete list, with new models
    /// each time. The two pistols differ only in name and colours.
    /// </summary>
    public static IEnumerable<Thing> All() =>
        [Pistol("pistol", Steel, Orange), Pistol("twin-pistol", Light, Teal), Rifle(), Shotgun(), Launcher(), Blade(), .. Uncommon.All()];

    /// <summary>The grip and the trigger's guard of most weapons for two hands.</summary>
    internal static void Handle(Solid solid)
    {
        // The grip's top is at 0.020, so a body drawn with this handle must reach below that
        // height to leave no gap; the rifle's starts at 0.016.
        solid.Cut(Grip, 0f, 0.034f, 0.005f, [new(-0.058f, -0.090f), new(-0.016f, -0.096f), new(0.016f, 0.020f), new(-0.034f, 0.020f)]);
        solid.Cut(Dark, 0f, 0.012f, 0.002f, [new(0.020f, -0.020f), new(0.066f, -0.020f),
            new(0.076f, 0.018f), new(0.068f, 0.018f), new(0.060f, -0.012f), new(0.020f, -0.012f)]);
    }

    /// <summary>
    /// The slide and barrel share the height 0.056, so the slide can move straight back along the
    /// barrel. Slide and accent are captured, which is why these lambdas are not static.
    /// </summary>
    private static Thing Pistol(string name, Paint slide, Paint accent) => new Thing(name)
        .Part("Body", default, solid =>
        {
            solid.Cut(Grip, 0f, 0.032f, 0.005f, [new(-0.050f, -0.075f), new(-0.004f, -0.082f), new(0.016f, 0.028f), new(-0.034f, 0.034f)]);
            solid.Box(Dark, new(0f, 0.036f, 0.045f), new(0.028f, 0.020f, 0.165f), 0.003f);
            solid.Cut(Dark, 0f, 0.012f, 0.002f, [new(0.020f, -0.012f), new(0.060f, -0.012f),
                new(0.070f, 0.026f), new(0.062f, 0.026f), new(0.054f, -0.004f), new(0.020f, -0.004f)]);
            solid.Box(accent, new(0f, 0.010f, 0.026f), new(0.006f, 0.020f, 0.007f), 0.001f);
            // The barrel belongs to the body and stays when the slide moves. It ends at 0.142,
            // where "Barrel Mount" is, and at rest it stands 0.009 out of the slide, whose front
            // is at 0.045 + 0.088 = 0.133.
            solid.Rod(Dark, new(0f, 0.056f, 0.10f), new(0f, 0.056f, 0.142f), 0.008f);
        })
        .Part("Slide", new(0f, 0.056f, 0.045f), solid =>
        {
            solid.Cut(slide, 0f, 0.030f, 0.005f,
                [new(-0.088f, -0.012f), new(0.088f, -0.012f), new(0.088f, 0.010f), new(0.078f, 0.016f), new(-0.088f, 0.016f)]);
            solid.Box(accent, new(0f, 0.001f, 0.060f), new(0.032f, 0.005f, 0.030f), 0.001f);
            // Both sights end at height 0.056 + 0.020 + 0.005 = 0.081, and the "Sight" place is
            // just above, at 0.082. They move with the slide, but the place does not.
            solid.Box(Dark, new(0f, 0.020f, -0.078f), new(0.014f, 0.010f, 0.010f), 0.001f);
            solid.Box(Dark, new(0f, 0.020f, 0.076f), new(0.005f, 0.010f, 0.006f), 0.001f);
        })
        .Part("Magazine", new(-0f, -0.078f, -0.027f), solid => solid.Box(Dark, default, new(0.026f, 0.014f, 0.050f), 0.003f))
        .Place("Muzzle", 0f, 0.056f, 0.150f).Place("Shells", 0.018f, 0.066f, 0.040f).Place("Sight", 0f, 0.082f, -0.03f)
        .Place("Left Hand", -0.020f, -0.030f, 0.005f).Place("Barrel Mount", 0f, 0.056f, 0.142f).Place("Rail Mount", 0f, 0.020f, 0.095f);

    /// <summary>
    /// The magazine's pivot is on the receiver's underside and its outline hangs down from there,
    /// so it can be drawn out downwards. The iron sights are a part of their own, standing on the
    /// rail's top at 0.094, the height of "Rail Mount".
    /// </summary>
    private static Thing Rifle() => new Thing("rifle")
        .Part("Body", default, solid =>
        {
            Handle(solid);
            solid.Cut(Steel, 0f, 0.046f, 0.006f, [new(-0.080f, 0.016f), new(0.210f, 0.016f),
                new(0.225f, 0.034f), new(0.225f, 0.082f), new(-0.060f, 0.082f), new(-0.080f, 0.068f)]);
            solid.Cut(Dark, 0f, 0.036f, 0.006f, [new(-0.330f, -0.040f), new(-0.296f, -0.046f),
                new(-0.225f, 0.020f), new(-0.075f, 0.024f), new(-0.075f, 0.066f), new(-0.330f, 0.072f)]);
            solid.Cut(Dark, 0f, 0.044f, 0.007f,
                [new(0.222f, 0.022f), new(0.430f, 0.030f), new(0.440f, 0.040f), new(0.440f, 0.070f), new(0.222f, 0.078f)]);
            // Wider than the receiver, 0.049 against 0.046, so the stripe stands out by 0.0015 on
            // each side instead of vanishing in it.
            solid.Box(Orange, new(0f, 0.046f, 0.100f), new(0.049f, 0.010f, 0.120f), 0.002f);
            solid.Rod(Dark, new(0f, 0.055f, 0.43f), new(0f, 0.055f, 0.585f), 0.009f)
                .Rod(Steel, new(0f, 0.055f, 0.555f), new(0f, 0.055f, 0.600f), 0.014f);
            solid.Box(Dark, new(0f, 0.088f, 0.120f), new(0.020f, 0.012f, 0.300f), 0.002f);
        })
        .Part("Magazine", new(0f, 0.016f, 0.115f), solid =>
            solid.Cut(Dark, 0f, 0.030f, 0.004f, [new(0.004f, -0.130f), new(0.066f, -0.118f), new(0.034f, 0f), new(-0.032f, 0f)]))
        .Part("Bolt", new(0.024f, 0.070f, 0.150f), solid =>
            solid.Box(Dark, default, new(0.006f, 0.012f, 0.050f), 0.001f).Rod(Light, new(0f, 0f, 0.010f), new(0.022f, 0f, 0.010f), 0.006f))
        .Part("Iron Sights", new(0f, 0.094f, 0.120f), solid =>
            solid.Box(Dark, new(0f, 0.012f, -0.120f), new(0.020f, 0.022f, 0.012f), 0.002f)
                .Box(Dark, new(0f, 0.012f, 0.130f), new(0.006f, 0.024f, 0.010f), 0.001f))
        .Place("Muzzle", 0f, 0.055f, 0.610f).Place("Shells", 0.026f, 0.060f, 0.070f).Place("Sight", 0f, 0.120f, -0.02f)
        .Place("Left Hand", -0.010f, 0.016f, 0.330f)
        .Place("Barrel Mount", 0f, 0.055f, 0.600f).Place("Rail Mount", 0f, 0.094f, 0.090f).Place("Lower Mount", 0f, 0.022f, 0.350f)
        .Place("Side Mount", 0.026f, 0.050f, 0.380f);

    /// <summary>
    /// The pump has the height of the lower tube and may slide along it. At rest it covers z 0.28
    /// to 0.44, so it can go back 0.09 before it meets the receiver at 0.190. "Left Hand" does not
    /// hang on it and has to be moved along separately.
    /// </summary>
    private static Thing Shotgun() => new Thing("shotgun")
        .Part("Body", default, solid =>
        {
            solid.Cut(Wood, 0f, 0.038f, 0.008f, [new(-0.380f, -0.095f), new(-0.360f, -0.100f), new(-0.110f, -0.028f),
                new(-0.010f, -0.040f), new(0.020f, 0.016f), new(-0.060f, 0.040f), new(-0.380f, 0.020f)]);
            solid.Cut(Steel, 0f, 0.044f, 0.006f,
                [new(-0.060f, 0.006f), new(0.190f, 0.006f), new(0.190f, 0.070f), new(-0.030f, 0.070f), new(-0.060f, 0.046f)]);
            // The upper rod is the barrel and ends at "Barrel Mount". Its underside, at 0.052 -
            // 0.014 = 0.038, leaves 0.004 above the pump's top.
            solid.Rod(Dark, new(0f, 0.052f, 0.18f), new(0f, 0.052f, 0.64f), 0.014f)
                .Rod(Steel, new(0f, 0.022f, 0.18f), new(0f, 0.022f, 0.54f), 0.012f);
            solid.Box(Brass, new(0f, 0.070f, 0.625f), new(0.005f, 0.012f, 0.008f), 0.001f);
            solid.Cut(Dark, 0f, 0.012f, 0.002f, [new(0.016f, -0.026f), new(0.060f, -0.026f),
                new(0.072f, 0.008f), new(0.064f, 0.008f), new(0.054f, -0.018f), new(0.016f, -0.018f)]);
        })
        .Part("Pump", new(0f, 0.022f, 0.360f), solid => solid.Cut(
            Wood, 0f, 0.046f, 0.008f, [new(-0.080f, -0.024f), new(0.080f, -0.024f), new(0.080f, 0.012f), new(-0.080f, 0.012f)]))
        .Place("Muzzle", 0f, 0.052f, 0.650f).Place("Shells", 0.026f, 0.045f, 0.080f).Place("Sight", 0f, 0.090f, -0.02f)
        .Place("Left Hand", -0.010f, -0.002f, 0.350f)
        .Place("Barrel Mount", 0f, 0.052f, 0.640f).Place("Rail Mount", 0f, 0.070f, 0.080f).Place("Side Mount", 0.022f, 0.030f, 0.470f);

    private static Thing Launcher() => new Thing("grenade-launcher")
        .Part("Body", default, solid =>
        {
            solid.Cut(Grip, 0f, 0.036f, 0.005f, [new(-0.056f, -0.092f), new(-0.012f, -0.098f), new(0.018f, 0.020f), new(-0.034f, 0.020f)]);
            solid.Cut(Green, 0f, 0.060f, 0.008f,
                [new(-0.090f, 0.014f), new(0.150f, 0.014f), new(0.150f, 0.092f), new(-0.070f, 0.092f), new(-0.090f, 0.070f)]);
            solid.Cut(Dark, 0f, 0.036f, 0.006f,
                [new(-0.280f, -0.030f), new(-0.250f, -0.034f), new(-0.080f, 0.024f), new(-0.080f, 0.064f), new(-0.280f, 0.070f)]);
            solid.Rod(Dark, new(0f, 0.060f, 0.28f), new(0f, 0.060f, 0.460f), 0.030f, sides: 16)
                .Rod(Yellow, new(0f, 0.060f, 0.440f), new(0f, 0.060f, 0.470f), 0.034f, sides: 16);
            solid.Cut(Grip, 0f, 0.030f, 0.005f, [new(0.330f, -0.070f), new(0.364f, -0.070f), new(0.372f, 0.040f), new(0.324f, 0.040f)]);
            solid.Box(Dark, new(0f, 0.100f, 0.050f), new(0.020f, 0.014f, 0.140f), 0.002f);
        })
        .Part("Drum", new(0f, 0.050f, 0.215f), solid =>
        {
            // The drum is 0.124 long around its pivot at z 0.215, so it fills 0.153 to 0.277,
            // between the receiver's end at 0.150 and the barrel's start at 0.28. Its axis runs
            // along z; turn it about that.
            solid.Rod(Steel, new(0f, 0f, -0.062f), new(0f, 0f, 0.062f), 0.060f, sides: 18);
            for (int i = 0; i < 6; i++)
            {
                // Six places 60 degrees apart on a circle of 0.038. With a radius of 0.015 each
                // reaches 0.053, inside the drum's 0.060.
                var hole = new Vector3(MathF.Cos(i * MathF.Tau / 6f), MathF.Sin(i * MathF.Tau / 6f), 0f) * 0.038f;
                // The disc ends 0.004 ahead of the drum's face, or it would not be seen.
                solid.Rod(Yellow, hole + new Vector3(0f, 0f, 0.050f), hole + new Vector3(0f, 0f, 0.066f), 0.015f, sides: 10);
            }
        })
        .Place("Muzzle", 0f, 0.060f, 0.480f).Place("Shells", 0.034f, 0.060f, 0.100f).Place("Sight", 0f, 0.130f, -0.02f)
        .Place("Left Hand", 0f, -0.020f, 0.348f)
        .Place("Rail Mount", 0f, 0.108f, 0.050f);

    /// <summary>
    /// A blade has no "Muzzle", "Shells" or "Sight", but a "Tip" near its point, so code that asks
    /// for those places must allow for their absence.
    /// </summary>
    private static Thing Blade() => new Thing("blade")
        .Part("Body", default, solid =>
        {
            solid.Rod(Grip, new(0f, 0f, -0.080f), new(0f, 0f, 0.070f), 0.015f, sides: 10)
                .Rod(Orange, new(0f, 0f, -0.095f), new(0f, 0f, -0.078f), 0.019f, sides: 10);
            solid.Box(Dark, new(0f, 0f, 0.078f), new(0.026f, 0.095f, 0.018f), 0.004f);
            solid.Cut(Light, 0f, 0.010f, 0.004f,
                [new(0.085f, -0.028f), new(0.520f, -0.022f), new(0.640f, 0.030f), new(0.500f, 0.024f), new(0.085f, 0.026f)]);
            // The teal strip is 0.002 wider than the blade, so it shows by 0.001 on both sides.
            solid.Cut(Teal, 0f, 0.012f, 0.001f, [new(0.100f, 0.004f), new(0.440f, 0.006f), new(0.430f, 0.014f), new(0.100f, 0.014f)]);
        })
        .Place("Tip", 0f, 0.020f, 0.630f).Place("Left Hand", 0f, 0f, -0.070f);
}
