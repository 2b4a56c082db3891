/*
 * Moves the mouse and one finger of a test game by setting the scene's input and then running
 * frames, so that the game sees each step before the next one comes. Paths and elements become
 * pixels through Middle. Press leaves the button down, so whoever calls it has to end it with
 * Release, as Click does.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>The mouse as a person moves it over the controls of a game, and a finger on a screen.</summary>
internal static class Hand
{
    private const int Finger = 4;

    public static Vector2 Middle(TestGame game, string path) => Middle(game.Get<Element>(path));

    public static Vector2 Middle(Element element)
    {
        Vector3 middle = element.Transform.ToWorldPoint(new Vector3(element.Area.Centre, 0f));
        return new Vector2(middle.X, middle.Y);
    }

    public static void Press(TestGame game, Vector2 pixel)
    {
        // The pointer lies on the pixel for a frame before the button goes down, so the press
        // meets what is already under it.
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

    public static void Touch(TestGame game, string path) => Touch(game, Middle(game, path));

    public static void Touch(TestGame game, Vector2 pixel)
    {
        game.Scene.Input.TouchDown(Finger, pixel);
        game.Frames(3);
        game.Scene.Input.TouchUp(Finger);
        game.Frames(3);
    }

    /// <summary>To the right, or to the left with a negative way.</summary>
    public static void Swipe(TestGame game, Vector2 from, float way) => Swipe(game, from, new Vector2(way, 0f));

    public static void Swipe(TestGame game, Vector2 from, Vector2 way)
    {
        game.Scene.Input.TouchDown(Finger, from);
        game.Frames(3);
        // The way is in pixels and taken in one leap: from (300, 100) with (-200, 0) the finger
        // lifts at (100, 100).
        game.Scene.Input.TouchMove(Finger, from + way);
        game.Frames(3);
        game.Scene.Input.TouchUp(Finger);
        game.Frames(2);
    }
}
