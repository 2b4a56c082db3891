namespace Tarnwick.Game;

/// <summary>
/// Finds the nearest place at which a sign covers none of the rectangles that are taken. All count from the middle of the canvas.
/// </summary>
internal sealed class freeSpot
{
    private const int MostTries = 240;
    private const float Gap = 8f;

    /// <summary>Between two places that are about as near it keeps the one that it had.</summary>
    private const float CostOfChange = 0.4f;

    private readonly List<Rectangle> taken = [];
    private readonly List<(Vector2 place, float cost, bool isDone)> tries = [];
    private Vector2 wanted;
    private Vector2 last;
    private float costAside;
    private float costDown;
    private Rectangle sign;
    private Rectangle picture;

    public void begin() => taken.Clear();

    public void take(in Rectangle area)
    {
        if (area is { Width: > 0f, Height: > 0f })
        {
            taken.Add(area);
        }
    }

    /// <summary>Null where everything is full.</summary>
    /// <param name="place">Where it would stand by itself.</param>
    /// <param name="own">The sign as seen from its place.</param>
    /// <param name="within">What it doesn't leave.</param>
    /// <param name="before">Where it stood in the last frame.</param>
    /// <param name="aside">How much farther a step aside counts than one up.</param>
    /// <param name="down">The same for one down.</param>
    public Vector2? find(Vector2 place, in Rectangle own, in Rectangle within, Vector2 before, float aside = 1f, float down = 1f)
    {
        (sign, picture, last, costAside, costDown) = (own, within, before, aside, down);
        wanted = keepInside(place, own, within);
        tries.Clear();
        tries.Add((wanted, 0f, false));
        for (int count = 0; count < MostTries; count++)
        {
            int best = -1;
            for (int i = 0; i < tries.Count; i++)
            {
                best = !tries[i].isDone && (best < 0 || tries[i].cost < tries[best].cost) ? i : best;
            }

            if (best < 0)
            {
                return null;
            }

            Vector2 next = tries[best].place;
            tries[best] = tries[best] with { isDone = true };
            if (findCovered(next) is not { } thing)
            {
                return next;
            }

            offer(next with { Y = thing.Y + thing.Height + Gap - sign.Y });
            offer(next with { Y = thing.Y - Gap - sign.Y - sign.Height });
            offer(next with { X = thing.X + thing.Width + Gap - sign.X });
            offer(next with { X = thing.X - Gap - sign.X - sign.Width });
        }

        return null;
    }

    public static Vector2 keepInside(Vector2 place, in Rectangle own, in Rectangle within)
    {
        Vector2 low = new(within.X - own.X, within.Y - own.Y);
        Vector2 high = low + new Vector2(within.Width - own.Width, within.Height - own.Height);
        return Vector2.Clamp(place, low, Vector2.Max(low, high));
    }

    private Rectangle? findCovered(Vector2 place)
    {
        foreach (Rectangle thing in taken)
        {
            if (place.X + sign.X < thing.X + thing.Width && place.X + sign.X + sign.Width > thing.X
                && place.Y + sign.Y < thing.Y + thing.Height && place.Y + sign.Y + sign.Height > thing.Y)
            {
                return thing;
            }
        }

        return null;
    }

    private void offer(Vector2 place)
    {
        if (Vector2.DistanceSquared(keepInside(place, sign, picture), place) > 0.01f)
        {
            return;
        }

        foreach ((Vector2 known, _, _) in tries)
        {
            if (Vector2.DistanceSquared(known, place) < 1f)
            {
                return;
            }
        }

        Vector2 way = place - wanted;
        float cost = (MathF.Abs(way.X) * costAside) + MathF.Max(way.Y, -way.Y * costDown);
        tries.Add((place, cost + (Vector2.Distance(place, last) * CostOfChange), false));
    }
}
