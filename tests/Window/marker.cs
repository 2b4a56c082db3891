/*
 * On start, adds a square grid of marks, centred on its own position, to the Marks beside it.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

/// <summary>Covers the wall before it with marks, in rows.</summary>
public sealed class marker : Component
{
    public int count = 1;
    public float size = 1f;
    public float step = 0.1f;
    public Transform? carrier;

    protected internal override void OnStart()
    {
        // For 5 marks a row takes 3: columns lie at -1, 0 and 1 steps, rows at -1 and 0.
        int row = (int)MathF.Ceiling(MathF.Sqrt(count));
        for (int i = 0; i < count; i++)
        {
            Vector3 place = Transform.Position + new Vector3((i % row) - ((row - 1) * 0.5f), (i / row) - ((row - 1) * 0.5f), 0f) * step;
            Get<Marks>()!.Add(place, Rotation.Look(Vector3.UnitY, -Vector3.UnitZ), new Vector2(size), carrier);
        }
    }
}
