/*
 * Checks who hears the mouse when several things lie under the middle of the screen: colliders, a
 * canvas in the world or a canvas on the screen. The scene is written out below with its covers
 * switched off. A test switches on what it needs, lets frames run, and reads the lines gathered by
 * the pointerLog on Panel or asks the interface what is in front. One test loads the level labels
 * instead and watches a label and a lamp.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Pointers on things in the world.</summary>
public sealed class WorldPointerTests : IDisposable
{
    /// <summary>
    /// Key has the collider but no listener; its parent Panel listens. Key lies at z 4.8 (5 - 0.2),
    /// behind Air at 3, Wall at 2 and Board at 1. Air is a trigger and must not stop the pointer.
    /// </summary>
    private readonly TestGame game = TestGame.FromText("""
        {
          "objects": [
            { "name": "Camera", "Camera": {} },
            { "name": "Panel", "position": [0, 0, 5], "pointerLog": {}, "children": [
              { "name": "Key", "position": [0, 0, -0.2], "BoxCollider": {} },
            ] },
            { "name": "Air", "position": [0, 0, 3], "BoxCollider": { "isTrigger": true } },
            { "name": "Wall", "active": false, "position": [0, 0, 2], "BoxCollider": { "size": [9, 9, 0.1] } },
            { "name": "Canvas", "Canvas": {}, "children": [{ "name": "Lid", "active": false, "Element": { "anchor": "stretch" }, "Image": {} }] },
            {
              "name": "Board", "active": false, "position": [0, 0, 1], "scale": 0.01, "Canvas": { "mode": "world", "referenceSize": [200, 200] },
              "children": [{ "name": "Glass", "Element": { "anchor": "stretch" }, "Image": {} }],
            },
          ],
        }
        """);

    private InputState Input => game.Scene.Input;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Without a cover the events climb from Key to Panel. Wall and Lid both keep even the enter
    /// from it, but only Lid counts as interface, hence the second check.
    /// </summary>
    [Theory]
    [InlineData(null, "enter 11 down 11 up 11 click 11")]
    [InlineData("Wall", "")]
    [InlineData("Canvas/Lid", "")]
    public void TheNearestThingThatListensHearsThemUnlessSomethingCoversIt(string? cover, string heard)
    {
        if (cover != null)
        {
            game[cover].SetActive(true);
        }

        Click();
        Assert.Equal(heard, string.Join(' ', game.Get<pointerLog>("Panel").lines));
        Assert.Equal(cover == "Canvas/Lid", game.Scene.Interface.IsPointerOver());
    }

    [Fact]
    public void WhoLookedAroundWithTheMouseTouchesNothing()
    {
        Input.MoveMouse(game.Scene.Screen.Size * 0.5f);
        game.Frames(1);
        // Locked only after a frame in which Panel was entered, so that the log shows the exit and
        // then nothing of the click.
        Input.Cursor.Lock = CursorLock.Locked;
        Click();
        Assert.Equal(["enter 11", "exit 11"], game.Get<pointerLog>("Panel").lines);
    }

    [Fact]
    public void TheRoomShowsWhatButtonsInTheWorldDo()
    {
        using var room = TestGame.Load("labels");
        InputState input = room.Scene.Input;
        Vector3 left = room.Get<Camera>("Camera").ToScreen(room["Left"].Transform.Position);
        var lamp = room.Get<Light>("Left/Lamp");
        input.MoveMouse(new Vector2(left.X, left.Y));
        room.Frames(1);
        Assert.True(room.Get<TextLabel>("Left/Name").Enabled);
        input.Press(KeyCode.Mouse0);
        room.Frames(1);
        Assert.True(lamp.Enabled);
        // The lamp is lit only while the button is held, so press and release each get a frame.
        input.Release(KeyCode.Mouse0);
        room.Frames(1);
        Assert.False(lamp.Enabled);
    }

    [Fact]
    public void WhatLiesOnTheScreenCoversWhatStandsInTheWorld()
    {
        game["Board"].SetActive(true);
        game.Frames(1);
        Assert.Equal("Glass", game.Scene.Interface.FrontMost(game.Scene.Screen.Size / 2f)?.Name);
        // Board stays active, so Lid has to win over Glass, not merely replace it.
        game["Canvas/Lid"].SetActive(true);
        game.Frames(1);
        Assert.Equal("Lid", game.Scene.Interface.FrontMost(game.Scene.Screen.Size / 2f)?.Name);
    }

    /// <summary>
    /// Press and release fall in different frames, so each is noticed. The move needs no frame of
    /// its own: enter and down both come in the first.
    /// </summary>
    private void Click()
    {
        Input.MoveMouse(game.Scene.Screen.Size * 0.5f);
        Input.Press(KeyCode.Mouse0);
        game.Frames(1);
        Input.Release(KeyCode.Mouse0);
        game.Frames(1);
    }
}
