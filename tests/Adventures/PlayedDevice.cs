using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Keyboard and mouse in somebody's hands. Other devices do what the same keys would.</summary>
internal class PlayedDevice(TestGame game, string player = "Player 1")
{
    private readonly HashSet<KeyCode> held = [];

    public const string Keys = "keys and mouse", Gamepad = "gamepad", Fingers = "fingers";

    protected TestGame Game { get; } = game;

    /// <summary>Whose hands it is in.</summary>
    protected SceneObject Owner => Game[$"Game/Players/{player}"];

    /// <summary>Starts a level for somebody who plays it with this.</summary>
    public static (TestGame Game, PlayedDevice Device) Begin(string level, string with)
    {
        TestGame game = with == Fingers ? TestGame.LoadOnPhone(level) : TestGame.Load(level);
        return (game, with switch
        {
            Gamepad => new PlayedGamepad(game),
            Fingers => new PlayedFingers(game),
            _ => new PlayedDevice(game),
        });
    }

    public virtual void Press(KeyCode key)
    {
        held.Add(key);
        Game.Scene.Input.Press(key);
    }

    public virtual void Release(KeyCode key)
    {
        held.Remove(key);
        Game.Scene.Input.Release(key);
    }

    /// <summary>Of everything; what somebody else holds stays down.</summary>
    public virtual void LetGo()
    {
        foreach (KeyCode key in held)
        {
            Game.Scene.Input.Release(key);
        }

        held.Clear();
    }

    /// <summary>Turns the view for a frame. Tells how many degrees were missing.</summary>
    public virtual float Turn(Transform view, Vector3 place) => Gaze.Turn(Game, view, place);

    public virtual void Click(string button) => Hand.Click(Game, button);

    /// <summary>Presses a button of a panel that stands in the world.</summary>
    public virtual void Choose(SceneObject button)
    {
        Draw(Seen(button));
        Drop();
    }

    /// <summary>Takes what lies at the first place of the screen, moves it along the others and holds it there.</summary>
    public virtual void Draw(params ReadOnlySpan<Vector2> way)
    {
        Hand.Press(Game, way[0]);
        for (int i = 1; i < way.Length; i++)
        {
            for (int frame = 1; frame <= 10; frame++)
            {
                Hand.Move(Game, Vector2.Lerp(way[i - 1], way[i], frame / 10f));
            }
        }
    }

    public virtual void Drop()
    {
        Hand.Release(Game);
        Game.Frames(3);
    }

    public void Tap(KeyCode key)
    {
        Press(key);
        Game.Frames(2);
        Release(key);
        Game.Frames(1);
    }

    public Vector2 Seen(Vector3 point)
    {
        Vector3 seen = Owner.GetInChildren<playerController>()!.getPlayerCameraManager()!.getMainCamera()!.ToScreen(point);
        return new Vector2(seen.X, seen.Y);
    }

    protected Vector2 Seen(SceneObject button) => Seen(button.Transform.ToWorldPoint(new Vector3(button.Get<Element>()!.Area.Centre, 0f)));
}
