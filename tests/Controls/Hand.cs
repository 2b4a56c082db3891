using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>The mouse as a person moves it over the controls of a game.</summary>
internal static class Hand
{
    public static Vector2 Middle(TestGame game, string path)
    {
        Element element = game.Get<Element>(path);
        Vector3 middle = element.Transform.ToWorldPoint(new Vector3(element.Area.Centre, 0f));
        return new Vector2(middle.X, middle.Y);
    }

    public static void Press(TestGame game, Vector2 pixel)
    {
        game.Scene.Input.MoveMouse(pixel);
        game.Frames(1);
        game.Scene.Input.Press(KeyCode.Mouse0);
        game.Frames(1);
    }

    public static void Move(TestGame game, Vector2 pixel)
    {
        game.Scene.Input.MoveMouse(pixel);
        game.Frames(1);
    }

    public static void Release(TestGame game)
    {
        game.Scene.Input.Release(KeyCode.Mouse0);
        game.Frames(1);
    }

    public static void Click(TestGame game, string path)
    {
        Press(game, Middle(game, path));
        Release(game);
        game.Frames(2);
    }
}
