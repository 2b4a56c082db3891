/*
 * Turns touch reports that come at any time into one steady list of touches per frame. Down, Move
 * and Up only change the fingers; Sample then advances each finger by one phase and refills the
 * touches that readers see. A finger therefore stays listed after Up until its end has been shown
 * for a frame.
 */
using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>The fingers on the screen in order of arrival. A tap within one frame begins in that frame and ends in the next.</summary>
internal sealed class TouchStates
{
    private readonly List<Finger> fingers = [];
    private readonly List<Touch> touches = [];

    public IReadOnlyList<Touch> Touches => touches;

    public void Down(int id, Vector2 position) => fingers.Add(new Finger(id, position));

    public void Move(int id, Vector2 position)
    {
        int index = FindDown(id);
        if (index >= 0)
        {
            // Position keeps the place shown last until the next Sample, so that Advance can tell
            // a moved finger from a still one.
            fingers[index] = fingers[index] with { Latest = position };
        }
    }

    public void Up(int id)
    {
        int index = FindDown(id);
        if (index >= 0)
        {
            fingers[index] = fingers[index] with { IsUp = true };
        }
    }

    public void ReleaseAll()
    {
        for (int i = 0; i < fingers.Count; i++)
        {
            fingers[i] = fingers[i] with { IsUp = true };
        }
    }

    public void Sample()
    {
        touches.Clear();
        // Ended was shown in the previous frame. Removing it first lets a waiting touch of the
        // same finger begin in this very frame.
        fingers.RemoveAll(static finger => finger.Phase == TouchPhase.Ended);
        for (int i = 0; i < fingers.Count; i++)
        {
            Finger finger = fingers[i];
            // Two quick taps of one finger before a frame: the first shows Began, then Ended,
            // while the second waits; it begins in the third frame, once the first is removed.
            if (finger.Phase == null && IsShown(finger.Id))
            {
                // The same finger came down again before its last touch was over.
                continue;
            }

            finger = finger.Advance();
            fingers[i] = finger;
            touches.Add(new Touch(finger.Id, finger.Position, finger.Phase!.Value));
        }
    }

    private bool IsShown(int id)
    {
        foreach (Touch touch in touches)
        {
            if (touch.FingerId == id)
            {
                return true;
            }
        }

        return false;
    }

    private int FindDown(int id)
    {
        // Searches from the newest, passing over touches already let go, so a report reaches the
        // touch that is still down; -1 if there is none.
        int index = fingers.Count - 1;
        while (index >= 0 && (fingers[index].Id != id || fingers[index].IsUp))
        {
            index--;
        }

        return index;
    }

    private readonly record struct Finger(int Id, Vector2 Position)
    {
        /// <summary>Null until the finger was shown for the first time.</summary>
        public TouchPhase? Phase { get; init; }

        public Vector2 Latest { get; init; } = Position;

        public bool IsUp { get; init; }

        public Finger Advance()
        {
            if (Phase == null)
            {
                return this with { Phase = TouchPhase.Began };
            }

            // Letting go outweighs movement, but the last place still counts: down at 10, moved to
            // 30 and up within one frame gives Began at 10, then Ended at 30.
            TouchPhase next = IsUp ? TouchPhase.Ended : Latest != Position ? TouchPhase.Moved : TouchPhase.Stationary;
            return this with { Phase = next, Position = Latest };
        }
    }
}
