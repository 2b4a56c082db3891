/*
 * Drives each kind of vehicle through the touch buttons and through a gamepad, and checks that it
 * really gains speed. The touch tests load the game as on a phone and find buttons by their path
 * below Panel; the gamepad test plugs one in and uses its numbered buttons. The jet is the odd one
 * throughout: it has a Fire button, needs it before it is steered, and asks before it lets its
 * driver out in the air. The last method compares the input tables, so that no two actions of a
 * vehicle share a button.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Each kind is driven with fingers and with a gamepad as with keys.</summary>
public sealed class DriversHandsTests
{
    private const string Panel = "Game/Players/Player 1/HUD/Touch Controls/Panel";

    [Theory]
    [InlineData("car", "Car", "Brake")]
    [InlineData("motorbike", "Motorbike", "Brake")]
    [InlineData("hovercraft", "Hovercraft", "Brake")]
    [InlineData("hoverboard", "Hoverboard", "Brake")]
    [InlineData("flyer", "Flyer", "Up")]
    [InlineData("jet", "Jet", "Brake")]
    [InlineData("ball", "Ball", "Brake")]
    public void FingersDriveIt(string room, string vehicle, string jumpButtonSays)
    {
        using var game = TestGame.LoadOnPhone(room);
        game.Run(0.5);
        Assert.Equal("Jump", game.Get<Text>($"{Panel}/Jump").Value);
        Hand.Touch(game, $"{Panel}/Use");
        game.Run(1);
        vehicleKind kind = game.Get<vehicleKind>(vehicle);
        Assert.True(kind.driving);
        Assert.Equal(jumpButtonSays, game.Get<Text>($"{Panel}/Jump").Value);
        // The beginning fits "Get off" as well as "Get out", so the kinds may differ in their
        // wording.
        Assert.StartsWith("Get o", game.Get<Text>($"{Panel}/Use").Value, StringComparison.Ordinal);
        Assert.Equal(room == "jet", game[$"{Panel}/Fire"].IsActive);
        eachActionHasItsOwnButton(game, vehicle);

        if (room == "jet")
        {
            Hand.Touch(game, $"{Panel}/Fire");
            game.Run(2);
        }

        Vector2 stick = Hand.Middle(game, $"{Panel}/Walk/Knob");
        game.Scene.Input.TouchDown(2, stick);
        // The finger rests on the knob for a frame before it moves, so that the drag is measured
        // from the middle. It stays down during the run, as lifting it would let the stick go.
        game.Frames(1);
        game.Scene.Input.TouchMove(2, stick - new Vector2(0f, 60f));
        game.Run(1.5);
        Assert.True(kind.Get<Rigidbody>()!.Velocity.Length() > 3f);
        game.Scene.Input.TouchUp(2);
        game.Frames(1);

        // High up one is asked first.
        Hand.Touch(game, $"{Panel}/Use");
        // The jet only asks at the first touch and goes on being driven; all the others have let
        // him out by now.
        Assert.Equal(room == "jet", kind.driving);
        if (kind.driving)
        {
            Hand.Touch(game, $"{Panel}/Use");
        }

        game.Run(1);
        Assert.False(kind.driving);
        if (room == "jet")
        {
            // He falls a long way.
            return;
        }

        // Whoever leaves a fast one lies on the ground, and has his buttons again once he stands.
        game.RunUntil(() => game[$"{Panel}/Jump"].IsActive, 5);
        game.Frames(2);
        Assert.Equal(("Jump", "Use"), (game.Get<Text>($"{Panel}/Jump").Value, game.Get<Text>($"{Panel}/Use").Value));
    }

    [Theory]
    [InlineData("car", "Car")]
    [InlineData("motorbike", "Motorbike")]
    [InlineData("hovercraft", "Hovercraft")]
    [InlineData("hoverboard", "Hoverboard")]
    [InlineData("flyer", "Flyer")]
    [InlineData("jet", "Jet")]
    [InlineData("ball", "Ball")]
    public void AGamepadDrivesIt(string room, string vehicle)
    {
        using var game = TestGame.Load(room);
        InputState input = game.Scene.Input;
        input.PlugGamepad(1, "Gamepad");
        game.Run(0.5);
        game.Tap(InputState.GamepadButton(1, 3));
        game.Run(1);
        vehicleKind kind = game.Get<vehicleKind>(vehicle);
        Assert.True(kind.driving);
        if (room == "jet")
        {
            // The jet gets the same start here as with its Fire button on the phone.
            game.Tap(InputState.GamepadButton(1, 0));
            game.Run(2);
        }

        // The stick is left pushed forward, so it acts during the whole run.
        input.MoveGamepad(1, GamepadAxis.LeftY, 1f);
        game.Run(1.5);
        Assert.True(kind.Get<Rigidbody>()!.Velocity.Length() > 3f);
    }

    /// <summary>To the left as one turns a page, and back.</summary>
    [Fact]
    public void ASwipeChangesTheVehiclesWeapon()
    {
        using var game = TestGame.LoadOnPhone("vehicle-weapons");
        game.Run(0.5);
        Assert.False(game["Game/Players/Player 1/HUD/Vehicle Weapon Swipe"].IsActive);
        Hand.Touch(game, $"{Panel}/Use");
        game.Run(1);
        vehicleWeaponSystem guns = game.Get<vehicleWeaponSystem>("Car/Guns");
        // The weapon at the start is noted as well, so five names come from four swipes: -60 goes
        // on to Cannon and to Missiles, 60 goes back to Cannon, and 5 is too short to count.
        List<string> seen = [guns.currentWeapon!.Name];
        foreach (float way in new[] { -60f, -60f, 60f, 5f })
        {
            Hand.Swipe(game, Hand.Middle(game, "Game/Players/Player 1/HUD/Vehicle Weapon Swipe"), way);
            seen.Add(guns.currentWeapon.Name);
        }

        Assert.Equal(["Twin guns", "Cannon", "Missiles", "Cannon", "Cannon"], seen);

        // The arrows at both ends can be tapped.
        Vector2 middle = Hand.Middle(game, "Game/Players/Player 1/HUD/Vehicle Weapon Swipe"), aside = new(70f, 0f);
        // The arrow on the right leads on, as a swipe to the left does.
        Hand.Touch(game, middle + aside);
        Assert.Equal("Missiles", guns.currentWeapon.Name);
        Hand.Touch(game, middle - aside);
        Assert.Equal("Cannon", guns.currentWeapon.Name);
    }

    /// <summary>No button does two things at once, on no device.</summary>
    private static void eachActionHasItsOwnButton(TestGame game, string vehicle)
    {
        inputManager table = game.Scene.Find<inputManager>()!;
        List<inputManager.Axes> known = [.. table.multiAxesList.SelectMany(static group => group.axes)];
        // "Activate Device" is added because its button is needed in the seat too, even if the
        // vehicle's own list doesn't name it.
        string[] names =
            [.. game.Get<inputActionManager>(vehicle).multiAxesList.SelectMany(static group => group.axes)
                .Select(static action => action.Name).Append("Activate Device").Distinct()];
        // An action that the table lists twice is taken once, or it would clash with itself.
        List<inputManager.Axes> used = known.Where(action => names.Contains(action.Name)).DistinctBy(static action => action.Name).ToList();
        // One pass for each device. The Back button held together with another makes a different
        // text, such as "Back + " and a button's name, and so doesn't clash with that button
        // alone.
        foreach (Func<inputManager.Axes, string> of in new Func<inputManager.Axes, string>[]
            { static action => action.touchButtonName,
              static action => action.joystickButton == inputManager.joystickButtons.None
                  ? "" : $"{(action.withShift ? "Back + " : "")}{action.joystickButton}",
              static action => action.key.ToString() })
        {
            // Actions with no button on a device are left out. The remaining clashes are turned
            // into sentences, so a failure shows which actions share which button.
            Assert.Empty(used.Where(action => of(action) is not ("" or "None")).GroupBy(of).Where(static same => same.Count() > 1)
                .Select(same => string.Join(" and ", same.Select(static action => action.Name)) + " on " + same.Key));
        }
    }
}
