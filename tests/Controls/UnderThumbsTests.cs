/*
 * Brings up a scene as it is played by touch, alone or with a second player, and measures at
 * several window sizes whether a round control covers something to be read. The three theories
 * differ in how they fill the screen: with a driven vehicle, a drawn weapon or an open window.
 * Each then hands its game to Check, which collects controls and readable areas afresh for each
 * size and lets Covers compare every pair.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Whoever plays by touch has his thumbs on the stick and on the buttons: nothing that he has to read lies there, whatever he drives, holds
/// or uses, in any window, alone and on his half of a tablet.
/// </summary>
public sealed class UnderThumbsTests
{
    private const string Player = "Game/Players/Player 1", Hud = $"{Player}/HUD";

    /// <summary>
    /// One is more than twice as wide as high, and the last is higher than wide, so the layout is
    /// tried at both extremes.
    /// </summary>
    private static readonly (int Width, int Height)[] Screens = [(960, 540), (1280, 720), (2400, 1080), (1024, 768), (800, 1280)];

    public static TheoryData<string, bool> Vehicles => AloneAndShared(
        ["car", "vehicle-weapons", "motorbike", "jet", "flyer", "hovercraft", "hoverboard", "gravity-car"]);

    public static TheoryData<string, bool> Rooms => AloneAndShared(
        ["weapons", "pair-of-pistols", "attachments", "gravity-gun", "beam-rifle", "power-wheel", "powers", "hiding", "weightless"]);

    /// <summary>
    /// Taken from the list of windows itself, so a window added there is tested without a change
    /// here, unless it is only for another device.
    /// </summary>
    public static TheoryData<string, bool> WindowNames => AloneAndShared(
        Windows.All.Where(static window => window.OnlyFor is "" or PlayedDevice.Fingers).Select(static window => window.Name));

    [Theory]
    [MemberData(nameof(Vehicles))]
    public void WhoeverDrivesReadsWhatHisVehicleTells(string room, bool isShared)
    {
        using TestGame game = Begin(room, isShared);
        List<vehicleHUDManager> vehicles = [];
        game.Scene.FindAll(vehicles);
        // The room must hold a vehicle with a vehicleHUDManager and an IKDrivingSystem. The run
        // that follows gives the display time to appear.
        vehicles[0].Object.GetInChildren<IKDrivingSystem>()!.setDriverExternally(game[$"{Player}/Character"]);
        game.Run(1.5);
        Assert.True(game[$"{Hud}/Vehicle"].IsActive);

        // Not each of them has everything that one can have.
        foreach (string part in (string[])["Vehicle/Weapon", "Vehicle/Fuel", "Vehicle/Boost", "Vehicle/Health", "Vehicle Weapon Swipe"])
        {
            game[$"{Hud}/{part}"].SetActive(true);
        }

        // Sample texts, so that both labels have words to lay out whatever the vehicle carries.
        vehicleHUDInfo display = game.Get<vehicleHUDInfo>(Hud);
        (display.weaponName!.Value, display.ammoInfo!.Value) = ("Twin guns", "80/240");
        Check(game);
    }

    [Theory]
    [MemberData(nameof(Rooms))]
    public void WhoeverFightsReadsWhatHeHolds(string room, bool isShared)
    {
        using TestGame game = Begin(room, isShared);
        playerWeaponsManager? weapons = game.Get<playerController>($"{Player}/Character").weaponsManager;
        weapons?.drawOrKeepWeapon(true);
        game.Run(2);
        Check(game);
    }

    [Theory]
    [MemberData(nameof(WindowNames))]
    public void NoButtonLiesOverAWindow(string name, bool isShared)
    {
        (TestGame game, _) = Windows.OpenFor(name, PlayedDevice.Fingers, "Player 1", isShared);
        using TestGame closes = game;
        Check(game);
    }

    private static TheoryData<string, bool> AloneAndShared(IEnumerable<string> rooms)
    {
        // Each name gives two rows: "jet" becomes ("jet", false) and ("jet", true), so eight
        // vehicles make sixteen cases.
        TheoryData<string, bool> all = [];
        foreach (string room in rooms)
        {
            all.Add(room, false);
            all.Add(room, true);
        }

        return all;
    }

    private static TestGame Begin(string room, bool isShared)
    {
        TestGame game = TestGame.LoadOnPhone(room);
        if (isShared)
        {
            Party.Invite(game);
            game.Scene.Input.PlugGamepad(1, "Pad");
        }

        game.Run(0.5);
        return game;
    }

    private static void Check(TestGame game)
    {
        // Gathered over all sizes and asserted once at the end, so one failure lists every
        // overlap.
        List<string> hidden = [];
        foreach ((int width, int height) in Screens)
        {
            (game.Scene.Screen.Width, game.Scene.Screen.Height) = (width, height);
            // The new size has to work its way through the layout before anything is measured, or
            // the places would still be those of the former size.
            game.Frames(6);
            game.Scene.Interface.Arrange();
            List<PaintItem> texts = TextsFitTests.ListVisibleTexts(game.Scene.Interface);
            // Buttons are found through their visible texts, so one without any isn't looked at.
            // The stick isn't found that way and is added by its path.
            List<Element> controls =
                [.. texts.Select(static text => text.Source!).Where(IsButton).Select(static one => one.Get<Element>()!)];
            if (game[$"{Hud}/Touch Controls/Panel/Walk/Base"].Get<Element>() is { IsSeen: true } stick)
            {
                controls.Add(stick);
            }

            List<Slider> bars = [];
            List<ownPlace> signs = [];
            game[Hud].GetInChildren(bars);
            game[Hud].GetInChildren(signs);
            // Texts and signs that belong to a button, and the joystick's own sign, are left out,
            // since a control would otherwise count as covering itself. Of the sliders only those
            // for display are read.
            List<(string Name, Rectangle Area)> toRead =
            [
                .. texts.Where(static text => !IsButton(text.Source!))
                    .Select(static text => (text.Source!.Path, TextsFitTests.PixelsOf(text))),
                .. bars.Where(static bar => bar.IsDisplay && bar.Get<Element>()!.IsSeen)
                    .Select(static bar => (bar.Object.Path, ScreenRoomTests.PlaceOf(bar))),
                .. signs.Where(static sign => !IsButton(sign.Object) && sign.Get<touchJoystick>() == null
                        && sign.Get<Element>()!.IsSeen)
                    .Select(static sign => (sign.Object.Path, ScreenRoomTests.PlaceOf(sign))),
            ];
            // Cutting off the length of Hud relies on every control lying below that path.
            hidden.AddRange(
                from control in controls
                from one in toRead
                where Covers(control, one.Area)
                select $"{width}x{height}: {control.Object.Path[Hud.Length..]} on {one.Name}");
        }

        Assert.True(hidden.Count == 0, string.Join('\n', hidden));
    }

    private static bool IsButton(SceneObject source) => source.Get<touchButtonListener>() != null;

    /// <summary>They are round.</summary>
    private static bool Covers(Element control, Rectangle area)
    {
        // Takes the point of the area nearest to the circle's middle, which is the middle itself
        // when it lies inside. The width serves as diameter, and one unit of overlap is forgiven:
        // a control 100 wide at scale 1 covers an area 48 away, but not one 49 away.
        Vector2 middle = Hand.Middle(control);
        Vector2 nearest = Vector2.Clamp(middle, new(area.X, area.Y), new(area.X + area.Width, area.Y + area.Height));
        return Vector2.Distance(middle, nearest) < (control.ActualSize.X * control.Transform.Scale.X * 0.5f) - 1f;
    }
}
