/*
 * Drives switches, levers, a dispenser, a press and plain electronic devices with one player or
 * with bare colliders. Most tests that need the full scene share the field game and go through
 * UseAt, which places the player, waits, presses the key and waits again. The others build a small
 * scene from text, so that a device can be called directly or entered by simple bodies. Time
 * passes only through Run, Frames and the like, so each check depends on how long the test has let
 * the game go on before it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class SimpleDeviceTests : IDisposable
{
    private const string Player = "Game/Players/Player 1";

    /// <summary>
    /// xUnit makes a new instance for each test case, so each case starts with a freshly loaded
    /// scene and Dispose ends it. Tests that build a game of their own name it own or loaded, to
    /// keep the two apart.
    /// </summary>
    private readonly TestGame game = TestGame.Load("simple-devices");

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheLampLightsOnlyWithItsBulb()
    {
        // The lamp is pressed from the same place three times. Only the two stops at x = -5 lie
        // between the dark press and the lit one, so what they bring must make the difference. The
        // third press shows that the lamp can be put out again.
        UseAt(-2f, 0.2f);
        Assert.False(game["Lamp switch/Light"].IsActive);
        UseAt(-5f, -3.5f);
        UseAt(-5f, 0.2f);
        UseAt(-2f, 0.2f);
        Assert.True(game["Lamp switch/Light"].IsActive);
        UseAt(-2f, 0.2f);
        Assert.False(game["Lamp switch/Light"].IsActive);
    }

    [Fact]
    public void ASwitchTellsAnotherObjectByMessageWhoItIs()
    {
        using var own = TestGame.FromText("""
            { "objects": [
              { "name": "Switch", "simpleSwitch": { "useDesignerEvents": false, "objectToActive": "Lift", "activeFunctionName": "setCurrentUser", "sendThisButton": true } },
              { "name": "Lift", "electronicDevice": {} },
            ] }
            """);
        own.Frames(1);
        // The switch is activated directly, with no player near. With sendThisButton the message
        // carries the switch itself, so the lift's current player must be the very same object,
        // which Assert.Same checks by reference.
        own.Get<simpleSwitch>("Switch").activateDevice();
        Assert.Same(own["Switch"], own.Get<electronicDevice>("Lift").getCurrentPlayer());
    }

    /// <summary>No prompt stands there for a press that does nothing.</summary>
    [Fact]
    public void WhatIsSwitchedOffOffersNothingOrSaysSo()
    {
        using var own = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -1.3] } } },
            { "template": "lever", "name": "Lever", "inside": { "Use": { "simpleSwitch": { "buttonEnabled": false } } } },
            {
              "name": "Chart", "position": [8, 1, 0], "tag": "device", "layer": "Ignore Rays", "BoxCollider": { "isTrigger": true, "size": [2, 2, 2] },
              "electronicDevice": { "deviceCanBeUsed": false }, "deviceStringAction": { "deviceName": "Chart", "deviceAction": "Read", "showIcon": true },
            },
            """);
        own.Run(0.5);
        SceneObject prompt = own[$"{Player}/HUD/Use Prompt"];
        Assert.False(prompt.IsActive);
        // The player has not moved since the prompt was found hidden. It must therefore appear
        // because the lever is enabled under his hands, not because he walks in again.
        own.Get<simpleSwitch>("Lever/Use").setButtonEnabledState(true);
        own.Run(0.2);
        Assert.True(prompt.IsActive);
        own[$"{Player}/Character"].Transform.Position = new Vector3(8f, 0f, -0.8f);
        own.Run(0.5);
        own.Tap(KeyCode.E);
        own.Run(0.1);
        // The chart can't be used either, but it answers the press with words that begin with its
        // deviceName. The lever above stays silent by showing no prompt at all.
        Assert.Equal("Chart can't be used now", own.Get<usingDevicesSystem>($"{Player}/Character").interactionMessageText!.Value);
    }

    /// <summary>No lever moves by itself.</summary>
    [Theory]
    [InlineData(0f, true)]
    [InlineData(180f, false)]
    public void WhoPullsALeverLendsAHand(float turn, bool isSeen)
    {
        using TestGame own = TestGame.Load("shakes");
        SceneObject hero = own["Player/Character"];
        own.Run(0.3);
        // The hero stands 0.9 units from the lever on its -Z side. A turn of 0 leaves him facing
        // one way and 180 the other, and only the first case expects the hand to rise.
        hero.Transform.Position = own["Lever blast"].Transform.Position - (Vector3.UnitZ * 0.9f);
        hero.Transform.Rotation = Rotation.Euler(0f, turn, 0f);
        own.Run(0.3);
        Animator figure = hero.Get<Animator>()!;
        // The height is taken in the hero's own space, so that a shift of his whole body doesn't
        // count as a raised hand.
        float before = hero.Transform.ToLocalPoint(figure.Bone(HumanBone.RightHand)!.Position).Y;
        own.Tap(KeyCode.E);
        own.Run(0.5);
        // The comparison itself is compared with isSeen. With true the hand must be more than 0.2
        // higher half a second after the press, with false it must not be.
        Assert.Equal(isSeen, hero.Transform.ToLocalPoint(figure.Bone(HumanBone.RightHand)!.Position).Y > before + 0.2f);
        own.Run(2);
        // The last argument is a tolerance: two seconds later the hand must be within 0.05 of its
        // old height, in both cases.
        Assert.Equal(before, hero.Transform.ToLocalPoint(figure.Bone(HumanBone.RightHand)!.Position).Y, 0.05f);
    }

    /// <summary>The last press of a lamp that can't be put out, of a fire or of a tap is heard like any other.</summary>
    [Theory]
    [InlineData("[\"Lamp\", \"setActive\", true]")]
    [InlineData("[\"Switch\", \"setActive\", false]")]
    [InlineData("[\"Device\", \"setActive\", false]")]
    public void ASwitchThatVanishesInThePressIsHeard(string effect)
    {
        // With two dollar signs only the doubled braces are filled in, and single ones stay part
        // of the text. The effect thus becomes the one call that the press makes: it lights the
        // lamp, switches off the switch itself, or switches off its parent.
        using var own = TestGame.FromObjects($$"""
            { "name": "Device", "children": [{ "name": "Switch", "AudioSource": {}, "simpleSwitch": { "pressSound": "lever", "objectToCallFunctions": [{{effect}}] } }] },
            { "name": "Lamp", "active": false },
            """);
        own.Frames(1);
        own.Get<simpleSwitch>("Device/Switch").activateDevice();
        own.Frames(3);
        // Assert.Single fails on no voice and also on two, so the sound must outlive the switch
        // and must not be doubled. It is looked for three frames after the press.
        Assert.Equal("lever", Assert.Single(own.Scene.Audio.Voices).Clip.Name);
    }

    /// <summary>
    /// By itself a device is used from the moment that somebody walks in; only free interaction ends with the last who leaves.
    /// </summary>
    [Theory]
    [InlineData("{}", "used used used")]
    [InlineData("""{ "useFreeInteraction": true }""", "used used free")]
    [InlineData("""{ "useMoveCameraToDevice": true }""", "free free free")]
    public void WalkingInAndOutUsesADevice(string device, string states)
    {
        // The box of size 2 spans -1 to 1 on each axis. A at 0 and B at 0.5 are inside it, while 9
        // and 12 are well outside.
        using var own = TestGame.FromText($$"""
            { "objects": [
              { "name": "Device", "BoxCollider": { "isTrigger": true, "size": 2 }, "electronicDevice": {{device}} },
              { "name": "A", "tag": "Player", "position": [9, 0, 0], "SphereCollider": { "radius": 0.3 }, "Rigidbody": { "isKinematic": true } },
              { "name": "B", "tag": "Player", "position": [12, 0, 0], "SphereCollider": { "radius": 0.3 }, "Rigidbody": { "isKinematic": true } },
            ] }
            """);
        own.Frames(2);
        List<string> seen = [];
        // A walks in, B walks in and out again, then A leaves, and the state is noted after each
        // of the three. With free interaction this gives used, used, free: B's leaving ends
        // nothing while A is still there, and A's leaving does.
        foreach ((string who, float x) in new[] { ("A", 0f), ("B", 0.5f), ("A", 9f) })
        {
            own[who].Transform.Position = new Vector3(x, 0f, 0f);
            own.Frames(4);
            if (who == "B")
            {
                own[who].Transform.Position = new Vector3(12f, 0f, 0f);
                // B must be seen to leave before the state is noted. Otherwise the second word
                // would only tell that two are inside.
                own.Frames(4);
            }

            seen.Add(own.Get<electronicDevice>("Device").usingDevice ? "used" : "free");
        }

        Assert.Equal(states, string.Join(' ', seen));
    }

    [Fact]
    public void WhoeverOnlyPassesADeviceEndsNothing()
    {
        using var own = TestGame.FromText("""
            { "objects": [
              {
                "name": "Device", "BoxCollider": { "isTrigger": true, "size": 2 },
                "electronicDevice": { "useFreeInteraction": true, "useMoveCameraToDevice": true, "disableDeviceWhenStopUsing": true },
              },
              { "name": "A", "tag": "Player", "SphereCollider": { "radius": 0.3 }, "Rigidbody": { "isKinematic": true } },
            ] }
            """);
        electronicDevice device = own.Get<electronicDevice>("Device");
        int changes = 0;
        // Counts how often the device changes its use, because usingDevice alone would not show a
        // start and an end that cancel each other out.
        device.functionToUseDevice.Add(() => changes++);
        own.Frames(4);
        own["A"].Transform.Position = new Vector3(9f, 0f, 0f);
        own.Frames(4);
        Assert.Equal(0, changes);
        own["A"].Transform.Position = Vector3.Zero;
        own.Frames(4);
        // Here A is inside and the device is really put to use, which is the first change. His
        // leaving ends it, which is the second, hence 2 and false. The earlier walk out, with
        // nothing in use, left the count at 0.
        device.activateDevice();
        own["A"].Transform.Position = new Vector3(9f, 0f, 0f);
        own.Frames(4);
        Assert.Equal((2, false), (changes, device.usingDevice));
    }

    [Fact]
    public void TheDispenserGivesTwoThingsAndNoThird()
    {
        for (int round = 1; round <= 4; round++)
        {
            // Once to ask for a battery, once to take it.
            UseAt(2f, -0.2f);
            UseAt(2f, -0.2f);
            // Batteries may lie in more than one slot, so the amounts are added up. Over the four
            // rounds the sum must be 1, 2, 2, 2.
            int owned = game.Get<inventoryManager>($"{Player}/Character").inventoryList.Where(slot => slot.Name == "Battery")
                .Sum(slot => slot.amount);
            Assert.Equal(Math.Min(round, 2), owned);
        }

        Assert.Equal("0", game.Get<TextLabel>("Dispenser/Units").Value);

        // Nor after loading.
        var kept = new savedValues();
        ((ISavedProgress)game.Get<objectDistributorSystem>("Dispenser")).write(kept);
        // What the emptied dispenser wrote goes into a newly loaded one, which would otherwise
        // start with its full stock. The direct spawnObject call must then leave both the count
        // and the label at 0.
        using var loaded = TestGame.Load("simple-devices");
        objectDistributorSystem same = loaded.Get<objectDistributorSystem>("Dispenser");
        ((ISavedProgress)same).GoOn(kept);
        loaded.Run(0.1);
        same.spawnObject();
        Assert.Equal((0, "0"), (same.currentUnitsAmount, loaded.Get<TextLabel>("Dispenser/Units").Value));
    }

    [Fact]
    public void ThePistonGoesUpAndDownUntilItIsStopped()
    {
        Transform piston = game["Press/Piston"].Transform;
        UseAt(5f, -0.9f);
        // The loop watches the piston for 100 steps of 0.02, two seconds in all. highestAfter
        // stays 0 until the piston has been below 1, so the height from which it started can't
        // pass for a return. Once lowest is, say, 0.8, each greater height counts, and one above
        // 1.9 is needed.
        float lowest = 2f, highestAfter = 0f;
        for (int i = 0; i < 100; i++)
        {
            game.Run(0.02);
            lowest = MathF.Min(lowest, piston.Position.Y);
            highestAfter = lowest < 1f ? MathF.Max(highestAfter, piston.Position.Y) : 0f;
        }

        Assert.True(lowest < 1f && highestAfter > 1.9f, $"between {lowest} and {highestAfter}");
        UseAt(5f, -0.9f);
        // The piston gets a second to come to rest after the stopping press. Only then is its
        // height read, and it must be exactly the same 0.3 seconds later.
        game.Run(1);
        float rest = piston.Position.Y;
        game.Run(0.3);
        Assert.Equal(rest, piston.Position.Y);
    }

    /// <summary>Things don't work by themselves: whoever uses one turns to it and has a hand there for a moment.</summary>
    [Theory]
    [InlineData("Power/Use", 0.8f, -0.4f)]
    [InlineData("Lamp switch", 0.7f, -0.8f)]
    public void WhoeverUsesAThingReachesForIt(string device, float aside, float before)
    {
        Transform me = game[$"{Player}/Character"].Transform, thing = game[device].Transform;
        game.Run(0.1);
        // He is put down beside the thing without facing it. Measured from +Z, the first pair of
        // offsets puts it about 63 degrees to the side and the second about 41, so neither case
        // could meet the limit of 25 below without a turn.
        me.SetPose((thing.Position + new Vector3(aside, 0f, before)) with { Y = 0f }, Quaternion.Identity);
        game.Run(0.5);
        Transform hand = me.Object.Get<Animator>()!.Bone(HumanBone.RightHand)!;
        Vector3 middle = thing.Position with { Y = 1f };
        float far = Vector3.Distance(hand.Position, middle);
        game.Tap(KeyCode.E);
        game.Run(0.25);
        // A quarter of a second after the press the hand must be at least 0.2 nearer to the thing
        // than before it. The upper bound far - 0.2 says this for both devices, whatever the
        // distance was at first.
        Assert.InRange(Vector3.Distance(hand.Position, middle), 0f, far - 0.2f);
        Assert.InRange(Maths.Angle(me.Forward, (thing.Position - me.Position) with { Y = 0f }), 0f, 25f);
        game.Run(2);
        // After two more seconds the hand is no longer stretched out: seen from his body it is at
        // most 0.3 to the front or the back.
        Assert.InRange(me.ToLocalPoint(hand.Position).Z, -0.3f, 0.3f);
    }

    [Fact]
    public void InFirstPersonHeSeesTheHandThatReaches()
    {
        game.Tap(KeyCode.V);
        game.Run(0.5);
        firstPersonHands arms = game.Scene.Find<firstPersonHands>()!;
        // The wait after the press is cut to 0.2, so that the arms are looked at while they still
        // reach. After the 0.6 below they must be hidden again.
        UseAt(5f, -0.9f, 0.2);
        Vector3 hand = arms.animator!.Bone(HumanBone.RightHand)!.Position;
        Assert.True(arms.Object.GetInChildren<Renderer>()!.Enabled);
        Assert.True(overlayPoint.Of(hand, arms.Object.GetInParents<Camera>()!, Vector2.One).IsOnScreen);
        game.Run(0.6);
        Assert.False(arms.Object.GetInChildren<Renderer>()!.Enabled);
    }

    [Fact]
    public void ADispenserWithoutLimitCountsNothing()
    {
        // With the limit off the label must be empty after a spawn, rather than show a number that
        // means nothing.
        game.Get<objectDistributorSystem>("Dispenser").useSpawnLimit = false;
        game.Get<objectDistributorSystem>("Dispenser").spawnObject();
        game.Run(0.2);
        Assert.Equal("", game.Get<TextLabel>("Dispenser/Units").Value);
    }

    private void UseAt(float x, float z, double after = 0.5)
    {
        // The short Run lets the game settle before the player is moved. The half second after the
        // move gives the device time to be found, without which the press would reach nothing.
        // Callers that want to catch a brief movement pass a smaller last value.
        game.Run(0.1);
        game[$"{Player}/Character"].Transform.Position = new Vector3(x, 0f, z);
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(after);
    }
}
