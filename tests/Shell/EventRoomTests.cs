/*
 * Tests when an `eventTriggerSystem` fires, how long it waits and what it hands on, and also a
 * room whose buttons switch a lamp. Levels are loaded by name or written as JSON in the test,
 * often with a `callCounter` that the trigger's records call. A test moves a body into or out of
 * the trigger, or sets it off by code, and then reads counters, lamps or the log. Contacts show
 * only once frames have run, so a move is followed by frames before its result is asserted.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class EventRoomTests
{
    [Fact]
    public void ASwitchTurnsTheLampOnOffAndOn()
    {
        using var game = TestGame.Load("switches");
        var seen = new List<bool>();
        // Both buttons work the same lamp: "Use" lights it, "By name" puts it out, and "Use"
        // lights it again.
        foreach (string button in new[] { "Use", "By name", "Use" })
        {
            game.Frames(1);
            game.Get<Button>($"Canvas/Buttons/{button}").Click();
            seen.Add(game.Get<Light>("lamp-post/Lamp").Enabled);
        }

        Assert.Equal([true, false, true], seen);
    }

    [Fact]
    public void ATriggerWorksThroughItsRecordsOnce()
    {
        using var game = TestGame.Load("trigger-events");
        eventTriggerSystem trigger = game.Get<eventTriggerSystem>("Gate");
        game.RunUntil(() => trigger.eventTriggered);
        Assert.Equal("Cart", trigger.getLastObjectDetected()?.Name);
        Assert.Equal((false, false), Lamps(game));
        // The checks stand shortly before and after each delay. At 0.9 seconds both lamps are
        // dark, at 1.1 A is lit, at 2.9 still A alone, and at 3.1 both. The second record thus
        // falls due about two seconds after the first.
        game.Run(0.9);
        Assert.Equal((false, false), Lamps(game));
        game.Run(0.2);
        Assert.Equal((true, false), Lamps(game));
        game.Run(1.8);
        Assert.Equal((true, false), Lamps(game));
        game.Run(0.2);
        Assert.Equal((true, true), Lamps(game));

        // Lamp A is put out by hand. If the records ran a second time within these 20 seconds, it
        // would be lit again.
        game.Get<Light>("Lamp A/Lamp").Enabled = false;
        game.Run(20);
        Assert.Equal((false, true), Lamps(game));
    }

    /// <summary>It can't wait while it is off; if it would have to, it may fire later.</summary>
    [Theory]
    [InlineData(0f, 1)]
    [InlineData(2f, 0)]
    public void ATriggerThatIsOffFiresAtOnceOrNotAtAll(float delay, int calls)
    {
        using var game = TestGame.FromText($$"""
            { "objects": [
                { "name": "Counter", "callCounter": {} },
                { "name": "Gate", "active": false, "eventTriggerSystem": { "eventList": [{ "objectToCall": "Counter", "functionNameList": ["count"], "secondsDelay": {{delay}} }] } },
            ] }
            """);
        eventTriggerSystem trigger = game.Get<eventTriggerSystem>("Gate");
        game.Frames(1);
        // The gate is inactive from the start. Without a delay the call arrives and the trigger
        // counts as used. With two seconds nothing arrives, though three pass, and
        // `eventTriggered` stays false, so it isn't used up.
        trigger.activateEvent();
        game.Run(3);
        Assert.Equal((calls, calls == 1), (game.Get<callCounter>("Counter").calls, trigger.eventTriggered));
    }

    /// <summary>
    /// In each case the thing, tagged "box", goes in once and out once. A tag list that holds "box"
    /// counts even though the single needed tag is "enemy". The last case names no event type and
    /// still expects two calls, as it may fire each time.
    /// </summary>
    [Theory]
    [InlineData("\"triggerEventType\": \"exit\", \"justCallOnTrigger\": true", 1)]
    [InlineData("\"triggerEventType\": \"both\", \"justCallOnTrigger\": true, \"callFunctionEveryTimeTriggered\": true", 2)]
    [InlineData("\"useTagToTrigger\": true, \"tagNeededToTrigger\": \"enemy\"", 0)]
    [InlineData("\"useTagToTrigger\": true, \"useTagList\": true, \"tagList\": [\"enemy\", \"box\"], \"tagNeededToTrigger\": \"enemy\"", 1)]
    [InlineData("\"justCallOnTrigger\": true, \"useLayerMask\": true, \"layerMask\": [3]", 0)]
    [InlineData("\"justCallOnTrigger\": true, \"triggeredByButton\": true", 0)]
    [InlineData("\"justCallOnTrigger\": true, \"useTagToTrigger\": true, \"tagNeededToTrigger\": \"box\", \"callFunctionEveryTimeTriggered\": true", 2)]
    public void OnlyTheRightContactsFireATrigger(string rules, int calls)
    {
        // All three lists call the same counter, so a call is counted whichever of them the
        // trigger runs.
        const string Count =
            "\"dontUseDelay\": true, \"eventList\": [{ \"objectToCall\": \"Counter\", \"functionNameList\": [\"count\"] }], "
            + "\"enterEventList\": [{ \"objectToCall\": \"Counter\", \"functionNameList\": [\"count\"] }], "
            + "\"exitEventList\": [{ \"objectToCall\": \"Counter\", \"functionNameList\": [\"count\"] }]";
        using var game = TestGame.FromText($$"""
            { "objects": [
                { "name": "Counter", "callCounter": {} },
                { "name": "Gate", "BoxCollider": { "isTrigger": true }, "eventTriggerSystem": { {{rules}}, {{Count}} } },
                { "name": "Thing", "tag": "box", "position": [5, 0, 0], "BoxCollider": {}, "Rigidbody": { "isKinematic": true } },
            ] }
            """);
        Transform thing = game["Thing"].Transform;
        // The thing first spends two frames outside, at 5, so that its contact begins with the
        // move and not with the level.
        game.Frames(2);
        thing.Position = System.Numerics.Vector3.Zero;
        game.Frames(3);
        thing.Position = new System.Numerics.Vector3(5f, 0f, 0f);
        game.Frames(3);

        Assert.Equal(calls, game.Get<callCounter>("Counter").calls);
    }

    [Theory]
    [InlineData("box", 1)]
    [InlineData("enemy", 0)]
    public void ATriggerThatCodeMakesIsSetUpInOneLine(string tag, int calls)
    {
        using var game = TestGame.FromText("""
            { "objects": [
                { "name": "Counter", "callCounter": {} },
                { "name": "Gate", "BoxCollider": { "isTrigger": true }, "eventTriggerSystem": {} },
                { "name": "Thing", "tag": "box", "position": [5, 0, 0], "BoxCollider": {}, "Rigidbody": { "isKinematic": true } },
            ] }
            """);
        // The gate has no records of its own in the level; function, receiver and tag all come
        // from this call, which must be made before the thing moves in.
        game.Get<eventTriggerSystem>("Gate").setSimpleFunctionByTag("count", game["Counter"], tag);
        game.Frames(2);
        game["Thing"].Transform.Position = System.Numerics.Vector3.Zero;
        game.Run(0.5);
        Assert.Equal(calls, game.Get<callCounter>("Counter").calls);
    }

    /// <summary>Whoever leaves meanwhile and has no say here doesn't exchange what is still to come.</summary>
    [Fact]
    public void ASequenceGoesOnAsItBegan()
    {
        using var game = TestGame.FromText("""
            { "objects": [
                { "name": "Counter", "callCounter": {} },
                { "name": "Gate", "BoxCollider": { "isTrigger": true }, "eventTriggerSystem": {
                    "triggerEventType": "both", "useTagToTrigger": true, "tagNeededToTrigger": "box", "callFunctionEveryTimeTriggered": true,
                    "enterEventList": [{ "objectToCall": "Counter", "functionNameList": ["count"], "secondsDelay": 5 }] } },
                { "name": "Thing", "tag": "box", "BoxCollider": {}, "Rigidbody": { "isKinematic": true } },
                { "name": "Stranger", "BoxCollider": {}, "Rigidbody": { "isKinematic": true } },
            ] }
            """);
        // Thing and Stranger both stand in the gate from the start. Thing's entry begins a
        // sequence with a delay of five seconds, which is still waiting when Stranger leaves.
        game.Run(0.5);
        game["Stranger"].Transform.Position = new System.Numerics.Vector3(5f, 0f, 0f);
        game.Run(0.5);
        // This runs at once what is still waiting. Had Stranger's exit put the exit list in its
        // place, which has no records here, the counter would stay at 0.
        game.Get<eventTriggerSystem>("Gate").finishSequence();
        Assert.Equal(1, game.Get<callCounter>("Counter").calls);
    }

    [Theory]
    [InlineData("\"objectToCall\": \"Taker\", \"sendObjectDetectedFunction\": \"take\"")]
    [InlineData("\"sendObjectDetectedByEvent\": true, \"eventToSendObjectDetected\": [\"Taker\", \"take\"], \"useEventFunction\": true")]
    public void ATriggerHandsOverWhatSetItOff(string how)
    {
        using var game = TestGame.FromText($$"""
            { "objects": [
                { "name": "Taker", "sampleValues": {} },
                { "name": "Gate", "BoxCollider": { "isTrigger": true }, "eventTriggerSystem": {
                    "justCallOnTrigger": true, "dontUseDelay": true, "eventList": [{ "sendObjectDetected": true, {{how}} }] } },
                { "name": "Thing", "BoxCollider": {}, "Rigidbody": { "isKinematic": true } },
            ] }
            """);
        // Gate and thing share the origin from the start, so the contact needs no move. `Same`
        // asks for that very object, not for an equal one.
        game.Frames(2);
        Assert.Same(game["Thing"], game.Get<sampleValues>("Taker").taken);
    }

    private static (bool A, bool B) Lamps(TestGame game) =>
        (game.Get<Light>("Lamp A/Lamp").Enabled, game.Get<Light>("Lamp B/Lamp").Enabled);

    /// <summary>He leaves when he goes, and not when he is knocked over or hides there.</summary>
    [Theory]
    [InlineData("knocked over")]
    [InlineData("hidden")]
    public void WhoCantBeTouchedIsStillInsideATrigger(string why)
    {
        using var game = TestGame.Load("on-foot");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        callCounter entered = game.Scene.Create("Entered").Add<callCounter>(), left = game.Scene.Create("Left").Add<callCounter>();
        // The zone reaches 2.5 to each side of its middle, so the move by 8 at the end surely
        // leaves it.
        SceneObject zone = game.Scene.Create("Zone", player.Transform.Position + Vector3.UnitY);
        zone.Add<BoxCollider>(static box => (box.IsTrigger, box.Size) = (true, new Vector3(5f, 3f, 5f)));
        zone.Add<eventTriggerSystem>(trigger =>
        {
            (trigger.triggerEventType, trigger.callFunctionEveryTimeTriggered,
                trigger.dontUseDelay) = (eventTriggerSystem.triggerType.both, true, true);
            (trigger.useObjectToTrigger, trigger.objectNeededToTrigger) = (true, player.Object);
            trigger.enterEventList.Add(tell(entered));
            trigger.exitEventList.Add(tell(left));
        });
        game.Run(0.3);
        // Entry is counted once for each contact, and a player may have several colliders. The
        // number is therefore noted here rather than fixed, and the exit has to match it later.
        int colliders = entered.calls;
        Assert.True(colliders > 0 && left.calls == 0);
        if (why == "hidden")
        {
            // The zone's own trigger serves as the one who makes the claim, and the same one has
            // to give it back.
            player.occupy(zone.Get<eventTriggerSystem>()!, claims.hidden | claims.touch);
            game.Run(1);
            player.release(zone.Get<eventTriggerSystem>()!);
        }
        else
        {
            player.Get<ragdollActivator>()!.pushCharacter(new Vector3(0f, 0f, 0.1f));
            // He must be on his feet again before the counts are compared, so that both falling
            // and getting up lie within the test.
            game.RunUntil(() => player.canMove, 15);
        }

        game.Run(0.5);
        // Neither a second entry nor an exit may have been counted, although his colliders could
        // not be touched for a while.
        Assert.Equal((colliders, 0), (entered.calls, left.calls));
        player.Transform.Position += new Vector3(8f, 0f, 0f);
        game.Run(0.3);
        Assert.Equal((colliders, colliders), (entered.calls, left.calls));

        static eventTriggerSystem.eventInfo tell(callCounter counter) =>
            new() { objectToCall = counter.Object, functionNameList = ["count"] };
    }

    /// <summary>
    /// Two triggers that set each other off would end the game, and nobody would know why. All other events go on.
    /// </summary>
    [Fact]
    public void ARingOfEventsIsBrokenAndNamed()
    {
        using var game = TestGame.FromText("""
            { "objects": [
              { "name": "Left", "eventTriggerSystem": { "dontUseDelay": true, "callFunctionEveryTimeTriggered": true,
                "eventList": [{ "objectToCall": "Right", "functionNameList": ["activateEvent"] }, { "objectToCall": "Right", "functionNameList": ["activateEvent"] }] } },
              { "name": "Right", "eventTriggerSystem": { "dontUseDelay": true, "callFunctionEveryTimeTriggered": true,
                "eventList": [{ "useEventFunction": true, "eventFunction": ["Left", "activateEvent"] }] } },
              { "name": "Lamp" } ] }
            """);
        // Left calls Right, and Right calls Left again, which closes the ring. The message names
        // the whole way, so that both triggers can be found from it.
        game.ExpectError("Left: activateEvent → Right: activateEvent → Left: activateEvent", () => game["Left"].Send("activateEvent"));
        game.Run(0.2);
        // Breaking the ring must not stop later events: the lamp still gets its own and goes off.
        game["Lamp"].Send("setActive", false);
        Assert.False(game["Lamp"].IsActive);
    }
}
