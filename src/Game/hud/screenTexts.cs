namespace Tarnwick.Game;

/// <summary>
/// Signs over things in the world leave the texts of a player's screen to be read. Places count from the middle of the canvas.
/// </summary>
internal static class screenTexts
{
    /// <summary>Beside whichever text the sign would cover, on the side that is nearer to the middle of the screen.</summary>
    public static Vector2 stepAside(Vector2 place, Vector2 halfSize, List<Element> texts)
    {
        foreach (Element text in texts)
        {
            if (isCovering(place, halfSize, text, out Vector2 middle, out Vector2 room))
            {
                place.X = middle.X + (middle.X < 0f ? room.X : -room.X);
            }
        }

        return place;
    }

    /// <summary>Below whichever text the sign would cover, so that it still shows where to turn. Where there is no room it stays.</summary>
    /// <param name="bottom">How far down a sign may stand.</param>
    public static Vector2 stepBelow(Vector2 place, Vector2 halfSize, List<Element> texts, float bottom)
    {
        Vector2 below = place;
        foreach (Element text in texts)
        {
            if (isCovering(below, halfSize, text, out Vector2 middle, out Vector2 room))
            {
                below.Y = middle.Y - room.Y - 1f;
            }
        }

        return below.Y >= bottom ? below : place;
    }

    /// <summary>All of the sign on the canvas, and none of it on the texts of this player's screen.</summary>
    public static Vector2 keepReadable(Vector2 place, Vector2 halfSize, Vector2 canvas, menuPause screen)
    {
        Vector2 edge = Vector2.Max((canvas * 0.5f) - halfSize, Vector2.Zero);
        place = Vector2.Clamp(place, -edge, edge);
        return screen.playerScreenObjectivesManager is { } marks ? stepAside(place, halfSize, marks.texts) : place;
    }

    /// <summary>To the left of all buttons that the sign would cover: fingers have theirs on the right.</summary>
    public static Vector2 stepAside(Vector2 place, Vector2 halfSize, List<touchButtonListener> buttons)
    {
        for (int i = 0; i < buttons.Count; i++)
        {
            if (buttons[i].OrNull()?.Get<Element>() is { } button
                && isCovering(place, halfSize, button, out Vector2 middle, out Vector2 room))
            {
                // Perhaps onto one that was asked before.
                place.X = middle.X - room.X - 1f;
                i = -1;
            }
        }

        return place;
    }

    /// <summary>Over whichever prompt the sign would cover, or below it at the upper border.</summary>
    /// <param name="top">How far up a sign may stand.</param>
    /// <param name="own">The sign itself, where it is one of the prompts.</param>
    public static Vector2 stepOver(Vector2 place, Vector2 halfSize, List<Element> prompts, float top, Element? own = null)
    {
        foreach (Element prompt in prompts)
        {
            if (prompt != own && isCovering(place, halfSize, prompt, out Vector2 middle, out Vector2 room))
            {
                place.Y = middle.Y + (middle.Y + room.Y > top ? -room.Y : room.Y);
            }
        }

        return place;
    }

    /// <param name="room">How far from the text's middle the sign leaves it free.</param>
    public static bool isCovering(Vector2 place, Vector2 halfSize, Element text, out Vector2 middle, out Vector2 room)
    {
        (middle, room) = (Vector2.Zero, Vector2.Zero);
        if (!text.IsAlive() || !text.Object.IsActive || text.Canvas is not { } canvas)
        {
            return false;
        }

        Vector3 pivot = (text.Transform.Position - canvas.Transform.Position) / canvas.Scale;
        middle = new Vector2(pivot.X, pivot.Y) + text.Area.Centre;
        room = (text.ActualSize * 0.5f) + halfSize;
        Vector2 away = Vector2.Abs(place - middle);
        return away.X < room.X && away.Y < room.Y;
    }
}
