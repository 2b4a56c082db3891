using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>
/// A head with what moves in it: lids, eyes, brows and mouth. Of everything that it can be, <paramref name="Wide"/>, <paramref name="Jaw"/>
/// and <paramref name="Long"/> make it round, pointed or long. All is at natural size; <see cref="Build.Head"/> makes it worn.
/// </summary>
internal sealed record Face(
    int Skin, int Hair, int Iris, float Wide = 1, float Jaw = 1, float Long = 0, float Nose = 1, float Brow = 1, int Tip = 0)
{
    public const float EyeHeight = 1.654f;
    public const float BrowHeight = 1.697f;
    public const float MouthHeight = 1.607f;

    private const float EyeAside = 0.0345f;

    /// <summary>The head without neck, ears or nose.</summary>
    public Field Skull { get; } = Form.Join(0.05f,
        Form.Egg(new(0, 1.690f, -0.006f), new(0.081f * Wide, 0.092f, 0.098f)),
        Form.Egg(new(0, 1.622f - (Long * 0.5f), 0.018f), new(0.063f * Jaw, 0.060f + (Long * 0.5f), 0.069f)),
        Form.Egg(new(0, 1.582f - Long, 0.042f), new(0.032f * Jaw, 0.024f, 0.032f)));

    /// <param name="beard">Covers chin and cheeks; the mouth lies on it.</param>
    public IEnumerable<Part> Parts(Build build, Field? beard = null)
    {
        Field nose = Form.Join(0.010f,
            Form.Rod(new(0, 1.652f, 0.090f), new(0, 1.634f, 0.100f), 0.006f, 0.010f),
            Form.Egg(new(0, 1.630f, 0.103f), new Vector3(0.0150f, 0.0125f, 0.0140f) * Nose));
        Field ears = Form.Both(Form.Turned(
            Form.Egg(new(0.089f * Wide, 1.650f, -0.006f), new(0.011f, 0.026f, 0.018f)), new(0.089f * Wide, 1.650f, 0), Turn.Yaw(16)));
        yield return new("face", Form.Join(0.02f, build.Head(Form.Join(0.014f, Skull, nose, ears)), build.Neck()), Skin, 900, 0.006f,
            Dye: Dye.Skin);
        if (Tip != 0)
        {
            yield return new("nose", build.Head(Form.Egg(new(0, 1.631f, 0.1055f), new Vector3(0.0155f, 0.0130f, 0.0145f) * Nose)),
                Tip, 90, 0.004f, Bone.Head);
        }

        yield return Pair("whites", 0.0034f, new(EyeAside, EyeHeight), new(0.0172f, 0.0200f), 0xFBF8F2, 150, Bone.Lids);
        yield return Pair("irises", 0.0046f, new(EyeAside - 0.0015f, EyeHeight), new(0.0132f, 0.0165f), Iris, 110, Bone.Gaze);
        yield return Pair("pupils", 0.0056f, new(EyeAside - 0.0015f, EyeHeight), new(0.0082f, 0.0108f), 0x17141A, 80, Bone.Gaze);
        yield return new("glints", build.Head(Form.Join(0,
            Form.Drawn(Skull, 0.0068f, new(EyeAside + 0.0030f, EyeHeight + 0.0060f), new(0.0038f, 0.0044f)),
            Form.Drawn(Skull, 0.0068f, new(-EyeAside + 0.0060f, EyeHeight + 0.0060f), new(0.0038f, 0.0044f)))),
            0xFFFFFF, 44, 0.0018f, Bone.Gaze, Near: true);

        // The edge of the upper lid, and all that is left of a shut eye.
        Field lashes = Form.Cut(
            Form.Drawn(Skull, 0.0078f, new(EyeAside + 0.001f, EyeHeight + 0.001f), new(0.0200f, 0.0225f)),
            Form.Drawn(Skull, 0.02f, new(EyeAside - 0.0005f, EyeHeight - 0.0060f), new(0.0215f, 0.0235f)), 0.0005f);
        yield return new("lashes", build.Head(Form.Both(lashes)), 0x2B1D1A, 120, 0.0022f, Bone.Lids);
        Field brows = Form.Join(0.002f,
            Form.Drawn(Skull, 0.0060f, new(0.0270f, BrowHeight), new(0.0125f, 0.0042f * Brow), 10),
            Form.Drawn(Skull, 0.0060f, new(0.0440f, BrowHeight - 0.0005f), new(0.0115f, 0.0036f * Brow), -22));
        yield return new("brows", build.Head(Form.Both(brows)), Hair, 130, 0.0025f, Bone.Brows, Dye: Dye.Hair);

        // A smile, from one cheek to the other.
        Field lips = beard == null ? Skull : Form.Join(0.01f, Skull, beard);
        Field smile = Form.Cut(
            Form.Drawn(lips, 0.0040f, new(0, MouthHeight + 0.004f), new(0.0290f, 0.0150f)),
            Form.Drawn(lips, 0.03f, new(0, MouthHeight + 0.0170f), new(0.0430f, 0.0200f)), 0.0005f);
        yield return new("mouth", build.Head(smile), 0x7A3635, 100, 0.0022f, Bone.Mouth);

        // Between the lips it is dark: a line while they are shut.
        Field gap = Form.Cut(
            Form.Drawn(lips, 0.0052f, new(0, MouthHeight + 0.0040f), new(0.0275f, 0.0142f)),
            Form.Drawn(lips, 0.03f, new(0, MouthHeight + 0.0167f), new(0.0425f, 0.0202f)), 0.0005f);
        yield return new("gap", build.Head(gap), 0x351416, 70, 0.0018f, Bone.Mouth, Near: true);

        Part Pair(string name, float thick, Vector2 centre, Vector2 radii, int colour, int triangles, Bone bone) =>
            new(name, build.Head(Form.Both(Form.Drawn(Skull, thick, centre, radii))), colour, triangles, 0.0026f, bone);
    }
}
