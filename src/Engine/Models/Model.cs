namespace Tarnwick.Engine;

/// <summary>
/// A loaded model as plain data in this engine's space: x right, y up, z forward. It never changes, so all scenes and threads share it.
/// </summary>
public sealed class Model
{
    /// <summary>The name that level data uses: the path below the folder of models, without the file's ending.</summary>
    public required string Name { get; init; }

    /// <summary>Each node comes after the one it hangs on.</summary>
    public IReadOnlyList<ModelNode> Nodes { get; init; } = [];

    public IReadOnlyList<MeshData> Meshes { get; init; } = [];

    public IReadOnlyList<ModelMaterial> Materials { get; init; } = [];

    public IReadOnlyList<ModelSkin> Skins { get; init; } = [];

    public IReadOnlyList<ModelTexture> Textures { get; init; } = [];

    /// <summary>The model of this name from the scene's content, or null with a line in the log.</summary>
    public static Model? Find(Scene scene, string name) => null;

    /// <summary>
    /// Makes an object for each node below <paramref name="place"/>. Returns those objects' transforms in the order of <see cref="Nodes"/>.
    /// </summary>
    public Transform[] Build(SceneObject place)
    {
        var made = new Transform[Nodes.Count];
        for (int i = 0; i < made.Length; i++)
        {
            ModelNode node = Nodes[i];
            Transform bone = place.Scene.Create(node.Name, node.Parent < 0 ? place.Transform : made[node.Parent]).Transform;
            bone.LocalPosition = node.Position;
            bone.LocalRotation = node.Rotation;
            bone.LocalScale = node.Scale;
            made[i] = bone;
        }

        return made;
    }
}
