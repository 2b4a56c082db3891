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

    private Vector2? thumb;
    private KeyCode walks;

    public override void Press(KeyCode key)
    {
        InputState input = Game.Scene.Input;
        if (key == walks)
        {
            return;
        }

        if (key is KeyCode.W or KeyCode.S)
        {
            walks = key;
            Vector2 stick = Hand.Middle(Game, $"{Controls}Walk");
            input.TouchDown(WalkingThumb, stick);
            input.TouchMove(WalkingThumb, stick + new Vector2(0f, key == KeyCode.W ? 80f : -80f));
        }
        else
        {
            input.TouchDown(Finger, Hand.Middle(Game, Controls + NameOf(key)));
        }
    }

    public override void Release(KeyCode key)
    {
        if (key == walks)
        {
            walks = KeyCode.None;
            Game.Scene.Input.TouchUp(WalkingThumb);
        }
        else if (key is not (KeyCode.W or KeyCode.S))
        {
            Game.Scene.Input.TouchUp(Finger);
        }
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
        thumb = null;
        walks = KeyCode.None;
        for (int finger = WalkingThumb; finger <= Finger; finger++)
        {
            Game.Scene.Input.TouchUp(finger);
        }
    }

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
            thumb = now + (Vector2.Clamp(new Vector2(turn.X, -turn.Y), new Vector2(-30f), new Vector2(30f)) * PixelsADegree);
            input.TouchMove(LookingThumb, thumb.Value);
        }

        return turn.Length();
    }

    private static string NameOf(KeyCode key) => key switch
    {
        KeyCode.Space => "Jump",
        KeyCode.C => "Crouch",
        KeyCode.E => "Use",
        KeyCode.R => "Reload",
        KeyCode.Mouse0 => "Fire",
        _ => throw new ArgumentOutOfRangeException(nameof(key)),
    };
}
