/*
 * Drives the in-game console through simulated key presses and checks what it answers, what it
 * spawns and who gets the keys while it is open. Most tests start with Open, which loads a level
 * and brings up the window, then send text through Type and read the result from Lines, Crates or
 * the console's current text. The others cover a second player beside the one who types, and a
 * driver at the wheel. Frames have to pass between a key press and the check, because input is
 * handled as the game advances.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class ConsoleTests
{
    private const string Console = "Game/Players/Player 1/HUD/Console";

    [Fact]
    public void TypingWithCompletionSpawnsCratesAndUpBringsTheLineBack()
    {
        using TestGame game = Open();
        // Tab must complete "sp" to "spawn" together with the space after it, since "crate" is
        // typed directly behind and the line recalled below reads "spawn crate 3".
        Type(game, "sp\tcrate 3\n");
        game.Run(0.5);
        Assert.Equal(3, Crates(game));
        Assert.False(game["Game/Players/Player 1/HUD/Friend's Pause"].IsActive, "nobody else is there who could have paused");
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));
        Assert.False(game["Game/Players/Player 1/HUD/Friend's Pause"].IsActive);

        game.Tap(KeyCode.UpArrow);
        Assert.Equal("> spawn crate 3", Lines(game)[^1]);
        game.Frames(1);
        game.Tap(KeyCode.Escape);
        // Fails if either is true: the window must be gone and time must be running again.
        Assert.False(game[$"{Console}/Window"].IsActive || game.Scene.Time.Scale == 0f);
        game.Frames(1);
        float place = game["Game/Players/Player 1/Character"].Transform.Position.Z;
        // Walking shows that the keys belong to the character again, which a closed window alone
        // wouldn't prove.
        game.Hold(0.5, KeyCode.W);
        Assert.True(game["Game/Players/Player 1/Character"].Transform.Position.Z > place + 0.3f);
    }

    [Fact]
    public void AConsoleThatIsSwitchedOffGivesThePlayerBack()
    {
        using TestGame game = Open();
        // Switches off the whole console and not just its window, so the usual way of closing is
        // skipped and the player must be released all the same.
        game[Console].SetActive(false);
        game.Frames(2);
        float place = game["Game/Players/Player 1/Character"].Transform.Position.Z;
        game.Hold(0.5, KeyCode.W);
        Assert.True(game["Game/Players/Player 1/Character"].Transform.Position.Z > place + 0.3f);
    }

    [Fact]
    public void WhoTypesFasterThanTheFramesLosesNoLetter()
    {
        using TestGame game = Open();
        // All seven keys arrive before a single frame has passed, so they must be handled in
        // order: Return sends "help", and the shift applies to the C that starts the next line.
        foreach (KeyCode key in new[] { KeyCode.H, KeyCode.E, KeyCode.L, KeyCode.P, KeyCode.Return, KeyCode.LeftShift, KeyCode.C })
        {
            game.Scene.Input.Tap(key);
        }

        game.Frames(2);
        Assert.Contains("> help", Lines(game));
        Assert.Equal("C", game.Get<consoleMode>(Console).currentTextWritten);
        // The shift must not stick: the next letter comes out small, giving "Cl".
        Type(game, "l");
        Assert.Equal("> Cl", Lines(game)[^1]);

        // The lines stay at the left edge of the window.
        game.Scene.Interface.Arrange();
        // The position is only current once the interface has been arranged.
        Assert.Equal(48f, game[$"{Console}/Window/Lines/List"].Transform.Position.X);
    }

    /// <summary>
    /// A number that is merely too high is cut down, 5000 to 100, and its only answer checked here
    /// is the echoed line. 99999999999 doesn't fit into a 32-bit integer and is turned down like a
    /// missing number, with no crate at all.
    /// </summary>
    [Theory]
    [InlineData("spawn crate 5000", 100, "> spawn crate 5000")]
    [InlineData("spawn crate 99999999999", 0, "Say what and how many: spawn crate 3")]
    [InlineData("spawn unicorn 2", 0, "That object doesn't exist")]
    [InlineData("spawn", 0, "Say what and how many: spawn crate 3")]
    [InlineData("dance", 0, "No such command. \"help\" lists them all.")]
    public void EveryLineGetsAnAnswer(string line, int crates, string answer)
    {
        using TestGame game = Open();
        Type(game, $"{line}\n");
        Assert.Contains(answer, Lines(game));
        Assert.Equal(crates, Crates(game));
    }

    [Fact]
    public void AllThatTheListNamesCanBeSpawned()
    {
        using TestGame game = Open();
        prefabsManager registry = game.Scene.Find<prefabsManager>()!;
        foreach (prefabsManager.prefabTypeInfo type in registry.prefabTypeInfoList)
        {
            foreach (prefabsManager.prefabInfo prefab in type.prefabInfoList)
            {
                // The name goes through Type, so registered names may contain only small letters,
                // digits and spaces.
                Type(game, $"spawn {prefab.Name} 1\n");
                // Exactly one root must come from this template. It is destroyed at once, so that
                // it can't be counted again if a later entry uses the same template.
                Assert.Single(game.Scene.Roots, root => root.Object.Template == prefab.urlName).Object.Destroy();
                Assert.True(File.Exists(
                    Path.Combine(ContentFiles.FindFolder(), "..", $"{registry.getPrefabPath(type.Name, prefab.Name)}.json")), prefab.Name);
            }
        }
    }

    [Fact]
    public void TabGoesThroughAllThatBeginsAlike()
    {
        using TestGame game = Open();
        Type(game, "c");
        List<string> proposals = [];
        for (int i = 0; i < 3; i++)
        {
            Type(game, "\t");
            proposals.Add(game.Get<consoleMode>(Console).currentTextWritten);
        }

        // The third Tab wraps around to the first match. The search must keep to the typed "c": if
        // it started from the completed "clear", "close" would never turn up.
        Assert.Equal(["clear", "close", "clear"], proposals);
    }

    /// <summary>As quickly in slow motion.</summary>
    [Theory]
    [InlineData(1f)]
    [InlineData(0.1f)]
    public void HeldBackspaceDeletesOneLetterAndAfterAWhileMore(float scale)
    {
        using TestGame game = Open();
        game.Scene.Time.Scale = scale;
        Type(game, "abcdef");
        // Press keeps the key down, unlike Tap, and it is not released in this test.
        game.Scene.Input.Press(KeyCode.Backspace);
        List<int> lengths = [];
        foreach (double seconds in new[] { 0.1, 0.3, 0.2, 0.3 })
        {
            game.Run(seconds);
            lengths.Add(game.Get<consoleMode>(Console).currentTextWritten.Length);
        }

        // Six letters, checked after 0.1, 0.4, 0.6 and 0.9 seconds in all. The first goes at once,
        // nothing more by 0.4, then one by 0.6 and another by 0.9. The same lengths at a scale of
        // 0.1 require that the delay isn't counted in slowed game time.
        Assert.Equal([5, 5, 4, 3], lengths);
    }

    /// <summary>The keys are the writer's, all else stays with the friend: his way, his menu and his pause.</summary>
    [Fact]
    public void BesideOneWhoTypesTheOtherGoesOnPlaying()
    {
        using TestGame game = Party.OfTwo("console", new(-2f, 0f, 0f), new(2f, 0f, 0f));
        game.Tap(KeyCode.BackQuote);
        game.Frames(1);
        Assert.False(game["Game/Players/Player 2/HUD/Console/Window"].IsActive);
        float place = Place(2);
        // The stick stays pushed while the other one types, so the walk happens during the typing
        // itself.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 1f);
        Type(game, "help\n");
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 0f);
        Assert.Contains("> help", Lines(game));
        Assert.InRange(Place(2), place + 0.1f, place + 5f);

        int clicks = 0;
        menuPause menus = game.Get<menuPause>("Game/Players/Player 2/HUD");
        Button back = game.Get<Button>("Game/Players/Player 2/HUD/Options/Panel/Title/Back");
        back.Clicked.Add(() => clicks++);
        // The button also serves as the holder's key, so letGo below must be given the same one.
        menus.hold(back, claims.fullScreenMenu, game["Game/Players/Player 2/HUD/Options"]);
        game.Frames(2);
        game.Scene.Interface.Focus(back);
        // The Return at the end would click the focused button if the keyboard reached the
        // friend's menu. Only his own gamepad may do that, as the next press shows.
        Type(game, "help\n");
        Assert.Equal(0, clicks);
        game.Tap(KeyCode.Gamepad1Button0);
        game.Frames(2);
        Assert.Equal(1, clicks);
        // The menu has to be released before the pause is tried.
        menus.letGo(back);
        game.Frames(2);

        game.Tap(KeyCode.Gamepad1Button7);
        game.Frames(2);
        Assert.Equal(0f, game.Scene.Time.Scale);
        game.Tap(KeyCode.Gamepad1Button0);
        game.Run(0.5);
        Assert.Equal(1f, game.Scene.Time.Scale);

        // His friend's pause didn't close it.
        Assert.True(game[$"{Console}/Window"].IsActive);
        // The same key that opened the console closes it, after which W must move the first player
        // again.
        game.Tap(KeyCode.BackQuote);
        place = Place(1);
        game.Hold(0.5, KeyCode.W);
        Assert.InRange(Place(1), place + 0.3f, place + 5f);

        float Place(int player) => game[$"Game/Players/Player {player}/Character"].Transform.Position.Z;
    }

    /// <summary>
    /// Fails right here if the window doesn't open, so that later checks needn't doubt it. The
    /// caller owns the game and has to dispose of it.
    /// </summary>
    private static TestGame Open()
    {
        var game = TestGame.Load("console");
        game.Run(0.2);
        game.Tap(KeyCode.BackQuote);
        game.Frames(1);
        Assert.True(game[$"{Console}/Window"].IsActive);
        return game;
    }

    /// <summary>
    /// Presses one key per character and lets a frame pass after each. Letters and digits are found
    /// by their distance from the first, so 'c' becomes A + 2. Capitals and punctuation have no
    /// case of their own and would give a wrong key.
    /// </summary>
    private static void Type(TestGame game, string text)
    {
        foreach (char letter in text)
        {
            game.Tap(letter switch
            {
                '\t' => KeyCode.Tab,
                '\n' => KeyCode.Return,
                ' ' => KeyCode.Space,
                >= '0' and <= '9' => KeyCode.Alpha0 + (letter - '0'),
                _ => KeyCode.A + (letter - 'a'),
            });
            game.Frames(1);
        }
    }

    /// <summary>
    /// Looks only at the top level of the scene, where spawned objects are put.
    /// </summary>
    private static int Crates(TestGame game) => game.Scene.Roots.Count(root => root.Name == "crate");

    /// <summary>
    /// Top to bottom as displayed, with the line being typed last, which is why the tests read it
    /// with [^1].
    /// </summary>
    private static List<string> Lines(TestGame game) =>
        [.. game[$"{Console}/Window/Lines/List"].Transform.ChildList.Select(line => line.Object.Get<Text>()!.Value)];

    /// <summary>Whoever tries out a vehicle needs its commands there.</summary>
    [Fact]
    public void TheConsoleOpensAtTheWheel()
    {
        using TestGame game = TestGame.Load("car");
        game.Run(0.5);
        // Beside the car, near enough for E to get him in. The 2 seconds afterwards give him time
        // to take the seat.
        game["Game/Players/Player 1/Character"].Transform.Position = game["Car"].Transform.Position - new Vector3(1.8f, 0f, 0f);
        game.Run(0.4);
        game.Tap(KeyCode.E);
        game.Run(2);
        playerController driver = game.Get<playerController>("Game/Players/Player 1/Character");
        Assert.True(driver.isPlayerDriving());
        // Escape must close the console only. The driver has to be at the wheel after both keys,
        // so neither may end the drive.
        foreach ((KeyCode key, bool isOpen) in new[] { (KeyCode.BackQuote, true), (KeyCode.Escape, false) })
        {
            game.Tap(key);
            game.Frames(3);
            Assert.Equal((isOpen, true), (game["Game/Players/Player 1/HUD/Console/Window"].IsActive, driver.isPlayerDriving()));
        }
    }
}
