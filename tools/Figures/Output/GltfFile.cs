/*
 * Writes binary glTF in two forms: a figure with its meshes, materials and skin, or a set of clips
 * on bare bones. Both go through Create, which builds the same tree of named nodes from the
 * skeleton, so that a clip's tracks and a figure's joints carry matching names. For a figure,
 * AddPrimitive copies each mesh into buffers of the model; for clips, each bone gets its keys as a
 * track. Nothing reaches the disk until SaveGLB at the end.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;

namespace Tarnwick.Figures;

/// <summary>Writes figures and clips as binary glTF.</summary>
internal static class GltfFile
{
    private const string Generator = "Tarnwick figures";

    public static void Write(Figure figure, string path)
    {
        // The face bones are left out when there is no face. This counts on the body's bones
        // coming first in Bone.
        ModelRoot model = Create(figure.Skeleton, figure.HasFace ? Skeleton.Count : Skeleton.BodyCount, out Node root, out Node[] bones);
        SharpGLTF.Schema2.Mesh mesh = model.CreateMesh(figure.Name);
        Material cloth = Material("cloth", 0.85f, Vector3.Zero);
        AddPrimitive(model, mesh, figure.Cloth, cloth);
        if (figure.Glass.Indices.Count > 0)
        {
            AddPrimitive(model, mesh, figure.Glass, Material("glass", 0.15f, figure.Glow));
        }

        Skin skin = model.CreateSkin(figure.Name);
        skin.Skeleton = root;
        // Bones have no turn of their own at rest, so the inverse bind matrix is just a shift by
        // the negated joint position.
        skin.BindJoints([.. bones.Select((node, i) => (node, Matrix4x4.CreateTranslation(-figure.Skeleton[(Bone)i])))]);
        Node body = model.DefaultScene.CreateNode(figure.Name);
        body.Mesh = mesh;
        body.Skin = skin;
        // The coarser meshes share the skin and the cloth material and have no glass. Names count
        // from 1, so the first gets _LOD1.
        for (int i = 0; i < figure.Simpler.Length; i++)
        {
            Node simpler = model.DefaultScene.CreateNode($"{figure.Name}_LOD{i + 1}");
            simpler.Mesh = model.CreateMesh(simpler.Name);
            simpler.Skin = skin;
            AddPrimitive(model, simpler.Mesh, figure.Simpler[i], cloth);
        }

        model.SaveGLB(path);

        Material Material(string name, float roughness, Vector3 glow)
        {
            Material material = model.CreateMaterial(name);
            material.InitializePBRMetallicRoughness();
            MaterialChannel surface = material.FindChannel("MetallicRoughness")!.Value;
            surface.SetFactor("MetallicFactor", 0);
            surface.SetFactor("RoughnessFactor", roughness);
            // The emissive channel is touched only for a glow that is not black; cloth passes zero
            // and never gets one.
            if (glow != Vector3.Zero)
            {
                MaterialChannel light = material.FindChannel("Emissive")!.Value;
                light.Color = new(glow, 1);
            }

            return material;
        }
    }

    public static void Write(Skeleton skeleton, IEnumerable<Clip> clips, string path)
    {
        ModelRoot model = Create(skeleton, Skeleton.BodyCount, out Node root, out Node[] bones);
        foreach (Clip clip in clips)
        {
            Animation animation = model.CreateAnimation(clip.Name);
            animation.CreateTranslationChannel(root, Keys(p => p.Root));
            animation.CreateRotationChannel(root, Keys(p => p.RootTurn));
            // The pose holds the hips as a distance from their resting place, but a track replaces
            // the node's translation, so the resting place is added.
            animation.CreateTranslationChannel(bones[0], Keys(p => skeleton[Bone.Hips] + p.Hips));
            for (int i = 0; i < Skeleton.BodyCount; i++)
            {
                animation.CreateRotationChannel(bones[i], Keys(p => p.Local[i]));
            }

            // Values that never change need two keys only.
            Dictionary<float, T> Keys<T>(Func<Pose, T> value)
                where T : struct, IEquatable<T>
            {
                var keys = new Dictionary<float, T>();
                // Compared exactly with the first frame; a single differing value keeps all the
                // keys.
                bool still = clip.Frames.All(f => value(f).Equals(value(clip.Frames[0])));
                // A still track steps straight from the first frame to the last: with 61 frames it
                // writes 0 and 60, and so still spans the whole clip.
                for (int i = 0; i < clip.Frames.Length; i += still ? clip.Frames.Length - 1 : 1)
                {
                    keys[(float)i / Clip.Rate] = value(clip.Frames[i]);
                }

                return keys;
            }
        }

        model.SaveGLB(path);
    }

    private static ModelRoot Create(Skeleton skeleton, int count, out Node root, out Node[] bones)
    {
        var model = ModelRoot.CreateModel();
        model.Asset.Generator = Generator;
        model.DefaultScene = model.UseScene("figure");
        root = model.DefaultScene.CreateNode("Root");
        bones = new Node[count];
        for (int i = 0; i < count; i++)
        {
            var bone = (Bone)i;
            // A parent must come before its children in Bone, as its node is looked up in the part
            // of the array already filled.
            bones[i] = (Skeleton.Parent(bone) is { } parent ? bones[(int)parent] : root).CreateNode(bone.ToString());
            bones[i].LocalTransform = new SharpGLTF.Transforms.AffineTransform(null, null, skeleton.Offset(bone));
        }

        return model;
    }

    private static void AddPrimitive(ModelRoot model, SharpGLTF.Schema2.Mesh target, Mesh mesh, Material material)
    {
        MeshPrimitive primitive = target.CreatePrimitive();
        primitive.Material = material;
        Add("POSITION", mesh.Points, DimensionType.VEC3);
        Add("NORMAL", mesh.Normals, DimensionType.VEC3);

        // Amounts of light, as the format wants them.
        Add("COLOR_0", mesh.Colours.ConvertAll(static colour => colour * colour), DimensionType.VEC3);
        // Dyes take the place of texture coordinates and are written only if some vertex has one.
        if (mesh.Dyes.Exists(static dye => dye != default))
        {
            Add("TEXCOORD_0", mesh.Dyes, DimensionType.VEC2);
        }

        Add("WEIGHTS_0", mesh.Weights, DimensionType.VEC4);
        // Four bytes for each vertex, one for each bone that moves it, in the same order as the
        // weights.
        byte[] joints = mesh.Bones.SelectMany(b => (byte[])[(byte)b.X, (byte)b.Y, (byte)b.Z, (byte)b.W]).ToArray();
        Accessor accessor = model.CreateAccessor("JOINTS_0");
        accessor.SetVertexData(model.UseBufferView(joints, 0, null, 0, BufferMode.ARRAY_BUFFER), 0,
            mesh.Bones.Count, new AttributeFormat(DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, false));
        primitive.SetVertexAccessor("JOINTS_0", accessor);
        Accessor indices = model.CreateAccessor("indices");
        // Sixteen bits for each index, matching UNSIGNED_SHORT below, so a mesh must keep its
        // vertex numbers within 65,535.
        ushort[] numbers = mesh.Indices.Select(i => (ushort)i).ToArray();
        indices.SetIndexData(model.UseBufferView(Bytes<ushort>(numbers), 0, null, 0, BufferMode.ELEMENT_ARRAY_BUFFER),
            0, numbers.Length, IndexEncodingType.UNSIGNED_SHORT);
        primitive.SetIndexAccessor(indices);
        primitive.DrawPrimitiveType = PrimitiveType.TRIANGLES;

        // Copies the list's memory as it is, so size must describe T exactly: VEC3 for three
        // floats, VEC4 for four.
        void Add<T>(string name, List<T> values, DimensionType size)
            where T : struct
        {
            Accessor accessor = model.CreateAccessor(name);
            accessor.SetVertexData(model.UseBufferView(Bytes<T>(CollectionsMarshal.AsSpan(values)), 0, null, 0, BufferMode.ARRAY_BUFFER),
                0, values.Count, new AttributeFormat(size, EncodingType.FLOAT, false));
            primitive.SetVertexAccessor(name, accessor);
        }
    }

    /// <summary>
    /// Makes a copy, so later changes to the list do not reach the model.
    /// </summary>
    private static byte[] Bytes<T>(ReadOnlySpan<T> values)
        where T : struct => MemoryMarshal.AsBytes(values).ToArray();
}
