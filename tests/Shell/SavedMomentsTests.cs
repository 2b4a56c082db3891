using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Whatever somebody is doing when the game is saved, he can go on afterwards, and after the next save, too. A new thing to do is one more
/// line here.
/// </summary>
public sealed class SavedMomentsTests
{
    private const string Character = "Game/Players/Player 1/Character";

    private static readonly Moment[] Moments =
    [
        new("stands", "gravity-power", static _ => { }, static who => who.playerOnGround),
        new("runs", "gravity-power", static game => Press(game, KeyCode.W, KeyCode.LeftShift), static who => who.isMoving),
        new("crouches", "gravity-power", static game => game.Tap(KeyCode.C), static who => who.crouching),
        new("jumps", "gravity-power", static game => game.Tap(KeyCode.Space), static who => !who.playerOnGround),
        new("falls", "gravity-power", static game => game[Character].Transform.Position += new Vector3(0f, 7f, 0f), static who => !who.playerOnGround),
        new("looks through his own eyes", "gravity-power", static game => game.Tap(KeyCode.V), static who => who.playerCameraManager!.isFirstPersonActive()),
        new("is knocked over", "gravity-power", static game => game.Get<ragdollActivator>(Character).pushCharacter(new Vector3(0f, 0f, 3f)), static who => !who.canMove),
        new("sleeps", "gravity-power", static game => game.Get<health>(Character).fallAsleep(20f), static who => !who.canMove),
        new("is dead", "gravity-power", static game => game.Get<health>(Character).killByButton(), static who => who.isPlayerDead()),
        new("stands on a wall", "gravity-power", static game => Stand(game, Vector3.UnitX, new Vector3(-12f, 6f, 0f)), static who => who.Transform.Up.X > 0.9f),
        new("stands on the ceiling", "gravity-power", static game => Stand(game, -Vector3.UnitY, new Vector3(0f, 12f, 0f)), static who => who.Transform.Up.Y < -0.9f),
        new("has no weight", "gravity-power", static game => game.Get<gravitySystem>(Character).setZeroGravityModeOnState(true), static who => who.zeroGravityModeOn),
        new("slows time down", "gravity-power", static game => game.Get<timeBullet>(Character).activateTime(), static who => who.Scene.Time.Scale < 1f),
        new("pauses", "gravity-power", static game => game.Scene.Find<menuPause>()!.pauseGame(), static who => who.gamePaused),
        new("looks into his bag", "inventory", static game => game.Tap(KeyCode.I), static who => !who.canMove || who.Get<inventoryManager>()!.inventoryOpened),
        new("carries a crate", "carrying", Carry, static who => who.Get<grabObjects>()!.grabbed),
        new("drags a crate", "dragging", static game => Use(game, "Heavy Crate/Use"), static who => heldThing.Of(who.Scene.FindPath("Heavy Crate")) != null),
        new("flies", "flight", static game => game.Get<flySystem>(Character).enableOrDisableFlyingMode(true), static who => who.flyModeActive),
        new("types a code", "access-terminal", static game => game.Tap(KeyCode.E), static who => who.usingDevice),
        new("opens a padlock", "padlock", static game => game.Tap(KeyCode.E), static who => who.usingDevice),
        new("lays a puzzle", "puzzle-table", static game => game.Tap(KeyCode.E), static who => who.usingDevice),
        new("plays the piano", "piano", static game => game.Tap(KeyCode.E), static who => who.usingDevice),
        new("uses a computer", "computer", static game => game.Tap(KeyCode.E), static who => who.usingDevice),
        new("talks", "conversation", static game => game.Tap(KeyCode.E), static who => who.Scene.Find<dialogContentSystem>()!.dialogActive),
        new("rides a cable", "zipline", Ride, static who => who.Scene.Find<zipline>()!.usingZipline, IsCarried: true),
        new("thrusts", "jetpack", Thrust, static who => who.usingJetpack),
        new("floats through a room", "weightless", static game => Come(game, new Vector3(0f, 3f, 2f)), static who => who.zeroGravityModeOn),
        new("hides", "hiding-places", static game => Use(game, new Vector3(-3f, 0f, -4.9f)), static who => !who.canMove),
        new("walks in another's body", "remote-control", static game => Control(game, "Helper"), static who => who.overridingElement),
        new("drives a crate from afar", "remote-control", static game => Control(game, "Blue Crate"), static who => who.overridingElement),
        new("steers a turret", "steered-turret", static game => Use(game, game["Turret"].Transform.Position - new Vector3(0f, 0f, 0.9f)), static who => who.Scene.Find<AITurret>()!.controlOverriden),
        new("watches cameras", "security-cameras", static game => game.Tap(KeyCode.E), static who => who.usingDevice),
        new("looks at something closely", "examining", static game => game.Tap(KeyCode.E), static who => who.usingDevice),
        new("rides a ferry", "platforms", static game => Come(game, game["Ferry"].Transform.Position + new Vector3(0f, 0.3f, 0f)), static who => who.playerOnGround, IsCarried: true),
        new("aims", "pair-of-pistols", static game => Press(game, KeyCode.Mouse1), static who => who.isPlayerAiming() || who.weaponsManager!.isUsingWeapons()),
        new("lifts crates by a power", "telekinesis", static game => Press(game, KeyCode.Mouse0), static who => who.Scene.Find<heldThing>() != null),
        new("hangs from a ledge", "ledges", Hang, static who => who.Get<climbLedgeSystem>()!.climbingLedge),
        .. Array.ConvertAll(
            (string[])["Car", "Motorbike", "Hoverboard", "Hovercraft", "Flyer", "Jet"],
            static vehicle => new Moment($"sits in the {vehicle.ToLowerInvariant()}", vehicle.ToLowerInvariant(),
                game => Sit(game), static who => who.driving)),
    ];

    public static TheoryData<string> Names => [.. Moments.Select(static moment => moment.Name)];

    public static TheoryData<string, bool, bool> All
    {
        get
        {
            TheoryData<string, bool, bool> all = [];
            foreach (Moment moment in Moments)
            {
                all.Add(moment.Name, false, true);
                all.Add(moment.Name, true, false);
                all.Add(moment.Name, true, true);
            }

            return all;
        }
    }

    /// <summary>Alone, and by hand.</summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void HeGoesOn(string moment) => GoOn(moment, atCheckpoint: false, isOfTwo: false);

    [Theory, Trait("Kind", "Endurance")]
    [MemberData(nameof(All))]
    public void HeGoesOnHoweverItWasSavedAndWhoeverPlays(string moment, bool atCheckpoint, bool isOfTwo) => GoOn(moment, atCheckpoint, isOfTwo);

    private static void GoOn(string name, bool atCheckpoint, bool isOfTwo)
    {
        Moment moment = Array.Find(Moments, one => one.Name == name)!;
        using var game = TestGame.LoadToSave(moment.Room);
        if (isOfTwo)
        {
            Party.Invite(game);
            game.Scene.Input.PlugGamepad(1, "Pad");
            game.Run(0.5);
        }

        moment.Begin(game);
        game.RunUntil(() => moment.IsIn(Find(game, 1)), atMost: 4, what: name);
        game.Frames(2);
        for (int round = 0; round < 2; round++)
        {
            playerController before = Find(game, 1);
            Vector3 place = before.Transform.Position, up = before.currentNormal;
            bool drives = before.driving, stays = (before.playerOnGround || drives) && !moment.IsCarried;
            game.SaveAndLoad(atCheckpoint);
            game.Scene.Input.ReleaseAll();
            game.Run(2.5);
            Check(game, 1, drives);
            playerController hero = Find(game, 1);
            Assert.True(!stays || Vector3.Distance(place, hero.Transform.Position) < 3f, $"from {place} to {hero.Transform.Position}");
            Assert.True(!stays || Maths.Angle(up, hero.currentNormal) < 20f, $"up was {up} and is {hero.currentNormal}");
            if (isOfTwo)
            {
                Check(game, 2, drives: Find(game, 2).driving);
            }
        }
    }

    /// <summary>He is alive and upright, time runs, and his feet do what he wants.</summary>
    private static void Check(TestGame game, int player, bool drives)
    {
        playerController who = Find(game, player);
        Assert.False(who.isPlayerDead());
        Assert.Equal(1f, game.Scene.Time.Scale);
        Assert.Equal(drives, who.driving);
        if (drives)
        {
            return;
        }

        bool hangs = who.Get<climbLedgeSystem>() is { climbingLedge: true };
        Assert.True((who.canMove || hangs) && !who.usingDevice, $"player {player} can't move");
        Assert.True(who.zeroGravityModeOn || Maths.Angle(who.currentNormal, who.Transform.Up) < 5f, $"player {player} leans");
        if (player == 1)
        {
            Vector3 start = who.Transform.Position;
            float farthest = 0f;
            foreach (KeyCode key in (KeyCode[])[KeyCode.S, KeyCode.A, KeyCode.D, KeyCode.W])
            {
                game.Hold(0.5, key);
                farthest = MathF.Max(farthest, Vector3.Distance(start, who.Transform.Position));
            }

            Assert.True(farthest > 0.3f, $"he stands still at {start}");
        }
    }

    /// <summary>Wherever he hangs.</summary>
    private static playerController Find(TestGame game, int player)
    {
        List<playerController> all = [];
        game.Scene.FindAll(all);
        return all.Find(one => !one.usedByAI && one.getPlayerSaveID() == player)!;
    }

    private static void Press(TestGame game, params KeyCode[] keys)
    {
        Array.ForEach(keys, game.Scene.Input.Press);
        game.Run(0.5);
    }

    private static void Stand(TestGame game, Vector3 up, Vector3 feet)
    {
        game.Get<gravitySystem>(Character).setNormal(up);
        game[Character].Transform.SetPose(feet + (up * 0.05f), Rotation.Look(Vector3.Cross(up, up.Y == 0f ? Vector3.UnitY : Vector3.UnitZ), up));
        game.Run(1);
    }

    private static void Use(TestGame game, string device)
    {
        game[Character].Transform.Position = game[device].Transform.Position + new Vector3(0f, -0.6f, -1.2f);
        game.Run(0.4);
        game.Tap(KeyCode.E);
    }

    private static void Come(TestGame game, Vector3 place)
    {
        game[Character].Transform.Position = place;
        game.Run(0.5);
    }

    private static void Use(TestGame game, Vector3 from)
    {
        Come(game, from);
        game.Tap(KeyCode.E);
    }

    private static void Ride(TestGame game)
    {
        game.RunUntil(() => game["Zipline/Carriage"].Transform.LocalPosition.Length() < 0.2f);
        Use(game, new Vector3(0f, 4f, -21.6f));
        game.Run(0.8);
    }

    private static void Thrust(TestGame game)
    {
        game.Tap(KeyCode.G);
        Press(game, KeyCode.Space);
    }

    private static void Control(TestGame game, string thing) => game.Get<overrideElementControlSystem>(Character).overrideElementControl(game[thing]);

    private static void Carry(TestGame game)
    {
        game[Character].Transform.Position = game["Crate"].Transform.Position - new Vector3(0f, 0.3f, 0.9f);
        game.Run(0.3);
        game.Tap(KeyCode.G);
    }

    private static void Hang(TestGame game)
    {
        game[Character].Transform.Position = new Vector3(1.5f, 2.5f, 1f);
        game.Run(0.3);
        game.Scene.Input.Press(KeyCode.D);
        game.RunUntil(() => game.Get<climbLedgeSystem>(Character).surfaceToHangOnGroundFound);
        game.Scene.Input.Release(KeyCode.D);
        game.Run(0.7);
        game.Hold(0.1, KeyCode.D);
    }

    private static void Sit(TestGame game) => game.Scene.Find<vehicleHUDManager>()!.getIKDrivingSystem()!.setDriverExternally(game[Character]);

    /// <param name="Begin">Brings him there.</param>
    /// <param name="IsIn">He does it.</param>
    /// <param name="IsCarried">What he stands on goes on.</param>
    private sealed record Moment(string Name, string Room, Action<TestGame> Begin, Func<playerController, bool> IsIn, bool IsCarried = false);
}
