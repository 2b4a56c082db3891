using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

/// <summary>
/// Rests for ten frames, long enough to be merged with other resting things; then moves once and takes one colour and another.
/// </summary>
public sealed class changer : Component
{
    private const int RestingFrames = 10;

    public Vector3 way;
    public Colour colour = Colour.White;

    private int passed;

    protected internal override void OnFrame()
    {
        if (++passed == RestingFrames)
        {
            Transform.Position += way;
            Get<MeshRenderer>()!.Material.Colour = Colour.Black;
        }
        else if (passed == RestingFrames + 2)
        {
            Get<MeshRenderer>()!.Material.Colour = colour;
        }
    }
}
