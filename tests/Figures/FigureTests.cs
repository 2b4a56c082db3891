using System.Numerics;
using SharpGLTF.Schema2;

namespace Tarnwick.Tests;

public class FigureTests
{
    private static readonly string[] Middle = ["Hips", "Spine", "Chest", "Neck", "Head"];

    private static readonly string[] Paired =
    [
        "Shoulder", "UpperArm", "LowerArm", "Hand", "UpperLeg", "LowerLeg", "Foot", "Toes",
    ];

    [Theory]
    [InlineData("explorer")]
    [InlineData("guard")]
    public void A_figure_stands_in_a_T_pose_with_every_bone(string name)
    {
        ModelRoot model = Load(name);
        var joints = model.LogicalSkins.Single().Joints.ToDictionary(j => j.Name);
        string[] names = [.. Middle, .. Paired.Select(p => "Left" + p), .. Paired.Select(p => "Right" + p)];
        Assert.Empty(names.Except(joints.Keys));
        Assert.All(joints.Values, j => Assert.True(j.LocalTransform.GetDecomposed().Rotation.IsIdentity, j.Name));
        Assert.InRange(At("LeftHand").X, 0.5f, 0.9f);
        Assert.Equal(At("LeftUpperArm").Y, At("LeftHand").Y, 0.02f);
        Assert.True(At("LeftToes").Z > At("LeftFoot").Z, "looks along +z");
        Vector3[] points = Primitives(model).SelectMany(p => p.GetVertexAccessor("POSITION").AsVector3Array()).ToArray();
        Assert.InRange(points.Min(p => p.Y), -0.005f, 0.005f);
        Assert.InRange(points.Max(p => p.Y), 1.75f, 2.05f);

        Vector3 At(string bone) => joints[bone].WorldMatrix.Translation;
    }

    [Theory]
    [InlineData("explorer")]
    [InlineData("guard")]
    public void Every_point_hangs_on_its_bones_with_all_its_weight(string name)
    {
        ModelRoot model = Load(name);
        int bones = model.LogicalSkins.Single().Joints.Count;
        foreach (MeshPrimitive primitive in Primitives(model))
        {
            Assert.All(primitive.GetVertexAccessor("WEIGHTS_0").AsVector4Array(), w => Assert.Equal(1, w.X + w.Y + w.Z + w.W, 0.001f));
            Assert.All(primitive.GetVertexAccessor("JOINTS_0").AsVector4Array(), j => Assert.True(Vector4.Max(j, new(bones - 1)) == new Vector4(bones - 1)));
            Assert.All(primitive.GetVertexAccessor("NORMAL").AsVector3Array(), n => Assert.Equal(1, n.Length(), 0.001f));
        }
    }

    private static ModelRoot Load(string name) => ModelRoot.Load(Path.Combine(ClipFile.Content, "models", name + ".glb"));

    private static IEnumerable<MeshPrimitive> Primitives(ModelRoot model) => model.LogicalMeshes.SelectMany(m => m.Primitives);
}
