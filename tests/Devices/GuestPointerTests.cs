using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The second player has a gamepad and no mouse: one stick leads a pointer of his own, a button presses what it lies on.</summary>
public sealed class GuestPointerTests
{
    /// <summary>Half the pixels that the pointer goes in a frame at a full push.</summary>
    private const float Near = 6.5f;
    private const string Guest = "Game/Players/Player 2/Character";

    [Fact]
    public void HeTypesACodeInHisPartOfTheScreen()
    {
        using TestGame game = Use("access-terminal", new(-0.8f, 0f, 0.6f));
        List<SkinnedRenderer> ownBody = [];
        game[$"{Guest}/Body"].GetInChildren(ownBody);
        Assert.Empty(ownBody);
        foreach (char key in "1234")
        {
            Element element = game.Get<Element>($"Terminal/Screen/Keys/{key}");
            PointAt(game, element.Transform.ToWorldPoint(new Vector3(element.Area.Centre, 0f)));
            Press(game, 0);
        }

        Assert.True(game.Get<accessTerminal>("Terminal").unlocked);
    }

    /// <summary>One looks for the code with the camera while the other stands ready to type it, or looks over his friend's shoulder.</summary>
    [Theory]
    [InlineData(2.9f, 13.6f, -2.9f, 9.6f, "0000")]
    [InlineData(-2.9f, 9.6f, 2.9f, 13.6f, "5")]
    [InlineData(1.5f, 10f, 2.9f, 13.6f, "5")]
    public void HisButtonsTypeOnlyWhereHeStands(float hostX, float hostZ, float guestX, float guestZ, string expected)
    {
        using TestGame game = Party.OfTwo("old-station", new(hostX, 0f, hostZ), new(guestX, 0f, guestZ));
        game.Tap(KeyCode.E, InputState.GamepadButton(1, 3));
        game.Run(1.5);
        Assert.True(game.Get<accessTerminal>("Hall terminal").usingDevice && game.Get<playerController>(Guest).usingDevice);

        // From the main button in the corner to the digit in the middle.
        foreach ((GamepadAxis axis, float way) in ((GamepadAxis, float)[])[(GamepadAxis.LeftX, 1f), (GamepadAxis.LeftY, 1f), (GamepadAxis.LeftY, 1f)])
        {
            game.Scene.Input.MoveGamepad(1, axis, way);
            game.Run(0.1);
            game.Scene.Input.MoveGamepad(1, axis, 0f);
            game.Run(0.1);
        }

        Press(game, 0);
        Assert.Equal(expected, game.Get<accessTerminal>("Hall terminal").currectCode!.Value);
    }

    [Fact]
    public void WhatHeExaminesTurnsWithTheOtherStick()
    {
        using TestGame game = Use("examining", new(0f, 0f, -0.4f));
        Transform box = game.Scene.Find<examineObjectSystem>()!.Transform;
        Quaternion turn = box.LocalRotation;
        foreach (string knob in (string[])["Teal", "Yellow"])
        {
            PointAt(game, box.Children.First(part => part.Object.Name == knob).Position);
            Assert.Equal(0f, Rotation.Angle(turn, box.LocalRotation), 0.01f);
            Press(game, 0);
        }

        // The mouse is in somebody else's hand.
        Hand.Press(game, new Vector2(game.Scene.Screen.Width * 0.25f, game.Scene.Screen.Height * 0.5f));
        Hand.Move(game, new Vector2(game.Scene.Screen.Width * 0.3f, game.Scene.Screen.Height * 0.5f));
        Hand.Release(game);
        Assert.Equal(0f, Rotation.Angle(turn, box.LocalRotation), 0.01f);

        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, 1f);
        game.Run(0.3);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, 0f);
        game.Run(0.3);
        Assert.InRange(Rotation.Angle(turn, box.LocalRotation), 20f, 180f);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, -1f);
        game.RunUntil(() => Rotation.Angle(turn, box.LocalRotation) < 8f, 3);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, 0f);
        PointAt(game, box.Children.First(static part => part.Object.Name == "Orange").Position);
        Press(game, 0);
        Assert.True(game["Prize"].IsActive);
    }

    private static TestGame Use(string room, Vector3 place)
    {
        TestGame game = Party.OfTwo(room, new(6f, 0f, -6f), place);
        Press(game, 3);
        game.Run(1);
        Assert.True(game.Get<playerController>(Guest).usingDevice);
        return game;
    }

    private static void PointAt(TestGame game, Vector3 place)
    {
        mouseCursorController pointer = game["Game/Players/Player 2"].GetInChildren<mouseCursorController>()!;
        Vector3 seen = game.Get<playerController>(Guest).getPlayerCameraManager()!.getMainCamera()!.ToScreen(place);
        var goal = new Vector2(seen.X, game.Scene.Screen.Height - seen.Y);
        game.RunUntil(
            () =>
            {
                Vector2 way = goal - pointer.cursorPosition;
                game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, MathF.Abs(way.X) <= Near ? 0f : MathF.Sign(way.X));
                game.Scene.Input.MoveGamepad(1, GamepadAxis.RightY, MathF.Abs(way.Y) <= Near ? 0f : -MathF.Sign(way.Y));
                return MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Y)) <= Near;
            },
            5);
        game.Run(0.6);
    }

    private static void Press(TestGame game, int button)
    {
        game.Tap(InputState.GamepadButton(1, button));
        game.Frames(3);
    }
}
