using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// A loaded model: named places with their meshes, in this engine's space. It never changes, so all scenes and threads share it.
/// </summary>
public sealed class Model : IAsset<Model>
{
    private const string Folder = "models";

    private static readonly SharedFiles<Model> Files = new(static path => GltfReader.Read(path, Path.GetFileNameWithoutExtension(path)));

    /// <summary>Stands where a model can't be read.</summary>
    internal static Model Block { get; } = new()
    {
        Name = "Damaged",
        Nodes = [new ModelNode { Name = "Block", Parent = -1, Position = Vector3.UnitY * 0.5f,
            Mesh = new ShapeForm(Shape.Box, Vector3.One).Build(), Materials = [new Material { Colour = new Colour(0.5f, 0.5f, 0.5f) }] }],
    };

    /// <summary>The name that level data uses: that of the file, without its ending.</summary>
    public required string Name { get; init; }

    /// <summary>Each node comes after the one it hangs on.</summary>
    public required IReadOnlyList<ModelNode> Nodes { get; init; }

    /// <summary>All its meshes at rest as one, for colliders.</summary>
    internal Mesh Whole => field ??= Join();

    /// <summary>
    /// The model of this name from the scene's content, or null. A damaged file gives a line in the log, and a grey block in its place.
    /// </summary>
    public static Model? Find(Scene scene, string name)
    {
        if (ContentFiles.PathOf(scene.Options.ContentFolder, Folder, name + ".glb") is not { } path || Files.Find(path) is not { } model)
        {
            return null;
        }

        if (!model.Ok)
        {
            scene.Log.Damage($"content/{Folder}/{name}.glb: {model.Error}");
            return scene.IsCheckingContent ? null : Block;
        }

        return model.Value;
    }

    public static IEnumerable<string> Names(Scene scene) => ContentFiles.NamesIn(scene.Options.ContentFolder, Folder, ".glb");

    /// <summary>
    /// Makes an object for each node below <paramref name="item"/>, and what draws their meshes. A model that stands there already goes.
    /// </summary>
    public ModelInstance Build(SceneObject item)
    {
        ModelInstance instance = item.GetOrAdd<ModelInstance>();
        instance.Clear();
        item.Scene.Build(() =>
        {
            var made = new Transform[Nodes.Count];
            for (int i = 0; i < made.Length; i++)
            {
                ModelNode node = Nodes[i];
                made[i] = item.Scene.Create(node.Name, node.Parent < 0 ? item.Transform : made[node.Parent]).Transform;
                made[i].LocalPosition = node.Position;
                made[i].LocalRotation = node.Rotation;
                made[i].LocalScale = node.Scale;
                made[i].Object.Layer = item.Layer;
            }

            for (int i = 0; i < made.Length; i++)
            {
                if (Nodes[i].Mesh != null)
                {
                    AddRenderer(Nodes[i], made[i].Object, made);
                }
            }

            instance.Model = this;
            instance.Places = made;
        });
        return instance;
    }

    private Mesh Join()
    {
        List<Vector3> vertices = [];
        List<int> triangles = [];
        var places = new Matrix4x4[Nodes.Count];
        for (int i = 0; i < places.Length; i++)
        {
            ModelNode node = Nodes[i];
            places[i] = Matrix4x4.CreateScale(node.Scale) * Matrix4x4.CreateFromQuaternion(node.Rotation)
                * Matrix4x4.CreateTranslation(node.Position)
                * (node.Parent < 0 ? Matrix4x4.Identity : places[node.Parent]);
            if (node.Mesh is { } mesh)
            {
                // The bones alone say where a skinned mesh stands.
                Matrix4x4 pose = node.Bones.Count > 0 ? Matrix4x4.Identity : places[i];
                int first = vertices.Count;
                vertices.AddRange(mesh.Vertices.Select(vertex => Vector3.Transform(vertex, pose)));
                triangles.AddRange(mesh.Triangles.Select(corner => first + corner));
            }
        }

        return new Mesh { Name = Name, Vertices = [.. vertices], Triangles = [.. triangles] };
    }

    private static void AddRenderer(ModelNode node, SceneObject item, Transform[] made)
    {
        Renderer renderer;
        if (node.Bones.Count > 0)
        {
            SkinnedRenderer skinned = item.Add<SkinnedRenderer>();
            skinned.Mesh = node.Mesh;
            skinned.Bones = [.. node.Bones.Select(bone => made[bone])];
            renderer = skinned;
        }
        else
        {
            MeshRenderer rigid = item.Add<MeshRenderer>();
            rigid.Mesh = node.Mesh;
            renderer = rigid;
        }

        renderer.Materials = [.. node.Materials];
    }
}
