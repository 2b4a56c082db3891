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
        Type(game, "sp\tcrate 3\n");
        game.Run(0.5);
        Assert.Equal(3, Crates(game));
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));

        game.Tap(KeyCode.UpArrow);
        Assert.Equal("> spawn crate 3", Lines(game)[^1]);
        game.Frames(1);
        game.Tap(KeyCode.Escape);
        Assert.False(game[$"{Console}/Window"].IsActive || game.Scene.Time.Scale == 0f);
        game.Frames(1);
        float place = game["Game/Players/Player 1/Character"].Transform.Position.Z;
        game.Hold(0.5, KeyCode.W);
        Assert.True(game["Game/Players/Player 1/Character"].Transform.Position.Z > place + 0.3f);
    }

    [Fact]
    public void WhoTypesFasterThanTheFramesLosesNoLetter()
    {
        using TestGame game = Open();
        foreach (KeyCode key in new[] { KeyCode.H, KeyCode.E, KeyCode.L, KeyCode.P, KeyCode.Return, KeyCode.LeftShift, KeyCode.C })
        {
            game.Scene.Input.Tap(key);
        }

        game.Frames(2);
        Assert.Contains("> help", Lines(game));
        Assert.Equal("C", game.Get<consoleMode>(Console).currentTextWritten);
        Type(game, "l");
        Assert.Equal("> Cl", Lines(game)[^1]);

        // The lines stay at the left edge of the window.
        game.Scene.Interface.Arrange();
        Assert.Equal(48f, game[$"{Console}/Window/Lines/List"].Transform.Position.X);
    }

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

        Assert.Equal(["clear", "close", "clear"], proposals);
    }

    [Fact]
    public void HeldBackspaceDeletesOneLetterAndAfterAWhileMore()
    {
        using TestGame game = Open();
        Type(game, "abcdef");
        game.Scene.Input.Press(KeyCode.Backspace);
        List<int> lengths = [];
        foreach (double seconds in new[] { 0.1, 0.3, 0.2, 0.3 })
        {
            game.Run(seconds);
            lengths.Add(game.Get<consoleMode>(Console).currentTextWritten.Length);
        }

        Assert.Equal([5, 5, 4, 3], lengths);
    }

    private static TestGame Open()
    {
        var game = TestGame.Load("console");
        game.Run(0.2);
        game.Tap(KeyCode.BackQuote);
        game.Frames(1);
        Assert.True(game[$"{Console}/Window"].IsActive);
        return game;
    }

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

    private static int Crates(TestGame game) => game.Scene.Roots.Count(root => root.Name == "crate");

    private static List<string> Lines(TestGame game) =>
        [.. game[$"{Console}/Window/Lines/List"].Transform.ChildList.Select(line => line.Object.Get<Text>()!.Value)];
}
