using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What some places ask of a player beside walking: lifts, workbenches, flight, and guards on a narrow way.</summary>
internal sealed class Skills(TestGame game, Adventurer player)
{
    /// <summary>Flies where it looks until it is there.</summary>
    public void Float(Vector3 towards, Func<Vector3, bool> isThere)
    {
        Transform eye = player.Body.getPlayerCameraManager()!.getCameraTransform()!;
        player.Device.Press(KeyCode.W);
        game.RunUntil(
            () =>
            {
                player.Device.Turn(eye, towards);
                return isThere(player.Place);
            },
            atMost: 30);
        player.Stand();
    }

    /// <summary>Until he lies or is far away.</summary>
    public void PushAway(string name)
    {
        SceneObject guard = game[name];
        for (int push = 0; push < 12 && Vector3.Distance(guard.Transform.Position, player.Place) < 9f
            && !applyDamage.checkIfDead(guard); push++)
        {
            player.Shoot(guard.Transform.Position + (guard.Transform.Up * 1.1f));
            player.Pass(1);
        }
    }

    /// <summary>Chooses a floor at the panel, and rides there.</summary>
    public void TakeLift(string floor)
    {
        player.Device.Tap(KeyCode.E);
        game.Run(1.5);
        List<Button> buttons = [];
        game.Scene.FindAll(buttons);
        player.Device.Choose(
            buttons.Where(button => button.Object.Name == floor)
                .MinBy(button => Vector3.Distance(button.Transform.Position, player.Place))!.Object);
        game.Run(8);
    }

    /// <summary>Slides the crate to its end, puts the gear on its axle and turns it once.</summary>
    public void Repair(string bench)
    {
        game.Run(1.5);
        player.Device.Tap(KeyCode.E);
        game.Run(0.8);
        player.Device.Draw([.. Enumerable.Range(0, 5).Select(i => Vector2.Lerp(Seen($"{bench}/Crate"), Seen($"{bench}/Catch"), i / 4f))]);
        game.Run(0.3);
        player.Device.Drop();
        game.Run(1);
        SceneObject gear = game[$"{bench}/gear"];
        player.Device.Draw(
            [.. Enumerable.Range(0, 5).Select(i => Vector2.Lerp(Seen($"{bench}/gear"), Seen($"{bench}/Machine/Axle"), i / 4f))]);
        game.Run(0.5);
        player.Device.Drop();
        game.Run(1.5);
        Vector2 middle = player.Device.Seen(gear.Transform.Position);
        player.Device.Draw(
            [.. Enumerable.Range(0, 20)
                .Select(i => middle + (35f * new Vector2(MathF.Cos(i * MathF.PI / 8f), MathF.Sin(i * MathF.PI / 8f))))]);
        player.Device.Drop();
        game.Run(0.5);
        Assert.True(game.Get<mechanismPart>($"{bench}/Machine").rotatoryGearEngaged);
    }

    private Vector2 Seen(string path) => player.Device.Seen(game[path].Transform.Position);
}
