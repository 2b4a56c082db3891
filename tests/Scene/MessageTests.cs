/*
 * Checks how a call by name reaches the methods of components: by Send on one object, by Broadcast
 * through the tree below it, and by a SceneEvent with wired listeners. The constructor puts one
 * Hearer on a new object, and its methods append a word to Heard, so that list tells which
 * overload ran, how often and in what order. xUnit makes a new instance of the class for each test
 * and disposes it afterwards, so no test sees the notes of another.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class MessageTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly Hearer hearer;

    public MessageTests() => hearer = game.Scene.Create("hearer").Add<Hearer>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void OverloadsAreChosenByArgument()
    {
        SceneObject place = hearer.Object;
        place.Send("hear");
        place.Send("hear", place);
        place.Send("hear", place.Transform);
        place.Send("hear", 2.5f);
        // Hearer has no hear(int), so the whole number is converted for hear(float) and noted as
        // "2".
        place.Send("hear", 2);
        // The method plain takes nothing; the argument is dropped, and doesn't make the call a
        // miss.
        place.Send("plain", place);
        place.Send("optional");
        // Two required arguments can't be filled by a message, so this one adds nothing: eight
        // messages leave seven notes.
        place.Send("many");

        Assert.Equal(["nothing", "object", "transform", "2.5", "2", "plain", "7"], hearer.Heard);
    }

    [Fact]
    public void TheOverloadOfExactlyTheTypeComesFirst()
    {
        // A 2 would fit weigh(float) too, which is declared before weigh(int), so the exact type
        // has to win over the order of declaration. Transform has no overload of its own and falls
        // to weigh(Component).
        hearer.Object.Send("weigh", 2);
        hearer.Object.Send("weigh", 2f);
        hearer.Object.Send("weigh", hearer);
        hearer.Object.Send("weigh", hearer.Transform);
        Assert.Equal(["whole", "real", "hearer", "component"], hearer.Heard);
    }

    [Fact]
    public void AReceiverThatVanishesHidesNoOther()
    {
        // All three sit on one object, and each destroys itself while the message is still being
        // delivered. Whoever walks the live list of components would skip one.
        Hearer second = hearer.Object.Add<Hearer>(), third = hearer.Object.Add<Hearer>();
        hearer.Object.Send("vanish");
        Assert.Equal((1, 1, 1), (hearer.Heard.Count, second.Heard.Count, third.Heard.Count));
    }

    [Fact]
    public void WhatActsOnceIsLeftOutWhenALoadedGameTellsItAgain()
    {
        var happens = new SceneEvent();
        happens.Wire(hearer, "pay");
        happens.Wire(hearer, "plain");
        // Inside Replay, pay is left out because it is marked ActsOnce, whether an event or a
        // plain Send calls it. The same event raised outside runs both, in the order in which they
        // were wired.
        game.Scene.Replay(happens.Raise);
        game.Scene.Replay(() => hearer.Object.Send("pay"));
        Assert.Equal(["plain"], hearer.Heard);
        happens.Raise();
        Assert.Equal(["plain", "paid", "plain"], hearer.Heard);
    }

    [Fact]
    public void AMissIsSilentUnlessItMatters()
    {
        Assert.False(hearer.Object.Send("unknown"));
        game.ExpectError("nothing here answers \"unknown\"", () => hearer.Object.Send("unknown", logMiss: true));
    }

    [Fact]
    public void ABroadcastReachesAllBelowThoughTheyLeaveTheTree()
    {
        List<Hearer> below = [.. Enumerable.Range(0, 3).Select(i => game.Scene.Create($"{i}", hearer.Transform).Add<Hearer>())];
        // An inactive child has to hear the broadcast as well.
        below[1].Object.SetActive(false);
        hearer.Object.Broadcast("leave");

        Assert.All(below, one => Assert.Equal(["left"], one.Heard));
        Assert.Equal(0, hearer.Transform.ChildCount);
    }

    [Fact]
    public void NamesAreSpelledAsInLevels()
    {
        AudioSource speaker = hearer.Object.Add<AudioSource>();
        Assert.True(hearer.Object.Send("loops", true));
        Assert.True(speaker.Loops);
        Assert.True(hearer.Object.Send("setActive", false));
        Assert.False(hearer.Object.IsActive);
        // Without an argument setActive switches on, and the message gets through although the
        // object is inactive at that moment.
        Assert.True(hearer.Object.Broadcast("setActive"));
        Assert.True(hearer.Object.IsActive);
    }

    [Fact]
    public void WhatNeedsNoArgumentHearsEventsOfAnyKind()
    {
        var raised = new SceneEvent<string>();
        raised.Wire(hearer, nameof(Hearer.optional));
        // A text can't become the int that optional takes, so the method runs with its default, 7.
        raised.Raise("a text");
        Assert.Equal(["7"], hearer.Heard);
    }

    [Fact]
    public void TheDeadHearNothing()
    {
        hearer.Object.DestroyNow();
        Assert.False(hearer.Object.Send("plain"));
        hearer.Object.Broadcast("plain");
        Assert.Empty(hearer.Heard);
    }

    [Fact]
    public void ListenersMayChangeTheEventThatCallsThem()
    {
        var raised = new SceneEvent<float>();
        raised.Wire(hearer, nameof(Hearer.hear));
        // Wired while the event is being raised, plain isn't called in that same round; otherwise
        // Heard would hold "1" and "plain".
        raised.Add(value => raised.Wire(hearer, nameof(Hearer.plain)));
        raised.Raise(1f);
        Assert.Equal(["1"], hearer.Heard);

        game.Scene.DestroyNow(hearer.Object);
        // The target of the wired listeners is dead by now, so neither "2" nor "plain" is added.
        raised.Raise(2f);
        Assert.Equal(["1"], hearer.Heard);
    }

    private sealed class Hearer : Component
    {
        public List<string> Heard { get; } = [];

        public void hear() => Heard.Add("nothing");

        public void hear(SceneObject thing) => Heard.Add("object");

        public void hear(Transform place) => Heard.Add("transform");

        public void hear(float amount) => Heard.Add($"{amount}");

        public void plain() => Heard.Add("plain");

        [ActsOnce]
        public void pay() => Heard.Add("paid");

        public void optional(int number = 7) => Heard.Add($"{number}");

        public void many(int one, int two) => Heard.Add("many");

        public void weigh(float amount) => Heard.Add("real");

        public void weigh(int amount) => Heard.Add("whole");

        public void weigh(Component thing) => Heard.Add("component");

        public void weigh(Hearer thing) => Heard.Add("hearer");

        public void vanish()
        {
            Heard.Add("gone");
            Scene.DestroyNow(this);
        }

        public void leave()
        {
            Heard.Add("left");
            Transform.Parent = null;
        }
    }
}
