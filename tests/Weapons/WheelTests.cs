/*
 * Plays the weapon wheel as a player would, with simulated keys and mouse, and checks which weapon
 * ends up in the hands. Most tests draw or own weapons through the shared `armed` game, call
 * `Open`, which leaves Q held, then `PointAt` to move the arrow, and release Q to take what it
 * points at. Because taking a weapon lasts some frames, they wait or run the game before they look
 * at the hands. The remaining tests close the wheel in other ways and check that time runs at full
 * speed again.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class WheelTests : IDisposable
{
    /// <summary>
    /// The object that carries the `weaponListManager`. Its child, also called Wheel, is the part
    /// that is active while the wheel is open.
    /// </summary>
    private const string Wheel = "Game/Players/Player 1/HUD/Weapon Wheel";

    private readonly ArmedGame armed = new();

    private TestGame Game => armed.Game;

    public void Dispose() => armed.Dispose();

    /// <summary>
    /// Also checks that time is slowed, but not stopped, while the wheel is open.
    /// </summary>
    [Fact]
    public void ThreeWeaponsLieOnThirdsOfTheWheelAndTheOneUnderTheArrowIsTaken()
    {
        Open();
        // Adding 360 before the remainder brings negative angles into range: -120 becomes 240.
        Assert.Equal([0f, 120f, 240f],
            Slots().ConvertAll(static slot => MathF.Round((slot.slot!.Transform.LocalEulerAngles.Z + 360f) % 360f)));
        Assert.InRange(Game.Scene.Time.Scale, 0.01f, 0.5f);

        PointAt("Launcher");
        Game.Scene.Input.Release(KeyCode.Q);
        Game.Frames(2);
        Assert.Equal(1f, Game.Scene.Time.Scale);
        armed.WaitForHands("Launcher");
    }

    /// <summary>Wherever the arrow pointed before.</summary>
    [Fact]
    public void ANumberKeyChoosesOnTheOpenWheel()
    {
        // With the rifle in hand and the arrow on the launcher, a pistol at the end can have come
        // from the number key alone.
        armed.Draw("Rifle");
        Open();
        Assert.Equal("1", Slots().Find(static slot => slot.Name == "Pistol")!.weaponNumberKeyText!.Value);
        PointAt("Launcher");
        Game.Tap(KeyCode.Alpha1);
        Game.Frames(3);
        Game.Scene.Input.Release(KeyCode.Q);
        armed.WaitForHands("Pistol");
    }

    /// <summary>
    /// `Open` puts the mouse in the middle and nothing moves it afterwards, so the release has no
    /// slot to take.
    /// </summary>
    [Fact]
    public void WhoPointsNowhereKeepsHisWeapon()
    {
        armed.Draw("Rifle");
        Open();
        Game.Frames(5);
        Game.Scene.Input.Release(KeyCode.Q);
        Game.Run(1);
        Assert.Equal("Rifle", armed.InHands);
    }

    /// <summary>While the mouse turns the view it has no place; when the wheel opens, the cursor appears in the middle.</summary>
    [Fact]
    public void ACursorThatAppearsPointsAtNothing()
    {
        armed.Draw("Rifle");
        Open();
        // This place is 0.4 of the screen's height above the middle, far enough to choose a slot
        // if it counted as pointing.
        Game.Scene.Input.PlaceMouse(Game.Scene.Screen.Size * new Vector2(0.5f, 0.9f));
        Game.Frames(5);
        Game.Scene.Input.Release(KeyCode.Q);
        Game.Run(1);
        Assert.Equal("Rifle", armed.InHands);
    }

    /// <summary>Beside a gamepad, the cursor comes from where it was left to the player's middle.</summary>
    [Theory]
    [InlineData("Rifle")]
    [InlineData("Pistol")]
    public void NorDoesOneThatIsBroughtToTheMiddle(string weapon)
    {
        // Two weapons are tried because a jump of the cursor that chose a slot could pass by luck
        // if that slot held the drawn weapon.
        armed.Draw(weapon);
        Game.Scene.Input.PlugGamepad(1, "Pad");
        Game.Scene.Input.PlaceMouse(Game.Scene.Screen.Size * 0.2f);
        Game.Run(0.5);
        // Q is pressed here without `Open`, which would move the mouse to the middle first and so
        // take away the jump under test.
        Game.Scene.Input.Press(KeyCode.Q);
        Game.Frames(5);
        Assert.True(Game[$"{Wheel}/Wheel"].IsActive);
        Game.Scene.Input.Release(KeyCode.Q);
        Game.Run(1);
        Assert.Equal(weapon, armed.InHands);
    }

    /// <summary>The middle of a shared screen is right of his wheel: any push of the mouse would choose what lies there.</summary>
    [Fact]
    public void BesideAFriendTheCursorAppearsInTheMiddleOfHisOwnWheel()
    {
        using TestGame game = Party.OfTwo("weapons", new(-1f, 0f, -9f), new(1f, 0f, -13f));
        game.Scene.Input.PlaceMouse(game.Scene.Screen.Size / 2f);
        game.Scene.Input.Press(KeyCode.Q);
        game.Frames(3);
        Vector3 middle = game[$"{Wheel}/Wheel"].Transform.Position;
        // The wheel's position is in pixels of the screen, so its X and Y compare directly with
        // the mouse; 20 pixels of difference are allowed.
        Assert.InRange(Vector2.Distance(new Vector2(middle.X, middle.Y), game.Scene.Input.MousePosition), 0f, 20f);
    }

    /// <summary>
    /// The first name of a pair is the right hand's. Releasing Q on the launcher replaces the
    /// pistol and leaves the twin pistol.
    /// </summary>
    [Fact]
    public void WithAPairTheWheelChangesTheRightOneFirst()
    {
        armed.Own("Pistol", "Rifle", "Twin pistol", "Launcher");
        armed.Weapons.changeDualWeapons("Pistol", "Twin pistol");
        armed.WaitForHands("Pistol and Twin pistol");
        Open();
        PointAt("Launcher");
        Game.Scene.Input.Release(KeyCode.Q);
        armed.WaitForHands("Launcher and Twin pistol");
    }

    /// <summary>As with the shots of a pair, the left button is for the right hand and the right one for the left.</summary>
    [Fact]
    public void TheAimButtonGoesOnToTheLeftHand()
    {
        armed.Own("Pistol", "Rifle", "Twin pistol", "Launcher");
        armed.Weapons.changeDualWeapons("Pistol", "Twin pistol");
        armed.WaitForHands("Pistol and Twin pistol");
        Open();
        PointAt("Launcher");
        // The tap gives the launcher to the left hand while Q stays down, so the wheel can still
        // take the rifle for the right hand on release.
        Game.Tap(KeyCode.Mouse1);
        PointAt("Rifle");
        Game.Scene.Input.Release(KeyCode.Q);
        armed.WaitForHands("Rifle and Launcher");
        // In spite of its name, this is expected to hold the left hand's weapon, the second of the
        // pair.
        Assert.Equal("Launcher", armed.Weapons.currentRighWeaponName);
    }

    /// <summary>
    /// Q stays held to the end, so it is the loss of the weapons that must close the wheel and
    /// restore the time scale.
    /// </summary>
    [Fact]
    public void WhoLosesHisLastWeaponIsNotLeftWithTheWheel()
    {
        Open();
        armed.Weapons.enableOrDisableWeaponsList(false);
        Game.Frames(3);
        Assert.Equal((false, 1f), (Game.Get<weaponListManager>(Wheel).selectingWeapon, Game.Scene.Time.Scale));
    }

    [Fact]
    public void APauseClosesTheWheelAndTimeGoesOnAfterwards()
    {
        Open();
        Game.Tap(KeyCode.Escape);
        Game.Scene.Input.Release(KeyCode.Q);
        Game.Frames(5);
        // Escape may close the wheel alone or pause the game as well. Both are accepted, but a
        // paused game needs a second Escape before its time can be checked.
        if (Game.Get<gameManager>("Game").isGamePaused())
        {
            Game.Tap(KeyCode.Escape);
            Game.Frames(3);
        }

        Assert.False(Game.Get<weaponListManager>(Wheel).selectingWeapon);
        Assert.Equal(1f, Game.Scene.Time.Scale);
    }

    /// <summary>
    /// Centres the mouse a frame before Q goes down, so that no slot is pointed at when the wheel
    /// appears. Q is still held on return; the caller decides when to release it.
    /// </summary>
    private void Open()
    {
        Game.Scene.Input.MoveMouse(Game.Scene.Screen.Size / 2f);
        Game.Frames(1);
        Game.Scene.Input.Press(KeyCode.Q);
        Game.Frames(2);
        Assert.True(Game[$"{Wheel}/Wheel"].IsActive);
    }

    private List<wheelSlots.weaponSlotInfo> Slots() =>
        Game.Get<weaponListManager>(Wheel).weaponSlotInfoList.FindAll(static slot => slot.slotActive);

    /// <summary>
    /// The icon's position serves as the mouse position in pixels. `Single` throws if no active
    /// slot, or more than one, has this name. The three frames let the wheel follow the mouse.
    /// </summary>
    private void PointAt(string name)
    {
        Vector3 place = Slots().Single(slot => slot.Name == name).weaponIcon!.Transform.Position;
        Game.Scene.Input.MoveMouse(new Vector2(place.X, place.Y));
        Game.Frames(3);
    }
}
