/*
 * Checks that a gamepad can do the work of a mouse: its right stick moves the pointer and its
 * button 0 counts as Mouse0. The constructor runs anew for each test and leaves a paused game with
 * gamepad 1 plugged in; the last test plays a game for two of its own instead. Sticks and pressed
 * buttons keep their state over the frames until a test changes them.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A gamepad that stands in for the mouse.</summary>
public sealed class GamepadCursorTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("pause");
    private readonly InputState input;

    /// <summary>Its start button has paused the game.</summary>
    public GamepadCursorTests()
    {
        input = game.Scene.Input;
        input.PlugGamepad(1, "Pad");
        game.Run(1);
        input.Tap(InputState.GamepadButton(1, 7));
        game.RunUntil(() => game.Scene.Time.Scale == 0f, 2);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void InThePauseItPressesResume()
    {
        game.Frames(5);
        Vector2 middle = game.Scene.Screen.Size / 2f;
        Assert.Equal(middle.X, input.MousePosition.X, 2f);

        Element button = game.Get<Element>("Game/Players/Player 1/HUD/Pause Menu/Panel/Resume");
        input.MoveGamepad(1, GamepadAxis.RightY, 1f);
        game.RunUntil(() => button.Contains(input.MousePosition), 3);
        input.MoveGamepad(1, GamepadAxis.RightY, 0f);
        game.Frames(2);
        input.Press(InputState.GamepadButton(1, 0));
        game.Frames(3);
        input.Release(InputState.GamepadButton(1, 0));
        game.Frames(4);
        Assert.False(game.Get<gameManager>("Game").isGamePaused());
    }

    [Fact]
    public void WhatItHoldsAsItsPointerGoesIsLetGo()
    {
        input.MoveGamepad(1, GamepadAxis.RightX, 1f);
        game.Frames(10);
        input.MoveGamepad(1, GamepadAxis.RightX, 0f);
        // This button stays pressed to the end of the test, so it is leaving the pause that has to
        // let go of Mouse0.
        input.Press(InputState.GamepadButton(1, 0));
        game.Frames(3);
        Assert.True(input.IsHeld(KeyCode.Mouse0));

        input.Tap(InputState.GamepadButton(1, 7));
        game.RunUntil(() => game.Scene.Time.Scale > 0f, 2);
        game.Frames(3);
        Assert.False(input.IsHeld(KeyCode.Mouse0));
    }

    [Fact]
    public void ItReachesTheCornerOfAWindowThatHasGrown()
    {
        game.Frames(5);
        (game.Scene.Screen.Width, game.Scene.Screen.Height) = (1920, 1080);
        input.MoveGamepad(1, GamepadAxis.RightX, 1f);
        // A limit kept from a smaller window would stop the pointer short of 1900, and the wait
        // would fail after 4 s.
        game.RunUntil(() => input.MousePosition.X > 1900f, 4);
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(3840, 2160)]
    public void ItCrossesEachWindowInTheSameTime(int width, int height)
    {
        (game.Scene.Screen.Width, game.Scene.Screen.Height) = (width, height);
        game.Frames(5);
        float start = input.MousePosition.X / width;
        input.MoveGamepad(1, GamepadAxis.RightX, 1f);
        game.Run(0.5);
        // Measured as a share of the width: half a second covers about 300 of 1280 pixels, or 899
        // of 3840.
        Assert.Equal(0.234f, (input.MousePosition.X / width) - start, 0.03f);
    }

    [Theory]
    [InlineData(1f, 0.2f, 1, 0)]
    [InlineData(-0.2f, -0.9f, 0, 1)]
    [InlineData(-0.6f, 0.7f, -1, -1)]
    public void AThumbThatIsNotQuiteStraightMovesItStraight(float side, float up, int right, int down)
    {
        game.Frames(5);
        Vector2 start = input.MousePosition;
        input.MoveGamepad(1, GamepadAxis.RightX, side);
        input.MoveGamepad(1, GamepadAxis.RightY, up);
        game.Frames(20);
        Vector2 way = input.MousePosition - start;
        // Y grows upwards, so its sign is turned round to give "down". The cast drops fractions:
        // with (1, 0.2) the pointer may stray by less than a pixel in 20 frames and still count as
        // 0.
        Assert.Equal((right, down), (Math.Sign((int)way.X), -Math.Sign((int)way.Y)));
    }

    /// <summary>Small things are hit by a light push, and a wheel is turned by going round with the thumb.</summary>
    [Fact]
    public void ALightPushMovesItSlowlyWhereverTheThumbPoints()
    {
        game.Frames(5);
        // Both pushes point the same way, at about 37 degrees, with lengths of 1 and 0.5. A ratio
        // of at most 0.5 means that half the push brings no more than half the way.
        Vector2 full = Push(0.8f, 0.6f), light = Push(0.4f, 0.3f);
        Assert.InRange(light.Length() / full.Length(), 0.05f, 0.5f);
        Assert.InRange(MathF.Atan2(full.Y, full.X) * 180f / MathF.PI, 25f, 42f);

        Vector2 Push(float side, float up)
        {
            Vector2 start = input.MousePosition;
            input.MoveGamepad(1, GamepadAxis.RightX, side);
            input.MoveGamepad(1, GamepadAxis.RightY, up);
            game.Frames(20);
            // Back at rest, so that the next push doesn't begin with this one still held. The way
            // of these two frames counts too.
            input.MoveGamepad(1, GamepadAxis.RightX, 0f);
            input.MoveGamepad(1, GamepadAxis.RightY, 0f);
            game.Frames(2);
            return input.MousePosition - start;
        }
    }

    [Fact]
    public void APointerGoesWithItsMenuThoughTheGamepadIsLost()
    {
        using TestGame party = Party.OfTwo("inventory", Vector3.Zero, new Vector3(2f, 0f, 0f));
        inventoryManager bag = party.Get<inventoryManager>("Game/Players/Player 2/Character");
        SceneObject pointer = party["Game/Players/Player 2"].GetInChildren<mouseCursorController>()!.ownPointer!.Object;
        bag.openOrCloseInventory(true);
        party.Frames(1);
        party.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, 1f);
        party.RunUntil(() => pointer.IsActive, 1);
        // The gamepad goes while the menu is open and the stick still pushed, so closing the menu
        // has to hide the pointer without it.
        party.Scene.Input.UnplugGamepad(1);
        party.Frames(2);
        bag.openOrCloseInventory(false);
        party.Frames(2);
        Assert.False(pointer.IsActive);
    }
}
