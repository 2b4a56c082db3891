/*
 * Changes something in a level, saves and loads it, and checks that the change has survived. A
 * table holds the cases that fit one pattern: a room, a change and a check, which ItIsStillSo
 * takes through two rounds of saving. Cases that need movement, a second player or a particular
 * moment have tests of their own, and some of those run an unsaved twin for the same seconds to
 * compare with. Components are looked up again after a load, by path or by type, because those
 * found earlier belong to the game before it. The private helpers carry out changes and checks
 * that take more than one step.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What players changed in a level stays as they left it, in the first picture already, and after the next save, too.</summary>
public sealed class SavedStateTests
{
    /// <summary>
    /// The path while a game runs. The level descriptions in this class write Players/Player where
    /// the running game has Players/Player 1, so one can't be put in place of the other.
    /// </summary>
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>
    /// The check has to be false in the untouched room and become true after the change, at once or
    /// with time. It is asked again and again while the game runs, also in the loaded game, so it
    /// looks its objects up by path or type each time and keeps none of them.
    /// </summary>
    private static readonly Dictionary<string, (string Room, Action<TestGame> Change, Func<TestGame, bool> IsSo)> Changes = new()
    {
        ["a solved puzzle"] = ("puzzle-table", static game => game.Get<puzzleSystem>("Table").solvePuzzle(),
            static game => IsOpen(game) && game.Get<puzzleSystem>("Table").puzzleSolved),
        ["stones in order"] = ("stones-in-order", PressStones, IsOpen),
        ["a repaired machine"] = ("rail-and-gear", static game => TurnGear(game, degrees: 400),
            static game => IsOpen(game) && game["Workbench/Machine"].Find("rotatoryGear") != null),
        ["a gear that somebody has begun to turn"] = ("rail-and-gear", static game => TurnGear(game, degrees: 80),
            static game => game["Workbench/Machine"].Find("rotatoryGear")?.Transform.LocalEulerAngles.Z is > 75f and < 85f),
        ["an open padlock"] = ("padlock", static game => game.Get<padlockSystem>("Padlock").setCorrectCode(),
            static game => game.Get<chestSystem>("Chest").opened),
        ["a hacked turret"] = ("hacked-turret", static game => game.Get<manageAITarget>("Turret").setCorrectlyHackedState(),
            static game => game["Turret"].Tag == "friend"),
        ["a destroyed turret"] = ("turret", static game => game.Get<health>("Turret").killByButton(),
            static game => game.Scene.FindPath("Turret") == null),
        ["a lever"] = ("simple-devices", static game => game.Get<simpleSwitch>("Power/Use").activateDevice(),
            static game => game.Get<simpleSwitch>("Power/Use").switchTurnedOn && game.Get<simpleEventSystem>("Power").activated
                && game["Power/Hinge"].Transform.LocalEulerAngles.X is > 20f and < 60f),
        ["a thing with two states"] = ("devices-in-reach", static game => game.Get<simpleEventSystem>("Near lamp").activateDevice(),
            static game => game.Get<Light>("Near lamp/Lamp").Enabled),
        ["a lamp with its bulb"] = ("simple-devices", SwitchLampOn,
            static game => game["Lamp switch/Light"].IsActive && game.Get<simpleObject>("Press").working),
        ["a jetpack"] = ("jetpack", static game => game.Get<simpleEventSystem>("Game/Players/Player 1/Character/Switch").activateDevice(),
            static game => game.Get<jetpackSystem>(Character).jetPackEquiped),
        ["a player's mode"] = ("player-modes", static game => game.Get<playerStatesManager>(Character).inputChangeMode(),
            static game => game["Powers Lamp/Lamp"].IsActive && !game["Weapons Lamp/Lamp"].IsActive),
        ["first person"] = ("weapons", static game => game.Tap(KeyCode.V), static game => IsInHisHead(game)),
        ["a heavy crate"] = ("dragging", static game => game["Heavy Crate"].Transform.Position += new Vector3(4f, 0f, 0f),
            static game => game["Heavy Crate"].Transform.Position.X > 3.5f),
        ["rounds in a pistol that he doesn't carry"] = ("dragging", static game => PistolOf(game).clipSize = 7,
            static game => PistolOf(game).clipSize == 7),
        ["a loose ball"] = ("sockets", static game => game["Ball"].Transform.Position += new Vector3(5f, 0f, 0f),
            static game => game["Ball"].Transform.Position.X > 4f),
        ["a crate that was only turned"] = ("dragging",
            static game => game["Heavy Crate"].Transform.Rotation = Rotation.Euler(0f, 40f, 0f),
            static game => game["Heavy Crate"].Transform.EulerAngles.Y is > 35f and < 45f),
        ["a crate that has made its noise"] = ("noise", static game => game.Get<Rigidbody>("Crate over stone").IsKinematic = false,
            static game => !game.Get<noiseSystem>("Crate over stone").useNoise),
        ["a tank"] = ("car", static game => game.Get<vehicleHUDManager>("Car").removeEnergy(30f),
            static game => game.Get<vehicleHUDManager>("Car").boostAmount is > 60f and < 90f),
        ["a car that left its wall"] = ("gravity-car", LeaveWall,
            static game => game.Get<vehicleGravityControl>("Car on the wall").currentNormal.Y > 0.9f),
        ["a turret that was carried off"] = ("hacked-turret", CarryTurretOff,
            static game => game["Turret"].Transform.Position is { X: > 4f, Y: < 0.2f } && game["Turret"].Transform.Up.Y > 0.99f),
        ["a faction that took offence"] = ("allies", static game => game.Scene.Find<factionSystem>()!.isAttackerEnemy(4, "Player"),
            static game => game.Scene.Find<factionSystem>()!.isCharacterEnemy(4, "Player")),
        ["a guard who holds a grudge"] = ("allies", StrikeAda,
            static game => game.Get<findObjectivesSystem>("Ada").checkCharacterFaction(game[Character], damageReceived: false)),
        ["a guard who changed sides"] = ("allies",
            static game => game.Get<characterFactionManager>("Enemy").changeCharacterToFaction("Friend"),
            static game => game.Get<characterFactionManager>("Enemy").isCharacterFriendly("Player")),
        ["a lamp on a weapon"] = ("torch",
            static game => FindLamp(game).setFlashlightState(true), static game => FindLamp(game).isActivated),
        ["a lamp that went out with the last round"] = ("torch", ShootLampDark, static game => FindLamp(game).reloading),
        ["half-set wheels of a padlock"] = ("padlock", SetWheelAfterReset,
            static game => game.Get<padlockSystem>("Padlock").getCurrentCodeOnWheels().StartsWith('3')),
        ["an emptied chest on the map"] = ("map", static game => game.Get<chestSystem>("Chest").activateDevice(),
            static game => markRegister.Of(game.Scene).all.All(static mark => mark.target.Name != "Chest")),
        ["a platform without power"] = ("platforms", static game => game.Get<waypointPlatform>("Ferry").plataformActive = false,
            static game => !game.Get<waypointPlatform>("Ferry").plataformActive),
        ["a mine that somebody fired at a wall"] = ("shooting-range", FireMine,
            static game => game.Scene.Find<laserMine>() is { currentNumberOfContacts: 1 } mine && mine.Object.Find("Beam")!.IsActive
                && mine.Transform.Position.Z is > 44f and < 45f),
    };

    /// <summary>
    /// Only the names go to the test runner; the delegates stay in the table, and ItIsStillSo finds
    /// them again by name.
    /// </summary>
    public static TheoryData<string> Names => [.. Changes.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void ItIsStillSo(string change)
    {
        (string room, Action<TestGame> make, Func<TestGame, bool> isSo) = Changes[change];
        using var game = TestGame.LoadToSave(room);
        // A check that holds from the beginning would let its row pass without any change being
        // saved.
        Assert.False(isSo(game));
        make(game);
        // Some changes take time, as with the gate, whose doors must first sink below -2.
        game.RunUntil(() => isSo(game));
        // What is true only for a moment is over after these two seconds, so the row then fails
        // instead of passing by luck.
        game.Run(2);
        // The second round saves a game that was itself loaded, which finds state that is restored
        // but not recorded again. It is also the round that saves at a checkpoint, so both ways of
        // saving are tried.
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1, frames: 1);
            // So few frames pass that a change which merely plays out again, such as a gate that
            // starts to open anew, would be caught unfinished.
            game.Frames(1);
            Assert.True(isSo(game), $"{change} in round {round}");
        }
    }

    private static void FireMine(TestGame game)
    {
        // Starts at z = 42 and is expected to hang between 44 and 45, so the wall must stop it
        // after 2 to 3 metres.
        projectileSystem mine =
            projectileSystem.create(game.Scene.Templates.Find("laser-mine")!, new Vector3(0f, 2f, 42f), Quaternion.Identity)!;
        mine.setProjectileInfo(ShotLane.Shot());
        // The mine needs this second to reach the wall; only then is a contact counted, and the
        // row wants exactly one.
        game.Run(1);
        ((laserMine)mine).increaseNumberOfContacts();
    }

    private static void ShootLampDark(TestGame game)
    {
        game.Tap(KeyCode.Alpha1);
        game.Run(1.5);
        // The lamp draws on its weapon's ammunition, so its settings are changed here and not any
        // of the lamp's own.
        playerWeaponSystem gun = FindLamp(game).weaponManager!;
        (gun.weaponSettings.clipSize, gun.weaponSettings.remainAmmo) = (1, 0);
        // Switched on only after the ammunition is down to one round with none in reserve. The row
        // then waits until the lamp reports that it is reloading.
        FindLamp(game).setFlashlightState(true);
    }

    /// <summary>
    /// Searches anew on each call, so the same helper serves before the save and after the load.
    /// </summary>
    private static flashlight FindLamp(TestGame game) => game[Character].GetInChildren<flashlight>()!;

    /// <summary>A whole level away from where it was at first.</summary>
    [Fact]
    public void WhatSomebodyCarriesLiesWhereHeStood()
    {
        using var game = TestGame.LoadToSave("carrying");
        // Puts him 0.9 metres from the crate along z and 0.3 below its centre, near enough for the
        // key to take hold of it.
        game[Character].Transform.Position = game["Crate"].Transform.Position - new Vector3(0f, 0.3f, 0.9f);
        game.Run(0.3);
        game.Tap(KeyCode.G);
        // The key alone proves nothing; the crate must be registered as held before he is moved.
        game.RunUntil(() => heldThing.Of(game["Crate"]) != null);
        game.Run(1);
        // He jumps away while the crate stays behind, so that the saved place of the crate has
        // nothing to do with where the level put it.
        game[Character].Transform.Position = new Vector3(9f, 0f, -9f);

        // It hurries after him and bumps into him.
        game.Run(3);
        // Read only after the crate has caught up, because its push may have moved him from the
        // spot set above.
        Vector3 place = game[Character].Transform.Position;
        game.SaveAndLoad();
        game.Run(1);
        // The lower limit shows that the crate doesn't lie inside him, the upper one that it isn't
        // back at its first place.
        Assert.InRange(Vector3.Distance(game["Crate"].Transform.Position, game[Character].Transform.Position), 0.3f, 2.5f);
        Assert.InRange(Vector3.Distance(game[Character].Transform.Position, place), 0f, 0.6f);
    }

    [Fact]
    public void ALiftBetweenTwoFloorsLeavesAtTheFirstPress()
    {
        using var game = TestGame.LoadToSave("lifts");
        elevatorSystem lift = game.Scene.Find<elevatorSystem>()!;
        // The path outlives the load, the component doesn't; the lift is found again by it.
        string cabin = lift.Object.Path;
        // With the third floor gone the lift has 0 and 1 left to go between.
        lift.floors.RemoveAt(2);
        game[Character].Transform.Position = lift.Transform.Position + new Vector3(0f, 0.1f, 0f);
        game.Run(0.5);
        lift.moveBetweenTwoPositions();
        // The height is asked for as well as the flags, so that the cabin has really arrived
        // upstairs and is not merely said to be there.
        game.RunUntil(() => !lift.moving && lift.currentFloor == 1 && game.Get<elevatorSystem>(cabin).Transform.LocalPosition.Y > 3f,
            atMost: 20);
        game.Run(3);
        game.SaveAndLoad();
        lift = game.Get<elevatorSystem>(cabin);
        // The loaded lift has its floors from the level again, so the third has to be removed once
        // more.
        lift.floors.RemoveAt(2);
        game.Run(0.5);
        lift.moveBetweenTwoPositions();
        // No frame runs after the press. A lift that had forgotten it was on floor 1 would choose
        // 1 as its goal here, and the first press would be lost.
        Assert.Equal(0, lift.currentFloor);
    }

    /// <summary>He stands on its roof, below the ceiling.</summary>
    [Fact]
    public void ALiftThatSomebodyStopsGoesBackInALoadedGameToo()
    {
        using var game = TestGame.LoadToSave("the-ferry-house");
        elevatorSystem lift = game.Scene.Find<elevatorSystem>()!;
        string cabin = lift.Object.Path;
        game[Character].Transform.Position = lift.Transform.Position + new Vector3(1.08f, 2.6f, -0.2f);
        game.Run(0.3);
        // Calls it to floor 1, so that going back to 0 later can only come from being stopped.
        lift.callElevator(lift.floors[1].floorButton!);
        // Saved in motion and high up, where the man on the roof is about to meet the ceiling.
        game.RunUntil(() => lift.moving && lift.Transform.LocalPosition.Y > 3.2f);
        game.SaveAndLoad();
        // Waits for rest and floor 0 together, since a lift that went on to floor 1 or got stuck
        // on its way would satisfy only one of them or neither. The lift is looked up on each pass
        // because it is a new one after loading.
        game.RunUntil(() => game.Get<elevatorSystem>(cabin) is { moving: false, currentFloor: 0 }, atMost: 20);
        Assert.InRange(game[cabin].Transform.LocalPosition.Y, -0.1f, 0.1f);
    }

    [Fact]
    public void AGuardOnHisWayToANoiseGoesOn()
    {
        using var game = TestGame.LoadToSave("noise");
        // The guard must not see the player, or he would go after him and the noise would no
        // longer be what leads him.
        game.Get<playerController>(Character).setVisibleToAIState(false);
        game.Get<findObjectivesSystem>("Guard").checkNoisePosition(new Vector3(8f, 0.3f, 4f));
        game.Run(0.5);
        game.SaveAndLoad(frames: 0);
        // Hidden once more in the loaded game, for the same reason as before the save.
        game.Get<playerController>(Character).setVisibleToAIState(false);
        // Measured to the place of the noise at ground height, and 1.5 metres are near enough,
        // since he needn't stand exactly on it.
        game.RunUntil(() => Vector3.Distance(game["Guard"].Transform.Position, new Vector3(8f, 0f, 4f)) < 1.5f);
    }

    /// <summary>A lever let go of it: it strikes the ground as loudly.</summary>
    [Fact]
    public void WhatHungThereAndFallsGoesOnFalling()
    {
        using var game = TestGame.LoadToSave("noise");
        game.Get<simpleSwitch>("Drop on stone/Use").activateDevice();
        // Saves in the middle of the fall, when the crate is already fast but hasn't struck the
        // ground.
        game.RunUntil(() => game.Get<Rigidbody>("Crate over stone").Velocity.Y < -6f);
        game.SaveAndLoad();
        // A crate that hung there again would show 0, and one that fell anew from rest would be
        // too slow. The range up to 8 leaves about a fifth of a second of falling for the frames
        // that pass while loading.
        Assert.InRange(game.Get<Rigidbody>("Crate over stone").Velocity.Y, -8f, -6f);
    }

    /// <summary>Whoever saved behind his back isn't seen at once.</summary>
    [Fact]
    public void AGuardOnHisRoundDoesNotTurnBack()
    {
        using var game = TestGame.LoadToSave("hiding");
        // He walks towards greater x, and this is a point on his way where he has the player
        // behind him.
        game.RunUntil(() => game["Guard"].Transform.Position.X > -3f, atMost: 20);
        game.SaveAndLoad();
        game.Run(2);
        // Two seconds later he must be at least a metre further on. If he had turned round or
        // begun his round anew, he would be on the other side of this line.
        Assert.True(game["Guard"].Transform.Position.X > -2f);
    }

    /// <summary>It stands on its ground for a moment and touches that for the first time, as if it had struck it.</summary>
    [Fact]
    public void WhatAPlatformHasJustThrownUpLeavesItsGroundWhole()
    {
        using var game = TestGame.LoadToSave("jet");
        game.Run(1);
        game.Get<airCraftController>("Jet").useJumpPlatformParable(new Vector3(0f, 30f, 0f));
        // No frame runs between the throw and the save, so the jet is saved with its upward speed
        // while it still stands on the ground.
        game.SaveAndLoad();
        game.Run(2);
        Assert.True(game["Jet"].Transform.Position.Y > 20f);
        // Full health shows that the first contact after loading wasn't taken for a crash; the
        // height alone wouldn't tell.
        Assert.Equal(100f, game.Get<vehicleHUDManager>("Jet").healthAmount);
    }

    /// <summary>Struck just now it is still at its place; without weight it drifts slowly, and turns where it is.</summary>
    [Theory]
    [InlineData("sockets", "Ball", 0.02, 3f, 0f)]
    [InlineData("gravity-room", "Crate 2", 1.5, -0.4f, 0f)]
    [InlineData("gravity-room", "Crate 2", 1.5, 0f, 0.7f)]
    public void WhatSomebodyStruckGoesOn(string room, string name, double seconds, float speed, float spin)
    {
        using TestGame stays = TestGame.LoadToSave(room), loaded = TestGame.LoadToSave(room);
        // Both games get the same speed and spin for the same time, so that whatever differs later
        // comes from loading.
        foreach (TestGame game in (TestGame[])[stays, loaded])
        {
            (game.Get<Rigidbody>(name).Velocity, game.Get<Rigidbody>(name).AngularVelocity) = (Vector3.UnitZ * speed, Vector3.UnitY * spin);
            game.Run(seconds);
        }

        loaded.SaveAndLoad(frames: 0);
        stays.Run(1.5);
        loaded.Run(1.5);
        Transform other = stays[name].Transform, thing = loaded[name].Transform;

        Assert.InRange(Vector3.Distance(other.Position, thing.Position), 0f, 0.15f);
        // Two unit vectors are at most 2 apart, so with a speed this limit lets any direction
        // pass. The direction is really tested only in the row that has spin and no speed.
        Assert.InRange(Vector3.Distance(other.Forward, thing.Forward), 0f, speed == 0f ? 0.1f : 2f);
    }

    /// <summary>A guard whom somebody threw over the edge isn't at his post again.</summary>
    [Theory]
    [InlineData("scan-visor", "Robot", -4f, 0.1)]
    [InlineData("hacked-turret", "Guard", 3f, 0.1)]
    [InlineData("hacked-turret", "Guard", 3f, 1)]
    public void WhoWasKnockedDownFallsOn(string room, string name, float push, double seconds)
    {
        using TestGame stays = TestGame.LoadToSave(room), loaded = TestGame.LoadToSave(room);
        foreach (TestGame game in (TestGame[])[stays, loaded])
        {
            // Keeps the player out of it, so that only the push decides what becomes of them.
            game.Get<playerController>(Character).setVisibleToAIState(false);
            game.Get<ragdollActivator>(name).pushCharacter(Vector3.UnitZ * push);
            // The times differ on purpose: after 0.1 seconds the fall has hardly begun, after a
            // whole second it is well under way.
            game.Run(seconds);
        }

        loaded.SaveAndLoad(frames: 0);
        // Hidden again in the loaded game, so that both games go on under the same conditions.
        loaded.Get<playerController>(Character).setVisibleToAIState(false);
        stays.Run(6);
        loaded.Run(6);
        // The guard must die of his fall and the robot must live, in the unsaved game as in the
        // loaded one. Checking the first as well keeps the test from agreeing on a wrong outcome.
        Assert.Equal(name == "Guard", stays.Get<health>(name).dead);
        Assert.Equal(name == "Guard", loaded.Get<health>(name).dead);
        // Whoever survives must be on his feet again within the six seconds, not still lying as a
        // ragdoll.
        Assert.True(name == "Guard" || stays.Get<ragdollActivator>(name).currentState == ragdollActivator.ragdollState.animated);
        Assert.Equal(stays.Get<ragdollActivator>(name).currentState, loaded.Get<ragdollActivator>(name).currentState);
        // Only the survivor's place is compared; where a dead guard comes to rest may differ.
        Assert.True(name == "Guard" || Vector3.Distance(stays[name].Transform.Position, loaded[name].Transform.Position) < 1f);
    }

    /// <summary>And is not dead seven seconds later.</summary>
    [Fact]
    public void WhoSavedInAFlyingJetFliesOn()
    {
        using var game = TestGame.LoadToSave("jet");
        airCraftController jet = game.GetIn<airCraftController>("Jet");
        game.Tap(KeyCode.L);
        game.Run(3);
        // Height and speed are set by hand, so the jet is in free flight whatever the start looked
        // like.
        jet.Transform.Position = new Vector3(0f, 60f, 0f);
        jet.mainRigidbody!.Velocity = new Vector3(0f, 0f, 30f);
        game.Run(1);
        game.SaveAndLoad();
        game.Run(3);
        // The jet from before belongs to the game that was left.
        jet = game.Get<airCraftController>("Jet");
        Assert.True(jet.enginesOn);
        // Without lift, three seconds of ordinary gravity would cost about 44 metres and leave it
        // near 16. Staying above 40 therefore means that it flies.
        Assert.True(jet.Transform.Position.Y > 40f, $"{jet.Transform.Position}");
        Assert.True(game.Get<playerController>(Character).isPlayerDriving());
    }

    /// <summary>With one edge of his feet.</summary>
    [Fact]
    public void WhoStandsOnAPostStillStandsThere()
    {
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "name": "Post", "position": [0, 1.5, 4], "solid": { "shape": "cylinder", "size": [0.12, 3, 0.12] } },
            """);
        // The post is 3 metres high with its middle at 1.5, so its top is at exactly this height.
        game[Character].Transform.Position = new Vector3(0f, 3f, 4f);
        game.Run(0.3);
        // The post reaches only 0.06 from its middle at z = 4, so his own middle is now 0.11
        // metres beyond its edge and only the rim of his feet bears him.
        game[Character].Transform.Position = new Vector3(0f, 3f, 4.17f);
        game.Run(1);
        // Asked before the save too; otherwise a man who had already slipped off would be blamed
        // on loading.
        Assert.InRange(game[Character].Transform.Position.Y, 2.9f, 3.1f);
        game.SaveAndLoad();
        game.Run(1);
        Assert.InRange(game[Character].Transform.Position.Y, 2.9f, 3.1f);
    }

    [Fact]
    public void WhoFliesByHimselfFliesOnWhereHeWas()
    {
        using var game = TestGame.LoadToSave("flight");
        game.Get<flySystem>(Character).enableOrDisableFlyingMode(true);
        game[Character].Transform.Position = new Vector3(0f, 20f, 0f);
        game.Run(0.5);
        game.SaveAndLoad();
        game.Run(1);
        // Falling freely for one second would take him down almost 5 metres, to about 15, so 18
        // tells flying from falling.
        Assert.True(game[Character].Transform.Position.Y > 18f);
    }

    /// <summary>In the long road it would be a way past every gate.</summary>
    [Fact]
    public void WhoDrivesFromAfarIsWhereHeStood()
    {
        using var game = TestGame.LoadToSave("car");
        Vector3 place = game[Character].Transform.Position;
        game[Character].GetOrAdd<overrideElementControlSystem>().useTagsToCheck = true;
        IKDrivingSystem seats = game["Car"].GetInChildren<IKDrivingSystem>()!;
        // Allowed before the driver is set, so that he drives from where he stands, which the
        // assertion on drivingRemotely confirms.
        seats.setCanBeDrivenRemotelyState(true);
        seats.setDriverExternally(game[Character]);
        game.Run(0.5);
        Assert.True(game.Get<playerController>(Character).drivingRemotely);
        // The car goes 30 metres away from him. Had loading put him at the car, he would miss his
        // old place by far more than the 1 metre allowed at the end.
        game["Car"].Transform.Position += new Vector3(0f, 0f, 30f);
        game.Run(0.5);
        game.SaveAndLoad();
        game.Run(0.5);
        Assert.False(game.Get<playerController>(Character).isPlayerDriving());
        Assert.InRange(Vector3.Distance(place, game[Character].Transform.Position), 0f, 1f);
    }

    /// <summary>His friend's flyer is 26 metres up.</summary>
    [Fact]
    public void WhoseFriendSavesInTheAirStaysOnTheGround()
    {
        using TestGame game = TestGame.LoadToSave("flyer");
        Party.Invite(game);
        // The second player gets a device of his own with the index 1, next to the first player's.
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        // He stands well away from the flyer, so being taken to it would show.
        game["Game/Players/Player 2/Character"].Transform.Position = new Vector3(8f, 0f, -6f);
        game["Flyer"].GetInChildren<IKDrivingSystem>()!.setDriverExternally(game[Character]);
        game.Run(1);
        game["Flyer"].Transform.Position = new Vector3(0f, 26f, 10f);
        // Only a few frames, so that the flyer is saved while it is still high up.
        game.Frames(3);
        game.SaveAndLoad();
        game.Run(0.5);
        // Both halves matter: the first player is still in the flyer, and the second neither hangs
        // in the air beside him nor has fallen.
        Assert.True(game.Get<playerController>(Character).isPlayerDriving());
        Assert.InRange(Vector3.Distance(game["Game/Players/Player 2/Character"].Transform.Position, new Vector3(8f, 0f, -6f)), 0f, 1f);
    }

    /// <summary>The log opens on it, and it is the one that gives way to the next.</summary>
    [Theory]
    [InlineData("Bring it back", "The evening song")]
    [InlineData("The evening song", "Bring it back")]
    public void TheMissionThatWasTakenUpLastIsStillTheLast(string first, string last)
    {
        using var game = TestGame.LoadToSave("stolen-light");
        // The same two missions are taken up in both orders. A loaded game that settled on one of
        // them by its place in the level would pass one row and fail the other.
        foreach (string name in (string[])[first, last])
        {
            game.Get<objectiveEventSystem>(name).cancelPreviousObjective();
            game.Get<objectiveEventSystem>(name).startObjective();
        }

        game.SaveAndLoad();
        // Both sides are read after the load, so components of the same game are compared.
        Assert.Equal(game.Get<objectiveEventSystem>(last), game.Scene.Find<objectiveLogSystem>()!.currentObjectiveEventManager);
    }

    /// <summary>The guards are at their posts again, so he has his breath back.</summary>
    [Fact]
    public void WhoReachedACheckpointInAFightBeginsWithMostOfHisHealth()
    {
        using var game = TestGame.LoadToSave("stolen-light");
        // Three metres in front of the guard, in the guard's own coordinates, so that he is seen
        // soon and the fight begins.
        game[Character].Transform.Position = game["Yard guard 2"].Transform.ToWorldPoint(new Vector3(0f, 0.1f, 3f));
        game.RunUntil(() => game.Get<findObjectivesSystem>("Yard guard 2").onSpotted);
        game.Run(0.3);
        // Takes four fifths of what he has, so that at most a fifth is left.
        game.Get<health>(Character).takeConstantDamage(game.Get<health>(Character).healthAmount * 0.8f);
        game.SaveAndLoad(atCheckpoint: true);
        // A fifth would be far below this range and full health above it, so he must have been
        // given back a part and no more.
        Assert.InRange(game.Get<health>(Character).healthAmount / game.Get<health>(Character).maxhealthAmount, 0.65f, 0.75f);
    }

    /// <summary>It is empty in the first picture, and doesn't run out once more.</summary>
    [Fact]
    public void ALakeThatRanOutIsEmpty()
    {
        using var game = TestGame.LoadToSave("the-lake");
        float full = game["Country/Lake"].Transform.LocalPosition.Y;
        objectiveEventSystem mission = game.Get<objectiveEventSystem>("Below the water");
        // Completing this part of the mission lets the water out, without anybody having to reach
        // the sluice.
        mission.addSubObjectiveComplete("Sluice");
        // Long enough for the lake to come to rest; the level read next is what the loaded game
        // must show.
        game.Run(30);
        float empty = Level(game);
        game.SaveAndLoad(frames: 1);
        game.Frames(1);
        // Only two frames have been asked for, too few for the water to sink again, so it must
        // have been low from the beginning.
        Assert.Equal(empty, Level(game), 0.01f);
        game.Run(1);
        // A second later it must still be there, or the loaded lake would have begun to sink from
        // its empty state.
        Assert.Equal(empty, Level(game), 0.01f);

        // Adds up the world heights of the lake and its direct children, so it shows a change
        // whichever of them is moved.
        static float Level(TestGame game) => game["Country/Lake"].Transform.Children.Select(static part => part.Position.Y)
            .Append(game["Country/Lake"].Transform.Position.Y).Sum();
    }

    /// <summary>What a level does with whoever begins there, it doesn't do with somebody who has gone on since.</summary>
    [Fact]
    public void WhoHasLeftTheViewAndTheCarOfTheBeginningIsNotPutBackThere()
    {
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            {
              "template": "car", "name": "Car", "position": [0, 0.3, 8],
              "inside": { "Seats": { "IKDrivingSystem": { "startGameInThisVehicle": true, "playerForVehicle": "Game/Players/Player/Character" } } },
            },
            { "name": "First", "children": [{ "name": "Axis", "position": [0, 3, -8], "children": [{ "name": "Eye" }] }] },
            { "name": "Second", "children": [{ "name": "Axis", "position": [0, 5, -9], "children": [{ "name": "Eye" }] }] },
            {
              "name": "Views",
              "lockedCameraSystem": {
                "lockedCameraList": [{
                  "cameraTransformList": [
                    { "axis": "First/Axis", "cameraPosition": "First/Axis/Eye", "lockedCameraPivot": "First", "startGameWithThisView": true, "playerForView": "Game/Players/Player/Character" },
                    { "axis": "Second/Axis", "cameraPosition": "Second/Axis/Eye", "lockedCameraPivot": "Second" },
                  ],
                }],
              },
            },
            """);
        game.Run(0.5);
        // Shows that the level really put him into the car; without that, his not sitting there
        // later would prove nothing.
        Assert.True(game.Get<playerController>(Character).isPlayerDriving());
        game.Tap(KeyCode.E);
        game.RunUntil(() => !game.Get<playerController>(Character).isPlayerDriving());
        // The player has to be named first, because the call after it gives only the camera's
        // place and not whose camera it is.
        game.Get<lockedCameraSystem>("Views").getPlayerGameObject(game[Character]);
        game.Get<lockedCameraSystem>("Views").setCameraTransform(game["Second/Axis/Eye"]);
        game.Run(1);
        // Asks twice, since the second save is made from a loaded game, which must still know that
        // the beginning is over.
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            game.Run(0.5);
            Assert.False(game.Get<playerController>(Character).isPlayerDriving());
            // The level itself begins with the first view, so finding the second one here can only
            // come from the save.
            Assert.Equal(game["Second/Axis/Eye"],
                game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").previousLockedCameraAxisInfo?.cameraPosition?.Object);
        }
    }

    /// <summary>
    /// The flag alone isn't enough, for it could be set while the camera is still behind him. The
    /// camera must also be within 0.4 metres of a point 1.6 above his feet.
    /// </summary>
    private static bool IsInHisHead(TestGame game)
    {
        playerCamera view = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        return view.isFirstPersonActive()
            && Vector3.Distance(view.getCameraTransform()!.Position, game[Character].Transform.Position + new Vector3(0f, 1.6f, 0f)) < 0.4f;
    }

    /// <summary>
    /// The doors sink to open, so a lower place means open; several rows of the table share this
    /// check.
    /// </summary>
    private static bool IsOpen(TestGame game) => game["Gate/Doors"].Transform.LocalPosition.Y < -2f;

    private static void PressStones(TestGame game)
    {
        // The stones are switched on before they are pressed, and the row counts on the order A,
        // B, C.
        game.Get<pressObjectsInOrderSystem>("Stones").setUsingPressedObjectSystemState(true);
        Array.ForEach(["A", "B", "C"], game.Get<pressObjectsInOrderSystem>("Stones").checkPressedPosition);
    }

    private static void SwitchLampOn(TestGame game)
    {
        // The bulb goes in before the lamp is switched on, and the power comes last. The row then
        // wants both the light and the press that works.
        game.Get<simpleLamp>("Lamp switch").lampPlaced();
        game.Get<simpleLamp>("Lamp switch").activateDevice();
        game.Get<simpleSwitch>("Power/Use").activateDevice();
    }

    private static void TurnGear(TestGame game, int degrees)
    {
        game.Get<railMechanism>("Workbench/Crate").engageRailAutomatically();
        // Laid right onto the slot; the machine then has to take it by itself, which the wait
        // below makes sure of.
        game["Workbench/gear"].Transform.Position = game["Workbench/Machine/Slot"].Transform.Position;
        game.RunUntil(() => game["Workbench/Machine"].Find("rotatoryGear") != null);
        Transform gear = game["Workbench/Machine"].Find("rotatoryGear")!.Transform;
        // Turns by 10 degrees a frame, so 400 degrees take 40 frames and 80 take 8. One single
        // turn by 400 would end in the same pose as one by 40, and nobody could tell them apart.
        for (int i = 0; i < degrees; i += 10)
        {
            gear.LocalRotation *= Rotation.Euler(0f, 0f, 10f);
            game.Frames(1);
        }
    }

    /// <summary>Her faction lives in peace with his, but one of it doesn't put up with everything.</summary>
    private static void StrikeAda(TestGame game)
    {
        // Set before the blow, because it decides whether that faction takes an attack as a reason
        // for enmity.
        game.Scene.Find<factionSystem>()!.factionList[1].turnToEnemyIfAttack = true;
        game.Get<findObjectivesSystem>("Ada").checkShootOrigin(game[Character]);
    }

    private static void CarryTurretOff(TestGame game)
    {
        // Taken directly, with a callback that does nothing, so he needn't walk up to it or press
        // a key.
        heldThing held = heldThing.take(game["Turret"], game.Get<grabObjects>(Character), new holdWay(), static () => { })!;
        held.place = game["Turret"].Transform.Position + new Vector3(5f, 1.5f, -2f);
        game.Run(2);
        // Let go in the air; the row's check then waits until the turret is down below 0.2 and
        // upright.
        held.letGo();
    }

    private static void LeaveWall(TestGame game)
    {
        game["Car on the wall"].Transform.Position = new Vector3(5f, 0.5f, 24f);
        // The car is moved off its wall first, and then upwards is made its normal, which the row
        // reads back with a little room.
        game.Get<vehicleGravityControl>("Car on the wall").setCustomNormal(Vector3.UnitY);
    }

    /// <summary>What an event did to them before is over.</summary>
    private static void SetWheelAfterReset(TestGame game)
    {
        padlockSystem padlock = game.Get<padlockSystem>("Padlock");
        var happening = new SceneEvent();
        // The reset runs through an event instead of a direct call. If loading repeated that event
        // after the wheels are restored, the 3 set below would be lost.
        happening.Wire(padlock, nameof(padlock.resetPadLock));
        happening.Raise();
        game.Run(1);
        // Must come after the reset, which would otherwise undo it. The row looks for a code that
        // begins with 3.
        padlock.checkNumber(padlock.wheels[0], 3);
    }

    /// <summary>
    /// Returns the weapon's settings by reference, so whatever a caller writes to clipSize changes
    /// the pistol itself.
    /// </summary>
    private static playerWeaponSystem.weaponInfo PistolOf(TestGame game) =>
        game.Scene.Find<playerWeaponsManager>()!.rack.getWeaponSystemByName("Pistol")!.weaponSettings;
}
