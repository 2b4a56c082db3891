/*
 * Crosses nine weapons with pairing, view, deed, interruption and moment, and plays one such row
 * at a time in a running game. The constructor loads the room for one weapon, so the rows given to
 * Play should name that weapon. Play lets Prepare bring about the starting state, presses the key
 * of the deed, has Begin disturb it after the row's frames and End undo the disturbance, then
 * compares the hands with what Wanted allows. One instance keeps its game from row to row, which
 * is why Prepare resets weapons, ammunition, pairing and view first.
 */
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>
/// Every weapon, alone and as one of a pair, in both views; whatever hands do with it, whatever interrupts them, at several moments; and
/// what they hold once all is over.
/// </summary>
internal sealed class HandsTable : IDisposable
{
    /// <summary>Each with a room where it is to be had.</summary>
    private static readonly (string Weapon, string Room)[] Kinds =
    [
        ("Pistol", "weapons"), ("Rifle", "weapons"), ("Shotgun", "weapons"),
        ("Launcher", "weapons"), ("Blade", "weapons"), ("Twin pistol", "weapons"),
        ("Beam Rifle", "beam-rifle"), ("Gravity Gun", "gravity-gun"), ("Healer", "healing"),
    ];

    /// <summary>
    /// Matched as plain text in Play, Prepare and Wanted. "draw" and "put away" have no key of
    /// their own in Play and fall to H, and so would a misspelt deed.
    /// </summary>
    private static readonly string[] Deeds = ["draw", "aim", "lower", "reload", "fire", "change", "put away"];

    /// <summary>
    /// A new name needs a branch in Begin, one in End if its effect lasts, and one in Wanted if it
    /// changes what the hands may hold. Without a branch in Begin it acts like "nothing".
    /// </summary>
    private static readonly string[] Interruptions =
        ["nothing", "other view", "draw key", "crouch", "fall", "device", "bag", "hidden", "number key", "weapons off"];

    /// <summary>Frames of 0.02 s.</summary>
    private static readonly int[] Moments = [1, 12, 30];

    private readonly ArmedGame armed;
    private readonly ArmsAtRest rest;

    internal HandsTable(string weapon)
    {
        // Array.Find gives an empty tuple for an unknown weapon, so the room would be null.
        armed = new ArmedGame(Array.Find(Kinds, kind => kind.Weapon == weapon).Room);
        rest = new ArmsAtRest(armed);
    }

    private TestGame Game => armed.Game;

    private playerWeaponsManager Weapons => armed.Weapons;

    /// <summary>
    /// 9 weapons, 2 by 2 for pair and view, 7 deeds, 10 interruptions and 3 moments make 7560 rows,
    /// 840 for each weapon. They are made lazily, and those of one weapon follow each other.
    /// </summary>
    internal static IEnumerable<Case> All() =>
        from kind in Kinds
        from isPair in (bool[])[false, true]
        from isFirstPerson in (bool[])[false, true]
        from deed in Deeds
        from interruption in Interruptions
        from moment in Moments
        select new Case(kind.Weapon, isPair, isFirstPerson, deed, interruption, moment);

    /// <summary>Fails if the hands hold anything else afterwards than the player wanted, or if he can't go on as before.</summary>
    internal void Play(Case row)
    {
        // The three names never coincide: a Pistol is paired with the Twin pistol and changes to
        // the Rifle, a Rifle is paired with the Pistol and changes to the Launcher.
        string mate = row.Weapon == "Pistol" ? "Twin pistol" : "Pistol",
            another = row.Weapon is "Rifle" or "Shotgun" ? "Launcher" : "Rifle";
        string it = Prepare(row, mate, another);
        (KeyCode key, double seconds) = row.Deed switch
        {
            "aim" => (KeyCode.Mouse1, 1),
            "lower" => (KeyCode.Mouse1, 0),
            "reload" => (KeyCode.R, 0),
            "fire" => (KeyCode.Mouse0, 1),
            "change" => (KeyCode.Alpha0 + armed[another].getWeaponSystemKeyNumber(), 0),
            _ => (KeyCode.H, 0),
        };
        Game.Scene.Input.Press(key);
        // Moments 1, 12 and 30 come 0.02, 0.24 and 0.6 s after the deed began.
        Game.Interrupt(row.Frames, () => Begin(row.Interruption, another));
        // Deeds of zero seconds still keep their key down for 0.02 s, so that the game can see it
        // before it is released.
        Game.Run(Math.Max(seconds, 0.02));
        Game.Scene.Input.Release(key);
        Game.Run(1);
        // The disturbance lasts a second longer than the deed's key before it is undone.
        End(row.Interruption);
        // Nothing in End helps him up after a fall, so the row waits until he can move by himself.
        // The 2.5 s that follow let the hands finish.
        Game.RunUntil(() => Game.Get<ragdollActivator>("Game/Players/Player 1/Character").canMove, 12);
        Game.Run(2.5);
        // Wanted tries its cases from the top: "put away" cut short by the draw key meets the
        // general rule for that key before its own, and so allows the weapon as well as empty
        // hands.
        Assert.Contains(armed.InHands, Wanted(row, it, another));
        rest.Check();
    }

    public void Dispose() => armed.Dispose();

    /// <summary>The key that draws also puts away: which of the two it means depends on the moment.</summary>
    private static string[] Wanted(Case row, string it, string another) => (row.Deed, row.Interruption) switch
    {
        (_, "number key") => [another],
        ("change", "draw key") => [another, ""],
        ("change", _) => [another],
        (_, "draw key") => [it, ""],

        // Who switches weapons on wants one.
        ("put away", "weapons off") => [it],
        ("put away", _) => [""],
        _ => [it],
    };

    /// <summary>What it holds then, or held before.</summary>
    private string Prepare(Case row, string mate, string another)
    {
        Weapons.enableOrDisableWeaponsList(false);
        Game.Frames(5);
        armed.Own(row.IsPair ? [row.Weapon, mate, another] : [row.Weapon, another]);
        // Lifts a pairing that an earlier row may have left behind.
        Weapons.weaponsList.ForEach(static weapon => weapon.setWeaponConfiguredAsDualWepaonState(false, ""));
        foreach (IKWeaponSystem weapon in Weapons.weaponsList)
        {
            // Only enabled weapons that stay visible on the body show their mesh, and only in
            // third person.
            weapon.enableOrDisableWeaponMesh(
                weapon.isWeaponEnabled() && !weapon.hideWeaponIfKeptInThirdPerson && !Weapons.isFirstPersonActive());
            // Weapons without ammunition are passed over. For "reload" one round is left in the
            // magazine, so that there is room to fill; otherwise it is full.
            if (weapon.getWeaponSystemManager()!.weaponSettings is { weaponUsesAmmo: true } rounds)
            {
                (rounds.clipSize, rounds.remainAmmo) = (row.Deed == "reload" ? 1 : rounds.ammoPerClip, 100);
            }
        }

        // V toggles and the last row may have ended in either view, so it is tapped only if the
        // view is wrong.
        if (Weapons.isFirstPersonActive() != row.IsFirstPerson)
        {
            Game.Tap(KeyCode.V);
            Game.Run(0.5);
        }

        if (row.IsPair)
        {
            Weapons.changeDualWeapons(row.Weapon, mate);
        }
        else
        {
            Weapons.selectWeaponByName(row.Weapon, drawSelectedWeapon: true);
        }

        // A weapon can be in the hands and still be on its way, so both conditions must hold.
        Game.RunUntil(() => armed.InHands != "" && !Weapons.weaponsAreMoving(), 5, "a weapon in the hands");
        Game.Run(1);
        // Read while it is held: for "draw" the hands are emptied again below, and Play still
        // needs the name.
        string it = armed.InHands;
        if (row.Deed == "draw")
        {
            Game.Tap(KeyCode.H);
            armed.WaitForHands("");
            Game.Run(0.5);
        }
        else if (row.Deed == "lower")
        {
            // To be lowered it must first be aimed. Play then presses the same button once more.
            Game.Hold(1, KeyCode.Mouse1);
        }

        return it;
    }

    private void Begin(string interruption, string another)
    {
        switch (interruption)
        {
            case "other view":
                // Pressed and not tapped: V, H and the number stay down until End releases all
                // keys.
                Game.Scene.Input.Press(KeyCode.V);
                break;
            case "draw key":
                Game.Scene.Input.Press(KeyCode.H);
                break;
            case "crouch":
                armed.Player.crouch();
                break;
            case "fall":
                Game.Get<ragdollActivator>("Game/Players/Player 1/Character").damageToFall();
                break;
            case "device":
                armed.Player.occupy(armed.Player, claims.device);
                break;
            case "bag":
                Weapons.pauseManager!.hold(armed.Player, claims.fullScreenMenu);
                break;
            case "hidden":
                armed.Player.Object.SetActive(false);
                break;
            case "number key":
                Game.Scene.Input.Press(KeyCode.Alpha0 + armed[another].getWeaponSystemKeyNumber());
                break;
            case "weapons off":
                Weapons.setWeaponsModeActive(false);
                break;
        }
    }

    private void End(string interruption)
    {
        Game.Scene.Input.ReleaseAll();
        switch (interruption)
        {
            // crouch() toggles, so it is called only if he is still down; otherwise it would make
            // him crouch again.
            case "crouch" when armed.Player.crouching:
                armed.Player.crouch();
                break;
            case "device":
                armed.Player.release(armed.Player);
                break;
            case "bag":
                Weapons.pauseManager!.letGo(armed.Player);
                break;
            case "hidden":
                armed.Player.Object.SetActive(true);
                break;
            case "weapons off":
                Weapons.setWeaponsModeActive(true);
                break;
        }
    }

    /// <param name="Frames">Of 0.02 s, from the beginning of the deed to the interruption.</param>
    internal sealed record Case(string Weapon, bool IsPair, bool IsFirstPerson, string Deed, string Interruption, int Frames);
}
