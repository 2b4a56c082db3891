/*
 * Saves and loads a game in the middle of something that passes, such as a sleep, a chase or a
 * carried crate, and checks that its closing effect has taken place in the loaded game. A table
 * pairs the objects of each moment with an action that begins it. The opening event lights a lamp
 * and the closing event puts it out, so the lamp shows whether the end was told. One theory takes
 * the table through two rounds of saving and loading; the other tests look at a felled guard's
 * sight and at the two halves of a chase's ending.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What was momentary has ended in a loaded game, and so has what it began.</summary>
public sealed class SavedEndingsTests
{
    private const string Ground = """{ "template": "daylight" }, { "template": "grid-floor" }""";
    private const string Character = "Game/Players/Player 1/Character";
    private const string On = """["Lamp", "setActive", true]""", Off = """["Lamp", "setActive", false]""";

    /// <summary>Each begins what only its end would end.</summary>
    private static readonly Dictionary<string, (string Objects, Action<TestGame> Begin)> Moments = new()
    {
        ["a friend lies on the ground"] = (
            $$"""{ "template": "game" }, { "template": "person", "name": "Person", "position": [0, 0, 6], "ragdollActivator": { "eventOnEnterRagdoll": {{On}}, "eventOnExitRagdoll": {{Off}} } }""",
            static game => game["Person"].Get<ragdollActivator>()!.pushCharacter(Vector3.UnitZ)),
        ["a player lies on the ground"] = (
            OfPlayer($$""" "ragdollActivator": { "eventOnEnterRagdoll": {{On}}, "eventOnExitRagdoll": {{Off}} } """),
            static game => game.Get<ragdollActivator>(Character).pushCharacter(Vector3.UnitZ)),
        ["a player sleeps"] = (
            OfPlayer($$""" "health": { "useEventOnSedate": true, "sedateStartEvent": {{On}}, "sedateEndEvent": {{Off}} } """),
            static game => game.Get<health>(Character).fallAsleep(60f)),
        ["a crate is carried"] = (
            $$"""{ "template": "game" }, { "template": "crate", "name": "Crate", "position": [0, 0.5, 2], "grabObjectEventSystem": { "eventOnGrab": {{On}}, "useEventOnDrop": true, "eventOnDrop": {{Off}} } }""",
            static game => game.Get<grabObjectEventSystem>("Crate").callEventOnGrab()),
        ["a rail is held"] = (
            $$"""{ "template": "game" }, { "name": "Rail", "position": [0, 1, 9], "children": [{ "name": "Start" }, { "name": "End", "position": [0, 1, 0] }], "railMechanism": { "initialPositionTransform": "Start", "finalPosition": "End", "useEventOnUsingRail": true, "eventOnUsingRail": {{On}}, "useEventOnDropRail": true, "eventOnDropRail": {{Off}} } }""",
            static game => game.Get<railMechanism>("Rail").eventOnUsingRail.Raise()),
        ["somebody reads a sign"] = (
            $$"""{ "template": "game" }, { "name": "Sign", "position": [0, 1, 2], "BoxCollider": { "isTrigger": true }, "interactionObjectMessage": { "tagToDetect": ["Player"], "message": "Beware", "showMessageTime": 60, "callEventOnInteraction": true, "eventOnInteraction": {{On}}, "eventOnEndInteraction": {{Off}} } }""",
            static game =>
            {
                interactionObjectMessage sign = game.Scene.Find<interactionObjectMessage>()!;
                // The user is set by hand, as nobody walks into the trigger here, and before the
                // sign is activated, so that it has somebody to show its message to.
                sign.setCurrentUser(game[Character]);
                sign.activateDevice();
            }
        ),
    };

    /// <summary>
    /// The keys alone go to the theory, which looks up the rest. Their wording matters: an ending
    /// of "sleeps" or "lies on the ground" changes how the test saves or how long it waits.
    /// </summary>
    public static TheoryData<string> Names => [.. Moments.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void WhatItBeganEndsWithIt(string moment)
    {
        (string objects, Action<TestGame> begin) = Moments[moment];
        // The lamp starts dark, so that its light can be put down to the moment's opening event.
        using var game = TestGame.FromObjects($$"""{{Ground}}, {{objects}}, { "name": "Lamp", "active": false, "Light": {} }""");
        game.Run(0.5);
        begin(game);
        // Without this wait a moment that never began would pass, as the lamp would be dark at the
        // end anyway.
        game.RunUntil(() => game["Lamp"].IsActive);
        // The second round saves a game that was itself loaded, so an ending that got lost on the
        // way into the next save would show.
        for (int round = 0; round < 2; round++)
        {
            // Whoever saves by himself sleeps on.
            game.SaveAndLoad(atCheckpoint: moment.EndsWith("sleeps", StringComparison.Ordinal));

            // He still has to get up.
            game.Run(moment.EndsWith("lies on the ground", StringComparison.Ordinal) ? 6 : 1);
            Assert.False(game["Lamp"].IsActive);
        }
    }

    /// <summary>Guards, whose minds rest while they lie, see again.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AGuardWhoLayWhenTheGameWasSavedSeesWhoStandsBeforeHim(bool sleeps)
    {
        using var game = TestGame.FromObjects($$"""{{Ground}}, { "template": "game" }, { "template": "guard", "name": "Guard", "position": [0, 0, 6], "rotation": 180 }""");
        // Had he spotted the player before the save, the last wait would prove nothing, so the
        // player stays hidden until the game is loaded.
        game.Get<playerController>(Character).setVisibleToAIState(false);
        game.Run(0.5);
        if (sleeps)
        {
            // Four seconds outlast the one that passes before the save, so he is saved asleep.
            game["Guard"].Get<health>()!.fallAsleep(4f);
        }
        else
        {
            game["Guard"].Get<ragdollActivator>()!.pushCharacter(new Vector3(0f, 0f, 1f));
        }

        game.Run(1);
        game.SaveAndLoad();
        game.Get<playerController>(Character).setVisibleToAIState(true);
        game.RunUntil(() => game["Guard"].Get<findObjectivesSystem>()!.onSpotted);
    }

    /// <summary>Whoever is out of sight when he loads hears no siren, but nor has he escaped by saving.</summary>
    [Fact]
    public void TheSirenEndsWithTheChaseAndTheGateOfThoseWhoEscapeStaysShut()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}, { "template": "game" }, { "name": "Siren", "active": false, "Light": {} }, { "name": "Gate", "Light": {} },
            {
              "template": "guard", "name": "Guard", "position": [0, 0, 14],
              "findObjectivesSystem": {
                "useEventOnSpotted": true, "eventOnSpotted": ["Siren", "setActive", true],
                "useEventOnNoEnemies": true, "eventOnNoEnemies": [["Siren", "setActive", false], ["Gate", "setActive", false]],
              },
            },
            """);
        game.Run(0.5);
        // The event is raised by hand, so the siren starts without the guard having to spot
        // anybody.
        game["Guard"].Get<findObjectivesSystem>()!.eventOnSpotted.Raise();
        Assert.True(game["Siren"].IsActive);
        game.SaveAndLoad();
        game.Run(1);
        // One event holds both calls: raised whole on loading, it would take the gate away too,
        // and left out, it would leave the siren on.
        Assert.Equal((false, true), (game["Siren"].IsActive, game["Gate"].IsActive));
    }

    /// <summary>
    /// The component is a bare name and value, since the braces around it are written here. The
    /// template knows the player as "Player", while the running game finds him under "Player 1".
    /// </summary>
    private static string OfPlayer(string component) =>
        $$"""{ "template": "game", "inside": { "Players/Player/Character": { {{component}} } } }""";
}
