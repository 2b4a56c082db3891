/*
 * Turns keys, stick and swipes into an index from 0 to 3 for checkButton of the terminal. The
 * terminal calls read in each frame in which arrows can be entered; begin and end enclose one
 * swipe, with swipeStartPos kept between them. Stick and swipe share find, which picks the
 * direction.
 */
namespace Tarnwick.Game;

/// <summary>Reads arrows from whatever the player has in hand: keys, a stick, or fingers that swipe.</summary>
public sealed class hackHand : ComponentPart<hackTerminal>
{
    /// <summary>About 25 degrees: what is more slanting means nothing.</summary>
    private const float LeastAlignment = 0.906f;

    /// <summary>
    /// In the same order as Directions and the terminal's icons, since the index is what
    /// checkButton compares.
    /// </summary>
    private static readonly (KeyCode letter, KeyCode arrow)[] Keys =
        [(KeyCode.A, KeyCode.LeftArrow), (KeyCode.D, KeyCode.RightArrow), (KeyCode.W, KeyCode.UpArrow), (KeyCode.S, KeyCode.DownArrow)];

    private static readonly Vector2[] Directions =
        [Tarnwick_Utils.swipeDirections.left, Tarnwick_Utils.swipeDirections.right,
            Tarnwick_Utils.swipeDirections.up, Tarnwick_Utils.swipeDirections.down];

    private Vector2 swipeStartPos;
    private bool isStickHeld;

    /// <summary>Pixels.</summary>
    public float minSwipeDist = 50f;
    public AudioClip? pressSound;
    public AudioClip? successSound;
    public AudioClip? failureSound;

    /// <summary>A stick that is still held from choosing means no arrow.</summary>
    internal void prepare() => isStickHeld = true;

    internal void read()
    {
        bool hasKey = false;
        for (int i = 0; i < Keys.Length; i++)
        {
            (KeyCode letter, KeyCode arrow) = Keys[i];
            hasKey |= Owner.pointers.isHeld(letter) || Owner.pointers.isHeld(arrow);
            if (Owner.pointers.wentDown(letter) || Owner.pointers.wentDown(arrow))
            {
                // Two keys that go down in one frame both count, in table order, unless the first
                // was wrong and ended the hack.
                Owner.checkButton(i);
            }
        }

        Vector2 stick = hasKey ? Vector2.Zero : Owner.stick;
        if (stick.Length() < 0.5f)
        {
            isStickHeld = false;
        }
        else if (!isStickHeld && find(stick) is { } pointed)
        {
            // One push enters one arrow: only a stick back under 0.5, or a held key, frees it for
            // the next.
            isStickHeld = true;
            Owner.checkButton(pointed);
        }
    }

    internal SceneObject begin(Touch pointer)
    {
        swipeStartPos = pointer.Position;
        return Object;
    }

    internal void end(Touch pointer)
    {
        Vector2 way = pointer.Position - swipeStartPos;
        if (way.Length() > minSwipeDist && find(way) is { } swiped)
        {
            Owner.checkButton(swiped);
        }
    }

    internal void tellRight() => play(pressSound);

    internal void tellEnd(bool success) => play(success ? successSound : failureSound);

    private void play(AudioClip? clip) => Object.Get<AudioSource>()?.PlayOnce(clip);

    private static int? find(Vector2 way)
    {
        way = Vector2.Normalize(way);
        int found = Array.FindIndex(Directions, direction => Vector2.Dot(direction, way) > LeastAlignment);
        // A -1 would reach checkButton as timeOut and fail the hack. A way of (7, 7) reaches only
        // 0.707, so it gives null.
        return found < 0 ? null : found;
    }
}
