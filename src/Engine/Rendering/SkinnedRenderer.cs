using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Draws a mesh that bends with its bones, which are objects of the scene.</summary>
public sealed class SkinnedRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    /// <summary>In the order that the mesh numbers them.</summary>
    public Transform[] Bones { get; set; } = [];

    /// <summary>
    /// What its colours are multiplied by where its model says so: for skin, hair and clothes. So people of one model differ.
    /// </summary>
    [NotLevelData] public Colour[] Dyes { get; set; } = [];

    /// <summary>Not drawn with what hangs on it in the picture of <see cref="EyesInBone"/>. All others see it, and its shadow.</summary>
    [NotLevelData]
    [BeginsAnew("hidden from whoever looks out of it")] public Transform? BoneAroundEyes { get; set; }

    /// <summary>The camera that looks out of <see cref="BoneAroundEyes"/>.</summary>
    [NotLevelData]
    [BeginsAnew("belongs to whoever looks out of it")] public Camera? EyesInBone { get; set; }

    /// <summary>Around the bones, wherever they are, with room for what hangs on them.</summary>
    public override Bounds Bounds
    {
        get
        {
            Bounds resting = Mesh?.Bounds ?? default;
            if (Bones.Length == 0)
            {
                return resting.At(Transform.Position, Transform.Rotation, Transform.Scale);
            }

            Vector3 min = Bones[0].Position, max = min;
            foreach (Transform bone in Bones)
            {
                min = Vector3.Min(min, bone.Position);
                max = Vector3.Max(max, bone.Position);
            }

            var room = new Vector3(resting.Size.Length() * 0.12f);
            return new Bounds(min - room, max + room);
        }
    }
}
