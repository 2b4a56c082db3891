/*
 * Shows messages, signs, menus and marks together on several screens and checks that they keep out
 * of each other's way. Begin starts a level for a named screen, the entries of Writings put one
 * kind of message on the HUD each, and FindOverlaps then names the pairs of ownPlace parts that
 * meet. Frames have to run between writing and measuring, because places are given up and taken
 * back while the game runs. Other tests follow a single message, mark or health bar and compare
 * where it stands before and after something gets in its way.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whatever is written for a moment finds a place of its own, on every screen.</summary>
public sealed class ScreenPlacesTests
{
    private const string Player = "Game/Players/Player 1", Hud = $"{Player}/HUD";

    /// <summary>What comes and goes, each in its own way. Nobody knows in which order.</summary>
    private static readonly Dictionary<string, Action<TestGame>> Writings = new()
    {
        ["picked up"] = static game =>
        {
            // Three in one go, so that they are on the screen together.
            foreach (string taken in (string[])["Attachment Scope Picked", "Pistol ammo +24", "Health x 50"])
            {
                game.Get<pickUpsScreenInfo>($"{Player}/Character").recieveInfo(taken);
            }
        },
        ["saved"] = static game => game.Get<ClipPlayer>($"{Hud}/Saving").Play("saving"),
        ["used"] = static game => game.Get<inventoryManager>($"{Player}/Character").showObjectMessage(
            "Battery Stored", 5f, game.Get<inventoryManager>($"{Player}/Character").usedObjectMessage),
        ["device"] = static game => Write(game, $"{Hud}/Device Message", "The sluice is open, and the lake runs dry"),
        ["weapon"] = static game => Write(game, $"{Hud}/Weapon Message", "Rifle can't be dropped here"),
        ["ledge"] = static game => game[$"{Hud}/Ledge Sign"].SetActive(true),
        ["visor"] = static game =>
        {
            game[$"{Hud}/Scan Visor/Display"].SetActive(true);
            game.Get<Text>($"{Hud}/Scan Visor/Display/Report/Words").Value = "An old pump. It ran day and night, and nobody knew for whom.";
        },
        ["mission"] = static game =>
        {
            Write(game, $"{Hud}/Story/Mission", "Find the three letters that the miller hid near the water");
            game[$"{Hud}/Story/Timer"].SetActive(true);
        },
        ["keys"] = static game => game.Get<playerInputManager>($"{Player}/Character").enableOrDisableActionScreen("Use Powers", true),
        ["friend's pause"] = static game => game[$"{Hud}/Friend's Pause"].SetActive(true),
    };

    /// <summary>
    /// Begin turns these names into a game: those with an "x" are sizes, the other two are kinds of
    /// play.
    /// </summary>
    public static TheoryData<string> Screens => ["960x540", "1280x720", "1920x1080", "half", "fingers"];

    /// <summary>Each comes before each other one, once.</summary>
    [Theory]
    [MemberData(nameof(Screens))]
    public void NoTwoWritingsMeet(string screen)
    {
        List<string> problems = [];
        // Forwards and backwards are enough: of two writings, each comes first in one of the two
        // orders. The game is begun anew for the second, as the loop takes nothing away that it
        // has written.
        foreach (IEnumerable<string> order in (IEnumerable<string>[])[Writings.Keys, Writings.Keys.Reverse()])
        {
            using TestGame game = Begin("on-foot", screen);
            foreach (string writing in order)
            {
                Writings[writing](game);
                game.Frames(3);
                // Overlaps are gathered after each writing and not only at the end, so a pair that
                // meets for just a moment in the sequence is caught too, along with the writing
                // that brought it about.
                problems.AddRange(FindOverlaps(game).Select(problem => $"with {writing}: {problem}"));
            }
        }

        // Both orders can find the same pair after the same writing, which Distinct reports once.
        Assert.True(problems.Count == 0, string.Join('\n', problems.Distinct()));
    }

    /// <summary>Buttons and the vehicle's own signs leave little room there, least of all on half a screen.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverDrivesWithHisFingersReadsEachWriting(bool isShared)
    {
        using TestGame game = Begin("vehicle-weapons", "fingers");
        if (isShared)
        {
            Party.Invite(game);
            game.Scene.Input.PlugGamepad(1, "Pad");
            game.Run(0.5);
        }

        Hand.Touch(game, $"{Hud}/Touch Controls/Panel/Use");
        game.Run(1);
        // Without the vehicle's own signs the screen would have more room, and the checks below
        // would prove little.
        Assert.True(game[$"{Hud}/Vehicle Weapon Swipe"].IsActive);
        List<string> problems = [];
        foreach (string writing in (string[])["saved", "used", "device", "mission"])
        {
            Writings[writing](game);
            game.Run(0.4);
            problems.AddRange(FindOverlaps(game).Select(problem => $"with {writing}: {problem}"));
        }

        Assert.True(problems.Count == 0, string.Join('\n', problems.Distinct()));
    }

    /// <summary>They fill the left side, whose upper end it has.</summary>
    [Theory]
    [InlineData("Open the door. A camera may see its number.")]
    [InlineData("Wake the star: light its three lamps. One hangs in the air.")]
    public void TheListsOfKeysLeaveTheMissionToBeRead(string mission)
    {
        using TestGame game = Begin("on-foot", "1280x720");
        Write(game, $"{Hud}/Story/Mission", mission);
        game.Tap(KeyCode.F1);
        game.Tap(KeyCode.F2);
        game.Frames(3);
        // Both lists must be open at once, or the mission would have nothing to stay clear of.
        Assert.True(game[$"{Hud}/Help"].IsActive && game[$"{Hud}/More Help"].IsActive);
        Assert.Equal("", string.Join('\n', FindOverlaps(game)));
    }

    /// <summary>The world's news are read before a menu or after it, not over its title and buttons.</summary>
    [Theory]
    [InlineData(KeyCode.Escape)]
    [InlineData(KeyCode.Tab)]
    [InlineData(KeyCode.M)]
    [InlineData(KeyCode.O)]
    [InlineData(KeyCode.U)]
    [InlineData(KeyCode.F3)]
    public void WhatWasSaidBeforeAMenuOpenedLiesBehindIt(KeyCode menu)
    {
        using TestGame game = Begin("training-ground", "1280x720");
        foreach (string writing in Writings.Keys.Except(["friend's pause", "saved"]))
        {
            Writings[writing](game);
        }

        game.Get<inventoryManager>($"{Player}/Character").showInventoryFullMessage();
        game.Frames(3);
        List<Element> all = [], before = [];
        game[Hud].GetInChildren(before);
        // Keeps only what can be read at this moment: elements without a Text, or with an empty
        // one, go.
        before.RemoveAll(static element => !element.IsSeen || element.Get<Text>() is not { Value.Length: > 0 });
        game.Tap(menu);
        game.Frames(3);
        game[Hud].GetInChildren(all);
        // The first blur in the list marks the beginning of the menu, and its parent is the menu's
        // window. If the key opened nothing the index is -1, and the assertion says which key it
        // was.
        int blur = all.FindIndex(static one => one.Object.Name == "Blur");
        Assert.True(blur >= 0, $"{menu} opens nothing");
        Transform window = all[blur].Transform.Parent!;
        // What follows the blur in the list counts as lying over it. Intersecting with the earlier
        // texts drops whatever the menu brought along, and the window's own parts are exempt, so
        // only old messages in front of the menu remain.
        IEnumerable<string> over =
            from element in all.Skip(blur).Intersect(before)
            where element.IsSeen && !element.Transform.IsAtOrBelow(window)
            select element.Object.Path;
        Assert.Equal("", string.Join('\n', over));
    }

    [Fact]
    public void AMessageGoesBackToItsPlaceAsSoonAsThatIsFree()
    {
        using TestGame game = Begin("on-foot", "1280x720");
        Element message = game.Get<Element>($"{Hud}/Device Message");
        Writings["device"](game);
        game.Frames(3);
        // Taken while the message has the HUD's room to itself, after a few frames to settle.
        Vector3 home = message.Transform.Position;
        game[$"{Hud}/Tutorials"].SetActive(true);
        Write(game, $"{Hud}/Tutorials/Page", "Take the flyer!");
        game.Frames(3);
        // It must have given way first, or its return below would be no return at all.
        Assert.NotEqual(home, message.Transform.Position);
        game[$"{Hud}/Tutorials/Page"].SetActive(false);
        game.Frames(3);
        Assert.Equal(home, message.Transform.Position);
    }

    [Theory]
    [MemberData(nameof(Screens))]
    public void MarksAndTheirDistancesLeaveAllWritingsFree(string screen)
    {
        using TestGame game = Begin("markers", screen);
        foreach (string writing in (string[])["mission", "keys", "device", "used", "visor"])
        {
            Writings[writing](game);
        }

        List<string> problems = [];
        // Thirty views, from 0 to 348 degrees.
        for (int heading = 0; heading < 360; heading += 12)
        {
            // Written again for every view, so that they are as fresh in the last one as in the
            // first.
            Writings["picked up"](game);
            Writings["saved"](game);
            // The remainder also tilts the view: headings 0, 12, 24, 36 and 48 give 0, 16, 32, 8
            // and 24 degrees, and from 60 on it starts over. Marks are thus tried at several
            // heights of the picture.
            game[$"{Player}/Camera Rig"].Transform.EulerAngles = new Vector3(heading % 5 * 8f, heading, 0f);
            game.Run(0.1);
            game.Scene.Interface.Arrange();
            List<Element> marks = [];
            game[$"{Hud}/Objective Icons"].GetInChildren(marks);
            marks.RemoveAll(static part => !part.IsSeen || part.Get<Graphic>() == null);
            // A view without marks would pass without having tested anything.
            Assert.NotEmpty(marks);
            problems.AddRange(
                from mark in marks
                from place in ListPlaces(game)
                where ScreenRoomTests.DoOverlap(mark, place)
                select $"{heading} degrees: {mark.Object.Path} on {place.Object.Path}");
        }

        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    /// <summary>Low in the picture lies what is near: there the mark of something far away would stand on one's feet.</summary>
    [Fact]
    public void AMarkRatherStepsUpThanDown()
    {
        using TestGame game = Begin("markers", "1280x720");
        Element mark = FindMark(game, "Far post"), message = game.Scene.Create("Message", game[Hud].Transform).Add<Element>();
        float home = mark.Offset.Y, highest = 0f, lowest = 0f;
        message.Size = new Vector2(400f, 40f);
        message.Object.Add<Image>();
        ownPlace place = message.Object.Add<ownPlace>();
        // Moves the message across the mark's own height, from 40 below to 40 above, so that the
        // mark meets it from both sides.
        for (float height = -40f; height <= 40f; height += 4f)
        {
            message.Offset = new Vector2(0f, home + height);
            place.Enabled = true;
            game.Frames(3);
            highest = MathF.Max(highest, mark.Offset.Y - home);
            lowest = MathF.Min(lowest, mark.Offset.Y - home);
            // Frees the place again and lets the mark go home, so that each height is tried from
            // the same start and not from where the last one pushed it.
            place.Enabled = false;
            game.Frames(3);
        }

        // The mark must have stepped down at least once, and its longest way up must be more than
        // 1.2 times its longest way down: with 50 down, 60 up is not enough, but 61 is.
        Assert.True(highest > -lowest * 1.2f && lowest < 0f, $"up to {highest:0} up and {lowest:0} down");
    }

    /// <summary>A mark doesn't leave its place for words that nobody sees.</summary>
    [Fact]
    public void ABoardThatFadesBeforeTheEyeTakesNoPlace()
    {
        using TestGame game = Begin("markers", "1280x720");
        Element mark = FindMark(game, "Far post");
        game.Run(0.5);
        Vector2 home = mark.Offset;
        Transform eye = game.Get<playerCamera>($"{Player}/Camera Rig").getMainCamera()!.Transform;
        // The view is laid flat first, so the sign stands upright one unit ahead, however the
        // camera is tilted.
        Vector3 ahead = eye.Forward.OnPlane(Vector3.UnitY).Normalized();
        SceneObject sign = game.Scene.Copy(
            game.Scene.Templates.Find("sign")!, eye.Position + ahead - new Vector3(0f, 1.6f, 0f), Rotation.Look(ahead));
        game.Run(0.5);
        // Only if the board has really faded does the unmoved mark below mean anything. A last
        // unit of drift is allowed there.
        Assert.Equal(0f, sign.GetInChildren<Canvas>()!.Get<Element>()!.Opacity);
        Assert.Equal(0f, Vector2.Distance(home, mark.Offset), 1f);
    }

    /// <summary>Neither the mark of a goal nor the health of somebody behind it lies over what he aims at.</summary>
    [Fact]
    public void WhoeverAimsSeesWhatHeAimsAt()
    {
        using TestGame game = Begin("shooting-range", "1280x720");
        game.Tap(KeyCode.H);
        game.Run(1.5);
        // Pressed and not released, so the aim is held through all the measurements below.
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(1);
        playerHealthBarManagementSystem bars = game.Get<playerHealthBarManagementSystem>(Hud);
        bars.showSliderFirstTimeMode = barSight.showSliderModeFirstTime.inScreen;
        bars.checkBarType = barSight.checkBarTypes.always_visible;
        Transform eye = bars.playerCameraManager!.getMainCamera()!.Transform;
        SceneObject dummy = game.Scene.Copy(game.Scene.Templates.Find("dummy")!);
        game.Run(0.1);
        // The dummy was just copied and the game has run since, so the last child is taken to be
        // its bar. Another bar made in between would be measured in its stead.
        AIHealtSliderInfo bar = game[$"{Hud}/Floating Bars"].Transform.ChildList[^1].Object.Get<AIHealtSliderInfo>()!;
        float closest = float.PositiveInfinity;
        // Lowers the dummy step by step, so that its bar passes the height of the aim and closest
        // records the nearest approach.
        for (float height = 1.9f; height < 2.4f; height += 0.05f)
        {
            dummy.Transform.Position = eye.Position + (eye.Forward * 12f) - new Vector3(0f, height, 0f);
            game.Frames(2);
            Assert.True(bar.Object.IsActive);
            closest = MathF.Min(closest, DistanceFromMiddle(bar.Object.Get<Element>()!));
        }

        // Both ends count: under 20 the bar lies over the aim, and above 60 it never came near
        // enough to be put to the test, or was pushed too far away.
        Assert.InRange(closest, 20f, 60f);
        AddGoal(game, "Ahead", eye.Position + (eye.Forward * 30f) - new Vector3(0f, 1.6f, 0f));
        game.Frames(3);
        // FindMark looks the mark up by the goal's name, so AddGoal has to name the goal before
        // the frames run in which its mark appears.
        Assert.InRange(DistanceFromMiddle(FindMark(game, "Ahead")), 20f, 60f);
    }

    private static SceneObject AddGoal(TestGame game, string name, Vector3 place)
    {
        SceneObject goal = game.Scene.Copy(game.Scene.Templates.Find("goal")!);
        (goal.Name, goal.Transform.Position) = (name, place);
        return goal;
    }

    private static Element FindMark(TestGame game, string name) => game[$"{Hud}/Objective Icons/{name}"].Get<Element>()!;

    /// <summary>Of the nearest point of a sign, up or aside.</summary>
    private static float DistanceFromMiddle(Element sign)
    {
        Rectangle area = sign.Area;
        // Half the size is taken off the centre's distance on each axis, and the larger rest
        // counts. A sign of 100 by 20 with its centre at (30, 50) gives -20 and 40, hence 40. A
        // negative result means that the sign covers the middle.
        Vector2 away = Vector2.Abs(sign.Offset + area.Centre) - (new Vector2(area.Width, area.Height) * 0.5f);
        return MathF.Max(away.X, away.Y);
    }

    private static TestGame Begin(string room, string screen)
    {
        // The caller owns the game and has to dispose of it.
        TestGame game = screen switch
        {
            "fingers" => TestGame.LoadOnPhone(room),
            "half" => Party.OfTwo(room, new(4f, 0f, 4f), new(6f, 0f, 4f)),
            _ => TestGame.Load(room),
        };
        // "960x540" is split into 960 and 540. "half" and "fingers" have no "x" in them and get
        // 1280 by 720.
        string[] size = (screen.Contains('x') ? screen : "1280x720").Split('x');
        (game.Scene.Screen.Width, game.Scene.Screen.Height) = (int.Parse(size[0]), int.Parse(size[1]));
        game.Run(0.3);
        return game;
    }

    private static void Write(TestGame game, string place, string words)
    {
        game[place].SetActive(true);
        List<Text> texts = [];
        game[place].GetInChildren(texts);
        // The words go to the last Text found there, so a place with several keeps its other ones
        // as they are. A place without a Text throws.
        texts[^1].Value = words;
    }

    private static List<ownPlace> ListPlaces(TestGame game)
    {
        List<ownPlace> places = [];
        game[Hud].GetInChildren(places);
        return [.. places.Where(static place => place.Get<Element>()!.IsSeen)];
    }

    /// <summary>Of two of which one lies in the other, the inner one is part of it. Round buttons touch only with their corners.</summary>
    private static IEnumerable<string> FindOverlaps(TestGame game)
    {
        // This runs at the call, but the pairs below are compared only when the result is
        // enumerated. Callers have to do that before they run the game on, or the places have
        // moved.
        game.Scene.Interface.Arrange();
        List<ownPlace> places = ListPlaces(game);
        // Each part is paired only with those after it: A, B and C give AB, AC and BC. Two touch
        // buttons are let off, but a button and a message are not.
        return
            from first in places
            from second in places.SkipWhile(one => one != first).Skip(1)
            where !second.Transform.IsAtOrBelow(first.Transform) && ScreenRoomTests.DoOverlap(first, second)
                && (first.Get<touchButtonListener>() == null || second.Get<touchButtonListener>() == null)
            select $"{first.Name} and {second.Name}";
    }
}
