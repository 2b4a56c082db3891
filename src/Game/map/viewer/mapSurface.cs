/*
 * Keeps one entry for each finger or mouse button that presses the map, from press to release.
 * While it is held, calls to its follow turn its position into steps for dragging. A release that
 * ends an unmoved, lone press points at the map instead. Keys leave no entry: their click goes
 * straight to the selection.
 */
namespace Tarnwick.Game;

/// <summary>On the picture of a map: knows the fingers and the mouse that hold it.</summary>
public sealed class mapSurface : Component
{
    /// <summary>A hand that trembles no further than this, in canvas units, only points.</summary>
    private const float LongestTremble = 8f;

    private readonly List<held> pointers = [];

    [Partner] public mapSystem? map { get => field.OrNull(); set; }

    internal IReadOnlyList<held> holding => pointers;

    protected override void OnPointerDown(PointerEvent pointer)
    {
        if (pointer.FingerId != PointerEvent.Keys)
        {
            pointers.Add(new held(pointer.FingerId, pointer.Position));
        }
    }

    protected override void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.FingerId == PointerEvent.Keys)
        {
            map?.selection.take();
        }
    }

    protected override void OnPointerUp(PointerEvent pointer)
    {
        int index = pointers.FindIndex(one => one.id == pointer.FingerId);
        // Nothing is held under this id for keys, or once disabling has emptied the list.
        if (index < 0)
        {
            return;
        }

        // Counted before the removal, so lifting the first of two fingers doesn't point.
        if (pointers.Count == 1 && !pointers[index].hasMoved)
        {
            map?.hand.point(pointer.Position);
        }

        pointers.RemoveAt(index);
    }

    protected override void OnDisable() => pointers.Clear();

    internal sealed class held(int id, Vector2 position)
    {
        private readonly Vector2 start = position;

        public int id { get; } = id;

        public Vector2 position { get; private set; } = position;

        public bool hasMoved { get; private set; }

        /// <summary>Returns how far it moved since the last call, in pixels.</summary>
        public Vector2 follow(InputState input, float scale)
        {
            // A finger missing from the touches keeps its last position and so yields no step.
            Vector2 now = position;
            if (id == InputState.MouseFinger)
            {
                now = input.MousePosition;
            }
            else
            {
                for (int i = 0; i < input.Touches.Count; i++)
                {
                    now = input.Touches[i].FingerId == id ? input.Touches[i].Position : now;
                }
            }

            // At scale 2 the limit is 16 pixels: 10 from the start give zero and leave position
            // alone, then 20 give all 20 at once. After that even the smallest step counts.
            if (!hasMoved && Vector2.Distance(now, start) <= LongestTremble * scale)
            {
                return Vector2.Zero;
            }

            Vector2 way = now - position;
            hasMoved = true;
            position = now;
            return way;
        }
    }
}
