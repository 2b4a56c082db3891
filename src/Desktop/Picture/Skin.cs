using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>The bones of a bending mesh as its shader takes them: the rows of matrices from the mesh into the world.</summary>
internal sealed class Skin(SkinnedRenderer renderer)
{
    /// <summary>As many as the shader has room for.</summary>
    public const int MostBones = 96;

    private readonly Vector4[] rows = new Vector4[MostBones * 3];
    private int bones = -1;

    /// <summary>Another frame: the bones have moved.</summary>
    public void BeginFrame() => bones = -1;

    public void Send(ShaderProgram program)
    {
        if (bones < 0)
        {
            Measure();
        }

        program.Set("uBones", rows.AsSpan(0, bones * 3));
    }

    private void Measure()
    {
        Matrix4x4[] bindPoses = renderer.Mesh!.BindPoses;
        bones = Math.Min(MostBones, Math.Min(renderer.Bones.Length, bindPoses.Length));
        for (int i = 0; i < bones; i++)
        {
            Transform bone = renderer.Bones[i];
            var place = Instance.Of(bone.Position, bone.Rotation, bone.Scale, default);
            Matrix4x4 m = bindPoses[i];
            rows[i * 3] = Row(place.Row0, m);
            rows[(i * 3) + 1] = Row(place.Row1, m);
            rows[(i * 3) + 2] = Row(place.Row2, m);
        }
    }

    /// <summary>One row of the bone's place after the bind pose; that matrix takes points written as rows.</summary>
    private static Vector4 Row(Vector4 row, in Matrix4x4 m) => new(
        (row.X * m.M11) + (row.Y * m.M12) + (row.Z * m.M13),
        (row.X * m.M21) + (row.Y * m.M22) + (row.Z * m.M23),
        (row.X * m.M31) + (row.Y * m.M32) + (row.Z * m.M33),
        (row.X * m.M41) + (row.Y * m.M42) + (row.Z * m.M43) + row.W);
}
