/*
 * Checks the character models from two sides. The first tests read the .glb files themselves
 * through Load and Primitives, and look at skeleton, weights and normals. The later ones let a
 * TestGame's scene find the model by name, and look at the engine's mesh: its simpler forms, its
 * box and the colours of its vertices. Every test loads what it needs, and what they share is only
 * lists of names, so their order does not matter.
 */
using SharpGLTF.Schema2;

namespace Tarnwick.Tests;

public class FigureTests
{
    public static TheoryData<string> Figures => ["explorer", "courier", "woodman", "elder", "fisher", "keeper", "guard"];

    private static readonly string[] Middle = ["Hips", "Spine", "Chest", "Neck", "Head"];

    /// <summary>
    /// Names without their side. The test puts "Left" and "Right" before each, so these eight stand
    /// for sixteen joints, and with the five of Middle a figure needs 21.
    /// </summary>
    private static readonly string[] Paired =
    [
        "Shoulder", "UpperArm", "LowerArm", "Hand", "UpperLeg", "LowerLeg", "Foot", "Toes",
    ];

    [Theory]
    [InlineData("explorer")]
    [InlineData("guard")]
    public void AFigureStandsInATPoseWithEveryBone(string name)
    {
        ModelRoot model = Load(name);
        // Single fails unless the file has exactly one skin, and ToDictionary throws if two joints
        // have the same name.
        var joints = model.LogicalSkins.Single().Joints.ToDictionary(j => j.Name);
        string[] names = [.. Middle, .. Paired.Select(p => "Left" + p), .. Paired.Select(p => "Right" + p)];
        // What remains are the required names that the skeleton lacks. Joints beyond the list are
        // allowed.
        Assert.Empty(names.Except(joints.Keys));
        // No joint is turned against its parent, so the pose comes from the offsets between joints
        // alone.
        Assert.All(joints.Values, j => Assert.True(j.LocalTransform.GetDecomposed().Rotation.IsIdentity, j.Name));
        Assert.InRange(At("LeftHand").X, 0.5f, 0.9f);
        Assert.Equal(At("LeftUpperArm").Y, At("LeftHand").Y, 0.02f);
        Assert.True(At("LeftToes").Z > At("LeftFoot").Z, "looks along +z");
        // These are the points as the file stores them, before any joint moves them: the soles
        // must lie at height zero, give or take 5 mm.
        Vector3[] points = Primitives(model).SelectMany(p => p.GetVertexAccessor("POSITION").AsVector3Array()).ToArray();
        Assert.InRange(points.Min(p => p.Y), -0.005f, 0.005f);
        Assert.InRange(points.Max(p => p.Y), 1.75f, 2.05f);

        Vector3 At(string bone) => joints[bone].WorldMatrix.Translation;
    }

    [Theory]
    [MemberData(nameof(Figures))]
    public void EveryPointHangsOnItsBonesWithAllItsWeight(string name)
    {
        ModelRoot model = Load(name);
        int bones = model.LogicalSkins.Single().Joints.Count;
        foreach (MeshPrimitive primitive in Primitives(model))
        {
            Assert.All(primitive.GetVertexAccessor("WEIGHTS_0").AsVector4Array(), w => Assert.Equal(1, w.X + w.Y + w.Z + w.W, 0.001f));
            // The larger of index and limit equals the limit only if no index lies beyond it. With
            // 21 joints the limit is 20: an index of 21 would make the maximum 21 and fail. Slots
            // without weight are checked too.
            Assert.All(primitive.GetVertexAccessor("JOINTS_0").AsVector4Array(),
                j => Assert.True(Vector4.Max(j, new(bones - 1)) == new Vector4(bones - 1)));
            Assert.All(primitive.GetVertexAccessor("NORMAL").AsVector3Array(), n => Assert.Equal(1, n.Length(), 0.001f));
        }
    }

    /// <summary>Ears too: whoever looks through his own eyes sees what stays behind.</summary>
    [Theory]
    [MemberData(nameof(Figures))]
    public void AllOfTheHeadGoesWithIt(string name)
    {
        ModelRoot model = Load(name);
        // Kept in the order of the skin, because the numbers in JOINTS_0 are places in that list.
        string[] joints = [.. model.LogicalSkins.Single().Joints.Select(static joint => joint.Name)];
        // Points below this height may hang partly on the body, as those of the neck do.
        float chin = model.LogicalSkins.Single().Joints.Single(static joint => joint.Name == "Head").WorldMatrix.Translation.Y + 0.08f;
        foreach (MeshPrimitive primitive in Primitives(model))
        {
            IReadOnlyList<Vector3> points = primitive.GetVertexAccessor("POSITION").AsVector3Array();
            IReadOnlyList<Vector4> bones = primitive.GetVertexAccessor("JOINTS_0").AsVector4Array(),
                weights = primitive.GetVertexAccessor("WEIGHTS_0").AsVector4Array();
            for (int i = 0; i < points.Count; i++)
            {
                float left = 0f;
                for (int k = 0; k < 4; k++)
                {
                    string bone = joints[(int)bones[i][k]];
                    // Sums the weight that does not belong to Neck or Head. A point with 0.97 on
                    // Head and 0.03 on Chest gives 0.03 and passes; with 0.1 on Chest it would
                    // stay behind visibly, and fails above the chin.
                    left += bone is "Hips" or "Spine" or "Chest" || bone.StartsWith("Left") || bone.StartsWith("Right")
                        ? weights[i][k] : 0f;
                }

                Assert.True(points[i].Y < chin || left < 0.05f, $"{points[i]} hangs on the body with {left}");
            }
        }
    }

    /// <summary>Sixty of them must be affordable, and look the same from afar.</summary>
    [Theory]
    [MemberData(nameof(Figures))]
    public void SimplerFormsFillTheSameSpaceWithFewTriangles(string name)
    {
        using TestGame game = new();
        Engine.Mesh full = Engine.Model.Find(game.Scene, name)!.Nodes.Single(node => node.Mesh != null).Mesh!;
        Assert.Equal(4, full.Simpler.Length);
        // Triangles holds three corners for each triangle, hence the factor: this form has 1500 to
        // 2500 triangles. The first form has no limit of its own here.
        Assert.InRange(full.Simpler[1].Triangles.Length, 3 * 1500, 3 * 2500);
        Assert.InRange(full.Simpler[2].Triangles.Length, 3 * 500, 3 * 1000);
        Assert.InRange(full.Simpler[3].Triangles.Length, 3 * 300, 3 * 700);
        Assert.All(full.Simpler, simpler =>
        {
            Assert.True(Vector3.Distance(full.Bounds.Min, simpler.Bounds.Min) < 0.05f);
            Assert.True(Vector3.Distance(full.Bounds.Max, simpler.Bounds.Max) < 0.05f);
            // Equal poses in equal order let the same joint numbers serve every form.
            Assert.Equal(full.BindPoses, simpler.BindPoses);
        });
    }

    /// <summary>One knows people by their eyes and brows; the last form is for shadows and for who is as small as a finger.</summary>
    [Theory]
    [InlineData("explorer")]
    [InlineData("courier")]
    [InlineData("villager")]
    public void FacesAreSeenFromAfar(string name)
    {
        using TestGame game = new();
        Engine.Mesh full = Engine.Model.Find(game.Scene, name)!.Nodes.Single(node => node.Mesh != null).Mesh!;
        (float width, float height) = Eyes(full);
        // Leaves out the last form, which need not show a face.
        Assert.All(full.Simpler[..^1], simpler =>
        {
            (float wide, float high) = Eyes(simpler);
            // Eyes 0.10 wide may become 0.085 to 0.115 wide. Height may differ more, by a quarter.
            Assert.InRange(wide, width * 0.85f, width * 1.15f);
            Assert.InRange(high, height * 0.75f, height * 1.25f);
        });

        // What is nearly white in the front of the head, from one corner of the eyes to the other.
        static (float Width, float Height) Eyes(Engine.Mesh mesh)
        {
            float top = mesh.Bounds.Max.Y;
            // Vertices and Colours run side by side, so the index of a point finds its colour.
            Vector3[] whites = [.. mesh.Vertices.Where((point, i) => point.Y > top - 0.35f && point.Z > 0.05f
                && mesh.Colours[i] is { R: > 0.97f, G: > 0.97f, B: > 0.97f })];
            // Has to come before Max and Min, which throw when there is nothing to compare.
            Assert.NotEmpty(whites);
            return (whites.Max(static p => p.X) - whites.Min(static p => p.X), whites.Max(static p => p.Y) - whites.Min(static p => p.Y));
        }
    }

    /// <summary>Whoever looks at a hat from its side sees its brim, not a line that breaks.</summary>
    [Theory]
    [InlineData("keeper")]
    [InlineData("villager-in-smock")]
    [InlineData("comrade")]
    public void BrimsAreThickFromAfar(string name)
    {
        using TestGame game = new();
        Engine.Mesh full = Engine.Model.Find(game.Scene, name)!.Nodes.Single(node => node.Mesh != null).Mesh!;
        Assert.All([full, .. full.Simpler], static form =>
        {
            // Over the shoulders, nothing else is as wide.
            Vector3[] head = [.. form.Vertices.Where(point => point.Y > form.Bounds.Max.Y - 0.18f)];
            float wide = head.Max(static point => MathF.Abs(point.X));
            // The outer fifth on both sides: if the brim reaches 0.2 from the middle, these are
            // the points beyond 0.16.
            float[] edge = [.. head.Where(point => MathF.Abs(point.X) > wide * 0.8f).Select(static point => point.Y)];
            // The spread of heights at the edge is the thickness of the brim. A flat sheet fails
            // the lower limit, a brim that hangs or bends too far the upper one.
            Assert.InRange(edge.Max() - edge.Min(), 0.015f, 0.06f);
        });
    }

    /// <summary>Corners have colours of their own, so that the many small triangles of a fight need no texture.</summary>
    [Fact]
    public void TheGuardWearsPurpleAndHasAYellowVisor()
    {
        using TestGame game = new();
        Engine.Mesh guard = Engine.Model.Find(game.Scene, "guard")!.Nodes.Single(node => node.Mesh != null).Mesh!;
        Assert.Equal(guard.Vertices.Length, guard.Colours.Length);
        // One vertex that fits is enough. Purple means that green is the weakest part, and blue
        // well above it.
        Assert.Contains(guard.Colours, static colour => colour.B > colour.G + 0.2f && colour.R > colour.G);
        Assert.Contains(guard.Colours, static colour => colour.R > 0.8f && colour.B < 0.4f);
    }

    private static ModelRoot Load(string name) => ModelRoot.Load(Path.Combine(ClipFile.Content, "models", name + ".glb"));

    private static IEnumerable<MeshPrimitive> Primitives(ModelRoot model) => model.LogicalMeshes.SelectMany(m => m.Primitives);
}
