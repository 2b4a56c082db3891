using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

/// <summary>A lamp that is switched off at the start, rests long enough to be merged with other resting things, and then glows.</summary>
public sealed class signal : Component
{
    private const int RestingFrames = 10;

    private int passed;

    protected internal override void OnCreate() => Get<MeshRenderer>()!.Material.Glow = Colour.Black;

    protected internal override void OnFrame()
    {
        if (++passed == RestingFrames)
        {
            Get<MeshRenderer>()!.Material.Glow = new Colour(1f, 0f, 0f);
        }
    }
}
