/*
 * Checks which touch buttons are in sight on a simulated phone, what they say and whether they
 * glow, as the player's situation changes. Each test starts a game of its own, lets it run until
 * the buttons have settled, changes something by a touch or a direct call, runs it again and
 * compares. Shown joins the words of the active buttons in the order of touchButtonList, so an
 * expected row fixes the order as well as the choice of buttons. Glows compares a button's present
 * colour with its pressColor. The runs between steps matter: a button asked too early still shows
 * its earlier state.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Fingers see a button for each thing that they can do now, and for nothing else.</summary>
public sealed class AnsweredButtonsTests
{
    /// <summary>
    /// The whole row for a player who stands on the floor with empty hands. The word Pause occurs
    /// once in it, which TheButtonForTargetsWaitsForOne needs when it puts another word before it.
    /// </summary>
    private const string OnFoot = "Punch, Jump, Crouch, Run, Strike, Pause, Menu, View";

    /// <summary>
    /// Each row names an entry of Windows.All and the exact row of words once it is open. The empty
    /// string for the bag means that not one touch button may be active.
    /// </summary>
    [Theory]
    [InlineData("computer", "Pause, Leave")]
    [InlineData("padlock", "Pause, Leave")]
    [InlineData("cameras", "Pause, Leave")]
    [InlineData("piano", "Pause, Leave")]
    [InlineData("closer look", "Read, Pause, Leave")]
    [InlineData("turret", "Fire, Weapon, Pause, Leave")]
    [InlineData("bag", "")]
    [InlineData("vehicle", "Get out, Zoom, Tasks, Eject, Help, Pause, Menu, View")]
    public void WhatNothingAnswersIsNotShown(string name, string shown)
    {
        // First throws if no window has this name, so a window that is renamed has to be renamed
        // in the rows above, too.
        Windows.Window window = Windows.All.First(one => one.Name == name);
        (TestGame game, Grip grip) = Grip.Begin(window.Room, PlayedDevice.Fingers, "Player 1");
        using TestGame phone = game;
        // A fixed Place wins, then the spot at an offset from a thing. With neither, place is null
        // and the character keeps the position that he started with.
        Vector3? place = window.Place ?? (window.Beside is { } beside ? game[beside.Thing].Transform.Position + beside.Offset : null);
        grip.Character.Transform.SetPose(place ?? grip.Character.Transform.Position, Quaternion.Identity);
        phone.Scene.Find<inputManager>()!.enableTouchButtonByName("Missions");
        phone.Run(0.4);
        window.Open(grip);
        phone.Run(0.8);
        Assert.Equal(shown, Shown(phone));
    }

    /// <summary>Bare words among pictures are overlooked.</summary>
    [Theory]
    [InlineData("car")]
    [InlineData("motorbike")]
    [InlineData("hoverboard")]
    [InlineData("hovercraft")]
    [InlineData("flyer")]
    [InlineData("jet")]
    public void EachButtonOfAVehicleHasAPicture(string vehicle)
    {
        using TestGame phone = TestGame.FromObjects($$"""
            { "template": "grid-floor" }, { "template": "{{vehicle}}", "name": "It", "position": [4, 0.5, 0] }, { "template": "game" }
            """);
        phone.Run(0.3);
        // FromObjects isn't told of a phone as LoadOnPhone is, so the touch controls are turned on
        // by hand.
        phone.Get<menuPause>("Game/Players/Player 1/HUD").setTouchControls(true);
        // Puts the character at the wheel at once, so that the test needn't walk him to the
        // vehicle and press a button there.
        phone.Get<vehicleHUDManager>("It").manualStartOrStopVehicle(true, phone["Game/Players/Player 1/Character"]);
        phone.Run(1);
        List<touchButtonListener> buttons =
            phone.Scene.Find<inputManager>()!.buttons.touchButtonList.FindAll(static one => one.Object.IsActive);
        // Without this, the next check would pass on an empty list, for instance if the character
        // had never got in.
        Assert.True(buttons.Count > 3);
        // Picks the active buttons whose sign is there but inactive. It compares their words, so
        // that a failure tells which buttons they are.
        Assert.Empty(buttons.Where(static one => one.sign is { Object.IsActive: false }).Select(static one => one.words));
    }

    /// <summary>A tap beside the thing tells about it, too: a finger on the button must not do both.</summary>
    [Fact]
    public void TheButtonToReadTellsAboutAThingAndHidesItAgain()
    {
        Windows.Window look = Windows.All.First(static one => one.Name == "closer look");
        (TestGame phone, Grip grip) = Grip.Begin(look.Room, PlayedDevice.Fingers, "Player 1");
        using TestGame played = phone;
        // This window must have a fixed Place: a null would throw here.
        grip.Character.Transform.SetPose(look.Place!.Value, Quaternion.Identity);
        phone.Run(0.4);
        look.Open(grip);
        phone.Run(0.8);
        SceneObject message = phone[$"{grip.Hud}/Device Message"];
        // Taken from the game and not assumed, so the test holds whether the message is open or
        // closed after Open.
        bool isShown = message.IsActive;
        for (int i = 0; i < 2; i++)
        {
            Hand.Touch(phone, $"{grip.Hud}/Touch Controls/Panel/Target");
            phone.Run(0.3);
            // The assignment turns the expected value round before it is compared. If the message
            // is shown at first, the two rounds expect false, then true. A touch that both hid it
            // and told about the thing again would leave it as it was, and fail.
            Assert.Equal(isShown = !isShown, message.IsActive);
        }
    }

    /// <summary>A phone that is put away takes no photos, and hands that hold it neither strike nor turn anything.</summary>
    [Fact]
    public void ButtonsComeAndGoWithTheirUse()
    {
        using TestGame phone = TestGame.LoadOnPhone("photo-puzzle");
        phone.Run(0.5);
        smartphoneDevice camera = phone.Get<smartphoneDevice>("Game/Players/Player 1/HUD/Smartphone");
        // The row to which line by line the next two are held: a smartphone carried but put away
        // adds Phone and Photos to what is there on foot.
        Assert.Equal("Punch, Jump, Crouch, Run, Strike, Phone, Photos, Pause, Menu, View", Shown(phone));
        camera.turnOn();
        phone.Run(0.5);
        // With the phone up, Punch and Strike are gone and Zoom and Photo have come in after Run.
        // The others stay in their places.
        Assert.Equal("Jump, Crouch, Run, Zoom, Photo, Phone, Photos, Pause, Menu, View", Shown(phone));
        camera.turnOff();
        phone.Run(0.5);
        Assert.Equal("Punch, Jump, Crouch, Run, Strike, Phone, Photos, Pause, Menu, View", Shown(phone));
    }

    /// <summary>Nobody jumps or crouches in the air, but to whom no floor is down any more, a jump leads to the wall ahead.</summary>
    [Fact]
    public void WhoeverFloatsHasOnlyTheButtonsThatMoveHim()
    {
        using TestGame phone = TestGame.LoadOnPhone("weightless");
        phone.Run(0.5);
        Assert.Equal(OnFoot, Shown(phone));
        playerController hero = phone.Get<playerController>("Game/Players/Player 1/Character");
        // Lifts him off the floor without a jump, so that there is no ground under his feet.
        hero.Transform.Position = new Vector3(0f, 4f, 2f);
        phone.Run(0.5);
        // In the air Jump and Crouch are gone, and Turn left and Turn right have come.
        Assert.Equal("Punch, Run, Strike, Turn left, Turn right, Pause, Menu, View", Shown(phone));
        // Turns him by a direct call, so that down is no longer the floor's direction. The two
        // seconds after it leave time for the turn to end before the row is read.
        hero.gravityManager!.rotateCharacterInZeroGravityMode(Vector3.UnitX, 5f);
        phone.Run(2);
        // Jump is back, though Crouch isn't, and Upright appears only now that he is turned.
        Assert.Equal("Punch, Jump, Run, Strike, Upright, Turn left, Turn right, Pause, Menu, View", Shown(phone));
        // Sets him just above the floor at another spot. Three seconds later the plain row must be
        // back, without Upright or the turning buttons.
        hero.Transform.Position = new Vector3(0f, 0.5f, -8f);
        phone.Run(3);
        Assert.Equal(OnFoot, Shown(phone));
    }

    /// <summary>A sign with its word, until he has pressed it three times; next time he still knows it.</summary>
    [Fact]
    public void AButtonHasAWordUntilItsSignIsKnown()
    {
        // Serves as the path of the button and as the beginning of the paths of its children, Sign
        // and Words.
        const string Jump = "Game/Players/Player 1/HUD/Touch Controls/Panel/Jump";
        using TestGame phone = TestGame.LoadOnPhone("on-foot");
        phone.Run(0.5);
        // The check comes before each touch, so the word has to be there after none, one and two
        // presses. The third press is the one that takes it away.
        for (int press = 0; press < 3; press++)
        {
            Assert.Equal((true, "Jump", false), Look());
            Hand.Touch(phone, Jump);
            // Leaves time for the jump to end, since the button is away while he is in the air.
            phone.Run(1);
        }

        Assert.Equal((false, "Jump", false), Look());
        // What he has learned must outlast the level: after the reload the word has to stay hidden
        // without any new press.
        phone.Scene.ReloadLevel();
        phone.Run(0.5);
        Assert.Equal((false, "Jump", false), Look());
        // Presses count for each button by itself. Jump keeps its sign, while Run, which nobody
        // has pressed, still has its word. Replacing Jump by Run in the path gives the neighbour's
        // path.
        Assert.True(phone[$"{Jump}/Sign"].IsActive && phone[$"{Jump.Replace("Jump", "Run", StringComparison.Ordinal)}/Words"].IsActive);

        (bool, string, bool) Look() =>
            (phone[$"{Jump}/Words"].IsActive, phone.Get<Text>($"{Jump}/Words").Value, phone.Get<Text>(Jump).Enabled);
    }

    /// <summary>No list of keys tells fingers what they can do with it.</summary>
    [Fact]
    public void ButtonsSayWhatTheyDoWithAThingInHand()
    {
        using TestGame phone = TestGame.LoadOnPhone("taking-things");
        phone.Run(1);
        // Kept whole, because putting the thing down must bring back exactly this row.
        string before = Shown(phone);
        Assert.Contains("Grab", before, StringComparison.Ordinal);
        Hand.Touch(phone, "Game/Players/Player 1/HUD/Touch Controls/Panel/Grab");
        phone.Run(1);
        Assert.Equal("Throw, Jump, Crouch, Run, Turn, Put down, Away, Closer, Target, Pause, Menu, View", Shown(phone));
        // The path names the object and not its word. No button reads Grab while the thing is
        // held, yet the same object is touched again to put it down.
        Hand.Touch(phone, "Game/Players/Player 1/HUD/Touch Controls/Panel/Grab");
        phone.Run(1);
        Assert.Equal(before, Shown(phone));
    }

    /// <summary>
    /// Looks for single words instead of the whole row. The comma in the search means that Next has
    /// to be followed by another button.
    /// </summary>
    [Fact]
    public void ButtonsSayWhatTheyDoWithPowersInHand()
    {
        using TestGame phone = TestGame.LoadOnPhone("power-wheel");
        phone.Run(0.5);
        Assert.Contains("Next, ", Shown(phone), StringComparison.Ordinal);
        Assert.Contains("Powers", Shown(phone), StringComparison.Ordinal);
    }

    /// <summary>A tap on these lasts: one sees what one has on, until the next tap.</summary>
    [Theory]
    [InlineData("on-foot", "Crouch", false)]
    [InlineData("on-foot", "Run", false)]
    [InlineData("photo-puzzle", "Second Trigger", false)]
    [InlineData("slow-power", "Slow Motion", false)]
    [InlineData("power-wheel", "Powers", true)]
    [InlineData("shield", "Shield", false)]
    [InlineData("torch", "Second Trigger", false)]
    [InlineData("torch", "Aim", false)]
    [InlineData("power-wheel", "Aim", false)]
    public void WhatIsOnGlows(string room, string name, bool isOnAtFirst)
    {
        using TestGame phone = TestGame.LoadOnPhone(room);
        phone.Run(0.5);
        string panel = "Game/Players/Player 1/HUD/Touch Controls/Panel";
        // A second finger pushes the walking stick and stays down to the end, so he is on the move
        // while the buttons are touched.
        Vector2 stick = Hand.Middle(phone, $"{panel}/Walk/Knob");
        phone.Scene.Input.TouchDown(2, stick);
        // One frame lies between touch and movement, so that the game sees the finger land on the
        // knob before it slides 60 pixels away.
        phone.Frames(1);
        phone.Scene.Input.TouchMove(2, stick + new Vector2(0f, 60f));
        phone.Run(0.3);
        if (room == "torch")
        {
            // In this room the weapon has to be in his hands before its buttons are tried, and
            // drawing it takes a while.
            phone.Get<playerController>("Game/Players/Player 1/Character").weaponsManager!.drawOrKeepWeapon(true);
            phone.Run(1.5);
        }

        Assert.Equal(isOnAtFirst, Glows(phone, name));
        // Three touches must each turn the state round. Powers, which is on at first, goes to off,
        // on and off; Crouch goes to on, off and on. The third touch shows that the button still
        // works after a full round.
        foreach (bool expected in new[] { !isOnAtFirst, isOnAtFirst, !isOnAtFirst })
        {
            Hand.Touch(phone, $"{panel}/{name}");
            phone.Run(1);
            Assert.Equal(expected, Glows(phone, name));
        }
    }

    /// <summary>The dead can neither walk nor shoot, and choose on a page how they go on.</summary>
    [Fact]
    public void TheDeadHaveNoButtonsToActWith()
    {
        using TestGame phone = TestGame.LoadOnPhone("weapons");
        phone.Run(0.5);
        playerController hero = phone.Get<playerController>("Game/Players/Player 1/Character");
        // Draws the weapon first, so that there are buttons to shoot with which death has to take
        // away.
        hero.weaponsManager!.drawOrKeepWeapon(true);
        phone.Run(1);
        SceneObject panel = phone["Game/Players/Player 1/HUD/Touch Controls/Panel"];
        SceneObject stick = phone["Game/Players/Player 1/HUD/Touch Controls/Panel/Walk"];
        Assert.True(stick.IsActive);
        hero.Get<health>()!.killCharacter();
        phone.Run(0.3);
        // Shortly after death the panel is still there with Pause alone, and the stick to walk
        // with is gone.
        Assert.Equal(("Pause", false), (Shown(phone), stick.IsActive));
        // The page comes some time after the fall, so the test waits for it, with 10 as the limit.
        // Two frames later the whole panel must have made way for it.
        phone.RunUntil(() => phone["Game/Players/Player 1/HUD/Death Screen"].IsActive, 10);
        phone.Frames(2);
        Assert.False(panel.IsActive);
        phone.Run(1);
        Hand.Touch(phone, "Game/Players/Player 1/HUD/Death Screen/Panel/Go On");
        phone.RunUntil(() => stick.IsActive, 10);
        phone.Run(1);
        // Fire at the head of the row, where Punch stands for empty hands, shows that he has his
        // weapon again as well as his legs.
        Assert.Contains("Fire, Jump, Crouch, Run, ", Shown(phone), StringComparison.Ordinal);
    }

    /// <summary>
    /// In this room Powers is on from the start, so it glows without a touch. Hiding the panel for
    /// a few frames must not lose that: the colour has to come back though nobody has pressed
    /// anything in between.
    /// </summary>
    [Fact]
    public void WhatIsOnGlowsAgainAfterAPageHidTheButtons()
    {
        using TestGame phone = TestGame.LoadOnPhone("power-wheel");
        phone.Run(1);
        Assert.True(Glows(phone, "Powers"));
        SceneObject panel = phone["Game/Players/Player 1/HUD/Touch Controls/Panel"];
        panel.SetActive(false);
        phone.Frames(3);
        panel.SetActive();
        phone.Run(1);
        Assert.True(Glows(phone, "Powers"));
    }

    /// <summary>There is nobody to keep in view until somebody is seen: whoever stands behind the stairs is not.</summary>
    [Theory]
    [InlineData(0f, 12f, false)]
    [InlineData(4f, 4f, true)]
    public void TheButtonForTargetsWaitsForOne(float x, float z, bool isSeen)
    {
        using TestGame phone = TestGame.LoadOnPhone("on-foot");
        phone.Run(0.5);
        Assert.Equal(OnFoot, Shown(phone));
        // The guard comes only after the plain row was checked, so a new button can be due to
        // nothing but him.
        phone.Scene.Copy(phone.Scene.Templates.Find("guard")!, new Vector3(x, 0f, z), Quaternion.Identity);
        phone.Run(1);
        // For the guard in sight the expected row becomes "Punch, Jump, Crouch, Run, Strike,
        // Target, Pause, Menu, View".
        Assert.Equal(isSeen ? OnFoot.Replace("Pause", "Target, Pause", StringComparison.Ordinal) : OnFoot, Shown(phone));
        if (isSeen)
        {
            // That the button is there doesn't mean that it is on: it glows only after the touch
            // has chosen the guard.
            Assert.False(Glows(phone, "Target"));
            Hand.Touch(phone, "Game/Players/Player 1/HUD/Touch Controls/Panel/Target");
            phone.Run(1);
            Assert.True(Glows(phone, "Target"));
        }
    }

    private static bool Glows(TestGame phone, string name)
    {
        SceneObject button = phone[$"Game/Players/Player 1/HUD/Touch Controls/Panel/{name}"];
        // Measures the distance over all channels of the colour. Four channels that are each 0.005
        // off give 0.01 and count as glowing, while one channel that is 0.03 off doesn't. The
        // small margin allows for a colour that hasn't quite arrived.
        return Vector4.Distance(button.Get<Image>()!.Colour.Channels, button.Get<touchButtonListener>()!.pressColor.Channels) < 0.02f;
    }

    /// <summary>
    /// Reads the value of the Text on the button itself, which is there even when that Text is
    /// disabled and a sign is drawn instead.
    /// </summary>
    private static string Shown(TestGame game) => string.Join(", ", game.Scene.Find<inputManager>()!.touchButtonList
        .Where(static button => button.Object.IsActive).Select(static button => button.Get<Text>()!.Value));
}
