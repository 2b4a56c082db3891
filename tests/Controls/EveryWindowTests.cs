/*
 * Opens the windows of Windows.All with different devices and players, closes each in four ways
 * and checks that nothing has changed. Choose makes the cases and Try runs one of them. Try takes
 * Grip.Describe as its yardstick once, then for each way stands the character in place, opens the
 * window, lets Close shut it and compares the description again. Faults are gathered and reported
 * together at the end, after the window has been opened once more and used.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Every window, wheel, page and device, with keyboard, gamepad and fingers, for the first and the second player: closed by its own button,
/// by the way back, by a click beside it and by death, it leaves nothing behind, opens again and works.
/// </summary>
public sealed class EveryWindowTests
{
    /// <summary>
    /// The second player always has a gamepad here, once beside a keyboard and once beside a
    /// tablet.
    /// </summary>
    private static readonly (string Device, string Player, bool IsBesideTablet)[] Hands =
    [
        (PlayedDevice.Keys, "Player 1", false), (PlayedDevice.Gamepad, "Player 1", false), (PlayedDevice.Fingers, "Player 1", false),
        (PlayedDevice.Gamepad, "Player 2", false), (PlayedDevice.Gamepad, "Player 2", true),
    ];

    /// <summary>Each of these may stay open for a reason of its own.</summary>
    private static readonly string[] Quick = ["weapon wheel", "list of powers", "computer", "storage"];

    public static TheoryData<string, string, string, bool> Everything => Choose(static _ => true);

    /// <summary>
    /// A choice from Everything without the Endurance trait, so a run that leaves that trait out
    /// still tries these windows.
    /// </summary>
    public static TheoryData<string, string, string, bool> Some => Choose(static window => Quick.Contains(window.Name));

    [Theory]
    [Trait("Kind", "Endurance")]
    [MemberData(nameof(Everything))]
    public void ClosesAndOpensAgain(string name, string device, string player, bool isBesideTablet) =>
        Try(name, device, player, isBesideTablet);

    [Theory]
    [MemberData(nameof(Some))]
    public void TheMostUsedCloseAndOpenAgain(string name, string device, string player, bool isBesideTablet) =>
        Try(name, device, player, isBesideTablet);

    private static TheoryData<string, string, string, bool> Choose(Predicate<Windows.Window> isChosen)
    {
        TheoryData<string, string, string, bool> chosen = [];
        foreach (Windows.Window window in Windows.All)
        {
            foreach ((string device, string player, bool isBesideTablet) in Hands)
            {
                // An empty OnlyFor means any device. A window only for the gamepad gets three
                // cases out of the five hands, and one only for fingers gets one.
                if (isChosen(window) && (window.OnlyFor.Length == 0 || window.OnlyFor == device))
                {
                    chosen.Add(window.Name, device, player, isBesideTablet);
                }
            }
        }

        return chosen;
    }

    private static void Try(string name, string device, string player, bool isBesideTablet)
    {
        Windows.Window window = Windows.All.First(one => one.Name == name);
        (TestGame game, Grip grip) = Grip.Begin(window.Room, device, player, isBesideTablet);
        using TestGame played = game;
        Stand(window, grip);
        // Comes before the description is taken, so that whatever it sets up belongs to the state
        // to return to.
        window.Begin?.Invoke(grip);
        game.Run(0.5);
        string before = grip.Describe();
        List<string> faults = [];
        foreach (string way in (string[])["its own button", "the way back", "a click beside it", "death"])
        {
            Stand(window, grip);
            try
            {
                window.Open(grip);
            }
            catch (Xunit.Sdk.XunitException missing)
            {
                // Grip.Press fails in this way when the device has nothing for the action. The
                // other ways would need the same action to open the window, so the loop ends here.
                faults.Add($"before {way}: {missing.Message}");
                break;
            }

            game.Run(0.6);
            // If opening changes nothing that can be described, closing it would seem to succeed
            // without proving anything.
            if (grip.Describe() == before)
            {
                faults.Add($"doesn't open before {way}");
                continue;
            }

            if (!Close(window, grip, way, before))
            {
                continue;
            }

            // Windows that are held open close only here, when the keys and the finger are let go.
            grip.LetGo();
            if (way == "death" && window.Begin != null)
            {
                // He lies beside his car.
                Stand(window, grip);
                window.Begin(grip);
            }

            game.Run(1.5);
            string after = grip.Describe();
            if (after != before)
            {
                faults.Add($"{way} leaves {after}, not {before}");
                // The complement of none asks for every claim to be dropped, so that what this way
                // left behind isn't blamed on the next one.
                grip.Character.interrupt(~claims.none);
                game.Run(1.5);
            }
        }

        // After all the closing, the window must not only open but do its work.
        if (window.Use != null)
        {
            Stand(window, grip);
            window.Open(grip);
            game.Run(0.3);
            window.Use(grip);
        }

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>
    /// Brings the character to where the window can be opened. It is called before each opening,
    /// because the last way may have moved him.
    /// </summary>
    private static void Stand(Windows.Window window, Grip grip)
    {
        // A driver stays in his seat: setting his pose would pull him away from the vehicle.
        if (grip.Character.isPlayerDriving())
        {
            grip.Game.Run(0.4);
            return;
        }

        Vector3? place = window.Place ?? (window.Beside is { } beside ? grip.Game[beside.Thing].Transform.Position + beside.Offset : null);
        if (place is { } here)
        {
            grip.Character.Transform.SetPose(here, Quaternion.Identity);
        }

        grip.Game.Run(0.4);
    }

    private static void Toggle(Windows.Window window, Grip grip)
    {
        // Once a device is in use, fingers may no longer have the button that opened it, and then
        // the way back has to do. Otherwise the action that opens the window is used again to
        // close it.
        if (grip.IsFingers && !grip.Has("Activate Device") && grip.Character.usingDevice)
        {
            grip.GoBack();
        }
        else if (!window.IsHeld)
        {
            window.Open(grip);
        }
    }

    /// <summary>False if there is no such way for it.</summary>
    private static bool Close(Windows.Window window, Grip grip, string way, string before)
    {
        // The order of the cases counts. For its own button, a held window comes first, then a
        // visible button to close with, then the window's own Close, and last the action that
        // opened it.
        switch (way)
        {
            case "its own button" when window.IsHeld:
                // Nothing to press: Try lets go of everything afterwards, and that closes it.
                return true;
            case "its own button" when window.Close == null && grip.FindButton("Close", "Done", "Back", "Resume") is { } button:
                grip.Point(Hand.Middle(button.Element));
                return true;
            case "its own button" when window.Close != null:
                window.Close(grip);
                return true;
            case "its own button":
                Toggle(window, grip);
                return true;
            case "the way back" when grip.IsFingers && !grip.Has("Pause"):
                // With no Pause button in sight, fingers have no general way back, so the window's
                // own button takes its place.
                return Close(window, grip, "its own button", before);
            case "the way back":
                grip.GoBack();
                grip.Game.Run(0.6);
                if (grip.Game.Scene.Find<gameManager>()!.isGamePaused())
                {
                    // It leads into the pause, and out again, and leaves the rest as it is.
                    grip.GoBack();
                    grip.Game.Run(0.6);
                }

                // If the way back led only through the pause, the window is still open. It is then
                // closed by its own button, so that Try can compare.
                return grip.Describe() == before || Close(window, grip, "its own button", before);
            case "a click beside it" when window.IsHeld:
                // That would choose.
                return true;
            case "a click beside it":
                // Closed or not, the window goes on working as it did.
                grip.Point(new Vector2(grip.Middle, 6f));
                grip.Game.Run(0.6);
                // A window may ignore the click. Then it must still close in the usual way, which
                // shows that the click hasn't broken it.
                return grip.Describe() == before || Close(window, grip, grip.IsFingers ? "its own button" : "the way back", before);
            // While a page pauses the game he isn't killed; the page is closed by the way back
            // instead.
            case "death" when grip.Game.Scene.Find<gameManager>()!.isGamePaused():
                grip.GoBack();
                return true;
            default:
                ragdollActivator body = grip.Character.Get<ragdollActivator>()!;
                // Shortens his time on the ground, so that the test needn't wait for it.
                body.timeToGetUp = 0.1f;
                body.die(grip.Character.Transform.Position);
                grip.Game.Run(0.5);
                // Let go before he rises, or a key that is still down could open the window again.
                grip.LetGo();
                body.getUp();
                // Both have to hold: he no longer counts as down, and his body is led by animation
                // again.
                grip.Game.RunUntil(() => !grip.Character.isDown && body.currentState == ragdollActivator.ragdollState.animated);
                return true;
        }
    }
}
