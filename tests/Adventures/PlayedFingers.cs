/*
 * Plays a level by touch: each key a test presses becomes a touch on the on-screen controls. W, A,
 * S and D share one thumb on the walking stick, other keys put a finger on the button that NameOf
 * finds, and Turn drags a second thumb. Touch ids tell them apart, and an id must be down before
 * it moves. The inherited Tap and Choose get here through the overridden Press, Release, Draw and
 * Drop.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>A thumb on the stick, one that looks around, and fingers for the buttons.</summary>
internal sealed class PlayedFingers(TestGame game) : PlayedDevice(game)
{
    private const string Controls = "Game/Players/Player 1/HUD/Touch Controls/Panel/";
    private const int WalkingThumb = 1, LookingThumb = 2, Finger = 3;

    /// <summary>Roughly; the eye corrects the rest.</summary>
    private const float PixelsADegree = 2f;

    /// <summary>Pixels; then the thumb begins anew.</summary>
    private const float ThumbReach = 200f;

    /// <summary>
    /// Where the looking thumb was last put, or null while it is lifted.
    /// </summary>
    private Vector2? thumb;
    private readonly HashSet<KeyCode> ways = [];
    /// <summary>
    /// Held buttons with their touch ids, counted up from Finger: the first gets 3, a second beside
    /// it 4.
    /// </summary>
    private readonly Dictionary<KeyCode, int> fingers = [];

    public override void Press(KeyCode key)
    {
        if (IsWay(key))
        {
            if (ways.Add(key))
            {
                // Only the first way key sets the thumb down; a further one just shifts it.
                Walk(isNew: ways.Count == 1);
            }
        }
        else if (!fingers.ContainsKey(key))
        {
            fingers[key] = Finger + fingers.Count;
            Game.Scene.Input.TouchDown(fingers[key], Hand.Middle(Game, Controls + NameOf(key)));
        }
    }

    public override void Release(KeyCode key)
    {
        if (ways.Remove(key))
        {
            Walk(isNew: false);
        }
        else if (fingers.Remove(key, out int finger))
        {
            Game.Scene.Input.TouchUp(finger);
        }
    }

    /// <summary>What one touches goes along with the finger.</summary>
    public override void Draw(params ReadOnlySpan<Vector2> way)
    {
        Game.Scene.Input.TouchDown(Finger, way[0]);
        Game.Frames(2);
        for (int i = 1; i < way.Length; i++)
        {
            for (int frame = 1; frame <= 10; frame++)
            {
                Game.Scene.Input.TouchMove(Finger, Vector2.Lerp(way[i - 1], way[i], frame / 10f));
                Game.Frames(1);
            }
        }
    }

    public override void Drop()
    {
        Game.Scene.Input.TouchUp(Finger);
        Game.Frames(3);
    }

    public override void Click(string button)
    {
        Game.Scene.Input.TouchDown(Finger, Hand.Middle(Game, button));
        Game.Frames(2);
        Game.Scene.Input.TouchUp(Finger);
        Game.Frames(2);
    }

    public override void LetGo()
    {
        // Forgetting the thumb and the ways makes the next Turn and the next way key begin with a
        // fresh touch.
        thumb = null;
        ways.Clear();
        foreach (int finger in (int[])[WalkingThumb, LookingThumb, .. fingers.Values])
        {
            Game.Scene.Input.TouchUp(finger);
        }

        fingers.Clear();
    }

    /// <summary>
    /// Lands, moves or lifts the thumb, one of them per call, so a far turn takes many calls. The
    /// result is what was missing before this step.
    /// </summary>
    public override float Turn(Transform view, Vector3 place)
    {
        InputState input = Game.Scene.Input;
        Vector2 turn = Gaze.Missing(view, place), start = Hand.Middle(Game, $"{Controls}Look");
        if (thumb is not { } now)
        {
            thumb = start;
            input.TouchDown(LookingThumb, start);
        }
        else if (Vector2.Distance(now, start) > ThumbReach)
        {
            thumb = null;
            input.TouchUp(LookingThumb);
        }
        else
        {
            // At most 30 degrees a step count on each axis: 45 missing move the thumb 60 pixels,
            // 10 move it 20. After four full steps sideways it is 240 pixels out, and the next
            // call lifts it.
            thumb = now + (Vector2.Clamp(new Vector2(turn.X, -turn.Y), new Vector2(-30f), new Vector2(30f)) * PixelsADegree);
            input.TouchMove(LookingThumb, thumb.Value);
        }

        return turn.Length();
    }

    private static bool IsWay(KeyCode key) => key is KeyCode.W or KeyCode.A or KeyCode.S or KeyCode.D;

    /// <summary>
    /// Places the thumb by all the ways held: W and D give 80 pixels on both axes, while W and S
    /// cancel out and leave it down in the middle.
    /// </summary>
    private void Walk(bool isNew)
    {
        Vector2 stick = Hand.Middle(Game, $"{Controls}Walk");
        if (ways.Count == 0)
        {
            Game.Scene.Input.TouchUp(WalkingThumb);
            return;
        }

        if (isNew)
        {
            Game.Scene.Input.TouchDown(WalkingThumb, stick);
        }

        Game.Scene.Input.TouchMove(
            WalkingThumb, stick + (80f * new Vector2(Share(KeyCode.D) - Share(KeyCode.A), Share(KeyCode.W) - Share(KeyCode.S))));
    }

    private float Share(KeyCode way) => ways.Contains(way) ? 1f : 0f;

    /// <summary>
    /// Completes the path in Controls; a key without a button here throws.
    /// </summary>
    private static string NameOf(KeyCode key) => key switch
    {
        KeyCode.Space => "Jump",
        KeyCode.C => "Crouch",
        KeyCode.E => "Use",
        KeyCode.R => "Reload",
        KeyCode.Mouse0 => "Fire",
        KeyCode.Mouse2 => "Teleport",
        KeyCode.Comma => "Aim",
        KeyCode.Period => "Next Weapon",
        _ => throw new ArgumentOutOfRangeException(nameof(key)),
    };
}
