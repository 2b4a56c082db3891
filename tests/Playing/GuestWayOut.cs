/*
 * Brings player 2 back from menus, devices, seats and ledges to plain play, by gamepad except
 * where time is slowed. ReturnToTheGame looks at his state anew on each attempt, does one thing
 * about it and lets the game run. FindButton chooses by that state and, in some states, by the
 * number of the attempt, so that the buttons take turns.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What the second player does with his gamepad when he has tried enough, see <see cref="WayOut"/>.</summary>
internal sealed class GuestWayOut(TestGame game, Action<string> note)
{
    private const int Pad = 1;
    private const int Jump = 0, Back = 1, Use = 3, LeftBumper = 4, Menu = 6, Pause = 7;

    /// <summary>What belongs to a player who does nothing.</summary>
    private const claims Own = claims.legs | claims.hands | claims.view | claims.camera | claims.body | claims.menus | claims.devices;

    private playerController Guest => Friends.Find(game, 2);

    private menuPause Menus => Friends.MenusOf(Guest);

    private bool IsFree => !Menus.gamePaused && !Menus.playerMenuActive && !Menus.usingDevice && !Menus.dead && Guest.isFree(Own);

    /// <param name="isOver">Nothing leads on here.</param>
    public void ReturnToTheGame(Func<bool> isOver)
    {
        // The end is asked for first, since IsFree looks for the guest and Friends.Find throws
        // when he is gone. The waits come to 46 seconds at most: four of 1.5 and ten of 4.
        for (int attempt = 0; attempt < 14 && !isOver() && !IsFree; attempt++)
        {
            if (Menus.dead)
            {
                GoOn();
            }
            else if (Guest.Get<climbLedgeSystem>() is { climbingLedge: true })
            {
                Push(GamepadAxis.LeftY, -1f);
            }
            else if (!Guest.isFree(claims.dead) && !Menus.gamePaused)
            {
                // Nothing is pressed here; the run below gives him time until the next attempt.
                note("guest lies there");
            }
            else if (FindButton(attempt) is { } button)
            {
                note($"guest leaves with {button}");
                game.Tap(InputState.GamepadButton(Pad, button));
            }
            else
            {
                // Null comes when his hands are taken, at attempts 0, 3, 6, 9 and 12; Use and the
                // left bumper have the two between.
                Push(GamepadAxis.DPadX, -1f);
            }

            game.Run(attempt < 4 ? 1.5 : 4);
        }

        if (!isOver() && Guest.Get<timeBullet>() is { timeBulletActivated: true } slowing)
        {
            slowing.activateTime();
        }

        if (!isOver() && !Guest.playerOnGround)
        {
            note("guest comes down");
            Push(GamepadAxis.DPadY, 1f);
            game.Run(3);
        }
    }

    /// <param name="way">One of four.</param>
    public void Walk(int way)
    {
        // 0 and 1 push the Y axis to 1 and -1, 2 and 3 do so with the X axis.
        GamepadAxis axis = way < 2 ? GamepadAxis.LeftY : GamepadAxis.LeftX;
        game.Scene.Input.MoveGamepad(Pad, axis, way % 2 == 0 ? 1f : -1f);
        game.Run(0.7);
        game.Scene.Input.MoveGamepad(Pad, axis, 0f);
    }

    private void GoOn()
    {
        // Ends at the button with this name or after four pushes; the press below comes either
        // way.
        for (int push = 0; push < 4 && game.Scene.Interface.Focused?.Object.Name != "Go On"; push++)
        {
            Push(GamepadAxis.LeftY, 1f);
        }

        note("guest goes on");
        game.Tap(InputState.GamepadButton(Pad, Jump));
    }

    /// <summary>Null is the left side of the cross, which lets go of things.</summary>
    private int? FindButton(int attempt) =>
        game.Scene.Find<playerTutorialSystem>()?.tutorialOpened == true ? Use
        : Menus.gamePaused ? Pause
        : Menus.playerMenuActive ? attempt % 2 == 0 ? Back : Menu
        : !Guest.isFree(claims.driving) ? Use
        : Menus.usingDevice ? (attempt % 3) switch { 0 => Pause, 1 => Back, _ => Use }
        : !Guest.isFree(claims.hands) ? (attempt % 3) switch { 0 => null, 1 => Use, _ => LeftBumper }
        : Pause;

    private void Push(GamepadAxis axis, float way)
    {
        game.Scene.Input.MoveGamepad(Pad, axis, way);
        game.Frames(2);
        // Two frames in the middle part this push from the next, so that two in a row don't run
        // together.
        game.Scene.Input.MoveGamepad(Pad, axis, 0f);
        game.Frames(2);
    }
}
