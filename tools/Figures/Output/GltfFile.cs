using System.Numerics;
using System.Runtime.InteropServices;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;

namespace Tarnwick.Figures;

/// <summary>Writes figures and clips as binary glTF.</summary>
static class GltfFile
{
    const string Generator = "Tarnwick figures";

    public static void Write(Figure figure, string path)
    {
        var model = Create(figure.Skeleton, out var root, out var bones);
        var texture = model.UseTexture(
            model.UseImage(new MemoryImage(figure.Palette.ToPng())),
            model.UseTextureSampler(TextureWrapMode.CLAMP_TO_EDGE, TextureWrapMode.CLAMP_TO_EDGE, TextureMipMapFilter.LINEAR, TextureInterpolationFilter.LINEAR));
        var mesh = model.CreateMesh(figure.Name);
        AddPrimitive(model, mesh, figure.Cloth, Material("cloth", 0.85f, Vector3.Zero));
        if (figure.Glass.Indices.Count > 0)
        {
            AddPrimitive(model, mesh, figure.Glass, Material("glass", 0.15f, figure.Glow));
        }

        var skin = model.CreateSkin(figure.Name);
        skin.Skeleton = root;
        skin.BindJoints([.. bones.Select((node, i) => (node, Matrix4x4.CreateTranslation(-figure.Skeleton[(Bone)i])))]);
        var body = model.DefaultScene.CreateNode(figure.Name);
        body.Mesh = mesh;
        body.Skin = skin;
        model.SaveGLB(path);

        Material Material(string name, float roughness, Vector3 glow)
        {
            var material = model.CreateMaterial(name);
            material.InitializePBRMetallicRoughness();
            var colour = material.FindChannel("BaseColor")!.Value;
            colour.SetTexture(0, texture);
            var surface = material.FindChannel("MetallicRoughness")!.Value;
            surface.SetFactor("MetallicFactor", 0);
            surface.SetFactor("RoughnessFactor", roughness);
            if (glow != Vector3.Zero)
            {
                var light = material.FindChannel("Emissive")!.Value;
                light.Color = new(glow, 1);
            }

            return material;
        }
    }

    public static void Write(Skeleton skeleton, IEnumerable<Clip> clips, string path)
    {
        var model = Create(skeleton, out var root, out var bones);
        foreach (var clip in clips)
        {
            var animation = model.CreateAnimation(clip.Name);
            animation.CreateTranslationChannel(root, Keys(p => p.Root));
            animation.CreateRotationChannel(root, Keys(p => p.RootTurn));
            animation.CreateTranslationChannel(bones[0], Keys(p => skeleton[Bone.Hips] + p.Hips));
            for (var i = 0; i < Skeleton.Count; i++)
            {
                animation.CreateRotationChannel(bones[i], Keys(p => p.Local[i]));
            }

            // Values that never change need two keys only.
            Dictionary<float, T> Keys<T>(Func<Pose, T> value)
                where T : struct, IEquatable<T>
            {
                var keys = new Dictionary<float, T>();
                var still = clip.Frames.All(f => value(f).Equals(value(clip.Frames[0])));
                for (var i = 0; i < clip.Frames.Length; i += still ? clip.Frames.Length - 1 : 1)
                {
                    keys[(float)i / Clip.Rate] = value(clip.Frames[i]);
                }

                return keys;
            }
        }

        model.SaveGLB(path);
    }

    static ModelRoot Create(Skeleton skeleton, out Node root, out Node[] bones)
    {
        var model = ModelRoot.CreateModel();
        model.Asset.Generator = Generator;
        model.DefaultScene = model.UseScene("figure");
        root = model.DefaultScene.CreateNode("Root");
        bones = new Node[Skeleton.Count];
        for (var i = 0; i < Skeleton.Count; i++)
        {
            var bone = (Bone)i;
            bones[i] = (Skeleton.Parent(bone) is { } parent ? bones[(int)parent] : root).CreateNode(bone.ToString());
            bones[i].LocalTransform = new SharpGLTF.Transforms.AffineTransform(null, null, skeleton.Offset(bone));
        }

        return model;
    }

    static void AddPrimitive(ModelRoot model, SharpGLTF.Schema2.Mesh target, Mesh mesh, Material material)
    {
        var primitive = target.CreatePrimitive();
        primitive.Material = material;
        Add("POSITION", mesh.Points, DimensionType.VEC3);
        Add("NORMAL", mesh.Normals, DimensionType.VEC3);
        Add("TEXCOORD_0", mesh.Places, DimensionType.VEC2);
        Add("WEIGHTS_0", mesh.Weights, DimensionType.VEC4);
        var joints = mesh.Bones.SelectMany(b => (byte[])[(byte)b.X, (byte)b.Y, (byte)b.Z, (byte)b.W]).ToArray();
        var accessor = model.CreateAccessor("JOINTS_0");
        accessor.SetVertexData(model.UseBufferView(joints, 0, null, 0, BufferMode.ARRAY_BUFFER), 0, mesh.Bones.Count, new AttributeFormat(DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, false));
        primitive.SetVertexAccessor("JOINTS_0", accessor);
        var indices = model.CreateAccessor("indices");
        var numbers = mesh.Indices.Select(i => (ushort)i).ToArray();
        indices.SetIndexData(model.UseBufferView(Bytes<ushort>(numbers), 0, null, 0, BufferMode.ELEMENT_ARRAY_BUFFER), 0, numbers.Length, IndexEncodingType.UNSIGNED_SHORT);
        primitive.SetIndexAccessor(indices);
        primitive.DrawPrimitiveType = PrimitiveType.TRIANGLES;

        void Add<T>(string name, List<T> values, DimensionType size)
            where T : struct
        {
            var accessor = model.CreateAccessor(name);
            accessor.SetVertexData(model.UseBufferView(Bytes<T>(CollectionsMarshal.AsSpan(values)), 0, null, 0, BufferMode.ARRAY_BUFFER), 0, values.Count, new AttributeFormat(size, EncodingType.FLOAT, false));
            primitive.SetVertexAccessor(name, accessor);
        }
    }

    static byte[] Bytes<T>(ReadOnlySpan<T> values)
        where T : struct => MemoryMarshal.AsBytes(values).ToArray();
}
