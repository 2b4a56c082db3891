/*
 * Builds two heavy figures, a guard and a friendly comrade, from one armoured body. Both public
 * methods run the private Make, which takes torso, sleeves and trousers from one Build, joins them
 * into the suit, and hands the same fields to Trunk and Limbs, so that most plates are the
 * clothing's own surface, raised and cropped. The head is the main branch: Helmet for the guard,
 * Uncovered for the comrade. Positions are typed for a figure standing along y, facing +z, with
 * its arms stretched out along x.
 */
using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>A heavy in plum plates with a peaked helmet: taller and broader than the explorer, with an amber eye.</summary>
internal static class Guard
{
    public static Figure Make() => Make("guard", 0x75508F, 0xFFBE3D);

    /// <summary>
    /// One of the player's side: a face, a scarf and a broad hat, which nobody takes for an enemy even from afar or behind.
    /// </summary>
    public static Figure Friend() => Make("comrade", 0x2F9C8A, 0xBFF6FF, isFriend: true);

    private static Figure Make(string name, int plates, int light, bool isFriend = false)
    {
        const int Suit = 0x3A3F49, Dark = 0x23262D, Brass = 0xC2924A;
        // The last argument is the one measure of the build that differs: 1.2 for the comrade,
        // 1.08 for the guard.
        var build = new Build(1.12f, 1.18f, 1.20f, 1.14f, 0.028f, isFriend ? 1.2f : 1.08f);
        Field torso = build.Torso(0.93f);
        Field sleeves = build.Sleeves(0.69f);
        Field trousers = build.Trousers();
        // The separate fields stay in use after this join, because the plates are raised from
        // torso, sleeves and trousers and not from the joined body.
        Field body = Form.Join(0.02f, Form.Join(0.06f, torso, sleeves), trousers);
        Field boots = build.Boot(0.30f);

        // The number after a part's colour is its triangle count and the next its fineness, as
        // Hats.Make names them. Where the fineness is left out, the part's default applies.
        return new Figure(name, build, 1.05f, light,
        [
            new("suit", body, Suit, 1900),
            new("boots", Form.Both(boots), Dark, 520),
            new("soles", Form.Both(build.Sole()), Dark, 200, 0.006f),
            new("hands", build.Hands(), Dark, 1100, 0.0045f),
            .. Trunk(torso, plates, Brass, light, Dark),
            .. Limbs(sleeves, trousers, plates, Brass),
            .. isFriend ? Uncovered(torso, build) : Helmet(plates, Dark, light, Brass, build),
        ]);
    }

    private static Part[] Uncovered(Field torso, Build build)
    {
        // The face is made once because the hair below takes its colour from it, so both stay
        // matched.
        var face = new Face(0xF2C4A0, 0xEAC98C, 0x6B4A2A, Wide: 1.03f, Jaw: 1.12f, Brow: 1.2f);
        return
        [
            .. face.Parts(build),
            new("hair", build.Head(Hair.Plain), face.Hair, 300, 0.006f, Bone.Head, Dye: Dye.Hair),
            .. Hats.Straw(build, 0xEBE0CA, 0x23262D),
            Explorer.Scarf(torso.Raised(0.02f), 0xF4F1EA) with { Dye = Dye.Cloth },
        ];
    }

    private static Part[] Trunk(Field torso, int plate, int brass, int amber, int dark)
    {
        // The chest plate is cut out at the arms, keeled in front, and runs to a point over the belly.
        Field keel = Form.Join(0.05f, torso.Raised(0.020f), Form.Rod(new(0, 1.40f, 0.085f), new(0, 1.20f, 0.118f), 0.030f, 0.036f));
        // The raised torso with its keel is kept only inside the block; then the arm holes and two
        // slanted blocks at the lower edge are taken away. Those blocks, rolled 20 degrees and
        // mirrored, leave the point in the middle.
        Field chest = Form.Cut(
            Form.Common(keel, Form.Block(new(0, 1.298f, 0), new(0.18f, 0.150f, 0.3f), 0.03f), 0.008f),
            Form.Join(0.01f,
                Form.Both(Form.Egg(new(0.228f, 1.405f, -0.01f), new(0.085f, 0.130f, 0.3f))),
                Form.Both(Form.Turned(
                    Form.Block(new(0.16f, 1.125f, 0), new(0.17f, 0.040f, 0.4f), 0.01f), new(0, 1.125f, 0), Turn.Roll(20)))), 0.008f);
        Field bands = Form.Join(0.002f,
            torso.Raised(0.012f).Within(new(0, 1.105f, 0), new(0.3f, 0.022f, 0.3f)),
            torso.Raised(0.012f).Within(new(0, 1.050f, 0), new(0.3f, 0.022f, 0.3f)));
        // The rods set the depth of the lights: their centre at z -0.215 less their radius 0.032
        // gives -0.247, where the lights are centred. Move both together.
        Field pack = Form.Join(0.008f,
            Form.Block(new(0, 1.290f, -0.180f), new(0.100f, 0.115f, 0.045f), 0.022f),
            Form.Both(Form.Rod(new(0.070f, 1.19f, -0.215f), new(0.070f, 1.40f, -0.215f), 0.032f, 0.032f)));
        // The lamp takes its place from the chest's front at x 0.085, y 1.345, so it follows a
        // reshaped chest, but its turning point at z 0.12 is typed and does not.
        return
        [
            new("chest plate", chest, plate, 620, 0.006f),
            new("belly", bands, dark, 340, 0.006f),
            new("lamp", Form.Turned(
                Form.Egg(Form.Front(chest, 0.085f, 1.345f), new(0.019f, 0.019f, 0.008f)), new(0.085f, 1.345f, 0.12f), Turn.Yaw(24)),
                amber, 60, 0.004f, Bone.Chest, true),
            new("belt", torso.Raised(0.014f).Within(new(0, 0.990f, 0), new(0.3f, 0.023f, 0.3f)), brass, 220, 0.006f),
            new("boxes", Form.Join(0,
                Form.Both(Form.Block(new(0.176f, 0.962f, 0.026f), new(0.028f, 0.052f, 0.045f), 0.010f)),
                Form.Block(new(0, 0.990f, 0.132f), new(0.036f, 0.028f, 0.012f), 0.006f)), dark, 200, 0.006f, Bone.Hips),
            new("pack", pack, dark, 340, 0.007f, Bone.Chest),
            new("lights", Form.Both(Form.Block(new(0.070f, 1.315f, -0.247f), new(0.008f, 0.050f, 0.006f), 0.003f)),
                amber, 80, 0.004f, Bone.Chest, true),
        ];
    }

    private static Part[] Limbs(Field sleeves, Field trousers, int plate, int brass)
    {
        // Two half-spaces trim the egg: one takes what lies inward of x 0.166, the other what lies
        // under a plane that rises outward, from y 1.410 at x 0.2 to 1.435 at x 0.3.
        Field shoulder = Form.Cut(
            Form.Egg(new(0.226f, 1.432f, -0.018f), new(0.094f, 0.084f, 0.098f)),
            Form.Join(0.005f, Form.Behind(new(0.2f, 1.410f, 0), new(-0.25f, 1, 0)), Form.Behind(new(0.166f, 0, 0), Vector3.UnitX)), 0.010f);
        Field forearm = Form.Both(
            Form.Common(sleeves.Raised(0.012f), Form.Block(new(0.612f, 1.440f, -0.014f), new(0.082f, 0.050f, 0.09f), 0.015f), 0.008f));
        Field thigh = Form.Common(trousers.Raised(0.014f), Form.Both(Form.Turned(
            Form.Block(new(0.165f, 0.715f, 0.020f), new(0.080f, 0.095f, 0.095f), 0.030f), new(0.165f, 0.715f, 0), Turn.Yaw(20))), 0.008f);
        // The shin has its own loft instead of raised trousers. Loft takes its ends from the first
        // and last ring, so those must stay the lowest and highest. The tilted plane keeps the
        // front, from z -0.008 at y 0.25 and further back toward the ankle.
        Field shin = Form.Both(Form.Common(
            Loft.Upright(0.006f,
                new(0.115f, 0.099f, -0.010f, 0.060f, 0.070f),
                new(0.200f, 0.099f, -0.010f, 0.066f, 0.074f),
                new(0.330f, 0.098f, -0.008f, 0.078f, 0.082f),
                new(0.450f, 0.098f, -0.004f, 0.078f, 0.088f)),
            Form.Behind(new(0, 0.25f, -0.008f), new(0, 0.1f, -1)), 0.008f));
        // Only what lies ahead of z 0.036 is kept, a shallow cap. It reaches down to y 0.440 and
        // so overlaps the shin's top at 0.450.
        Field knee = Form.Both(Form.Common(
            Form.Egg(new(0.099f, 0.512f, 0.030f), new(0.072f, 0.072f, 0.068f)), Form.Behind(new(0, 0, 0.036f), -Vector3.UnitZ), 0.012f));
        return
        [
            new("shoulders", Form.Both(shoulder), plate, 340, 0.006f, Bone.LeftUpperArm),
            new("rims", Form.Both(
                Form.Common(Form.Grow(shoulder, 0.004f), Form.Block(new(0.278f, 1.45f, 0), new(0.010f, 0.1f, 0.2f), 0.003f), 0.003f)),
                brass, 160, 0.005f, Bone.LeftUpperArm),
            new("forearms", forearm, plate, 280, 0.006f),
            new("thighs", thigh, plate, 240, 0.006f),
            new("shins", shin, plate, 360, 0.006f),
            new("knees", knee, brass, 160, 0.006f),
        ];
    }

    /// <summary>
    /// The colours come in another order than in Trunk, and since they are plain ints the compiler
    /// does not notice a swap.
    /// </summary>
    private static Part[] Helmet(int plate, int dark, int amber, int brass, Build build)
    {
        // Peak, crest, vents and eye are this bowl grown or shrunk and then cropped, so a change
        // here carries through to them.
        Field bowl = Form.Join(0.035f,
            Form.Egg(new(0, 1.690f, -0.010f), new(0.100f, 0.106f, 0.118f)),
            Form.Egg(new(0, 1.610f, 0.012f), new(0.082f, 0.062f, 0.092f)),
            Form.Egg(new(0, 1.600f, -0.045f), new(0.088f, 0.040f, 0.080f)));
        // The eye uses a block at the same height but 0.030 instead of 0.022 in y, on a bowl
        // shrunk by 0.007. It thus lies behind the slit, with its edges hidden by the shell.
        Field opening = Form.Block(new(0, 1.672f, 0.11f), new(0.125f, 0.022f, 0.095f), 0.010f);
        Field peak = Form.Common(Form.Grow(bowl, 0.026f), Form.Turned(
            Form.Block(new(0, 1.712f, 0.08f), new(0.13f, 0.012f, 0.10f), 0.006f), new(0, 1.712f, 0.03f), Turn.Pitch(10)), 0.006f);
        Field crest = Form.Common(Form.Grow(bowl, 0.020f), Form.Block(new(0, 1.78f, -0.06f), new(0.013f, 0.10f, 0.12f), 0.006f), 0.006f);
        // The peak is joined after the cut. Its front tilts down toward the slit, which would
        // otherwise bite into it.
        Field shell = Form.Join(0.006f, Form.Cut(bowl, opening, 0.006f), peak);
        // Both rows start at x 0.010 (0.026 - 0.016 and 0.024 - 0.014), so the mirrored halves
        // leave a bar in the middle.
        Field vents = Form.Both(Form.Common(Form.Grow(bowl, 0.005f), Form.Join(0,
            Form.Block(new(0.026f, 1.618f, 0.12f), new(0.016f, 0.004f, 0.06f), 0.002f),
            Form.Block(new(0.024f, 1.602f, 0.12f), new(0.014f, 0.004f, 0.06f), 0.002f)), 0.002f));
        // Scarf and neck do not pass through build.Head and name no head bone, unlike the rest of
        // the list.
        return
        [
            new("helmet", build.Head(shell), plate, 760, 0.0042f, Bone.Head),
            new("crest", build.Head(crest), brass, 130, 0.005f, Bone.Head),
            new("eye", build.Head(Form.Common(Form.Grow(bowl, -0.007f),
                Form.Block(new(0, 1.672f, 0.11f), new(0.13f, 0.030f, 0.10f), 0.008f), 0.004f)), amber, 200, 0.0045f, Bone.Head, true),
            new("vents", build.Head(vents), dark, 120, 0.0035f, Bone.Head),
            new("ears", build.Head(Form.Both(Form.Rod(new(0.086f, 1.650f, -0.020f), new(0.100f, 1.650f, -0.020f), 0.030f, 0.024f))),
                brass, 100, 0.005f, Bone.Head),
            new("scarf", Form.Join(0.02f, Form.Hoop(new(0, 1.476f, -0.012f), 0.098f, 0.100f, 0.022f, 0.022f),
                Form.Egg(new(0.070f, 1.440f, 0.112f), new(0.030f, 0.050f, 0.016f))), 0xF4F1EA, 210, Dye: Dye.Cloth),
            new("neck", Form.Join(0.02f, build.Neck(), Form.Hoop(new(0, 1.500f, -0.016f), 0.076f, 0.078f, 0.024f, 0.034f)), dark, 260),
        ];
    }
}
