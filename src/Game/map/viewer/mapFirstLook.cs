namespace Tarnwick.Game;

/// <summary>
/// What the large map shows when it opens: all that players know of the floor, or, where that would be a narrow strip in the window, the
/// part around the player, and the next goal if that is near.
/// </summary>
public sealed class mapFirstLook : ComponentPart<mapSystem>
{
    /// <summary>A floor that fills this part of the window is large enough to read.</summary>
    private const float EnoughOfWindow = 0.5f;

    /// <summary>Width by height of a usual window. What a wider one has beside it makes no floor harder to read.</summary>
    private const float Usual = 16f / 9f;

    /// <summary>So many times the width of a strip may be shown for a goal. To others a sign at the border leads.</summary>
    private const float MostForGoal = 2f;

    /// <summary>Metres around player and goal.</summary>
    private const float Margin = 10f;

    /// <summary>Closer than so many metres from the middle to the top, walls look like bars.</summary>
    private const float Closest = 14f;

    internal Vector2 middle { get; private set; }

    /// <summary>Metres from the middle to the top of the picture.</summary>
    internal float size { get; private set; }

    internal void choose()
    {
        (Vector2 low, Vector2 high) = Owner.eye.known;
        Rectangle window = Owner.window.largest;
        float shape = window.Width / MathF.Max(window.Height, 1f);
        float whole = MathF.Min(MathF.Max(Owner.zoom.findSize(high - low), Closest), Owner.zoom.whole);
        Vector2 half = (high - low) * 0.5f;
        (middle, size) = ((low + high) * 0.5f, whole);
        if (half.X * half.Y > EnoughOfWindow * whole * whole * MathF.Min(shape, Usual) || !Owner.place.isPlayersBuilding)
        {
            return;
        }

        Vector2 player = Owner.eye.playerPlace, goal = findGoal(player) ?? player, way = Vector2.Abs(goal - player);
        float snug = MathF.Max(MathF.Min(half.Y, half.X / shape), Margin), needed = MathF.Max(way.Y + Margin, (way.X + Margin) / shape);
        size = MathF.Min(needed > snug * MostForGoal ? snug : MathF.Max(needed, snug), whole);

        // No more of what lies beside the floor than necessary.
        Vector2 seen = Vector2.Min(new Vector2(size * shape, size), half);
        middle = Vector2.Clamp(player, low + seen, high - seen);
    }

    private Vector2? findGoal(Vector2 player)
    {
        Vector2? nearest = null;
        foreach (mapIcon icon in Owner.icons.all)
        {
            if (icon.kind.typeName == mark.GoalKind && icon.mark.target.OrNull() is { IsActive: true })
            {
                Vector2 place = mapSheets.flatten(icon.worldPosition, Owner.eye.mapCameraMovementType);
                nearest = nearest is { } known && Vector2.Distance(known, player) < Vector2.Distance(place, player) ? known : place;
            }
        }

        return nearest;
    }
}
