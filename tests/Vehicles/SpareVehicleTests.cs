/*
 * Plays whole levels for some seconds at a time and checks when and where spareVehicles brings a
 * vehicle, to whom it is shown, and how the hunters treat whoever flies. Most tests of the spares
 * take away or spoil the level's own vehicle, or move the player far from it, then let time pass
 * and search the scene. The pattern to copy is an inactive store, into which a copy of the car
 * goes as the kind to be brought. The limits in seconds belong to the checks: a wait that must
 * bring nothing has to be long enough for something to have come.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class SpareVehicleTests
{
    /// <summary>One comes to the place near the player, and no more as long as it stands there.</summary>
    [Fact]
    public void WhoeverWreckedHisCarFindsAnotherOne()
    {
        using var game = TestGame.Load("car");
        Scene scene = game.Scene;
        SceneObject store = scene.Create("Store");
        // The store is switched off before the copy goes in, so that the copy is neither played
        // nor found by the searches. Otherwise the single car expected below would be two.
        store.SetActive(false);
        SceneObject kind = scene.Copy(game["Car"], store.Transform);
        Transform near = scene.Create("Near", new Vector3(10f, 0.2f, -44f)).Transform,
            far = scene.Create("Far", new Vector3(60f, 0.2f, 30f)).Transform;
        // The far place stands first in the list, so the check of X at the end shows that the
        // choice goes by the player's position and not by the order.
        scene.Create("Spares").Add<spareVehicles>(
            spares => (spares.vehicle, spares.places, spares.notice) = (kind, [far, near], "A car"));
        // The level's own car still stands there, so for 8 seconds the count must stay at one.
        game.Run(8);
        Assert.Single(Cars());

        game.Get<vehicleHUDManager>("Car").destroyVehicleAtOnce();
        // After 4 seconds the wreck has left the scene and no other has come yet, so what comes
        // later can't be mistaken for the old car.
        game.Run(4);
        Assert.Empty(Cars());

        // Whoever stands on a wall has no use for one.
        SceneObject player = game["Game/Players/Player 1/Character"];
        // His up is about to point sideways. As a kinematic body he isn't carried off by gravity
        // meanwhile, so nothing but the direction of his normal differs from before.
        player.Get<Rigidbody>()!.IsKinematic = true;
        player.Get<gravitySystem>()!.setNormal(Vector3.UnitX);
        game.Run(8);
        Assert.Empty(Cars());
        player.Get<gravitySystem>()!.setNormal(Vector3.UnitY);

        // It shoves nobody aside who stands in its place.
        Vector3 before = player.Transform.Position;
        player.Transform.Position = near.Position;
        // Waiting for the message first, and then 4 seconds more, makes the empty list mean that
        // the car is held back, and not merely that its time hasn't come.
        game.RunUntil(() => player.Get<usingDevicesSystem>()!.interactionMessageGameObject!.IsActive, atMost: 8);
        game.Run(4);
        Assert.Empty(Cars());
        player.Transform.Position = before;
        player.Get<Rigidbody>()!.IsKinematic = false;
        game.RunUntil(() => Cars().Count > 0, atMost: 8);
        // Another 8 seconds with the new car standing there: Assert.Single below would fail if a
        // second one followed.
        game.Run(8);
        Assert.Equal(near.Position.X, Assert.Single(Cars()).Transform.Position.X, 1f);

        // Searches afresh and fills a new list at each call, so a list taken earlier doesn't
        // change with the scene.
        List<vehicleHUDManager> Cars()
        {
            List<vehicleHUDManager> found = [];
            scene.FindAll(found);
            return found;
        }
    }

    /// <summary>It may still be locked, or be the goal of a mission.</summary>
    [Fact]
    public void NobodyGetsRoundTheFirst()
    {
        using var game = TestGame.Load("car");
        Scene scene = game.Scene;
        game.Run(0.3);
        SceneObject player = game["Game/Players/Player 1/Character"];
        Transform place = scene.Create("Place", new Vector3(60f, 0.2f, 30f)).Transform;
        scene.Create("Spares").Add<spareVehicles>(spares => (spares.vehicle, spares.places) = (scene.Templates.Find("flyer"), [place]));
        player.Get<Rigidbody>()!.IsKinematic = true;
        // He stands 20 from the place and far from the car, which nobody has driven yet. The 15
        // seconds without a flyer are longer than the 12 allowed at the end, so the difference
        // comes from having driven.
        player.Transform.Position = place.Position + new Vector3(0f, 0f, 20f);
        game.Run(15);
        Assert.Null(scene.Find<flyingController>());
        // Take has to seat him and let him out again, so his body is set free for it and held fast
        // again afterwards. He must also be moved once more, since Take leaves him at the car.
        player.Get<Rigidbody>()!.IsKinematic = false;
        Take(game, player);
        player.Get<Rigidbody>()!.IsKinematic = true;
        player.Transform.Position = place.Position + new Vector3(0f, 0f, 20f);
        // No assert follows: the test rests on the flyer coming within the 12 seconds.
        game.RunUntil(() => scene.Find<flyingController>() != null, atMost: 12);
    }

    /// <summary>
    /// His own stands in a lake, where nobody can drive it, or has run dry. The other one comes right behind him: he is led there, too.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverSankHisCarFindsAnotherOne(bool isSunk)
    {
        using var game = TestGame.Load("car");
        Scene scene = game.Scene;
        SceneObject store = scene.Create("Store");
        store.SetActive(false);
        SceneObject kind = scene.Copy(game["Car"], store.Transform), lake = scene.Copy(
            scene.Templates.Find("water")!, game["Car"].Transform.Position with { Y = 1.7f }, Quaternion.Identity);
        // Six wide and centred on the car, with its height set to 1.7, the water covers the car
        // but not the player, who is moved away below.
        lake.Get<MeshRenderer>()!.Size = new Vector3(6f, 1f, 6f);
        if (!isSunk)
        {
            // The case without water takes the lake out before a frame has run, so that the empty
            // tank is the one thing wrong with the car. Fuel has to be switched on, too, or
            // draining it would mean nothing.
            lake.DestroyNow();
            vehicleHUDManager car = game.Get<vehicleHUDManager>("Car");
            car.vehicleUseFuel = true;
            car.removeFuel(car.fuelAmount);
        }

        Transform player = game["Game/Players/Player 1/Character"].Transform;
        player.Position = new Vector3(30f, 0.1f, -30f);
        // Minus four times his forward direction is a point 4 behind his back, where he wouldn't
        // notice the car without being led to it.
        Transform place = scene.Create("Place", player.Position - (4f * player.Forward)).Transform;
        scene.Create("Spares").Add<spareVehicles>(
            spares => (spares.vehicle, spares.places, spares.notice) = (kind, [place], "A car"));
        playerScreenObjectivesSystem screen = game["Game/Players/Player 1"].GetInChildren<playerScreenObjectivesSystem>()!;
        List<vehicleHUDManager> cars = [];
        game.RunUntil(isThere, atMost: 14);
        game.Run(1);
        Assert.Contains(cars, car => screen.objectAlreadyOnList(car.Object));

        bool isThere()
        {
            cars.Clear();
            scene.FindAll(cars);
            // His own car is sunk or dry, but not destroyed, so it is still found. The new one is
            // there as soon as the count passes one.
            return cars.Count > 1;
        }
    }

    /// <summary>None comes while what he looks for is near.</summary>
    [Fact]
    public void NobodyIsLedFromHisGoalBackToACar()
    {
        using var game = TestGame.Load("car");
        Scene scene = game.Scene;
        SceneObject store = scene.Create("Store");
        store.SetActive(false);
        SceneObject kind = scene.Copy(game["Car"], store.Transform);
        game.Get<vehicleHUDManager>("Car").destroyVehicleAtOnce();
        Transform place = scene.Create("Place", new Vector3(60f, 0.2f, 30f)).Transform;
        // The goal lies 20 from him. His car is destroyed already, so the goal is what holds the
        // spare back; once it is destroyed, a car must come within 10 seconds.
        SceneObject goal = scene.Create("Goal", game["Game/Players/Player 1/Character"].Transform.Position + new Vector3(20f, 0f, 0f));
        scene.Find<screenObjectivesSystem>()!.addElementToScreenObjectiveList(
            goal, false, 0f, true, true, "Objective", false, default, false, 1f);
        scene.Create("Spares").Add<spareVehicles>(spares => (spares.vehicle, spares.places) = (kind, [place]));
        game.Run(10);
        Assert.Null(scene.Find<vehicleHUDManager>());
        goal.Destroy();
        game.RunUntil(() => scene.Find<vehicleHUDManager>() != null, atMost: 10);
    }

    /// <summary>A car out of nothing looks like a fault. Whoever keeps looking there gets one all the same.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ItComesWhereNobodyLooks(bool turnsAway)
    {
        using var game = TestGame.Load("car");
        Scene scene = game.Scene;
        SceneObject store = scene.Create("Store");
        store.SetActive(false);
        SceneObject kind = scene.Copy(game["Car"], store.Transform);
        Transform player = game["Game/Players/Player 1/Character"].Transform, view = game["Game/Players/Player 1/Camera Rig"].Transform;
        // Measured along the camera's view and not along the player's own, since it is the view
        // that decides whether the place is seen.
        Transform place = scene.Create("Place", player.Position + (18f * view.Forward)).Transform;
        scene.Create("Spares").Add<spareVehicles>(spares => (spares.vehicle, spares.places) = (kind, [place]));
        game.Run(1);
        game.Get<vehicleHUDManager>("Car").destroyVehicleAtOnce();
        game.Run(8);
        Assert.Null(scene.Find<vehicleHUDManager>());
        if (turnsAway)
        {
            view.EulerAngles += new Vector3(0f, 180f, 0f);
        }

        // Nothing came in the first 8 seconds. Once the view is turned by half a circle, one
        // second is enough; if he goes on looking, it comes after 3 more at the latest, 11 after
        // the wreck.
        game.RunUntil(() => scene.Find<vehicleHUDManager>() != null, atMost: turnsAway ? 1 : 3);
    }

    /// <summary>Whoever lives again beside his own isn't led to the one that came.</summary>
    [Fact]
    public void NobodyIsSentPastOneToAnother()
    {
        using var game = TestGame.Load("car");
        Scene scene = game.Scene;
        SceneObject store = scene.Create("Store");
        store.SetActive(false);
        SceneObject kind = scene.Copy(game["Car"], store.Transform);
        Transform own = game["Car"].Transform, player = game["Game/Players/Player 1/Character"].Transform;
        Transform place = scene.Create("Place", own.Position + new Vector3(100f, 0.2f, 0f)).Transform;
        // The car must have been driven once, or no other would come while it stands there unused,
        // as NobodyGetsRoundTheFirst shows.
        Take(game, player.Object);
        player.Object.Get<Rigidbody>()!.IsKinematic = true;
        // The place is 100 from his own car, so here he is 70 from his own and 30 from the place.
        player.Position = place.Position + new Vector3(-30f, 0f, 0f);
        scene.Create("Spares").Add<spareVehicles>(
            spares => (spares.vehicle, spares.places, spares.notice) = (kind, [place], "A car"));
        playerScreenObjectivesSystem screen = game["Game/Players/Player 1"].GetInChildren<playerScreenObjectivesSystem>()!;
        game.RunUntil(isLed, atMost: 20);
        // Now he is 45 from the place and 55 from his own car: the one that came is still the
        // nearer, and the arrow must stay. At 4 from his own it has to go within a second.
        player.Position = place.Position + new Vector3(-45f, 0f, 0f);
        game.Run(1);
        Assert.True(isLed());
        player.Position = own.Position + new Vector3(4f, 0f, 0f);
        game.RunUntil(() => !isLed(), atMost: 1);

        bool isLed()
        {
            List<vehicleHUDManager> cars = [];
            scene.FindAll(cars);
            // Looks at every car, his own included, so the last check also demands that no arrow
            // leads to the one he stands beside.
            return cars.Exists(car => screen.objectAlreadyOnList(car.Object));
        }
    }

    /// <summary>Whoever has to fly doesn't wait for ever beside a car.</summary>
    [Theory]
    [InlineData(false, false, 0)]
    [InlineData(true, false, 1)]
    [InlineData(false, true, 1)]
    public void OnlyWhatHelpsHimCounts(bool onlyItsKind, bool drivesItself, int expected)
    {
        using var game = TestGame.Load("car");
        Scene scene = game.Scene;
        Transform place = scene.Create("Place", new Vector3(10f, 0.2f, -44f)).Transform;
        game.Get<vehicleHUDManager>("Car").usedByAI = drivesItself;
        // The level's car stands near and would do, so by default no flyer comes. With onlyItsKind
        // a car doesn't count as a flyer, and one with usedByAI set doesn't count either; in both
        // cases exactly one comes.
        scene.Create("Spares").Add<spareVehicles>(spares =>
            (spares.vehicle, spares.places, spares.onlyItsKind) = (scene.Templates.Find("flyer"), [place], onlyItsKind));
        game.Run(8);
        List<flyingController> flyers = [];
        scene.FindAll(flyers);
        Assert.Equal(expected, flyers.Count);
    }

    /// <summary>Nor does one that flies appear before his eyes: he sees it land, and can take it.</summary>
    [Fact]
    public void AFlyerComesDownFromTheSky()
    {
        using var game = TestGame.Load("flyer");
        Scene scene = game.Scene;
        Transform player = game["Game/Players/Player 1/Character"].Transform, view = game["Game/Players/Player 1/Camera Rig"].Transform;
        // The place is 10 ahead in plain view, where a car would be held back at first. The flyer
        // may come all the same, because it appears high above.
        Transform place = scene.Create("Place", player.Position + (10f * view.Forward) + (0.2f * Vector3.UnitY)).Transform;
        scene.Create("Spares").Add<spareVehicles>(spares =>
            (spares.vehicle, spares.places, spares.beginsAtOnce) = (scene.Templates.Find("flyer"), [place], true));
        game.Run(2);
        game["Flyer"].Destroy();
        flyingController? flyer = null;
        // The search also keeps what it finds, so the height below is measured as soon as the
        // flyer is there, before it has sunk far.
        game.RunUntil(() => (flyer = scene.Find<flyingController>()) != null, atMost: 8);
        vehicleHUDManager hub = flyer!.Get<vehicleHUDManager>()!;
        // Read while it is still in the air. The same value after touchdown proves that the
        // landing did no harm.
        float whole = hub.life.amount;
        Assert.True(flyer.Transform.Position.Y > place.Position.Y + 15f);
        game.RunUntil(() => flyer.Transform.Position.Y < place.Position.Y + 0.2f, atMost: 10);
        game.Run(1);
        // The speed is rounded to one decimal, so a tremble below about 0.05 still counts as
        // standing.
        Assert.Equal((whole, 0f), (hub.life.amount, MathF.Round(flyer.mainRigidbody!.Velocity.Length(), 1)));
        Assert.InRange(Vector3.Distance(flyer.Transform.Position, place.Position), 0f, 0.5f);
    }

    /// <summary>One that comes right before him bars his way home.</summary>
    [Fact]
    public void WhoeverWalksHomeMeetsNoFlyer()
    {
        using var game = TestGame.Load("homeward");
        game.Run(1);
        foreach (string done in (ReadOnlySpan<string>)["Gorge", "Needle", "Hill fire", "Hill", "Heart"])
        {
            game.Get<objectiveEventSystem>("Home before night").addSubObjectiveComplete(done);
        }

        game.Run(1);
        Vector3 pad = game["Spare flyers/Home"].Transform.Position;
        // He is put about 14.4 from the pad, measured on the ground: the root of 12² + 8². Flyers
        // elsewhere are allowed, and so is none at all; what counts is that nobody finds one
        // within 8 of the pad.
        game["Game/Players/Player 1/Character"].Transform.Position = pad + new Vector3(12f, 1f, 8f);
        game.Run(12);
        List<flyingController> flyers = [];
        game.Scene.FindAll(flyers);
        Assert.DoesNotContain(flyers, flyer => Vector3.Distance(flyer.Transform.Position, pad) < 8f);
    }

    /// <summary>"At the shore" means his own: to the next island he would have to swim.</summary>
    [Theory]
    [InlineData(-96f, -46f)]
    [InlineData(34f, -92f)]
    [InlineData(-44f, -4f)]
    [InlineData(-118f, 42f)]
    [InlineData(72f, 108f)]
    [InlineData(-70f, -110f)]
    [InlineData(126f, -74f)]
    [InlineData(0f, 60f)]
    public void OnEachIslandOfTheLakeOneComesThatDrivesOff(float x, float z)
    {
        using var game = TestGame.Load("the-lake");
        game.Run(0.5);
        playerController hero = game.Get<playerController>("Game/Players/Player 1/Character");
        // He is set down at height 6 and falls to the ground. A vehicle counts as his if it is
        // within 40 of him, whether it stood there from the start or has just come.
        hero.Transform.Position = new Vector3(x, 6f, z);
        List<vehicleHUDManager> all = [];
        vehicleHUDManager? own = null;
        game.RunUntil(
            () =>
            {
                all.Clear();
                game.Scene.FindAll(all);
                own = all.Find(one => Vector3.Distance(one.Transform.Position, hero.Transform.Position) < 40f);
                return own != null;
            },
            atMost: 12);
        game.Run(1);
        Vector3 start = own!.Transform.Position;
        // Seats him without the walk to the door, so the test depends on the vehicle and the
        // ground alone.
        own.IKDrivingManager!.setDriverExternally(hero.Object);
        game.Hold(3, KeyCode.W);
        // At least 8 shows that it isn't stuck; more than 100 would mean that it was flung away.
        // An upward part of 0.7 allows a tilt of about 45 degrees.
        Assert.InRange(Vector3.Distance(start, own.Transform.Position), 8f, 100f);
        Assert.InRange(own.Transform.Up.Y, 0.7f, 1f);
    }

    /// <summary>One arrow and one message, however many have come; also for one that comes right behind somebody.</summary>
    [Fact]
    public void OnlyTheLastThatCameIsShown()
    {
        using var game = TestGame.Load("car");
        Scene scene = game.Scene;
        SceneObject store = scene.Create("Store");
        store.SetActive(false);
        SceneObject kind = scene.Copy(game["Car"], store.Transform);
        Transform first = scene.Create("First", new Vector3(10f, 0.2f, -44f)).Transform,
            second = scene.Create("Second", new Vector3(60f, 0.2f, 30f)).Transform;
        game.Get<vehicleHUDManager>("Car").destroyVehicleAtOnce();
        scene.Create("Spares").Add<spareVehicles>(
            spares => (spares.vehicle, spares.places, spares.notice) = (kind, [first, second], "A car"));
        Transform player = game["Game/Players/Player 1/Character"].Transform;
        player.Object.Get<Rigidbody>()!.IsKinematic = true;
        playerScreenObjectivesSystem screen = game["Game/Players/Player 1"].GetInChildren<playerScreenObjectivesSystem>()!;
        foreach (Transform place in (Transform[])[first, second])
        {
            // He stands 4.5 beside the place: near enough for it to be chosen, but not in the way
            // of the car.
            player.Position = place.Position + (4.5f * Vector3.UnitX);
            bool isTold = false;
            for (int i = 0; i < 10; i++)
            {
                game.Run(1);
                // The message vanishes again, so it is sampled after every second and remembered.
                // It must turn up for the first car and be missing for the second.
                isTold |= scene.Find<usingDevicesSystem>()!.interactionMessageGameObject!.IsActive;
            }

            Assert.Equal(place == first, isTold);
            List<vehicleHUDManager> cars = [];
            scene.FindAll(cars);
            // In the second round both cars are in the scene. Single demands exactly one with an
            // arrow, and the distance below proves that it is the one just come.
            vehicleHUDManager shown = Assert.Single(cars, car => screen.objectAlreadyOnList(car.Object));
            Assert.InRange(Vector3.Distance(place.Position, shown.Transform.Position), 0f, 3f);
        }

        // As when the lake is gone, and with it the need of a boat.
        scene.Find<spareVehicles>()!.Object.SetActive(false);
        // Switching the spares off must also take back their marks, or an arrow would go on
        // leading to a car that is no longer offered.
        Assert.DoesNotContain(markRegister.Of(scene).all, static mark => mark.target.Get<vehicleHUDManager>() != null);
    }

    /// <summary>The first stands on a roof over the only car, where no other can come; and nobody loses his for a friend's sake.</summary>
    [Fact]
    public void OfTwoPlayersEachHasOne()
    {
        using var game = TestGame.Load("two-in-a-car");
        Scene scene = game.Scene;
        SceneObject store = scene.Create("Store");
        store.SetActive(false);
        SceneObject kind = scene.Copy(game["Car"], store.Transform);
        game.Run(0.3);
        Transform first = game["Game/Players/Player 1/Character"].Transform, second = game["Game/Players/Player 2/Character"].Transform;
        first.Object.Get<Rigidbody>()!.IsKinematic = second.Object.Get<Rigidbody>()!.IsKinematic = true;
        Take(game, first.Object);
        Transform middle = scene.Create("Middle").Transform, right = scene.Create("Right", new Vector3(25f, 0.1f, 0f)).Transform;
        // The first is 18 above the middle, and the second 9 from the right place but about 26.6
        // from the middle. With a reach of 15 that leaves the right place for the second, and the
        // first must not hold it up.
        first.Position = new Vector3(0f, 18f, 0f);
        second.Position = new Vector3(25f, 0f, 9f);
        scene.Create("Spares").Add<spareVehicles>(
            spares => (spares.vehicle, spares.places, spares.reach, spares.notice) = (kind, [middle, right], 15f, "A car"));
        game.Run(2);
        vehicleHUDManager own = Assert.Single(Cars(), static car => car.Transform.Position.X > 20f);

        // Only he is led to it.
        playerScreenObjectivesSystem[] screens =
            [.. new[] { 1, 2 }.Select(number => game[$"Game/Players/Player {number}"].GetInChildren<playerScreenObjectivesSystem>()!)];
        Assert.Equal([false, true], screens.Select(screen => screen.objectAlreadyOnList(own.Object)));

        // Nobody who drives, though it is another one.
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, second.Object);
        game.Run(1.5);
        Assert.False(screens[1].objectAlreadyOnList(own.Object));
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(false, second.Object);
        game.Run(1.5);
        second.Position = new Vector3(25f, 0f, 9f);

        game.Get<vehicleHUDManager>("Car").destroyVehicleAtOnce();
        first.Position = new Vector3(0f, 0f, 3f);
        game.RunUntil(() => Cars().Count == 2);
        // The first one's new car is carried 60 away, so that he lacks one again. The count must
        // still be two after 8 seconds, and the check of own makes sure that the second player's
        // car wasn't given up for it.
        Cars().Find(car => car != own)!.Transform.Position = new Vector3(0f, 0.1f, 60f);
        game.Run(8);
        Assert.Equal(2, Cars().Count);
        Assert.True(own.IsAlive());

        List<vehicleHUDManager> Cars()
        {
            List<vehicleHUDManager> found = [];
            scene.FindAll(found);
            return found;
        }
    }

    /// <summary>Hunters go for whoever flies, and for nobody on foot. Above him they wait, and don't strike each other.</summary>
    [Fact]
    public void HuntersWaitForWhoeverFlies()
    {
        using var game = TestGame.Load("flyer");
        List<Transform> hunters = [];
        for (int i = -1; i <= 1; i++)
        {
            hunters.Add(game.Scene.Copy(
                game.Scene.Templates.Find("hunter")!, new Vector3(i * 10f, 30f, -70f), Quaternion.Identity).Transform);
        }

        game.Run(8);
        // They started at -70, so before anybody flies they may drift by no more than 25 either
        // way.
        Assert.All(hunters, hunter => Assert.InRange(hunter.Position.Z, -95f, -45f));
        flyingController flyer = game.GetIn<flyingController>("Flyer");
        game.Run(4);
        // The upper limit shows that they have come to the flyer, the lower one that none has
        // struck it yet.
        Assert.All(hunters, hunter => Assert.InRange(Vector3.Distance(hunter.Position, flyer.Transform.Position), 3f, 35f));
        game.Tap(KeyCode.E);
        game.Run(20);
        Assert.All(hunters, hunter => Assert.False(hunter.Object.Get<explosiveBarrel>()!.exploded));
        // After the key and 20 seconds more they keep at least 10 away, where 3 was enough before,
        // and none has exploded against another.
        Assert.All(hunters, hunter => Assert.InRange(Vector3.Distance(hunter.Position, flyer.Transform.Position), 10f, 40f));
    }

    /// <summary>High up they circle at the level's border, which is open air to whoever sees it.</summary>
    [Fact]
    public void AHunterDoesNotExplodeAtAnUnseenWall()
    {
        using var game = TestGame.Load("flyer");
        game.Scene.Copy(game.Scene.Templates.Find("unseen-wall")!, new Vector3(0f, 30f, -66f), Quaternion.Identity);
        SceneObject hunter = game.Scene.Copy(game.Scene.Templates.Find("hunter")!, new Vector3(0f, 30f, -70f), Quaternion.Identity);
        // The wall is 4 ahead, which at 25 a second is reached in about 0.16 seconds. Unhindered
        // it would be near -45 after the second; it must be held before -66 and yet be whole.
        hunter.Get<Rigidbody>()!.Velocity = new Vector3(0f, 0f, 25f);
        game.Run(1);
        Assert.InRange(hunter.Transform.Position.Z, -90f, -66f);
        Assert.False(hunter.Get<explosiveBarrel>()!.exploded);
    }

    /// <summary>It comes from behind: an arrow leads there as long as it hunts him.</summary>
    [Fact]
    public void WhoIsHuntedSeesFromWhere()
    {
        using var game = TestGame.Load("flyer");
        SceneObject hunter = game.Scene.Copy(game.Scene.Templates.Find("hunter")!, new Vector3(0f, 30f, -70f), Quaternion.Identity);
        game.Run(0.5);
        // The hunter is there already, but nobody flies: its mere presence mustn't bring an arrow.
        Assert.False(isShown());
        flyingController flyer = game.GetIn<flyingController>("Flyer");
        game.Run(0.2);
        Assert.True(isShown());
        // Set back 120 behind the flyer, it is too far off to be hunting, and the arrow must be
        // gone within 0.2 seconds.
        hunter.Transform.Position = flyer.Transform.Position - new Vector3(0f, 0f, 120f);
        game.Run(0.2);
        Assert.False(isShown());

        bool isShown() => game.Scene.Find<playerScreenObjectivesSystem>()!.objectAlreadyOnList(hunter);
    }

    /// <summary>Who does nothing is hit by each of them, but never by two at once. Who turns away in time is missed.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void HuntersAttackOneAfterTheOther(bool dodges)
    {
        using var game = TestGame.Load("flyer");
        List<explosiveBarrel> hunters = [];
        for (int i = -1; i <= 1; i++)
        {
            hunters.Add(game.Scene.Copy(
                game.Scene.Templates.Find("hunter")!, new Vector3(i * 10f, 30f, -60f), Quaternion.Identity).Get<explosiveBarrel>()!);
        }

        flyingController flyer = game.GetIn<flyingController>("Flyer");
        game.Hold(3, KeyCode.Space);
        List<double> strikes = [];
        int exploded = 0;
        // 28 seconds in steps of 0.02, so that the time of a strike is known closely. In the case
        // that dodges, each turn adds a second of its own.
        for (int i = 0; i < 28 * 50; i++)
        {
            if (dodges && hunters.Exists(hunter => isClose(hunter)))
            {
                game.Hold(1, KeyCode.W);
            }

            game.Run(0.02);
            // Two that explode within the same step make one entry, so the three entries demanded
            // below already rule out a double strike.
            if (hunters.FindAll(hunter => hunter.exploded).Count is var count && count != exploded)
            {
                exploded = count;
                strikes.Add(game.Passed);
            }
        }

        Assert.Equal(dodges ? 0 : 3, strikes.Count);
        // Whoever dodges has an empty list, so that case must be settled before the entries are
        // read. Otherwise more than 4 seconds have to lie between one strike and the next.
        Assert.True(dodges || (strikes[1] > strikes[0] + 4 && strikes[2] > strikes[1] + 4), string.Join(' ', strikes));

        // Attacking alone isn't enough: he turns when the hunter is within 14, since the summary's
        // "in time" is what is tested.
        bool isClose(explosiveBarrel hunter) => hunter.Object.GetInChildren<nearestDriver>() is { isAttacking: true, distance: < 14f };
    }

    /// <summary>He sits in the level's own car for a moment.</summary>
    private static void Take(TestGame game, SceneObject player)
    {
        // The level gets a moment to start before he is seated, and then 0.7 seconds pass, so that
        // the drive is noticed before he is let out.
        game.Run(0.3);
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, player);
        game.Run(0.7);
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(false, player);
    }
}
