/*
 * Models the game's characters: a method gathers measures into a Build and a Face, shapes clothes
 * as distance fields, and hands a list of parts to Figure, which turns them into skinned meshes.
 * The torso comes first, as belts, shawls, bibs and buttons are raised from it or placed on its
 * front. Neighbours share one recipe in Neighbour and add their own clothes through a callback.
 * Measures are metres at the reference size, with y up, z to the front and the left side at
 * positive x, which Form.Both mirrors. Things made for the head are at natural size until
 * build.Head has placed them.
 */
using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>The five whom one meets on the way, each told by his outline from afar and from behind; and their neighbours.</summary>
internal static class Friends
{
    /// <summary>
    /// Blond reaches a neighbour twice, as the brows through Face.Hair and as the hair through
    /// HairOf, so changing it here keeps the two alike.
    /// </summary>
    private const int Cream = 0xF1E6CF, Brass = 0xD9A845, Leather = 0x6B452E, Dark = 0x2A2630, Cloth = 0xF4F1EA, Blond = 0xEAC98C;

    /// <summary>Brings the letters: a bag, breeches, and a red ponytail.</summary>
    public static Figure Ada()
    {
        const int Red = 0xD8383A, Navy = 0x2C3E63;
        var build = new Build(0.95f, 0.94f, 0.94f);
        // Jaw scales the two lower eggs of the skull across: 0.92 takes the larger from a half
        // width of 63 mm to about 58 mm. Brow changes the height of the brows and leaves their
        // length.
        var face = new Face(0xEBB08A, 0xD65A22, 0x3F8E5B, Jaw: 0.92f, Nose: 0.88f, Brow: 0.85f);
        // The wide join fills the armpits. Where torso and sleeve are equally far, it adds a
        // quarter of the width, 0.055 / 4 or about 14 mm, and it adds nothing once the two
        // distances differ by 55 mm.
        Field torso = build.Torso(0.90f), sleeves = build.Sleeves(), coat = Form.Join(0.055f, torso, sleeves);
        // Above 0.905 the trousers remain only where they lie at least 34 mm inside the torso.
        // That is deeper than the 14 mm at which Figure drops hidden triangles, so the waist costs
        // next to nothing.
        Field legs = Inside(build.Trousers(), torso);
        // Breeches and stockings are cut from the same legs and overlap: these end at 0.450, the
        // stockings at 0.475. Without those 25 mm a slit could open at the knee.
        Field breeches = Form.Join(0.02f, legs, Form.Both(Loft.Upright(0.02f,
            new(0.455f, 0.100f, 0, 0.062f, 0.066f), new(0.540f, 0.102f, 0.004f, 0.086f, 0.090f),
            new(0.680f, 0.104f, 0.004f, 0.094f, 0.100f), new(0.820f, 0.094f, 0.002f, 0.086f, 0.094f)))).Above(0.450f);
        // Kept as a field of its own because the flap is this bag grown by 7 mm and cut at a
        // level, so it follows when the bag moves or tilts. The bag is not mirrored and hangs on
        // the left only.
        Field bag = Form.Turned(Form.Block(new(0.200f, 0.880f, -0.100f), new(0.040f, 0.084f, 0.092f), 0.018f), new(0.2f, 0.9f, 0),
            Turn.Roll(8));
        // Figure scales points and skeleton by the size after everything is modelled, so a level
        // of 0.450 here ends at about 0.437. Each part is tested against all the others for hidden
        // faces and shade, so the order of the list decides neither.
        return new Figure("courier", build, 0.97f, Brass,
        [
            new("coat", coat, Red, 1500),
            new("collar", Collar(0.030f), Cream, 240),
            Buttons(torso, 0.020f, Brass),
            Cuffs(Navy), Belt(torso, Navy),
            new("breeches", breeches, Navy, 760),
            new("stockings", Below(legs, 0.475f), Cream, 340),
            new("boots", Form.Both(build.Boot(0.235f)), Leather, 520), new("soles", Form.Both(build.Sole()), Dark, 200, 0.006f),
            new("hands", build.Hands(), face.Skin, 1150, 0.0045f),
            new("bag", bag, 0x9C5B2E, 150, 0.007f, Bone.Hips),
            new("flap", Form.Common(Form.Grow(bag, 0.007f), Form.Behind(new(0, 0.895f, 0), -Vector3.UnitY), 0.004f), 0xC97B3F, 130, 0.006f,
                Bone.Hips),
            new("letters", Form.Join(0, Form.Block(new(0.202f, 0.965f, -0.075f), new(0.008f, 0.040f, 0.046f), 0.002f),
                Form.Block(new(0.186f, 0.960f, -0.120f), new(0.007f, 0.036f, 0.042f), 0.002f)), 0xFFFDF5, 40, 0.005f, Bone.Hips),
            new("strap", Form.Common(coat.Raised(0.011f), Form.Turned(
                Form.Block(new(0.030f, 1.20f, 0), new(0.019f, 0.33f, 0.3f), 0.003f), new(0.030f, 1.20f, 0), Turn.Roll(27)), 0.003f),
                    Leather, 300, 0.005f),
            .. face.Parts(build),
            new("hair", build.Head(Hair.Parted), face.Hair, 460, 0.006f, Bone.Head),
            new("ponytail", build.Head(Hair.Ponytail), face.Hair, 260, 0.007f, Bone.Head),
            new("ribbon", build.Head(Form.Egg(new(0, 1.742f, -0.132f), new(0.035f, 0.034f, 0.014f))), Navy, 70, 0.005f, Bone.Head),
            .. Hats.Post(build, Red, Navy, Brass),
        ]);
    }

    /// <summary>Keeps the woods: a hooded cloak, a woollen cap and a beard.</summary>
    public static Figure Tam()
    {
        const int Green = 0x3F8A4A, Brown = 0x8A6642;
        var build = new Build(1.08f, 1.08f, 1.06f, 1.06f, 0.012f);
        // Long 0.004 lowers the chin by 4 mm. The egg above it sinks by 2 mm and grows by 2 mm, so
        // its top stays where it was and the cheeks don't part from the head.
        var face = new Face(0xD99B70, 0x5B351F, 0x4E7A35, Wide: 1.04f, Jaw: 1.10f, Long: 0.004f, Nose: 1.15f, Brow: 1.3f);
        Field torso = build.Torso(0.84f), sleeves = build.Sleeves(), tunic = Form.Join(0.055f, torso, sleeves);
        // Used twice, and at natural size both times: Face.Parts draws the mouth on skull and
        // beard together, and the beard's own part is put through build.Head. With two different
        // beards the mouth would sink in or float.
        Field beard = Hair.Beard(face, 0.034f);
        Field mantle = Form.Join(0.05f, torso.Raised(0.030f), sleeves.Raised(0.020f));
        // The slanted planes open the cape in front: 2 cm to each side of the middle at 1.440, and
        // 0.020 + 0.42 * 0.25, or 12.5 cm, at its lower edge of 1.190. Joining them with all that
        // lies behind z = -0.02 keeps the back whole.
        Field cape = Form.Common(mantle, Form.Join(0.02f,
            Form.Both(Form.Behind(new(0.020f, 1.440f, 0), new(-1, -0.42f, 0))), Form.Behind(new(0, 0, -0.02f), Vector3.UnitZ)), 0.008f)
                .Above(1.190f);
        // Ends the cape on the upper arms, at 0.345 to either side; the mantle follows the sleeves
        // and would otherwise run on along them.
        cape = Form.Common(cape, Form.Both(Form.Behind(new(0.345f, 0, 0), Vector3.UnitX)), 0.006f);
        // The whole bell, of which the cloak is the back. It keeps its own name because the hem
        // needs it uncut: shrunk by 12 mm, it is the core taken out of the strip below 0.605.
        Field wide = Loft.Upright(0.012f,
            new(0.575f, 0, -0.010f, 0.300f, 0.1f, 0.250f), new(0.760f, 0, -0.010f, 0.268f, 0.1f, 0.215f),
            new(1.000f, 0, -0.010f, 0.232f, 0.1f, 0.175f), new(1.220f, 0, -0.010f, 0.215f, 0.1f, 0.162f),
            new(1.420f, 0, -0.014f, 0.160f, 0.08f, 0.125f));
        // Leaves what lies behind z = -0.052. This is a solid and not a sheet, so its front face
        // runs through the body, where Figure drops the triangles that are buried deep enough.
        Field cloak = Form.Common(wide, Form.Behind(new(0, 0, -0.052f), Vector3.UnitZ), 0.010f);
        return new Figure("woodman", build, 1.03f, Brass,
        [
            new("tunic", tunic, Brown, 1300),
            Belt(torso, Leather), new("buckle", Form.Block(new(0, 0.995f, 0.128f), new(0.024f, 0.022f, 0.010f), 0.005f), Brass, 50, 0.005f,
                Bone.Hips),
            new("trousers", Inside(build.Trousers(), torso), 0x4A4034, 700),
            new("boots", Form.Both(build.Boot(0.335f)), Leather, 560), new("soles", Form.Both(build.Sole()), Dark, 200, 0.006f),
            new("hands", build.Hands(), face.Skin, 1150, 0.0045f),
            new("cape", cape, Green, 620),
            new("cloak", cloak, Green, 520, 0.010f, Hangs: 0.6f),
            new("hem", Form.Cut(Form.Common(Form.Grow(cloak, 0.005f), Form.Behind(new(0, 0.605f, 0), Vector3.UnitY), 0.004f),
                Form.Grow(Form.Join(0, wide, Form.Behind(new(0, 0.5f, 0), Vector3.UnitY)), -0.012f)), 0xC9B45A, 260, 0.008f, Hangs: 0.6f),
            new("hood", Form.Join(0.03f, Form.Hoop(new(0, 1.492f, -0.020f), 0.088f, 0.092f, 0.030f, 0.036f),
                Form.Egg(new(0, 1.455f, -0.130f), new(0.092f, 0.075f, 0.062f)),
                    Form.Egg(new(0, 1.385f, -0.165f), new(0.040f, 0.060f, 0.035f))),
                0x4C9C57, 420),
            new("clasp", Form.Egg(new(0, 1.452f, 0.108f), new(0.020f, 0.020f, 0.010f)), Brass, 60, 0.004f, Bone.Chest),
            .. face.Parts(build, beard),
            new("beard", build.Head(beard), face.Hair, 460, 0.005f, Bone.Head),
            new("hair", build.Head(Hair.Plain), face.Hair, 260, 0.006f, Bone.Head),
            .. Hats.Woollen(build, 0xD9622E, 0xF0C46A),
        ]);
    }

    /// <summary>Plays the piano, old and small: a long dress, a shawl, and white hair piled up.</summary>
    public static Figure Una()
    {
        const int Violet = 0x7A55B5, Sunny = 0xFFCB3D, White = 0xF7F3EC, Gold = 0xE8B84A;
        var build = new Build(1.02f, 0.98f, 1, 0.96f, 0, 1.28f);
        var face = new Face(0xAD7550, White, 0x4A2C1A, Wide: 1.06f, Jaw: 1.10f, Nose: 1.05f, Brow: 0.9f);
        Field torso = build.Torso(0.93f), sleeves = build.Sleeves();
        // The hem is this skirt grown by 6 mm and kept below 0.125, a band of 5 cm over the lower
        // edge at 0.075. Raising the first section means raising that level too.
        Field skirt = Loft.Upright(0.014f,
            new(0.075f, 0, 0.004f, 0.232f, 0.205f), new(0.300f, 0, 0, 0.214f, 0.180f), new(0.600f, 0, -0.004f, 0.200f, 0.158f),
            new(0.850f, 0, -0.006f, 0.188f, 0.140f), new(1.000f, 0, -0.004f, 0.152f, 0.110f));
        // Two joins, since the widths differ: 3 cm smooths the waist, while the sleeves need 5.5
        // cm for the armpits.
        Field dress = Form.Join(0.055f, Form.Join(0.03f, torso, skirt), sleeves);
        // Hem keeps what lies above 1.085 + 0.8 * |x|: the edge is at 1.085 in the middle and at
        // 1.245 when 20 cm aside. Depth plays no part, so front and back get the same point.
        Field shawl = Form.Common(Form.Join(0.05f, torso.Raised(0.026f), sleeves.Raised(0.017f)),
            Hem(0), 0.008f);
        // Must come before the fringe, which is grown from the finished shawl and so stops near
        // the same place on the arms.
        shawl = Form.Common(shawl, Form.Both(Form.Behind(new(0.390f, 0, 0), Vector3.UnitX)), 0.006f);
        // A strip along the slanted edge. It reaches 8 mm beyond the shawl, measured square to the
        // edge, because the grown shawl ends before the plane grown by 12 mm does; the cut takes
        // away all that is more than 20 mm above the edge.
        Field fringe = Form.Cut(Form.Common(Form.Grow(shawl, 0.008f), Form.Grow(Hem(0), 0.012f), 0.004f), Hem(0.020f), 0.004f);
        // 0.0345 is how far aside Face puts the eyes, so a change there belongs here too. The ring
        // spans x from 0.0075 to 0.0615; the bridge reaches out to 0.010 and the side pieces begin
        // at 0.060, so all of them touch. Its centre stands 12 mm before the skull.
        Field ring = Form.Both(Ring(new(Form.Front(face.Skull, 0.0345f, 1.650f) + new Vector3(0, 0, 0.012f), 0), 0.0270f, 0.0024f));
        return new Figure("elder", build, 0.86f, Gold,
        [
            new("dress", dress, Violet, 2100, Hangs: 1),
            new("hem", Form.Common(Form.Grow(skirt, 0.006f), Form.Behind(new(0, 0.125f, 0), Vector3.UnitY), 0.004f), 0xE9D8F5, 300, 0.008f,
                Hangs: 1),
            new("cuffs", Form.Both(Loft.Sideways(0.008f,
                new(0.640f, 1.418f, -0.014f, 0.048f, 0.047f), new(0.684f, 1.418f, -0.014f, 0.040f, 0.039f))), 0xE9D8F5, 180, 0.006f),
            new("shawl", shawl, Sunny, 760),
            new("fringe", fringe, 0xFFF3D0, 420, 0.007f, Near: true),
            new("collar", Collar(0.024f), Sunny, 220),
            new("brooch", Form.Egg(Form.Front(shawl, 0, 1.395f), new(0.021f, 0.021f, 0.010f)), Gold, 60, 0.004f, Bone.Chest),
            new("shoes", Form.Both(build.Boot(0.12f)), 0x4A2F3A, 320), new("soles", Form.Both(build.Sole()), Dark, 160, 0.006f),
            new("hands", build.Hands(), face.Skin, 1150, 0.0045f),
            .. face.Parts(build),
            new("hair", build.Head(Hair.Parted), White, 420, 0.006f, Bone.Head),
            new("bun", build.Head(Hair.Piled), White, 420, 0.006f, Bone.Head),
            new("glasses", build.Head(Form.Join(0.001f, ring,
                Form.Rod(new(-0.010f, 1.655f, 0.113f), new(0.010f, 1.655f, 0.113f), 0.0022f, 0.0022f),
                Form.Both(Form.Rod(new(0.060f, 1.655f, 0.086f), new(0.086f, 1.660f, 0.010f), 0.0024f, 0.0024f)))), Gold, 420, 0.0024f,
                    Bone.Head, Near: true),
        ]);

        // To a point before and behind.
        static Field Hem(float above) => Form.Both(Form.Behind(new(0, 1.085f + above, 0), new(0.80f, -1, 0)));
    }

    /// <summary>Fishes in the lake: a belly, waders, a white beard and an oilskin hat.</summary>
    public static Figure Bo()
    {
        const int Blue = 0x2F7FB8, Olive = 0x8C8A4A, Yellow = 0xFFCB2B, White = 0xF4F1EA;
        var build = new Build(1.16f, 1.20f, 1.18f, 1.14f, 0.010f);
        // A Tip other than 0 makes Face.Parts add a coloured nose, slightly larger than the one in
        // the face so that it covers it.
        var face = new Face(0xF0AE8C, White, 0x2F7CB0, Wide: 1.10f, Jaw: 1.16f, Nose: 1.5f, Brow: 1.35f, Tip: 0xE4765A);
        // The belly belongs to the torso itself, so jumper, waders, bib and straps all bulge with
        // it. Its egg reaches forward to 0.052 + 0.170 = 0.222.
        Field torso = Form.Join(0.08f, build.Torso(0.93f), Form.Egg(new(0, 1.075f, 0.052f), new(0.205f, 0.170f, 0.170f)));
        // The roll covers x from 0.562 to 0.614 and the bare arms start at 0.560, so skin begins
        // beneath the cloth. Move these measures together with the 0.60.
        Field sleeves = build.Sleeves(0.60f), jumper = Form.Join(0.055f, torso, sleeves);
        // Waders go over the jumper, so they are not narrowed by Inside as other trousers are:
        // they lie 6 mm outside the legs and 16 mm outside the torso, up to 1.205.
        Field legs = Form.Join(0.03f, Form.Grow(build.Trousers(), 0.006f),
            Form.Common(Form.Grow(torso, 0.016f), Form.Behind(new(0, 1.205f, 0), Vector3.UnitY), 0.008f));
        // Starting the block at z = -0.01 keeps the bib off the back. It spans y from 1.217 to
        // 1.353.
        Field bib = torso.Raised(0.020f).Within(new(0, 1.285f, 0.15f), new(0.094f, 0.068f, 0.16f));
        // Left strap only, mirrored in the list. The block is 0.3 deep both ways, so one shape
        // runs up the front, over the shoulder and down the back. It covers x from 0.063 to 0.101,
        // which is why the button at 0.072 sits on it and on the bib.
        Field straps = jumper.Raised(0.016f).Within(new(0.082f, 1.32f, 0), new(0.019f, 0.16f, 0.3f));
        Field beard = Hair.Beard(face, 0.040f);
        return new Figure("fisher", build, 0.98f, Yellow,
        [
            new("jumper", jumper, Blue, 1250),
            new("collar", Collar(0.036f), 0x3B8FCB, 260),
            new("rolled sleeves", Form.Both(Form.Common(sleeves.Raised(0.010f),
                Form.Block(new(0.588f, 1.418f, 0), new(0.026f, 0.1f, 0.1f), 0.01f), 0.006f)),
                0x3B8FCB, 220, 0.006f),
            new("arms", Form.Both(Loft.Sideways(0.004f,
                new(0.560f, 1.418f, -0.015f, 0.046f, 0.046f), new(0.700f, 1.418f, -0.014f, 0.036f, 0.037f))), face.Skin, 200),
            new("waders", Form.Join(0.016f, legs, bib), Olive, 1300),
            new("straps", Form.Both(straps), 0x6A6A38, 280, 0.005f),
            new("buttons", Form.Both(Form.Egg(Form.Front(bib, 0.072f, 1.322f), new(0.014f, 0.014f, 0.007f))), Brass, 80, 0.004f,
                Bone.Chest),
            new("boots", Form.Both(Form.Join(0.004f, build.Boot(0.400f), Loft.Upright(0.010f,
                new(0.375f, 0.098f, -0.012f, 0.078f, 0.078f, 0.086f), new(0.415f, 0.098f, -0.010f, 0.080f, 0.080f, 0.088f)))), 0x4F5A3C,
                    620),
            new("soles", Form.Both(build.Sole()), Dark, 200, 0.006f),
            new("hands", build.Hands(), face.Skin, 1150, 0.0045f),
            .. face.Parts(build, beard),
            new("beard", build.Head(beard), White, 480, 0.005f, Bone.Head),
            new("hair", build.Head(Hair.Plain), White, 260, 0.006f, Bone.Head),
            .. Hats.Oilskin(build, Yellow, 0xE0A51C),
        ]);
    }

    /// <summary>Keeps the old station, tall and narrow: a long coat, a high collar, a wide hat, and a star on her chest.</summary>
    public static Figure Ira()
    {
        const int Ivory = 0xF5EBD6, Night = 0x34438C, Gold = 0xF0B429;
        var build = new Build(0.90f, 0.90f, 0.92f, 0.98f, -0.004f, 1.14f);
        var face = new Face(0x8F5D40, 0x2B2129, 0x6E431F, Wide: 0.95f, Jaw: 0.90f, Long: 0.010f, Brow: 0.85f);
        Field torso = build.Torso(0.93f), sleeves = build.Sleeves();
        // The hem band is grown from this skirt and ends at 0.270, so it is 5.5 cm high above the
        // first section at 0.215.
        Field skirt = Loft.Upright(0.014f,
            new(0.215f, 0, -0.004f, 0.205f, 0.168f), new(0.450f, 0, -0.004f, 0.186f, 0.148f), new(0.700f, 0, -0.004f, 0.170f, 0.130f),
            new(0.900f, 0, -0.004f, 0.155f, 0.114f), new(1.000f, 0, -0.003f, 0.134f, 0.096f));
        Field coat = Form.Join(0.055f, Form.Join(0.03f, torso, skirt), sleeves);
        // An outer funnel less an inner one. The inner starts 3 cm higher, which leaves a closed
        // foot, and runs on past 1.590, which leaves the top open. The slanted plane lowers the
        // front: at 1.590 only what lies behind z of about -0.016 remains, at 1.440 all behind
        // 0.097.
        Field collar = Form.Cut(Form.Common(
            Loft.Upright(0.006f, new(1.440f, 0, -0.022f, 0.094f, 0.080f), new(1.520f, 0, -0.026f, 0.100f, 0.092f),
                new(1.590f, 0, -0.034f, 0.128f, 0.112f)),
            Form.Behind(new(0, 1.500f, 0.052f), new(0, 0.75f, 1)), 0.008f),
            Loft.Upright(0.006f, new(1.470f, 0, -0.018f, 0.078f, 0.070f), new(1.520f, 0, -0.022f, 0.086f, 0.080f),
                new(1.640f, 0, -0.030f, 0.124f, 0.110f)), 0.004f);
        // Front walks in from z = 0.4 until it meets the solid, so the star sits on the body
        // however Build shapes it. The place must lie on the torso: with nothing to meet, the walk
        // ends behind the figure near -0.4.
        Vector3 chest = Form.Front(torso, 0, 1.330f);
        return new Figure("keeper", build, 1.09f, 0xFFC22E,
        [
            new("coat", coat, Ivory, 2100, Hangs: 1),
            new("hem", Form.Common(Form.Grow(skirt, 0.006f), Form.Behind(new(0, 0.270f, 0), Vector3.UnitY), 0.004f), Night, 280, 0.008f,
                Hangs: 1),
            new("sash", torso.Raised(0.012f).Within(new(0, 1.045f, 0), new(0.3f, 0.036f, 0.3f)), Night, 280, 0.006f),
            new("cuffs", Form.Both(Loft.Sideways(0.008f,
                new(0.590f, 1.418f, -0.014f, 0.058f, 0.056f), new(0.684f, 1.418f, -0.014f, 0.041f, 0.040f))), Night, 200, 0.006f),
            new("collar", collar, Night, 560, 0.006f, Bone.Chest),
            new("boots", Form.Both(build.Boot(0.30f)), 0x2B3468, 480), new("soles", Form.Both(build.Sole()), Dark, 180, 0.006f),
            new("hands", build.Hands(), face.Skin, 1150, 0.0045f),
            new("star", Star(chest, 0.050f, 0.013f), 0xFFC22E, 140, 0.004f, Bone.Chest, true),
            .. face.Parts(build),
            new("hair", build.Head(Form.Join(0.01f, Hair.Plain, Form.Egg(new(0, 1.665f, -0.112f), new(0.050f, 0.046f, 0.040f)))),
                face.Hair, 380, 0.006f, Bone.Head),
            new("earrings", build.Head(Form.Both(Form.Ball(new(0.083f, 1.618f, 0.002f), 0.0085f))), Gold, 60, 0.004f, Bone.Head),
            .. Hats.Straw(build, Night, Gold, 0.290f),
        ]);
    }

    /// <summary>Somebody who lives in the valley, in a waistcoat over his shirt.</summary>
    public static Figure Villager() => Neighbour("villager", Cream, Dye.None, static (build, torso) =>
    [
        new("waistcoat", Form.Common(torso.Raised(0.018f), Form.Both(Form.Behind(new(0.132f, 0, 0), Vector3.UnitX)), 0.006f), Cloth,
            620, 0.005f, Dye: Dye.Cloth),
        Buttons(torso, 0.020f, Brass),
        HairOf(build, Hair.Short, 560),
    ]);

    /// <summary>From the kitchen or the bakery, with a knot of hair.</summary>
    public static Figure VillagerInApron() => Neighbour("villager-in-apron", Cream, Dye.None, static (build, torso) =>
    [
        new("apron", Form.Join(0.01f,
            torso.Raised(0.018f).Within(new(0, 1.19f, 0.15f), new(0.105f, 0.15f, 0.15f)),
            Form.Common(Loft.Upright(0.014f, new(0.600f, 0, 0.010f, 0.195f, 0.150f), new(0.850f, 0, 0.004f, 0.180f, 0.138f),
                new(1.050f, 0, 0, 0.155f, 0.122f)), Form.Behind(new(0, 0, 0.030f), -Vector3.UnitZ), 0.008f)),
            Cloth, 640, 0.005f, Hangs: 0.8f, Dye: Dye.Cloth),
        Belt(torso, Leather),
        HairOf(build, Form.Join(0.012f, Hair.Parted, Hair.Bun), 560),
    ]);

    /// <summary>From the fields, in a smock and a hat of straw.</summary>
    public static Figure VillagerInSmock() => Neighbour("villager-in-smock", Cloth, Dye.Cloth, static (build, torso) =>
    [
        Belt(torso, Leather), Cuffs(Cream),
        HairOf(build, Hair.Plain, 300),
        .. Hats.Straw(build, 0xE9C873, 0x9A4B33, 0.190f),
    ]);

    /// <summary>
    /// Takes hair at natural size and places it on the head itself, so callers must not use
    /// build.Head first. The dye is the one that Face gives the brows.
    /// </summary>
    private static Part HairOf(Build build, Field hair, int triangles) =>
        new("hair", build.Head(hair), Blond, triangles, 0.006f, Bone.Head, Dye: Dye.Hair);

    /// <summary>
    /// Clothes get the very build and torso that the shirt is made from, so what they raise from it
    /// fits. The dye is for the shirt: a neighbour whose waistcoat or apron carries Dye.Cloth
    /// passes Dye.None here.
    /// </summary>
    private static Figure Neighbour(string name, int shirt, Dye dye, Func<Build, Field, IEnumerable<Part>> clothes)
    {
        var build = new Build();
        var face = new Face(0xF2C4A0, Blond, 0x5A4630);
        Field torso = build.Torso(0.90f);
        return new Figure(name, build, 1, Brass,
        [
            new("shirt", Form.Join(0.055f, torso, build.Sleeves()), shirt, 1400, Dye: dye), new("collar", Collar(0.022f), 0x9A4B33, 220),
            new("trousers", Inside(build.Trousers(), torso), 0x6B5A48, 900),
            new("boots", Form.Both(build.Boot(0.30f)), Leather, 560), new("soles", Form.Both(build.Sole()), Dark, 200, 0.006f),
            new("hands", build.Hands(), face.Skin, 1150, 0.0045f, Dye: Dye.Skin),
            .. face.Parts(build), .. clothes(build, torso),
        ]);
    }

    /// <summary>
    /// Sections run along x, as the arms are modelled stretched out sideways at a height of 1.418;
    /// Both makes the right cuff.
    /// </summary>
    private static Part Cuffs(int colour) => new("cuffs", Form.Both(Loft.Sideways(0.008f,
        new(0.640f, 1.418f, -0.014f, 0.043f, 0.042f), new(0.684f, 1.418f, -0.014f, 0.040f, 0.039f))), colour, 180, 0.006f);

    /// <summary>
    /// A slice of the thickened torso from 0.974 to 1.016. With fewer than 700 triangles and a
    /// fineness of 0.005 it counts as a detail in Figure, and having no bone it is made 4 mm
    /// thicker from the second simpler form on; a coarser value would lose both.
    /// </summary>
    private static Part Belt(Field torso, int colour) =>
        new("belt", torso.Raised(0.010f).Within(new(0, 0.995f, 0), new(0.3f, 0.021f, 0.3f)), colour, 240, 0.005f);

    /// <summary>
    /// Each button is set on the torso's front and moved forward by half of what lies over it, 10
    /// mm for 0.020. The four places are found once, while the list is built, and not whenever the
    /// field is asked. A join of width 0 is a plain minimum and leaves the buttons round.
    /// </summary>
    private static Part Buttons(Field torso, float over, int colour) => new("buttons", Form.Join(0,
        [.. ((float[])[1.09f, 1.17f, 1.25f, 1.33f])
            .Select(y => Form.Egg(Form.Front(torso, 0, y) + new Vector3(0, 0, over * 0.5f), new(0.010f, 0.010f, 0.007f)))]),
        colour, 130, 0.004f, Bone.Chest);

    /// <summary>
    /// Thickness grows inward as well as outward: at 0.030 the lower ring is 24 mm thick to each
    /// side of its 66 mm, leaving an opening of 42 mm in radius. The join fills the groove between
    /// the rings.
    /// </summary>
    private static Field Collar(float thick) => Form.Join(0.018f,
        Form.Hoop(new(0, 1.490f, -0.012f), 0.066f, 0.066f, thick * 0.8f, thick),
            Form.Hoop(new(0, 1.515f, -0.016f), 0.060f, 0.062f, thick * 0.6f, thick * 0.8f));

    /// <summary>Below a jacket trousers are narrow, or they would come through its back when somebody crouches.</summary>
    private static Field Inside(Field trousers, Field torso) => Form.Common(
        trousers, Form.Join(0.02f, Form.Behind(new(0, 0.905f, 0), Vector3.UnitY), Form.Grow(torso, -0.034f)));

    /// <summary>
    /// The counterpart of Form.Above, with the same 6 mm of rounding.
    /// </summary>
    private static Field Below(Field what, float level) => Form.Common(what, Form.Behind(new(0, level, 0), Vector3.UnitY), 0.006f);

    /// <summary>Upright, seen from the front.</summary>
    private static Field Ring(Vector4 centre, float radius, float thick) => p =>
    {
        // Across is the distance from the circle as seen from the front. Beyond the centre, away
        // from the nose, the ring bends back by half of x, 13.5 mm at a radius of 27 mm, to follow
        // the face. This relies on Both, which hands in positive x for either eye.
        float x = p.X - centre.X, y = p.Y - centre.Y, across = MathF.Sqrt((x * x) + (y * y)) - radius,
            z = p.Z - centre.Z + (MathF.Max(x, 0) * 0.5f);
        return MathF.Sqrt((across * across) + (z * z)) - thick;
    };

    /// <summary>With five points.</summary>
    private static Field Star(Vector3 centre, float radius, float thick) => p =>
    {
        Vector3 q = p - centre;
        const float Fifth = MathF.Tau / 5;
        // With x before y the angle counts from straight up, so one point of the star stands
        // upright. In the very middle it is 0, which is well inside.
        float angle = MathF.Atan2(q.X, q.Y), flat = new Vector2(q.X, q.Y).Length();
        // Folds all five points onto half of one, from 0 to 36 degrees: 100 degrees is nearest to
        // 72 and becomes 28. A single side then serves for all ten.
        angle = MathF.Abs(angle - (MathF.Round(angle / Fifth) * Fifth));

        // The side from a point of the star to the corner between two.
        float x = flat * MathF.Sin(angle), y = flat * MathF.Cos(angle);
        // The factors are a normal of nearly length 1, so this is close to a true distance. The
        // line starts at the tip, where x is 0 and y the radius, and meets the fold at 36 degrees
        // at about 0.62 of the radius: 31 mm for a star of 50 mm.
        float side = (x * 0.81f) + ((y - radius) * 0.588f);
        // Thick is half the depth in the middle and falls to half of that at the tips, 13 mm to
        // 6.5 mm, which gives the faces a slope. The plain maximum keeps the edges sharp.
        return MathF.Max(side, MathF.Abs(q.Z) - (thick * (1 - (flat / radius * 0.5f))));
    };
}
