/*
 * Takes a character through a change of gravity, a walk, the way back, a lift, a flight and a
 * descent, and writes his state along the way to a text file. It makes no assertions, so it fails
 * only when something throws. The phases build on one another: each starts from where the last one
 * left him.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class Scratch
{
    [Fact]
    public void Look()
    {
        using TestGame game = TestGame.Load("gravity-power");
        var player = game.Get<playerController>("Game/Players/Player 1/Character");
        var gravity = player.Get<gravitySystem>()!;
        Transform rig = game["Game/Players/Player 1/Camera Rig"].Transform;
        var lines = new List<string>();
        // The invariant culture keeps the decimal point the same on each machine, so two logs can
        // be compared line by line.
        void Say(string what) => lines.Add(FormattableString.Invariant(
            $"{what} t={game.Scene.Time.Now:0.00} pos={player.Transform.Position:0.00} up={player.Transform.Up:0.00} fwd={player.Transform.Forward:0.00} rigup={rig.Up:0.00} rigfwd={rig.Forward:0.00} n={gravity.getCurrentNormal():0.00} v={player.Get<Rigidbody>()!.Velocity:0.0} ground={player.isPlayerOnGround()} rot={gravity.isCharacterRotatingToSurface()} pw={gravity.powerActivated} search={gravity.searchingSurface} active={gravity.isGravityPowerActive()}"));
        game.Run(1);
        Say("start");
        gravity.changeGravityDirectionDirectly(Vector3.UnitX, false);
        // Samples 2.5 s in 25 steps, which shows the turn itself and not just its end.
        for (int i = 0; i < 25; i++)
        {
            game.Run(0.1);
            Say("turn");
        }

        game.Hold(1, KeyCode.W);
        Say("walk");
        gravity.deactivateGravityPower();
        for (int i = 0; i < 25; i++)
        {
            game.Run(0.1);
            Say("back");
        }

        gravity.liftToSearchEnabled = true;
        gravity.activateGravityPower();
        for (int i = 0; i < 15; i++)
        {
            game.Run(0.1);
            Say("lift");
        }

        // The view is turned between the two activations, and 0.2 s pass, so that the second one
        // finds the new look angle.
        player.Get<gravitySystem>()!.playerCameraManager!.setLookAngleValue(new Vector2(0f, -60f));
        game.Run(0.2);
        gravity.activateGravityPower();
        for (int i = 0; i < 30; i++)
        {
            game.Run(0.1);
            Say("fly");
        }

        gravity.deactivateGravityPower();
        for (int i = 0; i < 25; i++)
        {
            game.Run(0.1);
            Say("down");
        }

        // Written once at the end, over the file of the last run; if a phase throws, no lines are
        // saved.
        File.WriteAllLines("/tmp/gravity-scratch.txt", lines);
    }
}
