using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

/// <summary>
/// A mesh that code makes anew in each frame, as a cone of sight is: one more slice of a disc each time, until it is whole.
/// </summary>
public sealed class growingFan : Component
{
    public int slices = 12;

    private readonly Mesh mesh = new();
    private int shown;

    protected internal override void OnFrame()
    {
        shown = Math.Min(shown + 1, slices);
        Vector3[] corners = [Vector3.Zero, .. Enumerable.Range(0, shown + 1).Select(i => Corner(i / (float)slices))];
        mesh.Vertices = corners;
        mesh.Triangles = [.. Enumerable.Range(1, shown).SelectMany(i => new[] { 0, i, i + 1 })];
        Get<MeshRenderer>()!.Mesh = mesh;
    }

    private static Vector3 Corner(float turn) => new(MathF.Sin(turn * MathF.Tau), MathF.Cos(turn * MathF.Tau), 0f);
}
