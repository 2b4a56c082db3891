using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;
using Transform = Tarnwick.Engine.Transform;

namespace Tarnwick.Desktop;

/// <summary>
/// The bones of all bending meshes of a frame in one texture, a row for each mesh, so that equal figures go out in one call. A bone is
/// three texels: the rows of the matrix that leads from the mesh into the world.
/// </summary>
internal sealed unsafe class Skins : IDisposable
{
    /// <summary>More bones than this of one mesh stay where they were modelled.</summary>
    private const int MostBones = 96;
    private const int Width = (MostBones * 3) + Dyes;

    /// <summary>Behind the bones follow white and the colours that a figure is dyed with.</summary>
    private const int Dyes = 4;
    private const int Slot = 2;

    private Vector4[] texels = new Vector4[Width * 16];
    private uint texture;
    private int height;
    private int count;

    public void BeginFrame() => count = 0;

    /// <summary>Takes in the present bones of a mesh, and returns what stands for its place where it is drawn.</summary>
    /// <param name="left">This bone and what hangs on it shrink to a point.</param>
    public Instance Add(SkinnedRenderer renderer, Vector4 colour, Transform? left = null)
    {
        if ((count + 1) * Width > texels.Length)
        {
            Array.Resize(ref texels, texels.Length * 2);
        }

        Span<Vector4> rows = texels.AsSpan(count * Width, Width);
        Matrix4x4[] bindPoses = renderer.Mesh!.BindPoses;
        int bones = Math.Min(MostBones, Math.Min(renderer.Bones.Length, bindPoses.Length));
        for (int i = 0; i < bones; i++)
        {
            Transform bone = renderer.Bones[i];
            Instance place = left != null && bone.IsAtOrBelow(left) ? Instance.Of(left.Position, left.Rotation, Vector3.Zero, default)
                : Instance.Of(bone.Position, bone.Rotation, bone.Scale, default);
            Matrix4x4 m = bindPoses[i];
            rows[i * 3] = Row(place.Row0, m);
            rows[(i * 3) + 1] = Row(place.Row1, m);
            rows[(i * 3) + 2] = Row(place.Row2, m);
        }

        for (int i = 0; i < Dyes; i++)
        {
            rows[(MostBones * 3) + i] = i > 0 && i <= renderer.Dyes.Length ? renderer.Dyes[i - 1].ToLinear() : Vector4.One;
        }

        return new Instance(new Vector4(count++, 0f, 0f, 0f), default, default, colour);
    }

    /// <summary>Hands all of them to the graphics card.</summary>
    public void Send()
    {
        if (count == 0)
        {
            return;
        }

        fixed (Vector4* first = texels)
        {
            if (height * Width < texels.Length)
            {
                Dispose();
                height = texels.Length / Width;
                texture = Rlgl.LoadTexture(first, Width, height, PixelFormat.UncompressedR32G32B32A32, 1);
            }
            else
            {
                Rlgl.UpdateTexture(texture, 0, 0, Width, count, PixelFormat.UncompressedR32G32B32A32, first);
            }
        }
    }

    public void Bind(ShaderProgram program)
    {
        program.SetSlot("uBones", Slot);
        Rlgl.ActiveTextureSlot(Slot);
        Rlgl.EnableTexture(texture);
        Rlgl.ActiveTextureSlot(0);
    }

    public void Dispose()
    {
        if (texture != 0)
        {
            Rlgl.UnloadTexture(texture);
        }
    }

    /// <summary>One row of the bone's place after the bind pose; that matrix takes points written as rows.</summary>
    private static Vector4 Row(Vector4 row, in Matrix4x4 m) => new(
        (row.X * m.M11) + (row.Y * m.M12) + (row.Z * m.M13),
        (row.X * m.M21) + (row.Y * m.M22) + (row.Z * m.M23),
        (row.X * m.M31) + (row.Y * m.M32) + (row.Z * m.M33),
        (row.X * m.M41) + (row.Y * m.M42) + (row.Z * m.M43) + row.W);
}
