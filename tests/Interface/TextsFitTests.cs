/*
 * Paints the interface at various screen sizes and looks for texts that leave the picture, are too
 * small, don't fit their element or overlap. ListVisibleTexts gathers the texts that can be read,
 * in the order of painting, and FindProblems turns them into sentences that the tests expect to be
 * absent. Arrange has to come before either of them, once the size or the content has changed.
 * Many tests first assert that the text in question is visible, since a missing text causes no
 * problems. One test feeds in faults on purpose, to prove that the look finds them.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Looks at what every level and room shows at its start, on small and large screens.</summary>
public class TextsFitTests
{
    /// <summary>
    /// The least height of a painted text: exactly 13 still passes.
    /// </summary>
    private const int LeastLetterLine = 13;

    /// <summary>
    /// Read from the content folder, so a level added there is tested without a change here.
    /// </summary>
    public static TheoryData<string> Levels => [.. ContentFiles.Names(ContentFiles.FindFolder(), "levels")];

    [Theory]
    [MemberData(nameof(Levels))]
    public void TextsStayApartAndInThePicture(string level)
    {
        using var game = TestGame.Load(level);
        List<string> problems = [];
        // One loaded game goes through all five sizes. Each problem carries its size, as the same
        // text may fail at one and fit at another.
        foreach ((int width, int height) in new[] { (800, 600), (1280, 720), (1920, 1080), (1024, 1366), (3840, 2160) })
        {
            (game.Scene.Screen.Width, game.Scene.Screen.Height) = (width, height);
            game.Frames(2);
            game.Scene.Interface.Arrange();
            problems.AddRange(FindProblems(game.Scene.Interface).Select(problem => $"{width}x{height}: {problem}"));
        }

        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    /// <summary>Whoever floats with a shield in hand, and just received something, reads all three.</summary>
    [Fact]
    public void WhatStandsInTheCornerStaysApart()
    {
        using var game = TestGame.Load("old-station");
        game.Run(3);
        playerInputManager hands = game.Get<playerInputManager>("Game/Players/Player 1/Character");
        hands.enableOrDisableActionScreen("Use Powers", true);
        hands.enableOrDisableActionScreen("Float", true);
        game.Get<pickUpsScreenInfo>("Game/Players/Player 1/Character").recieveInfo("Shield learned");
        game.Frames(2);
        game.Scene.Interface.Arrange();
        // Proves that the message is up, since an empty corner would have no problems either.
        Assert.Contains(ListVisibleTexts(game.Scene.Interface), static text => text.Source!.Get<Text>()?.Value == "Shield learned");
        Assert.Empty(FindProblems(game.Scene.Interface));
    }

    /// <summary>Whoever takes a whole table of weapons reads what they are, and what his fingers press.</summary>
    [Fact]
    public void WhatWasPickedUpCoversNoButton()
    {
        using var phone = TestGame.LoadOnPhone("weapons");
        phone.Run(0.5);
        phone.Get<playerWeaponsManager>("Game/Players/Player 1/Character").selectWeaponByName("Pistol", true);
        phone.Run(2);
        pickUpsScreenInfo screen = phone.Get<pickUpsScreenInfo>("Game/Players/Player 1/Character");
        for (int i = 0; i < 7; i++)
        {
            screen.recieveInfo($"Attachment {i} Silencer Picked");
        }

        phone.Frames(2);
        phone.Scene.Interface.Arrange();
        // ListVisibleTexts leaves out what is covered, so seven means that no message lies behind
        // another thing or has pushed an earlier one out.
        Assert.Equal(7, ListVisibleTexts(phone.Scene.Interface).Count(
            static text => text.Source!.Get<Text>()?.Value.EndsWith("Silencer Picked", StringComparison.Ordinal) == true));
        Assert.Empty(FindProblems(phone.Scene.Interface));
    }

    /// <summary>Whoever flies with a weapon in hand sees its rounds, and at a padlock which keys turn it.</summary>
    [Theory]
    [InlineData("Vitals")]
    [InlineData("Vitals/Visible")]
    [InlineData("Power Display/Energy")]
    [InlineData("Weapon")]
    [InlineData("Padlock Keys")]
    public void AJetpacksFuelCoversNothingElse(string display)
    {
        using var game = TestGame.Load("jetpack");
        game.Run(0.3);
        game.Tap(KeyCode.G);
        SceneObject hud = game["Game/Players/Player 1/HUD"], fuel = game[$"{hud.Path}/Fuel"], other = game[$"{hud.Path}/{display}"];
        // The tap must have brought up the fuel display, or there would be nothing to cover.
        Assert.True(fuel.IsActive);
        other.SetActive(true);
        game.Scene.Interface.Arrange();
        Rectangle both = PlaceOf(fuel).Intersect(PlaceOf(other));
        // A common area needs both a width and a height, so displays whose edges only touch pass.
        Assert.True(both.Width <= 0f || both.Height <= 0f, $"{both} is covered.");

        static Rectangle PlaceOf(SceneObject part)
        {
            // The area is counted from the part's own origin. Adding the local position makes two
            // parts of the HUD comparable.
            Rectangle area = part.Get<Element>()!.Area;
            return area with { X = area.X + part.Transform.LocalPosition.X, Y = area.Y + part.Transform.LocalPosition.Y };
        }
    }

    /// <summary>The keys for throwing don't lie over what it costs.</summary>
    [Fact]
    public void KeysOnHalfAScreenLeaveThePowerToRead()
    {
        (TestGame game, _, _) = Party.OfFriends("telekinesis");
        using TestGame closes = game;
        (game.Scene.Screen.Width, game.Scene.Screen.Height) = (1280, 720);
        game.Run(0.5);
        game.Tap(KeyCode.Mouse0);
        game.Run(1);
        game.Scene.Interface.Arrange();
        string[] texts = [.. ListVisibleTexts(game.Scene.Interface).Select(static text => text.Source!.Path)];
        // Cost and keys must both be seen before their distance from each other says anything.
        Assert.Contains(texts, static path => path.EndsWith("Power Display/Current/Cost", StringComparison.Ordinal));
        Assert.Contains(texts, static path => path.Contains("Throwing Keys"));
        Assert.Empty(FindProblems(game.Scene.Interface));
    }

    /// <summary>Each of two players has half a window.</summary>
    [Fact]
    public void TheKeysOverAPageCoverNoTitle()
    {
        (TestGame game, _, _) = Party.OfFriends("training-ground");
        using TestGame closes = game;
        (game.Scene.Screen.Width, game.Scene.Screen.Height) = (1280, 720);
        game.Run(0.5);
        foreach (KeyCode page in (KeyCode[])[KeyCode.M, KeyCode.Tab, KeyCode.O, KeyCode.F3])
        {
            game.Tap(page);
            game.Run(0.5);
            game.Scene.Interface.Arrange();
            // Checked anew on each page, or a page without its keys would pass the next assertion
            // for nothing.
            Assert.Contains(ListVisibleTexts(game.Scene.Interface), static text => text.Source!.Path.Contains("Menu Keys"));

            // The compass is a blur behind the page.
            Assert.DoesNotContain(
                FindProblems(game.Scene.Interface), static problem => problem.Contains("Menu Keys") && !problem.Contains("Compass"));
            // Leaves the page before the next key is tapped, so that each page is looked at by
            // itself.
            game.Tap(KeyCode.Escape);
            game.Run(0.5);
        }
    }

    /// <summary>The names of a gamepad's buttons are long, and he has half of the picture.</summary>
    [Fact]
    public void AGuestReadsAllKeysOfTheMap()
    {
        using TestGame game = Party.OfTwo("training-ground", new(4f, 0f, 4f), new(6f, 0f, 4f));
        foreach (int button in (int[])[6, 5])
        {
            game.Tap(InputState.GamepadButton(1, button));
            game.Run(0.7);
        }

        game.Scene.Interface.Arrange();
        Element panel = game.Get<Element>("Game/Players/Player 2/HUD/Map View/Menu/Panel"),
            keys = game.Get<Element>($"{panel.Object.Path}/Keys");
        // The text must name the gamepad's buttons, whose long names are what needs the room.
        Assert.Contains("Triggers", keys.Get<Text>()!.Value);
        // At least 400 wide, but no wider than what the panel has left beside the offset: a panel
        // of 600 and an offset of 20 allow 580.
        Assert.InRange(keys.ActualSize.X, 400f, panel.ActualSize.X - keys.Offset.X);
    }

    /// <summary>Also in windows that hardly anybody opens, and on round buttons.</summary>
    [Theory]
    [InlineData("on-foot", 640, 480)]
    [InlineData("on-foot", 960, 540)]
    [InlineData("on-foot", 1280, 720)]
    [InlineData("on-foot", 1024, 768)]
    [InlineData("on-foot", 1920, 1080)]
    [InlineData("home", 640, 480)]
    [InlineData("home", 960, 540)]
    [InlineData("home", 1280, 720)]
    [InlineData("home", 1024, 768)]
    public void WordsFitTheirButtonsInEveryWindow(string level, int width, int height)
    {
        using TestGame phone = TestGame.LoadOnPhone(level);
        (phone.Scene.Screen.Width, phone.Scene.Screen.Height) = (width, height);
        phone.Run(0.3);
        List<string> problems = [];
        int looked = 0;
        // Copied to an array, as windows are switched on and off while the loop runs.
        foreach (Canvas canvas in phone.Scene.Interface.Canvases.Where(static canvas => canvas.Mode != CanvasMode.World).ToArray())
        {
            foreach (SceneObject window in canvas.Transform.ChildList.Select(static child => child.Object).ToArray())
            {
                // Remembered and set back at the end, so that a window opened only for this look
                // doesn't cover the next one.
                bool wasActive = window.IsActiveSelf;
                window.SetActive(true);
                List<touchButtonListener> touchButtons = [];
                // Buttons that are switched off are wanted too; they are switched on right after.
                window.GetInChildren(touchButtons, includeInactive: true);
                touchButtons.ForEach(static button => button.Object.SetActive(true));
                // Most of them say something else at a wheel, in the air or with a thing in hand.
                inputManager.Axes[] actions = [.. phone.Scene.Find<inputManager>()!.multiAxesList.SelectMany(static group => group.axes)];
                // For each button its present words come first, then those of every action that
                // names this button. No list is empty, which the index in the loop below relies
                // on.
                Dictionary<touchButtonListener, string[]> words = touchButtons.ToDictionary(static button => button, button => (string[])
                    [button.Get<Text>()!.Value, .. actions.Where(action => action.touchButtonName == button.Name && action.words.Length > 0)
                        .Select(static action => action.words)]);
                // As many rounds as the longest list has words. With lists of three and one, the
                // single word is shown in all three rounds. A window without touch buttons still
                // gets one round for its ordinary ones, where Max alone would throw on nothing.
                for (int i = 0; i < words.Values.Select(static all => all.Length).DefaultIfEmpty(1).Max(); i++)
                {
                    touchButtons.ForEach(button => button.Get<Text>()!.Value = words[button][Math.Min(i, words[button].Length - 1)]);
                    phone.Scene.Interface.Arrange();
                    foreach (PaintItem text in ListVisibleTexts(phone.Scene.Interface)
                        .Where(text => text.Source!.Transform.IsAtOrBelow(window.Transform)))
                    {
                        bool isRound = text.Source!.Get<touchButtonListener>() != null;
                        // Only words on a touch button or a control are measured; other texts of
                        // the window may be wider than their element here.
                        if (isRound || text.Source!.Get<Control>() != null)
                        {
                            looked++;
                            float room = text.Source.Get<Element>()!.ActualSize.X * text.Source.Transform.Scale.Y;
                            // A round button is narrower above and below its middle, so words get
                            // nine tenths of it: 90 of 100, where a square one gives all 100.
                            if (text.Area.Width > room * (isRound ? 0.9f : 1f))
                            {
                                problems.Add($"{text.Source.Path} \"{text.Source.Get<Text>()!.Value}\": {text.Area.Width:0} of {room:0}");
                            }
                        }
                    }
                }

                window.SetActive(wasActive);
            }
        }

        // Counts measurements and not buttons, since a button is measured again in each round. Too
        // few mean that the windows didn't show, and the empty list of problems would be
        // worthless.
        Assert.True(looked > 10, $"{looked} buttons");
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    [Fact]
    public void TheLookFindsWhatIsWrong()
    {
        // Each fault has its own object, and Upper and Lower share one. Hidden lies under Panel,
        // which is painted later, so neither of them may turn up among the problems.
        using var game = TestGame.FromText("""
            {
              "objects": [ { "name": "Canvas", "Canvas": {}, "children": [
                { "name": "Upper", "Text": { "value": "These two" } },
                { "name": "Lower", "Element": { "offset": [20, -8] }, "Text": { "value": "overlap" } },
                { "name": "Outside", "Element": { "anchor": "right", "offset": [40, 0] }, "Text": { "value": "leaves" } },
                { "name": "Tiny", "Element": { "anchor": "top" }, "Text": { "value": "small", "fontSize": 5 } },
                { "name": "Narrow", "Element": { "anchor": "left", "size": [30, 40] }, "Text": { "value": "Incomprehensible" } },
                { "name": "Hidden", "Element": { "anchor": "topLeft" }, "Text": { "value": "Behind a panel" } },
                { "name": "Panel", "Element": { "anchor": "topLeft", "size": [300, 100] }, "Image": {}, "Text": { "value": "In front of it" } },
              ] } ],
            }
            """);
        game.Frames(1);
        // FindProblems goes from text to text, so the problems are sorted by their kind first. The
        // comparison then doesn't depend on the order of painting.
        Assert.Equal(
            [
                "Canvas/Upper and Canvas/Lower overlap", "Canvas/Outside leaves the picture",
                "Canvas/Tiny is too small to read", "Canvas/Narrow doesn't fit its element",
            ],
            FindProblems(game.Scene.Interface).Order(Comparer<string>.Create((a, b) => Rank(a) - Rank(b))));

        // The place of the first word that the problem contains: "Canvas/Tiny is too small to
        // read" gives 2. A problem of an unknown kind gives -1 and comes to the front, where the
        // comparison fails.
        static int Rank(string problem) => Array.FindIndex(["overlap", "leaves", "small", "fit"], problem.Contains);
    }

    /// <summary>
    /// The checks don't exclude each other, so one text can add several problems. World must be
    /// arranged already.
    /// </summary>
    internal static List<string> FindProblems(InterfaceWorld world)
    {
        List<string> problems = [];
        List<PaintItem> texts = ListVisibleTexts(world);
        for (int i = 0; i < texts.Count; i++)
        {
            SceneObject source = texts[i].Source!;
            Rectangle area = PixelsOf(texts[i]);
            // The element's size is multiplied by its scale, to be comparable with the painted
            // area.
            Vector2 room = source.Get<Element>()!.ActualSize * source.Transform.Scale.Y;
            if (!Covers(new Rectangle(0f, 0f, source.Scene.Screen.Width, source.Scene.Screen.Height), area))
            {
                problems.Add($"{source} leaves the picture");
            }

            if (texts[i].Area.Height < LeastLetterLine)
            {
                problems.Add($"{source} is too small to read");
            }

            // Two units of grace: in an element 30 wide, a text of 32 still fits.
            if (texts[i].Area.Width > room.X + 2f || texts[i].Area.Height > room.Y + 2f)
            {
                problems.Add($"{source} doesn't fit its element");
            }

            // Only later texts are compared, so each pair is named once. Items with the same
            // source are skipped, as a text isn't in its own way.
            foreach (PaintItem other in texts.Skip(i + 1).Where(other => other.Source != source))
            {
                Rectangle both = area.Intersect(PixelsOf(other));
                // Lines may graze each other: the common part must be more than a fifth as high as
                // the earlier text. At a height of 20, 3 is let pass and 5 is reported.
                if (both.Width > 1f && both.Height > area.Height * 0.2f)
                {
                    problems.Add($"{source} and {other.Source} overlap");
                }
            }
        }

        return problems;
    }

    /// <summary>Without those that are scrolled out of sight or lie behind something.</summary>
    internal static List<PaintItem> ListVisibleTexts(InterfaceWorld world)
    {
        List<PaintItem> texts = [];
        PaintList list = new();
        // The list of texts is kept from canvas to canvas, so a box on a later one also hides
        // texts of those before.
        foreach (Canvas canvas in world.Canvases.Where(canvas => canvas.Mode != CanvasMode.World))
        {
            world.Paint(canvas, list);
            foreach (PaintItem item in list.Items.ToArray())
            {
                if (item.Kind != PaintKind.Letters)
                {
                    // Takes away only texts painted before this box; what comes later lies in
                    // front of it and stays. A box hides a text if it is fully swept, nearly
                    // opaque and covers it whole. Half-covered texts remain listed.
                    texts.RemoveAll(
                        text => item is { Kind: PaintKind.Box, Sweep: 1f, Colour.A: > 0.85f } && Covers(PixelsOf(item), PixelsOf(text)));
                }
                else if (item.Source!.GetInParents<ScrollView>() == null || Covers(item.Clip, PixelsOf(item)))
                {
                    // A text in a scroll view gets here only if the clip holds all of it, so a
                    // line cut at the edge isn't judged.
                    texts.Add(item);
                }
            }
        }

        return texts;
    }

    /// <summary>
    /// One unit of grace on each side, so rounding doesn't count as leaving: -0.8 is still inside
    /// an area that begins at 0, -1.5 is not.
    /// </summary>
    private static bool Covers(Rectangle outer, Rectangle inner) =>
        inner.X >= outer.X - 1f && inner.Y >= outer.Y - 1f
        && inner.X + inner.Width <= outer.X + outer.Width + 1f && inner.Y + inner.Height <= outer.Y + outer.Height + 1f;

    internal static Rectangle PixelsOf(PaintItem item)
    {
        // Starts inside out, so that the first corner sets both ends.
        Vector2 low = new(float.PositiveInfinity), high = new(float.NegativeInfinity);
        for (int corner = 0; corner < 4; corner++)
        {
            // Corners 0 to 3 give (0, 0), (1, 0), (0, 1) and (1, 1) times the size, by remainder
            // and whole division.
            Vector2 point = new(item.Area.X + (corner % 2 * item.Area.Width), item.Area.Y + (corner / 2 * item.Area.Height));
            point = Vector2.Transform(point, item.Turn);
            (low, high) = (Vector2.Min(low, point), Vector2.Max(high, point));
        }

        // The upright box around the turned corners: a text of 100 by 20 on its side takes 20 by
        // 100. At a slant the box is larger than the text itself.
        return new Rectangle(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }
}
