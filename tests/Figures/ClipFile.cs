using System.Text.Json;
using SharpGLTF.Schema2;

namespace Tarnwick.Tests;

/// <summary>The clips as they lie in the content folder, posed by the glTF library rather than by our own code.</summary>
internal sealed class ClipFile
{
    private readonly ModelRoot model = ModelRoot.Load(Path.Combine(Content, "animations", "humanoid.glb"));

    public static string Content
    {
        get
        {
            string folder = AppContext.BaseDirectory;
            while (!File.Exists(Path.Combine(folder, "Tarnwick.slnx")))
            {
                folder = Path.GetDirectoryName(folder)!;
            }

            return Path.Combine(folder, "content");
        }
    }

    public Entry[] Index { get; } = JsonSerializer.Deserialize<IndexFile>(
        File.ReadAllText(Path.Combine(Content, "animations", "humanoid.json")), JsonSerializerOptions.Web)!.Clips;

    public IEnumerable<string> Names => model.LogicalAnimations.Select(a => a.Name);

    public float Length(string clip) => model.LogicalAnimations.Single(a => a.Name == clip).Duration;

    /// <summary>Local rotation of a bone, or the place of a joint in the world in which the clip began; loops walk on.</summary>
    public Quaternion Local(string clip, string bone, float time)
    {
        Animation animation = model.LogicalAnimations.Single(a => a.Name == clip);
        return Node(bone).GetLocalTransform(animation, time).GetDecomposed().Rotation;
    }

    public Vector3 Place(string clip, string bone, float time)
    {
        Animation animation = model.LogicalAnimations.Single(a => a.Name == clip);
        Matrix4x4 rounds = Matrix4x4.Identity;
        for (; time > animation.Duration + 0.001f; time -= animation.Duration)
        {
            rounds = Node("Root").GetWorldMatrix(animation, animation.Duration) * rounds;
        }

        return (Node(bone).GetWorldMatrix(animation, time) * rounds).Translation;
    }

    private Node Node(string name) => model.LogicalNodes.Single(n => n.Name == name);

    public sealed record Entry(string Name, bool Loop, float Length, float Speed, float[][] Left, float[][] Right);

    private sealed record IndexFile(Entry[] Clips);
}
