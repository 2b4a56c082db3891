/*
 * Plays a level up to a certain moment, saves, loads, and checks that people, things and the
 * player are as they were left. Tests that begin with TestGame.Load mostly go through the private
 * SaveAndLoad, which uses the player's own save menu; those that begin with LoadToSave use the
 * helper of the test game. Many repeat saving and loading in two rounds, because the second save
 * is made from a game that was itself loaded. Objects are identified across a load by path, name
 * or template, and components have to be fetched anew afterwards.
 */
using System.Runtime.CompilerServices;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Whoever loads a saved game finds the level as he left it: who is dead stays dead, what was taken is gone, and what was dropped lies
/// there.
/// </summary>
public sealed class SavedThingsTests
{
    /// <summary>
    /// The save menu sits on the player, while health, hands and movement sit on the character
    /// below him, so both paths are needed.
    /// </summary>
    private const string Player = "Game/Players/Player 1", Character = $"{Player}/Character";

    [Fact]
    public void WhatWasShotTakenAndDroppedIsSoInASavedGame()
    {
        using var game = TestGame.Load("stolen-light");
        game.Run(0.5);
        // Counted before anything happens; later the loaded game must have exactly one fewer of
        // each.
        int guards = CountAlive(game), crates = Count<crate>(game);
        game[Character].Transform.Position = game["Yard guard 2"].Transform.ToWorldPoint(new Vector3(0f, 0.1f, 3f));
        game.RunUntil(() => game.Get<findObjectivesSystem>("Yard guard 2").onSpotted);
        game.Get<health>("Yard guard 2").killByButton();
        List<crate> broken = [];
        game.Scene.FindAll(broken);
        // Passes over a crate that belongs to a player, so the one that breaks is part of the
        // level.
        broken.Find(static one => one.Object.GetInParents<playerController>() == null)!.breakCrate();
        // He is hurt before he is put on the medkit, so that it has something to heal and gets
        // taken.
        game.Get<health>(Character).takeHealth(50f);
        game[Character].Transform.Position = game["Medkit by the road"].Transform.Position;
        game.Run(1);
        Drop(game, "Coins", 7);
        game.Run(1);
        // Read a second after the drop, when the things have come to rest, since later places are
        // compared with these.
        Vector3 coins = game["Coins (inventory)"].Transform.Position, pistol = Find(game, "dropped-pistol").Transform.Position;

        // Twice, since the second save knows nothing of the things themselves any more.
        for (int round = 0; round < 2; round++)
        {
            SaveAndLoad(game);
            Assert.Equal(guards - 1, CountAlive(game));
            Assert.Equal(crates - 1, Count<crate>(game));
            Assert.Null(game.Scene.FindPath("Medkit by the road"));
            // The other medkit must still be there, or a load that simply lost all of them would
            // pass.
            Assert.NotNull(game.Scene.FindPath("Medkit in the corner"));
            Assert.Equal(7, CountCoins(game));
            Assert.InRange(Vector3.Distance(coins, game["Coins (inventory)"].Transform.Position), 0f, 0.5f);
            Assert.InRange(Vector3.Distance(pistol, Find(game, "dropped-pistol").Transform.Position), 0f, 0.5f);
        }

        // The last page doesn't forget the dead who saw him.
        game.Get<levelEnd>("End").finish();
        Assert.NotEqual("Nobody saw you.", game.Get<Text>("End/Last Page/Panel/Sightings").Value);

        // A new game begins with all of them.
        game.Scene.LoadLevel("stolen-light");
        game.Run(0.5);
        // All guards are alive again, so what was saved hasn't leaked into a level that is started
        // afresh.
        Assert.Equal(guards, CountAlive(game));

        // The dead keep their guard component and are still found, so they have to be sorted out
        // by their health.
        static int CountAlive(TestGame game)
        {
            List<findObjectivesSystem> all = [];
            game.Scene.FindAll(all);
            return all.Count(static guard => !applyDamage.checkIfDead(guard.Object));
        }

        // Adds up the amounts instead of counting the pickups, so it doesn't matter whether the
        // seven coins lie as one heap or several.
        static int CountCoins(TestGame game)
        {
            List<pickUpObject> all = [];
            game.Scene.FindAll(all);
            return all.FindAll(static pickup => pickup.Object.Name == "Coins (inventory)").Sum(static pickup => pickup.amount);
        }

        // Demands exactly one, so a thing that loading doubled fails here as well as one that it
        // lost.
        static SceneObject Find(TestGame game, string template)
        {
            List<pickUpObject> all = [];
            game.Scene.FindAll(all);
            return Assert.Single(all, pickup => pickup.Object.Template == template).Object;
        }
    }

    /// <summary>Nobody thinks, is aimed at, drops his gun or tells of his death once more.</summary>
    [Fact]
    public void TheDeadLieWhereTheyFell()
    {
        using var game = TestGame.Load("stolen-light");
        game.Run(0.5);
        game.Get<health>("Yard guard 2").killByButton();
        // Gives the body time to come to rest and the gun time to fall, for both are measured
        // next.
        game.Run(5);
        (Vector3 hips, Vector3 head) = Lie(game);
        int guns = CountPickups(game);
        for (int round = 0; round < 2; round++)
        {
            SaveAndLoad(game);
            (Vector3 hipsNow, Vector3 headNow) = Lie(game);
            Assert.InRange(Vector3.Distance(hips, hipsNow), 0f, 0.4f);
            Assert.InRange(Vector3.Distance(head, headNow), 0f, 0.5f);
            Assert.True(game.Get<findObjectivesSystem>("Yard guard 2").paused);
            Assert.Equal("Untagged", game["Yard guard 2"].Tag);
            // One more pickup would mean that the dead guard had dropped his gun again while the
            // game was loaded.
            Assert.Equal(guns, CountPickups(game));
            Assert.False(game.Get<playerWeaponsManager>("Yard guard 2").weaponsList.Exists(static weapon => weapon.weaponEnabled));
        }

        // Two bones instead of one, so that a body which lies at the right place but the wrong way
        // round is noticed.
        static (Vector3 Hips, Vector3 Head) Lie(TestGame game)
        {
            Animator figure = game.Get<Animator>("Yard guard 2");
            return (figure.Bone(HumanBone.Hips)!.Position, figure.Bone(HumanBone.Head)!.Position);
        }

        static int CountPickups(TestGame game) => Count<pickUpObject>(game);
    }

    /// <summary>And not on top of it.</summary>
    [Fact]
    public void WhoeverLiesDeadUnderATableDoesSoInALoadedGame()
    {
        using var game = TestGame.FromObjects("""
            { "template": "grid-floor" }, { "template": "game" }, { "template": "guard", "name": "Guard", "position": [0, 0, 6] },
            { "name": "Table", "position": [0, 0.5, 8.9], "solid": { "size": [4, 0.06, 4] } },
            """);
        game.Run(0.3);
        game.Get<health>("Guard").killByButton();
        game.Run(5);
        // Pushes him under the table, whose plate reaches from z = 6.9 to 10.9 with its underside
        // at 0.47.
        game.Get<ragdollActivator>("Guard").characterBody!.Transform.Position += new Vector3(0f, 0f, 2.4f);
        game.Run(1);
        for (int round = 0; round < 2; round++)
        {
            // Hips below 0.4 and beyond 7.2 are under the plate, not on it. The first round asks
            // this before any save and so proves the set-up; the assertion after the loop covers
            // the last load.
            Assert.True(Hips() is { Y: < 0.4f, Z: > 7.2f }, $"round {round}: {Hips()}");
            game.SaveAndLoad();
            game.Run(1);
        }

        Assert.InRange(Hips().Y, 0f, 0.4f);

        Vector3 Hips() => game.Get<Animator>("Guard").Bone(HumanBone.Hips)!.Position;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverSavesWithACrateInHisHandsHasItThereAgain(bool isFirstPerson)
    {
        using var game = TestGame.Load("stolen-light");
        game.Run(0.3);
        grabObjects hands = game.Get<grabObjects>(Character);
        List<grabPhysicalObjectSystem> things = [];
        game.Scene.FindAll(things);
        // Any crate that can be grabbed will do, so the test doesn't depend on a name in the
        // level.
        SceneObject crate = things.Find(static thing => thing.objectToGrabParent != null)!.objectToGrabParent!;
        string name = crate.Name;
        // He is put 1.1 metres from the crate along z, within arm's length.
        game[Character].Transform.Position = crate.Transform.Position - (Vector3.UnitZ * 1.1f);
        if (isFirstPerson)
        {
            game.Tap(KeyCode.V);
        }

        game.Run(0.5);
        hands.grabCurrenObject(crate);
        game.Run(1);
        Assert.Equal(crate, hands.objectHeld);
        SaveAndLoad(game);
        hands = game.Get<grabObjects>(Character);
        // Compared by name, because the crate in the loaded game is another object than the one
        // taken above.
        Assert.Equal(name, hands.objectHeld?.Name);
        game.Run(1);
        Assert.True(hands.isCarryingPhysicalObject());
        hands.dropObject();
        // Saves with empty hands, too: a hold remembered from the earlier save must not come back.
        SaveAndLoad(game);
        Assert.False(game.Get<grabObjects>(Character).isGrabbedObject());
    }

    /// <summary>Its gravity takes what it finds inside out of all hands, but he had it in his when he came.</summary>
    [Fact]
    public void ACrateStaysInTheHandsOfWhoeverIsSavedOnAPlanet()
    {
        using var game = TestGame.LoadToSave("small-planet");

        // As on most screens: a frame may come and go before the zone acts.
        game.FrameLength = 1d / 60d;
        SceneObject crate = game["High Crate"];
        // Given in his own coordinates, because on a planet his upwards needn't be the world's.
        crate.Transform.Position = game[Character].Transform.ToWorldPoint(new Vector3(0f, 1.2f, 2f));
        game.Get<grabObjects>(Character).grabCurrenObject(crate);
        game.Run(1);
        for (int round = 0; round < 2; round++)
        {
            // The first round checks the hold before any save, the second one after the first
            // load; the last load is checked below the loop.
            Assert.Equal("High Crate", game.Get<grabObjects>(Character).objectHeld?.Name);
            game.SaveAndLoad();
            game.Run(1);
        }

        Assert.Equal("High Crate", game.Get<grabObjects>(Character).objectHeld?.Name);
    }

    /// <summary>By the device that began it, so that the same key lets go.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverSavesWhileHeDragsACrateHasHoldOfItAgain(bool atCheckpoint)
    {
        using var game = TestGame.LoadToSave("dragging");
        Moments.Find("drags a crate").Begin(game);
        game.Run(1);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint);
            game.Run(1);
            Assert.True(game.Get<dragObjectSystem>("Heavy Crate").objectGrabbed);
            // The flag alone could be set without any effect, so the crate must also follow him
            // when he walks backwards.
            Vector3 place = game["Heavy Crate"].Transform.Position;
            game.Hold(1.5, KeyCode.S);
            Assert.True(Vector3.Distance(place, game["Heavy Crate"].Transform.Position) > 0.4f);
        }

        // The key has to work in the loaded game just as it would have without loading.
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.False(game.Get<dragObjectSystem>("Heavy Crate").objectGrabbed);
        // Having let go is saved as well; the earlier hold must not return.
        game.SaveAndLoad(atCheckpoint);
        game.Run(1);
        Assert.False(game.Get<dragObjectSystem>("Heavy Crate").objectGrabbed);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatTheGravityGunHoldsItHoldsAgain(bool atCheckpoint)
    {
        using var game = TestGame.LoadToSave("gravity-gun");
        Moments.Find("holds a thing with the gravity gun").Begin(game);
        // Lets go of whatever keys the moment above still holds down, so that only the state of
        // the gun counts from here on.
        game.Scene.Input.ReleaseAll();
        game.Run(1.5);
        Gun().grabCurrenObject(game["Crate"]);
        game.Run(1);
        // The gun's own name for what it holds is kept, and each round must find the same one.
        string name = Gun().objectHeld!.Name;
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint);
            game.Run(2);
            Assert.Equal(name, Gun().objectHeld?.Name);
        }

        // Lets go of the thing, so that the last save has nothing to bring back.
        game.Tap(KeyCode.H);
        game.Run(2);
        game.SaveAndLoad(atCheckpoint);
        game.Run(2);
        Assert.Null(Gun().objectHeld);

        // Searches on each call, since a gun from before the load would report the old state.
        gravityGun Gun() => game.Scene.Find<gravityGun>()!;
    }

    /// <summary>However fast he swung it round in that moment, it only falls.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatAPowerHeldIsNotThrownByLoading(bool atCheckpoint)
    {
        using var game = TestGame.LoadToSave("telekinesis");
        Moments.Find("lifts crates by a power").Begin(game);
        game.Run(1.5);
        List<Rigidbody> lifted = [];
        game.Scene.FindAll(lifted);
        // Paths are kept, not bodies, because the bodies have to be found again in the loaded
        // game.
        string[] names = [.. lifted.Where(static body => heldThing.Of(body.Object) != null).Select(static body => body.Object.Path)];
        // Without anything lifted there would be nothing to measure afterwards.
        Assert.NotEmpty(names);
        // Fifteen frames of quick turning give the crates speed sideways, which would carry them
        // far if it were kept on loading.
        for (int i = 0; i < 15; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(40f, 0f));
            game.Frames(1);
        }

        Vector3[] places = [.. names.Select(name => game[name].Transform.Position)];
        game.Scene.Input.ReleaseAll();
        game.SaveAndLoad(atCheckpoint);
        game.Run(2);
        // Leaves out the height, because the crates are meant to fall; only the way sideways
        // counts, and the farthest one decides.
        float farthest = names.Select((name, i) => (game[name].Transform.Position - places[i]).OnPlane(Vector3.UnitY).Length()).Max();
        Assert.InRange(farthest, 0f, 0.9f);
    }

    /// <summary>Authors give many things one name, and another one comes first.</summary>
    [Fact]
    public void OfSeveralCratesHeHasHisOwnInHisHandsAgain()
    {
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "carried-crate", "name": "Crate", "stand": [0, 0, 12] },
            { "template": "carried-crate", "name": "Crate", "stand": [0, 0, 1.1] },
            """);
        game.Run(0.5);
        List<grabPhysicalObjectSystem> things = [];
        game.Scene.FindAll(things);
        grabObjects hands = game.Get<grabObjects>(Character);
        // The second one in the level is the near one, 1.1 metres away. A search by name would
        // come upon the one at 12 first.
        hands.grabCurrenObject(things[1].objectToGrabParent!);
        game.Run(1);
        Assert.Equal(things[1].objectToGrabParent, hands.objectHeld);

        // Half turned he has it at his chest.
        game.Hold(0.5, KeyCode.W);
        game.Hold(0.3, KeyCode.A);
        game.SaveAndLoad();
        game.Run(1);
        Assert.True(game.Get<grabObjects>(Character).isGrabbedObject());
        Assert.False(game.Get<playerController>(Character).crouching);
        // The path finds the first crate, which must still stand at z = 12. Had loading given him
        // the wrong one, it would be at his chest.
        Assert.Equal(12f, game["Crate"].Transform.Position.Z, 0.3f);
    }

    [Fact]
    public void WhatIsGoneLeavesTheMemory()
    {
        using var game = TestGame.Load("stolen-light");
        game.Run(0.5);
        // Only weak references come back, so the test itself keeps none of the things alive. A
        // third of them may survive; of 20 things that would be 6.
        List<WeakReference> gone = DestroyLooseThings(game);
        game.Run(1);
        // Collects only after a second of play, in which the game can drop what it still remembers
        // of the destroyed things.
        GC.Collect();

        // Somebody may still know what he touched last, and missions know what they were about.
        Assert.InRange(gone.Count(static thing => thing.IsAlive), 0, gone.Count / 3);

        // Kept out of line so that its local list of objects is gone from the stack by the time of
        // the collection; inlined, it could keep them alive.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static List<WeakReference> DestroyLooseThings(TestGame game)
        {
            // Takes the roots that have a body somewhere below them, but leaves out those that
            // contain a player.
            List<SceneObject> things = [.. game.Scene.Roots.Select(static root => root.Object)
                .Where(static thing => thing.GetInChildren<Rigidbody>() != null && thing.GetInChildren<playerController>() == null)];
            // With too few things the share that survives would say little, so the choice itself
            // is checked.
            Assert.InRange(things.Count, 15, 100);
            things.ForEach(static thing => thing.Destroy());
            return [.. things.Select(static thing => new WeakReference(thing))];
        }
    }

    [Fact]
    public void AChestStaysOpenAndKeepsWhatWasLeftInIt()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.3);
        game.Get<chestSystem>("Chest").activateDevice();
        game.Run(0.5);
        Assert.Equal(["dropped-coins", "dropped-medkit"], Content(game));
        List<pickUpObject> inside = [];
        game["Chest"].GetInChildren(inside);
        game[Character].Transform.Position = game["Chest"].Transform.ToWorldPoint(new Vector3(0f, 0f, 1f));
        game.Run(0.3);
        // Tells the pickup who is using it before it is picked up, as the button press alone names
        // nobody.
        inside.Find(static pickup => pickup.Object.Template == "dropped-medkit")!.Object.GetInChildren<electronicDevice>()!.Object.Send(
            "setCurrentUser", game[Character]);
        inside.Find(static pickup => pickup.Object.Template == "dropped-medkit")!.pickObjectByButton();
        game.Run(0.5);
        // Makes sure that the medkit has really gone before the save, and that the coins haven't.
        Assert.Equal(["dropped-coins"], Content(game));
        SaveAndLoad(game);
        Assert.True(game.Get<chestSystem>("Chest").opened);
        Assert.Equal(["dropped-coins"], Content(game));

        // Sorted, because the order in which the pickups are found isn't what is tested.
        static IEnumerable<string> Content(TestGame game)
        {
            List<pickUpObject> inside = [];
            game["Chest"].GetInChildren(inside);
            return inside.Select(static pickup => pickup.Object.Template!).Order();
        }
    }

    /// <summary>They are back, but not in the hand of somebody who has put them away since.</summary>
    [Fact]
    public void PowersThatWereFoundAreKept()
    {
        using var game = TestGame.Load("old-station");
        game.Run(0.3);
        powersAndAbilitiesSystem powers = game.Get<powersAndAbilitiesSystem>(Character);
        powers.enableGeneralPower("Push");
        powers.enableGeneralPower("Teleport");
        // Puts the powers away again after finding them, so that owning them and having them in
        // hand can be told apart after loading.
        game.Get<otherPowers>(Character).setPowersModeState(false);
        Assert.True(game.Get<otherPowers>(Character).teleportingEnabled);
        SaveAndLoad(game);
        Assert.True(game.Get<otherPowers>(Character).teleportingEnabled);
        Assert.False(game.Get<otherPowers>(Character).powersModeActive);
    }

    [Fact]
    public void WhoDroveASpareCarDrivesOnInIt()
    {
        using var game = TestGame.Load("long-road");
        // The spare cars wait until he has driven one, so without this the wait below would find
        // nothing.
        SitFirstIn(game, "Buggy");
        spareVehicles spares = game.Get<spareVehicles>("Spare buggies");
        Vector3 place = spares.places[3].Position;
        // Beside the place and not on it, so that he isn't in the way of the car that is to come.
        game[Character].Transform.Position = place + new Vector3(3.5f, 0.5f, 0f);
        game.RunUntil(() => Near() != null);
        Near()!.getIKDrivingSystem()!.setDriverExternally(game[Character]);
        game.Run(1);
        Assert.Equal(game[Character], Near()!.getCurrentDriver());
        SaveAndLoad(game);
        game.Run(0.5);
        // The loaded game must have the spare car at its place again and him in it; either one
        // missing fails here.
        Assert.Equal(game[Character], Near()?.getCurrentDriver());

        // Finds the car by where it is, within 8 metres of the place, because it has no fixed path
        // in the level to be found by.
        vehicleHUDManager? Near()
        {
            List<vehicleHUDManager> all = [];
            game.Scene.FindAll(all);
            return all.Find(one => Vector3.Distance(one.Transform.Position, place) < 8f);
        }
    }

    /// <summary>Others come for those who have had one.</summary>
    private static void SitFirstIn(TestGame game, string vehicle)
    {
        // The world waits while somebody reads.
        game.Get<playerTutorialSystem>("Game/Players/Player 1/HUD").tutorialsEnabled = false;
        game.Run(0.5);
        // Gets in and, a moment later, out again; having sat in it once is what counts.
        game.Get<vehicleHUDManager>(vehicle).manualStartOrStopVehicle(true, game[Character]);
        game.Run(0.7);
        game.Get<vehicleHUDManager>(vehicle).manualStartOrStopVehicle(false, game[Character]);
    }

    /// <summary>It doesn't stand up by itself while the game is loaded.</summary>
    [Fact]
    public void ALetterBoxThatWasRunDownStaysDown()
    {
        using var game = TestGame.Load("long-road");
        game.Run(0.5);
        // Exchanges the standing box for the one that was run down, by hand instead of with a car.
        game["Box on the meadow/Standing"].SetActive(false);
        game["Box on the meadow/Run down"].SetActive();
        game.Get<Rigidbody>("Box on the meadow/Run down").AngularVelocity = new Vector3(3f, 0f, 0f);
        game.Run(3);
        // An upward part of 0.4 or less means that it leans by at least 66 degrees, so it lies or
        // hangs over and doesn't stand.
        Assert.InRange(game["Box on the meadow/Run down"].Transform.Up.Y, -1f, 0.4f);
        SaveAndLoad(game);
        game.Get<Rigidbody>("Box on the meadow/Run down").Object.SetActive();
        game.Run(1);
        Assert.InRange(game["Box on the meadow/Run down"].Transform.Up.Y, -1f, 0.4f);
    }

    /// <summary>From the foot of the Needle no place is in sight where one may stand.</summary>
    [Fact]
    public void AMarkerLeadsToTheFlyerThatCame()
    {
        using var game = TestGame.Load("homeward");
        SitFirstIn(game, "Flyer");
        game[Character].Transform.Position = new Vector3(-46f, 17.5f, -21f);
        // It takes a while until a flyer comes and is marked, so the test waits for the marker and
        // not for a fixed time.
        game.RunUntil(() => Marked() != null, atMost: 15);
        SaveAndLoad(game);
        game.Run(0.5);
        game[Character].Transform.Position = Marked()!.Transform.Position + new Vector3(3.5f, 0.5f, 0f);
        game.Run(0.5);
        // Once he is beside it the marker must go, in the loaded game too, which shows that it
        // belongs to the flyer and wasn't left over.
        Assert.Null(Marked());

        // Of all marks it takes the first whose target is a vehicle, and null if there is none.
        SceneObject? Marked() =>
            markRegister.Of(game.Scene).all.FirstOrDefault(static mark => mark.target.Get<vehicleHUDManager>() != null)?.target;
    }

    /// <summary>A checkpoint only passes over its own save, not that of a game which somebody played before.</summary>
    [Fact]
    public void ANewGameIsSavedAtTheCheckpointWhereTheLastOneEnded()
    {
        using var game = TestGame.Load("checkpoints");
        game.Run(0.2);
        Save("the old game");
        Save("the same game");
        // The second save at the same checkpoint was passed over, so the first is still the one in
        // the file.
        Assert.Equal("the old game", Saved());

        game.Scene.LoadLevel("checkpoints");
        game.Run(0.2);
        Save("a new game");
        // After the level has begun anew, the same checkpoint must save again and take the place
        // of the old game's entry.
        Assert.Equal("a new game", Saved());

        // The chapter serves only as a label by which the saves can be told apart afterwards.
        void Save(string chapter)
        {
            game.Get<gameManager>("Game").chapterInfo = chapter;
            game.Get<saveGameSystem>(Player).saveGameCheckpoint(null, 1, 4, overwriteThisCheckpoint: false);
        }

        // Also demands that there is exactly one save, so a new one replaces the old and isn't
        // added to it.
        string Saved() => Assert.Single(game.Get<saveGameSystem>(Player).loadFile()).chapterNumberAndName;
    }

    /// <summary>He doesn't stand there first, to collapse before the player's eyes.</summary>
    [Fact]
    public void WhoSleptLiesInTheLoadedGameAsHeLay()
    {
        using var game = TestGame.Load("stolen-light");
        game.Run(0.5);
        game.Get<health>("Den guard").fallAsleep(12f);
        // By now he has collapsed and lies still, with about eight of his twelve seconds of sleep
        // left.
        game.Run(4);
        Vector3 lay = Hips().Position;
        SaveAndLoad(game);
        // Looks before each frame, so the first picture counts too. A man who stood up or
        // collapsed anew would move his hips by more than 0.15 metres.
        for (int i = 0; i < 200; i++)
        {
            Assert.InRange(Vector3.Distance(lay, Hips().Position), 0f, 0.15f);
            game.Frames(1);
        }

        Assert.True(game.Get<health>("Den guard").sedateActive);
        // The limit covers the rest of his sleep and the time to get up.
        game.RunUntil(() => game.Get<ragdollActivator>("Den guard").currentState == ragdollActivator.ragdollState.animated, atMost: 14);
        game.Run(2);
        // Hips 0.4 metres higher than before show that he really stands; the state alone wouldn't.
        Assert.True(Hips().Position.Y > lay.Y + 0.4f);

        Transform Hips() => game.Get<ragdollActivator>("Den guard").mainAnimator!.Bone(HumanBone.Hips)!;
    }

    /// <summary>Guards go on with their rounds or their sleep, hurt as they were; only whoever fought begins at his post again.</summary>
    [Fact]
    public void GuardsAreWhereTheyWereAndAsTheyWere()
    {
        using var game = TestGame.Load("stolen-light");
        game.Run(0.5);
        Vector3 post = game["Yard guard 1"].Transform.Position, fighterPost = game["Yard guard 2"].Transform.Position;
        Vector3 ridge = game["Ridge guard"].Transform.Position;
        // Far enough from his post that being put back there would be noticed against the 1.5
        // metres allowed later.
        game.RunUntil(() => Vector3.Distance(game["Yard guard 1"].Transform.Position, post) > 4f, atMost: 30);
        game.Get<health>("Yard guard 1").takeConstantDamage(30f);
        game.Get<health>("Den guard").fallAsleep(60f);
        // A guard who isn't part of the level but was called during play; he is hurt, so that his
        // state would show if it passed to another.
        SceneObject late = CallAnother(game);
        late.Get<health>()!.takeConstantDamage(30f);
        game[Character].Transform.Position = game["Yard guard 2"].Transform.ToWorldPoint(new Vector3(0f, 0.1f, 3f));
        game.RunUntil(() => game.Get<findObjectivesSystem>("Yard guard 2").onSpotted);
        // Takes the player far away after the fight has begun, so that it is saved as begun but
        // doesn't go on.
        game[Character].Transform.Position = new Vector3(0f, 1.4f, -70f);
        Vector3 place = game["Yard guard 1"].Transform.Position;
        float life = game.Get<health>("Yard guard 1").healthAmount;

        // What he stands on is elsewhere in the loaded game.
        game["Ridge guard"].Transform.Position = ridge + new Vector3(0f, 20f, 0f);

        SaveAndLoad(game);
        Assert.InRange(Vector3.Distance(game["Yard guard 1"].Transform.Position, place), 0f, 1.5f);
        Assert.Equal(life, game.Get<health>("Yard guard 1").healthAmount);
        // Whoever was in a fight is the exception: he is back at his post, while the others stay
        // where they were.
        Assert.InRange(Vector3.Distance(game["Yard guard 2"].Transform.Position, fighterPost), 0f, 1.5f);
        Assert.InRange(Vector3.Distance(game["Ridge guard"].Transform.Position, ridge), 0f, 1.5f);
        Assert.True(game.Get<health>("Den guard").sedateActive);
        // Falling asleep anew would show the full 60 seconds. Less than that means that the sleep
        // went on, and at least 50 that it didn't lose much.
        Assert.InRange(game.Get<health>("Den guard").currentSedateDuration, 50f, 59.99f);

        // Whoever is called now isn't the one who was called before.
        SceneObject fresh = CallAnother(game);
        // The new copy comes from the same guard as the earlier one, and must not inherit the 30
        // points which that one lost.
        Assert.Equal(game.Get<health>("Hill guard 1").healthAmount, fresh.Get<health>()!.healthAmount);

        static SceneObject CallAnother(TestGame game)
        {
            SceneObject called = game.Scene.Copy(
                game["Hill guard 1"], game["Hill guard 1"].Transform.Position + Vector3.UnitX, Quaternion.Identity);
            game.Frames(2);
            return called;
        }
    }

    /// <summary>Nobody is healed by loading, nor stands up in a roof; and whoever saved too late, or as he died, can live on.</summary>
    [Theory]
    [InlineData(40f, 60f)]
    [InlineData(95f, 30f)]
    [InlineData(100f, 100f)]
    public void ThePlayerIsAsHurtAsHeWasAndStaysLow(float lost, float left)
    {
        using var game = TestGame.Load("stolen-light");
        game.Run(0.5);
        playerController player = game.Get<playerController>(Character);
        game.Tap(KeyCode.C);
        game.Run(0.5);
        // Shows that he is really crouching before the save, because otherwise the comparison
        // after it would mean nothing.
        Assert.True(player.crouching);
        player.Get<health>()!.takeConstantDamage(lost);
        SaveAndLoad(game);
        player = game.Get<playerController>(Character);
        // Losing 40 leaves the 60 he had. Losing 95 would leave 5, but he gets 30 to go on with,
        // and if he died at 100 he begins with full health.
        Assert.Equal(left, player.Get<health>()!.healthAmount, 1f);
        // Only whoever was alive stays low; after his death he begins standing.
        Assert.Equal(lost < 100f, player.crouching);
        // The flag and the height of the capsule must agree either way, since a tall capsule on a
        // crouching man would stick in a low roof.
        Assert.Equal(player.crouching, player.capsule!.Height == player.capsuleHeightOnCrouch);
    }

    private static int Count<T>(TestGame game)
        where T : Component
    {
        List<T> found = [];
        game.Scene.FindAll(found);
        return found.Count;
    }

    private static void Drop(TestGame game, string thing, int amount)
    {
        inventoryManager inventory = game.Get<inventoryManager>(Character);
        // Picked up one at a time through the inventory, so seven calls give seven pieces.
        for (int i = 0; i < amount; i++)
        {
            inventory.tryToPickUpObjectByName(thing);
        }

        // Empties the whole inventory and not only what was added here, so whatever else he
        // carried falls as well.
        inventory.dropAllInventory();
    }

    private static void SaveAndLoad(TestGame game)
    {
        saveGameSystem menu = game.Get<saveGameSystem>(Player);
        // Allowed to overwrite, or a second save at the same checkpoint would be passed over and
        // the later rounds would load the first one again.
        menu.saveGameCheckpoint(null, 1, 1, overwriteThisCheckpoint: true);
        menu.reloadLastCheckpoint();
        // Lets the loaded game run for half a second before the caller looks at it; components
        // found before this call must be looked up again.
        game.Run(0.5);
    }
}
