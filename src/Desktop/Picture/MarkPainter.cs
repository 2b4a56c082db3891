using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Draws flat marks on things: one small square, once for each.</summary>
internal sealed class MarkPainter(Lamps lamps, Statistics statistics) : IDisposable
{
    /// <summary>Nobody sees marks that are further away than so many times their size.</summary>
    private const float Visible = 300f;

    private readonly DrawQueue queue = new(statistics);
    private readonly GpuMesh square = new(
        [
            new Vertex(new Vector3(-0.5f, 0f, -0.5f), Vector3.UnitY, new Vector2(0f, 1f), Vector4.One),
            new Vertex(new Vector3(-0.5f, 0f, 0.5f), Vector3.UnitY, new Vector2(0f, 0f), Vector4.One),
            new Vertex(new Vector3(0.5f, 0f, 0.5f), Vector3.UnitY, new Vector2(1f, 0f), Vector4.One),
            new Vertex(new Vector3(0.5f, 0f, -0.5f), Vector3.UnitY, new Vector2(1f, 1f), Vector4.One),
        ],
        [0, 1, 2, 0, 2, 3]);

    public void Draw(ReadOnlySpan<Renderer> renderers, in View view, DrawQueue.UseItem use)
    {
        queue.Clear();
        foreach (Renderer renderer in renderers)
        {
            if (renderer is Marks { Opacity: > 0f } marks && view.Layers.Contains(marks.Object.Layer))
            {
                Add(marks, view);
            }
        }

        if (queue.Count > 0)
        {
            queue.Prepare();
            queue.Draw(use);
        }
    }

    public void Dispose()
    {
        queue.Dispose();
        square.Dispose();
    }

    private void Add(Marks marks, in View view)
    {
        var look = MaterialLook.Of(marks.SharedMaterials[0]);
        bool hasLamps = lamps.Reach(marks.Bounds);
        Vector4 colour = look.Colour * new Vector4(1f, 1f, 1f, marks.Opacity);
        foreach (ref readonly Mark mark in marks.All)
        {
            float strength = marks.StrengthOf(mark);
            if (strength <= 0f)
            {
                continue;
            }

            Vector3 place = mark.PlaceInWorld, away = place - view.Eye;
            float size = MathF.Max(mark.Size.X, mark.Size.Y);
            if (Vector3.Dot(away, view.Forward) > -size && away.LengthSquared() < size * size * Visible * Visible)
            {
                Vector4 tint = mark.Colour.ToLinear() * colour;
                var instance = Instance.Of(place, mark.RotationInWorld, new Vector3(mark.Size.X, 1f, mark.Size.Y), tint with { W = tint.W * strength });

                // The newer lies on top.
                ulong key = ((ulong)(uint)look.Key << 32) | (uint)queue.Count;
                queue.Add(key, new DrawQueue.Item(square, 0, square.TriangleEntries, look, false, hasLamps, instance));
            }
        }
    }
}
