/*
 * Runs the scene "stolen-light" through whole playthroughs and through single situations, and
 * checks what the scene then shows. The playthroughs steer an Adventurer from place to place and
 * take lamp and battery before the beacon is lit; the shared helpers at the end press the key and
 * check the result, so the player must already stand within reach. Other tests set positions or
 * call the game's components directly to come to one situation quickly. They all use the game in
 * one field, which the tests for several devices replace, except the phone test, which loads its
 * own.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The adventure as people play it, from the first step to the last page.</summary>
[Trait("Length", "Long")]
public sealed class StolenLightTests : IDisposable
{
    /// <summary>
    /// Where a path must lead to or from for a place to count as connected with the rest of the
    /// map.
    /// </summary>
    private static readonly Vector3 Camp = new(0f, 1.2f, -66f);

    /// <summary>
    /// Not readonly, since the tests that take a device put another game here. xUnit makes a new
    /// instance of the class for each test case, so no case sees what another has changed.
    /// </summary>
    private TestGame game = TestGame.Load("stolen-light");

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(PlayedDevice.Keys)]
    [InlineData(PlayedDevice.Gamepad)]
    [InlineData(PlayedDevice.Fingers)]
    public void CanBeWonByFighting(string with)
    {
        // The game loaded with the field must go first: after the assignment below nothing refers
        // to it, and Dispose reaches just the new one.
        game.Dispose();
        (game, PlayedDevice device) = PlayedDevice.Begin("stolen-light", with);
        var player = new Adventurer(game, device) { Fights = true };
        player.GoTo(new(-1f, 1.2f, -57f));
        player.Pass(1);
        Assert.True(player.HasWeapon, "whoever follows the path out of the camp has the pistol");

        player.GoTo(new(-4f, 2.4f, -38f));
        player.GoTo(new(5.4f, 1.7f, -25.8f));
        player.GoTo(new(3.6f, 0.6f, 1.2f), near: 0.4f);
        TakeLamp(player);
        player.GoTo(new(14f, 5f, 23f));
        player.StandAt(new(0.6f, 1.6f, 33.5f));
        TakeBattery(player);
        player.GoTo(new(17.2f, 9f, 66f), near: 0.4f);
        LightTheBeacon(player);
        Assert.EndsWith("guards saw you.", game.Get<Text>("End/Last Page/Panel/Sightings").Value);
        // A fight may cost something, so up to five deaths pass, while a run that wins by dying
        // again and again fails.
        Assert.InRange(player.Standing, 0, 5);
        Assert.InRange(player.Deaths, 0, 5);
    }

    /// <summary>From grass to grass, behind the backs of all guards.</summary>
    [Fact]
    public void CanBeWonUnseen()
    {
        var player = new Adventurer(game);
        Vector3 onTheRidge = new(-13.8f, 6.5f, -9f), belowIt = new(-6.6f, 0.6f, -3f), besideTheTent = new(5.4f, 1.6f, 33.6f);
        // Ways for Goes, as directions on the ground. North leans towards east, (0.45, 0, 0.9),
        // and is about 1.006 long, near enough to one for its dot product to be read as a cosine.
        Vector3 north = new(0.45f, 0f, 0.9f), south = -north, east = Vector3.UnitX, west = -east;

        // Round the ruin.
        player.GoTo(new(-15f, 0f, -50f));
        player.GoTo(new(-15f, 0f, -34f));
        player.GoTo(new(-19f, 5f, -22f));
        player.GoTo(onTheRidge);
        // He leaves his hiding place when the guard is beyond z = 2 and still walking north, so
        // that he sees his back. The position alone would also fit a guard on his return.
        player.HideUntil(() => Goes("Ridge guard", north, place => place.Z > 2f));

        // Into the den by its back door, and out again.
        player.GoTo(belowIt);
        player.HideUntil(() => Goes("Den guard", east, place => place.X > 6f));
        player.GoTo(new(1.2f, 0.6f, 1f));
        player.GoTo(new(2.7f, 0.6f, 1.9f), near: 0.4f);
        TakeLamp(player);
        player.GoTo(new(1.2f, 0.6f, 1f));
        player.GoTo(belowIt);
        player.HideUntil(() => Goes("Ridge guard", north, place => place.Z > 6f));

        // Let the guard of the ridge pass.
        player.GoTo(new(-12.6f, 6.5f, 4.4f));
        player.HideUntil(() => Goes("Ridge guard", south, place => place.Z < 2f));
        player.GoTo(new(14f, 5f, 23f));

        player.GoTo(new(18f, 1.6f, 41.4f));
        player.HideUntil(() => Goes("Ravine guard", west, place => place.X < -4f));
        player.GoTo(besideTheTent);
        // A window instead of one limit: at x = -3 walking west the guard has just passed, while
        // at x = -7 he is too far along his round, and the player waits for the next one.
        player.HideUntil(() => Goes("Ravine guard", west, place => place.X is < -2f and > -6f));
        player.GoTo(new(0.9f, 1.6f, 33.6f), near: 0.4f);
        TakeBattery(player);
        player.GoTo(besideTheTent);
        // Taking the battery took time, so the same window is awaited anew before he leaves the
        // tent.
        player.HideUntil(() => Goes("Ravine guard", west, place => place.X is < -2f and > -6f));

        // The goats' way.
        player.GoTo(new(33f, 3.2f, 45f));
        player.GoTo(new(20f, 9f, 70f));
        player.HideUntil(() => Goes("Hill guard 1", west, place => place.X < 8f));
        player.GoTo(new(17.2f, 9f, 66f), near: 0.4f);
        LightTheBeacon(player);
        // Asked twice, of the player's own record and of the last page, so that a page which
        // miscounts fails as well.
        Assert.Empty(player.Sightings);
        Assert.Equal("Nobody saw you.", game.Get<Text>("End/Last Page/Panel/Sightings").Value);
    }

    /// <summary>Whoever finds the end of Una's song walks past sleeping guards.</summary>
    [Theory]
    [InlineData(PlayedDevice.Keys)]
    [InlineData(PlayedDevice.Gamepad)]
    [InlineData(PlayedDevice.Fingers)]
    public void ASongSendsTheYardToSleep(string with)
    {
        game.Dispose();
        (game, PlayedDevice device) = PlayedDevice.Begin("stolen-light", with);
        var player = new Adventurer(game, device);
        // The player is set down beside Una instead of walking there, so this search stands in for
        // the walk: without it the test could pass although nobody can get to her.
        NavigationPath fromCamp = new();
        game.Scene.Navigation.FindPath(Camp, new(33f, 6.5f, -7.6f), fromCamp);
        Assert.Equal(PathStatus.Complete, fromCamp.Status);
        player.Body.Transform.Position = new(33f, 6.6f, -7.6f);
        player.StandAt(new(32.9f, 6.5f, -7f));
        player.Tap(KeyCode.E);
        // Five steps through the talk, the second of them an answer. Fingers must hit the button
        // by its path; with keys or gamepad the same tap confirms whatever is offered, so the
        // names matter for fingers alone.
        foreach (string button in (string[])["On/Next", "Answers/View/List/Answer 1", "On/Next", "On/Next", "On/Next"])
        {
            player.Pass(0.4);
            if (with == PlayedDevice.Fingers)
            {
                device.Click($"Game/Players/Player 1/HUD/Conversation/{button}");
            }
            else
            {
                player.Tap(KeyCode.E);
            }
        }

        // The task is read after he has walked away from her, when the talk is over.
        player.GoTo(new(22.6f, 6.6f, -9.2f));
        Assert.Equal("Play it on Una's piano.", game.Get<Text>("Game/Players/Player 1/HUD/Story/Mission/Words").Value);
        player.StandAt(new(31.9f, 6.6f, -4f));
        player.Tap(KeyCode.E);
        player.Pass(1);
        foreach (string key in (string[])["g4", "e4", "f4", "d4", "c4"])
        {
            // A stroke of a single point, then the release: a short press on the key of the piano.
            // The order of the five notes is the song.
            device.Draw(device.Seen(game[$"Piano/{key}/Wood"].Transform.Position));
            device.Drop();
        }

        player.Pass(11);
        Assert.All((string[])["Yard guard 1", "Yard guard 2", "Den guard"],
            guard => Assert.True(game.Get<health>(guard).sedateActive, $"{guard} is awake"));
        Assert.Empty(player.Sightings);
        // The piano must let go of him by itself once the song has been played; otherwise he could
        // not walk on.
        Assert.False(player.Body.usingDevice);
    }

    /// <summary>A film would show a yard without anybody in it, and nobody dreams.</summary>
    [Theory]
    [InlineData(false, "while they dream!")]
    [InlineData(true, "The yard is quiet already: take the cable!")]
    public void ASongForNobodyHasNoFilm(bool areAllDead, string thanks)
    {
        game["Game/Players/Player 1/Character"].Transform.Position = new(32f, 6.6f, -4f);
        game.Run(0.5);
        // Two of the three sleepers are dead in both cases. Yard guard 2 decides: while he lives
        // there is somebody to send to sleep, and the film runs.
        game.Get<health>("Yard guard 1").killCharacter();
        game.Get<health>("Den guard").killCharacter();
        if (areAllDead)
        {
            game["Yard guard 2"].DestroyNow();
        }

        // Sets the song's effect off directly, without the piano, because what follows it is
        // tested here and not the playing.
        game.Get<eventTriggerSystem>("Lullaby").activateEvent();
        game.Run(3);
        Assert.Equal(!areAllDead, game["Yard film"].IsActive);
        Text words = game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words");
        game.RunUntil(() => words.Value.EndsWith(thanks, StringComparison.Ordinal), atMost: 12, what: "her thanks");
        // With all three gone her talk moves on to entry 2, otherwise to entry 1, so her next
        // words fit the yard.
        Assert.Equal(areAllDead ? 2 : 1, game.Get<dialogContentSystem>("Una/Talk").currentDialogIndex);
    }

    /// <summary>One hears Una out while his friend plays the song.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ATalkThatLastsGivesNoTaskThatIsDone(bool hasFriendTheTask)
    {
        objectiveEventSystem song = game.Get<objectiveEventSystem>("The evening song");
        dialogContentSystem una = game.Get<dialogContentSystem>("Una/Talk");
        game.Run(0.5);
        una.setCurrentPlayer(game["Game/Players/Player 1/Character"]);
        una.activateDialog();
        dialogSystem talk = game.Get<dialogSystem>("Game/Players/Player 1");
        Assert.True(talk.dialogActive);
        // The friend may finish the song with or without having been given the task first; the end
        // must be the same.
        if (hasFriendTheTask)
        {
            song.startObjective();
        }

        // Completed while the talk is still open. The order matters: the rest of the talk, played
        // below, is what could hand out the task again.
        song.setObjectiveComplete();
        while (talk.dialogActive)
        {
            game.Run(0.5);
            talk.setNextDialog();
        }

        // Compared as one tuple, so a failure shows all three values together: done, not running
        // again, and her talk one entry further.
        Assert.Equal((true, false, 1), (song.objectiveComplete, song.objectiveInProcess, una.currentDialogIndex));
    }

    /// <summary>Right beside her stands her piano, to which his task leads him.</summary>
    [Fact]
    public void WhoeverFacesUnaSpeaksToHer()
    {
        game.Run(0.5);
        game.Get<objectiveEventSystem>("The evening song").startObjective();
        game.Get<objectiveEventSystem>("The evening song").addSubObjectiveComplete("Read");
        playerController hero = game.Get<playerController>("Game/Players/Player 1/Character");
        Vector3 una = game["Una"].Transform.Position;
        // Four sides from which he may come. The task has been started above, so the piano
        // competes with her for his attention from each.
        Assert.All((int[])[120, 150, 180, 210], turn => Assert.Equal("Una/Talk", FindMeant(una, turn)));
        Assert.Equal("Piano", FindMeant(game["Piano"].Transform.Position, -90));

        // Nor does he mean the cable, who stands at its end and turns a little.
        Assert.All((int[])[-90, -70, -45], turn => Assert.NotEqual("Cable/Carriage/Use", FindMeant(new(30.8f, 6.58f, -2.6f), turn)));

        // Sets him 1.4 metres back from the thing along his own look, so it lies straight ahead
        // whatever the turn, and returns the path of what he would use, or null. Body and camera
        // get the same pose, and the short run lets the choice be made anew.
        string? FindMeant(Vector3 thing, float turn)
        {
            Quaternion look = Rotation.Euler(0f, turn, 0f);
            Vector3 place = thing - (look.Rotate(Vector3.Forward) * 1.4f) + new Vector3(0f, 0.1f, 0f);
            hero.Transform.SetPose(place, look);
            hero.playerCameraGameObject!.Transform.SetPose(place, look);
            game.Run(0.4);
            return hero.Get<usingDevicesSystem>()!.objectToUse?.Path;
        }
    }

    /// <summary>Una's friends may ask for her song once more, before the ravine.</summary>
    [Fact]
    public void HerBellSendsTheRavineToSleep()
    {
        // Inactive at first; completing the song is what brings the bell out, so the order of
        // these two lines is the test.
        Assert.False(game["Una's bell"].IsActive);
        game.Get<objectiveEventSystem>("The evening song").setObjectiveComplete();
        var player = new Adventurer(game);
        // A metre from the bell on its own negative z axis and slightly raised, reckoned in the
        // bell's space, so it holds if the bell is moved or turned.
        player.Body.Transform.Position = game["Una's bell"].Transform.ToWorldPoint(new Vector3(0f, 0.1f, -1f));
        player.Pass(0.5);
        player.Tap(KeyCode.E);
        player.Pass(1);
        // Once rung, the bell is offered no more, so it cannot be used a second time while the
        // song is under way.
        Assert.Null(player.Body.Get<usingDevicesSystem>()!.objectToUse);
        player.Pass(5);
        Assert.All((string[])["Ravine guard", "Fire guard"],
            guard => Assert.True(game.Get<health>(guard).sedateActive, $"{guard} is awake"));
        Text words = game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words");
        game.RunUntil(() => words.Value == "Far away, Una begins to play.", atMost: 15, what: "who plays");
        // The song has a limit: the hill beyond the ravine stays awake.
        Assert.False(game.Get<health>("Hill guard 1").sedateActive);
    }

    /// <summary>One with keyboard and mouse, one with a gamepad: each brings a part, and both see the end.</summary>
    [Fact]
    public void TwoPlayersLightTheBeaconTogether()
    {
        // The second player must exist before the game runs on and before his gamepad is plugged
        // in and his character looked up.
        Party.Invite(game);
        game.Run(0.5);
        game.Scene.Input.PlugGamepad(1, "Gamepad");
        foreach (string guard in (string[])["Den guard", "Yard guard 1", "Yard guard 2",
            "Fire guard", "Ravine guard", "Hill guard 1", "Hill guard 2", "Hill guard 3"])
        {
            game[guard].DestroyNow();
        }

        // The host is put at the lamp and the guest at the battery, the places where the single
        // player takes them.
        Transform host = game["Game/Players/Player 1/Character"].Transform, guest = game["Game/Players/Player 2/Character"].Transform;
        (host.Position, guest.Position) = (new(3.6f, 0.7f, 0.9f), new(0.9f, 1.7f, 33.7f));
        game.Run(1);
        UseWithBoth();
        Assert.False(game["Stolen light"].IsActive);
        Assert.Null(game.Scene.FindPath("Stolen battery"));

        (host.Position, guest.Position) = (new(17.2f, 9.1f, 65.6f), new(17.2f, 9.1f, 66.5f));
        // Setting a position turns nobody, so both cameras are turned by hand to the same side
        // before they use the beacon.
        game["Game/Players/Player 1/Camera Rig"].Transform.Rotation = Rotation.Euler(0f, -90f, 0f);
        game["Game/Players/Player 2/Camera Rig"].Transform.Rotation = Rotation.Euler(0f, -90f, 0f);
        game.Run(1);
        UseWithBoth();
        game.RunUntil(() => game["End/Last Page"].IsActive);
        // The last page must hold both players in its menu, not just the one whose press lit the
        // beacon.
        Assert.All((string[])["Player 1", "Player 2"],
            player => Assert.True(game.Get<menuPause>($"Game/Players/{player}/HUD").playerMenuActive));
    }

    [Fact]
    public void FingersTakeAndUse()
    {
        // Its own game with touch controls, disposed at the end of the test; the one in the field
        // stays untouched beside it.
        using var phone = TestGame.LoadOnPhone("stolen-light");
        phone.Run(0.5);
        phone["Den guard"].DestroyNow();
        Transform player = phone["Game/Players/Player 1/Character"].Transform;
        player.Position = new(3.6f, 0.7f, 0.9f);
        phone.Run(1);
        Hand.Touch(phone, "Game/Players/Player 1/HUD/Touch Controls/Panel/Use");
        phone.Run(0.5);
        Assert.False(phone["Stolen light"].IsActive);
    }

    /// <summary>Nobody notices a player who tries the pistol in the camp, and every guard walks his round.</summary>
    [Fact]
    public void GuardsWalkTheirRoundsAndLeaveTheCampAlone()
    {
        var player = new Adventurer(game);
        player.GoTo(new(2f, 1.2f, -64.8f));
        player.Pass(1.5);
        List<findObjectivesSystem> guards = [];
        game.Scene.FindAll(guards);
        List<Vector3> places = [.. guards.Select(static guard => guard.Transform.Position)];
        // The farthest distance, not the last: a guard who goes 10 metres out and is home again
        // when the loop ends would measure 0, though he walked his round.
        float[] farthest = new float[guards.Count];
        for (int second = 0; second < 30; second++)
        {
            // Thirty shots with 0.7 seconds after each, so the noise goes on for at least 21
            // seconds of the guards' rounds.
            player.Tap(KeyCode.Mouse0);
            player.Pass(0.7);
            for (int i = 0; i < guards.Count; i++)
            {
                farthest[i] = MathF.Max(farthest[i], Vector3.Distance(places[i], guards[i].Transform.Position));
            }
        }

        Assert.All(guards.Index(),
            pair => Assert.True(farthest[pair.Index] > 3f, $"{pair.Item.Object.Name} went {farthest[pair.Index]} m"));
        Assert.Empty(player.Sightings);
    }

    /// <summary>Whoever leaves the ways in the lower parts finds back to them.</summary>
    [Fact]
    public void NoHollowHoldsAnybody()
    {
        game.Run(0.5);
        NavigationPath path = new();
        List<Vector3> traps = [];
        // A grid of one metre, 89 by 151 points. Whole numbers of this size are exact in a float,
        // so the steps do not drift and the last row is reached.
        for (float x = -44f; x <= 44f; x++)
        {
            for (float z = -74f; z <= 76f; z++)
            {
                // The cheap questions come first and the path search late, as it would be slow at
                // all points. A trap is low ground near the navigation mesh, below y = 5, from
                // which the path to the camp is incomplete and no drop leads away. The search
                // starts at the place, since getting back is what counts.
                if (FindGround(x, z, out Vector3 ground)
                    && game.Scene.Navigation.FindNearest(ground, 0.7f, out Vector3 place) && place.Y < 5f
                    && game.Scene.Navigation.FindPath(place, Camp, path) && path.Status != PathStatus.Complete && !FallsAwayAt(place))
                {
                    traps.Add(place);
                }
            }
        }

        // The places are collected instead of failing at the first, so one run names the traps
        // together.
        Assert.Empty(traps);
    }

    /// <summary>
    /// Looks straight down from y = 30 to y = -30 and takes the first thing hit on layer 0. If that
    /// is not the quarry's ground, a roof for instance, the answer is false. On a miss the place
    /// means nothing and must not be used.
    /// </summary>
    private bool FindGround(float x, float z, out Vector3 place)
    {
        bool isFound = game.Scene.Physics.RayCast(new(x, 30f, z), -Vector3.UnitY, out RayHit hit, 60f, LayerMask.Of(0));
        place = hit.Point;
        return isFound && hit.Object.Path.StartsWith("Quarry/Ground", StringComparison.Ordinal);
    }

    /// <summary>Whoever stands on a ledge gets down from it, though no plan leads there.</summary>
    private bool FallsAwayAt(Vector3 place)
    {
        // Eight points two metres away, 45 degrees apart. One that lies more than 0.3 metres lower
        // is enough: from y = 3, ground at 2.6 is a way down and ground at 2.8 is not.
        for (int i = 0; i < 8; i++)
        {
            (float along, float across) = MathF.SinCos(i * MathF.PI / 4f);
            if (FindGround(place.X + (across * 2f), place.Z + (along * 2f), out Vector3 ground) && ground.Y < place.Y - 0.3f)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>
    /// The host uses the keyboard and the guest the gamepad, one after the other, with time for the
    /// game to act on each press.
    /// </summary>
    private void UseWithBoth()
    {
        game.Tap(KeyCode.E);
        game.Run(0.3);
        game.Tap(KeyCode.Gamepad1Button3);
        game.Run(0.3);
    }

    private void TakeLamp(Adventurer player)
    {
        player.Tap(KeyCode.E);
        Assert.False(game["Stolen light"].IsActive, "the den is dark without its lamp");
    }

    /// <summary>
    /// The battery leaves the scene altogether, so its path finds nothing, whereas the lamp is
    /// still there and merely inactive.
    /// </summary>
    private void TakeBattery(Adventurer player)
    {
        player.Tap(KeyCode.E);
        Assert.Null(game.Scene.FindPath("Stolen battery"));
    }

    /// <summary>
    /// The light must come on with the press itself; the last page follows later, and the nine
    /// seconds leave room for what is shown in between.
    /// </summary>
    private void LightTheBeacon(Adventurer player)
    {
        player.Tap(KeyCode.E);
        Assert.True(game["Light again"].IsActive);
        player.Pass(9);
        Assert.True(game["End/Last Page"].IsActive);
    }

    /// <summary>
    /// True while the guard is in the region and faces within about 60 degrees of the way, as the
    /// cosine of 60 degrees is 0.5. Facing west with west asked gives 1 and passes; facing east
    /// gives -1 and fails.
    /// </summary>
    private bool Goes(string guard, Vector3 way, Func<Vector3, bool> isThere)
    {
        Transform walker = game[guard].Transform;
        return isThere(walker.Position) && Vector3.Dot(walker.Forward, way) > 0.5f;
    }
}
