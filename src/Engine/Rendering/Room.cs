using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// The inside of a room, from its floor up: less light of the sky gets in, and what there is dies away towards corners. It stands along the
/// world's axes; turned by anything but quarters it covers too much.
/// </summary>
public sealed class Room : Component
{
    /// <summary>From wall to wall, from floor to ceiling, in metres.</summary>
    public Vector3 Size { get; set; } = new(8f, 4f, 8f);

    /// <summary>How much of the sky's light reaches it: 1 is as outdoors.</summary>
    public float SkyLight { get; set; } = 0.5f;

    /// <summary>How dark its corners are, 0..1.</summary>
    public float CornerShade { get; set; } = 0.7f;

    /// <summary>In the world.</summary>
    public Bounds Bounds
    {
        get
        {
            Vector3 half = Size * 0.5f;
            return new Bounds(new Vector3(-half.X, 0f, -half.Z), half with { Y = Size.Y }).At(
                Transform.Position, Transform.Rotation, Transform.Scale);
        }
    }

    protected internal override void OnEnable() => Scene.Rendering.Add(this);

    protected internal override void OnDisable() => Scene.Rendering.Remove(this);
}
