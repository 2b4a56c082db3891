/*
 * Gives the shapes of a human figure as fields, from a handful of girth factors, together with the
 * skeleton that fits them. The methods list cross-sections at set places, multiply sizes by the
 * factor for that region, and join, cut or pair the results. Skeleton and Head enlarge about the
 * same NeckTop by the same HeadSize, and Skeleton, Sleeves and Hands move outward by the same
 * Shoulders, so bones and shapes fit only while these are treated alike. No built shape is kept:
 * each call makes it anew.
 */
using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>
/// A body under its clothes: the shapes that all characters share, in the girth of one of them. Lengths are those
/// of the reference skeleton, with the arms moved outward by <paramref name="Shoulders"/>.
/// </summary>
/// <param name="Trunk">Girth of trunk, arms, legs, hands and feet against a slim build.</param>
/// <param name="HeadSize">Everything above the neck is modelled at natural size and worn larger, so that it reads from afar.</param>
internal sealed record Build(
    float Trunk = 1, float Arms = 1, float Legs = 1, float Extremities = 1, float Shoulders = 0, float HeadSize = 1.2f)
{
    private static readonly Vector3 NeckTop = new(0, 1.575f, -0.006f);

    public Skeleton Skeleton
    {
        get
        {
            var joints = new Dictionary<Bone, Vector3>();
            // This counts through the enum, so the order of its names matters: the ranges below
            // rely on the bones of an arm standing one after another.
            for (Bone bone = Bone.Hips; bone <= Bone.LeftToes; bone++)
            {
                // The right arm gets no entry. On the left, LeftShoulder itself stays, and the
                // bones after it up to LeftFingerTips move out by Shoulders.
                if (bone is not (>= Bone.RightShoulder and <= Bone.RightFingerTips))
                {
                    joints[bone] = Skeleton.Reference[bone]
                        + (bone is > Bone.LeftShoulder and <= Bone.LeftFingerTips ? new(Shoulders, 0, 0) : default);
                }
            }

            joints[Bone.Lids] = AtHead(new(0, Face.EyeHeight, 0));
            joints[Bone.Gaze] = AtHead(new(0, Face.EyeHeight, -0.006f));
            joints[Bone.Brows] = AtHead(new(0, Face.BrowHeight, 0));
            joints[Bone.Mouth] = AtHead(new(0, Face.MouthHeight, 0));
            return new Skeleton(joints);

            // At HeadSize 1.2 a place 0.1 above NeckTop ends 0.12 above it, while NeckTop itself
            // does not move.
            Vector3 AtHead(Vector3 place) => NeckTop + ((place - NeckTop) * HeadSize);
        }
    }

    /// <summary>Jacket or armour from the hem to the neck, without arms.</summary>
    public Field Torso(float hem)
    {
        float wide = Trunk;
        // Moving the arms out widens the chest to meet them: Trunk 1 and Shoulders 0.02 give 1.08,
        // which takes the 0.175 of the widest row to 0.189. Only the rows from 1.270 to 1.425 use
        // it, and only for their width; depth follows Trunk.
        float chest = Trunk + (Shoulders * 4);
        return Loft.Upright(0.008f,
            new(0.895f, 0, -0.004f, 0.168f * wide, 0.114f * wide, 0.124f * wide, 2.3f),
            new(0.950f, 0, -0.004f, 0.162f * wide, 0.110f * wide, 0.120f * wide, 2.3f),
            new(1.000f, 0, -0.003f, 0.150f * wide, 0.104f * wide, 0.110f * wide, 2.3f),
            new(1.070f, 0, -0.002f, 0.137f * wide, 0.099f * wide, 0.098f * wide, 2.3f),
            new(1.160f, 0, -0.004f, 0.147f * wide, 0.107f * wide, 0.100f * wide, 2.3f),
            new(1.270f, 0, -0.006f, 0.167f * chest, 0.124f * wide, 0.112f * wide, 2.4f),
            new(1.350f, 0, -0.010f, 0.175f * chest, 0.118f * wide, 0.113f * wide, 2.4f),
            new(1.425f, 0, -0.014f, 0.146f * chest, 0.088f * wide, 0.099f * wide, 2.2f),
            new(1.478f, 0, -0.018f, 0.084f * wide, 0.064f * wide, 0.077f * wide)).Above(hem);
    }

    /// <summary>
    /// The end is where the sleeve stops before Shoulders is added. The rows run outward, so it has
    /// to stay beyond 0.610 to keep their order.
    /// </summary>
    public Field Sleeves(float end = 0.668f)
    {
        float s = Shoulders;
        float a = Arms;
        return Form.Both(Loft.Sideways(0.004f,
            new(0.120f + s, 1.400f, -0.014f, 0.058f * a, 0.060f * a),
            new(0.198f + s, 1.412f, -0.018f, 0.064f * a, 0.062f * a),
            new(0.270f + s, 1.415f, -0.019f, 0.055f * a, 0.055f * a),
            new(0.360f + s, 1.416f, -0.021f, 0.050f * a, 0.050f * a),
            new(0.448f + s, 1.418f, -0.022f, 0.046f * a, 0.047f * a),
            new(0.520f + s, 1.418f, -0.018f, 0.048f * a, 0.048f * a),
            new(0.610f + s, 1.418f, -0.015f, 0.042f * a, 0.041f * a),
            new(end + s, 1.418f, -0.014f, 0.038f * a, 0.037f * a)));
    }

    public Field Trousers()
    {
        float l = Legs;
        float w = Trunk;
        Field legs = Form.Both(Loft.Upright(0.01f,
            new(0.24f, 0.100f, -0.018f, 0.044f * l, 0.044f * l, 0.046f * l),
            new(0.33f, 0.099f, -0.014f, 0.051f * l, 0.049f * l, 0.058f * l),
            new(0.42f, 0.098f, -0.006f, 0.055f * l, 0.055f * l, 0.060f * l),
            new(0.51f, 0.097f, 0.006f, 0.058f * l, 0.060f * l, 0.054f * l),
            new(0.62f, 0.097f, 0.004f, 0.068f * l, 0.070f * l, 0.066f * l),
            new(0.75f, 0.094f, 0.002f, 0.080f * l, 0.081f * l, 0.082f * l),
            new(0.88f, 0.086f, 0, 0.086f * l, 0.090f * l, 0.100f * l)));
        // The pelvis begins at 0.83 and the legs end at 0.88, so the two overlap where they are
        // joined.
        Field pelvis = Loft.Upright(0.03f,
            new(0.83f, 0, -0.004f, 0.148f * w, 0.088f * w, 0.100f * w, 2.3f),
            new(0.90f, 0, -0.004f, 0.157f * w, 0.100f * w, 0.112f * w, 2.3f),
            new(1.02f, 0, -0.004f, 0.136f * w, 0.092f * w, 0.096f * w, 2.3f));
        return Form.Join(0.035f, legs, pelvis);
    }

    /// <summary>One boot without its sole, the left one.</summary>
    public Field Boot(float top) => Form.Join(0.03f, Shaft(top), Shoe()).Above(0.018f);

    /// <summary>
    /// The shoe is grown by 0.007, so the edge of the sole stands out around the boot. The sole
    /// reaches up to 0.028 and the boot starts at 0.018, which leaves no gap between them.
    /// </summary>
    public Field Sole() => Form.Cut(
        Form.Common(Form.Grow(Shoe(), 0.007f).Above(0), Form.Behind(new(0, 0.028f, 0), Vector3.UnitY), 0.006f),
        Form.Block(new(0.1f, -0.002f, 0.008f), new(0.1f, 0.010f, 0.022f), 0.003f));

    public Field Hands()
    {
        Field palm = Loft.Sideways(0.008f,
            new(0.640f, 1.418f, -0.014f, 0.029f, 0.030f),
            new(0.695f, 1.418f, -0.013f, 0.026f, 0.031f),
            new(0.740f, 1.417f, -0.010f, 0.020f, 0.040f, 0, 2.4f),
            new(0.792f, 1.415f, -0.010f, 0.017f, 0.043f, 0, 2.4f));
        var fingers = new Field[4];
        float[] lengths = [0.080f, 0.088f, 0.083f, 0.066f];
        for (int i = 0; i < 4; i++)
        {
            // The fingers lie at z 0.022, 0.0005, -0.021 and -0.0425, the first one next to the
            // thumb.
            float z = 0.022f - (i * 0.0215f);
            fingers[i] = Form.Join(0.004f,
                Form.Rod(new(0.775f, 1.416f, z), new(0.828f, 1.413f, z * 1.05f), 0.0125f, 0.0118f),
                Form.Rod(new(0.828f, 1.413f, z * 1.05f), new(0.790f + lengths[i], 1.407f, z * 1.06f), 0.0118f, 0.0098f));
        }

        Field thumb = Form.Join(0.01f,
            Form.Rod(new(0.712f, 1.410f, 0.010f), new(0.752f, 1.404f, 0.044f), 0.018f, 0.0135f),
            Form.Rod(new(0.752f, 1.404f, 0.044f), new(0.786f, 1.402f, 0.056f), 0.0135f, 0.0105f));
        Field hand = Form.Join(0.012f, palm, Form.Join(0.004f, fingers), thumb);
        // A field is asked about a point, so moving the hand outward means taking Shoulders from
        // p. The centre of scaling, near the wrist, moves by the same amount; otherwise larger
        // hands would also slide along the arm.
        return Form.Both(Form.Scaled(p => hand(p - new Vector3(Shoulders, 0, 0)), new(0.694f + Shoulders, 1.418f, -0.014f), Extremities));
    }

    /// <summary>
    /// Runs from 1.44, below the torso's last row at 1.478, to 1.60, above NeckTop, so that both
    /// ends reach into their neighbours.
    /// </summary>
    public Field Neck() =>
        Form.Rod(new(0, 1.44f, -0.026f), new(0, 1.60f, -0.010f), 0.053f * Trunk, 0.050f * Trunk);

    public Field Head(Field shape) => Form.Scaled(shape, NeckTop, HeadSize);

    /// <summary>
    /// The ankle follows Extremities and the calf follows Legs, as the trousers do. At 0.24 the
    /// shaft measures 0.054 against their 0.044 and so lies outside them.
    /// </summary>
    private Field Shaft(float top)
    {
        float e = Extremities;
        return Loft.Upright(0.006f,
            new(0.06f, 0.099f, -0.024f, 0.043f * e, 0.048f * e, 0.047f * e),
            new(0.13f, 0.099f, -0.022f, 0.046f * e, 0.050f * e, 0.049f * e),
            new(0.24f, 0.099f, -0.018f, 0.054f * Legs, 0.055f * Legs, 0.060f * Legs),
            new(top, 0.098f, -0.012f, 0.061f * Legs, 0.060f * Legs, 0.070f * Legs));
    }

    /// <summary>
    /// Extremities changes only the width; length and height of the shoe stay as they are. Boot and
    /// Sole both start from this shape and so fit each other.
    /// </summary>
    private Field Shoe()
    {
        float e = Extremities;
        return Loft.Ahead(0.02f,
            new(-0.088f, 0.098f, 0.035f, 0.039f * e, 0.055f, 0.05f, 2.4f),
            new(-0.030f, 0.098f, 0.035f, 0.046f * e, 0.070f, 0.05f, 2.4f),
            new(0.050f, 0.101f, 0.032f, 0.049f * e, 0.062f, 0.05f, 2.4f),
            new(0.120f, 0.105f, 0.030f, 0.056f * e, 0.045f, 0.05f, 2.4f),
            new(0.200f, 0.106f, 0.030f, 0.047f * e, 0.036f, 0.05f, 2.4f));
    }
}
