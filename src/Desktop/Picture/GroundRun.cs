using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// Patches of ground that follow each other and go out in one call. Near ones are painted with just what reaches them. Of the far ones each
/// call costs more than all their pixels, so they share their lamps and their water wherever that changes nothing.
/// </summary>
internal struct GroundRun(in DrawQueue.Item whole, Lamps lamps, Waters waters)
{
    private const float Far = 40f;

    private readonly DrawQueue.Item whole = whole;
    private bool isFar;
    private float lowestDry;

    public DrawQueue.Item Item { get; private set; } = whole with { Entries = 0 };

    /// <summary>Takes one more patch, if it can be painted in the same way.</summary>
    public bool TryAdd(in GroundPatch patch, in View view)
    {
        if (!view.Frustum.MaySee(patch.Box))
        {
            // Nobody sees how it is painted. Before all others it isn't painted at all.
            Item = Item with { Entries = Item.Entries == 0 ? 0 : Item.Entries + patch.Run.Count };
            return true;
        }

        UInt128 reaching = lamps.Reaching(patch.Box);
        float? level = waters.LevelOver(patch.Box);
        float dry = level == null ? patch.Box.Min.Y : float.PositiveInfinity;
        bool isPatchFar = patch.Box.DistanceSquared(view.Eye) > Far * Far;
        if (Item.Entries == 0)
        {
            Item = whole with { FirstEntry = patch.Run.Start, Entries = patch.Run.Count, Lamps = reaching, WaterLevel = level };
            (isFar, lowestDry) = (isPatchFar, dry);
            return true;
        }

        if (reaching != Item.Lamps || level != Item.WaterLevel)
        {
            float? common = Item.WaterLevel ?? level;
            if (!isFar || !isPatchFar || !lamps.FitSmallest(reaching | Item.Lamps)
                || (level ?? common) != common || MathF.Min(lowestDry, dry) < common + Waters.Dry)
            {
                return false;
            }

            Item = Item with { Lamps = reaching | Item.Lamps, WaterLevel = common };
        }

        Item = Item with { Entries = Item.Entries + patch.Run.Count };
        (isFar, lowestDry) = (isFar && isPatchFar, MathF.Min(lowestDry, dry));
        return true;
    }
}
