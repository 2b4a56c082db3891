/*
 * Gathers the visible marks of the given renderers into one shared mesh of squares and draws them
 * through a queue. Draw empties both, then Add works out a renderer's look, writes its marks as
 * plain squares or as patches of triangles, and queues a single item for the run of squares they
 * took. The squares are sent before the queue is prepared and drawn. Both are kept and refilled
 * from call to call.
 */
using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Draws flat marks on things: all of one kind in one call.</summary>
internal sealed class MarkPainter(Lamps lamps, Statistics statistics) : IDisposable
{
    /// <summary>Nobody sees marks that are further away than so many times their size.</summary>
    private const float Visible = 300f;

    private readonly DrawQueue queue = new(statistics);
    private readonly SmallPieces squares = SmallPieces.Squares();

    /// <param name="onWater">Those that lie on water, or all others.</param>
    public void Draw(ReadOnlySpan<Renderer> renderers, in View view, bool onWater, DrawQueue.UseItem use)
    {
        queue.Clear();
        squares.Clear();
        foreach (Renderer renderer in renderers)
        {
            if (renderer is Marks { Opacity: > 0f } marks && marks.LiesOnWater == onWater && view.Layers.Contains(marks.Object.Layer))
            {
                Add(marks, view);
            }
        }

        if (queue.Count > 0)
        {
            squares.Send();
            queue.Prepare();
            queue.Draw(use);
        }
    }

    public void Dispose()
    {
        queue.Dispose();
        squares.Dispose();
    }

    private void Add(Marks marks, in View view)
    {
        var look = MaterialLook.Of(marks.SharedMaterials[0]);
        Vector4 colour = look.Colour * new Vector4(1f, 1f, 1f, marks.OpacityIn(view.Camera));
        int first = squares.Count;
        foreach (ref readonly Mark mark in marks.All)
        {
            float strength = marks.StrengthOf(mark);
            // Once the squares are full, the remaining marks are left out; no second batch is
            // begun.
            if (strength <= 0f || squares.IsFull)
            {
                continue;
            }

            Vector3 position = mark.PositionInWorld, away = position - view.Eye;
            float growth = marks.SizeOf(mark), size = MathF.Max(mark.Size.X, mark.Size.Y) * growth;
            // A mark stays if its centre is less than its size behind the eye, as its edge may
            // still reach into view, and if it is near enough: at a size of 0.5 that means within
            // 150 units.
            if (Vector3.Dot(away, view.Forward) > -size && away.LengthSquared() < size * size * Visible * Visible)
            {
                Vector4 tint = mark.Colour.ToLinear() * colour;
                Write(position, mark, growth, tint with { W = tint.W * strength });
            }
        }

        if (squares.Count > first)
        {
            int entry = squares.EntryOf(first), entries = squares.EntryOf(squares.Count - first);
            queue.Add(0, new DrawQueue.Item(squares.Mesh, entry, entries, look, false, lamps.Reaching(marks.Bounds), Instance.Origin));
        }
    }

    private void Write(Vector3 position, in Mark mark, float growth, Vector4 colour)
    {
        Quaternion rotation = mark.RotationInWorld;
        if (mark.Patch is { } patch)
        {
            Write(position, rotation, patch, growth, colour);
            return;
        }

        // Half of each side, measured from the middle: a mark of 2 by 1 with a growth of 1.5 gets
        // a right of length 1.5 and an up of 0.75. It lies flat in its own X and Z, with Y as the
        // normal.
        float half = growth * 0.5f;
        Vector3 right = Vector3.Transform(new Vector3(mark.Size.X * half, 0f, 0f), rotation);
        Vector3 up = Vector3.Transform(new Vector3(0f, 0f, mark.Size.Y * half), rotation);
        squares.AddSquare(position, right, up, Vector3.Transform(Vector3.UnitY, rotation), colour);
    }

    private void Write(Vector3 position, Quaternion rotation, MarkPatch patch, float growth, Vector4 colour)
    {
        // Each triangle takes a whole square, so a patch of 12 corners needs 4. The number of
        // corners has to be a multiple of 3, and a patch is cut short when the squares run out.
        for (int i = 0; i < patch.Corners.Count && !squares.IsFull; i += 3)
        {
            Span<Vertex> square = squares.Add();
            for (int corner = 0; corner < 3; corner++)
            {
                (Vector3 place, Vector3 normal, Vector2 picture) = patch.Corners[i + corner];
                square[corner] = new Vertex(
                    position + Vector3.Transform(place * growth, rotation), Vector3.Transform(normal, rotation), picture, colour);
            }

            // A triangle is a square of which two corners are one.
            square[3] = square[2];
        }
    }
}
