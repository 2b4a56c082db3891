/*
 * Opens a window or a menu page for a player with keys, then walks through it as the arrows allow.
 * Check starts at the control that has the focus after one push down, tries all four arrows from
 * each control it gets to, and adds new ones to the list it is working through. It reports pushes
 * that lead to the wrong side, judged by IsBeyond and IsAnythingBeyond, and usable controls in
 * view that the walk never got to.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Without a pointer, each push of the pad goes to what one sees on that side, and all of a window can be reached.</summary>
public sealed class WaysThroughWindowsTests
{
    private const string Hud = "Game/Players/Player 1/HUD";

    /// <summary>
    /// Up is positive Y here, and the middles of controls are compared on the same axes.
    /// </summary>
    private static readonly (KeyCode Key, Vector2 Way)[] Pushes =
    [
        (KeyCode.UpArrow, Vector2.UnitY), (KeyCode.DownArrow, -Vector2.UnitY),
        (KeyCode.LeftArrow, -Vector2.UnitX), (KeyCode.RightArrow, Vector2.UnitX),
    ];

    [Theory]
    [InlineData("bag")]
    [InlineData("map")]
    [InlineData("missions")]
    [InlineData("radio")]
    [InlineData("friends")]
    [InlineData("storage")]
    [InlineData("save station")]
    [InlineData("album")]
    [InlineData("list of powers")]
    [InlineData("keys of a vehicle")]
    public void APlayersWindow(string name)
    {
        (TestGame game, _) = Windows.OpenFor(name, PlayedDevice.Keys, "Player 1");
        using TestGame played = game;
        if (name == "bag")
        {
            Hand.Click(game, $"{Hud}/Inventory Menu/Window/Panel/Slots/List/Inventory Object-1");
        }
        else if (name == "map")
        {
            // Keys move the map, until somebody wants to go beside it.
            game.Get<mapSystem>(Hud).inputGoToButtons();
        }

        Check(game);
    }

    [Theory]
    [InlineData("")]
    [InlineData("Options")]
    [InlineData("Options", "Touch options")]
    [InlineData("Controls")]
    [InlineData("Saves")]
    [InlineData("Home")]
    public void APageOfThePause(params string[] buttons)
    {
        using var game = TestGame.Load("rebinding");
        game.Run(0.3);
        game.Tap(KeyCode.Escape);
        game.Run(0.3);
        // Each button is looked up on the page that the one before it opened, so a page must bear
        // the name of its button: "Options" then "Touch options" clicks Pause Menu/Panel/Options,
        // then Options/Panel/Touch options. An empty name stays on the first page.
        string page = "Pause Menu";
        foreach (string button in buttons.Where(static one => one.Length > 0))
        {
            Hand.Click(game, $"{Hud}/{page}/Panel/{button}");
            page = button;
        }

        game.Run(0.3);
        Check(game);
    }

    [Theory]
    [InlineData("")]
    [InlineData("Load")]
    [InlineData("Levels")]
    [InlineData("Options")]
    [InlineData("Controls")]
    public void APageOfTheHomeScreen(string button)
    {
        using var game = TestGame.Load("home");
        game.Run(0.3);
        if (button.Length > 0)
        {
            Hand.Click(game, $"Home Menu/Main/Buttons/{button}");
        }

        game.Run(0.3);
        Check(game);
    }

    private static void Check(TestGame game)
    {
        InterfaceWorld menus = game.Scene.Interface;
        game.Tap(KeyCode.DownArrow);
        List<Control> known = [menus.Focused!];
        List<string> faults = [];
        // The list grows during the loop, which is why it goes by index; the walk ends when no
        // push finds a new control.
        for (int i = 0; i < known.Count; i++)
        {
            foreach ((KeyCode key, Vector2 way) in Pushes)
            {
                Control from = known[i];
                // The push before may have moved the focus, so it is put back for each key.
                menus.Focus(from, isSeen: true);
                game.Frames(1);
                game.Tap(key);
                game.Frames(1);
                if (menus.Focused is not { } to || to == from)
                {
                    continue;
                }

                bool liesThere = IsBeyond(from, to, way);
                // Only up and down may wrap round, and only from a control with nothing further
                // that way; left and right never may.
                bool goesRound = way.Y != 0f && !liesThere && !IsAnythingBeyond(from, way);
                if (!liesThere && !goesRound)
                {
                    faults.Add($"{key} leads from {Name(from)} to {Name(to)}, which doesn't lie there");
                }

                // Kept even if the push was a fault, so that the ways onward from there are tried
                // as well.
                if (!known.Contains(to))
                {
                    known.Add(to);
                }
            }
        }

        List<Control> all = [];
        game.Scene.FindAll(all);
        foreach (Control control in all)
        {
            Vector2 middle = Hand.Middle(control.Element);
            // Counts only what is frontmost at its own middle, itself or through a child such as
            // its label, so controls that are covered there aren't asked for.
            if (control is not (ScrollView or ScrollBar) && control.IsUsable && !known.Contains(control)
                && menus.FrontMost(middle)?.Transform.IsAtOrBelow(control.Transform) == true)
            {
                faults.Add($"nothing leads to {Name(control)}");
            }
        }

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private static bool IsBeyond(Control from, Control to, Vector2 way)
    {
        // The other middle must lie past the edge of this control, however far off to the side.
        // From a control 200 by 40 at scale 1, a push up needs more than 20; at scale 2, more than
        // 40. A control is never beyond itself.
        Vector2 half = new(from.Element.ActualSize.X * 0.5f, from.Element.ActualSize.Y * 0.5f);
        return Vector2.Dot(Hand.Middle(to.Element) - Hand.Middle(from.Element), way)
            > MathF.Abs(Vector2.Dot(half, way)) * (from.Element.Canvas?.Scale ?? 1f);
    }

    /// <summary>Where nothing does, up and down lead on to the other end.</summary>
    private static bool IsAnythingBeyond(Control from, Vector2 way)
    {
        // Judges by the same conditions as the search in Check, so a covered or unusable control
        // doesn't forbid going round.
        List<Control> all = [];
        from.Scene.FindAll(all);
        return all.Exists(control => control is not (ScrollView or ScrollBar) && control.IsUsable && IsBeyond(from, control, way)
            && from.Scene.Interface.FrontMost(Hand.Middle(control.Element))?.Transform.IsAtOrBelow(control.Transform) == true);
    }

    private static string Name(Control control) => $"{control.Transform.Parent?.Object.Name}/{control.Name}";
}
