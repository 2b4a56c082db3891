/*
 * Plays the hacking panel of a terminal through simulated input and stepped game time, then reads
 * the outcome from the panel, the terminal, the camera and the player. A try usually goes through
 * Begin, which opens the panel, and Asked, which turns its icons into numbers. Those numbers are
 * shared by the key list and by the arrays of directions: 0 is left, 1 right, 2 up and 3 down, so
 * their orders must change together. Entered counts the arrows that the panel has accepted so far.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Arrows against the clock.</summary>
public sealed class HackingTests : IDisposable
{
    private const string Screen = "Terminal/Hack Panel/Content/Screen";
    /// <summary>
    /// Indexed by the numbers from Asked. Arrow keys and letters are mixed, so both kinds are tried
    /// as far as the row asks for them.
    /// </summary>
    private static readonly KeyCode[] Keys = [KeyCode.LeftArrow, KeyCode.D, KeyCode.W, KeyCode.DownArrow];

    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so no try carries over into the
    /// next.
    /// </summary>
    private readonly PuzzleGame puzzle = new("hacking");

    private TestGame Game => puzzle.Game;

    private hackTerminal Panel => Game.Get<hackTerminal>("Terminal/Hack Panel");

    private Camera Eyes => puzzle.Character.getPlayerCameraManager()!.getMainCamera()!;

    public void Dispose() => puzzle.Dispose();

    [Fact]
    public void AWrongArrowFailsAndTheRightOnesUnlockTheTerminal()
    {
        Begin();
        int[] asked = Asked();
        // One further round the four is never the arrow asked for: 0 gives 1, and 3 wraps to 0.
        Tap(Keys[(asked[0] + 1) % 4]);
        Game.Run(0.8);
        Assert.Equal("Hack failed!", Game.Get<Text>($"{Screen}/Words").Value);
        Assert.False(Game.Get<accessTerminal>("Terminal").unlocked);
        // Begin clicks only while the panel isn't in use, so the failed try must have let go
        // before the second one starts.
        Game.RunUntil(() => !Panel.usingPanel, 6);
        Game.Run(1);

        Begin();
        // The row is read again, because the second try may ask for other arrows than the first.
        foreach (int arrow in Asked())
        {
            Tap(Keys[arrow]);
        }

        Assert.True(Panel.hacked && Game.Get<accessTerminal>("Terminal").unlocked);

        // It stays before his eyes until he has read it.
        Vector3 seen = Eyes.Transform.ToLocalPoint(Game[Screen].Transform.Position);
        Game.Run(1.3);
        Assert.Equal("Hacked Successfully!", Game.Get<Text>($"{Screen}/Words").Value);
        // Both places are in the camera's own space, so the camera may move as long as the screen
        // moves with it.
        Assert.Equal(0f, Vector3.Distance(seen, Eyes.Transform.ToLocalPoint(Game[Screen].Transform.Position)), 0.01f);
        Game.Run(5);

        // The view is the player's again, and stays that.
        Transform rig = puzzle.Character.getPlayerCameraManager()!.Transform;
        Assert.True(Eyes.Transform.IsAtOrBelow(rig));
        Assert.True(Eyes.Transform.LocalPosition.Length() < 0.01f);
        Assert.False(puzzle.Character.usingDevice);
        Assert.True(puzzle.IsGateOpen());

        // Whoever comes by again has nothing to do there.
        Vector3 place = puzzle.Character.Transform.Position;
        // First eight units off, then back on the spot, so he really leaves and arrives anew.
        foreach (float away in (float[])[8f, 0f])
        {
            puzzle.Character.Transform.Position = place - (Vector3.UnitZ * away);
            Game.Run(0.5);
            Assert.Null(puzzle.Character.Get<usingDevicesSystem>()!.objectToUse);
        }
        Assert.False(Game["Terminal/Hack Panel"].IsActive);
    }

    /// <summary>An event, or a friend who knows the code. The arrows went on, and told him in the end that he had failed.</summary>
    [Fact]
    public void WhatSomebodyElseUnlocksMeanwhileNeedsNoHacking()
    {
        Begin();
        Game.Get<accessTerminal>("Terminal").unlockAccessTerminal();
        Game.Run(1);
        Assert.False(Panel.checkHackState || Panel.usingPanel);
        // Longer than a whole try, which other tests here expect to end within 15 seconds. A clock
        // that still ran would have reported the failure by now.
        Game.Run(25);
        Assert.NotEqual("Hack failed!", Game.Get<Text>($"{Screen}/Words").Value);
        Assert.False(puzzle.Character.usingDevice);
    }

    /// <summary>By a wrong arrow, or as the time runs out: the choice on the keypad stays where it was.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoFailsWithAGamepadTriesAgainWithTheSameButton(bool isWrong)
    {
        Game.Scene.Input.PlugGamepad(1, "Pad");
        Game.Run(0.3);
        Tap(InputState.GamepadButton(1, 0));
        // Clicks only if the button of the gamepad hasn't opened the panel already.
        Begin();
        Assert.False(Game.Scene.Interface.ShowsPointer);
        Tap(InputState.GamepadButton(1, 0));
        int wrong = (Asked()[0] + 1) % 4;
        Vector2 way = new[] { -Vector2.UnitX, Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY }[wrong];
        // Without the push nothing is entered, and the try ends by its clock.
        if (isWrong)
        {
            Game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, way.X);
            Game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, way.Y);
        }

        Game.Run(0.2);
        // The stick rests before the keypad returns, or it could move the choice there itself.
        Game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, 0f);
        Game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 0f);
        Game.RunUntil(() => !Panel.usingPanel, 20);
        Game.Run(2);
        Tap(InputState.GamepadButton(1, 0));
        Game.Run(0.2);
        Assert.True(Panel.checkHackState);
        // Had the choice moved to a digit, the button would have typed it instead of starting the
        // hack.
        Assert.Equal("00000", Game.Get<accessTerminal>("Terminal").currectCode!.Value);
    }

    /// <summary>"Hack" is in the lowest row of the keypad.</summary>
    [Fact]
    public void AStickThatIsStillHeldFromChoosingIsNoArrow()
    {
        Game.Scene.Input.PlugGamepad(1, "Pad");
        Game.Run(0.3);
        // Pushed down before the panel opens and held until after the first checks.
        Game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, -1f);
        Begin();
        Assert.True(Panel.checkHackState);
        Assert.Equal(0, Entered());
        Game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 0f);
        Game.Run(0.1);
        Game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, -1f);
        Game.Run(0.1);
        // Down is number 3. If the row begins with it the try goes on, otherwise the push was
        // wrong and ends it, so the check fits whatever row is asked.
        Assert.Equal(Asked()[0] == 3, Panel.checkHackState);
    }

    [Fact]
    public void SwipesTheStickAndTheDirectionPadCountLikeKeysAndTimeRunsOut()
    {
        Begin();
        int[] asked = Asked();
        Vector2[] ways = [-Vector2.UnitX, Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY];
        Vector2 middle = Game.Scene.Screen.Size / 2f;
        // 20 pixels are too short for a swipe and enter nothing; the 90 below count as one arrow.
        puzzle.Drag(0.1, middle, middle + (ways[asked[0]] * 20f));
        Hand.Release(Game);
        Assert.Equal(0, Entered());
        puzzle.Drag(0.1, middle, middle + (ways[asked[0]] * 90f));
        Hand.Release(Game);
        Assert.Equal(1, Entered());

        Game.Scene.Input.PlugGamepad(1, "Pad");
        Game.Run(0.3);
        Game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, ways[asked[1]].X);
        Game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, ways[asked[1]].Y);
        Game.Run(0.3);
        // Held for 0.3 seconds, the stick has still entered one arrow only.
        Assert.Equal(2, Entered());
        Game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, 0f);
        Game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 0f);
        Game.Run(0.1);

        // Of the pad, down is positive.
        Game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadX, ways[asked[2]].X);
        Game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadY, -ways[asked[2]].Y);
        Game.Run(0.1);
        Assert.Equal(3, Entered());
        Game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadX, 0f);
        Game.Scene.Input.MoveGamepad(1, GamepadAxis.DPadY, 0f);
        // Three right arrows don't finish the row, so it is the clock that ends this try.
        Game.RunUntil(() => !Panel.checkHackState, 9);
        Assert.False(Panel.hacked);
    }

    [Fact]
    public void EachTryHasTheWholeTime()
    {
        Begin();
        Game.RunUntil(() => !Panel.checkHackState, 15);
        Game.RunUntil(() => !Panel.usingPanel, 6);
        Game.Run(1);
        Begin();
        Game.Run(2);
        // A clock that went on from the first try would be empty already.
        Assert.True(Panel.checkHackState);
    }

    /// <summary>The button works at once, also while the bar still runs empty.</summary>
    [Fact]
    public void WhoFailedMayBeginAnewAsSoonAsHeSeesTheKeysAgain()
    {
        Begin();
        Game.RunUntil(() => !Panel.checkHackState, 15);
        Game.Run(1.6);
        // Clicked directly, since Begin would skip the click if the panel were still in use.
        puzzle.Click("Terminal/Screen/Hack");
        Assert.True(Panel.checkHackState);
    }

    /// <summary>The way back to the terminal that was already planned must not take the view from the player.</summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(1.2)]
    public void WhoWalksAwayAfterAFailureKeepsTheView(double later)
    {
        int failures = 0;
        Panel.incorrectlyHackedFunction.Add(() => failures++);
        Begin();
        Tap(Keys[(Asked()[0] + 1) % 4]);
        // He leaves shortly after the failure or a good second later, which meets the way back at
        // two different moments.
        Game.Run(later);
        puzzle.Use();
        Game.Run(3);
        // Leaving must not count as a second failure.
        Assert.Equal(1, failures);
        Assert.True(Eyes.Transform.IsAtOrBelow(puzzle.Character.getPlayerCameraManager()!.Transform));
        Assert.True(Eyes.Transform.LocalPosition.Length() < 0.01f);
        Vector3 place = puzzle.Character.Transform.Position;
        // That he can walk shows that the controls came back along with the view.
        Game.Hold(0.5, KeyCode.S);
        Assert.True(Vector3.Distance(place, puzzle.Character.Transform.Position) > 0.3f);
    }

    private void Begin()
    {
        if (!Panel.usingPanel)
        {
            puzzle.Click("Terminal/Screen/Hack");
        }

        Assert.True(Panel.usingPanel);
        Game.Run(1.2);
    }

    /// <summary>What a person reads from the icons.</summary>
    private int[] Asked()
    {
        List<RawImage> icons = [];
        Game[$"{Screen}/Window"].GetInChildren(icons);
        // The order of the icons is the order of the arrows: "arrow-down", "arrow-left" gives 3,
        // 0. An unknown picture would give -1, which fails as soon as it is used as an index.
        return [.. icons.Select(icon => Array.IndexOf(["arrow-left", "arrow-right", "arrow-up", "arrow-down"], icon.Texture!.Name))];
    }

    private int Entered()
    {
        List<RawImage> icons = [];
        Game[$"{Screen}/Window"].GetInChildren(icons);
        // An accepted arrow is told by its icon, which is then nearly opaque.
        return icons.Count(icon => icon.Colour.A > 0.9f);
    }

    private void Tap(KeyCode key)
    {
        Game.Scene.Input.Tap(key);
        // Frames pass after each tap, so that an arrow asked twice in a row arrives as two
        // presses.
        Game.Frames(2);
    }
}
