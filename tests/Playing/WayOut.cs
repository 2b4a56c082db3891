using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>
/// What somebody does who has tried enough: he closes what is open, leaves seats and devices, puts down what he holds, goes on after a
/// death, and wants to walk on. Fails when the game doesn't let him.
/// </summary>
internal sealed class WayOut(TestGame game, Action<string> note)
{
    /// <summary>What belongs to a player who does nothing.</summary>
    private const claims Own = claims.legs | claims.hands | claims.view | claims.camera | claims.body | claims.menus | claims.devices;

    private const string Hud = "Game/Players/Player 1/HUD";

    private static readonly KeyCode[] Ways = [KeyCode.W, KeyCode.S, KeyCode.A, KeyCode.D];

    private menuPause Menus => game.Scene.Find<menuPause>()!;

    /// <summary>Not found by its path: a zipline or a seat takes it away from its place.</summary>
    private playerController Walker => Menus.playerControllerManager!;

    /// <summary>He has won: nothing leads on but a new game.</summary>
    public bool IsOver => game.Scene.Find<levelEnd>() is { } end && Menus.isHeldBy(end);

    public bool IsInMenu => game.Scene.Find<menuPause>() is { } menus && (menus.gamePaused || menus.playerMenuActive);

    private bool IsHeldUp => IsInMenu || Menus.usingDevice;

    public void Take()
    {
        ReturnToTheGame();
        WalkAway();
    }

    public void ReturnToTheGame()
    {
        game.Scene.Input.ReleaseAll();
        game.Frames(2);
        if (Menus.useTouchControls)
        {
            note("back to the keyboard");
            Menus.switchControls();
        }

        for (int attempt = 0; attempt < 12 && !IsOver && (IsHeldUp || !Walker.isFree(Own)); attempt++)
        {
            if (game.Scene.FindPath($"{Hud}/Leaving") is { IsActive: true })
            {
                note("stay");
                Hand.Click(game, $"{Hud}/Leaving/Panel/Answers/Stay");
            }
            else if (Menus.dead && !Menus.gamePaused)
            {
                note("go on");
                Hand.Click(game, $"{Hud}/Death Screen/Panel/Go On");
            }
            else if (FindKey(attempt) is { } key)
            {
                note($"leave with {key}");
                game.Tap(key);
            }

            game.Run(attempt < 4 ? 1.5 : 4);
        }

        if (!IsOver && Walker.Get<timeBullet>() is { timeBulletActivated: true })
        {
            // The screen says which key it is.
            note("usual speed");
            game.Tap(KeyCode.Slash);
        }

        if (!IsOver && !Walker.playerOnGround)
        {
            // In a loaded game he hasn't touched it yet.
            game.Run(0.1);
        }

        if (!IsOver && !Walker.playerOnGround)
        {
            // Whoever hovers or floats looks for the ground.
            note("come down");
            game.Tap(KeyCode.L);
            game.Run(4);
        }
    }

    /// <summary>Furniture may stand in some of the ways.</summary>
    public void WalkAway()
    {
        for (int attempt = 0; attempt < 3 && !IsOver; attempt++)
        {
            Vector3 start = Walker.Transform.Position;
            foreach (KeyCode way in Ways)
            {
                if (attempt > 0)
                {
                    // As out of a chest.
                    game.Tap(KeyCode.Space);
                }

                game.Hold(0.8, way);
                if (Vector3.Distance(start, Walker.Transform.Position) > 0.4f && Walker.isFree(Own))
                {
                    return;
                }
            }

            // Whoever burns or is knocked down on the way isn't stuck: he goes on from where he gets up.
            ReturnToTheGame();
        }

        if (!IsOver)
        {
            List<Component> takers = [];
            game.Scene.FindAll(takers);
            throw new XunitException(
                $"can't get away from {Walker.Transform.Position}: dead {Walker.isPlayerDead()}, on the ground {Walker.playerOnGround}, "
                + $"paused {Menus.gamePaused}, taken: {Walker.claimed & Own} by {string.Join(" and ", takers.Where(Walker.isOccupiedBy))}, "
                + Walker.Get<ragdollActivator>()!.currentState);
        }
    }

    /// <summary>What ends that which holds him; nothing where he only has to wait.</summary>
    private KeyCode? FindKey(int attempt) =>
        game.Scene.Find<playerTutorialSystem>()?.tutorialOpened == true ? KeyCode.E
        : Menus.gamePaused || Menus.playerMenuActive ? KeyCode.Escape
        : !Walker.isFree(claims.driving) || Walker.Get<overrideElementControlSystem>() is { usingOverride: true }
            ? (attempt % 4 == 3 ? KeyCode.G : KeyCode.E)
        // Where he hides the pause key pauses, and closes what has opened meanwhile.
        : Menus.usingDevice ? (attempt % 3 < 2 && !Walker.isFree(claims.hidden) ? KeyCode.E : KeyCode.Escape)
        : !Walker.isFree(claims.dead) ? null
        : Walker.Get<otherPowers>() is { carryingObjects: true } ? KeyCode.Mouse0
        : !Walker.isFree(claims.hands) ? (attempt % 3) switch { 0 => KeyCode.G, 1 => KeyCode.E, _ => KeyCode.K }
        : Walker.isFree(Own) ? null
        : KeyCode.Escape;
}
