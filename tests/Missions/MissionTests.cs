/*
 * Checks how missions begin, go on, fail, end and are kept in saved games, and what the screen,
 * the marks and the log show of them. Most tests share the room loaded by the field initializer:
 * "Three gates" has steps A, B and C, which must come in order and against a clock, "Two levers"
 * has Left and Right in any order. Steps are reported by moving the player through the gates or
 * directly by name. After a change a test usually lets some time run, since panels, marks and
 * clock follow in the game's updates; tests of stories or of two players load levels of their own.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The room "missions": three gates in order against the clock, and two levers in any order.</summary>
public sealed class MissionTests : IDisposable
{
    private const string Hud = "Game/Players/Player 1/HUD";
    private const string Character = "Game/Players/Player 1/Character";

    private readonly TestGame game = TestGame.Load("missions");

    public MissionTests() => game.Run(0.3);

    private objectiveEventSystem Gates => game.Get<objectiveEventSystem>("Three gates");

    private objectiveEventSystem Levers => game.Get<objectiveEventSystem>("Two levers");

    public void Dispose() => game.Dispose();

    /// <summary>What runs beside it, such as Ada's letters, comes second.</summary>
    [Fact]
    public void TheListOpensAtTheMissionThatTheScreenNames()
    {
        using TestGame road = TestGame.Load("long-road");
        road.Run(1);
        road.Tap(KeyCode.O);
        road.Frames(3);
        // Compares the two names with each other and not with a fixed text, so the test holds
        // whichever mission the level puts first.
        Assert.Equal(
            road.Get<Text>($"{Hud}/Story/Mission/Name").Value, road.Get<Text>($"{Hud}/Mission Log/Panel/Chosen/View/Words/Name").Value);
    }

    [Fact]
    public void WhoeverPassesTheGatesInOrderIsToldWhatComesNextAndHasDoneIt()
    {
        // Walking here is what begins the mission; the test doesn't start it itself. The 0.4
        // seconds that GoTo takes have already turned a full minute into 00:59.
        GoTo(-3f, -3f);
        Assert.Equal("Three gates", Words("Story/Mission/Name"));
        Assert.Equal(3, Marks());
        Assert.Equal("00:59", Words("Story/Timer"));

        GoTo(-10f, 12f);
        Assert.Equal("Now B.", Words("Story/Mission/Words"));
        // Gate A adds time: about 59 seconds would be left without it, and 5 more make 01:04.
        Assert.Equal("01:04", Words("Story/Timer"));
        Assert.Equal(2, Marks());
        GoTo(0f, 13f);
        GoTo(10f, 12f);
        Assert.True(Gates.objectiveComplete);
        Assert.True(game["Lamp of victory"].IsActive);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "solved");
        Assert.False(game[$"{Hud}/Story/Timer"].IsActive);
        Assert.Equal("Done", Words("Story/Mission/Words"));
        // The word "Done" stays for a moment. Five seconds are enough for the panel to go.
        game.Run(5);
        Assert.False(game[$"{Hud}/Story/Mission"].IsActive);
        Assert.Equal(0, Marks());
    }

    /// <summary>Then no empty panel hangs in the player's display.</summary>
    [Fact]
    public void ALevelCanWriteTheTaskOnABoardOfItsOwn()
    {
        SceneObject board = game.Scene.Create("Board");
        board.Add<Canvas>();
        (Gates.currentObjectiveNameText, Gates.currentObjectiveDescriptionText) = (Write("Name"), Write("Words"));
        Gates.startObjective();
        game.Run(0.5);
        Assert.Equal("Three gates", Gates.currentObjectiveNameText!.Value);
        Assert.Equal("Walk through A, B and C.", Gates.currentObjectiveDescriptionText!.Value);
        Assert.False(game[$"{Hud}/Story/Mission"].IsActive);

        // Makes a line of text below the board. The mission is given these texts before it starts,
        // and then writes there and leaves the panel of the display closed.
        Text Write(string name)
        {
            SceneObject line = game.Scene.Create(name, board.Transform);
            line.Add<Element>();
            return line.Add<Text>();
        }
    }

    /// <summary>Each step's words tell what comes next; who has done that already reads on.</summary>
    [Fact]
    public void WhoDoesTheSecondStepFirstIsNotSentBackToIt()
    {
        List<objectiveEventSystem.objectiveInfo> steps = Levers.objectiveInfoList;
        // A third step keeps the mission open after both levers; otherwise its end would replace
        // the words under test.
        steps.Add(new objectiveEventSystem.objectiveInfo { Name = "Last" });
        (steps[0].setObjectiveDescriptionOnScreen, steps[0].objectiveDescription) = (true, "Now the right one.");
        (steps[1].setObjectiveDescriptionOnScreen, steps[1].objectiveDescription) = (true, "One is left.");
        Levers.startObjective();
        game.Run(0.1);
        // Right is done first, then Left, whose own words would send the player to the right lever
        // again. Expected are the words of the step that lies furthest on, "One is left."
        Levers.addSubObjectiveComplete("Right");
        Levers.addSubObjectiveComplete("Left");
        game.Run(0.1);
        Assert.Equal("One is left.", Words("Story/Mission/Words"));
    }

    [Theory]
    [InlineData("another order")]
    [InlineData("too late")]
    public void AFailureIsHeardAndSeenOnceAndAnotherTryBeginsFromTheStart(string reason)
    {
        int failures = 0;
        Gates.eventWhenObjectiveNotComplete.Add(() => failures++);
        Gates.startObjective();
        game.Run(0.1);
        // Gate A is passed in both cases, so the new try has progress and added time to forget.
        GoTo(-10f, 12f);
        if (reason == "too late")
        {
            // More than the minute and the 5 seconds that gate A has added, so the clock has
            // surely run out.
            game.Run(66);
        }
        else
        {
            // Goes from A straight to C. Leaving out B breaks the order and fails the mission at
            // once.
            GoTo(10f, 12f);
        }

        // One failure, although time went on after it: the event may not come again while the
        // mission lies there, neither running nor complete.
        Assert.Equal((1, false, false), (failures, Gates.objectiveInProcess, Gates.objectiveComplete));
        Assert.True(game["Lamp of defeat"].IsActive);
        Assert.Equal(0, Marks());

        Gates.startObjective();
        // The new try has to accept A as its first step again; had it remembered the old one, the
        // order would be broken here.
        GoTo(-10f, 12f);
        GoTo(0f, 13f);
        GoTo(10f, 12f);
        Assert.True(Gates.objectiveComplete);
    }

    /// <summary>An exercise may go on and on.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatItsOwnEndBeginsAnewIsShownAgain(bool isDone)
    {
        Gates.useExtraListMapObjectInformation = true;
        Gates.extraListMapObjectInformation.Add(game.Get<mapObjectInformation>("Left lever/Left lever"));
        (isDone ? Gates.eventWhenObjectiveComplete : Gates.eventWhenObjectiveNotComplete).Add(Gates.startObjective);
        // The mission's own end event now calls its start, so the new run begins while the old one
        // is still ending. Whatever the ending clears away must be cleared before the event, or it
        // would wipe out the marks, words and clock of the new run.
        Gates.startObjective();
        // A, B, C completes the mission; A, C fails it by leaving out B. Both ends must lead to
        // the same fresh start.
        foreach (string step in isDone ? new[] { "A", "B", "C" } : ["A", "C"])
        {
            Gates.addSubObjectiveComplete(step);
        }

        game.Run(0.2);
        // Four marks: the three gates and the lever from the extra list.
        Assert.Equal((true, 0, 4), (Gates.objectiveInProcess, Gates.currentSubObjectiveIndex, Marks()));
        Assert.Equal("Walk through A, B and C.", Words("Story/Mission/Words"));
        Assert.Equal("00:59", Words("Story/Timer"));
    }

    [Theory]
    [InlineData("B", "C")]
    [InlineData("A", "B", "C")]
    public void AStepThatIsNotEnabledIsNeitherMissedNorTakenForAnother(params string[] reported)
    {
        // Step A is switched off. In the first case it isn't reported, and B must not count as out
        // of order; in the second it is reported, and must neither fail the mission nor be taken
        // for B.
        Gates.objectiveInfoList[0].objectiveEnabled = false;
        Gates.startObjective();
        foreach (string step in reported)
        {
            Assert.True(Gates.objectiveInProcess, $"before {step}");
            Gates.addSubObjectiveComplete(step);
        }

        Assert.True(Gates.objectiveComplete);
    }

    /// <summary>A mission may hang on something that breaks, or that its level switches off for a while.</summary>
    [Fact]
    public void AMissionThatIsGoneLeavesNothingOnTheScreen()
    {
        Gates.startObjective();
        game.Run(0.2);
        // Switching the object off doesn't end the mission: the timer, the words and the three
        // marks come back when it is switched on again, without another start.
        game["Three gates"].SetActive(false);
        game.Run(0.2);
        Assert.False(game[$"{Hud}/Story/Timer"].IsActive);
        Assert.False(game[$"{Hud}/Story/Mission"].IsActive);
        Assert.Equal(0, Marks());
        game["Three gates"].SetActive(true);
        game.Run(0.2);
        Assert.Equal("00:59", Words("Story/Timer"));
        Assert.Equal("Three gates", Words("Story/Mission/Name"));
        Assert.Equal(3, Marks());

        game["Three gates"].Destroy();
        game.Run(0.2);
        Assert.False(game[$"{Hud}/Story/Timer"].IsActive);
        Assert.False(game[$"{Hud}/Story/Mission"].IsActive);
        Assert.Equal(0, Marks());
        // The log keeps its entry for the destroyed mission, but the entry's sign that it is going
        // on must be out.
        Assert.False(game.Get<objectiveLogSystem>(Hud).objectiveSlotInfoList[0].currentObjectiveIcon!.IsActive);
    }

    [Fact]
    public void ACompletedMissionCanBeRunAgainAndIsNotFailedByTheNextOne()
    {
        int failures = 0;
        Gates.eventWhenObjectiveNotComplete.Add(() => failures++);
        // The second round shows that a completed mission starts from its first step again, as A
        // would otherwise be out of order.
        for (int round = 0; round < 2; round++)
        {
            Gates.startObjective();
            Gates.addSubObjectiveComplete("A");
            Gates.addSubObjectiveComplete("B");
            Assert.True(Gates.objectiveInProcess);
            Gates.addSubObjectiveComplete("C");
            Assert.False(Gates.objectiveInProcess);
        }

        // Starting one mission fails another that is still in process. Gates is complete by now,
        // so nothing may be counted.
        Levers.startObjective();
        Assert.Equal(0, failures);

        // What it opened is open in a saved game, too.
        savedValues kept = new();
        ((ISavedProgress)Gates).write(kept);
        Assert.True(kept.isTrue("step A"));
        Gates.startObjective();
        // The counterpart to the check above: this time Gates is in process when Levers starts,
        // and so it fails, once.
        Levers.startObjective();
        Assert.Equal((1, false), (failures, Gates.objectiveInProcess));
    }

    /// <summary>Else such a mission never ends, and nobody knows why.</summary>
    [Fact]
    public void AMisspeltStepIsNamed()
    {
        Gates.startObjective();
        // Step names are told apart by upper and lower case, so "a" isn't A. The error names the
        // step, and the mission goes on as though nothing had been reported.
        game.ExpectError("no step `a`", () => Gates.addSubObjectiveComplete("a"));
        Assert.True(Gates.objectiveInProcess);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TextsWaitWhileSomebodyIsAfterThePlayerUnlessTheyCant(bool isUrgent)
    {
        using var fight = TestGame.Load("guard");
        fight.Frames(2);
        fight[Character].Transform.Position = new(0f, 0f, 4f);
        // The mission may start only after the guard has noticed the player, else its panel would
        // open before there is any fight to wait for.
        fight.RunUntil(() => fight.Get<findObjectivesSystem>("Guard").onSpotted);
        fight.Scene.Create("Mission").Add<objectiveEventSystem>(static mission =>
        {
            mission.showObjectiveName = mission.hideObjectivePanelsAfterXTime = true;
            mission.timeToHideObjectivePanel = 3f;
        }).startObjective();
        if (isUrgent)
        {
            // Set after the start, so a mission whose text is already waiting must notice the
            // change by itself.
            fight.Scene.Find<objectiveEventSystem>()!.showTextsInFight = true;
            fight.Run(0.1);
            Assert.True(fight[$"{Hud}/Story/Mission"].IsActive);
            return;
        }

        // Longer than the 3 seconds that a panel stays open. If the waiting used up that time,
        // nothing would be left to show when the fight is over.
        fight.Run(4);
        Assert.False(fight[$"{Hud}/Story/Mission"].IsActive);

        fight["Guard"].Destroy();
        fight.Run(1);
        // One second after the guard is gone the panel is open; three more take it past its own
        // time, counted from its appearance.
        Assert.True(fight[$"{Hud}/Story/Mission"].IsActive);
        fight.Run(3);
        Assert.False(fight[$"{Hud}/Story/Mission"].IsActive);
    }

    /// <summary>The mission of an adventure, saved after its first step.</summary>
    [Fact]
    public void ALoadedGameGoesOnWithTheMissionWhereItStood()
    {
        using var adventure = TestGame.Load("stolen-light");
        adventure.Run(0.5);
        Assert.Equal(["Stolen lamp"], Marked(adventure));
        Mission(adventure).addSubObjectiveComplete("Lamp");
        adventure.Get<saveGameSystem>("Game/Players/Player 1").saveGameCheckpoint(null, 1, 5, overwriteThisCheckpoint: true);
        // Done after the checkpoint was saved, so the reload must undo it: the battery is the next
        // goal again, while the lamp stays done.
        Mission(adventure).addSubObjectiveComplete("Battery");
        adventure.Get<saveGameSystem>("Game/Players/Player 1").reloadLastCheckpoint();
        adventure.Run(0.5);

        Assert.Equal(["Stolen battery"], Marked(adventure));
        Assert.Equal("Find the battery in the ravine.", adventure.Get<Text>($"{Hud}/Story/Mission/Words").Value);
        // The mission was in the log before the reload, too, and must not be entered a second
        // time.
        Assert.Single(adventure.Get<objectiveLogSystem>(Hud).objectiveSlotInfoList);

        // The lamp lies there again, and is taken again.
        Mission(adventure).addSubObjectiveComplete("Lamp");
        // A step that was already done when the game was saved doesn't count again. The index
        // stays at 1, and the battery is still what comes next.
        Assert.Equal(1, Mission(adventure).currentSubObjectiveIndex);
        Mission(adventure).addSubObjectiveComplete("Battery");
        Mission(adventure).addSubObjectiveComplete("Beacon");
        Assert.True(Mission(adventure).objectiveComplete);

        // What was done stays done, though the level begins it anew.
        adventure.Get<saveGameSystem>("Game/Players/Player 1").saveGameCheckpoint(null, 2, 5, overwriteThisCheckpoint: true);
        adventure.Get<saveGameSystem>("Game/Players/Player 1").reloadLastCheckpoint();
        adventure.Run(0.5);
        Assert.Equal((true, false), (Mission(adventure).objectiveComplete, Mission(adventure).objectiveInProcess));
        Assert.Empty(Marked(adventure));
    }

    /// <summary>A loaded level has forgotten that it told a story, and begins it again by itself; an exercise is begun by people.</summary>
    [Fact]
    public void AfterLoadingAnExerciseCanBeDoneAgainAtOnceAndAStoryWhenItIsAskedForTwice()
    {
        foreach (objectiveEventSystem mission in new[] { Gates, Levers })
        {
            // Completes each mission, writes it down and lets the same object go on from that,
            // which stands for a loaded game without loading the level anew.
            savedValues kept = new();
            mission.startObjective();
            mission.setObjectiveComplete();
            ((ISavedProgress)mission).write(kept);
            ((ISavedProgress)mission).GoOn(kept);
        }

        game.Run(0.1);
        Gates.startObjective();
        Levers.startObjective();
        // Gates takes the first request. Levers ignores its first one, as that could be the level
        // beginning its story again, and starts at the second.
        Assert.Equal((true, false), (Gates.objectiveInProcess, Levers.objectiveInProcess));
        Levers.startObjective();
        Assert.True(Levers.objectiveInProcess);
    }

    [Fact]
    public void TheLogSaysWhatTheScreenSays()
    {
        Gates.startObjective();
        game.Run(0.1);
        game.Tap(KeyCode.O);
        game.Run(0.3);
        objectiveLogSystem log = game.Get<objectiveLogSystem>(Hud);
        Assert.Equal("Walk through A, B and C.", log.objectiveDescriptionText!.Value);
        Gates.addSubObjectiveComplete("A");
        // Read with no time passing after the step, so the open log must be rewritten by the step
        // itself and not by a later update.
        Assert.Equal("Now B.", log.objectiveDescriptionText.Value);
        game.Tap(KeyCode.O);
        game.Run(0.3);
        game.Tap(KeyCode.O);
        game.Run(0.3);
        // Closing and opening the log builds its words again, and they must be those of the
        // current step and not those of the start.
        Assert.Equal("Now B.", log.objectiveDescriptionText.Value);
    }

    /// <summary>Of several, it is the one that said something last.</summary>
    [Theory]
    [InlineData("Bring it back", "The evening song")]
    [InlineData("The evening song", "Bring it back")]
    public void ALoadedGameShowsTheSameMission(string first, string last)
    {
        using TestGame saved = TestGame.Load("stolen-light"), loaded = TestGame.Load("stolen-light");
        saved.Run(0.5);
        foreach (string name in (string[])[first, last])
        {
            objectiveEventSystem mission = saved.Get<objectiveEventSystem>(name);
            // Withdraws whatever is in process, this mission's own earlier run included, so that
            // the two missions are begun in exactly the order of this case.
            mission.cancelPreviousObjective();
            mission.startObjective();
        }

        saved.Run(0.5);
        Dictionary<ISavedProgress, savedValues> missions = [];
        // Reads the missions in a fixed order, whichever was begun last. The right one can
        // therefore come to the top only through what the saved values tell, not through the order
        // of reading.
        foreach (string name in (string[])["Bring it back", "The evening song"])
        {
            savedValues kept = missions[loaded.Get<objectiveEventSystem>(name)] = new();
            ((ISavedProgress)saved.Get<objectiveEventSystem>(name)).write(kept);
            ((ISavedProgress)loaded.Get<objectiveEventSystem>(name)).read(kept);
        }

        loaded.Frames(1);
        // The retelling comes after both missions have read their values and a frame has passed;
        // told one by one while reading, a mission couldn't be put in its place among the others.
        loaded.Scene.Replay(() => missions.ToList().ForEach(static mission => mission.Key.tellAgain(mission.Value)));
        loaded.Run(0.5);
        Assert.Equal(saved.Get<Text>($"{Hud}/Story/Mission/Name").Value, loaded.Get<Text>($"{Hud}/Story/Mission/Name").Value);
        Assert.Equal(saved.Get<objectiveEventSystem>(last).generalObjectiveName, loaded.Get<Text>($"{Hud}/Story/Mission/Name").Value);
    }

    [Fact]
    public void ALoadedGameHasAsLittleTimeLeftAsBefore()
    {
        Gates.startObjective();
        // With the half second after loading, 20.7 seconds of the minute are used up. 39.3 remain,
        // shown as 00:39; a clock begun anew would show 00:59.
        game.Run(20.2);
        savedValues kept = new();
        ((ISavedProgress)Gates).write(kept);
        using var loaded = TestGame.Load("missions");
        ((ISavedProgress)loaded.Get<objectiveEventSystem>("Three gates")).GoOn(kept);
        loaded.Run(0.5);
        Assert.Equal("00:39", loaded.Get<Text>($"{Hud}/Story/Timer").Value);
    }

    /// <summary>
    /// A mission that nobody took for himself stands on both screens and in both logs; one of a single player only in his.
    /// </summary>
    [Fact]
    public void TwoPlayersShareAMissionUnlessItBelongsToOne()
    {
        using var shared = TestGame.Load("two-players");
        shared.Run(0.3);
        objectiveEventSystem ours = make("Ours", null), hers = make("Hers", "Game/Players/Player 2/Character");
        ours.startObjective();
        hers.startObjective();
        shared.Run(0.1);
        Assert.Equal(["Ours"], Names("Player 1"));
        // A mission of her own doesn't push the shared one out of her log, but it does take its
        // place on her screen.
        Assert.Equal(["Ours", "Hers"], Names("Player 2"));
        Assert.Equal("Ours", shared.Get<Text>("Game/Players/Player 1/HUD/Story/Mission/Name").Value);
        Assert.Equal("Hers", shared.Get<Text>("Game/Players/Player 2/HUD/Story/Mission/Name").Value);

        // What stands below takes its place back.
        hers.setObjectiveComplete();
        // Leaves time for the last words of the ended mission to disappear, after which the shared
        // one is shown on her screen again.
        shared.Run(5);
        Assert.Equal("Ours", shared.Get<Text>("Game/Players/Player 2/HUD/Story/Mission/Name").Value);
        Assert.True(shared["Game/Players/Player 2/HUD/Story/Mission"].IsActive);

        objectiveEventSystem make(string name, string? player)
        {
            objectiveEventSystem made = shared.Scene.Create(name).Add<objectiveEventSystem>(mission =>
            {
                mission.showObjectiveName = true;
                mission.generalObjectiveName = name;
            });
            // Without a player the mission belongs to both. The owner is set before the mission
            // starts, since the start decides on whose screen and in whose log it appears.
            if (player != null)
            {
                made.setCurrentPlayer(shared[player]);
            }

            return made;
        }

        IEnumerable<string> Names(string player) =>
            shared.Get<objectiveLogSystem>($"Game/Players/{player}/HUD").objectiveSlotInfoList.Select(static slot => slot.objectiveName);
    }

    /// <summary>O opens the log, in which a mission can be given up and taken up again.</summary>
    [Fact]
    public void InTheLogAPlayerGivesAMissionUpAndTakesItUpAgain()
    {
        Gates.startObjective();
        Levers.startObjective();
        game.Run(0.1);
        game.Tap(KeyCode.O);
        game.Run(0.3);
        objectiveLogSystem log = game.Get<objectiveLogSystem>(Hud);
        Assert.Equal("Two levers", log.objectiveNameText!.Value);
        // Both missions keep their entry, in the order of their start, but the sign shows at the
        // one that goes on: starting Levers has stopped Gates.
        Assert.Equal([false, true], log.objectiveSlotInfoList.Select(static slot => slot.currentObjectiveIcon!.IsActive));

        Hand.Click(game, $"{Hud}/Mission Log/Panel/Chosen/Give Up");
        Assert.False(Levers.objectiveInProcess);
        Assert.False(log.objectiveSlotInfoList[1].currentObjectiveIcon!.IsActive);
        Assert.Equal(0, Marks());
        // Its row is chosen first, as Begin works on the chosen mission, and that was Levers until
        // now.
        Hand.Click(game, $"{Hud}/Mission Log/Panel/List/Rows/Three gates");
        Hand.Click(game, $"{Hud}/Mission Log/Panel/Chosen/Begin");
        Assert.True(Gates.objectiveInProcess);
        Assert.Equal(3, Marks());
        game.Tap(KeyCode.Escape);
        game.Run(0.1);
        // One press of Escape closes the log and goes no further: the same press must not open the
        // pause menu as well.
        Assert.False(log.objectiveMenuOpened);
        Assert.False(game.Get<menuPause>(Hud).gamePaused);
    }

    [Fact]
    public void WhoGivesAMissionOfBothUpIsAskedAndHisFriendReadsIt()
    {
        // With a second player in the game a shared mission can't be given up by one click; the
        // question comes in between.
        Party.Invite(game);
        game.Run(0.5);
        Levers.generalObjectiveDescription = "{done} of {all}";
        Levers.startObjective();
        Levers.addSubObjectiveComplete("Left");
        objectiveLogSystem log = game.Get<objectiveLogSystem>(Hud);
        log.openOrCloseObjectiveMenu(true);
        // The marks in braces are replaced by counts: one of the two levers is done.
        Assert.Equal("1 of 2", log.objectiveDescriptionText!.Value);
        // Answers "Keep" first and "Give Up" second. In both rounds the first click alone must
        // change nothing, and the question must be closed after the answer.
        foreach (bool means in new[] { false, true })
        {
            game.Get<Button>($"{Hud}/Mission Log/Panel/Chosen/Give Up").Click();
            Assert.True(Levers.objectiveInProcess);
            game.Get<Button>($"{Hud}/Mission Log/Question/Panel/Answers/{(means ? "Give Up" : "Keep")}").Click();
            game.Run(0.1);
            Assert.Equal(means, !Levers.objectiveInProcess);
            Assert.False(game[$"{Hud}/Mission Log/Question"].IsActive);
        }

        List<Text> words = [];
        // Searches all texts below the friend's display, so the test doesn't depend on where
        // exactly the message appears.
        game["Game/Players/Player 2/HUD"].GetInChildren(words);
        Assert.Contains(words, static text => text.Value == "Given up");
    }

    /// <summary>However many stand above it in the list.</summary>
    [Fact]
    public void TheLogOpensAtTheMissionThatGoesOn()
    {
        objectiveLogSystem log = game.Get<objectiveLogSystem>(Hud);
        // Twelve entries stand before the one that counts, so that the list is longer than its
        // window and has to be scrolled to it.
        for (int i = 0; i < 12; i++)
        {
            log.addObjective($"Mission {i}", "", "", "", game.Scene.Create($"Mission {i}").Add<objectiveEventSystem>());
        }

        Levers.startObjective();
        game.Run(0.1);
        game.Tap(KeyCode.O);
        game.Frames(2);
        Element list = game.Get<Element>($"{Hud}/Mission Log/Panel/List");
        // Being an entry of the list isn't enough: the middle of its row must lie within the
        // visible area.
        Assert.True(list.Contains(Hand.Middle(log.currentObjectiveSlot!.objectiveSlotGameObject!.Get<Element>()!)));
    }

    /// <summary>From step to step the players are led to the next place, and to no other.</summary>
    [Fact]
    public void TheNextGoalIsMarked()
    {
        using var adventure = TestGame.Load("stolen-light");
        adventure.Run(0.5);
        Assert.Equal(["Stolen lamp"], Marked(adventure));
        Mission(adventure).addSubObjectiveComplete("Lamp");
        adventure.Run(0.2);
        Assert.Equal(["Stolen battery"], Marked(adventure));
        Mission(adventure).addSubObjectiveComplete("Battery");
        adventure.Run(0.2);
        // Single demands exactly one mark and hands it on, so neither an empty screen nor a
        // leftover beside the new mark can pass.
        Assert.NotEqual("Stolen battery", Assert.Single(Marked(adventure)));
    }

    /// <summary>Over the ridge one comes to the battery first, and the beacon wants the lamp all the same.</summary>
    [Fact]
    public void WhoeverPassesOverWhatIsNeededIsLedBackToIt()
    {
        using var adventure = TestGame.Load("stolen-light");
        adventure.Run(0.5);
        Mission(adventure).addSubObjectiveComplete("Battery");
        adventure.Run(0.2);
        // The battery is the later of the two steps. Doing it first must not carry the mission
        // past the lamp, whose words and mark stay until it is found.
        Assert.Equal("Find the lamp in the pit.", Words(adventure));
        Assert.Equal(["Stolen lamp"], Marked(adventure));
        Mission(adventure).addSubObjectiveComplete("Lamp");
        adventure.Run(0.2);
        Assert.Equal("Bring the beacon what it lacks.", Words(adventure));
        Assert.Equal(["Beacon socket"], Marked(adventure));

        static string Words(TestGame adventure) => adventure.Get<Text>($"{Hud}/Story/Mission/Words").Value;
    }

    /// <summary>Nor does a loaded game send him back, before all else is done.</summary>
    [Fact]
    public void WhoTakesAShortCutLosesTheMarkOfWhatHeLeftOut()
    {
        using var adventure = TestGame.Load("old-station");
        adventure.Run(0.5);
        Assert.Equal(["Door goal"], Marked(adventure));
        // Reports the second step while the first is still open. Here the later step stands for
        // the earlier one, so the door loses its mark, unlike the lamp of the other story.
        adventure.Get<objectiveEventSystem>("Who blinks").addSubObjectiveComplete("Corridor");
        adventure.Run(0.2);
        Assert.Equal(["Eye goal"], Marked(adventure));
        adventure.SaveAndLoad();
        // The mark must stay past the door after loading, though the saved game still holds a step
        // that wasn't done.
        adventure.Run(0.2);
        Assert.Equal(["Eye goal"], Marked(adventure));
    }

    /// <summary>
    /// Who finds the key before he meets the one who misses it has it, also in a loaded game. A race begins with its start.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatWasDoneBeforeAnybodyAskedForItCounts(bool isLoaded)
    {
        (Levers.objectiveInfoList[0].setObjectiveDescriptionOnScreen,
            Levers.objectiveInfoList[0].objectiveDescription) = (true, "Now the right one.");
        Levers.addSubObjectiveComplete("Left");
        Gates.addSubObjectiveComplete("A");
        // Levers may be done in any order and remembers a step from before its start. Gates has an
        // order and a clock, so passing A early gives no lead.
        Assert.Equal(0, Gates.currentSubObjectiveIndex);
        if (isLoaded)
        {
            savedValues kept = new();
            ((ISavedProgress)Levers).write(kept);
            ((ISavedProgress)Levers).GoOn(kept);
        }

        game.Run(0.1);
        // Remembering a step doesn't begin the mission: nothing may enter the log before the
        // start.
        Assert.Empty(game.Get<objectiveLogSystem>(Hud).objectiveSlotInfoList);

        Levers.startObjective();
        game.Run(0.1);
        Assert.Equal("Now the right one.", Words("Story/Mission/Words"));
        // Of the two levers just the right one is still marked, and pulling it is enough to
        // complete the mission.
        Assert.Equal(1, Marks());
        Levers.addSubObjectiveComplete("Right");
        Assert.True(Levers.objectiveComplete);
    }

    /// <summary>Nobody is told "Done" of what he never heard of, nor sent for a key that he brought long ago.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhereAllWasDoneBeforeAnybodyAskedForItTheMissionEndsAsItBegins(bool isLoaded)
    {
        int ends = 0;
        Levers.eventWhenObjectiveComplete.Add(() => ends++);
        Levers.addSubObjectiveComplete("Right");
        Levers.addSubObjectiveComplete("Left");
        if (isLoaded)
        {
            savedValues kept = new();
            ((ISavedProgress)Levers).write(kept);
            ((ISavedProgress)Levers).GoOn(kept);
        }

        game.Run(0.1);
        // Both steps are done, but a mission that nobody has begun doesn't end: no event, no
        // panel.
        Assert.Equal((false, 0), (Levers.objectiveComplete, ends));
        Assert.False(game[$"{Hud}/Story/Mission"].IsActive);

        Levers.startObjective();
        game.Run(0.1);
        // The start finds nothing left to do and completes the mission itself. The event comes
        // once, now and not earlier, so what hangs on it happens when the mission is given.
        Assert.Equal((true, false, 1), (Levers.objectiveComplete, Levers.objectiveInProcess, ends));
        Assert.Equal("Done", Words("Story/Mission/Words"));
        Assert.Equal(0, Marks());

        // Only now it is an exercise, to be done again.
        Levers.startObjective();
        Assert.Equal((true, 0), (Levers.objectiveInProcess, Levers.currentSubObjectiveIndex));
    }

    /// <summary>Doors hang on what was done, not on who keeps a mission; and no lever uses a mission up.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatIsDoneWhileAMissionIsGivenUpCountsOnce(bool takesItUpAgain)
    {
        Levers.startObjective();
        game.Run(0.1);
        game.Tap(KeyCode.O);
        game.Run(0.3);
        Hand.Click(game, $"{Hud}/Mission Log/Panel/Chosen/Give Up");
        // Being laid aside differs from being failed or never begun: steps still count, but no
        // marks are shown.
        Assert.True(Levers.isLaidAside);
        game.Tap(KeyCode.Escape);
        game.Run(0.1);
        // The same lever four times. Were reports counted and not steps, the second would complete
        // this mission of two steps.
        for (int i = 0; i < 4; i++)
        {
            Levers.addSubObjectiveComplete("Left");
        }

        Assert.False(Levers.objectiveComplete);
        Assert.Equal(0, Marks());
        if (takesItUpAgain)
        {
            game.Tap(KeyCode.O);
            game.Run(0.3);
            Hand.Click(game, $"{Hud}/Mission Log/Panel/Chosen/Begin");
            // Taken up again, it remembers the left lever and marks the other one alone.
            Assert.Equal(1, Marks());
        }

        // Completes the mission in both cases, so also when nobody has taken it up again.
        Levers.addSubObjectiveComplete("Right");
        Assert.True(Levers.objectiveComplete);
    }

    /// <summary>The steps before the gate were never taken, and nobody needs them any more.</summary>
    [Fact]
    public void WhoTakesAMissionUpAgainIsNotSentBack()
    {
        using TestGame road = TestGame.Load("long-road");
        road.Run(0.3);
        objectiveEventSystem mission = road.Get<objectiveEventSystem>("To the lake");
        mission.cancelPreviousObjective();
        // Reports a later step while the mission isn't running. The start after it must go on
        // behind the gate and not return to the steps before it.
        mission.addSubObjectiveComplete("Gate");
        mission.startObjective();
        road.Run(0.2);
        // Ada has a mark of her own that doesn't belong to this mission, so it is left out of the
        // comparison.
        Assert.Equal(["In the gate"], Marked(road).Where(static name => name != "Ada"));
    }

    /// <summary>Friends split up: whichever lamp burns first, the mark leads to one that is still dark.</summary>
    [Theory]
    [InlineData("Hut", "Buried", "Lookout")]
    [InlineData("Hut", "Lookout", "Buried")]
    [InlineData("Buried", "Hut", "Lookout")]
    [InlineData("Buried", "Lookout", "Hut")]
    [InlineData("Lookout", "Hut", "Buried")]
    [InlineData("Lookout", "Buried", "Hut")]
    public void TheMarkLeadsToALampThatIsStillDark(params string[] order)
    {
        using TestGame station = TestGame.Load("old-station");
        station.Run(0.3);
        objectiveEventSystem mission = station.Get<objectiveEventSystem>("Who blinks");
        // These four steps come before the lamps, which can be lit in any order only after them.
        foreach (string step in (string[])["Door", "Corridor", "Beam", "Shaft"])
        {
            mission.addSubObjectiveComplete(step);
        }

        station.Run(0.2);
        // Step and mark have different names, the buried lamp's mark being "Heap goal", so the
        // table translates. A lamp is removed once it burns, which leaves the places that are
        // still dark.
        Dictionary<string, string> goals = new() { ["Hut"] = "Hut goal", ["Buried"] = "Heap goal", ["Lookout"] = "Lookout goal" };
        foreach (string lamp in order)
        {
            // Which dark lamp is marked is left open; it must be one mark, and not at a lamp that
            // burns.
            Assert.Contains(Assert.Single(Marked(station)), goals.Values);
            Assert.StartsWith(
                "Wake the star: light its three lamps.", station.Get<Text>($"{Hud}/Story/Mission/Words").Value, StringComparison.Ordinal);
            mission.addSubObjectiveComplete($"{lamp} lamp");
            goals.Remove(lamp);
            station.Run(0.2);
        }

        // The third lamp ends this part, and the words must move on although the steps came in
        // another order than the list's.
        Assert.Equal("It is awake! Take the star, on the far side.", station.Get<Text>($"{Hud}/Story/Mission/Words").Value);
    }

    /// <summary>Also where the step itself has no words.</summary>
    [Fact]
    public void TheScreenCountsWhatIsDone()
    {
        (Levers.generalObjectiveDescription, Levers.showObjectiveDescription) = ("{done} of {all}", true);
        // With the steps' own names and words switched off, the mission's general description is
        // what remains for the panel, and its counts must keep up with the steps.
        Levers.objectiveInfoList.ForEach(static step => step.setObjectiveDescriptionOnScreen = step.setObjectiveNameOnScreen = false);
        Levers.startObjective();
        game.Run(0.3);
        Assert.Equal("0 of 2", Words("Story/Mission/Words"));
        Levers.addSubObjectiveComplete("Left");
        game.Run(0.3);
        Assert.Equal("1 of 2", Words("Story/Mission/Words"));
    }

    /// <summary>
    /// Sets the player down on the floor at that place without walking there, so he passes no gate
    /// on the way. The 0.4 seconds let the place notice him, and also run off the mission's clock.
    /// </summary>
    private void GoTo(float x, float z)
    {
        game[Character].Transform.Position = new System.Numerics.Vector3(x, 0f, z);
        game.Run(0.4);
    }

    private string Words(string path)
    {
        // A closed panel may still hold its old text, so the test demands that it can be seen
        // before it believes the words.
        Assert.True(game[$"{Hud}/{path}"].IsActive, path);
        return game.Get<Text>($"{Hud}/{path}").Value;
    }

    /// <summary>
    /// Counts what the register holds, whether or not it is drawn; Marked below looks just at marks
    /// with a sign on the screen.
    /// </summary>
    private int Marks() => game.Scene.Find<markRegister>()!.all.Count;

    /// <summary>
    /// Looks the mission up at each call, so that a test which reloads a checkpoint in between
    /// doesn't hold on to the instance from before.
    /// </summary>
    private static objectiveEventSystem Mission(TestGame game) => game.Get<objectiveEventSystem>("Bring it back");

    /// <summary>
    /// Gives the names of the marked objects, not the words on their signs, in the order of the
    /// register.
    /// </summary>
    private static string[] Marked(TestGame game) =>
        [.. game.Scene.Find<markRegister>()!.all.Where(static mark => mark.onScreen != null).Select(static mark => mark.target.Name)];
}
