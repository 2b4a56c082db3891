/*
 * Opens a page by its level, an optional key and an optional click, then walks its controls with
 * the arrow keys alone, as a breadth-first search over the focus. The first arrow has to bring the
 * focus somewhere, and each newly reached control is queued for its own four tries. At the end,
 * every control that passes IsSeen must be among the reached ones, and the paths of the others are
 * the failure message.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Whoever has no mouse gets from each control of a page to all others.</summary>
public sealed class ReachedByKeysTests
{
    private const string Home = "Home Menu/Main/Buttons/", Pause = "Game/Players/Player 1/HUD/Pause Menu/Panel/";

    [Theory]
    [InlineData("home", KeyCode.None, "")]
    [InlineData("home", KeyCode.None, Home + "Load")]
    [InlineData("home", KeyCode.None, Home + "Levels")]
    [InlineData("home", KeyCode.None, Home + "Options")]
    [InlineData("home", KeyCode.None, Home + "Controls")]
    [InlineData("stolen-light", KeyCode.Escape, "")]
    [InlineData("stolen-light", KeyCode.Escape, Pause + "Saves")]
    [InlineData("stolen-light", KeyCode.Escape, Pause + "Options")]
    [InlineData("stolen-light", KeyCode.Escape, Pause + "Controls")]
    [InlineData("stolen-light", KeyCode.Tab, "")]
    [InlineData("stolen-light", KeyCode.O, "")]
    [InlineData("stolen-light", KeyCode.F3, "")]
    public void EveryControlOfAPage(string level, KeyCode key, string button)
    {
        using var game = TestGame.Load(level);
        game.Run(1);
        if (key != KeyCode.None)
        {
            game.Tap(key);
            game.Run(0.3);
        }

        if (button.Length > 0)
        {
            Hand.Click(game, button);
            game.Run(0.3);
        }

        InterfaceWorld world = game.Scene.Interface;
        game.Tap(KeyCode.DownArrow);
        game.Frames(1);
        Assert.NotNull(world.Focused);
        HashSet<Control> reached = [world.Focused];
        var open = new Queue<Control>(reached);
        while (open.TryDequeue(out Control? from))
        {
            foreach (KeyCode way in (KeyCode[])[KeyCode.DownArrow, KeyCode.UpArrow, KeyCode.LeftArrow, KeyCode.RightArrow])
            {
                // The tap before moved the focus, so it is put back: each arrow must be tried from
                // the same control.
                world.Focus(from, isSeen: true);
                game.Tap(way);
                game.Frames(1);
                if (world.Focused is { } next && reached.Add(next))
                {
                    open.Enqueue(next);
                }
            }
        }

        Assert.Empty(world.Controls.Where(control => IsSeen(world, control) && !reached.Contains(control))
            .Select(static control => control.Object.Path));
    }

    /// <summary>
    /// The front-most thing at the control's middle must be the control or part of it, so controls
    /// behind an open window aren't demanded. Nothing found there counts as unseen.
    /// </summary>
    private static bool IsSeen(InterfaceWorld world, Control control) => control is { IsUsable: true } and not (ScrollView or ScrollBar)
        && control.Element.Canvas is not { Mode: CanvasMode.World }
        && world.FrontMost(Hand.Middle(control.Element))?.Transform.IsAtOrBelow(control.Transform) == true;
}
