using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Keyboard and mouse in somebody's hands. Other devices do what the same keys would.</summary>
internal class PlayedDevice(TestGame game)
{
    protected TestGame Game { get; } = game;

    public virtual void Press(KeyCode key) => Game.Scene.Input.Press(key);

    public virtual void Release(KeyCode key) => Game.Scene.Input.Release(key);

    public virtual void LetGo() => Game.Scene.Input.ReleaseAll();

    /// <summary>Turns the view for a frame. Tells how many degrees were missing.</summary>
    public virtual float Turn(Transform view, Vector3 place) => Gaze.Turn(Game, view, place);

    public virtual void Click(string button) => Hand.Click(Game, button);

    public void Tap(KeyCode key)
    {
        Press(key);
        Game.Frames(2);
        Release(key);
        Game.Frames(1);
    }
}
