/*
 * Follows tutorial pages from the request to the last key: when they open, what makes them wait or
 * close, how they turn, and what they do to time and to the hero's freedom to act. A request comes
 * from a tutorialActivatorSystem or by name, and outside the pause menu the page opens only after
 * the game has run on, so tests wait for tutorialOpened. While a page is open it holds claims on
 * the hero, which must be gone once it closes. Tests of other levels, of saving or of two players
 * load a second game of their own.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;
using static Tarnwick.Game.playerTutorialSystem;

namespace Tarnwick.Tests;

public sealed class TutorialTests : IDisposable
{
    private const string Player = "Game/Players/Player 1";

    /// <summary>
    /// xUnit makes a new instance for each case, so each begins with a fresh level and can add
    /// pages or move the guard without harm to the others. Dispose ends that game again.
    /// </summary>
    private readonly TestGame game = TestGame.Load("tutorials");

    private playerTutorialSystem Tutorials => game.Get<playerTutorialSystem>($"{Player}/HUD");

    private playerController Hero => game.Get<playerController>($"{Player}/Character");

    /// <summary>
    /// The index counts from 0 and the pages are named from 1, so index 0 reads "Page 1". It serves
    /// the jumping controls only.
    /// </summary>
    private string Words =>
        game.Get<Text>($"{Player}/HUD/Tutorials/Jumping Controls/Page {Tutorials.currentTutorialPanelIndex + 1}/Words").Value;

    [Fact]
    public void ThreePagesGoOnWithAnyKeyAndAreReadOnce()
    {
        WalkIn();
        Assert.Equal("Space jumps.\nHold Left shift to run.", Words);
        // His legs are claimed while he reads, so the keys that turn pages don't also move him.
        Assert.False(Hero.isFree(claims.legs));

        // Whoever was running when it came hasn't read it yet.
        game.Run(0.5);
        game.Tap(KeyCode.Space);
        Assert.Equal(0, Tutorials.currentTutorialPanelIndex);
        // The key at about half a second was ignored; by 1.7 seconds the page takes any key.
        game.Run(1.2);
        game.Tap(KeyCode.Space);
        // The second page needs no such wait: two keys in a row, one of them a mouse button, lead
        // from index 0 to 2.
        game.Tap(KeyCode.Mouse0);
        Assert.Equal(2, Tutorials.currentTutorialPanelIndex);
        game.Tap(KeyCode.E);
        game.Run(0.2);
        Assert.False(Tutorials.tutorialOpened);
        Assert.Equal(claims.none, Hero.claimed);

        // The key that closed the last page did nothing else.
        ClipPlayer lever = game.Get<ClipPlayer>("Lever");
        Assert.False(lever.IsPlaying());
        // The same key moves the lever now, which shows that he stood within reach of it all along
        // and that the page alone had kept the key.
        game.Tap(KeyCode.E);
        game.Run(0.1);
        Assert.True(lever.IsPlaying());

        // The page has been read, so asking for it again must not open it, even after a second.
        game.Get<tutorialActivatorSystem>("Jumping").activateTutorial(Hero.Object);
        game.Run(1);
        Assert.False(Tutorials.tutorialOpened);
    }

    /// <summary>Whoever goes on after days needs it most, and one that was still to open when he saved has never been read.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ALoadedGameOffersTheLastHintAgain(bool wasRead)
    {
        // This game can write saves; the one that the class holds plays no part here.
        using var saved = TestGame.LoadToSave("tutorials");
        saved.Run(0.3);
        saved.Get<tutorialActivatorSystem>("Jumping").activateTutorial(saved[$"{Player}/Character"]);
        // In the other case the save comes right after the request, before the page has opened.
        if (wasRead)
        {
            saved.RunUntil(() => Reader().tutorialOpened);
            Reader().closeTutorial();
        }

        // The second round saves a game that was itself loaded, after the hint was read from the
        // menu, and the offer must outlast that too.
        for (int round = 0; round < 2; round++)
        {
            saved.SaveAndLoad();
            saved.Run(0.3);
            // The hint is offered in the pause menu and doesn't open by itself after a load.
            Assert.False(Reader().tutorialOpened);
            saved.Tap(KeyCode.Escape);
            saved.Run(0.3);
            Assert.True(Reader().againButton!.IsActive);
            Reader().openAgain();
            saved.Run(0.3);
            string words = saved.Get<Text>($"{Player}/HUD/Tutorials/Jumping Controls/Page 1/Words").Value;
            Assert.Contains("jumps", words, StringComparison.Ordinal);
            Assert.True(Reader().tutorialOpened);
            Reader().closeTutorial();
            // Closing the page leads back to the pause menu, so Escape is needed once more before
            // the next save.
            saved.Tap(KeyCode.Escape);
            saved.Run(0.3);
        }

        // Looks the component up each time, because the game is loaded again between its uses.
        playerTutorialSystem Reader() => saved.Get<playerTutorialSystem>($"{Player}/HUD");
    }

    /// <summary>"Any button goes on."</summary>
    [Theory]
    [InlineData(GamepadAxis.RightTrigger, 1f)]
    [InlineData(GamepadAxis.DPadX, -1f)]
    public void AnyButtonIsAlsoATriggerOrTheDirectionPad(GamepadAxis button, float pressed)
    {
        game.Scene.Input.PlugGamepad(1, "Gamepad");
        WalkIn();
        // This outlasts the time in which a new page ignores keys.
        game.Run(1.7);
        for (int press = 1; press < 3; press++)
        {
            // The trigger or pad is held for 0.3 seconds and let go. One press may turn only one
            // page, however many frames it lasts, so after press 1 the index is 1 and after press
            // 2 it is 2.
            game.Scene.Input.MoveGamepad(1, button, pressed);
            game.Run(0.3);
            game.Scene.Input.MoveGamepad(1, button, 0f);
            game.Run(0.1);
            Assert.Equal(press, Tutorials.currentTutorialPanelIndex);
        }
    }

    /// <summary>Whoever stands beside it can't use it yet.</summary>
    [Theory]
    [InlineData("the-lake", "Visor", 1.4f, 0.9f)]
    [InlineData("old-station", "Swap", 0.85f, 0.5f)]
    public void ThePageOfAPowerComesWithThePower(string level, string power, float beside, float near)
    {
        using var chapter = TestGame.Load(level);
        chapter.Run(0.5);
        Transform hero = chapter[$"{Player}/Character"].Transform;
        playerTutorialSystem tutorials = chapter.Get<playerTutorialSystem>($"{Player}/HUD");
        SceneObject pickup = chapter[power];
        // Kept now, because the pickup is gone by the time he should have taken it.
        Vector3 place = pickup.Transform.Position;
        Stand(beside);
        // The page and the pickup are checked together: beside it, no page and the thing still
        // there; near it, the page open and the thing taken.
        Assert.Equal((false, true), (tutorials.tutorialOpened, pickup.IsAlive()));
        Stand(near);
        Assert.Equal((true, false), (tutorials.tutorialOpened, pickup.IsAlive()));

        void Stand(float away)
        {
            // He is moved along two axes, so the real distance is about 1.41 times the number
            // given: 1.4 puts him 1.98 m away and 0.9 puts him 1.27 m away.
            hero.Position = place + new Vector3(away, 0f, -away);
            chapter.Run(1);
        }
    }

    [Fact]
    public void ItWaitsForTheEndOfAFightAndForABlowToPass()
    {
        WalkIn();
        // A blow closes an open page and gives him back all his claims, so that he can defend
        // himself.
        Hero.Get<health>()!.setDamage(5f, Vector3.Forward, Vector3.Zero, null, null, false, false);
        game.Run(0.2);
        Assert.False(Tutorials.tutorialOpened);
        Assert.Equal(claims.none, Hero.claimed);

        // It comes back, but not while somebody is after the reader.
        game["Guard"].Transform.SetPose(Hero.Transform.Position + new Vector3(0, 0, 5), Rotation.Euler(0, 180, 0));
        // The guard is set 5 m away and turned to face him, then given time to notice him. Only
        // then does waiting show that the hunt holds the page back.
        game.RunUntil(() => fightWatch.Of(game.Scene).isHunted(Hero.Object), 20);
        game.Run(6);
        Assert.False(Tutorials.tutorialOpened);
        game.Get<health>("Guard").killCharacter();

        // He wants to see the last blow.
        game.Run(1.2);
        // The guard's death ends the hunt, yet 1.2 seconds later the page is still closed. It
        // opens only after a further pause.
        Assert.False(Tutorials.tutorialOpened);
        game.RunUntil(() => Tutorials.tutorialOpened);
    }

    /// <summary>The game doesn't stand still between two blows, and nobody is struck before he has found the guard again.</summary>
    [Theory]
    [InlineData(0.0)]
    [InlineData(0.1)]
    [InlineData(0.7)]
    public void TheLeapIsExplainedWhenTheGuardOfTheGangwayIsDealtWithUnlessOneHasLeapt(double secondsHeld)
    {
        using var station = TestGame.Load("old-station");
        station.Run(0.5);
        playerController hero = station.Get<playerController>($"{Player}/Character");
        playerTutorialSystem pages = station.Get<playerTutorialSystem>($"{Player}/HUD");
        hero.Transform.Position = new Vector3(0f, 14f, 84f);
        station["Station guard"].Transform.Rotation = Rotation.Euler(0f, 180f, 0f);
        station.RunUntil(() => fightWatch.Of(station.Scene).isHunted(hero.Object), 20);
        // He leaps to the pickup while hunted. It is taken at once and its sign appears, but the
        // page has to wait for the end of the fight.
        hero.Transform.Position = station["Teleport"].Transform.Position;
        station.Run(1);
        Assert.Equal((false, false), (station.Scene.FindPath("Teleport").IsAlive(), pages.tutorialOpened));
        Assert.True(station["Sign teleport"].IsActive);
        // At 0 the key isn't touched, at 0.1 it is only tapped, and at 0.7 he really leaps.
        if (secondsHeld > 0)
        {
            station.Hold(secondsHeld, KeyCode.Mouse2);
            station.Run(0.5);
        }

        station.Get<health>("Station guard").killCharacter();
        station.Run(8);
        // Only the case of 0.7 seconds makes the page needless. The 0.5 here just divides the
        // cases and isn't the game's own limit.
        Assert.Equal(secondsHeld < 0.5, pages.tutorialOpened);
    }

    /// <summary>How to defend oneself can't wait.</summary>
    [Fact]
    public void WhatIsForTheFightOpensInTheFight()
    {
        game.Run(0.3);
        game["Guard"].Transform.SetPose(Hero.Transform.Position + new Vector3(0, 0, 5), Rotation.Euler(0, 180, 0));
        game.RunUntil(() => fightWatch.Of(game.Scene).isHunted(Hero.Object), 20);
        game.Get<tutorialActivatorSystem>("Looking").activateTutorial(Hero.Object);
        // Only this activator gets the flag. The page about looking was asked for in the same
        // fight without it and must stay closed.
        game.Get<tutorialActivatorSystem>("Fighting").opensInFight = true;
        game.Run(0.5);
        Assert.False(Tutorials.tutorialOpened);
        // Calls off the page that still waits, so that the next one to open can only be the one
        // about fighting.
        Tutorials.stopCheckOpenOrCloseTutorial();
        game.Get<tutorialActivatorSystem>("Fighting").activateTutorial(Hero.Object);
        // A tenth of a second is enough here, for this page waits neither for the fight to end nor
        // for a pause after it.
        game.Run(0.1);
        Assert.Equal("Fighting Controls", Tutorials.currentTutorialInfo!.Name);

        // Whoever takes his time to read isn't beaten meanwhile, but he is if he stands about afterwards.
        float life = Hero.Get<health>()!.healthAmount;
        // The guard is still after him for all of these 15 seconds, and his health must not change
        // while the page is open.
        game.Run(15);
        Assert.Equal((true, life), (Tutorials.tutorialOpened, Hero.Get<health>()!.healthAmount));
        while (Tutorials.tutorialOpened)
        {
            game.Tap(KeyCode.Space);
        }

        Assert.Equal(1f, game.Scene.Time.Scale);
        // Time runs at full pace again and the guard does strike, so his health was spared by the
        // page and not by a guard who had lost him.
        game.RunUntil(() => Hero.Get<health>()!.healthAmount < life, 15);
    }

    /// <summary>Any key closes it, also one that was meant for something else.</summary>
    [Fact]
    public void WhoeverMissedAPageReadsItInThePauseMenu()
    {
        WalkIn();
        // Closed on its first page, so he hasn't seen the other two.
        Tutorials.closeTutorial();
        game.Run(0.1);
        game.Tap(KeyCode.Escape);
        game.Run(0.2);
        Hand.Click(game, $"{Player}/HUD/Pause Menu/Panel/Hint");
        Assert.True(Tutorials.tutorialOpened);
        Assert.Equal("Space jumps.\nHold Left shift to run.", Words);
        // Opened from the menu, the pages take a key at once: three taps with two frames between
        // them are enough.
        for (int page = 0; page < 3; page++)
        {
            game.Tap(KeyCode.Space);
            game.Frames(2);
        }

        Assert.False(Tutorials.tutorialOpened);
        // Closing the last page leaves him in the menu from which he opened it.
        Assert.True(game[$"{Player}/HUD/Pause Menu"].IsActive);
    }

    /// <summary>Whoever steers something from afar is where that is, and reads when his hands are free.</summary>
    [Fact]
    public void AHintFindsWhoeverComesInAnotherBody()
    {
        game.Run(0.3);
        SceneObject drone = game.Scene.Create("Drone");
        tutorialActivatorSystem hint = game.Get<tutorialActivatorSystem>("Looking");
        // Nobody steers the drone yet, so it stands for no reader and this request must come to
        // nothing.
        hint.activateTutorial(drone);
        game.Run(0.2);
        Assert.False(Tutorials.tutorialOpened);
        Hero.setDrivingState(true, drone);
        Hero.setDrivingRemotelyState(true);
        // The same request counts once the hero drives the drone from afar. It is kept while he
        // does so, and the page opens after he lets go.
        hint.activateTutorial(drone);
        Hero.setDrivingState(false, null);
        Hero.setDrivingRemotelyState(false);
        game.RunUntil(() => Tutorials.tutorialOpened);
    }

    /// <summary>Where he gets out at last, nobody knows what it is about.</summary>
    [Theory]
    [InlineData(3f, true)]
    [InlineData(20f, false)]
    public void WhoeverDrivesPastAPageIsNotToldElsewhere(float metres, bool isTold)
    {
        game.Run(0.3);
        SceneObject car = game.Scene.Create("Car");
        tutorialActivatorSystem hint = game.Get<tutorialActivatorSystem>("Looking");
        Hero.setDrivingState(true, car);
        // Asked for while he drives, so it has to wait until he gets out.
        hint.activateTutorial(Hero.Object);
        // Where he gets out decides: 3 m from the hint he is still told, 20 m away he isn't.
        Hero.Transform.Position = hint.Transform.Position + new Vector3(metres, 0.1f, 0f);
        game.Run(0.3);
        Hero.setDrivingState(false, null);
        game.Run(2);
        Assert.Equal(isTold, Tutorials.tutorialOpened);
        // Told or not, he can still open the hint from the pause menu. Only the button's own state
        // is asked for, as the menu isn't open.
        Assert.True(Tutorials.againButton!.IsActiveSelf);

        // On foot he is.
        if (!isTold)
        {
            // He is still 20 m away, yet a request made on foot opens the page: distance counts
            // only for one that was kept while he drove.
            hint.activateTutorial(Hero.Object);
            game.RunUntil(() => Tutorials.tutorialOpened);
        }
    }

    [Fact]
    public void APageShowsItsFilmAndTurnsWhenThatEnds()
    {
        game.Run(0.3);
        game.Get<tutorialActivatorSystem>("Morning").activateTutorial(Hero.Object);
        game.RunUntil(() => Tutorials.tutorialOpened);
        SceneObject film = game[$"{Player}/HUD/Tutorials/Morning/Film"];
        // A player that runs isn't enough; the picture on the page must have got its texture as
        // well.
        game.RunUntil(() => film.Get<VideoPlayer>() is { IsPlaying: true } && film.Get<RawImage>()!.Texture != null);
        // No key is pressed here, so only the end of the film can turn the page. The next page has
        // no film, and the picture must be gone.
        game.RunUntil(() => Tutorials.currentTutorialPanelIndex == 1, 30);
        Assert.False(film.IsActive);
        game.Tap(KeyCode.Space);
        game.Run(0.1);
        Assert.Equal((false, claims.none), (Tutorials.tutorialOpened, Hero.claimed));
    }

    [Fact]
    public void APageThatOneTurnsBackToShowsItsOwnFilm()
    {
        Tutorials.tutorialInfoList.Add(new tutorialInfo { Name = "Films", tutorialPanelList = [new(), new(), new()] });
        game.Run(0.2);
        Open("Films");
        tutorialInfo films = Tutorials.currentTutorialInfo!;
        // Each pair is a step and the film expected after it. From 0 the steps lead to 1, 2, 1 and
        // 0; a further step back stays at 0, and the next one forward reaches 1 and not 2.
        foreach ((bool isForward, int film) in new[] { (true, 1), (true, 2), (false, 1), (false, 0), (false, 0), (true, 1) })
        {
            (isForward ? (Action)Tutorials.setNextPanelOnTutorial : Tutorials.setPreviousPanelOnTutorial)();
            Assert.Equal(film, films.currentVideoIndex);
        }
    }

    [Fact]
    public void AKeyTurnsOnePageAndWhatIsCalledOffDoesNotOpen()
    {
        Tutorials.tutorialInfoList.Add(new tutorialInfo
        {
            Name = "Late",
            openTutorialDelay = 1f,
            useActionButtonToMoveThroughTutorial = true,
            pressAnyButtonToNextTutorial = true,
            tutorialPanelList = [new(), new(), new(), new()],
        });
        game.Run(0.2);
        Tutorials.activateTutorialByName("Late");
        game.Run(0.5);
        // Half a second into the delay of one second there is no open page to close, only the
        // request. One second later the delay is over and nothing may have opened.
        Tutorials.closeTutorial();
        game.Run(1);
        Assert.False(Tutorials.tutorialOpened);

        // The use key needn't wait until any key goes on.
        Open("Late");
        game.Run(0.2);
        game.Tap(KeyCode.E);
        // The use key works 0.2 seconds after opening, sooner than any other key would.
        Assert.Equal(1, Tutorials.currentTutorialPanelIndex);
        game.Run(1);
        game.Tap(KeyCode.E);
        // By now the use key counts both as itself and as any key. It must still turn one page,
        // from 1 to 2 and not to 3.
        Assert.Equal(2, Tutorials.currentTutorialPanelIndex);
    }

    /// <summary>Whoever of them is done first.</summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 1)]
    public void TheWorldGoesOnWhenBothHaveRead(int first, int second)
    {
        using TestGame both = Party.OfTwo("tutorials", new(-6f, 0f, -6f), new(6f, 0f, -6f));
        foreach (int player in (int[])[1, 2])
        {
            playerTutorialSystem pages = Pages(player);
            // No time scale is given, and the page then stops the world, as the check for 0
            // further down shows.
            pages.tutorialInfoList.Add(new tutorialInfo { Name = "A", setCustomTimeScale = true, tutorialPanelList = [new()] });
            pages.activateTutorialByName("A");
            both.Frames(2);
            Assert.True(pages.tutorialOpened);
        }

        Pages(first).closeTutorial();
        // The other one still reads, so the first to finish must not set the world going. Time
        // returns to 1 only with the second, in either order.
        Assert.Equal(0f, both.Scene.Time.Scale);
        Pages(second).closeTutorial();
        Assert.Equal(1f, both.Scene.Time.Scale);

        playerTutorialSystem Pages(int player) => both.Get<playerTutorialSystem>($"Game/Players/Player {player}/HUD");
    }

    /// <summary>Alone he has all the time to read of it.</summary>
    [Fact]
    public void NobodysFightStandsStillBecauseAFriendReads()
    {
        using TestGame both = Party.OfTwo("tutorials", new(-6f, 0f, -6f), new(6f, 0f, -6f));
        tutorialActivatorSystem hint = both.Get<tutorialActivatorSystem>("Fighting");
        // Lets the page open without waiting. With a friend in the game, time must go on at full
        // pace behind it.
        hint.opensInFight = true;
        hint.activateTutorial(both["Game/Players/Player 2/Character"]);
        both.RunUntil(() => both.Get<playerTutorialSystem>("Game/Players/Player 2/HUD").tutorialOpened, 3);
        Assert.Equal(1f, both.Scene.Time.Scale);
    }

    /// <summary>The world doesn't wait for him, and he saw nobody come.</summary>
    [Fact]
    public void NobodyIsStruckWhileHeReadsAndAFriendPlaysOn()
    {
        using TestGame both = Party.OfTwo("tutorials", new(-6f, 0f, -6f), new(6f, 0f, -6f));
        playerTutorialSystem pages = both.Get<playerTutorialSystem>("Game/Players/Player 2/HUD");
        SceneObject reader = both["Game/Players/Player 2/Character"];
        Transform guard = both["Guard"].Transform;
        Vector3 post = guard.Position;
        // The guard is near but faces away. He hunts nobody, as the check below confirms, and yet
        // his nearness alone keeps the page closed.
        guard.SetPose(reader.Transform.Position + new Vector3(0f, 0f, 12f), Quaternion.Identity);
        both.Get<tutorialActivatorSystem>("Fighting").activateTutorial(reader);
        both.Run(2);
        Assert.Equal((false, false), (pages.tutorialOpened, fightWatch.Of(both.Scene).isHunted(reader)));
        // With the guard back at his post, the page that was held back opens within 2 seconds.
        guard.Position = post;
        both.RunUntil(() => pages.tutorialOpened, 2);

        guard.SetPose(reader.Transform.Position + new Vector3(0f, 0f, 5f), Rotation.Euler(0f, 180f, 0f));
        float life = reader.Get<health>()!.healthAmount;
        // The page closes by itself as the guard comes, before a blow lands: health is unchanged
        // and the claims are gone.
        both.RunUntil(() => !pages.tutorialOpened, 10);
        Assert.Equal((life, claims.none), (reader.Get<health>()!.healthAmount, reader.Get<playerController>()!.claimed));
    }

    /// <summary>Whoever finds the visor and walks on past its owner still reads how to use it.</summary>
    [Theory]
    [InlineData(1, "H draws a weapon, Left mouse button fires.")]
    [InlineData(2, "Pad down draws a weapon, Right trigger fires.")]
    public void BesideAFoeAFriendIsToldInPassingWithHisOwnKeys(int player, string words)
    {
        using TestGame both = Party.OfTwo("tutorials", new(-6f, 0f, -6f), new(6f, 0f, -6f));
        string hud = $"Game/Players/Player {player}/HUD";
        SceneObject reader = both[$"Game/Players/Player {player}/Character"];
        both["Guard"].Transform.SetPose(reader.Transform.Position + new Vector3(0f, 0f, 12f), Quaternion.Identity);
        both.Get<tutorialActivatorSystem>("Fighting").activateTutorial(reader);
        // With a foe 12 m away the hint comes as a message in passing instead of a page, and it
        // claims nothing of him. The first player's words name keys and the second's name those of
        // a pad.
        both.RunUntil(() => both[$"{hud}/Device Message"].IsActive, 5);
        both.Frames(2);
        Assert.Equal((words, claims.none), (both.Get<Text>($"{hud}/Device Message/Words").Value, reader.Get<playerController>()!.claimed));

        // Once more, at leisure.
        playerTutorialSystem pages = both.Get<playerTutorialSystem>(hud);
        Assert.True(pages.againButton!.IsActiveSelf);
        // The foe is far off now, but the hint has been given. Ten seconds later neither a page
        // nor the message may have come, and only the button in the menu offers it again.
        both["Guard"].Transform.Position += new Vector3(0f, 0f, 40f);
        both.Run(10);
        Assert.Equal((false, false), (pages.tutorialOpened, both[$"{hud}/Device Message"].IsActive));
    }

    /// <summary>Nobody is cut short, and who has two things to say says both.</summary>
    [Fact]
    public void APageWaitsUntilNobodySpeaks()
    {
        game.Run(0.3);
        deviceMessage heard = Hero.Get<usingDevicesSystem>()!.messages;
        // The second message must not replace the first. One after the other they take 5 seconds,
        // so at 5.5 both are over and the page still leaves a short pause before it opens.
        heard.hear("Ira: My lamplighter took your lamp.", 3f);
        heard.hear("Ira: Wake it!", 2f);
        game.Get<tutorialActivatorSystem>("Looking").activateTutorial(Hero.Object);
        game.Run(5.5);
        Assert.Equal((false, false), (heard.isListening, Tutorials.tutorialOpened));
        game.RunUntil(() => Tutorials.tutorialOpened, 2);
    }

    [Fact]
    public void OneThatWaitsHoldsUpNoOthers()
    {
        // The slow one is asked for first. If requests stood in a queue, the quick one would need
        // more than a minute instead of a second.
        Tutorials.tutorialInfoList.Add(new tutorialInfo { Name = "Slow", openTutorialDelay = 60f, tutorialPanelList = [new()] });
        Tutorials.tutorialInfoList.Add(new tutorialInfo { Name = "Quick", tutorialPanelList = [new()] });
        game.Run(0.2);
        Tutorials.activateTutorialByName("Slow");
        Tutorials.activateTutorialByName("Quick");
        game.RunUntil(() => Tutorials.tutorialOpened, 1);
        Assert.Equal("Quick", Tutorials.currentTutorialInfo!.Name);
    }

    [Fact]
    public void ANewOneTakesThePlaceOfAnotherAndTimeGoesOnAsBefore()
    {
        Tutorials.tutorialInfoList.Add(
            new tutorialInfo { Name = "A", setCustomTimeScale = true, customTimeScale = 0.2f, tutorialPanelList = [new(), new()] });
        Tutorials.tutorialInfoList.Add(new tutorialInfo { Name = "B" });
        game.Run(0.2);
        Open("A");
        Assert.Equal(0.2f, game.Scene.Time.Scale);
        // Turning back from the first page stays there and neither closes it nor goes below 0.
        Tutorials.setPreviousPanelOnTutorial();
        Assert.Equal(0, Tutorials.currentTutorialPanelIndex);
        // Reset by hand, because a page that counts as read wouldn't open a second time.
        Tutorials.currentTutorialInfo!.tutorialPlayed = false;
        game.Tap(KeyCode.Escape);
        Assert.False(Tutorials.tutorialOpened);
        Open("A");
        // With a page open this call only closes it, and time is back at 1. The next call is the
        // one that really pauses.
        game.Scene.Find<menuPause>()!.pauseGame();
        Assert.Equal((false, 1f), (Tutorials.tutorialOpened, game.Scene.Time.Scale));

        // From the pause menu it opens at once, changes no time and doesn't count.
        game.Scene.Find<menuPause>()!.pauseGame();
        Tutorials.tutorialInfoList[0].tutorialPlayed = false;
        Tutorials.activateTutorialByName("A");
        // Nothing has run since the request, so the page opened within the call. Time stays at the
        // menu's 0 and doesn't take the page's 0.2.
        Assert.Equal((true, 0f), (Tutorials.tutorialOpened, game.Scene.Time.Scale));
        Transform panel = game[$"{Player}/HUD/Tutorials"].Transform;
        // The later sibling is drawn over the earlier one, so the page has to come after the menu
        // to be seen.
        Assert.True(panel.SiblingIndex > game[$"{Player}/HUD/Pause Menu"].Transform.SiblingIndex);
        Tutorials.activateTutorialByName("B");
        Assert.Equal("B", Tutorials.currentTutorialInfo!.Name);
        // B was given no panels, so the step forward closes it. The game is still paused, and time
        // stays at 0.
        Tutorials.setNextPanelOnTutorial();
        Assert.Equal((false, false, 0f), (Tutorials.tutorialOpened, Tutorials.tutorialInfoList[0].tutorialPlayed, game.Scene.Time.Scale));
    }

    /// <summary>The world doesn't creep on at the pace that it had when the page opened.</summary>
    [Fact]
    public void ASlowMomentEndsWhileSomebodyReads()
    {
        game.Run(0.3);
        tutorialInfo page = Tutorials.tutorialInfoList[0];
        (page.setCustomTimeScale, page.customTimeScale) = (true, 0.5f);
        timeBullet moment = Hero.Get<timeBullet>()!;
        moment.timeBulletEnabled = true;
        // Time is still slowed when the page is asked for, and the slow moment runs out while the
        // page is open.
        moment.activateTimeBulletXSeconds(1f, 0.3f);
        game.Run(0.2);
        Tutorials.activateTutorialByName(page.Name);
        game.Run(3);
        // The page's own 0.5 holds after the slow moment has ended. Closing must then lead to 1
        // and not to the pace that was found when the page opened.
        Assert.Equal((true, 0.5f), (Tutorials.tutorialOpened, game.Scene.Time.Scale));
        Tutorials.closeTutorial();
        Assert.Equal(1f, game.Scene.Time.Scale);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Fits pages that nothing holds back, asked for on foot and out of a fight.
    /// </summary>
    private void Open(string name)
    {
        Tutorials.activateTutorialByName(name);
        game.RunUntil(() => Tutorials.tutorialOpened);
    }

    /// <summary>
    /// Walks forward until the page at the start opens. W is let go only then, and two frames pass
    /// so that neither the key nor its release is taken for a new one by the test that follows.
    /// </summary>
    private void WalkIn()
    {
        game.Run(0.3);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => Tutorials.tutorialOpened);
        game.Scene.Input.Release(KeyCode.W);
        game.Frames(2);
    }
}
