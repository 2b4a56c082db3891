/*
 * Hides a player in a locker and checks whether the guard passes him by, what others see, who is
 * refused, and what pausing, saving, zooming or losing the locker does to him. The constructor
 * leaves the player right before the locker with his view on it, so a test can tap E, wait a
 * second until he is inside, and tap E again to get out. Tests with another input device, a second
 * player or a saved game load a game of their own and set up the same position there.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A guard on his round past two lockers.</summary>
public sealed class HidingPlaceTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("hiding-places");
    private readonly findObjectivesSystem guard;
    private readonly playerController player;
    private readonly hideCharacterFixedPlaceSystem locker;

    public HidingPlaceTests()
    {
        guard = game.Get<findObjectivesSystem>("Guard");
        player = game.Get<playerController>("Game/Players/Player 1/Character");
        locker = game.Get<hideCharacterFixedPlaceSystem>("Locker");
        game.Run(0.1);
        // The locker's front faces +Z, so he stands 0.9 metres before it and looks back along -Z.
        // The camera rig gets the same turn, and the frames after it let both take effect before a
        // test presses a key.
        player.Transform.SetPose(locker.Transform.Position + new Vector3(0f, 0f, 0.9f), Rotation.Look(-Vector3.UnitZ));
        game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.Rotation = player.Transform.Rotation;
        game.Run(0.2);
    }

    /// <summary>
    /// Asked anew at each use, like ShowsKeys below, so a test reads the present state and not one
    /// from before the hiding.
    /// </summary>
    private Camera View => player.getPlayerCameraManager()!.getMainCamera()!;

    private bool ShowsKeys => game["Game/Players/Player 1/HUD/Hiding Keys"].IsActive;

    /// <summary>The guard passes twice, right before the slats. Outside everything is as it was.</summary>
    [Fact]
    public void TheGuardPassesWhoHides()
    {
        Vector3 place = player.Transform.Position;
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.True(locker.hidingCharacter);
        Assert.True(ShowsKeys);
        Assert.InRange(Vector3.Distance(View.Transform.Position, game["Locker/Place"].Transform.Position), 0f, 0.01f);
        // Twenty-five seconds, looked at ten times a second, so even a short suspicion while he
        // walks past is caught.
        for (int i = 0; i < 250; i++)
        {
            game.Run(0.1);
            Assert.False(guard.onSpotted || guard.checkingThreat);
        }

        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.False(locker.hidingCharacter || ShowsKeys);
        Assert.True(player.isCharacterVisibleToAI());
        Assert.InRange(Vector3.Distance(place, player.Transform.Position), 0f, 0.1f);
        // Shows that the quiet before was due to the locker: the same guard finds the same player
        // once he stands outside.
        game.RunUntil(() => guard.onSpotted, atMost: 20);
    }

    /// <summary>Neither him nor the slats that hang before his eyes alone.</summary>
    [Fact]
    public void FriendsSeeAShutLocker()
    {
        SceneObject body = player.getCharacterMeshGameObject()!;
        game.Tap(KeyCode.E);
        game.Run(1);
        List<Renderer> slats = [];
        game["Locker/Slats"].GetInChildren(slats);
        Assert.NotEmpty(slats);
        // Each slat is tied to the camera of the one who hides, so a friend's camera doesn't draw
        // it.
        Assert.All(slats, slat => Assert.Equal(View, slat.SeenOnlyBy));
        Assert.False(body.IsActive);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.True(body.IsActive);
    }

    /// <summary>At other devices a pause leads out: here that would be to the guard.</summary>
    [Theory]
    [InlineData(PlayedDevice.Keys)]
    [InlineData(PlayedDevice.Gamepad)]
    [InlineData(PlayedDevice.Fingers)]
    public void WhoPausesIsStillHiddenAfterwards(string device)
    {
        (TestGame played, Grip grip) = Grip.Begin("hiding-places", device, "Player 1");
        using TestGame ends = played;
        // Belongs to the game that Grip began. The field locker is part of the constructor's game,
        // which stands idle in this test.
        hideCharacterFixedPlaceSystem place = played.Get<hideCharacterFixedPlaceSystem>("Locker");
        grip.Character.Transform.SetPose(place.Transform.Position + new Vector3(0f, 0f, 0.9f), Rotation.Look(-Vector3.UnitZ));
        played.Run(0.4);
        grip.Tap("Activate Device");
        played.Run(1);
        Assert.True(place.hidingCharacter);
        // The time scale expected after each round: 0 once the pause has begun, 1 when it is over.
        // Hiding has to last through both.
        foreach (float scale in (float[])[0f, 1f])
        {
            // With fingers the second round goes through the menu's own button; keys and gamepad
            // press Pause again.
            if (device == PlayedDevice.Fingers && scale > 0f)
            {
                Hand.Touch(played, "Game/Players/Player 1/HUD/Pause Menu/Panel/Resume");
            }
            else
            {
                grip.Tap("Pause");
            }

            played.Run(0.5);
            Assert.Equal((scale, true), (played.Scene.Time.Scale, place.hidingCharacter));
        }

        grip.Tap("Activate Device");
        played.Run(1);
        Assert.False(place.hidingCharacter);
    }

    /// <summary>Twice, and he can get out.</summary>
    [Fact]
    public void WhoSavesInTheLockerIsHiddenInTheLoadedGame()
    {
        using TestGame saved = TestGame.LoadToSave("hiding-places");
        Vector3 before = saved["Locker"].Transform.Position + new Vector3(0f, 0f, 0.9f);
        saved["Game/Players/Player 1/Character"].Transform.SetPose(before, Rotation.Look(-Vector3.UnitZ));
        saved.Run(0.4);
        saved.Tap(KeyCode.E);
        saved.Run(1);
        for (int round = 0; round < 2; round++)
        {
            // Saves from within the locker and goes on in the loaded game. The second round saves
            // a game that was itself loaded, which would reveal anything that survives just one
            // passage.
            saved.SaveAndLoad();
            for (int i = 0; i < 100; i++)
            {
                // The guard passes.
                saved.Run(0.1);
                // Locker and guard are looked up by name each time, since loading may have put new
                // objects in place of the old ones.
                Assert.True(saved.Get<hideCharacterFixedPlaceSystem>("Locker").hidingCharacter);
                Assert.False(saved.Get<findObjectivesSystem>("Guard").onSpotted);
            }
        }

        playerController hidden = saved.Get<playerController>("Game/Players/Player 1/Character");
        Assert.InRange(Vector3.Distance(hidden.getPlayerCameraManager()!.getMainCamera()!.Transform.Position,
            saved["Locker/Place"].Transform.Position), 0f, 0.01f);
        saved.Tap(KeyCode.E);
        saved.Run(1);
        Assert.Equal((false, true), (saved.Get<hideCharacterFixedPlaceSystem>("Locker").hidingCharacter, hidden.canMove));
    }

    [Theory]
    [InlineData("dead")]
    [InlineData("asleep")]
    [InlineData("gone")]
    public void WhoIsChasedCanNotHideUntilThePursuerIs(string how)
    {
        // Beside the guard he is spotted first, and is then moved to the locker with the chase
        // still on.
        player.Transform.Position = guard.Transform.Position + new Vector3(1.5f, 0f, 0f);
        game.RunUntil(() => guard.onSpotted);
        player.Transform.Position = locker.Transform.Position + new Vector3(0f, 0f, 0.9f);
        game.Run(0.3);
        game.Tap(KeyCode.E);
        // Asked directly after the key, so he may not slip in for even a moment. The message tells
        // him why.
        Assert.False(locker.hidingCharacter);
        Assert.Equal(locker.unableToHideMessage, game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words").Value);

        if (how == "dead")
        {
            // A level may have an event of its own for this.
            guard.Get<health>()!.deadFuncionCall = new SceneEvent();
            guard.Get<health>()!.killCharacter();
        }
        else if (how == "asleep")
        {
            guard.Get<health>()!.fallAsleep(60f);
        }
        else
        {
            guard.Object.DestroyNow();
        }

        game.Run(0.3);
        // The refusal hangs on the hunt and not on the guard's nearness: whether he is dead,
        // asleep or destroyed, he must be off the list within 0.3 seconds, and then the same key
        // works.
        Assert.False(fightWatch.Of(game.Scene).isHunted(player.Object));
        game.Tap(KeyCode.E);
        Assert.True(locker.hidingCharacter);
    }

    /// <summary>Whoever is seen stepping in isn't forgotten for it.</summary>
    /// <param name="aside">Metres from the locker's middle: hands reach it from beside the place before its door, too.</param>
    /// <param name="away">Metres from its front.</param>
    [Theory]
    [InlineData(0f, 2.2f)]
    [InlineData(1.1f, 0.9f)]
    public void WhoIsChasedCanNotHideFromBesideItEither(float aside, float away)
    {
        player.Transform.Position = guard.Transform.Position + new Vector3(1.5f, 0f, 0f);
        game.RunUntil(() => guard.onSpotted);
        player.Transform.Position = locker.Transform.Position + new Vector3(aside, 0f, away);
        game.Run(0.3);
        // Proves that the locker is within reach from here. Otherwise the refusal below could
        // simply mean that the key found no device.
        Assert.True(player.Get<usingDevicesSystem>()!.hasDeviceToUse());
        game.Tap(KeyCode.E);
        game.Run(0.3);
        // The refusal must not leave him half in, as the user of a device that never took him.
        Assert.False(locker.hidingCharacter || player.usingDevice);
        Assert.Equal(locker.unableToHideMessage, game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words").Value);
    }

    /// <summary>As far as the locker allows, and back to where it was for the next one who hides.</summary>
    [Fact]
    public void TheViewKeepsWithinItsLimits()
    {
        game.Tap(KeyCode.E);
        game.Run(1);
        // Taken inside, before any zoom, and compared again after he has left.
        float usual = View.FieldOfView;
        game.Hold(1, KeyCode.Z, KeyCode.D);
        Assert.Equal(locker.maxZoom, View.FieldOfView, 1f);
        Assert.Equal(0.25f, locker.pivotTransform!.LocalPosition.X, 0.01f);
        // Sixty moves of 60 in both directions push far beyond what the locker allows, so the
        // angles end at its limits and not at the sum of the moves.
        for (int i = 0; i < 60; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(60f, 60f));
            game.Frames(1);
        }

        game.Run(1);
        // The angle may be read as 290 instead of -70. The difference from 0 brings it back to -70
        // and the absolute value to 70, so it doesn't matter to which side the mouse turned him.
        Assert.Equal(70f, MathF.Abs(Maths.AngleDifference(0f, locker.pivotTransform.LocalEulerAngles.Y)), 1f);
        Assert.Equal(35f, MathF.Abs(Maths.AngleDifference(0f, locker.cameraTransform!.LocalEulerAngles.X)), 1f);

        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.Equal(usual, View.FieldOfView, 0.1f);
        // Leaving sets the pivot straight again; otherwise the next one would begin with the turn
        // of the last.
        Assert.Equal(Quaternion.Identity, locker.pivotTransform.LocalRotation);
    }

    /// <summary>Fingers have the same: the stick leans, and two buttons look closer and wider.</summary>
    [Fact]
    public void FingersLeanAndZoomToo()
    {
        (TestGame phone, Grip grip) = Grip.Begin("hiding-places", PlayedDevice.Fingers, "Player 1");
        using TestGame played = phone;
        hideCharacterFixedPlaceSystem place = phone.Get<hideCharacterFixedPlaceSystem>("Locker");
        grip.Character.Transform.SetPose(place.Transform.Position + new Vector3(0f, 0f, 0.9f), Rotation.Look(-Vector3.UnitZ));
        phone.Run(0.4);
        grip.Tap("Activate Device");
        phone.Run(1);
        Camera eyes = grip.Character.getPlayerCameraManager()!.getMainCamera()!;
        float usual = eyes.FieldOfView;
        // The button works for as long as it is held. The view must narrow by more than 2 degrees
        // in 0.4 seconds, and then widen by more than 1 in half that time.
        grip.Press("Peer Closer");
        phone.Run(0.4);
        grip.Release("Peer Closer");
        float close = eyes.FieldOfView;
        Assert.True(close < usual - 2f);
        grip.Press("Peer Wider");
        phone.Run(0.2);
        grip.Release("Peer Wider");
        Assert.True(eyes.FieldOfView > close + 1f);
        Vector2 stick = Hand.Middle(phone, "Game/Players/Player 1/HUD/Touch Controls/Panel/Walk/Knob");
        phone.Scene.Input.TouchDown(2, stick);
        // The finger goes down in one frame and moves in a later one, so that the stick takes hold
        // of it before it is dragged. The lean then reaches the same 0.25 metres as with the key.
        phone.Frames(1);
        phone.Scene.Input.TouchMove(2, stick + new Vector2(60f, 0f));
        phone.Run(1);
        Assert.Equal(0.25f, place.pivotTransform!.LocalPosition.X, 0.01f);
    }

    /// <summary>Whoever goes on seeing the room from its camera reads of no key that does nothing there.</summary>
    [Fact]
    public void BelowAFixedCameraHeOnlyReadsHowToGetOut()
    {
        Sights.Show(game, player, Sights.Fixed, new Vector3(3f, 4f, 5f), new Vector3(0f, 1f, 0f));
        game.Run(0.3);
        game.Get<usingDevicesSystem>("Game/Players/Player 1/Character").useCurrentDevice(locker.Object);
        game.Run(1);
        // Two panels with similar names: Hiding Keys tells of looking around and must be off here,
        // while Hidden Keys takes its place.
        Assert.True(locker.hidingCharacter && !ShowsKeys && game["Game/Players/Player 1/HUD/Hidden Keys"].IsActive);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.False(locker.hidingCharacter || game["Game/Players/Player 1/HUD/Hidden Keys"].IsActive);
    }

    [Fact]
    public void TheWayToAButtonOfThePauseMenuTurnsNothing()
    {
        game.Tap(KeyCode.E);
        game.Run(1);
        Quaternion ahead = View.Transform.Rotation;
        game.Tap(KeyCode.Escape);
        game.Run(0.3);
        // Ten moves of (30, 10) make (300, 100) in all, the amount by which the next test turns
        // the view more than 10 degrees. During the pause they must neither turn it nor be made up
        // for afterwards.
        for (int i = 0; i < 10; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(30f, 10f));
            game.Frames(1);
        }

        Hand.Click(game, "Game/Players/Player 1/HUD/Pause Menu/Panel/Resume");
        game.Run(1);
        Assert.True(locker.hidingCharacter);
        Assert.InRange(Rotation.Angle(ahead, View.Transform.Rotation), 0f, 1f);
    }

    [Fact]
    public void AKeyLeadsTheViewBackToStraightAhead()
    {
        game.Tap(KeyCode.E);
        game.Run(1);
        Quaternion ahead = View.Transform.Rotation;
        game.Scene.Input.MoveMouseBy(new Vector2(300f, 100f));
        game.Run(1);
        Assert.True(Rotation.Angle(ahead, View.Transform.Rotation) > 10f);
        game.Tap(KeyCode.Home);
        game.Run(1.5);
        Assert.InRange(Rotation.Angle(ahead, View.Transform.Rotation), 0f, 1f);
    }

    /// <summary>They stand before it together, whoever came last.</summary>
    [Theory]
    [InlineData("Player 1", "Player 2")]
    [InlineData("Player 2", "Player 1")]
    public void OfTwoOnlyTheChasedCanNotHide(params string[] order)
    {
        using TestGame two = Party.OfTwo("hiding-places", new(12f, 0f, -16f), new(13f, 0f, -16f));
        // The guard is far off and switched off, so he can't find anybody himself. The entry for
        // Player 1 below is then the whole reason for a refusal.
        two["Guard"].Transform.Position = new Vector3(0f, 0f, 40f);
        two.Get<findObjectivesSystem>("Guard").Enabled = false;
        two.Get<characterFactionManager>("Guard").addDetectedEnemyFromFaction(two["Game/Players/Player 1/Character"]);
        hideCharacterFixedPlaceSystem place = two.Get<hideCharacterFixedPlaceSystem>("Locker");
        foreach (string who in order)
        {
            // Each has his own side, 0.3 metres from the middle, whatever the order. The order
            // decides merely who arrives first, and the result may not depend on it.
            two[$"Game/Players/{who}/Character"].Transform.Position = place.Transform.Position
                + new Vector3(who == "Player 1" ? -0.3f : 0.3f, 0f, 0.9f);
            two[$"Game/Players/{who}/Camera Rig"].Transform.Rotation = Rotation.Euler(0f, 180f, 0f);
            two.Run(0.3);
        }

        // E acts for the hunted Player 1 and is refused. The gamepad acts for Player 2, who stands
        // at the same locker and may go in.
        two.Tap(KeyCode.E);
        two.Run(0.5);
        Assert.False(place.hidingCharacter);
        two.Tap(InputState.GamepadButton(1, 3));
        two.Run(0.5);
        Assert.True(place.hidingCharacter);
    }

    /// <summary>Nobody stays unseen or untouchable when the place is gone, or no longer hides anybody.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoseLockerVanishesStandsThere(bool isGone)
    {
        game.Tap(KeyCode.E);
        game.Run(1);
        // Two ways to lose the place: with true its object is switched off while the component
        // stays enabled, with false the object stays and the component is disabled.
        locker.Object.SetActive(!isGone);
        locker.Enabled = isGone;
        game.Run(1);
        Assert.True(player.isCharacterVisibleToAI() && player.mainCollider!.Enabled);
        // He can be seen and touched in both cases, but he can walk again only when the whole
        // object is gone.
        Assert.Equal(isGone, player.canMove);
        Assert.False(ShowsKeys);
        // A place that comes back must not take up its former guest again.
        locker.Object.SetActive(true);
        game.Run(0.5);
        Assert.False(locker.hidingCharacter);
    }

    public void Dispose() => game.Dispose();
}
