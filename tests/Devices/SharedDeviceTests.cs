/*
 * Puts two players into a loaded scene, moves them by setting the position of their Character, and
 * checks whom a device answers. Each test builds its game through Party.OfTwo and disposes of it
 * at the end, so no state passes between tests. Each move is followed by a Run, which gives the
 * game time to notice who has come or gone before the next press or check.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two at one machine: what one does there is his.</summary>
public sealed class SharedDeviceTests
{
    private const string Host = "Game/Players/Player 1/Character", Guest = "Game/Players/Player 2/Character";

    [Fact]
    public void TheCarpetTearsThePictureOfWhoeverIsOnIt()
    {
        using TestGame game = Party.OfTwo("broken-picture", new(0f, 0f, -6f), new(0f, 0f, 0f));
        game.Run(0.5);
        // Player 2 stands at the origin and player 1 six units away, so only the second camera may
        // show the effect. The step back to z = -6 then shows that it ends on leaving.
        Assert.Equal((false, true), (IsTorn(1), IsTorn(2)));
        game[Guest].Transform.Position = new Vector3(0f, 0f, -6f);
        game.Run(0.5);
        Assert.False(IsTorn(2));

        bool IsTorn(int player) => game.Get<GlitchEffect>($"Game/Players/Player {player}/Camera Rig/Pivot/View/Main Camera").Enabled;
    }

    /// <summary>The first one to come picks up what the machine wants, while the other stands there, too.</summary>
    [Fact]
    public void AMachineTakesFromEitherOfTwo()
    {
        using TestGame game = Party.OfTwo("inventory", new(0f, 0f, -14f), new(0f, 0f, -14f));
        useInventoryObject machine = FindAutomatic(game);
        Vector3 place = machine.Transform.Position - (machine.Transform.Forward * 1.1f);
        game[Host].Transform.Position = place with { Y = 0f };
        game.Run(0.4);
        // The guest comes after the host, yet the battery goes to the host. A machine that
        // remembered only the latest arrival would fail here.
        game[Guest].Transform.Position = (place + (machine.Transform.Right * 0.5f)) with { Y = 0f };
        game.Run(0.4);
        inventoryManager bag = game.Get<inventoryManager>(Host);
        Assert.Equal(1, bag.tryToPickUpObjectByName("Battery"));
        game.Run(0.5);
        Assert.True(machine.objectUsed || machine.inventoryObjectNeededList[0].amountOfObjectsUsed > 0, "it takes nothing");
    }

    [Fact]
    public void WhatAGuestHadBeforeHisEyesWhenHeLeftCanBeUsed()
    {
        using TestGame game = Party.OfTwo("examining", new(0f, 0f, -6f), new(0f, 0f, -0.4f));
        game.Tap(InputState.GamepadButton(1, 3));
        game.Run(1);
        electronicDevice box = game.Scene.Find<examineObjectSystem>()!.Get<electronicDevice>()!;
        Assert.True(box.usingDevice);
        // The guest vanishes in the middle of using the box, without a press to leave it. If the
        // box stayed in use, the host's press from the same place could not be told from the
        // guest's.
        game["Game/Players/Player 2"].Destroy();
        game.Run(0.5);
        Assert.False(box.usingDevice);
        game[Host].Transform.Position = new Vector3(0f, 0f, -0.4f);
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.True(box.usingDevice);
    }

    private static useInventoryObject FindAutomatic(TestGame game)
    {
        List<useInventoryObject> all = [];
        game.Scene.FindAll(all);
        return all.First(static one => one.useInventoryType == useInventoryObjectType.automatic);
    }
}
