/*
 * Plays the power wheel with simulated mouse, keys, fingers and gamepad, then checks which power
 * is taken and how slots, list and saved arrangement change. xUnit builds a new instance for each
 * test, so the constructor prepares a fresh game and Dispose ends it; tests that need a phone, a
 * pad, a save or another room load a second game of their own. The usual path is input, then some
 * frames or seconds in which the game reacts, then a look at the wheel and the character's powers.
 * The helpers at the end turn a power's name into a screen position and carry out a drag.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class PowerWheelTests : IDisposable
{
    private const string Player = "Game/Players/Player 1";
    private const string Wheel = $"{Player}/HUD/Power Wheel";

    private readonly TestGame game = TestGame.Load("power-wheel");
    private readonly otherPowers powers;
    private readonly powersListManager wheel;

    public PowerWheelTests()
    {
        // The scene gets 0.3 seconds to run before the two lookups, so the tests begin with a
        // wheel that is already set up rather than with one in its first frame.
        game.Run(0.3);
        powers = game.Get<otherPowers>($"{Player}/Character");
        wheel = game.Get<powersListManager>(Wheel);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void ThePowerUnderTheArrowIsTakenAndTheWeaponWheelStaysClosed()
    {
        // The pointer starts in the middle of the screen, so it is the later move to the icon of
        // Push that chooses the power, not a position left over from loading.
        game.Scene.Input.MoveMouse(game.Scene.Screen.Size / 2f);
        game.Frames(1);
        game.Scene.Input.Press(KeyCode.Q);
        game.Frames(2);
        Assert.True(wheel.selectingPower);
        Assert.False(game.Get<weaponListManager>($"{Player}/HUD/Weapon Wheel").selectingWeapon);
        // The wheel must slow the world to half speed or less, but the lower bound rules out a
        // scale of zero, a full stop.
        Assert.InRange(game.Scene.Time.Scale, 0.01f, 0.5f);
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));

        game.Scene.Input.MoveMouse(placeOf("Push"));
        game.Frames(3);
        // Lifting the key is what takes the power under the arrow. The three frames before it let
        // the wheel notice the new pointer position first.
        game.Scene.Input.Release(KeyCode.Q);
        game.Frames(2);
        Assert.Equal(("Push", 1f), (powers.currentPower!.Name, game.Scene.Time.Scale));
    }

    /// <summary>It rests until the wheel opens, points at a power, and has it when it lifts.</summary>
    [Fact]
    public void AFingerTakesAPower()
    {
        using TestGame phone = TestGame.LoadOnPhone("power-wheel");
        phone.Run(0.5);
        powersListManager menu = phone.Get<powersListManager>(Wheel);
        InputState input = phone.Scene.Input;
        // The number 4 identifies the finger. It has to be the same in the touch, the move and the
        // lift, or they would belong to different fingers.
        input.TouchDown(4, Hand.Middle(phone, $"{Wheel}/Finger"));
        phone.RunUntil(() => menu.selectingPower, 2);
        Vector3 place =
            menu.powerSlotInfoList.Single(static slot => slot is { slotActive: true, Name: "Push" }).powerIcon!.Transform.Position;
        input.TouchMove(4, new Vector2(place.X, place.Y));
        phone.Frames(4);
        input.TouchUp(4);
        phone.Run(0.2);
        Assert.Equal(("Push", false, 1f),
            (phone.Get<otherPowers>($"{Player}/Character").currentPower!.Name, menu.selectingPower, phone.Scene.Time.Scale));

        // The same finger means something else the next time.
        input.TouchDown(4, Hand.Middle(phone, $"{Player}/HUD/Touch Controls/Panel/Fire"));
        phone.Frames(3);
        input.TouchUp(4);
        phone.Frames(3);
        Assert.Equal("Push", phone.Get<otherPowers>($"{Player}/Character").currentPower!.Name);
    }

    /// <summary>A finger needn't rest for longer because the world is slow.</summary>
    [Fact]
    public void ForAFingerSlowMotionIsNoSlower()
    {
        // If the rest were measured in slowed time, a scale of 0.2 would need about five times as
        // many frames as full speed; only two more are allowed. The lower bound of 1 demands that
        // the touch alone doesn't open the wheel at once.
        Assert.InRange(CountFrames(0.2f), 1, CountFrames(1f) + 2);

        static int CountFrames(float speed)
        {
            using TestGame phone = TestGame.LoadOnPhone("power-wheel");
            phone.Run(0.5);
            phone.Scene.Time.Scale = speed;
            phone.Scene.Input.TouchDown(4, Hand.Middle(phone, $"{Wheel}/Finger"));
            int frames = 0;
            // The wheel is looked at before a frame is run, so the result is the number of frames
            // that had to pass, and the limit of 400 ends the wait if it doesn't open.
            for (; frames < 400 && !phone.Get<powersListManager>(Wheel).selectingPower; frames++)
            {
                phone.Frames(1);
            }

            return frames;
        }
    }

    /// <summary>Eleven places lie nearer to each other than the eight ways of a pointer in a menu.</summary>
    [Fact]
    public void AStickTakesWhatItLeansTo()
    {
        (TestGame pad, Grip grip) = Grip.Begin("power-wheel", PlayedDevice.Gamepad, "Player 1");
        using TestGame played = pad;
        otherPowers all = grip.Character.Get<otherPowers>()!;
        all.enableOrDisableAllPowers(true);
        pad.Run(0.2);
        powersListManager menu = pad.Get<powersListManager>(Wheel);
        foreach (powerRing.powerSlotInfo slot in menu.powerSlotInfoList)
        {
            grip.Press("Weapon Wheel");
            // Both positions are read after the button is pressed, so they belong to the wheel as
            // it is shown now.
            Vector3 icon = slot.powerIcon!.Transform.Position, middle = menu.completePowersWheel!.Transform.Position;
            // Only the direction from the wheel's middle to the icon counts, so it is brought to
            // length 1: an icon 30 to the right and 40 up becomes a lean of (0.6, 0.8).
            grip.Lean(Vector2.Normalize(new Vector2(icon.X - middle.X, icon.Y - middle.Y)));
            grip.Release("Weapon Wheel");
            pad.Frames(3);
            Assert.Equal(slot.Name, all.currentPower!.Name);
        }
    }

    [Theory]
    [InlineData(false, 11)]
    [InlineData(true, 5)]
    public void SlotsAreSpreadEvenly(bool adjusts, int slots)
    {
        wheel.adjustSlotNumberToAmountOfPowers = adjusts;
        // Setting the flag doesn't spread the slots by itself here; this call does it, and the
        // assertions read its result.
        wheel.updateSlotsInfo(false);
        // With 11 active slots a slot takes 360 / 11, about 32.7 degrees; with 5 it takes 72.
        Assert.Equal((slots, 360f / slots), (wheel.powerSlotInfoList.Count(static slot => slot.slotActive), wheel.anglePerSlot));
        // The number of slots that hold a power is 5 in both cases, so the other six of the eleven
        // are shown empty.
        Assert.Equal(5, wheel.powerSlotInfoList.Count(static slot => slot is { slotActive: true, slotWithPowerAssigned: true }));
    }

    /// <summary>Also with a place for each power, one can tell them apart, and the empty ones from the others.</summary>
    [Fact]
    public void NoSlotCoversItsNeighbour()
    {
        game.Scene.Input.Press(KeyCode.Q);
        game.Frames(3);
        List<powerRing.powerSlotInfo> slots = wheel.powerSlotInfoList;
        // Two neighbouring centres are this far apart, so an image wider than that would reach
        // into the next slot.
        float distance = Vector3.Distance(slots[0].slotCenter!.Position, slots[1].slotCenter!.Position);
        List<Image> drawn = [];
        slots[1].slot!.GetInChildren(drawn);
        // Assert.All passes on an empty list, so this makes sure that there is something to
        // measure.
        Assert.NotEmpty(drawn);
        // The element's size is multiplied by the canvas scale to bring it into the units of the
        // positions. A width of at least 1 rules out images that have shrunk to nothing.
        Assert.All(drawn, image => Assert.InRange(image.Element.ActualSize.X * image.Element.Canvas!.Scale, 1f, distance));
    }

    [Fact]
    public void EveryPowerOfAPlayerHasAPlaceAndAKey()
    {
        powers.enableOrDisableAllPowers(true);
        game.Run(0.1);
        Assert.All(powers.shootsettings.powersList, power => Assert.Single(wheel.powerSlotInfoList, slot => slot.Name == power.Name));
        HashSet<string> typed = [];
        for (KeyCode key = KeyCode.Alpha0; key <= KeyCode.Alpha9; key++)
        {
            // Two powers can share a digit, so each digit is tapped twice and both names land in
            // the set. Repeated names are dropped there, which lets the final count show that no
            // power is out of reach.
            for (int press = 0; press < 2; press++)
            {
                game.Tap(key);
                game.Frames(1);
                typed.Add(powers.currentPower!.Name);
            }
        }

        Assert.Equal(powers.shootsettings.powersList.Count, typed.Count);
    }

    /// <summary>Off the wheel and back onto another one's place, which leaves it; the number keys follow.</summary>
    [Fact]
    public void PowersAreDraggedOffTheWheelAndOntoIt()
    {
        game.Tap(KeyCode.U);
        game.Run(0.3);
        Assert.True(wheel.editingPowers);
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));
        // The point (30, 30) is near a corner of the screen, away from the wheel, so dropping a
        // power there switches it off and brings up its row in the list.
        drag(placeOf("Volley"), new Vector2(30f, 30f));
        Assert.False(find("Volley").powerEnabled);
        Assert.True(game[$"{Wheel}/List/Powers/Rows/Volley"].IsActive);

        drag(Hand.Middle(game, $"{Wheel}/List/Powers/Rows/Volley"), placeOf("Push"));
        Assert.True(find("Volley").powerEnabled);
        Assert.False(find("Push").powerEnabled);
        // Volley now answers to the key of the place it took over, which the tap on 5 after the
        // editor is closed confirms.
        Assert.Equal(5, find("Volley").numberKey);

        // Already there: nothing changes.
        drag(Hand.Middle(game, $"{Wheel}/List/Powers/Rows/Volley"), placeOf("Bolt"));
        Assert.True(find("Bolt").powerEnabled);

        game.Tap(KeyCode.U);
        game.Run(0.2);
        Assert.False(wheel.editingPowers);
        game.Tap(KeyCode.Alpha5);
        Assert.Equal("Volley", powers.currentPower!.Name);
    }

    /// <summary>Its bar moves a long list, and what is taken from it doesn't.</summary>
    [Fact]
    public void TheListStandsStillWhileAPowerIsDraggedFromIt()
    {
        // With all powers switched on the list has enough rows to be scrolled; otherwise a
        // position that doesn't change would prove nothing.
        powers.enableOrDisableAllPowers(true);
        game.Run(0.1);
        game.Tap(KeyCode.U);
        game.Run(0.3);
        ScrollView list = game.Get<ScrollView>($"{Wheel}/List/Powers");
        Vector2 line = Hand.Middle(game, $"{Wheel}/List/Powers/Rows/Push");
        drag(line, line + new Vector2(0f, 120f));
        // The list starts at 1, and the bar below brings it to 0. Exact equality shows that
        // dragging a row by 120 didn't scroll it at all.
        Assert.Equal(1f, list.ScrollPosition.Y);
        Element bar = wheel.powerListScrollBar!.Element;
        drag(Hand.Middle(bar), Hand.Middle(bar) - new Vector2(0f, 300f));
        Assert.Equal(0f, list.ScrollPosition.Y);
    }

    [Fact]
    public void OnHalfAScreenTheListCoversNoPartOfTheWheel()
    {
        Party.Invite(game);
        game.Run(0.5);
        game.Tap(KeyCode.U);
        game.Run(0.3);
        Element list = game.Get<Element>($"{Wheel}/List");
        foreach (powerRing.powerSlotInfo slot in game.Get<powersListManager>(Wheel).powerSlotInfoList)
        {
            Vector3 place = slot.powerIcon!.Transform.Position;
            Assert.False(list.Contains(new Vector2(place.X, place.Y)), $"{slot.Name} is covered");
            // The game now has only the left half of the screen for this player, so on a screen
            // 1280 wide the icons must lie between 20 and 640.
            Assert.InRange(place.X, 20f, game.Scene.Screen.Size.X / 2f);
        }
    }

    [Fact]
    public void WithAnEmptyWheelOnlyEscapeClosesTheList()
    {
        game.Tap(KeyCode.U);
        game.Run(0.2);
        // These are the five powers the wheel holds at the start. Each must still have its place
        // when its turn comes, because placeOf throws if it finds none.
        foreach (string name in (string[])["Bolt", "Volley", "Charge", "Push", "Lift"])
        {
            drag(placeOf(name), new Vector2(30f, 30f));
        }

        // With no power left on the wheel this key must not end the editing, whereas it does in
        // the other tests.
        game.Tap(KeyCode.U);
        Assert.True(wheel.editingPowers);
        game.Tap(KeyCode.Escape);
        game.Run(0.2);
        Assert.False(wheel.editingPowers);
        // The Escape that closed the list must leave the pause menu free to be opened.
        Assert.True(game.Get<menuPause>($"{Player}/HUD").canOpenMenu());

        // What he has he can put back, now or another day.
        game.Tap(KeyCode.U);
        game.Run(0.2);
        Assert.True(wheel.editingPowers);
    }

    [Fact]
    public void ASavedGameKnowsHowThePowersWereArranged()
    {
        using TestGame room = TestGame.LoadToSave("power-wheel");
        powersListManager before = room.Get<powersListManager>(Wheel);
        room.Tap(KeyCode.U);
        room.Run(0.3);
        drag(room, placeOf(before, "Volley"), new Vector2(30f, 30f));
        drag(room, placeOf(before, "Push"), placeOf(before, "Bolt"));
        // The editor is closed before saving, so the loaded game has to open it again before the
        // rows can be checked.
        room.Tap(KeyCode.U);
        room.SaveAndLoad();
        room.Run(0.3);
        room.Tap(KeyCode.U);
        room.Run(0.3);
        Assert.All((string[])["Volley", "Bolt"], name => Assert.True(room[$"{Wheel}/List/Powers/Rows/{name}"].IsActive));
        // The wheel is fetched anew because loading replaces the scene that `before` came from.
        // Push was dropped on the place of Bolt, which is the first slot.
        Assert.Equal("Push", room.Get<powersListManager>(Wheel).powerSlotInfoList[0].Name);

        // Taken by the level, it is gone from there, too.
        room.Get<otherPowers>($"{Player}/Character").disableRegularPowerListElement("Volley");
        Assert.False(room[$"{Wheel}/List/Powers/Rows/Volley"].IsActive);
    }

    [Fact]
    public void APickupSwitchesOnWhatItNamesAndAnUnknownNameNothing()
    {
        using TestGame room = TestGame.Load("general-powers");
        room.Run(0.3);
        SceneObject lamp = room["Lamp/Lamp"];
        powersAndAbilitiesSystem abilities = room.Get<powersAndAbilitiesSystem>($"{Player}/Character");
        // This name differs from the one used below only in its first letter, so the lamp staying
        // dark shows that case matters.
        abilities.enableGeneralPower("light");
        Assert.False(lamp.IsActive);

        room[$"{Player}/Character"].Transform.Position = room["Light"].Transform.Position;
        room.RunUntil(() => lamp.IsActive, 3, "the lamp is lit");
        abilities.disableGeneralPower("Light");
        Assert.False(lamp.IsActive);

        SceneObject hero = room[$"{Player}/Character"];
        hero.Transform.Position = room["Jetpack"].Transform.Position;
        room.Run(1);
        // A tap first takes him off the ground, and only after 0.4 seconds is the key held, for
        // two seconds, to carry him above 4.
        room.Tap(KeyCode.Space);
        room.Run(0.4);
        room.Hold(2, KeyCode.Space);
        Assert.True(hero.Transform.Position.Y > 4f, "he can't fly");
    }

    /// <summary>
    /// Searches all the character's powers, including those switched off, and throws unless exactly
    /// one has the name.
    /// </summary>
    private otherPowers.Powers find(string name) => powers.shootsettings.powersList.Single(power => power.Name == name);

    private Vector2 placeOf(string name) => placeOf(wheel, name);

    /// <summary>
    /// Looks only among active slots and throws unless exactly one has the name, so a power that
    /// has been taken off the wheel has no place to ask for.
    /// </summary>
    private static Vector2 placeOf(powersListManager wheel, string name)
    {
        Vector3 place = wheel.powerSlotInfoList.Single(slot => slot.slotActive && slot.Name == name).powerIcon!.Transform.Position;
        return new Vector2(place.X, place.Y);
    }

    private void drag(Vector2 from, Vector2 to) => drag(game, from, to);

    /// <summary>
    /// Press, move and release each get a frame of their own, so the interface sees a drag in three
    /// steps and not a press and release in one place.
    /// </summary>
    private static void drag(TestGame game, Vector2 from, Vector2 to)
    {
        Hand.Press(game, from);
        game.Frames(1);
        Hand.Move(game, to);
        game.Frames(1);
        Hand.Release(game);
        game.Frames(1);
    }
}
