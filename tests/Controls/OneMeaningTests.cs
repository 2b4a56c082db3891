/*
 * Moves the axes of gamepad 1 and checks that the meant action happened and that its rivals
 * didn't. A test builds its scene from JSON or loads a room, lets it settle, pushes the pad or a
 * trigger and then compares the state of hands, menus, powers or vehicle. Those with a vehicle
 * begin with GetIn, which plugs in the gamepad itself and returns the player once he drives.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Several actions share a button of a gamepad. A press does the one that the player means, and nothing else.</summary>
public sealed class OneMeaningTests
{
    private const string Character = "Game/Players/Player 1/Character";
    private const string Hud = "Game/Players/Player 1/HUD";
    /// <summary>
    /// Phone and Powers each set up a rival for the push that takes the crate: an active
    /// smartphone, or powers in hand with 0 and 6 enabled.
    /// </summary>
    private const string Phone = """{ "template": "game", "inside": { "Players/Player/HUD/Smartphone": { "active": true } } }""";
    private const string Powers = """
        {
          "template": "game",
          "inside": { "Players/Player/Character": { "otherPowers": { "powersModeActive": true, "shootsettings": { "powersList": { "0": { "powerEnabled": true }, "6": { "powerEnabled": true } } } } } },
        }
        """;

    /// <summary>The sign over it says so. Neither the photos nor the list of powers open over it, nor a step too far from it.</summary>
    [Theory]
    [InlineData("with a phone", Phone)]
    [InlineData("with powers in hand", Powers)]
    public void WhatLiesThereIsTakenAndPutDown(string way, string player)
    {
        using TestGame game = TestGame.FromObjects(
            $$"""{ "template": "daylight" }, { "template": "grid-floor" }, {{player}}, { "template": "crate", "name": "Crate", "stand": [0, 0, 1.3] }""");
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, 0.6f);
        game.Run(0.06);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, 0f);
        game.Run(0.5);
        grabObjects hands = game.Get<grabObjects>(Character);
        // The same push twice: after the first he has to hold the crate, after the second no
        // longer. Either time no other menu may have opened.
        foreach (bool holds in (bool[])[true, false])
        {
            Push(game, GamepadAxis.DPadX, -1f);
            game.Run(0.8);
            // The message names the opposite of what was expected, since it's only shown when the
            // hands are in that other state.
            Assert.True(holds == hands.isGrabbedObject(), $"{way}: holds it {!holds}");
            Assert.True(game.Get<menuPause>(Hud).canOpenMenu(), $"{way}: another menu opened");
        }

        // The crate stood at z = 1.3 and goes to 9, out of his reach. The same push now has
        // nothing to take and still mustn't open a menu.
        game["Crate"].Transform.Position = new Vector3(0f, 0f, 9f);
        game.Run(0.5);
        Push(game, GamepadAxis.DPadX, -1f);
        game.Run(0.8);
        Assert.True(game.Get<menuPause>(Hud).canOpenMenu(), $"{way}: another menu opened where nothing lies");
    }

    /// <summary>The button that chooses a power throws nobody at a wall.</summary>
    [Fact]
    public void WhoeverFloatsChoosesAPowerAndStaysWhereHeIs()
    {
        using TestGame game = TestGame.Load("weightless");
        game.Scene.Input.PlugGamepad(1, "Pad");
        playerController player = game.Get<playerController>(Character);
        otherPowers powers = player.Get<otherPowers>()!;
        powers.enableOrDisableAllPowers(true);
        powers.powersModeActive = true;
        game.Run(0.5);
        player.Transform.Position = new Vector3(0f, 3f, 2f);

        // Down at the ground: who floats upright goes to no surface anyway.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightY, -1f);
        game.Run(0.4);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightY, 0f);
        game.Run(1);
        (Vector3 place, otherPowers.Powers? power) = (player.Transform.Position, powers.currentPower);
        Push(game, GamepadAxis.DPadX, 1f);
        game.Run(1);
        // Compared by reference: another power has to be chosen, not the same object again.
        Assert.NotSame(power, powers.currentPower);
        // He floats, so a little drift up to 0.3 is allowed. A throw at a wall would carry him
        // further.
        Assert.True(Vector3.Distance(place, player.Transform.Position) < 0.3f, $"from {place} to {player.Transform.Position}");
    }

    /// <summary>They lie round the one that changes the view.</summary>
    [Theory]
    [InlineData(GamepadAxis.DPadX, -1f)]
    [InlineData(GamepadAxis.DPadX, 1f)]
    [InlineData(GamepadAxis.DPadY, 1f)]
    public void AThumbThatSlipsNeitherStopsAnEngineNorLeavesTheSeat(GamepadAxis axis, float way)
    {
        using TestGame game = TestGame.Load("car");
        playerController player = GetIn(game, "Car");
        Push(game, axis, way);
        game.Run(1);
        Assert.Equal((true, true), (player.isPlayerDriving(), game.Get<carController>("Car").isTurnedOn));
    }

    /// <summary>Who is used to that finds them without a hint.</summary>
    [Theory]
    [InlineData("car", "Car")]
    [InlineData("hovercraft", "Hovercraft")]
    public void TheTriggersDriveOnAndBack(string room, string vehicle)
    {
        using TestGame game = TestGame.Load(room);
        playerController player = GetIn(game, vehicle);
        Transform body = game[vehicle].Transform;
        (GamepadAxis, float)[] pedals = [(GamepadAxis.RightTrigger, 1f), (GamepadAxis.LeftTrigger, -1f)];
        foreach ((GamepadAxis trigger, float way) in pedals)
        {
            game.Scene.Input.MoveGamepad(1, trigger, 1f);
            // At the second trigger the vehicle still rolls forward from the first, so these
            // seconds have to suffice for stopping and for gaining speed backwards.
            game.Run(4);
            game.Scene.Input.MoveGamepad(1, trigger, 0f);
            float speed = Vector3.Dot(game.Get<Rigidbody>(vehicle).Velocity, body.Forward);
            // The speed along the vehicle's own nose is negative when it goes back. Times the way,
            // both directions pass the same test: -3 m/s with way -1 gives 3, which is more than
            // 2.
            Assert.True(speed * way > 2f, $"{trigger}: {speed} m/s");
        }

        Assert.True(player.isPlayerDriving());
    }

    private static playerController GetIn(TestGame game, string vehicle)
    {
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        playerController player = game.Get<playerController>(Character);
        // Beside the vehicle, 1.8 to its left along the world's x axis, where button 3 lets him
        // get in.
        player.Transform.Position = game[vehicle].Transform.Position + new Vector3(-1.8f, 0f, 0f);
        game.Run(0.5);
        game.Tap(InputState.GamepadButton(1, 3));
        game.RunUntil(player.isPlayerDriving, 4);
        // A further second after he counts as driving, so that tests don't begin in the middle of
        // getting in.
        game.Run(1);
        return player;
    }

    private static void Push(TestGame game, GamepadAxis axis, float way)
    {
        // Held for 0.1 s, then back to the middle. No frame runs after that, so the caller has to
        // run the game before it can notice that the pad was let go.
        game.Scene.Input.MoveGamepad(1, axis, way);
        game.Run(0.1);
        game.Scene.Input.MoveGamepad(1, axis, 0f);
    }
}
