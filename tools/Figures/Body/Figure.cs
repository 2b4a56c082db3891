using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>
/// Triangles of one material, ready for a file: skinned, and coloured corner by corner: that needs no texture, whose reading costs much
/// without a graphics card.
/// </summary>
internal sealed class Mesh
{
    public readonly List<Vector3> Points = [];
    public readonly List<Vector3> Normals = [];
    public readonly List<Vector3> Colours = [];

    /// <summary>The number of a <see cref="Dye"/>, where others keep places on a texture.</summary>
    public readonly List<Vector2> Dyes = [];
    public readonly List<Vector4> Bones = [];
    public readonly List<Vector4> Weights = [];
    public readonly List<int> Indices = [];
}

/// <summary>A character: parts turned into skinned triangles on a skeleton.</summary>
internal sealed class Figure
{
    // Faces this deep inside another part never show, however the body bends; in a head, which doesn't bend, far less is enough.
    private const float Buried = 0.014f;
    private const float BuriedInHead = 0.003f;

    /// <summary>
    /// What each simpler form keeps of the triangles: of the body, of straps and seams, and of eyes, brows and mouth. One knows people by these from afar, so only the last form, which is for shadows too, has none.
    /// </summary>
    private static readonly (float Body, float Detail, float Face)[] SimplerForms =
        [(0.5f, 0.9f, 0.5f), (0.22f, 0.45f, 0.35f), (0.052f, 0.2f, 0.27f), (0.052f, 0.052f, 0f)];

    /// <summary>Metres: straps and waistcoats made of few triangles would sink into what they lie on.</summary>
    private const float ThickerFromAfar = 0.004f;

    /// <param name="size">Body height against the reference figure.</param>
    /// <param name="glow">The colour that glass shines in.</param>
    public Figure(string name, Build build, float size, int glow, IReadOnlyList<Part> parts)
    {
        Name = name;
        Skeleton = build.Skeleton;
        Glow = Palette.Shade(glow, 1) * 0.3f;
        HasFace = parts.Any(static part => part.Bone > Bone.RightToes);
        var skinning = new Skinning(Skeleton);
        foreach (Part part in parts)
        {
            Add(part, parts, skinning);
        }

        Console.WriteLine($"{Name} from afar: {string.Join(", ", Simpler.Select(static mesh => mesh.Indices.Count / 3))} triangles");

        Skeleton = Skeleton.Scaled(size);
        foreach (Mesh mesh in (ReadOnlySpan<Mesh>)[Cloth, Glass, .. Simpler])
        {
            for (int i = 0; i < mesh.Points.Count; i++)
            {
                mesh.Points[i] *= size;
            }
        }
    }

    public string Name { get; }

    public Skeleton Skeleton { get; }

    public Vector3 Glow { get; }

    public bool HasFace { get; }

    public Mesh Cloth { get; } = new();

    public Mesh Glass { get; } = new();

    /// <summary>
    /// The whole figure for views from afar, and for shadows: each with fewer triangles than the one before, all of one material.
    /// </summary>
    public Mesh[] Simpler { get; } = [.. SimplerForms.Select(static _ => new Mesh())];

    private void Add(Part part, IReadOnlyList<Part> all, Skinning skinning)
    {
        Field[] others = all.Where(p => p != part).Select(p => p.Shape).ToArray();
        Simplifier simplifier = Simplify(part.Shape);
        simplifier.Reduce(part.Triangles);
        Mesh mesh = part.Glass ? Glass : Cloth;
        int before = mesh.Indices.Count;
        Add(simplifier.Result(), part, mesh, all, others, skinning);
        Console.WriteLine($"{Name} {part.Name}: {(mesh.Indices.Count - before) / 3} triangles");
        bool isDetail = part is { Triangles: < 700, Fine: <= 0.005f };
        for (int i = 0; i < Simpler.Length; i++)
        {
            (float body, float detail, float face) = SimplerForms[i];
            float share = part.Bone > Bone.RightToes ? face : part.Name == "face" ? MathF.Max(body, face * 0.4f) : isDetail ? detail : body;
            if (share > 0f && (i == 0 || !part.Near))
            {
                simplifier = isDetail && part.Bone == null && i == 1 ? Simplify(Form.Grow(part.Shape, ThickerFromAfar)) : simplifier;
                simplifier.Reduce((int)(part.Triangles * share));
                Add(simplifier.Result(), part, Simpler[i], all, others, skinning);
            }
        }

        Simplifier Simplify(Field shape)
        {
            (Vector3 min, Vector3 max) = Bounds(shape);
            return new(Surface.Of(shape, min, max, new(part.Fine)), shape, part.Bone == null ? EdgeAt : static _ => 0.15f);
        }
    }

    private void Add(Surface surface, Part part, Mesh mesh, IReadOnlyList<Part> all, Field[] others, Skinning skinning)
    {
        bool isFace = part.Bone > Bone.RightToes;
        float[] lights = isFace ? [.. surface.Points.Select(static _ => 1f)] : Lights(surface, all, part.Name == "face" ? 0.5f : 1);
        float buried = isFace || part.Bone == Bone.Head ? BuriedInHead : Buried;
        bool[] hidden = surface.Points.Select(p => others.Any(o => o(p) < -buried)).ToArray();
        var kept = new Dictionary<int, int>();
        for (int i = 0; i < surface.Indices.Count; i += 3)
        {
            int a = surface.Indices[i], b = surface.Indices[i + 1], c = surface.Indices[i + 2];
            if (!(hidden[a] && hidden[b] && hidden[c]))
            {
                mesh.Indices.AddRange([Keep(a), Keep(b), Keep(c)]);
            }
        }

        int Keep(int index)
        {
            if (!kept.TryGetValue(index, out int at))
            {
                Vector3 point = surface.Points[index], normal = surface.Normals[index];
                at = kept[index] = mesh.Points.Count;
                mesh.Points.Add(point);
                mesh.Normals.Add(normal);
                mesh.Colours.Add(Palette.Shade(part.Colour, Math.Clamp(lights[index], 0, 1)));
                mesh.Dyes.Add(new((int)part.Dye, 0));
                (Vector4 bones, Vector4 weights) = part.Bone is { } bone
                    ? Skinning.Rigid(point.X >= 0 ? bone : Skeleton.Mirror(bone)) : skinning.At(point, part.Hangs);
                mesh.Bones.Add(bones);
                mesh.Weights.Add(weights);
            }

            return at;
        }
    }

    /// <summary>The longest edge that still bends well: short ones near the joints.</summary>
    private float EdgeAt(Vector3 point)
    {
        float nearest = 1f;
        foreach (Bone bone in (ReadOnlySpan<Bone>)[Bone.LeftUpperArm,
            Bone.LeftLowerArm, Bone.LeftUpperLeg, Bone.LeftLowerLeg, Bone.LeftHand])
        {
            nearest = MathF.Min(nearest, (Skeleton[bone] - point with { X = MathF.Abs(point.X) }).Length());
        }

        return Math.Clamp(0.012f + (nearest * 0.35f), 0.034f, 0.085f);
    }

    /// <summary>
    /// The light at each point, evened out with its neighbours: long triangles would turn single dark points into streaks.
    /// In deep shade faces look tired.
    /// </summary>
    private static float[] Lights(Surface surface, IReadOnlyList<Part> all, float depth)
    {
        float[] lights = [.. surface.Points.Select((p, i) => 1 - (depth * (1 - Light(p, surface.Normals[i], all))))];
        for (int round = 0; round < 2; round++)
        {
            float[] sums = new float[lights.Length];
            int[] counts = new int[lights.Length];
            for (int i = 0; i < surface.Indices.Count; i++)
            {
                int a = surface.Indices[i], b = surface.Indices[i % 3 == 2 ? i - 2 : i + 1];
                sums[a] += lights[b];
                sums[b] += lights[a];
                counts[a]++;
                counts[b]++;
            }

            for (int i = 0; i < lights.Length; i++)
            {
                lights[i] = (lights[i] + (sums[i] / Math.Max(1, counts[i]))) / 2;
            }
        }

        return lights;
    }

    /// <summary>How open the surroundings of a point are: creases and overlaps come out dark.</summary>
    private static float Light(Vector3 point, Vector3 normal, IReadOnlyList<Part> all)
    {
        float dark = 0f;
        foreach ((float distance, float weight) in (ReadOnlySpan<(float, float)>)[(0.012f, 0.35f), (0.035f, 0.4f), (0.08f, 0.35f)])
        {
            Vector3 probe = point + (normal * distance);
            float free = all.Min(p => p.Shape(probe));
            dark += weight * Math.Clamp((distance - free) / distance, 0, 1.3f);
        }

        return 1 - dark;
    }

    private static (Vector3 Min, Vector3 Max) Bounds(Field shape)
    {
        const float Step = 0.03f;
        Vector3 min = new(9), max = new(-9);
        for (float x = -1f; x <= 1; x += Step)
        {
            for (float y = -0.06f; y <= 2; y += Step)
            {
                for (float z = -0.45f; z <= 0.45f; z += Step)
                {
                    var p = new Vector3(x, y, z);
                    if (shape(p) < Step)
                    {
                        min = Vector3.Min(min, p);
                        max = Vector3.Max(max, p);
                    }
                }
            }
        }

        return (min - new Vector3(Step), max + new Vector3(Step));
    }
}
