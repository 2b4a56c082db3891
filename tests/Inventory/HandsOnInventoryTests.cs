/*
 * Goes through the inventory twice in the same order, once with a gamepad and once with a finger:
 * open it, choose the key, turn its picture, drop it, close the menu. Each test loads a game of
 * its own and reads the outcome from the inventoryManager of the first player and from the scene.
 * The gamepad has no pointer, so GoTo moves the focus step by step with Push until the wanted
 * control has it, and Press then acts on that control.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Gamepads and fingers do in the inventory what the mouse does.</summary>
public sealed class HandsOnInventoryTests
{
    private const string Hud = "Game/Players/Player 1/HUD";

    [Fact]
    public void AGamepadChoosesTurnsAndDrops()
    {
        using TestGame game = TestGame.Load("inventory");
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        inventoryManager inventory = game.Get<inventoryManager>(InventoryRoom.Player);
        Press(6);
        Assert.True(inventory.inventoryOpened);
        Press(0);
        // The slots count from 1, and the sixth holds the key in this level; the name is checked
        // after the press.
        GoTo($"{InventoryRoom.Panel}/Slots/List/Inventory Object-6");
        Press(0);
        Assert.Equal("Key", inventory.currentInventoryObject?.Name);

        // Once more leads to what can be done with it.
        Press(0);
        Assert.Equal("Actions", game.Scene.Interface.Focused?.Transform.Parent?.Object.Name);

        Quaternion before = inventory.objectInCamera!.Transform.Rotation;
        Push(GamepadAxis.RightX, 1f);
        // Tells that the thing turned, not how far or which way.
        Assert.NotEqual(before, inventory.objectInCamera.Transform.Rotation);
        GoTo($"{InventoryRoom.Panel}/Thing/Actions/Drop");
        Press(0);
        Assert.NotNull(game.Scene.FindPath("Key (inventory)"));
        Press(6);
        Assert.False(inventory.inventoryOpened);

        // The frames after the tap let the interface answer before the test reads it or presses
        // again.
        void Press(int button)
        {
            game.Tap(InputState.GamepadButton(1, button));
            game.Frames(3);
        }

        // Goes back to 0 after the push, so that the next push in the same direction is a new step
        // and not the old one held on.
        void Push(GamepadAxis axis, float way)
        {
            game.Scene.Input.MoveGamepad(1, axis, way);
            game.Frames(3);
            game.Scene.Input.MoveGamepad(1, axis, 0f);
            game.Frames(2);
        }

        // Always along the longer way that is left.
        void GoTo(string control)
        {
            // Thirty steps at most, so that a control out of reach ends in the failed check below
            // and not in an endless loop.
            for (int i = 0; i < 30 && game.Scene.Interface.Focused?.Object != game[control]; i++)
            {
                // With 120 to the right and 40 down left to go, X is the longer way and DPadX gets
                // 1. With 30 to the right and 80 down, left.Y is -80 and DPadY gets 1, as that
                // axis runs against the Y of places. Equal ways go up or down.
                Vector3 left = game[control].Transform.Position - game.Scene.Interface.Focused!.Transform.Position;
                bool isLevel = MathF.Abs(left.X) > MathF.Abs(left.Y);
                Push(isLevel ? GamepadAxis.DPadX : GamepadAxis.DPadY, isLevel ? MathF.Sign(left.X) : -MathF.Sign(left.Y));
            }

            Assert.Equal(control, game.Scene.Interface.Focused?.Object.Path);
        }
    }

    [Fact]
    public void FingersDoTheSame()
    {
        using TestGame game = TestGame.LoadOnPhone("inventory");
        game.Run(0.5);
        inventoryManager inventory = game.Get<inventoryManager>(InventoryRoom.Player);
        Hand.Touch(game, $"{Hud}/Touch Controls/Panel/Player Menu");
        Assert.True(inventory.inventoryOpened);
        Hand.Touch(game, $"{InventoryRoom.Panel}/Slots/List/Inventory Object-6");
        Assert.Equal("Key", inventory.currentInventoryObject?.Name);

        Quaternion before = inventory.objectInCamera!.Transform.Rotation;
        Vector2 picture = Hand.Middle(game, $"{InventoryRoom.Panel}/Thing/Picture");
        game.Scene.Input.TouchDown(1, picture);
        // Frames between touch and move let the finger be seen lying on the picture first; a move
        // is measured from there.
        game.Frames(2);
        game.Scene.Input.TouchMove(1, picture + new Vector2(80f, 0f));
        game.Frames(2);
        Assert.NotEqual(before, inventory.objectInCamera.Transform.Rotation);
        // Lifted before the next control is touched, so that the picture isn't still held while
        // Drop is.
        game.Scene.Input.TouchUp(1);
        game.Frames(2);
        Hand.Touch(game, $"{InventoryRoom.Panel}/Thing/Actions/Drop");
        Assert.NotNull(game.Scene.FindPath("Key (inventory)"));
        Hand.Touch(game, $"{InventoryRoom.Panel}/Close");
        Assert.False(inventory.inventoryOpened);
    }
}
