using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whoever saves comes back where he was, as he was, and can play on.</summary>
public sealed class SavedPlayerTests
{
    private const string Character = "Game/Players/Player 1/Character";

    private const string Air = """
        { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] } } },
        """;

    /// <summary>Without weight there is no floor: below a ceiling he has his feet at it, or his head, or lies in the air.</summary>
    [Theory]
    [InlineData(180f, 5.9f)]
    [InlineData(0f, 4.05f)]
    [InlineData(90f, 3f)]
    public void WhoeverFloatsComesBackWithHisOwnTurn(float turn, float height)
    {
        using var game = TestGame.LoadToSave("gravity-room");
        Transform body = game[Character].Transform;
        body.Position = new(0f, 1f, 0f);
        game.RunUntil(() => game.Get<gravitySystem>(Character).zeroGravityModeOn);
        game.Run(1);
        body.SetPose(new(0f, height, 0f), Rotation.Euler(turn, 0f, 0f));
        game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.SetPose(body.Position, body.Rotation);
        game.Get<Rigidbody>(Character).Velocity = Vector3.Zero;
        game.Frames(2);
        Vector3 place = Middle(game), up = game[Character].Transform.Up;
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            game.Run(1);
            Assert.True(game.Get<gravitySystem>(Character).zeroGravityModeOn);
            Assert.InRange(Vector3.Distance(place, Middle(game)), 0f, 0.4f);
            Assert.InRange(Vector3.Dot(up, game[Character].Transform.Up), 0.9f, 1.01f);
            Assert.False(game.Get<playerController>(Character).crouching);
        }
    }

    /// <summary>A zone took his weight, forbade a key and works once. He is far away from it when he saves.</summary>
    [Theory]
    [InlineData("\"setZeroGravityModeState\": true, \"zeroGravityModeState\": true")]
    [InlineData("\"setFreeFloatingModeState\": true, \"freeFloatingModeState\": true")]
    public void WhatAZoneDidToHimLasts(string change)
    {
        using var game = TestGame.FromObjects(Air + $$"""
            {
              "name": "Zone", "position": [0, 1, 0], "BoxCollider": { "isTrigger": true, "size": [3, 3, 3] },
              "changePlayerStateOnTriggerSystem": {
                {{change}}, "disableTriggerAfterEnter": true,
                "setPlayerInputActionState": true, "multiAxesInputName": "Movement", "axesInputName": "Jump",
              },
              "TriggerEvents": { "onlyTag": "Player", "entered": [[".", "changePlayerStateOnTriggerSystem.setCurrentPlayer"], [".", "changePlayerStateOnTriggerSystem.changePlayerState"]] },
            },
            """);
        game.Run(0.5);
        game[Character].Transform.Position = new(0f, 0f, 0f);
        game.Run(0.5);
        Assert.False(game["Zone"].IsActive);
        game[Character].Transform.Position = new(12f, 9f, 4f);
        game.Get<Rigidbody>(Character).Velocity = Vector3.Zero;
        game.Run(0.5);
        Vector3 place = Middle(game);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            game.Run(2);
            Assert.InRange(Vector3.Distance(place, Middle(game)), 0f, 1f);
            Assert.False(game["Zone"].IsActive);
            Assert.False(game.Get<playerInputManager>(Character).multiAxesList.Find(static group => group.axesName == "Movement")!.axes.Find(static key => key.Name == "Jump")!.actionEnabled);
        }
    }

    private static Vector3 Middle(TestGame game) => game[Character].Transform.ToWorldPoint(game.Get<CapsuleCollider>(Character).Centre);
}
