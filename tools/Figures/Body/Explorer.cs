/*
 * Dresses the two player characters. Both entry methods pass name, colours, face and hair to the
 * private Make, which takes the body from a Build with default measures and returns one Figure
 * made of parts. Belt, zip, shoulder straps and clip are cut from the raised torso or coat, so
 * they follow when the jacket changes shape; cuffs, pouches and pack sit at fixed places and have
 * to be moved by hand. Goggles and hair are enlarged by way of build.Head.
 */
using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>Players' characters: a light field jacket, scarf, goggles and a pack, in colours of their own.</summary>
internal static class Explorer
{
    private const int Leather = 0x5A3C2B, Cream = 0xEBE0CA, Dark = 0x20252D, Cyan = 0x43D2E2;

    public static Figure Make() => Make("explorer", 0xDB5A2B, 0x2B3B54, 0x2C7F79,
        new(0xE3A67E, 0x422A22, 0x3E7C8C, Jaw: 1.04f), Hair.Short);

    /// <summary>The second player at the same machine.</summary>
    public static Figure MakeCompanion() => Make("companion", 0x1F8F8C, 0x4A3B2C, 0xE8A52E,
        new(0x9A6243, 0x2E1D1A, 0x5B3A1E, Jaw: 0.94f, Brow: 0.8f), Form.Join(0.012f, Hair.Parted, Hair.Bun));

    private static Figure Make(string name, int coatColour, int trouserColour, int packColour, Face face, Field hair)
    {
        // The default build has girth 1 and no shoulder offset, and the fixed numbers below are
        // made for it: cuffs at 0.640 to 0.684 would no longer meet the sleeve ends if Shoulders
        // moved those outward.
        var build = new Build();
        Field torso = build.Torso(0.895f);
        Field sleeves = build.Sleeves();
        Field coat = Form.Join(0.055f, torso, sleeves);
        // Below the jacket they are narrow, or they would come through its back when he crouches.
        Field trousers = Form.Common(
            build.Trousers(), Form.Join(0.02f, Form.Behind(new(0, 0.905f, 0), Vector3.UnitY), Form.Grow(torso, -0.034f)));
        // The thigh pockets go only into the trousers part; the knee pads grow from `trousers`,
        // which has none.
        Field cargo = Form.Join(0.010f, trousers, Form.Both(Form.Turned(
            Form.Block(new(0.166f, 0.70f, -0.004f), new(0.018f, 0.070f, 0.046f), 0.014f), new(0.166f, 0.70f, 0), Turn.Roll(3))));

        // Pieces overlap so that no gap opens between them: the hands begin at 0.640 inside
        // sleeves that end at 0.668, and the trouser legs begin at 0.24 inside boots that reach up
        // to 0.350. Keep such overlaps when changing a length.
        return new Figure(name, build, 1, Cyan,
        [
            new("coat", coat, coatColour, 1400),
            new("zip", coat.Raised(0.010f).Within(new(0, 1.17f, 0.15f), new(0.008f, 0.29f, 0.15f)), Cream, 130, 0.004f),
            new("cuffs", Form.Both(Loft.Sideways(0.008f,
                new(0.640f, 1.418f, -0.014f, 0.043f, 0.042f), new(0.684f, 1.418f, -0.014f, 0.040f, 0.039f))), Cream, 180, 0.006f),
            new("bands", Form.Both(
                Form.Common(Form.Grow(sleeves, 0.004f), Form.Block(new(0.318f, 1.41f, 0), new(0.011f, 0.1f, 0.1f), 0.002f), 0.002f)),
                Cyan, 160, 0.005f, null, true),
            // Hollow under the pads, or the cloth would come through them where somebody sits.
            new("trousers", Form.Cut(cargo, Form.Both(Form.Egg(new(0.098f, 0.520f, 0.078f), new(0.043f, 0.062f, 0.040f))), 0.006f),
                trouserColour, 980),
            new("knees", Form.Both(Form.Common(Form.Grow(trousers, 0.010f),
                Form.Egg(new(0.098f, 0.520f, 0.070f), new(0.046f, 0.068f, 0.060f)), 0.008f)), Leather, 160, 0.006f),
            new("boots", Form.Both(Form.Join(0.004f, build.Boot(0.335f), Loft.Upright(0.010f,
                new(0.300f, 0.098f, -0.014f, 0.063f, 0.062f, 0.070f), new(0.350f, 0.098f, -0.012f, 0.068f, 0.066f, 0.076f)))),
                    Leather, 680),
            new("soles", Form.Both(build.Sole()), Dark, 260, 0.006f),
            new("hands", build.Hands(), Leather, 1300, 0.0045f),
            .. face.Parts(build),
            new("hair", build.Head(hair), face.Hair, 620, 0.006f, Bone.Head),
            .. Goggles(build),
            Scarf(torso, Cream),
            new("belt", torso.Raised(0.009f).Within(new(0, 0.995f, 0), new(0.3f, 0.020f, 0.3f)), Leather, 240, 0.005f),
            new("pouches", Form.Join(0,
                Form.Both(Form.Block(new(0.148f, 0.975f, 0.045f), new(0.027f, 0.040f, 0.036f), 0.012f)),
                Form.Block(new(0, 0.995f, 0.112f), new(0.024f, 0.022f, 0.010f), 0.005f)), Cream, 220, 0.006f, Bone.Hips),
            .. Pack(torso, coat, packColour),
        ]);
    }

    /// <summary>
    /// The hanging end is what the raised torso and a tilted egg have in common, so it lies on the
    /// chest like cloth. The two hoops around the neck have sizes of their own and do not follow
    /// the torso.
    /// </summary>
    internal static Part Scarf(Field torso, int colour) =>
        new("scarf", Form.Join(0.018f,
            Form.Hoop(new(0, 1.490f, -0.010f), 0.072f, 0.072f, 0.029f, 0.033f),
            Form.Hoop(new(0, 1.522f, -0.016f), 0.062f, 0.064f, 0.021f, 0.022f),
            Form.Common(torso.Raised(0.016f), Form.Turned(
                Form.Egg(new(0.050f, 1.400f, 0.10f), new(0.030f, 0.095f, 0.08f)), new(0.050f, 1.400f, 0), Turn.Roll(10)), 0.012f)),
                    colour, 460);

    /// <summary>Pushed up on the hair: everybody sees his eyes.</summary>
    private static Part[] Goggles(Build build)
    {
        // Stands for the skull at natural size. The bridge of the frame takes it grown by 0.006
        // and the strap by 0.004, so the frame lies over the strap where they meet.
        Field round = Form.Egg(new(0, 1.692f, -0.012f), new(0.097f, 0.104f, 0.110f));
        Field glasses = Form.Both(Form.Egg(new(0.036f, 1.692f, 0.108f), new(0.036f, 0.027f, 0.030f)));
        return
        [
            new("frame", Up(Form.Join(0.008f, glasses,
                Form.Common(Form.Grow(round, 0.006f), Form.Block(new(0, 1.692f, 0.09f), new(0.07f, 0.014f, 0.06f), 0.006f), 0.004f))),
                Dark, 260, 0.004f, Bone.Head),
            new("lens", Up(Form.Both(Form.Egg(new(0.036f, 1.692f, 0.124f), new(0.028f, 0.020f, 0.0185f)))), Cyan, 130, 0.004f, Bone.Head,
                true),
            new("strap", Up(Form.Common(Form.Grow(round, 0.004f), Form.Block(new(0, 1.692f, -0.03f), new(0.14f, 0.007f, 0.13f), 0.004f),
                0.004f)),
                Dark, 150, 0.005f, Bone.Head),
        ];

        // Turned first and enlarged afterwards, because the pivot at 1.692 is given at natural
        // size. Once enlarged it would lie at 1.575 + 0.117 * 1.2, about 1.715.
        Field Up(Field what) => build.Head(Form.Turned(what, new(0, 1.692f, -0.012f), Turn.Pitch(-40)));
    }

    /// <summary>What only players carry on their backs.</summary>
    private static Part[] Pack(Field torso, Field coat, int colour)
    {
        Field bag = Form.Join(0.010f,
            Form.Block(new(0, 1.255f, -0.164f), new(0.106f, 0.118f, 0.048f), 0.036f),
            Form.Block(new(0, 1.215f, -0.212f), new(0.070f, 0.054f, 0.018f), 0.016f),
            Form.Both(Form.Block(new(0.112f, 1.212f, -0.162f), new(0.018f, 0.056f, 0.032f), 0.015f)));
        // Rests on the bag: its centre at 1.408 less its radius of 0.035 is 1.373, the same as the
        // top of the main block, 1.255 + 0.118.
        Field roll = Form.Rod(new(-0.115f, 1.408f, -0.160f), new(0.115f, 1.408f, -0.160f), 0.035f, 0.035f);
        // Cut from the coat and not from the torso, because at the shoulder the sleeves are joined
        // in and the cloth lies further out.
        Field over = coat.Raised(0.008f).Within(new(0.094f, 1.34f, 0), new(0.020f, 0.135f, 0.3f));
        // Below the chest the strap runs back and ends under the arm: on the back, which stretches when he crouches, it would
        // leave the pack and go down in the jacket.
        Field under = Form.Common(torso.Raised(0.010f), Form.Common(
            Form.Turned(Form.Block(new(0.23f, 1.172f, 0), new(0.155f, 0.016f, 0.3f), 0.003f), new(0, 1.172f, 0), Turn.Pitch(-24)),
            Form.Behind(new(0, 0, -0.02f), -Vector3.UnitZ)), 0.003f);
        // Bag, roll, ties and lower straps are all given to Bone.Chest, so that they move as one.
        // A further piece fixed to the bag needs the same bone.
        return
        [
            new("pack", bag, colour, 460, 0.007f, Bone.Chest),
            new("roll", roll, Cream, 160, 0.008f, Bone.Chest),
            new("ties", Form.Both(Form.Common(Form.Grow(roll, 0.005f),
                Form.Block(new(0.070f, 1.408f, -0.16f), new(0.010f, 0.1f, 0.1f), 0.002f), 0.003f)), Leather, 150, 0.005f, Bone.Chest),
            new("straps", Form.Both(over), Leather, 300, 0.005f),
            new("lower straps", Form.Both(under), Leather, 160, 0.005f, Bone.Chest),
            new("clip", torso.Raised(0.009f).Within(new(0, 1.300f, 0.15f), new(0.085f, 0.008f, 0.12f)), Leather, 60, 0.004f),
        ];
    }
}
