namespace Tarnwick.Game;

/// <summary>The waters on a part of open country. When they run out of the level, the map shows dry ground.</summary>
public sealed class mapPartWaters : ComponentPart<mapTileBuilder>
{
    /// <summary>Metres by which a surface sinks before that counts: waves and tides don't.</summary>
    private const float Sunk = 1f;
    private const float SecondsBetweenLooks = 1f;

    private readonly List<water> surfaces = [];

    internal bool areGone { get; private set; }

    /// <summary>An island lies in the water, and is just ground without it.</summary>
    internal static bool holds(mapDetail detail) => detail.isWater || detail.kind == mapDetail.kinds.land;

    internal void build()
    {
        if (!Owner.shape.followsGround || !Owner.shape.details.Exists(holds))
        {
            return;
        }

        Scene.FindAll(surfaces);
        if (surfaces.Count > 0)
        {
            areGone = haveSunk();
            StartRoutine(watch());
        }
    }

    private IEnumerator<Wait> watch()
    {
        // What a saved game says of the lake counts from the first frame on.
        for (Wait next = Wait.NextFrame; ; next = Wait.Seconds(SecondsBetweenLooks))
        {
            yield return next;
            if (areGone != haveSunk())
            {
                areGone = !areGone;
                Owner.showPrints();
            }
        }
    }

    private bool haveSunk()
    {
        foreach (mapDetail detail in Owner.shape.details)
        {
            if (detail.isWater && isFull(detail.height))
            {
                return false;
            }
        }

        return true;
    }

    private bool isFull(float height)
    {
        foreach (water surface in surfaces)
        {
            if (surface.IsAlive() && surface.Object.IsActive && surface.Transform.Position.Y > height - Sunk)
            {
                return true;
            }
        }

        return false;
    }
}
