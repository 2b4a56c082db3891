using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A room in which the player has just begun to use the device before them.</summary>
internal sealed class PuzzleGame : IDisposable
{
    public const string Player = "Game/Players/Player 1/Character";

    public PuzzleGame(string room)
        : this(TestGame.Load(room))
    {
    }

    /// <summary>Wherever the player is, the device is there.</summary>
    public PuzzleGame(TestGame game)
    {
        Game = game;
        Game.Run(1.5);
        Use();
    }

    public TestGame Game { get; }

    public playerController Character => Game.Get<playerController>(Player);

    public void Dispose() => Game.Dispose();

    /// <summary>The use key, and the time that the camera needs.</summary>
    public void Use()
    {
        Game.Tap(KeyCode.E);
        Game.Run(0.8);
    }

    /// <summary>Where the player sees the middle of a thing or of an element.</summary>
    public Vector2 Seen(string path)
    {
        Transform place = Game[path].Transform;
        Vector3 point = Game[path].Get<Element>() is { } element
            ? place.ToWorldPoint(new Vector3(element.Area.Centre, 0f)) : place.Position;
        return Seen(point);
    }

    public Vector2 Seen(Vector3 point)
    {
        Vector3 seen = Character.getPlayerCameraManager()!.getMainCamera()!.ToScreen(point);
        return new Vector2(seen.X, seen.Y);
    }

    public void Click(string path)
    {
        Hand.Press(Game, Seen(path));
        Hand.Release(Game);
        Game.Frames(2);
    }

    /// <summary>Draws from one place of the screen to the next in so many seconds each.</summary>
    public void Drag(double seconds, params ReadOnlySpan<Vector2> way)
    {
        Hand.Press(Game, way[0]);
        for (int i = 1; i < way.Length; i++)
        {
            int frames = (int)(seconds * 50);
            for (int frame = 1; frame <= frames; frame++)
            {
                Hand.Move(Game, Vector2.Lerp(way[i - 1], way[i], frame / (float)frames));
            }
        }
    }

    public bool Heard(string clip) => Game.Scene.Audio.Voices.Any(voice => voice.Clip.Name == clip);

    /// <summary>The leaf of the template "gate" has sunk.</summary>
    public bool IsGateOpen() => Game["Gate/Doors"].Transform.LocalPosition.Y < 0f;
}
