/*
 * Compares what devices, powers and weapons do under each way of showing the player with what they
 * do under Sights.Own. UseAll and AimAll each build a small level, try everything in it and return
 * a dictionary from the thing tried to a line of text about the outcome. The lines for Sights.Own
 * are made once and shared by the theory cases, and Compare reports each line that differs. The
 * devices come from the template files and the powers and weapons from the character's own lists,
 * so the tests follow the content.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// However a level shows its player, what he uses and aims does the same as in third person. Devices and powers are found where the
/// content has them: a new one needs no line here.
/// </summary>
public sealed class EveryViewTests
{
    /// <summary>
    /// Lookups in the running game go through "Player 1", while the level text sets up the same
    /// place as "Players/Player".
    /// </summary>
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>Metres between two.</summary>
    private const float Room = 14f;

    /// <summary>
    /// Lazy, because searching the templates loads a level for each candidate. The list is sorted,
    /// so an index into it always means the same device, the same place along x and the same object
    /// name.
    /// </summary>
    private static readonly Lazy<string[]> Devices = new(FindDevices);
    /// <summary>
    /// The usual answers are played through once, on first use, and then serve all the cases of the
    /// theory. Reading them also fills Devices, on which UseAll depends.
    /// </summary>
    private static readonly Lazy<Dictionary<string, string>> UsedAsUsual = new(static () => UseAll(Sights.Own));
    private static readonly Lazy<Dictionary<string, string>> AimedAsUsual = new(static () => AimAll(Sights.Own));

    /// <summary>
    /// Leaves out the usual sight, which would only be compared with itself.
    /// </summary>
    public static TheoryData<string> Others => [.. Sights.All.Where(static sight => sight != Sights.Own)];

    [Theory]
    [MemberData(nameof(Others))]
    public void EachDeviceAnswers(string sight) => Compare(UsedAsUsual.Value, UseAll(sight));

    [Theory]
    [MemberData(nameof(Others))]
    public void EachWeaponAndPowerHitsWhatItIsAimedAt(string sight) => Compare(AimedAsUsual.Value, AimAll(sight));

    /// <summary>Some devices can be used from more sides where no body stands before the eyes.</summary>
    private static void Compare(Dictionary<string, string> usual, Dictionary<string, string> here)
    {
        // Without this, a level in which each try ends alike, or in which nothing is offered,
        // would agree with any other and pass.
        Assert.True(usual.Values.Distinct().Count() > 1, "nothing answers at all");
        // Goes through the usual keys only, so an answer found just in this sight is no failure. A
        // key that is missing here gives null, which differs from any text and is reported as
        // offering nothing.
        string others = string.Join('\n', usual.Where(one => here.GetValueOrDefault(one.Key) != one.Value)
            .Select(one => $"{one.Key}: {one.Value}, and here {here.GetValueOrDefault(one.Key, "it offers nothing")}"));
        Assert.True(others.Length == 0, others);
    }

    /// <summary>All that can be used, but for what only works in a level that wires it.</summary>
    private static string[] FindDevices() =>
        [.. ((string[])["devices", "pickups"])
            .SelectMany(static folder => Directory.EnumerateFiles(Path.Combine(ContentFiles.FindFolder(), "templates", folder), "*.json"))
            .Where(static file => File.ReadAllText(file).Contains("deviceStringAction", StringComparison.Ordinal))
            .Select(Path.GetFileNameWithoutExtension).OfType<string>().Where(WorksAlone).Order()];

    /// <summary>
    /// Tries the device in a level with nothing but daylight. A failed Xunit assertion while it
    /// loads or runs means that it needs more around it, and leaves it out; any other exception
    /// goes through and stops the search.
    /// </summary>
    private static bool WorksAlone(string device)
    {
        try
        {
            using TestGame game = TestGame.FromObjects($$"""{ "template": "daylight" }, { "template": "{{device}}", "name": "Device" }""");
            game.Run(0.2);
            return true;
        }
        catch (Xunit.Sdk.XunitException)
        {
            return false;
        }
    }

    /// <summary>Goes from one to the next, and tells what each did with him.</summary>
    private static Dictionary<string, string> UseAll(string sight)
    {
        // Each piece begins with a comma because it follows the last object of the level. Device 3
        // stands at x = 42, far enough from its neighbours at 28 and 56 not to be confused with
        // them. Invariant formatting keeps a decimal comma out of the JSON.
        string objects = string.Concat(Devices.Value.Select(static (name, place) =>
            FormattableString.Invariant($$""", { "template": "{{name}}", "name": "Device {{place}}", "position": [{{place * Room}}, 0, 0] }""")));
        using TestGame game = TestGame.FromObjects(
            $$"""
            { "template": "daylight" }, { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [900, 1, 60] } },
            { "template": "game", "inside": { "Players/Player": { "position": [-20, 0, 0] } } }{{objects}}
            """);
        game.Run(0.5);
        playerController hero = game.Get<playerController>(Character);
        playerCamera rig = hero.playerCameraManager!;
        Dictionary<string, string> answers = [];
        for (int i = 0; i < Devices.Value.Length; i++)
        {
            // Both sides are tried, as a device may answer from one and not from the other.
            foreach (float side in (float[])[-1f, 1f])
            {
                // For side -1 he stands at z = -1.2 and looks along +z, for side 1 at z = 1.2 and
                // looks along -z: towards the device both times. The rig is turned with him, or it
                // would still look the way of the last try.
                hero.Transform.SetPose(new Vector3(i * Room, 0.05f, side * 1.2f), Rotation.Look(new Vector3(0f, 0f, -side)));
                rig.Transform.Rotation = hero.Transform.Rotation;
                Sights.Show(game, hero, sight, lens: 30f);
                // A free camera has to be turned at the part that holds the deviceStringAction,
                // which may lie away from the root of the device.
                if (rig.isCameraTypeFree())
                {
                    Sights.Aim(game, hero, game[$"Device {i}"].GetInChildren<deviceStringAction>()!.Transform.Position, frames: 40);
                }

                // Where nothing is offered no entry is written. In the usual sight that side is
                // then not asked for; in another it shows up as missing.
                if (hero.Get<usingDevicesSystem>()!.hasDeviceToUse())
                {
                    string offer = hero.Get<usingDevicesSystem>()!.getCurrentDeviceActionText();
                    game.Tap(KeyCode.E);
                    game.Run(1.5);
                    // Keeps just these four claims, so that others he may hold in one sight and
                    // not in another make no difference to the text.
                    claims taken = hero.claimed & (claims.atDevice | claims.load | claims.body | claims.dead);
                    // A key reads like "name from -1". The field of view is added only when the
                    // device hangs below the camera or is being examined, since only then is it
                    // part of what the device shows.
                    answers[$"{Devices.Value[i]} from {side}"] = $"{offer} takes {taken}"
                        + (IsBeforeEyes(game[$"Device {i}"]) ? $", seen at {rig.mainCamera!.FieldOfView:0}°" : "");
                    // Frees him before the next try: nothing to undo if nothing was taken, E again
                    // for a load, Escape for the rest. A claim left standing would spoil the
                    // answers that follow.
                    game.Tap(taken == claims.none ? KeyCode.None : (taken & claims.load) != 0 ? KeyCode.E : KeyCode.Escape);
                    game.Run(0.3);
                }
            }

            // A ball would roll after him.
            game[$"Device {i}"].Destroy();
        }

        return answers;

        // Menus lie over any picture.
        bool IsBeforeEyes(SceneObject device) =>
            rig.mainCamera!.Transform.IsAtOrBelow(device.Transform) || hero.Get<usingDevicesSystem>()!.isExaminingObject();
    }

    private static Dictionary<string, string> AimAll(string sight)
    {
        using TestGame game = TestGame.FromObjects(
            """
            { "template": "daylight" }, { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [200, 1, 200] } },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, 0] } } },
            { "name": "Shelf", "stand": [0, 0, 5], "solid": { "size": [0.7, 0.9, 0.7] }, "active": false }
            """);
        game.Run(0.5);
        playerController hero = game.Get<playerController>(Character);
        otherPowers powers = hero.Get<otherPowers>()!;
        // All powers are enabled first, so that each in the list can be chosen whatever the
        // character starts with.
        powers.enableOrDisableAllPowers(true);
        powers.setPowersModeState(true);
        Dictionary<string, string> effects = [];
        foreach (otherPowers.Powers power in powers.shootsettings.powersList)
        {
            foreach (string target in (string[])["dummy", "crate"])
            {
                // Chosen anew for each target, because Try ends by interrupting what he holds and
                // changing the camera.
                powers.setPower(power);
                effects[$"{power.Name} at a {target}"] = Try(game, hero, sight, target);
            }
        }

        // Powers are put away before the first weapon is drawn, so the shots below come from the
        // weapon.
        powers.setPowersModeState(false);
        game.Run(1);
        IEnumerable<string> weapons = hero.weaponsManager!.weaponsList
            .Select(static weapon => weapon.getWeaponSystemManager()!.getWeaponSystemName());
        foreach (string weapon in weapons)
        {
            hero.weaponsManager.enableWeaponByName(weapon);
            hero.weaponsManager.selectWeaponByName(weapon, true);
            // Waits until the weapon is out and at rest, as a shot during the draw would say
            // nothing about aim.
            game.RunUntil(() => hero.weaponsManager.isUsingWeapons() && !hero.weaponsManager.weaponsAreMoving(), 5);
            effects[weapon] = Try(game, hero, sight, "dummy");
        }

        return effects;
    }

    /// <summary>What happens to whatever stands before him when he aims there.</summary>
    private static string Try(TestGame game, playerController hero, string sight, string target)
    {
        // The crate is put at a height of 1.2 with the shelf beneath it; the dummy stands on the
        // ground and is aimed at 1.2 above its feet. The line of fire is thus the same for both.
        var place = new Vector3(0f, target == "crate" ? 1.2f : 0f, 5f);
        hero.Transform.SetPose(Vector3.Zero, Quaternion.Identity);
        hero.playerCameraManager!.Transform.Rotation = Quaternion.Identity;
        game["Shelf"].SetActive(target == "crate");
        SceneObject thing = game.Scene.Copy(game.Scene.Templates.Find(target)!, place, Rotation.Euler(0f, 180f, 0f));
        game.Run(0.3);
        Sights.Show(game, hero, sight);
        // Stays pressed until after the shot is judged, so he is still aiming when Mouse0 fires.
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(0.5);
        bool isAimed = Sights.Aim(game, hero, target == "crate" ? place : place + (Vector3.UnitY * 1.2f));
        game.Hold(0.5, KeyCode.Mouse0);
        game.Run(1);
        // Being gone, having lost health or having moved more than 0.2 m each count as a hit. The
        // last is what tells for things without health.
        bool isHit = !thing.IsAlive() || (thing.Get<health>() is { } hurt && hurt.healthAmount < hurt.maxhealthAmount)
            || Vector3.Distance(thing.Transform.Position, place) > 0.2f;
        // Undoes the try in full, since the next one uses the same character: aim, load, camera
        // and target. The target may have been destroyed by the shot, hence OrNull.
        game.Scene.Input.Release(KeyCode.Mouse1);
        hero.interrupt(claims.load);
        hero.playerCameraManager.changeCameraToThirdOrFirstView(false);
        thing.OrNull()?.Destroy();
        game.Run(0.5);
        return $"{(isAimed ? "aimed" : "astray")}, {(isHit ? "hit" : "nothing")}";
    }
}
