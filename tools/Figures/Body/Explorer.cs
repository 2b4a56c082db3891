using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>The player's character: a light field suit with scarf, goggles and a pack.</summary>
static class Explorer
{
    public static Figure Make()
    {
        var palette = new Palette();
        int jacket = palette.Add(0xD8562A), trousers = palette.Add(0x2C3B52), leather = palette.Add(0x53382A),
            cream = palette.Add(0xEADFC8), skin = palette.Add(0xD99A72), hair = palette.Add(0x3A2620),
            pack = palette.Add(0x2E7D78), sole = palette.Add(0x1E2229), visor = palette.Add(0x3FD0E0);

        var trunk = Loft.Upright(0.01f,
            new(0.90f, 0, -0.004f, 0.170f, 0.112f, 0.122f, 2.3f),
            new(0.97f, 0, -0.004f, 0.163f, 0.110f, 0.118f, 2.3f),
            new(1.06f, 0, -0.002f, 0.141f, 0.099f, 0.097f, 2.3f),
            new(1.16f, 0, -0.004f, 0.149f, 0.108f, 0.100f, 2.3f),
            new(1.28f, 0, -0.006f, 0.168f, 0.124f, 0.112f, 2.4f),
            new(1.36f, 0, -0.010f, 0.170f, 0.116f, 0.112f, 2.4f),
            new(1.43f, 0, -0.014f, 0.140f, 0.086f, 0.098f, 2.2f),
            new(1.475f, 0, -0.018f, 0.080f, 0.064f, 0.076f));
        var sleeves = Form.Both(Loft.Sideways(0.004f,
            new(0.120f, 1.400f, -0.014f, 0.058f, 0.060f),
            new(0.195f, 1.412f, -0.018f, 0.064f, 0.062f),
            new(0.270f, 1.415f, -0.019f, 0.054f, 0.054f),
            new(0.360f, 1.416f, -0.021f, 0.049f, 0.049f),
            new(0.448f, 1.418f, -0.022f, 0.045f, 0.046f),
            new(0.520f, 1.418f, -0.018f, 0.046f, 0.046f),
            new(0.620f, 1.418f, -0.015f, 0.039f, 0.038f),
            new(0.668f, 1.418f, -0.014f, 0.040f, 0.039f)));
        var coat = Form.Join(0.055f, trunk, sleeves);

        var legs = Form.Both(Loft.Upright(0.01f,
            new(0.24f, 0.100f, -0.018f, 0.044f, 0.044f, 0.046f),
            new(0.33f, 0.099f, -0.014f, 0.050f, 0.048f, 0.058f),
            new(0.42f, 0.098f, -0.006f, 0.054f, 0.054f, 0.060f),
            new(0.51f, 0.097f, 0.006f, 0.058f, 0.060f, 0.054f),
            new(0.62f, 0.097f, 0.004f, 0.068f, 0.070f, 0.066f),
            new(0.75f, 0.094f, 0.002f, 0.080f, 0.080f, 0.082f),
            new(0.88f, 0.086f, 0, 0.086f, 0.090f, 0.100f)));
        var pelvis = Loft.Upright(0.03f,
            new(0.83f, 0, -0.004f, 0.150f, 0.088f, 0.100f, 2.3f),
            new(0.90f, 0, -0.004f, 0.160f, 0.102f, 0.114f, 2.3f),
            new(1.02f, 0, -0.004f, 0.142f, 0.096f, 0.100f, 2.3f));
        var trouser = Form.Join(0.035f, legs, pelvis);

        var shaft = Loft.Upright(0.006f,
            new(0.06f, 0.099f, -0.024f, 0.042f, 0.048f, 0.046f),
            new(0.13f, 0.099f, -0.022f, 0.045f, 0.050f, 0.048f),
            new(0.24f, 0.099f, -0.018f, 0.053f, 0.054f, 0.058f),
            new(0.34f, 0.098f, -0.012f, 0.062f, 0.060f, 0.070f));
        var shoe = Loft.Ahead(0.02f,
            new(-0.085f, 0.098f, 0.035f, 0.038f, 0.055f, 0.05f, 2.4f),
            new(-0.030f, 0.098f, 0.035f, 0.045f, 0.070f, 0.05f, 2.4f),
            new(0.050f, 0.101f, 0.030f, 0.047f, 0.062f, 0.05f, 2.4f),
            new(0.120f, 0.105f, 0.026f, 0.053f, 0.042f, 0.05f, 2.4f),
            new(0.195f, 0.106f, 0.026f, 0.044f, 0.032f, 0.05f, 2.4f));
        var boots = Form.Both(Form.Common(Form.Join(0.03f, shaft, shoe), Form.Behind(new(0, 0.016f, 0), -Vector3.UnitY)));
        var soles = Form.Both(Form.Common(Form.Grow(shoe, 0.006f),
            Form.Common(Form.Behind(new(0, 0, 0), -Vector3.UnitY), Form.Behind(new(0, 0.024f, 0), Vector3.UnitY)), 0.006f));

        var hands = Form.Both(Hand());
        var skull = Form.Join(0.05f,
            Form.Egg(new(0, 1.690f, -0.006f), new(0.080f, 0.092f, 0.098f)),
            Form.Egg(new(0, 1.615f, 0.022f), new(0.058f, 0.066f, 0.068f)));
        var face = Form.Join(0.02f, skull,
            Form.Rod(new(0, 1.660f, 0.092f), new(0, 1.628f, 0.104f), 0.008f, 0.012f),
            Form.Both(Form.Egg(new(0.080f, 1.655f, -0.004f), new(0.012f, 0.028f, 0.018f))),
            Form.Rod(new(0, 1.44f, -0.024f), new(0, 1.60f, -0.008f), 0.056f, 0.052f));
        var goggles = Form.Common(Form.Grow(skull, 0.017f), Form.Block(new(0, 1.676f, 0.08f), new(0.1f, 0.026f, 0.085f), 0.012f), 0.01f);
        var strap = Form.Common(Form.Grow(skull, 0.019f), Form.Block(new(0, 1.676f, -0.05f), new(0.12f, 0.012f, 0.085f), 0.004f), 0.004f);
        var hairdo = Form.Cut(
            Form.Join(0.03f,
                Form.Grow(Form.Egg(new(0, 1.700f, -0.014f), new(0.084f, 0.092f, 0.100f)), 0.012f),
                Form.Rod(new(0.02f, 1.775f, 0.060f), new(-0.03f, 1.800f, -0.03f), 0.026f, 0.036f),
                Form.Rod(new(-0.045f, 1.765f, 0.05f), new(-0.055f, 1.775f, -0.03f), 0.022f, 0.032f)),
            Form.Join(0.02f,
                Form.Block(new(0, 1.62f, 0.10f), new(0.2f, 0.105f, 0.10f), 0.03f),
                Form.Behind(new(0, 1.615f, 0), new(0, 1, 0.25f))), 0.012f);

        var scarf = Form.Join(0.02f,
            Form.Hoop(new(0, 1.485f, -0.012f), 0.070f, 0.070f, 0.028f, 0.034f),
            Form.Hoop(new(0, 1.515f, -0.016f), 0.060f, 0.062f, 0.022f, 0.024f));
        var belt = Form.Common(Form.Grow(trunk, 0.010f), Form.Block(new(0, 0.995f, 0), new(0.3f, 0.021f, 0.3f), 0.004f), 0.006f);
        var pouches = Form.Join(0,
            Form.Both(Form.Block(new(0.150f, 0.975f, 0.045f), new(0.028f, 0.042f, 0.038f), 0.014f)),
            Form.Block(new(0, 0.995f, 0.118f), new(0.026f, 0.024f, 0.012f), 0.006f));
        var bag = Form.Join(0.012f,
            Form.Block(new(0, 1.275f, -0.185f), new(0.125f, 0.150f, 0.070f), 0.045f),
            Form.Block(new(0, 1.230f, -0.255f), new(0.085f, 0.070f, 0.030f), 0.022f));
        var roll = Form.Rod(new(-0.135f, 1.465f, -0.165f), new(0.135f, 1.465f, -0.165f), 0.046f, 0.046f);
        var straps = Form.Common(Form.Grow(coat, 0.009f),
            Form.Both(Form.Block(new(0.098f, 1.30f, 0.02f), new(0.021f, 0.22f, 0.20f), 0.008f)), 0.005f);

        return new Figure("explorer", Skeleton.Reference, palette,
        [
            new("coat", coat, new(0.026f, 0.026f, 0.022f), jacket),
            new("trousers", trouser, new(0.023f, 0.034f, 0.023f), trousers),
            new("boots", boots, new(0.019f, 0.022f, 0.021f), leather),
            new("soles", soles, new(0.024f, 0.014f, 0.026f), sole),
            new("hands", hands, new(0.013f, 0.010f, 0.0085f), leather),
            new("face", face, new(0.016f, 0.016f, 0.014f), skin),
            new("hair", hairdo, new(0.020f, 0.018f, 0.020f), hair, Bone.Head),
            new("goggles", goggles, new(0.018f, 0.013f, 0.018f), visor, Bone.Head, true),
            new("strap", strap, new(0.024f, 0.012f, 0.024f), sole, Bone.Head),
            new("scarf", scarf, new(0.020f, 0.017f, 0.020f), cream),
            new("belt", belt, new(0.030f, 0.020f, 0.024f), leather),
            new("pouches", pouches, new(0.018f, 0.018f, 0.018f), cream, Bone.Hips),
            new("pack", bag, new(0.032f, 0.032f, 0.026f), pack, Bone.Chest),
            new("roll", roll, new(0.034f, 0.020f, 0.020f), cream, Bone.Chest),
            new("straps", straps, new(0.020f, 0.030f, 0.020f), leather),
        ]);
    }

    static Field Hand()
    {
        var palm = Loft.Sideways(0.008f,
            new(0.640f, 1.418f, -0.014f, 0.030f, 0.031f),
            new(0.695f, 1.418f, -0.013f, 0.026f, 0.031f),
            new(0.740f, 1.417f, -0.010f, 0.020f, 0.040f, 0, 2.4f),
            new(0.792f, 1.415f, -0.010f, 0.017f, 0.043f, 0, 2.4f));
        var fingers = new Field[4];
        float[] lengths = [0.080f, 0.088f, 0.083f, 0.066f];
        for (var i = 0; i < 4; i++)
        {
            var z = 0.022f - (i * 0.0215f);
            fingers[i] = Form.Join(0.004f,
                Form.Rod(new(0.775f, 1.416f, z), new(0.828f, 1.413f, z * 1.05f), 0.0125f, 0.0118f),
                Form.Rod(new(0.828f, 1.413f, z * 1.05f), new(0.790f + lengths[i], 1.407f, z * 1.06f), 0.0118f, 0.0098f));
        }

        var thumb = Form.Join(0.01f,
            Form.Rod(new(0.712f, 1.410f, 0.010f), new(0.752f, 1.404f, 0.044f), 0.018f, 0.0135f),
            Form.Rod(new(0.752f, 1.404f, 0.044f), new(0.786f, 1.402f, 0.056f), 0.0135f, 0.0105f));
        return Form.Join(0.012f, palm, Form.Join(0.004f, fingers), thumb);
    }
}
