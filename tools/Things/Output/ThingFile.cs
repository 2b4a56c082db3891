/*
 * Writes a Thing as one GLB file: a node for each part, a mesh where the part has triangles, and
 * in it one primitive for each material. Write builds the tree and groups the triangles, and
 * AddPrimitive packs the corners and indices into buffers. Because x runs the other way in the
 * file, positions, points and normals all pass through Mirror, and the triangles are turned round
 * to match. Colours come from one shared picture, in which each corner's paint has its place.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;

namespace Tarnwick.Things;

/// <summary>Writes things as binary glTF, whose x runs to the other side.</summary>
internal static class ThingFile
{
    public static void Write(Thing thing, string path)
    {
        var model = ModelRoot.CreateModel();
        model.Asset.Generator = "Tarnwick things";
        model.DefaultScene = model.UseScene(thing.Name);
        // Nearest without blending, because neighbouring places in the picture are different
        // paints and would run into each other.
        Texture texture = model.UseTexture(
            model.UseImage(new MemoryImage(Paints.Picture())),
            model.UseTextureSampler(TextureWrapMode.CLAMP_TO_EDGE, TextureWrapMode.CLAMP_TO_EDGE,
                TextureMipMapFilter.NEAREST, TextureInterpolationFilter.NEAREST));
        // One material for each glowing paint, shared by the parts that use it. All other paints
        // share a single one.
        Dictionary<Paint, Material> lamps = [];
        Material painted = Material("painted", 0.55f);
        Node[] nodes = new Node[thing.Parts.Count];
        for (int i = 0; i < nodes.Length; i++)
        {
            (string name, Vector3 position, Solid? solid, int parent) = thing.Parts[i];
            // A parent must stand before its children in the list, or its node would not exist
            // yet. A negative parent means the root.
            nodes[i] = parent < 0 ? model.DefaultScene.CreateNode(name) : nodes[parent].CreateNode(name);
            // Relative to the parent, as the node hangs below it.
            nodes[i].LocalTransform = new SharpGLTF.Transforms.AffineTransform(null, null, Mirror(position));
            // A part without triangles still gets its node, so its children have something to hang
            // on, but no empty mesh.
            if (solid is { Triangles.Count: > 0 })
            {
                Mesh mesh = model.CreateMesh(name);
                nodes[i].Mesh = mesh;
                foreach (IGrouping<Material, int[]> part in solid.Triangles.Chunk(3)
                    .GroupBy(corners => MaterialOf(solid.Corners[corners[0]].Paint)))
                {
                    // Mirroring turns each triangle inside out, and swapping its last two corners
                    // turns it back. One without the other would show the faces from behind.
                    AddPrimitive(model, mesh, solid,
                        [.. part.SelectMany(static corners => (int[])[corners[0], corners[2], corners[1]])], part.Key);
                }
            }
        }

        model.SaveGLB(path);

        Material MaterialOf(Paint paint)
        {
            if (!paint.IsGlowing())
            {
                return painted;
            }

            if (!lamps.TryGetValue(paint, out Material? lamp))
            {
                lamps[paint] = lamp = Material(paint.ToString(), 0.3f);
                MaterialChannel light = lamp.FindChannel("Emissive")!.Value;
                // The light takes the paint's own colour, on top of the picture every material has
                // as its base.
                light.Color = new(paint.Colour(), 1f);
            }

            return lamp;
        }

        Material Material(string name, float roughness)
        {
            Material material = model.CreateMaterial(name);
            // Comes first, because the channels fetched next belong to this model.
            material.InitializePBRMetallicRoughness();
            MaterialChannel colour = material.FindChannel("BaseColor")!.Value, surface = material.FindChannel("MetallicRoughness")!.Value;
            colour.SetTexture(0, texture);
            surface.SetFactor("MetallicFactor", 0f);
            surface.SetFactor("RoughnessFactor", roughness);
            return material;
        }
    }

    /// <summary>
    /// (1, 2, 3) becomes (-1, 2, 3). Normals need it as much as points, or the light would fall
    /// from the wrong side.
    /// </summary>
    private static Vector3 Mirror(Vector3 place) => place with { X = -place.X };

    private static void AddPrimitive(ModelRoot model, Mesh mesh, Solid solid, int[] triangles, Material material)
    {
        MeshPrimitive primitive = mesh.CreatePrimitive();
        primitive.Material = material;
        primitive.DrawPrimitiveType = PrimitiveType.TRIANGLES;
        // Only the corners these triangles use, each once. Distinct keeps the order of first use,
        // so the numbers below fit this list: 7, 9, 8, 7, 8, 10 gives the corners 7, 9, 8, 10 and
        // the indices 0, 1, 2, 0, 2, 3.
        var used = triangles.Distinct().Select(corner => solid.Corners[corner]).ToList();
        // The numbers have sixteen bits, so one primitive must stay below 65,536 different
        // corners.
        Dictionary<int, ushort> numbers = triangles.Distinct().Index().ToDictionary(
            static pair => pair.Item, static pair => (ushort)pair.Index);
        Add("POSITION", [.. used.Select(static corner => Mirror(corner.Point))], DimensionType.VEC3);
        Add("NORMAL", [.. used.Select(static corner => Mirror(corner.Normal))], DimensionType.VEC3);
        Add("TEXCOORD_0", [.. used.Select(static corner => corner.Paint.Place())], DimensionType.VEC2);
        Accessor indices = model.CreateAccessor("indices");
        ushort[] order = [.. triangles.Select(corner => numbers[corner])];
        indices.SetIndexData(model.UseBufferView(Bytes(order), 0, null, 0, BufferMode.ELEMENT_ARRAY_BUFFER),
            0, order.Length, IndexEncodingType.UNSIGNED_SHORT);
        primitive.SetIndexAccessor(indices);

        // T must match the size given and consist of floats alone, such as Vector3 with VEC3,
        // because the bytes are stored as they lie in memory.
        void Add<T>(string name, T[] values, DimensionType size)
            where T : struct
        {
            Accessor accessor = model.CreateAccessor(name);
            accessor.SetVertexData(model.UseBufferView(Bytes(values), 0, null, 0, BufferMode.ARRAY_BUFFER),
                0, values.Length, new AttributeFormat(size, EncodingType.FLOAT, false));
            primitive.SetVertexAccessor(name, accessor);
        }
    }

    /// <summary>
    /// A copy of the raw memory: three indices of two bytes make six bytes, with nothing in
    /// between.
    /// </summary>
    private static byte[] Bytes<T>(T[] values)
        where T : struct => MemoryMarshal.AsBytes(values.AsSpan()).ToArray();
}
