/*
 * Plays levels through simulated fingers or the mouse and checks what the game makes of them: the
 * axes for walking and looking, the state of the buttons, and which controls are on the screen.
 * Input goes in by Hand or by TouchDown, TouchMove and TouchUp, where a number tells the fingers
 * apart, and a finger stays down until its own TouchUp. It takes effect as frames run, so tests
 * that set touches directly let some pass before they check. Load starts a level as on a computer
 * and LoadOnPhone as on a phone, where the touch controls are there from the start. The tests
 * share nothing but the two paths below.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Plays with the touch controls, with the mouse or with fingers.</summary>
public sealed class TouchTests
{
    private const string Hud = "Game/Players/Player 1/HUD";
    private const string Panel = $"{Hud}/Touch Controls/Panel";

    /// <summary>Below its home are the health and the rounds that are left, and a thumb comes down low.</summary>
    [Fact]
    public void TheStickCoversNothingBelowItsHome()
    {
        using TestGame phone = TestGame.LoadOnPhone("pair-of-pistols");
        phone.Run(0.3);
        // The thumb lands 90 to the right of the stick's middle and 110 below it. The base may
        // follow it sideways but must keep its height, and the axis has to be zero in spite of the
        // gap between the two.
        Vector2 thumb = Hand.Middle(phone, $"{Panel}/Walk") + new Vector2(90f, -110f);
        float home = Hand.Middle(phone, $"{Panel}/Walk/Base").Y;
        touchJoystick stick = phone.Get<touchJoystick>($"{Panel}/Walk");
        phone.Scene.Input.TouchDown(1, thumb);
        phone.Frames(3);
        Assert.Equal((new Vector2(thumb.X, home), Vector2.Zero), (Hand.Middle(phone, $"{Panel}/Walk/Base"), stick.GetAxis()));
        phone.Scene.Input.TouchMove(1, thumb + new Vector2(0f, 25f));
        phone.Frames(3);
        // The pull counts from where the thumb came down, not from the base: 25 of 50 upwards is
        // 0.5. The knob shows the same 25 above the base, although the thumb itself is still far
        // below.
        Assert.Equal((new Vector2(0f, 0.5f), home + 25f), (stick.GetAxis(), Hand.Middle(phone, $"{Panel}/Walk/Knob").Y));
    }

    /// <summary>Some hold their phone so that it comes down at more than a quarter of the picture.</summary>
    [Fact]
    public void AThumbFarFromTheEdgeWalks()
    {
        using TestGame phone = TestGame.LoadOnPhone("on-foot");
        phone.Run(0.3);
        // The place is given as a share of the picture, 30 percent across and a quarter up, so it
        // suits the size of the phone that is loaded.
        Vector2 thumb = phone.Scene.Screen.Size * new Vector2(0.3f, 0.25f);
        phone.Scene.Input.TouchDown(1, thumb);
        phone.Frames(3);
        // A move of 60 is more than the 50 that the stick needs for its full value, so the axis
        // must be exactly one upwards.
        phone.Scene.Input.TouchMove(1, thumb + new Vector2(0f, 60f));
        phone.Frames(3);
        Assert.Equal(Vector2.UnitY, phone.Get<touchJoystick>($"{Panel}/Walk").GetAxis());
        // The view has an area of its own, and the same finger must not hold both.
        Assert.False(phone.Get<touchJoystick>($"{Panel}/Look").touching);
    }

    [Fact]
    public void TheStickFollowsTheMouseAndGoesHome()
    {
        using var game = TestGame.Load("touch");
        game.Run(0.2);
        playerInputManager player = game.Get<playerInputManager>("Game/Players/Player 1/Character");
        Vector2 home = Hand.Middle(game, $"{Panel}/Walk/Knob");

        Hand.Press(game, home);
        // Half of the knob's reach of 50 gives half of the axis, and the knob stands right under
        // the pointer.
        Hand.Move(game, home + new Vector2(25f, 0f));
        Assert.Equal(new Vector2(0.5f, 0f), player.getPlayerMovementAxis("keys"));
        Assert.Equal(home + new Vector2(25f, 0f), Hand.Middle(game, $"{Panel}/Walk/Knob"));

        // The pointer goes 300 down, but the axis ends at -1 and the knob stops 50 below its home.
        // The direction is kept and only the length is cut.
        Hand.Move(game, home + new Vector2(0f, -300f));
        Assert.Equal(new Vector2(0f, -1f), player.getPlayerMovementAxis("keys"));
        Assert.Equal(home + new Vector2(0f, -50f), Hand.Middle(game, $"{Panel}/Walk/Knob"));

        Hand.Release(game);
        Assert.Equal(Vector2.Zero, player.getPlayerMovementAxis("keys"));
        Assert.Equal(home, Hand.Middle(game, $"{Panel}/Walk/Knob"));

        // What begins elsewhere and comes by doesn't take it.
        Hand.Press(game, new Vector2(600f, 400f));
        // The pointer is over the stick now, at the place that gave 0.5 before. It was pressed
        // elsewhere, though, and where a press begins decides who owns it.
        Hand.Move(game, home + new Vector2(25f, 0f));
        Assert.Equal(Vector2.Zero, player.getPlayerMovementAxis("keys"));
    }

    /// <summary>Also in the middle and over the walking stick, on the widest phone.</summary>
    [Theory, FrameByFrame]
    [InlineData(1280, 800, 500)]
    [InlineData(1280, 430, 60)]
    [InlineData(1280, 100, 600)]
    [InlineData(1600, 700, 300)]
    public void ASwipeLooksAsFarAsItGoes(int width, int x, int y)
    {
        using var game = TestGame.Load("touch");
        // The width is set before the first frame runs, so the controls are laid out for it from
        // the start.
        game.Scene.Screen.Width = width;
        game.Run(0.2);
        playerInputManager player = game.Get<playerInputManager>("Game/Players/Player 1/Character");
        Hand.Press(game, new Vector2(x, y));
        Hand.Move(game, new Vector2(x + 9, y));
        Assert.True(player.getPlayerMovementAxis("mouse").X > 0f);
        // Both ways of asking have to agree, so that code using either one turns the view equally
        // far.
        Assert.Equal(player.getPlayerMovementAxis("mouse"), player.getMouseMovement());
        game.Frames(1);
        // The pointer is still down but has not moved in this frame. A swipe counts only as far as
        // it goes in a frame, while a held stick would keep its value, and a rest of it here would
        // let the view turn on.
        Assert.Equal(Vector2.Zero, player.getPlayerMovementAxis("mouse"));
    }

    /// <summary>One shoots and aims at the same time, by swipes or by a stick. The finger on the button can turn the view, too.</summary>
    [Theory, FrameByFrame]
    [InlineData(true)]
    [InlineData(false)]
    public void ASecondFingerTurnsTheViewWhileTheFirstHoldsAButton(bool bySwipe)
    {
        using TestGame phone = TestGame.LoadOnPhone("on-foot");
        phone.Run(0.5);
        // The option takes a number, 1 for swipes and 0 for the stick. What follows has to hold
        // for both.
        phone.Get<gameOptions>(Hud).setLooksBySwipe(bySwipe ? 1f : 0f);
        playerInputManager player = phone.Get<playerInputManager>("Game/Players/Player 1/Character");
        InputState input = phone.Scene.Input;
        Vector2 button = Hand.Middle(phone, $"{Panel}/Jump"), free = new(800f, 500f);
        input.TouchDown(1, button);
        phone.Run(0.2);
        input.TouchDown(2, free);
        phone.Run(0.2);
        // Two fingers are down and neither moves. The distance between them, or the landing of the
        // second, must not be taken for a movement.
        Assert.Equal(Vector2.Zero, player.getPlayerMovementAxis("mouse"));
        input.TouchMove(2, free + new Vector2(30f, 0f));
        phone.Frames(1);
        Assert.True(player.getPlayerMovementAxis("mouse").X > 0f);
        // The second finger leaves before the first one moves, so that a turn to the left can come
        // only from the finger on the button.
        input.TouchUp(2);
        phone.Run(0.2);
        input.TouchMove(1, button + new Vector2(-30f, 0f));
        phone.Frames(1);
        Assert.True(player.getPlayerMovementAxis("mouse").X < 0f);
    }

    /// <summary>Another finger pauses the game and goes on.</summary>
    [Fact]
    public void TheThumbThatPushesTheStickDuringAPauseStillPushesItAfterwards()
    {
        using TestGame phone = TestGame.LoadOnPhone("on-foot");
        phone.Run(0.5);
        playerInputManager player = phone.Get<playerInputManager>("Game/Players/Player 1/Character");
        Vector2 stick = Hand.Middle(phone, $"{Panel}/Walk");
        phone.Scene.Input.TouchDown(1, stick);
        phone.Run(0.1);
        phone.Scene.Input.TouchMove(1, stick + new Vector2(0f, 60f));
        phone.Run(0.3);
        // The push is remembered as it was instead of being written out as a number, since the
        // test asks only that the pause leaves it unchanged.
        Vector2 push = player.getPlayerMovementAxis("keys");
        Press($"{Panel}/Pause");
        Assert.Equal(0f, phone.Scene.Time.Scale);
        Press("Game/Players/Player 1/HUD/Pause Menu/Panel/Resume");
        phone.Run(0.3);
        // The first finger was neither lifted nor moved in the meantime. The stick has to take it
        // up again by itself, or the player would stand still until he put his thumb down anew.
        Assert.Equal((1f, push), (phone.Scene.Time.Scale, player.getPlayerMovementAxis("keys")));

        // Works with finger 2, as finger 1 is on the stick. The frames before and after lifting it
        // give the menu time to notice the touch and to open or close.
        void Press(string button)
        {
            phone.Scene.Input.TouchDown(2, Hand.Middle(phone, button));
            phone.Frames(3);
            phone.Scene.Input.TouchUp(2);
            phone.Frames(12);
        }
    }

    [Fact]
    public void TheThumbThatClosesAPageOnTheStickWalksOnWithIt()
    {
        using TestGame phone = TestGame.LoadOnPhone("on-foot");
        phone.Run(0.5);
        playerController hero = phone.Get<playerController>("Game/Players/Player 1/Character");
        Vector2 stick = Hand.Middle(phone, $"{Panel}/Walk");
        Happenings.Tell(phone, hero);
        phone.Run(1.5);
        // The page has taken the stick off the screen, so the finger below comes down where the
        // stick was and not on the stick itself.
        Assert.False(phone[$"{Panel}/Walk"].IsActive);
        phone.Scene.Input.TouchDown(1, stick);
        phone.Run(0.3);
        // The finger is the one that came down on the page. It is not lifted before it moves, so
        // the stick must have accepted it on coming back.
        phone.Scene.Input.TouchMove(1, stick + new Vector2(0f, 60f));
        phone.Run(0.3);
        Assert.True(hero.Get<playerInputManager>()!.getPlayerMovementAxis("keys").Y > 0.9f);
    }

    /// <summary>A thumb that taps is free to leap and to shoot. The next tap ends the run, and so does the end of a long press.</summary>
    [Theory]
    [InlineData(0.08)]
    [InlineData(0.2)]
    public void AFingersTapRunsOnUntilTheNextOne(double seconds)
    {
        using TestGame phone = TestGame.LoadOnPhone("on-foot");
        phone.Run(0.5);
        playerController hero = phone.Get<playerController>("Game/Players/Player 1/Character");
        Vector2 stick = Hand.Middle(phone, $"{Panel}/Walk"), run = Hand.Middle(phone, $"{Panel}/Run");
        InputState input = phone.Scene.Input;
        input.TouchDown(1, stick);
        phone.Frames(2);
        input.TouchMove(1, stick + new Vector2(0f, 80f));
        phone.Run(0.3);
        // The run is read 0.3 seconds after the finger has left. The first tap must have started
        // it for good, the second ended it. The press of 0.6 seconds begins without a run and has
        // to leave none behind, and it is too long to count as a third tap.
        Assert.True(IsRunningAfter(seconds));
        Assert.False(IsRunningAfter(seconds));
        Assert.False(IsRunningAfter(0.6));

        // Finger 1 goes on pushing the stick forward during these presses, since the character has
        // to be moving for the run to show.
        bool IsRunningAfter(double press)
        {
            input.TouchDown(2, run);
            phone.Run(press);
            input.TouchUp(2);
            phone.Run(0.3);
            return hero.running;
        }
    }

    /// <summary>
    /// One thumb walks, and the other has to aim and to shoot. A long press aims until its end, and what was put away isn't aimed anew.
    /// </summary>
    [Fact]
    public void AFingersTapAimsAWeaponUntilTheNextOne()
    {
        using TestGame phone = TestGame.LoadOnPhone("weapons");
        phone.Run(0.5);
        playerWeaponsManager weapons = phone.Get<playerController>("Game/Players/Player 1/Character").weaponsManager!;
        weapons.drawOrKeepWeapon(true);
        phone.Run(2);
        Assert.True(IsAimingAfter("Aim", 0.1));
        // Two more seconds pass before the shot, so the aim must hold by itself. The shot then
        // must not end it, while the next tap on Aim does.
        phone.Run(2);
        Assert.True(IsAimingAfter("Fire", 0.1));
        Assert.False(IsAimingAfter("Aim", 0.1));
        Assert.False(IsAimingAfter("Aim", 0.6));
        Assert.True(IsAimingAfter("Aim", 0.1));
        // The weapon is aimed already when this long press begins. Its end has to stop the aiming,
        // just as it does after a long press that started without it.
        Assert.False(IsAimingAfter("Aim", 0.6));
        Assert.True(IsAimingAfter("Aim", 0.1));
        // Putting the weapon away ends the aim. The next touch draws it again, and the tap from
        // before must not be remembered: at the end the weapon is carried but not aimed.
        Assert.False(IsAimingAfter("Draw Weapon", 0.1));
        phone.Run(1);
        Assert.False(IsAimingAfter("Draw Weapon", 0.1));
        phone.Run(2);
        Assert.True(weapons.isPlayerCarringWeapon() && !weapons.isAimingWeapons());

        // Waits a full second after the finger has left, so the answer tells what remains of a
        // press and not what it does while it lasts.
        bool IsAimingAfter(string button, double press)
        {
            phone.Scene.Input.TouchDown(2, Hand.Middle(phone, $"{Panel}/{button}"));
            phone.Run(press);
            phone.Scene.Input.TouchUp(2);
            phone.Run(1);
            return weapons.isAimingWeapons();
        }
    }

    [Fact]
    public void AHeldButtonFiresOnceAndGlows()
    {
        using var game = TestGame.Load("touch");
        game.Run(0.2);
        touchButtonListener fire = game.Get<touchButtonListener>($"{Panel}/Fire");
        Colour atRest = game.Get<Image>($"{Panel}/Fire").Colour;
        Hand.Press(game, Hand.Middle(game, $"{Panel}/Fire"));
        Assert.True(fire.pressed);
        game.Run(0.8);
        // The lamp is used to count shots. It is lit by the first one and must still be lit after
        // 0.8 seconds of holding and again after the release, so neither of them may count as
        // another shot.
        Assert.True(game.Get<Light>("lamp-post/Lamp").Enabled);
        // pressed lasts as long as the button is held, while pressedDown belongs to its beginning
        // and must be over by now.
        Assert.True(fire is { pressed: true, pressedDown: false });
        // The colour changes little by little, so it is compared after 0.8 seconds, by its red
        // part alone and with a small tolerance.
        Assert.Equal(fire.pressColor.R, game.Get<Image>($"{Panel}/Fire").Colour.R, 0.01f);

        Hand.Release(game);
        game.Run(0.8);
        Assert.False(fire.pressed);
        Assert.True(game.Get<Light>("lamp-post/Lamp").Enabled);
        Assert.Equal(atRest.R, game.Get<Image>($"{Panel}/Fire").Colour.R, 0.01f);
    }

    /// <summary>Whatever colour it shall have afterwards.</summary>
    [Fact]
    public void AnIconKeepsItsOwnColourUntilItIsPressed()
    {
        // The icon is red, and the colour for a released button is blue. At a speed of 20, half a
        // second would be enough to see it turn blue, so a red part of exactly 1 shows that
        // nothing was blended before the first press.
        using var game = TestGame.FromObjects("""
            {
              "name": "Screen", "Canvas": {},
              "children": [{
                "name": "Button", "Element": { "size": [80, 80] }, "Image": { "colour": "#ff0000" },
                "touchButtonListener": { "changeColorOnPress": true, "releaseColor": "#0000ff", "colorChangeSpeed": 20 },
              }],
            }
            """);
        game.Run(0.5);
        Assert.Equal(1f, game.Get<Image>("Screen/Button").Colour.R);
    }

    [Fact]
    public void TheArrowsOnTheScreenReachFullSpeedAlsoWhenTheyAreTurnedRound()
    {
        using var game = TestGame.Load("touch");
        game.Run(0.2);
        playerInputManager player = game.Get<playerInputManager>("Game/Players/Player 1/Character");
        // With the stick out of the way the arrows alone feed the axis. An orientation of -1 turns
        // them round, so pressing right has to lead to the left.
        player.setUsingTouchMovementJoystickState(false);
        player.useMovementOrientation = true;
        player.setHorizontalMovementOrientationValue(-1);
        player.setPressingTouchHorizontalRightInputState(true);
        game.Run(0.1);
        // The axis grows by 5 in a second: 0.1 seconds give 0.5, and the end is reached after 0.2.
        // The last check comes after 0.3 and expects exactly -1, so the growth has to stop there
        // in the negative direction, too.
        Assert.Equal(-0.5f, player.getPlayerMovementAxis("keys").X, 0.01f);
        game.Run(0.2);
        Assert.Equal(new Vector2(-1f, 0f), player.getPlayerMovementAxis("keys"));
    }

    /// <summary>Also for a driver who takes to the touch controls on the way; whoever gets out has his stick again.</summary>
    [Fact]
    public void AVehicleCanBeSteeredByArrows()
    {
        using TestGame game = TestGame.Load("car");
        playerInputManager player = game.Get<playerInputManager>("Game/Players/Player 1/Character");
        // The level has no arrows, so an empty object takes their place. It is enough, because
        // only its being switched on or off is looked at.
        SceneObject arrows = game.Scene.Create("Arrows", game[Panel].Transform);
        (player.horizontalTouchMovementButtons, player.useHorizontaTouchMovementButtons) = (arrows, true);
        game["Car"].GetInChildren<inputActionManager>()!.usingTouchMovementJoystick = false;
        game.Run(0.5);
        game["Car"].GetInChildren<IKDrivingSystem>()!.setDriverExternally(player.Object);
        game.Run(0.5);
        // He is driving already but still uses the keys, so the arrows have to wait for the switch
        // to touch that follows.
        Assert.False(arrows.IsActive);
        game.Scene.Find<inputManager>()!.setKeyboardControls(false);
        game.Run(0.2);
        // The car was told not to use the stick, so the two change places: the arrows appear and
        // the stick goes. Getting out must reverse both.
        Assert.Equal((true, false), (arrows.IsActive, game[$"{Panel}/Walk"].IsActive));
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(false, player.Object);
        game.Run(1);
        Assert.Equal((false, true), (arrows.IsActive, game[$"{Panel}/Walk"].IsActive));
    }

    /// <summary>Such as the key for capitals.</summary>
    [Fact]
    public void TheStickMakesRoomForWhatFingersUse()
    {
        using var game = TestGame.LoadOnPhone("computer");
        game.Run(0.5);
        Assert.True(game[$"{Panel}/Walk"].IsActive);
        Hand.Touch(game, $"{Panel}/Use");
        game.Run(1);
        // The stick is gone as long as the computer is used, which leaves its place free, and it
        // has to come back by the touch on Leave alone.
        Assert.False(game[$"{Panel}/Walk"].IsActive);
        Hand.Touch(game, $"{Panel}/Leave");
        game.Run(1);
        Assert.True(game[$"{Panel}/Walk"].IsActive);
    }

    /// <summary>Somebody at a computer tries the touch controls, and goes back: by the same button, or by simply taking the keys.</summary>
    [Fact]
    public void TheOptionsSwitchToTouchAndBack()
    {
        using var game = TestGame.Load("rebinding");
        game.Run(0.2);
        game.Tap(KeyCode.Escape);
        // The same button of the options is clicked three times and has to change the controls
        // each time. The loop ends with touch, which the steps after it build upon.
        foreach (bool isTouch in new[] { true, false, true })
        {
            game.Frames(3);
            Hand.Click(game, $"{Hud}/Pause Menu/Panel/Options");
            Hand.Click(game, $"{Hud}/Options/Panel/Touch");
            // One click has to do everything: show or hide the buttons and the cursor, close the
            // options and let the game go on at full speed.
            Assert.Equal((isTouch, isTouch, false, false, 1f), (game[$"{Panel}/Jump"].IsActive, game.Scene.Input.Cursor.IsVisible,
                game[$"{Hud}/Options"].IsActive, game.Get<menuPause>(Hud).gamePaused, game.Scene.Time.Scale));
            // Pauses the game for the next round in the way that suits the controls now in use.
            // After the last round this leaves the pause menu open, and Resume below needs it.
            if (isTouch)
            {
                Hand.Click(game, $"{Panel}/Pause");
            }
            else
            {
                game.Tap(KeyCode.Escape);
            }
        }

        Hand.Click(game, $"{Hud}/Pause Menu/Panel/Resume");
        game.Hold(0.3, KeyCode.W);
        Assert.Equal((false, false), (game[$"{Panel}/Jump"].IsActive, game.Scene.Input.Cursor.IsVisible));
        // The key that brings the keys back must not be lost on the way: it has to count as a step
        // forward as well.
        Assert.Equal(1f, game.Scene.Find<playerInputManager>()!.getPlayerRawMovementAxis().Y);

        // Or a gamepad.
        game.Scene.Input.PlugGamepad(1, "Test pad");
        game.Scene.Find<inputManager>()!.setKeyboardControls(false);
        game.Run(0.2);
        // The gamepad is plugged in but nobody has moved it, so the touch buttons may stay. Only
        // the push on its stick below takes them away.
        Assert.True(game[$"{Panel}/Jump"].IsActive);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 1f);
        game.Run(0.2);
        Assert.False(game[$"{Panel}/Jump"].IsActive);
    }

    /// <summary>There is one set of them. With it his friend would lose his keys, and he himself his compass.</summary>
    [Fact]
    public void TheSecondPlayerDoesntSwitchHisFriendToTouch()
    {
        using TestGame game = Party.OfTwo("rebinding", new(-1f, 0f, 0f), new(1f, 0f, 0f));
        const string GuestsHud = "Game/Players/Player 2/HUD";
        // The options of both players are opened directly, without pausing, to compare the same
        // row in the two menus.
        game[$"{Hud}/Options"].SetActive();
        game[$"{GuestsHud}/Options"].SetActive();
        game.Frames(2);
        Assert.Equal((true, false), (game[$"{Hud}/Options/Panel/Touch"].IsActive, game[$"{GuestsHud}/Options/Panel/Touch"].IsActive));

        // A level may have a button of its own.
        game.Get<menuPause>(GuestsHud).switchControls();
        game.Frames(2);
        // Even a direct call from the guest's menu must change nothing, neither the buttons of the
        // first player nor the guest's own setting.
        Assert.Equal((false, false), (game[$"{Panel}/Jump"].IsActive, game.Get<menuPause>(GuestsHud).useTouchControls));
    }

    /// <summary>Another day, too.</summary>
    [Fact]
    public void TheTouchControlsBehaveAsThePlayerLikes()
    {
        using var game = TestGame.LoadOnPhone("on-foot");
        game.Run(0.5);
        touchJoystick walk = game.Get<touchJoystick>($"{Panel}/Walk"), look = game.Get<touchJoystick>($"{Panel}/Look");
        // These are the settings before anything is chosen. Three of the four switches below have
        // to turn them round, so a switch without effect is noticed.
        Assert.Equal((true, false, true), (walk.snapsToFinger, walk.hideOnRelease, look.touchPad));
        game.Get<menuPause>(Hud).pauseGame();
        game.Frames(2);
        Hand.Touch(game, $"{Hud}/Pause Menu/Panel/Options");
        Hand.Touch(game, $"{Hud}/Options/Panel/Touch options");
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));
        // The sign chooses the half of the switch that is touched: 20 to the left of its middle
        // turns it off, 20 to the right turns it on. Follow and Swipe go off this way, Hide and
        // Tilt go on.
        foreach ((string row, float side) in new[] { ("Follow", -20f), ("Hide", 20f), ("Swipe", -20f), ("Tilt", 20f) })
        {
            Hand.Touch(game, Hand.Middle(game, $"{Hud}/Touch Options/Panel/{row}/Switch") + new Vector2(side, 0f));
        }

        Hand.Touch(game, $"{Hud}/Touch Options/Panel/Title/Back");
        Assert.True(game[$"{Hud}/Options"].IsActive);
        // The level is loaded anew, and both sticks are fetched again afterwards, so the values
        // checked come from what was stored and not from the old objects.
        game.Scene.ReloadLevel();
        game.Run(0.5);
        (walk, look) = (game.Get<touchJoystick>($"{Panel}/Walk"), game.Get<touchJoystick>($"{Panel}/Look"));
        Assert.Equal((false, true, false), (walk.snapsToFinger, walk.hideOnRelease, look.touchPad));
        Assert.True(game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").settings.useAcelerometer);
    }

    /// <summary>A gamepad that lies beside a phone takes nothing from the fingers, and plays as soon as somebody takes it.</summary>
    [Fact, FrameByFrame]
    public void FingersAndGamepadBothPlayOnAPhone()
    {
        using var game = TestGame.LoadOnPhone("on-foot");
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        playerInputManager player = game.Get<playerInputManager>("Game/Players/Player 1/Character");
        Vector2 stick = Hand.Middle(game, $"{Panel}/Walk/Knob");
        game.Scene.Input.TouchDown(1, stick);
        game.Scene.Input.TouchDown(2, new Vector2(800f, 500f));
        game.Frames(2);
        game.Scene.Input.TouchMove(1, stick + new Vector2(0f, 50f));
        game.Scene.Input.TouchMove(2, new Vector2(830f, 500f));
        game.Frames(1);
        // Both fingers moved in the same frame, and both must be heard in it: the one on the stick
        // walks, the other turns the view. The gamepad plugged in before mustn't hold back either.
        Assert.True(player.getPlayerMovementAxis("keys").Y > 0.5f && player.getPlayerMovementAxis("mouse").X > 0f);
        game.Scene.Input.TouchUp(1);
        game.Scene.Input.TouchUp(2);
        // With the fingers gone and half a second passed, walking and leaping can come only from
        // the gamepad.
        game.Run(0.5);

        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 1f);
        game.Tap(KeyCode.Gamepad1Button0);
        game.Run(0.2);
        Assert.True(player.getPlayerMovementAxis("keys").Y > 0.5f);
        Assert.True(player.Transform.Position.Y > 0.2f);
    }

    [Fact]
    public void TheButtonThatPausedTheGameIsNotLeftPressed()
    {
        using var game = TestGame.Load("touch");
        game.Run(0.2);
        Colour atRest = game.Get<Image>($"{Panel}/Pause").Colour;
        Hand.Click(game, $"{Panel}/Pause");
        Assert.Equal(0f, game.Scene.Time.Scale);
        // Time stands still now, so a glow that needed time to fade would stay on the button. The
        // colour has to be the one at rest already.
        Assert.Equal(atRest, game.Get<Image>($"{Panel}/Pause").Colour);
        Hand.Click(game, "Game/Players/Player 1/HUD/Pause Menu/Panel/Resume");
        // A button that still took itself for pressed would not notice this second click, and the
        // game would go on.
        Hand.Click(game, $"{Panel}/Pause");
        Assert.Equal(0f, game.Scene.Time.Scale);
    }

    [Fact]
    public void AnotherFingerRightAfterTheFirstDoesNotFireAgain()
    {
        using var game = TestGame.Load("touch");
        game.Run(0.2);
        game.Scene.Input.TouchDown(1, Hand.Middle(game, $"{Panel}/Fire"));

        // Up again before the frame is over: it counts all the same.
        game.Scene.Input.TouchUp(1);
        game.Frames(1);
        // The second finger comes down on the stick, one frame after the first has left Fire. It
        // must not be mistaken for the first one and fire once more.
        game.Scene.Input.TouchDown(2, Hand.Middle(game, $"{Panel}/Walk"));
        game.Run(0.2);
        // A lit lamp stands for one shot: none would have left it dark, and a second would have
        // switched it again.
        Assert.True(game.Get<Light>("lamp-post/Lamp").Enabled);
    }

    /// <summary>He switched them off once: no game begins with words for keys. With a gamepad he does without.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFingerBringsBackTheOnlyControlsThatAPhoneHas(bool hasGamepad)
    {
        using var game = TestGame.LoadOnPhone("on-foot");
        game.Run(0.5);
        game.Scene.Find<inputManager>()!.setKeyboardControls(true);
        // The choice of keys is stored here, so the reload below starts from it and not from the
        // touch that brought the buttons back in between.
        game.Get<gameOptions>(Hud).keepControls();
        game.Run(0.3);
        Assert.False(game[$"{Panel}/Jump"].IsActive);
        // The touch lands in the middle of the picture and not on a button, as the buttons are
        // hidden. A finger anywhere has to be enough.
        Hand.Touch(game, new Vector2(640f, 400f));
        Assert.True(game[$"{Panel}/Jump"].IsActive);
        if (hasGamepad)
        {
            game.Scene.Input.PlugGamepad(1, "Test pad");
        }

        game.Scene.ReloadLevel();
        game.Run(0.5);
        // The stored choice asks for no touch buttons. It is followed if there is a gamepad to
        // play with, but without one the phone would have no controls left, so they are shown.
        Assert.Equal(!hasGamepad, game[$"{Panel}/Jump"].IsActive);
    }

    /// <summary>Nothing lies behind the buttons.</summary>
    [Fact]
    public void HintsForKeysMakeRoomForTouchButtonsAndComeBackWithTheKeys()
    {
        using var game = TestGame.Load("on-foot");
        game.Run(0.2);
        playerInputManager hands = game.Scene.Find<playerInputManager>()!;
        playerInputManager.screenActionInfo hint = hands.screenActionInfoList[0];
        // The hint is asked for once, before the controls change. After that the test touches only
        // the controls, so the hint has to go and to come back by itself.
        hands.enableOrDisableActionScreen(hint.screenActionName, true);
        foreach (bool hasKeys in new[] { true, false, true })
        {
            game.Scene.Find<inputManager>()!.setKeyboardControls(hasKeys);
            game.Run(0.1);
            Assert.Equal(hasKeys, hint.screenActionsGameObject!.IsActiveSelf);
        }
    }

    /// <summary>He only wanted to see what the switch does.</summary>
    [Fact]
    public void WhoWentBackToHisKeysHasNoButtonsOverTheNextLevel()
    {
        using var game = TestGame.Load("on-foot");
        game.Run(0.5);
        menuPause menus = game.Get<menuPause>(Hud);
        menus.pauseGame();
        menus.switchControls();
        // Stores the choice of touch while it is in use. The key held below has to undo this as
        // well, or the reload would bring the buttons back.
        game.Get<gameOptions>(Hud).keepControls();
        game.Run(0.3);
        Assert.True(game[$"{Panel}/Jump"].IsActive);
        game.Hold(0.3, KeyCode.W);
        game.Scene.ReloadLevel();
        game.Run(0.5);
        Assert.False(game[$"{Panel}/Jump"].IsActive);
    }

    [Fact]
    public void AButtonUnderTwoFingersIsHeldUntilBothHaveLeft()
    {
        using var game = TestGame.LoadOnPhone("on-foot");
        game.Run(0.5);
        touchButtonListener button = game.Get<touchButtonListener>($"{Panel}/Run");
        Vector2 place = Hand.Middle(game, $"{Panel}/Run");
        game.Scene.Input.TouchDown(1, place);
        // Four frames are enough for the first press to be over as an event. If pressedDown were
        // true after the second finger, the button would count one press twice.
        game.Frames(4);
        game.Scene.Input.TouchDown(2, place);
        game.Frames(2);
        Assert.Equal((true, false), (button.pressed, button.pressedDown));
        // The check at the top of the second round is the one that matters: finger 1 has left by
        // then and finger 2 still holds the button. Only after both rounds may it be free.
        foreach (int finger in (int[])[1, 2])
        {
            Assert.True(button.pressed);
            game.Scene.Input.TouchUp(finger);
            game.Frames(2);
        }

        Assert.False(button.pressed);
    }

    /// <summary>At a tablet one has the fingers, the other a gamepad.</summary>
    [Fact]
    public void TheGuestAtATabletHasNoTouchButtonsAndDoesntJumpByThem()
    {
        (TestGame game, Grip grip) = Grip.Begin("on-foot", PlayedDevice.Gamepad, "Player 2", isBesideTablet: true);
        using TestGame played = game;
        // The host keeps his touch buttons although his guest plays with a gamepad, and the
        // guest's own picture has none.
        Assert.Equal((true, false), (game[$"{Panel}/Jump"].IsActive, game["Game/Players/Player 2/HUD/Touch Controls/Panel/Jump"].IsActive));
        SceneObject host = game["Game/Players/Player 1/Character"];
        game.Scene.Input.TouchDown(1, Hand.Middle(game, $"{Panel}/Jump"));
        game.Run(0.3);
        Assert.True(host.Transform.Position.Y > 0.3f);
        // The touch belongs to the host alone. He must be in the air while the guest is still on
        // the ground, so both heights are read at the same moment.
        Assert.True(grip.Character.Transform.Position.Y < 0.1f, "both jump");
    }
}
