namespace Tarnwick.Game;

/// <summary>What moves the open map: a pointer that drags it, two fingers that spread, keys and sticks.</summary>
public sealed class mapHand : ComponentPart<mapSystem>
{
    private float spread;

    /// <summary>On the map's picture.</summary>
    public mapSurface? surface;

    /// <summary>How far the map goes with whoever drags it: 1 keeps it below the hand.</summary>
    public float mouseDragMapSpeed = 1f;

    /// <summary>Where the player points, in the window from its middle; null beside it.</summary>
    internal Vector2? pointed
    {
        get
        {
            if (Owner.playerInput?.pointer is not { } pixel
                || surface.OrNull()?.Get<Element>() is not { Canvas: { } canvas } element || !element.Contains(pixel))
            {
                return null;
            }

            return toWindow(pixel, element, canvas);
        }
    }

    /// <summary>Somebody pressed the map here, without dragging it. A finger on the small map opens the large one.</summary>
    internal void point(Vector2 pixel)
    {
        if (!Owner.window.mapOpened)
        {
            Owner.window.openOrCLoseMapFromTouch();
        }
        else if (surface.OrNull()?.Get<Element>() is { Canvas: { } canvas } element)
        {
            Owner.selection.pick(toWindow(pixel, element, canvas));
        }
    }

    internal void work()
    {
        if (!Owner.window.mapOpened || surface.OrNull()?.Get<Element>()?.Canvas is not { } canvas)
        {
            return;
        }

        drag(canvas.Scale);
        Vector2 axes = Owner.playerInput?.getPlayerMovementAxis("keys") ?? Vector2.Zero;
        if (axes != Vector2.Zero && !Owner.index.isSteered && !Owner.window.isLeftForButtons)
        {
            Owner.eye.push(axes);
            Owner.selection.followCursor();
        }
    }

    private void drag(float scale)
    {
        IReadOnlyList<mapSurface.held> holding = surface!.holding;
        Vector2 way = Vector2.Zero;
        for (int i = 0; i < holding.Count; i++)
        {
            way += holding[i].follow(Scene.Input, scale) / (holding.Count * scale);
        }

        if (way != Vector2.Zero && Owner.orbit.mapViewIn2dActive)
        {
            Owner.eye.drag(way * mouseDragMapSpeed, isHeldByTwo: holding.Count == 2);
        }
        else if (way != Vector2.Zero)
        {
            Owner.orbit.turnBy(way);
        }

        float before = spread;
        spread = holding.Count == 2 ? Vector2.Distance(holding[0].position, holding[1].position) : 0f;
        if (before > 1f && spread > 1f)
        {
            // What lies between them stays there.
            Element picture = surface.Get<Element>()!;
            Owner.zoom.change(before / spread, toWindow((holding[0].position + holding[1].position) * 0.5f, picture, picture.Canvas!));
        }
    }

    private static Vector2 toWindow(Vector2 pixel, Element element, Canvas canvas)
    {
        Vector3 pivot = element.Transform.Position;
        return ((pixel - new Vector2(pivot.X, pivot.Y)) / canvas.Scale) - element.Area.Centre;
    }
}
