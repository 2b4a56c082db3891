/*
 * Measures where signs land on the screen: keys, marks and messages must leave the hero, the
 * mission, the compass, the weapon and the touch buttons to be seen. The sweeping tests turn the
 * camera rig or move the hero step by step, let a moment pass and look for a clash at each step. A
 * flag, a count or a greatest height then proves that the sign really came near, since a hidden
 * sign would pass them all. PlaceOf turns an element into a rectangle on the screen, and DoOverlap
 * compares two of those.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What hangs over things in the world leaves the hero and the texts of the screen to be seen.</summary>
public sealed class ScreenRoomTests
{
    private const string Player = "Game/Players/Player 1", Hud = $"{Player}/HUD";

    /// <summary>
    /// The last number is how far the hero stands from the thing, in metres, near enough for its
    /// prompt to appear.
    /// </summary>
    [Theory]
    [InlineData("timed-path", "Flags", 0.8f)]
    [InlineData("things-to-use", "Lever", 0.9f)]
    public void AKeyOverAThingBehindTheHeroStandsBesideHim(string room, string thing, float away)
    {
        using var game = TestGame.Load(room);
        game.Run(0.5);
        Transform hero = game[$"{Player}/Character"].Transform;
        SceneObject device = game[thing];
        // He is set back from the thing along his own forward direction, so he faces it and hides
        // it from a camera at his back. Only his height is kept, because the thing's origin may
        // lie higher or lower than his feet.
        hero.Position = (device.Transform.Position - (hero.Forward * away)) with { Y = hero.Position.Y };
        Element prompt = game.Get<Element>($"{Hud}/Use Prompt");
        game.RunUntil(() => prompt.Object.IsActive);
        // The prompt gets a second to settle, since its place in the first frame says little about
        // where it stays.
        game.Run(1);

        Camera camera = game.Scene.Rendering.MainCamera!;
        Transform head = hero.Object.Get<Animator>()!.Bone(HumanBone.Head)!;
        // Three points stand for his body: the head bone, and 1 m and 1.3 m above his position.
        // None of them may lie under the prompt.
        foreach (Vector3 place in new[] { head.Position, hero.Position + Vector3.UnitY, hero.Position + (Vector3.UnitY * 1.3f) })
        {
            Vector3 seen = camera.ToScreen(place);
            Assert.False(prompt.Contains(new Vector2(seen.X, seen.Y)));
        }

        // Leaving him free is not enough: a prompt pushed to the edge of the screen would do that
        // too, so it must stay within 330 units of its zero offset.
        Assert.True(Vector2.Distance(prompt.Offset, Vector2.Zero) < 330f, $"The key is far away, at {prompt.Offset}.");
    }

    /// <summary>Ada stands where the mission is written, as soon as one looks to her right.</summary>
    [Fact]
    public void AKeyNeverCoversTheMission()
    {
        using var game = TestGame.Load("long-road");
        game.Run(1);
        Element text = game.Get<Element>($"{Hud}/Story/Mission"), prompt = game.Get<Element>($"{Hud}/Use Prompt");
        game[$"{Player}/Character"].Transform.Position = game["Ada"].Transform.Position + new Vector3(1.6f, 0f, -1f);
        bool wasSeen = false;
        // Twelve headings, from 0 to 55 degrees, carry Ada and her prompt across the screen
        // towards the mission's text.
        for (int heading = 0; heading < 60; heading += 5)
        {
            game[$"{Player}/Camera Rig"].Transform.EulerAngles = new Vector3(0f, heading, 0f);
            game.Run(0.04);
            // The prompt's left edge is what would reach the text first, so the point tested lies
            // 2 units inside it, half way up.
            Vector3 left = prompt.Transform.ToWorldPoint(new Vector3(prompt.Area.X + 2f, prompt.Area.Centre.Y, 0f));
            wasSeen |= prompt.Object.IsActive;
            Assert.False(prompt.Object.IsActive && text.Contains(new Vector2(left.X, left.Y)), $"It does at {heading} degrees.");
        }

        Assert.True(wasSeen);
    }

    /// <summary>The sign of a zipline hangs over one's head, where the compass is as soon as one looks down a little.</summary>
    [Fact]
    public void AKeyNeverCoversTheCompass()
    {
        using var game = TestGame.Load("training-ground");
        Transform seat = game["Zipline/Carriage/Use"].Transform;
        // He stands on the seat itself, which brings the sign above his head.
        game[$"{Player}/Character"].Transform.Position = seat.Position;
        game.Run(1);
        Element compass = game.Get<Element>($"{Hud}/Map View/Compass"), prompt = game.Get<Element>($"{Hud}/Use Prompt");
        // Begins at the lowest float, so the last check also fails when the prompt was never
        // shown.
        float highest = float.MinValue;
        for (int pitch = -20; pitch < 50; pitch += 4)
        {
            game[$"{Player}/Camera Rig"].Transform.EulerAngles = new Vector3(pitch, 172f, 0f);
            game.Run(0.1);
            if (prompt.Object.IsActive)
            {
                // This is a point 2 units below the middle of the upper edge. For a prompt 40
                // units high it lies 18 above the centre.
                Vector3 top = prompt.Transform.ToWorldPoint(
                    new Vector3(prompt.Area.Centre.X, prompt.Area.Centre.Y + (prompt.ActualSize.Y * 0.5f) - 2f, 0f));
                highest = MathF.Max(highest, prompt.Offset.Y);
                Assert.False(compass.Contains(new Vector2(top.X, top.Y)), $"It does at {pitch} degrees.");
            }
        }

        // Without this the test would pass with a prompt that stayed far below the compass at all
        // pitches.
        Assert.True(highest > 200f, $"It never came near: {highest}.");
    }

    /// <summary>A hovercraft is wide: its sign hangs beside the hero, where fingers have their buttons.</summary>
    [Fact]
    public void WordsOverAThingNeverLieBelowTouchButtons()
    {
        using var game = TestGame.LoadOnPhone("the-lake");
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>($"{Player}/Character");
        // The pistol is made available, then chosen, then waited for, because he doesn't have it
        // in his hands at once.
        weapons.getIKWeaponSystem("Pistol")!.setWeaponEnabledState(true);
        weapons.selectWeaponByName("Pistol", true);
        game.RunUntil(weapons.isPlayerCarringWeapon);
        game[$"{Player}/Character"].Transform.Position = new Vector3(4.2f, 1.5f, -168f);
        game.Run(1);
        Element prompt = game.Get<Element>($"{Hud}/Use Prompt");
        List<touchButtonListener> buttons = [];
        // Buttons that are hidden now may appear while the view turns, so the list holds them all
        // and each heading asks afresh which are active.
        game[$"{Hud}/Touch Controls"].GetInChildren(buttons, includeInactive: true);
        int seen = 0;
        for (int heading = -60; heading < 90; heading += 6)
        {
            game[$"{Player}/Camera Rig"].Transform.EulerAngles = new Vector3(0f, heading, 0f);
            game.Run(0.1);
            if (prompt.Object.IsActive)
            {
                seen++;
                Assert.DoesNotContain(buttons, button => button.Object.IsActive && DoOverlap(button, prompt));
            }
        }

        // The prompt must have been there at six or more of the 25 headings, or the sweep has
        // shown nothing.
        Assert.True(seen > 5);
    }

    /// <summary>On a phone one taps what one reads.</summary>
    [Fact]
    public void APromptDoesWhatItSays()
    {
        using var game = TestGame.LoadOnPhone("devices-in-reach");
        game[$"{Player}/Character"].Transform.Position = new Vector3(-0.2f, 0f, -4f);
        game.Run(1);

        // Whoever looks round begins his swipe anywhere.
        Transform view = game[$"{Player}/Camera Rig"].Transform;
        Vector3 ahead = view.Forward;
        // The place is taken once and used for both swipes, because the prompt may move or vanish
        // when the view turns.
        Vector2 prompt = Hand.Middle(game, $"{Hud}/Use Prompt");
        // The finger lands on the prompt but moves on, so this must count as looking round and not
        // as using the lamp.
        Hand.Swipe(game, prompt, 60f);
        game.Run(0.5);
        // A dot product below 0.999 between the two directions means that the view turned by more
        // than about 2.6 degrees.
        Assert.True(Vector3.Dot(ahead, view.Forward) < 0.999f);
        Assert.False(game.Get<Light>("Near lamp/Lamp").Enabled);
        // The same swipe the other way brings the view back, so that the prompt can be touched
        // next.
        Hand.Swipe(game, prompt, -60f);
        game.Run(0.5);
        // A touch that goes nowhere does use the lamp, which shows that the first swipe had
        // something to set off.
        Hand.Touch(game, $"{Hud}/Use Prompt");
        game.Run(0.5);
        Assert.True(game.Get<Light>("Near lamp/Lamp").Enabled);
    }

    /// <summary>A button that does nothing is in the way of the others.</summary>
    [Fact]
    public void WhoSitsInAVehicleHasNoButtonsForHisPowers()
    {
        using var game = TestGame.LoadOnPhone("homeward");
        game.Run(1);
        string[] useless = ["Teleport", "Powers"];
        // Both buttons must be there on foot, or their absence in the vehicle would prove nothing.
        Assert.All(useless, button => Assert.True(game[$"{Hud}/Touch Controls/Panel/{button}"].IsActive));
        game[$"{Player}/Character"].Transform.Position = game["Second flyer"].Transform.Position + new Vector3(-2.2f, 0.3f, 0f);
        game.Run(1);
        Hand.Touch(game, $"{Hud}/Touch Controls/Panel/Use");
        // Getting in takes time, so the test waits for the driving state, for 5 seconds at most,
        // before it looks at the buttons again.
        game.RunUntil(() => game.Get<playerController>($"{Player}/Character").driving, 5);
        game.Run(0.5);
        Assert.All(useless, button => Assert.False(game[$"{Hud}/Touch Controls/Panel/{button}"].IsActive));
    }

    /// <summary>
    /// The mark's middle must stay out of the mission's text at each heading. At one heading or
    /// more the point 40 units to its left must lie in the text, which shows that the mark came
    /// right up to it and was held beside it.
    /// </summary>
    [Fact]
    public void AMarkNeverCoversTheMission()
    {
        using var game = TestGame.Load("the-lake");
        game.Run(1);
        Element text = game.Get<Element>($"{Hud}/Story/Mission"), mark = game.Get<Element>($"{Hud}/Objective Icons/Ship battery");
        bool wasBeside = false;
        for (int heading = -60; heading < 0; heading += 3)
        {
            game[$"{Player}/Camera Rig"].Transform.EulerAngles = new Vector3(0f, heading, 0f);
            game.Run(0.1);
            Vector3 place = mark.Transform.Position;
            Assert.False(text.Contains(new Vector2(place.X, place.Y)));
            wasBeside |= text.Contains(new Vector2(place.X - 40f, place.Y));
        }

        Assert.True(wasBeside);
    }

    /// <summary>A board stands between him and the door that he has to go to.</summary>
    [Fact]
    public void AMarkLeavesTheWordsOfSignsToBeRead()
    {
        using var game = TestGame.Load("old-station");
        game.Run(0.5);
        Element mark = game.Get<Element>($"{Hud}/Objective Icons/Door goal");
        Camera eye = game.Get<playerCamera>($"{Player}/Camera Rig").mainCamera!;
        // The board is found by where it stands, as the first canvas in the world with X above 4.8
        // and Z between 6 and 6.2. Moving it in the level breaks this line first.
        Canvas board = game.Scene.Interface.Canvases.First(static canvas => canvas.Mode == CanvasMode.World
            && canvas.Transform.Position is { X: > 4.8f, Z: > 6f and < 6.2f });
        // Its parent is moved and turned by 30 degrees, which carries the whole board into the
        // line between the hero and the door.
        board.Transform.Parent!.SetPose(new Vector3(3.1f, -0.45f, 6f), Rotation.AngleAxis(30f, Vector3.UnitY));
        bool wasOver = false;
        for (float side = 2.2f; side < 5f; side += 0.2f)
        {
            game[$"{Player}/Character"].Transform.Position = new Vector3(side, 0f, 2f);
            game.Run(0.3);
            Vector2 half = board.ReferenceSize * 0.5f;
            // The corners are reckoned from the middle of the canvas. Half its reference size each
            // way gives the lower left and the upper right one, and the eye turns both into places
            // on the screen.
            Vector3 low = eye.ToScreen(board.Transform.ToWorldPoint(new Vector3(-half.X, -half.Y, 0f))),
                high = eye.ToScreen(board.Transform.ToWorldPoint(new Vector3(half.X, half.Y, 0f))), place = mark.Transform.Position;
            // A mark to the left or right of the board is fine at any height. With the board from
            // 300 to 500 across, a mark at 400 isn't beside it and must then be above or below.
            bool isBeside = place.X < low.X || place.X > high.X;
            wasOver |= !isBeside;
            Assert.True(isBeside || place.Y > high.Y || place.Y < low.Y, $"It covers them from {side} m beside the middle.");
        }

        // At one place or more the mark must have been within the board's width, where only its
        // height kept it off the words.
        Assert.True(wasOver);
    }

    /// <summary>The goal lies behind the car that he stands at.</summary>
    [Fact]
    public void TheDistanceToAGoalNeverCoversAKey()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(1);
        // The point is in the buggy's own space, so he stands at its side however it is parked.
        game[$"{Player}/Character"].Transform.Position = game["Buggy"].Transform.ToWorldPoint(new Vector3(-1.7f, 0.5f, 0f));
        game.Run(0.5);
        Element key = game.Get<Element>($"{Hud}/Use Prompt"),
            distance = game.Get<Element>($"{Hud}/Objective Icons/Upper terrace goal/Distance");
        int seen = 0;
        for (int heading = 280; heading < 320; heading += 4)
        {
            game[$"{Player}/Camera Rig"].Transform.EulerAngles = new Vector3(-20f, heading, 0f);
            game.Run(0.1);
            // Only headings that show both signs count. There are ten, from 280 to 316 degrees,
            // and six or more of them must do so.
            seen += key.Object.IsActive && distance.Object.IsActive ? 1 : 0;
            Assert.False(key.Object.IsActive && distance.Object.IsActive && DoOverlap(key, distance), $"It does at {heading} degrees.");
        }

        Assert.True(seen > 5);
    }

    /// <summary>A thing at his feet, low on the left, where it says what he has in hand.</summary>
    [Fact]
    public void TheKeyThatTakesAThingNeverSlipsUnderTheWeapon()
    {
        using var game = TestGame.Load("stolen-light");
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>($"{Player}/Character");
        weapons.getIKWeaponSystem("Pistol")!.setWeaponEnabledState(true);
        weapons.selectWeaponByName("Pistol", true);
        // The weapon's sign matters only when he has the pistol in his hands, so the sweep waits
        // for that.
        game.RunUntil(weapons.isPlayerCarringWeapon);
        game[$"{Player}/Character"].Transform.Position = new Vector3(1.2f, 2.5f, -36.4f);
        Element key = game.Get<Element>($"{Hud}/Grab Key"), weapon = game.Get<Element>($"{Hud}/Weapon");
        bool wasBeside = false;
        for (int heading = 50; heading < 122; heading += 3)
        {
            game[$"{Player}/Camera Rig"].Transform.EulerAngles = new Vector3(-34f, heading, 0f);
            game.Run(0.1);
            bool isShown = key.Object.IsActive && weapon.Object.IsActive;
            // A key below 115 units is as low as the weapon's sign. Reaching that height once,
            // with both shown, proves that the two had a chance to meet.
            wasBeside |= isShown && key.Transform.Position.Y < 115f;
            Assert.False(isShown && DoOverlap(key, weapon), $"It does at {heading} degrees.");
        }

        Assert.True(wasBeside);
    }

    /// <summary>He who takes rounds at a checkpoint wants to know how many.</summary>
    [Fact]
    public void ASavedGameCoversNeitherTheWeaponNorWhatWasTaken()
    {
        using TestGame game = Party.OfTwo("stolen-light", new(4f, 0f, -60f), new(6f, 0f, -60f));
        // The second player's half of the screen is the one that is measured.
        const string Guest = "Game/Players/Player 2";
        game.Get<pickUpsScreenInfo>($"{Guest}/Character").recieveInfo("Pistol ammo +24");
        // Switched on by hand, because this test is about room on the screen and not about how he
        // came to a weapon.
        game[$"{Guest}/HUD/Weapon"].SetActive(true);
        game.Frames(1);
        // Places are measured right after this, so the interface has to be laid out with the new
        // text and the weapon in it.
        game.Scene.Interface.Arrange();
        List<Text> texts = [];
        game.Scene.FindAll(texts);
        // Single also fails when the notice is missing or stands on the screen twice.
        Text taken = texts.Single(static text => text.Value == "Pistol ammo +24");
        Element saving = game.Get<Element>($"{Guest}/HUD/Saving");
        // Only places are compared: nothing asks whether the saving sign is active, so no game has
        // to be saved. Comparing pairs shows both answers when one is wrong.
        Assert.Equal((false, false), (DoOverlap(saving, taken), DoOverlap(saving, game.Get<Element>($"{Guest}/HUD/Weapon"))));
    }

    /// <summary>Five lines of a power's keys fill the corner of half a picture.</summary>
    [Fact]
    public void ASavedGameCoversNoKeys()
    {
        using TestGame game = Party.OfTwo("stolen-light", new(4f, 0f, -60f), new(6f, 0f, -60f));
        foreach (string player in (string[])["Player 1", "Player 2"])
        {
            string hud = $"Game/Players/{player}/HUD";
            // The lines of keys are called up directly, so neither player needs to have or choose
            // a power.
            game.Get<playerInputManager>($"Game/Players/{player}/Character").enableOrDisableActionScreen("Use Powers", true);
            game.Frames(2);
            game.Scene.Interface.Arrange();
            Element saving = game.Get<Element>($"{hud}/Saving"), keys = game.Get<Element>($"{hud}/Corner/Power Keys");
            // The first value guards the second, because keys that are not shown would leave the
            // corner free for nothing.
            Assert.Equal((true, false, false),
                (keys.Object.IsActive, DoOverlap(saving, keys), DoOverlap(saving, game.Get<Element>($"{hud}/Map View/Compass"))));
        }
    }

    [Fact]
    public void WhatIsSaidAloudNeverLiesBelowTouchButtons()
    {
        using TestGame game = TestGame.LoadOnPhone("homeward");
        Element words = game.Get<Element>($"{Hud}/Device Message");
        // The level itself says something soon after it begins, and the test waits for those
        // words.
        game.RunUntil(() => words.Object.IsActive);
        game.Frames(2);
        List<touchButtonListener> buttons = [];
        game[$"{Hud}/Touch Controls"].GetInChildren(buttons);
        // With no active button the next check would pass whatever the words covered.
        Assert.Contains(buttons, static button => button.Object.IsActive);
        Assert.DoesNotContain(buttons, button => button.Object.IsActive && DoOverlap(button, words));
    }

    [Fact]
    public void WhoChoosesAFloorInHalfAPictureSeesHisHealth()
    {
        using TestGame game = Party.OfTwo("lifts", new(4f, 0f, -6f), new(6f, 0f, -6f));
        Element keys = game.Get<Element>($"{Hud}/Lift Keys");
        // Shown by hand, so that nobody has to ride a lift first. Two frames and a new arrangement
        // then give the sign its final size.
        keys.Object.SetActive(true);
        game.Frames(2);
        game.Scene.Interface.Arrange();
        Assert.False(DoOverlap(keys, game.Get<Element>($"{Hud}/Vitals")));
    }

    /// <summary>
    /// The common part must have both width and height. Signs that only touch, one ending at 100
    /// and the other beginning there, share a width of 0 and don't overlap.
    /// </summary>
    internal static bool DoOverlap(Component one, Component other) =>
        PlaceOf(one).Intersect(PlaceOf(other)) is { Width: > 0f, Height: > 0f };

    /// <summary>
    /// Takes two opposite corners of the element's area to the screen and spans a rectangle between
    /// them. An area from (-50, -20), 100 wide and 40 high, on an unscaled element at (400, 300)
    /// becomes (350, 280, 100, 40). This fits elements that aren't turned, and the component's
    /// object must have an Element.
    /// </summary>
    internal static Rectangle PlaceOf(Component sign)
    {
        Element element = sign.Get<Element>()!;
        Vector3 low = element.Transform.ToWorldPoint(new Vector3(element.Area.X, element.Area.Y, 0f));
        Vector3 high = element.Transform.ToWorldPoint(
            new Vector3(element.Area.X + element.Area.Width, element.Area.Y + element.Area.Height, 0f));
        return new Rectangle(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }
}
