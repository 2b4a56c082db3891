/*
 * Drives small scenes through simulated keys, direct calls and frames, and checks what several
 * wishes for slow time make of the one clock that the scene has. Each test builds its own
 * TestGame, lets it run a moment so that the level is ready, and then reads Scene.Time, the slow
 * motion picture or the pitch of voices. Wishes overlap: within one player the newest shows,
 * between two players the slower one counts, and a pause lies over both. When one wish ends, the
 * next one still standing must show again, so the order in which a test begins and ends them is
 * what it tests.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class SlowMotionTests
{
    /// <summary>
    /// The root of the player and not his body: the character, the HUD and the camera hang below
    /// it, so tests append a path or search its children.
    /// </summary>
    private const string Player = "Game/Players/Player 1";

    /// <summary>
    /// Lays a pause and a second wish over the power of the key, and checks after each one ends
    /// that the tenth below it comes back.
    /// </summary>
    [Fact]
    public void TheWorldSlowsToATenthAndComesBackToItAfterAPauseAndAWheel()
    {
        using TestGame game = TestGame.Load("slow-power");
        game.Run(0.2);
        timeBullet time = game.Get<timeBullet>($"{Player}/Character");
        SceneObject picture = game[$"{Player}/HUD/Slow Motion/Picture"];

        game.Tap(KeyCode.Slash);
        game.Frames(1);
        // Read after the power has begun, so that what the ball gained at full speed before
        // doesn't count in the difference below.
        float speed = game.Get<Rigidbody>("Ball").Velocity.Y;
        game.Run(1);
        // One real second is a tenth of a second for the ball, so it gains 9.81 * 0.1 = 0.981
        // downwards. At full speed it would be ten times as much.
        Assert.Equal(-0.981f, game.Get<Rigidbody>("Ball").Velocity.Y - speed, 0.05f);
        // The step shrinks with the scale, 0.02 * 0.1 = 0.002, so a real second still holds as
        // many physics steps and movement stays smooth.
        Assert.Equal(0.002f, game.Scene.Time.StepLength, 1e-6f);
        Assert.True(picture.IsActive);
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));

        game.Tap(KeyCode.Escape);
        game.Run(0.2);
        Assert.Equal(0f, game.Scene.Time.Scale);
        // Neither the key nor the end of a wish may set the clock going in a pause. The 0.1 after
        // the second Escape shows that the key was ignored too: had it counted, the power would be
        // off and the scale 1.
        game.Tap(KeyCode.Slash);
        time.setBulletTimeState(false, 1f);
        Assert.Equal(0f, game.Scene.Time.Scale);
        game.Tap(KeyCode.Escape);
        game.Run(0.2);
        Assert.Equal(0.1f, game.Scene.Time.Scale);

        // The newer wish covers the power although it is the faster of the two, and its end
        // uncovers the 0.1 again instead of going back to 1.
        time.setBulletTimeState(true, 0.5f);
        Assert.Equal(0.5f, game.Scene.Time.Scale);
        time.setBulletTimeState(false, 1f);
        Assert.Equal(0.1f, game.Scene.Time.Scale);

        game.Tap(KeyCode.Slash);
        game.Frames(1);
        Assert.Equal((1f, 0.02f), (game.Scene.Time.Scale, game.Scene.Time.StepLength));
        Assert.False(picture.IsActive);

        // What slows time anyway doesn't turn the key round.
        time.setBulletTimeState(true, 0.5f);
        // Time is at 0.5 already, yet the key has to begin the power. A key that asked whether
        // time is slow, rather than whether its own power is on, would end something here.
        game.Tap(KeyCode.Slash);
        game.Frames(1);
        Assert.Equal(0.1f, game.Scene.Time.Scale);
        game.Tap(KeyCode.Slash);
        game.Frames(1);
        // The 0.5 still stands below the power that has just ended. Only when it is taken back too
        // does nothing hold the clock, and the scale is 1.
        time.setBulletTimeState(false, 1f);
        Assert.Equal(1f, game.Scene.Time.Scale);
    }

    /// <summary>Each of them slows one and the same world.</summary>
    [Fact]
    public void OfTwoPlayersTheSlowerOneCountsAndAPauseForgetsNeither()
    {
        using TestGame game = TestGame.Load("slow-power");
        // The second player has to be there before his timeBullet is looked up by path.
        Party.Invite(game);
        game.Run(0.3);
        timeBullet host = game.Get<timeBullet>($"{Player}/Character"), guest = game.Get<timeBullet>("Game/Players/Player 2/Character");
        // With wishes of 0.1 and 0.3 the scale is 0.1, and it stays so when the guest gives up
        // his. The guest's wish is the newer one, so between players it is not age that decides.
        host.activateTime();
        guest.setBulletTimeState(true, 0.3f);
        Assert.Equal(0.1f, game.Scene.Time.Scale);
        guest.setBulletTimeState(false, 1f);
        Assert.Equal(0.1f, game.Scene.Time.Scale);
        game.Tap(KeyCode.Escape);
        game.Run(0.2);
        Assert.Equal(0f, game.Scene.Time.Scale);
        game.Tap(KeyCode.Escape);
        game.Run(0.2);
        // A pause has to give back the pair: a scale of 0.1 with a step of 0.02 would let physics
        // run in coarse jerks.
        Assert.Equal((0.1f, 0.002f), (game.Scene.Time.Scale, game.Scene.Time.StepLength));
        // activateTime is a switch, so the same call that began the power ends it.
        host.activateTime();
        Assert.Equal((1f, 0.02f), (game.Scene.Time.Scale, game.Scene.Time.StepLength));
    }

    /// <summary>
    /// One world, two halves of the screen: whatever one of them does to its time, the other sees why, and what lasts either can end.
    /// </summary>
    [Theory]
    [InlineData("power", true, true, true)]
    [InlineData("leap", true, false, true)]
    [InlineData("wheel", false, false, false)]
    public void WhatOneDoesToTimeTheOtherSeesAndEnds(string cause, bool isSlow, bool hasOwnPicture, bool hasFriendsPicture)
    {
        using TestGame game = TestGame.Load("slow-power");
        Party.Invite(game);
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.3);
        // Both players take both parts in one and the same game. The second round therefore also
        // needs the first to have left nothing behind.
        foreach ((int who, int friend) in new[] { (1, 2), (2, 1) })
        {
            timeBullet own = game.Get<timeBullet>($"Game/Players/Player {who}/Character");
            weaponListManager wheel = game[$"Game/Players/Player {who}"].GetInChildren<weaponListManager>()!;
            own.Get<playerWeaponsManager>()!.pickWeapon("Pistol");
            game.Run(0.5);
            switch (cause)
            {
                case "power":
                    // Goes the way of the key, as the friend does below when he ends it.
                    own.inputActivateBulletTime();
                    break;
                case "leap":
                    own.setBulletTimeState(true, 0.4f);
                    break;
                default:
                    wheel.selectWeaponsSlots(true);
                    // Without this the row of the wheel, which expects no slowness and no
                    // pictures, would also pass if the wheel had not opened at all.
                    Assert.True(wheel.selectingWeapon);
                    break;
            }

            game.Frames(2);
            // Whoever leaps knows why time is slow and gets no picture, but his friend does. The
            // power shows it to both, and a wheel beside a friend slows nothing, so there is
            // nothing to explain.
            Assert.Equal(
                (isSlow, hasOwnPicture, hasFriendsPicture), (game.Scene.Time.Scale < 1f, isPictureShown(who), isPictureShown(friend)));
            // Only the power can be ended by the friend, so only then is he shown the keys for it.
            Assert.Equal(cause == "power", game[$"Game/Players/Player {friend}/HUD/Slow Motion/Picture/Way Out/Keys"].IsActive);
            if (cause == "power")
            {
                // The friend has begun nothing himself. His key must end the power of the other
                // one, and not lay a second one over it.
                game.Get<timeBullet>($"Game/Players/Player {friend}/Character").inputActivateBulletTime();
            }
            else
            {
                // Both causes are taken back whichever of them it was, so ending something that
                // never began has to be harmless.
                own.setBulletTimeState(false, 1f);
                wheel.selectWeaponsSlots(false);
            }

            game.Frames(2);
            Assert.Equal((1f, false, false), (game.Scene.Time.Scale, isPictureShown(who), isPictureShown(friend)));
        }

        bool isPictureShown(int player) => game[$"Game/Players/Player {player}/HUD/Slow Motion/Picture"].IsActive;
    }

    /// <summary>Beside a friend a wheel leaves time alone, also that of a leap for which its player aims.</summary>
    [Fact]
    public void AWheelThatSlowsNothingDownEndsNoLeap()
    {
        using TestGame game = TestGame.Load("slow-power");
        Party.Invite(game);
        game.Run(0.3);
        timeBullet own = game.Get<timeBullet>($"{Player}/Character");
        weaponListManager wheel = game[Player].GetInChildren<weaponListManager>()!;
        own.Get<playerWeaponsManager>()!.pickWeapon("Pistol");
        game.Run(0.5);
        own.setBulletTimeState(true, 0.4f);
        // The wheel asks for no slowness while two play. Closing it must then not set time to 1,
        // which would cut off the leap that is still going on at 0.4.
        wheel.selectWeaponsSlots(true);
        Assert.True(wheel.selectingWeapon);
        wheel.selectWeaponsSlots(false);
        Assert.Equal(0.4f, game.Scene.Time.Scale);
    }

    /// <summary>Nor does the end of the power itself leave anybody slow, and a pause changes nothing.</summary>
    [Fact]
    public void APlaceWhereTimeIsSlowLeavesOnesOwnSlowMotionAlone()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "name": "Place", "position": [0, 1, 9], "layer": "Ignore Rays", "BoxCollider": { "isTrigger": true, "size": 4 }, "slowMotionZone": {} }
            """);
        timeBullet own = game.Get<timeBullet>($"{Player}/Character");
        // The box is 4 wide around z = 9 and so reaches from 7 to 11. This is its middle, and the
        // origin, to which he goes back below, lies well outside.
        own.Transform.Position = new Vector3(0f, 0.1f, 9f);
        game.RunUntil(() => game.Scene.Time.Scale == 0.5f, 1);
        menuPause pause = game[Player].GetInChildren<menuPause>()!;
        // The same call pauses and goes on again. The 0.5 of the place has to survive the
        // standstill.
        pause.pauseGame();
        Assert.Equal(0f, game.Scene.Time.Scale);
        pause.pauseGame();
        Assert.Equal(0.5f, game.Scene.Time.Scale);
        // Begun inside the place, so two causes are at work when he leaves. Only that of the place
        // may end, and 0.1 is left.
        own.activateTime();
        own.Transform.Position = Vector3.Zero;
        game.Run(1);
        Assert.Equal(0.1f, game.Scene.Time.Scale);
        // Switching the power off for good must not trap whoever is using it: the next call still
        // ends it, and only the one after that, which would begin it anew, does nothing.
        own.timeBulletEnabled = false;
        own.activateTime();
        Assert.Equal(1f, game.Scene.Time.Scale);
        own.activateTime();
        Assert.Equal(1f, game.Scene.Time.Scale);
    }

    /// <summary>Whoever is in it sees why; to a friend elsewhere it would look as if the game stuttered.</summary>
    [Fact]
    public void APlaceWhereTimeIsSlowWaitsUntilBothAreThere()
    {
        using TestGame game = TestGame.Load("slow-power");
        Party.Invite(game);
        game.Run(0.3);
        SceneObject place = game.Scene.Create("Place");
        // Far from where the players begin, so that nobody is in it before the test says so.
        place.Transform.Position = new Vector3(300f, 0f, 0f);
        place.Add<BoxCollider>(static box => (box.IsTrigger, box.Size) = (true, new Vector3(20f)));
        place.Add<slowMotionZone>();

        enter(1);
        Assert.Equal((1f, false, false), seen());
        enter(2);
        Assert.Equal((0.5f, true, true), seen());
        // Player 1 is still inside. It is enough that one of the two leaves for time to run
        // normally again.
        enter(2, -300f);
        Assert.Equal((1f, false, false), seen());
        // He dies outside, at -300. Whoever is dead isn't waited for, so player 1 alone is now
        // everybody and the place slows time.
        game["Game/Players/Player 2/Character"].Get<health>()!.killByButton();
        game.Run(0.2);
        Assert.Equal(0.5f, game.Scene.Time.Scale);

        // Moves a player into the middle of the place, or out of it with another x, and runs a
        // moment so that the trigger notices.
        void enter(int player, float x = 300f)
        {
            game[$"Game/Players/Player {player}/Character"].Transform.Position = new Vector3(x, 0f, 0f);
            game.Run(0.1);
        }

        (float Speed, bool First, bool Second) seen() => (game.Scene.Time.Scale, isPictureShown(1), isPictureShown(2));

        bool isPictureShown(int player) => game[$"Game/Players/Player {player}/HUD/Slow Motion/Picture"].IsActive;
    }

    /// <summary>
    /// The level is left with the power on and gravity pointing sideways. If either outlived the
    /// change, the next level would begin slow, or with its ground at the side.
    /// </summary>
    [Fact]
    public void TheNextLevelBeginsWithItsOwnTimeAndGravity()
    {
        using TestGame game = TestGame.Load("slow-power");
        game.Run(0.2);
        game.Get<timeBullet>($"{Player}/Character").activateTime();
        game.Scene.Physics.Gravity = new Vector3(9.8f, 0f, 0f);
        game.Scene.LoadLevel("timed-lamps");
        game.Frames(1);
        Assert.Equal((1f, 0.02f), (game.Scene.Time.Scale, game.Scene.Time.StepLength));
        Assert.Equal(Vector3.UnitY, game.Scene.Physics.Up);
    }

    /// <summary>Also what begins meanwhile, and what has a pitch of its own; but no menu.</summary>
    [Fact]
    public void SoundsGrowDeeperWithTheWorld()
    {
        using TestGame game = TestGame.Load("slow-power");
        game.Run(0.2);
        timeBullet time = game.Get<timeBullet>($"{Player}/Character");
        time.activateTime();
        AudioSource horn = game.Scene.Create("Horn").Add<AudioSource>(), menu = game.Scene.Create("Menu").Add<AudioSource>();
        // The same clip for both, so that only their pitch and PlaysInPause tell them apart.
        horn.Clip = menu.Clip = game.Scene.Audio.Find("lift-hum");
        (horn.Loops, menu.Loops, horn.Pitch, menu.PlaysInPause) = (true, true, 2f, true);
        horn.Play();
        menu.Play();
        game.Frames(2);
        // The world's speed is multiplied with the pitch of the source: 2 * 0.1 = 0.2. What also
        // plays in a pause belongs to a menu and keeps its 1.
        Assert.Equal((0.2f, 1f), (pitchOf(horn), pitchOf(menu)));
        time.activateTime();
        game.Frames(2);
        Assert.Equal((2f, 1f), (pitchOf(horn), pitchOf(menu)));
        // With this set the power slows the world but not its sounds, so the horn keeps its own 2
        // while time is slow.
        time.restoreAudioPitch = true;
        time.activateTime();
        game.Frames(2);
        Assert.Equal(2f, pitchOf(horn));

        // Looks at the voice that really sounds and not at the source, whose own Pitch stays 2.
        // Single needs exactly one voice for each source, which is why both clips loop.
        float pitchOf(AudioSource source) => game.Scene.Audio.Voices.Single(voice => voice.Source == source).Pitch;
    }

    /// <summary>Whatever lay over it: nobody brings back a speed that nobody wants any more, nor takes one from who does.</summary>
    [Fact]
    public void WhatSlowedTimeEndsBelowSomethingElseAndOutlastsIt()
    {
        using TestGame game = TestGame.Load("slow-power");
        game.Run(0.2);
        timeBullet time = game.Get<timeBullet>($"{Player}/Character");
        weaponListManager wheel = game[Player].GetInChildren<weaponListManager>()!;
        time.Get<playerWeaponsManager>()!.pickWeapon("Pistol");
        game.Run(0.5);

        // The moment of one second runs out below the open wheel. Closing the wheel must lead to
        // 1, and not back to the 0.3 that was there when it opened.
        time.activateTimeBulletXSeconds(1f, 0.3f);
        wheel.selectWeaponsSlots(true);
        game.Run(3);
        Assert.Equal(wheel.timeScaleWhenMenuActive, game.Scene.Time.Scale);
        wheel.selectWeaponsSlots(false);
        Assert.Equal(1f, game.Scene.Time.Scale);

        time.activateTimeBulletXSeconds(1f, 0.3f);
        game.Tap(KeyCode.Escape);
        // Longer than the moment lasts, but a pause doesn't use it up: 0.3 seconds after the pause
        // it is still slow, and a second later it is over.
        game.Run(2);
        Assert.Equal(0f, game.Scene.Time.Scale);
        game.Tap(KeyCode.Escape);
        game.Run(0.3);
        Assert.Equal(0.3f, game.Scene.Time.Scale);
        game.Run(1);
        Assert.Equal(1f, game.Scene.Time.Scale);

        game.Scene.Create("Adverts").Add<AdvertOrvane_Interstitial>();
        game.Run(3);
        wheel.selectWeaponsSlots(true);
        // The advert stops the clock and the sound over an open wheel. The wheel closes beneath
        // it, so the end of the advert must not bring back the speed of the wheel.
        AdvertOrvane_Interstitial.showInterstitial();
        game.Run(0.2);
        Assert.Equal((0f, true), (game.Scene.Time.Scale, game.Scene.Audio.IsPaused));
        wheel.selectWeaponsSlots(false);
        game.Tap(KeyCode.Escape);
        game.Run(0.2);
        Assert.Equal((1f, false), (game.Scene.Time.Scale, game.Scene.Audio.IsPaused));
    }

    [Fact]
    public void AMomentLastsItsRealSecondsAndTimeNeverStandsStill()
    {
        using TestGame game = TestGame.Load("slow-power");
        game.Run(0.2);
        timeBullet time = game.Get<timeBullet>($"{Player}/Character");
        // A speed of 0 would be a standstill that nothing in the world could end, so both ways of
        // asking for it are ignored.
        time.setBulletTimeState(true, 0f);
        time.activateTimeBulletXSeconds(1f, 0f);
        Assert.Equal(1f, game.Scene.Time.Scale);

        // The second is a real one: still slow after 0.9 and over after 1.1. Counted in the
        // world's own time, it would last 1 / 0.2 = 5 seconds.
        time.activateTimeBulletXSeconds(1f, 0.2f);
        game.Run(0.9);
        Assert.Equal(0.2f, game.Scene.Time.Scale);
        game.Run(0.2);
        Assert.Equal(1f, game.Scene.Time.Scale);

        // No longer because the player slows the world himself meanwhile.
        time.activateTimeBulletXSeconds(1f, 0.2f);
        // The power covers the moment for 0.8 seconds while the moment goes on counting. That
        // leaves 0.2 seconds of it when the power ends, and 0.3 seconds later it is over.
        time.activateTime();
        game.Run(0.8);
        time.activateTime();
        Assert.Equal(0.2f, game.Scene.Time.Scale);
        game.Run(0.3);
        Assert.Equal(1f, game.Scene.Time.Scale);
    }

    /// <summary>The world slows down, and not who plays: in the middle of what he does, hands and eyes go on at their pace.</summary>
    [Theory]
    [InlineData("holds a key")]
    [InlineData("answers")]
    [InlineData("drives a crate from afar")]
    [InlineData("hides")]
    public void HandsAndEyesAreAsQuickAsEver(string what)
    {
        // The same deed is measured at full speed and at a tenth. Hands that slowed down with the
        // world would need ten times as long, far beyond the tenth of tolerance.
        float usual = Measure(what, 1f);
        Assert.InRange(Measure(what, 0.1f), usual * 0.9f, usual * 1.1f);
    }

    /// <summary>Seconds until he is heard, or degrees by which he looks round.</summary>
    private static float Measure(string what, float speed)
    {
        bool isHeard = false;
        float seconds = 0f;
        using TestGame game = TestGame.Load(what switch
        {
            "holds a key" => "actions",
            "answers" => "conversation",
            _ => Moments.Find(what).Room,
        });
        game.Run(0.3);
        switch (what)
        {
            case "holds a key":
                // The lambda sets the local variable at which the loop below stops.
                game.Get<actionInputDelaySystem>("Long Press").actionEvent.Add(() => isHeard = true);
                // Pressed and not released. The press begins at normal speed, so that the slowness
                // catches it in the middle.
                game.Scene.Input.Press(KeyCode.E);
                game.Run(0.2);
                break;
            case "answers":
                game.Tap(KeyCode.E);
                game.Run(0.5);
                game.Tap(KeyCode.E);
                break;
            // These are measured in degrees and return from within the case, so the loop that
            // counts seconds isn't reached.
            default:
                Moments.Find(what).Begin(game);
                game.Run(1);
                worldSpeed.slow(game.Scene.Find<playerController>()!, speed);
                Transform eye = game.Scene.Find<playerCamera>()!.getMainCamera()!.Transform;
                Vector3 before = eye.Forward;
                // The mouse moves by 20 * 4 = 80 in as many frames at either speed, so the angles
                // can be compared directly.
                for (int i = 0; i < 20; i++)
                {
                    game.Scene.Input.MoveMouseBy(new Vector2(4f, 0f));
                    game.Frames(1);
                }

                return Maths.Angle(before, eye.Forward);
        }

        worldSpeed.slow(game.Scene.Find<playerController>()!, speed);
        // Counts in steps of 0.1: heard in the third round gives 0.3. It gives up after five
        // seconds, so that a deed that never succeeds can't hang the test.
        for (; !isHeard && seconds < 5f; seconds += 0.1f)
        {
            if (what == "answers")
            {
                // Tapped anew in every round, so the test needn't know when the choice appears.
                game.Tap(KeyCode.Alpha1);
            }

            game.Run(0.1);
            // Adds to what the event may have set already and doesn't overwrite it.
            isHeard |= what == "answers" && game.Get<Light>("Beacon/Lamp").Enabled;
        }

        return seconds;
    }
}
