/*
 * Puts two players into one scene with Party.OfTwo, lets one of them act and checks that the
 * other's things stay as they are or that the right one's things change. The host acts through
 * keyboard and mouse, the guest through gamepad 1, by Press or straight through the scene's input.
 * Some steps call a component directly where the way there isn't what is tested, as with the hack
 * and the guest's bag.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// What one does with his hands, his friend at the same machine doesn't: the host has keyboard and mouse, the guest a gamepad.
/// </summary>
public sealed class OwnHandsTests
{
    private const string Host = "Game/Players/Player 1/Character", Guest = "Game/Players/Player 2/Character";
    private const int Use = 3, RightBumper = 5, Back = 6;

    [Fact]
    public void TheGuestChoosesOnHisWheelWhateverHisFriendsMouseDoes()
    {
        using TestGame game = Party.OfTwo("weapons", new(-1f, 0f, -9f), new(1f, 0f, -9f));
        playerWeaponsManager weapons = game.Get<playerController>(Guest).weaponsManager!;
        const string Wheel = "Game/Players/Player 2/HUD/Weapon Wheel";
        // Back goes down before the bumper and comes up after it, so it's held for the whole time
        // in which the wheel is open and the choice is made.
        game.Scene.Input.Press(InputState.GamepadButton(1, Back));
        game.Frames(2);
        game.Scene.Input.Press(InputState.GamepadButton(1, RightBumper));
        game.Run(0.3);
        Assert.True(game[$"{Wheel}/Wheel"].IsActive);

        // The mouse goes to one weapon, the stick to another.
        weaponListManager wheel = game.Get<weaponListManager>(Wheel);
        List<wheelSlots.weaponSlotInfo> slots = wheel.weaponSlotInfoList.FindAll(static slot => slot.slotActive);
        Vector3 middle = game[$"{Wheel}/Wheel"].Transform.Position;
        // The stick aims at the active slot furthest to the right, the mouse at any other active
        // one. Without a second weapon in the wheel, First would throw.
        wheelSlots.weaponSlotInfo right = slots.MaxBy(slot => slot.weaponIcon!.Transform.Position.X)!,
            other = slots.First(slot => slot != right);
        Vector3 elsewhere = other.weaponIcon!.Transform.Position;
        game.Scene.Input.MoveMouse(new Vector2(elsewhere.X, elsewhere.Y));
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, 1f);
        // Fully up or down, depending on which side of the middle the icon lies: at 400 with the
        // middle at 360 it's 1, at 320 it's -1, and at the same height 0.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightY, MathF.Sign(right.weaponIcon!.Transform.Position.Y - middle.Y));
        game.Run(0.3);
        // No frame runs between here and the release of the bumper, so the centred stick and the
        // end of the choice reach the game together.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, 0f);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightY, 0f);
        game.Scene.Input.Release(InputState.GamepadButton(1, RightBumper));
        game.Run(0.1);
        game.Scene.Input.Release(InputState.GamepadButton(1, Back));
        // Changing weapons takes time, so this waits until the guest carries the one whose system
        // name is that of the slot.
        game.RunUntil(() => weapons.weaponsList.Exists(weapon => weapon.carryingWeapon && weapon.getWeaponSystemName() == right.Name), 5);
    }

    /// <summary>The view turns with it at once, before he presses a key.</summary>
    [Fact]
    public void WhoeverTookUpASecondGamepadHasTheMouseBackByMovingIt()
    {
        using TestGame game = Party.OfTwo("weapons", new(-1f, 0f, -9f), new(1f, 0f, -9f));
        Transform view = game["Game/Players/Player 1/Camera Rig"].Transform;
        game.Scene.Input.PlugGamepad(2, "Another");
        game.Scene.Input.MoveGamepad(2, GamepadAxis.RightX, 1f);
        game.Run(0.3);
        game.Scene.Input.MoveGamepad(2, GamepadAxis.RightX, 0f);
        // The stick rests for a while before the direction is noted, so that only the mouse can
        // turn the view afterwards.
        game.Run(0.3);
        Vector3 before = view.Forward;

        // A knock against the table is nobody's hand.
        Move(3, 4f);
        Assert.Equal(0f, Maths.Angle(before, view.Forward), 0.1f);
        // Three frames of 4 pixels, 12 in all, had to leave the view within 0.1. Twenty of 15, 300
        // in all, have to turn it by more than 10.
        Move(20, 15f);
        Assert.True(Maths.Angle(before, view.Forward) > 10f);

        void Move(int frames, float pixels)
        {
            for (int i = 0; i < frames; i++)
            {
                game.Scene.Input.MoveMouseBy(new Vector2(pixels, 0f));
                // One frame for each step, so that the game sees a movement that lasts and not a
                // single leap.
                game.Frames(1);
            }
        }
    }

    /// <summary>He walks on beside the terminal: none of his keys is an arrow.</summary>
    [Fact]
    public void WhoWalksBesideAHackerDoesntFailHisHack()
    {
        using TestGame game = Party.OfTwo("hacking", new(6f, 0f, -6f), new(0f, 0f, 0.6f));
        Press(game, Use);
        game.Run(1);
        game.Get<hackTerminal>("Terminal/Hack Panel").activeHack();
        game.Run(1.2);
        // These are the host's keys, pressed while the guest's hack runs.
        game.Hold(0.1, KeyCode.A);
        game.Hold(0.1, KeyCode.D);
        game.Hold(0.1, KeyCode.W);
        Assert.True(game.Get<hackTerminal>("Terminal/Hack Panel").checkHackState);
    }

    [Theory]
    [InlineData("steered-turret")]
    [InlineData("dragging")]
    public void AThingObeysWhoUsesItNotWhoCameLast(string room)
    {
        (Vector3 first, Vector3 last) = room == "dragging"
            ? (new Vector3(0f, 0f, -3.5f), new Vector3(1.1f, 0f, -2.6f)) : (new Vector3(0f, 0f, -7.9f), new Vector3(0.6f, 0f, -7.9f));
        using TestGame game = Party.OfTwo(room, first, new(8f, 0f, -12f));
        // The guest starts far off and comes over only when the host already stands there, so he
        // is the last to arrive. The E that follows is the host's key.
        game[Guest].Transform.Position = last;
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(1);
        // The host's hands are taken by the thing and the guest's are still free.
        Assert.Equal((false, true),
            (game.Get<playerController>(Host).isFree(claims.hands), game.Get<playerController>(Guest).isFree(claims.hands)));
        if (room == "dragging")
        {
            return;
        }

        AITurret turret = game.Get<AITurret>("Turret");
        Vector3 before = turret.head!.Transform.Forward;
        game.Hold(0.6, KeyCode.D);
        game.Run(0.3);
        Assert.InRange(Maths.Angle(before, turret.head.Transform.Forward), 25f, 60f);

        // Its sight is in the middle of his half.
        Assert.Equal(game.Scene.Screen.Width * 0.25f, game["Turret/Aim/Dot"].Transform.Position.X, 1f);
    }

    /// <summary>Not at the button that closes it, which whoever opens his bag for the first time would press.</summary>
    [Fact]
    public void EachBagOpensAtItsFirstThing()
    {
        using TestGame game = Party.OfTwo("inventory", new(0f, 0f, -4f), new(2f, 0f, -4f));
        game.Tap(KeyCode.I);
        game.Frames(2);
        game.Tap(KeyCode.RightArrow);
        game.Frames(2);
        Assert.Equal(FirstThingOf("Player 1"), game.Scene.Interface.Focused);
        game.Get<inventoryManager>(Guest).openOrCloseInventory(true);
        game.Run(0.3);
        Assert.Equal(FirstThingOf("Player 2"), game.Scene.Interface.Focused);
        // The guest's focus is on his first thing. Were it on the button that closes the bag, this
        // press would shut it.
        Press(game, 0);
        Assert.Equal((true, true), (game.Get<inventoryManager>(Host).inventoryOpened, game.Get<inventoryManager>(Guest).inventoryOpened));

        Control? FirstThingOf(string player) =>
            game[$"Game/Players/{player}/HUD/Inventory Menu/Window/Panel/Slots/List/Inventory Object-1"].Get<Button>();
    }

    private static void Press(TestGame game, int button)
    {
        game.Tap(InputState.GamepadButton(1, button));
        game.Frames(3);
    }
}
