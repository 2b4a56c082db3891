using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>What sits on heads.</summary>
internal static class Hats
{
    private static readonly Field Crown = Form.Common(Form.Egg(new(0, 1.752f, -0.014f), new(0.112f, 0.096f, 0.124f)),
        Form.Block(new(0, 1.83f, 0), new(0.2f, 0.085f, 0.2f), 0.01f), 0.012f);

    /// <summary>
    /// Its brim hangs a little and is filled below: a flat one that tapers to its edge is a broken line from afar, seen from its side.
    /// </summary>
    public static Part[] Straw(Build build, int colour, int band, float wide = 0.235f)
    {
        const float Low = 1.570f, High = 0.2f, Round = 0.46f, Thick = 0.020f;
        float edge = Low + (High * MathF.Sqrt(1 - (wide * wide / (Round * Round))));
        Field dome = Form.Egg(new(0, Low, -0.010f), new(Round, High, Round));
        Field inside = Form.Egg(new(0, edge, -0.010f), new(wide, High, wide * 1.02f));
        return
        [
            .. Make(build, Crown, colour, band, 240, 0.005f),
            Brim(build, Form.Common(Form.Common(dome, inside), Form.Behind(new(0, edge - Thick, 0), -Vector3.UnitY), 0.010f), colour),
        ];
    }

    /// <summary>With a peak, and a badge over it.</summary>
    public static Part[] Post(Build build, int colour, int band, int badge) =>
    [
        .. Make(build, Form.Join(0.006f, Crown, Form.Common(
            Form.Egg(new(0, 1.822f, -0.012f), new(0.128f, 0.036f, 0.138f)), Form.Behind(new(0, 1.800f, 0), -Vector3.UnitY), 0.012f)),
                colour, band),
        new("peak", build.Head(Form.Common(
            Form.Turned(Form.Egg(new(0, 1.757f, 0.098f), new(0.094f, 0.009f, 0.088f)), new(0, 1.757f, 0.08f), Turn.Pitch(16)),
            Form.Behind(new(0, 0, 0.05f), -Vector3.UnitZ))), band, 130, 0.005f, Bone.Head),
        new("badge", build.Head(Form.Egg(new(0, 1.790f, 0.116f), new(0.017f, 0.014f, 0.008f))), badge, 60, 0.004f, Bone.Head),
    ];

    /// <summary>Knitted, with a rolled rim and a bobble.</summary>
    public static Part[] Woollen(Build build, int colour, int rim) =>
    [
        new("hat", build.Head(Form.Common(Form.Egg(new(0, 1.745f, -0.016f), new(0.106f, 0.104f, 0.118f)),
            Form.Behind(new(0, 1.735f, 0), -Vector3.UnitY), 0.006f)), colour, 300, 0.006f, Bone.Head),
        new("rim", build.Head(Form.Turned(
            Form.Hoop(new(0, 1.744f, -0.014f), 0.101f, 0.112f, 0.015f, 0.024f), new(0, 1.744f, 0), Turn.Pitch(-6))), rim, 300, 0.006f,
                Bone.Head),
        new("bobble", build.Head(Form.Egg(new(0, 1.868f, -0.020f), new(0.034f, 0.032f, 0.034f))), rim, 110, 0.006f, Bone.Head),
    ];

    /// <summary>Against rain: the brim runs down over the neck.</summary>
    public static Part[] Oilskin(Build build, int colour, int band) =>
    [
        .. Make(build, Form.Common(Form.Egg(new(0, 1.752f, -0.014f), new(0.112f, 0.112f, 0.124f)),
            Form.Behind(new(0, 1.740f, 0), new(0, -1, 0.19f)), 0.01f), colour, band, 260, 0.005f),
        Brim(build, Form.Turned(
            Form.Egg(new(0, 1.744f, -0.045f), new(0.165f, 0.022f, 0.205f)), new(0, 1.744f, 0), Turn.Pitch(-11)), colour),
    ];

    /// <summary>A piece of its own, which keeps its corners when the rest of the hat loses them.</summary>
    private static Part Brim(Build build, Field shape, int colour) => new("brim", build.Head(shape), colour, 420, 0.005f, Bone.Head);

    private static Part[] Make(Build build, Field shape, int colour, int band, int triangles = 560, float fine = 0.006f) =>
    [
        new("hat", build.Head(shape), colour, triangles, fine, Bone.Head),
        new("hat band", build.Head(Form.Common(Form.Grow(Crown, 0.009f),
            Form.Block(new(0, 1.776f, 0), new(0.2f, 0.012f, 0.2f), 0.003f), 0.003f)), band, 160, 0.005f, Bone.Head),
    ];
}
