/*
 * Turns a binary glTF file into a Model, or into a failed result that names the damage. Read opens
 * the file through GltfFile and hands it to a Reading, which walks the nodes parents first and
 * makes meshes, materials and textures as the nodes ask for them. Its dictionaries let nodes that
 * name the same source share one object, so a Reading serves a single file. Corners gathers the
 * vertex data of a mesh's parts. Positions, normals, turns and bind poses pass through the Mirror
 * overloads, and triangles swap two corners to match.
 */
using System.Numerics;
using SharpGLTF.Schema2;
using Source = SharpGLTF.Schema2;

namespace Tarnwick.Engine;

/// <summary>
/// Reads a binary glTF file. Its space has x to the left when z is forward: everything is mirrored once here, and nobody else needs to
/// know.
/// </summary>
internal static class GltfReader
{
    public static Result<Model> Read(string path, string name)
    {
        try
        {
            // Nodes returns a finished list, so nothing is read lazily after the try has ended,
            // and the exceptions thrown on purpose further down become a failed result too.
            return new Model { Name = name, Nodes = new Reading(GltfFile.Open(path)).Nodes() };
        }
        catch (Exception e)
        {
            // A damaged file can fail anywhere in the library that reads it.
            return Result<Model>.Failed($"the model is damaged: {e.Message}");
        }
    }

    public static Vector3 Mirror(Vector3 position) => position with { X = -position.X };

    /// <summary>
    /// Mirroring x keeps the part of a turn about x and reverses those about y and z: a quarter
    /// turn about y, (0, 0.71, 0, 0.71), becomes (0, -0.71, 0, 0.71).
    /// </summary>
    public static Quaternion Mirror(Quaternion turn) => new(turn.X, -turn.Y, -turn.Z, turn.W);

    /// <summary>
    /// Flips x both before and after the matrix. M11 is flipped twice and so stays; the others in
    /// the first row and column change sign once. M14 is left alone, as it is 0 in an affine
    /// matrix.
    /// </summary>
    private static Matrix4x4 Mirror(Matrix4x4 matrix)
    {
        matrix.M12 = -matrix.M12;
        matrix.M13 = -matrix.M13;
        matrix.M21 = -matrix.M21;
        matrix.M31 = -matrix.M31;
        matrix.M41 = -matrix.M41;
        return matrix;
    }

    private sealed class Reading(ModelRoot file)
    {
        private const string SimplerForm = "_LOD";

        /// <summary>More would fill the memory: a small file can name the same ones again and again.</summary>
        private const int MostCorners = 1 << 24;

        private readonly Dictionary<Source.Material, Material> materials = [];
        private readonly Dictionary<Source.Image, Texture?> textures = [];
        private readonly Dictionary<(Source.Mesh, Skin?), Mesh> meshes = [];
        /// <summary>
        /// Simpler forms are left out before numbers are given, so a node's place here is also its
        /// number in the model.
        /// </summary>
        private readonly List<(Node Node, Node? Parent)> order = [.. GltfFile.Order(file).Where(static one => !IsSimplerForm(one.Node))];
        /// <summary>
        /// Taken from all nodes of the file, also those outside its scene. Of several with one name
        /// the first counts; otherwise the dictionary would throw on the second.
        /// </summary>
        private readonly Dictionary<string, Node> simplerForms = file.LogicalNodes.Where(IsSimplerForm).DistinctBy(static node => node.Name)
            .ToDictionary(static node => node.Name, StringComparer.Ordinal);
        /// <summary>
        /// Runs over all meshes of the file, positions and indices together: a part with 1,000
        /// positions and 3,000 indices adds 4,000.
        /// </summary>
        private int corners;

        public List<ModelNode> Nodes()
        {
            Dictionary<Node, int> numbers = order.Index().ToDictionary(static pair => pair.Item.Node, static pair => pair.Index);
            List<ModelNode> nodes = [];
            foreach ((Node node, Node? parent) in order)
            {
                SharpGLTF.Transforms.AffineTransform local = node.LocalTransform.GetDecomposed();
                Mesh? mesh = node.Mesh == null ? null : ReadMesh(node.Mesh, node.Skin);
                // Written only when forms were found: the mesh may be shared with an earlier node,
                // whose forms an empty array would wipe out.
                if (mesh != null && ReadSimplerForms(node) is { Length: > 0 } simpler)
                {
                    mesh.Simpler = simpler;
                }

                // One node is added for each entry of the order, so the numbers match the places
                // in this list. A joint without a number makes the look-up throw, which fails the
                // model. The scale is the same in mirrored space.
                nodes.Add(new ModelNode
                {
                    Name = node.Name ?? $"Node {nodes.Count}",
                    Parent = parent == null ? -1 : numbers[parent],
                    Position = Mirror(local.Translation),
                    Rotation = Mirror(local.Rotation),
                    Scale = local.Scale,
                    Mesh = mesh,
                    Materials = mesh == null ? [] : [.. node.Mesh!.Primitives.Select(primitive => ReadMaterial(primitive.Material))],
                    Bones = node.Skin == null ? [] : [.. node.Skin.Joints.Select(joint => numbers[joint])],
                });
            }

            return nodes;
        }

        /// <summary>By the usual names: beside a node "tree" stand "tree_LOD1", "tree_LOD2" and so on.</summary>
        private static bool IsSimplerForm(Node node) =>
            node.Mesh != null && node.Name?.LastIndexOf(SimplerForm, StringComparison.Ordinal) is >= 1
            and var at && int.TryParse(node.Name.AsSpan(at + SimplerForm.Length), out int number) && number > 0;

        /// <summary>
        /// Counts up from 1 and stops at the first gap: of "tree_LOD1" and "tree_LOD3" only the
        /// first is read. "tree_LOD0" is no simpler form and stays an ordinary node.
        /// </summary>
        private Mesh[] ReadSimplerForms(Node node)
        {
            List<Mesh> forms = [];
            while (simplerForms.GetValueOrDefault($"{node.Name}{SimplerForm}{forms.Count + 1}") is { Mesh: { } form } simpler)
            {
                forms.Add(ReadMesh(form, simpler.Skin));
            }

            return [.. forms];
        }

        /// <summary>
        /// The skin belongs to the key because its bind poses are stored in the mesh: one source
        /// under two skins gives two meshes.
        /// </summary>
        private Mesh ReadMesh(Source.Mesh source, Skin? skin)
        {
            if (meshes.TryGetValue((source, skin), out Mesh? known))
            {
                return known;
            }

            var vertices = new Corners();
            List<int> triangles = [];
            List<MeshPart> parts = [];
            foreach (MeshPrimitive primitive in source.Primitives)
            {
                // The first turns a part's own indices into places in the joined row: at 100, the
                // triangle (0, 1, 2) is stored as 100, 102, 101.
                int first = vertices.Count, start = triangles.Count;
                // Counted before the part's data is copied, so that too large a file is refused
                // before the lists grow.
                corners += primitive.GetVertexAccessor("POSITION").Count + (primitive.IndexAccessor?.Count ?? 0);
                if (corners > MostCorners)
                {
                    throw new InvalidDataException($"it has more than {MostCorners} corners");
                }

                vertices.Add(primitive, skin != null);
                int count = vertices.Count - first;
                foreach ((int a, int b, int c) in primitive.GetTriangleIndices())
                {
                    // Checked against this part alone: an index too high could otherwise point at
                    // a corner of the next part.
                    if (Math.Max(a, Math.Max(b, c)) >= count || Math.Min(a, Math.Min(b, c)) < 0)
                    {
                        throw new InvalidDataException($"a triangle has a corner {Math.Max(a, Math.Max(b, c))}, and there are {count}");
                    }

                    // The mirror turns fronts into backs, and the other order of corners turns them round again.
                    triangles.AddRange([first + a, first + c, first + b]);
                }

                // Start and length count entries of the triangle list, three a triangle.
                parts.Add(new MeshPart(start, triangles.Count - start));
            }

            var mesh = new Mesh
            {
                Name = source.Name ?? "",
                Vertices = [.. vertices.Positions],
                Normals = [.. vertices.Normals],
                Colours = [.. vertices.Colours],
                TextureCoordinates = [.. vertices.TextureCoordinates],
                Joints = [.. vertices.Joints],
                Weights = [.. vertices.Weights],
                BindPoses = skin == null ? [] : [.. skin.InverseBindMatrices.Select(Mirror)],
                Parts = parts.Count > 1 ? [.. parts] : [],
                Triangles = [.. triangles],
            };
            // Corners doesn't fill up missing normals, so a single part without them makes the
            // lengths differ, and normals are then computed for the mesh as a whole.
            if (mesh.Normals.Length != mesh.Vertices.Length)
            {
                mesh.ComputeNormals();
            }

            int bones = skin?.JointsCount ?? int.MaxValue;
            if (mesh.Joints.Any(joints => MathF.Max(MathF.Max(joints.X, joints.Y), MathF.Max(joints.Z, joints.W)) >= bones))
            {
                throw new InvalidDataException($"a corner hangs on a bone that the skin of {bones} hasn't");
            }

            return meshes[(source, skin)] = mesh;
        }

        /// <summary>
        /// Parts that name one source get the same Material object; a part without any gets a fresh
        /// one each time.
        /// </summary>
        private Material ReadMaterial(Source.Material? source)
        {
            if (source == null)
            {
                return new Material();
            }

            if (!materials.TryGetValue(source, out Material? material))
            {
                // Only BLEND gives the transparent shader; other alpha modes, masks included, get
                // Lit.
                materials[source] = material = new Material(source.Alpha == AlphaMode.BLEND ? Shader.Transparent : Shader.Lit)
                {
                    Name = source.Name ?? "",
                };
                // Older tools write "Diffuse".
                if ((source.FindChannel("BaseColor") ?? source.FindChannel("Diffuse")) is { } colour)
                {
                    material.Colour = new Colour(colour.Color);
                    material.Texture = ReadTexture(colour.Texture?.PrimaryImage) ?? ReadTexture(colour.Texture?.FallbackImage);
                }

                if (source.FindChannel("MetallicRoughness") is { } surface)
                {
                    material.Roughness = Convert.ToSingle(surface.Parameters.First(static p => p.Name == "RoughnessFactor").Value);
                }

                if (source.FindChannel("Emissive") is { } light)
                {
                    material.Glow = new Colour(light.Color);
                }
            }

            return material;
        }

        /// <summary>
        /// Gives null for no image, or for one that is neither PNG nor JPEG and can't be decoded,
        /// so that the caller can try the fallback. A damaged PNG or JPEG throws and fails the
        /// whole model. The null is stored too, so such an image is decoded once.
        /// </summary>
        private Texture? ReadTexture(Source.Image? image)
        {
            if (image == null)
            {
                return null;
            }

            if (!textures.TryGetValue(image, out Texture? texture))
            {
                using Stream pixels = image.Content.Open();
                Result<Picture> picture = PictureFile.Decode(pixels);

                // Of two forms of one picture, the other one may be readable.
                textures[image] = texture = picture.Ok ? new Texture(picture.Value) { Name = image.Name ?? "" }
                    : !image.Content.IsPng && !image.Content.IsJpg ? null
                    : throw new InvalidDataException($"texture {image.LogicalIndex}: {picture.Error}");
            }

            return texture;
        }
    }

    /// <summary>The corners of all parts of one mesh in one row.</summary>
    private sealed class Corners
    {
        public List<Vector3> Positions { get; } = [];

        public List<Vector3> Normals { get; } = [];

        /// <summary>White where a part has none.</summary>
        public List<Colour> Colours { get; } = [];

        public List<Vector2> TextureCoordinates { get; } = [];

        public List<Vector4> Joints { get; } = [];

        public List<Vector4> Weights { get; } = [];

        public int Count => Positions.Count;

        /// <summary>
        /// Positions go first, since they set the Count that colours and texture coordinates are
        /// filled up to. If a first part has 4 corners and no colours, it gets 4 white ones, and
        /// the next part's colours begin at place 4, beside its positions.
        /// </summary>
        public void Add(MeshPrimitive part, bool isSkinned)
        {
            Positions.AddRange(part.GetVertexAccessor("POSITION").AsVector3Array().Select(Mirror));
            Normals.AddRange(part.GetVertexAccessor("NORMAL")?.AsVector3Array().Select(Mirror) ?? []);
            Colours.AddRange(part.GetVertexAccessor("COLOR_0")?.AsColorArray().Select(Colour.FromLinear) ?? []);
            while (Colours.Count < Count)
            {
                Colours.Add(Colour.White);
            }

            TextureCoordinates.AddRange(part.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array() ?? Enumerable.Empty<Vector2>());
            while (TextureCoordinates.Count < Count)
            {
                TextureCoordinates.Add(Vector2.Zero);
            }

            if (isSkinned)
            {
                // Each part of a skinned mesh needs both: a missing one throws, and Read reports
                // the model as damaged. In a rigid mesh both lists stay empty.
                Joints.AddRange(part.GetVertexAccessor("JOINTS_0").AsVector4Array());
                Weights.AddRange(part.GetVertexAccessor("WEIGHTS_0").AsVector4Array());
            }
        }
    }
}
