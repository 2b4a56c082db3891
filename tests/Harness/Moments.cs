/*
 * Lists situations as data: a name, the level for it, an action that brings player 1 into it, and
 * a test that he is in it. A caller loads the room, runs Begin, asks IsIn, and may use End to get
 * him out. Common and Rare are joined with the activities of ActivityTests into All, where Find
 * looks up a name. All has to stay below the other two lists, since static fields are filled in
 * the order of the text and it would otherwise read them as null. The helpers at the end hold the
 * steps that several entries share; keys they press stay down unless they release them.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What a player can be doing when he saves, or when something happens to him. A new thing to do is one more line here.</summary>
public static class Moments
{
    /// <summary>
    /// The helpers act on this character, so a moment is about player 1 even where a level has
    /// more.
    /// </summary>
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>What most players do again and again.</summary>
    public static readonly Moment[] Common =
    [
        new("stands", "gravity-power", static _ => { }, static who => who.playerOnGround),
        new("runs", "gravity-power", static game => Press(game, KeyCode.W, KeyCode.LeftShift), static who => who.isMoving),
        new("crouches", "gravity-power", static game => game.Tap(KeyCode.C), static who => who.crouching),
        new("jumps", "gravity-power", static game => game.Tap(KeyCode.Space), static who => !who.playerOnGround),
        new("falls", "gravity-power", static game => game[Character].Transform.Position += new Vector3(0f, 7f, 0f),
            static who => !who.playerOnGround),
        new("looks through his own eyes", "gravity-power", static game => game.Tap(KeyCode.V),
            static who => who.playerCameraManager!.isFirstPersonActive()),
        new("is knocked over", "gravity-power",
            static game => game.Get<ragdollActivator>(Character).pushCharacter(new Vector3(0f, 0f, 3f)), static who => !who.canMove),
        new("sleeps", "gravity-power", static game => game.Get<health>(Character).fallAsleep(20f), static who => !who.canMove),
        new("is dead", "gravity-power", static game => game.Get<health>(Character).killByButton(), static who => who.isPlayerDead()),
        new("stands on a wall", "gravity-power", static game => Stand(game, Vector3.UnitX, new Vector3(-12f, 6f, 0f)),
            static who => who.Transform.Up.X > 0.9f),
        new("stands on the ceiling", "gravity-power", static game => Stand(game, -Vector3.UnitY, new Vector3(0f, 12f, 0f)),
            static who => who.Transform.Up.Y < -0.9f),
        new("has no weight", "gravity-power", static game => game.Get<gravitySystem>(Character).setZeroGravityModeOnState(true),
            static who => who.zeroGravityModeOn,
            End: static game => game.Get<gravitySystem>(Character).setZeroGravityModeOnState(false)),
        new("slows time down", "gravity-power", static game => game.Get<timeBullet>(Character).activateTime(),
            static who => who.Scene.Time.Scale < 1f,
            End: static game => game.Get<timeBullet>(Character).activateTime()),
        new("pauses", "gravity-power", static game => game.Scene.Find<menuPause>()!.pauseGame(), static who => who.gamePaused),
        new("looks into his bag", "inventory", static game => game.Tap(KeyCode.I),
            static who => !who.canMove || who.Get<inventoryManager>()!.inventoryOpened),
        new("carries a crate", "carrying", Carry, static who => who.Get<grabObjects>()!.grabbed),
        new("drags a crate", "dragging", static game => Use(game, "Heavy Crate/Use"),
            static who => heldThing.Of(who.Scene.FindPath("Heavy Crate")) != null),
        new("flies", "flight", static game => game.Tap(KeyCode.G),
            static who => who.flyModeActive, End: static game => game.Tap(KeyCode.G)),
        new("types a code", "access-terminal", static game => game.Tap(KeyCode.E), static who => who.usingDevice),
        new("opens a padlock", "padlock", static game => game.Tap(KeyCode.E), static who => who.usingDevice),
        new("lays a puzzle", "puzzle-table", static game => game.Tap(KeyCode.E), static who => who.usingDevice),
        new("plays the piano", "piano", static game => game.Tap(KeyCode.E), static who => who.usingDevice),
        new("uses a computer", "computer", static game => game.Tap(KeyCode.E), static who => who.usingDevice),
        new("talks", "conversation", static game => game.Tap(KeyCode.E), static who => who.Scene.Find<dialogContentSystem>()!.dialogActive),
        new("rides a cable", "zipline", Ride, static who => who.Scene.Find<zipline>()!.usingZipline, IsCarried: true),
        new("thrusts", "jetpack", Thrust, static who => who.jetPackEquiped, End: static game => game.Tap(KeyCode.G)),
        new("floats through a room", "weightless", static game => Come(game, new Vector3(0f, 3f, 2f)), static who => who.zeroGravityModeOn,
            End: static game => Come(game, new Vector3(0f, 0.1f, -8f))),
        new("hides", "hiding-places", static game => Use(game, new Vector3(-3f, 0f, -4.9f), "Locker"), static who => !who.canMove),
        new("walks in another's body", "remote-control", static game => Control(game, "Helper"), static who => who.overridingElement),
        new("drives a crate from afar", "remote-control", static game => Control(game, "Blue Crate"), static who => who.overridingElement),
        new("steers a turret", "steered-turret", static game => Use(game, game["Turret"].Transform.Position - new Vector3(0f, 0f, 0.9f)),
            static who => who.Scene.Find<AITurret>()!.controlOverriden),
        new("watches cameras", "security-cameras", static game => game.Tap(KeyCode.E), static who => who.usingDevice),
        new("looks at something closely", "examining", static game => game.Tap(KeyCode.E), static who => who.usingDevice),
        new("rides a ferry", "platforms", static game => Come(game, game["Ferry"].Transform.Position + new Vector3(0f, 0.3f, 0f)),
            static who => who.playerOnGround, IsCarried: true),
        new("aims", "pair-of-pistols", static game => Press(game, KeyCode.Mouse1),
            static who => who.isPlayerAiming() || who.weaponsManager!.isUsingWeapons()),
        new("lifts crates by a power", "telekinesis", static game => Press(game, KeyCode.Mouse0),
            static who => who.Scene.Find<heldThing>() != null),
        new("hangs from a ledge", "ledges", Hang, static who => who.Get<climbLedgeSystem>()!.climbingLedge,
            End: static game => game.Tap(KeyCode.S)),
        .. Array.ConvertAll(
            (string[])["Car", "Motorbike", "Hoverboard", "Hovercraft", "Flyer", "Jet"],
            static vehicle => new Moment($"sits in the {vehicle.ToLowerInvariant()}", vehicle.ToLowerInvariant(),
                game => Sit(game), static who => who.driving)),
    ];

    /// <summary>What the character can do besides, with its body, its hands and its powers.</summary>
    private static readonly Moment[] Rare =
    [
        new("dashes", "on-foot", static game =>
        {
            // He has to be walking already when the dash comes, and W stays down afterwards, which
            // keeps isMoving true.
            game.Scene.Input.Press(KeyCode.W);
            game.Run(0.3);
            game.Tap(KeyCode.LeftAlt);
        }, static who => who.isMoving),
        new("punches", "fists", static game => game.Tap(KeyCode.Mouse0), static _ => true),
        new("kicks", "fists", static game => game.Tap(KeyCode.F), static _ => true),
        new("runs up a wall", "wall-walk", static game =>
        {
            // Body and camera get the same direction, so that W leads to the wall whichever way
            // the level had him look. The 5 centimetres keep his feet from starting inside the
            // ground.
            game[Character].Transform.SetPose(new Vector3(0f, 0.05f, -6f), Quaternion.Identity);
            game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.Rotation = Quaternion.Identity;
            Press(game, KeyCode.LeftShift, KeyCode.W);
        }, static who => who.currentNormal.Y < 0.1f),
        new("lifts off", "gravity-power", static game => game.Tap(KeyCode.Y), static who => who.gravityManager!.powerActivated),
        new("aims for a leap", "meanwhile", static game =>
        {
            // The button stays down: the moment is the aiming, and letting go would end it.
            game.Scene.Input.Press(KeyCode.Mouse2);
            game.Run(0.6);
        }, static who => who.Get<otherPowers>()!.teleportCanBeExecuted),
        new("holds a target", "meanwhile", static game => game.Tap(KeyCode.T), static who => who.playerCameraManager!.lookingAtTarget,
            End: static game => game.Tap(KeyCode.T)),
        new("sees a slow moment", "meanwhile", static game => game.Get<timeBullet>(Character).activateTimeBulletXSeconds(1f, 0.3f),
            static who => who.Scene.Time.Scale < 1f),
        new("holds the shield up", "shield", static game =>
        {
            // The guard would get in the way of a moment that is about the shield alone. Where a
            // level has none, nothing happens.
            game.Scene.FindPath("Guard")?.Destroy();
            game.Tap(KeyCode.F);
        }, static who => who.Get<otherPowers>()!.activatedShield, End: static game => game.Tap(KeyCode.F)),
        new("reads what to do in a fight", "gravity-power", static game => Happenings.Tell(game, game.Get<playerController>(Character)),
            static who => who.playerInput!.pauseManager!.mainPlayerTutorialSystem!.tutorialOpened),
        new("holds a thing with the gravity gun", "gravity-gun", static game =>
        {
            // Draw returns once the gun is ready in his hands. The button then stays down, so that
            // he goes on holding what he has caught.
            Draw(game, "Gravity Gun");
            Press(game, KeyCode.Mouse0);
        }, static who => who.weaponsManager!.isUsingWeapons(), End: static game => game.Tap(KeyCode.H)),
        new("holds a pair", "weapons", static game =>
        {
            // Takes everything else from him first, so that the pair is made of just these two.
            Own(game, "Pistol", "Twin pistol");
            game.Get<playerWeaponsManager>(Character).changeDualWeapons("Pistol", "Twin pistol");
        }, static who => who.weaponsManager!.usingDualWeapon),
        new("aims through his own eyes", "shooting-range", static game =>
        {
            // Changes to his own eyes before he has the rifle and aims last, since aiming needs a
            // weapon that is ready.
            game.Tap(KeyCode.V);
            Draw(game, "Rifle");
            Press(game, KeyCode.Mouse1);
        }, static who => who.weaponsManager!.isAimingWeapons()),
        new("reloads", "shooting-range", static game =>
        {
            Draw(game, "Rifle");
            // The rounds are set after drawing and right before R, so that reloading begins from a
            // known number and not from what the room gave him.
            FindRifle(game.Get<playerController>(Character)).weaponSettings.clipSize = 3;
            game.Tap(KeyCode.R);
        }, static who => FindRifle(who).reloading),
        new("changes the weapon", "shooting-range", static game =>
        {
            Draw(game, "Rifle");
            // A change needs a weapon to change from. Nothing waits after the key, because IsIn
            // has to find the weapons still moving.
            game.RunUntil(() => game.Get<playerWeaponsManager>(Character).isPlayerCarringWeapon());
            game.Tap(KeyCode.Alpha1);
        }, static who => who.weaponsManager!.weaponsAreMoving()),
        new("throws a weapon", "weapons", static game =>
        {
            // Own comes before Draw, as it switches the whole list off and would take a drawn
            // weapon from him. X is then held for half a second.
            Own(game, "Pistol");
            Draw(game, "Pistol");
            Press(game, KeyCode.X);
        }, static _ => true),
        .. Array.ConvertAll(
            (string[])["Pistol", "Rifle", "Shotgun", "Launcher", "Blade", "Twin pistol", "Beam Rifle", "Rockets", "Healer"],
            static weapon => new Moment($"fires the {weapon.ToLowerInvariant()}", "shooting-range", game =>
            {
                // Aims and fires with both buttons, which stay down, so a weapon that can repeat
                // goes on firing while the caller does something else.
                Draw(game, weapon);
                Press(game, KeyCode.Mouse1, KeyCode.Mouse0);
            }, static who => who.weaponsManager!.isUsingWeapons())),
        .. Array.ConvertAll(
            (string[])["Bolt", "Volley", "Seekers", "Charge", "Push", "Draw", "Lift", "Join", "Swap", "Fall", "Reach"],
            static power => new Moment(
                $"casts \"{power}\"", "powers", game => Cast(game, power), static who => who.Get<otherPowers>()!.isPowersModeActive(),
                End: static game => game.Tap(KeyCode.P))),
    ];

    /// <summary>Everything.</summary>
    public static readonly Moment[] All =
    [
        .. Common,
        .. ActivityTests.Activities.Select(static one => new Moment(
            $"is busy: {one.Name}",
            one.Room,
            game => ActivityTests.Begin(game, game.Get<playerController>(Character), one.Name),
            who => (who.claimed & one.Takes) == one.Takes,
            End: one.Name switch
            {
                "ledge" => static game => game.Tap(KeyCode.S),
                "sleep" => static game => game.Scene.Find<ActivityTests.sleeper>()!.wake(),
                "scripted shot" => static game => game.Get<pauseOrResumePlayerControllerAndCameraSystem>("Shot").resetCameraPosition(),
                "drawn crates" => static game => game.Hold(0.5, KeyCode.Mouse0),
                _ => null,
            })),
        .. Rare,
    ];

    /// <summary>
    /// The names are keys and have to differ: the first match wins, in the order Common,
    /// activities, Rare. They are matched exactly, so the entry made from "Car" is "sits in the
    /// car", while "Bolt" keeps its capital in its name. An unknown name gives null, in spite of
    /// the mark that says otherwise.
    /// </summary>
    public static Moment Find(string name) => Array.Find(All, moment => moment.Name == name)!;

    /// <summary>
    /// Presses the keys in the given order and holds them: half a second later they are still down,
    /// which is what running, aiming or firing need. Whoever wants them up has to release them; for
    /// a short press there is Tap.
    /// </summary>
    private static void Press(TestGame game, params KeyCode[] keys)
    {
        Array.ForEach(keys, game.Scene.Input.Press);
        game.Run(0.5);
    }

    private static void Stand(TestGame game, Vector3 up, Vector3 feet)
    {
        // Weight is turned before the body is moved, so that in the second that follows he falls
        // towards the wall or ceiling and not to the floor.
        game.Get<gravitySystem>(Character).setNormal(up);
        // Feet start 5 centimetres off the surface, along up: the wall entry begins at (-11.95, 6,
        // 0), the ceiling at (0, 11.95, 0). The look has to lie in the surface, so it is a cross
        // product with an axis that isn't parallel to up. For the wall, X with Y gives Z; for the
        // ceiling, Y would give zero, so Z is taken and he looks along -X.
        game[Character].Transform.SetPose(
            feet + (up * 0.05f), Rotation.Look(Vector3.Cross(up, up.Y == 0f ? Vector3.UnitY : Vector3.UnitZ), up));
        game.Run(1);
    }

    private static void Use(TestGame game, string device)
    {
        // Stands him 1.2 metres before the device on the Z axis and 0.6 below its origin. He isn't
        // turned, so this suits devices that he faces already; for others there is the overload
        // with a place.
        game[Character].Transform.Position = game[device].Transform.Position + new Vector3(0f, -0.6f, -1.2f);
        // The device has to notice that he is near before the key comes.
        game.Run(0.4);
        game.Tap(KeyCode.E);
    }

    private static void Come(TestGame game, Vector3 place)
    {
        // Moves him at once instead of walking, then gives the level half a second to notice him:
        // a region he has entered, a platform under his feet.
        game[Character].Transform.Position = place;
        game.Run(0.5);
    }

    /// <summary>
    /// Uses what is near a given place. Without the name of a device he keeps the direction in
    /// which he looks.
    /// </summary>
    private static void Use(TestGame game, Vector3 from, string? device = null)
    {
        Come(game, from);
        if (device != null)
        {
            Transform body = game[Character].Transform;
            // The difference in height is taken out, measured along his own up, so that he turns
            // towards the device without leaning. He mustn't stand right above or below it: no
            // direction would be left.
            Vector3 way = (game[device].Transform.Position - body.Position).OnPlane(body.Up).Normalized();
            // Body and camera get the same rotation, so that neither turns the other back. A tenth
            // of a second lets it take effect before the key.
            body.Rotation = body.Object.Get<playerController>()!.playerCameraManager!.Transform.Rotation = Rotation.Look(way, body.Up);
            game.Run(0.1);
        }

        game.Tap(KeyCode.E);
    }

    private static void Ride(TestGame game)
    {
        // The carriage may be on its way, so this waits until it is within 0.2 metres of its own
        // origin, where he can reach it from the place below.
        game.RunUntil(() => game["Zipline/Carriage"].Transform.LocalPosition.Length() < 0.2f);
        Use(game, new Vector3(0f, 4f, -21.6f));
        // He has to be on the cable when the caller asks, not just about to take it.
        game.Run(0.8);
    }

    private static void Thrust(TestGame game)
    {
        game.Tap(KeyCode.G);
        // G puts the jetpack on, which is what IsIn asks for; Space stays down and keeps him
        // thrusting. The entry's End taps G again to take it off.
        Press(game, KeyCode.Space);
    }

    /// <summary>
    /// Takes control directly, without a key or a place to stand, so it works for a body and for a
    /// crate alike.
    /// </summary>
    private static void Control(TestGame game, string thing) =>
        game.Get<overrideElementControlSystem>(Character).overrideElementControl(game[thing]);

    private static void Carry(TestGame game)
    {
        // Puts him 0.9 metres before the crate and 0.3 below its origin, and lets him settle
        // before the key that grabs.
        game[Character].Transform.Position = game["Crate"].Transform.Position - new Vector3(0f, 0.3f, 0.9f);
        game.Run(0.3);
        game.Tap(KeyCode.G);
    }

    private static void Hang(TestGame game)
    {
        game[Character].Transform.Position = new Vector3(1.5f, 2.5f, 1f);
        game.Run(0.3);

        // Through his own eyes he has to look where he wants to hang.
        Transform view = game.Get<playerController>(Character).getPlayerCameraManager()!.getCameraTransform()!;
        // Ten metres ahead along X, at the height of his eyes, so that the turn leaves his view
        // level.
        Vector3 ahead = view.Position + (Vector3.UnitX * 10f);
        // Turns a little in each frame until no more than 1 is left. A hundred frames are the
        // limit, so a view that can't get there doesn't hang the test.
        for (int i = 0; i < 100 && Gaze.Turn(game, view, ahead) > 1f; i++)
        {
            game.Frames(1);
        }

        game.Scene.Input.Press(KeyCode.W);
        // Walks until the edge is found. While there is no drop at all the pattern doesn't match
        // either, so null just means walking on.
        game.RunUntil(() => game.Get<climbLedgeSystem>(Character).drop is { surfaceToHangOnGroundFound: true, isAtEdge: true });
        // Let go at once, or he would walk on past the edge. He then has 0.7 seconds before the
        // last short push of W, after which he must be hanging.
        game.Scene.Input.Release(KeyCode.W);
        game.Run(0.7);
        game.Hold(0.1, KeyCode.W);
    }

    /// <summary>
    /// Takes the first vehicle in the level, which works because each entry has a room named after
    /// its own. He is made the driver directly, so neither doors nor the way there matter.
    /// </summary>
    private static void Sit(TestGame game) =>
        game.Scene.Find<vehicleHUDManager>()!.getIKDrivingSystem()!.setDriverExternally(game[Character]);

    private static void Own(TestGame game, params string[] names)
    {
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>(Character);
        // Everything off first, then the named ones on; the other way round nothing would be left.
        weapons.enableOrDisableWeaponsList(false);
        Array.ForEach(names, weapons.enableWeaponByName);
    }

    private static void Draw(TestGame game, string weapon)
    {
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>(Character);
        // A weapon has to be enabled before it can be selected, so this also works for one that
        // the level doesn't give him.
        weapons.enableWeaponByName(weapon);
        weapons.selectWeaponByName(weapon, true);
        // Both conditions are needed: a weapon may be in use while it is still on its way into his
        // hands, and a shot or an aim would then come too early.
        game.RunUntil(() => weapons.isUsingWeapons() && !weapons.weaponsAreMoving(), 5);
    }

    /// <summary>
    /// Shared by the beginning and the check of "reloads", so that both look at the same rifle. It
    /// must be in the list of his weapons.
    /// </summary>
    private static playerWeaponSystem FindRifle(playerController who) =>
        who.weaponsManager!.getIKWeaponSystem("Rifle")!.getWeaponSystemManager()!;

    private static void Cast(TestGame game, string power)
    {
        otherPowers powers = game.Get<otherPowers>(Character);
        // Powers are allowed, then the mode is switched on, then one is chosen, so that the choice
        // falls on a power he may use. Its name is compared exactly, with the capital.
        powers.enableOrDisableAllPowers(true);
        powers.setPowersModeState(true);
        powers.setPower(powers.shootsettings.powersList.Find(one => one.Name == power)!);
        // The chosen power gets 0.3 seconds to be ready. The button then stays down, which a power
        // that has to be held needs as well.
        game.Run(0.3);
        Press(game, KeyCode.Mouse0);
    }
}
