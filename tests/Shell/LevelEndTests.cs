/*
 * Checks what happens to all players at once when a level ends or a film runs. A level ends
 * through levelEnd.finish, which first shows a last look and then the page. A film is started by
 * an event of the level or by adding a sharedMoment to some object, and ends when that component
 * is disabled, its object is destroyed or Escape is tapped. The tests compare windows, displays,
 * health, enemies and controls before, during and after such a moment. Show makes either kind for
 * tests that cover both.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class LevelEndTests
{
    [Fact]
    public void WhoReachesTheGoalSeesTheLastPageAndPlaysAgain()
    {
        using var game = TestGame.Load("level-end");
        game.Run(0.5);
        game.Hold(3, KeyCode.W);
        game.RunUntil(() => game["End/Last Page"].IsActive);

        // Nobody keeps watch in this room, so the page doesn't praise anybody for it.
        Assert.False(game["End/Last Page/Panel/Sightings"].IsActive);
        Hand.Click(game, "End/Last Page/Panel/Again");
        game.Run(2);
        Assert.False(game["End/Last Page"].IsActive);
    }

    /// <summary>Both buttons went down in one frame. A film has begun, and nobody sees it behind a menu.</summary>
    [Theory]
    [InlineData("homeward", "Star given")]
    [InlineData("stolen-light", "Lullaby")]
    public void WhoeverPausesAsAFilmBeginsSeesTheFilm(string level, string sequence)
    {
        using TestGame game = TestGame.Load(level);
        game.Run(1);
        eventTriggerSystem film = game.Get<eventTriggerSystem>(sequence);
        // With no delays left, the film's steps are due at once. No frame runs between the event
        // and the key below, so the two meet.
        film.eventList.ForEach(static record => record.secondsDelay = 0f);
        film.activateEvent();
        game.Scene.Input.Tap(KeyCode.Escape);
        game.Frames(5);
        // Time has to run as well: a film at scale 0 would stand still even without a menu.
        Assert.Equal((false, true), (game.Get<menuPause>("Game/Players/Player 1/HUD").gamePaused, game.Scene.Time.Scale > 0f));
    }

    /// <summary>Her death is no sighting either, nor is it one that somebody fought her.</summary>
    [Theory]
    [InlineData(false, "Nobody saw you.")]
    [InlineData(true, "One guard saw you.")]
    public void WhoSawOnlyAFriendSawNobody(bool isPlayerNextThen, string told)
    {
        // The guard cannot be killed, so Ada, 3 units before him, can't end the fight before the
        // test does.
        using var game = TestGame.FromObjects("""
            { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -12] } } }, { "template": "level-end", "name": "End" },
            { "template": "guard", "name": "Guard", "position": [0, 0, 12], "rotation": 180, "health": { "invincible": true } },
            { "template": "ally", "name": "Ada", "position": [0, 0, 9] }
            """);
        playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
        // Hidden, so that Ada is the only one the guard can spot. What he sees of her must not
        // count in the text on the last page.
        player.setVisibleToAIState(false);
        game.RunUntil(() => game.Get<findObjectivesSystem>("Guard").onSpotted);
        if (isPlayerNextThen)
        {
            // Now the player is visible and stands right beside the guard, who has to notice him
            // within the next second. This makes the one sighting that counts.
            player.setVisibleToAIState(true);
            player.Transform.Position = game["Guard"].Transform.ToWorldPoint(new Vector3(0.8f, 0.1f, 0.8f));
        }

        game.Run(1);
        game.Get<health>("Ada").killCharacter();
        game.Run(3);
        game.Get<levelEnd>("End").finish();
        Assert.Equal(told, game.Get<Text>("End/Last Page/Panel/Sightings").Value);
    }

    /// <summary>
    /// The goal lies at the shore, and nobody is at the wheel while all look at the picture, where nobody is led to a place in it.
    /// </summary>
    [Fact]
    public void WhoReachesTheGoalAtFullSpeedStopsBeforeTheLake()
    {
        using var game = TestGame.Load("long-road");
        game.Get<levelEnd>("End").pictured = null;
        Transform car = game["Buggy"].Transform;
        game["Game/Players/Player 1/Character"].Transform.Position = car.ToWorldPoint(new Vector3(-1.8f, 0.3f, 0f));
        game.Run(0.5);

        // What is explained beside the car takes the key first.
        for (int i = 0; i < 4 && !game.Get<vehicleHUDManager>("Buggy").isBeingDriven; i++)
        {
            // Each tap may only close an explanation, so up to four are tried, with a second for
            // each to take effect. The loop ends as soon as he drives.
            game.Tap(KeyCode.E);
            game.Run(1);
        }

        car.SetPose(new Vector3(8f, 2.4f, 334f), Quaternion.Identity);
        // At 20 units a second, four seconds would carry the car 80 units, from 334 to about 414.
        // It has to be stopped between 348 and 359, although W is held throughout.
        car.Object.Get<Rigidbody>()!.Velocity = new Vector3(0f, 0f, 20f);
        game.Hold(4, KeyCode.W);
        Assert.InRange(car.Position.Z, 348f, 359f);
    }

    [Fact]
    public void TheLastLookBelongsToThePictureForFingersToo()
    {
        using var phone = TestGame.LoadOnPhone("level-end");
        phone.Run(0.5);
        SceneObject controls = phone["Game/Players/Player 1/HUD/Touch Controls/Panel"];
        // Shows that the controls were there at all. Otherwise their absence after finish would
        // prove nothing.
        Assert.True(controls.IsActive);
        phone.Get<levelEnd>("End").finish();
        phone.Run(0.5);
        // The page has not come yet, so it is the last look that takes the controls away and not
        // the page.
        Assert.False(phone["End/Last Page"].IsActive);
        Assert.False(controls.IsActive);
    }

    /// <summary>Such as "The lamp is in.", which the last deed still tells: for two, it would stand over one half of the picture.</summary>
    [Fact]
    public void NoWordsStandOverTheLastLook()
    {
        using var game = TestGame.Load("level-end");
        game.Run(0.5);
        inventoryManager bag = game.Scene.Find<inventoryManager>()!;
        usingDevicesSystem devices = game.Scene.Find<usingDevicesSystem>()!;
        // One message is up before the end and the other is asked for after it, so the first has
        // to be taken away and the second kept from showing.
        devices.checkShowObjectMessage("A flyer stands nearby", 5f);
        game.Get<levelEnd>("End").finish();
        bag.showObjectMessage("The lamp is in.", 3f, bag.usedObjectMessage);
        game.Run(0.2);
        Assert.False(devices.interactionMessageGameObject!.IsActive);
        Assert.Equal(0f, bag.usedObjectMessage!.Get<Element>()!.Opacity);
    }

    /// <summary>The same key that pauses the game otherwise.</summary>
    [Fact]
    public void WhoHasSeenEnoughOfTheLastLookReadsTheLastPage()
    {
        using var game = TestGame.Load("level-end");
        game.Run(0.5);
        // Long enough that a page seen after little more than a second can only have come from the
        // key.
        game.Get<levelEnd>("End").secondsBeforePage = 20f;
        game.Get<levelEnd>("End").finish();
        game.Run(1);
        Assert.False(game["End/Last Page"].IsActive);
        game.Tap(KeyCode.Escape);
        game.Run(0.1);
        Assert.True(game["End/Last Page"].IsActive);
        Assert.False(game.Scene.Find<menuPause>()!.gamePaused);
    }

    [Fact]
    public void WhoSkipsAFilmMissesNothingThatHappensInIt()
    {
        using var game = TestGame.Load("homeward");
        game.Run(0.5);
        playerController hero = game.Get<playerController>("Game/Players/Player 1/Character");
        objectiveEventSystem mission = game.Get<objectiveEventSystem>("Home before night");
        game.Get<eventTriggerSystem>("Second lit").activateEvent();
        game.RunUntil(() => game["Awakening"].IsActive);
        game.Run(0.5);
        Assert.False(hero.isFree(claims.legs));
        game.Tap(KeyCode.Escape);
        game.Run(0.2);
        // Awakening is the film itself. What it would have brought about has to be done all the
        // same, only 0.2 seconds after the key: the moth is hungry, and the step "Hill" below is
        // complete.
        Assert.Equal((false, false, true), (game["Awakening"].IsActive, game["Thirst"].IsActive, game["Moth/Hungry"].IsActive));
        Assert.True(mission.objectiveInfoList.Find(static step => step.Name == "Hill")!.subObjectiveComplete && hero.isFree(claims.legs));
        Assert.False(game.Scene.Find<menuPause>()!.gamePaused);
    }

    /// <summary>The same key ends all of them, and none pauses instead.</summary>
    [Theory]
    [InlineData("training-ground", "Film", "Beacon lever")]
    [InlineData("stolen-light", "Yard film", "Lullaby")]
    [InlineData("the-lake", "Last look", "Sluice opens")]
    [InlineData("old-station", "Star/First look", "Waking")]
    public void EveryFilmEndsWhenSomebodyHasSeenEnough(string level, string film, string begins)
    {
        using var game = TestGame.Load(level);
        game.Run(0.5);
        // What starts a film is one component or the other, depending on the level. The call on
        // the one that is missing does nothing.
        game[begins].Get<simpleEventSystem>()?.activateDevice();
        game[begins].Get<eventTriggerSystem>()?.activateEvent();
        game.RunUntil(() => game[film].IsActive, atMost: 8);
        game.Run(0.5);
        game.Tap(KeyCode.Escape);
        game.Run(0.2);
        Assert.Equal((false, false), (game[film].IsActive, game.Scene.Find<menuPause>()!.gamePaused));
        Assert.True(game.Scene.Find<playerController>()!.isFree(claims.hidden));
    }

    /// <summary>No fir grows right before whoever brings the star.</summary>
    [Fact]
    public void NoTreeStandsInTheLastPicture()
    {
        using var game = TestGame.Load("homeward");
        game.Run(0.5);
        // Heights are dropped, so the trees are compared with the line from the eye to the socket
        // as on a map.
        Vector3 eye = game["Evening"].Transform.Position, way = (game["Beacon socket"].Transform.Position - eye).OnPlane(Vector3.UnitY);
        Transform woods = game["Country/High woods"].Transform;
        // Without trees the loop would check nothing and the test would pass.
        Assert.InRange(woods.ChildCount, 100, 400);
        for (int i = 0; i < woods.ChildCount; i++)
        {
            Vector3 tree = (woods.Child(i).Position - eye).OnPlane(Vector3.UnitY);
            // along is how far down the line a tree stands, and beside how far off it. With a way
            // of 30, a tree at along 10 and beside 1 is in the picture and fails; at beside 2, or
            // behind the eye with a negative along, it is fine.
            float along = Vector3.Dot(tree, way.Normalized());
            float beside = (tree - (way.Normalized() * along)).Length();
            Assert.False(along > 0f && along < way.Length() && beside < 1.5f, $"{woods.Child(i).Position}");
        }
    }

    /// <summary>It belongs to all players, and the question how to go on comes after it.</summary>
    [Fact]
    public void AFilmComesBeforeTheScreenOfTheDead()
    {
        using var game = TestGame.Load("fight");
        game.Run(0.5);
        game.Get<health>("Game/Players/Player 1/Character").killCharacter();
        SceneObject screen = game["Game/Players/Player 1/HUD/Death Screen"];
        game.RunUntil(() => screen.IsActive);
        // Begins only after the screen is up, so the screen has to withdraw for the film and
        // return with the cursor afterwards.
        sharedMoment film = game["Crate"].Add<sharedMoment>();
        game.Run(0.1);
        Assert.Equal((false, false), (screen.IsActive, game.Scene.Input.Cursor.IsVisible));
        film.Enabled = false;
        game.Run(0.1);
        Assert.Equal((true, true), (screen.IsActive, game.Scene.Input.Cursor.IsVisible));
    }

    /// <summary>One packs his bag while the other lights the beacon: it would stand over half of the picture.</summary>
    [Theory]
    [InlineData("bag", false)]
    [InlineData("storage", false)]
    [InlineData("parts of a weapon", false)]
    [InlineData("bag", true)]
    public void WhatAllWatchClosesTheWindowOfAFriend(string name, bool isTheEnd)
    {
        // The tuple from Begin can't be declared with using, so a second name for the game takes
        // care of disposing it. Some windows need the character beside a thing, or something
        // prepared, before they can be opened; both steps are left out where the window has none.
        Windows.Window window = Windows.All.First(one => one.Name == name);
        (TestGame game, Grip grip) = Grip.Begin(window.Room, PlayedDevice.Gamepad, "Player 2");
        using TestGame played = game;
        if (window.Beside is { } beside)
        {
            grip.Character.Transform.Position = game[beside.Thing].Transform.Position + beside.Offset;
            game.Run(0.5);
        }

        window.Begin?.Invoke(grip);
        window.Open(grip);
        game.Run(0.6);
        // The button has to be found while the window is open. Otherwise not finding it later
        // would say nothing.
        Assert.NotNull(grip.FindButton("Close", "Done"));
        SceneObject moment = Show(game, isTheEnd);

        game.Run(0.5);
        Assert.Null(grip.FindButton("Close", "Done"));
    }

    /// <summary>Nobody can defend himself while a film holds him.</summary>
    [Fact]
    public void WhoWatchesAFilmIsNotHurtMeanwhile()
    {
        using var game = TestGame.Load("fight");
        game.Run(0.5);
        SceneObject player = game["Game/Players/Player 1/Character"];
        // Waits for the first wound, so that somebody is surely attacking when the film begins.
        game.RunUntil(() => Health() < 100f);
        sharedMoment film = game["Crate"].Add<sharedMoment>();
        float before = Health();
        game.Run(6);
        Assert.Equal(before, Health());
        film.Enabled = false;
        // He also has a moment to find his way back: no harm for 1.5 seconds after the film. The
        // wait that follows shows that the fight was only held up and not ended.
        game.Run(1.5);
        Assert.Equal(before, Health());
        game.RunUntil(() => Health() < before);

        float Health() => applyDamage.getCurrentHealthAmount(player);
    }

    /// <summary>Whoever looks on from a car or stands by would be beaten before all eyes.</summary>
    [Theory]
    [InlineData("guard", false, false)]
    [InlineData("guard", true, true)]
    [InlineData("turret", true, false)]
    [InlineData("turret", false, true)]
    public void NobodyFightsWhileAllWatch(string enemy, bool isInCar, bool isTheEnd)
    {
        // Two fights at once: the enemy at the player or his car, and a guard at Ada. With 9999
        // health that guard outlasts her blows, so her fight cannot end by his death.
        using var game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "car", "name": "Car", "position": [-3, 0.5, 0] },
            { "template": "{{enemy}}", "name": "Enemy", "position": [0, 0, 6], "rotation": 180 },
            { "template": "ally", "name": "Ada", "position": [12, 0, 8] },
            { "template": "guard", "name": "Her enemy", "position": [12, 0, 11], "rotation": 180, "health": { "healthAmount": 9999 } }
            """);
        game.Run(0.5);
        // In the car it is the car that gets hurt, so its health is the one to watch.
        SceneObject hero = game["Game/Players/Player 1/Character"], target = isInCar ? game["Car"] : hero;
        if (isInCar)
        {
            game.Get<vehicleHUDManager>("Car").getIKDrivingSystem()!.setDriverExternally(hero);
        }

        float[] before = Health();
        // Both fights have to be under way before the film begins: Ada's guard has spotted
        // somebody, and the target has lost health.
        game.RunUntil(() => game.Get<findObjectivesSystem>("Her enemy").onSpotted && Health()[0] < before[0]);
        SceneObject film = game.Scene.Create("Film");
        // The page is kept back for 60 seconds, so that the whole wait below falls into the last
        // look.
        if (isTheEnd)
        {
            levelEnd end = film.Add<levelEnd>();
            (end.page, end.secondsBeforePage) = (game.Scene.Create("Page"), 60f);
            end.page.SetActive(false);
            end.finish();
        }
        else
        {
            film.Add<sharedMoment>();
        }

        game.Run(0.1);
        // Measured anew, because hits may still have landed before the moment took hold. Both have
        // to be alive, as the dead could lose nothing more.
        before = Health();
        Assert.All(before, static left => Assert.True(left > 0f));

        // Whoever lies on the ground just then gives up when he stands.
        game.RunUntil(() => !IsFight(), 5);
        game.Run(5);
        Assert.Equal((before[0], before[1], false), (Health()[0], Health()[1], IsFight()));
        // Only a film gives the fight back. The end of the level is never taken back here, so
        // nothing further is expected after it.
        if (!isTheEnd)
        {
            film.Destroy();
            game.RunUntil(() => game.Scene.Find<fightWatch>()!.isAnybodyInDanger());
        }

        // First whatever the enemy attacks, then Ada. The checks above rely on this order.
        float[] Health() => [applyDamage.getCurrentHealthAmount(target), applyDamage.getCurrentHealthAmount(game["Ada"])];
        bool IsFight() => fightWatch.Of(game.Scene).isAnybodyInDanger() || game.Get<findObjectivesSystem>("Her enemy").onSpotted;
    }

    [Fact]
    public void WhoDrivesWhileAFilmBeginsIsNotElsewhereAfterIt()
    {
        using var game = TestGame.Load("the-lake");
        SceneObject craft = game["Second hovercraft"];
        game.Run(0.5);
        craft.GetInChildren<IKDrivingSystem>()!.setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.Run(1);
        game.Hold(3, KeyCode.W);
        // Taken at full drive just before the film, so the 12 units allowed at the end leave room
        // for the craft to run on, but not for it to be put elsewhere.
        Vector3 place = craft.Transform.Position;
        game["Last look"].SetActive();
        game.Run(9);
        Assert.InRange(Vector3.Distance(place, craft.Transform.Position), 0f, 12f);
    }

    [Fact]
    public void AFilmHidesEverybodyAndUncoversNobody()
    {
        using TestGame game = Party.OfTwo("two-players", new(0f, 0f, 0f), new(2f, 0f, 0f));
        playerController[] players =
            [.. new[] { 1, 2 }.Select(number => game.Get<playerController>($"Game/Players/Player {number}/Character"))];
        // Player 2 was hidden before the film. Afterwards only player 1 may be seen again, hence
        // [true, false] at the end.
        players[1].setVisibleToAIState(false);
        sharedMoment film = game.Scene.Create("Film").Add<sharedMoment>();
        Assert.All(players, static player => Assert.False(player.isCharacterVisibleToAI()));
        Element[] before = [.. new[] { "Wounds", "Sights", "Corner/Driving Keys", "Corner/Power Keys" }
            .Select(name => game.Get<Element>($"Game/Players/Player 1/HUD/{name}"))];
        // No frame runs between adding the film and this check, nor between disabling it and the
        // next, so the displays have to change within those calls.
        Assert.All(before, static element => Assert.Equal(0f, element.Opacity));
        film.Enabled = false;
        Assert.All(before, static element => Assert.Equal(1f, element.Opacity));
        Assert.Equal([true, false], players.Select(static player => player.isCharacterVisibleToAI()));
    }

    /// <summary>Not even who hovers below the end of the sky. What friends call out waits.</summary>
    [Fact]
    public void NobodyReadsMessagesInAFilm()
    {
        using var game = TestGame.Load("two-players");
        game.Run(0.3);
        Element message = game.Get<Element>("Game/Players/Player 1/HUD/Device Message");
        usingDevicesSystem reader = game.Get<usingDevicesSystem>("Game/Players/Player 1/Character");
        sharedMoment film = game.Scene.Create("Film").Add<sharedMoment>();
        // Asked for while the film runs. It must not show now, and it is not the one that is read
        // afterwards.
        reader.checkShowObjectMessage("No flyer climbs any higher", 1f);
        interactionObjectMessage voice = game.Scene.Create("Una").Add<interactionObjectMessage>();
        (voice.message, voice.isSaidAloud, voice.showMessageTime, voice.tagToDetect) = ("Una: Look!", true, 1f, ["Player"]);
        // The user is set before the device is activated, so the words are meant for this player.
        voice.setCurrentUser(reader.Object);
        voice.activateDevice();
        game.Run(0.5);
        Assert.Equal(0f, message.Opacity);
        // By now 2.5 seconds have passed, more than the one second for which the voice is to be
        // shown. It can be read after the film only if that second did not start meanwhile.
        game.Run(2);
        film.Enabled = false;
        game.Run(0.5);
        Assert.Equal((true, 1f, "Una: Look!"), (message.Object.IsActive, message.Opacity, message.Object.GetInChildren<Text>()!.Value));
    }

    /// <summary>Stick and mouse are at rest until it ends: nobody looks at the ceiling afterwards.</summary>
    [Fact]
    public void NobodyTurnsHisViewBehindAFilm()
    {
        using var game = TestGame.Load("on-foot");
        game.Run(0.3);
        Transform eye = game.Scene.Find<playerCamera>()!.mainCamera!.Transform;
        Quaternion view = eye.Rotation;
        sharedMoment film = game.Scene.Create("Film").Add<sharedMoment>();
        // Behind the film the mouse may turn the view by less than 1 degree. The same movement
        // after it gives more than 20, which shows that the mouse was not without effect.
        Assert.True(Turn() < 1f);
        film.Enabled = false;
        Assert.True(Turn() > 20f);

        // Moves the mouse by 40 and 10 in each of 20 frames, 800 and 200 in all. The angle is
        // always taken from the view before the film, so a turn that was stored up and let out
        // later would also show.
        float Turn()
        {
            for (int i = 0; i < 20; i++)
            {
                game.Scene.Input.MoveMouseBy(new Vector2(40f, 10f));
                game.Frames(1);
            }

            game.Run(0.3);
            return Rotation.Angle(view, eye.Rotation);
        }
    }

    /// <summary>A console has the whole picture, too, but its keys belong to it.</summary>
    [Fact]
    public void NoFilmHasTheKeysOfADevice()
    {
        Windows.Window console = Windows.All.First(static one => one.Name == "cameras");
        (TestGame game, Grip grip) = Grip.Begin(console.Room, PlayedDevice.Keys, "Player 1");
        using TestGame played = game;
        grip.Character.Transform.Position = console.Place!.Value;
        game.Run(0.4);
        console.Open(grip);
        game.Run(1);
        Element keys = game.Get<Element>($"{grip.Hud}/Camera Keys");
        // The keys have to be visible with the console open, or their vanishing in the film would
        // mean nothing.
        Assert.True(keys.Object.IsActive && keys.Opacity == 1f);
        sharedMoment film = game.Scene.Create("Film").Add<sharedMoment>();
        game.Frames(2);
        Assert.Equal(0f, keys.Opacity);
        film.Enabled = false;
        game.Frames(2);
        Assert.Equal(1f, keys.Opacity);
    }

    /// <summary>One is just being told how all ends. The other reads that, instead of standing there without his displays.</summary>
    [Fact]
    public void WhoWaitsForAFriendsLastTalkSeesWhy()
    {
        using TestGame game = Party.OfTwo("conversation", new(0f, 0f, -1.2f), new(3f, 0f, -2f));
        Element message = game.Get<Element>("Game/Players/Player 2/HUD/Device Message");
        game.Tap(KeyCode.E);
        game.Run(0.5);
        levelEnd end = game.Scene.Create("End").Add<levelEnd>();
        SceneObject page = end.page = game.Scene.Create("Page");
        page.SetActive(false);
        end.finish();
        // Long enough for the page to have come if nobody were talking. It is the talk of player 1
        // that holds it back, and player 2 reads the reason.
        game.Run(8);
        Assert.Equal((true, 1f, false), (message.Object.IsActive, message.Opacity, page.IsActive));
        Assert.Equal(0f, game.Get<Element>("Game/Players/Player 2/HUD/Story/Mission").Opacity);
        Assert.Equal("Waiting for the other player", message.Object.GetInChildren<Text>()!.Value);
        // Ends the talk at one stroke. The message has to go within half a second, and the page
        // may come at last.
        game["Mira/Talk"].DestroyNow();
        game.Run(0.5);
        Assert.False(message.Object.IsActive);
        game.RunUntil(() => page.IsActive, atMost: 5);
    }

    /// <summary>Whoever presses a key once too often still sees the picture, and from where it is taken.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NobodyBeginsATalkOrOpensAMenuWhileAllWatch(bool isTheEnd)
    {
        using var game = TestGame.Load("conversation");
        game.Run(0.5);
        SceneObject moment = Show(game, isTheEnd);

        game.Run(0.2);
        // Checked after each key and not once at the end, since a later key could close what an
        // earlier one had opened.
        foreach (KeyCode key in (KeyCode[])[KeyCode.E, KeyCode.I, KeyCode.M, KeyCode.Tab])
        {
            game.Tap(key);
            game.Run(0.3);
            Assert.False(game.Get<dialogSystem>("Game/Players/Player 1").dialogActive);
            Assert.False(game.Scene.Find<menuPause>()!.playerMenuActive, $"{key} opens something");
        }
    }

    /// <summary>One comes back to life at the checkpoint in the very frame in which the other leads both on.</summary>
    [Fact]
    public void WhoGoesOnWhileASaveLoadsBeginsTheNextLevelAtItsStart()
    {
        const string Character = "Game/Players/Player 1/Character";
        using var game = TestGame.Load("long-road");
        game.Run(0.3);
        // The place where this level begins, measured before any save exists. At the end it tells
        // a fresh start from one at the place of the checkpoint.
        Vector3 start = game[Character].Transform.Position;
        game.Scene.LoadLevel("stolen-light");
        game.Run(0.5);
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.saveGameCheckpoint(null, 1, 1, overwriteThisCheckpoint: true);
        // Both calls run in one action with no frame between them. The load of the checkpoint is
        // asked for first, and goOn has to win over it.
        StepActor.On(game.Scene, () =>
        {
            menu.reloadLastCheckpoint();
            game.Get<levelEnd>("End").goOn();
        });
        game.Run(0.3);
        Assert.Equal("long-road", game.Scene.ActiveLevel);
        Assert.InRange(Vector3.Distance(start, game[Character].Transform.Position), 0f, 0.5f);
        // No save may be left waiting, or it would still count as going on from one after the new
        // level has begun.
        Assert.False(savedProgress.goesOn(game.Scene));
    }

    [Fact]
    public void AnEndWithoutAPageSaysSo()
    {
        // The smallest scene that has an end: one object whose levelEnd has no page set. finish
        // has to report that by name.
        using var game = TestGame.FromText("""{ "objects": [{ "name": "End", "levelEnd": {} }] }""");
        game.ExpectError("levelEnd has no page", () => game.Get<levelEnd>("End").finish());
    }

    /// <summary>A chapter's last picture, or a film for all.</summary>
    private static SceneObject Show(TestGame game, bool isTheEnd)
    {
        // The object is made empty and then gets one of the two components. For the end it also
        // gets a page, since finish reports an error without one.
        SceneObject moment = game.Scene.Create("Moment");
        if (isTheEnd)
        {
            levelEnd end = moment.Add<levelEnd>();
            end.page = game.Scene.Create("Page");
            // Switched off before finish, as it is up to levelEnd to show the page when the last
            // look is over.
            end.page.SetActive(false);
            end.finish();
        }
        else
        {
            moment.Add<sharedMoment>();
        }

        return moment;
    }
}
