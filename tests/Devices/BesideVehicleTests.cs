/*
 * Checks which deed the use prompt offers when a vehicle and another usable thing are both within
 * reach. Park builds a level from the given objects round a player at the start, and LookTo turns
 * his view and reads the prompt. What is offered depends on where he looks, on the current goal,
 * on a talk just ended and on whether he aims. The tests therefore ask LookTo again after each
 * change.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whoever parks beside a thing can use both, the vehicle and the thing.</summary>
public sealed class BesideVehicleTests
{
    private const string Player = "Game/Players/Player 1";

    /// <summary>The vehicle is nearer than each of them; what he looks at is what he got out for.</summary>
    [Theory]
    [InlineData("""{ "template": "signal-tower", "position": [0, 0, 2.6] }""", "Light")]
    [InlineData("""{ "template": "lever", "position": [0, 0, 1.7] }""", "Pull")]
    [InlineData("""{ "template": "push-button", "position": [0, 0, 1.7] }""", "Press")]
    [InlineData("""{ "template": "loot-chest", "position": [0, 0, 1.8] }""", "Open")]
    [InlineData("""{ "template": "save-station", "position": [0, 0, 2] }""", "Save or load")]
    [InlineData("""{ "template": "person", "name": "Tam", "position": [0, 0, 1.8], "rotation": 180, "children": [{ "template": "talk" }] }""", "Talk")]
    public void HeIsOfferedWhatHeLooksAt(string thing, string deed)
    {
        // Each vehicle stands as far aside as its width demands, to his right, and has its own
        // words for boarding.
        foreach ((string vehicle, float aside, string way) in ((string, float, string)[])
            [("flyer", 1.2f, "Get in"), ("car", 1.5f, "Get in"), ("motorbike", 1f, "Get on"), ("hovercraft", 1.6f, "Get in")])
        {
            using TestGame game = Park(thing, $$"""{ "template": "{{vehicle}}", "position": [{{aside}}, 0.1, -0.3] }""");
            // The tuple is built from left to right: he looks ahead at the thing first, then 90
            // degrees aside at the vehicle. The vehicle's name is on both sides only to show in a
            // failure which one it was.
            Assert.Equal((vehicle, deed, way), (vehicle, LookTo(game, 0f), LookTo(game, 90f)));
        }
    }

    /// <summary>He came for it, and parked right before it. Once it is done, he gets in again.</summary>
    [Theory]
    [InlineData(true, "Light")]
    [InlineData(false, "Get in")]
    public void WhatTheMissionLeadsToGoesBeforeTheVehicleInFrontOfIt(bool isGoal, string offered)
    {
        using TestGame game = Park(
            """{ "template": "signal-tower", "position": [0, 0, 3] }""",
            """{ "template": "goal", "position": [0, 0, 3], "mapObjectInformation": { "activateAtStart": false, "useCloseDistance": false } }""",
            """{ "template": "flyer", "position": [-0.7, 0.1, 1.6], "rotation": 90 }""");
        if (isGoal)
        {
            // The goal doesn't activate itself at the start, so this call alone makes the tower
            // what the mission leads to. In the other case the flyer in front of it wins.
            game.Get<mapObjectInformation>("Goal").createMapIconInfo();
        }

        Assert.Equal(offered, LookTo(game, 0f));
    }

    /// <summary>The key that ended the talk takes him into the car, and not into the same talk. Without the car he may ask again.</summary>
    [Fact]
    public void AfterATalkTheCarBesideThemIsOffered()
    {
        using TestGame game = Park(
            """
            {
              "template": "person", "name": "Tam", "position": [0, 0, 1.6], "rotation": 180,
              "children": [{ "template": "talk", "dialogContentSystem": { "completeDialogInfoList": [{ "dialogInfoList": ["Well?"] }] } }]
            }
            """,
            """{ "template": "car", "position": [1.8, 0.1, 1.6] }""");
        Assert.Equal("Talk", LookTo(game, 0f));
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.True(game.Get<dialogSystem>(Player).dialogActive);
        // The talk has a single line, so the second press ends it.
        game.Tap(KeyCode.E);
        game.Run(1.5);
        Assert.False(game.Get<dialogSystem>(Player).dialogActive);
        // He still looks the same way, at Tam and the car behind one another's reach, and now the
        // car comes first.
        Assert.Equal("Get in", LookTo(game, 0f));
        game["Car"].DestroyNow();
        // With the car gone the talk is offered again, so it had only been outranked and not used
        // up.
        Assert.Equal("Talk", LookTo(game, 0f));
    }

    /// <summary>He got out to fight, and the car is in his back.</summary>
    [Fact]
    public void WhoeverAimsIsNotOfferedWhatIsBehindHim()
    {
        using TestGame game = Park("""{ "template": "car", "position": [0, 0.1, -1.9], "rotation": 90 }""");
        // While he doesn't aim, even a car behind him is offered. This shows that it is within
        // reach, so the empty prompt below is due to his aiming.
        Assert.Equal("Get in", LookTo(game, 0f));
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>($"{Player}/Character");
        weapons.getIKWeaponSystem("Rifle")!.setWeaponEnabledState(true);
        weapons.selectWeaponByName("Rifle", true);
        // Choosing the rifle doesn't put it into his hands at once, and he has to carry it before
        // he can aim it.
        game.RunUntil(weapons.isPlayerCarringWeapon);
        // The button is pressed and not let go, so he is still aiming when the prompt is read.
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(1);
        Assert.Equal("", LookTo(game, 0f));
    }

    private static TestGame Park(params string[] things)
    {
        // The things follow the three templates that each of these levels needs. Each one must be
        // a complete object, as they are only joined with commas.
        TestGame game = TestGame.FromObjects(
            $$"""{ "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, {{string.Join(", ", things)}}""");
        game.Run(0.5);
        return game;
    }

    private static string LookTo(TestGame game, float yaw)
    {
        // The camera's rig is turned and not the character, since the prompt goes by the view. The
        // run after it gives the prompt time to change.
        game.Get<playerCamera>($"{Player}/Camera Rig").Transform.Rotation = Rotation.Euler(0f, yaw, 0f);
        game.Run(0.4);
        // A hidden prompt counts as an empty text, whatever its label still says.
        return game[$"{Player}/HUD/Use Prompt"].IsActive ? game.Get<Text>($"{Player}/HUD/Use Prompt/Row/Action").Value : "";
    }
}
