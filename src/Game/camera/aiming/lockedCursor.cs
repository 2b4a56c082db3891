namespace Tarnwick.Game;

/// <summary>The mark on the screen that shows where a locked view aims.</summary>
public sealed class lockedCursor : ComponentPart<playerCamera>
{
    /// <summary>Shown while he points something that has no sights of its own.</summary>
    public Element? aimMark;

    private bool isOffered;

    public Element? currentLockedCameraCursor { get; private set; }

    /// <summary>In units of the player's HUD, as the cursor's place is.</summary>
    private Vector2 canvasSize => Owner.pauseManager?.mainCanvas.OrNull()?.Size ?? Scene.Screen.Size;

    /// <summary>Handed over while somebody aims; none ends it.</summary>
    public void setCurrentLockedCameraCursor(Element? currentCursor)
    {
        if (!currentCursor.IsAlive())
        {
            currentLockedCameraCursor.OrNull()?.Offset = Vector2.Zero;
        }

        currentLockedCameraCursor = currentCursor.OrNull();
    }

    /// <summary>Whoever aims with sights of his own keeps those.</summary>
    internal void offerMark(bool isWanted)
    {
        if (isWanted == isOffered || (isWanted && currentLockedCameraCursor.IsAlive()))
        {
            return;
        }

        isOffered = isWanted;
        if (isWanted || currentLockedCameraCursor == aimMark.OrNull())
        {
            setCurrentLockedCameraCursor(isWanted ? aimMark : null);
            aimMark.OrNull()?.Object.SetActive(isWanted);
        }
    }

    /// <summary>Where a point of the world is on the player's HUD, from its middle.</summary>
    public Vector2 getIconPosition(Vector3 worldObjectPosition)
    {
        Vector3 seen = Owner.mainCamera!.ToViewport(worldObjectPosition);
        return (new Vector2(seen.X, seen.Y) - new Vector2(0.5f)) * canvasSize;
    }

    internal void place(Vector3 point) => currentLockedCameraCursor.OrNull()?.Offset = getIconPosition(point);

    /// <summary>The cursor never leaves the picture.</summary>
    internal void moveTo(Vector2 offset)
    {
        if (currentLockedCameraCursor.IsAlive())
        {
            Vector2 room = Vector2.Max((canvasSize * 0.5f) - currentLockedCameraCursor.ActualSize, Vector2.Zero);
            currentLockedCameraCursor.Offset = Vector2.Clamp(offset, -room, room);
        }
    }

    /// <summary>What lies below the cursor. Nobody aims at himself.</summary>
    internal bool findBelow(out RayHit hit)
    {
        Vector2 place = (currentLockedCameraCursor!.Offset / canvasSize) + new Vector2(0.5f);
        Camera camera = Owner.mainCamera!;
        Vector3 start = camera.FromViewport(new Vector3(place, camera.Near));
        Vector3 direction = (camera.FromViewport(new Vector3(place, camera.Near + 1f)) - start).Normalized();
        bool hits = Physics.Look(start, direction, out hit, camera.Far, Owner.search.layerToLook);
        return hits && hit.Object == Owner.playerControllerGameObject
            ? Physics.Look(hit.Point + (direction * 0.01f), direction, out hit, camera.Far, Owner.search.layerToLook) : hits;
    }
}
