/*
 * Begins each listed way of occupying a player and checks that his claims, which are combined
 * flags, come and go as they should. Activities says which room an activity needs and what it
 * takes at least; Begin performs it by name and returns the component that then has the player.
 * The large theories interrupt that component, or let a second player join or leave meanwhile, and
 * compare the claims with those from before. Smaller tests check occupy, release and interrupt
 * with a sleeper or a callCounter. A new activity needs both a row in the table and a case in
 * Begin.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whatever occupies a character gives back what it took, however it ends.</summary>
public sealed class ActivityTests
{
    /// <summary>All that can occupy a player, where one finds it, and what it takes at least.</summary>
    internal static readonly (string Name, string Room, claims Takes)[] Activities =
    [
        ("inventory", "inventory", claims.fullScreenMenu),
        ("storage", "inventory", claims.fullScreenMenu | claims.atDevice),
        ("map", "map", claims.fullScreenMenu),
        ("weapon wheel", "weapons", claims.smallMenu | claims.view),
        ("free cursor", "weapons", claims.smallMenu | claims.cursor),
        ("console", "console", claims.control | claims.cursor),
        ("friends", "allies", claims.fullScreenMenu),
        ("control modes", "player-modes", claims.smallMenu | claims.cursor),
        ("device", "devices-in-reach", claims.device),
        ("sign", "things-to-read", claims.control | claims.use),
        ("locker", "hiding-places", claims.device | claims.appearance | claims.touch | claims.hidden),
        ("scripted shot", "scripted-shot", claims.control | claims.view | claims.use),
        ("conversation", "conversation", claims.control | claims.use | claims.view),
        ("tutorial", "tutorials", claims.control | claims.hands | claims.devices | claims.menus | claims.view),
        ("ledge", "ledges", claims.control | claims.hands | claims.body),
        ("zipline", "zipline", claims.control | claims.use | claims.body),
        ("vehicle", "getting-in", claims.control | claims.use | claims.driving | claims.body | claims.health),
        ("photo album", "photo-puzzle", claims.fullScreenMenu),
        ("security cameras", "security-cameras", claims.device),
        ("held crate", "taking-things", claims.hands),
        ("phone", "photo-puzzle", claims.hands),
        ("log of missions", "missions", claims.fullScreenMenu),
        ("radio", "radio", claims.fullScreenMenu),
        ("heavy crate", "dragging", claims.hands | claims.weapons | claims.powers | claims.jumping),
        ("crate as a body", "remote-control", claims.control | claims.use | claims.camera),
        ("lifted crates", "telekinesis", claims.hands),
        ("drawn crates", "push-and-pull", claims.hands),
        ("teleport", "teleport", claims.legs | claims.jumping | claims.weapons),
        ("power wheel", "power-wheel", claims.smallMenu | claims.view),
        ("list of powers", "power-wheel", claims.fullScreenMenu),
        ("sleep", "on-foot", claims.control | claims.hands | claims.view),
    ];

    /// <summary>
    /// Feeds two theories, so a row added to the table is tested both for interruptions and for a
    /// player who joins meanwhile.
    /// </summary>
    public static TheoryData<string, string, claims> AllActivities
    {
        get
        {
            TheoryData<string, string, claims> all = [];
            Array.ForEach(Activities, one => all.Add(one.Name, one.Room, one.Takes));
            return all;
        }
    }

    /// <summary>
    /// All interruptions run one after another on the same player, so something left over from one
    /// also disturbs the next beginning. The loss of the component must stay last, because Begin
    /// could not use it again afterwards.
    /// </summary>
    [Theory]
    [MemberData(nameof(AllActivities))]
    public void NothingStaysClaimed(string activity, string room, claims takes)
    {
        using TestGame game = TestGame.Load(room);
        game.Run(0.3);
        playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
        ragdollActivator body = player.Get<ragdollActivator>()!;
        // Shortens the time on the ground, as the blow and the death below have to wait until he
        // is up again.
        body.timeToGetUp = 0.1f;
        // The measure for all later checks. It need not be empty: what the level itself claims at
        // the start has to be there at the end as well.
        claims before = player.claimed;
        Vector3 start = player.Transform.Position;
        (string Name, Action<Component> Happen)[] interruptions =
        [
            ("a pause, and when it is switched off", who =>
            {
                // Menus take the first press for themselves.
                do
                {
                    // Goes on until a press leaves the game unpaused. If the first press pauses,
                    // the second resumes; if an open menu uses up the first and nothing is paused,
                    // one press is enough.
                    game.Tap(KeyCode.Escape);
                    game.Run(0.3);
                }
                while (game.Scene.Find<gameManager>()!.isGamePaused());

                // IsVital gives the new active state here. An object that carries the player stays
                // active and only the component is disabled below; any other object, such as a
                // sign, is switched off as a whole.
                who.Object.SetActive(IsVital(who));
                who.Enabled = false;
                game.Run(0.3);
                who.Object.SetActive(true);
                who.Enabled = true;
            }),
            ("a blow", _ => body.pushCharacter(new Vector3(0f, 2f, -4f))),
            ("death", _ =>
            {
                body.die(player.Transform.Position);
                game.Run(0.5);
                // These claims must be free while he is still dead, not only once he is up again.
                Assert.True(player.isFree(claims.view | claims.body | claims.atDevice | claims.playerMenu), "goes on after death");
                // Brings him back to life, as the next interruption needs a player who can act.
                body.getUp();
            }),
            ("its loss", who => who.Object.Destroy()),
        ];
        foreach ((string name, Action<Component> happen) in interruptions)
        {
            Component who = Begin(game, player, activity);
            game.Run(0.2);
            // The mask lets an activity claim more than its row says, but not less. A row with
            // hands alone also passes if the view is taken.
            Assert.Equal(takes, player.claimed & takes);
            // Destroying this object would take the player along, so nothing would be left to
            // check. As the loss is the last entry, leaving the loop skips nothing else, and the
            // reload below still runs.
            if (name == "its loss" && IsVital(who))
            {
                break;
            }

            happen(who);
            // Begin may leave a key down, as the teleport does with the middle mouse button. A key
            // still held could begin the activity again while the claims are being checked.
            game.Scene.Input.ReleaseAll();
            // After a blow or a death he gets up over several frames, and until then his claims
            // are not those of a free player.
            game.RunUntil(() => !player.isDown && body.currentState == ragdollActivator.ragdollState.animated);
            // Ledges, ziplines and vehicles carry him off, while some cases of Begin rely on the
            // place where the level put him, such as taking the crate in front of him.
            player.Transform.Position = start;
            game.Run(0.5);
            // Here the claims must match exactly, without a mask. The message names those that are
            // too many: with none before and hands now, it says that hands stays claimed.
            Assert.True(before == player.claimed, $"{player.claimed & ~before} stays claimed after {name}");
        }

        // A level that is loaded again must begin with the same claims. The player is looked up
        // anew because the old one belonged to the level before.
        game.Scene.ReloadLevel();
        game.Run(0.3);
        Assert.Equal(before, game.Get<playerController>("Game/Players/Player 1/Character").claimed);
    }

    /// <summary>Whoever joins is a copy of the first as the level made him, whatever that one does now. He can leave again.</summary>
    [Theory]
    [MemberData(nameof(AllActivities))]
    public void WhoJoinsMeanwhileIsFree(string activity, string room, claims takes)
    {
        using TestGame game = Party.Open(room);
        game.Run(0.3);
        playerController first = game.Get<playerController>("Game/Players/Player 1/Character");
        // Taken before the activity begins, this is also what the second player must have, since
        // he is to be as the level made the first.
        claims free = first.claimed;
        Begin(game, first, activity);
        game.Run(0.2);
        // Kept whole, with claims beyond those of the row, so that later checks notice any change
        // to the first player.
        claims taken = first.claimed;
        Assert.Equal(takes, taken & takes);
        playerCharactersManager players = Party.Become(game, 2);
        game.Run(0.3);
        Assert.Equal(["Player 1", "Player 2"], players.playerList.Select(player => player.playerParentGameObject!.Name));
        playerController second = players.playerList[1].playerControllerManager!;
        Assert.Equal((taken, free), (first.claimed, second.claimed));
        // A claim on the body makes it kinematic, so a copy of the first player as he is now, in a
        // vehicle for example, could be stuck from the start. The second must have a working
        // collider and a body that moves.
        Assert.Equal((true, false), (second.Get<CapsuleCollider>()!.Enabled, second.Get<Rigidbody>()!.IsKinematic));

        // The death of one player may end only his own activities, so the first must keep all that
        // he had taken.
        second.Get<ragdollActivator>()!.die(second.Transform.Position);
        game.Run(0.3);
        Assert.Equal(taken, first.claimed);
        // Going back to one player removes the second, and the first must remain with his activity
        // undisturbed.
        Party.Become(game, 1);
        game.Run(0.3);
        Assert.Same(first, Assert.Single(players.playerList).playerControllerManager);
        Assert.Equal(taken, first.claimed);
    }

    /// <summary>Nothing of him stays, and what he used is free for the next one.</summary>
    [Theory]
    [InlineData("vehicle", "getting-in")]
    [InlineData("zipline", "zipline")]
    [InlineData("locker", "hiding-places")]
    [InlineData("security cameras", "security-cameras")]
    [InlineData("heavy crate", "dragging")]
    [InlineData("crate as a body", "remote-control")]
    [InlineData("conversation", "conversation")]
    public void WhoLeavesMeanwhileLeavesNothingBehind(string activity, string room)
    {
        using TestGame game = Party.Open(room);
        game.Run(0.3);
        playerController first = game.Get<playerController>("Game/Players/Player 1/Character");
        Vector3 place = first.Transform.Position;
        // Counted before the second player joins, so that cameras which he or his activity bring
        // along show up as a difference once he is gone.
        int cameras = Count<Camera>();
        playerController second = Party.Become(game, 2).playerList[1].playerControllerManager!;
        // Seven units back, so that the first does not stand in the way of what the second is
        // about to use.
        first.Transform.Position = place - new Vector3(0f, 0f, 7f);
        game.Run(0.3);
        claims free = second.claimed;
        Begin(game, second, activity);
        game.Run(0.3);
        Assert.NotEqual(free, second.claimed);
        // The second leaves in the middle of his activity, without ending it first.
        Party.Become(game, 1);
        game.Run(0.3);
        Assert.Equal((1, cameras), (Count<playerCamera>(), Count<Camera>()));

        first.Transform.Position = place;
        game.Run(0.3);
        // The same thing is used again by the first player. This works only if it no longer counts
        // the one who left as its user.
        Begin(game, first, activity);
        game.Run(0.3);
        Assert.NotEqual(free, first.claimed);

        int Count<T>()
            where T : Component
        {
            List<T> all = [];
            game.Scene.FindAll(all);
            return all.Count;
        }
    }

    /// <summary>
    /// The body has one holder at a time, while the hands can be held by several at once. So the
    /// second sleeper pushes the first one out but leaves the glove its claim.
    /// </summary>
    [Fact]
    public void OnlyOneHasTheBodyAndTheLastToLetGoGivesBackTheHands()
    {
        using TestGame game = TestGame.Load("on-foot");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        sleeper first = game.Scene.Create("First").Add<sleeper>(), second = game.Scene.Create("Second").Add<sleeper>();
        callCounter glove = game.Scene.Create("Glove").Add<callCounter>();
        player.occupy(glove, claims.hands);
        first.tuckIn(player, claims.hands | claims.body);
        second.tuckIn(player, claims.hands | claims.body);
        Assert.False(player.isOccupiedBy(first));
        // A claimed body is kinematic, and changing its holder must not let it go in between for
        // good.
        Assert.True(player.mainRigidbody!.IsKinematic);
        second.wake();
        // With the second sleeper awake nobody holds the body, so it moves again. The hands are
        // still not free, because the glove has held them all along.
        Assert.False(player.mainRigidbody.IsKinematic || player.isFree(claims.hands));
        player.release(glove);
        Assert.Equal(claims.none, player.claimed & claims.hands);
    }

    /// <summary>A device takes the menu on its screen along when it ends.</summary>
    [Fact]
    public void WhatEndsWithAnotherIsNotEndedAgain()
    {
        using TestGame game = TestGame.Load("on-foot");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        callCounter below = game.Scene.Create("Below").Add<callCounter>(), above = game.Scene.Create("Above").Add<callCounter>();
        int endings = 0;
        player.occupy(below, claims.view, interrupt: () => endings++);
        // Begun last, so it is interrupted first. Its handler releases the one below as well, and
        // that one's own handler must then not run: the count of endings stays 0 although the view
        // is free.
        player.occupy(above, claims.view, interrupt: () =>
        {
            player.release(above);
            player.release(below);
        });
        player.interrupt(claims.view);
        Assert.Equal((0, true), (endings, player.isFree(claims.view)));
    }

    /// <summary>What began on top of something else needs it to end itself.</summary>
    [Fact]
    public void TheLastToBeginIsInterruptedFirst()
    {
        using TestGame game = TestGame.Load("on-foot");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        List<string> ended = [];
        foreach (string name in (string[])["first", "second"])
        {
            callCounter who = game.Scene.Create(name).Add<callCounter>();
            // Both hold the hands at the same time. Each handler writes its name before it
            // releases, so the list shows the order in which they were called.
            player.occupy(who, claims.hands, () =>
            {
                ended.Add(name);
                player.release(who);
            });
        }

        // Death is what interrupts both here. The second must end before the first, the reverse of
        // how they began.
        player.Get<ragdollActivator>()!.die(player.Transform.Position);
        game.Run(0.1);
        Assert.Equal(["second", "first"], ended);
    }

    /// <summary>Nobody who does something by a key knows of beds.</summary>
    [Theory]
    [InlineData("weapons")]
    [InlineData("general-powers")]
    [InlineData("telekinesis")]
    [InlineData("wall-walk")]
    [InlineData("gravity-power")]
    [InlineData("taking-things")]
    [InlineData("inventory")]
    [InlineData("photo-puzzle")]
    [InlineData("scan-visor")]
    [InlineData("steered-turret")]
    [InlineData("missions")]
    [InlineData("map")]
    [InlineData("teleport")]
    [InlineData("slow-power")]
    [InlineData("player-modes")]
    [InlineData("remote-control")]
    [InlineData("radio")]
    public void WhoSleepsAnswersNoKey(string room)
    {
        using TestGame game = TestGame.Load(room);
        game.Run(1);
        playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
        game.Scene.Create("Bed").Add<sleeper>().tuckIn(player);
        game.Run(1);
        // Read a second after he fell asleep, when things have settled, and compared with after
        // each key.
        claims asleep = player.claimed;
        Vector3 place = player.Transform.Position;
        Quaternion view = player.playerCameraManager!.Transform.Rotation;
        // Several names of an enum can share one value, and GetValues then returns it repeatedly,
        // so Distinct saves pressing it again. Escape is left out because it opens the pause,
        // which a sleeper may still do.
        foreach (KeyCode key in Enum.GetValues<KeyCode>().Distinct().Where(static key => key is > KeyCode.None and not KeyCode.Escape))
        {
            // Held for a while and then let go for a while, so that things which happen on the
            // press, during the hold or on the release all get their chance.
            game.Hold(0.1, key);
            game.Run(0.1);
            // The exclusive or names the claims that differ, whether they were added or lost
            // through this key.
            Assert.True(player.claimed == asleep, $"{key} begins something: {player.claimed ^ asleep}");
            // Measured from where he lay before the first key, so small shifts from many keys add
            // up and are noticed too.
            Assert.True(Vector3.Distance(place, player.Transform.Position) < 0.02f, $"{key} moves him");
            Assert.True(Rotation.Angle(view, player.playerCameraManager.Transform.Rotation) < 1f, $"{key} turns his head");
        }
    }

    /// <summary>What has the player now.</summary>
    internal static Component Begin(TestGame game, playerController player, string activity)
    {
        // Returns the component whose switching off or loss must end the activity, which is not
        // always the thing that was used. Some cases wait here until it has begun; for the others
        // the tests above run the game for at least 0.2 seconds before they look at the claims.
        switch (activity)
        {
            case "inventory":
                player.Get<inventoryManager>()!.openOrCloseInventory(true);
                return player.Get<inventoryManager>()!;
            case "storage":
                inventoryBankSystem storage = game.Scene.Find<inventoryBankSystem>()!;
                Use(game, player, storage.Transform, -storage.Transform.Forward * 0.9f);
                game.Run(1);
                return storage;
            case "photo album":
                cameraCaptureSystem album = game.Scene.Find<cameraCaptureSystem>()!;
                album.openCaptureGallery();
                return album;
            case "security cameras":
                // Use adds the position of the thing to the offset. With that position taken off
                // here, the player stands at exactly (0, 0, 0.8) in the room, wherever the console
                // hangs.
                Use(game, player, game["Console"].Transform, new Vector3(0f, 0f, 0.8f) - game["Console"].Transform.Position);
                return game.Get<moveCameraToDevice>("Console");
            case "held crate":
                game.Tap(KeyCode.G);
                return player.Get<grabObjects>()!;
            case "map":
                game.Get<mapSystem>("Game/Players/Player 1/HUD").openOrCloseMap(true);
                return game.Get<mapSystem>("Game/Players/Player 1/HUD");
            case "weapon wheel":
                weaponListManager wheel = game.Get<weaponListManager>("Game/Players/Player 1/HUD/Weapon Wheel");
                wheel.selectWeaponsSlots(true);
                return wheel;
            case "free cursor":
                player.Get<playerWeaponsManager>()!.lockOrUnlockCursor(false);
                return player.Get<playerWeaponsManager>()!;
            case "console":
                game.Scene.Find<consoleMode>()!.openOrCloseConsoleMode(true);
                return game.Scene.Find<consoleMode>()!;
            case "friends":
                player.Get<friendListManager>()!.openOrCloseFriendMenu(true);
                return player.Get<friendListManager>()!;
            case "control modes":
                player.Get<playerStatesManager>()!.openOrCloseControlMode(true);
                return player.Get<playerStatesManager>()!;
            case "device":
                // Taking off the console's position makes this a place in the room again, at (5,
                // 0, -0.4).
                Use(game, player, game["Console"].Transform, new Vector3(5f, 0f, -0.4f) - game["Console"].Transform.Position);
                return game.Get<moveCameraToDevice>("Console");
            case "sign":
                Use(game, player, game["Rules"].Transform, new Vector3(0f, 0f, -1f));
                return game.Get<interactionObjectMessage>("Rules");
            case "locker":
                // Nobody hides from somebody who sees him.
                game.Scene.FindPath("Guard")?.DestroyNow();
                Use(game, player, game["Locker"].Transform, new Vector3(0f, 0f, 0.9f));
                return game.Get<hideCharacterFixedPlaceSystem>("Locker");
            case "scripted shot":
                var shot = game.Get<pauseOrResumePlayerControllerAndCameraSystem>("Shot");
                shot.getCurrentPlayer(player.Object);
                shot.pauseOrPlayPlayerComponents(true);
                return shot;
            case "conversation":
                Use(game, player, game["Mira"].Transform, new Vector3(0f, 0f, -1.5f));
                return game.Get<dialogContentSystem>("Mira/Talk");
            case "tutorial":
                playerTutorialSystem tutorials = game.Get<playerTutorialSystem>("Game/Players/Player 1/HUD");
                tutorials.activatingTutorialByNameFromEditor();
                game.Get<tutorialActivatorSystem>("Jumping").activateTutorial(player.Object);
                // Waits for the tutorial to be open, since only then does it have the player.
                game.RunUntil(() => tutorials.tutorialOpened);
                return tutorials;
            case "lifted crates":
                player.Get<otherPowers>()!.grabCloseObjects();
                return player.Get<otherPowers>()!;
            case "drawn crates":
                player.Get<attrackObjectsSystem>()!.inputGrabObjects();
                return player.Get<attrackObjectsSystem>()!;
            case "teleport":
                // Pressed and not released, because the activity lasts as long as the button is
                // held. Whoever calls this has to release it.
                game.Scene.Input.Press(KeyCode.Mouse2);
                game.Run(0.3);
                return player.Get<otherPowers>()!;
            case "power wheel":
                game.Get<powersListManager>("Game/Players/Player 1/HUD/Power Wheel").selectPowersSlots();
                return game.Get<powersListManager>("Game/Players/Player 1/HUD/Power Wheel");
            case "list of powers":
                game.Get<powersListManager>("Game/Players/Player 1/HUD/Power Wheel").editPowersSlots();
                return game.Get<powersListManager>("Game/Players/Player 1/HUD/Power Wheel");
            case "ledge":
                player.Transform.Position = new Vector3(0f, 0f, -2.2f);
                game.Run(0.5);
                // He runs up before he jumps, so that he reaches the ledge. The key stays down
                // until he climbs and is then released, so that it does not steer him any further.
                game.Scene.Input.Press(KeyCode.W);
                game.Run(0.1);
                game.Tap(KeyCode.Space);
                game.RunUntil(() => player.Get<climbLedgeSystem>()!.climbingLedge, 2);
                game.Scene.Input.Release(KeyCode.W);
                return player.Get<climbLedgeSystem>()!;
            case "zipline":
                // The zipline is told who rides it before it is activated, as no key press of a
                // player leads to it here.
                game.Get<zipline>("Zipline").setCurrentPlayer(player.Object);
                game.Get<zipline>("Zipline").activateZipLine();
                return game.Get<zipline>("Zipline");
            case "phone":
                smartphoneDevice phone = game.Get<smartphoneDevice>("Game/Players/Player 1/HUD/Smartphone");
                phone.turnOn();
                return phone;
            case "log of missions":
                objectiveLogSystem log = game.Scene.Find<objectiveLogSystem>()!;
                log.openOrCloseObjectiveMenu(true);
                return log;
            case "radio":
                radioSystem radio = game.Scene.Find<radioSystem>()!;
                radio.inputOpenOrCloseRadio();
                return radio;
            case "heavy crate":
                // Places him 1.2 units in front of the crate and lets him settle there before he
                // takes hold of it.
                player.Transform.Position = game["Heavy Crate"].Transform.Position - new Vector3(0f, 0f, 1.2f);
                game.Run(0.3);
                dragObjectSystem handle = game.Get<dragObjectSystem>("Heavy Crate");
                handle.setCurrentPlayer(player.Object);
                handle.grabObject();
                return handle;
            case "crate as a body":
                player.Get<overrideElementControlSystem>()!.overrideElementControl(game["Blue Crate"]);
                game.Run(0.8);
                return player.Get<overrideElementControlSystem>()!;
            case "vehicle":
                Use(game, player, game["Cart"].Transform, new Vector3(-1.6f, 0f, 0f));
                return game.Get<vehicleHUDManager>("Cart");
            // Serves "sleep" and any name without a case of its own. A misspelt name therefore
            // begins a sleep, and the test fails only if its row asks for something that a bed
            // does not take.
            default:
                sleeper bed = game.Scene.Create("Bed").Add<sleeper>();
                bed.tuckIn(player);
                return bed;
        }
    }

    /// <summary>Without this object there is no player.</summary>
    private static bool IsVital(Component who) => who.Get<playerController>() != null || who.Get<menuPause>() != null;

    /// <summary>Stands beside it and looks at it.</summary>
    private static void Use(TestGame game, playerController player, Transform thing, Vector3 beside)
    {
        player.Transform.Position = thing.Position + beside;
        // The direction from him back to the thing, without its part along his up axis. Standing
        // at (0, 0, -1.5) from it gives (0, 0, 1.5), so he looks along +z and stays upright.
        Vector3 up = player.Transform.Up, way = (-beside).OnPlane(up);
        // If the thing is almost straight above or below him, hardly any direction is left to look
        // in, so his rotation stays as it was.
        if (way.Length() > 0.1f)
        {
            // Body and camera get the same rotation, as turning one alone would leave the other
            // looking elsewhere.
            player.Transform.Rotation = player.playerCameraManager!.Transform.Rotation = Rotation.Look(way.Normalized(), up);
        }

        // Gives the game time to notice that he stands there before the key asks for what is in
        // reach.
        game.Run(0.3);
        game.Tap(KeyCode.E);
    }

    /// <summary>A new way to be occupied: one claim, and everything else follows.</summary>
    public sealed class sleeper : Component
    {
        /// <summary>
        /// Remembered so that wake can find the player again. It is null until tuckIn is called,
        /// and wake does nothing then.
        /// </summary>
        private playerController? guest;

        public void tuckIn(
            playerController who, claims what = claims.control | claims.bothHands | claims.devices | claims.menus | claims.view)
        {
            guest = who;
            // Passing wake as the interrupt is all that ends a sleep from outside. There is no
            // code here for being disabled or destroyed, so the tests that do this to a sleeper
            // show that its claims come back without its help.
            guest.occupy(this, what, interrupt: wake);
        }

        public void wake() => guest.OrNull()?.release(this);
    }
}
