/*
 * Lists the windows a player can open and carries out the steps that open them with keys, gamepad
 * or fingers. OpenFor finds an entry by its name, starts its room, puts the character in place,
 * runs Begin if there is one, then Open, and hands back the running game with the grip that plays
 * it. It neither runs Use or Close nor looks at IsHeld or OnlyFor; these are for the caller to act
 * on. The private methods are the steps the entries point to, and the two that choose from a wheel
 * expect OpenFor to have left it open.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Every window, wheel, page and device that a player opens: where, how with each device, and what shows that it works.</summary>
internal static class Windows
{
    /// <summary>
    /// Without fingers this one action serves both wheels, so the name given to OpenWheel then
    /// plays no part.
    /// </summary>
    private const string Wheel = "Weapon Wheel";

    /// <summary>
    /// The name is the key, and the first match wins, so a second entry of the same name would not
    /// be reached. Rooms may repeat: bag and storage both use "inventory".
    /// </summary>
    public static readonly Window[] All =
    [
        new("pause", "pause", static grip => grip.Tap("Pause")),
        new("bag", "inventory", static grip => grip.OpenPage("Inventory Manager", "Inventory")),
        new("map", "map", static grip => grip.OpenPage("Map System", "Map")),
        new("missions", "missions", static grip => grip.OpenPage("Objective Log System", "Objectives")),
        new("radio", "radio", static grip => grip.OpenPage("Radio", "Radio")),
        new("friends", "allies", static grip => grip.OpenPage("Friend List Manager", "Friends")),
        new("weapon wheel", "weapons", static grip => OpenWheel(grip, "Weapon Wheel")) { IsHeld = true, Use = ChooseWeapon },
        new("power wheel", "power-wheel", static grip => OpenWheel(grip, "Power Wheel")) { IsHeld = true, Use = ChoosePower },
        new("list of powers", "power-wheel", OpenPowers),
        new("parts of a weapon", "attachments", static grip => grip.Tap("Edit Weapon")) { Begin = Draw },
        new("console", "console", static grip => grip.Tap("Console")) { OnlyFor = PlayedDevice.Keys },
        new("computer", "computer", Use) { Place = new(0f, 0f, 0.8f), Close = static grip => grip.GoBack() },
        new("terminal", "access-terminal", Use) { Place = new(-0.8f, 0f, 0.6f) },
        new("padlock", "padlock", Use) { Place = new(0f, 0f, 0.6f) },
        new("hack", "hacking", Use) { Place = new(0f, 0f, 0.6f) },
        new("table of pieces", "puzzle-table", Use) { Place = new(0f, 0f, 0.7f) },
        new("stones", "stones-in-order", Use) { Place = new(0f, 0f, 0.5f) },
        new("piano", "piano", Use) { Place = new(0f, 0f, 0.6f) },
        new("closer look", "examining", Use) { Place = new(0f, 0f, -0.4f) },
        new("locker", "hiding-places",
            Use) { Place = new(5.1f, 0f, 4f), Begin = static grip => grip.Game.Scene.FindPath("Guard")?.DestroyNow() },
        new("sign", "things-to-read", Use) { Beside = ("Rules", new(0f, 0f, -1f)) },
        new("cameras", "security-cameras", Use) { Place = new(0f, 0f, 0.8f) },
        new("storage", "inventory", Use) { Beside = ("Storage Locker", new(0f, 0f, -0.9f)) },
        new("save station", "save-station", Use) { Place = new(0f, 0f, -1.2f) },
        new("conversation", "conversation", Use) { Place = new(0f, 0f, -1.2f), Close = TalkToTheEnd },
        new("turret", "steered-turret", Use) { Place = new(0f, 0f, -7.9f) },
        new("phone", "photo-puzzle", static grip => grip.Tap("Phone")),
        new("album", "photo-puzzle", static grip => grip.Tap("Photo Album")),
        new("vehicle", "getting-in", Use) { Beside = ("Cart", new(-1.6f, 0f, 0f)) },
        new("keys of a vehicle", "car",
            static grip => grip.Tap("Vehicle Controls")) { Beside = ("Car", new(-1.8f, 0f, 0f)), Begin = GetIn },
    ];

    /// <summary>Starts the window's room and opens it there.</summary>
    public static (TestGame Game, Grip Grip) OpenFor(string name, string device, string player, bool hasGuest = false)
    {
        // An unknown name throws here, before a game has been started that somebody would have to
        // dispose of.
        Window window = All.First(one => one.Name == name);
        (TestGame game, Grip grip) = Grip.Begin(window.Room, device, player, hasGuest: hasGuest);
        // Place wins over Beside. The offset is added along the axes of the world and does not
        // turn with the thing: a cart at (3, 0, 2) puts him at (1.4, 0, 2). With neither, he stays
        // where the room has him.
        Vector3? place = window.Place ?? (window.Beside is { } beside ? game[beside.Thing].Transform.Position + beside.Offset : null);
        if (place is { } here)
        {
            grip.Character.Transform.SetPose(here, Quaternion.Identity);
            // The scene needs some steps with him at the new place before a key is pressed there.
            game.Run(0.5);
        }

        // Begin has to come first: the parts need a drawn weapon, and the keys of a vehicle need
        // somebody in it.
        window.Begin?.Invoke(grip);
        window.Open(grip);
        // Time for the window to come up. A wheel is still held after this, since only Choose lets
        // go.
        game.Run(0.6);
        return (game, grip);
    }

    /// <summary>
    /// What this acts on depends on where OpenFor has put the character.
    /// </summary>
    private static void Use(Grip grip) => grip.Tap("Activate Device");

    private static void OpenWheel(Grip grip, string wheel)
    {
        if (grip.IsFingers)
        {
            // With fingers the wheel's name matters, as the element to rest on lies under that
            // wheel.
            grip.Rest($"{grip.Hud}/{wheel}/Finger", 1.2);
        }
        else
        {
            grip.Press(Wheel);
        }
    }

    private static void OpenPowers(Grip grip)
    {
        if (!grip.IsFingers)
        {
            // This is the same action that opens the parts of a weapon; here it has to bring up
            // the powers.
            grip.Tap("Edit Weapon");
            return;
        }

        // Worked out once, so that both touches land on the same spot.
        Vector2 display = Hand.Middle(grip.Game, $"{grip.Hud}/Power Display/Current");
        Hand.Touch(grip.Game, display);
        Hand.Touch(grip.Game, display);
    }

    private static void GetIn(Grip grip)
    {
        Use(grip);
        // Open taps "Vehicle Controls" next, which is meant for somebody who already drives.
        grip.Game.RunUntil(grip.Character.isPlayerDriving, 4);

        // The line with the keys goes by itself.
        grip.Game.Run(20);
    }

    private static void Draw(Grip grip)
    {
        grip.Character.weaponsManager!.drawOrKeepWeapon(true);
        grip.Game.Run(1.5);
    }

    /// <summary>The first answer each time.</summary>
    private static void TalkToTheEnd(Grip grip)
    {

        // Twenty rounds at most, so a conversation that doesn't end can't hang the run. The loop
        // itself reports nothing in that case.
        for (int line = 0; line < 20 && !grip.Character.isFree(claims.atDevice); line++)
        {
            grip.Game.Run(0.3);
            // Looked up anew in each round, as the buttons change with the talk. While none of
            // them shows, the round only lets time pass.
            if (grip.FindButton("Next", "Close", "Answer 1") is { } on)
            {
                grip.Point(Hand.Middle(on.Element));
            }
        }
    }

    private static void ChooseWeapon(Grip grip)
    {
        weaponListManager wheel = grip.Game.Get<weaponListManager>($"{grip.Hud}/Weapon Wheel");
        string before = grip.Character.weaponsManager!.currentWeaponName;
        // It must differ from the weapon in hand, or the check below would pass without any
        // choice. Throws if the wheel offers no other.
        wheelSlots.weaponSlotInfo other = wheel.weaponSlotInfoList.First(slot => slot.slotActive && slot.Name != before);
        Choose(grip, wheel.completeWeaponsWheel!, other.weaponIcon!);
        // The weapon in hand may change some time after the wheel closes, so this waits for it;
        // ChoosePower compares at once.
        grip.Game.RunUntil(
            () => grip.Character.weaponsManager!.currentWeaponName == other.Name, 4, $"{other.Name} is in hand, not {before}");
    }

    private static void ChoosePower(Grip grip)
    {
        powersListManager wheel = grip.Game.Get<powersListManager>($"{grip.Hud}/Power Wheel");
        otherPowers powers = grip.Character.Get<otherPowers>()!;
        // With no current power its name is null, and the first slot with a power will do.
        powerRing.powerSlotInfo other = wheel.powerSlotInfoList.First(
            slot => slot.slotWithPowerAssigned && slot.Name != powers.currentPower?.Name);
        Choose(grip, wheel.completePowersWheel!, other.powerIcon!);
        Assert.Equal(other.Name, powers.currentPower?.Name);
    }

    private static void Choose(Grip grip, SceneObject wheel, RawImage picture)
    {
        // Fingers and mouse go to the picture itself, a stick only leans its way from the middle
        // of the wheel. A picture at (900, 540) around a middle of (800, 540) gives the way (1,
        // 0). The two must not coincide, as a zero vector has no direction.
        Vector3 icon = picture.Transform.Position, middle = wheel.Transform.Position;
        Vector2 place = new(icon.X, icon.Y), way = Vector2.Normalize(place - new Vector2(middle.X, middle.Y));
        if (grip.IsFingers)
        {
            grip.Slide(place);
        }
        else if (grip.IsGamepad)
        {
            grip.Lean(way);
        }
        else
        {
            Hand.Move(grip.Game, place);
            grip.Game.Run(0.2);
        }

        // Letting go is what makes the choice, so the pointing has to be done by now.
        grip.LetGo();
        grip.Game.Frames(4);
    }

    /// <param name="Name">What players call it.</param>
    /// <param name="Room">Where one finds it.</param>
    /// <param name="Open">As a player does it, with whatever he holds.</param>
    internal sealed record Window(string Name, string Room, Action<Grip> Open)
    {
        /// <summary>Where he stands for it.</summary>
        public Vector3? Place { get; init; }

        /// <summary>Or beside what.</summary>
        public (string Thing, Vector3 Offset)? Beside { get; init; }

        /// <summary>Open as long as the key is down, or the finger.</summary>
        public bool IsHeld { get; init; }

        /// <summary>No other device has any use for it.</summary>
        public string OnlyFor { get; init; } = "";

        /// <summary>What comes before.</summary>
        public Action<Grip>? Begin { get; init; }

        /// <summary>Where neither a button that says so nor the same press again closes it.</summary>
        public Action<Grip>? Close { get; init; }

        /// <summary>Does with it what it is for. A wheel closes with that.</summary>
        public Action<Grip>? Use { get; init; }
    }
}
