using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Draws the blocks of resting things that a view sees. Moving things come first, since their water colours the ground.</summary>
internal sealed class SceneryPainter(Scenery scenery, Lamps lamps, Waters waters, Statistics statistics) : IDisposable
{
    private readonly DrawQueue queue = new(statistics);

    /// <param name="detail">How many times further away than usual a thing must be to be simplified.</param>
    public void Draw(in View view, Horizon horizon, float detail, DrawQueue.UseItem use)
    {
        queue.Clear();
        foreach (SceneryBlock block in scenery.Blocks)
        {
            if (view.MaySee(block.Layer, block.Bounds) && !horizon.Hides(block.Bounds))
            {
                // Near to far: what is in front spares the work behind. Wide blocks reach far, though they begin near.
                float nearest = block.Bounds.DistanceSquared(view.Eye), distance = nearest + (block.Bounds.Extents.LengthSquared() * 0.25f);
                (MergedMesh form, int entries) = block.SeenFrom(distance, detail, view.SmallestFrom(MathF.Sqrt(nearest)));
                if (entries > 0)
                {
                    Add(BitConverter.SingleToUInt32Bits(distance), block, form, entries, view);
                }
            }
        }

        queue.Prepare();
        queue.Draw(use);
    }

    public void Dispose() => queue.Dispose();

    /// <summary>Lamps, rooms and water change the looks of single patches of ground. Those that look the same go out together.</summary>
    private void Add(uint key, SceneryBlock block, MergedMesh form, int entries, in View view)
    {
        var whole = new DrawQueue.Item(form.Mesh, 0, entries, block.Look, false, lamps.Reaching(block.Bounds), Instance.Origin)
        {
            WaterLevel = block.IsGround ? waters.LevelOver(block.Bounds) : null,
        };
        if (form.Patches.IsEmpty || (whole.Lamps == 0 && whole.WaterLevel == null))
        {
            queue.Add(key, whole);
            return;
        }

        var run = new GroundRun(whole, lamps, waters);
        foreach (ref readonly GroundPatch patch in form.Patches)
        {
            if (patch.Run.Start >= entries)
            {
                break;
            }

            if (!run.TryAdd(patch, view))
            {
                queue.Add(key, run.Item);
                run = new GroundRun(whole, lamps, waters);
                run.TryAdd(patch, view);
            }
        }

        if (run.Item.Entries > 0)
        {
            queue.Add(key, run.Item);
        }
    }
}
