using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>Players' characters: a light field jacket, scarf, goggles and a pack, in colours of their own.</summary>
internal static class Explorer
{
    public static Figure Make() => Make("explorer", 0xDB5A2B, 0x2B3B54, 0x2C7F79, 0x422A22);

    /// <summary>The second player at the same machine.</summary>
    public static Figure MakeCompanion() => Make("companion", 0x1F8F8C, 0x4A3B2C, 0xE8A52E, 0xB5713A);

    /// <summary>Somebody who lives in the valley, in the green of its woods: nobody takes him for a player.</summary>
    public static Figure MakeVillager() => Make("villager", 0x7C8F3F, 0x6B5A48, 0x9A4B33, 0x2B211C);

    /// <summary>Somebody who lives in the valley, tall, with a straw hat against the sun.</summary>
    public static Figure MakeKeeper() => Make("keeper", 0xE3B23C, 0x5B4A63, 0x9C3F3A, 0x24202A, hasBun: true, 1.04f, Hat.Straw);

    /// <summary>Who brings the letters, in the red of the post, with its peaked cap.</summary>
    public static Figure MakeCourier() => Make("courier", 0xC23B3B, 0x2E3A4A, 0xE9D8B0, 0xC4622D, hasBun: true, 0.97f, Hat.Cap);

    /// <summary>Somebody old and small, with white hair and a long coat.</summary>
    public static Figure MakeElder() => Make("elder", 0x6C5B9E, 0x3D3A45, 0x7C8B6A, 0xE6E2DA, hasBun: true, 0.92f, hasLongCoat: true);

    private static Figure Make(string name, int coatColour, int trouserColour, int packColour,
        int hairColour, bool hasBun = false, float height = 1f, Hat hat = Hat.None, bool hasLongCoat = false)
    {
        var palette = new Palette();
        int orange = palette.Add(coatColour), navy = palette.Add(trouserColour), leather = palette.Add(0x5A3C2B),
            cream = palette.Add(0xEBE0CA), skin = palette.Add(hasBun ? 0xA66E4C : 0xDD9F78), hair = palette.Add(hairColour),
            teal = palette.Add(packColour), dark = palette.Add(0x20252D), cyan = palette.Add(0x43D2E2), lips = palette.Add(0xA8604A);

        var build = new Build();
        Field torso = build.Torso(0.895f);
        Field sleeves = build.Sleeves();
        Field coat = Form.Join(0.055f, torso, sleeves);
        // Below the jacket they are narrow, or they would come through its back when he crouches.
        Field trousers = Form.Common(
            build.Trousers(), Form.Join(0.02f, Form.Behind(new(0, 0.905f, 0), Vector3.UnitY), Form.Grow(torso, -0.034f)));
        Field cargo = Form.Join(0.010f, trousers, Form.Both(Form.Turned(
            Form.Block(new(0.166f, 0.70f, -0.004f), new(0.018f, 0.070f, 0.046f), 0.014f), new(0.166f, 0.70f, 0), Turn.Roll(3))));

        return new Figure(name, build, height, palette, cyan,
        [
            new("coat", coat, orange, 1600),
            new("zip", coat.Raised(0.010f).Within(new(0, 1.17f, 0.15f), new(0.008f, 0.29f, 0.15f)), cream, 130, 0.004f),
            new("cuffs", Form.Both(Loft.Sideways(0.008f,
                new(0.640f, 1.418f, -0.014f, 0.043f, 0.042f), new(0.684f, 1.418f, -0.014f, 0.040f, 0.039f))), cream, 180, 0.006f),
            new("bands", Form.Both(
                Form.Common(Form.Grow(sleeves, 0.004f), Form.Block(new(0.318f, 1.41f, 0), new(0.011f, 0.1f, 0.1f), 0.002f), 0.002f)),
                cyan, 160, 0.005f, null, true),
            // Hollow under the pads, or the cloth would come through them where somebody sits.
            new("trousers", Form.Cut(cargo, Form.Both(Form.Egg(new(0.098f, 0.520f, 0.078f), new(0.043f, 0.062f, 0.040f))), 0.006f),
                navy, 1100),
            new("knees", Form.Both(Form.Common(Form.Grow(trousers, 0.010f),
                Form.Egg(new(0.098f, 0.520f, 0.070f), new(0.046f, 0.068f, 0.060f)), 0.008f)), leather, 160, 0.006f),
            new("boots", Form.Both(Form.Join(0.004f, build.Boot(0.335f), Loft.Upright(0.010f,
                new(0.300f, 0.098f, -0.014f, 0.063f, 0.062f, 0.070f), new(0.350f, 0.098f, -0.012f, 0.068f, 0.066f, 0.076f)))),
                    leather, 760),
            new("soles", Form.Both(build.Sole()), dark, 260, 0.006f),
            new("hands", build.Hands(), leather, 1300, 0.0045f),
            .. Head(skin, hair, dark, cyan, lips, build, hasBun && hat == Hat.None),
            .. HatOf(hat, hat == Hat.Cap ? orange : cream, dark),
            .. hasLongCoat ? Skirt(orange, cream) : [],
            Scarf(torso, cream),
            new("belt", torso.Raised(0.009f).Within(new(0, 0.995f, 0), new(0.3f, 0.020f, 0.3f)), leather, 240, 0.005f),
            new("pouches", Form.Join(0,
                Form.Both(Form.Block(new(0.148f, 0.975f, 0.045f), new(0.027f, 0.040f, 0.036f), 0.012f)),
                Form.Block(new(0, 0.995f, 0.112f), new(0.024f, 0.022f, 0.010f), 0.005f)), cream, 220, 0.006f, Bone.Hips),
            .. Pack(torso, coat, teal, cream, leather),
        ]);
    }

    internal enum Hat
    {
        None,
        Straw,
        Cap,
    }

    internal static Part[] HatOf(Hat hat, int colour, int band)
    {
        if (hat == Hat.None)
        {
            return [];
        }

        Field crown = Form.Common(Form.Egg(new(0, 1.752f, -0.014f), new(0.112f, 0.096f, 0.124f)),
            Form.Block(new(0, 1.83f, 0), new(0.2f, 0.085f, 0.2f), 0.01f), 0.012f);
        Field brim = hat == Hat.Straw
            ? Form.Egg(new(0, 1.752f, -0.010f), new(0.235f, 0.014f, 0.245f))
            : Form.Turned(Form.Egg(new(0, 1.755f, 0.125f), new(0.088f, 0.010f, 0.075f)), new(0, 1.755f, 0.08f), Turn.Pitch(14));
        return
        [
            new("hat", Build.Head(Form.Join(0.008f, crown, brim)), colour, 620, 0.006f, Bone.Head),
            new("hat band", Build.Head(Form.Common(Form.Grow(crown, 0.006f),
                Form.Block(new(0, 1.772f, 0), new(0.2f, 0.012f, 0.2f), 0.003f), 0.003f)), band, 160, 0.005f, Bone.Head),
        ];
    }

    internal static Part Scarf(Field torso, int colour) =>
        new("scarf", Form.Join(0.018f,
            Form.Hoop(new(0, 1.490f, -0.010f), 0.072f, 0.072f, 0.029f, 0.033f),
            Form.Hoop(new(0, 1.522f, -0.016f), 0.062f, 0.064f, 0.021f, 0.022f),
            Form.Common(torso.Raised(0.016f), Form.Turned(
                Form.Egg(new(0.050f, 1.400f, 0.10f), new(0.030f, 0.095f, 0.08f)), new(0.050f, 1.400f, 0), Turn.Roll(10)), 0.012f)),
                    colour, 460);

    /// <summary>The lower half of a coat that reaches to the knees.</summary>
    private static Part[] Skirt(int colour, int hem) =>
    [
        new("skirt", Loft.Upright(0.012f,
            new(0.560f, 0, -0.012f, 0.215f, 0.170f), new(0.760f, 0, -0.010f, 0.198f, 0.152f), new(0.930f, 0, -0.008f, 0.186f, 0.140f)),
                colour, 620, 0.010f),
        new("hem", Loft.Upright(0.006f,
            new(0.552f, 0, -0.012f, 0.220f, 0.175f), new(0.580f, 0, -0.012f, 0.218f, 0.173f)), hem, 160, 0.008f),
    ];

    internal static Part[] Head(int skin, int hair, int dark, int cyan, int lips, Build build, bool hasBun)
    {
        Field nose = Form.Egg(new(0, 1.640f, 0.11f), new(0.017f, 0.017f, 0.05f));
        Field frame = Form.Cut(Form.Common(
            Form.Grow(Build.Skull, 0.014f), Form.Block(new(0, 1.677f, 0.08f), new(0.1f, 0.031f, 0.085f), 0.014f), 0.006f), nose, 0.006f);
        Field lens = Form.Cut(Form.Common(
            Form.Grow(Build.Skull, 0.020f), Form.Block(new(0, 1.678f, 0.085f), new(0.086f, 0.022f, 0.075f), 0.012f), 0.008f), nose, 0.006f);
        Field strap = Form.Common(
            Form.Grow(Build.Skull, 0.021f), Form.Block(new(0, 1.680f, -0.05f), new(0.12f, 0.012f, 0.085f), 0.004f), 0.004f);
        Field locks = Form.Join(0.016f,
            Form.Egg(new(0, 1.700f, -0.016f), new(0.093f, 0.098f, 0.108f)),
            Form.Rod(new(-0.046f, 1.758f, 0.066f), new(-0.060f, 1.776f, -0.040f), 0.026f, 0.019f),
            Form.Rod(new(-0.010f, 1.772f, 0.080f), new(-0.026f, 1.806f, -0.022f), 0.032f, 0.017f),
            Form.Rod(new(0.032f, 1.763f, 0.072f), new(0.022f, 1.796f, -0.038f), 0.028f, 0.016f),
            Form.Rod(new(0.063f, 1.742f, 0.046f), new(0.064f, 1.760f, -0.044f), 0.022f, 0.017f));
        Field hairdo = Form.Cut(locks, Form.Join(0.02f,
            Form.Block(new(0, 1.62f, 0.11f), new(0.2f, 0.108f, 0.105f), 0.03f),
            Form.Behind(new(0, 1.612f, 0), new(0, 1, 0.25f))), 0.010f);
        if (hasBun)
        {
            hairdo = Form.Join(0.012f, hairdo, Form.Egg(new(0, 1.775f, -0.108f), new(0.048f, 0.044f, 0.046f)));
        }

        return
        [
            new("face", Form.Join(0.02f, Build.Head(Build.Face), build.Neck()), skin, 860, 0.006f),
            new("mouth", Build.Head(Form.Egg(Form.Front(Build.Skull, 0, 1.604f) - new Vector3(0, 0, 0.002f), new(0.021f, 0.0042f, 0.004f))),
                lips, 44, 0.0025f, Bone.Head),
            new("hair", Build.Head(hairdo), hair, 620, 0.006f, Bone.Head),
            new("frame", Build.Head(frame), dark, 220, 0.004f, Bone.Head),
            new("lens", Build.Head(lens), cyan, 240, 0.004f, Bone.Head, true),
            new("strap", Build.Head(strap), dark, 130, 0.005f, Bone.Head),
        ];
    }

    private static Part[] Pack(Field torso, Field coat, int teal, int cream, int leather)
    {
        Field bag = Form.Join(0.010f,
            Form.Block(new(0, 1.255f, -0.164f), new(0.106f, 0.118f, 0.048f), 0.036f),
            Form.Block(new(0, 1.215f, -0.212f), new(0.070f, 0.054f, 0.018f), 0.016f),
            Form.Both(Form.Block(new(0.112f, 1.212f, -0.162f), new(0.018f, 0.056f, 0.032f), 0.015f)));
        Field roll = Form.Rod(new(-0.115f, 1.408f, -0.160f), new(0.115f, 1.408f, -0.160f), 0.035f, 0.035f);
        Field over = coat.Raised(0.008f).Within(new(0.094f, 1.34f, 0), new(0.020f, 0.135f, 0.3f));
        // Below the chest the strap runs back and ends under the arm: on the back, which stretches when he crouches, it would leave the pack
        // and go down in the jacket.
        Field under = Form.Common(torso.Raised(0.010f), Form.Common(
            Form.Turned(Form.Block(new(0.23f, 1.172f, 0), new(0.155f, 0.016f, 0.3f), 0.003f), new(0, 1.172f, 0), Turn.Pitch(-24)),
            Form.Behind(new(0, 0, -0.02f), -Vector3.UnitZ)), 0.003f);
        return
        [
            new("pack", bag, teal, 460, 0.007f, Bone.Chest),
            new("roll", roll, cream, 160, 0.008f, Bone.Chest),
            new("ties", Form.Both(Form.Common(Form.Grow(roll, 0.005f),
                Form.Block(new(0.070f, 1.408f, -0.16f), new(0.010f, 0.1f, 0.1f), 0.002f), 0.003f)), leather, 150, 0.005f, Bone.Chest),
            new("straps", Form.Both(over), leather, 300, 0.005f),
            new("lower straps", Form.Both(under), leather, 160, 0.005f, Bone.Chest),
            new("clip", torso.Raised(0.009f).Within(new(0, 1.300f, 0.15f), new(0.085f, 0.008f, 0.12f)), leather, 60, 0.004f),
        ];
    }
}
